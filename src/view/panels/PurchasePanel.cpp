#include "view/panels/PurchasePanel.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "model/HelpersModel.h"
#include "util/Callback.h"
#include "view/bars/CoinsBar.h"

using namespace platform;
using core::Button;
using core::LayoutManager;

namespace game {

void PurchasePanel::createChildren() {
  core::AssetsManager& assets = Context::assetsManager();
  core::LangManager& lang = Context::langManager();
  std::string name = initObj["helper"].text();
  auto helper = Context::helpersModel().getHelper(name);
  auto support =
      add(make<NineSlice>(assets.getTexture("panels/panelBack2"),
                          LayoutManager::askRectangle("PurchasePanel.support.grid").value_or(Rect())));
  LayoutManager::apply(*support, "PurchasePanel.support");
  addText("txtTitle", lang.getLang("panel_purchase_title"));
  addText("txtBody", lang.getLang("helper_" + name));
  addText("txtFooter", lang.getLang("helper_" + name + "_descr"));
  auto picture = add(make<Image>(assets.getTexture("helpers/" + name)));
  core::AlignUtil::fit(LayoutManager::askRectangle("PurchasePanel.picture").value_or(Rect()), *picture,
                       false);
  addText("txtQuantity", "x" + std::to_string(helper ? helper->inPackage : 0));
  addBuyButton(helper ? helper->cost : 0);
  LayoutManager::apply(*add(make<CoinsBar>(false)), "PurchasePanel.coinsBar");
  _closeButton =
      add(Button::createButton(assets.getTexture("panels/closeButton"), {*this, [this] { close(); }}));
  LayoutManager::apply(*_closeButton, "PurchasePanel.closeButton");
  Panel::createChildren();
}

void PurchasePanel::addText(const char* place, const std::string& text) {
  std::string layout = std::string("PurchasePanel.") + place;
  add(core::DisplayUtil::createTextFieldFromStyle(LayoutManager::askStyle(layout)))->text(text);
}

void PurchasePanel::addBuyButton(int cost) {
  core::AssetsManager& assets = Context::assetsManager();
  _buyButton =
      add(Button::createButton(assets.getTexture("panels/playOnButton"), {*this, [this] { onBuy(); }},
                               Context::langManager().getLang("buyFor_label"),
                               LayoutManager::askStyle("PurchasePanel.buyButton.label")));
  _buyButton->name = "buyButton";
  LayoutManager::apply(*_buyButton, "PurchasePanel.buyButton");
  auto coin = add(make<Image>(assets.getTexture("bars/coin")));
  LayoutManager::apply(*coin, "PurchasePanel.coin");
  coin->touchable = false;
  addText("txtCost", std::to_string(cost));
}

void PurchasePanel::onBuy() {
  if (Context::helpersModel().buyHelperPackage(initObj["helper"].text())) close();
}

void PurchasePanel::close(Call<> onClose) {
  if (!_buyButton->isEnabled()) return;
  _buyButton->isEnabled(false);
  _closeButton->isEnabled(false);
  Value callback = initObj["callback"];
  Panel::close(std::move(onClose));
  Callback::run(callback);
}

}  // namespace game
