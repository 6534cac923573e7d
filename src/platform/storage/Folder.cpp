#include "platform/storage/Folder.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <utility>

namespace platform {
namespace {

constexpr size_t largest = size_t(256) << 20;
constexpr std::string_view unfinished = ".unfinished-";

Error failed(const std::string& path) { return Error{path + ": " + std::strerror(errno)}; }

class Descriptor {
 public:
  Descriptor(const std::string& path, int flags, mode_t mode = 0)
      : _file(::open(path.c_str(), flags | O_CLOEXEC, mode)) {}
  ~Descriptor() {
    if (_file >= 0) ::close(_file);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;
  operator int() const { return _file; }
  // Some file systems tell only here that the disk is full.
  bool close() { return ::close(std::exchange(_file, -1)) == 0; }

 private:
  int _file;
};

bool writeAll(int file, std::span<const uint8_t> data) {
  while (!data.empty()) {
    ssize_t count = ::write(file, data.data(), data.size());
    if (count < 0 && errno != EINTR) return false;
    if (count > 0) data = data.subspan(size_t(count));
  }
  return true;
}

// Without this a power cut may take a file's new name away.
bool syncFolder(const std::string& path) {
  Descriptor folder(path, O_RDONLY | O_DIRECTORY);
  return folder >= 0 && (::fsync(folder) == 0 || errno == EINVAL);  // not every file system offers it
}

}  // namespace

Folder::Folder(std::string path, mode_t mode) : _path(std::move(path)), _mode(mode) {
  std::error_code ignored;  // there may be no folder yet
  for (const auto& entry : std::filesystem::directory_iterator(_path, ignored))
    if (entry.path().filename().string().find(unfinished) != std::string::npos)
      std::filesystem::remove(entry.path(), ignored);
}

Result<std::string> Folder::resolve(std::string_view name) const {
  std::string path = _path;
  std::string_view rest = name.substr(0, name.find('?'));
  bool any = false;
  while (!rest.empty()) {
    std::string_view part = rest.substr(0, rest.find('/'));
    rest.remove_prefix(std::min(rest.size(), part.size() + 1));
    if (part.empty() || part == ".") continue;
    if (part == ".." || part.find_first_of(std::string_view("\\\0", 2)) != part.npos)
      return Error{std::string(name) + ": this name leads out of its folder"};
    (path += '/') += part;
    any = true;
  }
  if (!any) return Error{"a file without a name"};
  return path;
}

std::vector<std::string> Folder::names() const {
  std::vector<std::string> names;
  std::error_code ignored;  // there may be no folder yet
  for (const auto& entry : std::filesystem::directory_iterator(_path, ignored))
    if (entry.is_regular_file(ignored)) names.push_back(entry.path().filename().string());
  return names;
}

bool Folder::exists(std::string_view name) const {
  auto path = resolve(name);
  return path && ::access(path->c_str(), F_OK) == 0;
}

Result<Bytes> Folder::read(std::string_view name) const {
  auto path = resolve(name);
  if (!path) return Error{path.error()};
  Descriptor file(*path, O_RDONLY);
  struct stat about {};
  if (file < 0 || ::fstat(file, &about) != 0) return failed(*path);
  if (!S_ISREG(about.st_mode)) return Error{*path + ": not a file"};
  if (size_t(about.st_size) > largest) return Error{*path + ": too large"};
  Bytes data(size_t(about.st_size));
  for (size_t done = 0; done < data.size();) {
    ssize_t count = ::read(file, data.data() + done, data.size() - done);
    if (count < 0 && errno != EINTR) return failed(*path);
    if (count == 0) return Error{*path + ": became shorter while it was read"};
    if (count > 0) done += size_t(count);
  }
  return data;
}

Result<void> Folder::write(std::string_view name, std::span<const uint8_t> data) {
  auto path = resolve(name);
  if (!path) return Error{path.error()};
  std::string folder = path->substr(0, path->rfind('/'));
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) return Error{folder + ": " + error.message()};
  std::string beside = *path + std::string(unfinished) + std::to_string(::getpid());
  Descriptor file(beside, O_WRONLY | O_CREAT | O_TRUNC, _mode);
  if (file < 0) return failed(*path);
  if (!writeAll(file, data) || ::fsync(file) != 0 || !file.close() ||
      ::rename(beside.c_str(), path->c_str()) != 0) {
    Error why = failed(*path);
    ::unlink(beside.c_str());
    return why;
  }
  if (!syncFolder(folder)) return failed(folder);
  return {};
}

Result<void> Folder::rename(std::string_view from, std::string_view to) {
  auto source = resolve(from), target = resolve(to);
  if (!source || !target) return Error{source ? target.error() : source.error()};
  if (::rename(source->c_str(), target->c_str()) != 0) return failed(*source);
  return {};
}

Result<void> Folder::remove(std::string_view name) {
  auto path = resolve(name);
  if (!path) return Error{path.error()};
  if (::unlink(path->c_str()) != 0) return failed(*path);
  return {};
}

}  // namespace platform
