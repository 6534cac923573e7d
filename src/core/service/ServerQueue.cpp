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
namespace {

constexpr const char* asideKey = "refusedCalls";

bool contains(const Value& calls, const Value& call) {
  return std::ranges::any_of(calls.items(), [&](const Value& each) { return each.same(call); });
}

}  // namespace

void ServerQueue::made() {
  Owner::made();
  _run = std::to_string(machine().clock.sinceEpoch());
  // A phone has one queue and sends it in its order, so that the server may forget its earlier runs.
  if (_hasAccounts) _run = md5(_storage.deviceId()).substr(0, 8) + "-" + _run;
}

void ServerQueue::onDispose() {
  machine().clock.cancel(_retry);
  if (_service) _service->dispose();
}

// The player's stored list is the queue itself. What was queued before anybody was known belongs to the first
// who is.
Value ServerQueue::calls() {
  Value user = _storage.userData(_hasAccounts ? _storage.activeUser() : RemoteService::USERNAME);
  if (!user["callsQueue"].isList()) user.set("callsQueue", Value::list());
  Value calls = user["callsQueue"];
  if (Value aside = user[asideKey]; aside.isMap() && aside["run"] != _run) {
    Value again = aside["calls"];
    for (Value& call : again.items()) {
      call.erase("id");  // later ones may have been here
      calls.push(call);
    }
    user.erase(asideKey);
  }
  if (!_hasAccounts) return calls;
  Value nobodys = _storage.data()["users"][StorageManager::UNIDENTIFIED_ACCOUNT]["callsQueue"];
  if (nobodys.isList() && !nobodys.same(calls)) {
    for (const Value& call : nobodys.items()) calls.push(call);
    nobodys.clear();
  }
  return calls;
}

// Between a login and the server's welcome, remote calls still carry the name of the user before.
bool ServerQueue::speaksForUser() {
  if (!_hasAccounts) return true;
  std::string user = _storage.activeUser();
  return user == StorageManager::UNIDENTIFIED_ACCOUNT || user == RemoteService::USERNAME;
}

void ServerQueue::enqueueCall(std::string service, std::string method, std::vector<Value> params) {
  Value calls = this->calls();
  nameCalls(calls);
  ServerCall call{std::move(service), std::move(method), Value::list(std::move(params))};
  call.id = newId();
  calls.push(Fields::write(call));
  _storage.flushData();
  executeCalls();
}

std::string ServerQueue::newId() { return _run + "-" + std::to_string(++_count); }

// Earlier versions have left calls without ids, and who was refused gets a new one. They rise in the calls'
// order, and have to be saved before they are used.
void ServerQueue::nameCalls(Value& calls) {
  bool changed = false;
  for (Value& call : calls.items()) {
    if (!call.isMap() || !call["id"].text().empty()) continue;
    call.set("id", newId());
    changed = true;
  }
  if (changed) _storage.flushData();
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
  std::string sender = RemoteService::USERNAME + " " + RemoteService::PASSWORD;
  if (std::exchange(_sender, sender) != sender) forgetRefusals();
  Value calls = this->calls();
  nameCalls(calls);
  Value wire = Value::list();
  size_t most = _refused.size() < MOST_REFUSED ? _most : 0;
  for (Value& call : calls.items()) {
    if (_batch.size() == most) break;
    if (!call.isMap() || contains(_refused, call)) continue;  // a damaged save has others
    call.set("pendingAnswer", true);
    _batch.push(call);
    wire.push(call);
    if (_storage.serverChecksCalls()) continue;
    Value plain = Value::map();  // a server that doesn't ask for ids may refuse them
    for (const auto& [key, value] : call.entries())
      if (key != "id") plain.set(key, value);
    wire.items().back() = plain;
  }
  if (!_batch.size() && _refused.size()) {  // it's not about one of them
    _isSending = false;
    return callback({});
  }
  if (!_service) _service = make<RemoteService>("CallsService");
  auto token = _service->call("processCalls", wire);
  AsyncToken::watch(token, {*this, [this, batch = _batch] { onReply(batch); }},
                    {*this, [this, batch = _batch](const Value& info) { onFault(batch, info); }});
  AsyncToken::watch(token, callback, callback);  // what came meanwhile is on its way by then
}

void ServerQueue::onReply(const Value& batch) {
  forget(batch);
  if (batch.same(_batch)) {
    if (_refused.size()) forget(std::exchange(_refused, Value::list()), asideKey);
    _refusals = 0;
    _most = _most < calls().size() ? std::min(_most * 2, MOST_TOGETHER) : MOST_TOGETHER;
  }
  _storage.flushData();
  if (!batch.same(_batch)) return;  // a late answer, while others are under way
  machine().clock.cancel(_retry);
  _isSending = false;
  _retryCnt = 0;
  loadAll();
  executeCalls();
}

void ServerQueue::onFault(const Value& batch, const Value& info) {
  if (!batch.same(_batch)) return;
  machine().clock.cancel(_retry);
  _isSending = false;
  ++_retryCnt;
  bool isRefused = info.isMap();  // by the server itself; of a network's failure there is a text at most
  bool isTold = _most < MOST_TOGETHER;
  if (isRefused) onRefusal(batch);
  if (MAX_RETRY_NO != 0 || (isRefused && _most == 1)) {
    size_t delay = std::min(size_t(_retryCnt), std::size(RETRY_DELAYS) - 1);
    if (contains(_refused, batch[0])) delay = 0;  // another one's turn
    _retry = machine().clock.after(RETRY_DELAYS[delay], {*this, [this] { retry(); }});
  }
  if (!isTold && _retryCnt == MAX_RETRY_NO + 1 && SHOW_CALL_FAILED_ERROR &&
      RemoteService::GLOBAL_ERROR_DISPATCHER)
    RemoteService::GLOBAL_ERROR_DISPATCHER->send(ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE);
  loadAll();
}

void ServerQueue::onRefusal(const Value& batch) {
  if (++_refusals < MOST_REFUSALS && _most == MOST_TOGETHER) return;
  if (_refusals >= MOST_REFUSALS_ALONE && batch.size() == 1) _refused.push(batch[0]);
  _most = 1;
  if (_refused.size() < MOST_REFUSED) return;
  forget(_refused, asideKey);
  _storage.flushData();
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

void ServerQueue::forgetRefusals() {
  _refused = Value::list();
  _refusals = 0;
  _most = MOST_TOGETHER;
}

// Drops these calls, and no others, in whichever account's queue they are by now; or sets them aside there.
void ServerQueue::forget(const Value& batch, const char* aside) {
  std::set<const void*> dropped;
  for (const Value& call : batch.items()) dropped.insert(call.identity());
  Value users = _storage.data()["users"];
  for (auto& [id, user] : users.entries()) {
    std::vector<Value> left;
    for (const Value& call : user["callsQueue"].items()) {
      if (!call.isMap()) continue;
      if (!dropped.contains(call.identity())) {
        left.push_back(call);
      } else if (aside) {
        if (!user[aside].isMap()) user.set(aside, Value::map({{"run", _run}, {"calls", Value::list()}}));
        Value(user[aside]["calls"]).push(call);
      }
    }
    if (left.size() < user["callsQueue"].size()) user.set("callsQueue", Value::list(std::move(left)));
  }
}

}  // namespace core
