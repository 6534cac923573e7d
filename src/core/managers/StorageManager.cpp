#include "core/managers/StorageManager.h"

#include <algorithm>

#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"
#include "platform/base/Fields.h"
#include "platform/storage/Secrets.h"

using namespace platform;

namespace core {
namespace {

constexpr std::string_view secretKeys[] = {"password", "token", "awsAuth", "awsLBAuth"};

// Hands the user's secrets over to their own store.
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
  for (auto& [id, user] : users.entries())
    for (std::string_view key : secretKeys)
      if (const Value& secret = machine().secrets->get(id, key); user.isMap() && !secret.isNone())
        user.set(key, secret);
}

Value StorageManager::lastingData() {
  Value lasting = Value::map(), all = data();
  for (const auto& [key, value] : all.entries()) lasting.set(key, value);
  if (!all["users"].isMap()) return lasting;
  Value users = Value::map(), held = all["users"];
  for (const auto& [id, user] : held.entries()) users.set(id, withoutSecrets(id, user));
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

std::string StorageManager::deviceId() {
  if (data()["deviceId"].text().empty()) {
    const std::string& known = machine().device.id;
    change("deviceId", known.empty() ? "GUDID" + ObjectUtil::getGUID() : known);
  }
  return data()["deviceId"].text();
}

}  // namespace core
