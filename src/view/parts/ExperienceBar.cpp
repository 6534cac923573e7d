#include "view/parts/ExperienceBar.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

// The points at which the rank ends; NaN for the last one.
double endOf(int rank) { return UserModel::EXPERIENCE_LEVELS[rank][0].number(); }

}  // namespace

void ExperienceBar::made() {
  Container::made();
  core::AssetsManager& assets = Context::assetsManager();
  add(make<Image>(assets.getTexture("bars/experienceBar")));
  _xpProgress = add(make<core::LinearProgress>(
      assets.getTexture("bars/experienceProgress"), assets.getTexture("bars/experienceMeter"),
      LayoutManager::askPoint("ExperienceBar.xpProgress.meterPos").value_or(Point())));
  LayoutManager::apply(*_xpProgress, "ExperienceBar.xpProgress");
  if (!Context::isMobile())
    Context::popUpManager().assignToolTip({*this, [] { return toNextRank(); }}, *_xpProgress);
  Parts parts(*this, "ExperienceBar");
  parts.picture("xpStar", "bars/experienceLevel");
  _txtLevel = parts.text("txtLevel", "");
  _txtPoints = parts.text("txtPoints", "");
  update();
  Context::dispatcher()->on<&ExperienceBar::update>(UserEvent::USER_DATA_CHANGE, *this);
}

void ExperienceBar::update() {
  const UserModel& user = Context::userModel();
  _txtLevel->text(std::to_string(user.xpLevel()));
  _txtPoints->text(std::to_string(user.points()));
  double begin = endOf(user.xpLevel() - 1), end = endOf(user.xpLevel());
  _xpProgress->value(end > begin ? std::clamp((user.points() - begin) / (end - begin), 0.0, 1.0) : 1);
}

std::string ExperienceBar::toNextRank() {
  const UserModel& user = Context::userModel();
  double missing = endOf(user.xpLevel()) - user.points();
  return Context::langManager().getLang("tooltip_xpPoints", int(missing > 0 ? missing : 0));
}

}  // namespace game
