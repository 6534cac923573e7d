#pragma once

#include <vector>

#include "platform/assets/Region.h"
#include "platform/base/Fields.h"
#include "platform/display/Node.h"

namespace platform {

// How particles are born, move and fade (pack/FORMATS.md). `...Vary` is how far a value may lie to each side.
struct ParticleDefinition {
  std::string texture, blend = "normal";
  int max = 50, color = 0xffffff, endColor = 0xffffff;
  double life = 1, lifeVary = 0, rate = 50, spreadX = 0, spreadY = 0, angle = 0, angleVary = 0, speed = 0,
         speedVary = 0;
  double gravityX = 0, gravityY = 0, radial = 0, tangential = 0, size = 10, sizeVary = 0, endSize = 10,
         spin = 0, spinVary = 0;
  double alpha = 1, endAlpha = 1;
  void fields(Fields& f);
  static ParticleDefinition read(const Value& description);
};

// Emits particles round its own origin, on the frame clock. What was emitted lives on after the emitting has
// ended.
class Particles : public Node {
 public:
  static constexpr EventType<> COMPLETE{"complete"};  // the last one is gone, and none will come

  Particles(ParticleDefinition definition, Region picture);

  void start(double seconds = -1);  // less than 0 = until it is stopped
  void stop(bool clear = false);
  int count() const { return int(_all.size()); }

  Node* hitTest(Point) override { return nullptr; }
  ParticleDefinition definition;

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void addPoints(Hull&, const Matrix&) const override {}  // they don't count for the size of what holds them

 private:
  struct Particle {
    Point at, speed;
    double age, life, size, angle, spin;
  };
  void advance(double seconds);
  void emit();

  Region _picture;
  std::vector<Particle> _all;
  double _left = 0, _due = 0;
  bool _clocked = false;
};

}  // namespace platform
