#include "core/utils/ObjectUtil.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/utils/MathUtil.h"
#include "core/utils/StringUtil.h"
#include "platform/Machine.h"
#include "platform/base/Fields.h"
#include "platform/net/Amf3.h"

using namespace platform;

namespace core {
namespace {

std::string textOf(const Value& value) {
  std::string text;
  take(value, text);
  return text;
}

}  // namespace

double ObjectUtil::toNumber(const Value& value, double defaultValue) {
  if (double number = value.number(); !std::isnan(number)) return number;
  return leadingNumber(textOf(value)).value_or(defaultValue);
}

int ObjectUtil::toInt(const Value& value, int defaultValue, int radix) {
  std::string text = StringUtil::ftrim(textOf(value));
  std::string_view rest = text;
  bool negative = rest.starts_with('-');
  if (negative || rest.starts_with('+')) rest.remove_prefix(1);
  if (radix == 0) {
    radix = rest.starts_with("0x") || rest.starts_with("0X") ? 16 : 10;
    if (radix == 16) rest.remove_prefix(2);
  }
  uint64_t number = 0;
  bool read = std::from_chars(rest.data(), rest.data() + rest.size(), number, radix).ec == std::errc();
  return read ? int(uint32_t(negative ? -number : number)) : defaultValue;
}

bool ObjectUtil::toBoolean(const Value& value, bool defaultValue) {
  std::string text = textOf(value);
  std::ranges::transform(text, text.begin(),
                         [](char sign) { return sign >= 'A' && sign <= 'Z' ? char(sign + 32) : sign; });
  if (text == "true" || text == "1") return true;
  return text == "false" || text == "0" ? false : defaultValue;
}

std::string ObjectUtil::toString(const Value& value, const std::string& defaultValue) {
  std::string text = textOf(value);
  return text.empty() ? defaultValue : text;
}

Value ObjectUtil::toArray(const Value& value, const Value& defaultValue) {
  if (value.isList()) return value;
  if (value.text().empty()) return defaultValue;
  Value parts = Value::list();
  for (std::string_view rest = value.text();;) {
    size_t comma = rest.find(',');
    parts.push(rest.substr(0, comma));
    if (comma == rest.npos) return parts;
    rest.remove_prefix(comma + 1);
  }
}

Value ObjectUtil::cloneObject(const Value& obj) {
  if (isEmptyObject(obj)) return {};
  auto copy = readAmf3(writeAmf3(obj));
  return copy ? *copy : Value();
}

void ObjectUtil::fromObject(Value target, const Value& source, bool isTargetTyped,
                            bool overrideExistingValues) {
  for (const auto& [key, value] : source.entries())
    if ((!isTargetTyped || target.has(key)) && (overrideExistingValues || !target[key]))
      target.set(key, value);
}

Value ObjectUtil::missing(const Value& present, const Value& source) {
  Value found = Value::map();
  for (const auto& [key, value] : source.entries())
    if (!present[key]) found.set(key, value);
  return found;
}

std::string ObjectUtil::getGUID() {
  return std::to_string(machine().clock.sinceEpoch()) + "-" +
         std::to_string(MathUtil::randomInt(0, 99999998));
}

std::string ObjectUtil::antiCache(const std::string& value) {
  return value + "?" + std::to_string(machine().clock.sinceEpoch());
}

}  // namespace core
