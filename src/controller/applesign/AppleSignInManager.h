#pragma once

#include <string>

#include "platform/extensions/AppleSignIn.h"

namespace game {

// Lets players of iPhones in without the social network. The game's server never learns of it: it only
// decides whether the start screen shows its login buttons.
class AppleSignInManager : public platform::Owner {
 public:
  static AppleSignInManager& instance() { return *_instance; }
  ~AppleSignInManager() override { _instance = nullptr; }

  void startAppleAPI();  // from here on it hears how a sign-in ends
  void loginUserApple();
  bool isAppleAuthenticated() const { return !_user.empty(); }

 protected:
  void made() override;

 private:
  void onSuccess(const platform::AppleSignIn::Credential& credential);
  void onFailure();

  inline static AppleSignInManager* _instance = nullptr;
  std::string _user;  // empty: nobody is signed in
};

}  // namespace game
