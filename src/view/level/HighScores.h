#pragma once

#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "util/WideStage.h"
#include "view/parts/Parts.h"

namespace game {

// A strip beside a level's panel: how the player and his friends did there, the best first, then friends to
// invite. On a phone the player can sign in from here.
class HighScores : public platform::Container {
 public:
  HighScores(int level, platform::Call<> closePanel) : _level(level), _closePanel(std::move(closePanel)) {}

  const bool isWide = WideStage::is();  // a column then, as in the page

 protected:
  void made() override;

 private:
  void addConnectButton();
  void addInviteButton();
  void connect();
  void fill();

  const Parts _parts{*this, isWide ? "HighScoresWide" : "HighScores"};
  int _level;
  platform::Call<> _closePanel;
  std::shared_ptr<core::Group> _rows;
};

}  // namespace game
