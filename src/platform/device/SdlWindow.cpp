#include "platform/device/SdlWindow.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <utility>

namespace platform {
namespace {

constexpr int FRAME = 60;  // room for the frame that a desktop puts round a window

// The codes that browsers give keys.
int browserCode(SDL_Keycode key) {
  static constexpr std::pair<SDL_Keycode, int> named[] = {
      {SDLK_RETURN, 13}, {SDLK_KP_ENTER, 13}, {SDLK_LSHIFT, 16}, {SDLK_RSHIFT, 16}, {SDLK_LCTRL, 17},
      {SDLK_RCTRL, 17},  {SDLK_LALT, 18},     {SDLK_RALT, 18},   {SDLK_PAGEUP, 33}, {SDLK_PAGEDOWN, 34},
      {SDLK_END, 35},    {SDLK_HOME, 36},     {SDLK_LEFT, 37},   {SDLK_UP, 38},     {SDLK_RIGHT, 39},
      {SDLK_DOWN, 40},   {SDLK_INSERT, 45},   {SDLK_DELETE, 46}};
  for (auto [name, code] : named)
    if (name == key) return code;
  if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
  if (key >= SDLK_F1 && key <= SDLK_F12) return int(key - SDLK_F1) + 112;
  return key < 128 ? key : 0;
}

Key keyOf(const SDL_Keysym& pressed) {
  Key key{browserCode(pressed.sym), 0, (pressed.mod & KMOD_CTRL) != 0, (pressed.mod & KMOD_SHIFT) != 0};
  if (!(pressed.sym & SDLK_SCANCODE_MASK)) key.character = pressed.sym;
  if (key.shift && pressed.sym >= SDLK_a && pressed.sym <= SDLK_z) key.character = key.code;
  return key;
}

Error failed(const char* what) { return Error{std::string(what) + ": " + SDL_GetError()}; }

}  // namespace

Result<std::unique_ptr<SdlWindow>> SdlWindow::open(const WindowOptions& options) {
  // Mouse and fingers come as what they are, and `handlePointer` makes them one.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // the screen may darken and lock
  if (options.unseen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), false);  // else desktops name it after its file
  if (SDL_InitSubSystem(SDL_INIT_VIDEO)) return failed("No display to open a window on");
  const char* driver = SDL_GetCurrentVideoDriver();
  const char* wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);
  if (!wanted && std::strcmp(driver, "offscreen") == 0) {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return Error{"No display to open a window on"};
  }

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  double part = 1;  // of the size that was asked for: on a small screen all of the window is seen
  if (SDL_Rect room; !options.unseen && SDL_GetDisplayUsableBounds(0, &room) == 0)
    part = std::min({1.0, double(room.w) / options.width, double(room.h - FRAME) / options.height});
  SDL_Window* window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        int(options.width * part), int(options.height * part), flags);
  void* context = window ? SDL_GL_CreateContext(window) : nullptr;
  if (!context) {
    Error error = failed("No OpenGL ES 3 to draw with");
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return error;
  }
  SDL_GL_SetSwapInterval(1);
  SDL_StopTextInput();
  return std::unique_ptr<SdlWindow>(new SdlWindow(window, context, options));
}

SdlWindow::SdlWindow(SDL_Window* window, void* context, const WindowOptions& options)
    : _window(window),
      _context(context),
      _isScreen(options.isScreen),
      _focusCounts(options.focusCounts),
      _pointers{SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW),
                SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND)} {
  SDL_AddEventWatch(&SdlWindow::onPush, this);
  watchContext();
}

SdlWindow::~SdlWindow() {
  SDL_DelEventWatch(&SdlWindow::onPush, this);
  for (SDL_Cursor* pointer : _pointers) SDL_FreeCursor(pointer);
  SDL_GL_DeleteContext(_context);
  SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Point SdlWindow::size() const {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(_window, &width, &height);
  return {double(width), double(height)};
}

bool SdlWindow::seen() const { return !(SDL_GetWindowFlags(_window) & SDL_WINDOW_HIDDEN); }

Point SdlWindow::fullScreenSize() const {
  SDL_DisplayMode mode;
  if (_isScreen || SDL_GetDesktopDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(_window)), &mode))
    return size();
  return pixels(mode.w, mode.h);
}

double SdlWindow::density() const {
  float diagonal = 0;
  int display = std::max(0, SDL_GetWindowDisplayIndex(_window));
  return SDL_GetDisplayDPI(display, &diagonal, nullptr, nullptr) || diagonal <= 0 ? Window::density()
                                                                                  : diagonal;
}

bool SdlWindow::fullScreen() const { return SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN; }

