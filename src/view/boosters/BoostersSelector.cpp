#include "view/boosters/BoostersSelector.h"

#include <algorithm>

#include "ads/AdManager.h"
#include "ads/AdvertBoosters.h"
#include "ads/AdvertStats.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/ui/Group.h"
#include "core/utils/DisplayUtil.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/ProfileEvent.h"
#include "events/TutorialEvent.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "util/Callback.h"
#include "view/parts/BoosterToolTip.h"
#include "view/parts/HoldTips.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

// The lesson that explains a booster; empty when there is none.
const char* lessonOf(std::string_view booster) {
  return booster == HelpersModel::STRIPES       ? "level20_1_stripped"
         : booster == HelpersModel::WRAPS       ? "level43_1_xblow"
         : booster == HelpersModel::MOVES_BONUS ? "level14_1_extraMoves"
                                                : "";
}

void sendAdStats() {
  const char* placement = "preColorbomb";
  AdvertStats::addWatched(placement);
  AdvertStats::addAward(
      placement,
      Value::map({{"currency_name", "colorBomb"}, {"currency_val", 1}, {"currency_type", "booster"}}));
  Context::callsMap().sendStatsEvents();
}

}  // namespace

void BoostersSelector::made() {
  Container::made();
  _adverts = add(make<Container>());
  auto row = add(make<core::Group>(core::Group::HORIZONTAL_LAYOUT,
                                   LayoutManager::ask("BoostersSelector.boostersGroup.gap").number(0)));
  LayoutManager::position(*row, "BoostersSelector.boostersGroup");
  _row = row;
  _tips = make<HoldTips>(HoldTips::MakeTip{
      *this, [this](const Button& button, std::shared_ptr<Node>& tip) { makeTip(button, tip); }});
  HelpersModel& model = Context::helpersModel();
  int place = 0;
  for (const auto& helper :
       model.filterByMode(model.preLevelHelpers(), Context::levelsModel().getMode(_levelNo)))
    addBooster(*helper, place++);
  offerAdverts();
  Context::dispatcher()->on<&BoostersSelector::onHelperData>(HelperEvent::HELPER_DATA_CHANGE, *this);
  if (AUTO_SELECT_BOOSTERS && !TutorialsModel::isBoosterTutorial(_levelNo))
    restoreSelection();
  else
    clearSelectedBoosters();
}

void BoostersSelector::addBooster(const HelperVO& helper, int place) {
  core::AssetsManager& assets = Context::assetsManager();
  core::LangManager& lang = Context::langManager();
  std::string name = helper.name;
  Item& item = _boosters[name];
  item.button = Button::createToggleButton(assets.getTexture("panels/booster"),
                                           assets.getTexture("panels/boosterActive"),
                                           {*this, [this, name] { onSelect(name); }});
  Button& button = *item.button;
  button.name = name;
  button.data = name;
  addIcon(button, name, place);
  _row->add(item.button);
  if (isLocked(helper)) {
    auto grey = std::make_shared<ColourFilter>();
    grey->saturation(-1);
    button.filter = grey;
    button.isEnabled(false);
    if (!Context::isMobile())
      return Context::popUpManager().assignToolTip(lang.getLang("tooltip_unlockHelper", helper.minLevel),
                                                   button);
  } else {
    Parts parts(button.container(), "BoostersSelector");
    item.amount = parts.text("txtAmount", "");
    item.addButton = parts.picture("btnAdd", "bars/addButton3");
    addAdvert(item, helper);
    updateView(name);
  }
  _tips->watch(button);
}

void BoostersSelector::addIcon(Button& button, const std::string& name, int place) {
  const Value offsets = LayoutManager::ask("BoostersSelector.boostersOffsets")[place];
  Button::addIcon(button, Context::assetsManager().getTexture("helpers/" + name),
                  AlignUtil::ALIGN_CENTER_MIDDLE, {offsets[0].number(0), offsets[1].number(0)},
                  offsets[2].number(0));
}

void BoostersSelector::addAdvert(Item& item, const HelperVO& helper) {
  bool isPhone = SetupMap::PLATFORM != core::DisplayUtil::OTHER_SYSTEM;
  if (!isPhone || !Context::adManager().active() || advertFor(helper.name).empty()) return;
  Button::Call watch{*this, [this, name = helper.name] { watchAdvert(name); }};
  item.advert = Parts(*_adverts, "BoostersSelector").button("btnAdvFree", "btnAdvBooster", std::move(watch));
  item.advert->name = advertFor(helper.name);
  item.advert->x += _row->x + item.button->x;
  item.advert->y += _row->y;
}

// Until its level is reached.
bool BoostersSelector::isLocked(const HelperVO& helper) const {
  return std::max(Context::userModel().getMaxCompletedLevel(), _levelNo) < helper.minLevel;
}

