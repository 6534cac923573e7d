#include "view/map/StoryScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "events/UserEvent.h"
#include "platform/Machine.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double SLIDE_TIME = 0.2, TURN_AT = 0.22, SLIDE_IN_AT = 0.24;  // seconds
constexpr double SWIPE = 100;                                           // units that turn the page

std::string styleOf(int page) { return "StoryScreen.story" + std::to_string(page) + ".label"; }

}  // namespace

void StoryScreen::show(const Value& initObj) {
  Screen::show(initObj);
  std::vector<std::string> pages;
  if (Context::isMobile())
    for (const std::string& page : SetupMap::storyPages()) pages.push_back(SetupMap::getStoryPage(page));
  auto atlases = Context::isMobile() ? SetupMap::Atlases() : SetupMap::storyAtlases();
  if (!_assets.ready(atlases, pages, {*this, [this] { show(Value(this->initObj)); }},
                     {*this, [] { onClose(); }}))
    return;
  Context::root().hideLoading();
  if (!created) createChildren();
  currentPage(1);
}

void StoryScreen::hide() {
  Screen::hide();
  if (Context::isMobile()) removeChildren();
}

void StoryScreen::createChildren() {
  _totalPages = int(Context::assetsManager().getTextures("storyScreen").size());
  _storyContainer = add(make<Container>());
  _storyImage = _storyContainer->add(make<Image>());
  Parts parts(*this, "StoryScreen");
  _txtStory = parts.text("story1.label", "");
  _nextButton = parts.button("nextButton", "scrollButton", {*this, [this] { turn(1); }});
  _previousButton = parts.button("previousButton", "scrollButton", {*this, [this] { turn(-1); }});
  AlignUtil::flip(*_previousButton, AlignUtil::FLIP_HORIZONTAL);
  _closeButton = parts.button("closeButton", "panels/closeButton", {*this, [] { onClose(); }});
  GameApp& root = Context::root();
  root.on<&StoryScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  if (Context::isMobile()) {
    root.on<&StoryScreen::onResize>(ScreenEvent::RESIZE, *this);
    _storyContainer->on<&StoryScreen::onTouch>(TouchEvent::TOUCH, *this);
  }
  created = true;
}

void StoryScreen::removeChildren() {
  if (!created) return;
  Context::root().off<&StoryScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  Context::root().off<&StoryScreen::onResize>(ScreenEvent::RESIZE, *this);
  removeAll(true);
  created = _moving = false;
}

void StoryScreen::currentPage(int page) {
  _currentPage = page;
  std::string number = std::to_string(page);
  _storyImage->region(Context::assetsManager().getTexture("storyScreen" + number), false);
  _txtStory->text(Context::langManager().getLang("story_" + number));
  _nextButton->visible(page < _totalPages);
  _previousButton->visible(page > 1);
  onResize();
}

void StoryScreen::onResize() {
  Rect stage = AlignUtil::stageRect();
  AlignUtil::fit(stage, *_storyContainer, false, 1, true);
  _containerPos = std::trunc(_storyContainer->x);
  _swiping = false;

  TextStyle style = LayoutManager::askStyle(styleOf(_currentPage));
  TextStyle::applyStyle(*_txtStory, style);
  AlignUtil::center(stage, *_txtStory);
  LayoutManager::positionFromBottom(*_txtStory, styleOf(_currentPage));
  _txtStory->y -= TallStage::margin();
  if (WideStage::is()) AlignUtil::bottom(stage, *_txtStory);  // below the animals
  AlignUtil::middle(stage, *_nextButton);
  AlignUtil::middle(stage, *_previousButton);
  LayoutManager::positionFromRight(*_nextButton, "StoryScreen.nextButton");
  LayoutManager::position(*_closeButton, "StoryScreen.closeButton", {0, TallStage::margin()});
  LayoutManager::positionFromRight(*_closeButton, "StoryScreen.closeButton");
}

void StoryScreen::turn(int by) {
  int page = _currentPage + by;
  if (page < 1 || page > _totalPages || _moving) return;
  Context::isMobile() ? slide(by) : currentPage(page);
}

// The old picture leaves on one side, the new one comes from the other.
void StoryScreen::slide(int by) {
  _moving = true;
  Tweens& tweens = machine().tweens;
  Container& page = *_storyContainer;
  double rest = _containerPos;
  auto beside = [&page](int side) {
    return side < 0 ? -page.width() : AlignUtil::STAGE_WIDTH + page.width();
  };
  tweens.to(page, SLIDE_TIME, {{&page.x, beside(-by)}});
  tweens.after(TURN_AT, {page, [this, &page, beside, by] {
                           currentPage(_currentPage + by);
                           page.x = beside(by);
                         }});
  tweens.to(page, SLIDE_TIME, {{&page.x, rest}},
            {.delay = SLIDE_IN_AT, .done = {page, [this] { _moving = false; }}});
}

void StoryScreen::slideBack() {
  _swiping = false;
  machine().tweens.to(*_storyContainer, SLIDE_TIME, {{&_storyContainer->x, _containerPos}});
}

void StoryScreen::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*_storyContainer);
  if (!touch) return;
  if (touch->phase == Phase::began) _swiping = !_moving;
  if (!_swiping) return;
  if (touch->phase == Phase::ended) return slideBack();
  _storyContainer->x += std::trunc(touch->at.x - touch->before.x);
  double way = _storyContainer->x - _containerPos;
  if (std::fabs(way) <= SWIPE) return;
  int by = way < 0 ? 1 : -1;
  bool isThere = by > 0 ? _nextButton->visible() : _previousButton->visible();
  if (!isThere) return slideBack();
  _swiping = false;
  turn(by);
}

void StoryScreen::onClose() {
  Context::root().send(ScreenEvent::CHANGE_SCREEN,
                       {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"backFromQuest", true}})});
}

}  // namespace game
