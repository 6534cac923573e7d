#include <cmath>
#include <numbers>

#include "platform/Machine.h"
#include "view/game/FxLayer.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/MatchingSystem.h"

using namespace platform;

namespace game {

// What a blast along a line is drawn with.
struct BoardEffects::Stripes {
  std::string_view clip, ahead, back, strip;  // `ahead` is a bullet that flies right or down
  std::string_view ball = {};                 // grows before a blast of three lines
};

namespace {

constexpr double quarterTurn = std::numbers::pi / 2;

void scaleTo(Image& image, Point scale, double time, TweenOptions options) {
  machine().tweens.to(image, time, {{&image.scaleX, scale.x}, {&image.scaleY, scale.y}}, std::move(options));
}

void fly(Image& image, Point by, double time) {
  machine().tweens.to(image, time, {{&image.x, by.x, true}, {&image.y, by.y, true}},
                      {.ease = ease::linear, .done = BoardEffects::ending(image)});
}

// Shoots out along one of the picture's scales; then it thins and fades.
void stretch(Image& strip, double& along, double& across, double scale, double time, Ease ease) {
  along = 0;
  machine().tweens.to(strip, time, {{&along, scale}}, {.ease = ease});
  machine().tweens.to(strip, 0.3, {{&across, 0.1}, {&strip.alpha, 0}},
                      {.delay = time, .ease = ease::linear, .done = BoardEffects::ending(strip)});
}

// Swells with a few knocks, then shrinks and fades.
void knock(Image& image, Point large, Point after) {
  scaleTo(image, large, 0.5, {.ease = ease::bounceIn});
  scaleTo(image, after, 0.5, {.delay = 0.5, .ease = ease::linear});
  machine().tweens.to(image, 0.5, {{&image.alpha, 0}},
                      {.delay = 0.5, .ease = ease::linear, .done = BoardEffects::ending(image)});
}

}  // namespace

void BoardEffects::drawStripes(const Stripes& art, Point at, Slot slot, bool vertical, double clipScale) {
  Container& layer = FxLayer::get();
  const Board& board = BoardUtils::instance->getBoard();
  const auto& layout = board.levelData;
  double size = (vertical ? Gem::GEM_SLOT_SIZE.y : Gem::GEM_SLOT_SIZE.x) * board.scaleX;
  int slots = vertical ? layout.rows() : layout.columns(0), own = vertical ? slot.row : slot.column;
  const double ways[] = {(slots - own) * size, -(own + 1) * size};  // to just past both ends
  for (double way : ways) {
    ImagePtr strip = show(layer, art.strip, at, vertical ? Point{0.5, 0} : Point{0, 0.5});
    if (!strip) continue;
    if (vertical)
      stretch(*strip, strip->scaleY, strip->scaleX, way / strip->region().height, 0.5, ease::linear);
    else
      stretch(*strip, strip->scaleX, strip->scaleY, way / strip->region().width, 0.5, ease::linear);
  }
  for (double way : ways)
    if (ImagePtr bullet = show(layer, way > 0 ? art.ahead : art.back, at))
      fly(*bullet, vertical ? Point{0, way} : Point{way, 0}, 0.5);
  showClip(layer, art.clip, at, {.scale = clipScale});
}

void BoardEffects::stripedExplosionEffect(const Gem& gem, std::string_view direction, int color) {
  static constexpr Stripes red{"effects/sc1Explosion", "effects/striped1BulletBottom",
                               "effects/striped1BulletTop", "effects/striped1BulletExplosion"};
  static constexpr Stripes blue{"effects/sc4Explosion", "effects/striped4BulletRight",
                                "effects/striped4BulletLeft", "effects/striped4BulletExplosion"};
  static constexpr Stripes plain{"effects/stripedExplosion", "effects/stripedBullet", "effects/stripedBullet",
                                 "effects/striped1BulletExplosion"};
  if (color <= 0) color = gem.color;
  const Stripes& art = color == 1 ? red : color == 4 ? blue : plain;
  drawStripes(art, placeOf(gem, FxLayer::get()), {gem.row, gem.column},
              direction == MatchingSystem::DIR_VERTICAL, deviceScale());
}

void BoardEffects::strippedExplosion3Effect(const Gem& gem, std::string_view direction) {
  static constexpr Stripes red{"effects/sc1Explosion", "effects/striped1BulletBottomBig",
                               "effects/striped1BulletTopBig", "effects/big1explosion", "effects/big1gem"};
  static constexpr Stripes blue{"effects/sc4Explosion", "effects/striped4BulletRightBig",
                                "effects/striped4BulletLeftBig", "effects/big4explosion", "effects/big4gem"};
  if (gem.color != 1 && gem.color != 4) return;
  const Stripes& art = gem.color == 1 ? red : blue;
  Point at = placeOf(gem, FxLayer::get());
  ImagePtr ball = show(FxLayer::get(), art.ball, at);
  if (!ball) return;
  ball->scaleX = ball->scaleY = 0.05;
  scaleTo(*ball, {1, 1}, 0.5, {.ease = ease::linear, .done = ending(*ball)});
  auto blow = [&art, at, slot = Slot{gem.row, gem.column},
               vertical = direction == MatchingSystem::DIR_VERTICAL] {
    drawStripes(art, at, slot, vertical, 3);
  };
  machine().tweens.after(0.5, {*this, blow});
}

void BoardEffects::blowBGEffect(Gem& gem) {
  gem.color = 4;
  stripedExplosionEffect(gem, MatchingSystem::DIR_HORIZONTAL);
  blowBlock(gem, {-0.5, 0}, {1.8, 1.1}, {1.5, 0.9});
}

void BoardEffects::blowRGEffect(Gem& gem) {
  gem.color = 1;
  stripedExplosionEffect(gem, MatchingSystem::DIR_VERTICAL);
  blowBlock(gem, {0, 0.5}, {1.1, 1.8}, {0.9, 1.5});
}

void BoardEffects::blowBlock(const Gem& gem, Point slots, Point large, Point after) {
  Container& layer = FxLayer::get();
  Point at = placeOf(gem, layer) + Point{slots.x * Gem::GEM_SLOT_SIZE.x, slots.y * Gem::GEM_SLOT_SIZE.y};
  if (ImagePtr ring = show(layer, "effects/big3explosion", at)) {
    ring->scaleX = ring->scaleY = 0.5;
    knock(*ring, large, after);
  }
  showClip(layer, "effects/sc2Explosion", at, {.delay = 0.5});
}

void BoardEffects::blowGreen5x5Effect(const Gem& gem) {
  Container& layer = FxLayer::get();
  Point at = placeOf(gem, layer);
  if (ImagePtr ring = show(layer, "effects/big3explosion", at)) {
    ring->scaleX = ring->scaleY = 0;
    scaleTo(*ring, {2, 2}, 0.5, {.ease = ease::linear});
    machine().tweens.to(*ring, 0.5, {{&ring->alpha, 0}}, {.ease = ease::cubicIn, .done = ending(*ring)});
  }
  showClip(layer, "effects/sc2Explosion", at, {.delay = 0.5});
}

void BoardEffects::wrappedExplosionEffect(const Gem& gem, bool combo) {
  if (!combo || gem.color <= 0) return;
  Point at = placeOf(gem, container);
  if (gem.color == 3)
    if (ImagePtr ring = show(container, "effects/big3explosion", at)) {
      ring->scaleX = ring->scaleY = 0.3;
      knock(*ring, {1, 1}, {0.3, 0.3});
    }
  showClip(container, "effects/ww3Explosion", at, {.scale = deviceScale()});
}

void BoardEffects::yellowExplosionEffect(const Gem& gem, const Gems&) {
  double reach = 8 * std::hypot(Gem::GEM_SLOT_SIZE.x, Gem::GEM_SLOT_SIZE.y);
  drawBees(gem, quarterTurn / 2, reach, reach * std::numbers::sqrt2);
}

void BoardEffects::yellowExplosionEffectCross(const Gem& gem, const Gems&) {
  double reach = 8 * Gem::GEM_SLOT_SIZE.x;
  drawBees(gem, 0, reach, reach);
}

void BoardEffects::drawBees(const Gem& gem, double firstAngle, double reach, double flight) {
  Container& layer = FxLayer::get();
  Point at = placeOf(gem, layer);
  for (int i = 0; i < 4; ++i)
    if (ImagePtr ray = show(layer, "effects/explosion2Ray", at, {0, 0.5})) {
      ray->rotation = firstAngle + i * quarterTurn;
      stretch(*ray, ray->scaleX, ray->scaleY, reach / ray->region().width, 1, ease::quadOut);
    }
  for (int i = 0; i < 4; ++i)
    if (ImagePtr bee = show(layer, "effects/explosion2Bee", at, {0, 0.5})) {
      double angle = firstAngle + i * quarterTurn;
      Point way{std::cos(angle), std::sin(angle)};
      bool left = way.x < -0.1;  // no picture flies on its back
      bee->rotation = left ? angle - 2 * quarterTurn : angle;
      bee->scaleX = left ? -1 : 1;
      fly(*bee, way * flight, 1);
    }
  showClip(layer, "effects/sc2Explosion", at, {.scale = deviceScale()});
}

void BoardEffects::colorExplosionEffect(const Gem& source, const Gems& targets, std::string_view style) {
  struct Rays {
    std::string_view source, beam, target;
    double fps;
  };
  static const Rays white{{}, "effects/scBulledWhite", {}, std::floor(FPS * 0.6)};
  static const Rays violet{"effects/scExplosion", "effects/scBullet", "effects/teTarget",
                           std::floor(FPS * 0.6)};
  static const Rays rainbow{"effects/colorExplosion", "effects/colorBullet", "effects/colorExplosion", FPS};
  const Rays& art = style == "sc" ? white : style == "scc" ? violet : rainbow;

  Point from = placeOf(source, container);
  if (!art.source.empty() && BoardUtils::instance->getCTexture(art.source))
    showClip(container, art.source, from, {.scale = deviceScale(), .fps = art.fps});
  if (style == "sc")
    if (ImagePtr ring = show(container, "effects/scRing", from)) {
      ring->scaleX = ring->scaleY = 0;
      scaleTo(*ring, {2, 2}, 0.7, {});
      machine().tweens.to(*ring, 0.3, {{&ring->alpha, 0}}, {.delay = 0.7, .done = ending(*ring)});
    }
  for (const GemPtr& target : targets) {
    Point to = placeOf(*target, container), way = to - from;
    if (!art.target.empty()) showClip(container, art.target, to, {.scale = deviceScale(), .fps = art.fps});
    auto beam =
        showClip(container, art.beam, from, {.scale = deviceScale(), .fps = art.fps, .anchor = {0, 0.5}});
    if (!beam) continue;
    beam->scaleX = way.length() / beam->region().width;
    beam->rotation = std::atan2(way.y, way.x);
    machine().tweens.to(*beam, beam->duration(), {{&beam->alpha, 0}}, {.ease = ease::cubicIn});
  }
}

void BoardEffects::colorExplosionEffectDynamic(const Gem& source, const Gems& targets,
                                               std::string_view style) {
  if (style != "te") return;
  Point from = placeOf(source, container);
  showClip(container, "effects/teTarget", from, {.scale = deviceScale()});
  for (const GemPtr& target : targets) {
    Point to = placeOf(*target, container), way = to - from, middle = from + way * 0.5;
    showClip(container, "effects/teTarget", to, {.scale = deviceScale()});
    ImagePtr beam = show(container, "effects/teBullet", from, {1, 0.5});
    if (!beam) continue;
    beam->scaleX = 0;
    beam->rotation = std::atan2(way.y, way.x);
    double length = way.length() < 3 * Gem::GEM_SLOT_SIZE.x ? 0.3 : 1;
    machine().tweens.to(*beam, 0.3, {{&beam->x, middle.x}, {&beam->y, middle.y}, {&beam->scaleX, length}});
    machine().tweens.to(*beam, 0.6,
                        {{&beam->x, to.x}, {&beam->y, to.y}, {&beam->scaleX, 0}, {&beam->alpha, 0.5}},
                        {.delay = 0.3, .done = ending(*beam)});
  }
}

}  // namespace game
