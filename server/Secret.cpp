#include "server/Secret.h"

#include <glib.h>

#include <cstdio>
#include <random>

namespace game {

std::string Secret::make() {
  std::random_device random;
  char digits[33];
  std::snprintf(digits, sizeof digits, "%08x%08x%08x%08x", random(), random(), random(), random());
  return digits;
}

bool Secret::isOne(std::string_view text) {
  return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

std::string Secret::digest(std::string_view secret) {
  char* digits = g_compute_checksum_for_string(G_CHECKSUM_SHA256, secret.data(), gssize(secret.size()));
  std::string digest = digits;
  g_free(digits);
  return digest;
}

bool Secret::equal(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  int difference = 0;
  for (size_t i = 0; i < a.size(); ++i) difference |= a[i] ^ b[i];
  return difference == 0;
}

}  // namespace game
