#pragma once

#include <string>

#include "core/ui/Alert.h"

namespace game {

// The base of the alerts that want an answer. Places and styles come from the layout entry of its name.
class GameAlert : public core::Alert {
 protected:
  using Button = core::Button;
  explicit GameAlert(std::string layout) : _layout(std::move(layout)) {}

  // Wooden frame, texts and sad puffs; `texts` is what the keys of title and body begin with.
  void addFrame(const std::string& texts, bool sad = true);
  std::shared_ptr<Button> addButton(const std::string& place, const char* texture, const char* label,
                                    Button::Call action);
  // One with the price of a booster on it.
  std::shared_ptr<Button> addPaidButton(const std::string& place, const char* label, std::string_view helper,
                                        Button::Call action);

 private:
  std::string _layout;
};

}  // namespace game
