#pragma once

#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "core/ui/Progress.h"
#include "core/ui/RadioGroup.h"
#include "core/ui/Screen.h"
#include "core/ui/TweenedTextField.h"

namespace game {

// All widgets on one page, to look at and to touch:
//   ./play --screen widgets
//   ./play --screen widgets --press 300x400 --size 768x1366 --shot out.png
class Widgets : public core::Screen {
 public:
  void show(const platform::Value& initObj = {}) override;

 private:
  using Row = std::shared_ptr<core::Group>;
  void build();
  void place();
  Row addButtons();
  Row addStates();
  Row addChoices();
  Row addMeters();
  std::shared_ptr<platform::Node> addSheet();
  void openAlert();

  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<core::Group> _page;
  std::shared_ptr<core::RadioGroup> _tabs;
  std::shared_ptr<core::TweenedTextField> _coins;
  std::vector<std::shared_ptr<core::Progress>> _meters;
};

}  // namespace game
