#include "view/app/LocaleItem.h"

#include "view/parts/Parts.h"

namespace game {

void LocaleItem::made() {
  ChoiceItem::made();
  Parts parts(*this, "LocaleItem");
  parts.frame("support", "panels/contentFrame");
  parts.picture("flag", "flags/" + _locale);
  parts.text("txtName", _name);
  addSelector("LocaleItem.check", "panels/uncheckedBoxBlank", "panels/checkedBox");
}

}  // namespace game
