#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

#include "platform/storage/Folders.h"

namespace platform {
namespace {

std::string home() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : ".";
}

// The variable holds only if it is a whole path.
std::string folder(const char* variable, std::string_view inHome, std::string_view program) {
  const char* chosen = std::getenv(variable);
  std::string base = chosen && *chosen == '/' ? chosen : home() + std::string(inHome);
  return base + "/" + std::string(program);
}

}  // namespace

std::string dataFolder(std::string_view program) { return folder("XDG_DATA_HOME", "/.local/share", program); }
std::string cacheFolder(std::string_view program) { return folder("XDG_CACHE_HOME", "/.cache", program); }

}  // namespace platform
