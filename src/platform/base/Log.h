#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

enum class Level { debug, info, warning, error };

// The one log. Secrets never pass through it.
void log(Level level, std::string_view area, std::string_view text);

// Where the lines go: the standard error stream until somebody takes them. Lines below `from` are dropped.
using LogSink = std::function<void(Level, std::string_view area, std::string_view text)>;
void setLogSink(LogSink sink, Level from = Level::info);

}  // namespace platform
