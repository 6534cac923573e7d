#pragma once

#include <array>
#include <span>
#include <string_view>
#include <unordered_map>

#include "platform/Machine.h"
#include "platform/assets/Region.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

class BoardBottomLayer;
class BoardTopLayer;
class JellyLayer;
class Mole;

// Offsets from a slot: rows and columns.
using Pattern = std::span<const Slot>;

// The lines of three that a slot may lie in.
inline constexpr std::array<std::array<Slot, 3>, 6> LINES_OF_THREE{{{{{0, 0}, {-1, 0}, {-2, 0}}},
                                                                    {{{0, 0}, {1, 0}, {2, 0}}},
                                                                    {{{0, 0}, {-1, 0}, {1, 0}}},
                                                                    {{{0, 0}, {0, -1}, {0, -2}}},
                                                                    {{{0, 0}, {0, 1}, {0, 2}}},
                                                                    {{{0, 0}, {0, -1}, {0, 1}}}}};

// Questions about the board's grid, and the small changes that many need.
class BoardUtils : public BoardSystem {
 public:
  inline static BoardUtils* instance = nullptr;  // of the current board
  explicit BoardUtils(Board& board) : BoardSystem(board) {}

  Board& getBoard() const { return board; }
  // The game view sets these when the board is dealt; null for a level without spinners, ropes or covers.
  std::shared_ptr<BoardBottomLayer> bottomLayer;
  std::shared_ptr<BoardTopLayer> topLayer;
  std::shared_ptr<JellyLayer> jellyLayer;

  // Textures, looked up once a level.
  platform::Region getCTexture(std::string_view name);
  const std::vector<platform::Region>& getCTextures(std::string_view prefix);
  // What there is to show a piece with: a skeletal animation, else frames, else one picture.
  struct Look {
    bool animated = false;
    std::vector<platform::Region> frames;
    platform::Region still;
  };
  const Look& getLook(const std::string& picture);

  // Sends an event on the board, at once or after so many seconds.
  template <class Data>
  void dispatchBoardEvent(const platform::EventType<Data>& type, std::type_identity_t<Data> data = {},
                          double delay = 0) {
    if (delay <= 0) return board.send(type, data);
    ++_lateEvents;
    platform::machine().tweens.after(delay, {board, [this, type, data = std::move(data)] {
                                               --_lateEvents;
                                               board.send(type, data);
                                             }});
  }
  bool hasLateEvents() const { return _lateEvents > 0; }  // the board isn't stable before

  void gemMovementComplete(const GemPtr& gem);  // it has arrived in its slot
  void transformGem(const GemPtr& gem, std::string_view type);

  // Patterns: the first slot is the anchor.
  // Whether its pieces have one colour and match; on the board, if no other grid is given. Where an animal
  // aims, nothing matches unless aims are considered as well.
  bool sameGem(int row, int column, Pattern pattern, const Grid<GemPtr>* matrix = nullptr,
               bool considerAimGems = false) const;
  bool areMovable(int row, int column, Pattern pattern) const;
  bool areMovableWithRopes(int row, int column, Pattern pattern) const;
  bool hasRopeBetween(int row1, int column1, int row2, int column2) const;
  std::vector<GemPtr> getGems(int row, int column, Pattern pattern) const;

  // Slots.
  std::string_view getType(int row, int column) const;  // empty when there is nothing
  int getColor(int row, int column) const;              // 0 when there is nothing
  static bool takesColorBlast(const Gem& gem);          // swapped with a colour blast, it sets that off
  bool areNeighbors(const Gem& gem1, const Gem& gem2) const;
  bool isBossNear(const Gem& gem) const;
  // Above, below, left, right. One that stands in the slot of an excluded piece is left out.
  std::vector<GemPtr> getNeighbors(const Gem& gem, std::span<const GemPtr> excludeGems = {}) const;
  std::vector<GemPtr> getNeighborsFromPos(int column, int row,
                                          std::span<const GemPtr> excludeGems = {}) const;
  int getFirstRow(int column) const;  // -1: the column has no slot
  bool isInnerHole(int row, int col) const;
  std::vector<platform::Rect> getBoardBubble() const;  // all slots

  // The whole board, row by row.
  bool hasGemsToRemoveOrExploding() const;
  bool noExplosivesLeft() const;
  bool checkDAUsability() const;
  std::vector<GemPtr> getBoostersCandidates(int no = 0, bool forEnd = false) const;
  std::vector<GemPtr> getFreeGems() const;       // plain ones that nobody has removed, covered or claimed
  std::vector<GemPtr> getGemsForEating() const;  // free ones; with a ladybird only if need be
  std::vector<GemPtr> getRandomAllColorsBoostersCandidates() const;  // by colour; null where there is none
  std::vector<GemPtr> getGemsOfColor(int color) const;
  std::vector<std::shared_ptr<Mole>> getMoles() const;
  std::vector<GemPtr> filterWithSpinners(std::vector<GemPtr> gems) const;  // keeps off their areas
  void forceCannonShoot();

 protected:
  void made() override;
  void onDispose() override;

 private:
  template <class Test>
  const GemPtr& find(Test test) const;  // the first piece that passes; null when none does
  template <class Test>
  std::vector<GemPtr> plainGems(Test test) const;  // uncovered

  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  template <class T>
  using Cache = std::unordered_map<std::string, T, Hash, std::equal_to<>>;
  Cache<platform::Region> cachedTexture;
  Cache<std::vector<platform::Region>> cachedTextures;
  Cache<Look> _looks;
  int _lateEvents = 0;
};

}  // namespace game
