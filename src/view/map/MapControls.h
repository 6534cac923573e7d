#pragma once

#include "core/ui/Button.h"
#include "core/ui/Group.h"

namespace game {

class CountBubble;
class EglButtonBar;
class SettingsPanel2;
class SpecialSaleBar;

// What stands over the world map: counters, and a column of buttons on each side. A button shows while it
// leads somewhere.
class MapControls : public platform::Container {
 public:
  using NodePtr = std::shared_ptr<platform::Node>;
  void updateButtons();                                  // by what the player may do now
  const NodePtr& coinsBar() const { return _coinsBar; }  // null when there is none
  const NodePtr& livesBar() const { return _livesBar; }

 protected:
  void made() override;

 private:
  using ButtonPtr = std::shared_ptr<core::Button>;

  void addBars();
  void addLeftButtons();
  void addRightButtons();
  void addPermanentHelpers();
  void addPhoneButtons();
  ButtonPtr addButton(const std::string& name, std::string_view label, void (*press)());
  static void show(const ButtonPtr& button, bool visible, double delay);
  void updateLeftButtons();
  void placeLeftButtons();
  void updateRightButtons();
  void placeRightButtons();
  void updatePhoneButtons();
  void updateEglButton();
  void placeEglButton();
  void place();
  void placePermanentHelpers();

  std::vector<NodePtr> _bars;
  NodePtr _coinsBar, _livesBar;
  std::shared_ptr<SpecialSaleBar> _specialSaleBar;
  std::shared_ptr<EglButtonBar> _eglButtonBar;
  std::shared_ptr<core::Group> _permanentHelpers;
  ButtonPtr _gifts, _story, _quests, _tournament, _leaderboard, _deal;  // on the left, from above
  ButtonPtr _dailyBonus, _moreGames;                                    // on the right
  ButtonPtr _offline, _signIn, _earn;                                   // on phones; `_earn` is for guests
  std::shared_ptr<CountBubble> _freeSpin;                               // at the daily bonus
};

}  // namespace game
