#pragma once

#include <algorithm>
#include <array>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/animation/Armature.h"
#include "platform/animation/MovieClip.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/time/Sequence.h"

namespace game {

class Board;
class Gem;
using GemPtr = std::shared_ptr<Gem>;

// Whatever stands in a slot of the board: a coloured piece or a special one, and the base of all obstacles
// and enemies. It shows itself, moves when it's told to, and says when it is gone; the board's systems decide
// what happens. Its place is its slot's upper left corner.
class Gem : public platform::Container {
 public:
  using Point = platform::Point;
  using Kind = std::string_view;

  inline static Point GEM_SLOT_SIZE{84, 84};

  static constexpr Kind NORMAL_TYPE = "gem";
  // Special pieces. What a wrapped one does depends on its colour: 3 clears a square, 2 both diagonals, 5 all
  // pieces of a colour. "colorBomb" is no piece of the game's levels: matches of five are called so.
  static constexpr Kind ROW_BOMB_TYPE = "rowBomb", COLUMN_BOMB_TYPE = "columnBomb",
                        WRAPPED_BOMB_TYPE = "wrappedBomb", COLOR_BOMB_TYPE = "colorBomb";
  static constexpr Kind BLUEBERRY_TYPE = "blueberry", SILVERC_TYPE = "silverc", GOLDC_TYPE = "goldc";

  // Colours: 0 for none, 1 to 6, and those of SlotVO.
  static bool isStandardColor(int color) { return color >= 1 && color <= 6; }
  static Kind specialOf(int color) {  // the special piece that a colour's charge, gift or last move makes
    return color == 1 ? COLUMN_BOMB_TYPE : color == 4 ? ROW_BOMB_TYPE : WRAPPED_BOMB_TYPE;
  }

  // What covers a piece; none is the empty text.
  static constexpr Kind LOCKED_STATE = "locked", DOUBLE_LOCKED_STATE = "doubleLocked", ICED_STATE = "iced",
                        DIRTY_STATE = "dirty", SNOW_STATE = "snowball", SACK_STATE = "sack",
                        SACK_STATE2 = "sack2", SPIT_STATE = "spit";
  static constexpr Kind LADYBUG_OVER = "ladybug";  // what lies under it

  // The piece adds itself to its board.
  Gem(int color, Board* container, int row = 0, int column = 0, Kind type = NORMAL_TYPE, int frameRate = 18)
      : color(color), row(row), column(column), gemFPS(frameRate), _container(container), _type(type) {}

  // Its slot and colour. Writing them moves and redraws nothing.
  int color, row, column;

  const std::string& type() const { return _type; }
  virtual void type(Kind value);                // also builds the picture
  void typeOnly(Kind value) { _type = value; }  // keeps the picture
  const std::string& state() const { return _state; }
  void state(Kind value);  // with its picture and sounds
  void stateOnly(Kind value) { _state = value; }
  void setAnimatableState(Kind state, double delay);  // "spit": the picture comes later
  const std::string& downstate() const { return _downstate; }
  void downstate(Kind value);
  int lives() const { return _lives; }  // of a snowball
  void lives(int value);
  void coverWithSnow(int lives);

  // What the systems ask.
  virtual bool isMovable() const;   // the player may swap it
  virtual bool isBlocking() const;  // it doesn't fall, and nothing falls through it
  virtual bool isShuffled() const { return true; }
  bool isExplosive() const;                         // a special piece
  bool isColorBlast() const;                        // the one that takes all pieces of a colour
  virtual bool explodable() const { return true; }  // blasts hit it
  virtual double matchesLeft() const;               // hits that it still needs
  virtual Point pos() const;                        // the middle of its picture, on the stage

  // Movements. Row and column change at once. A movement that is still under way is finished first, with its
  // call. False when the piece is there already.
  using Landed = platform::Call<const GemPtr&>;
  virtual bool moveTo(int row, int column, Landed onComplete = {}, double time = 0, double delay = 0,
                      platform::Ease ease = platform::ease::linear);  // time 0: as far as it goes, so long
  bool dropTo(int row, int column, Landed onComplete);
  bool moveTick(double seconds);  // one step of a fall, which its board calls for; false: it has landed
  void centerGem();               // to its slot's place
  void fakeSwap(int row, int column);
  void fakeSemiSwap(int row, int column);
  bool moving() const { return isInTween() || _falling; }
  bool isInTween() const;  // by `moveTo`, or back from a refused swap

  // Its end. A removed piece keeps its slot until it is disposed; then the board hears "gemDestroyed", once.
  virtual void remove();
  void removeOnStingFX();
  bool removed() const { return _removed; }
  void clearContainer() { _container = nullptr; }  // it sends no events any more: another piece has its slot
  Board* container() const { return _container; }

