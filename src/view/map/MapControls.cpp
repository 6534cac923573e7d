#include "view/map/MapControls.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/ProductEvent.h"
#include "events/ProfileEvent.h"
#include "events/TutorialEvent.h"
#include "model/DailyBonusModel.h"
#include "model/EndGameLoopModel.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/PromotionModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/Offline.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/app/SettingsPanel2.h"
#include "view/endless/EglButtonBar.h"
#include "view/map/MapScreen.h"
#include "view/map/PermanentHelper.h"
#include "view/parts/CashBar.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/ExperienceBar.h"
#include "view/parts/GiftsNotification.h"
#include "view/parts/LivesBar.h"
#include "view/parts/Parts.h"
#include "view/parts/TotalScoreBar.h"
#include "view/shop/DealsPanel.h"
#include "view/shop/SpecialSaleBar.h"
#include "view/shop/SpecialSalePanel.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

using Panel = OpenPanelEvent;

constexpr double SLIDE_WAY = 200, SLIDE_TIME = 0.5;
constexpr double LEADERBOARD_BELOW = 120, LEADERBOARD_HEIGHT = 70;
constexpr double GAP = 10;  // between the buttons in the lower right corner, and to their tips

// From one side button to the next. On a wide stage they all stand closer together, above the settings.
double step() { return WideStage::is() ? 110 : Context::isMobile() ? 130 : 100; }
double top() {
  double usual = LayoutManager::ask("MapScreen.giftsButton.y").number(0);
  return WideStage::is() ? usual - 26 : usual + TallStage::margin();
}

void open(const Panel::Type& panel) { Context::root().send(panel); }
void openOnline(const Panel::Type& panel) { Context::isOnline() ? open(panel) : tellOffline(); }

void openQuests() {
  Context::root().send(TutorialEvent::CLOSE_TUTORIAL);
  open(Panel::QUESTS_PANEL);
}

void openStory() { Context::root().send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::STORY_SCREEN}); }

void openTournament() {
  Context::root().send(TutorialEvent::CLOSE_TUTORIAL);
  if (Context::tourneySystem().userNeverPlayed()) Context::callsMap().funnelT("tourClick");
  open(Context::profileModel().tournamentCooldown() > 0 ? Panel::TOURNAMENT_COOLDOWN_PANEL
                                                        : Panel::TOURNAMENT_START_PANEL);
}

void tellNoNetwork() { Context::root().send(OpenAlertEvent::OFFLINE_ALERT); }
void openMoreGames() { Context::isOnline() ? open(Panel::CROSS_PROMOTION_PANEL) : tellNoNetwork(); }
void signIn() { Context::isOnline() ? Context::userModel().loginUser() : tellOffline(); }

void tipBelow(Node& button, std::string_view key) {
  Parts::tip(button, key, {.align = std::string(AlignUtil::ALIGN_LEFT_BOTTOM), .offset = Point{0, GAP}});
}

std::shared_ptr<CountBubble> addBubble(Button& button, std::shared_ptr<CountBubble> bubble) {
  LayoutManager::position(*bubble, "GiftsNotification.buttonOffset");
  return button.container().add(std::move(bubble));
}

// The middle of its left edge: its panel grows from there.
Point originOf(const Node& part) { return {part.x, std::trunc(part.y + part.height() / 2)}; }

}  // namespace

void MapControls::made() {
  Container::made();
  addBars();
  addLeftButtons();
  addRightButtons();
  if (MapScreen::ENABLE_PERMANENT_HELPERS) addPermanentHelpers();
  if (Context::isMobile()) addPhoneButtons();
  add(make<SettingsPanel2>())->init();
  place();
  GameApp& root = Context::root();
  root.on<&MapControls::place>(ScreenEvent::RESIZE, *this);
  root.on<&MapControls::updateLeftButtons>(ProductEvent::DEAL_SUCCEED, *this);
  root.on<&MapControls::updateEglButton>(GameEvent::END_GAME_LOOP_LEVEL_UPDATE, *this);
  if (_dailyBonus) root.on<&MapControls::updateRightButtons>(ProfileEvent::TICK, *this);  // free at midnight
}

void MapControls::addBars() {
  auto addBar = [this](auto bar, const std::string& name) {
    bar->name = name;
    _bars.push_back(add(bar));
    return bar;
  };
  if (MapScreen::ENABLE_COINS) _coinsBar = addBar(make<CoinsBar>(), "coinsBar");
  if (MapScreen::ENABLE_CASH) addBar(make<CashBar>(), "cashBar");
  _livesBar = addBar(make<LivesBar>(), "livesBar");
  if (MapScreen::ENABLE_EXPERIENCE) addBar(make<ExperienceBar>(), "experienceBar");
  if (MapScreen::ENABLE_TOTAL_SCORE) addBar(make<TotalScoreBar>(), "totalScoreBar");
  if (ProductsModel::SPECIAL_SALE_ENABLED) _specialSaleBar = addBar(make<SpecialSaleBar>(), "specialSaleBar");
  _eglButtonBar = addBar(make<EglButtonBar>(), "eglButtonBar");
}

