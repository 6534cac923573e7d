#include "platform/base/Log.h"

#include <cstdio>

namespace platform {
namespace {

LogSink& sink() {
  static LogSink sink;
  return sink;
}
Level lowest = Level::info;

}  // namespace

void log(Level level, std::string_view area, std::string_view text) {
  if (level < lowest) return;
  if (sink()) return sink()(level, area, text);
  static constexpr const char* names[] = {"debug", "info", "warning", "error"};
  std::fprintf(stderr, "%s %.*s: %.*s\n", names[int(level)], int(area.size()), area.data(), int(text.size()),
               text.data());
}

void setLogSink(LogSink to, Level from) {
  sink() = std::move(to);
  lowest = from;
}

}  // namespace platform
