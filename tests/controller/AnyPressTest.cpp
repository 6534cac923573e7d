#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <fstream>
#include <typeinfo>

#include "core/managers/LayersManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/StorageManager.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/base/Random.h"
#include "platform/net/AmfPacket.h"
#include "tests/support/LevelPlayer.h"
#include "tests/support/ServedWorld.h"
#include "view/app/LoadingIndicator.h"
#include "view/duels/TournamentEndLevelPanel.h"
#include "view/duels/TournamentSecondChancePanel.h"
#include "view/duels/TournamentStartPanel.h"
#include "view/friends/FriendsPanel.h"
#include "view/friends/GiftsPanel.h"
#include "view/game/Board.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/LevelGoalAlert.h"
#include "view/level/LevelStartPanel.h"
#include "view/level/MovesBlowAlert.h"
#include "view/level/NoPossibleMovesAlert.h"
#include "view/level/OutOfMovesAlert.h"
#include "view/level/PausedGameAlert.h"
#include "view/parts/PromptPanel.h"
#include "view/quests/QuestsPanel.h"
#include "view/shop/DailyBonusPanel.h"

using namespace game;
using namespace platform;

namespace {

using Kind = Trouble::Kind;

int setting(const char* name, int usual) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : usual;
}

// Some of its answers hold something else than they should.
struct Liar : Service {
  Liar(Service& truth, Random& random) : truth(truth), random(random) {}

  Reply answer(const Request& request) override {
    Reply reply = truth.answer(request);
    auto packet = readAmfPacket(reply.body);
    if (!lies || reply.type != "application/x-amf" || !packet) return reply;
    for (auto& message : packet->messages) message.value = bend(message.value);
    reply.body = writeAmfPacket(*packet);
    return reply;
  }
  Value bend(const Value& value) {
    static const Value strange[] = {INT32_MAX, INT32_MIN, -1,  0.5,           1e300,
                                    NAN,       nullptr,   "x", Value::list(), Value::map()};
    if (random() < 0.02) return strange[size_t(random() * double(std::size(strange)))];
    Value bent = value.isList() ? Value::list() : value.isMap() ? Value::map() : value;
    for (const Value& item : value.items()) bent.push(bend(item));
    for (const auto& [key, item] : value.entries()) bent.set(key, bend(item));
    return bent;
  }

  Service& truth;
  Random& random;
  bool lies = false;
};

// Somebody who has come far presses whatever can be pressed, often several times a second. By seed he plays
// on a phone, signed in or not, or in the page, and half of the players are through with the map.
class AnyPressTest : public ServedWorld, public testing::WithParamInterface<int> {
 protected:
  AnyPressTest() : ServedWorld(GetParam() % 2 == 0) {
    mayLog("");             // whatever it says of the server
    setenv("PATH", "", 1);  // no browser opens
    way = std::make_unique<DirectHttp>(liar);
    machine().http = way.get();
    machine().random.seed(uint64_t(GetParam()));
    if (isMobile())
      switches =
          Value::map({{"platform", "Android"}, {"os-text", "Linux"}, {"social", "ok"}, {"ads", "ready"}});
    else
      openPage();
    std::printf("All that is pressed: %s\n", _path.c_str());  // should the program not live to tell
  }
  static bool isMobile() { return GetParam() % 2 == 0; }
  static bool isThrough() { return GetParam() / 4 % 2 == 1; }

  void comeFar() {
    again();
    waitFor([] { return Context::hasInstance() && Context::gameModel().playing; }, 60);
    for (int level = 1, last = isThrough() ? Context::levelsModel().maxBatchedLevel() - any(5) : 60;
         level <= last; ++level) {
      Context::userModel().currentLevel = level;
      Context::userModel().saveUserScore(9000, 1 + level % 3, GameModel::END_SUCCESS);
    }
    if (isThrough()) startSet();
    Context::productsModel().purchaseProduct("105");  // coins
    seconds(5);
    again();
    waitFor("mapScreen", 60);
    if (GetParam() % 4 == 0) {
      Context::userModel().loginUser();
      waitFor([] { return Context::isFBConnected(); });
    }
  }
  void again() {
    if (isMobile()) return enter();
    openPage();
    start();
  }

