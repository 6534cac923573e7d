#include "util/PendingDelivery.h"

#include "controller/Context.h"
#include "controller/EventsMap.h"
#include "controller/GameApp.h"
#include "core/managers/PopUpManager.h"
#include "events/MapEvent.h"
#include "view/alerts/OutOfMovesAlert.h"

using namespace platform;

namespace game {

void PendingDelivery::made() {
  Owner::made();
  Context::dispatcher()->on<&PendingDelivery::stop>(MapEvent::CLEAR_PENDING_EVENTS, *this);
}

void PendingDelivery::start(std::shared_ptr<PendingEvents> events, double delay, double period) {
  if (!events) return;
  stop();
  _events = std::move(events);
  _timer =
      machine().clock.after(delay, {*this, [this, period] {
                                      _timer = machine().clock.every(period, {*this, [this] { deliver(); }});
                                      deliver();
                                    }});
}

void PendingDelivery::stop() {
  machine().clock.cancel(_timer);
  _events = nullptr;
}

void PendingDelivery::deliver() {
  if (_events->events.empty()) return stop();
  Context::popUpManager().removeAllPanelsByClass(core::PanelClass::of<OutOfMovesAlert>());
  if (Context::popUpManager().panelsNo() || Context::eventsMap().panelIsComing()) return;
  Later next = std::move(_events->events.front());
  _events->events.pop_front();
  next.sendTo(*Context::dispatcher());
}

}  // namespace game