// The name is also that of its picture, and of its place in the layout.
MapControls::ButtonPtr MapControls::addButton(const std::string& name, std::string_view label,
                                              void (*press)()) {
  auto button = Parts(*this, "MapScreen").button(name, name, {*this, press}, label);
  button->visible(false);
  return button;
}

void MapControls::addLeftButtons() {
  if (MapScreen::ENABLE_GIFTS) {
    _gifts = addButton("giftsButton", "button_gifts", [] { openOnline(Panel::GIFTS_PANEL); });
    Parts::tip(*_gifts, "tooltip_gifts");
    addBubble(*_gifts, make<GiftsNotification>());
  }
  if (MapScreen::ENABLE_STORY) {
    _story = addButton("storyButton", "button_story", openStory);
    Parts::tip(*_story, "tooltip_story");
  }
  _quests = addButton("questsButton", "quests_button", openQuests);
  Parts::tip(*_quests, "tooltip_quests");
  if (SetupMap::TOURNAMENT_MODE) {
    _tournament = addButton("tournamentButton", "button_tournamentButton", openTournament);
    _leaderboard = addButton("tleaderboardButton", "button_tleaderboardButton",
                             [] { open(Panel::TOURNAMENT_LEADERBOARD); });
    tipBelow(*_leaderboard, "tooltip_tleaderboard");
  }
  if (MapScreen::ENABLE_DEAL && SetupMap::DEAL_ALLOWED) {
    _deal = addButton("dealButton", "button_deal", [] { openOnline(Panel::DEALS_PANEL); });
    tipBelow(*_deal, "tooltip_deals");
    addBubble(*_deal, make<DealsNotification>());
  }
}

void MapControls::addRightButtons() {
  if (SetupMap::TOGGLE_DAILY_BONUS && DailyBonusModel::ENABLE_DAILY_BONUS) {
    _dailyBonus =
        addButton("dailyBonusButton", "button_dailyBonus", [] { openOnline(Panel::DAILY_BONUS_PANEL); });
    tipBelow(*_dailyBonus, "tooltip_dailyBonus");
    _freeSpin = addBubble(*_dailyBonus, make<CountBubble>());
  }
  if (MapScreen::ENABLE_MORE_GAMES && PromotionModel::ENABLE_CROSS_PROMOTION)
    _moreGames = addButton("moreGamesButton", "button_moregames", openMoreGames);
}

void MapControls::addPermanentHelpers() {
  _permanentHelpers = Parts(*this, "MapScreen").group("permanentHelpersGroup", Group::HORIZONTAL_LAYOUT);
  for (const auto& helper : Context::helpersModel().permanentHelpers())
    _permanentHelpers->add(make<PermanentHelper>(helper));
}

void MapControls::addPhoneButtons() {
  _offline = Parts(*this, "MapScreen").button("offlineIcon", "offlineButton", {*this, tellNoNetwork});
  _signIn = addButton("fbButton", "button_facebook", signIn);
  _earn = addButton("fbEarnButton", "button_fb", signIn);
  _earn->label(Context::langManager().getLang("button_fb", Context::config()["MERGE_GUEST_BONUS"].whole()));
}

void MapControls::updateButtons() {
  updateLeftButtons();
  updateRightButtons();
  if (Context::isMobile()) updatePhoneButtons();
  updateEglButton();
}

// A button that appears slides in from its side. Only its pivot moves: its place may change meanwhile.
void MapControls::show(const ButtonPtr& button, bool visible, double delay) {
  if (!button) return;
  bool comes = visible && !button->visible();
  button->visible(visible);
  if (!comes) return;
  machine().tweens.killAll(*button);  // it may still be on its way from the last time
  button->pivotX = 0;
  double way = button->x < AlignUtil::STAGE_WIDTH / 2 ? SLIDE_WAY : -SLIDE_WAY;
  machine().tweens.from(*button, SLIDE_TIME, {{&button->pivotX, way}}, {.delay = delay});
}

