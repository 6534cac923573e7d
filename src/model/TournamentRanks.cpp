#include "model/TournamentRanks.h"

#include <algorithm>

#include "controller/Context.h"
#include "model/ProfileModel.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {
namespace {

using Users = std::vector<TLUserVO>;

Users readList(const Value& list) {
  Users users;
  for (const Value& record : list.items()) Fields::fill(users.emplace_back(), record);
  return users;
}

bool isPlayer(const TLUserVO& user) { return user.userId == Context::userModel().userId(); }
bool holdsPlayer(const Users& users) { return std::ranges::any_of(users, isPlayer); }
void sortByWins(Users& users) { std::ranges::stable_sort(users, std::greater(), &TLUserVO::wins); }

std::string country() {
  const auto& user = Context::userModel().user();
  return user ? user->country : "";
}

// What the game itself knows of the player.
TLUserVO player() {
  const UserModel& user = Context::userModel();
  return {user.userId(), user.username(), user.photoPath(), country(), Context::profileModel().winsAmount()};
}

}  // namespace

Value TournamentRanks::Question::toObject() const {
  const ProfileModel& profile = Context::profileModel();
  return Value::map({{"gid", "mq"},
                     {"value", isDaily ? profile.dailyWins : profile.winsAmount()},
                     {"period", isDaily ? "daily" : "global"},
                     {"modifier", isOfCountry ? "country" : "none"},
                     {"country", country()},
                     {"metric", "wins"},
                     {"uid", Context::userModel().userId()}});
}

std::optional<TournamentRanks> TournamentRanks::read(const Question& question, const Value& reply) {
  if (!reply["leaderboard"].isList()) return std::nullopt;
  TournamentRanks ranks;
  ranks._question = question;
  ranks._userData = reply["user_data"];
  if (question.isDaily && ranks._userData.isMap())
    Context::profileModel().dailyWins = ranks._userData["wins"].whole();
  ranks.readUsers(reply);
  if (question == Question{}) ranks.setCoins();
  return ranks;
}

// The server may still give the player a place among the best when the list has lost him. He then comes right
// behind it.
void TournamentRanks::readUsers(const Value& reply) {
  Users top = readList(reply["leaderboard"]), near = readList(reply["user_minus"]);
  _bestAmount = std::min(top.size(), size_t(BEST_AMOUNT));
  _isInTop = holdsPlayer(top);
  int rank = reply["user_rank"].whole();
  bool isCapped = !_isInTop && rank <= BEST_AMOUNT;
  if (!_isInTop) _currRankCounter = std::max(rank, BEST_AMOUNT);
  if (!isCapped) std::ranges::move(readList(reply["user_plus"]), std::back_inserter(near));

  TLUserVO own = player();
  if (_userData.isMap()) Fields::fill(own, _userData);
  bool isFirst = isCapped && _userData.isMap();
  if (_isInTop || isFirst) std::erase_if(near, isPlayer);
  if (!_isInTop && !isCapped && !holdsPlayer(near)) near.push_back(own);
  sortByWins(top), sortByWins(near);
  if (isFirst) near.insert(near.begin(), own);

  _users = std::move(top);
  std::ranges::move(near, std::back_inserter(_users));
  auto found = std::ranges::find_if(_users, isPlayer);
  _currRank = found == _users.end() ? -1 : int(found - _users.begin());
}

// Each row of the table has a first place, a last place and their coins.
void TournamentRanks::setCoins() {
  for (int place = 1; place <= int(_bestAmount); ++place)
    for (const Value& row : Context::config()["TLCOINS"].items())
      if (row[0].whole() <= place && place <= row[1].whole()) {
        _users[size_t(place - 1)].coins = row[2].whole();
        break;
      }
}

std::vector<TournamentRanks::Row> TournamentRanks::best() const {
  std::vector<Row> rows;
  for (size_t i = 0; i < _bestAmount; ++i) rows.push_back({int(i) + 1, _users[i]});
  return rows;
}

bool TournamentRanks::isRanked() const {
  if (_currRank < 0) return false;
  if (_userData.isMap()) return _userData["wins"].whole() != 0;
  return !_question.isDaily && (_isInTop || Context::profileModel().winsAmount() != 0);
}

// Rows above the player show one win more than he has, all others as many as he has.
std::vector<TournamentRanks::Row> TournamentRanks::beside() const {
  std::vector<Row> rows;
  if (!isRanked()) return rows;
  constexpr size_t most = 5;
  size_t first = size_t(std::max(_currRank - 2, 0));
  size_t end = std::min(first + std::min(_bestAmount, most), _users.size());
  int place = std::max((_currRankCounter ? _currRankCounter : _currRank) - 1, 1);
  bool isPlayerSeen = size_t(_currRank) < end;
  int wins = isPlayerSeen ? _users[size_t(_currRank)].wins : 0;
  for (size_t i = first; i < end; ++i) {
    Row& row = rows.emplace_back(Row{place++, _users[i], int(i) == _currRank});
    row.user.wins = wins + (isPlayerSeen && int(i) < _currRank);
  }
  return rows;
}

}  // namespace game
