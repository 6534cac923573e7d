#include "core/utils/ObjectUtil.h"

#include <algorithm>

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
  return leadingNumber(textOf(value)).value_or(defaultValue);
}

int ObjectUtil::toInt(const Value& value, int defaultValue) {
  std::string text = StringUtil::ftrim(textOf(value));
  size_t from = text.starts_with('-') || text.starts_with('+');
  bool hex = text.compare(from, 2, "0x") == 0 || text.compare(from, 2, "0X") == 0;
  if (hex) from += 2;
  size_t end =
      std::min(text.find_first_not_of(hex ? "0123456789abcdefABCDEF" : "0123456789", from), text.size());
  return end == from ? defaultValue : toInt32(strictNumber(text.substr(0, end)));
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

std::string ObjectUtil::getGUID() {
  return std::to_string(machine().clock.sinceEpoch()) + "-" +
         std::to_string(MathUtil::randomInt(0, 99999998));
}

}  // namespace core
