#pragma once

#include <string>
#include <string_view>

namespace platform {

// The digest of the text's bytes in 32 lower-case hexadecimal digits.
std::string md5(std::string_view text);

}  // namespace platform
