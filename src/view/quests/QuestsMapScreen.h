#pragma once

#include "core/ui/Button.h"
#include "core/ui/Screen.h"
#include "core/ui/TouchSheet.h"
#include "util/ScreenAssets.h"

namespace game {

class CoinsBar;
class LivesBar;
class PendingDelivery;
class QuestMap;
class QuestVO;
class SettingsPanel2;

// The screen of a quest's map. `initObj` has the `quest`, and after a level the `pendingEvents`.
class QuestsMapScreen : public core::Screen {
 public:
  inline static bool ENABLE_COINS = true;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;
  Node* hitTest(platform::Point local) override;
  // Null while the screen isn't shown.
  const std::shared_ptr<core::TouchSheet>& mapTouchSheet() const { return _mapSheet; }
  const std::shared_ptr<platform::Node>& coinsBar() const { return _coinsBar; }
  const std::shared_ptr<platform::Node>& livesBar() const { return _livesBar; }

 protected:
  void made() override;

 private:
  void createChildren(const std::shared_ptr<QuestVO>& quest);
  void removeChildren();
  void onResize();
  void onFreed(platform::Point place);  // on the map
  void onUserLoaded();
  void onLocaleChange();
  void onAnimalBeginToEscape() { showControls(false); }
  void onAnimalEscaped();
  void showControls(bool visible);
  void onClose();
  static void backToMap();

  ScreenAssets _assets;
  std::shared_ptr<PendingDelivery> _delivery;
  std::shared_ptr<QuestMap> _map;
  std::shared_ptr<core::TouchSheet> _mapSheet;
  std::shared_ptr<SettingsPanel2> _settingsPanel;
  std::shared_ptr<platform::Node> _coinsBar, _livesBar;
  std::shared_ptr<core::Button> _closeButton;
};

}  // namespace game
