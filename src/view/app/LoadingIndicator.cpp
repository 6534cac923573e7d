#include "view/app/LoadingIndicator.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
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
  _leftClouds = addClouds(false);
  _rightClouds = addClouds(true);
  _leftClouds->on<&LoadingIndicator::onClouds>(Armature::COMPLETE, *this);
  auto self = std::static_pointer_cast<LoadingIndicator>(shared_from_this());
  Context::layersManager().addChildAt(self, 0, core::LayersManager::TOP_LAYER);
  y = Context::isMobile() ? (AlignUtil::STAGE_HEIGHT - cloudsHeight * cloudsScale()) / 2 : 0;
}

bool LoadingIndicator::hasAnimation(std::string_view name) {
  return Context::assetsManager().hasAtlases(SetupMap::firstGameAtlases()) &&
         Context::animationsManager().hasArmature(name);
}

LoadingIndicator::Animation LoadingIndicator::addClouds(bool mirrored) {
  auto clouds = Context::animationsManager().createArmature("cloudsAnim", "firstGame");
  Container& display = *add(clouds->display());
  double scale = cloudsScale(), beside = Context::isMobile() ? 0 : 70;
  display.x = mirrored ? AlignUtil::STAGE_WIDTH + beside : -beside;
  display.y = Context::isMobile() ? 0 : 110;
  display.scaleX = mirrored ? -scale : scale;
  display.scaleY = scale;
  return clouds;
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
  Rect box = display.boundsInParent();
  display.x += AlignUtil::STAGE_WIDTH / 2 - (box.x + box.width / 2);
  display.y += AlignUtil::STAGE_HEIGHT / 2 - y - (box.y + box.height / 2);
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
