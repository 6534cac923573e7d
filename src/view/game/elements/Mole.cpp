#include "view/game/elements/Mole.h"

#include "platform/Machine.h"

using namespace platform;

namespace game {

static constexpr int HOLES = 3;

void Mole::type(Kind value) {
  bool first = !gem, hole = value == MOLE_HOLE;
  typeOnly(value);
  if (first && showSkeleton("pigAnim", "game16")) {
    gemArmature->on(Armature::COMPLETE, {*this, [this] { playNext(); }});
    hidePicture();
  }
  if (!first && !hole) playSound("wormPopout");
  if (!gemArmature) return Gem::type(value);

  if (hole) {
    _animations = {"worm_down", "hole_empty"};
    return playNext();
  }
  if (first)
    _animations = {"create_hole", "worm_up"};
  else
    _animations = {"worm_up"};
  machine().tweens.after(WAIT, {*this, [this] { playNext(); }});
}

void Mole::playNext() {
  if (_animations.empty()) return;
  gem->visible(true);
  gemArmature->play(_animations.front());
  _animations.pop_front();
}

Slot Mole::getNextPos(std::vector<GemPtr>& gems) {
  if (int(_positions->size()) < HOLES) {
    _positions->push_back({gems.front()->row, gems.front()->column});
    gems.erase(gems.begin());
    _currentPosIndex = int(_positions->size()) - 1;
  } else {
    _currentPosIndex = (_currentPosIndex + 1) % HOLES;
  }
  return (*_positions)[size_t(_currentPosIndex)];
}

void Mole::copyProps(const Mole& mole) {
  dontMoveAtFirst = mole.dontMoveAtFirst;
  _positions = mole._positions;
  updateProps(mole);
}

void Mole::updateProps(const Mole& mole) { _currentPosIndex = mole._currentPosIndex; }

void Mole::remove() {
  if (_removed) return;
  _removed = true;
  playSound("wormDie");
  std::erase(*_positions, Slot{row, column});
  dispose();
}

}  // namespace game
