#include "view/level/LevelBars.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LayoutManager.h"
#include "view/boosters/HelpersBar.h"
#include "view/level/CurrentLevelBar.h"
#include "view/level/GameScreen.h"
#include "view/level/GameUserAvatar.h"
#include "view/level/MovesLeftBar.h"
#include "view/level/StarsBar.h"
#include "view/level/StarsBarMobile.h"
#include "view/level/TasksBar.h"
#include "view/level/TopBar.h"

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
