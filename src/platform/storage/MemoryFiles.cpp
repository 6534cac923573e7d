#include "platform/storage/MemoryFiles.h"

namespace platform {
namespace {

Error missing(std::string_view name) { return Error{std::string(name) + ": no such file"}; }

}  // namespace

std::vector<std::string> MemoryFiles::names() const {
  std::vector<std::string> names;
  for (const auto& [name, data] : _files) names.push_back(name);
  return names;
}

Result<Bytes> MemoryFiles::read(std::string_view name) const {
  auto found = _files.find(name);
  if (found == _files.end()) return missing(name);
  return found->second;
}

Result<void> MemoryFiles::write(std::string_view name, std::span<const uint8_t> data) {
  ++writes;
  _files.insert_or_assign(std::string(name), Bytes(data.begin(), data.end()));
  return {};
}

Result<void> MemoryFiles::rename(std::string_view from, std::string_view to) {
  auto found = _files.find(from);
  if (found == _files.end()) return missing(from);
  Bytes data = std::move(found->second);
  _files.erase(found);
  _files.insert_or_assign(std::string(to), std::move(data));
  return {};
}

Result<void> MemoryFiles::remove(std::string_view name) {
  auto found = _files.find(name);
  if (found == _files.end()) return missing(name);
  _files.erase(found);
  return {};
}

}  // namespace platform
