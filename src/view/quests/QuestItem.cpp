#include "view/quests/QuestItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "events/MapEvent.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void QuestItem::made() {
  Container::made();
  name = _quest->id;
  auto [completed, total] = Context::userModel().getQuestProgress(*_quest);
  Parts parts(*this, "QuestItem");
  parts.picture("back", "panels/questItemBg");
  core::Button::Call play{*this, [this] { open(); }};
  auto photo = add(core::Button::createButton(
      Context::assetsManager().getTexture("qpreview/preview_" + _quest->id), play));
  photo->name = "photo";
  core::AlignUtil::fit(core::LayoutManager::askRectangle("QuestItem.photo").value_or(Rect()), *photo, false);
  bool isDone = completed == total;
  parts.text(isDone ? "txtDone" : "txtName", Context::langManager().getLang(_quest->id + "_title"));
  if (isDone) {
    parts.picture("check", "panels/questItemCompleted")->touchable = false;
    return;
  }
  parts.text("txtProgress", std::to_string(completed) + "/" + std::to_string(total));
  parts.button("btnPlay", "panels/questPlayButton", play);
}

void QuestItem::open() const {
  Context::dispatcher()->send(MapEvent::OPEN_QUEST, {.initObj = Value::map({{"quest", _quest}})});
}

}  // namespace game
