#pragma once

#include <vector>

#include "platform/base/Value.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// A prize of the slot machine and the symbols that it shows for it.
class PayTableItem : public platform::Container {
 public:
  explicit PayTableItem(platform::Value row) : _row(std::move(row)) {}

  int prize() const { return _row["prize"].whole(); }
  const platform::Node& currencyIcon() const { return *_currencyIcon; }
  void highlight();

 protected:
  void made() override;

 private:
  void addSymbols();

  platform::Value _row;
  std::shared_ptr<platform::Image> _back, _currencyIcon;
};

// All of them.
class PayTable : public platform::Container {
 public:
  const platform::Node* highlight(int prize);  // gives its currency's icon; null when there is no such prize

 protected:
  void made() override;

 private:
  std::vector<std::shared_ptr<PayTableItem>> _items;
};

}  // namespace game
