#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// A word of praise that pops up and goes. Its picture and its sound are called by the same name; it does
// without the one that is missing. Or a text, without a sound.
class EncouragingMessage : public platform::Container {
 public:
  explicit EncouragingMessage(std::string name, std::string text = {})
      : _name(std::move(name)), _text(std::move(text)) {}

 protected:
  void made() override;

 private:
  std::string _name, _text;
};

}  // namespace game
