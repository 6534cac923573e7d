#include "view/game/elements/Obstacle.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/DisplayUtil.h"
#include "view/game/Board.h"
#include "view/game/BoardConfig.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void Obstacle::playSound(const char* id) { Context::soundsManager().playSound(id); }

double Obstacle::phoneScale(double phone, double web) { return Context::isMobile() ? phone : web; }

Point Obstacle::slotCenter(Point slots) {
  return {GEM_SLOT_SIZE.x * slots.x / 2, GEM_SLOT_SIZE.y * slots.y / 2};
}

std::shared_ptr<MovieClip> Obstacle::burst(std::string_view frames, double framesPerSecond, double scale,
                                           Point offset, int levels, const Call<>& onPlayed) {
  auto burst = add(clip(frames, framesPerSecond, scale, offset));
  Container* to = this;
  while (levels-- > 0 && to->parent()) to = to->parent();
  Matrix place = burst->matrixTo(to);
  to->add(burst);
  burst->matrix(place);
  core::DisplayUtil::playAndDispose(*burst, onPlayed);
  return burst;
}

bool Obstacle::showSkeleton(std::string_view name, const std::string& atlas, Point offset) {
  auto armature = Context::animationsManager().createArmature(name, atlas);
  if (!armature) return false;
  destroyGem();
  gemArmature = armature;
  gem = add(armature->display());
  gem->scaleX = gem->scaleY = gemScale;
  centerInSlot(*gem, offset);
  return true;
}

std::shared_ptr<Container> Obstacle::showParts() {
  destroyGem();
  auto parts = add(make<Container>());
  Point center = slotCenter();
  parts->x = parts->pivotX = center.x;
  parts->y = parts->pivotY = center.y;
  gem = parts;
  return parts;
}

void Obstacle::hidePicture() {
  if (gem) gem->visible(false);
}

void Obstacle::stopPicture() {
  if (auto* clip = dynamic_cast<MovieClip*>(gem.get())) clip->stop();
}

bool Obstacle::beginRemoval() {
  if (_removed) return false;
  _removed = true;
  if (boardPlays()) return true;
  dispose();
  return false;
}

void Obstacle::disposeAfter(double seconds) {
  machine().tweens.after(seconds, {*this, [this] { dispose(); }});
}

void Obstacle::disposeLater() { delayedDispose(slowingAD > 0 ? slowingAD : 1); }

void Obstacle::breakUp() {
  if (_removed) return;
  _removed = true;
  disposeLater();
  if (!boardPlays()) return;
  playSound("crate");
  if (auto* clip = dynamic_cast<MovieClip*>(gem.get())) core::DisplayUtil::playAndDispose(*clip);
}

void Obstacle::breakOpen(std::string_view frames) {
  if (!beginRemoval()) return;
  hidePicture();
  burst(frames, 18)->scaleX *= -1;  // drawn the other way round
  disposeAfter(BoardConfig::GEM_DESTROY_DELAY);
}

void Obstacle::throwItem(std::string_view texture, const GemPtr& target, Point from) {
  constexpr double wait = 0.1, leg = (THROW_TIME - wait) / 2;
  Board& board = *container();
  Point start = Point{x, y} + from, end = Point{target->x, target->y} + slotCenter();
  Point middle = (start + end) * 0.5;
  target->visible(false);
  target->pawned = true;
  board.state.actionStarted();
  board.startEngine();  // the mallet may have struck on a stable board; what lands there may make a line
  auto item = board.add(make<Image>(BoardUtils::instance->getCTexture(texture)));
  item->pivotX = item->width() / 2, item->pivotY = item->height() / 2;
  item->x = start.x, item->y = start.y;
  item->touchable = false;
  item->visible(false);
  Image* flying = item.get();
  auto landed = [&board, flying, target] {
    target->visible(true);
    target->pawned = false;
    board.state.actionEnded();
    flying->dispose();
  };
  machine().tweens.to(*item, leg,
                      {{&item->x, middle.x},
                       {&item->y, middle.y},
                       {&item->scaleX, 1.5},
                       {&item->scaleY, 1.5},
                       {&item->rotation, 5}},
                      {.delay = wait, .start = {*item, [flying] { flying->visible(true); }}});
  machine().tweens.to(
      *item, leg,
      {{&item->x, end.x}, {&item->y, end.y}, {&item->scaleX, 1}, {&item->scaleY, 1}, {&item->rotation, 10}},
      {.delay = wait + leg, .done = {*item, landed}});
}

}  // namespace game
