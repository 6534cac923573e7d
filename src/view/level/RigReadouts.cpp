#include "view/level/RigReadouts.h"

#include "controller/Context.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "platform/base/Numbers.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;

namespace game {
namespace {

std::string percent(double share) {  // with one decimal
  int tenths = toInt32(share * 1000);
  return std::to_string(tenths / 10) + (tenths % 10 ? "." + std::to_string(std::abs(tenths % 10)) : "") + "%";
}
std::string yesNo(bool value) { return value ? "true" : "false"; }

}  // namespace

void RigReadouts::made() {
  Container::made();
  touchable = false;
  double bottom = core::AlignUtil::STAGE_HEIGHT - 60;
  _rates = addText(60, 120, 12, {10, 150});
  _progress = addText(250, 200, 11, {10, bottom - 200});
  addText(250, 120, 12, {10, 270})->text(RigModel::rigModeStats);
  updateRates();
  _progress->text("0%");
  Context::dispatcher()->on<&RigReadouts::updateRates>(GameEvent::CHANGED_DROP_RATES, *this);
  Context::dispatcher()->on<&RigReadouts::updateRates>(GameEvent::GAME_STARTED, *this);
  Context::dispatcher()->on<&RigReadouts::updateProgress>(GameEvent::UPDATE_GAME_PROGRESS, *this);
}

std::shared_ptr<TextField> RigReadouts::addText(double width, double height, double size, Point at) {
  auto text = add(
      core::DisplayUtil::createTextField("Verdana", size, 0xffffff, width, height, {}, Align::left, true));
  text->x = at.x, text->y = at.y;
  return text;
}

void RigReadouts::updateRates() {
  if (!BoardUtils::instance) return;
  const RefillSystem& refill = *BoardUtils::instance->getBoard().refillSystem;
  std::string text = "rates:";
  for (int color = 1; color <= 5; ++color)
    text += std::string("\n") + "RYGBP"[color - 1] + "=" + std::to_string(refill.getColorRate(color)) + "%";
  _rates->text(text);
}

void RigReadouts::updateProgress() {
  if (!BoardUtils::instance) return;
  const Board& board = BoardUtils::instance->getBoard();
  const PredictionSystem& steering = *board.predictionSystem;
  const RefillSystem& refill = *board.refillSystem;
  int moves = Context::gameModel().movesLeft(), level = refill.currentRigLevel;
  std::string text = "MATCHES NEEDED: " + std::to_string(steering.matchesLeft) + " (" +
                     percent(steering.matchesProgress) + ")\nMOVES LEFT: " + std::to_string(moves) + " (" +
                     percent(steering.movesProgress) +
                     ")\nIS PLAYER AHEAD: " + yesNo(steering.matchesProgress < steering.movesProgress) +
                     "\nRIG ACTIVE (" + refill.currentRigPercent + "%): " + yesNo(level > 0) +
                     (level ? " [" + std::to_string(level) + "]" : "");
  if (moves == 0)
    text += "\nWIN IN 5 MOVES : " + yesNo(steering.movesProgressFuu >= steering.matchesProgressFuu) + " [" +
            std::to_string(toInt32(steering.matchesLeftFuu)) + "]";
  _progress->text(text);
}

}  // namespace game
