#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/vos/HelperVO.h"
#include "model/vos/MessageVO.h"
#include "platform/base/Owner.h"
#include "util/SecondsPassed.h"

namespace game {

// The catalogue of boosters, which the game calls helpers, and how many of each the player has.
class HelpersModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using HelperPtr = std::shared_ptr<HelperVO>;
  using Helpers = std::vector<HelperPtr>;

  static constexpr std::string_view PRE_LEVEL_TYPE = "preLevel", IN_GAME_TYPE = "inGame";
  static constexpr std::string_view FIXED_GAME_TYPE = "fixed";  // may be paid for at the moment of use
  static constexpr std::string_view PERMANENT_TYPE = "permanent";

  static constexpr std::string_view MOVES_BONUS = "movesBonus", STRIPES = "stripes", WRAPS = "wraps";
  static constexpr std::string_view SMASH = "smash", DRAGON = "dragon", SWITCH = "switch", WAND = "wand",
                                    DETONATE_ANIMALS = "detonateAnimals";
  // Names that the catalogue may hold; the game does nothing with them.
  static constexpr std::string_view TIME_BONUS = "timeBonus", COLOR_BOMB = "colorBomb",
                                    ANIMAL_SUPERCHARGE = "animalSupercharge";
  static constexpr std::string_view EXTRA_MOVES = "extraMoves", EXTRA_TIME = "extraTime", SHUFFLE = "shuffle",
                                    NEUTRALIZE_BOMB = "neutralizeBomb", LIFE_GIFT = "life";

  void loadHelpers(const Value& rows);      // the game data's
  void loadUserHelpers(const Value& list);  // the player's

  HelperPtr getHelper(std::string_view name) const;  // null when there is none
  int getAmount(std::string_view name) const;
  int getCooldown(std::string_view name) const;
  const Helpers& helpers() const { return _helpers; }  // in the catalogue's order, as are all others
  Helpers preLevelHelpers() const { return ofType(PRE_LEVEL_TYPE); }
  Helpers inGameHelpers() const { return ofType(IN_GAME_TYPE); }
  Helpers permanentHelpers() const { return ofType(PERMANENT_TYPE); }
  Helpers giftHelpers() const;                                                // which friends may give
  Helpers filterByMode(const Helpers& helpers, std::string_view mode) const;  // those that it offers
  std::vector<std::string> filterByMode(const std::vector<std::string>& names, std::string_view mode) const;
  HelperPtr getJustUnlockedBooster() const;  // by the current level

  // All of these are false, or do nothing, for names that the catalogue doesn't hold.
  bool buyHelperPackage(std::string_view name);
  bool rewardHelper(std::string_view name, int amount, bool localUpdate = false);  // else the server is told
  void addLocalHelper(std::string_view name, int amount);
  void unrewardHelperLocally(std::string_view name);
  void addPermanentHelper(std::string_view name);
  bool useHelper(std::string_view name);  // false when it can't be used or paid
  void spend(std::string_view name);  // one for use in a level, when it hits: until then it is the player's

  // A lesson lets the player try one for nothing.
  void makeZeroCost(std::string_view name);
  void restoreNormalCost(std::string_view name);
  void restoreAllCosts();
  Value boostersTutorialParams;  // whatever the lesson's callers want to keep here

  // Gifts from friends wait as requests until they are accepted, and stay until one is sent back. What was
  // accepted never comes again, though the server may go on telling of it.
  using Messages = std::vector<std::shared_ptr<MessageVO>>;
  void registerMessages(const Value& requests);
  const Messages& messages() const { return _messages; }
  bool hasMessages() const { return !_messages.empty(); }
  int giftsPendingAccept() const;
  bool maxReached(std::string_view gift) const;  // the player has enough of it
  void acceptGift(const std::string& gift, const std::string& requestId);
  void sendGiftBack(std::shared_ptr<MessageVO> message);

  // Boosters that were given for watching adverts, as often as they were.
  void addHelperForcedByAd(const std::string& name);
  bool isHelperForcedByAd(std::string_view name) const;
  void clearHelperForcedByAd(std::string_view name);  // once
  void clearHelpersForcedByAd();
  const std::vector<std::string>& getHelperForcedByAd() const { return _forcedByAd; }
  const std::string& getLastHelperForcedByAd() const { return _lastForcedByAd; }

  // Whether the next purchase follows one of money. Told in the statistics, then forgotten.
  bool buyAfterCoinsPurchase = false, buyAfterCashPurchase = false;

 protected:
  void made() override;

 private:
  Helpers ofType(std::string_view type) const;
  void onTick();
  void forgetGift(const std::string& requestId);  // at the server, too
  void store();
  bool payUse(const HelperVO& helper);
  void addUseStats(const HelperVO& helper);
  void addPurchaseStats(const HelperVO& helper, bool atUse);

  Helpers _helpers;
  std::map<std::string, int, std::less<>> _normalCosts;
  Messages _messages;
  std::vector<std::string> _forcedByAd;
  std::string _lastForcedByAd;
  SecondsPassed _secondsPassed;
};

}  // namespace game
