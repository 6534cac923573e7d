#pragma once

#include <map>
#include <vector>

#include "controller/SetupMap.h"
#include "model/LevelsModel.h"
#include "platform/base/Geometry.h"

namespace game {

// Where everything of one zone of the world map stands, in the map's own units. The land is cut into slices,
// one a row; rows count from the bottom, the first level's.
class MapLayout {
 public:
  using Point = platform::Point;
  static constexpr int LEVELS_PER_SCREEN = 200;
  static constexpr int MAP_TILE_WIDTH = 1024, MAP_TILE_HEIGHT = 150;

  // Each zone begins with the last level of the one below it.
  static int zoneOf(int level) { return (level - 1) / LEVELS_PER_SCREEN; }

  MapLayout() = default;
  MapLayout(const LevelsModel& levels, int zone);

  int zone = -1;
  int lowLimit = -1, highLimit = -1;  // its levels, both included
  LevelsModel::Levels levels;
  std::vector<int> slices;  // the picture of each row

  int lastLevel() const { return levels.empty() ? 0 : levels.rbegin()->first; }
  double height() const { return double(slices.size()) * MAP_TILE_HEIGHT; }
  int rowOf(int level) const { return _rows.at(level); }
  double topOf(int row) const { return height() - (row + 1) * MAP_TILE_HEIGHT; }
  Point placeOf(int level) const;
  Point gateOf(const QuestVO& quest) const;  // two rows above the level that it follows
  SetupMap::Atlases atlases() const;         // those that hold the slices

 private:
  int addRows(const LevelVO& level, int row);
  void addClosingRows();

  std::map<int, int> _rows;  // by level
};

}  // namespace game
