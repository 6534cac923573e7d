#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/Machine.h"
#include "platform/audio/Audio.h"
#include "platform/display/Engine.h"
#include "platform/render/CountingRenderer.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
#include "server/DirectHttp.h"
#include "tests/support/AnswerTable.h"

// The one fixture: a program without a window, whose clocks the test turns by hand. Touches go the real way,
// through the stage. At the end no node may be left alive, and the log may hold no warning and no error but
// those that the test has announced.
class World : public testing::Test {
 protected:
  using MakeRoot = std::shared_ptr<platform::Container> (*)(platform::WindowStage&);
  explicit World(double width = 768, double height = 1024, MakeRoot makeRoot = nullptr);
  ~World() override;
  void TearDown() override;

  platform::Container& root() { return *engine->root(); }
  platform::Stage& stage() { return engine->stage(); }

  // Announces lines of the log by a part of them: mayLog("the server answered 500").
  void mayLog(std::string part) { _announced.push_back(std::move(part)); }

  void frames(int count);  // at 60 a second
  void seconds(double time);
  void draw();  // into `renderer`

  // Touches by the node's name, at its centre; the test fails when there is none. `press` begins and ends.
  void press(std::string_view name);
  void press(platform::Point at);
  void begin(platform::Point at, int finger = 0) { pointer(platform::Pointer::Phase::began, at, finger); }
  void move(platform::Point at, int finger = 0) { pointer(platform::Pointer::Phase::moved, at, finger); }
  void end(platform::Point at, int finger = 0) { pointer(platform::Pointer::Phase::ended, at, finger); }
  void hover(platform::Point at) { pointer(platform::Pointer::Phase::hover, at, 0); }
  void drag(platform::Point from, platform::Point to, int steps = 10);  // a frame a step, without the end
  platform::Node& node(std::string_view name);
  platform::Point centre(const platform::Node& node);

  platform::CountingRenderer renderer;
  platform::MemoryFiles files;
  platform::Secrets secrets;
  game::AnswerTable server;  // every address leads to it
  game::DirectHttp wire{server};
  platform::Window window;
  std::unique_ptr<platform::Audio> audio;  // plays by the clock, unheard
  std::shared_ptr<platform::WindowStage> windowStage;
  std::shared_ptr<platform::Engine> engine;

 private:
  void pointer(platform::Pointer::Phase phase, platform::Point at, int finger);
  int _livingAtStart;
  std::vector<std::string> _logged, _announced;
};

// A font without pictures, whose letters are all half as wide as the text's size.
std::shared_ptr<platform::Font> plainFont(std::string name = "plain");
