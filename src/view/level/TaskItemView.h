#pragma once

#include <string>

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// A goal during the level: its picture, how many are still missing, and a check mark once none is.
class TaskItemView : public platform::Container {
 public:
  explicit TaskItemView(std::string texture) : _texture(std::move(texture)) {}

  bool showMissing(int amount, bool pops = true);  // true: the goal has just been met
  const platform::Image& icon() const { return *_icon; }
  const platform::Image& check() const { return *_check; }

 protected:
  void made() override;

 private:
  void popCheck();

  std::string _texture;
  std::shared_ptr<platform::Image> _icon, _check;
  std::shared_ptr<platform::TextField> _amount;
};

}  // namespace game
