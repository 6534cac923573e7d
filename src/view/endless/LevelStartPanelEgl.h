#pragma once

#include "view/level/LevelStartPanel.h"

namespace game {

class ThermometerEGL;

// Before a step of an endless set: the level drawn for it, and how far the next gift is.
class LevelStartPanelEgl : public LevelStartPanel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void prepareData() override;
  void changeScreen() override;
  void addHighScores() override {}  // friends have no part in a set

 private:
  void updateContent();

  std::shared_ptr<ThermometerEGL> _thermometer;
};

}  // namespace game
