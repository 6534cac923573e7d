#include "util/Offline.h"

#include "controller/Context.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"

namespace game {

void tellOffline() {
  Context::dispatcher()->send(OpenAlertEvent::SERVER_ERROR_ALERT,
                              {.initObj = with(ServerError{"alert_serverError_offline"})});
}

}  // namespace game
