#include "platform/render/GlBuffer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>

namespace platform {
namespace {

void copy(GLenum target, size_t at, const void* data, size_t bytes) {
#ifdef __EMSCRIPTEN__
  glBufferSubData(target, GLintptr(at), GLsizeiptr(bytes), data);
#else
  auto access = GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_RANGE_BIT | GL_MAP_UNSYNCHRONIZED_BIT;
  void* to = glMapBufferRange(target, GLintptr(at), GLsizeiptr(bytes), access);
  if (!to) return;
  std::memcpy(to, data, bytes);
  glUnmapBuffer(target);
#endif
}

}  // namespace

void GlBuffer::create() {
  for (Part& part : _ring) {
    glGenBuffers(1, &part.name);
    part.size = 0;
  }
  _used = 0;
}

void GlBuffer::destroy() {
  for (Part& part : _ring) glDeleteBuffers(1, &part.name);
}

size_t GlBuffer::write(const void* data, size_t bytes, size_t room) {
  room = std::max(room, bytes);
  Part& part = _ring[_turn];
  glBindBuffer(_target, part.name);
  if (_used + room > part.size) {
    // Drawing that is still under way keeps the old store.
    part.size = std::max<size_t>((_used + room) * 2, 1 << 16);
    glBufferData(_target, GLsizeiptr(part.size), nullptr, GL_STREAM_DRAW);
    _used = 0;
  }
  size_t at = _used;
  if (bytes) copy(_target, at, data, bytes);
  _used = (at + room + _step - 1) / _step * _step;
  return at;
}

void GlBuffer::nextFrame() {
  _turn = (_turn + 1) % _ring.size();
  _used = 0;
}

}  // namespace platform
