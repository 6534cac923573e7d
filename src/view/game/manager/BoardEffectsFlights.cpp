#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "platform/time/Sequence.h"
#include "view/game/FxLayer.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/manager/Petal.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

std::string pieceTexture(int color) { return "gems/gem" + std::to_string(color); }

bool bombsTakeMoves() {
  return BoardUtils::instance->getBoard().playing && !EndingSystem::inst->finalAnimalBombsInitiated;
}

}  // namespace

Point BoardEffects::movesCounter() {
  auto text = movesText.lock();
  if (!text || text->disposed()) return {};
  Rect own = text->bounds(nullptr);
  return text->toStage({own.x + own.width / 2, own.y + own.height / 2});
}

void BoardEffects::hitBossAnimatedEffect(const BossHit& hit) { hitBoss(hit, false); }
void BoardEffects::hitBossAnimatedEffect2(const BossHit& hit) { hitBoss(hit, true); }

void BoardEffects::hitBoss(const BossHit& hit, bool jumps) {
  if (!hit.isBounce) {
    Call<> smoke{*hit.boss, [&boss = *hit.boss] { boss.showSmoke(); }};
    if (jumps)
      machine().tweens.after(0.5, smoke);
    else
      smoke();
  }
  Point from = placeOf(*hit.gem, container), to = placeOf(*hit.boss, container);
  ImagePtr piece = show(container, pieceTexture(hit.gem->color), from);
  if (!piece) return;

  SequenceOptions options{.done = ending(*piece)};
  auto flight = std::make_shared<Sequence>(machine().tweens, *piece, options);
  if (jumps)
    flight->then(*piece, 0.7, {{&piece->y, -10, true}, {&piece->scaleX, 1.05}, {&piece->scaleY, 1.05}});
  flight->then(*piece, jumps ? (to - from).length() / 700 : 0.3,
               {{&piece->x, to.x}, {&piece->y, to.y}, {&piece->scaleX, 0.5}, {&piece->scaleY, 0.5}},
               ease::linear);
  if (hit.isBounce) {
    // Back where it came from, as far again, but not off the screen.
    auto bounced = [](double from, double to, double size, int room) {
      double away = from + 2 * (from - to) + core::MathUtil::randomNumber(-25, 25);
      return std::floor(core::MathUtil::clampNumber(away, size / 2, room - size / 2));
    };
    Point away{bounced(from.x, to.x, piece->width(), AlignUtil::STAGE_WIDTH),
               bounced(from.y, to.y, piece->height(), AlignUtil::STAGE_HEIGHT)};
    flight->then(*piece, 0.5,
                 {{&piece->x, away.x}, {&piece->y, away.y}, {&piece->scaleX, 0.8}, {&piece->scaleY, 0.8}},
                 ease::linear);
    flight->call({*this, [this, away] { showClip(container, "effects/removeEffect", away, {.scale = 3}); }});
  }
  flight->play();
}

void BoardEffects::hitColorBasketAnimatedEffect(const BasketHit& hit) {
  auto wanted = hit.basket->getColorImage(hit.gem->color);
  if (!wanted) return;
  ImagePtr piece = show(container, pieceTexture(hit.gem->color), placeOf(*hit.gem, container));
  if (!piece) return;
  Rect box = wanted->bounds(&container);
  machine().tweens.to(*piece, 0.4, {{&piece->x, box.x + box.width / 2}, {&piece->y, box.y + box.height / 2}},
                      {.ease = ease::linear, .done = ending(*piece)});
}

std::shared_ptr<Node> BoardEffects::createStripeGhost2(std::string_view type, int color) {
  std::string texture = type == Gem::COLUMN_BOMB_TYPE    ? "gems/columnBomb1"
                        : type == Gem::ROW_BOMB_TYPE     ? "gems/rowBomb4"
                        : type == Gem::WRAPPED_BOMB_TYPE ? "gems/wrappedBomb" + std::to_string(color)
                                                         : "";
  return texture.empty() ? nullptr : make<Image>(BoardUtils::instance->getCTexture(texture));
}

std::shared_ptr<Armature> BoardEffects::createStripeGhost(std::string_view type, int color) {
  return Context::animationsManager().createArmature(std::string(type) + std::to_string(color) + "Anim",
                                                     "anima");
}

std::shared_ptr<Node> BoardEffects::flyDragonEffect(int row, Call<> onStep) {
  auto armature = Context::animationsManager().createArmature("drillAnim", "anima");
  // Without its figure the dragon flies unseen, and the row burns all the same.
  auto dragon = armature ? armature->display() : make<Container>();
  dragon->touchable = false;
  dragon->scaleX *= 0.7, dragon->scaleY *= 0.7;
  Context::root().add(dragon);

  dragon->x = AlignUtil::STAGE_WIDTH + 50 + container.x;
  dragon->y = BoardUtils::instance->getBoard().toStage({0, row * Gem::GEM_SLOT_SIZE.y}).y - 80;
  auto over = [&dragon = *dragon] {
    dragon.dispose();
    Context::dispatcher()->send(HelperEvent::HELPER_USED, {.helper = std::string(HelpersModel::DRAGON)});
  };
  machine().tweens.to(
      *dragon, 3, {{&dragon->x, -dragon->width() - 50}},
      {.delay = 0.5, .ease = ease::linear, .update = std::move(onStep), .done = {*dragon, over}});
  return dragon;
}

void BoardEffects::flyMovesBombParticles(const std::vector<Blown>& bombs) {
  if (bombs.empty() || !bombsTakeMoves()) return;
  Container& layer = FxLayer::get();
  for (const Blown& bomb : bombs)
    Petal::fly(layer, bomb.color, layer.fromStage(bomb.at), movesCounter(), Petal::anyTime());
  int moves = int(bombs.size());
  _movesToTake += moves;
  machine().tweens.after(1, {*this, [this, moves] { onMovesBombBlowComplete(moves); }});
}

void BoardEffects::onMovesBombBlowComplete(int moves) {
  _movesToTake -= moves;
  if (!bombsTakeMoves()) return;
  GameModel& model = Context::gameModel();
  model.movesLeft(model.movesLeft() - moves);
  Context::dispatcher()->send(GameEvent::MOVES_TAKEN);

  core::TextStyle style = LayoutManager::askStyle("GameScreen.txtScore");
  style.width = int(style.width * 2.5), style.height = int(style.height * 2.5);
  style.size = std::floor(style.size * 2.5);
  style.color = 0xff0000;
  auto text = core::DisplayUtil::createTextFieldFromStyle(style);
  text->text("-" + std::to_string(moves));
  text->pivotX = style.width / 2., text->pivotY = style.height / 2.;
  constexpr double rise = 50;
  Point at = movesCounter();
  text->x = at.x, text->y = std::max(at.y, 2 * rise + text->pivotY);  // on the screen until it has risen
  text->scaleX = text->scaleY = 0;
  FxLayer::get().add(text);

  SequenceOptions options{.delay = 0.6, .done = ending(*text)};
  auto popUp = std::make_shared<Sequence>(machine().tweens, *text, options);
  popUp->then(*text, 0.3, {{&text->scaleX, 1}, {&text->scaleY, 1}});
  popUp->then(*text, 1.5, {{&text->y, -rise, true}});
  popUp->then(*text, 1.5, {{&text->y, -rise, true}, {&text->alpha, 0}});
  popUp->play();
}

}  // namespace game
