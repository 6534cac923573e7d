#include "view/map/LevelToolTip.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayersManager.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/Group.h"
#include "core/utils/AlignUtil.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"
#include "platform/display/WindowStage.h"
#include "view/map/LevelFriend.h"
#include "view/map/LevelThumbnail.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

constexpr double POINTER = 20;  // from the tip to its level
constexpr double ASIDE = 40;    // how far it leans away from the screen's edge

}  // namespace

void LevelToolTip::made() {
  Container::made();
  touchable = false;
  Parts parts(*this, "LevelToolTip");
  _support = add(make<Image>(Context::assetsManager().getTexture("levelToolTip")));
  _txtLevelNo = parts.text("txtLevelNo", "");
  auto stars = add(make<core::Group>(core::Group::HORIZONTAL_LAYOUT,
                                     LayoutManager::ask("LevelToolTip.stars.gap").number(0)));
  LayoutManager::position(*stars, "LevelToolTip.stars");
  for (auto& star : _stars)
    star = stars->add(make<Image>(Context::assetsManager().getTexture("level/emptyLevelStar")));
  _stars[1]->y = -5;
  _thumbnail = add(make<LevelThumbnail>());
  LayoutManager::position(*_thumbnail, "LevelToolTip.levelThumbnail");
  _myself = add(make<LevelFriend>());
  _myself->name = "myself";
  _friend = add(make<LevelFriend>());
  _friend->name = "friend";
  _crown = parts.picture("crown", "crown");
}

void LevelToolTip::update(const LevelStart& level, Point at) {
  int levelNo = level.levelNum;
  FriendsModel& friends = Context::friendsModel();
  _txtLevelNo->text(Context::langManager().getLang("levelTooltip_level", level.shownNum()));
  int won = Context::userModel().getLevelStars(levelNo);
  for (int i = 0; i < 3; ++i)
    _stars[size_t(i)]->region(
        Context::assetsManager().getTexture(i < won ? "level/fullLevelStar" : "level/emptyLevelStar"));
  _thumbnail->update(levelNo);

  auto best = friends.getTopScoresProvider(levelNo, false);
  int mine = _myself->update(friends.myself().get(), levelNo);
  int theirs = _friend->update(best.empty() ? nullptr : best.front().get(), levelNo);
  bool isFirst = mine >= theirs;
  LayoutManager::position(isFirst ? *_myself : *_friend, "LevelToolTip.myLevelScore");
  LayoutManager::position(isFirst ? *_friend : *_myself, "LevelToolTip.opponentScore");
  _myself->isBest = mine > theirs;
  _friend->isBest = theirs > mine;
  _crown->visible(_myself->isBest || _friend->isBest);
  place(at);
}

// Above the level where there is room.
void LevelToolTip::place(Point at) {
  double width = _support->width(), height = _support->height();
  double distance = LayoutManager::ask("LevelToolTip.distance").number(0);
  bool isBelow = at.y < height + POINTER + 50;
  pivotY = isBelow ? -POINTER : height + POINTER;
  pivotX = roundHalfUp(width / 2);
  if (at.x < width / 2 + 20)
    pivotX -= ASIDE;
  else if (core::AlignUtil::STAGE_WIDTH - at.x < width / 2 + 20)
    pivotX += ASIDE;
  x = roundHalfUp(at.x + LayoutManager::ask("LevelToolTip.distanceX").number(0));
  y = roundHalfUp(at.y + (isBelow ? -distance : distance));
}

void LevelTip::onTouch(const TouchEvent& event, const Node& button, const LevelStart& level, Point at) {
  const Touch* touch = event.on(button);
  if (!touch || touch->phase == Phase::ended) return close();
  if (_tip || Context::isMobile()) return;
  _tip = make<LevelToolTip>();
  _tip->update(level, at);
  Context::layersManager().addChild(_tip, core::LayersManager::PANELS_LAYER);
  _tip->stage()->on(WindowEvent::WHEEL, {*_tip, [this] { close(); }});  // the map moves under the mouse
}

void LevelTip::close() {
  if (_tip) _tip->dispose();
  _tip = nullptr;
}

}  // namespace game
