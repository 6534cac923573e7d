#pragma once

#include "view/game/manager/FullScreenClip.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// Decides on each stable board whether the level is over, and turns the moves that are left into a finale:
// a few at a time become special pieces, which go off before the next ones come.
class EndingSystem : public BoardSystem {
 public:
  inline static EndingSystem* inst = nullptr;
  explicit EndingSystem(Board& board) : BoardSystem(board) {}

  // True: the level's end, or the panel that offers more moves, has taken over. False also when the goals are
  // just met: the finale comes a little later.
  bool checkGameEnding();
  void convertMovesToStripes();
  void explodeBombsAtEnding();

  bool endingInitiated = false;            // the goals are met, the finale runs
  bool finalAnimalBombsInitiated = false;  // the goals are met, animals still throw

 protected:
  void made() override;
  void onDispose() override;

 private:
  void beginEnding();
  void continueEnding();
  void checkLater(double seconds);
  void showGrandFinale();
  void endGrandFinale();
  bool explodeAimGems();
  int blowMovesBombs();

  void sendMove(const GemPtr& gem, double delay, bool isLast);
  void transform(const GemPtr& gem);
  void explodeLater();
  void explodeNext();

  std::shared_ptr<FullScreenClip> _grandFinale;  // while it runs
  std::shared_ptr<platform::Tween> _nextCheck, _nextBlow;
  std::vector<GemPtr> _bombs;  // still to go off, the last one first
};

}  // namespace game
