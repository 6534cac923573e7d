#pragma once

#include "events/GameEvent.h"
#include "events/ScoreEvent.h"
#include "platform/display/Container.h"

namespace game {

class Board;
class BoardBottomLayer;
class BoardTopLayer;
class Frame;
class JellyLayer;
class LevelIntro;

// The board and all that lies under and over it, made anew for each level.
class Game : public platform::Container {
 public:
  void playIntro(platform::Call<> callback);  // brings the board onto the screen

  // Null between levels.
  const std::shared_ptr<Board>& board() const { return _board; }
  const std::shared_ptr<platform::Container>& container() const { return _container; }
  const std::shared_ptr<BoardBottomLayer>& bottomLayer() const { return _bottomLayer; }
  const std::shared_ptr<BoardTopLayer>& topLayer() const { return _topLayer; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onStartGame();
  void onEndGame();
  void onPauseGame(const GameEvent& event);
  void onResumeGame();
  void onResize();
  void placeBoard();
  void removeBoard();

  // Points that rise from where they were won.
  void onScoreUpdate(const ScoreEvent& event);
  void onTScoreShow(const ScoreEvent& event);
  struct ScoreLook {
    bool isLarge = false;
    std::optional<uint32_t> colour;  // else the style's own
    double rise = 30, riseTime = 0.6;
  };
  bool makesRoom(const ScoreEvent& event);
  void showScore(const ScoreEvent& event, const ScoreLook& look);

  std::shared_ptr<platform::Container> _container;
  std::shared_ptr<LevelIntro> _intro;
  std::shared_ptr<Frame> _frame;
  std::shared_ptr<Board> _board;
  std::shared_ptr<BoardBottomLayer> _bottomLayer;
  std::shared_ptr<JellyLayer> _jellyLayer;
  std::shared_ptr<BoardTopLayer> _topLayer;
};

}  // namespace game
