#pragma once

#include <map>

#include "core/ui/TouchSheet.h"
#include "model/vos/QuestVO.h"

namespace game {

class MapLevelQ;
class TrappedAnimalView;
struct MapEvent;
struct OpenPanelEvent;

// A quest's own map: its ground, its levels, and the animal that waits to be freed.
class QuestMap : public platform::Container {
 public:
  explicit QuestMap(std::shared_ptr<QuestVO> quest) : _quest(std::move(quest)) {}

  // Shows what the player has won. The animal stays hidden while a level's result is still to be told.
  void update(bool awaitsResult);
  platform::Call<platform::Point> onFreed;  // the animal's place, a moment before it leaves
  platform::Point centre;                   // of the view: the level to play, at last the animal that leaves
  void addPoints(platform::Hull& hull, const platform::Matrix& toSpace) const override;  // of the ground

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onLevelChosen(const OpenPanelEvent& event);
  void onResult(const MapEvent& event);

  std::shared_ptr<QuestVO> _quest;
  std::shared_ptr<Container> _ground;
  std::map<int, std::shared_ptr<MapLevelQ>> _mapLevels;  // by their global numbers
  std::shared_ptr<TrappedAnimalView> _trappedAnimal;
};

}  // namespace game
