#include "view/boosters/IBoostersBar.h"

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "view/game/AnimalCharges.h"
#include "view/game/manager/Petal.h"

using namespace platform;

namespace game {
namespace {

struct Place {
  int slot;                    // from the left
  Point petalWeb, petalPhone;  // where petals fly to, seen from the middle of its upper edge
};
constexpr std::array<Place, 6> places{{{},
                                       {1, {10, -35}, {-20, -50}},
                                       {3, {2, -36}, {-30, -50}},
                                       {2, {0, -25}, {-5, -33}},
                                       {0, {-3, -30}, {-5, -45}},
                                       {4, {2, -33}, {-5, -45}}}};

}  // namespace

void IBoostersBar::made() {
  Container::made();
  for (const AnimalCharge& charge : _charges->animals) {
    if (charge.color == 0) continue;
    _boosters[size_t(charge.color)] = add(make<IBoosterView>(charge));
  }
  isColumn(false);
  Context::tutorialsModel().registerOrigin("animalBar", *this);

  Dispatcher& root = *Context::dispatcher();
  auto tell = [&](const IBoosterEvent::Type& what, void (IBoosterView::*how)()) {
    root.on(what, {*this,
                   [this, how](const IBoosterEvent& event) { (*_boosters.at(size_t(event.color)).*how)(); }});
  };
  tell(IBoosterEvent::CHARGE_CHANGED, &IBoosterView::updateCounter);
  tell(IBoosterEvent::CHARGED, &IBoosterView::showTransformToBomb);
  root.on<&IBoostersBar::onPetalSent>(IBoosterEvent::PETAL_SENT, *this);
  root.on<&IBoostersBar::onThrow>(IBoosterEvent::THROW, *this);
  root.on<&IBoostersBar::onGameStarted>(GameEvent::GAME_STARTED, *this);
  root.on<&IBoostersBar::onEndGame>(GameEvent::END_GAME, *this);
}

void IBoostersBar::isColumn(bool value) {
  for (const Animal& booster : _boosters) {
    if (!booster) continue;
    int slot = places[size_t(booster->charge.color)].slot;
    booster->x = value ? 0 : Context::isMobile() ? slot * 125 - 20 : slot * 90 + 20;
    booster->y = value ? (slot - 4) * 128 : 0;
  }
}

void IBoostersBar::onDispose() {
  if (Context::hasInstance()) Context::tutorialsModel().unregisterOrigin("animalBar");
  Container::onDispose();
}

void IBoostersBar::onGameStarted() {
  _isGameStarted = true;
  for (const Animal& booster : _boosters)
    if (booster) booster->enableSounds = true;
  enableIdleSound();
}

void IBoostersBar::onEndGame() {
  _isGameStarted = false;
  for (const Animal& booster : _boosters)
    if (booster) booster->enableSounds = false;
}

// One animal makes a sound now and then; which one is drawn every half a minute.
void IBoostersBar::enableIdleSound() {
  if (!_isGameStarted) return;
  std::vector<IBoosterView*> enabled;
  for (const Animal& booster : _boosters)
    if (booster && booster->charge.enabled) enabled.push_back(booster.get());
  if (enabled.empty()) return;
  core::ArrayUtil::getRandomElement(enabled)->enableIdleSound = true;
  machine().tweens.after(30, {*this, [this] { enableIdleSound(); }});
}

void IBoostersBar::onPetalSent(const IBoosterEvent& event) {
  IBoosterView& booster = *_boosters.at(size_t(event.color));
  Petal::fly(*this, event.color, fromStage(event.pos), petalTarget(booster), event.seconds);
  machine().tweens.after(Petal::GROWS + event.seconds,
                         {booster, [&booster] { booster.showChargeFromSoul(); }});
}

Point IBoostersBar::petalTarget(const IBoosterView& booster) const {
  const Place& place = places[size_t(booster.charge.color)];
  return Point{booster.middle(), booster.y} + (Context::isMobile() ? place.petalPhone : place.petalWeb);
}

void IBoostersBar::onThrow(const IBoosterEvent& event) {
  IBoosterView& booster = *_boosters.at(size_t(event.color));
  booster.throwBomb({*this, [this, &booster] {
                       Point hands{booster.middle(), booster.y - booster.height()};
                       _charges->thrown(booster.charge.color, hands + Point{x, y});
                     }});
}

}  // namespace game
