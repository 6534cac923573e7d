#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/Numbers.h"

namespace platform {

class Value;

// Whatever may be held by a Value besides plain data: a function, a node, a record.
class Object {
 public:
  virtual ~Object() = default;
  // What is stored or sent in its place: a map of a record's fields, else null.
  virtual Value plain() const;
};

using Bytes = std::vector<uint8_t>;
inline std::string_view asText(std::span<const uint8_t> bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// What arrives or leaves as data. Lists, maps, bytes and objects are shared, not copied, on assignment: a
// change through one Value is seen through the others. Maps keep the order in which their keys came.
class Value {
 public:
  enum class Kind { undefined, null, boolean, number, text, list, map, bytes, object };
  using Entry = std::pair<std::string, Value>;

  Value() = default;  // undefined
  Value(std::nullptr_t) : _data(nullptr) {}
  Value(bool value) : _data(value) {}
  template <std::integral T>
  Value(T value) : _data(double(value)) {}
  Value(double value) : _data(value) {}
  Value(const char* value) : _data(std::string(value)) {}
  Value(std::string_view value) : _data(std::string(value)) {}
  Value(std::string value) : _data(std::move(value)) {}
  Value(Bytes value);
  template <class T>
  requires std::is_base_of_v<Object, T> Value(std::shared_ptr<T> value) {
    if (value)
      _data = std::shared_ptr<Object>(std::move(value));
    else
      _data = nullptr;
  }
  static Value list(std::initializer_list<Value> items = {});
  static Value list(std::vector<Value> items);
  static Value map(std::initializer_list<Entry> entries = {});
  static Value map(std::vector<Entry> entries);  // the last of equal keys holds

  Kind kind() const { return Kind(_data.index()); }
  bool isUndefined() const { return kind() == Kind::undefined; }
  bool isNone() const { return kind() <= Kind::null; }  // undefined or null
  bool isBoolean() const { return kind() == Kind::boolean; }
  bool isNumber() const { return kind() == Kind::number; }
  bool isText() const { return kind() == Kind::text; }
  bool isList() const { return kind() == Kind::list; }
  bool isMap() const { return kind() == Kind::map; }
  explicit operator bool() const;  // not for undefined, null, false, 0, NaN and the empty text

  // What it holds, when it holds just that; else what is given. For looser readings see core's ObjectUtil.
  bool boolean(bool otherwise = false) const;
  double number(double otherwise = notGiven) const {
    auto held = std::get_if<double>(&_data);
    return held ? *held : otherwise;
  }
  double finite(double otherwise) const;  // what is given also in place of NaN and infinities
  int whole(int otherwise = 0) const;
  const std::string& text() const;  // else the empty text
  std::string text(std::string_view otherwise) const;
  const Bytes& bytes() const;  // else no bytes
  template <class T>
  std::shared_ptr<T> object() const {
    auto held = std::get_if<std::shared_ptr<Object>>(&_data);
    return held ? std::dynamic_pointer_cast<T>(*held) : nullptr;
  }

  // Lists and maps. Reading what isn't there gives undefined. A map answers a number by its text, so that
  // lists with gaps may come as maps.
  size_t size() const;
  const Value& operator[](std::string_view key) const;
  const Value& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  const Value& operator[](int index) const;
  bool has(std::string_view key) const;
  std::span<const Value> items() const&;    // of a list, else none
  std::span<const Entry> entries() const&;  // of a map, else none
  std::span<Value> items() &;
  std::span<Entry> entries() &;
  void items() && = delete;  // a temporary would be gone before a loop reads its items
  void entries() && = delete;

  // Writing. An undefined value turns into the list or map that the call needs; on any other kind it is an
  // error.
  void set(std::string_view key, Value value);
  void set(int index, Value value);  // in a list: at most one past its end
  void push(Value value);
  void insert(int index, Value value);
  void erase(std::string_view key);
  void erase(int index);
  void clear();  // empties the shared list or map

  // The same plain data, for maps in any order. Objects are equal when they are the same one.
  friend bool operator==(const Value& a, const Value& b);
  // Whether both are the one shared list, map or object.
  bool same(const Value& other) const;
  const void* identity() const;

 private:
  struct Map;
  struct Undefined {};
  using List = std::vector<Value>;
  std::variant<Undefined, std::nullptr_t, bool, double, std::string, std::shared_ptr<List>,
               std::shared_ptr<Map>, std::shared_ptr<Bytes>, std::shared_ptr<Object>>
      _data;
};

}  // namespace platform