  // Looks.
  void highlight();
  virtual void idle();
  bool dropping() const { return _dropping; }
  void dropping(bool on);
  bool selected() const { return _selected; }
  void selected(bool on);
  bool hinted() const { return _hinted; }
  void hinted(bool on);
  bool exploding() const { return _exploding; }
  void exploding(bool on);  // goes off by itself after a while

  // Marks of the systems.
  bool shield = false;  // destroyed, it doesn't go off
  bool pawned = false;  // claimed: carried by a spinner or somebody's target; it neither falls nor matches
  // How it is destroyed.
  int countMult = 1;                       // units of a goal; 0 counts as 1, -1 as none
  bool destroyedByBooster = false;         // by a blast
  int destroyedWithColor = 0;              // the blast's
  bool generatePetal = false;              // charges the animal of its colour
  double slowingAD = 0;                    // how much longer it takes; 0 = 1
  std::optional<Point> removeMoveTarget;   // on the board: it flies there
  bool earlyDestroyForCollecting = false;  // has been counted for a goal already
  bool removedByDragon = false;
  bool blown = false;
  // Of the difficulty steering.
  double requiredMatchesNo = 0;
  double requiredMatchesAll() const { return _requiredMatchesAll; }
  void requiredMatchesAll(double value);  // cut to hundredths
  double toughSpotMultiplier() const { return _toughSpotMultiplier; }
  void toughSpotMultiplier(double value);

  // Idle movements are rare, so nobody counts frames for them: the board calls when the time has come.
  void wake(double now);
  double wakesAt() const { return std::min({_idleAt, _overlayAt, _downstateAt}); }

 protected:
  static constexpr double NEVER = std::numeric_limits<double>::infinity();

  void made() override;
  void onDispose() override;
  void draw(platform::Painter& painter, const platform::Matrix& matrix, double alpha) override;
  virtual void createChildren() {}  // before the first picture is built
  void destroyGem();                // frees the picture
  void announceDestruction();
  void delayedDispose(double multiplier = 1);
  void addMovesCounter();
  virtual void playIdle();         // one idle movement; `idle` calls it each time but the first
  void idleAfter(double seconds);  // the next call of `idle`
  void stopIdle() { _idleAt = NEVER; }
  void centerInSlot(platform::Node& node, Point offset = {}) const;  // its pivot goes to its middle
  // Frames by their prefix, centred in the slot; they neither loop nor play yet.
  std::shared_ptr<platform::MovieClip> clip(std::string_view frames, double framesPerSecond = 18,
                                            double scale = 1, Point offset = {}) const;
  bool boardPlays() const;  // it has a picture, and its board is in play
  GemPtr self() { return std::static_pointer_cast<Gem>(shared_from_this()); }

  int gemFPS;
  Point gemOffset, overlayOffset;                  // set by derived classes before the picture is built
  std::optional<std::array<double, 2>> idleDelay;  // seconds between two idle movements; {0, 0} = never
  std::shared_ptr<platform::Node> gem;             // the picture
  double gemScale = 1;                             // the picture's, while nothing squeezes it
  std::shared_ptr<platform::Armature> gemArmature;
  std::shared_ptr<platform::MovieClip> overlay;  // of the cover
  bool _removed = false;

 private:
  std::shared_ptr<platform::Node> createPicture();
  void onIdlePlayed();
  void shine(double brightness);  // of the picture
  void putOnCover();
  void takeOffCover(Kind next);
  void showCocoon();

  void sway(Point to, double time);  // there and back
  void endFall();
  void onExplosionTime();
  void breakUp(const std::shared_ptr<platform::MovieClip>& pieces, int firstFrame = 0);
  void shatter();
  void burst(std::string_view effect, double framesPerSecond, uint32_t tint = 0xffffff);
  void shrink();
  bool collected();  // true when a goal counts it from now on
  void flyToTarget();
  void showMovesCounter(std::string_view bracket);

  Board* _container;
  std::string _type, _state, _downstate;
  int _lives = 0, _maxlives = 0;
  bool _dropping = false, _selected = false, _hinted = false, _exploding = false, _falling = false;
  double _requiredMatchesAll = 0, _toughSpotMultiplier = 0;

  double _idleAt = NEVER, _overlayAt = NEVER, _downstateAt = NEVER;  // on the frame clock
  std::shared_ptr<platform::Tween> _tween;                           // of `moveTo` or a refused swap
  bool _enters = false;                                              // comes onto the board
  Point _destination, _velocity;                                     // of a fall; units a second
  Landed _landed;

  std::shared_ptr<platform::MovieClip> _downstateImage, _cocoon, _removeEffect;
  std::shared_ptr<platform::Image> _highlightEffect;
  std::shared_ptr<platform::TextField> _movesCounter;
  double _squeezed = 0;  // how far it is in the steps of a squeeze
  std::shared_ptr<platform::Tween> _squeeze;
  double _brightness = 0;
  std::shared_ptr<platform::Sequence> _hintPulse;
  std::shared_ptr<platform::Tween> _explodingPulse, _explosion;
};

}  // namespace game
