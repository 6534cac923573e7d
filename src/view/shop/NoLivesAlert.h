#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// Without a life no level begins.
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
