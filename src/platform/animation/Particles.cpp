#include "platform/animation/Particles.h"

#include "platform/Machine.h"

namespace platform {
namespace {

double vary(double value, double by) { return by == 0 ? value : value + (machine().random() * 2 - 1) * by; }

uint32_t mixColours(int from, int to, double share) {
  auto part = [&](int shift) {
    double a = (from >> shift) & 255, b = (to >> shift) & 255;
    return uint32_t(a + (b - a) * share + 0.5) << shift;
  };
  return part(16) | part(8) | part(0);
}

}  // namespace

void ParticleDefinition::fields(Fields& f) {
  f("texture", texture), f("blend", blend), f("max", max), f("color", color), f("endColor", endColor),
      f("life", life);
  f("lifeVary", lifeVary), f("rate", rate), f("spreadX", spreadX), f("spreadY", spreadY), f("angle", angle),
      f("angleVary", angleVary);
  f("speed", speed), f("speedVary", speedVary), f("gravityX", gravityX), f("gravityY", gravityY),
      f("radial", radial);
  f("tangential", tangential), f("size", size), f("sizeVary", sizeVary), f("endSize", endSize),
      f("spin", spin), f("spinVary", spinVary);
  f("alpha", alpha), f("endAlpha", endAlpha);
}

ParticleDefinition ParticleDefinition::read(const Value& description) {
  ParticleDefinition definition;
  Fields::fill(definition, description);
  definition.max = std::clamp(definition.max, 0, 2000);
  definition.rate = std::clamp(definition.rate, 0., 10'000.);
  return definition;
}

Particles::Particles(ParticleDefinition definition, Region picture)
    : definition(std::move(definition)), _picture(std::move(picture)) {
  touchable = false;
  blend = this->definition.blend == "add"      ? Blend::add
          : this->definition.blend == "screen" ? Blend::screen
                                               : Blend::normal;
}

void Particles::start(double seconds) {
  _left = seconds < 0 ? std::numeric_limits<double>::infinity() : seconds;
  if (!std::exchange(_clocked, true))
    machine().tweens.each({*this, [this](double passed) { advance(passed); }});
}

void Particles::stop(bool clear) {
  _left = 0;
  if (clear) _all.clear();
}

void Particles::emit() {
  const ParticleDefinition& d = definition;
  double life = vary(d.life, d.lifeVary), angle = vary(d.angle, d.angleVary),
         speed = vary(d.speed, d.speedVary);
  if (!(life > 0)) return;
  _all.push_back({{vary(0, d.spreadX), vary(0, d.spreadY)},
                  {std::cos(angle) * speed, std::sin(angle) * speed},
                  0,
                  life,
                  vary(d.size, d.sizeVary),
                  0,
                  vary(d.spin, d.spinVary)});
}

void Particles::advance(double seconds) {
  if (_all.empty() && _left == 0) return;
  for (Particle& p : _all) {
    p.age += seconds;
    double far = p.at.length();
    Point out = far > 0.01 ? p.at * (1 / far) : Point();
    Point pull = Point{definition.gravityX, definition.gravityY} + out * definition.radial +
                 Point{-out.y, out.x} * definition.tangential;
    p.speed = p.speed + pull * seconds;
    p.at = p.at + p.speed * seconds;
    p.angle += p.spin * seconds;
  }
  std::erase_if(_all, [](const Particle& p) { return p.age >= p.life; });
  if (_left > 0) {
    _due += std::min(seconds, _left) * definition.rate;
    _left = std::max(_left - seconds, 0.0);
    for (; _due >= 1; --_due)
      if (count() < definition.max) emit();
  }
  if (_all.empty() && _left == 0) send(COMPLETE);
}

void Particles::draw(Painter& painter, const Matrix& matrix, double strength) {
  for (const Particle& p : _all) {
    double share = p.age / p.life, size = p.size + (definition.endSize - definition.size) * share;
    if (!(size > 0)) continue;
    double c = std::cos(p.angle), s = std::sin(p.angle);
    Painter::Ink ink{_picture.texture.get(), mixColours(definition.color, definition.endColor, share),
                     strength * (definition.alpha + (definition.endAlpha - definition.alpha) * share)};
    painter.box(matrix * Matrix{c, s, -s, c, p.at.x, p.at.y}, {-size / 2, -size / 2, size, size}, _picture.uv,
                ink);
  }
}

}  // namespace platform
