#pragma once

#include <string>

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// A small box with a score: the player's, or that of a friend, who is named.
class StarMeterToolTip : public platform::Container {
 public:
  explicit StarMeterToolTip(std::string username = {}) : _username(std::move(username)) {}
  void update(int scores, platform::Point pos);

 protected:
  void made() override;

 private:
  std::string _username;
  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
};

}  // namespace game
