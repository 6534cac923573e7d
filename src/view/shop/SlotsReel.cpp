#include "view/shop/SlotsReel.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

constexpr double FIRST_DELAY = 0.5, NEXT_DELAY = 0.3;  // seconds, as are all below
constexpr double FALL_TIME = 0.1, PASS_TIME = 0.3, LANDING_TIME = 0.2;
constexpr double SYMBOL_SIZE = 0.85;  // of the window

}  // namespace

void SlotsReel::made() {
  Container::made();
  core::AssetsManager& assets = Context::assetsManager();
  _window = core::LayoutManager::askRectangle("SlotsReel.window").value_or(Rect());
  clip = _window;
  auto back = add(make<Image>(assets.getTexture("slots/reelWindow")));
  back->width(_window.width), back->height(_window.height);
  _symbol = add(make<Image>());
  _effect = add(make<Image>(assets.getTexture("slots/spinEffect")));
  core::AlignUtil::center(_window, *_effect);
  _effect->visible(false);
  show(FIRST_SYMBOL);
}

void SlotsReel::show(int symbol) {
  auto region = Context::assetsManager().getTexture("slots/symbol" + std::to_string(symbol));
  _symbol->region(region);
  _symbol->scaleX = _symbol->scaleY = 1;
  core::AlignUtil::fit(_window, *_symbol, false, SYMBOL_SIZE);
}

void SlotsReel::spin(int symbol, const Call<>& onComplete) {
  _result = symbol;
  _onComplete = onComplete;
  machine().tweens.to(*_symbol, FALL_TIME, {{&_symbol->y, _window.height}},
                      {.delay = FIRST_DELAY + NEXT_DELAY * _index, .done = {*this, [this] { run(); }}});
}

void SlotsReel::run() {
  core::SoundsManager& sounds = Context::soundsManager();
  sounds.playSound("slotStart");
  _noise = sounds.playSound("slotSpin", 0, 0, 0);  // until it stops
  _symbol->visible(false);
  _effect->visible(true);
  _effect->y = _window.height - _effect->height();
  machine().tweens.to(*_effect, PASS_TIME, {{&_effect->y, 0}},
                      {.ease = ease::linear, .repeat = 7 + 3 * _index, .done = {*this, [this] { stop(); }}});
}

void SlotsReel::stop() {
  _effect->visible(false);
  _symbol->visible(true);
  show(_result);
  double place = _symbol->y;
  _symbol->y = -_window.height;
  machine().tweens.to(*_symbol, LANDING_TIME, {{&_symbol->y, place}});
  if (_noise) _noise->stop();
  Context::soundsManager().playSound("slotStop");
  std::exchange(_onComplete, {})();
}

void SlotsReel::onDispose() {
  if (_noise) _noise->stop();
  Container::onDispose();
}

}  // namespace game
