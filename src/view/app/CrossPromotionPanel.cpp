#include "view/app/CrossPromotionPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "model/PromotionModel.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::DisplayUtil;

namespace game {
namespace {

const char* pictureSize() {
  int width = core::AlignUtil::STAGE_WIDTH;
  return width >= 1200 ? "picBig" : width >= 600 ? "picMed" : "picSmall";
}

}  // namespace

void CrossPromotionPanel::createChildren() {
  Parts parts(*this, "CrossPromotionPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"),
                 Context::langManager().getLang("panel_crosspromo_title2"));
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  parts.frame("pictureFrame", "panels/promoBack");
  _picture = parts.picture("picture", "panels/promoPlaceholder");
  _playButton = parts.button("playButton", "panels/okButton", {*this, [this] { onPlay(); }}, "button_play");
  _playButton->isEnabled(false);
  const Value& list = PromotionModel::promotionsData();
  int count = int(list["gamesOrder"].size());
  if (count > 0) {
    showGame(list["gamesList"][list["gamesOrder"][_currentGameIndex % count].text()]);
    _currentGameIndex = (_currentGameIndex + 1) % count;
  }
  Panel::createChildren();
}

void CrossPromotionPanel::showGame(const Value& game) {
  _link = PromotionModel::storePage(game);
  _playButton->isEnabled(true);
  Parts::photo(_picture, game[pictureSize()].text());
  DisplayUtil::addTouchAction(*_picture, {.onPress = {*this, [this] { onPlay(); }}});
}

void CrossPromotionPanel::onPlay() {
  close();
  Context::callsMap().gotoURL(_link);
  core::ScriptCaller::call(CallsMap::CROSS_PROMO_STATS_ENDPOINT, {}, {},
                           Value::map({{"from", "mq"}, {"to", _link}}));
}

}  // namespace game
