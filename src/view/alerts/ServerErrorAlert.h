#pragma once

#include "core/ui/Alert.h"

namespace game {

// Something on the way to the server went wrong. `initObj` has the text's key as `error`, at times with
// `errorParams` and a `callback`, and a `type`: after a "fatalError" the game can't go on.
class ServerErrorAlert : public core::Alert {
 protected:
  void createChildren() override;

 private:
  bool isFatal() const { return initObj["type"].text() == "fatalError"; }
  void addButton();
  void onOk();
};

}  // namespace game
