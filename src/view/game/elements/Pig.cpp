#include "view/game/elements/Pig.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/PredictionSystem.h"

using namespace platform;

namespace game {

static constexpr double FRAMES_PER_SECOND = 12, HIDE_TIME = 8 / FRAMES_PER_SECOND;

void Pig::type(Kind value) {
  bool awakeAgain = value == PIG_TYPE2;
  typeOnly(awakeAgain ? PIG_TYPE : value);
  Container& picture = *showParts();
  if (value == PIG_STUN_TYPE) {
    showStunned(picture);
  } else if (_eaten && !awakeAgain) {
    showEating(picture);
  } else {
    auto appearing = picture.add(clip("gems/moleappear", FRAMES_PER_SECOND));
    if (awakeAgain)
      appearing->frame(appearing->frames() - 1);
    else
      appearing->play();
  }
  addMovesCounter();
}

void Pig::showStunned(Container& picture) {
  auto dizzy = picture.add(make<Image>(BoardUtils::instance->getCTexture("gems/molestunned")));
  centerInSlot(*dizzy);
  auto stars = picture.add(clip("gems/molestars", 18));
  stars->y = stars->height() / 2;
  stars->loop = true;
  stars->play();
  playSound("mole_stun");
}

void Pig::showEating(Container& picture) {
  constexpr double wait = 0.5, swallow = 0.7;
  auto eating = picture.add(clip("gems/moleeating", FRAMES_PER_SECOND));
  auto eaten = picture.add(
      make<Image>(BoardUtils::instance->getCTexture("gems/" + _eaten->type + std::to_string(_eaten->color))));
  centerInSlot(*eaten);
  auto swallowed = [this, eaten = eaten.get()] {
    eaten->visible(false);
    if (container()) container()->predictionSystem->calcGameProgress();
  };
  machine().tweens.to(*eaten, swallow, {{&eaten->scaleX, 0.5}, {&eaten->scaleY, 0.5}},
                      {.delay = wait,
                       .start = {*eating, [clip = eating.get()] { clip->play(); }},
                       .done = {*this, swallowed}});

  if (auto hands = Context::animationsManager().createArmature("molehandsAnim", "game12")) {
    auto display = picture.add(hands->display());
    display->x = slotCenter().x, display->y = slotCenter().y + 20;
    hands->on(Armature::COMPLETE, {*hands, [raw = hands.get()] { raw->dispose(); }});
    hands->play("grab");
  }
  playSound("mole_eats");
}

void Pig::playHideAnimation() {
  playSound("mole_hide");
  auto hiding = showParts()->add(clip("gems/moleappear", FRAMES_PER_SECOND));
  hiding->backwards = true;
  hiding->frame(hiding->frames() - 1);
  hiding->play();
  Board& board = *container();
  // Also when another piece takes its slot meanwhile.
  machine().tweens.after(HIDE_TIME, {board, [&board] { board.state.pigsMoved = false; }});
  machine().tweens.after(HIDE_TIME, {*this, [this] { dispose(); }});
}

}  // namespace game
