#pragma once

#include <deque>
#include <string_view>
#include <vector>

#include "platform/base/ByteReader.h"
#include "platform/base/Room.h"
#include "platform/base/Value.h"

namespace platform {

// Reads values that share one set of reference tables, as the arguments of a remote call do.
// Throws an Error: `readAmf3` and the packets' reader return it as their Result.
class Amf3Reader {
 public:
  Amf3Reader(ByteReader& data, Room& room) : _data(data), _room(room) {}
  Value read() { return read(_data.byte()); }

 private:
  // A list, map or date that may be named again later. Each further use takes as much room as a copy would,
  // so that a few bytes can't stand for a tree that nobody can walk through.
  struct Shared {
    Value value;
    size_t size = 0;
    bool complete = false;
  };
  struct Traits {
    std::vector<std::string_view> keys;
    bool dynamic = false;
  };

  Value read(uint8_t marker);
  uint32_t readWhole() {
    uint8_t first = _data.byte();
    return first < 0x80 ? first : readLongWhole(first);
  }
  uint32_t readLongWhole(uint32_t first);
  int32_t readNumber();
  double readReal();
  std::string_view readText();
  template <class Read>
  Value readShared(Read read);
  Value readLongText(uint32_t length);
  Value readList(uint32_t count);
  Value readMap(uint32_t header);
  Value readBytes(uint32_t length);
  Value readDictionary(uint32_t count);
  template <class Read>
  Value readVector(uint32_t count, size_t itemSize, Read read);
  const Traits& readTraits(uint32_t header);
  void readNamed(std::vector<Value::Entry>& entries);
  void add(std::vector<Value::Entry>& entries, std::string_view key);
  void reserve(std::vector<Value::Entry>& entries, size_t count);
  std::vector<Value> readItems(uint32_t count);

  ByteReader& _data;
  Room& _room;
  std::vector<std::string_view> _texts;  // where they lie in the data
  std::deque<Shared> _shared;            // many, of which a growing vector would hold three times as much
  std::deque<Traits> _traits;
  size_t _likelyEntries = 0;  // neighbours are mostly alike
};

}  // namespace platform
