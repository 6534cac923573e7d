#include "view/game/manager/BoardEffects.h"

#include <map>

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayersManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/IBoosterEvent.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "view/game/manager/EncouragingMessage.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void BoardEffects::made() {
  Owner::made();
  instance = this;
}

void BoardEffects::onDispose() {
  if (instance == this) instance = nullptr;
  Owner::onDispose();
}

void BoardEffects::allowPetalsForMatch(const Gems& gems, std::string_view matchType) {
  size_t petals = 0;
  if (matchType == IBoosterEvent::MATCH_4.name) petals = 4;
  if (matchType == IBoosterEvent::MATCH_5.name || matchType == IBoosterEvent::MATCH_TL.name) petals = 5;
  for (size_t i = 0; i < std::min(petals, gems.size()); ++i) gems[i]->generatePetal = true;
}

void BoardEffects::allowPetalsForSomeGems(Gems& gems) {
  core::ArrayUtil::shuffleArray(gems);
  std::map<int, int> petals;  // by colour
  for (const GemPtr& gem : gems) {
    gem->generatePetal = false;
    gem->destroyedByBooster = true;
    ++petals[gem->color];
  }
  for (auto& [color, count] : petals) count = count > 2 ? (count + 1) / 3 : 0;
  for (const GemPtr& gem : gems)
    if (petals[gem->color]-- > 0) gem->generatePetal = true;
}

void BoardEffects::slowingAnnounceDestruction(const Gems& gems, double factor) {
  for (const GemPtr& gem : gems)
    if (gem->state().empty()) gem->slowingAD = factor;
}

void BoardEffects::encouragingMessageEffect2() {
  const Value& thresholds = Context::config()["ENCOURAGING_THRESHOLDS2"];
  GameModel& model = Context::gameModel();
  int reached = -1;
  for (int i = 0; i < int(thresholds.size()); ++i)
    if (model.gemsDestroyedThisMove >= thresholds[i].number()) reached = i;
  if (reached < 0 || reached >= int(model.gemsDestroyedMessages.size())) return;
  int& given = model.gemsDestroyedMessages[size_t(reached)];
  if (given != -1) return;
  given = reached;
  praise("emessage" + std::to_string(reached));
}

void BoardEffects::encouragingMessageEffect(int gemsNo, int color) {
  const Value& thresholds = Context::config()["ENCOURAGING_THRESHOLDS"];
  int level = int(thresholds.size());
  while (level > 0 && !(gemsNo >= thresholds[level - 1].number())) --level;
  if (level == 0) return;
  if (level == int(thresholds.size())) color = 0;
  praise("message" + std::to_string(color) + "-" + std::to_string(level));
}

void BoardEffects::praise(const std::string& name) { popUp(make<EncouragingMessage>(name)); }

void BoardEffects::announce(const std::string& text) { popUp(make<EncouragingMessage>(std::string(), text)); }

void BoardEffects::popUp(const std::shared_ptr<EncouragingMessage>& message) {
  if (Context::isMobile())
    core::AlignUtil::position(*message, core::AlignUtil::STAGE_WIDTH / 2, core::AlignUtil::STAGE_HEIGHT / 2);
  else
    core::LayoutManager::position(*message, "GameScreen.encouragingMessage");
  Context::layersManager().addChildAt(message, 0, core::LayersManager::PANELS_LAYER);  // under all panels
}

void BoardEffects::showCongratulation(int row, int column) {
  int cycle = Context::gameModel().cyclesCnt;
  if (cycle < 2) return;
  const Value& multipliers = GameModel::SCORING["multipliers"];
  int multiplier = multipliers[cycle].whole();
  if (multiplier == 0) multiplier = multipliers[int(multipliers.size()) - 1].whole();

  auto text = core::DisplayUtil::createTextField("Merge Pro Bold", 20, 0xff0000, 100, 30);
  text->text(Context::langManager().getLang("mult_grat" + std::to_string(multiplier)));
  text->pivotX = 50, text->pivotY = 15;
  Container& layer = container.parent() ? *container.parent() : container;
  Point at =
      layer.fromStage(container.toStage({column * Gem::GEM_SLOT_SIZE.x, (row + 1) * Gem::GEM_SLOT_SIZE.y}));
  text->x = at.x, text->y = at.y;
  layer.add(text);
  machine().tweens.to(*text, 1, {{&text->y, -50, true}}, {.done = ending(*text)});
}

Point BoardEffects::placeOf(const Gem& gem, const Container& layer) { return layer.fromStage(gem.pos()); }

Call<> BoardEffects::ending(Node& node) {
  return {node, [&node] { node.dispose(); }};
}

double BoardEffects::deviceScale() { return Context::isMobile() ? MOBILE_SCALE : 1; }

BoardEffects::ImagePtr BoardEffects::show(Container& layer, std::string_view texture, Point at,
                                          Point anchor) {
  Region region = BoardUtils::instance->getCTexture(texture);
  if (!region) return nullptr;
  auto image = make<Image>(std::move(region));
  place(*image, at, anchor);
  return layer.add(image);
}

std::shared_ptr<MovieClip> BoardEffects::showClip(Container& layer, std::string_view name, Point at,
                                                  const ClipLook& look) {
  const auto& frames = BoardUtils::instance->getCTextures(name);
  if (frames.empty()) return nullptr;
  auto clip = make<MovieClip>(frames, look.fps);
  place(*clip, at, look.anchor);
  clip->scaleX = clip->scaleY = look.scale;
  layer.add(clip);
  if (look.delay > 0)
    machine().tweens.after(look.delay, {*clip, [&clip = *clip] { core::DisplayUtil::playAndDispose(clip); }});
  else
    core::DisplayUtil::playAndDispose(*clip);
  return clip;
}

void BoardEffects::place(Image& image, Point at, Point anchor) {
  image.pivotX = image.region().width * anchor.x, image.pivotY = image.region().height * anchor.y;
  image.x = at.x, image.y = at.y;
  image.touchable = false;
}

}  // namespace game
