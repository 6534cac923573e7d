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

}  // namespace

std::string dataFolder(std::string_view program) {
  const char* chosen = std::getenv("XDG_DATA_HOME");  // holds only if it is a whole path
  std::string base = chosen && *chosen == '/' ? chosen : home() + "/.local/share";
  return base + "/" + std::string(program);
}

}  // namespace platform
