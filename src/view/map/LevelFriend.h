#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

class FriendVO;

// Somebody's photo with his best score on a level.
class LevelFriend : public platform::Container {
 public:
  int update(const FriendVO* person, int levelNo);  // gives the score; hidden without a person
  bool isBest = false;                              // has the higher score of the two on the tip

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::Image> _picture;
  std::shared_ptr<platform::TextField> _txtScore;
};

}  // namespace game
