#pragma once

#include "core/ui/Group.h"
#include "core/ui/Panel.h"
#include "core/ui/RadioGroup.h"
#include "view/parts/Parts.h"

namespace game {

class BoosterToolTip;
class MessageVO;

// Gifts to send to friends, and gifts that friends have sent.
class GiftsPanel : public core::Panel {
 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  void addTabs();
  void addGifts();
  void addToolTip();
  void addInbox();
  void showTab();
  void fillInbox();
  void showAsEmpty(bool isEmpty);

  const Parts _parts{*this, "GiftsPanel"};
  std::shared_ptr<core::RadioGroup> _tabs;
  std::shared_ptr<platform::Container> _toSend, _received;
  std::shared_ptr<core::Group> _gifts;
  std::shared_ptr<BoosterToolTip> _toolTip;  // of the gift under a finger
  std::shared_ptr<platform::ScrollArea> _list;
  std::shared_ptr<core::Group> _messages;
  std::vector<std::shared_ptr<MessageVO>> _shown;  // in the list
  std::shared_ptr<platform::TextField> _txtNoMessages;
  std::shared_ptr<core::Button> _askButton;
};

}  // namespace game
