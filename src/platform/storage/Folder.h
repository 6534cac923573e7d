#pragma once

#include <sys/types.h>

#include "platform/storage/Files.h"

namespace platform {

// The files of a folder and those below it. Names may begin with "./" or "/" and may carry a "?" with more
// behind it, as addresses of packaged files do; names that lead out of the folder are errors.
class Folder : public Files {
 public:
  // The folder is made with the first file. `mode` is that of new files.
  explicit Folder(std::string path, mode_t mode = 0644);

  const std::string& path() const { return _path; }
  std::vector<std::string> names() const override;  // without those below it
  bool exists(std::string_view name) const override;
  Result<Bytes> read(std::string_view name) const override;
  Result<void> write(std::string_view name, std::span<const uint8_t> data) override;
  Result<void> rename(std::string_view from, std::string_view to) override;
  Result<void> remove(std::string_view name) override;
  Result<std::string> resolve(std::string_view name) const;  // its whole path, whether it is there or not

 private:
  std::string _path;
  mode_t _mode;
};

}  // namespace platform
