#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "platform/display/Image.h"
#include "util/Grid.h"

namespace game {

class Gem;

// A turntable under two by two slots. After each swap it takes the pieces on it a quarter turn further.
class GemSpinner : public platform::Image {
 public:
  static constexpr std::string_view SPIN_CW = "spinCW", SPIN_CCW = "spinCCW";
  GemSpinner(int row, int column, std::string_view type) : row(row), column(column), type(type) {}
  const int row, column;  // of its upper left slot
  const std::string_view type;

  void rotateGems();
  bool isRotating() const { return _isRotating; }

 protected:
  void made() override;

 private:
  struct Step {
    Slot from, to;
  };
  std::array<Step, 4> steps() const;
  void placeGems();
  void turnHoles(const std::array<std::shared_ptr<Gem>, 4>& gems) const;
  bool _isRotating = false;
};

}  // namespace game
