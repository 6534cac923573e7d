#include "platform/storage/Folder.h"

namespace platform {

std::unique_ptr<Files> makePrivateFiles(const std::string& folder) {
  return std::make_unique<Folder>(folder);
}

}  // namespace platform
