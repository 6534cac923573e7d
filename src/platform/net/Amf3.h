#pragma once

#include <span>

#include "platform/base/Result.h"
#include "platform/base/Value.h"

namespace platform {

// One value in the Action Message Format 3. What was held twice stays shared in both directions.
//
// Reading: dates give their milliseconds since 1970, XML its text, vectors a list, objects of a class their
// fields. A list with named entries is a map. Externalizable objects and whatever holds itself are errors.
// Writing: undefined and null stay apart. An object that isn't plain data goes out as its `plain()`.
Result<Value> readAmf3(std::span<const uint8_t> data);
Bytes writeAmf3(const Value& value);

}  // namespace platform
