#include "util/ScreenAssets.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "platform/Machine.h"
#include "util/Callback.h"

using namespace platform;
using core::AssetsManager;

namespace game {
namespace {

constexpr int ROUNDS = 3;
constexpr double BREATH = 0.033;  // seconds

void tellFailure() {
  GameApp& root = Context::root();
  auto toMap = [&root] { root.send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN}); };
  root.send(OpenAlertEvent::SERVER_ERROR_ALERT,
            {.initObj = with(
                 ServerError{.error = "alert_serverError_assets", .callback = Callback::of({root, toMap})})});
}

}  // namespace

bool ScreenAssets::ready(const std::vector<core::AtlasRecord>& atlases,
                         const std::vector<std::string>& pictures, Call<> again) {
  AssetsManager& assets = Context::assetsManager();
  bool isReady = true;
  auto ask = [&, isAsking = _rounds < ROUNDS](bool isThere, auto enqueue) {
    if (isThere) return;
    isReady = false;
    if (isAsking) enqueue();
  };
  for (const core::AtlasRecord& atlas : atlases)
    ask(assets.hasAtlases({atlas}), [&] { assets.enqueueAtlas(atlas); });
  for (const std::string& picture : pictures)
    ask(assets.hasTexture(AssetsManager::nameOf(picture)), [&] { assets.enqueueTexture(picture); });
  if (isReady) return true;
  if (_rounds == ROUNDS) {
    tellFailure();
    return false;
  }
  ++_rounds;
  Context::root().showLoading();
  assets.loadQueue({Context::root(), [again = std::move(again)](double ratio) {
                      if (ratio == 1) machine().tweens.after(BREATH, again);
                    }});
  return false;
}

}  // namespace game
