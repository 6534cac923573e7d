#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// The player needs a life to begin a level: says when the next one comes, and leads to the shop.
class NoLivesAlert : public GameAlert {
 public:
  NoLivesAlert() : GameAlert("NoLivesAlert") {}

 protected:
  void createChildren() override;

 private:
  void tell();
  void onTick();

  std::shared_ptr<platform::TextField> _text;
};

}  // namespace game
