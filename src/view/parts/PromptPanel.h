#pragma once

#include <string>

#include "core/ui/Panel.h"
#include "view/parts/Parts.h"

namespace game {

// The base of the panels that come between a level and the next one. Lessons that waited for the map begin
// when one closes.
class PromptPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  explicit PromptPanel(const std::string& layout) : parts(*this, layout) {}

  void addFrame(const std::string& title);  // with a close button
  // Does something, unless this is closing already, and closes it.
  void addMainButton(const std::string& place, std::string_view label, platform::Call<> press = {});

  const Parts parts;

 private:
  std::shared_ptr<core::Button> _closeButton;
};

}  // namespace game
