#pragma once

#include <string>
#include <vector>

#include "core/ui/Args.h"

namespace game {

using core::argsOf;
using core::with;

// What panels and alerts are opened with, by name: `initObj` of the event that asks for one.

// INVITE_FRIENDS_PANEL: friends are chosen to be invited, unless a field says otherwise.
struct FriendsRequest {
  std::string gift;      // a gift to send: a booster's name, or "life"
  bool askGift = false;  // to ask for a gift

  void fields(platform::Fields& f) {
    f("gift", gift);
    f("askGift", askGift);
  }
};

// PURCHASE_PANEL: a package of a booster.
struct BoosterOffer {
  std::string helper;
  platform::Value callback;  // a Callback, when it closes

  void fields(platform::Fields& f) {
    f("helper", helper);
    f("callback", callback);
  }
};

// LEVEL_GOAL_ALERT
struct LevelGoals {
  int levelNo = 0;
  platform::Value onClose;  // a Callback

  void fields(platform::Fields& f) {
    f("levelNo", levelNo);
    f("onClose", onClose);
  }
};

// LEVEL_END_PANEL, and whatever else has to know how a level ended.
struct LevelResult {
  int levelNo = 0;
  int step = 0;   // of an endless set; 0: a level of a map
  int round = 0;  // of a tournament; 0: no duel
  int xpPoints = 0, score = 0, bestScore = 0;
  int stars = 0, oldStars = 0;  // won in this game, and the most before it
  int prize = 0;                // coins
  std::vector<int> goals;       // how far each goal came, in the level's order
  std::string ending;           // GameModel::END_SUCCESS ...
  bool isHighScore = false, tasksDone = false, scoreDone = false;
  bool showLatestTTutor = false;  // the end of the player's first tournament

  void fields(platform::Fields& f) {
    f("levelNo", levelNo);
    f("step", step);
    f("round", round);
    f("xpPoints", xpPoints);
    f("score", score);
    f("bestScore", bestScore);
    f("stars", stars);
    f("oldStars", oldStars);
    f("prize", prize);
    f("goals", goals);
    f("ending", ending);
    f("isHighScore", isHighScore);
    f("tasksDone", tasksDone);
    f("scoreDone", scoreDone);
    f("showLatestTTutor", showLatestTTutor);
  }
};

// LEVEL_START_PANEL
struct LevelStart {
  int levelNum = 0;       // to play
  int localLevelNum = 0;  // of a quest's level: from 1 in each quest
  int shownNum() const { return localLevelNum ? localLevelNum : levelNum; }

  void fields(platform::Fields& f) {
    f("levelNum", levelNum);
    f("localLevelNum", localLevelNum);
  }
};

// NO_LIVES_ALERT and EGL_OFFLINE_ALERT, where an endless set can't go on
struct EndlessLevel {
  int levelNo = 1;
  bool isEgl = true;

  void fields(platform::Fields& f) {
    f("levelNo", levelNo);
    f("isEgl", isEgl);
  }
};

// REWARD_PANEL_EGL
struct LoopReward {
  int levelNo = 0;
  int giftBoxNo = 1;   // from 1 to 3
  platform::Point gp;  // on the stage, where the gift comes from

  void fields(platform::Fields& f) {
    f("levelNo", levelNo);
    f("giftBoxNo", giftBoxNo);
    f("gp", gp);
  }
};

// PASSED_FRIEND_PANEL
struct PassedFriend {
  std::string friendName, friendId;
  int level = 0;
  std::string myPicturePath, opponentPicturePath;

  void fields(platform::Fields& f) {
    f("friendName", friendName);
    f("friendId", friendId);
    f("level", level);
    f("myPicturePath", myPicturePath);
    f("opponentPicturePath", opponentPicturePath);
  }
};

// SERVER_ERROR_ALERT
struct ServerError {
  std::string error;                      // the text's key
  std::string type = "simpleError";       // or "fatalError": the game can't go on
  platform::Value errorParams, callback;  // what the text's places are filled with; a Callback for "OK"
  bool isFatal() const { return type == "fatalError"; }

  void fields(platform::Fields& f) {
    f("error", error);
    f("type", type);
    f("errorParams", errorParams);
    f("callback", callback);
  }
};

// SHARE_PANEL. Texts are told by their keys.
struct Success {
  static constexpr std::string_view BOOSTER_UNLOCKED = "shareBoosterUnlocked",
                                    ZONE_UNLOCKED = "shareZoneUnlocked", BOSS_BEATEN = "shareBossBeaten",
                                    QUEST_COMPLETED = "shareQuestCompleted";
  std::string shareType, title;
  std::string subtitle, subtitleParam, footer, footerParam;
  std::string questId;  // its texts fill subtitle and footer
  int level = 0;        // the number of the quest's picture
  std::string picture;  // in the frame

  void fields(platform::Fields& f) {
    f("shareType", shareType);
    f("title", title);
    f("subtitle", subtitle);
    f("subtitleParam", subtitleParam);
    f("footer", footer);
    f("footerParam", footerParam);
    f("questId", questId);
    f("level", level);
    f("picture", picture);
  }
};

// UPDATE_APP_ALERT
struct UpdateApp {
  std::string type;              // "forcedUpdate", "recommendedUpdate", or "notification"
  platform::Value notification;  // from the server: {title, message, button, url}; texts or their keys

  void fields(platform::Fields& f) {
    f("type", type);
    f("notification", notification);
  }
};

}  // namespace game
