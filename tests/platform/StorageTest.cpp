#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "platform/storage/Folder.h"
#include "platform/storage/Folders.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
#include "platform/storage/Stored.h"

using namespace platform;
using namespace std::string_view_literals;

namespace {

// What happens at the chosen one of the system's calls that make up a save.
enum class Fault { none, killed, diskFull } fault = Fault::none;
int stepsLeft = 0;
std::atomic<bool> diskIsBusy = false;

bool fails() {
  if (fault == Fault::none || stepsLeft-- != 0) return false;
  if (fault == Fault::killed) kill(getpid(), SIGKILL);
  errno = ENOSPC;
  return true;
}

}  // namespace

extern "C" ssize_t write(int file, const void* data, size_t size) {
  if (fails()) return -1;
  if (fault != Fault::none && size > 1) size /= 2;  // as little as the system likes
  return syscall(SYS_write, file, data, size);
}
extern "C" int fsync(int file) {
  diskIsBusy.wait(true);
  return fails() ? -1 : int(syscall(SYS_fsync, file));
}
extern "C" int rename(const char* from, const char* to) noexcept {
  return fails() ? -1 : int(syscall(SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0));
}

namespace {

struct StorageTest : testing::Test {
  std::string path = (std::filesystem::temp_directory_path() / "storage-test-XXXXXX").string();
  void SetUp() override { ASSERT_TRUE(mkdtemp(path.data())); }
  void TearDown() override {
    std::error_code isGone;  // the keyring's daemon clears up there, too
    std::filesystem::remove_all(path, isGone);
  }
  std::vector<std::string> names() const {
    std::vector<std::string> found;
    for (const auto& entry : std::filesystem::directory_iterator(path))
      found.push_back(entry.path().filename());
    std::ranges::sort(found);
    return found;
  }
};

const Value before = Value::map({{"coins", 100}, {"callsQueue", Value::list({"old"})}});
const Value after = Value::map({{"coins", 90}, {"callsQueue", Value::list({"old", "new"})}});

}  // namespace

TEST_F(StorageTest, ASaveOutlivesAKillAndAFullDiskAtEveryStep) {
  for (Fault chosen : {Fault::killed, Fault::diskFull}) {
    int steps = 0, isNew = 0;
    for (bool finished = false; !finished; ++steps) {
      ASSERT_LT(steps, 100);
      Folder folder(path);
      ASSERT_TRUE(saveStored(folder, "save", before));
      pid_t child = fork();
      if (!child) {
        fault = chosen;
        stepsLeft = steps;
        bool saved = bool(saveStored(folder, "save", after));
        _exit(saved ? 0 : 1);
      }
      int status = 0;
      waitpid(child, &status, 0);
      finished = WIFEXITED(status) && WEXITSTATUS(status) == 0;

      Folder reopened(path);
      auto read = loadStored(reopened, "save");
      ASSERT_TRUE(read) << read.error();
      EXPECT_TRUE(*read == before || *read == after) << "step " << steps;
      EXPECT_TRUE(!finished || *read == after);
      isNew += *read == after;
      EXPECT_EQ(names(), std::vector<std::string>{"save"});
    }
    EXPECT_GT(steps, 5);
    EXPECT_LE(isNew, 2);  // at the end, and when only the folder's own sync was missing
  }
}

TEST_F(StorageTest, ASlowDiskDoesNotHoldUpTheGame) {
  auto text = [](const Bytes& bytes) { return std::string(bytes.begin(), bytes.end()); };
  auto files = makePrivateFiles(path);
  diskIsBusy = true;
  for (char version : "abc"sv) ASSERT_TRUE(files->write("save", Bytes{uint8_t(version)}));
  diskIsBusy = false;
  diskIsBusy.notify_all();
  EXPECT_EQ(text(*files->read("save")), "c");
  ASSERT_TRUE(files->write("save", Bytes{'d'}));
  files = nullptr;
  EXPECT_EQ(text(*Folder(path).read("save")), "d");
}

TEST_F(StorageTest, KeepsDamagedFilesAside) {
  Folder folder(path + "/made/with the first file");
  EXPECT_EQ(*loadStored(folder, "save"), Value::map());
  for (const char* text : {"\x0A\x0B\x03", "\x04\x05", ""}) {
    ASSERT_TRUE(folder.write("save", {reinterpret_cast<const uint8_t*>(text), strlen(text)}));
    auto read = loadStored(folder, "save");
    EXPECT_NE(read.error().find("save: "), std::string::npos);
    EXPECT_FALSE(folder.exists("save"));
  }
  EXPECT_EQ(folder.read("save.damaged2")->size(), 2u);
  EXPECT_TRUE(folder.exists("save.damaged3"));
}

