#include "view/game/Rope.h"

#include "core/utils/AlignUtil.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void Rope::made() {
  Image::made();
  region(BoardUtils::instance->getCTexture("gems/" + std::string(type)));
  core::AlignUtil::pivotCenter(*this, false);
  Point side{type == ROPE_LEFT_TYPE    ? 0
             : type == ROPE_RIGHT_TYPE ? 1
                                       : 0.5,
             type == ROPE_TOP_TYPE      ? 0
             : type == ROPE_BOTTOM_TYPE ? 1
                                        : 0.5};
  x = (column + side.x) * Gem::GEM_SLOT_SIZE.x;
  y = (row + side.y) * Gem::GEM_SLOT_SIZE.y;
}

}  // namespace game
