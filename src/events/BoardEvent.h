#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"

namespace game {

class Boss;
class ColorBasket;
class Gem;
using GemPtr = std::shared_ptr<Gem>;

// What the board's own events carry. The text views are constants: kinds of pieces, reasons to score.
struct OneGem {
  GemPtr gem;
};

// Pieces that are hit, by a match or otherwise.
struct HitGems {
  std::vector<GemPtr> gems;
  bool userTriggered = false;  // a match, which also damages what stands beside it
  bool userSwapped = false;
  std::string_view scoreType;                 // a ScoreEvent's name, for each plain piece
  std::optional<platform::Point> moveTarget;  // on the board: removed pieces fly there
  bool adjance = false;                       // hit for standing beside a match
  int color = 0;                              // of the match or blast
  bool removedByBull = false, removedByDragon = false;

  // Only for matches of more than three, and of coins:
  GemPtr matchedGem;           // the one that the player moved
  std::string_view gemType;    // the shape's label
  std::string_view matchType;  // an IBoosterEvent's name
  int gemsNum = 0;
};

struct Blow {
  GemPtr gem;                  // the piece in the middle
  GemPtr otherGem;             // the piece that was swapped with it
  std::string_view direction;  // "horizontal", "vertical" or "cross"
  int radius = 0, color = 0, countMult = 0;
  double slowKoef = 0;              // 0: the blast's own
  std::string_view type;            // of the pieces that others turn into
  std::string_view colorCombo;      // the look of the rays
  bool precalculatePetals = false;  // part of a combination, which has chosen the petals already
};

struct BossHit {
  GemPtr gem;
  std::shared_ptr<Boss> boss;
  bool isBounce = false;   // the boss is immune to that colour
  double speedTime = 0.5;  // nobody reads it
};

struct EngineStart {
  bool launchedAdditionally = false;  // for a pig that went while the board stood; nobody sets it
};

struct BasketHit {
  GemPtr gem;
  std::shared_ptr<ColorBasket> basket;
};

struct Cells {
  std::vector<platform::Point> cells;  // x: column, y: row
};

// The types of the events on the board itself, sent by BoardUtils::dispatchBoardEvent.
struct BoardEvent {
  template <class T = platform::Nothing>
  using Type = platform::EventType<T>;
  static constexpr Type<OneGem> GEM_DESTROYED{"gemDestroyed"};  // it has left its cell for good
  static constexpr Type<EngineStart> START_ENGINE{"startEngine"};
  static constexpr Type<> BOARD_PREPARE2STABLE{"boardPrepare2Stable"};  // nobody sends it
  static constexpr Type<> BOARD_STABLE{"boardStable"};
  static constexpr Type<> REMOVE_ALL_ZERO_MBOMBS{"removeAllZeroMBombs"};
  static constexpr Type<HitGems> REMOVE_GEMS{"removeGems"};
  static constexpr Type<HitGems> COMPACT_GEMS{"compactGems"};
  static constexpr Type<OneGem> SMASH_GEM{"smashGem"};
  static constexpr Type<> EXPLODE_ALL_BOOSTERS{"explodeAllBoosters"};
  static constexpr Type<BossHit> HIT_BOSS_ANIMATED{"hitBossAnimated"};
  static constexpr Type<BossHit> HIT_BOSS_ANIMATED2{"hitBossAnimated2"};  // nobody sends it
  static constexpr Type<BasketHit> HIT_COLOR_BASKET_ANIMATED{"hitColorBasketAnimated"};
  static constexpr Type<Cells> HIGHLIGHT_GEMS{"highlightGems"};  // nobody sends it
  static constexpr Type<Cells> DEHIGHLIGHT_GEMS{"dehighlightGems"};
  static constexpr Type<> PREPARE_BULLS{"boardEvent::prepareBulls"};  // a swap has landed
  static constexpr Type<> CHECK_SHUFFLE_CASE{"boardEvent::checkShuffleCase"};

  // Blasts of one piece, then of two that were swapped.
  static constexpr Type<Blow> STRIPED_BLOW{"stripedBlow"};
  static constexpr Type<Blow> WRAPPED_BLOW{"wrappedBlow"};
  static constexpr Type<Blow> X_BLOW{"xBlow"};
  static constexpr Type<Blow> COLOR_BLOW{"colorBlow"};
  static constexpr Type<Blow> STRIPED_DIRECTED_BLOW{"stripedDirectedBlow"};
  static constexpr Type<Blow> WRAPPED_BLOW_RECTROW3X4{"wrappedBlowRectRow3x4"};
  static constexpr Type<Blow> WRAPPED_BLOW_RECTCOLUMN4X3{"wrappedBlowRectColumn4x3"};
  static constexpr Type<Blow> BLOW_X_ROW{"blowXRow"};
  static constexpr Type<Blow> BLOW_X_COLUMN{"blowXColumn"};
  static constexpr Type<Blow> BLOW_X_ROWCOLUMN{"blowXRowColumn"};
  static constexpr Type<Blow> BLOW_ALL{"blowAll"};
  static constexpr Type<Blow> TRANSFORM_AND_PEXPLODE{"transformAndPExplode"};
  static constexpr Type<Blow> TRANSFORM_5X5_AND_PEXPLODE{"transform5x5AndPExplode"};
  static constexpr Type<Blow> BLOW_GREEN_YEELLOW{"blowGreenYellow"};

  // Blasts that no piece has.
  static constexpr Type<Blow> WRAPPED_BLOW_HIT_3{"wrappedBlowHit3"};
  static constexpr Type<Blow> WRAPPED_BLOW_TRANSFORM_4{"wrappedBlowTransform4"};
  static constexpr Type<Blow> TRANSFORM_2_TASK_GEMS{"transform2taskGems"};
  static constexpr Type<Blow> TRANSFORM_AND_COLLECT_2_TASK_GEMS{"transformAndCollect2TaskGems"};
  static constexpr Type<Blow> TRANSFORM_ROW_2_TASK_GEMS{"transformRow2TaskGems"};
  static constexpr Type<Blow> TRANSFORM_COLUMN_2_TASK_GEMS{"transformColumn2TaskGem"};
  static constexpr Type<Blow> TRANSFORM_3X3{"transform3x3"};
};

}  // namespace game
