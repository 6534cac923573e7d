#include "view/level/GameUserAvatar.h"

#include <numbers>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "events/ScoreEvent.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/time/Sequence.h"
#include "util/Pivot.h"
#include "util/ReadableName.h"
#include "view/level/StarMeterToolTip.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {
namespace {

constexpr double degree = std::numbers::pi / 180;

}  // namespace

void GameUserAvatar::made() {
  Container::made();
  if (Context::tourneySystem().playingNowTGame)
    showDuellist();
  else
    chooseCrowned();
  on<&GameUserAvatar::onTouch>(TouchEvent::TOUCH, *this);
}

void GameUserAvatar::showDuellist() {
  const TournamentSystem& tournament = Context::tourneySystem();
  const UserModel& user = Context::userModel();
  if (_isBot) _friend = tournament.bot().vo();
  if (_isBot && !_friend && tournament.brackets()) _friend = tournament.brackets()->getOpponent();
  Parts parts(*this, _isBot ? "UserAvatarTBot" : "UserAvatarT");
  auto picture = parts.picture("holder", "anonymous");
  parts.text("lblName", _friend ? _friend->username : _isBot ? "Untitled" : readableName(user.username()));
  std::string photo = _friend ? _friend->photoPath : _isBot ? "" : user.photoPath();
  if (!photo.empty()) Context::assetsManager().loadPhoto(photo, picture);
}

void GameUserAvatar::chooseCrowned() {
  FriendsModel& friends = Context::friendsModel();
  int level = Context::userModel().currentLevel;
  auto best = friends.getTopScoresProvider(level);
  auto myself = friends.myself();
  if (!best.empty() && (!myself || best.front()->userId != myself->userId)) {
    _friend = best.front();
    _friendScores = friends.getBestScore(_friend->userId, level);
  }
  _holder = createHolder(_friend ? _friend->photoPath : Context::userModel().photoPath());
  Context::dispatcher()->on<&GameUserAvatar::onScoreUpdate>(ScoreEvent::SCORE_UPDATE, *this);
}

std::shared_ptr<Container> GameUserAvatar::createHolder(const std::string& photo) {
  core::AssetsManager& assets = Context::assetsManager();
  auto holder = add(make<Container>());
  holder->add(make<Image>(assets.getTexture("bars/userCrownedAvatar")));
  auto picture = holder->add(make<Image>(assets.getTexture("anonymous")));
  picture->x = 14, picture->y = 27;
  picture->width(32), picture->height(32);
  assets.loadPhoto(photo, picture);
  pivotToMiddle(*holder);
  return holder;
}

void GameUserAvatar::onScoreUpdate() {
  if (_friend && Context::gameModel().score() >= _friendScores) startUncrowning();
}

// The player's picture jumps in from above, and the friend's falls off.
void GameUserAvatar::startUncrowning() {
  _friend = nullptr;
  hideTip();  // it names the friend
  auto previous = std::exchange(_holder, createHolder(Context::userModel().photoPath()));
  double y = previous->y;
  _holder->x = previous->x, _holder->y = y - 100;
  auto jump = std::make_shared<Sequence>(machine().tweens, *_holder);
  jump->then(*_holder, 0.5, {{&_holder->rotation, 7 * degree}, {&_holder->y, y - 40}});
  jump->then(*_holder, 0.5, {{&_holder->rotation, 0}, {&_holder->y, y - 70}});
  jump->then(*_holder, 0.5, {{&_holder->y, y}});
  jump->play();
  machine().tweens.to(*previous, 1.5,
                      {{&previous->alpha, 0}, {&previous->rotation, 45 * degree}, {&previous->y, y + 200}},
                      {.delay = 0.55, .done = {*previous, [old = previous.get()] { old->dispose(); }}});
}

void GameUserAvatar::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*this);
  if (!touch || touch->phase == Phase::ended) {
    hideTip();
  } else if (touch->phase != Phase::moved) {
    if (!_toolTip) _toolTip = make<StarMeterToolTip>(_friend ? _friend->username : "");
    add(_toolTip);
    int scores = _isBot    ? Context::tourneySystem().bot().scores()
                 : _friend ? _friendScores
                           : Context::gameModel().score();
    _toolTip->update(scores, touch->in(*this));
  }
}

void GameUserAvatar::hideTip() {
  if (_toolTip) _toolTip->dispose();
  _toolTip = nullptr;
}

}  // namespace game
