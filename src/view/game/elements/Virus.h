#pragma once

#include "view/game/elements/Obstacle.h"

namespace game {

// A web that grows over a piece. The generator stays and makes new ones.
class Virus : public Obstacle {
 public:
  static constexpr Kind VIRUS_TYPE = "virus", VIRUS_GENERATOR_TYPE = "virusGenerator";

  Virus(Board* container, int row, int column, Kind virusType = VIRUS_TYPE, GemPtr oldGem = nullptr);
  void remove() override;

 protected:
  void made() override;
  void onDispose() override;

 private:
  void dropCovered();
  GemPtr _oldGem;  // the piece below
};

}  // namespace game
