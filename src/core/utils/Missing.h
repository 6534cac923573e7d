#pragma once

#include <string_view>

namespace core {

// A name that the data lacks, "texture", "panels/okButton": a line in the log, once a run.
void missing(std::string_view kind, std::string_view name);

}  // namespace core
