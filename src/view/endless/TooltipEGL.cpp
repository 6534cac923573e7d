#include "view/endless/TooltipEGL.h"

#include "core/utils/AlignUtil.h"
#include "view/endless/RewardHolder.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TooltipEGL::made() {
  constexpr double spacing = 70;
  Container::made();
  touchable = false;
  auto support = Parts(*this, "ToolTip").frame("support", "toolTip");
  auto row = add(RewardHolder::createRewards(_rewards, spacing));
  support->width(row->width());
  support->height(row->height() * 1.1);
  core::AlignUtil::centerMiddle(*support, *row);
}

}  // namespace game
