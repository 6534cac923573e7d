#include "view/shop/AddLivesPanel.h"

#include <algorithm>

#include "ads/AdManager.h"
#include "ads/AdvertStats.h"
#include "ads/event/AdEvent.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "events/OpenPanelEvent.h"
#include "model/GameModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/PromotionModel.h"

using namespace platform;

namespace game {
namespace {

void giveAdvertLife() {
  Context::livesModel().addLife();
  const char* placement = "1life";
  AdvertStats::addWatched(placement);
  AdvertStats::addAward(
      placement, Value::map({{"currency_name", "life"}, {"currency_val", 1}, {"currency_type", "lives"}}));
  Context::callsMap().sendStatsEvents();
}

}  // namespace

void AddLivesPanel::createChildren() {
  addFrame(Context::langManager().getLang("panel_addLives_title"));
  _buyButton = parts.button("buyButton", "panels/okButton", {*this, [this] { onBuy(); }}, "button_buy");
  addPackages();
  showChoice();
  const LivesModel& lives = Context::livesModel();
  if (!lives.hasUnlimitedLives() && !lives.hasMaximumLives() &&
      Context::adManager().offers(AdTriggerVO::BUY_LIVES_PANEL)) {
    addAdvert(Context::langManager().getLang("button_free"), "icons/livesRewardIcon",
              AdTriggerVO::BUY_LIVES_PANEL, {Context::livesModel(), &giveAdvertLife});
    Context::dispatcher()->on<&AddLivesPanel::onAdShown>(AdEvent::AD_SHOWN, *this);
  }
  ShopPanel::createChildren();
  Context::gameModel().pauseGame();
}

void AddLivesPanel::addPackages() {
  auto grid = parts.group("packages", core::Group::TILE_LAYOUT);
  std::vector<std::shared_ptr<core::Button>> selectors;
  for (const auto& product : Context::productsModel().livesProducts()) {
    _items.push_back(grid->add(make<LifeItem>(int(_items.size()), product)));
    selectors.push_back(_items.back()->selector());
    selectors.back()->on<&AddLivesPanel::showChoice>(core::Button::CHANGE, *this);
  }
  _choice = make<core::RadioGroup>(selectors, Call<>(), 0);
}

void AddLivesPanel::onDispose() {
  if (_choice) _choice->dispose();
  ShopPanel::onDispose();
}

const LifeItem* AddLivesPanel::chosen() const {
  auto found = std::ranges::find_if(_items, [](auto& item) { return item->selector()->isSelected(); });
  return found == _items.end() ? nullptr : found->get();
}

void AddLivesPanel::showChoice() { _buyButton->isEnabled(chosen() && !isSelling()); }

void AddLivesPanel::onBuy() {
  if (const LifeItem* item = chosen()) buy(item->product().id);
}

// The server says what the player has now.
void AddLivesPanel::onPurchase(const ProductVO& product) {
  showWaiting();
  Context::livesModel().getLives({*this, [this, id = product.id] {
                                    close();
                                    tellPurchase(ProductVO::LIVES_TYPE, id);
                                  }});
}

void AddLivesPanel::close(Call<> onClose) {
  Context::gameModel().resumeGame();
  ShopPanel::close(std::move(onClose));
  bool hasPromotion = PromotionModel::hasLivesPromoData() && PromotionModel::ENABLE_CROSS_PROMOTION;
  if (Context::livesModel().fullLives() == 0 && hasPromotion)
    Context::dispatcher()->send(OpenPanelEvent::CROSS_PROMOTION_PANEL);
}

}  // namespace game
