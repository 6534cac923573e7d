#pragma once

#include <string>

#include "platform/time/Clock.h"

namespace core {

// Posts events in batches: what is logged within one short delay goes out together. Answers are ignored.
class LogManager : public platform::Owner {
 public:
  inline static std::string LOG_ENDPOINT;
  static constexpr int LOG_DELAY = 10;  // milliseconds

  void log(std::string event, platform::Value data = nullptr, bool instantSend = false);
  void sendQueue();
  void destroy();  // drops what waits

 private:
  platform::Clock::Id _timer = 0;
  platform::Value _queue = platform::Value::list();
};

}  // namespace core
