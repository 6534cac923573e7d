#include "core/managers/LogManager.h"

#include "core/service/ScriptCaller.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"

using namespace platform;

namespace core {

void LogManager::made() {
  Owner::made();
  _timer =
      std::make_unique<Timer>(machine().clock, LOG_DELAY / 1000.0, 0, Call<>{*this, [this] { sendQueue(); }});
}

void LogManager::log(std::string event, Value data, bool instantSend) {
  _queue.push(Value::map({{"event", std::move(event)}, {"data", std::move(data)}}));
  if (instantSend)
    sendQueue();
  else
    _timer->start();
}

void LogManager::sendQueue() {
  if (!_queue.size()) return;
  ScriptCaller::call(LOG_ENDPOINT, {}, {}, Value::map({{"logs", writeJson(_queue)}}));
  destroy();
}

void LogManager::destroy() {
  _queue.clear();
  _timer->stop();
}

}  // namespace core
