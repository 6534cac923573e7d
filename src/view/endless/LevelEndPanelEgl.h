#pragma once

#include "view/level/LevelEndPanel.h"

namespace game {

class ThermometerEGL;

// After a step of an endless set. Its buttons wait until the way to the next step was shown.
class LevelEndPanelEgl : public LevelEndPanel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void onTryAgain() override;
  void addHighScores() override {}  // friends have no part in a set

 private:
  void updateContent();
  void showButtonsWithDelay();
  std::vector<std::shared_ptr<Button>> buttons() const;  // which of them there are depends on the result

  std::shared_ptr<ThermometerEGL> _thermometer;
};

}  // namespace game
