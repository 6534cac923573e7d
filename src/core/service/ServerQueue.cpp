#include "core/service/ServerQueue.h"

#include <algorithm>
#include <set>

#include "core/events/ServiceErrorEvent.h"
#include "core/service/ServerCall.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"

using namespace platform;

namespace core {

void ServerQueue::made() {
  Owner::made();
  _run = std::to_string(machine().clock.sinceEpoch());
  // The server forgets a device's earlier runs. A page names none: another tab may still be at work.
  if (!_hasTabs) _run = md5(_storage.deviceId()).substr(0, 8) + "-" + _run;
}

void ServerQueue::onDispose() {
  machine().clock.cancel(_retry);
  if (_service) _service->dispose();
}

// The player's stored list is the queue itself. What was queued before anybody was known belongs to the first
// who is.
Value ServerQueue::calls() {
  Value user = _storage.userData();
  if (!user["callsQueue"].isList()) user.set("callsQueue", Value::list());
  Value calls = user["callsQueue"];
  Value nobodys = _storage.data()["users"][StorageManager::UNIDENTIFIED_ACCOUNT]["callsQueue"];
  if (nobodys.isList() && !nobodys.same(calls)) {
    for (const Value& call : nobodys.items()) calls.push(call);
    nobodys.clear();
  }
  return calls;
}

// Between a login and the server's welcome, remote calls still carry the name of the user before.
bool ServerQueue::speaksForUser() {
  std::string user = _storage.activeUser();
  return user == StorageManager::UNIDENTIFIED_ACCOUNT || user == RemoteService::USERNAME;
}

void ServerQueue::enqueueCall(std::string service, std::string method, std::vector<Value> params) {
  ServerCall call{std::move(service), std::move(method), Value::list(std::move(params))};
  call.id = _run + "-" + std::to_string(++_count);
  calls().push(Fields::write(call));
  _storage.flushData();
  executeCalls();
}

void ServerQueue::executeCalls(const Callback& callback) {
  if (_together || _isSending || _retry || !hasCallsInQueue() || _isDisabled() || !speaksForUser())
    return callback({});
  send(callback);
}

void ServerQueue::loadCallsFromDisk(const Callback& callback) {
  if (_isSending) return _loads.push_back(callback);
  machine().clock.cancel(_retry);
  executeCalls(callback);
}

void ServerQueue::send(const Callback& callback) {
  _isSending = true;
  _batch = Value::list();
  Value calls = this->calls(), wire = Value::list();
  for (Value& call : calls.items()) {
    if (_batch.size() == MOST_TOGETHER) break;
    if (!call.isMap()) continue;  // a damaged save has others
    call.set("pendingAnswer", true);
    _batch.push(call);
    if (_storage.serverChecksCalls()) {
      wire.push(call);
    } else if (call["method"] != "purchaseProduct") {  // others may refuse this one, and ids
      Value plain = Value::map();
      for (const auto& [key, value] : call.entries())
        if (key != "id") plain.set(key, value);
      wire.push(plain);
    }
  }
  if (!_service) _service = make<RemoteService>("CallsService");
  auto token = _service->call("processCalls", wire);
  AsyncToken::watch(token, {*this, [this, batch = _batch] { onReply(batch); }},
                    {*this, [this, batch = _batch] { onFault(batch); }});
  AsyncToken::watch(token, callback, callback);  // what came meanwhile is on its way by then
}

void ServerQueue::onReply(const Value& batch) {
  forget(batch);
  _storage.flushData();
  if (!batch.same(_batch)) return;  // a late answer, while others are under way
  machine().clock.cancel(_retry);
  _isSending = false;
  _retryCnt = 0;
  loadAll();
  executeCalls();
}

void ServerQueue::onFault(const Value& batch) {
  if (!batch.same(_batch)) return;
  machine().clock.cancel(_retry);
  _isSending = false;
  ++_retryCnt;
  if (MAX_RETRY_NO != 0) {
    size_t delay = std::min(size_t(_retryCnt), std::size(RETRY_DELAYS) - 1);
    _retry = machine().clock.after(RETRY_DELAYS[delay], {*this, [this] { retry(); }});
  }
  if (_retryCnt == MAX_RETRY_NO + 1 && SHOW_CALL_FAILED_ERROR && RemoteService::GLOBAL_ERROR_DISPATCHER)
    RemoteService::GLOBAL_ERROR_DISPATCHER->send(ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE);
  loadAll();
}

void ServerQueue::retry() {
  _retry = 0;
  if (!hasCallsInQueue() || !speaksForUser()) return;
  log(Level::debug, "remote", "retryCalls");
  send({});
}

void ServerQueue::loadAll() {
  for (const Callback& load : std::exchange(_loads, {})) loadCallsFromDisk(load);
}

// Drops these calls, and no others, in whichever account's queue they are by now.
void ServerQueue::forget(const Value& batch) {
  std::set<const void*> dropped;
  for (const Value& call : batch.items()) dropped.insert(call.identity());
  Value users = _storage.data()["users"];
  for (auto& [id, user] : users.entries()) {
    std::vector<Value> left;
    for (const Value& call : user["callsQueue"].items())
      if (call.isMap() && !dropped.contains(call.identity())) left.push_back(call);
    if (left.size() < user["callsQueue"].size()) user.set("callsQueue", Value::list(std::move(left)));
  }
}

}  // namespace core