  // For a longer run, in build/dev: PLAYERS=50 PRESSES=2000 tests/test-controller --gtest_filter='*AnyPress*'
  static int presses() { return setting("PRESSES", 120); }
  int any(int count) { return int(random() * count); }
  bool happens(int times, int in) { return any(in) < times; }

  // Whatever listens to a finger and lies open.
  void collect(Container& parent, std::vector<Node*>& found) {
    for (const auto& child : parent.children()) {
      if (!child->visible() || !child->touchable) continue;
      if (child->hears(TouchEvent::TOUCH)) {
        Point at = centre(*child);
        bool isSeen = at.x >= 0 && at.y >= 0 && at.x < stage().stageWidth && at.y < stage().stageHeight;
        if (isSeen && child->contains(stage().hit(at))) found.push_back(child.get());
      }
      if (auto inner = dynamic_cast<Container*>(child.get())) collect(*inner, found);
    }
  }
  std::vector<Node*> open() {
    std::vector<Node*> found;
    collect(root(), found);
    return found;
  }

  void note(const std::string& what) {
    char time[20];
    std::snprintf(time, sizeof time, "%8.2f  ", machine().clock.now());
    _notes.push_back(time + (Context::hasInstance() ? screen() : "") + ": " + what);
    _file << _notes.back() << std::endl;  // at once: it may be the last
    if (_notes.size() > 40) _notes.pop_front();
  }
  std::string story() const {
    std::string text = "\nseed " + std::to_string(GetParam()) + ", what was pressed last:\n";
    for (const std::string& line : _notes) text += line + "\n";
    return text;
  }

  void tap(Point at, const std::string& name, int pause) {
    note(name + " at " + std::to_string(int(at.x)) + ", " + std::to_string(int(at.y)) + ", then " +
         std::to_string(pause) + " frames");
    _last = at;
    begin(at);
    frames(1 + pause / 20);
    end(at);
    frames(pause);
  }
  static std::string nameOf(const Node& node) { return node.name.empty() ? typeid(node).name() : node.name; }

