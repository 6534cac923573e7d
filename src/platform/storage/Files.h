#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// Files of one place, by name. The errors name the file.
class Files {
 public:
  virtual ~Files() = default;
  virtual std::vector<std::string> names() const = 0;
  virtual bool exists(std::string_view name) const = 0;
  virtual Result<Bytes> read(std::string_view name) const = 0;
  // All or nothing: when it fails or is cut off, the file is what it was before.
  virtual Result<void> write(std::string_view name, std::span<const uint8_t> data) = 0;
  virtual Result<void> rename(std::string_view from, std::string_view to) = 0;
  virtual Result<void> remove(std::string_view name) = 0;
};

// This build's lasting place for what the player has: a folder, or the browser's store. The folder is written
// in the background; what goes wrong there is logged.
std::unique_ptr<Files> makePrivateFiles(const std::string& folder);

}  // namespace platform
