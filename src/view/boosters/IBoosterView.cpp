#include "view/boosters/IBoosterView.h"

#include <algorithm>
#include <array>

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/ui/ToolTip.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/MathUtil.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/WideStage.h"
#include "view/boosters/AnimalChargeCounter.h"
#include "view/boosters/AnimalSign.h"
#include "view/game/AnimalCharges.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

constexpr std::string_view IDLE = "idlegem", SLEEP = "idlesleep", CHARGING = "gemcharging_start",
                           TO_BOMB = "gem_to_bomb", THROW = "throwbomb";
constexpr double THROW_TIME = 0.5;  // until the piece leaves the animal's hands
constexpr double IDLE_INTERVAL[] = {5, 20};

struct Animal {
  const char *animation, *colorName;
  uint32_t color;
  double offset;  // across, on phones
};
const Animal& animalOf(int color) {
  static constexpr std::array<Animal, 5> animals{{{"SquirrelAnimated", "color_red", 0xff0000, -15},
                                                  {"BeeAnimated", "color_yellow", 0xf48704, -5},
                                                  {"FrogAnimated", "color_green", 0x009900, 0},
                                                  {"BirdAnimated", "color_blue", 0x0033cc, 0},
                                                  {"RabbitAnimated", "color_white", 0xb899ad, 0}}};
  return animals.at(size_t(color - 1));
}

// Whether the level has pieces of this colour.
bool isPlayed(int color) {
  auto level = Context::levelsModel().getLevel(Context::userModel().currentLevel);
  return !level || std::ranges::find(level->colors, color) != level->colors.end();
}

}  // namespace

void IBoosterView::made() {
  Container::made();
  name = "animal" + std::to_string(charge.color);
  _support = Parts(*this, "IncidentalBoosterItem").picture("support", "ibStump");
  if (charge.enabled) {
    createAnimal();
    createCounter();
  } else {
    createSign();
  }
  if (Context::isMobile())
    core::DisplayUtil::addTouchAction(*this, {.onPress = {*this, [this] { onMePress(); }},
                                              .onRelease = {*this, [this] { onMeRelease(); }}});
  else
    handCursor = true;
}

// The sign stands on the stump.
void IBoosterView::createSign() {
  auto sign = add(make<AnimalSign>(charge.color));
  LayoutManager::scale(*sign, "AnimalSign");
  AlignUtil::centerTop(*_support, *sign, {0, 18 - sign->height()});
  if (!Context::isMobile()) Context::popUpManager().assignToolTip(toolTipText(), *sign, {.delay = 0});
}

void IBoosterView::createAnimal() {
  const Animal& animal = animalOf(charge.color);
  _boosterArmature = Context::animationsManager().createArmature(animal.animation, "anima");
  if (!_boosterArmature) return;
  _boosterArmature->on<&IBoosterView::playNext>(Armature::COMPLETE, *this);
  playAnimation({IDLE, true}, true);
  auto display = add(_boosterArmature->display());
  AlignUtil::pivotCenter(*display);
  AlignUtil::centerBottom(LayoutManager::askRectangle("IncidentalBoosterItem.grid").value_or(Rect()),
                          *display, {Context::isMobile() ? animal.offset : 0, 0});
  if (!isPlayed(charge.color)) playAnimation({SLEEP, true});
}

void IBoosterView::createCounter() {
  _chargeCounter = make<AnimalChargeCounter>(charge.limit, charge.color, animalOf(charge.color).color);
  if (!isPlayed(charge.color)) return;
  add(_chargeCounter);
  LayoutManager::scale(*_chargeCounter, "AnimalChargeCounter");
  AlignUtil::centerTop(*_support, *_chargeCounter, {0, -18});
  if (!Context::isMobile())
    Context::popUpManager().assignToolTip(toolTipText(), *_chargeCounter, {.delay = 0});
}

void IBoosterView::onDispose() {
  if (_boosterArmature) _boosterArmature->dispose();
  onMeRelease();
  Container::onDispose();
}

double IBoosterView::middle() const { return x + _support->width() / 2; }

