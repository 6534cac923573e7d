#pragma once

#include <memory>
#include <string>

#include "platform/assets/FileBytes.h"

namespace platform {

// A file on its way: from the disk, in the page from the server.
struct Fetch {
  bool done = false;
  Result<FileBytes> file = FileBytes();
};

std::shared_ptr<const Fetch> fetchFile(const std::string& address);

}  // namespace platform
