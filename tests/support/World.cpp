#include "tests/support/World.h"

#include <algorithm>
#include <stdexcept>

#include "platform/assets/TextureFill.h"
#include "platform/base/Log.h"

using namespace platform;

World::World(double width, double height, MakeRoot makeRoot) : _livingAtStart(Owner::living()) {
  setLogSink([this](Level level, std::string_view area, std::string_view text) {
    if (level >= Level::warning) _logged.push_back(std::string(area).append(": ").append(text));
  });
  TextureFill::unpacksAtlases = false;
  Machine& m = machine();
  m.renderer = &renderer;
  m.window = &window;
  audio = std::make_unique<Audio>(m.clock);
  m.audio = audio.get();
  m.files = &files;
  m.secrets = &secrets;
  m.http = &wire;
  m.random.seed(1);
  m.clock.setEpoch(1'800'000'000'000);
  m.fonts.add(plainFont());
  window.resize({width, height});
  windowStage = make<WindowStage>();
  window.client = windowStage.get();
  engine = make<Engine>(*windowStage, Viewport{0, 0, int(width), int(height)},
                        [this, makeRoot] { return makeRoot ? makeRoot(*windowStage) : make<Container>(); });
  engine->start();
  frames(1);
}

World::~World() { setLogSink({}); }

void World::TearDown() {
  engine->dispose();
  windowStage->dispose();
  engine = nullptr;
  windowStage = nullptr;
  audio = nullptr;
  for (int i = 0; i < 2; ++i) {  // late calls let go of what they held
    machine().clock.advance(0);
    machine().tweens.advance(0);
    releaseKept();
  }
  EXPECT_EQ(Owner::living(), _livingAtStart) << "objects are still held";
  for (const std::string& line : _logged) {
    auto isIn = [&](const std::string& part) { return line.find(part) != std::string::npos; };
    EXPECT_TRUE(std::ranges::any_of(_announced, isIn)) << "in the log: " << line;
  }
}

void World::frames(int count) {
  for (int i = 0; i < count; ++i) {
    windowStage->poll(1 / 60.0);
    windowStage->frame(1 / 60.0);
    releaseKept();
  }
}

void World::seconds(double time) { frames(int(time * 60 + 0.5)); }
void World::draw() { windowStage->draw(); }

void World::pointer(Pointer::Phase phase, Point at, int finger) {
  const Viewport& v = stage().viewport;
  Point pixels{v.x + at.x * v.width / stage().stageWidth, v.y + at.y * v.height / stage().stageHeight};
  if (phase == Pointer::Phase::began) windowStage->pressed(pixels);
  windowStage->pointer({phase, finger, pixels});
}

void World::press(Point at) {
  begin(at);
  frames(2);
  end(at);
  frames(30);  // the next press isn't a repeated tap
}

void World::press(std::string_view name) { press(centre(node(name))); }

void World::drag(Point from, Point to, int steps) {
  begin(from);
  for (int i = 1; i <= steps; ++i) {
    move(from + (to - from) * (double(i) / steps));
    frames(1);
  }
}

Node& World::node(std::string_view name) {
  Node* found = root().find(name);
  if (!found) throw std::runtime_error("no node is called " + std::string(name));
  return *found;
}

Point World::centre(const Node& node) {
  Rect r = node.bounds(&stage());
  return {r.x + r.width / 2, r.y + r.height / 2};
}

std::shared_ptr<Font> plainFont(std::string name) {
  auto font = std::make_shared<Font>();
  font->name = std::move(name);
  font->size = 10, font->lineHeight = 12, font->base = 9;
  font->glyphs[0] = {0, 0, 5, 10, 0, 0, 5};
  return font;
}
