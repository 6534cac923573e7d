#include "core/managers/Storage.h"

#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/storage/Stored.h"

using namespace platform;

namespace core {

Storage::Storage(std::string storageName) : _name(std::move(storageName)) {
  if (_name.empty()) return;
  auto stored = loadStored(*machine().files, _name);
  if (stored)
    _data = *stored;
  else
    log(Level::error, "storage", "Cannot read from file: " + stored.error());
}

void Storage::flushData() {
  if (_isFlushingSuspended || _name.empty()) return;
  auto saved = saveStored(*machine().files, _name, lastingData());
  if (!saved) log(Level::error, "storage", "Cannot write to file: " + saved.error());
}

void Storage::isFlushingSuspended(bool value) {
  _isFlushingSuspended = value;
  if (!value) flushData();
}

}  // namespace core
