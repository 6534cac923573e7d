#pragma once

#include <string>

#include "platform/base/Value.h"

namespace core {

// What the game remembers from one run to the next: a map in a file of its own. It is read at the start and
// always written whole, so a flush saves all changes, whichever class has made them.
class Storage {
 public:
  // Without a name nothing is read or written.
  explicit Storage(std::string storageName);
  virtual ~Storage() = default;

  platform::Value data() const { return _data; }
  void flushData();

  // While it is on, flushing does nothing; switching it off flushes. It doesn't count how often it was
  // switched on.
  bool isFlushingSuspended() const { return _isFlushingSuspended; }
  void isFlushingSuspended(bool value);

 protected:
  // What of the data goes into the file.
  virtual platform::Value lastingData() { return _data; }

 private:
  std::string _name;
  platform::Value _data = platform::Value::map();
  bool _isFlushingSuspended = false;
};

}  // namespace core
