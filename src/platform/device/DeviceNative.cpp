#include <SDL.h>
#include <ifaddrs.h>
#include <linux/if_packet.h>
#include <sys/socket.h>

#include <algorithm>
#include <cstdio>
#include <span>

#include "platform/base/Utf8.h"
#include "platform/device/Device.h"

namespace platform {

std::string hardwareAddress() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return "";
  std::string found;
  for (const ifaddrs* at = all; at && found.empty(); at = at->ifa_next) {
    if (!at->ifa_addr || at->ifa_addr->sa_family != AF_PACKET) continue;
    auto link = reinterpret_cast<const sockaddr_ll*>(at->ifa_addr);
    std::span<const uint8_t> bytes(link->sll_addr, std::min<size_t>(link->sll_halen, sizeof link->sll_addr));
    if (std::ranges::all_of(bytes, [](uint8_t byte) { return byte == 0; })) continue;  // the machine's inside
    char part[4];
    for (uint8_t byte : bytes) {
      std::snprintf(part, sizeof part, "%02X", byte);
      (found += found.empty() ? "" : "-") += part;
    }
  }
  freeifaddrs(all);
  return found;
}

std::string countryOfLanguage() {
  SDL_Locale* first = SDL_GetPreferredLocales();
  std::string country = first && first->country ? lowerCase(first->country, "en") : "";
  SDL_free(first);
  return country;
}

}  // namespace platform
