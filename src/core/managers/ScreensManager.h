#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/managers/LayersManager.h"
#include "core/ui/Screen.h"
#include "platform/time/Tweens.h"

namespace core {

// Holds the screens by name and shows one at a time.
class ScreensManager : public platform::Owner {
 public:
  using Value = platform::Value;
  enum Mode {
    VISIBILITY_MODE,   // screens stay where they were put, and are only made visible
    DISPLAY_LIST_MODE  // screens are added when shown, and taken off when hidden
  };

  explicit ScreensManager(LayersRoot root, int layerNo = 0) : _root(root), _layer(layerNo) {}

  void registerScreen(const std::string& name, std::shared_ptr<Screen> instance);
  // A new screen is made at each showing. Switches to the display-list mode.
  void registerScreenClass(const std::string& name, ScreenClass screenClass);
  std::shared_ptr<Screen> getScreen(const std::string& name) const;  // null when there is none
  bool hasScreen(const std::string& name) const { return getScreen(name) != nullptr; }

  // The old screen is hidden `delay` seconds after the new one is shown; with NaN, before that.
  void push(const std::string& screenName, const Value& initObj = {}, bool fading = false, double delay = 0);
  void pop(bool fading = false);  // the last one stays

  Mode mode() const { return _mode; }
  void mode(Mode mode) { _mode = mode; }
  Screen* currentScreen() const { return _currentScreen.get(); }
  std::string currentScreenName() const;  // empty when there is none

 private:
  void change(const std::string& name, const Value& initObj, bool fading, double delay);
  void showScreen(std::shared_ptr<Screen> screen, const Value& initObj, bool fading);
  void hideLater(std::shared_ptr<Screen> screen, bool fading, double delay);
  void hideScreen(Screen& screen);
  void tell(const ScreenEvent::Type& type, Screen& screen);

  LayersRoot _root;
  int _layer;
  Mode _mode = VISIBILITY_MODE;
  std::shared_ptr<Screen> _currentScreen;
  std::vector<std::string> _screenStack;
  std::map<std::string, std::shared_ptr<Screen>> _screenInstances;
  std::map<std::string, ScreenClass> _screenClasses;
  std::map<Screen*, std::shared_ptr<platform::Tween>> _hiding;  // screens that wait to be hidden
};

}  // namespace core
