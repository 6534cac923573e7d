#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// A word of praise that pops up and goes. Its picture and its sound are called by the same name; it does
// without the one that is missing.
class EncouragingMessage : public platform::Container {
 public:
  explicit EncouragingMessage(std::string name) : _name(std::move(name)) {}

 protected:
  void made() override;

 private:
  std::string _name;
};

}  // namespace game
