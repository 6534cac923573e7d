#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The player's lives and the time to the next one, with a button that sells more. While lives are unlimited,
// the time that is left for that.
class LivesBar : public platform::Container {
 protected:
  void made() override;

 private:
  using Text = std::shared_ptr<platform::TextField>;
  std::shared_ptr<Container> makeNormal();
  std::shared_ptr<Container> makeInfinite();
  void onLivesChange();
  void onTick();

  std::shared_ptr<Container> _normal, _infinite;  // one of the two shows
  Text _txtLives, _txtTimeLeft, _txtInfiniteLivesTimeLeft;
};

}  // namespace game
