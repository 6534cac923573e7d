#include "view/boosters/PurchasePanel.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "util/Callback.h"
#include "view/parts/BoosterToolTip.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void PurchasePanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  std::string name = argsOf<BoosterOffer>(initObj).helper;
  auto helper = Context::helpersModel().getHelper(name);
  Parts parts(*this, "PurchasePanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_purchase_title"));
  parts.text("txtBody", lang.getLang("helper_" + name));
  parts.text("txtFooter", BoosterToolTip::describe(name));
  auto picture = add(make<Image>(Context::assetsManager().getTexture("helpers/" + name)));
  core::AlignUtil::fit(LayoutManager::askRectangle("PurchasePanel.picture").value_or(Rect()), *picture,
                       false);
  parts.text("txtQuantity", "x" + std::to_string(helper ? helper->inPackage : 0));
  _buyButton =
      parts.paidButton("buyButton", {*this, [this] { onBuy(); }}, "buyFor_label", helper ? helper->cost : 0);
  LayoutManager::apply(*add(make<CoinsBar>(false)), "PurchasePanel.coinsBar");
  _closeButton = parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Panel::createChildren();
}

void PurchasePanel::onBuy() {
  if (Context::helpersModel().buyHelperPackage(argsOf<BoosterOffer>(initObj).helper)) close();
}

void PurchasePanel::close(Call<> onClose) {
  if (!_buyButton->isEnabled()) return;
  _buyButton->isEnabled(false);
  _closeButton->isEnabled(false);
  Value callback = argsOf<BoosterOffer>(initObj).callback;
  Panel::close(std::move(onClose));
  Callback::run(callback);
}

}  // namespace game
