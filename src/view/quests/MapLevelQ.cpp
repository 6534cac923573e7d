#include "view/quests/MapLevelQ.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "model/UserModel.h"
#include "view/map/OpenLevel.h"

using namespace platform;
using core::Button;

namespace game {

void MapLevelQ::updateLevelStars(bool locked) {
  _toolTip.close();
  removeAll(true);
  Parts parts(*this, "MapLevelQ1");
  if (locked) {
    parts.picture("viewNext", "level/levelq1next");
    return;
  }
  int stars = Context::userModel().getLevelStars(levelNo);
  addButton(parts, stars ? "viewComplete" : "viewCurrent",
            stars ? "level/levelq1complete" : "level/levelq1current");
  if (stars) addStars(parts, stars);
}

void MapLevelQ::addStars(const Parts& parts, int count) {
  for (int i = 1; i <= 3; ++i)
    parts.picture("estar" + std::to_string(i), "level/emptyLevelStar")->touchable = false;
  for (int i = 1; i <= count; ++i)
    parts.picture("star" + std::to_string(i), "level/fullLevelStar")->touchable = false;
}

void MapLevelQ::addButton(const Parts& parts, const std::string& view, const std::string& texture) {
  auto level = parts.button(view, texture, {*this, [this] { onPress(); }});
  level->name = "level" + std::to_string(levelNo);
  core::TextStyle style = core::LayoutManager::askStyle("MapLevelQ1." + view + ".label");
  style.font = "Merge Pro Bold4";
  style.color = 0xffffff;
  level->labelStyle(Button::UP_STATE, style);
  level->label(std::to_string(localLevelNum));
  level->rawTouch = {
      *this, [this](const TouchEvent& event, Button& button) {
        _toolTip.onTouch(event, button, {levelNo, localLevelNum}, parent()->toStage({x + 20, y - 20}));
      }};
}

void MapLevelQ::onPress() {
  openLevel({levelNo, localLevelNum});
  _toolTip.close();
}

}  // namespace game
