#include "platform/net/Amf0Reader.h"

#include <bit>

#include "platform/net/AmfMarkers.h"

namespace platform {

Value Amf0Reader::read() {
  switch (uint8_t marker = _data.byte()) {
    case amf0::real: return std::bit_cast<double>(_data.big64());
    case amf0::boolean: return _data.byte() != 0;
    case amf0::text: return readText(_data.big16());
    case amf0::longText: return readText(_data.big32());
    case amf0::null: return nullptr;
    case amf0::undefined: return {};
    case amf0::map: return readMap();
    case amf0::mixedList:
      _data.big32();  // how many there are, about
      return readMap();
    case amf0::typedMap:
      readText(_data.big16());  // its class
      return readMap();
    case amf0::list: return readList();
    case amf0::date: {
      double milliseconds = std::bit_cast<double>(_data.big64());
      _data.big16();  // time zone, unused
      return milliseconds;
    }
    case amf0::amf3: return _amf3.read();
    default: throw Error{"unknown kind of value: " + std::to_string(marker)};
  }
}

Value Amf0Reader::readText(uint32_t length) {
  _room.take(length);
  return _data.text(length);
}

Value Amf0Reader::readList() {
  Room::Level level(_room);
  uint32_t count = _data.big32();
  if (count > _data.left()) throw Error{"a list is longer than the data"};
  _room.take(Room::container + count * sizeof(Value));
  std::vector<Value> items;
  items.reserve(count);
  while (count--) items.push_back(read());
  return Value::list(std::move(items));
}

// Up to an empty key and the sign for the end.
Value Amf0Reader::readMap() {
  Room::Level level(_room);
  _room.take(Room::container);
  std::vector<Value::Entry> entries;
  for (;;) {
    std::string key(_data.text(_data.big16()));
    if (key.empty() && _data.peek() == amf0::end) break;
    _room.take(sizeof(Value::Entry) + key.size());
    entries.emplace_back(std::move(key), read());
  }
  _data.byte();
  return Value::map(std::move(entries));
}

}  // namespace platform
