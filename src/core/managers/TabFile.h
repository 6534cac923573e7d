#pragma once

#include <string>

namespace core {

// In a browser each tab keeps the player's store in a file of its own: two tabs with one file would lose each
// other's calls to the server. Makes the file of a new tab, and gives its name, which ends in `store`. The
// file takes over all that earlier tabs have stored, and theirs are removed. An earlier tab that is still
// open writes its file again; then both tabs send its calls, and the server does each once.
std::string openTabFile(const std::string& store);

}  // namespace core
