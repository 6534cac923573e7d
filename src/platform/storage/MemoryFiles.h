#pragma once

#include <map>

#include "platform/storage/Files.h"

namespace platform {

// Files that nobody keeps: for tests, and for players on whose machine nothing can be stored.
class MemoryFiles : public Files {
 public:
  std::vector<std::string> names() const override;
  bool exists(std::string_view name) const override { return _files.contains(name); }
  Result<Bytes> read(std::string_view name) const override;
  Result<void> write(std::string_view name, std::span<const uint8_t> data) override;
  Result<void> rename(std::string_view from, std::string_view to) override;
  Result<void> remove(std::string_view name) override;

  int writes = 0;

 private:
  std::map<std::string, Bytes, std::less<>> _files;
};

}  // namespace platform
