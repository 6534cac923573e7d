/*
 * Plays one scene of the intro clip on the native stage and calls back when it is over. A timer
 * and the character's own end both lead to complete; the first one disposes this object, so the
 * other finds it disposed and the callback runs once.
 */
#include "view/game/LevelIntroAnim.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void LevelIntroAnim::made() {
  Owner::made();
  _clip = Context::assetsManager().getClip("LevelIntro");
  // Without the clip the callback comes at once, still inside made.
  if (!_clip) return complete();
  // Ends the scene even if the clip has no character to report it.
  machine().tweens.afterFrames(_totalFrames + 1, {*this, [this] { complete(); }});
  _clip->stop(_introNo);  // one scene a frame
  if (auto character = std::dynamic_pointer_cast<TimelineClip>(_clip->child("character"))) {
    character->on(TimelineClip::COMPLETE, {*this, [this] { complete(); }});
    character->playOnce();
  }
  Context::nativeStage().add(_clip);
  Context::dispatcher()->on<&LevelIntroAnim::place>(core::ScreenEvent::RESIZE, *this);
  place();
}

// It is drawn for the page's stage; on a phone it stands at the lower edge.
void LevelIntroAnim::place() {
  const Stage& stage = Context::stage();
  const Viewport& view = stage.viewport;
  _clip->scaleX = view.width / stage.stageWidth;
  _clip->scaleY = view.height / stage.stageHeight;
  _clip->x = view.x;
  // At scale 1.5, a stage 200 higher than the page's moves the clip down by 300.
  _clip->y = view.y + (stage.stageHeight - SetupMap::STAGE_HEIGHT_WEB) * _clip->scaleY;
}

void LevelIntroAnim::complete() {
  if (disposed()) return;
  dispose();
  _callback();
}

void LevelIntroAnim::onDispose() {
  // Null when there was no clip to show.
  if (_clip) _clip->dispose();
  Owner::onDispose();
}

}  // namespace game
