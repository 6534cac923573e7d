#pragma once

#include "core/ui/Button.h"
#include "model/vos/QuestVO.h"

namespace game {

// The gate of a quest on the world map, with a sign that tells how far the player has come there.
class QuestLevel : public platform::Container {
 public:
  explicit QuestLevel(std::shared_ptr<QuestVO> quest) : questVO(std::move(quest)) {}
  const std::shared_ptr<QuestVO> questVO;

  void updateProgress();

 protected:
  void made() override;

 private:
  void addSign(core::Button& gate);
  void enter();

  std::shared_ptr<platform::TextField> _progress;
  std::shared_ptr<platform::Image> _checkmark;  // when all its levels are won
};

}  // namespace game