void MapControls::updateLeftButtons() {
  bool isConnected = Context::isFBConnected();
  show(_gifts, isConnected && FriendsModel::ENABLE_LIFE_GIFT, 1);
  show(_story, true, 1);
  _quests->visible(Context::userModel().getMaxCompletedLevel() >= Context::levelsModel().firstQuestAfter());
  show(_tournament, isConnected, 1.5);
  show(_leaderboard, isConnected && SetupMap::TL_SHOW_ICON, 1.5);
  show(_deal, SetupMap::DEAL_ALLOWED, 1.6);
  placeLeftButtons();
}

// Gifts and duels keep their places while their buttons are hidden.
void MapControls::placeLeftButtons() {
  double y = top() + step();
  auto put = [&y](const ButtonPtr& button) {
    if (button) button->y = std::exchange(y, y + step());
  };
  if (_gifts) _gifts->y = top();
  put(_story);
  if (_quests->visible()) put(_quests);
  put(_tournament);
  if (_leaderboard && SetupMap::TL_SHOW_ICON)
    _leaderboard->y = _tournament->y + LEADERBOARD_BELOW, y += LEADERBOARD_HEIGHT;
  put(_deal);
  if (!_deal) return;
  bool isBeside = WideStage::is();  // the column is full, so it stands beside the gifts
  _deal->x = _quests->x + (isBeside ? 140 : 0);
  if (isBeside) _deal->y = top();
  DealsPanel::startPos = originOf(*_deal);
}

void MapControls::updateRightButtons() {
  const DailyBonusModel& bonus = Context::dailyBonusModel();
  if (_dailyBonus) {
    bool canSpin = bonus.freeSpin() || DailyBonusModel::SPIN_COST != 0;
    show(_dailyBonus, !Context::isUnidentified() && bonus.loaded() && canSpin, 1.5);
    _freeSpin->value(bonus.freeSpin());
  }
  show(_moreGames, PromotionModel::hasPromoData(), 1.8);
  placeRightButtons();
}

void MapControls::placeRightButtons() {
  double y = top();
  if (_dailyBonus) _dailyBonus->y = y;
  if (_moreGames) _moreGames->y = y + (_dailyBonus && _dailyBonus->visible() ? step() : 0);
}

void MapControls::updatePhoneButtons() {
  bool isOnline = Context::isOnline(), isGuest = Context::isRegisteredGuest();
  bool canSignIn = isOnline && !Context::isFBConnected();
  _offline->visible(!isOnline);
  _signIn->visible(canSignIn && !isGuest);
  _earn->visible(canSignIn && isGuest);
  if (_specialSaleBar) _specialSaleBar->visible(isOnline && Context::profileModel().getSaleCooldown() > 0);
}

void MapControls::updateEglButton() {
  _eglButtonBar->visible(Context::endGameLoopModel().isAvailable());
  if (_eglButtonBar->visible()) _eglButtonBar->updateButton();
  placeEglButton();
}

// In the lower right corner, above the button to sign in.
void MapControls::placeEglButton() {
  double bottom = AlignUtil::STAGE_HEIGHT - TallStage::margin();
  for (const ButtonPtr& button : {_signIn, _earn})
    if (button && button->visible()) bottom = button->y;
  _eglButtonBar->y = bottom - GAP - LayoutManager::ask("MapScreen.eglButtonBar.height").number(0);
}

void MapControls::place() {
  std::vector<std::shared_ptr<Node>> upper = _bars;
  if (_offline) upper.push_back(_offline);
  for (const auto& part : upper)
    LayoutManager::position(*part, "MapScreen." + part->name, {0, TallStage::margin()});
  placeLeftButtons();
  placeRightButtons();
  for (const std::shared_ptr<Node>& part : std::initializer_list<std::shared_ptr<Node>>{
           _dailyBonus, _moreGames, _offline, _signIn, _earn, _specialSaleBar, _eglButtonBar})
    if (part) LayoutManager::positionFromRight(*part, "MapScreen." + part->name);
  for (const ButtonPtr& button : {_signIn, _earn}) {
    if (!button) continue;
    LayoutManager::positionFromBottom(*button, "MapScreen." + button->name);
    button->y -= TallStage::margin();
  }
  if (_specialSaleBar) SpecialSalePanel::startPos = originOf(*_specialSaleBar);
  if (_permanentHelpers) placePermanentHelpers();
  placeEglButton();
}

// The layout tells the distance from the lower edge and, on phones, from the right one.
void MapControls::placePermanentHelpers() {
  Point margin = LayoutManager::askPoint("MapScreen.permanentHelpersGroup").value_or(Point());
  Group& row = *_permanentHelpers;
  row.x = Context::isMobile() ? AlignUtil::STAGE_WIDTH - row.width() - margin.x : margin.x;
  row.y = AlignUtil::STAGE_HEIGHT - TallStage::margin() - row.height() - margin.y;
}

}  // namespace game
