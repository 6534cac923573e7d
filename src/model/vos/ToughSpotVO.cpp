#include "model/vos/ToughSpotVO.h"

#include "core/utils/ObjectUtil.h"
#include "util/Split.h"

using core::ObjectUtil;

namespace game {
namespace {

double weightOf(std::string_view type, double edgedMultiplier) {
  if (type == ToughSpotVO::TOUGH_SPOT_EDGED) return edgedMultiplier;
  for (int weight : {2, 3, 4, 5, 10, 15, 20})
    if (type == std::to_string(weight) + 'x') return weight;
  return 1;
}

}  // namespace

ToughSpotVO::ToughSpotVO(std::string_view data, double edgedMultiplier) {
  auto parts = split(data, ',');
  if (parts.size() != 3) return;
  row = ObjectUtil::toInt(parts[0]);
  col = ObjectUtil::toInt(parts[1]);
  type = parts[2];
  multiplier = multiplierOriginal = weightOf(type, edgedMultiplier);
}

}  // namespace game
