#include "model/LivesModel.h"

#include <algorithm>
#include <cmath>

#include "controller/Context.h"
#include "controller/NotificationsController.h"
#include "core/managers/LangManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ObjectUtil.h"
#include "core/utils/StringUtil.h"
#include "events/LifeEvent.h"
#include "model/PlayerStore.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"

using namespace platform;
using core::ObjectUtil;

namespace game {
namespace {

constexpr int mostFreeTime = 1000 * 86400;  // seconds

double lifeTime() { return Context::config()["FREE_LIFE_TIME"].number(INFINITY); }  // seconds

}  // namespace

void LivesModel::loadLives(const Value& record) {
  _lives = ObjectUtil::toNumber(record["lives"], 4);
  _lifeSlots = ObjectUtil::toInt(record["lifeSlots"], 4);
  _freeLives = std::clamp(ObjectUtil::toInt(record["freeLives"]), 0, mostFreeTime);
  if (double seconds = PlayerStore::age(record)) {
    _lives = std::min<double>(_lives + seconds / lifeTime(), _lifeSlots);
    _freeLives = int(std::max(0.0, _freeLives - seconds));
  }
  if (hasUnlimitedLives() || _lives < _lifeSlots) startTimer();
  store();
  changed();
  planNotification();
}

// The calls that wait go out first, so that the answer includes them.
void LivesModel::getLives(const Call<const Value&>& callback) {
  auto onTold = [this, callback](const Value& answer) {
    bool isTold = answer["status"] == "ok" || !Context::serverQueue().hasCallsInQueue();
    isTold ? askForLives(callback) : callback(answer);
  };
  Context::serverQueue().loadCallsFromDisk({*this, onTold});
}

void LivesModel::askForLives(const Call<const Value&>& callback) {
  if (!_service) _service = make<core::RemoteService>("LivesService");
  core::AsyncToken::watch(_service->call("getLives"),
                          {*this,
                           [this, callback](const Value& record) {
                             // He has won or spent one meanwhile: the answer is older than that.
                             if (Context::serverQueue().hasCallsInQueue()) return getLives(callback);
                             loadLives(record);
                             callback(record);
                           }},
                          callback);
}

void LivesModel::removeLife() {
  if (hasUnlimitedLives() || _lives < 1) return;
  _lives -= 1;
  changed();
  Context::serverQueue().enqueueCall("LivesService", "removeLife");
  tick();  // may bring it back: the server has room for it only now
  store();
  planNotification();
}

void LivesModel::addLife(bool localUpdate) {
  if (!canGrow()) return;
  grow(1);
  if (!localUpdate) Context::serverQueue().enqueueCall("LivesService", "addLife");
  planNotification();
}

void LivesModel::alterLives(double amount) {
  if (!canGrow()) return;
  grow(amount);
  planNotification();
}

void LivesModel::refillLives() { alterLives(_lifeSlots); }

void LivesModel::takePackage(std::string_view name) {
  constexpr int day = 86400;
  if (name == SLOT_PACKAGE && !hasMaximumSlots()) ++_lifeSlots, ++_lives;
  if (name == REFILL_PACKAGE) _lives = _lifeSlots;
  addUnlimitedTime(name == DAY_PACKAGE ? day : name == WEEK_PACKAGE ? 7 * day : 0);
}

void LivesModel::addUnlimitedTime(int seconds) {
  _freeLives = std::min(_freeLives + seconds, mostFreeTime);
  startTimer();
  changed();
  store();
  planNotification();
}

void LivesModel::grow(double lives) {
  _lives = std::min<double>(_lives + lives, _lifeSlots);
  changed();
  tick();
  store();
}

void LivesModel::changed() { Context::dispatcher()->send(LifeEvent::LIVES_CHANGE); }

void LivesModel::startTimer() {
  if (_timer) return;
  _lastTick = machine().clock.milliseconds();
  _timer = machine().clock.every(1, {*this, [this] { tick(); }});
}

// Counts the time since the last tick, in which the device may have slept. Lives come back also while
// unlimited ones hold.
void LivesModel::tick() {
  int64_t now = machine().clock.milliseconds();
  double passed = _lastTick ? double(now - _lastTick) / 1000 : 1;
  _lastTick = now;
  if (hasUnlimitedLives()) {
    _freeLives = std::max(0, _freeLives - int(std::lround(passed)));
    if (_freeLives == 0) changed();
  }
  if (_lives < _lifeSlots) {
    int before = int(_lives);
    _lives = std::min<double>(_lives + passed / lifeTime(), _lifeSlots);
    if (int(_lives) > before) {
      changed();
      Context::serverQueue().enqueueCall("LivesService", "addLife");
    }
    startTimer();
  } else if (!hasUnlimitedLives()) {
    machine().clock.cancel(_timer);
  }
  Context::dispatcher()->send(LifeEvent::LIVES_TICK);
}

int LivesModel::timeToNextLife() const { return toInt32(lifeTime() * (1 - (_lives - std::floor(_lives)))); }

bool LivesModel::hasMaximumSlots() const {
  return _lifeSlots == Context::config()["MAX_LIVES_SLOTS"].whole();
}

std::string LivesModel::timeLeftForUnlimitedLives() const {
  const core::LangManager& lang = Context::langManager();
  if (int days = _freeLives / 86400) return lang.getLang("timeLeft_days", days);
  if (int hours = _freeLives / 3600) return lang.getLang("timeLeft_hours", hours);
  return core::StringUtil::mmssFormatTime(_freeLives);
}

void LivesModel::store() {
  PlayerStore::save("lives", Value::map({{"lives", _lives},
                                         {"lifeSlots", _lifeSlots},
                                         {"freeLives", _freeLives},
                                         {"timeStamp", machine().clock.sinceEpoch()}}));
}

// A notice of the phone's tells when all lives are back, also while the game doesn't run.
void LivesModel::planNotification() {
  if (!Context::isMobile() || !machine().extensions) return;
  LocalNotifications& notifications = *machine().extensions->notifications;
  if (!notifications.supported()) return;
  notifications.cancel(FULL_LIVES_NOTIFICATION);
  if (_lives >= _lifeSlots) return;
  const core::LangManager& lang = Context::langManager();
  notifications.schedule({.id = FULL_LIVES_NOTIFICATION,
                          .alert = lang.getLang("full_lives_notification_label"),
                          .title = lang.getLang("full_lives_notification_title"),
                          .body = lang.getLang("full_lives_notification_message"),
                          .icon = "assets/graphics/embed/heart.png",
                          .delay = (_lifeSlots - _lives) * lifeTime(),
                          .channel = std::string(NotificationsController::LOCAL_CHANNEL)});
}

}  // namespace game
