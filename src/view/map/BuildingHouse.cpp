#include "view/map/BuildingHouse.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "events/MapEvent.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

constexpr int dustBefore = 13, stretch = 4, settle = 7;  // frames
constexpr Point toolsPlace{-90, -70};

}  // namespace

void BuildingHouse::made() {
  Container::made();
  touchable = false;
  _before = addPicture(0);
  _after = addPicture(_house);
  _tools = Context::animationsManager().createArmature("housebuildingAnim", "maps");
  if (_tools) {
    auto display = add(_tools->display());
    display->x = toolsPlace.x, display->y = toolsPlace.y;
    _tools->on<&BuildingHouse::onBuilt>(Armature::COMPLETE, *this);
  }
  _growth = std::make_shared<Sequence>(machine().tweens, *this,
                                       SequenceOptions{.delay = dustBefore, .frames = true});
  for (Image* picture : {_before.get(), _after.get()}) {
    _growth->call({*this, [this, picture] {
                     _before->visible(picture == _before.get());
                     _after->visible(picture == _after.get());
                   }});
    for (int i = 0; i < 2; ++i) {
      _growth->then(*picture, stretch, {{&picture->scaleY, 1.2}});
      _growth->then(*picture, settle, {{&picture->scaleY, 1}});
    }
  }
}

// Its pivot lies on the ground, so that the house grows upwards.
std::shared_ptr<Image> BuildingHouse::addPicture(int number) {
  std::string name = std::to_string(number);
  auto picture = add(make<Image>(Context::assetsManager().getTexture("level/levelPlaceholder" + name)));
  core::LayoutManager::position(*picture, "MapLevel.levelView" + name);
  picture->pivotX = picture->width() / 2, picture->pivotY = picture->height();
  picture->x += picture->pivotX, picture->y += picture->pivotY;
  picture->visible(false);
  return picture;
}

void BuildingHouse::playAnimation() {
  if (!_tools) return onBuilt();
  _growth->play();
  _tools->play("build");
}

void BuildingHouse::onBuilt() { Context::dispatcher()->send(MapEvent::BUILD_HOUSE_COMPLETE); }

}  // namespace game
