#pragma once

#include "core/ui/Alert.h"

namespace game {

// Something on the way to the server went wrong, as ServerError says.
class ServerErrorAlert : public core::Alert {
 protected:
  void createChildren() override;

 private:
  void addButton();
  void onOk();

  bool _isFatal = false;
};

}  // namespace game
