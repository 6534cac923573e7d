#include "platform/base/Dispatcher.h"

#include <algorithm>

namespace platform {

Dispatcher::~Dispatcher() = default;

void Dispatcher::add(Listener listener) {
  assert(!listener.owner.expired() && "listeners belong to objects that stand: not in constructors");
  if (!_listeners) _listeners = std::make_shared<Listeners>();
  auto& all = _listeners->all;
  // `alive` counts, too: a new object may have the address of a deleted one.
  bool known = std::ranges::any_of(all, [&](const Listener& other) {
    return other.invoke == listener.invoke && other.object == listener.object &&
           other.type == listener.type && other.alive();
  });
  if (known) return;
  if (!_listeners->sending) std::erase_if(all, [](const Listener& other) { return other.owner.expired(); });
  all.push_back(std::move(listener));
}

void Dispatcher::remove(std::string_view type, Invoke invoke, const void* object) {
  if (!_listeners) return;
  for (Listener& listener : _listeners->all)
    if (listener.type == type && (!invoke || (listener.invoke == invoke && listener.object == object)))
      listener.invoke = nullptr;
  if (!_listeners->sending)
    std::erase_if(_listeners->all, [](const Listener& listener) { return !listener.invoke; });
}

void Dispatcher::removeListeners() {
  if (!_listeners) return;
  for (Listener& listener : _listeners->all) listener.invoke = nullptr;
  _listeners.reset();
}

bool Dispatcher::hears(std::string_view type) const {
  return _listeners && std::ranges::any_of(_listeners->all, [&](const Listener& listener) {
           return listener.type == type && listener.alive();
         });
}

void Dispatcher::deliver(std::string_view type, bool bubbles, const void* data, const void* dataIdentity) {
  Signal signal{type, this, this};
  if (!bubbles) return deliverHere(signal, data, dataIdentity);
  std::vector<Dispatcher*> way;  // a handler may take them off the tree; they live to the frame's end
  for (Dispatcher* at = this; at; at = at->eventParent()) way.push_back(at);
  for (Dispatcher* at : way) {
    signal.currentTarget = at;
    at->deliverHere(signal, data, dataIdentity);
  }
}

void Dispatcher::deliverHere(const Signal& signal, const void* data,
                             [[maybe_unused]] const void* dataIdentity) {
  if (!_listeners) return;
  auto listeners = _listeners;  // outlives this object if a handler drops it
  ++listeners->sending;
  for (size_t i = 0, count = listeners->all.size(); i < count; ++i) {
    if (listeners->all[i].type != signal.type || !listeners->all[i].alive()) continue;
    Listener listener = listeners->all[i];  // the list may grow
    auto owner = listener.owner.lock();
    assert(listener.data == dataIdentity && "one event type, two kinds of data");
    listener.invoke(listener.object, data, signal);
  }
  if (--listeners->sending == 0)
    std::erase_if(listeners->all, [](const Listener& listener) { return !listener.invoke; });
}

}  // namespace platform
