#include "platform/storage/Folders.h"

namespace platform {

std::string dataFolder(std::string_view program) { return std::string(program); }
std::string cacheFolder(std::string_view program) { return std::string(program) + "-cache"; }

}  // namespace platform
