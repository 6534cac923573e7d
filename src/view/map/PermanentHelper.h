#pragma once

#include "core/ui/Button.h"
#include "model/vos/HelperVO.h"

namespace game {

// A booster that stays for good, on the map: still locked, for sale, or the player's own.
class PermanentHelper : public platform::Container {
 public:
  explicit PermanentHelper(std::shared_ptr<HelperVO> helper) : _helper(std::move(helper)) {}

 protected:
  void made() override;

 private:
  void update();
  void onTouch();
  std::shared_ptr<Node> addImage(const char* texture, const char* offset);

  std::shared_ptr<HelperVO> _helper;
  std::shared_ptr<core::Button> _support;
  std::shared_ptr<Node> _icon, _lock, _cost;
};

}  // namespace game
