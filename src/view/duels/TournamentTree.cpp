#include "view/duels/TournamentTree.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "view/duels/TUserView.h"

using namespace platform;

namespace game {
namespace {

constexpr double leastWait = 2, mostWaitAtFirst = 5, mostWait = 7, moveTime = 0.5, checkTime = 0.5;

}  // namespace

void TournamentTree::made() {
  Container::made();
  touchable = false;
  _brackets = Context::tourneySystem().openBrackets();
  const TournamentBrackets& brackets = *_brackets;
  for (int seat = 0; seat <= brackets.lastSeat(); ++seat) {
    auto view = add(make<TUserView>(seat));
    _seats.push_back(view);
    if (seat < brackets.firstSeat())
      view->showAvatar(brackets.player(seat));
    else
      view->isWaiting(seat != brackets.playerSeat());
  }
  fill(brackets.playerSeat());
  Context::dispatcher()->on<&TournamentTree::awaitOthers>(GameEvent::T_USERS_CHANGE, *this);
  awaitOthers();
}

void TournamentTree::awaitOthers() {
  const TournamentBrackets& brackets = *_brackets;
  if (brackets.users() == TournamentBrackets::Users::missing)
    for (const auto& seat : _seats) seat->isWaiting(false);
  if (brackets.users() != TournamentBrackets::Users::here) return;
  double most = brackets.currRound() == 1 ? mostWaitAtFirst : mostWait;
  for (int seat = brackets.firstSeat(); seat <= brackets.lastSeat(); ++seat)
    if (seat != brackets.playerSeat())
      machine().clock.after(core::MathUtil::randomNumber(leastWait, most),
                            {*this, [this, seat] { fill(seat); }});
  _readyCheck = machine().clock.every(checkTime, {*this, [this] { checkReady(); }});
}

void TournamentTree::fill(int seat) {
  const TournamentBrackets& brackets = *_brackets;
  TUserView& view = *_seats[size_t(seat)];
  view.isWaiting(false);
  int from = brackets.cameFrom(seat);
  auto player = brackets.player(seat);
  if (from < 0) return view.showAvatar(player);
  auto winner = add(make<TUserView>(from));
  winner->showAvatar(player);
  Point way = view.place() - winner->place();
  auto arrive = [&view, player, winner = winner.get()] {
    view.showAvatar(player);
    winner->dispose();
  };
  machine().tweens.to(*winner, moveTime, {{&winner->x, way.x}, {&winner->y, way.y}},
                      {.done = {*winner, arrive}});
}

void TournamentTree::checkReady() {
  if (std::ranges::any_of(_seats, [](const auto& seat) { return seat->isWaiting(); })) return;
  machine().clock.cancel(_readyCheck);
  Context::dispatcher()->send(GameEvent::ALL_TUSERS_READY);
}

}  // namespace game
