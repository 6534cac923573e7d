#include "pack/tool/Report.h"

#include <cstdio>

namespace game {

void Report::fault(const std::string& text) {
  std::lock_guard lock(_mutex);
  _faults.insert(text);
}

int Report::finish() const {
  for (const std::string& text : _faults) std::fprintf(stderr, "error: %s\n", text.c_str());
  return _faults.empty() ? 0 : 1;
}

}  // namespace game
