#include "controller/EventsMap.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ServiceErrorEvent.h"
#include "core/managers/LayersManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "events/Openings.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "util/PEUtil.h"
#include "util/WideStage.h"
#include "view/app/ConnectingPanel.h"
#include "view/app/CrossPromotionPanel.h"
#include "view/app/LocalesPanel.h"
#include "view/app/LogoutAlert.h"
#include "view/app/OfflineAlert.h"
#include "view/app/RatePanel.h"
#include "view/app/ServerErrorAlert.h"
#include "view/app/UpdateAppAlert.h"
#include "view/app/WelcomePanel.h"
#include "view/boosters/PurchasePanel.h"
#include "view/duels/TournamentCooldownPanel.h"
#include "view/duels/TournamentEndLevelPanel.h"
#include "view/duels/TournamentInfoAlert.h"
#include "view/duels/TournamentLeaderboardPanel.h"
#include "view/duels/TournamentSecondChancePanel.h"
#include "view/duels/TournamentStartPanel.h"
#include "view/endless/LevelEndPanelEgl.h"
#include "view/endless/LevelStartPanelEgl.h"
#include "view/endless/RewardPanelEgl.h"
#include "view/friends/GiftsPanel.h"
#include "view/friends/InviteFriendsPanel.h"
#include "view/friends/LikePanel.h"
#include "view/friends/PassedFriendPanel.h"
#include "view/friends/PermissionsPanel.h"
#include "view/friends/SendLivesPanel.h"
#include "view/friends/SharePanel.h"
#include "view/lessons/TutorialPanel.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/LevelEndPanel.h"
#include "view/level/LevelGoalAlert.h"
#include "view/level/LevelStartPanel.h"
#include "view/level/MovesBlowAlert.h"
#include "view/level/NoPossibleMovesAlert.h"
#include "view/level/OutOfMovesAlert.h"
#include "view/level/PausedGameAlert.h"
#include "view/quests/QuestsPanel.h"
#include "view/shop/AddCurrencyPanel.h"
#include "view/shop/AddLivesPanel.h"
#include "view/shop/AwardCoinAlert.h"
#include "view/shop/DailyBonusPanel.h"
#include "view/shop/DealsPanel.h"
#include "view/shop/NoCurrencyAlert.h"
#include "view/shop/NoLivesAlert.h"
#include "view/shop/SpecialSalePanel.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

// Seconds for what comes over the board while the player may still be tapping there: no touch counts until it
// stands.
constexpr double OVER_BOARD = 0.8;

template <class Event>
using Routes = std::vector<std::pair<typename Event::Type, PanelClass>>;

// What each request opens; without a class nothing.
const Routes<OpenAlertEvent>& alerts() {
  using E = OpenAlertEvent;
  static const Routes<E> routes = {{E::AWARD_COIN_ALERT, PanelClass::of<AwardCoinAlert>()},
                                   {E::EXIT_GAME_ALERT, PanelClass::of<ExitGameAlert>()},
                                   {E::LEVEL_GOAL_ALERT, PanelClass::of<LevelGoalAlert>()},
                                   {E::NO_CURRENCY_ALERT, PanelClass::of<NoCurrencyAlert>()},
                                   {E::NO_LIVES_ALERT, PanelClass::of<NoLivesAlert>()},
                                   {E::EGL_OFFLINE_ALERT, PanelClass::of<EglOfflineAlert>()},
                                   {E::NO_POSSIBLE_MOVES_ALERT, PanelClass::of<NoPossibleMovesAlert>()},
                                   {E::MOVES_BLOW_ALERT, PanelClass::of<MovesBlowAlert>()},
                                   {E::OUT_OF_MOVES_ALERT, PanelClass::of<OutOfMovesAlert>()},
                                   {E::PAUSED_GAME_ALERT, PanelClass::of<PausedGameAlert>()},
                                   {E::UPDATE_APP_ALERT, PanelClass::of<UpdateAppAlert>()},
                                   {E::OFFLINE_ALERT, PanelClass::of<OfflineAlert>()},
                                   {E::SERVER_ERROR_ALERT, PanelClass::of<ServerErrorAlert>()},
                                   {E::LOGOUT_ALERT, PanelClass::of<LogoutAlert>()},
                                   {E::TOURNAMENT_INFO_ALERT, PanelClass::of<TournamentInfoAlert>()}};
  return routes;
}

