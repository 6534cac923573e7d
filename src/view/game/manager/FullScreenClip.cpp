#include "view/game/manager/FullScreenClip.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/PopUpManager.h"

using namespace platform;

namespace game {

std::shared_ptr<FullScreenClip> FullScreenClip::play(const std::string& name, int brightTop) {
  auto clip = Context::assetsManager().getClip(name);
  return clip ? make<FullScreenClip>(clip, brightTop) : nullptr;
}

// It is drawn for the page's stage and centred on others, in their units.
void FullScreenClip::made() {
  Owner::made();
  const Stage& stage = Context::stage();
  const Viewport& view = stage.viewport;
  clip->scaleX = view.width / stage.stageWidth;
  clip->scaleY = view.height / stage.stageHeight;
  clip->x = view.x + (view.width - SetupMap::STAGE_WIDTH_WEB * clip->scaleX) / 2;
  clip->y = view.y + (view.height - SetupMap::STAGE_HEIGHT_WEB * clip->scaleY) / 2;
  clip->playOnce();
  if (_brightTop)
    Context::popUpManager().addBackgroundScreenT(0, _brightTop);
  else
    Context::popUpManager().addBackgroundScreen();
  Context::nativeStage().add(clip);
}

void FullScreenClip::onDispose() {
  clip->dispose();
  if (_brightTop)
    Context::popUpManager().removeBackgroundScreenT();
  else
    Context::popUpManager().removeBackgroundScreen();
  Owner::onDispose();
}

}  // namespace game
