#include "view/game/elements/WaterBucket.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "events/GameEvent.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void WaterBucket::made() {
  Obstacle::made();
  Context::dispatcher()->on<&WaterBucket::onTryingMatch>(GameEvent::TRYING_MATCH, *this);
}

void WaterBucket::type(Kind value) {
  typeOnly(value);
  auto parts = showParts();
  Point center = slotCenter({1, 2});
  parts->x = parts->pivotX = center.x;
  parts->y = parts->pivotY = center.y;
  _trunk = parts->add(make<Image>(BoardUtils::instance->getCTexture("gems/wbucket")));
  for (auto& berry : _berries) {
    berry = parts->add(make<Image>(BoardUtils::instance->getCTexture("gems/blueberry")));
    berry->pivotX = berry->width() / 2, berry->pivotY = berry->height() / 2;
  }
  placeBerries();
}

void WaterBucket::placeBerries() {
  for (size_t i = 0; i < _berries.size(); ++i) {
    machine().tweens.killAll(*_berries[i]);
    _berries[i]->visible(false);
    _berries[i]->scaleX = _berries[i]->scaleY = 0;
    core::LayoutManager::apply(*_berries[i], "WaterBucket.spit" + std::to_string(i));
  }
}

int WaterBucket::hits() const { return container() ? container()->level().wbucketHits : 3; }

bool WaterBucket::fill() {
  if (std::exchange(_filledInAttempt, true)) return false;
  if (_counter >= hits()) _filled = true;
  counter(std::min(_counter, hits()) + 1);
  return _filled;
}

void WaterBucket::forceFill() {
  _filled = true;
  counter(hits());
}

void WaterBucket::counter(int value) {
  if (std::exchange(_counter, value) == value) return;
  playSound("treeHit");
  _moving = std::make_shared<Sequence>(machine().tweens, *this,
                                       SequenceOptions{.done = {*this, [this] { updateView(); }}});
  for (double skew : {-0.1, 0.1, 0.0}) _moving->then(*gem, 0.1, {{&gem->skewX, skew}});
  _moving->play();
}

void WaterBucket::updateView() {
  static constexpr double SCALES[] = {0.2, 0.3, 0.4, 0.5};
  auto color = std::make_shared<ColourFilter>();
  if (_counter == 1) color->brightness(-0.1);
  if (_counter == 2) color->hue(-0.3111);
  if (_counter == 3) color->hue(-0.5611);
  if (_counter == 4) color->hue(-0.6944);
  _trunk->filter = color;
  double scale = SCALES[std::min(size_t(_counter), std::size(SCALES) - 1)];
  for (auto& berry : _berries) {
    berry->visible(true);
    machine().tweens.to(*berry, 0.3, {{&berry->scaleX, scale}, {&berry->scaleY, scale}});
  }
}

void WaterBucket::spitOn(const std::vector<GemPtr>& candidates) {
  playSound("treeSpit");
  if (_moving) _moving->stop();
  placeBerries();
  gem->skewX = 0;
  _moving = std::make_shared<Sequence>(machine().tweens, *this,
                                       SequenceOptions{.done = {*this, [this] { reset(); }}});
  for (double stretch : {1.1, 0.9, 1.0}) _moving->then(*gem, 0.2, {{&gem->scaleY, stretch}});
  _moving->play();

  for (const GemPtr& berry : candidates) throwItem("gems/blueberry", berry, slotCenter({1, 2}));
}

void WaterBucket::reset() {
  _filled = false;
  _counter = 0;
  _trunk->filter = nullptr;
}

}  // namespace game
