#pragma once

#include <memory>
#include <string>
#include <vector>

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// Lies along one side of a slot and keeps pieces from being swapped across it.
class Rope : public platform::Container {
 public:
  static constexpr std::string_view ROPE_TOP_TYPE = "ropeTop", ROPE_BOTTOM_TYPE = "ropeBottom",
                                    ROPE_LEFT_TYPE = "ropeLeft", ROPE_RIGHT_TYPE = "ropeRight";
  Rope(int row, int column, std::string_view type) : row(row), column(column), type(type) {}
  const int row, column;
  const std::string_view type;

 protected:
  void made() override;
};

class BoardTopLayer : public platform::Container {
 public:
  inline static BoardTopLayer* inst = nullptr;
  explicit BoardTopLayer(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  std::vector<const Rope*> getRopes(int row, int column) const;  // of that slot
  const std::vector<std::shared_ptr<Rope>>& ropes() const { return _ropes; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  std::shared_ptr<LevelVO> _level;
  std::vector<std::shared_ptr<Rope>> _ropes;
};

}  // namespace game
