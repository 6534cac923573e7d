#pragma once

#include "model/vos/ProductVO.h"
#include "view/parts/ChoiceItem.h"

namespace game {

// A pack of lives to choose. One that would bring the player nothing can't be chosen.
class LifeItem : public ChoiceItem {
 public:
  LifeItem(int no, std::shared_ptr<ProductVO> product) : _no(no), _product(std::move(product)) {}

  const ProductVO& product() const { return *_product; }
  bool active() const { return _product->active && isUseful(); }  // can be chosen; else the pack is pale

 protected:
  void made() override;

 private:
  void update();
  bool isUseful() const;
  void onChange();

  int _no;  // from 0 on
  std::shared_ptr<ProductVO> _product;
  std::shared_ptr<platform::Node> _back;
};

}  // namespace game
