#include "view/game/elements/Boss.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

static const std::string ATLAS = "game3";

void Boss::type(Kind value) {
  typeOnly(value);
  Container& picture = *showParts();
  BoardUtils& textures = *BoardUtils::instance;
  std::string color = std::to_string(immuneColor);
  gemArmature = addFigure(picture, "bossAnim");
  if (!gemArmature) centerInSlot(*picture.add(make<Image>(textures.getCTexture("gems/boss"))), slotCenter());
  _hat = addFigure(picture, "hat" + color + "Anim");
  _smoke = addFigure(picture, "explosionAnim");
  _stars = addFigure(picture, "starsAnim");
  hang("bossHpBar" + color, "body", {1, 1.43});
  if (std::ranges::any_of(_bossThrow, [](const std::string& thrown) { return !thrown.empty(); }))
    hang("bossBag", "arm-right", {1.67, 1.31});
  _bar = picture.add(make<core::LinearProgress>(textures.getCTexture("bossHpMeterBg"),
                                                textures.getCTexture("bossHpMeter"), Point{4, 4}));
  _bar->setLimits(0, _hits, matchesLeft());
  _bar->scaleX = _bar->scaleY = phoneScale(1.2, 1);
  core::AlignUtil::centerBottom(Rect{0, 0, GEM_SLOT_SIZE.x * 2, GEM_SLOT_SIZE.y * 2}, *_bar);
  idle();
  addMovesCounter();
}

Boss::ArmaturePtr Boss::addFigure(Container& picture, const std::string& name) {
  auto figure = Context::animationsManager().createArmature(name, ATLAS);
  if (!figure) return nullptr;
  auto display = picture.add(figure->display());
  display->scaleX = display->scaleY = phoneScale(1.2, 0.9);
  centerInSlot(*display, slotCenter());
  return figure;
}

void Boss::hang(const std::string& texture, std::string_view part, Point slots) {
  auto body = gemArmature ? gemArmature->display() : nullptr;
  auto limb = body ? body->child(part) : nullptr;
  if (!limb) return;
  auto image = make<Image>(BoardUtils::instance->getCTexture(texture));
  image->scaleX = image->scaleY = phoneScale(1, 0.75);  // on phones the bosses' figures are smaller, too
  centerInSlot(*image, slotCenter(slots * 2) - slotCenter());
  Matrix onLimb = limb->matrix().inverse() * body->matrix().inverse() * image->matrix();
  body->add(image, body->indexOf(*limb) + 1);
  auto follow = [&image = *image, &limb = *limb, onLimb] { image.matrix(limb.matrix() * onLimb); };
  machine().tweens.each({*image, follow});
  follow();
}

void Boss::play(const std::string& animation) {
  for (const ArmaturePtr& figure : {gemArmature, _hat})
    if (figure) figure->play(animation);
}

int Boss::stage() const { return std::max((_hit * 4 + _hits - 1) / std::max(_hits, 1), 1); }

void Boss::idle() {
  play("idle" + std::to_string(stage()));
  idleAfter(2);
}

Point Boss::pos() const { return toStage(slotCenter({2, 2})); }

void Boss::showSmoke() {
  if (_smoke) _smoke->play("explode");
  if (_stars) _stars->play("rotate");
}

bool Boss::hit(int mult) {
  if (_hit >= _hits) return false;
  int oldStage = stage();
  _hit = std::min(_hit + std::max(mult, 1), _hits);
  _bar->value(matchesLeft());
  bool changed = stage() != oldStage;
  play(changed ? "transition" + std::to_string(oldStage) : "hit" + std::to_string(oldStage));
  machine().tweens.after(0.35, {*this, [] {
                                  if (!Context::soundsManager().isPlaying("bossHit")) playSound("bossHit");
                                }});
  idleAfter(2);
  if (changed) playSound("bossAngry");

  int& badlyHurt = Context::gameModel().badlyHurtBosses;
  if (_hit < _hits) {
    if (_hit >= _hits * 0.9) ++badlyHurt;
    return false;
  }
  --badlyHurt;
  beBeaten();
  return true;
}

void Boss::beBeaten() {
  _removed = true;
  _bar->visible(false);
  play("die");
  if (Armature* blow = gemArmature ? gemArmature->child("finalBlow") : nullptr) blow->play("blow");
  stopIdle();
  playSound("bossDeath");
  disposeAfter(1.5);
}

void Boss::bossThrow(const GemPtr& target, Call<const GemPtr&> onComplete) {
  std::string thrown = core::ArrayUtil::getRandomElement(_bossThrow);
  if (thrown.empty()) return;
  Board& board = *container();
  playSound("bossThrow");
  board.state.actionStarted();
  const auto& textures = BoardUtils::instance->getCTextures("gems/" + thrown);
  auto item = board.add(make<Image>(textures.empty() ? Region() : textures[0]));
  item->pivotX = item->width() / 2, item->pivotY = item->height() / 2;
  item->x = x + 1.7 * GEM_SLOT_SIZE.x, item->y = y + 1.3 * GEM_SLOT_SIZE.y;  // his hand
  item->scaleX = item->scaleY = 0.01;
  machine().tweens.to(*item, 0.45, {{&item->scaleX, 0.7}, {&item->scaleY, 0.7}});

  Image* flying = item.get();
  auto landed = [&board, flying, thrown, target, onComplete = std::move(onComplete)] {
    flying->dispose();
    board.state.actionEnded();
    bool stands = !target->removed() && board.gemsMatrix.get(target->row, target->column) == target;
    if (stands) BoardUtils::instance->transformGem(target, thrown);
    onComplete(target);
  };
  auto toss = [&board, flying, target, landed = std::move(landed)] {
    playSound("bossToss");
    core::AlignUtil::flyPath(*flying, Point{target->x, target->y} + slotCenter(),
                             {.scale = 0.6,
                              .duration = 0.7,
                              .curvatureFactor = 0.4,
                              .ballistic = true,
                              .onComplete = {board, landed}});
  };
  machine().tweens.after(0.5, {*item, std::move(toss)});
}

}  // namespace game
