#pragma once

#include "platform/display/Container.h"
#include "platform/time/Sequence.h"
#include "view/game/LevelIntroAnim.h"

namespace game {

// Brings the board onto the screen: it slides in from above, or an animal of the intro clip calls it in one
// of ten ways. Disposed earlier, it leaves the board in its place and calls nobody.
class LevelIntro : public platform::Owner {
 public:
  static constexpr int NUMBERS = 10;
  LevelIntro(platform::Container& board, platform::Call<> callback)
      : _board(board), _callback(std::move(callback)) {}

  void slide();
  void play(int number);  // from 1
  void complete();

 protected:
  void made() override;
  void onDispose() override;

 private:
  struct Pose;
  struct Scene;
  static const Scene& scene(int number);
  std::vector<platform::Goal> goals(const Pose& pose);
  void set(const Pose& pose);
  void standOnEdge();    // from now on it squashes against its lower edge
  void standOnCentre();  // and no more

  platform::Container& _board;
  platform::Call<> _callback;
  platform::Point _place;  // where the board belongs
  platform::Point _home;   // and its middle
  platform::Point _half;   // of its size when a scene starts
  std::shared_ptr<platform::Sequence> _steps;
  std::shared_ptr<LevelIntroAnim> _anim;
};

}  // namespace game
