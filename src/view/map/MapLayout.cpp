#include "view/map/MapLayout.h"

#include <algorithm>
#include <set>

#include "core/utils/ObjectUtil.h"
#include "model/LevelsModel.h"
#include "util/Split.h"

namespace game {
namespace {

constexpr int lastSlice = 301, slicesInAtlas = 10;  // numbers that end in 0 don't exist
constexpr double leftMargin = 269, columnWidth = 136;

// Slices that repeat themselves up to the land's end.
const std::set<int> endless = {226, 236, 241, 246, 251, 256, 261, 266, 271, 276, 281, 286, 291, 296};

// Where trees or water leave less room, the outer levels stand closer to the middle.
struct Narrow {
  int left, right;
  std::set<int> slices;
};
const Narrow narrows[] = {
    {15, -10, {16}},
    {30, 0, {21, 51, 56}},
    {50, -50, {31,  34,  36,  41,  47,  71,  76,  81,  86,  101, 116, 181, 186, 191, 196, 201, 206,
               211, 216, 221, 226, 236, 241, 246, 251, 256, 261, 266, 271, 276, 281, 286, 291, 296}},
    {40, -40, {91, 121, 126, 131, 136, 141, 146, 151, 156, 161, 166, 171, 176}},
};

// On three slices the levels stand higher, each at a place of its own.
struct Place {
  int slice, column;
  platform::Point shift;
};
const Place places[] = {{961, 2, {0, -50}},  {962, 1, {-40, -50}}, {962, 3, {50, -50}},
                        {963, 0, {40, -50}}, {963, 2, {0, -50}},   {963, 4, {-35, -50}}};

platform::Point shiftOf(int column, int slice) {
  for (const Narrow& narrow : narrows)
    if (narrow.slices.contains(slice))
      return {double(column == 0 ? narrow.left : column == 4 ? narrow.right : 0), 0};
  for (const Place& place : places)
    if (place.slice == slice && place.column == column) return place.shift;
  return {};
}

int nextSlice(int slice) {
  if (endless.contains(slice)) return slice;
  slice += slice % slicesInAtlas == slicesInAtlas - 1 ? 2 : 1;
  return std::min(slice, lastSlice);
}

}  // namespace

MapLayout::MapLayout(const LevelsModel& all, int zone) : zone(zone) {
  lowLimit = zone * LEVELS_PER_SCREEN;
  highLimit = std::min(lowLimit + LEVELS_PER_SCREEN, all.maxBatchedLevel());
  levels = {all.levels().lower_bound(lowLimit), all.levels().upper_bound(std::max(lowLimit, highLimit))};
  int row = 0;
  for (const auto& [number, level] : levels) row = addRows(*level, row);
  if (!levels.empty() && all.maxBatchedLevel() <= lastLevel()) addClosingRows();
}

// Gives the next level's row. A row's slice is the last one named for it.
int MapLayout::addRows(const LevelVO& level, int row) {
  auto name = [this](int row, int slice) {
    slices.resize(size_t(row) + 1);
    slices.back() = slice;
  };
  _rows[level.number] = row;
  name(row, level.mapSlice);
  if (level.mapNextRow) ++row;
  auto empty = split(level.emptyRowSliceNum, ',');
  for (size_t i = 0; int(i) < level.emptyRowNext; ++i)
    name(row++, core::ObjectUtil::toInt(std::string(empty[std::min(i, empty.size() - 1)])));
  return row;
}

void MapLayout::addClosingRows() {
  for (int i = 0; i < 3; ++i) slices.push_back(nextSlice(slices.back()));
}

MapLayout::Point MapLayout::placeOf(int number) const {
  const LevelVO& level = *levels.at(number);
  int row = rowOf(number);
  return Point{leftMargin + columnWidth * level.mapPos, topOf(row) + 50} +
         shiftOf(level.mapPos, slices[size_t(row)]);
}

MapLayout::Point MapLayout::gateOf(const QuestVO& quest) const {
  return {leftMargin + columnWidth * 2 - 25, placeOf(quest.afterLevel).y - 2 * MAP_TILE_HEIGHT};
}

SetupMap::Atlases MapLayout::atlases() const {
  SetupMap::Atlases all = SetupMap::mapSlices(), wanted;
  std::set<size_t> numbers;
  for (int slice : slices) numbers.insert(size_t(slice / slicesInAtlas));
  for (size_t number : numbers)
    if (number < all.size()) wanted.push_back(all[number]);
  return wanted;
}

}  // namespace game
