#pragma once

#include "platform/base/Owner.h"

namespace game {

// A function inside the free object that a panel is opened with:
//   initObj.set("callback", Callback::of({*this, [this] { retry(); }}));
struct Callback : platform::Object {
  explicit Callback(platform::Call<> call) : call(std::move(call)) {}
  platform::Call<> call;

  static platform::Value of(platform::Call<> call) { return std::make_shared<Callback>(std::move(call)); }
  static void run(const platform::Value& value) {  // nothing happens for whatever is no function
    if (auto callback = value.object<Callback>()) callback->call();
  }
};

}  // namespace game
