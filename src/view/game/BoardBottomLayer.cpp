#include "view/game/BoardBottomLayer.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "events/GameEvent.h"
#include "view/game/GemSpinner.h"

using namespace platform;

namespace game {

void BoardBottomLayer::made() {
  Container::made();
  inst = this;
  touchable = false;
  for (const BottomSlotVO& object : _level->bottomObjects) {
    std::string_view type = object.type == GemSpinner::SPIN_CW    ? GemSpinner::SPIN_CW
                            : object.type == GemSpinner::SPIN_CCW ? GemSpinner::SPIN_CCW
                                                                  : "";
    if (type.empty()) continue;
    auto [row, column] = Slot{object.row, object.column};
    _spinners.push_back(add(make<GemSpinner>(row, column, type)));
    _areaPositions.insert(_areaPositions.end(),
                          {{row, column}, {row, column + 1}, {row + 1, column}, {row + 1, column + 1}});
  }
  Context::dispatcher()->on<&BoardBottomLayer::onRotate>(GameEvent::ROTATE_GEM_SPINNERS, *this);
}

void BoardBottomLayer::onDispose() {
  if (inst == this) inst = nullptr;
  Container::onDispose();
}

bool BoardBottomLayer::allSpinnersStopped() const {
  return std::ranges::none_of(_spinners, [](const auto& spinner) { return spinner->isRotating(); });
}

void BoardBottomLayer::onRotate() {
  if (_spinners.empty()) return;
  Context::soundsManager().playSound("switcharoo");
  for (const auto& spinner : _spinners) spinner->rotateGems();
}

}  // namespace game
