#include "view/boosters/AnimalSign.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "platform/display/Image.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void AnimalSign::made() {
  Container::made();
  if (_color == 4) return;
  std::string number = std::to_string(_color);
  add(make<Image>(Context::assetsManager().getTexture("asignpanel")));
  Parts(*this, "AnimalSign").picture("sign" + number, "asign" + number);
}

}  // namespace game
