// What a piece looks like: its picture, its movements, its glows.
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/utils/DisplayUtil.h"
#include "events/BoardEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"

using namespace platform;

namespace game {
namespace {

double between(double shortest, double longest) {
  return shortest + machine().random() * (longest - shortest);
}

// One after the other, a tenth of a second each: how the picture is stretched, and how far it is lifted.
struct Stretch {
  // The first two are factors of `gemScale`; the lift is in the units of the slot size and counts
  // upwards.
  double across, down, lift;
};
constexpr Stretch FALLS[] = {{0.83, 1.1, 0}}, LANDS[] = {{1.2, 0.85, 0}, {0.9, 1.1, 5}, {1, 1, 0}};

}  // namespace

// The picture.

void Gem::type(Kind value) {
  _type = value;
  if (_type == BLUEBERRY_TYPE) color = SlotVO::COLOR_BLUEBERRY;
  if (_type == SILVERC_TYPE) color = SlotVO::COLOR_SILVER_COIN;
  if (_type == GOLDC_TYPE) color = SlotVO::COLOR_GOLD_COIN;
  // Has to be read before `destroyGem`, which takes the old picture away; -1 when there is none
  // yet.
  int depth = gem ? indexOf(*gem) : -1;  // what lies over the old picture lies over the new one
  destroyGem();
  gem = createPicture();
  gem->scaleX = gem->scaleY = gemScale;
  centerInSlot(*gem, gemOffset);
  add(gem, depth);
  idle();
  addMovesCounter();
}

// Pieces that come in colours have a picture for each; without a colour they take the first.
std::shared_ptr<Node> Gem::createPicture() {
  std::string name = _type;
  if (_type == NORMAL_TYPE || _type == ROW_BOMB_TYPE || _type == COLUMN_BOMB_TYPE ||
      _type == WRAPPED_BOMB_TYPE || _type == "magicBall" || _type == "movesBomb") {
    // This writes the piece's own colour, so from here on it also counts as colour 1.
    if (color == 0) color = 1;
    name += std::to_string(color);
  }
  const BoardUtils::Look& look = BoardUtils::instance->getLook(name);
  if (look.animated) {
    gemArmature = Context::animationsManager().createArmature(name + "Anim", "anima");
    if (gemArmature->hasAnimation("idle")) gemArmature->standAtStart("idle");
    // On a phone a look that has a still image shows that instead, and the armature is kept aside
    // for `playIdle`. Otherwise the armature's display is the picture itself.
    if (!Context::isMobile() || !look.still) return gemArmature->display();
  } else if (!look.frames.empty()) {
    auto frames = make<MovieClip>(look.frames, gemFPS);
    frames->loop = false;
    frames->play();
    return frames;
  }
  return make<Image>(look.still);
}

void Gem::destroyGem() {
  if (gemArmature) std::exchange(gemArmature, nullptr)->dispose();
  if (gem) std::exchange(gem, nullptr)->dispose();
}

void Gem::centerInSlot(Node& node, Point offset) const {
  // The bounds are taken in the node's own coordinates, so its scale doesn't matter. With the
  // pivot in the middle, later scaling leaves the picture in place. A box from -10 with a width of
  // 60 gives a pivot of 20, and without an offset the node stands at 42, half a slot.
  Rect box = node.bounds(&node);
  node.pivotX = box.x + box.width / 2, node.pivotY = box.y + box.height / 2;
  node.x = GEM_SLOT_SIZE.x / 2 + offset.x, node.y = GEM_SLOT_SIZE.y / 2 + offset.y;
}

std::shared_ptr<MovieClip> Gem::clip(std::string_view frames, double framesPerSecond, double scale,
                                     Point offset) const {
  auto clip = make<MovieClip>(BoardUtils::instance->getCTextures(frames), framesPerSecond);
  clip->loop = false;
  clip->scaleX = clip->scaleY = scale;
  centerInSlot(*clip, offset);
  return clip;
}

// A new piece comes out from under the edge above its slot.
void Gem::draw(Painter& painter, const Matrix& matrix, double alpha) {
  Point size = GEM_SLOT_SIZE;
  // The upper edge is that of the piece's slot, seen from the piece. For row 0 and y = -84 it lies
  // at 84, so nothing inside the slot's own height shows; at y = -42 the lower half does. The
  // sides leave a slot's width free for whatever sticks out.
  if (_enters) Container::clip = Rect{-size.x, row * size.y - y, 3 * size.x, 3 * size.y};
  Container::draw(painter, matrix, alpha);
}

// Idle movements.

void Gem::idle() {
  // Covered by ice or a sack, and for coins, there are no idle movements. `stopIdle` sets the time
  // to NEVER, so the next call after that counts as a first one again.
  if (_state == ICED_STATE || _state == SACK_STATE || _type == SILVERC_TYPE || _type == GOLDC_TYPE)
    return stopIdle();
  // The first call only sets a time, anywhere from 0 to the longest delay, so that pieces made
  // together don't move together. Later calls play and then wait at least the shortest delay.
  // `idleDelay` must hold a value by now; {0, 0} sets no time at all.
  bool first = _idleAt == NEVER;
  if (!first) playIdle();
  auto [shortest, longest] = *idleDelay;
  if (longest > 0) idleAfter(between(first ? 0 : shortest, longest));
}

void Gem::idleAfter(double seconds) {
  _idleAt = machine().tweens.now() + seconds;
  if (_container) _container->wakeAt(_idleAt);
}

void Gem::playIdle() {
  if (auto frames = std::dynamic_pointer_cast<MovieClip>(gem)) {
    frames->frame(0);
    return frames->play();
  }
  if (!gemArmature) return;
  gemArmature->play("idle");
  auto display = gemArmature->display();
  // Nothing to swap if the figure is the picture itself. A hidden picture is either under a cover
  // or already replaced by the figure.
  if (display == gem || !gem->visible()) return;
  // The moving figure stands in for the still picture.
  centerInSlot(*display, gemOffset);
  add(display, indexOf(*gem));
  gem->visible(false);
  gemArmature->on<&Gem::onIdlePlayed>(Armature::COMPLETE, *this);
}

void Gem::onIdlePlayed() {
  gemArmature->display()->removeFromParent();
  gem->visible(true);
}

// The three times run independently of each other. New times for the cover and the ladybug are not
// reported to the board here; they show through `wakesAt`.
void Gem::wake(double now) {
  if (now >= _idleAt) idle();
  if (now >= _overlayAt && overlay) {
    overlay->frame(0);
    overlay->play();
    _overlayAt = now + between(10, 20);
  }
  if (now >= _downstateAt && _downstateImage) {
    _downstateImage->frame(0);
    _downstateImage->play();
    _downstateAt = now + between(10, 50);
  }
}

// Squeezed by a fall.

void Gem::dropping(bool on) {
  if (!gem || on == _dropping) return;
  _dropping = on;
  if (_squeeze) _squeeze->kill();
  const std::span<const Stretch> steps = on ? std::span<const Stretch>(FALLS) : LANDS;
  // Starts from the present scale, so a squeeze that is cut short goes on without a jump.
  const Stretch from{gem->scaleX / gemScale, gem->scaleY / gemScale, 0};
  auto update = [this, steps, from] {
    // `_squeezed` runs from 0 to the number of steps: its whole part is the step, the rest the
    // share of it. At 1.5 while landing, the picture is halfway from {1.2, 0.85, 0} to {0.9, 1.1,
    // 5}: 1.05 across, 0.975 down, lifted by 2.5. At the very end the whole part would be one too
    // many, hence the limit.
    size_t step = std::min(size_t(_squeezed), steps.size() - 1);
    const Stretch &a = step ? steps[step - 1] : from, &b = steps[step];
    double share = _squeezed - double(step);
    gem->scaleX = gemScale * (a.across + (b.across - a.across) * share);
    gem->scaleY = gemScale * (a.down + (b.down - a.down) * share);
    gem->y = GEM_SLOT_SIZE.y / 2 + gemOffset.y - (a.lift + (b.lift - a.lift) * share);
  };
  _squeezed = 0;
  _squeeze = machine().tweens.to(*this, 0.1 * double(steps.size()), {{&_squeezed, double(steps.size())}},
                                 {.ease = ease::linear, .update = {*this, update}});
}

// Light.

void Gem::shine(double brightness) {
  if (!gem) return;
  auto light = std::make_shared<ColourFilter>();
  light->brightness(brightness);
  gem->filter = light;
}

void Gem::selected(bool on) {
  if (_removed || on == _selected) return;
  // The hint is ended first. This light lies on the whole piece with its covers, while `shine`
  // lights only the picture.
  hinted(false);
  _selected = on;
  filter = nullptr;
  if (!on) return;
  auto light = std::make_shared<ColourFilter>();
  light->brightness(0.3);
  filter = light;
}

void Gem::hinted(bool on) {
  if (_removed || on == _hinted) return;
  _hinted = on;
  if (_hintPulse) std::exchange(_hintPulse, nullptr)->stop();
  gem->filter = nullptr;
  if (!on) return;
  Call<> glow(*this, [this] {
    // A hint may begin while the piece is selected; its pulse then runs on without being shown.
    if (!_selected) shine(_brightness);
  });
  _brightness = 0;
  _hintPulse =
      std::make_shared<Sequence>(machine().tweens, *this, SequenceOptions{.repeat = -1, .repeatDelay = 3});
  // Seven repeats make eight passes, four flashes in 2.4 seconds, and end dark; then come 3
  // seconds of rest.
  _hintPulse->then(machine().tweens.to(*this, 0.3, {{&_brightness, 0.2}},
                                       {.repeat = 7, .yoyo = true, .update = std::move(glow)}));
  _hintPulse->play();
}

void Gem::exploding(bool on) {
  // Switching it on twice doesn't restart the countdown. Any change ends both the pulse and the
  // countdown, so switching it off in time prevents the explosion.
  if (on == _exploding) return;
  _exploding = on;
  for (auto* tween : {&_explodingPulse, &_explosion})
    if (*tween) std::exchange(*tween, nullptr)->kill();
  if (gem) gem->filter = nullptr;
  if (!on) return;
  _brightness = 0;
  _explodingPulse =
      machine().tweens.to(*this, 0.2, {{&_brightness, 0.2}},
                          {.repeat = -1, .yoyo = true, .update = {*this, [this] { shine(_brightness); }}});
  _explosion =
      machine().tweens.after(BoardConfig::GEM_EXPLODING_DELAY, {*this, [this] { onExplosionTime(); }});
}

void Gem::onExplosionTime() {
  if (_removed) return;
  if (moving()) {
    // A moving piece isn't in its place yet, so it tries again every tenth of a second. The new
    // timer is kept in `_explosion`, where `exploding(false)` can still stop it.
    _explosion = machine().tweens.after(0.1, {*this, [this] { onExplosionTime(); }});
    return;
  }
  // With the shield left on, the piece would be destroyed without going off.
  shield = false;
  exploding(false);
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::REMOVE_GEMS,
                                           {.gems = {self()}, .userTriggered = true});
}

