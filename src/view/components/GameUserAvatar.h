#pragma once

#include <string>

#include "model/vos/FriendVO.h"
#include "platform/display/Container.h"
#include "platform/display/Touch.h"

namespace game {

class StarMeterToolTip;

// Who wears the level's crown: the friend with the best score there, until the player gets as far.
class GameUserAvatar : public platform::Container {
 protected:
  void made() override;

 private:
  std::shared_ptr<Container> createHolder(const std::string& photo);
  void onScoreUpdate();
  void startUncrowning();
  void onTouch(const platform::TouchEvent& event);

  std::shared_ptr<FriendVO> _friend;  // null once the player wears it
  int _friendScores = 0;
  std::shared_ptr<Container> _holder;
  std::shared_ptr<StarMeterToolTip> _toolTip;
};

}  // namespace game
