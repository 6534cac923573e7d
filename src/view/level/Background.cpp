#include "view/level/Background.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/AlignUtil.h"

using namespace platform;
using core::AlignUtil;

namespace game {

int Background::getBackgroundForLevel(int levelNo) {
  for (const Value& row : BACKGROUNDS.items())
    if (levelNo <= row[0].whole()) return row[1].whole(1);
  return 1;
}

void Background::made() {
  Container::made();
  touchable = false;
  _background = add(make<Image>());
  Context::dispatcher()->on<&Background::onStartGame>(GameEvent::START_GAME, *this);
  if (Context::isMobile()) Context::dispatcher()->on<&Background::place>(core::ScreenEvent::RESIZE, *this);
}

void Background::onStartGame(const GameEvent& event) {
  _background->region(Context::assetsManager().getTexture(textureName(event.level)));
  place();
}

// As large as it is drawn, unless the stage is larger.
void Background::place() {
  Rect stage = AlignUtil::stageRect();
  AlignUtil::fit(stage, *_background, false, 1, true);
  if (_background->scaleX < 1) AlignUtil::scale(*_background, 1);
  AlignUtil::centerMiddle(stage, *_background);
}

}  // namespace game
