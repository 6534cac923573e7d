#include "view/map/MapLevel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/ArrayUtil.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "util/PEUtil.h"
#include "view/map/Map3.h"
#include "view/map/MapFriend.h"
#include "view/map/OpenLevel.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr int stump = 0, den = 12;
constexpr int firstStep = 2, lastStep = 21;  // levels whose players are counted
constexpr double travelTime = 2, bounceTime = 0.5, fanTime = 0.5;

Region texture(const std::string& name) { return Context::assetsManager().getTexture(name); }

}  // namespace

int MapLevel::houseOf(const LevelVO& level) {
  if (level.mode == GameModel::BOSS_MODE) return den;
  for (const auto& [key, zone] : Map3::ZONES)
    if (zone.min <= level.number && level.number <= zone.max) return Map3::ZONE_TO_PH.at(key);
  return stump;
}

void MapLevel::made() {
  Container::made();
  _friends = add(make<Container>());
  _stars = add(make<Container>());
  _stars->touchable = false;
}

void MapLevel::isActiveLevel(bool value) {
  _active = value;
  if (!_button) return;
  _button->isEnabled(value);
  auto grey = std::make_shared<ColourFilter>();
  grey->saturation(-1);
  _button->filter = value ? nullptr : grey;
}

void MapLevel::updateLevelStars() {
  int stars = Context::userModel().getLevelStars(levelVO->number);
  showButton();
  showStars(stars);
  hideLight();
  if (stars == 0 && visible()) showLight();
}

void MapLevel::showButton() {
  int stars = Context::userModel().getLevelStars(levelVO->number), house = houseOf(*levelVO);
  bool isStump = house != den && (stars == 0 || awaitsHouse);
  std::string number = std::to_string(isStump ? stump : house);
  if (_button) _button->dispose();
  TextStyle style = LayoutManager::askStyle("MapLevel.levelView" + number + ".label");
  style.font = isStump ? "Merge Pro Bold1" : "Merge Pro Bold2";
  style.color = 0xffffff;
  Button::Effects effects = Button::DEFAULT_EFFECT;
  effects.disabled.reset();
  _button = Button::createButton(texture("level/levelPlaceholder" + number), {*this, [this] { open(); }},
                                 std::to_string(levelVO->number), style, effects);
  _button->name = "level" + std::to_string(levelVO->number);
  _button->rawTouch = {*this, [this](const TouchEvent& event, Button& button) {
                         if (_active) _toolTip.onTouch(event, button, {levelVO->number}, toStage({}));
                       }};
  add(_button, indexOf(*_friends) + 1);
  LayoutManager::apply(*_button, "MapLevel.levelView" + number);
  isActiveLevel(_active);
}

void MapLevel::showStars(int stars) {
  _stars->removeAll(true);
  if (stars == 0) return;
  Parts parts(*_stars, "MapLevel");
  for (int i = 1; i <= 3; ++i) parts.picture("estar" + std::to_string(i), "level/emptyLevelStar");
  for (int i = 1; i <= stars; ++i) parts.picture("star" + std::to_string(i), "level/fullLevelStar");
}

void MapLevel::showLight() {
  auto add = [this](Container& layer) {
    auto part = layer.add(make<Container>());
    part->x = x, part->y = y;
    return part;
  };
  _light = add(_lights);
  Parts(*_light, "MapLevel").picture("currentLevelLight", "currentLevelLight");
  _sparks = add(_marks);
  auto sparks =
      PEUtil::show(*_sparks, SetupMap::currentLevelMarkerPex, texture("starParticle"), -1, {-20, 10});
  sparks->scaleX = sparks->scaleY = 0.8;
}

void MapLevel::hideLight() {
  for (auto* part : {&_light, &_sparks}) {
    if (*part) (*part)->dispose();
    *part = nullptr;
  }
}

void MapLevel::showArrowHint() {
  if (!_sparks) return;
  auto arrow = addArrow(*_sparks, 1);
  machine().tweens.to(*arrow, bounceTime, {{&arrow->y, arrow->y - 30}}, {.repeat = -1, .yoyo = true});
}

