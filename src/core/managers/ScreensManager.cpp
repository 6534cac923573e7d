#include "core/managers/ScreensManager.h"

#include <algorithm>
#include <cmath>

#include "platform/Machine.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {

void ScreensManager::registerScreen(const std::string& name, std::shared_ptr<Screen> instance) {
  if (_mode == VISIBILITY_MODE) instance->visible(false);
  _screenInstances[name] = std::move(instance);
}

void ScreensManager::registerScreenClass(const std::string& name, ScreenClass screenClass) {
  _screenClasses[name] = screenClass;
  _mode = DISPLAY_LIST_MODE;
}

std::shared_ptr<Screen> ScreensManager::getScreen(const std::string& name) const {
  if (auto found = _screenInstances.find(name); found != _screenInstances.end()) return found->second;
  auto found = _screenClasses.find(name);
  return found == _screenClasses.end() ? nullptr : found->second.create();
}

std::string ScreensManager::currentScreenName() const {
  if (!_currentScreen) return {};
  for (auto& [name, instance] : _screenInstances)
    if (instance == _currentScreen) return name;
  for (auto& [name, screenClass] : _screenClasses)
    if (screenClass.includes(*_currentScreen)) return name;
  return {};
}

void ScreensManager::push(const std::string& screenName, const Value& initObj, bool fading, double delay) {
  _screenStack.push_back(screenName);
  change(screenName, initObj, fading, delay);
}

void ScreensManager::pop(bool fading) {
  if (_screenStack.empty()) return log(Level::debug, "screens", "Trying to pop empty ScreensManager.");
  _screenStack.pop_back();
  if (!_screenStack.empty()) change(std::string(_screenStack.back()), nullptr, fading, 0);
}

void ScreensManager::change(const std::string& name, const Value& initObj, bool fading, double delay) {
  if (_currentScreen) hideLater(_currentScreen, fading, delay);
  _currentScreen = getScreen(name);
  if (!_currentScreen) return log(Level::debug, "screens", "No such screen '" + name + "'");
  log(Level::debug, "screens", "ScreenManager::showScreen " + name);
  showScreen(_currentScreen, initObj, fading);
}

void ScreensManager::hideLater(std::shared_ptr<Screen> screen, bool fading, double delay) {
  screen->touchable = false;  // it may still be seen below the new screen
  Call<> hide{*this, [this, screen] { hideScreen(*screen); }};
  if (!std::isnan(delay))
    _hiding[screen.get()] = machine().tweens.after(delay, hide);
  else if (fading)
    _hiding[screen.get()] = machine().tweens.to(*screen, Screen::SCREEN_FADE_TIME, {{&screen->alpha, 0}},
                                                {.ease = Screen::SCREEN_FADE_EASING, .done = hide});
  else
    hideScreen(*screen);
}

void ScreensManager::showScreen(std::shared_ptr<Screen> screen, const Value& initObj, bool fading) {
  if (auto waiting = _hiding.extract(screen.get())) {  // or it would be hidden while it is shown
    waiting.mapped()->kill();
    hideScreen(*screen);
  }
  screen->alpha = 1;
  screen->touchable = true;
  if (_mode == VISIBILITY_MODE)
    screen->visible(true);
  else if (Container* parent = _root.layer(_layer))
    parent->add(screen);
  screen->show(initObj);
  tell(ScreenEvent::ON_SHOW, *screen);
  if (fading)
    machine().tweens.from(*screen, Screen::SCREEN_FADE_TIME, {{&screen->alpha, 0}},
                          {.ease = Screen::SCREEN_FADE_EASING});
}

void ScreensManager::hideScreen(Screen& screen) {
  _hiding.erase(&screen);
  if (_mode == VISIBILITY_MODE)
    screen.visible(false);
  else
    screen.removeFromParent();
  screen.hide();
  tell(ScreenEvent::ON_HIDE, screen);
}

void ScreensManager::tell(const ScreenEvent::Type& type, Screen& screen) {
  if (!_root.layered()) _root.container().send(type, {.screen = &screen});
}

}  // namespace core
