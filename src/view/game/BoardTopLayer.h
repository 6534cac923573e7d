#pragma once

#include <memory>
#include <vector>

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"
#include "view/game/Rope.h"

namespace game {

// The ropes between the slots, over the pieces.
class BoardTopLayer : public platform::Container {
 public:
  inline static BoardTopLayer* inst = nullptr;
  explicit BoardTopLayer(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  std::vector<const Rope*> getRopes(int row, int column) const;  // of that slot
  const Rope* getRope(int row, int column) const;                // the first of them, or null
  const std::vector<std::shared_ptr<Rope>>& ropes() const { return _ropes; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  std::shared_ptr<LevelVO> _level;
  std::vector<std::shared_ptr<Rope>> _ropes;
};

}  // namespace game
