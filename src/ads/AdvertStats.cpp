#include "ads/AdvertStats.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/StorageManager.h"
#include "model/UserModel.h"

using platform::Value;

namespace game {
namespace {

Value where(const char* placement) { return Value::map({{"placement", placement}}); }

}  // namespace

void AdvertStats::addWatched(const char* placement) {
  Context::callsMap().addStatsEvent("ad",
                                    Value::map({{"unique_device_id", Context::storageManager().deviceId()},
                                                {"app_version", SetupMap::BUILD_VERSION},
                                                {"usermaxlevel", Context::userModel().getMaxCompletedLevel()},
                                                {"payload", where(placement)}}));
}

void AdvertStats::addAward(const char* placement, Value reward) {
  reward.set("award_type", "ad");
  reward.set("unique_device_id", Context::storageManager().deviceId());
  if (!reward.has("level_id")) reward.set("level_id", Context::userModel().getMaxCompletedLevel());
  reward.set("additional_data", where(placement));
  Context::callsMap().addStatsEvent("award", reward);
}

}  // namespace game
