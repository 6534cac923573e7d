#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The player's coins, and a button that sells more.
class CoinsBar : public platform::Container {
 public:
  explicit CoinsBar(bool showAddButton = true) : _showAddButton(showAddButton) {}

 protected:
  void made() override;

 private:
  void update();
  static void onAddCoins();
  void onActiveTimeAward();  // a coin flies in

  bool _showAddButton;
  std::shared_ptr<platform::TextField> _txtCoins;
};

}  // namespace game
