#pragma once

#include <map>
#include <mutex>
#include <set>

#include "pack/tool/Files.h"

namespace game {

// Remembers from what each thing in the output folder was baked. A thing that isn't current is forgotten at
// once, so a tool that was stopped halfway leaves nothing stale behind.
class Baked {
 public:
  explicit Baked(const Path& out);

  bool current(const std::string& thing, const std::string& key);
  platform::Result<void> write(const std::string& thing, const Path& file, std::string_view bytes);
  void done(const std::string& thing, const std::string& key);
  platform::Result<void> save();
  // What was baked once and isn't any more: in these folders lies nothing but what was written here.
  void removeOthers(const std::set<std::string>& folders);

 private:
  struct Thing {
    std::string key;  // none until it's done
    std::set<std::string> files;
    bool asked = false;  // in this run
  };

  platform::Result<void> write() const;

  Path _out, _file;
  std::mutex _mutex;
  std::map<std::string, Thing> _things;
};

}  // namespace game
