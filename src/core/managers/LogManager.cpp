#include "core/managers/LogManager.h"

#include "core/service/ScriptCaller.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"

using namespace platform;

namespace core {

void LogManager::log(std::string event, Value data, bool instantSend) {
  _queue.push(Value::map({{"event", std::move(event)}, {"data", std::move(data)}}));
  if (instantSend)
    sendQueue();
  else if (!_timer)
    _timer = machine().clock.after(LOG_DELAY / 1000.0, {*this, [this] { sendQueue(); }});
}

void LogManager::sendQueue() {
  if (!_queue.size()) return;
  ScriptCaller::call(LOG_ENDPOINT, {}, {}, Value::map({{"logs", writeJson(_queue)}}));
  destroy();
}

void LogManager::destroy() {
  _queue.clear();
  machine().clock.cancel(_timer);
}

}  // namespace core
