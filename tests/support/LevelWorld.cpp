#include "tests/support/LevelWorld.h"

#include <stdexcept>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "events/OpenAlertEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "view/game/AnimalCharges.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"

using namespace game;

// The player buys no further moves: a level without moves is lost.
LevelWorld::LevelWorld() {
  Context::dispatcher()->on(OpenAlertEvent::OUT_OF_MOVES_ALERT, {root(), [this] { _outOfMoves = true; }});
  Context::dispatcher()->on(GameEvent::END_GAME,
                            {root(), [this](const GameEvent& end) { _ending = end.endType; }});
}

bool LevelWorld::takesSwaps() {
  const InputSystem& input = *board().inputSystem;
  return !board().engineRunning() && !input.locked && !input.disabled && !board().animalCharges->throwing();
}

void LevelWorld::hurry(LevelPlayer& player, int turn) {
  frames(12);  // the first swap lands
  auto moves = [this] {
    return board().boardUtils->hasGemsToRemoveOrExploding() || colors().find('.') != std::string::npos;
  };
  while (board().engineRunning() && moves()) frames(1);
  static constexpr std::string_view boosters[] = {
      "", HelpersModel::SMASH, HelpersModel::DETONATE_ANIMALS, "", HelpersModel::SWITCH, HelpersModel::DRAGON};
  HelpersModel& helpers = Context::helpersModel();
  std::string booster(boosters[size_t(turn) % std::size(boosters)]);
  helpers.addLocalHelper(booster, 1);
  helpers.useHelper(booster);
  auto swaps = LevelPlayer::swaps(board());
  if (swaps.empty()) return;
  auto [from, to] = player.choose(board(), swaps);
  swap(from, to);  // or its first piece is the booster's target
}

LevelWorld::Result LevelWorld::playToEnd(int level, LevelPlayer player) {
  UserModel& user = Context::userModel();
  user.loadUserData({});
  for (const auto& [earlier, data] : Context::levelsModel().levels())
    if (earlier < level) user.user()->levelStars[earlier - 1] = 1;
  play(level);
  return playToEnd(std::move(player));
}

LevelWorld::Result LevelWorld::playToEnd(LevelPlayer player) {
  Result result;
  GameModel& model = Context::gameModel();
  const UserModel& user = Context::userModel();
  _outOfMoves = false;
  for (int waited = 0; model.started(); ++waited) {
    constexpr int atMost = 600;
    if (isHasty && takesSwaps()) seconds(0.5);  // an early swap that is refused goes back
    auto swaps = takesSwaps() ? LevelPlayer::swaps(board()) : std::vector<LevelPlayer::Swap>();
    if (_outOfMoves) {
      model.endGame(GameModel::END_MOVESOUT);
    } else if (!swaps.empty()) {
      waited = 0;
      onTurn();
      auto [from, to] = player.choose(board(), swaps);
      swap(from, to);
      if (isHasty) hurry(player, result.moves);
      settle();
      ++result.moves;
    } else if (waited < atMost) {  // the finale, a shuffle, or an animal throws
      seconds(0.5);
    } else {
      settle();
      if (takesSwaps() && LevelPlayer::swaps(board()).empty())  // the last shuffle may have brought one
        throw std::runtime_error("no swap is possible, and no shuffle comes: " + colors());
      result.gaveUp = true;
      model.endGame(GameModel::END_EXIT);
    }
  }
  frames(2);  // the end is told, and the board goes
  result.score = model.score();
  result.stars = user.getLevelStars(user.currentLevel);
  result.won = _ending == GameModel::END_SUCCESS;
  result.left = CallsMap::movesLeftAtEnding;
  return result;
}
