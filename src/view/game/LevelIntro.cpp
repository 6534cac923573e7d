/*
 * Moves the board through a list of poses while an animation plays, and then puts it back exactly
 * where it was. made notes the board's place, so it has to run before slide or play moves
 * anything. play sets the start pose, queues the scene's steps and makes a LevelIntroAnim, whose
 * end calls complete; slide calls complete from its own sequence. All ends go through onDispose,
 * which restores the board, whether the steps have run out or not.
 */
#include "view/game/LevelIntro.h"

#include <numbers>

#include "controller/Context.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"

using namespace platform;
using core::AlignUtil;

namespace game {
namespace {

// Where the board's middle goes, across or down.
struct Place {
  // Left out, it makes from() give NaN, and goals then leaves that axis alone.
  double at = notGiven;
  double halves = 0;  // of the board's size when the scene starts
  double stages = 0;  // of the stage's size
  bool isHome = false;

  // With a half of 300, {.at = -5, .halves = -1} gives -305: the board's lower edge lies 5 above
  // the stage. A home place ignores halves and stages.
  double from(double home, double half, double stage) const {
    return isHome ? home + at : at + halves * half + stages * stage;
  }
};
constexpr Place home(double offset = 0) { return {.at = offset, .isHome = true}; }

// What happens once a step has reached its pose, before the next one begins. dim takes off the
// bright filter that play has put on.
enum class Then { goOn, standOnEdge, standOnCentre, dim };

}  // namespace

// What isn't given stays as it is.
struct LevelIntro::Pose {
  Place x, y;
  // scale stands for both axes; where it is given, scaleX and scaleY are ignored.
  double scale = notGiven, scaleX = notGiven, scaleY = notGiven, alpha = notGiven;
  double rotation = notGiven;  // degrees
};

// All times are frames.
struct LevelIntro::Scene {
  struct Step {
    int time;
    Pose to;
    Then then = Then::goOn;
    Ease ease = ease::linear;
  };
  // The delay holds back the first step while the clip already runs. length goes to LevelIntroAnim
  // as its number of frames. In the first scene the steps take 22 frames after a delay of 44, so
  // they end at 66 of 72.
  int delay, length;
  // web or phone is applied after start and overrides the places it gives.
  Pose start, web, phone;  // a place of the start that the scenery of one stage wants
  std::vector<Step> steps;
};

// number must lie between 1 and 10, as it is turned into an index by taking 1 off. The list is
// built at the first call and lives on, so the reference stays valid.
const LevelIntro::Scene& LevelIntro::scene(int number) {
  using enum Then;
  constexpr Ease eased = ease::quadOut;
  // A step that repeats the pose before it is a pause: scaleY 0.94 after 0.94 holds the squash for
  // that step's frames.
  static const std::vector<Scene> scenes{
      {.delay = 44,
       .length = 72,
       .start = {.scale = 0.1, .alpha = 0},
       .web = {.y = {660}},
       .steps = {{4, {.y = home(), .scale = 0.57, .alpha = 1}, goOn, eased},
                 {2, {.y = home(), .scaleX = 1, .scaleY = 0.96}, standOnEdge, eased},
                 {3, {.scaleY = 1}},
                 {3, {.scaleY = 0.94}},
                 {5, {.scaleY = 0.94}},
                 {5, {.scaleY = 1}}}},
      {.delay = 63,
       .length = 89,
       .start = {.scaleX = 0.5, .scaleY = 0.1, .alpha = 0, .rotation = 5},
       .web = {.x = {475}, .y = {594}},
       .steps = {{1, {.alpha = 1}, goOn, eased},
                 {4, {.y = home(), .scale = 0.7, .rotation = 0}, dim, eased},
                 {3, {.y = home(), .scale = 1}, standOnEdge, eased},
                 {3, {.scaleY = 0.94}},
                 {3, {.scaleY = 1}},
                 {5, {.scaleY = 0.94}},
                 {5, {.scaleY = 0.94}},
                 {5, {.scaleY = 1}}}},
      {.delay = 68,
       .length = 145,
       .web = {.x = {.at = 770, .halves = 1}},
       .phone = {.x = {.at = 788, .halves = 1}},
       .steps = {{47, {.x = home()}, standOnEdge},
                 {5, {.scaleY = 0.94}},
                 {6, {.scaleY = 1.01}},
                 {5, {.scaleY = 0.92}},
                 {4, {.scaleY = 1}}}},
      {.delay = 68,
       .length = 110,
       .start = {.y = {.at = -5, .halves = -1}},
       .steps = {{17, {.y = home()}, standOnEdge},
                 {4, {.scaleY = 0.94}},
                 {4, {.scaleY = 1.01}},
                 {4, {.scaleY = 0.92}},
                 {5, {.scaleY = 1}}}},
      {.delay = 47,
       .length = 108,
       .start = {.y = {.at = -15, .halves = 1, .stages = 1}, .alpha = 0, .rotation = 3.5},
       .steps = {{1, {.alpha = 1}, goOn, eased},
                 {7, {.x = home(12), .y = {.at = -55, .halves = 1, .stages = 1}}},
                 {4, {.y = {.at = -48, .halves = 1, .stages = 1}}},
                 {4, {.y = {.at = -55, .halves = 1, .stages = 1}}},
                 {4, {.y = {.at = -48, .halves = 1, .stages = 1}}},
                 {4, {.y = {.at = -55, .halves = 1, .stages = 1}}},
                 {8, {.y = {.at = -48, .halves = 1, .stages = 1}}},
                 {6, {.x = home(), .y = home(-20), .rotation = 0}},
                 {7, {.y = home()}, standOnEdge},
                 {4, {.scaleY = 0.92}},
                 {5, {.scaleY = 1}}}},
      {.delay = 61,
       .length = 85,
       .start = {.scale = 0.01, .alpha = 0},
       .web = {.y = {560}},
       .steps = {{4, {.y = {.at = 590, .halves = -100}, .scale = 1, .alpha = 1}, standOnEdge},
                 {2, {.scaleY = 0.94}},
                 {3, {.scaleY = 1.01}},
                 {3, {.scaleY = 0.92}},
                 {3, {.scaleY = 0.92}},
                 {2, {.y = {.at = 640, .halves = -1}}, standOnCentre},
                 {5, {.y = home(), .scaleY = 1}}}},
      {.delay = 50,
       .length = 100,
       .start = {.x = {.at = 770, .halves = 1}, .y = {.at = 210, .halves = 1}, .scale = 0.59},
       .steps = {{22, {.x = home(), .y = {.at = 90, .halves = 1}}},
                 {4, {.x = home(), .y = {.at = 10, .halves = 1}}},
                 {4, {.x = home(), .y = {.at = 10, .halves = 1}, .scale = 0.67}, standOnEdge},
                 {7, {.x = home(), .y = {.at = 660, .halves = -2}, .scaleX = 1, .scaleY = 0.94}},
                 {3, {.scaleY = 1.01}},
                 {3, {.scaleY = 0.92}},
                 {3, {.scaleY = 0.92}, standOnCentre},
                 {5, {.y = home(), .scaleY = 1}}}},
      {.delay = 60,
       .length = 96,
       .start = {.scaleX = 0.1, .scaleY = 0.73, .alpha = 0},
       .web = {.y = {620}},
       .steps = {{4, {.y = home(), .scale = 1, .alpha = 1}, standOnEdge, eased},
                 {2, {.scaleY = 0.94}},
                 {3, {.scaleY = 1}},
                 {3, {.scaleY = 0.94}},
                 {2, {.scaleY = 0.94}},
                 {4, {.scaleY = 1}}}},
      {.delay = 70,
       .length = 100,
       .start = {.scale = 0.1, .alpha = 0},
       .web = {.x = {600}, .y = {650}},
       .steps = {{8, {.x = home(), .y = home(), .scale = 0.73, .alpha = 1}},
                 {5, {.x = home(), .y = home(), .scale = 1}, standOnEdge},
                 {3, {.scaleY = 0.94}},
                 {3, {.scaleY = 1.01}},
                 {3, {.scaleY = 0.92}},
                 {5, {.scaleY = 0.92}},
                 {5, {.scaleY = 1}}}},
      {.delay = 63,
       .length = 110,
       .start = {.scale = 0.2, .rotation = 5.7},
       .web = {.x = {320}, .y = {750}},
       .phone = {.x = {.at = -50, .stages = 0.5}, .y = {.at = 100, .stages = 1}},
       .steps = {{5, {.x = {330}, .y = {610}, .rotation = 20}},
                 {5, {.x = {390}, .y = {500}, .rotation = 0}},
                 {5, {.x = home(), .y = home(), .scale = 0.73}},
                 {4, {.x = home(), .y = home(), .scale = 1}, standOnEdge},
                 {3, {.scaleY = 0.94}},
                 {3, {.scaleY = 1.01}},
                 {3, {.scaleY = 0.92}},
                 {5, {.scaleY = 0.92}},
                 {5, {.scaleY = 1}}}}};
  return scenes[size_t(number - 1)];
}

void LevelIntro::made() {
  Owner::made();
  // The place for a pivot of 0, which onDispose sets again together with it.
  _place = {_board.x, _board.y};
}

void LevelIntro::slide() {
  _steps = std::make_shared<Sequence>(machine().tweens, *this);
  // Starts one board height above the stage's upper edge, just out of sight.
  _board.y = -_board.height();
  _steps->then(_board, 0.5, {{&_board.y, _place.y}});
  _steps->call({*this, [this] { complete(); }});
  _steps->play();
}

void LevelIntro::play(int number) {
  const Scene& scene = LevelIntro::scene(number);
  // Measured before the start pose changes the scale.
  Point size{_board.width(), _board.height()};
  AlignUtil::pivotCenter(_board);
  // Read after the pivot has moved, so it is the place of the board's middle, which home() refers
  // to.
  _home = {_board.x, _board.y};
  set(scene.start);
  // Needs the scale of the start pose, hence that pose is set once before and once after. A board
  // 600 wide at scale 0.59 has a half of 177, so {.at = 770, .halves = 1} gives 947. At scale
  // 0.01, halves of -100 make half of the full size.
  _half = {size.x * _board.scaleX / 2, size.y * _board.scaleY / 2};  // some places depend on it
  set(scene.start);
  set(Context::isMobile() ? scene.phone : scene.web);
  // A scene without a dim step gets no filter, since no step would take it off before the end.
  if (std::ranges::any_of(scene.steps, [](const auto& step) { return step.then == Then::dim; })) {
    auto light = std::make_shared<ColourFilter>();
    light->brightness(1);
    _board.filter = light;
  }

  _steps = std::make_shared<Sequence>(machine().tweens, *this,
                                      SequenceOptions{.delay = double(scene.delay), .frames = true});
  for (const auto& [time, to, then, ease] : scene.steps) {
    // The goals are worked out now, not when the step runs, so _home and _half must be set by
    // then. They don't follow a pivot that changes on the way; the scenes' numbers have to allow
    // for that.
    _steps->then(_board, time, goals(to), ease);
    if (then == Then::standOnEdge) _steps->call({*this, [this] { standOnEdge(); }});
    if (then == Then::standOnCentre) _steps->call({*this, [this] { standOnCentre(); }});
    if (then == Then::dim) _steps->call({*this, [this] { _board.filter = nullptr; }});
  }
  _steps->play();
  // This decides when the intro is over, not the last step. Without a clip it ends inside this
  // call, so the steps are set up first and onDispose can stop them.
  _anim = make<LevelIntroAnim>(number, scene.length, Call<>(*this, [this] { complete(); }));
}

void LevelIntro::complete() {
  // A second call, as from a skipped intro whose clip ends too, does nothing.
  if (disposed()) return;
  // Comes before the callback, which thus finds the board in its place and at full size.
  dispose();
  _callback();
}

void LevelIntro::onDispose() {
  // Stopped before the board is put back, or a running step could move it again. Both pointers are
  // null if neither slide nor play was called.
  if (_steps) _steps->stop();
  if (_anim) _anim->dispose();
  _board.x = _place.x, _board.y = _place.y;
  _board.pivotX = _board.pivotY = _board.rotation = 0;
  _board.scaleX = _board.scaleY = _board.alpha = 1;
  _board.filter = nullptr;
  Owner::onDispose();
}

// Pairs the board's fields with their targets and leaves out what is NaN. The pairs hold addresses
// inside the board, so it must outlive the sequence that uses them.
std::vector<Goal> LevelIntro::goals(const Pose& pose) {
  std::vector<Goal> goals;
  auto add = [&](double& number, double value) {
    if (!std::isnan(value)) goals.push_back({&number, value});
  };
  add(_board.x, pose.x.from(_home.x, _half.x, AlignUtil::STAGE_WIDTH));
  add(_board.y, pose.y.from(_home.y, _half.y, AlignUtil::STAGE_HEIGHT));
  add(_board.scaleX, std::isnan(pose.scale) ? pose.scaleX : pose.scale);
  add(_board.scaleY, std::isnan(pose.scale) ? pose.scaleY : pose.scale);
  add(_board.alpha, pose.alpha);
  // NaN stays NaN through the sum, so a rotation that isn't given is still left out. 5 degrees
  // become about 0.087.
  add(_board.rotation, pose.rotation * std::numbers::pi / 180);
  return goals;
}

// Jumps to the pose at once, through the same goals that the steps tween to.
void LevelIntro::set(const Pose& pose) {
  for (const Goal& goal : goals(pose)) *goal.number = goal.value;
}

void LevelIntro::standOnEdge() {
  double height = _board.height();
  // y goes down by as much as the pivot does, so the board doesn't jump. At scale 1, a height of
  // 600 and a pivotY of 300 give a pivotY of 600 and a y that is 300 greater.
  _board.y += height - std::exchange(_board.pivotY, height);
}

void LevelIntro::standOnCentre() {
  // The squash is taken off while the pivot is centred, so the middle is that of the full height,
  // and put back afterwards. From then on home() fits y again.
  double scale = std::exchange(_board.scaleY, 1);
  AlignUtil::pivotCenter(_board);
  _board.scaleY = scale;
}

}  // namespace game
