#include <emscripten.h>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/ScreensManager.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"

using namespace platform;

namespace game {
namespace {

// A part of the canvas, from 0 to 1.
Value placeOf(Point at) {
  const Stage& stage = Context::stage();
  const Viewport& view = stage.viewport;
  Point window = machine().window->size();
  return Value::list({(view.x + at.x * view.width / stage.stageWidth) / window.x,
                      (view.y + at.y * view.height / stage.stageHeight) / window.y});
}

// Whatever has a name and can be pressed.
void addNodes(Container& container, Value& nodes) {
  for (const auto& node : container.children()) {
    Rect box = node->bounds(&Context::stage());
    Point middle{box.x + box.width / 2, box.y + box.height / 2};
    if (!node->name.empty() && node->contains(Context::stage().hit(middle)))
      nodes.set(node->name, placeOf(middle));
    if (auto inner = dynamic_cast<Container*>(node.get())) addNodes(*inner, nodes);
  }
}

Value slotsOf(const Board& board) {
  Value slots = Value::list();
  const auto& gems = board.gemsMatrix;
  for (int row = 0; row < gems.rows(); ++row)
    for (int column = 0; column < gems.columns(row); ++column)
      if (const GemPtr& gem = gems.get(row, column)) {
        Point middle{(column + 0.5) * Gem::GEM_SLOT_SIZE.x, (row + 0.5) * Gem::GEM_SLOT_SIZE.y};
        slots.push(Value::map({{"row", row},
                               {"column", column},
                               {"color", gem->color},
                               {"at", placeOf(board.toStage(middle))}}));
      }
  return slots;
}

Value readState() {
  if (!Context::hasInstance()) return Value::map();
  const GameModel& level = Context::gameModel();
  Value nodes = Value::map(), wanted = Value::list();
  addNodes(Context::root(), nodes);
  for (int color : level.colorsOfTasks) wanted.push(color);
  Value state = Value::map({{"screen", Context::screensManager().currentScreenName()},
                            {"nodes", nodes},
                            {"completedLevel", Context::userModel().getMaxCompletedLevel()},
                            {"playing", level.playing},
                            {"movesLeft", level.movesLeft()},
                            {"wantedColors", wanted}});
  if (const BoardUtils* utils = BoardUtils::instance) {
    state.set("takesSwaps", !utils->getBoard().inputSystem->locked);
    state.set("slots", slotsOf(utils->getBoard()));
  }
  return state;
}

}  // namespace
}  // namespace game

// What the page's test sees of the game, as JSON.
extern "C" EMSCRIPTEN_KEEPALIVE const char* gameState() {
  static std::string text;
  text = writeJson(game::readState());
  return text.c_str();
}
