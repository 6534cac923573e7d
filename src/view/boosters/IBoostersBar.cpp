#include "view/boosters/IBoostersBar.h"

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "util/WideStage.h"
#include "view/game/AnimalCharges.h"
#include "view/game/manager/Petal.h"

using namespace platform;

namespace game {
namespace {

constexpr std::array order{4, 1, 3, 2, 5};  // their colours from the left, or from above

// Where they catch petals and throw from, seen from the middle of the stump's upper edge.
struct Hands {
  Point web, phone;
};
constexpr std::array<Hands, 6> hands{{{},
                                      {{10, -35}, {-20, -50}},
                                      {{2, -36}, {-30, -50}},
                                      {{0, -25}, {-5, -33}},
                                      {{-3, -30}, {-5, -45}},
                                      {{2, -33}, {-5, -45}}}};

}  // namespace

void IBoostersBar::made() {
  Container::made();
  for (int color : order)
    _boosters[size_t(color)] = add(make<IBoosterView>(_charges->animals[size_t(color)]));
  place();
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

void IBoostersBar::place() {
  bool isColumn = WideStage::is();
  int step = isColumn ? 128 : Context::isMobile() ? 125 : 90, first = Context::isMobile() ? -20 : 20;
  for (int slot = 0; int color : order) {
    IBoosterView& booster = *_boosters[size_t(color)];
    booster.x = isColumn ? 0 : first + slot * step;
    booster.y = isColumn ? (slot - int(order.size()) + 1) * step : 0;
    ++slot;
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
  Petal::fly(*this, event.color, fromStage(event.pos), handsOf(booster), event.seconds);
  machine().tweens.after(Petal::GROWS + event.seconds,
                         {booster, [&booster] { booster.showChargeFromSoul(); }});
}

Point IBoostersBar::handsOf(const IBoosterView& booster) const {
  const Hands& place = hands[size_t(booster.charge.color)];
  return Point{booster.middle(), booster.y} + (Context::isMobile() ? place.phone : place.web);
}

void IBoostersBar::onThrow(const IBoosterEvent& event) {
  IBoosterView& booster = *_boosters.at(size_t(event.color));
  booster.throwBomb(
      {*this, [this, &booster] { _charges->thrown(booster.charge.color, matrix()(handsOf(booster))); }});
}

}  // namespace game
