#pragma once

#include <cstdint>

namespace platform {

// The byte that stands before each value and says its kind.

namespace amf0 {
enum Marker : uint8_t {
  real = 0,
  boolean = 1,
  text = 2,
  map = 3,
  null = 5,
  undefined = 6,
  mixedList = 8,
  end = 9,
  list = 10,
  date = 11,
  longText = 12,
  typedMap = 16,
  amf3 = 17  // a value of the third version follows
};
}  // namespace amf0

namespace amf3 {
enum Marker : uint8_t {
  undefined,
  null,
  no,
  yes,
  whole,
  real,
  text,
  xmlDocument,
  date,
  list,
  map,
  xml,
  bytes,
  wholeVector,
  unsignedVector,
  realVector,
  objectVector,
  dictionary
};
}  // namespace amf3

}  // namespace platform