void BoostersSelector::updateView(const std::string& name) {
  auto found = _boosters.find(name);
  if (found == _boosters.end() || !found->second.amount) return;
  const Item& item = found->second;
  int amount = Context::helpersModel().getAmount(name);
  static_cast<TextField&>(*item.amount).text(std::to_string(amount));
  item.addButton->visible(amount == 0);
  if (item.button->isSelected() && amount == 0) {
    item.button->setSelected(false);
    deselect(name);
  }
  item.amount->visible(amount > 0 && !item.button->isSelected());
}

std::vector<std::string> BoostersSelector::selectedBoosters() const {
  return Context::helpersModel().filterByMode(_selectedBoosters, Context::levelsModel().getMode(_levelNo));
}

// A booster that was chosen on its own level is still locked on earlier ones.
void BoostersSelector::restoreSelection() {
  for (const std::string& name : selectedBoosters()) {
    auto found = _boosters.find(name);
    if (found == _boosters.end()) continue;
    if (found->second.button->isEnabled() && Context::helpersModel().getAmount(name) > 0)
      found->second.button->setSelected(true);
    else
      std::erase(_selectedBoosters, name);
    updateView(name);
  }
}

void BoostersSelector::onSelect(const std::string& name) {
  if (_boosters.at(name).button->isSelected())
    select(name);
  else
    deselect(name);
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL, {.tutorialId = lessonOf(name)});
}

void BoostersSelector::select(const std::string& name) {
  HelpersModel& model = Context::helpersModel();
  auto helper = model.getHelper(name);
  _selectedBoosters.push_back(name);
  if (helper->amount == 0 && helper->cost > 0) {
    auto closed = [this] { updateViews(); };  // whether the player bought it or not
    Context::dispatcher()->send(OpenPanelEvent::PURCHASE_PANEL,
                                {.initObj = with(BoosterOffer{name, Callback::of({*this, closed})})});
  } else if (helper->amount == 0) {
    model.buyHelperPackage(name);
  }
  if (_boosters.at(name).amount) _boosters.at(name).amount->visible(false);
  Context::soundsManager().playSound("boosterSelect");
}

void BoostersSelector::deselect(const std::string& name) {
  std::erase(_selectedBoosters, name);
  const Item& item = _boosters.at(name);
  if (item.amount) item.amount->visible(Context::helpersModel().getAmount(name) > 0);
}

void BoostersSelector::updateViews() {
  for (const auto& [name, item] : _boosters) updateView(name);
}

// Adverts take a while to load: each second shows the buttons of those that are ready.
void BoostersSelector::offerAdverts() {
  Context::dispatcher()->on<&BoostersSelector::updateAdverts>(ProfileEvent::TICK, *this);
  updateAdverts();
}

void BoostersSelector::updateAdverts() {
  for (const auto& [name, item] : _boosters)
    if (item.advert) item.advert->visible(Context::adManager().isAdReadyForTrigger(advertFor(name)));
}

void BoostersSelector::watchAdvert(const std::string& name) {
  for (const auto& [other, item] : _boosters)
    if (item.advert) item.advert->visible(false);
  Dispatcher& root = *Context::dispatcher();
  root.off<&BoostersSelector::updateAdverts>(ProfileEvent::TICK, *this);
  root.on<&BoostersSelector::onAdShown>(AdEvent::AD_SHOWN, *this);
  root.on<&BoostersSelector::endAdvert>(AdEvent::AD_DISMISSED, *this);
  auto onEarned = [name] {  // also when the panel has closed meanwhile
    Context::helpersModel().rewardHelper(name, 1, true);
    Context::helpersModel().addHelperForcedByAd(name);
    sendAdStats();
  };
  Context::adManager().tryToShowAd(Value::map({{"trigger", advertFor(name)}, {"helper", name}}),
                                   {Context::helpersModel(), onEarned});
}

void BoostersSelector::endAdvert() {
  Dispatcher& root = *Context::dispatcher();
  root.off<&BoostersSelector::onAdShown>(AdEvent::AD_SHOWN, *this);
  root.off<&BoostersSelector::endAdvert>(AdEvent::AD_DISMISSED, *this);
  offerAdverts();
}

void BoostersSelector::onAdShown(const AdEvent& event) {
  std::string name = event.triggerData["helper"].text();
  auto found = _boosters.find(name);
  if (found == _boosters.end()) return endAdvert();
  found->second.button->setSelected(true);
  updateView(name);
  if (std::ranges::find(_selectedBoosters, name) == _selectedBoosters.end())
    _selectedBoosters.push_back(name);
  endAdvert();
}

void BoostersSelector::makeTip(const Button& button, std::shared_ptr<Node>& tip) {
  auto made = add(make<BoosterToolTip>());
  made->update(button.data.text(), {_row->x + button.x + button.width() / 2, _row->y + button.y + 3},
               _levelNo);
  tip = made;
}

}  // namespace game
