#include "view/app/SettingsPanel2.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/events/SoundEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/DisplayUtil.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/Pivot.h"
#include "util/TallStage.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double FOLDED = 0.5, SWOLLEN = 1.15, PRESSED = 0.96;  // sizes
constexpr int SHORT = 5, SWELL = 4, FLIGHT = 8;                 // frames

TweenOptions inFrames(int delay = 0) { return {.delay = double(delay), .frames = true}; }

std::vector<Goal> sized(Node& node, double scale) { return {{&node.scaleX, scale}, {&node.scaleY, scale}}; }

std::vector<Goal> placed(Node& node, Point at, double scale) {
  auto goals = sized(node, scale);
  goals.insert(goals.end(), {{&node.x, at.x}, {&node.y, at.y}});
  return goals;
}

Region flagOf(const std::string& locale) { return Context::assetsManager().getTexture("flags/" + locale); }

}  // namespace

void SettingsPanel2::createChildren() {
  using Self = SettingsPanel2;
  bool inGame = Context::screensManager().currentScreenName() == GameApp::GAME_SCREEN;
  _style = inGame ? "SettingsPanelGame" : "SettingsPanel";
  Parts parts(*this, _style);
  if (inGame) _exit = addButton("exitButton", "exitButton", &Self::onExit);
  if (!inGame && !SetupMap::CONTACT_US_MAIL.empty())
    addButton("contactButton", "contactButton", &Self::onContact);
  if (!Context::config()["PP_URL"].text().empty()) {
    _privacy = addButton("privacyButton", "privacyButton", &Self::onPrivacy);
    parts.label(*_privacy, Context::langManager().getLang("pp_button"));
  }
  _sound = addButton("soundButton", "soundOffButton", &Self::onSound, "soundOnButton");
  _music = addButton("musicButton", "musicOffButton", &Self::onMusic, "musicOnButton");
  Parts::tip(*_sound, "tooltip_sound");
  Parts::tip(*_music, "tooltip_music");
  if (!inGame && ENABLE_LOCALES) addLocaleButton();
  if (!Context::isMobile() && ENABLE_FULL_SCREEN) {
    _fullScreen = addButton("fullScreenButton", "maximizeButton", &Self::refresh, "minimizeButton");
    Parts::tip(*_fullScreen, "tooltip_fullscreen");
  }
  if (!inGame && Context::isMobile())  // a page signs its player in by itself
    _logout = addButton("logoutButton", "logoutButton", &Self::onLogout);

  _toggle = parts.toggle("support", "panels/settingsPanel", "panels/settingsPanel",
                         {*this, [this] { onToggle(); }});
  _toggle->name = "settingsButton";
  pivotToMiddle(*_toggle);
  for (Option& option : _fan) {
    Button& button = *option.button;
    button.x = _toggle->x, button.y = _toggle->y;
    button.scaleX = button.scaleY = FOLDED;
  }
  _txtVersion = parts.text("txtVersion", SetupMap::BUILD_VERSION);
  _txtVersion->visible(false);
  place();
  refresh();
  listen();
  Panel::createChildren();
}

void SettingsPanel2::listen() {
  using Self = SettingsPanel2;
  Dispatcher& root = *Context::dispatcher();
  root.on<&Self::place>(ScreenEvent::RESIZE, *this);
  root.on<&Self::refresh>(ScreenEvent::CHANGE_SCREEN, *this);
  root.on<&Self::refresh>(UserEvent::USER_LOGIN, *this);
  root.on<&Self::refresh>(UserEvent::USER_LOGOUT, *this);
  root.on<&Self::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  if (_exit) {
    root.on<&Self::forbidExit>(GameEvent::FINAL_EXPLOSTION_BEGIN, *this);
    root.on<&Self::allowExit>(GameEvent::FINAL_EXPLOSTION_END, *this);
    root.on<&Self::fold>(GameEvent::PAUSE_GAME, *this);  // for a panel, or the level's end
  }
  if (_fullScreen) {
    Context::nativeStage().on<&Self::onPressed>(WindowEvent::PRESSED, *this);
    Context::nativeStage().on<&Self::onFullScreen>(WindowEvent::FULL_SCREEN, *this);
  }
}

std::shared_ptr<Button> SettingsPanel2::addButton(const std::string& name, const char* texture,
                                                  void (SettingsPanel2::*action)(),
                                                  const char* selectedTexture) {
  Parts parts(*this, _style);
  Button::Call call{*this, [this, action] { (this->*action)(); }};
  std::string skin = std::string("panels/") + texture;
  auto button = selectedTexture
                    ? parts.toggle(name, skin, std::string("panels/") + selectedTexture, std::move(call))
                    : parts.button(name, skin, std::move(call));
  pivotToMiddle(*button);
  _fan.push_back({button, {button->x, button->y}});
  return button;
}

void SettingsPanel2::addLocaleButton() {
  auto button = addButton("localeButton", "languageButton", &SettingsPanel2::onLocale);
  _flag = button->container().add(make<Image>(flagOf(Context::langManager().locale())));
  AlignUtil::fit(LayoutManager::askRectangle(_style + ".localeButton.flagSize").value_or(Rect()), *_flag);
  Parts::tip(*button, "tooltip_locale");
}

