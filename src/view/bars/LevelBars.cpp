#include "view/bars/LevelBars.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LayoutManager.h"
#include "view/bars/CurrentLevelBar.h"
#include "view/bars/HelpersBar.h"
#include "view/bars/MovesLeftBar.h"
#include "view/bars/StarsBar.h"
#include "view/bars/StarsBarMobile.h"
#include "view/bars/TasksBar.h"
#include "view/bars/TopBar.h"
#include "view/components/GameUserAvatar.h"
#include "view/screens/GameScreen.h"

using namespace platform;
using core::LayoutManager;

namespace game {

// On phones most of them stand on the strip at the top.
void LevelBars::made() {
  Owner::made();
  bool isMobile = Context::isMobile();
  Container& holder = isMobile ? add(make<TopBar>(), _screen, nullptr) : _screen;
  add(make<TasksBar>(), holder, nullptr, isMobile ? 0 : -1);  // below all that stands there
  std::shared_ptr<StarMeter> stars;
  if (isMobile)
    stars = make<StarsBarMobile>();
  else
    stars = make<StarsBar>();
  add(stars, holder, "GameScreen.starsBar", isMobile ? 1 : -1);
  add(make<MovesLeftBar>(), holder, "GameScreen.movesLeftBar");
  _helpers = &add(make<HelpersBar>(), holder, nullptr);
  _helpers->updateHelpers();
  placeHelpers();
  if (isMobile) Context::dispatcher()->on<&LevelBars::placeHelpers>(core::ScreenEvent::RESIZE, *this);
  if (GameScreen::ENABLE_CURRENT_LEVEL && !isMobile)
    add(make<CurrentLevelBar>(), _screen, "GameScreen.currentLevelBar");
  if (GameScreen::ENABLE_AVATAR) add(make<GameUserAvatar>(), _screen, "GameScreen.avatar");
}

template <class T>
T& LevelBars::add(std::shared_ptr<T> bar, Container& holder, const char* place, int index) {
  holder.add(bar, index);
  if (place) LayoutManager::apply(*bar, place);
  _all.push_back(bar);
  return *bar;
}

void LevelBars::placeHelpers() {
  LayoutManager::position(*_helpers, "GameScreen.helpersBar");
  if (Context::isMobile()) _helpers->x += TopBar::pageWidth();  // on the strip's second page
}

void LevelBars::onDispose() {
  for (const auto& bar : _all) bar->dispose();
  Owner::onDispose();
}

}  // namespace game
