#pragma once

#include <string>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "events/ProductEvent.h"
#include "model/vos/ProductVO.h"
#include "platform/time/Clock.h"
#include "view/parts/Parts.h"

namespace game {

// The base of the panels that sell packs. ProductsModel gives the player what a pack brings; the panel then
// shows it, and closes.
class ShopPanel : public core::Panel {
 public:
  static constexpr double PAYMENT_TIMEOUT = 0;  // seconds until it may be closed without an answer; 0: never

 protected:
  explicit ShopPanel(const std::string& layout) : parts(*this, layout) {}
  void made() override;
  void onDispose() override;

  void addFrame(const std::string& title);  // with a close button
  void addAdvert(const std::string& label, const char* icon, std::string_view trigger,
                 platform::Call<> onEarned);
  void buy(const std::string& productId);
  virtual void allowBuying(bool value) = 0;
  bool isSelling() const { return _isSelling; }
  void showWaiting();                                     // a sign turns in the middle until the panel closes
  virtual void onPurchase(const ProductVO& product) = 0;  // also when another panel has sold it
  // For the statistics. Only the panel that has sold the pack tells of it.
  void tellPurchase(std::string_view type, const std::string& productId, const platform::Value& award = {});

  const Parts parts;
  std::shared_ptr<core::Button> closeButton, advertButton;

 private:
  void onPaymentSuccess(const ProductEvent& event);

  bool _isSelling = false;
  platform::Clock::Id _timeout = 0;
};

}  // namespace game
