#pragma once

#include <string>

namespace core {

// Each tab of a browser keeps a file of its own: in a common one it would write over what another tab has
// waiting for the server. Gives the name of a new tab's file for the store of this name. It holds what the
// earlier tabs have left, and takes the place of their files. One that is still at work writes its own anew;
// then both send its calls, and the server does each once.
std::string openTabFile(const std::string& store);

}  // namespace core
