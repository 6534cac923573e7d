#include "pack/tool/Report.h"

#include <cstdio>

namespace game {

int Report::finish(bool strict) const {
  for (const std::string& text : _faults) std::fprintf(stderr, "error: %s\n", text.c_str());
  for (const std::string& text : _gaps) {
    std::fprintf(stderr, "%s: %s\n", strict ? "error" : "warning", text.c_str());
  }
  return !_faults.empty() || (strict && !_gaps.empty()) ? 1 : 0;
}

}  // namespace game
