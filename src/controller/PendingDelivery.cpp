#include "controller/PendingDelivery.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/EventsMap.h"
#include "controller/GameApp.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "events/MapEvent.h"
#include "events/OpenPanelEvent.h"
#include "view/level/OutOfMovesAlert.h"

using namespace platform;

namespace game {

void PendingDelivery::made() {
  Owner::made();
  Context::dispatcher()->on(MapEvent::CLEAR_PENDING_EVENTS, {*this, [this] { _waiting = {}; }});
}

void PendingDelivery::add(const PendingEvents& news) {
  std::erase_if(_waiting.events, [&](const Later& old) {
    bool isQuestion = old.type() != OpenPanelEvent::PASSED_FRIEND_PANEL.name;
    return isQuestion && std::ranges::find(news.events, old.type(), &Later::type) != news.events.end();
  });
  auto append = [&](auto part) { std::ranges::copy(news.*part, std::back_inserter(_waiting.*part)); };
  append(&PendingEvents::result);
  append(&PendingEvents::events);
  append(&PendingEvents::houses);
  _waiting.lesson = news.lesson;
}

void PendingDelivery::start(double delay, double period) {
  stop();
  auto begin = [this, period] {
    _timer = machine().clock.every(period, {_map, [this] { deliver(); }});  // ends with the map
    deliver();
  };
  _timer = machine().clock.after(delay, {_map, begin});
}

void PendingDelivery::deliver() {
  if (Context::screensManager().currentScreen() != &_map) return stop();
  core::PopUpManager& panels = Context::popUpManager();
  panels.removeAllPanelsByClass(core::PanelClass::of<OutOfMovesAlert>());
  auto scene = _scene.lock();
  if (panels.panelsNo() || Context::eventsMap().panelIsComing() || Context::root().isCovered() ||
      (scene && !scene->disposed()))
    return;
  if (auto event = next()) return event->sendTo(*Context::dispatcher());
  stop();
  std::exchange(onTold, {})();
}

std::optional<Later> PendingDelivery::next() {
  auto take = [](auto& from) {
    auto first = std::move(from.front());
    from.pop_front();
    return first;
  };
  if (!_waiting.result.empty()) return take(_waiting.result);
  if (!_waiting.events.empty()) return take(_waiting.events);
  if (!_waiting.houses.empty()) return Later(MapEvent::BUILD_HOUSE_EVENT, {.levelNo = take(_waiting.houses)});
  return std::exchange(_waiting.lesson, {});
}

bool PendingDelivery::awaitsResult() const {
  return !_waiting.result.empty() || Context::eventsMap().panelIsComing();
}

bool PendingDelivery::awaitsHouse(int level) const {
  return std::ranges::find(_waiting.houses, level) != _waiting.houses.end();
}

}  // namespace game
