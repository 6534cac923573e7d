#include "view/level/StarMeterToolTip.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/ToolTip.h"
#include "core/utils/AlignUtil.h"
#include "platform/base/Utf8.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void StarMeterToolTip::made() {
  Container::made();
  touchable = false;
  std::string layout = _username.empty() ? "StarMeterToolTip" : "StarMeterFriendToolTip";
  const core::Scale9Texture& skin = core::ToolTip::DEFAULT_SCALE9_TEXTURE;
  auto support = add(make<NineSlice>(skin.region, skin.grid));
  LayoutManager::apply(*support, layout + ".support");
  Parts parts(*this, layout);
  if (!_username.empty()) parts.text("txtUsername", _username);
  _txtTitle = parts.text("txtTitle", "");
  _txtBody = parts.text("txtBody", "");
}

void StarMeterToolTip::update(int scores, Point pos) {
  core::LangManager& lang = Context::langManager();
  _txtTitle->text(upperCase(lang.getLang("score_label"), lang.locale()));
  _txtBody->text(std::to_string(scores));
  x = pos.x, y = pos.y;
  core::AlignUtil::keepOnScreen(*this);
}

}  // namespace game
