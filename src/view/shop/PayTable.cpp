#include "view/shop/PayTable.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/Group.h"
#include "model/DailyBonusModel.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void PayTableItem::made() {
  Container::made();
  Parts parts(*this, "PayTableItem");
  _back = parts.picture("support", "panels/payTableItem");
  addSymbols();
  parts.text("txtPrize", std::to_string(prize()));
  _currencyIcon = parts.picture("currencyIcon", DailyBonusModel::prizeIcon());
}

void PayTableItem::addSymbols() {
  const Value layout = LayoutManager::ask("PayTableItem.symbolsGroup");
  double width = layout["width"].number(0), height = layout["height"].number(0);
  auto row = add(make<core::Group>(core::Group::HORIZONTAL_LAYOUT, layout["gap"].number(0)));
  LayoutManager::position(*row, layout);
  for (const Value& symbol : _row["combination"].items()) {
    auto picture =
        make<Image>(Context::assetsManager().getTexture("slots/symbol" + std::to_string(symbol.whole())));
    double scale = std::min(width / picture->width(), height / picture->height());
    picture->scaleX = picture->scaleY = scale;
    row->add(picture);
  }
}

void PayTableItem::highlight() {
  _back->region(Context::assetsManager().getTexture("panels/payTableHighlight"));
}

void PayTable::made() {
  Container::made();
  auto list = Parts(*this, "PayTable").group("itemsGroup", core::Group::VERTICAL_LAYOUT);
  for (const Value& row : DailyBonusModel::PAY_TABLE.items())
    _items.push_back(list->add(make<PayTableItem>(row)));
}

const Node* PayTable::highlight(int prize) {
  auto won = std::ranges::find(_items, prize, [](const auto& item) { return item->prize(); });
  if (won == _items.end()) return nullptr;
  (*won)->highlight();
  return &(*won)->currencyIcon();
}

}  // namespace game