const Routes<OpenPanelEvent>& panels() {
  using E = OpenPanelEvent;
  static const Routes<E> routes = {
      {E::ADD_CURRENCY_PANEL, PanelClass::of<AddCurrencyPanel>()},
      {E::ADD_LIVES_PANEL, PanelClass::of<AddLivesPanel>()},
      {E::DAILY_BONUS_PANEL, PanelClass::of<DailyBonusPanel>()},
      {E::GIFTS_PANEL, PanelClass::of<GiftsPanel>()},
      {E::LIKE_PANEL, PanelClass::of<LikePanel>()},
      {E::SHARE_PANEL, PanelClass::of<SharePanel>()},
      {E::RATE_PANEL, PanelClass::of<RatePanel>()},
      {E::PERMANENT_HELPER_PANEL, {}},
      {E::PASSED_FRIEND_PANEL, PanelClass::of<PassedFriendPanel>()},
      {E::INVITE_FRIENDS_PANEL, PanelClass::of<InviteFriendsPanel>()},
      {E::SEND_LIVES_PANEL, PanelClass::of<SendLivesPanel>()},
      {E::LEVEL_START_PANEL, PanelClass::of<LevelStartPanel>()},
      {E::LEVEL_END_PANEL, PanelClass::of<LevelEndPanel>()},
      {E::LOCALES_PANEL, PanelClass::of<LocalesPanel>()},
      {E::UNLOCK_PANEL, {}},
      {E::TUTORIAL_PANEL, PanelClass::of<TutorialPanel>()},
      {E::VIDEO_AD_PANEL, {}},
      {E::CONNECTING_PANEL, PanelClass::of<ConnectingPanel>()},
      {E::CONFIRM_BUY_PANEL, {}},
      {E::WELCOME_PANEL, PanelClass::of<WelcomePanel>()},
      {E::PERMISSIONS_PANEL, PanelClass::of<PermissionsPanel>()},
      {E::PURCHASE_PANEL, PanelClass::of<PurchasePanel>()},
      {E::DEALS_PANEL, PanelClass::of<DealsPanel>()},
      {E::SPECIAL_SALE_PANEL, PanelClass::of<SpecialSalePanel>()},
      {E::TOURNAMENT_START_PANEL, PanelClass::of<TournamentStartPanel>()},
      {E::TOURNAMENT_END_LEVEL_PANEL, PanelClass::of<TournamentEndLevelPanel>()},
      {E::TOURNAMENT_COOLDOWN_PANEL, PanelClass::of<TournamentCooldownPanel>()},
      {E::TOURNAMENT_SECOND_CHANCE, PanelClass::of<TournamentSecondChancePanel>()},
      {E::TOURNAMENT_LEADERBOARD, PanelClass::of<TournamentLeaderboardPanel>()},
      {E::QUESTS_PANEL, PanelClass::of<QuestsPanel>()},
      {E::CROSS_PROMOTION_PANEL, PanelClass::of<CrossPromotionPanel>()},
      {E::LEVEL_START_PANEL_EGL, PanelClass::of<LevelStartPanelEgl>()},
      {E::LEVEL_END_PANEL_EGL, PanelClass::of<LevelEndPanelEgl>()},
      {E::REWARD_PANEL_EGL, PanelClass::of<RewardPanelEgl>()}};
  return routes;
}

template <class List>
PanelClass find(const List& routes, std::string_view type) {
  for (const auto& [name, panel] : routes)
    if (name.name == type) return panel;
  return {};
}

bool is(const Signal& signal, const OpenAlertEvent::Type& type) { return signal.type == type.name; }
bool is(const Signal& signal, const OpenPanelEvent::Type& type) { return signal.type == type.name; }

}  // namespace

void EventsMap::made() {
  Owner::made();
  setupListeners();
}

template <auto Handler>
void EventsMap::listen(const auto& type, bool add) {
  add ? _dispatcher.on<Handler>(type, *this) : _dispatcher.off<Handler>(type, *this);
}

void EventsMap::setupListeners(bool add) {
  listen<&EventsMap::onChangeScreen>(ScreenEvent::CHANGE_SCREEN, add);
  listen<&EventsMap::onPopScreen>(ScreenEvent::POP_SCREEN, add);
  listen<&EventsMap::onServiceRetryError>(ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE, add);
  for (const auto& [type, panel] : alerts()) listen<&EventsMap::onOpenAlert>(type, add);
  for (const auto& [type, panel] : panels()) listen<&EventsMap::onOpenPanel>(type, add);
}

