#pragma once

#include <string>
#include <vector>

#include "core/ui/Panel.h"
#include "core/ui/RadioGroup.h"

namespace game {

// The choice of the game's language. Opened with `fromStartScreen` for a new player on a phone, the first
// level follows when it closes.
class LocalesPanel : public core::Panel {
 public:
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
};

}  // namespace game
