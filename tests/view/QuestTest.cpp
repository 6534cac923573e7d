#include "core/managers/ScreensManager.h"
#include "core/utils/AlignUtil.h"
#include "events/MapEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "tests/support/Heard.h"
#include "tests/support/StartWorld.h"

using namespace game;
using namespace platform;

namespace {

// A player who has won so many levels of the map, and all but the last one of each quest.
class QuestTest : public StartWorld {
 protected:
  void enterMap() {
    auto won = [this](const char* levels, const char* scores, const char* stars, int from, int to, int but) {
      for (const char* column : {levels, scores, stars}) userData.set(column, Value::list());
      for (int level = from; level <= to; ++level) {
        if (level == but) continue;
        Value(userData[levels]).push(level);
        Value(userData[scores]).push(5000);
        Value(userData[stars]).push(2);
      }
    };
    won("levelNums", "highScores", "levelStars", 1, 60, 0);
    won("qlevelNums", "quests", "qlevelStars", 10001, 10009, 10005);
    start();
    waitFor([this] { return root().find("startGameButton") != nullptr; });
    press("startGameButton");
    waitFor("mapScreen");
    waitFor([this] { return root().find("quest1") != nullptr; });
    seconds(2);
    press("secondButton");  // he plays as a guest, and is asked to sign in
    seconds(1);
  }
  void play(const std::string& level) {
    press(level);
    waitFor([this] { return root().find("playButton") != nullptr; });
    seconds(1);
    press("playButton");
    waitFor([] { return Context::gameModel().started(); });
    Context::gameModel().debugWin();
  }
};

}  // namespace

TEST_F(QuestTest, ItsLastLevelSetsTheAnimalFree) {
  enterMap();
  for (int number : {1, 2}) {
    const QuestVO& quest = *Context::levelsModel().quests()[size_t(number - 1)];
    press("questsButton");
    waitFor([&] { return root().find(quest.id) != nullptr; });
    seconds(1);
    press(centre(*dynamic_cast<Container&>(node(quest.id)).find("btnPlay")));
    waitFor("qmapScreen");
    seconds(1);
    auto leaves = Heard<MapEvent>::on(MapEvent::ANIMAL_BEGIN_TO_ESCAPE);
    auto escaped = Heard<MapEvent>::on(MapEvent::ANIMAL_ESCAPED);
    play("level" + std::to_string(10000 + 5 * number));
    waitFor("qmapScreen");
    EXPECT_TRUE(Context::userModel().isQuestCompleted(quest));
    waitFor([&] { return leaves->times == 1; });
    for (Point size : {Point{844, 390}, {768, 1024}}) {  // the player turns his phone meanwhile
      window.resize(size);
      frames(1);
      EXPECT_TRUE(core::AlignUtil::stageRect().contains(centre(node("trap"))));
    }
    waitFor([&] { return escaped->times == 1; });
    waitFor("mapScreen");
    seconds(2);
  }
}
