#include "view/quests/TrappedAnimalView.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/MathUtil.h"
#include "events/MapEvent.h"
#include "model/vos/QuestVO.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

// By the quest's number, from 1. Quests without a place here use the first one.
constexpr Point PLACES[] = {{91, 580}, {681, 609}, {870, 589}, {261, 548}, {791, 603}, {796, 881},
                            {66, 233}, {697, 864}, {555, 766}, {776, 618}, {539, 533}, {589, 685}};
constexpr int MIRRORED = 8;
constexpr double GONE_AFTER = 1.1;  // seconds after the animation, in which the empty trap is seen

}  // namespace

TrappedAnimalView::TrappedAnimalView(const QuestVO& quest)
    : _animationId(quest.animalAnim), _mirrored(quest.number == MIRRORED) {
  size_t index = size_t(quest.number - 1);
  Point place = PLACES[index < std::size(PLACES) ? index : 0];
  x = place.x, y = place.y;
  touchable = false;
  name = "trap";
}

void TrappedAnimalView::made() {
  Container::made();
  _animalArmature = Context::animationsManager().createArmature(_animationId, "questsanim");
  if (!_animalArmature) return;
  add(_animalArmature->display());
  if (_mirrored) _animalArmature->display()->scaleX = -1;
  _animalArmature->on<&TrappedAnimalView::onComplete>(Armature::COMPLETE, *this);
  idle();
}

void TrappedAnimalView::onDispose() {
  if (_animalArmature) _animalArmature->dispose();
  Container::onDispose();
}

void TrappedAnimalView::idle() {
  _animalArmature->play("intrap");
  _nextIdle = machine().tweens.after(core::MathUtil::randomNumber(5, 10), {*this, [this] { idle(); }});
}

void TrappedAnimalView::escape() {
  Context::soundsManager().playSound("questComplete");
  Context::dispatcher()->send(MapEvent::ANIMAL_BEGIN_TO_ESCAPE);
  if (_nextIdle) _nextIdle->kill();
  if (!_animalArmature || !_animalArmature->hasAnimation("escape")) return leave();
  _animalArmature->play("escape", 1);
}

void TrappedAnimalView::onComplete(const Armature::Played& played) {
  if (played.animation == "escape") leave();
}

void TrappedAnimalView::leave() {
  if (_animalArmature) _animalArmature->display()->visible(false);
  machine().tweens.after(GONE_AFTER, {*this, [] { Context::dispatcher()->send(MapEvent::ANIMAL_ESCAPED); }});
}

}  // namespace game
