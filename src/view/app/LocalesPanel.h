#pragma once

#include <string>
#include <vector>

#include "core/ui/Panel.h"
#include "core/ui/RadioGroup.h"

namespace game {

// The choice of the game's language. On a phone it is a new player's first step into the game: then,
// with `fromStartScreen`, the first level follows, whether he chooses or not.
class LocalesPanel : public core::Panel {
 public:
  // In the order in which they are offered.
  inline static const std::vector<std::string> SUPPORTED_LOCALES = {"en", "es", "de", "fr", "nl", "it",
                                                                    "pt", "tr", "el", "sv", "nb"};

  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  void addLocales();
  void onSelect();

  std::shared_ptr<core::RadioGroup> _choice;
  std::shared_ptr<core::Button> _closeButton;
};

}  // namespace game