void MapLevel::showArrow() {
  auto arrow = addArrow(_marks, 1.34);
  arrow->x += x, arrow->y += y;
}

// The arrow stands on top of the house.
std::shared_ptr<Image> MapLevel::addArrow(Container& layer, double scale) const {
  auto arrow = layer.add(make<Image>(texture("panels/tutorialArrow")));
  arrow->touchable = false;
  arrow->scaleX = arrow->scaleY = scale;
  Rect house = _button->boundsInParent();
  arrow->x = house.x + (house.width - arrow->width()) / 2;
  arrow->y = house.y - arrow->height();
  return arrow;
}

// Some of the friends who are at this level, in any order. The first one lies on top.
void MapLevel::updateMapFriends() {
  _friends->removeAll(true);
  _fannedOut = false;
  if (!Context::isFBConnected()) return;
  FriendsModel::Friends friends = Context::friendsModel().getLevelFriends(levelVO->number);
  ArrayUtil::shuffleArray(friends);
  friends.resize(std::min(friends.size(), size_t(MAX_LEVEL_FRIENDS)));
  for (size_t i = 0; i < friends.size(); ++i) {
    auto photo = _friends->add(make<MapFriend>(friends[i]), 0);
    photo->targetPos = {_button->boundsInParent().right() - 1 + 3 * double(i), -photo->height() / 2};
    photo->x = photo->targetPos.x, photo->y = photo->targetPos.y;
    if (i == 0) photo->on<&MapLevel::fanOut>(TouchEvent::TOUCH, *this);
  }
}

// While a finger rests on the first friend, the next two come out from behind him: one above, one beside.
void MapLevel::fanOut(const TouchEvent& event) {
  _toolTip.close();
  int first = _friends->count() - 1;
  const Touch* touch = event.on(*_friends->child(first));
  bool pressed = touch && (touch->phase == Phase::began || touch->phase == Phase::moved);
  if (std::exchange(_fannedOut, pressed) == pressed) return;
  double shift = pressed ? LayoutManager::ask("MapFriend.shift").number(0) : 0;
  Point rest = static_cast<MapFriend&>(*_friends->child(first)).targetPos;
  for (auto [place, offset] :
       {std::pair{first - 1, Point{0, -shift}}, std::pair{first - 2, Point{shift, 0}}}) {
    if (place < 0) return;
    auto& photo = static_cast<MapFriend&>(*_friends->child(place));
    Point to = pressed ? rest + offset : photo.targetPos;
    machine().tweens.killAll(photo);
    machine().tweens.to(photo, fanTime, {{&photo.x, to.x}, {&photo.y, to.y}});
  }
}

void MapLevel::showMyself(std::optional<Point> from) {
  hideMyself();
  auto myself = Context::friendsModel().myself();
  if (!myself) return;
  _myself = add(make<MapFriend>(myself));
  _myself->touchable = false;
  // On the left; in the outermost column, where the screen's buttons lie, between the house and a friend.
  Rect house = _button->boundsInParent();
  bool isOuter = levelVO->mapPos == 0;
  _myself->x = isOuter ? house.right() : house.x - _myself->width();
  _friends->x = isOuter ? _myself->width() : 0;
  _myself->y = house.y + (house.height - _myself->height()) / 2;
  if (!from) return;
  Point start = fromStage(*from);
  machine().tweens.from(*_myself, travelTime, {{&_myself->x, start.x}, {&_myself->y, start.y}});
}

void MapLevel::hideMyself() {
  if (_myself) _myself->dispose();
  _myself = nullptr;
  _friends->x = 0;
}

std::optional<MapLevel::Point> MapLevel::myselfGlobalPos() const {
  if (!_myself) return std::nullopt;
  return toStage({_myself->x, _myself->y});
}

void MapLevel::open() {
  int number = levelVO->number;
  if (firstStep <= number && number <= lastStep)
    Context::callsMap().funnel("clickLevel" + std::to_string(number));
  _toolTip.close();
  openLevel({number});
}

}  // namespace game
