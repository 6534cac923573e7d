#include "platform/base/Value.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <cmath>
#include <cstring>
#include <random>

namespace platform {
namespace {

// SipHash with a secret of this run: strangers who send maps can't choose keys that all fall into one place
// of the index, which would make it slow.
size_t hashOf(std::string_view key) {
  static const auto secret = [] {
    std::random_device random;
    return std::pair(uint64_t(random()) << 32 | random(), uint64_t(random()) << 32 | random());
  }();
  uint64_t a = secret.first ^ 0x736f6d6570736575, b = secret.second ^ 0x646f72616e646f6d,
           c = secret.first ^ 0x6c7967656e657261, d = secret.second ^ 0x7465646279746573;
  auto mix = [&] {
    a += b, b = std::rotl(b, 13) ^ a, a = std::rotl(a, 32);
    c += d, d = std::rotl(d, 16) ^ c;
    a += d, d = std::rotl(d, 21) ^ a;
    c += b, b = std::rotl(b, 17) ^ c, c = std::rotl(c, 32);
  };
  auto take = [&](uint64_t word) { d ^= word, mix(), a ^= word; };
  uint64_t last = uint64_t(key.size()) << 56;
  for (; key.size() >= 8; key.remove_prefix(8)) {
    uint64_t word;
    std::memcpy(&word, key.data(), 8);
    take(word);
  }
  for (size_t i = 0; i < key.size(); ++i) last |= uint64_t(uint8_t(key[i])) << 8 * i;
  take(last);
  c ^= 0xff;
  mix(), mix(), mix();
  return size_t(a ^ b ^ c ^ d);
}

}  // namespace

// Small maps are searched in order; from `indexFrom` entries on an index finds the place.
struct Value::Map {
  static constexpr size_t indexFrom = 12;
  static constexpr uint32_t free = ~0u;
  std::vector<Entry> entries;
  // Places in `entries` by the keys' hashes, at least half of them free. Empty until it is needed.
  std::vector<uint32_t> index;

  size_t find(std::string_view key) {
    if (entries.size() < indexFrom) {
      for (size_t i = 0; i < entries.size(); ++i)
        if (entries[i].first == key) return i;
      return entries.size();
    }
    if (index.empty()) makeIndex();
    uint32_t at = index[slot(key)];
    return at == free ? entries.size() : at;
  }
  void set(std::string_view key, Value value) {
    size_t at = find(key);
    if (at < entries.size()) {
      entries[at].second = std::move(value);
      return;
    }
    entries.emplace_back(std::string(key), std::move(value));
    if (entries.size() * 2 > index.size())
      index.clear();
    else
      index[slot(key)] = uint32_t(at);
  }
  void erase(std::string_view key) {
    size_t at = find(key);
    if (at == entries.size()) return;
    entries.erase(entries.begin() + ptrdiff_t(at));
    index.clear();
  }
  // Whether no key came twice. If one did, the index knows its first place.
  bool makeIndex() {
    index.assign(std::bit_ceil(entries.size() * 4), free);
    bool unique = true;
    for (size_t i = 0; i < entries.size(); ++i) {
      uint32_t& place = index[slot(entries[i].first)];
      if (place == free)
        place = uint32_t(i);
      else
        unique = false;
    }
    return unique;
  }
  bool hasEachKeyOnce() {
    if (entries.size() >= indexFrom) return makeIndex();
    for (size_t i = 1; i < entries.size(); ++i)
      for (size_t j = 0; j < i; ++j)
        if (entries[i].first == entries[j].first) return false;
    return true;
  }

