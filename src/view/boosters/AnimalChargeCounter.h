#pragma once

#include "platform/display/Container.h"
#include "platform/display/Shape.h"
#include "platform/display/TextField.h"

namespace game {

// A ring that fills with an animal's colour, round the piece that the animal gathers, with the number still
// missing.
class AnimalChargeCounter : public platform::Container {
 public:
  AnimalChargeCounter(int limit, int piece, uint32_t color) : _limit(limit), _piece(piece), _color(color) {}

  int current() const { return _current; }
  void current(int value);
  int limit() const { return _limit; }
  void limit(int value);

 protected:
  void made() override;

 private:
  void update();

  int _limit, _piece, _current = 0;
  uint32_t _color;
  std::shared_ptr<platform::Shape> _pie;
  std::shared_ptr<platform::TextField> _lblCounter;
};

}  // namespace game
