#include "controller/applesign/AppleSignInManager.h"

#include "controller/Context.h"
#include "controller/applesign/AppleSignInManagerEvent.h"
#include "core/managers/StorageManager.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

AppleSignIn* service() {
  AppleSignIn* apple = machine().extensions ? machine().extensions->apple.get() : nullptr;
  return apple && apple->supported() ? apple : nullptr;
}

}  // namespace

void AppleSignInManager::made() {
  Owner::made();
  _instance = this;
  _user = Context::storageManager().userData()["appleSignIn"]["user"].text();
}

void AppleSignInManager::startAppleAPI() {
  AppleSignIn* apple = service();
  if (!apple) return;
  apple->on<&AppleSignInManager::onSuccess>(AppleSignIn::SUCCESS, *this);
  apple->on<&AppleSignInManager::onFailure>(AppleSignIn::FAILURE, *this);
  apple->on(AppleSignIn::REVOKED, {*this, [] { log(Level::debug, "sign-in", "revoked: nothing changes"); }});
}

void AppleSignInManager::loginUserApple() {
  AppleSignIn* apple = service();
  if (!apple) return;
  if (isAppleAuthenticated())
    onSuccess({_user});  // the account may be another one by now
  else
    apple->signIn();
}

void AppleSignInManager::onSuccess(const AppleSignIn::Credential& credential) {
  _user = credential.user;
  core::StorageManager& storage = Context::storageManager();
  storage.userData().set("appleSignIn", Value::map({{"user", _user}}));
  storage.flushData();
  Context::dispatcher()->send(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_SUCCESS);
}

void AppleSignInManager::onFailure() {
  Context::dispatcher()->send(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_FAIL);
  _user.clear();
}

}  // namespace game
