#include "view/app/LoadingIndicator.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayersManager.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"

using namespace platform;
using core::AlignUtil;

namespace game {
namespace {

constexpr double breath = 0.033;  // seconds: one calm frame, so that what was just changed is drawn first
constexpr double turnTime = 0.1;  // when the clouds turn round halfway
constexpr int cloudsHeight = 1366;

// On the tallest phones the clouds are larger.
double cloudsScale() {
  return Context::isMobile() ? std::max(1., double(AlignUtil::STAGE_HEIGHT) / cloudsHeight) : 0.5;
}

}  // namespace

void LoadingIndicator::show(Call<> callback) {
  if ((covers() && !_closing) || !hasAnimation("cloudsAnim")) return callback();
  if (callback) _callback = std::move(callback);
  if (std::exchange(_closing, true)) return;
  if (!_leftClouds) addAll();
  if (_clearing) _clearing->kill();
  _hideInProgress = false;
  play("close");
}

void LoadingIndicator::play(const char* animation) {
  for (const Animation& clouds : {_rightClouds, _leftClouds}) clouds->play(animation, 1, turnTime);
}

// The clouds lie at the bottom of their layer, below alerts.
void LoadingIndicator::addAll() {
  for (Animation* clouds : {&_leftClouds, &_rightClouds}) {
    *clouds = Context::animationsManager().createArmature("cloudsAnim", "firstGame");
    add((*clouds)->display());
  }
  _leftClouds->on<&LoadingIndicator::onClouds>(Armature::COMPLETE, *this);
  auto self = std::static_pointer_cast<LoadingIndicator>(shared_from_this());
  Context::layersManager().addChildAt(self, 0, core::LayersManager::TOP_LAYER);
  Context::dispatcher()->on<&LoadingIndicator::place>(core::ScreenEvent::RESIZE, *this);
  place();
}

void LoadingIndicator::place() {
  if (!_leftClouds) return;
  double scale = cloudsScale(), beside = Context::isMobile() ? 0 : 70;
  Container &left = *_leftClouds->display(), &right = *_rightClouds->display();
  left.x = -beside, right.x = AlignUtil::STAGE_WIDTH + beside;
  left.y = right.y = Context::isMobile() ? 0 : 110;
  left.scaleX = left.scaleY = right.scaleY = scale, right.scaleX = -scale;
  y = Context::isMobile() ? (AlignUtil::STAGE_HEIGHT - cloudsHeight * scale) / 2 : 0;
  if (_spinner) AlignUtil::centerMiddle(AlignUtil::stageRect(), *_spinner->display(), {0, -y});
}

bool LoadingIndicator::hasAnimation(std::string_view name) {
  return Context::assetsManager().hasAtlases(SetupMap::firstGameAtlases()) &&
         Context::animationsManager().hasArmature(name);
}

void LoadingIndicator::onClouds(const Armature::Played& played) {
  if (played.animation == "close") return onClosed();
  _clearing = machine().tweens.after(breath, {*this, [this] { clear(); }});
}

void LoadingIndicator::onClosed() {
  _closing = false;
  machine().tweens.after(breath, {*this, [this] { showSpinner(); }});
  std::exchange(_callback, {})();
}

void LoadingIndicator::showSpinner() {
  if (!_leftClouds || _hideInProgress || _spinner || !hasAnimation("loadingAnim")) return;
  _spinner = Context::animationsManager().createArmature("loadingAnim", "firstGame");
  Container& display = *add(_spinner->display());
  display.scaleX = display.scaleY = Context::isMobile() ? 1 : 0.6;
  _spinner->play("loading", 0);
  place();
}

// Nothing opens the clouds while they close for a change of screen.
void LoadingIndicator::hide() {
  if (!_leftClouds || _hideInProgress || (_closing && _callback)) return;
  _hideInProgress = true;
  _closing = false;
  if (_spinner) _spinner->dispose();
  _spinner = nullptr;
  play("open");
}

void LoadingIndicator::clear() {
  for (Animation* animation : {&_leftClouds, &_rightClouds, &_spinner}) {
    if (*animation) (*animation)->dispose();
    *animation = nullptr;
  }
  removeFromParent();
  _closing = _hideInProgress = false;
}

void LoadingIndicator::onDispose() {
  clear();
  Container::onDispose();
}

}  // namespace game
