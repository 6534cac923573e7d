#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"
#include "platform/base/Zlib.h"

namespace platform {

// The files of a zip archive, by name.
class Zip {
 public:
  static Result<Zip> open(Bytes archive);

  // In the archive's order.
  const std::vector<std::string>& names() const { return _names; }
  Result<Bytes> read(std::string_view name) const;

 private:
  struct Entry {
    uint32_t method, check, packedSize, size, header;
  };
  void readDirectory();
  std::span<const uint8_t> packed(const Entry& entry) const;

  Bytes _archive;
  std::vector<std::string> _names;
  std::map<std::string, Entry, std::less<>> _entries;
};

// The same files give the same bytes, whenever it is done.
Bytes writeZip(std::span<const std::pair<std::string, Bytes>> files);

}  // namespace platform
