#include "platform/storage/Folders.h"

namespace platform {

std::string dataFolder(std::string_view program) { return std::string(program); }

Result<bool> claimFolder(const std::string&) { return true; }

}  // namespace platform
