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

}  // namespace

void take(const Value& from, bool& field) { field = bool(from); }
void take(const Value& from, int& field) { field = toInt32(toNumber(from)); }
void take(const Value& from, int64_t& field) {
  double number = std::trunc(toNumber(from));
  field = std::fabs(number) < 0x1p63 ? int64_t(number) : 0;
}
void take(const Value& from, double& field) { field = toNumber(from); }
void take(const Value& from, std::string& field) {
  if (from.isText()) field = from.text();
  else if (from.isNumber()) field = numberToText(from.number());
  else if (from.isBoolean()) field = from.boolean() ? "true" : "false";
  else field.clear();
}
void take(const Value& from, std::optional<std::string>& field) {
  if (from.isNone()) field.reset();
  else take(from, field.emplace());
}
void take(const Value& from, Value& field) { field = from; }

}  // namespace platform
