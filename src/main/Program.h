#pragma once

#include <memory>

#include "main/LocalServer.h"
#include "main/Options.h"
#include "platform/audio/Audio.h"
#include "platform/audio/SoundDevice.h"
#include "platform/device/Loop.h"
#include "platform/device/Page.h"
#include "platform/device/SdlWindow.h"
#include "platform/display/WindowStage.h"
#include "platform/extensions/Extensions.h"
#include "platform/net/Http.h"
#include "platform/render/GlRenderer.h"
#include "platform/storage/Files.h"
#include "platform/storage/Secrets.h"

namespace game {

// The machine for a player: a window, a GPU, real time. Lives as long as the program does.
class Program {
 public:
  static platform::Result<std::unique_ptr<Program>> open(const Options& options);
  ~Program();

  bool run();  // false in the page, where the browser calls each frame after this has returned
  platform::Result<void> shoot();

 private:
  void openStorage();
  void connect();
  void openPage();
  void openLoudspeaker();
  Program(const Options& options, std::unique_ptr<platform::SdlWindow> window,
          std::unique_ptr<platform::GlRenderer> renderer);

  Options _options;
  std::unique_ptr<platform::SdlWindow> _window;
  std::unique_ptr<platform::GlRenderer> _renderer;
  platform::Audio _audio;
  std::unique_ptr<platform::SoundDevice> _loudspeaker;
  bool _wasPressed = false;
  std::unique_ptr<LocalServer> _server;
  std::unique_ptr<platform::Http> _http;
  std::unique_ptr<platform::Page> _page;
  std::unique_ptr<platform::Files> _files;
  std::unique_ptr<platform::Secrets> _secrets;
  platform::Extensions _extensions;
  std::shared_ptr<platform::WindowStage> _stage;
  std::shared_ptr<platform::Owner> _game;
  std::unique_ptr<platform::Loop> _loop;
};

}  // namespace game
