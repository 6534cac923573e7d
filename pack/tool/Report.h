#pragma once

#include <mutex>
#include <set>
#include <string>

namespace game {

// What went wrong during a run, each thing once. May be told from any thread.
class Report {
 public:
  // Fails the run.
  void fault(const std::string& text) { add(_faults, text); }
  // Fails it only when everything has to be there.
  void gap(const std::string& text) { add(_gaps, text); }

  // Prints it all; the program's exit code.
  int finish(bool strict) const;

 private:
  void add(std::set<std::string>& to, const std::string& text) {
    std::lock_guard lock(_mutex);
    to.insert(text);
  }

  std::mutex _mutex;
  std::set<std::string> _faults, _gaps;
};

}  // namespace game
