#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "platform/base/Result.h"
#include "platform/device/Window.h"

struct SDL_Cursor;
struct SDL_Window;
union SDL_Event;

namespace platform {

struct WindowOptions {
  std::string title;
  int width = 768, height = 1024;
  bool isScreen = false;     // stands for the whole screen of a phone
  bool unseen = false;       // draws without a display
  bool focusCounts = false;  // a window that loses the focus is deactivated
};

// The window on the screen, with its graphics context (OpenGL ES 3, in the page WebGL 2).
class SdlWindow : public Window {
 public:
  static Result<std::unique_ptr<SdlWindow>> open(const WindowOptions& options);
  ~SdlWindow() override;

  Point size() const override;
  bool seen() const override;
  Point fullScreenSize() const override;
  double density() const override;
  bool fullScreen() const override;
  void fullScreen(bool on) override;
  void showPointer(bool shown) override;
  void handPointer(bool hand) override;
  void typing(bool on) override;

  void pump();  // tells the client what happened
  void swap();  // shows what was drawn
  // Whether the picture on the screen got lost since the last question.
  bool damaged();

  static double seconds();  // steady, and also while the machine sleeps

 private:
  SdlWindow(SDL_Window* window, void* context, const WindowOptions& options);
  static int onPush(void* self, SDL_Event* event);
  void handle(const SDL_Event& event);
  void handleWindow(const SDL_Event& event);
  void handlePointer(const SDL_Event& event);
  Point pixels(double x, double y) const;  // of a mouse position
  int fingerNumber(int64_t id, bool lifted);
  void watchContext();

  static constexpr int64_t noFinger = -1;
  SDL_Window* _window;
  void* _context;
  std::vector<int64_t> _fingers;
  bool _pressing = false, _dropPress = false;  // the press that switches to full screen hits nothing there
  bool _isScreen, _focusCounts, _damaged = true, _contextRestored = false;
  std::array<SDL_Cursor*, 2> _pointers;  // arrow and hand
};

}  // namespace platform
