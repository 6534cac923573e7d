#pragma once

#include <string>

#include "model/vos/FriendVO.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"

namespace game {

class StarMeterToolTip;

// Who wears the level's crown: the friend with the best score there, until the player gets as far. In a duel
// the player or the opponent, by name.
class GameUserAvatar : public platform::Container {
 public:
  explicit GameUserAvatar(bool isBot = false) : _isBot(isBot) {}

 protected:
  void made() override;

 private:
  void chooseCrowned();
  void showDuellist();
  std::shared_ptr<Container> createHolder(const std::string& photo);
  void onScoreUpdate();
  void startUncrowning();
  void onTouch(const platform::TouchEvent& event);
  void hideTip();

  bool _isBot;
  std::shared_ptr<FriendVO> _friend;  // the opponent, or who wears the crown; null when it is the player
  int _friendScores = 0;
  std::shared_ptr<Container> _holder;
  std::shared_ptr<StarMeterToolTip> _toolTip;
};

}  // namespace game
