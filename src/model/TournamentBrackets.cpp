#include "model/TournamentBrackets.h"

#include <algorithm>
#include <utility>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"

using namespace platform;

namespace game {

void TournamentBrackets::made() {
  Owner::made();
  if (restore(std::exchange(_stored, {}))) return;
  _playerSeat = core::MathUtil::randomInt(0, FIRST_ROUND_SEATS - 1);
  _seats[size_t(_playerSeat)].player = Context::friendsModel().myself();
  core::ScriptCaller::call(
      CallsMap::TUSERS_ENDPOINT, {*this, [this](std::string_view reply) { onUsers(reply); }},
      {*this, [this] { finishAsking(Users::missing); }}, {}, core::ScriptCaller::Method::get);
}

Value TournamentBrackets::toObject() const {
  Value seats = Value::list();
  for (const Seat& seat : _seats)
    seats.push(
        Value::map({{"player", seat.player ? seat.player->toObject() : Value()}, {"from", seat.from}}));
  return Value::map({{"round", _round}, {"playerSeat", _playerSeat}, {"seats", seats}});
}

// False when something is missing in what was stored.
bool TournamentBrackets::restore(const Value& stored) {
  _round = std::clamp(stored["round"].whole(), 1, SetupMap::TOURNAMENT_ROUNDS);
  _playerSeat = stored["playerSeat"].whole();
  const UserModel& user = Context::userModel();
  bool isWhole = firstSeat() <= _playerSeat && _playerSeat <= lastSeat();
  for (int seat = 0; isWhole && seat <= lastSeat(); ++seat) {
    const Value record = stored["seats"][seat];
    isWhole = record["player"].isMap();
    if (!isWhole) break;
    auto player = std::make_shared<FriendVO>(record["player"]);
    // Their pictures may have moved since then.
    player->photoPath = player->userId == user.userId() ? user.photoPath()
                                                        : core::AssetsManager::getFBPhotoPathFromVO(*player);
    _seats[size_t(seat)] = {player, record["from"].whole()};
  }
  _users = isWhole ? Users::here : Users::asked;
  if (!isWhole) _round = 1, _seats = {};
  return isWhole;
}

// The server's list has a user for each seat, also for the player's own, who isn't needed.
void TournamentBrackets::onUsers(std::string_view text) {
  auto reply = parseJson(text);
  FriendsModel& friends = Context::friendsModel();
  friends.loadTFriends(Value::list(core::ArrayUtil::toArray(reply ? *reply : Value())));
  std::vector<Player> users = friends.tourneyFriends();
  for (const Player& user : users) user->photoPath = core::AssetsManager::getFBPhotoPathFromVO(*user);
  users.resize(FIRST_ROUND_SEATS);
  bool isFull = true;
  for (size_t seat = 0; seat < users.size(); ++seat) {
    if (int(seat) == _playerSeat) continue;
    _seats[seat].player = users[seat];
    isFull = isFull && users[seat];
  }
  finishAsking(isFull ? Users::here : Users::missing);
}

void TournamentBrackets::finishAsking(Users users) {
  _users = users;
  Context::dispatcher()->send(GameEvent::T_USERS_CHANGE);
}

int TournamentBrackets::firstSeat() const {
  int seat = 0;
  for (int round = 1; round < _round; ++round) seat = nextOf(seat);
  return seat;
}

int TournamentBrackets::lastSeat() const { return nextOf(firstSeat()) - 1; }

void TournamentBrackets::prepareToNextRound() {
  if (nextOf(_playerSeat) >= SEATS) return;
  for (int seat = firstSeat(), last = lastSeat(); seat < last; seat += 2) {
    bool isPlayers = seat == _playerSeat || seat + 1 == _playerSeat;
    int winner = isPlayers ? _playerSeat : seat + core::MathUtil::randomInt(0, 1);
    _seats[size_t(nextOf(seat))] = {_seats[size_t(winner)].player, winner};
  }
  _playerSeat = nextOf(_playerSeat);
  ++_round;
}

}  // namespace game