TEST_F(StorageTest, StaysInsideItsFolder) {
  Folder outer(path), folder(path + "/inner");
  ASSERT_TRUE(outer.write("secret", Bytes{1}));
  ASSERT_TRUE(folder.write("a/b.bin", Bytes{1, 2}));
  EXPECT_EQ(*folder.read("./a/b.bin?rev=3"), (Bytes{1, 2}));
  EXPECT_EQ(*folder.read("/a//b.bin"), (Bytes{1, 2}));
  for (std::string_view name :
       {"../secret"sv, "a/../../secret"sv, ".."sv, ""sv, "?"sv, "a"sv, "a\\b"sv, "a/b.bin\0x"sv}) {
    EXPECT_FALSE(folder.read(name)) << name;
    EXPECT_FALSE(folder.write(name, {})) << name;
  }
  EXPECT_EQ(folder.read("none").error(), path + "/inner/none: No such file or directory");
  EXPECT_TRUE(folder.remove("a/b.bin"));
  EXPECT_FALSE(folder.exists("a/b.bin"));
}

TEST_F(StorageTest, FoldersFollowTheDesktop) {
  setenv("HOME", "/home/ada", 1);
  setenv("XDG_DATA_HOME", "not/whole", 1);
  EXPECT_EQ(dataFolder("game"), "/home/ada/.local/share/game");
  setenv("XDG_DATA_HOME", "/fast", 1);
  EXPECT_EQ(dataFolder("game"), "/fast/game");
}

TEST_F(StorageTest, AFolderBelongsToOneProgram) {
  EXPECT_TRUE(*claimFolder(path + "/mine"));
  EXPECT_FALSE(*claimFolder(path + "/mine"));
  EXPECT_TRUE(*claimFolder(path + "/other"));
  ASSERT_TRUE(Folder(path).write("file", Bytes{1}));
  EXPECT_EQ(claimFolder(path + "/file").error(), path + "/file: Not a directory");
}

TEST(MemoryFiles, BehaveLikeAFolder) {
  MemoryFiles files;
  ASSERT_TRUE(saveStored(files, "save", before));
  EXPECT_EQ(*loadStored(files, "save"), before);
  ASSERT_TRUE(files.write("save", Bytes{99}));
  EXPECT_FALSE(loadStored(files, "save"));
  EXPECT_TRUE(files.exists("save.damaged1"));
  EXPECT_EQ(files.writes, 2);
}

TEST_F(StorageTest, SecretsLieInAFileForTheOwnerOnly) {
  Value keys = Value::map({{"SecretKey", "abc"}});
  {
    auto secrets = makeSecrets(SecretPlace::file, path, "storage-test");
    secrets->set("ada", "token", "t");
    secrets->set("ada", "awsAuth", keys);
    secrets->set("bob", "token", "b");
    secrets->set("bob", "token", nullptr);
  }
  struct stat about {};
  ASSERT_EQ(stat((path + "/secrets").c_str(), &about), 0);
  EXPECT_EQ(about.st_mode & 0777, 0600u);
  auto secrets = makeSecrets(SecretPlace::file, path, "storage-test");
  EXPECT_EQ(secrets->get("ada", "awsAuth"), keys);
  EXPECT_EQ(secrets->get("ada", "token"), "t");
  EXPECT_TRUE(secrets->get("bob", "token").isUndefined());
}

TEST_F(StorageTest, SecretsGoToTheFileWithoutAKeyring) {
  setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
  makeSecrets(SecretPlace::keyring, path, "storage-test")->set("ada", "token", "t");
  EXPECT_EQ(makeSecrets(SecretPlace::file, path, "storage-test")->get("ada", "token"), "t");
}

// Runs itself again in a desktop session of its own, with an open keyring; the bus library leaks a little
// there.
TEST_F(StorageTest, SecretsMoveIntoTheKeyringOnceItIsOpen) {
  if (!getenv("KEYRING_IS_OPEN")) {
    if (system("command -v dbus-run-session && command -v gnome-keyring-daemon") != 0)
      GTEST_SKIP() << "needs the packages dbus and gnome-keyring";
    std::string session =
        "HOME='" + path +
        "' dbus-run-session -- sh -c 'printf x | gnome-keyring-daemon --unlock --components=secrets "
        ">/dev/null && KEYRING_IS_OPEN=1 ASAN_OPTIONS=detect_leaks=0 \"$0\" --gtest_filter=*OnceItIsOpen' '" +
        std::filesystem::read_symlink("/proc/self/exe").string() + "'";
    EXPECT_EQ(system(session.c_str()), 0);
    return;
  }
  makeSecrets(SecretPlace::keyring, path, "storage-test")->set("ada", "token", "old");
  makeSecrets(SecretPlace::keyring, path, "storage-test")->set("bob", "token", "b");
  makeSecrets(SecretPlace::file, path, "storage-test")->set("ada", "token", "t");
  EXPECT_EQ(makeSecrets(SecretPlace::keyring, path, "storage-test")->get("ada", "token"), "t");
  EXPECT_TRUE(names().empty()) << "the file is still there";
  auto secrets = makeSecrets(SecretPlace::keyring, path, "storage-test");
  EXPECT_EQ(secrets->get("ada", "token"), "t");
  EXPECT_EQ(secrets->get("bob", "token"), "b") << "what was there stays";
  secrets->set("ada", "token", "new");
  secrets.reset();
  EXPECT_EQ(makeSecrets(SecretPlace::keyring, path, "storage-test")->get("ada", "token"), "new");
  EXPECT_TRUE(names().empty());
}
