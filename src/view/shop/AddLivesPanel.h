#pragma once

#include <vector>

#include "core/ui/RadioGroup.h"
#include "view/shop/LifeItem.h"
#include "view/shop/ShopPanel.h"

namespace game {

// Sells packs of lives, and gives one life for watching an advert. The level is paused while the panel is
// open.
class AddLivesPanel : public ShopPanel {
 public:
  AddLivesPanel() : ShopPanel("AddLivesPanel") {}
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void onDispose() override;
  void allowBuying(bool) override { showChoice(); }
  void onPurchase(const ProductVO& product) override;

 private:
  void addPackages();
  const LifeItem* chosen() const;  // null while no pack is chosen
  void showChoice();
  void onBuy();
  void onAdShown() { close(); }

  std::vector<std::shared_ptr<LifeItem>> _items;
  std::shared_ptr<core::RadioGroup> _choice;
  std::shared_ptr<core::Button> _buyButton;
};

}  // namespace game
