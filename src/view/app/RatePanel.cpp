#include "view/app/RatePanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "model/UserModel.h"

namespace game {

void RatePanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("panel_info_rate_title"));
  parts.text("txtBody", lang.getLang("panel_info_rate_body", Context::config()["RATE_PANEL_BONUS"].whole()));
  parts.picture("picture", "panels/infoPictures/rate");
  for (const char* star : {"star1", "star2", "star3", "star4", "star5"}) parts.picture(star, "rate/star");
  addMainButton("okButton", "button_rate", {*this, [] {
                                              Context::userModel().rateGame();
                                              Context::callsMap().rateGame();
                                            }});
  PromptPanel::createChildren();
}

}  // namespace game
