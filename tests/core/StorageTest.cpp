#include <gtest/gtest.h>

#include "core/managers/MobileGDStorageManager.h"
#include "core/managers/StorageManager.h"
#include "platform/Machine.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"

using namespace core;
using namespace platform;

namespace {

struct StorageTest : testing::Test {
  MemoryFiles files;
  Secrets secrets;
  StorageTest() {
    machine().files = &files;
    machine().secrets = &secrets;
  }
  int writes() { return std::exchange(files.writes, 0); }
  std::string raw(const std::string& name) {
    Bytes bytes = *files.read(name);
    return {bytes.begin(), bytes.end()};
  }
};

}  // namespace

TEST_F(StorageTest, WritesOncePerChange) {
  StorageManager storage("save");
  storage.userData();
  EXPECT_EQ(storage.data(), Value::map({{"users", Value::map({{"unidentified", Value::map()}})},
                                        {"activeUser", "unidentified"}}));
  EXPECT_EQ(writes(), 2);
  for (int i = 0; i < 2; ++i) {
    storage.activeUser("anna");
    storage.soDataRev("5|v16.0|0");
    EXPECT_EQ(writes(), i ? 0 : 2);
  }
  storage.isFlushingSuspended(true);
  storage.soGateways({"http://a", "http://b"});
  storage.userData().set("music", false);
  storage.flushData();
  EXPECT_EQ(writes(), 0);
  storage.isFlushingSuspended(false);
  EXPECT_EQ(writes(), 1);

  MobileGDStorageManager cache("cache");
  Value gameData = Value::map({{"LEVELS", Value::list()}});
  cache.soGameData(gameData);
  cache.soGameData(gameData);
  EXPECT_EQ(writes(), 1);
}

TEST_F(StorageTest, RemembersWhatItWasTold) {
  std::string id;
  {
    StorageManager storage("save");
    storage.activeUser("anna");
    storage.soGateways({"http://a", "http://b"});
    storage.userData().set("lives", Value::map({{"lives", 4.5}, {"timeStamp", 1'800'000'000'000}}));
    id = storage.deviceId();
    EXPECT_TRUE(id.starts_with("GUDID"));
    MobileGDStorageManager("cache").soGameData(Value::map({{"LEVELS", Value::list({1})}}));
  }
  machine().device.id = "a phone's own";
  StorageManager storage("save");
  EXPECT_EQ(storage.deviceId(), id);
  EXPECT_EQ(storage.soGateways(), (std::vector<std::string>{"http://a", "http://b"}));
  EXPECT_EQ(storage.userData()["lives"]["lives"], 4.5);
  EXPECT_EQ(MobileGDStorageManager("cache").soGameData()["LEVELS"], Value::list({1}));
  EXPECT_EQ(StorageManager().deviceId(), "a phone's own");
}

TEST_F(StorageTest, KeepsSecretsOutOfTheFile) {
  {
    StorageManager storage("save");
    storage.activeUser("anna");
    storage.userData().set("password", "pw-in-clear");
    storage.userData().set("awsAuth", Value::map({{"Expiration", 7}, {"SecretAccessKey", "key-in-clear"}}));
    storage.userData().set("music", true);
    Value users = storage.data()["users"];
    users.set("x", 3);  // as a damaged save has it
    storage.flushData();
  }
  EXPECT_EQ(raw("save").find("in-clear"), std::string::npos);
  StorageManager storage("save");
  EXPECT_EQ(storage.userData()["password"], "pw-in-clear");
  EXPECT_EQ(storage.userData()["awsAuth"]["Expiration"], 7);
  EXPECT_EQ(storage.userData()["music"], true);
  storage.userData().set("password", nullptr);
  storage.flushData();
  EXPECT_FALSE(StorageManager("save").userData().has("password"));
}

TEST_F(StorageTest, StartsAnewBesideADamagedFile) {
  const char* damaged = "not a save";
  files.write("save", Bytes(damaged, damaged + 10));
  StorageManager storage("save");
  EXPECT_EQ(storage.data(), Value::map());
  EXPECT_EQ(storage.activeUser(), "unidentified");
  EXPECT_EQ(raw("save.damaged1"), damaged);
}
