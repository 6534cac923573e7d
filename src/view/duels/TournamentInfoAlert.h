#pragma once

#include "view/parts/GameAlert.h"

namespace game {

// For testers: whether the record of a tournament's game is valid, and whether it could be stored. `initObj`
// is the LevelResult.
class TournamentInfoAlert : public GameAlert {
 public:
  TournamentInfoAlert() : GameAlert("TournamentInfoAlert") {}

 protected:
  void createChildren() override;

 private:
  void onStored(std::string_view reply);
  void onFailed();
  void tell(const std::string& text);  // and let it be closed

  std::shared_ptr<platform::TextField> _txtInfo;
  std::shared_ptr<platform::Node> _okButton;
};

}  // namespace game
