#include "view/app/StartScreen.h"

#include <algorithm>
#include <numbers>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "controller/applesign/AppleSignInManager.h"
#include "controller/applesign/AppleSignInManagerEvent.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenPanelEvent.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/display/Box.h"
#include "platform/display/Canvas.h"
#include "platform/extensions/Extensions.h"
#include "util/TallStage.h"
#include "view/boosters/BoostersSelector.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

Region texture(std::string_view name) { return Context::assetsManager().getTexture(name); }

std::string percent(double ratio) { return std::to_string(int(roundHalfUp(100 * ratio))) + "%"; }

// FIRST_RUN lasts as long as the program runs, also when the player has won levels and signs out.
bool isNewPlayer() { return SetupMap::FIRST_RUN && Context::userModel().getMaxCompletedLevel() == 0; }

}  // namespace

void StartScreen::made() {
  Screen::made();
  GameApp& root = Context::root();
  root.on<&StartScreen::onUserLogout>(UserEvent::USER_LOGOUT, *this);
  root.on<&StartScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  root.on<&StartScreen::onAppleSignInSuccess>(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_SUCCESS, *this);
  root.on<&StartScreen::onAppleSignInFail>(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_FAIL, *this);
  if (Context::isMobile()) root.on<&StartScreen::onResize>(ScreenEvent::RESIZE, *this);
}

void StartScreen::show(const Value& initObj) {
  Screen::show(initObj);
  std::vector<std::string> background;  // in the page it is part of the atlas
  if (Context::isMobile()) background = {SetupMap::getStartBackground()};
  if (!_assets.ready(SetupMap::startupAtlases(), background, {*this, [this] { show(Value(this->initObj)); }},
                     {}, "fatalError"))
    return;
  Context::root().hideLoading();
  if (!created) createChildren();
  showAnimals();
  if (Context::isMobile() && !std::exchange(_justLaunched, false)) showButtons();
}

void StartScreen::hide() {
  Screen::hide();
  if (_animals) _animals->display()->dispose();
  _animals = nullptr;
  if (LoadController::LOADING_POLICY != LoadController::LOAD_AND_UNLOAD) return;
  removeChildren();
  Context::animationsManager().removeTextureAtlases(SetupMap::startupAtlases());
  Context::assetsManager().removeAtlases(SetupMap::startupAtlases());
  Context::assetsManager().removeTexture(SetupMap::START_TEXTURE_NAME);
}

void StartScreen::createChildren() {
  _background = add(make<Image>(texture(SetupMap::START_TEXTURE_NAME)));
  _bar = add(make<Container>());
  _loadingProgress =
      _bar->add(make<LinearProgress>(texture("loadingBar"), texture("loadingMeter"), Point{10, 9}, true));
  _loadingProgress->setLimits(0, 1);
  std::vector<TextEffect> rim{{.colour = 0x2b1405, .blur = 3, .strength = 8},
                              {.colour = 0, .alpha = 0.4, .blur = 3, .distance = 3, .angle = 90}};
  _txtLoadingLabel =
      _bar->add(DisplayUtil::createTextField(LOADING_FONT, 24, 0xffffff, 290, 35, std::move(rim)));
  _txtLoadingLabel->text("Loading...");

  _loadingSpinner = add(make<Image>(texture("loadingSpinner")));
  _loadingSpinner->pivotX = _loadingSpinner->width() / 2;
  _loadingSpinner->pivotY = _loadingSpinner->height() / 2;
  _loadingSpinner->visible(false);
  machine().tweens.to(*_loadingSpinner, 1, {{&_loadingSpinner->rotation, 2 * std::numbers::pi}},
                      {.ease = ease::linear, .repeat = -1});
  created = true;
  onResize();
}

void StartScreen::showAnimals() {
  AnimationsManager& animations = Context::animationsManager();
  animations.addTextureAtlases(SetupMap::startupAtlases());
  if (!_animals) _animals = animations.createArmature("startAnim", "startup");
  if (!_animals) return;
  auto display = add(_animals->display(), 1);  // on the background
  display->name = "animals";
  display->touchable = false;
  onResize();
}

void StartScreen::removeChildren() {
  removeAll(true);
  _background = _loadingSpinner = nullptr;
  _bar = nullptr;
  _loadingProgress = nullptr;
  _txtLoadingLabel = nullptr;
  _startGameButton = _facebookButton = _appleButton = nullptr;
  created = false;
}

void StartScreen::onResize() {
  if (!created) return;
  Rect stage = AlignUtil::stageRect();
  // The background is shown as large as it is drawn, unless the screen is larger.
  _background->scaleX = _background->scaleY = 1;
  _background->width(std::max(_background->width(), stage.width));
  _background->height(std::max(_background->height(), stage.height));
  AlignUtil::centerMiddle(stage, *_background);
  if (_animals) {
    Container& animals = *_animals->display();
    animals.x = _background->x + _background->width() / 2;
    animals.y = _background->y + _background->height() / 2;
    animals.scaleX = _background->scaleX, animals.scaleY = _background->scaleY;
  }

  Point usual = LayoutManager::getDefaultLayoutSize(Context::isLandscape());
  _bar->scaleX = _bar->scaleY = std::max(stage.width / usual.x, stage.height / usual.y);
  AlignUtil::center(_loadingProgress->bar(), *_txtLoadingLabel);
  _txtLoadingLabel->y = _loadingProgress->y + 10;
  AlignUtil::centerBottom(stage, *_bar, {0, -60 - TallStage::margin()});
  Rect bar = _bar->boundsInParent();
  _loadingSpinner->x = bar.right() + 35 - _loadingSpinner->pivotX;
  _loadingSpinner->y = bar.y + bar.height / 2;

  Point drawn = LayoutManager::drawnSize();
  Point fromDrawn{(stage.width - drawn.x) / 2, stage.height - drawn.y - TallStage::margin()};
  for (const auto& [button, layout] : {std::pair{_startGameButton, std::string("startGameButton")},
                                       {_facebookButton, _facebookLayout},
                                       {_appleButton, std::string("appleButton")}}) {
    if (!button) continue;
    LayoutManager::position(*button, "StartScreen." + layout, fromDrawn);
  }
}

