#pragma once

#include <string>

#include "core/ui/Panel.h"
#include "view/parts/Parts.h"

namespace game {

// The base of the panels that open by themselves on the map, after a level. When one closes, the map's lesson
// may begin.
class PromptPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  explicit PromptPanel(const std::string& layout) : parts(*this, layout) {}

  void addFrame(const std::string& title);  // with a close button
  // A button that does something and closes the panel.
  void addMainButton(const std::string& place, std::string_view label, platform::Call<> press = {});

  const Parts parts;
};

}  // namespace game
