#pragma once

#include "core/ui/Panel.h"

namespace game {

struct MapEvent;

// The quests that the player has reached, and the way to their maps.
class QuestsPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  void onOpenQuest(const MapEvent& event);
  void onOpened();
};

}  // namespace game
