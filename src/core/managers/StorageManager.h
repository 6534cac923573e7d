#pragma once

#include <string_view>
#include <vector>

#include "core/managers/Storage.h"

namespace core {

// What the device remembers, with an object of its own for every account that has played on it. Passwords and
// tokens are used like all else in it, but they are kept apart, in the machine's store for secrets. It serves
// the phone and the page alike: the machine's files know where they lie.
class StorageManager : public Storage {
 public:
  static constexpr std::string_view UNIDENTIFIED_ACCOUNT = "unidentified";

  explicit StorageManager(std::string storageName = {});

  // The active user's object. Whoever writes into it flushes.
  platform::Value userData();

  // All of these flush what they change.
  std::string activeUser();  // unidentified until an account is known
  void activeUser(std::string_view id);
  std::string soDataRev() const { return data()["dataRev"].text(); }
  void soDataRev(std::string_view revision);
  std::vector<std::string> soGateways() const;
  void soGateways(const std::vector<std::string>& gateways);
  std::string deviceId();  // made at the first call, and kept

 protected:
  platform::Value lastingData() const override;

 private:
  void change(std::string_view key, std::string_view text);
};

}  // namespace core