  void swapAnything(bool onlyTaps = false) {
    Board& board = BoardUtils::instance->getBoard();
    auto swaps = LevelPlayer::swaps(board);
    if (swaps.empty()) return frames(30);
    auto [from, to] = swaps[size_t(any(int(swaps.size())))];
    auto middle = [&](Slot slot) {
      return board.toStage(
          {(slot.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (slot.row + 0.5) * Gem::GEM_SLOT_SIZE.y});
    };
    if (onlyTaps) return tap(middle(from), "a piece", 0);
    note("swap in row " + std::to_string(from.row) + ", column " + std::to_string(from.column));
    Point start = middle(from);
    _last = middle(to);  // the level may end meanwhile
    begin(start);
    frames(1);
    move(_last);
    frames(1);
    end(_last);
  }

  void step() {
    if (happens(1, 12)) _hurries = !_hurries;
    int pause = any(_hurries ? 10 : 100);
    bool isEndless = plays() && Context::endGameLoopModel().isSetStarted;
    if (plays() && happens(1, isEndless ? 10 : 40)) {
      note("all goals are reached");
      Context::gameModel().debugWin();
    } else if (plays() && happens(1, 40)) {
      note("one move is left");
      Context::gameModel().movesLeft(1);
    } else if (plays() && happens(1, 2)) {
      swapAnything();
      frames(pause);
    } else if (happens(1, 5)) {
      tap(_last, "the same place", pause);
    } else if (auto found = open(); !found.empty()) {
      const Node& node = choose(found);
      tap(centre(node), nameOf(node), pause);
    } else {
      frames(pause);
    }
    happen();
  }

  const Node& choose(const std::vector<Node*>& found) {
    for (const Node* node : found)
      if (isThrough() && (node->name == "eglButton" || node->name == "playButton") && happens(1, 2))
        return *node;
    return *found[size_t(any(int(found.size())))];
  }

  // What else there is in a player's day.
  void happen() {
    static constexpr Point phones[] = {{390, 844}, {768, 1024}, {1536, 2048}, {400, 980}};
    static constexpr Point pages[] = {{760, 700}, {1366, 768}, {1000, 1900}, {2500, 700}};
    if (happens(1, 60)) {
      Point size = (isMobile() ? phones : pages)[any(4)];
      note("the window is " + std::to_string(int(size.x)) + " x " + std::to_string(int(size.y)));
      window.resize(size);
    }
    if (happens(1, 60)) {
      trouble.kind = happens(1, 2) ? Kind::none : Kind(any(7));
      note("the server's trouble is " + std::to_string(int(trouble.kind)));
    }
    if (happens(1, 100)) {
      double away = any(2) ? any(20) : any(2) ? any(500) : any(200'000);
      note("away for " + std::to_string(int(away)) + " s");
      windowStage->deactivated();
      frames(2);
      windowStage->poll(away);
      windowStage->activated();
    }
    if (isMobile() && happens(1, 50)) {
      _account = std::to_string(7 + any(2));
      note("who signs in next is " + _account);
      machine().extensions->social->account.userId = _account;
    }
    if (window.closed() || happens(1, 100)) startAnew();
  }
  // After it was killed, or has ended itself: then pages load again.
  void startAnew() {
    note(window.closed() ? "the program has ended" : "killed");
    Point size = window.size();
    window = Window();
    window.resize(size);
    bool isFar = Context::hasInstance() && Context::userModel().getMaxCompletedLevel() > 60;
    if (isFar && !Context::endGameLoopModel().isAvailable()) startSet();
    bool isSignedIn = machine().extensions->social->token().has_value();
    sleep();
    if (!isMobile()) {
      if (happens(1, 5)) std::swap(switches, _others);  // another player on the same computer
      openPage();
    }
    start();
    SocialNetwork& social = *machine().extensions->social;
    social.account.userId = _account;
    social.tellsAtStart = true;
    if (isSignedIn && happens(3, 4)) social.signIn();  // else his session is over
  }
  // He comes back at once, another day, or when an endless set is nearly over.
  void sleep() {
    int left = Context::hasInstance() ? Context::endGameLoopModel().expireTimeOut() : 0;
    int away = happens(1, 2) ? 0 : left > 60 ? left - any(60) : any(200'000);
    note("back after " + std::to_string(away) + " s");
    machine().clock.setEpoch(machine().clock.sinceEpoch() + away * 1000LL);
  }
  // What the device has kept is damaged, and the program starts with it.
  void damage() {
    note("damaged");
    core::StorageManager& storage = Context::storageManager();
    Value kept = storage.data(), bent = liar.bend(kept);
    for (const auto& [key, value] : bent.entries()) kept.set(key, value);
    storage.flushData();
    start();
  }

  template <class... Panels>
  static bool isOneOf(const Node& panel) {
    return (dynamic_cast<const Panels*>(&panel) || ...);
  }
  static bool isChanging() {  // clouds cover the screen
    for (int layer = 0; Container* each = Context::layersManager().getLayer(layer); ++layer)
      for (const auto& child : each->children())
        if (dynamic_cast<LoadingIndicator*>(child.get())) return true;
    return false;
  }
  // A panel on a screen where it has nothing to say. All others may open anywhere.
  std::string stranger() {
    if (!Context::hasInstance() || isChanging()) return {};
    Container* layer = Context::layersManager().getLayer(core::LayersManager::PANELS_LAYER);
    for (const auto& child : layer->children()) {
      bool isLevels = isOneOf<ExitGameAlert, LevelGoalAlert, MovesBlowAlert, NoPossibleMovesAlert,
                              OutOfMovesAlert, PausedGameAlert, TournamentSecondChancePanel>(*child);
      bool isMaps = isOneOf<LevelPanel, TournamentStartPanel, TournamentEndLevelPanel, QuestsPanel,
                            DailyBonusPanel, GiftsPanel, FriendsPanel, PromptPanel>(*child);
      Node& panel = *child;
      if (panel.visible() && (screen() == "gameScreen" ? isMaps : isLevels))
        return std::string(typeid(panel).name()) + " on " + screen();
    }
    return {};
  }

  // Whatever was pressed before: within a minute somebody who wants to can open a level, play and leave it.
  void playALevel() {
    note("a level is to be played");
    trouble.kind = Kind::none;
    double from = machine().clock.now(), patience = 60;
    for (bool wasOnMap = false, hasPlayed = false;;) {
      bool isStuck = !isMobile() && Context::hasInstance() && screen() == "startScreen" &&
                     Context::popUpManager().panelsNo() > 0;
      if (window.closed() || isStuck) startAnew();  // a page's fatal error has no button
      if (Context::hasInstance() && Context::tourneySystem().disableTGameForUser) patience = 200;  // given up
      ASSERT_LT(machine().clock.now(), from + patience) << "no level can be played" << story();
      if (Node* level = openLevel()) {
        if (hasPlayed) return;
        wasOnMap = true;
        if (Context::livesModel().fullLives() == 0) Context::livesModel().addLife();
        tap(centre(*level), level->name, 40);
      } else if (plays() && !InputSystem::instance->armed().empty() && happens(1, 2)) {
        swapAnything(happens(1, 2));  // the booster wants its target first
        frames(40);
      } else if (plays() && (isFirstLevel() || (wasOnMap && !hasPlayed))) {
        int moves = Context::gameModel().movesLeft();
        swapAnything();
        seconds(1);
        bool isDone = Context::gameModel().movesLeft() < moves;
        hasPlayed = wasOnMap && isDone;
        if (!isDone)
          pressOnward(false);  // a lesson
        else if (plays() && isFirstLevel())
          Context::gameModel().debugWin();  // nobody can leave it earlier
      } else if (wasOnMap && !hasPlayed && screen() == "gameScreen" && !Context::popUpManager().panelsNo()) {
        frames(20);  // it begins
      } else {
        pressOnward();
      }
    }
  }
  Node* openLevel() {
    if (!Context::hasInstance() || !screen().ends_with("mapScreen")) return nullptr;
    std::vector<Node*> levels;
    for (Node* node : open())
      if (node->name == "eglButton" && happens(1, 2))
        return node;
      else if (node->name.starts_with("level"))
        levels.push_back(node);
    return levels.empty() ? nullptr : levels[size_t(any(int(levels.size())))];
  }
  static bool isFirstLevel() { return Context::userModel().currentLevel == 1; }
  static bool plays() {
    return Context::hasInstance() && Context::gameModel().playing && BoardUtils::instance;
  }

  // Presses what leads on: to the level when its panel is open, else out of wherever this is.
  void pressOnward(bool leaves = true) {
    using Names = std::vector<std::string_view>;
    static const Names ways = {"startGameButton", "skipButton", "cancelButton", "closeButton", "okButton"},
                       waysOut = {"exitButton", "settingsButton"};
    auto found = open();
    if (found.empty()) return frames(20);
    Node* chosen = found[size_t(any(int(found.size())))];
    auto named = [&](std::string_view name) {
      auto node = std::ranges::find_if(found, [&](Node* each) { return each->name == name; });
      if (node != found.end()) chosen = *node;
      return node != found.end();
    };
    if (!happens(1, 5) && !(Context::hasInstance() && isStarting() && named("playButton")))
      (void)(std::ranges::any_of(ways, named) || (leaves && std::ranges::any_of(waysOut, named)));
    tap(centre(*chosen), nameOf(*chosen), 40);
  }
  static bool isStarting() { return Context::popUpManager().getPanel<LevelStartPanel>() != nullptr; }

  Random random{uint64_t(GetParam())};
  Liar liar{trouble, random};

 private:
  std::deque<std::string> _notes;
  std::string _path = testing::TempDir() + "presses.txt";
  std::ofstream _file{_path};
  std::string _account = "7";
  Value _others = Value::map();
  Point _last;
  bool _hurries = false;
};

}  // namespace

TEST_P(AnyPressTest, ALevelCanStillBePlayed) {
  comeFar();
  for (int left = presses(); left > 0 && !HasFailure();) {
    for (int i = 20 + any(60); i--; --left) {
      step();
      std::string panel = stranger();
      if (panel.empty()) continue;
      seconds(1);  // it may be on its way out
      ASSERT_NE(panel, stranger()) << story();
    }
    playALevel();
  }
}

TEST_P(AnyPressTest, DamagedDataBreakNothing) {
  comeFar();
  liar.lies = true;
  for (int i = presses(); i--;) {
    if (Context::hasInstance() && happens(1, 60)) damage();
    step();
  }
}

INSTANTIATE_TEST_SUITE_P(All, AnyPressTest, testing::Range(0, setting("PLAYERS", 8)));
