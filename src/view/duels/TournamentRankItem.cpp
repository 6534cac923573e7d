#include "view/duels/TournamentRankItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/PopUpManager.h"
#include "util/ReadableName.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TournamentRankItem::made() {
  Container::made();
  core::AssetsManager& assets = Context::assetsManager();
  const TLUserVO& user = _row.user;
  Parts parts(*this, "TournamentRankItem");
  parts.frame("support", "panels/listItemBg");
  if (_row.isCurrentUser) parts.frame("active", "panels/listItemActive");
  assets.loadPhoto(core::AssetsManager::getFBPhotoPathFromVO(user), parts.picture("picture", "anonymous"));
  parts.text("txtPlace", std::to_string(_row.place));
  parts.text("txtName", readableName(user.userName));
  parts.picture("cup", "tourney/goldCup");
  parts.text("txtWins", std::to_string(user.wins));
  if (std::string flag = "countries/" + user.country; assets.hasTexture(flag)) parts.picture("flag", flag);
  if (!_showsCoins) return;
  auto coin = parts.picture("coin", "bars/coin");
  parts.text("txtCoins", std::to_string(user.coins));
  std::string tip =
      Context::langManager().getLang("panel_tleaderboard_earncoins", TournamentRanks::BEST_AMOUNT);
  Context::popUpManager().assignToolTip(tip, *coin);
}

}  // namespace game
