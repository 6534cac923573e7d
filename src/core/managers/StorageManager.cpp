#include "core/managers/StorageManager.h"

#include <algorithm>

#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"
#include "platform/base/Fields.h"
#include "platform/base/Log.h"
#include "platform/storage/Secrets.h"
#include "platform/storage/Stored.h"

using namespace platform;

namespace core {
namespace {

constexpr std::string_view secretKeys[] = {"password", "token", "awsAuth", "awsLBAuth"};

// Hands the user's secrets over to their own store. Saves of older versions still held them.
Value withoutSecrets(std::string_view id, const Value& user) {
  if (!user.isMap()) return user;
  Secrets& secrets = *machine().secrets;
  for (std::string_view key : secretKeys)
    if (user[key] != secrets.get(id, key)) secrets.set(id, key, user[key]);
  Value rest = Value::map();
  for (const auto& [key, value] : user.entries())
    if (std::ranges::find(secretKeys, key) == std::end(secretKeys)) rest.set(key, value);
  return rest;
}

}  // namespace

StorageManager::StorageManager(std::string storageName) : Storage(std::move(storageName)) {
  Value users = data()["users"];
  for (auto& [id, user] : users.entries()) readBlocks(user);
  for (auto& [id, user] : users.entries())
    for (std::string_view key : secretKeys)
      if (user.isMap() && !user.has(key)) {
        const Value& secret = machine().secrets->get(id, key);
        if (!secret.isNone()) user.set(key, secret);
      }
}

void StorageManager::readBlocks(Value& user) {
  if (!user["callsBlocks"].isList()) return;
  Value queue = Value::list(), blocks = user["callsBlocks"], rest = user["callsQueue"];
  for (const Value& name : blocks.items()) {
    auto block = loadStored(*machine().files, name.text());
    if (!block) log(Level::error, "storage", "Cannot read from file: " + block.error());
    Value calls = block ? (*block)["calls"] : Value();
    for (const Value& call : calls.items()) queue.push(call);
    _blocks.insert(name.text());
  }
  for (const Value& call : rest.items()) queue.push(call);
  user.set("callsQueue", queue);
  user.erase("callsBlocks");
}

void StorageManager::writeBlocks(Value& user) {
  constexpr int blockSize = 50;
  Value queue = user["callsQueue"], names = Value::list();
  int size = int(queue.size()), done = 0;
  for (; done + blockSize < size; done += blockSize) {
    std::string first = queue[done]["id"].text(), last = queue[done + blockSize - 1]["id"].text();
    std::string name = "calls-" + first + last.substr(std::min(last.rfind('-'), last.size()));
    if (first.empty()) break;  // of an earlier version
    if (!_blocks.contains(name)) {
      Value calls = Value::list();
      for (int i = done; i < done + blockSize; ++i) calls.push(queue[i]);
      if (!saveStored(*machine().files, name, Value::map({{"calls", calls}}))) break;
      _blocks.insert(name);
    }
    _blocksInUse.insert(name);
    names.push(name);
  }
  if (!done) return;
  Value rest = Value::list();
  for (int i = done; i < size; ++i) rest.push(queue[i]);
  user.set("callsBlocks", names);
  user.set("callsQueue", rest);
}

void StorageManager::onSaved() {
  for (const std::string& name : _blocks)
    if (!_blocksInUse.contains(name)) (void)machine().files->remove(name);
  _blocks = _blocksInUse;
}

Value StorageManager::lastingData() {
  Value lasting = Value::map(), all = data();
  for (const auto& [key, value] : all.entries()) lasting.set(key, value);
  if (!all["users"].isMap()) return lasting;
  Value users = Value::map(), held = all["users"];
  _blocksInUse.clear();
  for (const auto& [id, user] : held.entries()) {
    Value rest = withoutSecrets(id, user);
    if (rest.isMap()) writeBlocks(rest);
    users.set(id, rest);
  }
  lasting.set("users", users);
  return lasting;
}

Value StorageManager::userData(std::string_view id) {
  if (!data()["users"].isMap()) data().set("users", Value::map());
  Value users = data()["users"];
  if (!users[id].isMap()) {
    users.set(id, Value::map());
    flushData();
  }
  return users[id];
}

void StorageManager::change(std::string_view key, std::string_view text) {
  if (data()[key] == text) return;
  data().set(key, text);
  flushData();
}

std::string StorageManager::activeUser() {
  if (data()["activeUser"].text().empty()) change("activeUser", UNIDENTIFIED_ACCOUNT);
  return data()["activeUser"].text();
}

void StorageManager::activeUser(std::string_view id) { change("activeUser", id); }
void StorageManager::soDataRev(std::string_view revision) { change("dataRev", revision); }

std::vector<std::string> StorageManager::soGateways() const {
  std::vector<std::string> gateways;
  take(data()["gateways"], gateways);
  return gateways;
}

void StorageManager::soGateways(const std::vector<std::string>& gateways) {
  data().set("gateways", give(gateways));
  flushData();
}

void StorageManager::serverChecksCalls(bool value) {
  if (serverChecksCalls() == value) return;
  data().set("checksCalls", value);
  flushData();
}

std::string StorageManager::deviceId() {
  if (data()["deviceId"].text().empty()) {
    const std::string& known = machine().device.id;
    change("deviceId", known.empty() ? "GUDID" + ObjectUtil::getGUID() : known);
  }
  return data()["deviceId"].text();
}

}  // namespace core
