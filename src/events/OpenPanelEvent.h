#pragma once

#include <optional>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"
#include "platform/base/Value.h"

namespace game {

// Asks for a panel by its name; EventsMap opens it.
struct OpenPanelEvent {
  using Type = platform::EventType<OpenPanelEvent>;
  static constexpr Type ADD_CURRENCY_PANEL{"addCurrencyPanel"};
  static constexpr Type ADD_LIVES_PANEL{"addLivesPanel"};
  static constexpr Type DAILY_BONUS_PANEL{"dailyBonusPanel"};
  static constexpr Type CROSS_PROMOTION_PANEL{"crossPromotionPanel"};
  static constexpr Type DEALS_PANEL{"dealsPanel"};
  static constexpr Type SPECIAL_SALE_PANEL{"specialSalePanel"};
  static constexpr Type GIFTS_PANEL{"giftsPanel"};
  static constexpr Type LIKE_PANEL{"likePanel"};
  static constexpr Type SHARE_PANEL{"sharePanel"};  // nobody sends it
  static constexpr Type RATE_PANEL{"ratePanel"};
  static constexpr Type PERMANENT_HELPER_PANEL{"permanentHelperPanel"};
  static constexpr Type PASSED_FRIEND_PANEL{"passedFriendPanel"};
  static constexpr Type INVITE_FRIENDS_PANEL{"inviteFriendsPanel"};
  static constexpr Type SEND_LIVES_PANEL{"sendLivesPanel"};
  static constexpr Type LEVEL_START_PANEL{"levelStarPanel"};
  static constexpr Type LEVEL_END_PANEL{"levelEndPanel"};
  static constexpr Type LOCALES_PANEL{"localesPanel"};
  static constexpr Type UNLOCK_PANEL{"unlockPanel"};      // nobody sends it
  static constexpr Type TUTORIAL_PANEL{"tutorialPanel"};  // nobody sends it
  static constexpr Type VIDEO_AD_PANEL{"videoAdPanel"};   // nobody sends it
  static constexpr Type CONNECTING_PANEL{"connectingPanel"};
  static constexpr Type CONFIRM_BUY_PANEL{"confirmBuyPanel"};  // nobody sends it
  static constexpr Type WELCOME_PANEL{"welcomePanel"};
  static constexpr Type PURCHASE_PANEL{"purchasePanel"};
  static constexpr Type PERMISSIONS_PANEL{"permissionsPanel"};
  static constexpr Type TOURNAMENT_START_PANEL{"tournamentStartPanel"};
  static constexpr Type TOURNAMENT_END_LEVEL_PANEL{"tournamentEndLevelPanel"};
  static constexpr Type TOURNAMENT_COOLDOWN_PANEL{"tournamentCooldownPanel"};
  static constexpr Type TOURNAMENT_SECOND_CHANCE{"tournamentSecondChance"};
  static constexpr Type TOURNAMENT_LEADERBOARD{"tournamentLeaderboard"};
  static constexpr Type LEVEL_START_PANEL_EGL{"levelStarPanelEgl"};
  static constexpr Type LEVEL_END_PANEL_EGL{"levelEndPanelEgl"};
  static constexpr Type REWARD_PANEL_EGL{"rewardPanelEgl"};
  static constexpr Type QUESTS_PANEL{"questsPanel"};

  platform::Value initObj;
  std::optional<platform::Point> offset, pos;
  bool centerOnScreen = true;
};

}  // namespace game
