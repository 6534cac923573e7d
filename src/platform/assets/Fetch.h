#pragma once

#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/base/Owner.h"

namespace platform {

// Whether an address names a file beside the program; all others come from a server. In the page all do.
bool liesHere(std::string_view address);

// Gets a file, and calls back later, exactly once. What is called may take the bytes over.
void fetchFile(const std::string& address, Call<Result<FileBytes>&> done);

}  // namespace platform
