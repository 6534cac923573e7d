#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The way to a sale that runs for a while, with the time that is left.
class SpecialSaleBar : public platform::Container {
 protected:
  void made() override;

 private:
  void onSale();
  void onTick();

  std::shared_ptr<platform::TextField> _txtTimer;
};

}  // namespace game
