#pragma once

#include <string>
#include <string_view>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// The error says where: "line 3, character 12: ...". The last of equal keys holds.
Result<Value> parseJson(std::string_view text);

enum class JsonStyle {
  compact,
  spaced,  // one blank after each colon and comma
};

// Undefined entries of a map are left out. NaN, infinities, bytes and whatever is no plain data become null.
std::string writeJson(const Value& value, JsonStyle style = JsonStyle::compact);

}  // namespace platform
