#include "platform/base/Fields.h"

#include <cmath>

namespace platform {
namespace {

// Undefined and unreadable give NaN, null gives 0.
double toNumber(const Value& value) {
  switch (value.kind()) {
    case Value::Kind::null: return 0;
    case Value::Kind::boolean: return value.boolean();
    case Value::Kind::number: return value.number();
    case Value::Kind::text: return strictNumber(value.text());
    default: return notGiven;
  }
}

double part(const Value& map, std::string_view name) {
  double number = toNumber(map[name]);
  return std::isnan(number) ? 0 : number;
}

}  // namespace

void take(const Value& from, bool& field) { field = bool(from); }
void take(const Value& from, int& field) { field = toInt32(toNumber(from)); }
void take(const Value& from, uint32_t& field) { field = uint32_t(toInt32(toNumber(from))); }
void take(const Value& from, int64_t& field) {
  double number = std::trunc(toNumber(from));
  field = std::fabs(number) < 0x1p63 ? int64_t(number) : 0;
}
void take(const Value& from, double& field) { field = toNumber(from); }
void take(const Value& from, std::string& field) {
  if (from.isText())
    field = from.text();
  else if (from.isNumber())
    field = numberToText(from.number());
  else if (from.isBoolean())
    field = from.boolean() ? "true" : "false";
  else
    field.clear();
}
void take(const Value& from, Value& field) { field = from; }
void take(const Value& from, Point& field) { field = {part(from, "x"), part(from, "y")}; }
void take(const Value& from, Rect& field) {
  field = {part(from, "x"), part(from, "y"), part(from, "width"), part(from, "height")};
}

}  // namespace platform
