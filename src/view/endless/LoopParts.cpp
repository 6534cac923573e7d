#include "view/endless/LoopParts.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "model/EndGameLoopModel.h"
#include "platform/Machine.h"
#include "view/endless/PanelShade.h"
#include "view/endless/ThermometerEGL.h"

using namespace platform;

namespace game {
namespace {

constexpr const char* PICTURES = "panel_pics";

}  // namespace

bool LoopParts::loaded() { return bool(clip(PICTURES)); }

void LoopParts::load(Call<> build) {
  if (loaded()) return build();
  Context::assetsManager().loadAssets({SetupMap::graphicsRoot() + "animations/egl.zip"}, std::move(build));
}

std::shared_ptr<TimelineClip> LoopParts::clip(const std::string& name) {
  return Context::assetsManager().createTimelineAnimation(name, "egl");
}

std::shared_ptr<ThermometerEGL> LoopParts::addPicture(Container& holder, Picture frame) {
  if (auto picture = clip(PICTURES)) {
    picture->stop(frame);
    holder.add(picture);
    Rect place = core::LayoutManager::askRectangle("LevelStartPanel.picture").value_or(Rect());
    picture->x = place.x, picture->y = place.y;
    picture->width(place.width), picture->height(place.height);
  }
  auto thermometer = holder.add(make<ThermometerEGL>());
  core::LayoutManager::apply(*thermometer, "ThermometerEGL");
  return thermometer;
}

void LoopParts::addShade(core::Panel& panel) {
  machine().tweens.after(1, {panel, [&panel] { panel.add(make<PanelShade>(0.5), 0); }});
}

std::string LoopParts::title(const char* key, int step) {
  return Context::langManager().getLang(key, step, Context::endGameLoopModel().totalLevels());
}

}  // namespace game
