#pragma once

#include <string_view>
#include <vector>

#include "core/managers/Storage.h"

namespace core {

// What the device remembers, with an object of its own for every account that has played on it. Passwords and
// tokens are used like all else in it, but they are kept apart, in the machine's store for secrets. Each tab
// of a browser counts as a device (TabFile.h).
//
// Players keep a save for years, so a key keeps its form. An account's object holds
//   userData, helpers, lives, profile           as the server tells them: UserModel, HelpersModel ...
//   token, password, locale, isBuyer            texts and a flag: UserModel
//   isSigningIn                                 flag of a guest: UserModel
//   untoldLocale                                text: CallsMap
//   splitPercent, splitMax                      numbers: UserModel
//   egl                                         map: EndGameLoopModel
//   tournament                                  map: TournamentBrackets, from a round's last goal on
//   wonLevel                                    map: LevelResult, from the last goal to the level's end
//   callsQueue                                  list of ServerCall: core/service/ServerQueue
//   stats, awsStats, awsLBStats                 lists of records: CallsMap
//   awsAuth, awsLBAuth                          texts: CallsMap
//   hasPublishPermission                        flag: CallsMap
//   takenGifts                                  list of requests' ids: HelpersModel
//   music, sounds                               flags: SoundsMap
//   appleSignIn                                 map with the user's id: AppleSignInManager
class StorageManager : public Storage {
 public:
  static constexpr std::string_view UNIDENTIFIED_ACCOUNT = "unidentified";

  explicit StorageManager(std::string storageName = {});

  // A user's object, by default the active user's. After writing into it call `flushData`.
  platform::Value userData() { return userData(activeUser()); }
  platform::Value userData(std::string_view id);

  // All of these flush what they change.
  std::string activeUser();  // unidentified until an account is known
  void activeUser(std::string_view id);
  std::string soDataRev() const { return data()["dataRev"].text(); }
  void soDataRev(std::string_view revision);
  std::vector<std::string> soGateways() const;
  void soGateways(const std::vector<std::string>& gateways);
  std::string deviceId();  // made at the first call, and kept

 protected:
  platform::Value lastingData() override;

 private:
  void change(std::string_view key, std::string_view text);
};

}  // namespace core
