#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "events/BoardEvent.h"
#include "platform/animation/Armature.h"
#include "platform/animation/MovieClip.h"
#include "platform/display/Container.h"
#include "util/Grid.h"

namespace game {

class EncouragingMessage;

// Draws blasts, flights and hits over the board. Each effect goes by itself when it is over; without its art
// nothing is seen. The rules of the game in here (marks on pieces, their colours, the dragon's steps, moves
// that bombs take) need no art.
class BoardEffects : public platform::Owner {
 public:
  using Gems = std::vector<GemPtr>;
  using Point = platform::Point;

  inline static BoardEffects* instance = nullptr;  // of the current board
  inline static double FPS = 18;                   // of the clips
  static constexpr double MOBILE_SCALE = 1.3;      // of most clips, on phones

  explicit BoardEffects(platform::Container& container) : container(container) {}  // the game view

  // Marks on pieces that are about to go.
  void allowPetalsForMatch(const Gems& gems, std::string_view matchType);
  void allowPetalsForSomeGems(Gems& gems);  // also shuffles the list
  void slowingAnnounceDestruction(const Gems& gems, double factor = 3);

  // Praise. The second kind is for the size of a single match, the last one for a cascade.
  void announce(const std::string& text);  // over the board
  void encouragingMessageEffect2();
  void encouragingMessageEffect(int gemsNo, int color);
  void showCongratulation(int row, int column);

  // Blasts (BoardEffectsBlasts.cpp). A colour picks the art; 0 takes the piece's own.
  void stripedExplosionEffect(const Gem& gem, std::string_view direction, int color = 0);
  void strippedExplosion3Effect(const Gem& gem, std::string_view direction);
  void wrappedExplosionEffect(const Gem& gem, bool combo);
  void yellowExplosionEffect(const Gem& gem, const Gems& targets);
  void yellowExplosionEffectCross(const Gem& gem, const Gems& targets);
  void colorExplosionEffect(const Gem& source, const Gems& targets, std::string_view style = {});
  void colorExplosionEffectDynamic(const Gem& source, const Gems& targets, std::string_view style);
  void blowGreen5x5Effect(const Gem& gem);
  void blowBGEffect(Gem& gem);  // the piece counts as one of colour 4 from now on
  void blowRGEffect(Gem& gem);  // of colour 1

  // Flights and hits (BoardEffectsFlights.cpp).
  void hitBossAnimatedEffect(const BossHit& hit);
  void hitBossAnimatedEffect2(const BossHit& hit);  // jumps up first
  void hitColorBasketAnimatedEffect(const BasketHit& hit);
  // The picture of a special piece, and its moving figure; null when there is none.
  std::shared_ptr<platform::Node> createStripeGhost2(std::string_view type, int color);
  std::shared_ptr<platform::Armature> createStripeGhost(std::string_view type, int color);
  // Flies along a row from the right, calls at each step, then says that it was used. It is on the display
  // as long as it flies.
  std::shared_ptr<platform::Node> flyDragonEffect(int row, platform::Call<> onStep);
  struct Blown {
    Point at;  // on the stage
    int color = 0;
  };
  void flyMovesBombParticles(const std::vector<Blown>& bombs);  // and takes a move for each
  int movesToTake() const { return _movesToTake; }  // by bombs that have gone off: the counter follows later

  inline static std::weak_ptr<const platform::Node> movesText;  // where the player's moves are counted
  static Point movesCounter();                                  // its middle, in the game screen's units
  static platform::Call<> ending(platform::Node& node);         // disposes it

 protected:
  void made() override;
  void onDispose() override;

  platform::Container& container;

 private:
  using Container = platform::Container;
  using Image = platform::Image;
  using ImagePtr = std::shared_ptr<Image>;
  struct Stripes;
  struct ClipLook {
    double scale = 1, delay = 0, fps = FPS;
    Point anchor{0.5, 0.5};
  };

  static Point placeOf(const Gem& gem, const Container& layer);
  static double deviceScale();
  // Both put a picture there, held by its anchor: a share of its size. Null when the art is missing.
  static ImagePtr show(Container& layer, std::string_view texture, Point at, Point anchor = {0.5, 0.5});
  static std::shared_ptr<platform::MovieClip> showClip(Container& layer, std::string_view name, Point at,
                                                       const ClipLook& look);
  static void place(Image& image, Point at, Point anchor);

  void praise(const std::string& name);
  void popUp(const std::shared_ptr<EncouragingMessage>& message);
  static void drawStripes(const Stripes& art, Point at, Slot slot, bool vertical, double clipScale);
  static void drawBees(const Gem& gem, double firstAngle, double reach, double flight);
  static void blowBlock(const Gem& gem, Point slots, Point large, Point after);
  void hitBoss(const BossHit& hit, bool jumps);
  void onMovesBombBlowComplete(int moves);
  int _movesToTake = 0;
};

}  // namespace game
