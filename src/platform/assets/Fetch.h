#pragma once

#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/base/Owner.h"

namespace platform {

// Whether an address names a file beside the program; all others come from a server. In the page all do.
bool liesHere(std::string_view address);

// How often a server is asked again for a file that didn't come, after 1, 2, 4 ... seconds. The page lives by
// them.
inline int fileRetries = 0;

// Gets a file, and calls back later, exactly once. What is called may take the bytes over.
void fetchFile(const std::string& address, Call<Result<FileBytes>&> done);

// How much is here of a file that the page is getting. Without a size nobody knows.
struct Download {
  double loaded = 0, size = 0;
  static Download of(const std::string& address);
};

}  // namespace platform
