#pragma once

#include <string_view>

#include "platform/base/Owner.h"
#include "platform/time/Clock.h"

namespace core {
class RemoteService;
}

namespace game {

// Brings the game from an empty stage to the player's hands: first pictures, start screen, all other
// pictures, game data, the player's data. This is the page's way; the phone's derives from it.
class LoadController : public platform::Owner {
 public:
  using Value = platform::Value;

  // When pictures come and go: all at once; when a screen first needs them; or for as long as it does.
  static constexpr std::string_view ONE_TIME_LOADING = "oneTimeLoading", LAZY_LOADING = "lazyLoading",
                                    LOAD_AND_UNLOAD = "loadAndUnload";
  inline static std::string_view LOADING_POLICY = ONE_TIME_LOADING;

  virtual void initLoadingChain();
  void loadAssetsInBackground();  // what a first level did without
  virtual void loadGameData();    // once a run; then it goes on to the player's data
  void pingOnlineUser(bool initialLogin = false);

  void loadFBData();  // from the social network: the player's friends, and the gifts that they have sent
  bool FBDataLoaded() const { return _fbDataLoaded; }
  void clearFBData() { _fbDataLoaded = false; }
  bool gameDataLoaded() const { return _gameDataLoaded; }

 protected:
  void loadStartAssets();
  virtual void onAssetsLoadingComplete();
  void onGameData(const Value& data);
  static void showGameDataError(std::string_view reason = {});

  virtual void initUser();
  void loadUserData(int failures = 0);
  void stopLoadingUserData();  // an answer would come too late
  virtual void onUserData(const Value& data);
  virtual void onUserDataDisk() { showGameDataError(); }  // the server has none, or can't be reached
  virtual void loadCrossPromotion();
  static void giveControls();
  static void loadSplitModifier(const std::string& modifier);

  // A small text from some server, read as JSON. One that can't be had or read changes nothing.
  void loadJson(const std::string& address, platform::Call<const Value&> onComplete);

 private:
  static void loadLaunchParameters(const Value& parameters);
  void showStartScreen();
  void loadAllAssets();
  void onProgress(double ratio);
  void onFBData(std::string_view reply);

  bool _fbDataLoaded = false, _gameDataLoaded = false;
  std::shared_ptr<core::RemoteService> _initService;
  platform::Clock::Id _ping = 0;
};

}  // namespace game
