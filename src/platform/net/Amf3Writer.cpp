#include "platform/net/Amf3Writer.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "platform/base/Log.h"
#include "platform/base/Room.h"
#include "platform/net/AmfMarkers.h"

namespace platform {
namespace {

uint8_t markerOf(const Value& value) {
  return value.isList() ? amf3::list : value.isMap() ? amf3::map : amf3::bytes;
}

// Seven bits a byte while more follow, but all eight in a fourth byte.
uint8_t* putWhole(uint8_t* to, uint32_t number) {
  if (number >= 0x200000) {
    *to++ = uint8_t(number >> 22 | 0x80);
    *to++ = uint8_t(number >> 15 | 0x80);
    *to++ = uint8_t(number >> 8 | 0x80);
    *to++ = uint8_t(number);
    return to;
  }
  if (number >= 0x4000) *to++ = uint8_t(number >> 14 | 0x80);
  if (number >= 0x80) *to++ = uint8_t(number >> 7 | 0x80);
  *to++ = number & 0x7F;
  return to;
}

constexpr size_t numberSize = 9;  // at most

uint8_t* putNumber(uint8_t* to, double number) {
  constexpr double least = -(1 << 28), most = (1 << 28) - 1;
  if (number >= least && number <= most && number == int32_t(number)) {
    *to++ = amf3::whole;
    return putWhole(to, uint32_t(int32_t(number)) & 0x1FFFFFFF);
  }
  *to++ = amf3::real;
  uint64_t bits = std::bit_cast<uint64_t>(number);
  for (int shift = 56; shift >= 0; shift -= 8) *to++ = uint8_t(bits >> shift);
  return to;
}

constexpr uint64_t spread = 0x9E3779B97F4A7C15;  // multiplying by it carries differences upward

// Most texts are short: all their bytes, in two numbers that may overlap.
uint64_t hashOf(std::string_view text) {
  uint64_t first = 0, last = 0;
  if (text.size() > 16) return std::hash<std::string_view>()(text);
  if (text.size() < 8) {
    for (char c : text) first = first << 8 | uint8_t(c);
  } else {
    std::memcpy(&first, text.data(), 8);
    std::memcpy(&last, text.data() + text.size() - 8, 8);
  }
  return first * spread ^ last ^ text.size();
}
uint64_t hashOf(const void* identity) { return reinterpret_cast<uintptr_t>(identity); }

}  // namespace

// The slot that holds the thing, or the free one where it belongs.
template <class Key>
size_t Amf3Writer::Seen<Key>::place(Key key) const {
  size_t mask = _slots.size() - 1;
  uint64_t hash = hashOf(key);
  size_t at = size_t((hash ^ hash >> 32) * spread >> 32) & mask;
  while (_slots[at].number != isNew && _slots[at].key != key) at = (at + 1) & mask;
  return at;
}

template <class Key>
uint32_t Amf3Writer::Seen<Key>::find(Key key) {
  Slot& slot = _slots[place(key)];
  if (slot.number != isNew) return slot.number;
  slot = {key, _count++};
  if (_count * 2 > _slots.size()) grow();
  return isNew;
}

template <class Key>
void Amf3Writer::Seen<Key>::grow() {
  std::vector<Slot> old(_slots.size() * 4);
  old.swap(_slots);
  for (const Slot& slot : old)
    if (slot.number != isNew) _slots[place(slot.key)] = slot;
}

void Amf3Writer::write(const Value& value) {
  switch (value.kind()) {
    case Value::Kind::undefined: _out.byte(amf3::undefined); break;
    case Value::Kind::null: _out.byte(amf3::null); break;
    case Value::Kind::boolean: _out.byte(value.boolean() ? amf3::yes : amf3::no); break;
    case Value::Kind::number: writeNumber(value.number()); break;
    case Value::Kind::text:
      _out.byte(amf3::text);
      writeText(value.text());
      break;
    default: writeShared(value);
  }
}

void Amf3Writer::writeWhole(uint32_t number) { _out.filledTo(putWhole(_out.room(4), number)); }

void Amf3Writer::writeNumber(double number) { _out.filledTo(putNumber(_out.room(numberSize), number)); }

void Amf3Writer::writeText(std::string_view text) {
  uint32_t seen = text.empty() ? _texts.isNew : _texts.find(text);
  if (seen != _texts.isNew) return writeWhole(seen << 1);
  writeWhole(uint32_t(text.size()) << 1 | 1);
  _out.text(text);
}

void Amf3Writer::writeShared(const Value& value) {
  bool isObject = value.kind() == Value::Kind::object;
  const Value& data = isObject ? _made.emplace_back(value.object<Object>()->plain()) : value;
  if (isObject && !data.identity()) return write(data);
  if (_open.size() == Room::deepest) return writeLoop();
  uint32_t seen = _shared.find(value.identity());
  if (seen != _shared.isNew) {
    if (std::ranges::find(_open, value.identity()) != _open.end()) return writeLoop();
    _out.byte(markerOf(data));
    return writeWhole(seen << 1);
  }
  _open.push_back(value.identity());
  _out.byte(markerOf(data));
  if (data.isList())
    writeList(data);
  else if (data.isMap())
    writeMap(data);
  else
    writeBytes(data.bytes());
  _open.pop_back();
}

void Amf3Writer::writeLoop() {
  log(Level::error, "amf3", "a list or map holds itself or is nested too deeply: null stands in its place");
  _out.byte(amf3::null);
}

void Amf3Writer::writeList(const Value& list) {
  writeWhole(uint32_t(list.size()) << 1 | 1);
  writeText("");  // no named entries
  // Most lists hold numbers: those that follow each other are written in one go.
  constexpr size_t together = 64;
  for (auto items = list.items(); !items.empty();) {
    size_t count = std::min(items.size(), together), done = 0;
    uint8_t* to = _out.room(count * numberSize);
    for (; done < count && items[done].isNumber(); ++done) to = putNumber(to, items[done].number());
    _out.filledTo(to);
    if (done < count) write(items[done++]);
    items = items.subspan(done);
  }
}

// An object without a class, its entries one by one up to an empty key. So an entry whose own key is empty
// can't be among them: it becomes a fixed field.
void Amf3Writer::writeMap(const Value& map) {
  bool hasUnnamed =
      std::ranges::any_of(map.entries(), [](const Value::Entry& entry) { return entry.first.empty(); });
  int& traits = _traits[hasUnnamed];
  if (traits >= 0) {
    writeWhole(uint32_t(traits) << 2 | 1);
  } else {
    traits = _traitsCount++;
    writeWhole(uint32_t(hasUnnamed) << 4 | 0b1011);
    writeText("");                  // the class
    if (hasUnnamed) writeText("");  // the field
  }
  if (hasUnnamed) write(map[""]);
  for (const auto& [key, value] : map.entries()) {
    if (key.empty()) continue;
    writeText(key);
    write(value);
  }
  writeText("");
}

void Amf3Writer::writeBytes(const Bytes& bytes) {
  writeWhole(uint32_t(bytes.size()) << 1 | 1);
  _out.add(bytes.data(), bytes.size());
}

}  // namespace platform
