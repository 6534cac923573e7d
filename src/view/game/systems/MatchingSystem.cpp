#include "view/game/systems/MatchingSystem.h"

#include <algorithm>
#include <array>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "events/IBoosterEvent.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "platform/base/Dispatcher.h"
#include "view/game/elements/Gem.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;

namespace game {

// The largest come first. The first slot is the anchor.
struct MatchingSystem::Shape {
  int count;
  std::array<Slot, 5> slots;
  std::string_view gemType, matchType;

  Pattern pattern() const { return Pattern(slots).first(size_t(count)); }
};

const MatchingSystem::Shape MatchingSystem::patterns[] = {
    {5, {{{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}}}, Gem::COLOR_BOMB_TYPE, IBoosterEvent::MATCH_5.name},
    {5, {{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}}, Gem::COLOR_BOMB_TYPE, IBoosterEvent::MATCH_5.name},
    // Corners.
    {5, {{{0, 0}, {0, 1}, {0, 2}, {1, 0}, {2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {0, -1}, {0, -2}, {1, 0}, {2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {0, 1}, {0, 2}, {-1, 0}, {-2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {0, -1}, {0, -2}, {-1, 0}, {-2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    // A bar of three with a stem.
    {5, {{{0, 0}, {0, -1}, {0, 1}, {-1, 0}, {-2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {0, -1}, {0, 1}, {1, 0}, {2, 0}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, 2}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {5, {{{0, 0}, {-1, 0}, {1, 0}, {0, -1}, {0, -2}}}, Gem::WRAPPED_BOMB_TYPE, IBoosterEvent::MATCH_TL.name},
    {4, {{{0, 0}, {0, 1}, {0, 2}, {0, 3}}}, Gem::COLUMN_BOMB_TYPE, IBoosterEvent::MATCH_4.name},
    {4, {{{0, 0}, {1, 0}, {2, 0}, {3, 0}}}, Gem::ROW_BOMB_TYPE, IBoosterEvent::MATCH_4.name},
    {3, {{{0, 0}, {0, 1}, {0, 2}}}, Gem::NORMAL_TYPE, IBoosterEvent::MATCH_3.name},
    {3, {{{0, 0}, {1, 0}, {2, 0}}}, Gem::NORMAL_TYPE, IBoosterEvent::MATCH_3.name},
};

void MatchingSystem::made() {
  BoardSystem::made();
  inst = this;
}

void MatchingSystem::onDispose() {
  if (inst == this) inst = nullptr;
  BoardSystem::onDispose();
}

bool MatchingSystem::tryMatching() {
  if (!checkMatches()) return false;
  playMatchSounds();
  int count = ++Context::gameModel().cyclesCnt;
  if (!board.endingSystem->endingInitiated) {
    bool easy = RigModel::isEasy();
    double limit = easy ? PredictionSystem::stopEasyRigAfterMatches : PredictionSystem::stopRigAfterMatches;
    if (limit > 0 && count >= limit) board.refillSystem->resetColorDropRates();
  }
  return true;
}

bool MatchingSystem::checkMatches() {
  const InputSystem& input = *board.inputSystem;
  auto [first, second] = input.gemsSwapped();
  if (first && second && !input.hasUsedSwitch() && checkSpecialCombo(first, second)) return true;
  return checkCombinations();
}

// The pieces' colours alone, with an empty margin as wide as the longest shape. Most slots fail here already.
class MatchingSystem::Colors {
 public:
  explicit Colors(const Grid<GemPtr>& gems) : _width(margin + width(gems)) {
    _colors.assign(size_t(_width * (gems.rows() + 2 * margin) + margin), 0);
    for (auto [row, column] : slotsOf(gems))
      if (const Gem* gem = gems.get(row, column).get()) _colors[place({row, column})] = gem->color;
  }
  bool fit(Slot anchor, Pattern pattern) const {
    const int* at = &_colors[place(anchor)];
    return *at &&
           std::ranges::all_of(pattern, [&](Slot by) { return at[by.row * _width + by.column] == *at; });
  }

 private:
  static constexpr int margin = 4;
  static int width(const Grid<GemPtr>& gems) {
    int most = 0;
    for (int row = 0; row < gems.rows(); ++row) most = std::max(most, gems.columns(row));
    return most;
  }
  size_t place(Slot at) const { return size_t((at.row + margin) * _width + at.column + margin); }
  int _width;
  std::vector<int> _colors;
};

bool MatchingSystem::checkCombinations() {
  Colors colors(gemsMatrix);
  // Each shape holds a line of three. Mostly there is none, and then no shape has to be looked for.
  const Shape &inRow = *(std::end(patterns) - 2), &inColumn = *(std::end(patterns) - 1);
  if (!findShape(inRow, colors) && !findShape(inColumn, colors)) return false;
  for (const Shape& shape : patterns)
    if (auto anchor = findShape(shape, colors)) {
      takeMatch(shape, anchor->row, anchor->column);
      return true;
    }
  return false;
}

std::optional<Slot> MatchingSystem::findShape(const Shape& shape, const Colors& colors) const {
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (colors.fit({row, column}, shape.pattern()) && board.boardUtils->sameGem(row, column, shape.pattern()))
      return Slot{row, column};
  return {};
}

void MatchingSystem::takeMatch(const Shape& shape, int row, int column) {
  HitGems match{.gems = board.boardUtils->getGems(row, column, shape.pattern()),
                .userTriggered = true,
                .userSwapped = bool(board.inputSystem->gemsSwapped()[0]),
                .gemType = shape.gemType,
                .matchType = shape.matchType,
                .gemsNum = shape.count};
  match.matchedGem = getMatchedGem(match.gems);
  board.boardEffects->allowPetalsForMatch(match.gems, match.matchType);

  bool coins = match.gems[0]->color == SlotVO::COLOR_SILVER_COIN;
  if (coins && shape.count > 3) match.gemType = {};
  if (coins || shape.count > 3) return board.boardUtils->dispatchBoardEvent(BoardEvent::COMPACT_GEMS, match);

  GemPtr middle = match.gems[1];
  Point pos = middle->pos();
  board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, match);
  if (!board.playing) return;
  Context::dispatcher()->send(ScoreEvent::SCORE_MATCH_3, {.pos = pos, .color = middle->color});
  Context::dispatcher()->send(IBoosterEvent::MATCH_3, {.column = middle->column,
                                                       .row = middle->row,
                                                       .color = middle->color,
                                                       .gem = middle,
                                                       .gems = match.gems,
                                                       .matchedGem = match.matchedGem,
                                                       .userTriggered = true,
                                                       .gemsNum = match.gemsNum});
}

// The piece of a match that the player moved.
GemPtr MatchingSystem::getMatchedGem(const std::vector<GemPtr>& gems) const {
  const InputSystem::Pair& swapped = board.inputSystem->gemsSwapped2();
  auto found = std::ranges::find_first_of(gems, swapped);
  return found == gems.end() ? nullptr : *found;
}

// The first match of a move has a sound of its own colour, which the play model plays.
void MatchingSystem::playMatchSounds() const {
  int count = std::min(Context::gameModel().cyclesCnt, 8);
  if (count > 1) Context::soundsManager().playSound("match" + std::to_string(count));
}

namespace {

enum class Special { none, row, column, diagonals, square, color };

Special specialOf(const Gem& gem) {
  if (gem.type() == Gem::ROW_BOMB_TYPE) return Special::row;
  if (gem.type() == Gem::COLUMN_BOMB_TYPE) return Special::column;
  if (gem.type() != Gem::WRAPPED_BOMB_TYPE) return Special::none;
  return gem.color == 2   ? Special::diagonals
         : gem.color == 3 ? Special::square
         : gem.color == 5 ? Special::color
                          : Special::none;
}

struct Combination {
  Special one, other;
  EventType<Blow> event;
  Blow blow;
  const ScoreEvent::Type* score = nullptr;
  bool keepsFirst = false;  // the first piece stays a special one and goes off by itself
};

const Combination* combinationOf(Special first, Special second) {
  using enum Special;
  using Board = BoardEvent;
  constexpr auto horizontal = MatchingSystem::DIR_HORIZONTAL, vertical = MatchingSystem::DIR_VERTICAL;
  constexpr auto *lines = &ScoreEvent::SCORE_WRAPPED_STRIPED, *cross = &ScoreEvent::SCORE_DOUBLE_STRIPED;
  static const Combination all[] = {
      {row, row, Board::STRIPED_DIRECTED_BLOW, {.direction = horizontal}, lines},
      {column, column, Board::STRIPED_DIRECTED_BLOW, {.direction = vertical}, lines},
      {row, column, Board::STRIPED_BLOW, {.direction = "cross", .slowKoef = 1}, cross},
      {row, square, Board::WRAPPED_BLOW_RECTROW3X4, {}},
      {column, square, Board::WRAPPED_BLOW_RECTCOLUMN4X3, {}},
      {row, diagonals, Board::BLOW_X_ROW, {.slowKoef = 1.2}},
      {column, diagonals, Board::BLOW_X_COLUMN, {.slowKoef = 1.2}},
      {diagonals, diagonals, Board::BLOW_X_ROWCOLUMN, {}},
      {color, color, Board::BLOW_ALL, {}},
      {color, row, Board::TRANSFORM_AND_PEXPLODE, {.color = 4, .type = Gem::ROW_BOMB_TYPE}},
      {color, column, Board::TRANSFORM_AND_PEXPLODE, {.color = 1, .type = Gem::COLUMN_BOMB_TYPE}},
      {color, square, Board::TRANSFORM_AND_PEXPLODE, {.color = 3, .type = Gem::WRAPPED_BOMB_TYPE}},
      {color, diagonals, Board::TRANSFORM_AND_PEXPLODE, {.color = 2, .type = Gem::WRAPPED_BOMB_TYPE}},
      {square, square, Board::TRANSFORM_5X5_AND_PEXPLODE, {}},
      {diagonals, square, Board::BLOW_GREEN_YEELLOW, {}, nullptr, true},
  };
  auto found = std::ranges::find_if(all, [&](const Combination& c) {
    return (c.one == first && c.other == second) || (c.one == second && c.other == first);
  });
  return found == std::end(all) ? nullptr : found;
}

}  // namespace

bool MatchingSystem::checkSpecialCombo(GemPtr first, GemPtr second) {
  Special one = specialOf(*first), other = specialOf(*second);
  const Combination* combination = combinationOf(one, other);
  if (!combination) return checkColorBlast(first, second) || checkColorBlast(second, first);

  isComboExplosionInitiated = true;
  if (!combination->keepsFirst) first->type(Gem::NORMAL_TYPE);
  second->type(Gem::NORMAL_TYPE);
  Blow blow = combination->blow;
  blow.gem = first, blow.otherGem = second;
  if (one != Special::color && other == Special::color) std::swap(blow.gem, blow.otherGem);
  Point pos = first->pos();
  int color = first->color;
  board.boardUtils->dispatchBoardEvent(combination->event, blow);
  if (combination->score) Context::dispatcher()->send(*combination->score, {.pos = pos, .color = color});
  return true;
}

bool MatchingSystem::checkColorBlast(const GemPtr& bomb, const GemPtr& other) {
  if (!bomb->isColorBlast() || !BoardUtils::takesColorBlast(*other)) return false;
  isComboExplosionInitiated = true;
  bomb->typeOnly(Gem::NORMAL_TYPE);
  board.boardUtils->dispatchBoardEvent(BoardEvent::COLOR_BLOW,
                                       {.gem = bomb, .color = other->color, .colorCombo = "sc"});
  return true;
}

}  // namespace game
