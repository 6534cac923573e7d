#include "platform/base/Log.h"

#include <cstdint>
#include <cstdio>
#include <string>
#include <utility>

namespace platform {
namespace {

LogSink& sink() {
  static LogSink sink;
  return sink;
}

// A line may quote a text from outside: that can't look like another line, nor steer a terminal.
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
  if (sink()) return sink()(level, area, text);
  if (level == Level::debug) return;
  static constexpr const char* names[] = {"debug", "info", "warning", "error"};
  std::fprintf(stderr, "%s %.*s: %s\n", names[int(level)], int(area.size()), area.data(),
               printable(text).c_str());
}

void setLogSink(LogSink to) { sink() = std::move(to); }

}  // namespace platform
