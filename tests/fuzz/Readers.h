#pragma once

#include <cstdint>
#include <span>
#include <string_view>

// Everything that reads data from outside. The seeds of a reader are the files in seeds/<its name>; an input
// that once broke it belongs there too.
struct Reader {
  const char* name;
  void (*read)(std::span<const uint8_t> data);
};

std::span<const Reader> readers();
const Reader* findReader(std::string_view name);
