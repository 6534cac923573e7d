#pragma once

#include "model/vos/ProductVO.h"
#include "view/components/ChoiceItem.h"

namespace game {

// A pack of lives to choose. What the player has already can't be chosen.
class LifeItem : public ChoiceItem {
 public:
  LifeItem(int no, const ProductVO& product) : _no(no), _product(product) {}

  const ProductVO& product() const { return _product; }

 protected:
  void made() override;

 private:
  void update();
  bool isUseful() const;
  void onChange();

  int _no;  // from 0 on
  ProductVO _product;
  std::shared_ptr<platform::Node> _back;
};

}  // namespace game
