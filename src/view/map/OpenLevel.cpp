#include "view/map/OpenLevel.h"

#include "controller/Context.h"
#include "events/OpenAlertEvent.h"
#include "events/TutorialEvent.h"
#include "model/LivesModel.h"

namespace game {

void openLevel(const LevelStart& level, const OpenPanelEvent::Type& panel) {
  platform::Dispatcher& root = *Context::dispatcher();
  if (Context::livesModel().fullLives() > 0)
    root.send(panel, {.initObj = with(level), .centerOnScreen = !Context::isMobile()});
  else if (panel.name == OpenPanelEvent::LEVEL_START_PANEL_EGL.name)
    root.send(OpenAlertEvent::NO_LIVES_ALERT, {.initObj = with(EndlessLevel{level.levelNum})});
  else
    root.send(OpenAlertEvent::NO_LIVES_ALERT);
  root.send(TutorialEvent::CLOSE_TUTORIAL);
}

}  // namespace game
