#pragma once

#include <cassert>
#include <memory>
#include <utility>

#include "platform/base/Fields.h"

namespace core {

// What a panel or a screen is opened with, as a record of its own:
//   root.send(OpenPanelEvent::PURCHASE_PANEL, {.initObj = with(BoosterOffer{.helper = "smash"})});
//   auto offer = argsOf<BoosterOffer>(initObj);
template <platform::Record T>
struct Args : platform::Object {
  explicit Args(T v) : value(std::move(v)) {}
  platform::Value plain() const override { return platform::give(value); }
  T value;
};

template <platform::Record T>
platform::Value with(T value) {
  return std::make_shared<Args<T>>(std::move(value));
}

// Plain data fills the fields that it names. Another record is a mistake of ours.
template <platform::Record T>
T argsOf(const platform::Value& initObj) {
  if (auto args = initObj.object<Args<T>>()) return args->value;
  assert(!initObj.object<platform::Object>() && "opened with another panel's arguments");
  T value;
  platform::Fields::fill(value, initObj);
  return value;
}

}  // namespace core
