#pragma once

#include <memory>
#include <optional>
#include <string>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"

namespace game {

class Gem;
class TaskVO;

// An item that counts for a goal.
struct TaskUpdate {
  std::string type;     // of the goal
  platform::Point pos;  // on the stage, where it comes from
  int target = 0;       // its colour
  int add2task = 0;     // how many items it counts for
  std::shared_ptr<TaskVO> vo;
};

// What happens on the board and may bring points (the reasons, whose names are keys of the game data's
// SCORING table), and what the player gets for it.
struct ScoreEvent {
  using Type = platform::EventType<ScoreEvent>;
  static constexpr Type SCORE_UPDATE{"scoreUpdate"};       // score, pos, color, taskType, boss
  static constexpr Type TSCORE_UPDATE{"tscoreUpdate"};     // score: points of a tournament game
  static constexpr Type TSCORE_UPDATE_SHOW{"tscoreShow"};  // score, pos, animateHigher
  static constexpr Type TASKS_UPDATE{"tasksUpdate"};       // taskUpdate
  static constexpr Type STAR_THRESHOLD{"starThreshold"};   // nobody sends it

  static constexpr Type SCORE_MATCH_3{"match3"};
  static constexpr Type SCORE_MATCH_3DOUBLE{"match3Double"};
  static constexpr Type SCORE_MATCH_4{"match4"};
  static constexpr Type SCORE_MATCH_TL{"matchTL"};
  static constexpr Type SCORE_MATCH_5{"match5"};
  static constexpr Type SCORE_STRIPED_BOMB{"stripedBombVictim"};
  static constexpr Type SCORE_WRAPPED_BOMB{"wrappedBombVictim"};
  static constexpr Type SCORE_COLOR_BOMB{"colorBombVictim"};
  static constexpr Type SCORE_DOUBLE_STRIPED{"doubleStriped"};
  static constexpr Type SCORE_DOUBLE_WRAPPED{"doubleWrapped"};
  static constexpr Type SCORE_DOUBLE_COLOR{"doubleColor"};
  static constexpr Type SCORE_WRAPPED_STRIPED{"wrappedStriped"};
  static constexpr Type SCORE_COLOR_STRIPED{"colorStriped"};
  static constexpr Type SCORE_COLOR_WRAPPED{"colorWrapped"};
  static constexpr Type SCORE_UNLOCK_GEM{"unlockGem"};
  static constexpr Type SCORE_REMOVE_ICE{"removeIce"};
  static constexpr Type SCORE_REMOVE_VIRUS{"removeVirus"};
  static constexpr Type SCORE_REMOVE_BLOCKER{"removeBlocker"};
  static constexpr Type SCORE_REMOVE_CBASKET{"removeCBasket"};
  static constexpr Type SCORE_REMOVE_TORTOISE{"removeTortoise"};
  static constexpr Type SCORE_BREAK_TORTOISE{"breakTortoise"};
  static constexpr Type SCORE_STUN_PIG{"stunPig"};
  static constexpr Type SCORE_REMOVE_MOLE{"removeMole"};
  static constexpr Type SCORE_REMOVE_CAGE{"removeCage"};
  static constexpr Type SCORE_BREAK_CAGE{"breakCage"};
  static constexpr Type SCORE_BREAK_STONE{"breakStone"};
  static constexpr Type SCORE_REMOVE_MOVES_BOMB{"removeMovesBoms"};
  static constexpr Type SCORE_BREAK_MAGIC_BALL{"breakMagicBall"};
  static constexpr Type SCORE_KILL_BOSS{"killBoss"};
  static constexpr Type SCORE_BREAK_MUSHROOM{"breakMushroom"};
  static constexpr Type SCORE_REMOVE_MUSHROOM{"removeMushroom"};
  static constexpr Type SCORE_REMOVE_SPIT{"removeSpit"};
  static constexpr Type SCORE_REMOVE_LADYBUG{"removeLadybug"};
  static constexpr Type SCORE_GAMEEND_BONUS{"gameendBonus"};
  static constexpr Type SCORE_REMOVE_TORTOISE_NEST{"removeTortoiseNest"};
  static constexpr Type SCORE_KILL_MINION{"killMinion"};
  static constexpr Type SCORE_KILL_MINION_GENERATOR{"killMinionGenerator"};
  static constexpr Type SCORE_KILL_VDOLL{"killVDoll"};
  static constexpr Type SCORE_REMOVE_SACK{"removeSack"};
  static constexpr Type SCORE_REMOVE_TOADSTOOL{"removeToadstool"};
  static constexpr Type SCORE_REMOVE_JELLY{"removeJelly"};  // gemType: the cover's kind
  static constexpr Type SCORE_REMOVE_WATER_BUCKET{"removeWaterBucket"};
  static constexpr Type DESTROY_GEM{"destroyGem"};

  std::optional<platform::Point> pos;  // on the stage
  int score = 0;
  int row = 0, column = 0;
  int color = 0;  // -1: a cover of a slot
  int collectable = 0, gemsNo = 0, add2task = 0;
  int countMult = 0;     // units of a goal; 0 counts as 1, -1 as none
  bool boss = false;     // points for a beaten boss
  std::string taskType;  // the reason that scored
  std::string gemType;
  std::optional<TaskUpdate> taskUpdate;
  bool animateHigher = false;
};

}  // namespace game
