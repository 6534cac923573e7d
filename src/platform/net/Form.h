#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace platform {

// name=value pairs joined by "&". Booleans go as "true" or "false", numbers in decimal, null and undefined as
// the empty text, lists and maps as JSON.
std::string writeForm(const Value& variables);
Value readForm(std::string_view text);  // a map of texts

// The address with the variables added to its query.
std::string withQuery(std::string_view address, const Value& variables);

}  // namespace platform