void Gem::highlight() {
  if (EndingSystem::inst && EndingSystem::inst->endingInitiated) return;
  if (!_highlightEffect) {
    _highlightEffect = make<Image>(BoardUtils::instance->getCTexture("effects/glow"));
    centerInSlot(*_highlightEffect);
  }
  Image& glow = *add(_highlightEffect, 0);
  glow.alpha = 0;
  TweenOptions thereAndBack{.repeat = 1, .yoyo = true};
  machine().tweens.to(*gem, 1, {{&gem->scaleX, gemScale * 1.15}, {&gem->scaleY, gemScale * 1.15}},
                      thereAndBack);
  // Set only after the first tween has its options, so the glow's tween alone takes the effect
  // away. The effect is kept and used again.
  thereAndBack.done = {*this, [this] { _highlightEffect->removeFromParent(); }};
  machine().tweens.to(glow, 1, {{&glow.alpha, 1}}, thereAndBack);
}

// What the difficulty steering thinks of the piece, for quality assurance.

void Gem::addMovesCounter() {
  if (!SetupMap::DEBUG_RIG_SYSTEM) return;
  if (!_movesCounter) {
    _movesCounter =
        core::DisplayUtil::createTextField("Verdana", 18, 0xffffff, 60, 24, {}, Align::left, true);
    _movesCounter->name = "movesCounter";
  }
  // Called after each new picture or cover, so that the text is added after them.
  add(_movesCounter);
}

void Gem::showMovesCounter(std::string_view bracket) {
  bool idle = RigModel::isOff();
  if (!_movesCounter || (idle && Context::gameModel().movesLeft() > 0)) return;
  // Required matches of 2.5 and a multiplier of 3 read "2.5[3]" or "2.5 [3]", depending on which
  // was written last. A value of 0 or less is left out.
  std::string text = _requiredMatchesAll > 0 ? numberToText(_requiredMatchesAll) : "";
  if (_toughSpotMultiplier > 0) (text += bracket) += numberToText(_toughSpotMultiplier) + "]";
  _movesCounter->text(text);
}

void Gem::requiredMatchesAll(double value) {
  // Cut, not rounded: 2.349 becomes 2.34.
  _requiredMatchesAll = std::trunc(value * 100) / 100;
  showMovesCounter("[");
}

void Gem::toughSpotMultiplier(double value) {
  _toughSpotMultiplier = value;
  showMovesCounter(" [");
}

}  // namespace game
