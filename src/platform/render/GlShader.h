#pragma once

#include "platform/base/Result.h"

namespace platform {

// The one program that draws all quads, for so many textures a batch. Its attributes are those of `Quad`, in
// order.
Result<unsigned> quadProgram(int slots);

}  // namespace platform
