#pragma once

#include <string>

#include "view/parts/ChoiceItem.h"

namespace game {

// A language to choose: its flag, and its name in that language.
class LocaleItem : public ChoiceItem {
 public:
  LocaleItem(std::string locale, std::string name) : _locale(std::move(locale)), _name(std::move(name)) {}

 protected:
  void made() override;

 private:
  std::string _locale, _name;
};

}  // namespace game
