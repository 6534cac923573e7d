#include "platform/render/GlShader.h"

#include <GLES3/gl3.h>

#include <string>

namespace platform {
namespace {

const char* const vertexShader = R"(#version 300 es
layout(location = 0) in vec4 cornerAndRight;
layout(location = 1) in vec2 down;
layout(location = 2) in vec4 uvCornerAndRight;
layout(location = 3) in vec2 uvDown;
layout(location = 4) in vec4 colour;
layout(location = 5) in uvec2 slotAndFlags;
layout(location = 6) in uint style;
uniform vec2 scale;
out vec2 at;
flat out vec4 tint;
flat out uvec3 kind;

void main() {
  float right = float(gl_VertexID & 1), below = float(gl_VertexID >> 1);
  if ((slotAndFlags.y & 1u) != 0u && gl_VertexID == 3) below = 0.0;  // a triangle: the last corner folds up
  vec2 place = cornerAndRight.xy + right * cornerAndRight.zw + below * down;
  gl_Position = vec4(place * scale - 1.0, 0.0, 1.0);
  at = uvCornerAndRight.xy + right * (uvCornerAndRight.zw - uvCornerAndRight.xy) + below * (uvDown - uvCornerAndRight.xy);
  tint = colour;
  kind = uvec3(slotAndFlags, style);
}
)";

const char* const fragmentShader = R"(
flat in vec4 tint;
flat in uvec3 kind;
uniform float pixels;  // of the target, in one of its units
struct Style { vec4 red, green, blue, text; };
layout(std140) uniform Styles { Style styles[256]; };  // stylesPerBatch
out vec4 result;

void main() {
  vec4 colour = look(kind.x);
  if (kind.z != 0u) {
    Style style = styles[kind.z];
    if ((kind.y & 4u) != 0u) {
      float softness = style.text.y * pixels, ramp = max(1.0, softness), range = style.text.z * pixels;
      // Where a letter's cell ends nothing may be left to see, however fat it should be.
      float inside = (colour.r - max(style.text.x, 0.5 * ramp / range)) * range / ramp;
      float cover = clamp(inside + 0.5, 0.0, 1.0);
      colour = vec4(softness > 1.0 ? cover * cover * (3.0 - 2.0 * cover) : cover);
    }
    colour *= tint;
    vec3 changed = vec3(dot(style.red, colour), dot(style.green, colour), dot(style.blue, colour));
    colour.rgb = clamp(changed, 0.0, colour.a);
  } else {
    colour *= tint;
  }
  if ((kind.y & 2u) != 0u) colour.a = 0.0;
  result = colour;
}
)";

// Samplers can only be picked by constants.
std::string lookFunction(int slots) {
  std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
  text += "uniform sampler2D textures[" + std::to_string(slots) + "];\nin vec2 at;\nvec4 look(uint slot) {\n";
  for (int i = 0; i + 1 < slots; ++i) {
    std::string number = std::to_string(i);
    text += "  if (slot == " + number + "u) return textureLod(textures[" + number + "], at, 0.0);\n";
  }
  return text + "  return textureLod(textures[" + std::to_string(slots - 1) + "], at, 0.0);\n}\n";
}

Result<unsigned> compile(GLenum kind, const std::string& text) {
  unsigned shader = glCreateShader(kind);
  const char* source = text.c_str();
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char log[1000] = "";
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  glDeleteShader(shader);
  return Error{std::string("The graphics driver refuses the shader: ") + log};
}

}  // namespace

Result<unsigned> quadProgram(int slots) {
  Result<unsigned> vertex = compile(GL_VERTEX_SHADER, vertexShader);
  if (!vertex) return vertex;
  Result<unsigned> fragment = compile(GL_FRAGMENT_SHADER, lookFunction(slots) + fragmentShader);
  if (!fragment) return fragment;
  unsigned program = glCreateProgram();
  for (unsigned shader : {*vertex, *fragment}) {
    glAttachShader(program, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(program);
  int good = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &good);
  if (!good) return Error{"The graphics driver can't link the shaders"};
  glUseProgram(program);
  for (int i = 0; i < slots; ++i)
    glUniform1i(glGetUniformLocation(program, ("textures[" + std::to_string(i) + "]").c_str()), i);
  glUniformBlockBinding(program, glGetUniformBlockIndex(program, "Styles"), 0);
  return program;
}

}  // namespace platform
