#include "view/level/LevelPanel.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "util/WideStage.h"
#include "view/level/HighScores.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void LevelPanel::addFrame(const std::string& title, const char* pictureName, Button::Call onClose) {
  panelHolder = add(make<Container>());
  support = parts().frame("support", "panels/panelBack2");
  support->touchable = false;
  picture = parts().picture("picture", pictureName);
  txtLevel = parts().headline(*support, title);
  closeButton = parts().button("closeButton", "panels/closeButton", std::move(onClose));
}

std::shared_ptr<Container> LevelPanel::addStars(const char* texture, int count) {
  const Value layout = LayoutManager::ask(_layout + ".stars");
  double width = layout["width"].number(0), gap = layout["gap"].number(0);
  auto stars = panelHolder->add(make<Container>());
  LayoutManager::position(*stars, layout);
  for (int i = 0; i < count; ++i) {
    auto star = stars->add(make<Image>(Context::assetsManager().getTexture(texture)));
    LayoutManager::scale(*star, layout);
    star->x = i * (width + gap);
    star->y = i == 1 ? -10 : 0;
  }
  return stars;
}

std::shared_ptr<core::Button> LevelPanel::addMainButton(const std::string& place, const char* label,
                                                        Button::Call action) {
  return parts().button(place, "panels/okButton", std::move(action), label);
}

void LevelPanel::addHighScores() {
  _highScores = add(make<HighScores>(levelNo, Call<>{*this, [this] { close(); }}));
}

void LevelPanel::onResize() {
  if (_highScores && _highScores->isWide != WideStage::is()) {
    _highScores->dispose();
    addHighScores();
  }
  fitToStage();
}

void LevelPanel::fitToStage() {
  if (!panelHolder) return;
  constexpr double air = 0.97, overlap = 52;  // the strip's flowers stand before the panel's lower corners
  Rect room = AlignUtil::stageRect();
  if (WideStage::is()) {  // the strip stands on the panel's left
    room.x = _highScores ? -_highScores->bounds(nullptr).x : 0;
    room.width -= room.x;
    AlignUtil::fit(room, *panelHolder, false, air);
    Rect panel = panelHolder->boundsInParent();
    if (_highScores) _highScores->x = panel.x, _highScores->y = panel.y;
    return;
  }
  double usual = LayoutManager::drawnSize().y;
  double place = LayoutManager::ask(_layout + ".highScores.y").number(0);
  double strip = usual - place - LayoutManager::ask("HighScores.flower1.height").number(0);
  room.height -= std::max(0.0, strip);  // in the page it stands beside the panel
  AlignUtil::fit(room, *panelHolder, false, air);
  if (!_highScores) return;
  _highScores->y = AlignUtil::STAGE_HEIGHT - usual + place;
  if (strip > 0)  // on tall phones it goes up to the panel
    _highScores->y = std::min(_highScores->y, panelHolder->boundsInParent().bottom() - overlap);
}

}  // namespace game
