#include "core/service/ServerQueue.h"

#include <algorithm>

#include "core/events/ServiceErrorEvent.h"
#include "core/service/ServerCall.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {

void ServerQueue::onDispose() {
  machine().clock.cancel(_retry);
  if (_service) _service->dispose();
}

// The active account's queue. Calls from before the first account was known go over to that account.
Value ServerQueue::calls() {
  Value user = _storage.userData();
  if (!user["callsQueue"].isList()) user.set("callsQueue", Value::list());
  Value calls = user["callsQueue"];
  Value earlier = _storage.data()["users"][StorageManager::UNIDENTIFIED_ACCOUNT]["callsQueue"];
  if (earlier.isList() && !earlier.same(calls)) {
    for (const Value& call : earlier.items()) calls.push(call);
    earlier.clear();
  }
  return calls;
}

void ServerQueue::enqueueCall(std::string service, std::string method, std::vector<Value> params) {
  ServerCall call{std::move(service), std::move(method), Value::list(std::move(params))};
  call.id = _run + "-" + std::to_string(++_count);
  call.made = machine().clock.sinceEpoch();
  calls().push(Fields::write(call));
  _storage.flushData();
  executeCalls();
}

void ServerQueue::executeCalls(const Callback& callback) {
  // From a login until the server's first answer, remote calls still go out in the last account's name.
  bool isSignedIn = _storage.activeUser() == RemoteService::USERNAME;
  bool isBusy = _together || _isSending || _retry;
  if (isBusy || !isSignedIn || _isDisabled() || !hasCallsInQueue()) return callback({});
  send(callback);
}

void ServerQueue::loadCallsFromDisk(const Callback& callback) {
  if (_isSending) return _waiting.push_back(callback);
  machine().clock.cancel(_retry);
  executeCalls(callback);
}

// The batch is the front of the queue, and stays there until the answer comes. New calls join behind it.
void ServerQueue::send(const Callback& callback) {
  Value calls = this->calls(), batch = Value::list();
  double now = double(machine().clock.sinceEpoch());
  for (Value& call : calls.items().first(std::min(calls.size(), MOST_TOGETHER))) {
    if (!call.isMap()) call = Value::map();  // what is stored may be damaged
    call.set("pendingAnswer", true);
    // Seconds. The player may have had no network for days. Earlier versions didn't note when he did it.
    call.set("waited", (now - call["made"].number(now)) / 1000);
    batch.push(call);
  }
  _isSending = true;
  if (!_service) _service = make<RemoteService>("CallsService");
  auto token = _service->call("processCalls", batch);
  AsyncToken::watch(token, {*this, [this, calls, count = batch.size()] { onReply(calls, count); }},
                    {*this, [this] { onFault(); }});
  AsyncToken::watch(token, callback, callback);  // runs after `onReply`, which sends later calls
}

// `calls` is the queue that the batch came from: another account may be active by now.
void ServerQueue::onReply(Value calls, size_t count) {
  while (count--) calls.erase(0);
  _storage.flushData();
  _failures = 0;
  endBatch();
  executeCalls();
}

void ServerQueue::onFault() {
  ++_failures;
  if (_failures == MAX_RETRY_NO + 1 && SHOW_CALL_FAILED_ERROR && RemoteService::GLOBAL_ERROR_DISPATCHER)
    RemoteService::GLOBAL_ERROR_DISPATCHER->send(ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE);
  endBatch();
  if (MAX_RETRY_NO == 0 || _isSending) return;  // `loadCallsFromDisk` has waited, and sends already
  double delay = RETRY_DELAYS[std::min(size_t(_failures), std::size(RETRY_DELAYS) - 1)];
  _retry = machine().clock.after(delay, {*this, [this] {
                                           _retry = 0;
                                           log(Level::debug, "remote", "retryCalls");
                                           executeCalls();
                                         }});
}

void ServerQueue::endBatch() {
  _isSending = false;
  for (const Callback& callback : std::exchange(_waiting, {})) loadCallsFromDisk(callback);
}

}  // namespace core
