#include "model/PlayerStore.h"

#include <algorithm>
#include <cmath>

#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void PlayerStore::save(std::string_view key, Value value) {
  if (!Context::isMobile()) return;
  core::StorageManager& storage = Context::storageManager();
  storage.userData().set(key, std::move(value));
  storage.flushData();
}

double PlayerStore::age(const Value& record) {
  double now = double(machine().clock.sinceEpoch()),
         written = core::ObjectUtil::toNumber(record["timeStamp"]);
  // The device's clock may have been set back meanwhile.
  return written ? std::max(0.0, std::floor((now - written) / 1000)) : 0;
}

}  // namespace game
