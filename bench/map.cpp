// The world map with all levels won, undrawn: how long it takes to open, and what a frame costs while it is
// scrolled from end to end.
#include <algorithm>
#include <cstdio>
#include <ctime>

#include "controller/Context.h"
#include "controller/GameData.h"
#include "controller/PendingDelivery.h"
#include "controller/SetupMap.h"
#include "core/utils/AlignUtil.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/assets/FileBytes.h"
#include "tests/support/GameWorld.h"
#include "view/map/Map3.h"

using namespace game;
using namespace platform;

namespace {

double milliseconds() { return double(std::clock()) * 1000 / CLOCKS_PER_SEC; }

class Bench : public GameWorld {
 public:
  void run() {
    mayLog("there is no texture");  // undrawn
    GameData::handOver(*GameData::read(*FileBytes::map("." + SetupMap::dataFile())));
    for (const auto& [number, level] : Context::levelsModel().levels())
      Context::userModel().user()->levelStars[number - 1] = 3;
    auto delivery = make<PendingDelivery>(root());
    auto map = make<Map3>(*delivery);
    auto sheet = root().add(make<core::TouchSheet>(map, core::AlignUtil::stageRect()));
    sheet->lockZoom(true);
    map->mapSheet(*sheet);

    double start = milliseconds();
    int waited = 0;
    for (map->changeMap(); !root().find("levels"); ++waited) frames(1);
    std::printf("opened after %.2f s, %.0f ms of them busy (at most 1 s)\n", waited / 60.0,
                milliseconds() - start);

    double worst = 0;
    constexpr int steps = 100, together = 10;
    for (int step = 0; step < steps; ++step) {
      start = milliseconds();
      for (int i = 0; i < together; ++i) {
        sheet->scroll({0, step < steps / 2 ? 20.0 : -20.0}, false, false);
        frames(1);
        draw();
      }
      worst = std::max(worst, (milliseconds() - start) / together);
    }
    std::printf("scrolled: %.2f ms a frame (at most 2)\n", worst);
    map = nullptr, sheet = nullptr, delivery = nullptr;
    World::TearDown();
  }

 private:
  void TestBody() override {}
};

}  // namespace

int main() { Bench().run(); }
