#pragma once

#include <map>
#include <string>

#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "events/HelperEvent.h"
#include "model/vos/HelperVO.h"
#include "platform/animation/Armature.h"

namespace game {

class HoldTips;

// The boosters for use during a level. One that has run out is offered for sale.
class HelpersBar : public platform::Container {
 public:
  static constexpr bool ENABLE_HELPER_LABELS = false;
  static constexpr int MIN_ANIM_DELAY = 10, MAX_ANIM_DELAY = 30;  // seconds between two moves of an icon

  void updateHelpers();  // for the level that begins
  static bool isUnlocked(const HelperVO& helper);

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Button = core::Button;
  struct Item {
    std::shared_ptr<Button> button;
    std::shared_ptr<platform::TextField> amount;
    std::shared_ptr<platform::Node> amountHolder, addButton;
    std::shared_ptr<platform::Armature> icon;  // null for a still one
    bool unlocked = false;
  };

  void applyLayout();
  void removeHelpers();
  void addHelper(const HelperVO& helper);
  void addIcon(Item& item, const HelperVO& helper);
  void animate(platform::Armature& icon, const char* animation);
  void updateHelperView(const HelperEvent& event);
  void updateAvailability();

  void onHelper(const std::string& name);
  void useHelper(const std::string& name);
  void makeTip(const Button& button, std::shared_ptr<Node>& tip);

  std::shared_ptr<core::Group> _helpersGroup;
  std::map<std::string, Item> _helpers;
  std::shared_ptr<HoldTips> _tips;
};

}  // namespace game
