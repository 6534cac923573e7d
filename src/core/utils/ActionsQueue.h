#pragma once

#include <deque>

#include "platform/base/Dispatcher.h"
#include "platform/base/Owner.h"

namespace core {

// Steps that run one after the other, each when it is asked for: by the step before it, a timer or an event.
class ActionsQueue : public platform::Owner {
 public:
  using Action = platform::Call<>;

  // Called whenever a run has left the queue empty. The runs below may replace it.
  explicit ActionsQueue(Action onExecutionComplete = {})
      : _onExecutionComplete(std::move(onExecutionComplete)) {}

  void pushAction(Action action) { _actions.push_back(std::move(action)); }
  void unshiftAction(Action action) { _actions.push_front(std::move(action)); }
  Action popAction() { return take(-1); }
  Action shiftAction() { return take(0); }
  void reverseActions();
  void clearActions() { _actions.clear(); }
  int actionsNo() const { return int(_actions.size()); }

  void executeAction(int index);  // -1 = the last one
  // The action that followed when the latest one was called; empty when that was the last.
  const Action& nextAction() const { return _nextAction; }
  const Action& lastCalledAction() const { return _lastCalledAction; }
  void executeFirst() { executeAction(0); }
  void executeNext() { executeAction(0); }
  void executeLast() { executeAction(-1); }

  void instantExecution(Action onExecutionComplete = {});  // all, also those that actions add
  // One action every `delay` seconds, as often as there are actions now.
  void delayedExecution(double delay, Action onExecutionComplete = {});
  // One action now and one at each event, until the queue is empty.
  template <class Data>
  void eventExecution(platform::Dispatcher& dispatcher, const platform::EventType<Data>& eventType,
                      Action onExecutionComplete = {}) {
    begin(std::move(onExecutionComplete));
    _listener = platform::make<Owner>();
    dispatcher.on(eventType, {*_listener, [this] { executeFirst(); }});
    executeFirst();
  }

 protected:
  void onDispose() override;

 private:
  Action take(int index);
  void begin(Action onExecutionComplete) {
    if (onExecutionComplete) _onExecutionComplete = std::move(onExecutionComplete);
  }

  std::deque<Action> _actions;
  Action _onExecutionComplete, _nextAction, _lastCalledAction;
  std::shared_ptr<Owner> _listener;  // hears the awaited events while it is held
};

}  // namespace core
