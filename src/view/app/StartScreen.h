#pragma once

#include "core/ui/Button.h"
#include "core/ui/LinearProgress.h"
#include "core/ui/Screen.h"
#include "platform/animation/Armature.h"
#include "util/ScreenAssets.h"

namespace game {

// The first screen: how far the loading is, then on phones the buttons that lead into the game.
class StartScreen : public core::Screen {
 public:
  void show(const platform::Value& initObj = {}) override;
  void hide() override;

  void updateProgress(double ratio);  // 0 to 1
  void showButtons();                 // on phones: to play or to sign in
  void moveToMap();                   // or, for a new player, into the first level

  inline static std::string LOADING_FONT = "Merge Pro Bold";
  // Which buttons there are; the server may change it.
  bool showStartButton = true, showFacebookButton = true, showAppleButton = false;

 protected:
  void made() override;

 private:
  using ButtonPtr = std::shared_ptr<core::Button>;
  void createChildren();
  void removeChildren();
  void showAnimals();
  void onResize();
  void makeButtons();
  void applyLoginOptions();
  void enableButtons(bool enabled);

  void onPlay();
  void onApple();
  void onUserLogout();
  void onLocaleChange();
  void onAppleSignInSuccess();
  void onAppleSignInFail() { enableButtons(true); }

  ScreenAssets _assets;
  bool _justLaunched = true;
  std::shared_ptr<platform::Image> _background, _loadingSpinner;
  std::shared_ptr<platform::Armature> _animals;  // while the screen is shown
  std::shared_ptr<platform::Container> _bar;
  std::shared_ptr<core::LinearProgress> _loadingProgress;
  std::shared_ptr<platform::TextField> _txtLoadingLabel;
  ButtonPtr _startGameButton, _facebookButton, _appleButton;
  std::string _facebookLayout;
};

}  // namespace game
