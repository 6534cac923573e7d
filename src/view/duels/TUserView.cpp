#include "view/duels/TUserView.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/AlignUtil.h"
#include "model/vos/FriendVO.h"
#include "util/Spin.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TUserView::made() {
  Container::made();
  Parts parts(*this, "TournamentStartPanel");
  _picture = parts.picture("seat" + _seat, "anonymous");
  _name = parts.text("name" + _seat, "");
  _indicator = add(make<Image>(Context::assetsManager().getTexture("panels/indicator")));
  core::AlignUtil::fit(*_picture, *_indicator);
  spin(*_indicator, 1);
  for (const auto& child : children()) child->visible(false);
}

void TUserView::showAvatar(const std::shared_ptr<FriendVO>& vo) {
  if (!vo) return;
  Context::assetsManager().loadPhoto(core::AssetsManager::getFBPhotoPathFromVO(*vo), _picture);
  _name->text(vo->username);
  _picture->visible(true);
  _name->visible(true);
  isWaiting(false);
}

}  // namespace game
