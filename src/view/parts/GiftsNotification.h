#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// A bubble with a number, on a button behind which something waits. It hides at 0.
class CountBubble : public platform::Container {
 public:
  void value(int count);

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::TextField> _txtCount;
};

// Gifts that the player hasn't accepted yet.
class GiftsNotification : public CountBubble {
 protected:
  void made() override;

 private:
  void count();
};

// The welcome offer: 1 while there is one.
class DealsNotification : public CountBubble {
 protected:
  void made() override;

 private:
  void count();
};

}  // namespace game
