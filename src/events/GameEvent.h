#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"

namespace game {

class PlayerActionVO;

// The flow of a level, on the root dispatcher.
struct GameEvent {
  using Type = platform::EventType<GameEvent>;
  static constexpr Type PREPARE_TO_START_GAME{"prepareToStartGame"};
  static constexpr Type START_GAME{"startGame"};         // level, boosters: build the board
  static constexpr Type GAME_STARTED{"gameStarted"};     // the player may play
  static constexpr Type PAUSE_GAME{"pauseGame"};         // level, lockBoard
  static constexpr Type RESUME_GAME{"resumeGame"};       // level
  static constexpr Type SHOW_LEVEL_END{"showLevelEnd"};  // endType; `done`: the level may go
  static constexpr Type END_GAME{"endGame"};             // endType, score, stars
  static constexpr Type MOVES_LEFT_CHANGE{"movesLeftChange"};
  static constexpr Type MOVES_TAKEN{"GameEvent::movesTaken"};  // by a burning fuse
  static constexpr Type WAND_AVAILABILITY_CHANGE{"wandAvailabilityChange"};
  static constexpr Type DA_AVAILABILITY_CHANGE{"daAvailabilityChange"};
  static constexpr Type FINAL_EXPLOSTION_BEGIN{"finalExplosionBegin"};
  static constexpr Type FINAL_EXPLOSTION_END{"finalExplosionEnd"};
  static constexpr Type GRAND_FINALE_BEGIN{"grandFinaleBegin"};  // nobody sends it
  static constexpr Type MOVE_TICK{"moveTick"};                   // each frame while pieces may move
  static constexpr Type BOARD_STABLE{"GameEvent::boardStable"};
  static constexpr Type ROTATE_GEM_SPINNERS{"GameEvent:rotateGemSpinners"};
  static constexpr Type TRYING_MATCH{"GameEvent::tryingMatch"};
  static constexpr Type CHANGED_DROP_RATES{"GameEvent::changedDropRates"};
  static constexpr Type UPDATE_GAME_PROGRESS{"GameEvent::updateGameProgress"};
  static constexpr Type RIG_MODE_CHANGED{"GameEvent::rigModeChanged"};

  // What the bar above the board shows, and whether the player may turn it.
  static constexpr Type SHOW_BOOSTERS{"GameEvent::showBoosters"};
  static constexpr Type SHOW_TASKS{"GameEvent::showTasks"};
  static constexpr Type LOCK_TOP_BAR{"GameEvent::lockTopBar"};
  static constexpr Type UNLOCK_TOP_BAR{"GameEvent::unlockTopBar"};

  // Games against a recorded player.
  static constexpr Type RECORD_PLAYER_ACTION{"GameEvent::recordPlayerAction"};  // action
  static constexpr Type PLAYER_USED_BOOSTER{"GameEvent::playerUsedBooster"};
  static constexpr Type BOT_MAKE_ACTION{"GameEvent::botMakeAction"};              // action
  static constexpr Type BOT_MAKE_FAST_ACTION = BOT_MAKE_ACTION;                   // missed while away
  static constexpr Type BOT_FINISHES_PLAYING{"GameEvent::botFinishesPlaying"};    // finishedAllTasks
  static constexpr Type TOURNAMENT_TIMER_TICK{"GameEvent::tournamentTimerTick"};  // isBot, seconds: left
  static constexpr Type TOURNAMENT_TIMER_ENDS{"GameEvent::tournamentTimerEnds"};  // isBot
  static constexpr Type END_TOURNAMENT_GAME_SESSION{"GameEvent::endTournamentGameSession"};  // endType
  static constexpr Type T_USERS_CHANGE{"GameEvent::tUsersChange"};  // the tournament's players are known
  static constexpr Type ALL_TUSERS_READY{"GameEvent::allTUsersReady"};
  static constexpr Type BEGIN_T_UI_LEVEL_END_ANIMATION{"GameEvent:beginTUILevelEndAnimation"};  // endType
  static constexpr Type BEGIN_T_UI_GRAYOUT_BOT{"GameEvent::beginTUIGrayoutBot"};

  // The loop of generated sets.
  static constexpr Type END_GAME_LOOP{"endGameLoop"};  // the player claims a gift
  static constexpr Type END_GAME_LOOP_TIME_UPDATE{"endGameLoopTimeUpdate"};
  static constexpr Type END_GAME_LOOP_LEVEL_UPDATE{"endGameLoopLevelUpdate"};

  // Nobody sends these.
  static constexpr Type EXTRA_TIME_GEM{"extraTimeGem"};  // extraTime, pos, color
  static constexpr Type CHECK_ENDING_AND_RESHUFFLE{"checkEndingAndReshuffle"};
  static constexpr Type RESET_DROP_RATES{"GameEvent::resetDropRates"};  // newRate

  int level = 0;
  std::vector<std::string> boosters;  // names of the boosters chosen for the level
  bool lockBoard = false;
  std::string endType;
  platform::Call<> done;
  int score = 0, stars = 0;
  bool movesLeftIncrease = false;
  std::shared_ptr<PlayerActionVO> action;
  bool finishedAllTasks = false;
  bool isBot = false;  // the timer is the recorded player's
  int seconds = 0;
  int coins = 0, extraTime = 0, newRate = 0, color = 0;
  std::optional<platform::Point> pos;
  std::string taskType;
};

}  // namespace game