void SdlWindow::fullScreen(bool on) {
  _dropPress = _pressing;
  SDL_SetWindowFullscreen(_window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void SdlWindow::showPointer(bool shown) { SDL_ShowCursor(shown ? SDL_ENABLE : SDL_DISABLE); }

void SdlWindow::handPointer(bool hand) {
  SDL_Cursor* wanted = _pointers[hand];  // some systems have none
  if (wanted && SDL_GetCursor() != wanted) SDL_SetCursor(wanted);
}

void SdlWindow::typing(bool on) { on ? SDL_StartTextInput() : SDL_StopTextInput(); }

void SdlWindow::swap() { SDL_GL_SwapWindow(_window); }

bool SdlWindow::damaged() { return std::exchange(_damaged, false); }

void SdlWindow::pump() {
  SDL_Event event;
  while (SDL_PollEvent(&event))
    if (client) handle(event);
  if (!client) return;
  if (std::exchange(_contextRestored, false)) client->contextRestored();
  if (std::exchange(_fullScreen, fullScreen()) != fullScreen()) client->fullScreenChanged();
}

// Runs at once when an event comes into being, in a page inside the browser's own handler.
int SdlWindow::onPush(void* self, SDL_Event* event) {
  SdlWindow& window = *static_cast<SdlWindow*>(self);
  if (!window.client) return 0;
  window._pressing = true;
  if (event->type == SDL_MOUSEBUTTONDOWN && event->button.button == SDL_BUTTON_LEFT)
    window.client->pressed(window.pixels(event->button.x, event->button.y));
  if (event->type == SDL_FINGERDOWN) {
    Point size = window.size();
    window.client->pressed({event->tfinger.x * size.x, event->tfinger.y * size.y});
  }
  window._pressing = false;
  return 0;
}

void SdlWindow::handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: return close();
    case SDL_WINDOWEVENT: return handleWindow(event);
    case SDL_APP_DIDENTERFOREGROUND: return client->activated();
    case SDL_APP_WILLENTERBACKGROUND: return client->deactivated();
    case SDL_MOUSEWHEEL: return client->wheel(event.wheel.preciseY);
    case SDL_KEYDOWN: return client->keyDown(keyOf(event.key.keysym));
    case SDL_KEYUP: return client->keyUp(keyOf(event.key.keysym));
    case SDL_TEXTINPUT: return client->text(event.text.text);
    default: return handlePointer(event);
  }
}

void SdlWindow::handleWindow(const SDL_Event& event) {
  switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: _damaged = true; return client->resized();
    case SDL_WINDOWEVENT_EXPOSED: _damaged = true; return;
    case SDL_WINDOWEVENT_LEAVE: return client->pointer({Pointer::Phase::left});
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      if (_focusCounts) client->activated();
      return;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      if (_focusCounts) client->deactivated();
      return;
    default: return;
  }
}

void SdlWindow::handlePointer(const SDL_Event& event) {
  using Phase = Pointer::Phase;
  auto mouse = [&](Phase phase, int x, int y) { client->pointer({phase, 0, pixels(x, y)}); };
  auto finger = [&](Phase phase) {
    Point all = size();
    int number = fingerNumber(event.tfinger.fingerId, phase == Phase::ended);
    client->pointer({phase, number, {event.tfinger.x * all.x, event.tfinger.y * all.y}});
  };
  bool left = event.button.button == SDL_BUTTON_LEFT;
  bool begins = event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN;
  if (begins && std::exchange(_dropPress, false)) return;
  switch (event.type) {
    case SDL_MOUSEMOTION:
      return mouse(event.motion.state & SDL_BUTTON_LMASK ? Phase::moved : Phase::hover, event.motion.x,
                   event.motion.y);
    case SDL_MOUSEBUTTONDOWN: return left ? mouse(Phase::began, event.button.x, event.button.y) : void();
    case SDL_MOUSEBUTTONUP: return left ? mouse(Phase::ended, event.button.x, event.button.y) : void();
    case SDL_FINGERDOWN: return finger(Phase::began);
    case SDL_FINGERMOTION: return finger(Phase::moved);
    case SDL_FINGERUP: return finger(Phase::ended);
    default: return;
  }
}

// The lowest free number is a new finger's.
int SdlWindow::fingerNumber(int64_t id, bool lifted) {
  auto place = std::find(_fingers.begin(), _fingers.end(), id);
  if (place == _fingers.end()) place = std::find(_fingers.begin(), _fingers.end(), noFinger);
  if (place == _fingers.end()) place = _fingers.insert(place, id);
  *place = lifted ? noFinger : id;
  return int(place - _fingers.begin());
}

Point SdlWindow::pixels(double x, double y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(_window, &width, &height);
  Point all = size();
  return {x * all.x / std::max(1, width), y * all.y / std::max(1, height)};
}

}  // namespace platform
