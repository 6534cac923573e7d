#include "view/quests/QuestLevel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/MathUtil.h"
#include "events/TutorialEvent.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {

void QuestLevel::made() {
  Container::made();
  name = "quest" + std::to_string(questVO->number);
  std::string number = std::to_string(questVO->number);
  Parts parts(*this, "QuestLevel");
  addSign(
      *parts.button("levelView" + number, "level/qlevelPlaceholder" + number, {*this, [this] { enter(); }}));
  _checkmark = parts.picture("checkmark", "level/qcheckmark");
  _checkmark->touchable = false;
  updateProgress();
}

// The sign is part of the gate: it can be pressed, too.
void QuestLevel::addSign(Button& gate) {
  auto sign = gate.container().add(make<Container>());
  LayoutManager::position(*sign, "QuestLevel.sign", {-gate.x, -gate.y});
  Parts parts(*sign, "QuestSign");
  parts.picture("back", "level/qsignback");
  parts.text("title", Context::langManager().getLang(questVO->id + "_title"))->rotation =
      MathUtil::degreesToRadians(10);
  _progress = parts.text("progress", "");
  _progress->rotation = MathUtil::degreesToRadians(5);
}

void QuestLevel::updateProgress() {
  auto [completed, total] = Context::userModel().getQuestProgress(*questVO);
  _progress->text(std::to_string(completed) + "/" + std::to_string(total));
  _checkmark->visible(completed == total);
}

void QuestLevel::enter() {
  GameApp& root = Context::root();
  root.send(TutorialEvent::CLOSE_TUTORIAL);
  root.send(ScreenEvent::CHANGE_SCREEN,
            {.screenName = GameApp::QMAP_SCREEN, .initObj = Value::map({{"quest", questVO}})});
}

}  // namespace game
