#include "platform/device/Loop.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cmath>
#include <stdexcept>

#include "platform/device/SdlWindow.h"

namespace platform {
namespace {

TEST(Pacer, HoldsTheRateOnEveryMonitor) {
  for (double rate : {30.0, 60.0})
    for (double monitor : {50.0, 59.94, 60.0, 60.05, 75.0, 120.0, 144.0, 1000.0}) {
      Pacer pacer;
      int frames = 0, uneven = 0;
      double elapsed = 0;
      for (int i = 0; i < 60 * monitor; ++i) {
        double jitter = 0.0008 * std::sin(i * 7.0);
        Pacer::Due due = pacer.due(i / monitor + jitter, rate);
        frames += due.frames;
        elapsed += due.frames * due.seconds;
        uneven += due.frames > 1 || (due.frames == 0 && std::fabs(monitor - rate) < 1);
      }
      EXPECT_NEAR(frames, 60 * rate, 2) << rate << " on " << monitor;
      EXPECT_NEAR(elapsed, 60, 0.05);
      if (monitor > 55) {
        EXPECT_LE(uneven, 4) << rate << " on " << monitor;
      }
    }
}

TEST(Pacer, AStallIsOneLongFrame) {
  Pacer pacer;
  pacer.due(10, 60);
  auto after = pacer.due(12.01, 60);
  EXPECT_EQ(after.frames, 1);
  EXPECT_NEAR(after.seconds, 2, 0.02);
  EXPECT_EQ(pacer.due(12.011, 60).frames, 0);
}

// Writes down what it hears.
class Diary : public LoopClient {
 public:
  std::string text;
  int frames = 0, lastFrame = 0;
  double polled = 0;
  Window* window = nullptr;

  void note(const char* what, Point at = {}) {
    text += std::string(what) + " " + std::to_string(int(at.x)) + "," + std::to_string(int(at.y)) + "; ";
  }
  void pressed(Point at) override { note("pressed", at); }
  void pointer(const Pointer& p) override {
    static constexpr const char* names[] = {"hover", "began", "moved", "ended", "left"};
    note(names[int(p.phase)], p.at);
  }
  void wheel(double delta) override { note("wheel", {delta, 0}); }
  void keyDown(const Key& key) override {
    note(key.shift ? "shift key" : "key", {double(key.code), double(key.character)});
  }
  void resized() override { note("resized", window->size()); }
  void activated() override { note("activated"); }
  void deactivated() override { note("deactivated"); }
  void exiting() override { note("exiting"); }
  void poll(double seconds) override { polled += seconds; }
  void frame(double) override {
    if (++frames == lastFrame) window->close();
    if (frames == 2) throw std::runtime_error("a handler's fault");
  }
  void failed(const std::exception& error) override { note(error.what()); }
  void draw() override {}
};

class SdlWindowTest : public testing::Test {
 protected:
  void open(bool focusCounts) {
    auto opened = SdlWindow::open({.width = 200, .height = 100, .unseen = true, .focusCounts = focusCounts});
    ASSERT_TRUE(opened) << opened.error();
    window = std::move(*opened);
    window->pump();
    window->client = &diary;
    diary.window = window.get();
  }
  void push(SDL_Event event) { SDL_PushEvent(&event); }
  void mouse(SDL_EventType type, int x, int y, uint8_t button = SDL_BUTTON_LEFT) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION)
      event.motion = {.type = type, .state = button, .x = x, .y = y};
    else
      event.button = {.type = type, .button = button, .x = x, .y = y};
    push(event);
  }
  void key(SDL_Keycode code, uint16_t mod) {
    SDL_Event event{};
    event.key = {.type = SDL_KEYDOWN, .keysym = {.sym = code, .mod = mod}};
    push(event);
  }
  void focus(uint8_t what) {
    SDL_Event event{};
    event.window = {.type = SDL_WINDOWEVENT, .event = what};
    push(event);
  }
  std::string heard() {
    window->pump();
    return std::exchange(diary.text, "");
  }

  std::unique_ptr<SdlWindow> window;
  Diary diary;
};

TEST_F(SdlWindowTest, MouseAndFingersTakeOnePath) {
  open(false);
  mouse(SDL_MOUSEMOTION, 4, 5, 0);
  mouse(SDL_MOUSEBUTTONDOWN, 5, 5);
  mouse(SDL_MOUSEMOTION, 6, 5);
  mouse(SDL_MOUSEBUTTONUP, 6, 5);
  mouse(SDL_MOUSEBUTTONDOWN, 5, 5, SDL_BUTTON_RIGHT);
  EXPECT_EQ(heard(), "pressed 5,5; hover 4,5; began 5,5; moved 6,5; ended 6,5; ");
  for (auto type : {SDL_FINGERDOWN, SDL_FINGERMOTION, SDL_FINGERUP}) {
    SDL_Event event{};
    event.tfinger = {.type = type, .fingerId = 77, .x = 0.5f, .y = 0.25f};
    push(event);
  }
  EXPECT_EQ(heard(), "pressed 100,25; began 100,25; moved 100,25; ended 100,25; ");
}

TEST_F(SdlWindowTest, KeysHaveTheCodesOfBrowsers) {
  open(false);
  key(SDLK_BACKSPACE, 0);
  key(SDLK_DELETE, 0);
  key(SDLK_r, KMOD_LCTRL);
  key(SDLK_e, KMOD_LSHIFT);
  key(SDLK_LEFT, 0);
  EXPECT_EQ(heard(), "key 8,8; key 46,127; key 82,114; shift key 69,69; key 37,0; ");
}

TEST_F(SdlWindowTest, LosingTheFocusOnlyCountsWhenAsked) {
  open(false);
  focus(SDL_WINDOWEVENT_FOCUS_LOST);
  focus(SDL_WINDOWEVENT_FOCUS_GAINED);
  EXPECT_EQ(heard(), "");
  window = nullptr;
  open(true);
  focus(SDL_WINDOWEVENT_FOCUS_LOST);
  focus(SDL_WINDOWEVENT_FOCUS_GAINED);
  EXPECT_EQ(heard(), "deactivated 0,0; activated 0,0; ");
}

TEST_F(SdlWindowTest, TheLoopRunsUntilTheWindowCloses) {
  open(false);
  diary.lastFrame = 5;
  Loop(*window, diary).run();
  EXPECT_EQ(diary.frames, 5);
  EXPECT_LT(diary.polled, 30) << "time counts from the start";
  EXPECT_EQ(diary.text, "a handler's fault 0,0; exiting 0,0; ");
}

}  // namespace
}  // namespace platform
