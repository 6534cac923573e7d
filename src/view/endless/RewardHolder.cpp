#include "view/endless/RewardHolder.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ObjectUtil.h"
#include "core/utils/StringUtil.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;
using core::ObjectUtil;
using core::StringUtil;

namespace game {

void RewardHolder::made() {
  Container::made();
  Parts parts(*this, "RewardHolder");
  auto support = add(make<Image>(Context::assetsManager().getTexture("rewardHolderSupport")));
  AlignUtil::fit(LayoutManager::askRectangle("RewardHolder.support").value_or(Rect()), *support);
  auto icon = parts.picture("icon", _iconName == "coins"   ? "icons/coinsSaleIcon"
                                    : _iconName == "lives" ? "icons/livesRewardIcon"
                                                           : "helpers/" + _iconName);
  auto place = LayoutManager::askRectangle("RewardHolder.icon").value_or(Rect());
  icon->width(place.width), icon->height(place.height);
  parts.text("txtAmount", _iconName == "lives" ? StringUtil::formatTime(_amount, StringUtil::LIVES_FORMAT)
                                               : std::to_string(_amount));
  AlignUtil::pivotCenter(*this, false);
}

std::shared_ptr<Container> RewardHolder::createRewards(const Value& rewards, double spacing) {
  auto row = make<Container>();
  for (const char* name : {"coins", "lives"})
    if (int amount = ObjectUtil::toInt(rewards[name])) row->add(make<RewardHolder>(name, amount));
  for (const Value& item : rewards["helpers"].items())
    row->add(make<RewardHolder>(item["helper"].text(), ObjectUtil::toInt(item["amount"])));
  for (int i = 0; i < row->count(); ++i) row->child(i)->x = (i - (row->count() - 1) / 2.0) * spacing;
  return row;
}

}  // namespace game
