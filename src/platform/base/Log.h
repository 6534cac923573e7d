#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

enum class Level { debug, info, warning, error };

// The one log. Secrets never pass through it.
void log(Level level, std::string_view area, std::string_view text);

// Takes all lines in place of the standard error stream, which gets none for debugging.
using LogSink = std::function<void(Level, std::string_view area, std::string_view text)>;
void setLogSink(LogSink sink);

}  // namespace platform
