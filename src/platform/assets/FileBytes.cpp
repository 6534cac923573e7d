#include "platform/assets/FileBytes.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

namespace platform {

FileBytes::FileBytes(Bytes held) {
  auto kept = std::make_shared<const Bytes>(std::move(held));
  bytes = *kept;
  owner = std::move(kept);
}

Result<FileBytes> FileBytes::map(const std::string& path) {
  auto failed = [&] { return Error{path + ": " + std::strerror(errno)}; };
  int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return failed();
  struct stat about {};
  if (fstat(file, &about) != 0 || !S_ISREG(about.st_mode)) {
    ::close(file);
    return Error{path + ": not a file"};
  }
  FileBytes result;
  size_t size = size_t(about.st_size);
  void* start = size ? mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : nullptr;
  ::close(file);
  if (start == MAP_FAILED) return failed();
  if (!size) return result;
  result.bytes = {static_cast<const uint8_t*>(start), size};
  result.owner =
      std::shared_ptr<const void>(start, [size](const void* at) { munmap(const_cast<void*>(at), size); });
  return result;
}

}  // namespace platform
