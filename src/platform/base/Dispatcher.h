#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/base/Owner.h"

namespace platform {

struct Nothing {};

// An event's type: a text that carries the struct of its data, so that the compiler checks senders and
// handlers.
//   struct GameEvent { static constexpr EventType<GameEvent> START_GAME{"startGame"}; int level = 0; };
template <class Data = Nothing>
struct EventType {
  std::string_view name;  // lives as long as the program
  bool bubbles = false;   // goes on to each ancestor, up to the root
};

class Dispatcher;

// What travels beside an event's data.
struct Signal {
  std::string_view type;
  Dispatcher* target = nullptr;         // the sender
  Dispatcher* currentTarget = nullptr;  // where the running handler is registered: the sender, or an ancestor
};

// Sends events to handlers: at once, nested, in the order in which these were registered.
//   root.on<&GameScreen::onStartGame>(GameEvent::START_GAME, *this);
//   root.send(GameEvent::START_GAME, {.level = 3});
// A handler takes (), (const Data&), (const Signal&) or (const Data&, const Signal&). Registered twice for
// one type, it runs once, at its first place. A handler that is added while an event is sent hears only the
// next event; a handler that is removed meanwhile isn't called any more.
class Dispatcher {
 public:
  Dispatcher() = default;
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;
  virtual ~Dispatcher();

  template <auto Handler, class Data, class T>
  void on(const EventType<Data>& type, T& owner) {
    add({type.name, &invoke<Handler, Data, T>, &dataIdentity<Data>, &owner, &owner, owner.weak_from_this()});
  }
  // A function in place of a method. It can't be removed by itself: it stays as long as its owner, or until
  // all handlers of the type are removed.
  //   icon->on(TouchEvent::TOUCH, {*this, [this](const TouchEvent& event) { ... }});
  template <class Data>
  void on(const EventType<Data>& type, Call<const std::type_identity_t<Data>&> call) {
    Owner* owner = call.owner();
    if (!owner) return;
    auto held = std::make_shared<Call<const Data&>>(std::move(call));
    add({type.name, &invokeCall<Data>, &dataIdentity<Data>, held.get(), owner, owner->weak_from_this(),
         held});
  }
  template <auto Handler, class Data, class T>
  void off(const EventType<Data>& type, T& owner) {
    remove(type.name, &invoke<Handler, Data, T>, &owner);
  }
  template <class Data>
  void off(const EventType<Data>& type) {  // all handlers of the type
    remove(type.name, nullptr, nullptr);
  }
  template <class Data>
  bool hears(const EventType<Data>& type) const {
    return hears(type.name);
  }
  template <class Data>
  void send(const EventType<Data>& type, const std::type_identity_t<Data>& data = {}) {
    deliver(type.name, type.bubbles, &data, &dataIdentity<Data>);
  }

 protected:
  virtual Dispatcher* eventParent() { return nullptr; }
  void removeListeners();

 private:
  using Invoke = void (*)(void* object, const void* data, const Signal&);
  struct Listener {
    std::string_view type;
    Invoke invoke;
    const void* data;  // which struct the handler expects: for an assert
    void* object;
    Owner* raw;
    std::weak_ptr<Owner> owner;
    std::shared_ptr<void> held = nullptr;  // the function, when it is no method
    bool alive() const { return invoke && !owner.expired() && !raw->disposed(); }
  };
  struct Listeners {
    std::vector<Listener> all;
    int sending = 0;
  };

  template <class Data>
  static inline char dataIdentity = 0;

  template <auto Handler, class Data, class T>
  static void invoke(void* object, const void* data, const Signal& signal) {
    T& owner = *static_cast<T*>(object);
    using H = decltype(Handler);
    if constexpr (std::is_invocable_v<H, T&, const Data&, const Signal&>)
      std::invoke(Handler, owner, *static_cast<const Data*>(data), signal);
    else if constexpr (std::is_invocable_v<H, T&, const Data&>)
      std::invoke(Handler, owner, *static_cast<const Data*>(data));
    else if constexpr (std::is_invocable_v<H, T&, const Signal&>)
      std::invoke(Handler, owner, signal);
    else
      std::invoke(Handler, owner);
  }

  template <class Data>
  static void invokeCall(void* call, const void* data, const Signal&) {
    (*static_cast<Call<const Data&>*>(call))(*static_cast<const Data*>(data));
  }

  void add(Listener listener);
  void remove(std::string_view type, Invoke invoke, const void* object);
  bool hears(std::string_view type) const;
  void deliver(std::string_view type, bool bubbles, const void* data, const void* dataIdentity);
  void deliverHere(const Signal& signal, const void* data, const void* dataIdentity);

  std::shared_ptr<Listeners> _listeners;
};

// An event with its data, kept to be sent later.
class Later {
 public:
  template <class Data>
  Later(const EventType<Data>& type, std::type_identity_t<Data> data = {})
      : _type{type.name, type.bubbles},
        _data(std::make_shared<Data>(std::move(data))),
        _send([](Dispatcher& to, const EventType<>& type, const void* held) {
          to.send(EventType<Data>{type.name, type.bubbles}, *static_cast<const Data*>(held));
        }) {}
  void sendTo(Dispatcher& dispatcher) const { _send(dispatcher, _type, _data.get()); }
  std::string_view type() const { return _type.name; }

 private:
  EventType<> _type;
  std::shared_ptr<void> _data;
  void (*_send)(Dispatcher&, const EventType<>&, const void*);
};

}  // namespace platform
