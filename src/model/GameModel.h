#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "events/ScoreEvent.h"
#include "model/vos/TaskVO.h"
#include "platform/base/Geometry.h"

namespace core {
struct ScreenEvent;
}

namespace game {

class Gem;
class LevelVO;
struct HelperEvent;
struct LevelResult;

// The level that is being played: moves, points, goals. Lives for the whole run.
class GameModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using TaskPtr = std::shared_ptr<TaskVO>;

  static constexpr std::string_view TASKS_MODE = "tasks", BOSS_MODE = "boss";
  // How an attempt ends.
  static constexpr std::string_view END_SUCCESS = "endSuccess", END_FAIL = "endFail",
                                    END_MOVESOUT = "endMovesOut", END_BLOW = "endBlow", END_EXIT = "endExit";

  // Tables of the game data: points by reason, and those of tournament games by goal.
  inline static Value SCORING, TSCORING;

  void startGame(int levelNo, const std::vector<std::string>& boosters = {});
  void pauseGame(bool lockBoard = true);
  void resumeGame();
  void endGame(std::string_view ending);
  void performGameEnding();  // the moves have run out: won, or a last offer
  void debugWin();
  bool checkFuuu() const;  // nearly won

  bool isWon() const { return checkTaskDone(false); }      // all goals are met
  bool checkTaskDone(bool includeScoreTask = true) const;  // and the score gives a star
  bool taskStillActual(int color) const;
  bool otherTaskStillActual(std::string_view taskType) const;
  bool hasLockedTasks() const;       // items still fly to their goals
  void updateTasksFlyingStatus();    // at the end of a move: nothing flies any more
  TaskPtr getTask(int index) const;  // null when there is none
  const std::vector<TaskPtr>& tasks() const { return _tasks; }
  const std::vector<TaskPtr>& actualTasks() const { return _tasks; }  // each tells whether it is done
  std::vector<TaskPtr> getActiveTask() const;                         // those that aren't met yet
  void itemTaken(const TaskUpdate& update);                           // it flies to the goals bar
  void itemLanded(const TaskUpdate& update);                          // it has arrived there, and counts
  void removeActualBoss(const Gem& gem);
  bool isAllLevelsPassed() const;

  bool started() const { return _started; }
  const std::string& mode() const { return _mode; }
  int score() const { return _score; }
  int movesLeft() const { return _movesLeft; }
  void movesLeft(int moves);
  int additionalMoves() const { return _additionalMoves; }  // help after repeated failures
  int bossesLeft() const { return _bossesLeft; }
  bool canUseWand() const { return _canUseWand; }
  void canUseWand(bool can);
  bool canUseDetonateAnimals() const { return _canUseDetonateAnimals; }
  void canUseDetonateAnimals(bool can);

  bool playing = false;      // the board takes play
  bool boardMoves = false;   // or is about to; the board sets this on each frame
  int extraMoves = 0;        // won during play
  int extraMovesHelper = 0;  // those of them that came from the "extraMoves" booster
  int cyclesCnt = 1;         // matches since the move began, from 1
  int gemsDestroyedThisMove = 0;
  // Pieces of one colour arrive at their goal one after the other: how much later the last one did, and its
  // colour.
  double flyingDelay = 0;
  int prevTaskTarget = 0;
  std::vector<int> gemsDestroyedMessages;  // praise that was given in this move: six marks, -1 = not yet
  int badlyHurtBosses = 0;
  std::vector<std::shared_ptr<Gem>> bossesOnLevel;
  std::vector<int> colorsOfTasks;                 // colours that a goal collects
  std::map<std::string, TaskPtr> coloredTasks;    // "collectItems" and the colour, or "collectAllItems"
  std::map<std::string, TaskPtr> otherTasks;      // by type
  std::vector<std::string> helpersUsed;           // boosters, in this attempt
  std::string activeHelper;                       // the booster that waits for its target; empty for none
  std::vector<std::shared_ptr<Gem>> boostedGems;  // that a booster of the start panel stands on
  platform::Point boardPos;                       // on the stage
  double boardScale = 1;
  int gameSessionsCounter = 0;  // attempts since the program started
  int currAttemptsNum = 0;
  static bool keepsStep();  // of an endless set: it was won, and is still to be booked
  // Leads to the map, which tells of a win: the program ended before it could.
  std::optional<platform::Later> untoldWin;

 protected:
  void made() override;

 private:
  void noteFirstAttempt(int levelNo);
  int getMovesForLoser(const LevelVO& level) const;
  void createTasks(const LevelVO& level);
  void sendAttemptStats(const LevelVO& level);
  static void tellTracker(const std::string& event);  // which advert brought the player
  void onScoreUpdate(const ScoreEvent& event, const platform::Signal& signal);
  void onTScoreUpdate(const ScoreEvent& event);
  void onHelper(const HelperEvent& event);
  void addScore(const ScoreEvent& event, std::string_view reason);
  double multiplier() const;
  void onTasksUpdate(const ScoreEvent& event, std::string_view reason);
  void collectUnseen(const TaskUpdate& update);
  bool reachesStar(int star) const;

  // The level's end (GameModelEnd.cpp).
  void keepWin();      // stores the result, once the level is won
  void bookKeptWin();  // at the next start, if the stored result is still there
  LevelResult makeResult(std::string_view ending) const;
  void book(const LevelResult& result);
  int computeStars() const;
  void sendEndStats(const LevelResult& result);
  void endGameFinalizing(const LevelResult& result);
  static core::ScreenEvent returnToMap(const LevelResult& result);

  bool _started = false;
  std::string _mode;
  int _score = 0, _movesLeft = 0, _additionalMoves = 0, _bossesLeft = 0;
  bool _canUseWand = true, _canUseDetonateAnimals = false;
  std::vector<TaskPtr> _tasks;
};

}  // namespace game
