#include "view/endless/PanelShade.h"

#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"
#include "platform/display/Container.h"

using namespace platform;

namespace game {

void PanelShade::made() {
  Box::made();
  touchable = false;
  machine().tweens.each({*this, [this] { place(); }});
}

void PanelShade::place() {
  if (!parent()) return;
  Point corner = parent()->fromStage({0, 0}), far = parent()->fromStage(core::AlignUtil::screenSize());
  x = corner.x, y = corner.y;
  scaleX = far.x - corner.x, scaleY = far.y - corner.y;
}

}  // namespace game
