#pragma once

#include <array>

#include "events/Openings.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/Touch.h"

namespace game {

class LevelFriend;
class LevelThumbnail;

// What the player and the best of his friends have reached on a level, and how its board looks.
class LevelToolTip : public platform::Container {
 public:
  void update(const LevelStart& level, platform::Point at);  // where the level is on the stage

 protected:
  void made() override;

 private:
  void place(platform::Point at);

  std::shared_ptr<platform::Image> _support, _crown;
  std::shared_ptr<platform::TextField> _txtLevelNo;
  std::array<std::shared_ptr<platform::Image>, 3> _stars;
  std::shared_ptr<LevelThumbnail> _thumbnail;
  std::shared_ptr<LevelFriend> _myself, _friend;
};

// Shows the tip of one level's button while the mouse rests there; only in the page.
class LevelTip {
 public:
  ~LevelTip() { close(); }
  void onTouch(const platform::TouchEvent& event, const platform::Node& button, const LevelStart& level,
               platform::Point at);
  void close();

 private:
  std::shared_ptr<LevelToolTip> _tip;
};

}  // namespace game
