#pragma once

#include <string>

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// Tells below a booster of the level what it does, or when it opens.
class HelperToolTip : public platform::Container {
 public:
  void update(const std::string& name, platform::Point point);

 protected:
  void made() override;

 private:
  void position(platform::Point point);

  std::shared_ptr<platform::Image> _support, _pointer;
  std::shared_ptr<platform::TextField> _txtTitle, _txtBody;
};

}  // namespace game
