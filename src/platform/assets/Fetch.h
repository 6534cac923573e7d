#pragma once

#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/base/Owner.h"

namespace platform {

// Whether an address names a file beside the program; all others come from a server. In the page all do.
bool liesHere(std::string_view address);

// How often a server is asked again for a file that didn't come, after 1, 2, 4 ... seconds. Set in the page,
// which gets all its files from a server.
inline int fileRetries = 0;

// Gets a file, and calls `done` later, exactly once. It may move the bytes away.
void fetchFile(const std::string& address, Call<Result<FileBytes>&> done);

// How much of a file the page has loaded. The size is 0 while it is unknown.
struct Download {
  double loaded = 0, size = 0;
  static Download of(const std::string& address);
};

}  // namespace platform
