#pragma once

#include <memory>
#include <vector>

#include "events/JellyEvent.h"
#include "model/vos/LevelVO.h"
#include "view/game/Jelly.h"

namespace game {

// The covers of the slots.
class JellyLayer : public platform::Container {
 public:
  explicit JellyLayer(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  std::vector<std::shared_ptr<Jelly>> getItemsByType(std::string_view type) const;
  std::vector<std::shared_ptr<Jelly>> getItemsAll() const;
  std::shared_ptr<Jelly> getJelly(int row, int column) const;  // null when the slot is bare

 protected:
  void made() override;

 private:
  struct Cover {
    std::shared_ptr<Jelly> jelly;
    int layers = 0;
  };
  std::shared_ptr<LevelVO> _level;
  Grid<Cover> _covers;
};

}  // namespace game
