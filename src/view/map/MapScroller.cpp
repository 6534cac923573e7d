#include "view/map/MapScroller.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "platform/Machine.h"
#include "view/map/Map3.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double triggerMarginRatio = 0.06;  // of the track, at each end: there another zone begins
constexpr double slideTime = 0.5, hanging = 4;

}  // namespace

void MapScroller::made() {
  Container::made();
  AssetsManager& assets = Context::assetsManager();
  Parts parts(*this, "MapScroller");
  parts.frame("scrollBg", "panels/mapScrollBg")->touchable = false;
  _toggle = parts.toggle("togglebtn", "panels/mapscrollertoggleoff", "panels/mapscrollertoggleon",
                         {*this, [this] { _toggle->isSelected() ? hide() : show(); }});
  auto addMark = [&](const char* texture) {
    auto mark = add(make<Image>(assets.getTexture(texture)));
    AlignUtil::pivotCenter(*mark);
    mark->touchable = false;
    return mark;
  };
  _lowLine = addMark("panels/mapscrollerwaterline");
  _highLine = addMark("panels/mapscrollerwaterline");
  _track = add(
      make<ThreeSlice>(assets.getTexture("panels/scrollerTrack"), 10, 229, ThreeSlice::Direction::upright));
  LayoutManager::apply(*_track, "MapScroller.track");
  _thumb = addMark("panels/scrollerPointer");
  _track->on<&MapScroller::onTouch>(TouchEvent::TOUCH, *this);
  _sheet.on<&MapScroller::updateThumb>(TouchSheet::CHANGE, *this);
  x = AlignUtil::STAGE_WIDTH - width() + hanging;
}

void MapScroller::show() { slide(AlignUtil::STAGE_WIDTH - width() + hanging); }
void MapScroller::hide() { slide(AlignUtil::STAGE_WIDTH - width() / 2); }
void MapScroller::slide(double to) { machine().tweens.to(*this, slideTime, {{&x, to}}); }

int MapScroller::high() const { return int(_track->height() * triggerMarginRatio); }
int MapScroller::low() const { return int(_track->height() * (1 - triggerMarginRatio)); }

void MapScroller::updateThumb() {
  _lowLine->x = _highLine->x = _track->x + 8;
  _lowLine->y = _track->y + low();
  _highLine->y = _track->y + high();
  _thumb->x = std::trunc(_track->x + _track->width() / 2 + 1);
  _thumb->y = std::trunc(_track->y + high() + _sheet.scrollPos().y * (low() - high()));
  _enabled = true;
}

void MapScroller::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*_track);
  if (!_enabled || !touch || touch->phase == Phase::hover) return;
  int at = int(touch->in(*_track).y), thumb = int(_thumb->y - _track->y);
  scrollTo(std::abs(at - thumb) < int(_thumb->height() / 2) ? thumb : at);  // the thumb itself doesn't jump
}

void MapScroller::scrollTo(int at) {
  int code = at < high() ? 1 : at > low() ? -1 : 0;
  at = std::clamp(at, high(), low());
  _thumb->y = _track->y + at;
  if (code) {
    _enabled = false;  // until the sheet has moved
    return _map.onContentBoundsAdjusted({.vBoundsCode = code});
  }
  double wanted = std::clamp(double(at - high()) / (low() - high()), 0.001, 0.999);
  _sheet.scroll({0, (_sheet.scrollPos().y - wanted) * _sheet.contentBounds().height});
}

}  // namespace game
