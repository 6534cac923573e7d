#include "view/map/BeaversWorking.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/utils/MathUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

constexpr double suddenChance = 0.3, longestWait = 2;

}  // namespace

void BeaversWorking::made() {
  Container::made();
  touchable = false;
  addFigure("bwTreesAnim", nullptr, nullptr);
  addFigure("bwBeaver1Anim", "chop", "idle");
  addFigure("bwBeaver3Anim", nullptr, "chop");
  addFigure("bwBeaver4Anim", "chop", "idle");
  addFigure("bwFenceAnim", nullptr, "idle");
  addFigure("bwBeaver2Anim", "sing", "idle");
}

void BeaversWorking::addFigure(const char* name, const char* sudden, const char* usual) {
  auto armature = Context::animationsManager().createArmature(name, "maps");
  if (!armature) return;
  add(armature->display());
  armature->standAtStart(usual ? usual : "idle");
  if (!usual) return;
  auto figure = std::make_shared<Figure>(armature, sudden, usual);
  armature->on(Armature::COMPLETE, {*this, [this, &figure = *figure] { launch(figure); }});
  _figures.push_back(figure);
}

void BeaversWorking::visible(bool value) {
  for (const auto& figure : _figures) {
    if (figure->waiting) figure->waiting->kill();
    figure->armature->stop();
    if (value) launch(*figure);
  }
  Container::visible(value);
}

// A sudden move begins at once, the usual one after a while. A figure without a sudden move mostly rests.
void BeaversWorking::launch(Figure& figure) {
  bool isSudden = core::MathUtil::flipCoin(suddenChance);
  if (isSudden && figure.sudden) return figure.armature->play(figure.sudden);
  bool rests = !isSudden && !figure.sudden;
  figure.waiting = machine().tweens.after(
      core::MathUtil::randomNumber(0, longestWait),
      {*this, [this, &figure, rests] { rests ? launch(figure) : figure.armature->play(figure.usual); }});
}

}  // namespace game
