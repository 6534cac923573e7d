#include "model/PlayerStore.h"

#include "controller/Context.h"
#include "core/managers/StorageManager.h"

using namespace platform;

namespace game {

void PlayerStore::save(std::string_view key, Value value) {
  if (!Context::isMobile()) return;
  core::StorageManager& storage = Context::storageManager();
  storage.userData().set(key, std::move(value));
  storage.flushData();
}

}  // namespace game
