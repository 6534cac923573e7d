#include "view/boosters/HelpersBar.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/Callback.h"
#include "view/boosters/HelperToolTip.h"
#include "view/game/systems/InputSystem.h"
#include "view/parts/HoldTips.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

struct Icon {
  std::string_view helper;
  double scale;
  Point at;
  const char *armature, *animation;
  double speed;
};
constexpr Icon ICONS[] = {
    {HelpersModel::SMASH, 0.8, {10, 10}, "boosterHammerAnim", "hammerHelper", 0.5},
    {HelpersModel::SWITCH, 0.82, {5, 7}, "boosterSwapAnim", "swapHelper", 0.7},
    {HelpersModel::DRAGON, 0.8, {8, 5}, "boosterDrillAnim", "drillHelper", 0.5},
    {HelpersModel::DETONATE_ANIMALS, 0.75, {15, 5}, "boosterDetonatorAnim", "detonateHelper", 0.5}};

// While one of these lessons explains a booster, no tip does.
constexpr std::string_view LESSONS[] = {"level27_1_hammer", "level12_1_swap", "level38_2_detonate",
                                        "level18_1_drill"};

}  // namespace

// A booster may be used on its own level, and on all others once that level is passed.
bool HelpersBar::isUnlocked(const HelperVO& helper) {
  UserModel& user = Context::userModel();
  return user.currentLevel == helper.minLevel || user.getLevelStars(helper.minLevel) > 0;
}

void HelpersBar::made() {
  Container::made();
  _helpersGroup = add(make<core::Group>(core::Group::TILE_LAYOUT));
  applyLayout();
  _tips = make<HoldTips>(HoldTips::MakeTip{
      *this, [this](const Button& button, std::shared_ptr<Node>& tip) { makeTip(button, tip); }});
  Dispatcher& root = *Context::dispatcher();
  root.on<&HelpersBar::updateAvailability>(GameEvent::WAND_AVAILABILITY_CHANGE, *this);
  root.on<&HelpersBar::updateAvailability>(GameEvent::DA_AVAILABILITY_CHANGE, *this);
  root.on<&HelpersBar::updateHelperView>(HelperEvent::HELPER_DATA_CHANGE, *this);
  if (Context::isMobile()) root.on<&HelpersBar::applyLayout>(core::ScreenEvent::RESIZE, *this);
}

void HelpersBar::onDispose() {
  removeHelpers();
  Container::onDispose();
}

void HelpersBar::applyLayout() {
  const Value layout = LayoutManager::ask("HelpersBar.helpersGroup");
  Region tile = Context::assetsManager().getTexture("bars/helper");
  _helpersGroup->standardWidth(tile.width);
  _helpersGroup->standardHeight(tile.height);
  _helpersGroup->horizontalGap(layout["horizontalGap"].number(0));
  _helpersGroup->verticalGap(layout["verticalGap"].number(0));
  _helpersGroup->requestedColumns(layout["requestedColumns"].whole(4));
}

void HelpersBar::removeHelpers() {
  _tips->clear();
  for (auto& [name, item] : _helpers)
    if (item.icon) item.icon->dispose();
  _helpers.clear();
  _helpersGroup->removeAll(true);
}

void HelpersBar::updateHelpers() {
  removeHelpers();
  HelpersModel& model = Context::helpersModel();
  std::string mode = Context::levelsModel().getMode(Context::userModel().currentLevel);
  for (const auto& helper : model.filterByMode(model.inGameHelpers(), mode)) addHelper(*helper);
  updateAvailability();
}

void HelpersBar::addHelper(const HelperVO& helper) {
  std::string name = helper.name;
  Item& item = _helpers[name];
  item.unlocked = SetupMap::ALL_HELPERS || isUnlocked(helper);
  item.button = Button::createButton(Context::assetsManager().getTexture("bars/helper"));
  Button& button = *item.button;
  button.name = name;
  button.data = name;
  button.action = {*this, [this, name] { onHelper(name); }};
  LayoutManager::scale(button, "HelpersBar.helpersGroup");
  addIcon(item, helper);
  Parts parts(button.container(), "HelpersBar");
  if (ENABLE_HELPER_LABELS) parts.text("label", Context::langManager().getLang("helper_" + name));
  item.amountHolder = parts.picture("numBg", "bars/boosterAmountBg");
  item.amount = parts.text("txtAmount", "");
  item.addButton = parts.picture("addButton", "bars/addButton3");
  _helpersGroup->add(item.button);
  updateHelperView({.helper = name});

  if (item.unlocked || Context::isMobile())
    _tips->watch(button);
  else
    Context::popUpManager().assignToolTip(
        Context::langManager().getLang("tooltip_unlockHelper", helper.minLevel), button);
  button.isEnabled(item.unlocked);
}