 private:
  // Where the index holds the key, or the free place where it belongs.
  size_t slot(std::string_view key) const {
    size_t at = hashOf(key);
    while (index[at &= index.size() - 1] != free && entries[index[at]].first != key) ++at;
    return at;
  }
};

namespace {

const Value undefined;

}  // namespace

Value Object::plain() const { return nullptr; }

Value::Value(Bytes value) : _data(std::make_shared<Bytes>(std::move(value))) {}

Value Value::list(std::initializer_list<Value> items) { return list(std::vector<Value>(items)); }

Value Value::list(std::vector<Value> items) {
  Value made;
  made._data = std::make_shared<List>(std::move(items));
  return made;
}

Value Value::map(std::initializer_list<Entry> entries) { return map(std::vector<Entry>(entries)); }

Value Value::map(std::vector<Entry> entries) {
  Value made;
  auto map = std::make_shared<Map>();
  map->entries = std::move(entries);
  if (!map->hasEachKeyOnce()) {
    Map cleaned;
    for (Entry& entry : map->entries) cleaned.set(entry.first, std::move(entry.second));
    *map = std::move(cleaned);
  }
  made._data = std::move(map);
  return made;
}

Value::operator bool() const {
  switch (kind()) {
    case Kind::undefined:
    case Kind::null: return false;
    case Kind::boolean: return std::get<bool>(_data);
    case Kind::number: return std::get<double>(_data) != 0 && !std::isnan(std::get<double>(_data));
    case Kind::text: return !std::get<std::string>(_data).empty();
    default: return true;
  }
}

bool Value::boolean(bool otherwise) const {
  auto held = std::get_if<bool>(&_data);
  return held ? *held : otherwise;
}

double Value::finite(double otherwise) const { return std::isfinite(number()) ? number() : otherwise; }

int Value::whole(int otherwise) const {
  auto held = std::get_if<double>(&_data);
  return held ? toInt32(*held) : otherwise;
}

const std::string& Value::text() const {
  static const std::string none;
  auto held = std::get_if<std::string>(&_data);
  return held ? *held : none;
}

std::string Value::text(std::string_view otherwise) const {
  return isText() ? std::get<std::string>(_data) : std::string(otherwise);
}

const Bytes& Value::bytes() const {
  static const Bytes none;
  auto held = std::get_if<std::shared_ptr<Bytes>>(&_data);
  return held ? **held : none;
}

size_t Value::size() const {
  if (isList()) return std::get<std::shared_ptr<List>>(_data)->size();
  if (isMap()) return std::get<std::shared_ptr<Map>>(_data)->entries.size();
  return 0;
}

const Value& Value::operator[](std::string_view key) const {
  if (!isMap()) return undefined;
  Map& map = *std::get<std::shared_ptr<Map>>(_data);
  size_t at = map.find(key);
  return at < map.entries.size() ? map.entries[at].second : undefined;
}

const Value& Value::operator[](int index) const {
  if (isList()) {
    const List& list = *std::get<std::shared_ptr<List>>(_data);
    return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : undefined;
  }
  return isMap() ? (*this)[std::string_view(std::to_string(index))] : undefined;
}

bool Value::has(std::string_view key) const {
  if (!isMap()) return false;
  Map& map = *std::get<std::shared_ptr<Map>>(_data);
  return map.find(key) < map.entries.size();
}

std::span<const Value> Value::items() const& { return const_cast<Value*>(this)->items(); }
std::span<const Value::Entry> Value::entries() const& { return const_cast<Value*>(this)->entries(); }

std::span<Value> Value::items() & {
  if (!isList()) return {};
  return *std::get<std::shared_ptr<List>>(_data);
}

std::span<Value::Entry> Value::entries() & {
  if (!isMap()) return {};
  return std::get<std::shared_ptr<Map>>(_data)->entries;
}

void Value::set(std::string_view key, Value value) {
  if (isUndefined()) _data = std::make_shared<Map>();
  assert(isMap());
  if (isMap()) std::get<std::shared_ptr<Map>>(_data)->set(key, std::move(value));
}

void Value::set(int index, Value value) {
  if (isMap()) return set(std::string_view(std::to_string(index)), std::move(value));
  if (index == int(size())) return push(std::move(value));
  assert(isList() && index >= 0 && index < int(size()));
  if (isList() && index >= 0 && index < int(size())) items()[size_t(index)] = std::move(value);
}

void Value::push(Value value) {
  if (isUndefined()) _data = std::make_shared<List>();
  assert(isList());
  if (isList()) std::get<std::shared_ptr<List>>(_data)->push_back(std::move(value));
}

void Value::insert(int index, Value value) {
  if (isUndefined()) _data = std::make_shared<List>();
  assert(isList());
  if (!isList()) return;
  List& list = *std::get<std::shared_ptr<List>>(_data);
  list.insert(list.begin() + std::clamp<ptrdiff_t>(index, 0, ptrdiff_t(list.size())), std::move(value));
}

void Value::erase(std::string_view key) {
  if (isMap()) std::get<std::shared_ptr<Map>>(_data)->erase(key);
}

void Value::erase(int index) {
  if (isMap()) return erase(std::string_view(std::to_string(index)));
  if (!isList() || index < 0 || index >= int(size())) return;
  List& list = *std::get<std::shared_ptr<List>>(_data);
  list.erase(list.begin() + index);
}

void Value::clear() {
  if (isList()) std::get<std::shared_ptr<List>>(_data)->clear();
  if (isMap()) *std::get<std::shared_ptr<Map>>(_data) = {};
}

const void* Value::identity() const {
  switch (kind()) {
    case Kind::list: return std::get<std::shared_ptr<List>>(_data).get();
    case Kind::map: return std::get<std::shared_ptr<Map>>(_data).get();
    case Kind::bytes: return std::get<std::shared_ptr<Bytes>>(_data).get();
    case Kind::object: return std::get<std::shared_ptr<Object>>(_data).get();
    default: return nullptr;
  }
}

bool Value::same(const Value& other) const { return identity() && identity() == other.identity(); }

bool operator==(const Value& a, const Value& b) {
  if (a.kind() != b.kind()) return false;
  switch (a.kind()) {
    case Value::Kind::undefined:
    case Value::Kind::null: return true;
    case Value::Kind::boolean: return a.boolean() == b.boolean();
    case Value::Kind::number: return a.number() == b.number();
    case Value::Kind::text: return a.text() == b.text();
    case Value::Kind::bytes: return a.bytes() == b.bytes();
    case Value::Kind::object: return a.same(b);
    case Value::Kind::list: return a.same(b) || std::ranges::equal(a.items(), b.items());
    case Value::Kind::map:
      return a.same(b) ||
             (a.size() == b.size() && std::ranges::all_of(a.entries(), [&](const Value::Entry& entry) {
                return b.has(entry.first) && b[entry.first] == entry.second;
              }));
  }
  return false;
}

}  // namespace platform
