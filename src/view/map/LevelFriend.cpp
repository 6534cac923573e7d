#include "view/map/LevelFriend.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/StringUtil.h"
#include "model/FriendsModel.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void LevelFriend::made() {
  Container::made();
  core::AssetsManager& assets = Context::assetsManager();
  auto frame = add(make<Image>(assets.getTexture("levelFriend")));
  _picture = add(make<Image>(assets.getTexture("anonymous")));
  AlignUtil::fit(LayoutManager::askRectangle("LevelFriend.picture").value_or(Rect()), *_picture, true,
                 LayoutManager::ask("LevelFriend.picture.fit").number(1));
  _txtScore = Parts(*this, "LevelFriend").text("txtScore", "");
  AlignUtil::centerBottom(*frame, *_txtScore,
                          LayoutManager::askPoint("LevelFriend.txtScore.offset").value_or(Point()));
}

int LevelFriend::update(const FriendVO* person, int levelNo) {
  visible(person != nullptr);
  if (!person) return 0;
  int score = Context::friendsModel().getBestScore(person->userId, levelNo);
  _txtScore->text(core::StringUtil::compressNumber(score));
  if (Context::isFBConnected()) Context::assetsManager().loadPhoto(person->photoPath, _picture);
  return score;
}

}  // namespace game
