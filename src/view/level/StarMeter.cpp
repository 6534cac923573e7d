#include "view/level/StarMeter.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/SoundsManager.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/PEUtil.h"
#include "view/level/StarMeterToolTip.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void StarMeter::made() {
  Container::made();
  _level = Context::userModel().currentLevel;
  createMeter();
  Parts parts(*this, "StarsBar");
  for (size_t i = 0; i < stars.size(); ++i)
    stars[i].holder = parts.picture("starph" + std::to_string(i + 1), "bars/starsbarStarPlaceholder");
  for (size_t i = 0; i < stars.size(); ++i) {
    auto& bright = stars[i].bright = parts.picture("brightStar" + std::to_string(i + 1), "brightStar");
    bright->pivotX = bright->region().width / 2, bright->pivotY = bright->region().height / 2;
    bright->visible(false);
  }
  Context::dispatcher()->on<&StarMeter::onScoreUpdate>(ScoreEvent::SCORE_UPDATE, *this);
}

void StarMeter::onScoreUpdate() {
  int score = Context::gameModel().score();
  fill(shareOf(score));
  while (_currentStars < 3 && score >= Context::levelsModel().getLevelThreshold(_currentStars + 1, _level))
    light(stars[size_t(_currentStars++)]);
}

double StarMeter::shareOf(double score) const {
  LevelsModel& levels = Context::levelsModel();
  double from = 0;
  for (int star = 1; star <= 3; ++star) {
    double to = levels.getLevelThreshold(star, _level);
    double begin = _marks[size_t(star - 1)], end = _marks[size_t(star)];
    if (score < to) return begin + (end - begin) * (score - from) / (to - from);
    from = to;
  }
  return 1;
}

void StarMeter::light(Star& star) {
  Image& bright = *star.bright;
  bright.visible(true);
  PEUtil::show(*this, SetupMap::starMeterPex, Context::assetsManager().getTexture("pStar"), 2,
               {bright.x, bright.y});
  machine().tweens.to(bright, 0.2, {{&bright.scaleX, 1.3}, {&bright.scaleY, 1.3}},
                      {.repeat = 1, .yoyo = true});
  Context::soundsManager().playSound("starAchieve");
}

void StarMeter::showTip(Point at) {
  if (!_toolTip) _toolTip = make<StarMeterToolTip>();
  add(_toolTip);
  _toolTip->update(Context::gameModel().score(), at);
}

void StarMeter::hideTip() {
  if (_toolTip) _toolTip->dispose();
  _toolTip = nullptr;
}

}  // namespace game
