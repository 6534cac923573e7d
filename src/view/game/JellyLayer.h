#pragma once

#include <memory>
#include <span>
#include <vector>

#include "events/JellyEvent.h"
#include "model/vos/LevelVO.h"
#include "view/game/Jelly.h"

namespace game {

// The covers of the slots.
class JellyLayer : public platform::Container {
 public:
  using JellyPtr = std::shared_ptr<Jelly>;
  explicit JellyLayer(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  // The covers that are left, row by row.
  std::vector<JellyPtr> getItemsByType(std::string_view type) const;
  std::vector<JellyPtr> getItemsAll() const;
  JellyPtr getJelly(int row, int column) const;              // null when the slot is bare
  std::string_view getJellyType(int row, int column) const;  // empty when the slot is bare
  bool isFilledBy(std::string_view type, int row, int column) const {
    return getJellyType(row, column) == type;
  }
  bool isPatternFree(Slot start, std::span<const Slot> pattern) const;  // all of these slots are bare

 protected:
  void made() override;

 private:
  struct Cover {
    JellyPtr jelly;
    int layers = 0;  // more than the jelly's own when it covers another one
  };
  void onClearJelly(const JellyEvent& event);
  void onAddJelly(const JellyEvent& event);
  void cover(int row, int column, std::string_view type);

  std::shared_ptr<LevelVO> _level;
  Grid<Cover> _covers;
};

}  // namespace game
