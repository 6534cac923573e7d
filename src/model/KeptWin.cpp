#include "model/KeptWin.h"

#include "controller/Context.h"
#include "core/managers/StorageManager.h"

using namespace platform;

namespace game {
namespace {

constexpr std::string_view KEY = "wonLevel";

Value player() { return Context::storageManager().userData(); }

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
