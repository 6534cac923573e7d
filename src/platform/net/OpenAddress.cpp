#include "platform/net/OpenAddress.h"

#include <algorithm>

#include "platform/net/Form.h"

namespace platform {

Result<std::string> outsideAddress(std::string_view address, const Value& variables) {
  std::string scheme(address.substr(0, address.find(':')));
  for (char& c : scheme) c |= 32;
  bool isAllowed =
      scheme.size() < address.size() && (scheme == "http" || scheme == "https" || scheme == "mailto");
  if (!isAllowed) return Error{"only http, https and mailto addresses can be opened"};
  if (std::ranges::any_of(address, [](char c) { return uint8_t(c) <= ' ' || c == 127; }))
    return Error{"an address holds no blanks or control signs"};
  return withQuery(address, variables);
}

}  // namespace platform
