// What lessons change in the game, each while it lasts, or a row of them from the first to the last.
#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/ObjectUtil.h"
#include "events/GameEvent.h"
#include "events/MapEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"
#include "util/WideStage.h"
#include "view/boosters/BoostersSelector.h"
#include "view/game/AnimalCharges.h"
#include "view/game/Board.h"
#include "view/game/elements/Mole.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/ObstaclesSystem.h"
#include "view/lessons/TutorialPanel.h"
#include "view/map/MapScreen.h"

using namespace platform;

namespace game {
namespace {

void tell(const GameEvent::Type& type) { Context::dispatcher()->send(type); }
void funnel(const char* step) { Context::callsMap().funnel(step); }
void funnelT(const char* step) {
  const TournamentSystem& tourney = Context::tourneySystem();
  if (tourney.userNeverPlayed() && !tourney.firstGameEnd) Context::callsMap().funnelT(step);
}

void say(TutorialVO& tutorial, int number) { tutorial.textParams = Value::list({number}); }

void charge(int color, int value) {
  if (BoardUtils::instance) BoardUtils::instance->getBoard().animalCharges->charge(color, value);
}

template <class Gems>
void highlight(TutorialVO& tutorial, const Gems& gems) {
  tutorial.bubbles = Value::list(), tutorial.touchBubbles = Value::list();
  tutorial.boardBubble = true;
  for (const auto& gem : gems)
    for (Value* list : {&tutorial.bubbles, &tutorial.touchBubbles})
      list->push(Value::list({gem->column, gem->row, 1, 1}));
}
void highlightColor(TutorialVO& tutorial, int color) {
  if (BoardUtils::instance) highlight(tutorial, BoardUtils::instance->getGemsOfColor(color));
}

template <class Test>
void highlightWhere(TutorialVO& tutorial, Test test) {
  if (!BoardUtils::instance) return;
  const auto& board = BoardUtils::instance->getBoard().gemsMatrix;
  std::vector<GemPtr> gems;
  for (auto [row, column] : slotsOf(board))
    if (const GemPtr& gem = board.get(row, column); gem && test(*gem)) gems.push_back(gem);
  highlight(tutorial, gems);
}

void dehighlight(const Cells& cells) {
  if (BoardUtils::instance) BoardUtils::instance->dispatchBoardEvent(BoardEvent::DEHIGHLIGHT_GEMS, cells);
}

void makeFree(std::string_view helper) { Context::helpersModel().makeZeroCost(helper); }
void restoreCost(std::string_view helper) { Context::helpersModel().restoreNormalCost(helper); }
void openBoosters() { tell(GameEvent::SHOW_BOOSTERS); }
void holdBoosters() {
  openBoosters();
  tell(GameEvent::LOCK_TOP_BAR);
}
void returnToGoals() { tell(GameEvent::SHOW_TASKS); }
// A player who has skipped the lesson, without taking the booster, plays on, and pays for it later.
void releaseUnless(std::string_view helper) {
  if (Context::tutorialsModel().hasTaken(helper)) return;
  restoreCost(helper);
  tell(GameEvent::UNLOCK_TOP_BAR);
  returnToGoals();
}

// From now on that level's start panel remembers chosen boosters, too.
void remember(int level) { std::erase(TutorialsModel::BOOSTER_TUTORIALS, level); }
void endSelection(std::string_view helper, int level) {
  restoreCost(helper);
  BoostersSelector::clearSelectedBoosters();
  remember(level);
}

void aimObstacles(const TutorialVO& tutorial) {
  if (ObstaclesSystem::inst) ObstaclesSystem::inst->tutorialStarted = tutorial.id;
}

// What the player drags to move the map. Null without a map.
core::TouchSheet* mapSheet() { return MapScreen::inst ? MapScreen::inst->mapTouchSheet().get() : nullptr; }
void holdMap() {
  if (core::TouchSheet* sheet = mapSheet()) sheet->enabled(false);
}
void releaseMap() {
  if (core::TouchSheet* sheet = mapSheet()) sheet->enabled(true);
}

void showGoalBoards(TutorialVO& tutorial) {
  tutorial.bubbles = Value::list({"tplayerTabloTasks", "tbotTabloTasks"});
}
struct Start {
  std::string_view id;
  void (*run)(TutorialVO&);
};
constexpr Start STARTS[] = {
    {"level1_1_match3",
     [](auto&) {
       funnel("tutorial11");
       if (machine().extensions) machine().extensions->tracker->track("tutorial11", "");
     }},
    {"level1_2_vertical", [](auto&) { funnel("tutorial12"); }},
    {"level1_3_task",
     [](auto& tutorial) { funnel("tutorial13"), say(tutorial, Context::gameModel().movesLeft()); }},
    {"level1_4_task",
     [](auto& tutorial) {
       funnel("tutorial14");
       if (auto task = Context::gameModel().getTask(0)) say(tutorial, task->amount - task->achieved);
     }},
    {"level2_1_animal1", [](auto&) { funnel("tutorial21"), charge(4, 7); }},
    {"level2_2_match3", [](auto&) { funnel("tutorial22"); }},
    {"level2_3_match3", [](auto&) { funnel("tutorial23"); }},
    {"level2_4_light",  // also what the bird has thrown; on a wide stage only that, clear of the words
     [](auto& tutorial) {
       funnel("tutorial24");
       highlightWhere(tutorial, [](const Gem& gem) {
         return gem.color == 4 && (gem.isExplosive() || !WideStage::is());
       });
     }},
    {"level8_1_animal2", [](auto&) { charge(1, 7); }},
    {"level8_4_light", [](auto& tutorial) { highlightColor(tutorial, 1); }},
    {"level24_1_animal3", [](auto&) { charge(3, 7); }},
    {"level24_4_light", [](auto& tutorial) { highlightColor(tutorial, 3); }},
    {"level34_1_animal4", [](auto&) { charge(2, 11); }},
    {"level34_4_light", [](auto& tutorial) { highlightColor(tutorial, 2); }},
    {"level47_1_animal5", [](auto&) { charge(5, 14); }},
    {"level47_4_light", [](auto& tutorial) { highlightColor(tutorial, 5); }},

    {"level12_1_swap", [](auto&) { openBoosters(), makeFree(HelpersModel::SWITCH); }},
    {"level12_2_swap", [](auto&) { tell(GameEvent::LOCK_TOP_BAR); }},
    {"level12_4_swap", [](auto&) { tell(GameEvent::UNLOCK_TOP_BAR); }},
    {"level14_1_extraMoves", [](auto&) { makeFree(HelpersModel::MOVES_BONUS); }},
    {"level18_1_drill", [](auto&) { openBoosters(), makeFree(HelpersModel::DRAGON); }},
    {"level18_2_use", [](auto&) { tell(GameEvent::LOCK_TOP_BAR); }},
    {"level18_3_drill", [](auto&) { tell(GameEvent::UNLOCK_TOP_BAR); }},
    {"level20_1_stripped", [](auto&) { makeFree(HelpersModel::STRIPES); }},
    {"level20_3_added", [](auto& tutorial) { highlight(tutorial, Context::gameModel().boostedGems); }},
    {"level27_1_hammer", [](auto&) { holdBoosters(), makeFree(HelpersModel::SMASH); }},
    {"level27_4_hammer", [](auto&) { tell(GameEvent::UNLOCK_TOP_BAR); }},
    {"level38_2_detonate", [](auto&) { holdBoosters(), makeFree(HelpersModel::DETONATE_ANIMALS); }},
    {"level38_3_detonate", [](auto&) { tell(GameEvent::UNLOCK_TOP_BAR); }},
    {"level43_1_xblow", [](auto&) { makeFree(HelpersModel::WRAPS); }},
    {"level43_3_added", [](auto& tutorial) { highlight(tutorial, Context::gameModel().boostedGems); }},

    {"level21_1_pig", [](auto& tutorial) { aimObstacles(tutorial); }},
    {"level751_1_match", [](auto& tutorial) { aimObstacles(tutorial); }},
    {"level46_1_cocoon",
     [](auto& tutorial) {
       highlightWhere(tutorial, [](const Gem& gem) { return gem.state() == Gem::SNOW_STATE; });
     }},
    {"level131_2_worm",
     [](auto& tutorial) {
       if (BoardUtils::instance) highlight(tutorial, BoardUtils::instance->getMoles());
     }},
    {"level40_1_hills",
     [](auto& tutorial) {
       highlightWhere(tutorial, [](const Gem& gem) { return gem.type().starts_with("mole"); });
     }},

    {"level1_complete",
     [](auto&) {
       if (mapSheet()) Context::dispatcher()->send(MapEvent::SHOW_ARROW_ON_LEVEL, {.levelNo = 2});
     }},
    {"level2_complete", [](auto&) { holdMap(); }},
    {"level11_complete", [](auto&) { holdMap(); }},

    {"showMap_1", [](auto&) { funnelT("mapTutorial"); }},
    {"tourney_1", [](auto&) { funnelT("startRound_1"); }},
    {"tourney_2", [](auto&) { funnelT("tutorial_1"); }},
    {"tourney_3", [](auto& tutorial) { showGoalBoards(tutorial), funnelT("tutorial_2"); }}};

void dehighlightMoles() {
  if (!BoardUtils::instance) return;
  for (const auto& mole : BoardUtils::instance->getMoles())
    dehighlight({{{double(mole->column), double(mole->row)}}});
}
void shootCannons() {
  if (BoardUtils::instance) BoardUtils::instance->forceCannonShoot();
}

struct End {
  std::string_view id;
  void (*run)();
};
constexpr End ENDS[] = {
    {"level2_complete", releaseMap},
    {"level11_complete", releaseMap},
    {"level12_1_swap", [] { restoreCost(HelpersModel::SWITCH), releaseUnless(HelpersModel::SWITCH); }},
    {"level12_4_swap", returnToGoals},
    {"level14_3_added", [] { endSelection(HelpersModel::MOVES_BONUS, 14); }},
    {"level18_1_drill", [] { releaseUnless(HelpersModel::DRAGON); }},
    {"level18_2_use", [] { restoreCost(HelpersModel::DRAGON); }},
    {"level18_3_drill", returnToGoals},
    {"level20_3_added", [] { endSelection(HelpersModel::STRIPES, 20); }},
    {"level27_1_hammer", [] { releaseUnless(HelpersModel::SMASH); }},
    {"level27_2_beat", [] { restoreCost(HelpersModel::SMASH), remember(27); }},
    {"level27_4_hammer", returnToGoals},
    {"level38_2_detonate",
     [] {
       endSelection(HelpersModel::DETONATE_ANIMALS, 38);
       releaseUnless(HelpersModel::DETONATE_ANIMALS);
     }},
    {"level38_3_detonate", returnToGoals},
    {"level43_3_added", [] { endSelection(HelpersModel::WRAPS, 43); }},
    {"level111_3_match",
     [] {
       dehighlight({{{2, 2}, {5, 2}}});
     }},
    {"level131_2_worm", dehighlightMoles},
    {"level161_1_net", shootCannons}};

}  // namespace

void TutorialsModel::onTutorialStart(TutorialVO& tutorial) {
  auto start = std::ranges::find(STARTS, tutorial.id, &Start::id);
  if (start != std::end(STARTS)) start->run(tutorial);
}

void TutorialsModel::onTutorialEnd(const TutorialVO& tutorial) {
  auto end = std::ranges::find(ENDS, tutorial.id, &End::id);
  if (end != std::end(ENDS)) end->run();
}

void TutorialsModel::showTutorial(const TutorialPtr& tutorial, bool playSound) {
  if (_currentTutorial) return;
  onTutorialStart(*tutorial);
  if (tutorial->id != "level1_complete") {  // which only shows an arrow on the map
    _currentTutorial = tutorial;
    _tutorialPanel = Context::popUpManager().createPanel<TutorialPanel>(
        {.initObj = core::ObjectUtil::cloneObject(give(*tutorial)),  // the places in it change
         .sounds = core::PanelOptions::Sounds{playSound ? "tutorialPanel" : "", ""}});
    Context::gameModel().pauseGame(false);
  }
  tutorial->viewed = true;
}

bool TutorialsModel::isLocationPermitted(double x, double y) const {
  return _tutorialPanel && static_cast<TutorialPanel&>(*_tutorialPanel).isInBubble({x, y});
}

}  // namespace game
