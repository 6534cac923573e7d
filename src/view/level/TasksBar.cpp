#include "view/level/TasksBar.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "model/vos/TaskKind.h"
#include "platform/Machine.h"
#include "platform/animation/MovieClip.h"
#include "platform/display/Sliced.h"
#include "util/PEUtil.h"
#include "view/game/elements/Gem.h"
#include "view/level/GoalItem.h"
#include "view/level/TaskItemView.h"
#include "view/level/TopBar.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

constexpr double BAND_LEFT = 170, BAND_WIDTH = 450;   // where the goals stand
constexpr double GAPS[] = {0, 0, 30, 12, 2, -6};      // by their number
constexpr double GROOVE = 18;                         // room for a groove between two goals, in the page
constexpr double RISE_TIME = 0.2, COUNT_AFTER = 0.2;  // a flight's beginning, and its end
constexpr double STAGGER = 0.1, LADYBUG_WAITS = 0.02;
constexpr double FRAMES_PER_SECOND = 18;

bool isOfColors(const TaskUpdate& update) {
  return update.type == TaskVO::COLLECT_ITEMS_TASK || update.type == TaskVO::COLLECT_ALL_ITEMS_TASK;
}

std::string tipOf(const TaskVO& task, const std::string& texture) {
  bool isPiece = task.taskType == TaskVO::COLLECT_ITEMS_TASK;
  return "tooltip_task_" +
         (isPiece ? texture.substr(texture.find('/') + 1) : std::string(TaskKind::of(task.taskType).tip));
}

}  // namespace

void TasksBar::made() {
  Container::made();
  name = "tasksBar";
  build();
  listen();
  if (Context::isMobile()) Context::dispatcher()->on<&TasksBar::onResize>(core::ScreenEvent::RESIZE, *this);
}

void TasksBar::listen() {
  Context::dispatcher()->on<&TasksBar::onTasks>(ScoreEvent::TASKS_UPDATE, *this);
  Context::dispatcher()->on<&TasksBar::update>(ScoreEvent::SCORE_KILL_BOSS, *this);
}

void TasksBar::onResize() {
  hideTip();
  removeAll(true);
  _items.clear();
  build();
}

void TasksBar::build() {
  GameModel& model = Context::gameModel();
  bool duel = Context::tourneySystem().playingNowTGame;
  auto paper = duel ? nullptr : addBand();
  _tasksGroup = add(make<core::Group>(core::Group::HORIZONTAL_LAYOUT));
  if (model.mode() == GameModel::BOSS_MODE) addItem("tasks/boss", "tooltip_task_boss");
  if (auto level = Context::levelsModel().getLevel(Context::userModel().currentLevel))
    for (const auto& task : model.tasks()) {
      std::string texture = GoalItem::textureOf(*task, *level);
      addItem(texture, tipOf(*task, texture));
    }
  if (duel) {
    double gap = LayoutManager::ask("TasksBarT.tasksGroup.gap").number(0);
    if (_items.size() == 2) gap = 30;  // there is room
    _tasksGroup->horizontalGap(gap);
    _tasksGroup->x = -_tasksGroup->width() / 2;
  } else {
    placeOnBand(*paper);
  }
  update();
}

std::shared_ptr<NineSlice> TasksBar::addBand() {
  TopBar::placeSupport(*add(TopBar::makeSupport()));
  return add(make<NineSlice>(Context::assetsManager().getTexture("bars/goalBox"), Rect{24, 24, 12, 16}));
}

void TasksBar::placeOnBand(NineSlice& paper) {
  paper.name = "goalsPaper";  // a lesson points at it
  _tasksGroup->horizontalGap(GAPS[std::min(_items.size(), std::size(GAPS) - 1)] +
                             (Context::isMobile() ? 0 : GROOVE));
  _tasksGroup->x = BAND_LEFT + (BAND_WIDTH - _tasksGroup->width()) / 2;
  LayoutManager::position(*_tasksGroup, "TasksBar.group", {_tasksGroup->x, 0});
  Rect around =
      LayoutManager::askRectangle("TasksBar.paper").value_or(Rect());  // its x is the room at both sides
  paper.x = _tasksGroup->x - around.x, paper.y = around.y;
  paper.width(_tasksGroup->width() + 2 * around.x), paper.height(around.height);
  if (!Context::isMobile()) addSeparators();
}

// Grooves between the goals.
void TasksBar::addSeparators() {
  for (size_t i = 1; i < _items.size(); ++i) {
    auto separator = add(make<Image>(Context::assetsManager().getTexture("bars/taskSeparator")));
    separator->x = _tasksGroup->x + _items[i]->x - (_tasksGroup->horizontalGap() + separator->width()) / 2;
    separator->y = _tasksGroup->y + (_tasksGroup->height() - separator->height()) / 2;
  }
}

void TasksBar::addItem(const std::string& texture, const std::string& tip) {
  auto item = _tasksGroup->add(make<TaskItemView>(texture));
  _items.push_back(item);
  std::string text = Context::langManager().getLang(tip);
  if (!Context::isMobile())  // below the number
    return Context::popUpManager().assignToolTip(text, *item, {.offset = Point{10, 30}});
  auto press = [this, text, item = item.get()] { showTip(*item, text); };
  core::DisplayUtil::addTouchAction(*item,
                                    {.onPress = {*this, press}, .onRelease = {*this, [this] { hideTip(); }}});
}

