#pragma once

#include <string>

#include "controller/LoadController.h"
#include "platform/assets/FileBytes.h"

namespace game {

// The phone's way to the player's hands: it asks a server who the player is, keeps its own copy of the game
// data, sends first what waits to be sent, and goes on with what it remembers when no server answers. After a
// login or a logout it runs again from its first question on.
class MobileLoadController : public LoadController {
 public:
  void initLoadingChain() override { loadStartAssets(); }
  void loadInitEndpoint() { ask(false); }      // for an account of the social network
  void loadInitEndpointGuest() { ask(true); }  // for a guest, and for a device that nobody knows yet
  const std::string& remoteAssetsPath() const { return _remoteAssetsPath; }  // empty until a server names it

 protected:
  void onAssetsLoadingComplete() override;
  void loadGameData() override;
  void initUser() override;
  void onUserData(const Value& data) override;
  void onUserDataDisk() override;
  void loadCrossPromotion() override;

 private:
  void onConfig(const Value& config);
  void initMobileGame();
  void checkSocialLogin();

  void ask(bool asGuest);
  void onInitReply(int request, std::string_view reply);
  void onInitEndpointDisk(int request);
  void applyReply(const Value& reply);
  static void applyTournaments(const Value& reply);
  static void applyOffers(const Value& reply);
  static void applyAddresses(const Value& reply);
  void chooseGameData(const Value& reply);
  static void connect();

  void onDownload(const platform::FileBytes& file);
  void loadStoredGameData();
  static void keepProgress(Value& reply);

  std::string _remoteAssetsPath;
  bool _refreshGameData = false;  // the server has newer game data
  int _serverRev = 0, _serverRevExperiment = 0;
  int _request = 0;  // the latest question; answers to earlier ones are void
  // What the latest question has shown: no server answers, or it has too many new players.
  bool _isAway = false, _isBusy = false;
};

}  // namespace game
