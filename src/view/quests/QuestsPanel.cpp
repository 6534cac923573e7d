#include "view/quests/QuestsPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "core/events/PanelEvent.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/ui/Group.h"
#include "events/MapEvent.h"
#include "events/TutorialEvent.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"
#include "view/quests/QuestItem.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void QuestsPanel::createChildren() {
  Context::tutorialsModel().registerOrigin("questsPanel", *this);
  if (!Context::loadController().FBDataLoaded()) Context::loadController().loadFBData();
  Parts parts(*this, "QuestsPanel");
  auto support = parts.frame("support", "panels/panelBack2");
  parts.frame("frame", "panels/questsFrame");
  parts.headline(*support, Context::langManager().getLang("panel_quests_title"));
  const Value gaps = LayoutManager::ask("QuestsPanel.questsGroup");
  auto group = parts.list("list")->content().add(make<core::Group>(core::Group::TILE_LAYOUT));
  group->horizontalGap(gaps["horizontalGap"].number(0));
  group->verticalGap(gaps["verticalGap"].number(0));
  group->requestedColumns(gaps["requestedColumns"].whole(1));
  for (const auto& quest : Context::levelsModel().quests())
    if (quest->afterLevel <= Context::userModel().nextNewLevel()) group->add(make<QuestItem>(quest));
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Context::dispatcher()->on<&QuestsPanel::onOpenQuest>(MapEvent::OPEN_QUEST, *this);
  on<&QuestsPanel::onOpened>(core::PanelEvent::ON_OPEN_TRANSITION_COMPLETE, *this);
  Panel::createChildren();
}

void QuestsPanel::onDispose() {
  Context::tutorialsModel().unregisterOrigin("questsPanel");
  Panel::onDispose();
}

void QuestsPanel::onOpened() {
  if (Context::userModel().userNeverPlayedQuests())
    Context::dispatcher()->send(TutorialEvent::TRIGGER_TUTORIAL,
                                {.trigger = TutorialEvent::TUTORIAL_TRIGGER_QUESTS_PANEL, .triggerValue = 0});
}

void QuestsPanel::onOpenQuest(const MapEvent& event) {
  close();
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = GameApp::QMAP_SCREEN, .initObj = event.initObj});
}

void QuestsPanel::close(Call<> onClose) {
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  Panel::close(std::move(onClose));
  if (Context::userModel().userNeverPlayedQuests()) Context::popUpManager().closeAllPanels();
}

}  // namespace game
