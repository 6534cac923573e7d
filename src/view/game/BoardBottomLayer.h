#pragma once

#include <memory>
#include <vector>

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"

namespace game {

class GemSpinner;

// The spinners under the pieces: each turns its two by two slots once after a swap.
class BoardBottomLayer : public platform::Container {
 public:
  inline static BoardBottomLayer* inst = nullptr;
  explicit BoardBottomLayer(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  bool allSpinnersStopped() const;
  bool hasSpinners() const { return !_spinners.empty(); }
  const std::vector<Slot>& areaPositions() const { return _areaPositions; }  // the slots that turn

 protected:
  void made() override;
  void onDispose() override;

 private:
  void addSpinner(const BottomSlotVO& object);
  bool mayTurn(Slot at) const;
  void onRotate();
  std::shared_ptr<LevelVO> _level;
  std::vector<std::shared_ptr<GemSpinner>> _spinners;
  std::vector<Slot> _areaPositions;
};

}  // namespace game
