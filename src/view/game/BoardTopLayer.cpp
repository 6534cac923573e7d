#include "view/game/BoardTopLayer.h"

#include <map>

using namespace platform;

namespace game {

void BoardTopLayer::made() {
  Container::made();
  inst = this;
  touchable = false;
  static const std::map<std::string_view, std::string_view> types{{"rt", Rope::ROPE_TOP_TYPE},
                                                                  {"rb", Rope::ROPE_BOTTOM_TYPE},
                                                                  {"rl", Rope::ROPE_LEFT_TYPE},
                                                                  {"rr", Rope::ROPE_RIGHT_TYPE}};
  for (const BottomSlotVO& object : _level->topObjects)
    if (auto known = types.find(object.type); known != types.end())
      _ropes.push_back(add(make<Rope>(object.row, object.column, known->second)));
}

void BoardTopLayer::onDispose() {
  if (inst == this) inst = nullptr;
  Container::onDispose();
}

std::vector<const Rope*> BoardTopLayer::getRopes(int row, int column) const {
  std::vector<const Rope*> found;
  for (const auto& rope : _ropes)
    if (rope->row == row && rope->column == column) found.push_back(rope.get());
  return found;
}

const Rope* BoardTopLayer::getRope(int row, int column) const {
  auto ropes = getRopes(row, column);
  return ropes.empty() ? nullptr : ropes.front();
}

}  // namespace game