void HelpersBar::addIcon(Item& item, const HelperVO& helper) {
  core::AnimationsManager& animations = Context::animationsManager();
  Container& content = item.button->container();
  auto icon = std::ranges::find(ICONS, helper.name, &Icon::helper);
  bool isKnown = icon != std::end(ICONS);
  if (isKnown && item.unlocked) item.icon = animations.createArmature(icon->armature, "anima");
  if (item.icon) {
    std::string layout = "HelpersBar." + helper.name;
    Node& display = *content.add(item.icon->display());
    LayoutManager::position(display, layout);
    display.scaleX = display.scaleY = LayoutManager::ask(layout)["scale"].number(1);
    item.icon->timeScale = icon->speed;
    return animate(*item.icon, icon->animation);
  }
  auto still = content.add(make<Image>(Context::assetsManager().getTexture("helpers/" + helper.name)));
  still->scaleX = still->scaleY = isKnown ? icon->scale : 0.8;
  still->x = isKnown ? icon->at.x : 10, still->y = isKnown ? icon->at.y : 10;
}

void HelpersBar::animate(Armature& icon, const char* animation) {
  icon.play(animation, 1);
  machine().tweens.after(core::MathUtil::randomNumber(MIN_ANIM_DELAY, MAX_ANIM_DELAY),
                         {icon, [this, &icon, animation] { animate(icon, animation); }});
}

void HelpersBar::updateHelperView(const HelperEvent& event) {
  auto found = _helpers.find(event.helper);
  if (found == _helpers.end()) return;
  const Item& item = found->second;
  int amount = Context::helpersModel().getAmount(event.helper);
  item.amount->text(std::to_string(amount));
  item.amount->visible(amount > 0);
  item.amountHolder->visible(amount > 0);
  item.addButton->visible(amount == 0);
}

void HelpersBar::updateAvailability() {
  GameModel& model = Context::gameModel();
  auto allow = [this](std::string_view name, bool can) {
    auto found = _helpers.find(std::string(name));
    if (found != _helpers.end() && found->second.unlocked) found->second.button->isEnabled(can);
  };
  allow(HelpersModel::WAND, model.canUseWand());
  allow(HelpersModel::DETONATE_ANIMALS, model.canUseDetonateAnimals());
}

void HelpersBar::onHelper(const std::string& name) {
  const InputSystem* input = InputSystem::instance;
  if (!input || input->disabled) return;
  HelpersModel& model = Context::helpersModel();
  auto helper = model.getHelper(name);
  auto use = [this, name] { useHelper(name); };
  if (helper->amount == 0 && helper->cost > 0)
    Context::dispatcher()->send(OpenPanelEvent::PURCHASE_PANEL,
                                {.initObj = with(BoosterOffer{name, Callback::of({*this, use})})});
  else if (helper->amount > 0 || model.buyHelperPackage(name))
    use();
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  _tips->clear();
}

// Also called when an offer closes, whether the player bought the booster or not. The level may be over.
void HelpersBar::useHelper(const std::string& name) {
  const InputSystem* input = InputSystem::instance;
  if (!input || input->disabled || input->armed() == name || Context::helpersModel().getAmount(name) == 0)
    return;
  Context::soundsManager().playSound("boosterSelect");
  Context::helpersModel().useHelper(name);
}

void HelpersBar::makeTip(const Button& button, std::shared_ptr<Node>& tip) {
  auto made = add(make<HelperToolTip>());
  Rect at = button.bounds(this);
  made->update(button.data.text(), {at.x + at.width / 2, at.bottom()});
  made->visible(std::ranges::none_of(
      LESSONS, [](auto lesson) { return Context::tutorialsModel().isTutorialDisplayed(lesson); }));
  tip = made;
}

}  // namespace game
