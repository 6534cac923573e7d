#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The map's button to the special sale, with the time that is left for it.
class SpecialSaleBar : public platform::Container {
 protected:
  void made() override;

 private:
  void onSale();
  void onTick();

  std::shared_ptr<platform::TextField> _txtTimer;
};

}  // namespace game
