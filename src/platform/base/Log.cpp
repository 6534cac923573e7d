#include "platform/base/Log.h"

#include <cstdint>
#include <cstdio>
#include <string>

namespace platform {
namespace {

LogSink& sink() {
  static LogSink sink;
  return sink;
}
Level lowest = Level::info;

// Strangers may have their say in it, but they can't begin a line of their own, nor steer a terminal.
std::string printable(std::string_view text) {
  std::string out;
  for (char sign : text) {
    bool isControl = uint8_t(sign) < ' ' || sign == 0x7F || (out.ends_with('\xC2') && uint8_t(sign) < 0xA0);
    out += isControl && sign != '\n' ? '?' : sign;
    if (sign == '\n') out += "  ";
  }
  return out;
}

}  // namespace

void log(Level level, std::string_view area, std::string_view text) {
  if (level < lowest) return;
  if (sink()) return sink()(level, area, text);
  static constexpr const char* names[] = {"debug", "info", "warning", "error"};
  std::fprintf(stderr, "%s %.*s: %s\n", names[int(level)], int(area.size()), area.data(),
               printable(text).c_str());
}

void setLogSink(LogSink to, Level from) {
  sink() = std::move(to);
  lowest = from;
}

}  // namespace platform
