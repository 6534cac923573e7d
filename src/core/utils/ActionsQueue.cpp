/*
 * Runs queued calls one at a time. Each is taken out of the deque before it is called, so an
 * action may add to the queue or clear it while it runs. All the ways of running end in
 * executeAction, which reports completion after the call that leaves nothing queued.
 */
#include "core/utils/ActionsQueue.h"

#include <algorithm>

#include "platform/Machine.h"

namespace core {

void ActionsQueue::onDispose() {
  clearActions();
  _onExecutionComplete = _nextAction = _lastCalledAction = {};
  _listener = nullptr;
}

void ActionsQueue::reverseActions() { std::ranges::reverse(_actions); }

ActionsQueue::Action ActionsQueue::take(int index) {
  // Negative indexes count from the end: with 3 actions, -1 gives 2, and -5 is held at 0.
  if (index < 0) index = std::max(index + actionsNo(), 0);
  if (index >= actionsNo()) return {};
  Action action = _actions[size_t(index)];
  _actions.erase(_actions.begin() + index);
  return action;
}

void ActionsQueue::executeAction(int index) {
  if (_actions.empty()) return;
  auto self = shared_from_this();  // the action may let go of the queue
  Action action = take(index);
  _nextAction = _actions.empty() ? Action() : _actions.front();
  if (!action) return;
  action();
  _lastCalledAction = action;
  if (!_actions.empty()) return;
  // Let go before the completion call, which may begin a new run with a listener of its own.
  _listener = nullptr;
  _onExecutionComplete();
}

void ActionsQueue::instantExecution(Action onExecutionComplete) {
  begin(std::move(onExecutionComplete));
  while (!_actions.empty()) executeFirst();
}

void ActionsQueue::delayedExecution(double delay, Action onExecutionComplete) {
  begin(std::move(onExecutionComplete));
  if (actionsNo() > 0)
    platform::machine().clock.every(delay, {*this, [this] { executeFirst(); }}, actionsNo());
}

}  // namespace core
