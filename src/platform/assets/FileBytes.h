#pragma once

#include <memory>
#include <span>
#include <string>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// Bytes, with whatever keeps them in memory.
struct FileBytes {
  std::span<const uint8_t> bytes;
  std::shared_ptr<const void> owner;

  FileBytes() = default;
  explicit FileBytes(Bytes held);
  std::string_view text() const { return asText(bytes); }

  // Mapped, not read: only what is looked at is fetched, and nothing is copied.
  static Result<FileBytes> map(const std::string& path);
};

}  // namespace platform
