#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// Something to give to friends: a booster, or a life.
class GiftItem : public platform::Container {
 public:
  explicit GiftItem(std::string name) : gift(std::move(name)) {}
  const std::string gift;

 protected:
  void made() override;

 private:
  void onSend();
};

}  // namespace game
