#include "pack/tool/Files.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <fstream>
#include <iterator>
#include <sstream>

using platform::Error;
using platform::Result;

namespace game {

Result<std::string> readFile(const Path& path) {
  std::ifstream file(path, std::ios::binary);
  std::string bytes{std::istreambuf_iterator<char>(file), {}};
  if (!file) return Error{path.string() + ": can't be read"};
  return bytes;
}

Result<void> writeFile(const Path& path, std::string_view bytes) {
  if (auto before = readFile(path); before && *before == bytes) return {};
  static std::atomic<int> count = 0;
  Path draft = path;
  draft += "." + std::to_string(getpid()) + "." + std::to_string(++count);
  std::error_code error, none;
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
  if (!error) {
    std::ofstream file(draft, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) error.assign(errno, std::generic_category());
  }
  if (!error) std::filesystem::rename(draft, path, error);
  if (!error) return {};
  std::filesystem::remove(draft, none);
  return Error{path.string() + ": can't be written: " + error.message()};
}

std::vector<Path> filesBelow(const Path& folder, std::string_view ending) {
  std::vector<Path> files;
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.is_regular_file() && entry.path().native().ends_with(ending)) files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

Key& Key::add(std::string_view bytes) {
  _state = (_state ^ std::hash<std::string_view>()(bytes)) * 0x9e3779b97f4a7c15u + 1;
  return *this;
}

Key& Key::addFiles(const std::vector<Path>& files) {
  for (const Path& file : files) {
    auto bytes = readFile(file);
    add(file.filename().native()).add(bytes ? *bytes : "");
  }
  return *this;
}

std::string Key::text() const {
  std::ostringstream out;
  out << std::hex << _state;
  return out.str();
}

Result<void> run(const std::vector<std::string>& command) {
  std::vector<char*> words;
  for (const std::string& word : command) words.push_back(const_cast<char*>(word.c_str()));
  words.push_back(nullptr);

  int pipe[2];
  if (pipe2(pipe, O_CLOEXEC) != 0) return Error{command[0] + ": can't be started"};
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, pipe[1], STDOUT_FILENO);
  posix_spawn_file_actions_adddup2(&actions, pipe[1], STDERR_FILENO);
  pid_t child = 0;
  int failed = posix_spawnp(&child, words[0], &actions, nullptr, words.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  close(pipe[1]);

  std::string said;
  char buffer[4096];
  for (ssize_t n; !failed && (n = read(pipe[0], buffer, sizeof buffer)) > 0;) {
    said.append(buffer, static_cast<size_t>(n));
  }
  close(pipe[0]);
  int status = 0;
  if (failed || waitpid(child, &status, 0) < 0) return Error{command[0] + ": can't be started"};
  if (status != 0) {
    std::string all;
    for (const std::string& word : command) all += word + " ";
    return Error{all + "failed:\n" + said};
  }
  return {};
}

}  // namespace game
