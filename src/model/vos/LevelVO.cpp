#include "model/vos/LevelVO.h"

#include <algorithm>

#include "core/utils/ObjectUtil.h"
#include "core/utils/StringUtil.h"
#include "model/RigModel.h"
#include "model/Serializer.h"
#include "util/Split.h"

using core::ObjectUtil;
using platform::Value;

namespace game {
namespace {

constexpr int mostColors = 6, throws = 100, mostThrows = 1000;

std::vector<int> colorsTo(int count) {
  std::vector<int> colors;
  for (int color = 1; color <= std::clamp(count, 1, mostColors); ++color) colors.push_back(color);
  return colors;
}

// "snowball:20, iced:15" gives 20 and 15 of these names, then empty ones up to a hundred.
std::vector<std::string> readBossThrow(std::string_view text) {
  if (text.empty()) return {};
  std::map<std::string, int> counts;
  for (std::string_view pair : split(text, ',')) {
    size_t colon = std::min(pair.find(':'), pair.size());
    counts[core::StringUtil::ftrim(pair.substr(0, colon))] =
        ObjectUtil::toInt(pair.substr(std::min(colon + 1, pair.size())));
  }
  std::vector<std::string> list;
  for (const auto& [name, count] : counts)
    list.insert(list.end(), size_t(std::clamp(count, 0, mostThrows)), name);
  if (list.size() < throws) list.resize(throws);
  return list;
}

std::map<std::string, ToughSpotVO> readToughSpots(std::string_view text) {
  std::map<std::string, ToughSpotVO> spots;
  if (text.empty()) return spots;
  for (std::string_view entry : split(text, ':')) {
    ToughSpotVO spot(entry);
    spots.insert_or_assign(ToughSpotVO::key(spot.row, spot.col), spot);
  }
  return spots;
}

}  // namespace

LevelVO::LevelVO(const Value& row) {
  fromObject(row[3]);
  readSettings(row[3]);
  take(row[0], number);
  take(row[1], mode);
  take(row[2], stars);
  stars.push_back(100);
  Serializer::Layout board = Serializer::deserializeLayout(row[4].text());
  layout = std::move(board.layout);
  initialBosses = board.bosses;
  bottomObjects = Serializer::deserializeBottomLayout(row[5]);
  topObjects = Serializer::deserializeBottomLayout(row[8]);
}

void LevelVO::fields(Fields& f) {
  f("score", score), f("time", time), f("moves", moves), f("buyerMoves", buyerMoves);
  f("bombMoves", bombMoves), f("bombRate", bombRate), f("crateRate", crateRate), f("crateRate2", crateRate2);
  f("mysteryRate", mysteryRate), f("tortoiseRate", tortoiseRate), f("ladybugRate", ladybugRate);
  f("silverRate", silverRate), f("goldenRate", goldenRate), f("waterBucketRate", waterBucketRate);
  f("collect", collect), f("collectablesMax", collectablesMax), f("collectablesRate", collectablesRate);
  f("blockersRate", blockersRate), f("extraTimeRate", extraTimeRate);
  f("bossHits", bossHits), f("pigXmoves", pigXmoves), f("snowBallDropNumber", snowBallDropNumber);
  f("snowBallMeltMoves", snowBallMeltMoves), f("spitterMovesIdle", spitterMovesIdle);
  f("minionIntelligence", minionIntelligence), f("minionsThrown", minionsThrown);
  f("vdollHits", vdollHits), f("vdollIntelligence", vdollIntelligence);
  f("mapPos", mapPos), f("emptyRowNext", emptyRowNext), f("emptyRowSliceNum", emptyRowSliceNum);
  f("sliceAnim", sliceAnim), f("quid", quid), f("addMoves", addMoves), f("failedAttempts", failedAttempts);
  f("minThreshold", minThreshold), f("rigEnabled", rigEnabled);
}

void LevelVO::readSettings(const Value& settings) {
  moves = std::clamp(moves, 0, MOST_MOVES);
  colors = colorsTo(ObjectUtil::toInt(settings["colors"]));
  for (const Value& task : settings["tasks"].items()) tasks.push_back(std::make_shared<TaskVO>(task));
  bossThrow = readBossThrow(settings["bossThrow"].text());
  toughSpots = readToughSpots(settings["toughSpots"].text());
  for (size_t color = 1; color < ibs.size(); ++color)
    take(settings["IB_" + std::to_string(color)], ibs[color]);
  if (int hits = ObjectUtil::toInt(settings["wbucketHits"])) wbucketHits = hits;
  if (int slice = ObjectUtil::toInt(settings["mapSlice"])) mapSlice = slice;
  spitterRotation = ObjectUtil::toBoolean(settings["spitterRotation"]);
  mapNextRow = ObjectUtil::toBoolean(settings["mapNextRow"]);
  const Value& kick = settings["rigKick"];
  rigKick = kick ? ObjectUtil::toInt(kick) : platform::toInt32(RigModel::activateRigWhen);
  if (settings["rigLevelIncrease"]) rigLevelIncrease = ObjectUtil::toNumber(settings["rigLevelIncrease"]);
}

}  // namespace game
