#include "model/vos/UserVO.h"

#include <algorithm>
#include <climits>

#include "model/LevelsModel.h"

using namespace platform;

namespace game {
namespace {

constexpr int mostFails = 1'000'000;

// In data, results are lists of equal length: one names the levels, the others hold what was reached there.
struct Columns {
  const char *levels, *scores, *stars, *fails, *close;
};
constexpr Columns mapColumns{"levelNums", "highScores", "levelStars", "levelFails", "closeAttempts"};
constexpr Columns questColumns{"qlevelNums", "quests", "qlevelStars", "qlevelFails", "qlevelClose"};

void readResults(UserVO& user, const Value& obj, const Columns& columns) {
  UserVO::ByLevel<int> levels, column;
  take(obj[columns.levels], levels);
  auto read = [&](const char* name, UserVO::ByLevel<int>& results) {
    take(obj[name], column);
    for (auto [place, level] : levels)
      if (level > 0) results[level - 1] = UserVO::at(column, place);
  };
  read(columns.scores, user.highScores);
  read(columns.stars, user.levelStars);
  read(columns.fails, user.levelFails);
  read(columns.close, user.closeAttempts);
}

void writeResults(const UserVO& user, Value& obj, const Columns& columns, int from, int to) {
  auto begin = user.highScores.lower_bound(from), end = user.highScores.lower_bound(to);
  auto write = [&](const char* name, auto valueAt) {
    Value column = Value::list();
    for (auto level = begin; level != end; ++level) column.push(valueAt(level->first));
    obj.set(name, column);
  };
  write(columns.levels, [](int index) { return index + 1; });
  write(columns.scores, [&](int index) { return UserVO::at(user.highScores, index); });
  write(columns.stars, [&](int index) { return UserVO::at(user.levelStars, index); });
  write(columns.fails, [&](int index) { return UserVO::at(user.levelFails, index); });
  write(columns.close, [&](int index) { return UserVO::at(user.closeAttempts, index); });
}

}  // namespace

UserVO::UserVO(const Value& obj) {
  fromObject(obj);
  if (!ratings.isMap()) ratings = Value::map();
  readResults(*this, obj, mapColumns);
  readResults(*this, obj, questColumns);
  for (auto& [level, stars] : levelStars) stars = std::clamp(stars, 0, 3);
  for (auto& [level, fails] : levelFails) fails = std::clamp(fails, 0, mostFails);
}

void UserVO::fields(Fields& f) {
  f("userId", userId), f("username", username), f("photoPath", photoPath), f("country", country);
  f("points", points), f("xpLevel", xpLevel), f("coins", coins), f("cash", cash), f("value", value);
  f("chests", chests), f("ratings", ratings), f("currentTime", currentTime);
  f("levelFirstAttempts", levelFirstAttempts), f("levelLastAttempts", levelLastAttempts);
}

Value UserVO::toObject() const {
  Value obj = GenericVO::toObject();
  obj.erase("country");
  obj.erase("currentTime");
  writeResults(*this, obj, mapColumns, 0, QLEVELS_BEGIN);
  writeResults(*this, obj, questColumns, QLEVELS_BEGIN, INT_MAX);
  return obj;
}

}  // namespace game