// Behind closed clouds. The new screen opens them when it is ready. The old one takes its panels with it;
// what was told meanwhile lies above the clouds, and is still to be read.
void EventsMap::onChangeScreen(const ScreenEvent& event) {
  if (!Context::screensManager().hasScreen(event.screenName))
    return log(Level::error, "routing", "there is no screen called " + event.screenName);
  bool fromLevel = Context::screensManager().currentScreenName() == GameApp::GAME_SCREEN;
  if (fromLevel && (event.screenName == GameApp::GAME_SCREEN || Context::gameModel().started()))
    return log(Level::info, "routing", "only its end leads from a level to " + event.screenName);
  PEUtil::cleanAllCurrent();
  Context::root().showLoading({*this, [event] {
                                 Context::popUpManager().closeScreensPanels();
                                 Context::screensManager().push(event.screenName, event.initObj, event.fading,
                                                                event.delay);
                               }});
}

void EventsMap::onPopScreen(const ScreenEvent& event) { Context::screensManager().pop(event.fading); }

void EventsMap::onServiceRetryError() {
  _dispatcher.send(OpenAlertEvent::SERVER_ERROR_ALERT,
                   {.initObj = with(ServerError{.error = "alert_serverError_service"})});
}

void EventsMap::onOpenAlert(const OpenAlertEvent& event, const Signal& signal) {
  if (is(signal, OpenAlertEvent::MOVES_BLOW_ALERT) && !Context::gameModel().playing) return;
  PanelOptions options{.transition = {PopUpManager::PANEL_SLIDE_BOTTOM},
                       .initObj = event.initObj,
                       .offsets = event.offset,
                       .centerOnScreen = event.centerOnScreen,
                       .fitToScreen = Context::isMobile()};
  if (is(signal, OpenAlertEvent::LEVEL_GOAL_ALERT)) {
    options.transition = {PopUpManager::PANEL_SLIDE_TOP, PopUpManager::PANEL_SLIDE_BOTTOM};
    options.transition.close.ease = ease::quadIn;  // it falls, and is seen until the board comes
    options.transitionDuration = 0.7;
    options.fitToScreen = false;
  }
  if (is(signal, OpenAlertEvent::OUT_OF_MOVES_ALERT) || is(signal, OpenAlertEvent::MOVES_BLOW_ALERT)) {
    options.transitionDuration = OVER_BOARD;
    if (WideStage::is()) options.offsets = {};  // it fills the height
  }
  // What has to be told while a screen loads lies above the clouds, and a fault above a lesson that comes
  // later.
  Container* parent = nullptr;
  if (Context::root().isCovered() || is(signal, OpenAlertEvent::SERVER_ERROR_ALERT))
    parent = Context::layersManager().getLayer(LayersManager::TOP_LAYER);
  open(signal.type, find(alerts(), signal.type), options, parent);
}

void EventsMap::onOpenPanel(const OpenPanelEvent& event, const Signal& signal) {
  using E = OpenPanelEvent;
  PanelOptions options{
      .initObj = event.initObj, .offsets = event.offset, .centerOnScreen = event.centerOnScreen};
  if (Context::isMobile())
    options.transition = {PopUpManager::PANEL_SLIDE_BOTTOM};
  else
    options.transition = {PopUpManager::PANEL_SLIDE_LEFT, PopUpManager::PANEL_SLIDE_RIGHT};
  if (is(signal, E::SEND_LIVES_PANEL)) options.offsets = {10, 0}, options.fitMargins = {-10, 10};
  if (is(signal, E::REWARD_PANEL_EGL)) {
    options.transition = {PopUpManager::PANEL_FADE};  // the gift itself flies in
    options.fitMargins = {10, 60};                    // room for the ribbon
  }
  bool neverFitted =
      is(signal, E::LEVEL_START_PANEL) || is(signal, E::LEVEL_END_PANEL) || is(signal, E::LOCALES_PANEL);
  options.fitToScreen = Context::isMobile() && !neverFitted;
  if (is(signal, E::TOURNAMENT_SECOND_CHANCE)) options.transitionDuration = OVER_BOARD;

  PanelClass panel = find(panels(), signal.type);
  if (!is(signal, E::LEVEL_END_PANEL)) return open(signal.type, panel, options);
  auto openLater = [panel, options] { open(E::LEVEL_END_PANEL.name, panel, options); };
  _levelEnd = machine().tweens.after(0.7, {*this, openLater});
}

void EventsMap::open(std::string_view type, PanelClass panel, PanelOptions options, Container* parent) {
  if (!panel) return log(Level::info, "routing", std::string(type) + " opens nothing");
  Context::popUpManager().createPanel(panel, std::move(options), parent);
}

}  // namespace game
