#include "view/game/elements/Mushroom.h"

#include "platform/Machine.h"

using namespace platform;

namespace game {

static const std::string ATLAS = "game15";

void Mushroom::made() {
  Obstacle::made();
  idleDelay = {3, 6};
}

void Mushroom::type(Kind value) {
  bool first = !gem;
  std::string change = type() + "TransformAnim";
  typeOnly(value);
  if (first) return showStage();
  playSound("jelly_split");
  if (!showSkeleton(change, ATLAS)) return showStage();
  gemArmature->on(Armature::COMPLETE, {*this, [this] { showStage(); }});
  gemArmature->play("transform");
}

void Mushroom::showStage() {
  if (!showSkeleton(type() + "Anim", ATLAS)) return Gem::type(type());
  gemArmature->play("idle");
  idle();
  addMovesCounter();
}

void Mushroom::transformToStone(const std::shared_ptr<Mushroom>& candidate) {
  type(MUSHROOMST_TYPE);
  immortal = true;
  playSound("jelly_mult");
  if (candidate) throwItem("gems/mushroomitem", candidate);
}

void Mushroom::remove() {
  if (!beginRemoval()) return;
  disposeLater();
  bool stone = type() == MUSHROOMST_TYPE;
  double scale = stone ? 0.5 : 0.3;
  auto crumble = [this, stone] {
    hidePicture();
    burst(stone ? "gems/mstbreak" : "gems/mbreak", 12, 1, {stone ? 2.0 : 5.0, 0});
  };
  machine().tweens.to(*gem, stone ? 10 : 5, {{&gem->scaleX, scale}, {&gem->scaleY, scale}},
                      {.frames = true, .done = {*this, crumble}});
}

}  // namespace game
