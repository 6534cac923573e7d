#pragma once

#include <map>
#include <string>
#include <vector>

#include "ads/event/AdEvent.h"
#include "core/ui/Button.h"
#include "events/HelperEvent.h"
#include "model/vos/HelperVO.h"

namespace game {

class HoldTips;

// The boosters to take into a level. What is chosen stays chosen for the next level, as long as the program
// runs.
class BoostersSelector : public platform::Container {
 public:
  static constexpr bool AUTO_SELECT_BOOSTERS = true;  // those that the player has are chosen already
  static void clearSelectedBoosters() { _selectedBoosters.clear(); }

  explicit BoostersSelector(int levelNo) : _levelNo(levelNo) {}
  std::vector<std::string> selectedBoosters() const;  // those that the level permits, as they were chosen

 protected:
  void made() override;

 private:
  using Button = core::Button;
  struct Item {
    std::shared_ptr<Button> button;
    std::shared_ptr<Node> amount, addButton;  // null while it is locked
    std::shared_ptr<Button> advert;           // null when no advert brings it
  };

  void addBooster(const HelperVO& helper, int place);
  void addIcon(Button& button, const std::string& name, int place);
  void addAdvert(Item& item, const HelperVO& helper);
  bool isLocked(const HelperVO& helper) const;
  void updateView(const std::string& name);
  void onHelperData(const HelperEvent& event) { updateView(event.helper); }
  void restoreSelection();

  void onSelect(const std::string& name);
  void select(const std::string& name);
  void deselect(const std::string& name);
  void updateViews();

  void offerAdverts();
  void updateAdverts();
  void watchAdvert(const std::string& name);
  void endAdvert();
  void onAdShown(const AdEvent& event);

  void makeTip(const Button& button, std::shared_ptr<Node>& tip);

  inline static std::vector<std::string> _selectedBoosters;
  int _levelNo;
  std::map<std::string, Item> _boosters;
  std::shared_ptr<Container> _adverts, _row;
  std::shared_ptr<HoldTips> _tips;
};

}  // namespace game
