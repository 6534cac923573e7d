#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// Something to give to friends: a booster, or a life.
class GiftItem : public platform::Container {
 public:
  explicit GiftItem(std::string gift) : _gift(std::move(gift)) {}

 protected:
  void made() override;

 private:
  void onSend();

  std::string _gift;
};

}  // namespace game