void IBoosterView::updateCounter() {
  if (!_chargeCounter) return;
  _chargeCounter->limit(charge.limit);
  _chargeCounter->current(charge.limit - charge.missing());
}

void IBoosterView::showChargeFromSoul() {
  if (!_boosterArmature || charge.charged || (_chargeFromSoul && _chargeFromSoul->active())) return;
  play({{CHARGING}});
  _chargeFromSoul = machine().tweens.after(1, {*this, [this] {
                                                 if (!charge.charged) play({{IDLE, true}});
                                               }});
}

void IBoosterView::showTransformToBomb() {
  play({{TO_BOMB}});
  lean(-0.2, 0.5);  // it waits for its throw
}

void IBoosterView::lean(double angle, double seconds) {
  if (!_boosterArmature) return;
  Node& figure = *_boosterArmature->display();
  machine().tweens.to(figure, seconds, {{&figure.rotation, angle}}, {.ease = ease::backOut});
}

void IBoosterView::throwBomb(Call<> thrown) {
  _thrown = std::move(thrown);
  bool busy = _animationState == TO_BOMB && _boosterArmature && _boosterArmature->playing();
  _animationSeq = {{THROW}, {IDLE, true}};
  if (!busy) playNext();
}

void IBoosterView::play(std::vector<Step> sequence) {
  _animationSeq = std::move(sequence);
  playNext();
}

void IBoosterView::playNext() {
  if (_animationSeq.empty()) return;
  Step next = _animationSeq.front();
  _animationSeq.erase(_animationSeq.begin());
  playAnimation(next);
}

void IBoosterView::playAnimation(Step step, bool hold) {
  if (_repeat) _repeat->kill();
  _animationState = step.name;
  if (step.name == THROW) {  // the board waits for it, whether there is a figure or not
    lean(0.12, 0.2);
    machine().tweens.after(THROW_TIME, {*this, [this] {
                                          lean(0, 0.3);
                                          _thrown();
                                        }});
  }
  if (!_boosterArmature) return;
  playSound(step.name);
  _boosterArmature->timeScale = step.name == TO_BOMB || step.name == THROW ? 1.5 : 1;
  if (hold)
    _boosterArmature->standAtStart(step.name);
  else
    _boosterArmature->play(step.name, 1);
  if (step.repeats)
    _repeat = machine().tweens.after(core::MathUtil::randomNumber(IDLE_INTERVAL[0], IDLE_INTERVAL[1]),
                                     {*this, [this, step] { playAnimation(step); }});
}

void IBoosterView::playSound(std::string_view animation) {
  if (!enableSounds) return;
  auto play = [this](const char* what) {
    Context::soundsManager().playSound("a" + std::to_string(charge.color) + what);
  };
  if (animation == IDLE && enableIdleSound) {
    enableIdleSound = false;
    play("_idle");
  }
  if (animation == TO_BOMB) play("_charge");
  if (animation == THROW) play("_throw");
}

core::LiveText IBoosterView::toolTipText() {
  core::LangManager& lang = Context::langManager();
  if (!charge.enabled) return lang.getLang("tooltip_unlockHelper", charge.unlockLevel);
  return {*this, [this, &lang] {
            return lang.getLang("tooltip_ib_progress", charge.missing(),
                                lang.getLang(animalOf(charge.color).colorName));
          }};
}

void IBoosterView::onMePress() {
  onMeRelease();
  if (!parent() || (charge.enabled && !isPlayed(charge.color))) return;
  _toolTip = make<core::ToolTip>(toolTipText());
  _toolTip->update();
  if (WideStage::is()) {  // beside the column
    _toolTip->x = x - _toolTip->width() - 10;
    _toolTip->y = y - 70;
  } else {  // above its head
    _toolTip->x = middle() - _toolTip->width() / 2;
    _toolTip->y = y - 165;
  }
  parent()->add(_toolTip);
  AlignUtil::keepOnScreen(*_toolTip);
}

void IBoosterView::onMeRelease() {
  if (_toolTip) _toolTip->dispose();
  _toolTip = nullptr;
}

}  // namespace game
