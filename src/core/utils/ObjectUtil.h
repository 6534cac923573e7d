#pragma once

#include <string>

#include "platform/base/Value.h"

namespace core {

// Plain data from outside: loose readings, which fall back to a default, and copies. Declared fields of a
// record are filled by stricter rules (platform/base/Fields.h).
class ObjectUtil {
 public:
  using Value = platform::Value;

  // The number at the start of the value's text, whatever follows.
  static double toNumber(const Value& value, double defaultValue = 0);
  static int toInt(const Value& value, int defaultValue = 0);  // decimal or 0x
  static bool toBoolean(const Value& value,
                        bool defaultValue = false);  // "true", "1", "false", "0" in any case
  static std::string toString(const Value& value,
                              const std::string& defaultValue = {});  // the default also for an empty text

  static bool isEmptyObject(const Value& object) { return object.size() == 0; }
  // A deep copy; what was held twice is shared in the copy too. Undefined for whatever has no entries.
  static Value cloneObject(const Value& obj);
  // Writes a map's entries into another map. With `isTargetTyped` only those whose keys the target has;
  // without `overrideExistingValues` only where the target holds nothing, 0, false or an empty text.
  static void fromObject(Value target, const Value& source, bool isTargetTyped = true,
                         bool overrideExistingValues = true);

  static std::string getGUID();  // the time and a random number
};

}  // namespace core