void TasksBar::showTip(const TaskItemView& item, const std::string& text) {
  hideTip();
  _toolTip = parent()->add(make<core::ToolTip>(text));  // in front of what stands beside the goals
  _toolTip->update();
  Rect at = item.bounds(parent());
  _toolTip->x = at.x + at.width / 2, _toolTip->y = at.bottom();
  AlignUtil::keepOnScreen(*_toolTip);
}

void TasksBar::hideTip() {
  if (_toolTip) _toolTip->dispose();
  _toolTip = nullptr;
}

void TasksBar::update() {
  GameModel& model = Context::gameModel();
  if (model.mode() == GameModel::BOSS_MODE && !_items.empty())
    _items.front()->showMissing(model.bossesLeft());
  for (size_t i = 0; i < model.tasks().size() && i < _items.size(); ++i) _items[i]->showMissing(missing(i));
}

int TasksBar::missing(size_t place) const {
  const TaskVO& task = *Context::gameModel().tasks()[place];
  return task.amount - task.achieved;
}

// An item counts after the time of its flight, whatever becomes of its picture: the board waits for it.
void TasksBar::onTasks(const ScoreEvent& event) {
  const TaskUpdate& update = *event.taskUpdate;
  GameModel& model = Context::gameModel();
  size_t place = size_t(std::ranges::find(model.tasks(), update.vo) - model.tasks().begin());
  if (place >= _items.size()) return;
  double time = fly(update, *_items[place], update.pos, {}, {model.flyingDelay, model.prevTaskTarget});
  model.itemTaken(update);
  machine().tweens.after(time + COUNT_AFTER, {*this, [this, update] { finalCount(update); }});
}

std::shared_ptr<Image> TasksBar::createTaskFlyingIcon(const TaskUpdate& update, const TaskItemView& item) {
  core::AssetsManager& assets = Context::assetsManager();
  const char* frames = update.type == TaskVO::COLLECT_CAGES_TASK      ? "gems/cagea_"
                       : update.type == TaskVO::COLLECT_LADYBUGS_TASK ? "effects/ladybugEffect_"
                                                                      : nullptr;
  if (frames) {
    auto clip = make<MovieClip>(assets.getTextures(frames), FRAMES_PER_SECOND);
    clip->play();
    return clip;
  }
  if (update.type != TaskVO::COLLECT_ALL_ITEMS_TASK) return make<Image>(item.icon().region());
  if (update.target == SlotVO::COLOR_BLUEBERRY) return make<Image>(assets.getTexture("gems/blueberry"));
  if (update.target == SlotVO::COLOR_GOLD_COIN) return make<Image>(assets.getTexture("gems/goldc"));
  return make<Image>(assets.getTexture("gems/gem" + std::to_string(update.target)));
}

double TasksBar::staggered(const TaskUpdate& update, Last last) {
  if (!isOfColors(update) || update.target < 1 || update.target > 5) return last.delay;
  last.delay = update.target == last.color ? last.delay + STAGGER : 0;
  last.color = update.target;
  return last.delay;
}

double TasksBar::fly(const TaskUpdate& update, const TaskItemView& item, Point from, const Flight& flight,
                     Last last) {
  double wait = update.type == TaskVO::COLLECT_LADYBUGS_TASK ? LADYBUG_WAITS : 0;
  double time = (isOfColors(update) ? 0.6 : 0.8) + staggered(update, last);
  auto node = add(createTaskFlyingIcon(update, item));
  Image& picture = *node;
  AlignUtil::pivotCenter(picture, false);
  Point start = fromStage(from);
  picture.x = start.x, picture.y = start.y;
  picture.touchable = false;

  Rect icon = item.icon().bounds(this);
  Point to{icon.x + icon.width / 2, icon.y + icon.height / 2};
  double scale = item.icon().scaleX;
  Tweens& tweens = machine().tweens;
  tweens.to(picture, RISE_TIME,
            {{&picture.y, 20, true}, {&picture.scaleX, flight.rise}, {&picture.scaleY, flight.rise}},
            {.delay = wait, .start = {*this, [this, &picture] { indexOf(picture, count() - 1); }}});
  tweens.along(picture, time, {&picture.x, &picture.y, {to + Point{flight.aside, 0}, to}},
               {{&picture.scaleX, scale}, {&picture.scaleY, scale}},
               {.delay = wait + RISE_TIME, .ease = ease::linear, .done = {picture, [&picture] {
                                                                            picture.dispose();
                                                                          }}});
  Context::soundsManager().playSound("collect");
  return wait + RISE_TIME + time;
}

void TasksBar::finalCount(const TaskUpdate& update) {
  GameModel& model = Context::gameModel();
  model.itemLanded(update);
  const auto& tasks = model.tasks();
  size_t place = size_t(std::ranges::find(tasks, update.vo) - tasks.begin());
  if (place >= _items.size()) return;
  TaskItemView& item = *_items[place];
  if (!item.showMissing(update.vo->amount - update.vo->achieved)) return;
  PEUtil::show(*this, SetupMap::endPanelPassPex, Context::assetsManager().getTexture("pEndSucc"), 3,
               fromStage(item.toStage({item.check().x, item.check().y})));
}

}  // namespace game
