#pragma once

#include "core/managers/PopUpManager.h"
#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "core/ui/Progress.h"
#include "core/ui/RadioGroup.h"
#include "core/ui/TweenedTextField.h"
#include "platform/assets/AssetStore.h"

namespace game {

// All widgets on one page, to look at and to touch:
//   ./play --screen widgets
//   ./play --screen widgets --alerts 2 --press 300x400 --size 768x1366 --shot out.png
class Widgets : public platform::Container {
 public:
  explicit Widgets(const platform::AssetStore& assets) : _assets(assets) {}

  void place();  // for the stage's present size
  void openAlert();

 protected:
  void made() override;

 private:
  using Row = std::shared_ptr<core::Group>;
  platform::Region texture(std::string_view name) const { return _assets.getTexture(name); }
  Row addButtons();
  Row addStates();
  Row addChoices();
  Row addMeters();
  std::shared_ptr<platform::Node> addSheet();

  const platform::AssetStore& _assets;
  std::unique_ptr<core::LayersManager> _layers;
  std::shared_ptr<core::PopUpManager> _popUps;
  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<core::Group> _page;
  std::shared_ptr<core::RadioGroup> _tabs;
  std::shared_ptr<core::TweenedTextField> _coins;
  std::vector<std::shared_ptr<core::Progress>> _meters;
};

}  // namespace game
