#pragma once

#include <mutex>
#include <set>
#include <string>

namespace game {

// What went wrong during a run, each thing once. May be told from any thread.
class Report {
 public:
  void fault(const std::string& text);
  size_t count() const { return _faults.size(); }
  // Prints all faults; the program's exit code.
  int finish() const;

 private:
  std::mutex _mutex;
  std::set<std::string> _faults;
};

}  // namespace game
