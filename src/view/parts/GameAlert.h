#pragma once

#include <string>

#include "core/ui/Alert.h"
#include "view/parts/Parts.h"

namespace game {

// The base of the alerts. `layout` names their places and styles.
class GameAlert : public core::Alert {
 protected:
  static constexpr const char* SAD = "panels/sadPuffs";
  static constexpr const char* SHOCKED = "panels/shockedPuff";

  explicit GameAlert(const std::string& layout) : parts(*this, layout) {}

  // Adds a wooden frame, a headline, the message and a picture, if any. Gives the message's field.
  std::shared_ptr<platform::TextField> addFrame(const std::string& title, const std::string& message,
                                                const char* picture = SAD);
  // The same with the texts whose keys are `texts` with "_title" and "_body".
  void say(const std::string& texts, const char* picture = SAD);
  void addOk(const char* label = "button_ok");  // a button that closes the alert

  const Parts parts;
};

}  // namespace game
