#include "view/level/TopBar.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/ToolTip.h"
#include "core/utils/AlignUtil.h"
#include "events/GameEvent.h"
#include "events/TutorialEvent.h"
#include "platform/Machine.h"
#include "util/TallStage.h"
#include "view/parts/HoldTips.h"

using namespace platform;
using core::AlignUtil;
using core::Button;
using core::LayoutManager;

namespace game {

namespace {

double size() { return TallStage::is() ? 1.1 : 1; }

}  // namespace

double TopBar::pageWidth() { return AlignUtil::STAGE_WIDTH / size(); }

std::shared_ptr<NineSlice> TopBar::makeSupport() {
  return make<NineSlice>(Context::assetsManager().getTexture("bars/tasksbarPanelBg"),
                         LayoutManager::askRectangle("TasksBar.support.grid").value_or(Rect()));
}

void TopBar::placeSupport(NineSlice& support, double page) {
  LayoutManager::apply(support, "TasksBar.support");
  double above = Context::isMobile() ? TallStage::margin() / size() : 0;
  support.x = page * pageWidth() - 6, support.y = -10 - above;
  support.width(pageWidth() + 12);
  support.height(support.height() + above);
}

void TopBar::made() {
  Container::made();
  _support = add(makeSupport());
  _tips = make<HoldTips>(
      HoldTips::MakeTip{*this, [this](const Button& tab, std::shared_ptr<Node>& tip) { makeTip(tab, tip); }});
  _btnBoosters = addTab("bars/topBoostersButton", "switch_to_boosters", &TopBar::showBoosters);
  _btnTasks = addTab("bars/topTasksButton", "switch_to_tasks", &TopBar::showTasks);
  place();
  Dispatcher& root = *Context::dispatcher();
  root.on<&TopBar::showBoosters>(GameEvent::SHOW_BOOSTERS, *this);
  root.on<&TopBar::showTasks>(GameEvent::SHOW_TASKS, *this);
  root.on<&TopBar::lock>(GameEvent::LOCK_TOP_BAR, *this);
  root.on<&TopBar::unlock>(GameEvent::UNLOCK_TOP_BAR, *this);
  root.on<&TopBar::place>(core::ScreenEvent::RESIZE, *this);
}

std::shared_ptr<Button> TopBar::addTab(const char* texture, const char* tip, Open open) {
  auto opens = [this, open] {
    if (!_locked) (this->*open)();
    Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  };
  auto tab = add(Button::createButton(Context::assetsManager().getTexture(texture), {*this, opens}));
  tab->name = texture;
  tab->data = tip;
  _tips->watch(*tab);
  return tab;
}

void TopBar::place() {
  double width = pageWidth();
  scaleX = scaleY = size();
  y = TallStage::margin();
  placeSupport(*_support, 1);
  _btnBoosters->x = width - _btnBoosters->width();
  _btnTasks->x = width;
  _btnBoosters->y = _btnTasks->y = -1;
  machine().tweens.killAll(*this);
  x = _showsBoosters ? -AlignUtil::STAGE_WIDTH : 0;
}

void TopBar::makeTip(const Button& tab, std::shared_ptr<Node>& tip) {
  auto made = add(make<core::ToolTip>(Context::langManager().getLang(tab.data.text())));
  made->name = tab.data.text();
  made->update();
  made->x = tab.x + (&tab == _btnBoosters.get() ? -250 : 150);
  made->y = tab.y + 50;
  tip = made;
}

void TopBar::showBoosters() {
  _showsBoosters = true;
  machine().tweens.to(*this, 0.5, {{&x, -AlignUtil::screenSize().x}});
}

void TopBar::showTasks() {
  if (!std::exchange(_showsBoosters, false)) return;
  machine().tweens.to(*this, 0.5, {{&x, 0}});
}

}  // namespace game
