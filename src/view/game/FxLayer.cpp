#include "view/game/FxLayer.h"

using namespace platform;

namespace game {

FxLayer& FxLayer::get() {
  if (!inst) make<FxLayer>();
  return *inst;
}

void FxLayer::made() {
  Container::made();
  touchable = false;
  inst = std::static_pointer_cast<FxLayer>(shared_from_this());
}

void FxLayer::onDispose() {
  if (inst.get() == this) inst = nullptr;
  Container::onDispose();
}

}  // namespace game
