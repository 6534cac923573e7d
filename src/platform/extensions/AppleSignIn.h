#pragma once

#include "platform/extensions/Extension.h"

namespace platform {

// The phone's own sign-in. Switch: off, ok, fail.
class AppleSignIn : public Extension {
 public:
  struct Credential {
    std::string user;
  };
  static constexpr EventType<Credential> SUCCESS{"success"};
  static constexpr EventType<> FAILURE{"failure"}, REVOKED{"revoked"};

  using Extension::Extension;
  virtual void signIn() {
    record("signIn");
    if (setting == "ok")
      later({SUCCESS, {"stand-in"}});
    else if (supported())
      later(FAILURE);
  }
};

}  // namespace platform
