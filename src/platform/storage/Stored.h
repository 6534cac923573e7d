#pragma once

#include "platform/storage/Files.h"

namespace platform {

// A map in a file of its own, as the game keeps what it has to remember. A file that isn't there gives an
// empty map; one that can't be read is kept aside under another name, and the error says so.
Result<Value> loadStored(Files& files, const std::string& name);

// Writes all of it, as it is at this moment.
Result<void> saveStored(Files& files, const std::string& name, const Value& map);

}  // namespace platform
