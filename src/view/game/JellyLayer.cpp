/*
 * Keeps a grid of covers in the shape of the level's layout and changes it on the events for
 * adding and clearing. A cell holds the jelly that is shown and the number of layers left, which
 * decides whether the slot is bare: the pointer stays in the cell after the last layer has gone.
 * The queries therefore go through getJelly, which checks that number.
 */
#include "view/game/JellyLayer.h"

#include <algorithm>

#include "controller/Context.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "model/Serializer.h"

using namespace platform;

namespace game {
namespace {

std::string_view typeOf(const SlotVO& slot) {
  using S = Serializer;
  static constexpr std::pair<S::Code, std::string_view> codes[] = {
      {S::JELLY, Jelly::JELLY_TYPE},
      {S::DOUBLE_JELLY, Jelly::DOUBLE_JELLY_TYPE},
      {S::SLIME, Jelly::SLIME_TYPE},
      {S::DOUBLE_SLIME, Jelly::DOUBLE_SLIME_TYPE},
      {S::WATER_SPOT, Jelly::WATER_SPOT_TYPE}};
  // The first code in the table's order wins if a slot has several; with none of them the empty
  // result tells made to add no cover.
  for (auto [code, type] : codes)
    if (slot.has(code)) return type;
  return {};
}

}  // namespace

void JellyLayer::made() {
  Container::made();
  touchable = false;
  _covers = Grid<Cover>::like(_level->layout);
  for (auto [row, column] : slotsOf(_level->layout))
    if (auto type = typeOf(_level->layout.get(row, column)); !type.empty()) cover(row, column, type);
  Context::dispatcher()->on<&JellyLayer::onClearJelly>(JellyEvent::CLEAR_JELLY, *this);
  Context::dispatcher()->on<&JellyLayer::onAddJelly>(JellyEvent::ADD_JELLY, *this);
}

// A new cover lies over the slot's old one: the layers of both have to go, and count as the new kind.
void JellyLayer::cover(int row, int column, std::string_view type) {
  const Cover& old = _covers.get(row, column);
  if (old.layers > 0) old.jelly->dispose();
  auto jelly = add(make<Jelly>(row, column, type));
  // A double jelly over one layer of slime makes 2 + 1 = 3 layers.
  _covers.set(row, column, {jelly, old.layers + jelly->layers()});
}

void JellyLayer::onAddJelly(const JellyEvent& event) {
  // Slots outside the grid are passed over, as are events that come when no game is played.
  if (Context::gameModel().playing && _covers.has(event.row, event.column))
    cover(event.row, event.column, event.jellyType);
}

void JellyLayer::onClearJelly(const JellyEvent& event) {
  // Taken out as copies, so layers still is the number before this clearing in the tests below.
  auto [jelly, layers] = _covers.get(event.row, event.column);
  if (!Context::gameModel().playing || layers == 0) return;
  _covers.set(event.row, event.column, {jelly, layers - 1});
  // Sent with the last layer, and before clear, which may dispose the jelly whose place and type
  // are read here.
  if (layers == 1)
    Context::dispatcher()->send(ScoreEvent::SCORE_REMOVE_JELLY,
                                {.pos = jelly->pos(), .color = -1, .gemType = jelly->type()});
  // Layers beyond the jelly's own go first and change nothing on the screen. With 3 on a double
  // jelly, the first clearing just counts, the second leaves a single jelly, the third removes it.
  if (layers <= jelly->layers()) jelly->clear();
}

JellyLayer::JellyPtr JellyLayer::getJelly(int row, int column) const {
  const Cover& cover = _covers.get(row, column);
  return cover.layers > 0 ? cover.jelly : nullptr;
}

std::string_view JellyLayer::getJellyType(int row, int column) const {
  const JellyPtr jelly = getJelly(row, column);
  // The view points into the jelly's own string, so it must not be kept past a change of that
  // jelly.
  return jelly ? std::string_view(jelly->type()) : std::string_view();
}

bool JellyLayer::isPatternFree(Slot start, std::span<const Slot> pattern) const {
  // An empty pattern counts as free.
  return std::ranges::none_of(pattern, [&](Slot offset) {
    return getJelly(start.row + offset.row, start.column + offset.column) != nullptr;
  });
}

std::vector<JellyLayer::JellyPtr> JellyLayer::getItemsAll() const {
  std::vector<JellyPtr> items;
  for (auto [row, column] : slotsOf(_covers))
    if (auto jelly = getJelly(row, column)) items.push_back(jelly);
  return items;
}

std::vector<JellyLayer::JellyPtr> JellyLayer::getItemsByType(std::string_view type) const {
  // Filtering the full list keeps its order, row by row.
  auto items = getItemsAll();
  std::erase_if(items, [type](const JellyPtr& jelly) { return jelly->type() != type; });
  return items;
}

}  // namespace game
