#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// A web that grows over a piece. The generator stays and makes new ones.
class Virus : public Gem {
 public:
  static constexpr Kind VIRUS_TYPE = "virus", VIRUS_GENERATOR_TYPE = "virusGenerator";
  Virus(Board* container, int row, int column, Kind virusType = VIRUS_TYPE, GemPtr oldGem = nullptr);

  void remove() override;
  void idle() override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  GemPtr _oldGem;  // the piece below
};

}  // namespace game
