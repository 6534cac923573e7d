#include "view/bars/AnimalSign.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "platform/display/Image.h"

using namespace platform;

namespace game {

void AnimalSign::made() {
  Container::made();
  if (_color == 4) return;
  std::string number = std::to_string(_color);
  add(make<Image>(Context::assetsManager().getTexture("asignpanel")));
  auto sign = add(make<Image>(Context::assetsManager().getTexture("asign" + number)));
  core::LayoutManager::apply(*sign, "AnimalSign.sign" + number);
}

}  // namespace game
