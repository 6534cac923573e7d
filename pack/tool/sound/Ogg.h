#pragma once

#include "pack/tool/sound/Mix.h"
#include "platform/base/Value.h"

namespace game {

platform::Bytes writeOgg(const Mix& mix);  // Vorbis; the same sound gives the same bytes

}  // namespace game
