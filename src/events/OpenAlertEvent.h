#pragma once

#include <optional>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"
#include "platform/base/Value.h"

namespace game {

// Asks for an alert by its name; EventsMap opens it.
struct OpenAlertEvent {
  using Type = platform::EventType<OpenAlertEvent>;
  static constexpr Type AWARD_COIN_ALERT{"awardCoinAlert"};
  static constexpr Type EXIT_GAME_ALERT{"exitGameAlert"};
  static constexpr Type LEVEL_GOAL_ALERT{"levelGoalAlert"};
  static constexpr Type NO_CURRENCY_ALERT{"noCurrencyAlert"};
  static constexpr Type NO_LIVES_ALERT{"noLivesAlert"};
  static constexpr Type EGL_OFFLINE_ALERT{"eglOffline"};
  static constexpr Type NO_POSSIBLE_MOVES_ALERT{"noPossibleMovesAlert"};
  static constexpr Type MOVES_BLOW_ALERT{"movesBlowAlert"};  // nobody sends it
  static constexpr Type OUT_OF_MOVES_ALERT{"outOfMovesAlert"};
  static constexpr Type PAUSED_GAME_ALERT{"pausedGameAlert"};  // nobody sends it
  static constexpr Type OFFLINE_ALERT{"offlineAlert"};
  static constexpr Type UPDATE_APP_ALERT{"updateAppAlert"};
  static constexpr Type SERVER_ERROR_ALERT{"serverErrorAlert"};
  static constexpr Type TOURNAMENT_INFO_ALERT{"tournamentInfoAlert"};
  static constexpr Type LOGOUT_ALERT{"logoutAlert"};

  platform::Value initObj;
  std::optional<platform::Point> offset;
  bool centerOnScreen = true;
};

}  // namespace game
