#include "platform/render/GlRenderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>

#include "platform/device/SdlWindow.h"
#include "platform/render/GlShader.h"
#include "platform/render/GlTexture.h"

namespace platform {
namespace {

constexpr size_t groupRoom = stylesPerBatch * sizeof(Style);

bool drawsInSoftware() {
  auto name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  if (!name) return false;
  std::string_view text = name;
  auto holds = [&](std::string_view part) { return text.find(part) != text.npos; };
  return holds("llvmpipe") || holds("softpipe") || holds("SwiftShader");
}

int number(GLenum name) {
  int value = 0;
  glGetIntegerv(name, &value);
  return value;
}

GlTexture& of(Texture& texture) { return static_cast<GlTexture&>(texture); }
const GlTexture& of(const Texture& texture) { return static_cast<const GlTexture&>(texture); }

void setBlend(Blend blend) {
  switch (blend) {
    case Blend::normal: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    case Blend::add: return glBlendFunc(GL_ONE, GL_ONE);
    case Blend::screen: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    case Blend::erase: return glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
  }
}

void setBackground(uint32_t colour) {
  auto part = [&](int shift) { return float(colour >> shift & 255) / 255; };
  glClearColor(part(0), part(8), part(16), part(24));
}

// Where an instance's numbers lie in a `Quad`, for the shader's inputs in order.
void pointAttributes(size_t at) {
  auto place = [&](size_t offset) { return reinterpret_cast<const void*>(at + offset); };
  constexpr GLsizei step = sizeof(Quad);
  glVertexAttribPointer(0, 4, GL_FLOAT, false, step, place(offsetof(Quad, x)));
  glVertexAttribPointer(1, 2, GL_FLOAT, false, step, place(offsetof(Quad, bx)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_SHORT, true, step, place(offsetof(Quad, uv)));
  glVertexAttribPointer(3, 2, GL_UNSIGNED_SHORT, true, step, place(offsetof(Quad, uv) + 8));
  glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, true, step, place(offsetof(Quad, colour)));
  glVertexAttribIPointer(5, 2, GL_UNSIGNED_BYTE, step, place(offsetof(Quad, slot)));
  glVertexAttribIPointer(6, 1, GL_UNSIGNED_SHORT, step, place(offsetof(Quad, style)));
}

}  // namespace

void GlRenderer::Drawing::take(const Frame& from, const Viewport& to) {
  quads.assign(from.quads.begin(), from.quads.end());
  batches.assign(from.batches.begin(), from.batches.end());
  styles.assign(from.styles.begin(), from.styles.end());
  frame = {quads, batches, styles, from.width, from.height, from.background, from.keep};
  viewport = to;
}

bool GlRenderer::Drawing::operator==(const Drawing& other) const {
  const Frame &a = frame, &b = other.frame;
  return quads.size() == other.quads.size() && viewport == other.viewport && a.width == b.width &&
         a.height == b.height && a.background == b.background && a.keep == b.keep &&
         batches == other.batches && styles == other.styles &&
         (quads.empty() || std::memcmp(quads.data(), other.quads.data(), quads.size() * sizeof(Quad)) == 0);
}

Result<std::unique_ptr<GlRenderer>> GlRenderer::create(SdlWindow& window, GlOptions options) {
  std::unique_ptr<GlRenderer> made(new GlRenderer(window, options));
  if (auto built = made->build(); !built) return Error{built.error()};
  made->_white = made->texture(1, 1, Texture::Kind::colour, "\xff\xff\xff\xff");
  return made;
}

GlRenderer::GlRenderer(SdlWindow& window, GlOptions options)
    : _window(window),
      _samples(options.samples),
      _textures(std::make_shared<GlTextures>()),
      _quads(GL_ARRAY_BUFFER, 4),
      _styles(GL_UNIFORM_BUFFER, size_t(std::max(16, number(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT)))) {
  bool software = drawsInSoftware();
  slots = std::clamp(options.slots ? options.slots : software ? 1 : texturesPerBatch, 1, texturesPerBatch);
  if (_samples < 0) _samples = software ? 0 : 4;
  _samples = std::min(_samples, number(GL_MAX_SAMPLES));
}

GlRenderer::~GlRenderer() {
  _white = nullptr;
  clear();
  for (GlTexture* texture : _textures->all) texture->destroy();
  _textures->usable = false;
}

Result<void> GlRenderer::build() {
  Result<unsigned> program = quadProgram(slots);
  if (!program) return Error{program.error()};
  _program = *program;
  _scale = glGetUniformLocation(_program, "scale");
  _pixels = glGetUniformLocation(_program, "pixels");
  _quads.create();
  _styles.create();
  glGenVertexArrays(1, &_attributes);
  glBindVertexArray(_attributes);
  for (unsigned i = 0; i < 7; ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribDivisor(i, 1);
  }
  glEnable(GL_BLEND);
  return {};
}

void GlRenderer::clear() {
  glDeleteProgram(_program);
  glDeleteVertexArrays(1, &_attributes);
  _quads.destroy();
  _styles.destroy();
  if (_shown.framebuffer != _drawn.framebuffer) discard(_shown);
  discard(_drawn);
  _shown = {};
  _width = _height = 0;
}

void GlRenderer::restore() {
  ++restored;
  clear();
  build();
  for (GlTexture* texture : _textures->all) {
    texture->destroy();
    texture->create();
    texture->clear();
  }
  fill(*_white, "\xff\xff\xff\xff");
  _texturesChanged = true;
}

std::shared_ptr<Texture> GlRenderer::blank(int width, int height, Texture::Kind kind) {
  int most = std::min(largestTexture, number(GL_MAX_TEXTURE_SIZE));
  if (width < 1 || height < 1 || width > most || height > most) return nullptr;
  auto made = std::make_shared<GlTexture>(_textures, width, height, kind);
  made->create();
  _texturesChanged = true;
  return made;
}

std::shared_ptr<Texture> GlRenderer::texture(int width, int height, Texture::Kind kind, const void* pixels) {
  auto made = blank(width, height, kind);
  if (made && pixels)
    fill(*made, pixels);
  else if (made)
    of(*made).clear();
  return made;
}

void GlRenderer::fillRows(Texture& texture, int top, int rows, const void* pixels) {
  of(texture).fill(top, rows, pixels);
  _texturesChanged = true;
}

void GlRenderer::draw(const Frame& frame, Texture& target) {
  glBindFramebuffer(GL_FRAMEBUFFER, of(target).framebuffer());
  run(frame, {0, 0, target.width, target.height});
  _texturesChanged = true;
}

void GlRenderer::draw(const Frame& frame, const Viewport& viewport) {
  if (_count == _now.size()) _now.emplace_back();
  _now[_count++].take(frame, viewport);
}

void GlRenderer::present() {
  Point size = _window.size();
  bool resized = int(size.x) != _width || int(size.y) != _height;
  if (resized) resize(int(size.x), int(size.y));
  auto end = _now.begin() + ptrdiff_t(_count);
  bool same = !resized && !_texturesChanged && _count == _countBefore &&
              std::equal(_now.begin(), end, _before.begin());
  if (!same) {
    for (auto drawing = _now.begin(); drawing != end; ++drawing) {
      glBindFramebuffer(GL_FRAMEBUFFER, _drawn.framebuffer);
      run(drawing->frame, drawing->viewport);
    }
    if (_samples) {
      glBindFramebuffer(GL_READ_FRAMEBUFFER, _drawn.framebuffer);
      glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _shown.framebuffer);
      glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    std::swap(_now, _before);
    _countBefore = _count;
    _texturesChanged = false;
  }
  _count = 0;
  _quads.nextFrame();
  _styles.nextFrame();
  if (!_window.damaged() && same) return;
  // Our first row is the upper one, the window's the lower one.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _shown.framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, _width, _height, 0, _height, _width, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  _window.swap();
}

void GlRenderer::resize(int width, int height) {
  if (_shown.framebuffer != _drawn.framebuffer) discard(_shown);
  discard(_drawn);
  _width = width;
  _height = height;
  _drawn = canvas(_samples);
  _shown = _samples ? canvas(0) : _drawn;
}

GlRenderer::Canvas GlRenderer::canvas(int samples) {
  Canvas made;
  glGenRenderbuffers(1, &made.picture);
  glBindRenderbuffer(GL_RENDERBUFFER, made.picture);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, _width, _height);
  glGenFramebuffers(1, &made.framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, made.framebuffer);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, made.picture);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  return made;
}

