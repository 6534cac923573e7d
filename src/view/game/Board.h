#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "events/BoardEvent.h"
#include "events/HelperEvent.h"
#include "model/vos/LevelVO.h"
#include "platform/display/Stage.h"
#include "util/Grid.h"
#include "view/game/BoardStateVO.h"

namespace game {

class AnimalCharges;
class BoardEffects;
class BoardUtils;
class Bull;
class DestroySystem;
class DropSystem;
class EndingSystem;
class HelpersSystem;
class HintSystem;
class InputSystem;
class MatchingSystem;
class ObstaclesSystem;
class PredictionSystem;
class RefillSystem;

// The pieces of one level, and the systems that move them. While anything can change, its engine runs on each
// frame: falls and refills always, matches every 15th time. When nothing moves any more, the obstacles have
// their turn; when all is quiet again, the board is stable and waits for the player.
class Board : public platform::Container {
 public:
  static constexpr int ENGINE_TICK_LIMIT = 15;  // frames between two looks for matches

  Board(std::shared_ptr<LevelVO> levelVO, platform::Container& parentContainer);
  ~Board() override;
  void finalizeCTOR();  // listens, and deals the pieces

  const LevelVO& level() const { return *levelVO; }
  const std::shared_ptr<LevelVO> levelVO;
  const Grid<SlotVO>& levelData;
  Grid<GemPtr> gemsMatrix;      // what stands where; a large piece stands in each of its slots
  Grid<GemPtr> reservedMatrix;  // pieces on their way, at the slots that wait for them
  BoardStateVO state;
  bool playing = false;  // the level has begun: until then pieces are only dealt

  std::shared_ptr<BoardUtils> boardUtils;
  std::shared_ptr<BoardEffects> boardEffects;
  std::shared_ptr<PredictionSystem> predictionSystem;
  std::shared_ptr<DropSystem> dropSystem;
  std::shared_ptr<RefillSystem> refillSystem;
  std::shared_ptr<MatchingSystem> matchingSystem;
  std::shared_ptr<DestroySystem> destroySystem;
  std::shared_ptr<InputSystem> inputSystem;
  std::shared_ptr<ObstaclesSystem> obstaclesSystem;
  std::shared_ptr<HelpersSystem> helpersSystem;
  std::shared_ptr<HintSystem> hintSystem;
  std::shared_ptr<EndingSystem> endingSystem;
  std::shared_ptr<AnimalCharges> animalCharges;

  void startEngine();
  void stopEngine();
  bool engineRunning() const { return _engineRunning; }
  double pace() const;  // how fast pieces go and fall: 1 while the player has his moves
  void launchBulls();
  const std::vector<std::shared_ptr<Bull>>& bulls() const { return _bulls; }

  // A new piece takes the old one's slot. The old piece sends no events, and is `seen` for some seconds more.
  void replace(Gem& old, const GemPtr& by, double seen = 0);

  // Pieces call these: `gem` falls from now on; a piece wants to wake at that time of the frame clock.
  void letFall(const GemPtr& gem);
  void wakeAt(double time) { _wakeAt = std::min(_wakeAt, time); }

  // The kinds of pieces that the level has: systems skip all others.
  bool hasBoss = false, hasColorBaskets = false, hasToadstools = false, hasWBuckets = false, hasBulls = false,
       hasSpitters = false, hasMoles = false, hasTortoiseNests = false, hasStones = false,
       hasBlockers = false, hasMinions = false, hasVirus = false, hasVDoll = false, hasMovesBombs = false,
       hasTortoises = false, hasCages = false, hasCagesD = false, hasMushrooms = false, hasPigs = false;
  bool hasBottomObjects = false;  // spinners
  bool hasTopObjects = false;     // ropes
  bool hasSnowballs() const { return levelVO->snowBallDropNumber > 0; }
  bool moveDestroyedVirus = false;  // or a boss or a doll: viruses don't spread then

  Node* hitTest(platform::Point local) override;  // the board itself, anywhere in its box

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Bulls = std::vector<std::shared_ptr<Bull>>;

  void createBoard();
  void clearGemsMatrix();
  void wakeGems();

  void onEngineTick(const platform::FrameEvent& frame);
  void moveTick(double seconds);
  bool quiet() const;

  void onBoardStable();
  bool checkEndingAndReshuffle();
  void clearObstaclesStates();

  void startBoard();
  void onActivateHelper(const HelperEvent& event);
  void checkShuffleCase();
  void removeAllZeroMBombs();
  void highlightGems(const Cells& cells) { select(cells, true); }
  void dehighlightGems(const Cells& cells) { select(cells, false); }
  void select(const Cells& cells, bool on);
  void prepareBulls();
  void addPushedBulls(int row, int column);
  void launch(Bull& bull);

  platform::Container& _parentContainer;
  bool _engineRunning = false;
  bool _isFinalExplosionsBegin = false;  // the moves that were left go off
  int _tickCounter = 0;
  std::vector<GemPtr> _falling;
  double _wakeAt = 0;
  Bulls _bulls;  // ready to charge after this swap
};

}  // namespace game
