#pragma once

#include <cstdint>

namespace platform {

// The byte that stands before each value and says its kind.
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
