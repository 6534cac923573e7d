#include "view/game/BoardBottomLayer.h"

#include <algorithm>
#include <array>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "events/GameEvent.h"
#include "model/Serializer.h"
#include "platform/base/Log.h"
#include "view/game/GemSpinner.h"

using namespace platform;

namespace game {

void BoardBottomLayer::made() {
  Container::made();
  inst = this;
  touchable = false;
  for (const BottomSlotVO& object : _level->bottomObjects) addSpinner(object);
  Context::dispatcher()->on<&BoardBottomLayer::onRotate>(GameEvent::ROTATE_GEM_SPINNERS, *this);
}

void BoardBottomLayer::addSpinner(const BottomSlotVO& object) {
  std::string_view type = object.type == GemSpinner::SPIN_CW    ? GemSpinner::SPIN_CW
                          : object.type == GemSpinner::SPIN_CCW ? GemSpinner::SPIN_CCW
                                                                : "";
  if (type.empty()) return;
  auto [row, column] = Slot{object.row, object.column};
  std::array<Slot, 4> area{{{row, column}, {row, column + 1}, {row + 1, column}, {row + 1, column + 1}}};
  if (!std::ranges::all_of(area, [this](Slot slot) { return mayTurn(slot); }))
    return log(Level::warning, "board", "a spinner doesn't fit below its pieces: it is left out");
  _spinners.push_back(add(make<GemSpinner>(row, column, type)));
  _areaPositions.insert(_areaPositions.end(), area.begin(), area.end());
}

// Not under a piece that is larger than a slot: the turning table would tear it apart.
bool BoardBottomLayer::mayTurn(Slot at) const {
  const SlotVO& slot = _level->layout.get(at.row, at.column);
  return _level->layout.has(at.row, at.column) && !slot.has(Serializer::BOSS) &&
         !slot.has(Serializer::COLOR_BASKET) && !slot.has(Serializer::WBUCKET);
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
