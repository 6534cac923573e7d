#include "main/Program.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <random>

#include "controller/Context.h"
#include "controller/PombleMobile.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "main/DirectApp.h"
#include "main/LocalServer.h"
#include "main/StandIns.h"
#include "platform/Machine.h"
#include "platform/assets/Fetch.h"
#include "platform/assets/Picture.h"
#include "platform/display/Engine.h"
#include "platform/storage/Folders.h"
#include "platform/storage/MemoryFiles.h"

using namespace platform;

namespace game {
namespace {

constexpr const char *title = "Mossquill", *program = "mossquill";

// The desktop's usual place, or the one that was asked for. A picture is always that of a new player.
std::string folderOf(const Options& options) {
  return options.shot.empty() ? options.forGame["folder"].text(dataFolder(program)) : "";
}

// What the player has lies apart for each server: no other one knows his account.
std::string playersFolder(const Options& options) {
  if (!options.forGame.has("server")) return folderOf(options);
  std::string name = options.forGame["server"].text();
  std::ranges::replace_if(
      name, [](unsigned char letter) { return !std::isalnum(letter); }, '-');
  return folderOf(options) + "/" + name;
}

std::shared_ptr<GameApp> makeDirectApp(WindowStage& stage) { return make<DirectApp>(stage); }

}  // namespace

Result<std::unique_ptr<Program>> Program::open(const Options& options) {
  if (options.shot.empty()) {
    auto isFree = claimFolder(playersFolder(options));
    if (!isFree) return Error{isFree.error()};
    if (!*isFree) return Error{std::string(title) + " is open already."};
  }
  if (options.isWeb && options.forGame.has("server") && !options.forGame.has("gameServer"))
    return Error{"--build web plays at a server of its own: it takes no --server."};
  auto window = SdlWindow::open({.title = title,
                                 .width = options.width,
                                 .height = options.height,
                                 .isScreen = !options.isWeb,
                                 .unseen = !options.shot.empty(),
                                 .focusCounts = options.forGame["focus"].text() == "count"});
  if (!window) return Error{window.error()};
  auto renderer = GlRenderer::create(**window);
  if (!renderer) return Error{renderer.error()};
  return std::unique_ptr<Program>(new Program(options, std::move(*window), std::move(*renderer)));
}

Program::Program(const Options& options, std::unique_ptr<SdlWindow> window,
                 std::unique_ptr<GlRenderer> renderer)
    : _options(options),
      _window(std::move(window)),
      _renderer(std::move(renderer)),
      _audio(machine().clock),
      _page(options.forGame["bridge"].text() == "off" ? nullptr : makePage()),
      _extensions(options.forGame) {
  Machine& m = machine();
  m.window = _window.get();
  m.renderer = _renderer.get();
  m.audio = &_audio;
  m.page = _page.get();
  fileRetries = _page ? 4 : 0;
  m.device = makeDevice(options.forGame);
  openStorage();
  connect();
  m.extensions = &_extensions;
  if (options.shot.empty() && !_page) _loudspeaker = SoundDevice::open(_audio.mixer());
  m.random.seed(options.seed ? options.seed : std::random_device()());
  auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  m.clock.setEpoch(std::chrono::duration_cast<std::chrono::milliseconds>(sinceEpoch).count());
  _stage = make<WindowStage>(_options.forGame);
  if (_page) _stage->on(WindowEvent::PRESSED, {*_stage, [this] { openLoudspeaker(); }});
  showAdverts(_extensions, *_stage);
  keepSession(*_extensions.social);
  deliverRequests(*_extensions.social);
  auto makeRoot = options.forGame.has("screen") ? makeDirectApp : GameBase::makeGame;
  if (options.isWeb)
    _game = make<GameBase>(*_stage, makeRoot);
  else
    _game = make<PombleMobile>(*_stage, makeRoot);
  if (options.forGame["active"].text() == "no") _stage->deactivated();
}

void Program::openStorage() {
  bool isPicture = !_options.shot.empty();
  std::string folder = playersFolder(_options), place = _options.forGame["secrets"].text();
  if (isPicture)
    _files = std::make_unique<MemoryFiles>();
  else
    _files = makePrivateFiles(folder);
  _secrets = makeSecrets(isPicture || place == "memory" ? SecretPlace::memory
                         : place == "file"              ? SecretPlace::file
                                                        : SecretPlace::keyring,
                         folder, program);
  machine().files = _files.get();
  machine().secrets = _secrets.get();
}

// To the server that `--server` names, else to the program's own.
void Program::connect() {
  Value& options = _options.forGame;
  if (std::string address = options["server"].text(); !address.empty()) {
    SetupMap::configure(LocalServer::settingsOf(folderOf(_options)));
    SetupMap::API_HOST = SetupMap::TOURNAMENT_HOST = address;
    core::AssetsManager::GRAPH_PATH = address + "/people";
    _http = makeHttp();
  } else {
    _server = std::make_unique<LocalServer>(folderOf(_options));
    SetupMap::configure(_server->settings());
    if (_options.isWeb && !options.has("gameServer")) openPage();
    _http = _server->makeHttp();
  }
  SetupMap::configure(options);
  machine().http = _http.get();
}

// Does what web/page.js does before it starts the program. Who plays lies in a file, as in a browser: a
// keyring may be closed, and he would begin anew.
void Program::openPage() {
  SecretPlace place = _options.shot.empty() ? SecretPlace::file : SecretPlace::memory;
  auto browser = makeSecrets(place, folderOf(_options) + "/page", program);
  Value known = Value::map();
  for (const char* name : {"fbid", "accessToken"}) {
    const Value& kept = browser->get("page", name);
    known.set(name, kept.isNone() ? _secrets->get("page", name) : kept);  // earlier versions kept it there
  }
  Value page = _server->openPage(known);
  for (const auto& [name, value] : page.entries())
    if (!_options.forGame.has(name)) _options.forGame.set(name, value);
  if (!page.has("fbid")) return;  // the server didn't start
  for (const char* name : {"fbid", "accessToken"}) browser->set("page", name, page[name]);
}

// Browsers allow sound from the player's first press on.
void Program::openLoudspeaker() {
  if (!std::exchange(_wasPressed, true)) _loudspeaker = SoundDevice::open(_audio.mixer());
}

Program::~Program() {
  _game->dispose();
  _stage->dispose();
  releaseKept();
  machine().window = nullptr;
  machine().renderer = nullptr;
  machine().audio = nullptr;
  machine().http = nullptr;
  machine().page = nullptr;
  machine().files = nullptr;
  machine().secrets = nullptr;
  machine().extensions = nullptr;
}

bool Program::run() {
  _loop = std::make_unique<Loop>(*_window, *_stage);
  _loop->run();
  return _window->closed();
}

// `--at` counts from the moment when the wanted screen is there.
Result<void> Program::shoot() {
  constexpr double mostLoading = 60;
  auto isReady = [this] {
    return !_options.forGame.has("screen") ||
           (Context::hasInstance() && static_cast<DirectApp&>(Context::root()).isReady());
  };
  for (double time = 0, loading = 0; time < _options.at && loading < mostLoading;) {
    double step = 1 / _window->frameRate;
    _stage->poll(step);
    _stage->frame(step);
    (isReady() ? time : loading) += step;
  }
  if (_options.press.x >= 0) _stage->pointer({Pointer::Phase::began, 0, _options.press});
  _stage->draw();
  int width = 0, height = 0;
  auto pixels = _renderer->windowPixels(width, height);
  return writePng(_options.shot, pixels, width, height);
}

}  // namespace game
