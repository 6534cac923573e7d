#pragma once

#include "model/vos/QuestVO.h"
#include "platform/display/Container.h"

namespace game {

// A quest in the list: its picture and how much of it is done. Opens the quest by MapEvent::OPEN_QUEST.
class QuestItem : public platform::Container {
 public:
  explicit QuestItem(std::shared_ptr<QuestVO> quest) : _quest(std::move(quest)) {}

 protected:
  void made() override;

 private:
  void open() const;
  std::shared_ptr<QuestVO> _quest;
};

}  // namespace game
