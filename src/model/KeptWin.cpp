#include "model/KeptWin.h"

#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {
namespace {

constexpr std::string_view KEY = "wonLevel";

// In the page the storage doesn't know who plays.
Value player() { return Context::storageManager().userData(Context::userModel().userId()); }

}  // namespace

void KeptWin::save() const {
  player().set(KEY, Fields::write(*this));
  Context::storageManager().flushData();
}

std::optional<KeptWin> KeptWin::saved() {
  Value record = player()[KEY];
  if (!record.isMap()) return std::nullopt;
  KeptWin win;
  Fields::fill(win, record);
  return win;
}

void KeptWin::forget() { player().erase(KEY); }

}  // namespace game
