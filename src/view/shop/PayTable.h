#pragma once

#include <vector>

#include "platform/base/Value.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// A prize of the slot machine, and the symbols that bring it.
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

// All prizes.
class PayTable : public platform::Container {
 public:
  const platform::Node* highlight(int prize);  // gives its row's currency icon; null without such a prize

 protected:
  void made() override;

 private:
  std::vector<std::shared_ptr<PayTableItem>> _items;
};

}  // namespace game
