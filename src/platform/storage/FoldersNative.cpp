#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>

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

Result<bool> claimFolder(const std::string& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (!error && ::access(folder.c_str(), W_OK) != 0) error.assign(errno, std::generic_category());
  if (error) return Error{folder + ": " + error.message()};
  int open = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // the system closes it at the end
  return flock(open, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

}  // namespace platform
