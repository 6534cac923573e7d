#include "platform/net/Amf3Reader.h"

#include <algorithm>
#include <bit>

#include "platform/net/AmfMarkers.h"

namespace platform {

Value Amf3Reader::read(uint8_t marker) {
  switch (marker) {
    case amf3::undefined: return {};
    case amf3::null: return nullptr;
    case amf3::no: return false;
    case amf3::yes: return true;
    case amf3::whole: return readNumber();
    case amf3::real: return readReal();
    case amf3::text: {
      std::string_view text = readText();
      _room.take(text.size());
      return text;
    }
    case amf3::xmlDocument:
    case amf3::xml: return readShared([&](uint32_t length) { return readLongText(length); });
    case amf3::date: return readShared([&](uint32_t) { return Value(readReal()); });
    case amf3::list: return readShared([&](uint32_t count) { return readList(count); });
    case amf3::map: return readShared([&](uint32_t header) { return readMap(header); });
    case amf3::bytes: return readShared([&](uint32_t length) { return readBytes(length); });
    case amf3::wholeVector:
      return readShared(
          [&](uint32_t count) { return readVector(count, 4, [&] { return int32_t(_data.big32()); }); });
    case amf3::unsignedVector:
      return readShared([&](uint32_t count) { return readVector(count, 4, [&] { return _data.big32(); }); });
    case amf3::realVector:
      return readShared([&](uint32_t count) { return readVector(count, 8, [&] { return readReal(); }); });
    case amf3::objectVector:
      return readShared([&](uint32_t count) {
        _data.byte();  // fixed length or not
        readText();    // the items' class
        return Value::list(readItems(count));
      });
    case amf3::dictionary: return readShared([&](uint32_t count) { return readDictionary(count); });
    default: throw Error{"unknown kind of value: " + std::to_string(marker)};
  }
}

// Seven bits a byte while the highest bit is set, but all eight of a fourth byte: 29 in all.
uint32_t Amf3Reader::readLongWhole(uint32_t first) {
  uint32_t number = first & 0x7F;
  for (int i = 0; i < 2; ++i) {
    uint8_t byte = _data.byte();
    number = number << 7 | (byte & 0x7F);
    if (byte < 0x80) return number;
  }
  return number << 8 | _data.byte();
}

int32_t Amf3Reader::readNumber() { return int32_t(readWhole() << 3) >> 3; }

double Amf3Reader::readReal() { return std::bit_cast<double>(_data.big64()); }

std::string_view Amf3Reader::readText() {
  uint32_t header = readWhole();
  if (header & 1) {
    if (header == 1) return {};
    _room.take(sizeof(std::string_view));
    return _texts.emplace_back(_data.text(header >> 1));
  }
  if (header >> 1 >= _texts.size()) throw Error{"a text refers to one that isn't there"};
  return _texts[header >> 1];
}

// Either the number of something that came before or, by `read`, the thing itself.
template <class Read>
Value Amf3Reader::readShared(Read read) {
  uint32_t header = readWhole();
  if (!(header & 1)) {
    if (header >> 1 >= _shared.size()) throw Error{"a value refers to one that isn't there"};
    const Shared& shared = _shared[header >> 1];
    if (!shared.complete) throw Error{"a value holds itself"};
    _room.take(shared.size);
    return shared.value;
  }
  Room::Level level(_room);
  size_t before = _room.used(), index = _shared.size();
  _room.take(Room::container);
  _shared.emplace_back();
  Value value = read(header >> 1);
  _shared[index] = {value, _room.used() - before, true};
  return value;
}

Value Amf3Reader::readLongText(uint32_t length) {
  _room.take(length);
  return _data.text(length);
}

Value Amf3Reader::readBytes(uint32_t length) {
  _room.take(length);
  auto bytes = _data.take(length);
  return Bytes(bytes.begin(), bytes.end());
}

std::vector<Value> Amf3Reader::readItems(uint32_t count) {
  if (count > _data.left()) throw Error{"a list is longer than the data"};
  _room.take(count * sizeof(Value));
  std::vector<Value> items;
  items.reserve(count);
  while (count--) {
    uint8_t marker = _data.byte();
    // Most lists hold numbers: made in their place, not moved there.
    if (marker == amf3::whole)
      items.emplace_back(readNumber());
    else
      items.push_back(read(marker));
  }
  return items;
}

// Named entries come first; then the places 0, 1, 2 ...
Value Amf3Reader::readList(uint32_t count) {
  std::vector<Value::Entry> entries;
  readNamed(entries);
  if (entries.empty()) return Value::list(readItems(count));
  for (uint32_t i = 0; i < count; ++i) add(entries, std::to_string(i));
  return Value::map(std::move(entries));
}

Value Amf3Reader::readMap(uint32_t header) {
  const Traits& traits = readTraits(header);
  std::vector<Value::Entry> entries;
  reserve(entries, _likelyEntries);
  for (std::string_view key : traits.keys) add(entries, key);
  if (traits.dynamic) readNamed(entries);
  _likelyEntries = std::min<size_t>(entries.size(), 16);
  return Value::map(std::move(entries));
}

// What the objects of a class have in common: a name, which nobody needs here, and the keys that all of them
// hold.
const Amf3Reader::Traits& Amf3Reader::readTraits(uint32_t header) {
  if (!(header & 1)) {
    if (header >> 1 >= _traits.size()) throw Error{"an object refers to a class that isn't there"};
    return _traits[header >> 1];
  }
  std::string_view name = readText();
  if (header & 2) throw Error{"objects of the class \"" + std::string(name) + "\" have a form of their own"};
  Traits traits;
  traits.dynamic = header & 4;
  uint32_t count = header >> 3;
  if (count > _data.left()) throw Error{"a class has more fields than the data"};
  while (count--) {
    traits.keys.push_back(readText());
    _room.take(sizeof(std::string_view));
  }
  return _traits.emplace_back(std::move(traits));
}

// Up to an empty key.
void Amf3Reader::readNamed(std::vector<Value::Entry>& entries) {
  for (;;) {
    std::string_view key = readText();
    if (key.empty()) return;
    add(entries, key);
  }
}

void Amf3Reader::add(std::vector<Value::Entry>& entries, std::string_view key) {
  if (entries.size() == entries.capacity()) reserve(entries, std::max<size_t>(1, entries.size() * 2));
  _room.take(key.size());
  entries.emplace_back(key, read());
}

void Amf3Reader::reserve(std::vector<Value::Entry>& entries, size_t count) {
  _room.take(count * sizeof(Value::Entry));
  entries.reserve(count);
}

template <class Read>
Value Amf3Reader::readVector(uint32_t count, size_t itemSize, Read read) {
  _data.byte();  // fixed length or not
  if (count > _data.left() / itemSize) throw Error{"a vector is longer than the data"};
  _room.take(count * sizeof(Value));
  std::vector<Value> items;
  items.reserve(count);
  while (count--) items.push_back(read());
  return Value::list(std::move(items));
}

// Its keys may be of any kind; those that are texts or numbers make a map.
Value Amf3Reader::readDictionary(uint32_t count) {
  _data.byte();  // weak keys or not
  std::vector<Value::Entry> entries;
  while (count--) {
    Value key = read();
    if (!key.isText() && !key.isNumber())
      throw Error{"a dictionary has a key that is neither text nor number"};
    add(entries, key.isText() ? key.text() : numberToText(key.number()));
  }
  return Value::map(std::move(entries));
}

}  // namespace platform
