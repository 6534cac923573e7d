#include <emscripten.h>

#include "platform/assets/Fetch.h"

// clang-format off
EM_JS(void, readDownload, (const char* address, double* to), {
  const known = (Module.downloads || {})[UTF8ToString(address)];
  if (known) HEAPF64.set([known.loaded, known.total], to >> 3);
});
// clang-format on

namespace platform {

bool liesHere(std::string_view) { return false; }

Download Download::of(const std::string& address) {
  Download download;
  readDownload(address.c_str(), &download.loaded);
  return download;
}

}  // namespace platform
