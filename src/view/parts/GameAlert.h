#pragma once

#include <string>

#include "core/ui/Alert.h"
#include "view/parts/Parts.h"

namespace game {

// The base of the alerts that want an answer. Places and styles come from the layout entry of its name.
class GameAlert : public core::Alert {
 protected:
  static constexpr const char* SAD = "panels/sadPuffs";
  static constexpr const char* SHOCKED = "panels/shockedPuff";

  explicit GameAlert(const std::string& layout) : parts(*this, layout) {}

  // Wooden frame, headline, text and a picture, if any. Gives the text.
  std::shared_ptr<platform::TextField> addFrame(const std::string& title, const std::string& message,
                                                const char* picture = SAD);
  // The same with texts that are called by what their keys begin with.
  void say(const std::string& texts, const char* picture = SAD);
  void addOk(const char* label = "button_ok");  // a button that only closes it

  const Parts parts;
};

}  // namespace game
