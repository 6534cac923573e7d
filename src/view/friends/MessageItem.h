#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/ui/Button.h"
#include "model/vos/MessageVO.h"

namespace game {

// A gift that a friend has sent. Its button accepts the gift, then sends one back, or says why it can't.
class MessageItem : public platform::Container {
 public:
  explicit MessageItem(std::shared_ptr<MessageVO> message) : _message(std::move(message)) {}

 protected:
  void made() override;

 private:
  void updateButton();
  void show(const std::string& label, const char* skin = nullptr, void (MessageItem::*press)() = nullptr);
  void accept();
  void sendBack();

  std::shared_ptr<MessageVO> _message;
  std::shared_ptr<core::Button> _button;
  std::string_view _tip;  // its text's key
};

}  // namespace game