void GlRenderer::discard(Canvas& canvas) {
  glDeleteFramebuffers(1, &canvas.framebuffer);
  glDeleteRenderbuffers(1, &canvas.picture);
  canvas = {};
}

void GlRenderer::run(const Frame& frame, const Viewport& viewport) {
  glViewport(viewport.x, viewport.y, viewport.width, viewport.height);
  if (!frame.keep) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(viewport.x, viewport.y, viewport.width, viewport.height);
    setBackground(frame.background);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
  }
  if (frame.quads.empty() || frame.width <= 0 || frame.height <= 0) return;
  glUseProgram(_program);
  glUniform2f(_scale, float(2 / frame.width), float(2 / frame.height));
  glUniform1f(_pixels, float(viewport.width / frame.width));
  // A batch sees all of its group, however many styles there are in it.
  size_t stylesAt =
      _styles.write(frame.styles.data(), frame.styles.size_bytes(), frame.styles.size_bytes() + groupRoom);
  glBindVertexArray(_attributes);
  size_t quadsAt = _quads.write(frame.quads.data(), frame.quads.size_bytes());
  for (const Batch& batch : frame.batches) run(batch, quadsAt, stylesAt);
}

void GlRenderer::run(const Batch& batch, size_t quadsAt, size_t stylesAt) {
  glBindBufferRange(GL_UNIFORM_BUFFER, 0, _styles.name(), GLintptr(stylesAt + batch.styles * groupRoom),
                    groupRoom);
  for (int i = 0; i < slots; ++i) {
    const Texture* texture = batch.textures[size_t(i)];
    glActiveTexture(GL_TEXTURE0 + unsigned(i));
    glBindTexture(GL_TEXTURE_2D, of(texture ? *texture : *_white).name());
  }
  setBlend(batch.blend);
  pointAttributes(quadsAt + batch.first * sizeof(Quad));
  glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, GLsizei(batch.count));
}

std::vector<uint32_t> GlRenderer::read(unsigned framebuffer, int width, int height) {
  std::vector<uint32_t> pixels(size_t(width) * size_t(height));
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

std::vector<uint32_t> GlRenderer::pixels(const Texture& texture) {
  return read(of(texture).framebuffer(), texture.width, texture.height);
}

std::vector<uint32_t> GlRenderer::windowPixels(int& width, int& height) {
  width = _width;
  height = _height;
  return read(_shown.framebuffer, width, height);
}

}  // namespace platform
