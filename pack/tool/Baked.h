#pragma once

#include <map>
#include <mutex>

#include "pack/tool/Files.h"

namespace game {

// Remembers from what each thing in the output folder was baked. A thing that isn't current is forgotten at
// once, so whoever stops the tool halfway finds nothing stale later.
class Baked {
 public:
  explicit Baked(const Path& out);

  bool current(const std::string& thing, const std::string& key);
  void done(const std::string& thing, const std::string& key);
  platform::Result<void> save();

 private:
  platform::Result<void> write() const;

  Path _file;
  std::mutex _mutex;
  std::map<std::string, std::string> _keys;
};

}  // namespace game
