#include "view/friends/PassedFriendPanel.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/Openings.h"
#include "platform/Machine.h"
#include "platform/time/Sequence.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void PassedFriendPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  auto passed = argsOf<PassedFriend>(initObj);
  addFrame(lang.getLang("panel_info_passFriend_title"));
  parts.text("txtBody", lang.getLang("panel_info_passFriend_body", passed.friendName, passed.level));
  parts.picture("decor1", "panels/passedFriendPuff1");
  parts.picture("decor2", "panels/passedFriendPuff2");
  parts.picture("friendFrame", "panels/photoFrame");
  parts.picture("myFrame", "panels/photoFrame");
  parts.picture("arrow", "panels/exchangeArrow");
  auto theirs = parts.picture("friendPicture", "anonymous"), mine = parts.picture("myPicture", "anonymous");
  Parts::photo(theirs, passed.opponentPicturePath);
  Parts::photo(mine, passed.myPicturePath);
  exchange(*theirs, "PassedFriendPanel.friendMiddle", *mine);
  exchange(*mine, "PassedFriendPanel.myMiddle", *theirs);
  addMainButton("continueButton", "button_continue");
  PromptPanel::createChildren();
}

// Moves the portrait to the other one's place, by way of the layout's middle point and at its scale.
void PassedFriendPanel::exchange(Image& portrait, const char* middle, const Image& other) {
  const Value by = LayoutManager::ask(middle);
  auto way = std::make_shared<Sequence>(machine().tweens, portrait, SequenceOptions{.delay = 1});
  auto move = [&](Point place, double scaleX, double scaleY) {
    way->then(portrait, 0.8,
              {{&portrait.x, place.x},
               {&portrait.y, place.y},
               {&portrait.scaleX, scaleX},
               {&portrait.scaleY, scaleY}},
              ease::linear);
  };
  move({by["x"].number(0), by["y"].number(0)}, by["scaleX"].number(1), by["scaleY"].number(1));
  move({other.x, other.y}, 1, 1);
  way->play();
}

}  // namespace game
