#pragma once

#include <vector>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "platform/display/Box.h"
#include "platform/display/WindowStage.h"

namespace game {

// The wheel in the lower left corner of a screen, which fans out the settings. The screen makes it, adds it
// on top and calls `init`.
class SettingsPanel2 : public core::Panel {
 public:
  inline static bool ENABLE_FULL_SCREEN = false, ENABLE_LOCALES = true;  // the buttons for it

  void enableClose(bool value);             // whether the level may be left
  std::weak_ptr<platform::Node> neighbour;  // hides while the fan is open, whose buttons lie half on it

 protected:
  void createChildren() override;

 private:
  using Button = core::Button;
  struct Option {
    std::shared_ptr<Button> button;
    platform::Point centre;  // where it stands when the fan is open
  };

  std::shared_ptr<Button> addButton(const std::string& name, const char* texture,
                                    void (SettingsPanel2::*action)(), const char* selectedTexture = nullptr);
  void addLocaleButton();
  void listen();
  void place();
  void refresh();
  void onLocaleChange();
  void onPressed(const platform::WindowEvent& event);
  void onFullScreen();
  void forbidExit() { enableClose(false); }
  void allowExit() { enableClose(true); }

  void onToggle();
  void open();
  void fold();

  void onExit();
  void onContact();
  void onPrivacy();
  void onSound();
  void onMusic();
  void onLocale();
  void onLogout();

  std::string _style;  // the layout's
  std::shared_ptr<Button> _toggle, _exit, _privacy, _sound, _music, _fullScreen, _logout;
  std::shared_ptr<platform::Image> _flag;
  std::vector<Option> _fan;  // in the order in which the buttons fly out
  std::shared_ptr<platform::TextField> _txtVersion;
  std::shared_ptr<platform::Box> _dim;  // while the fan is open
};

}  // namespace game