void SettingsPanel2::place() {
  x = -8;
  y = AlignUtil::STAGE_HEIGHT - _toggle->height() + 12;
  if (Context::isMobile()) y -= TallStage::margin();
  if (!_dim) return;
  _dim->x = -x, _dim->y = -y;
  _dim->width(AlignUtil::STAGE_WIDTH), _dim->height(AlignUtil::STAGE_HEIGHT);
}

void SettingsPanel2::refresh() {
  _sound->setSelected(Context::soundsMap().soundsActive());
  _music->setSelected(Context::soundsMap().musicActive());
  if (_fullScreen) _fullScreen->setSelected(Context::fullscreen());
  if (!_logout) return;
  int limit = Context::config()["DISABLE_LOG_OUT_AFTER_LEVEL"].whole();
  _logout->isEnabled(Context::isFBConnected() && Context::userModel().getMaxCompletedLevel() < limit);
}

void SettingsPanel2::onLocaleChange() {
  if (_flag) _flag->region(flagOf(Context::langManager().locale()));
  if (_privacy) _privacy->label(Context::langManager().getLang("pp_button"));
  fold();
}

// The button's own action comes too late: browsers allow full screen only while they handle the press.
void SettingsPanel2::onPressed(const WindowEvent& event) {
  Stage* stage = this->stage();
  if (!stage || !visible() || alpha == 0) return;
  if (_fullScreen->contains(stage->hit(stage->toUnits(event.at))))
    Context::fullscreen(!Context::fullscreen());
}

void SettingsPanel2::onFullScreen() {
  refresh();
  fold();
}

void SettingsPanel2::enableClose(bool value) {
  if (_exit) _exit->isEnabled(value);
}

void SettingsPanel2::onToggle() {
  TournamentSystem& duel = Context::tourneySystem();
  if (duel.playingNowTGame && duel.disableTGameForUser) return;
  _toggle->isSelected() ? open() : fold();
}

void SettingsPanel2::open() {
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);  // its words may lie on these buttons
  Tweens& tweens = machine().tweens;
  _txtVersion->visible(true);
  if (auto covered = neighbour.lock()) covered->alpha = 0;
  tweens.to(*_toggle, SHORT, sized(*_toggle, PRESSED), inFrames());
  if (!_dim) {
    _dim = make<Box>(1, 1, 0);
    DisplayUtil::addTouchAction(*_dim, {.onPress = {*this, [this] { fold(); }}}, false);
  }
  add(_dim, 0);
  place();
  tweens.killAll(*_dim);
  _dim->alpha = 0;
  tweens.to(*_dim, SHORT, {{&_dim->alpha, 0.5}}, inFrames(SHORT));
  for (size_t i = 0; i < _fan.size(); ++i) {
    Button& button = *_fan[i].button;
    tweens.killAll(button);
    tweens.to(button, FLIGHT, placed(button, _fan[i].centre, 1), inFrames(SHORT + int(i)));
  }
}

void SettingsPanel2::fold() {
  Tweens& tweens = machine().tweens;
  _toggle->setSelected(false);
  _txtVersion->visible(false);
  if (auto covered = neighbour.lock()) covered->alpha = 1;
  tweens.to(*_toggle, SHORT, sized(*_toggle, 1), inFrames());
  for (size_t i = 0; i < _fan.size(); ++i) {
    Button& button = *_fan[i].button;
    tweens.killAll(button);
    if (button.x == _toggle->x && button.y == _toggle->y) continue;  // it is folded already
    tweens.to(button, SWELL, sized(button, SWOLLEN), inFrames(int(i)));
    tweens.to(button, FLIGHT, placed(button, {_toggle->x, _toggle->y}, FOLDED), inFrames(int(i) + SWELL));
  }
  if (!_dim) return;
  tweens.killAll(*_dim);
  TweenOptions options = inFrames();
  options.done = {*this, [this] { _dim->removeFromParent(); }};
  tweens.to(*_dim, SHORT, {{&_dim->alpha, 0}}, std::move(options));
}

void SettingsPanel2::onExit() {
  GameModel& model = Context::gameModel();
  if (model.isWon()) return model.endGame(GameModel::END_EXIT);  // nothing can be lost any more
  model.pauseGame();
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);
}

void SettingsPanel2::onContact() {
  UserModel& user = Context::userModel();
  Context::callsMap().contactUs(user.username(), user.userId());
  fold();
}

void SettingsPanel2::onPrivacy() {
  Context::callsMap().gotoURL(Context::config()["PP_URL"].text());
  fold();
}

void SettingsPanel2::onSound() { Context::dispatcher()->send(SoundEvent::TOGGLE_SOUNDS); }
void SettingsPanel2::onMusic() { Context::dispatcher()->send(SoundEvent::TOGGLE_MUSIC); }

void SettingsPanel2::onLocale() {
  Context::dispatcher()->send(OpenPanelEvent::LOCALES_PANEL);
  fold();
}

void SettingsPanel2::onLogout() {
  Context::dispatcher()->send(OpenAlertEvent::LOGOUT_ALERT);
  fold();
}

}  // namespace game
