#include "view/friends/SharePanel.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/Openings.h"

using namespace platform;

namespace game {

void SharePanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  auto success = argsOf<Success>(initObj);
  std::string frame =
      success.shareType == Success::BOOSTER_UNLOCKED ? "share/boosterBack" : "share/friendFrame";
  if (success.shareType == Success::QUEST_COMPLETED) {
    success.subtitleParam = lang.getLang(success.questId + "_title");
    success.footerParam = lang.getLang(success.questId + "_animalname");
    frame = "shareq/share_q" + std::to_string(success.level);
  }
  addFrame(lang.getLang(success.title));
  parts.picture("decor1", "panels/passedFriendPuff1");
  parts.picture("decor2", "panels/passedFriendPuff2");
  parts.picture("picture", frame);
  if (!success.picture.empty()) {
    auto picture = add(make<Image>(Context::assetsManager().getTexture(success.picture)));
    core::AlignUtil::fit(core::LayoutManager::askRectangle("SharePanel.pictureArea").value_or(Rect()),
                         *picture);
  }
  parts.text("txtBody", lang.getLang(success.subtitle, success.subtitleParam));
  parts.text("txtFooter", lang.getLang(success.footer, success.footerParam));
  addMainButton("okButton", "button_continue");
  PromptPanel::createChildren();
}

}  // namespace game
