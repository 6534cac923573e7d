#pragma once

#include "controller/Context.h"
#include "platform/base/Dispatcher.h"

// Counts how often an event is heard on the game's root.
template <class Data>
struct Heard : platform::Owner {
  int times = 0;
  Data last;
  void onEvent(const Data& data) { ++times, last = data; }

  static std::shared_ptr<Heard> on(const platform::EventType<Data>& type) {
    auto heard = platform::make<Heard>();
    game::Context::dispatcher()->on<&Heard::onEvent>(type, *heard);
    return heard;
  }
};
