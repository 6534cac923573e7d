#pragma once

#include "platform/animation/MovieClip.h"
#include "view/game/elements/Gem.h"

namespace game {

// What isn't matched: the base of obstacles and enemies. Unless a kind says otherwise, it holds its slot.
// No rule waits for a picture: clips and skeletons may be missing.
class Obstacle : public Gem {
 public:
  using Gem::Gem;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }

  static constexpr double THROW_TIME = 1.1;  // seconds that a thrown item needs

 protected:
  using Node = platform::Node;
  using MovieClip = platform::MovieClip;

  static void playSound(const char* id);
  static double phoneScale(double phone, double web);
  static Point slotCenter(Point slots = {1, 1});  // of so many slots, from their corner

  // Pictures.
  // Plays once over the piece, and to its end when the piece goes. It lies so many levels up the display
  // tree: 1 is the board.
  std::shared_ptr<MovieClip> burst(std::string_view frames, double framesPerSecond, double scale = 1,
                                   Point offset = {}, int levels = 1, const platform::Call<>& onPlayed = {});
  // Takes the place of the picture; false when there is no such skeleton.
  bool showSkeleton(std::string_view name, const std::string& atlas, Point offset = {});
  std::shared_ptr<platform::Container> showParts();  // an empty picture, to be filled in the slot's units
  void hidePicture();
  void stopPicture();  // a clip stands on its first frame

  // Its end. `beginRemoval` is true once, and only while the board plays; else the piece is gone already.
  bool beginRemoval();
  void disposeAfter(double seconds);
  void disposeLater();                      // when a removed piece has held its slot long enough
  void breakUp();                           // the removal of crates and of what is made like them
  void breakOpen(std::string_view frames);  // the removal of cages

  // The target is in its slot already. It is hidden and stays put until the item has flown there; so long
  // the board waits.
  void throwItem(std::string_view texture, const GemPtr& target, Point from = slotCenter());
};

}  // namespace game
