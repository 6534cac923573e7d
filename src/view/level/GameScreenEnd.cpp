#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "view/game/manager/FullScreenClip.h"
#include "view/level/GameScreen.h"
#include "view/level/OutOfMovesAlert.h"

using namespace platform;

namespace game {
namespace {

constexpr double animationTime = 2.5, duelAnimationTime = 4;

}  // namespace

// The clip stays for a fixed time, however long it is.
void GameScreen::showLevelEnd(const GameEvent& event) {
  bool won = event.endType == GameModel::END_SUCCESS, left = event.endType == GameModel::END_EXIT;
  bool duel = Context::tourneySystem().playingNowTGame;
  auto funnel = [first = Context::userModel().currentLevel == 1](const char* step) {
    if (first) Context::callsMap().funnel(step);
  };
  Context::popUpManager().removeAllPanelsByClass(core::PanelClass::of<OutOfMovesAlert>());
  if (duel && !left)
    Context::dispatcher()->send(GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION, {.endType = event.endType});
  funnel("levelAnimPrepare");
  const Node* opponent = find("tasksBotBgT");  // both sides stay bright
  std::shared_ptr<FullScreenClip> clip;
  if (!left)
    clip = duel ? FullScreenClip::play(won ? "LevelWon" : "LevelLose",
                                       opponent ? int(opponent->bounds(this).bottom()) : 0)
                : FullScreenClip::play(won ? "LevelComplete" : "LevelFailed");
  if (!clip) return event.done();
  funnel("levelAnimStart");
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  Context::soundsManager().playSound(won ? "levelComplete" : "levelFailed");
  machine().tweens.after(duel ? duelAnimationTime : animationTime, {*this, [clip, funnel, done = event.done] {
                                                                      funnel("levelAnimEnd");
                                                                      clip->dispose();
                                                                      done();
                                                                    }});
}

}  // namespace game
