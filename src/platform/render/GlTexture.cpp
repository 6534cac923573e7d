#include "platform/render/GlTexture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <utility>

namespace platform {

GlTexture::GlTexture(std::shared_ptr<GlTextures> family, int w, int h, Kind k) : _family(std::move(family)) {
  width = w;
  height = h;
  kind = k;
  _family->all.push_back(this);
}

GlTexture::~GlTexture() {
  if (!_family->usable) return;
  std::erase(_family->all, this);
  destroy();
}

void GlTexture::create() {
  glGenTextures(1, &_name);
  glBindTexture(GL_TEXTURE_2D, _name);
  glTexStorage2D(GL_TEXTURE_2D, 1, kind == Kind::colour ? GL_RGBA8 : GL_R8, width, height);
  for (auto axis : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, axis, GL_CLAMP_TO_EDGE);
  for (auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
}

void GlTexture::clear() {
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer());
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
}

void GlTexture::fill(int top, int rows, const void* pixels) {
  glBindTexture(GL_TEXTURE_2D, _name);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, top, width, rows, kind == Kind::colour ? GL_RGBA : GL_RED,
                  GL_UNSIGNED_BYTE, pixels);
}

void GlTexture::destroy() {
  glDeleteTextures(1, &_name);
  if (_framebuffer) glDeleteFramebuffers(1, &_framebuffer);
  _name = _framebuffer = 0;
}

unsigned GlTexture::framebuffer() const {
  if (_framebuffer) return _framebuffer;
  glGenFramebuffers(1, &_framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _name, 0);
  return _framebuffer;
}

}  // namespace platform
