#pragma once

#include "platform/display/Container.h"

namespace game {

// Lies over the whole game view; effects draw here.
class FxLayer : public platform::Container {
 public:
  inline static std::shared_ptr<FxLayer> inst;  // made by `get` when there is none
  static FxLayer& get();

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
