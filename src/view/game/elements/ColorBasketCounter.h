#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// How many pieces of one colour a basket still wants.
class ColorBasketCounter : public platform::Container {
 public:
  explicit ColorBasketCounter(int limit = 10, int gemColor = 1)
      : limit(limit), gemColor(gemColor), _value(limit) {}

  const int limit, gemColor;
  int value() const { return _value; }
  void value(int left);  // at 0 a check mark stands for the number
  bool completed() const { return _value == 0; }

 protected:
  void made() override;

 private:
  int _value;
  std::shared_ptr<platform::Image> _check;
  std::shared_ptr<platform::TextField> _number;
};

}  // namespace game
