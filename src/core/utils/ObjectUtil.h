#pragma once

#include <optional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/base/Value.h"

namespace core {

// Plain data from outside: loose readings, which fall back to a default, and copies. Declared fields of a
// record are filled by stricter rules (platform/base/Fields.h).
class ObjectUtil {
 public:
  using Value = platform::Value;
  using Point = platform::Point;

  // The number at the start of the value's text, whatever follows.
  static double toNumber(const Value& value, double defaultValue = 0);
  static int toInt(const Value& value, int defaultValue = 0, int radix = 0);  // 0 = decimal, or 0x
  // "true", "1", "false" and "0" in any case.
  static bool toBoolean(const Value& value, bool defaultValue = false);
  // The default also for an empty text.
  static std::string toString(const Value& value, const std::string& defaultValue = {});
  // A list itself, or a text's parts between its commas.
  static Value toArray(const Value& value, const Value& defaultValue = {});
  static Point toPoint(std::optional<Point> value, Point defaultValue = {}) {
    return value.value_or(defaultValue);
  }
  static double getPointX(std::optional<Point> p) { return toPoint(p).x; }
  static double getPointY(std::optional<Point> p) { return toPoint(p).y; }

  static bool isEmptyObject(const Value& object) { return object.size() == 0; }
  // A deep copy; what was held twice is shared in the copy too. Undefined for whatever has no entries.
  static Value cloneObject(const Value& obj);

  // Writes a map's entries into another map. With `isTargetTyped` only those whose keys the target has;
  // without `overrideExistingValues` only where the target holds nothing, 0, false or an empty text.
  static void fromObject(Value target, const Value& source, bool isTargetTyped = true,
                         bool overrideExistingValues = true);
  static void mergeObjects(const Value& source, const Value& target) {
    if (!target.isNone()) fromObject(target, source, false);
  }
  static void copyPropsTo(const Value& src, const Value& dst) { fromObject(dst, src); }
  // The same for a record and the fields that it declares.
  template <class T>
  requires requires(T& record, platform::Fields& f) { record.fields(f); }
  static void fromObject(T& target, const Value& source, bool overrideExistingValues = true) {
    Value taken = overrideExistingValues ? source : missing(platform::Fields::write(target), source);
    platform::Fields::fill(target, taken);
  }
  template <class T>
  static Value toObject(const T& target) {
    return platform::Fields::write(target);
  }

  static std::string getGUID();                            // the time and a random number
  static std::string antiCache(const std::string& value);  // an address that no cache has seen yet

 private:
  // What the source has for those keys at which the other map holds nothing.
  static Value missing(const Value& present, const Value& source);
};

}  // namespace core