void StartScreen::updateProgress(double ratio) {
  if (!created) return;
  _loadingProgress->value(ratio);
  _txtLoadingLabel->text("Loading... " + percent(ratio));
  if (ratio >= 1) _loadingSpinner->visible(true);
}

void StartScreen::showButtons() {
  if (!Context::isMobile() || !created) return;
  makeButtons();
  onLocaleChange();
  _bar->visible(false);
  _loadingSpinner->visible(false);
  applyLoginOptions();
  _startGameButton->visible(showStartButton);
  _facebookButton->visible(showFacebookButton && !Context::isFBConnected());
  if (_appleButton) _appleButton->visible(showAppleButton);
  onResize();
}

void StartScreen::makeButtons() {
  auto button = [this](const std::string& name, auto action) {
    auto button = add(Button::createButton(texture(name), {*this, action}, "",
                                           LayoutManager::askStyle("StartScreen." + name + ".label")));
    button->name = name;
    return button;
  };
  if (!_startGameButton) _startGameButton = button("startGameButton", [this] { onPlay(); });
  if (!_facebookButton) {
    bool isGuest = Context::isRegisteredGuest();  // for whom signing in saves the progress
    _facebookLayout = isGuest ? "facebookButton" : "facebookButton3";
    _facebookButton = button(_facebookLayout, [] { Context::userModel().loginUser(); });
    Context::setupMap().addFBLogo(_facebookButton->container(), {50, 50},
                                  isGuest ? Point{32, 58} : Point{32, 18});
  }
  bool hasApple =
      DisplayUtil::getPlatform() == DisplayUtil::IOS_SYSTEM && machine().extensions->apple->supported();
  if (_appleButton || !hasApple) return;
  Rect place = LayoutManager::askRectangle("StartScreen.appleButton").value_or(Rect());
  Canvas skin(place.width, place.height, 1);
  skin.draw(*make<Box>(place.width, place.height, 0));
  _appleButton = add(Button::createButton(skin.region(), {*this, [this] { onApple(); }}));
  _appleButton->name = "appleButton";
  Context::setupMap().addAppleButton(_appleButton->container(), {place.width, place.height}, {});
}

void StartScreen::applyLoginOptions() {
  const std::string& platform = SetupMap::PLATFORM;
  if (platform != DisplayUtil::IOS_SYSTEM && platform != DisplayUtil::ANDROID_SYSTEM) return;
  auto apply = [&](const char* way, bool& flag) {
    const Value& options = CallsMap::THIRD_PARTY_LOGIN[way];
    if (!options.isNone()) flag = ObjectUtil::toBoolean(options[platform]);
  };
  apply("apple_login", showAppleButton);
  apply("facebook_login", showFacebookButton);
  apply("guest_login", showStartButton);
}

void StartScreen::enableButtons(bool enabled) {
  for (const ButtonPtr& button : {_startGameButton, _facebookButton, _appleButton})
    if (button) button->isEnabled(enabled);
}

// A new player chooses the language first.
void StartScreen::onPlay() {
  if (!isNewPlayer()) return moveToMap();
  Context::root().send(OpenPanelEvent::LOCALES_PANEL, {.initObj = Value::map({{"fromStartScreen", true}}),
                                                       .centerOnScreen = Context::isMobile()});
}

void StartScreen::moveToMap() {
  Context::loadController().pingOnlineUser(true);
  GameApp& root = Context::root();
  if (isNewPlayer()) {
    Value level = Value::map({{"level", 1}, {"boosters", Value::list()}});
    root.send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::GAME_SCREEN, .initObj = level});
    UserModel& user = Context::userModel();
    Context::callsMap().addStatsEvent(
        "new_user_award", Value::map({{"initialCoins", user.coins()}, {"initialCash", user.cash()}}));
    Context::callsMap().sendStatsEvents();
  } else if (auto result = std::exchange(Context::gameModel().untoldWin, {})) {
    result->sendTo(root);
  } else {
    root.send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN});
  }
  if (!Context::isMobile()) Context::soundsMap().loadSounds();
}

void StartScreen::onApple() {
  enableButtons(false);
  AppleSignInManager::instance().loginUserApple();
}

void StartScreen::onAppleSignInSuccess() {
  if (created) Context::nativeStage().whenActive({*this, [this] { onPlay(); }});
}

void StartScreen::onUserLogout() {
  Context::friendsModel().clearAllFriends();
  BoostersSelector::clearSelectedBoosters();  // the next player chooses his own
  showButtons();
}

void StartScreen::onLocaleChange() {
  if (_startGameButton) _startGameButton->label(Context::langManager().getLang("button_missOut"));
  if (_facebookButton) _facebookButton->label(Context::langManager().getLang("button_connect_facebook"));
}

}  // namespace game
