#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/base/Value.h"

namespace platform {

// Records in records. What the data doesn't name is as in a new one.
class Fields;
template <class T>
concept Record = requires(T& record, Fields& f) {
  record.fields(f);
};
template <Record T>
void take(const Value& from, T& field);
template <Record T>
Value give(const T& field);

// How a declared field takes a value from data, and how it goes back. Numbers follow the rules of Numbers.h;
// every text but the empty one is true, "false" too.
void take(const Value& from, bool& field);
void take(const Value& from, int& field);
void take(const Value& from, uint32_t& field);
void take(const Value& from, int64_t& field);
void take(const Value& from, double& field);
void take(const Value& from, std::string& field);
void take(const Value& from, Value& field);
void take(const Value& from, Point& field);  // a map's x and y; what it lacks is 0
void take(const Value& from, Rect& field);
template <class T>
void take(const Value& from, std::optional<T>& field) {
  if (from.isNone())
    field.reset();
  else
    take(from, field.emplace());
}
template <class T>
void take(const Value& from, std::vector<T>& field) {
  field.clear();
  for (const Value& item : from.items()) take(item, field.emplace_back());
}
// A list with gaps, by the places of its entries. It may come as a list or as a map.
template <class T>
void take(const Value& from, std::map<int, T>& field) {
  field.clear();
  int index = 0;
  for (const Value& item : from.items()) {
    if (!item.isNone()) take(item, field[index]);
    ++index;
  }
  for (const auto& [key, item] : from.entries())
    if (double place = strictNumber(key); place >= 0 && !item.isNone()) take(item, field[toInt32(place)]);
}

inline Value give(bool field) { return field; }
inline Value give(int field) { return field; }
inline Value give(uint32_t field) { return field; }
inline Value give(int64_t field) { return field; }
inline Value give(double field) { return field; }
inline Value give(const std::string& field) { return field; }
inline Value give(const Value& field) { return field; }
inline Value give(const Point& field) { return Value::map({{"x", field.x}, {"y", field.y}}); }
inline Value give(const Rect& field) {
  return Value::map({{"x", field.x}, {"y", field.y}, {"width", field.width}, {"height", field.height}});
}
template <class T>
Value give(const std::optional<T>& field) {
  return field ? give(*field) : Value(nullptr);
}
template <class T>
Value give(const std::vector<T>& field) {
  Value list = Value::list();
  for (const T& item : field) list.push(give(item));
  return list;
}
template <class T>
Value give(const std::map<int, T>& field) {
  std::vector<Value::Entry> entries;
  for (const auto& [place, item] : field) entries.emplace_back(std::to_string(place), give(item));
  return Value::map(std::move(entries));
}

// The one list of a record's fields, from which filling and export follow:
//   void fields(Fields& f) { Base::fields(f); f("level", level); f("score", score); }
class Fields {
 public:
  template <class T>
  void operator()(std::string_view name, T& field) {
    if (_from) {
      if (_from->has(name)) take((*_from)[name], field);
    } else {
      _to->set(name, give(field));
    }
  }

  // Fills the fields that the map names; its other keys are ignored, and so is everything that isn't a map.
  template <class T>
  static void fill(T& record, const Value& from) {
    Fields visitor;
    visitor._from = &from;
    record.fields(visitor);
  }
  // A flat map of all fields.
  template <class T>
  static Value write(const T& record) {
    Value map = Value::map();
    Fields visitor;
    visitor._to = &map;
    const_cast<T&>(record).fields(visitor);  // only read
    return map;
  }

 private:
  const Value* _from = nullptr;
  Value* _to = nullptr;
};

template <Record T>
void take(const Value& from, T& field) {
  field = {};
  Fields::fill(field, from);
}
template <Record T>
Value give(const T& field) {
  return Fields::write(field);
}

}  // namespace platform
