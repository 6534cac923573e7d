// The server's time, and the time that the player is active, which earns a bonus.
#include <algorithm>

#include "controller/GameApp.h"
#include "core/managers/ScreensManager.h"
#include "events/OpenAlertEvent.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void UserModel::startClocks() {
  _serverClock = machine().clock.every(1, {*this, [this] { _user->currentTime += _secondsPassed(); }});
  Context::root().on<&UserModel::onTouch>(TouchEvent::TOUCH, *this);
}

int UserModel::activeTimeLeft() const {
  return std::max(0, Context::config()["ACTIVE_TIME_DURATION"].whole() - _activeTime);
}

void UserModel::restartActiveTime() {
  _activeTime = _lastTouch = 0;
  runActiveTime();
}

void UserModel::runActiveTime() {
  if (!_activeTimer) _activeTimer = machine().clock.every(1, {*this, [this] { onActiveTick(); }});
}

void UserModel::onActiveTick() {
  ++_activeTime;
  bool idle = _activeTime - _lastTouch >= Context::config()["ACTIVE_TIME_IDLE"].number(0);
  if (activeTimeLeft() == 0 || idle) machine().clock.cancel(_activeTimer);
  sendActiveTick();
}

void UserModel::sendActiveTick() {
  if (!Context::isMobile() || Context::screensManager().currentScreenName() == GameApp::MAP_SCREEN)
    Context::dispatcher()->send(UserEvent::ACTIVE_TIME_TICK);
}

void UserModel::onTouch(const TouchEvent& event) {
  if (!event.on(Context::root())) return;
  _lastTouch = _activeTime;
  if (activeTimeLeft() > 0) runActiveTime();
}

void UserModel::stopActiveTimer() {
  if (!_serverClock) return;  // no data yet
  machine().clock.cancel(_activeTimer);
  sendActiveTick();
}

void UserModel::awardActiveTimeBonus(const Call<const Value&>& callback, const Call<const Value&>& onError) {
  if (!_service) _service = make<core::RemoteService>("UserService");
  auto onResult = [this, callback](const Value& granted) {
    onActiveTimeBonus(granted);
    callback(granted);
  };
  core::AsyncToken::watch(_service->call("awardActiveTimeBonus"), {*this, onResult}, onError);
}

void UserModel::onActiveTimeBonus(const Value& granted) {
  if (granted) {
    int award = Context::config()["ACTIVE_TIME_AWARD"].whole();
    Context::dispatcher()->send(UserEvent::ACTIVE_TIME_AWARD);
    if (nextLevel() <= Context::config()["AWARD_COIN_ALERT_LEVEL"].whole())
      Context::dispatcher()->send(OpenAlertEvent::AWARD_COIN_ALERT, {.initObj = award});
    alterCurrency(award, ACTIVE_TIME_CURRENCY);
  }
  restartActiveTime();
}

}  // namespace game
