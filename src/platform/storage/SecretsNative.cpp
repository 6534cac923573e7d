#include <libsecret/secret.h>

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <thread>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/storage/Folder.h"
#include "platform/storage/Secrets.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

class FileVault : public Secrets::Vault {
 public:
  explicit FileVault(const std::string& folder) : _files(folder, 0600) {}

  std::string load() override {
    auto data = _files.read(name);
    return data ? std::string(data->begin(), data->end()) : std::string();
  }
  void save(std::string text) override {
    auto written = _files.write(name, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    if (!written) log(Level::warning, "secrets", written.error());
  }
  void clear() {
    if (_files.exists(name)) _files.remove(name);
  }

 private:
  static constexpr std::string_view name = "secrets";
  Folder _files;
};

const SecretSchema schema = {
    "game.Secrets", SECRET_SCHEMA_NONE, {{"program", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr, {}}}};

// Reading and writing never ask the player to open the keyring.
std::string readKeyring(const std::string& program, GCancellable* cancel) {
  GList* items = secret_password_search_sync(&schema, SECRET_SEARCH_LOAD_SECRETS, cancel, nullptr, "program",
                                             program.c_str(), nullptr);
  std::string text;
  if (items) {
    auto item = SECRET_RETRIEVABLE(items->data);
    if (SecretValue* secret = secret_retrievable_retrieve_secret_sync(item, cancel, nullptr)) {
      if (const char* found = secret_value_get_text(secret)) text = found;
      secret_value_unref(secret);
    }
  }
  g_list_free_full(items, g_object_unref);
  return text;
}

bool isOpen(GCancellable* cancel) {
  SecretService* service = secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, cancel, nullptr);
  if (!service) return false;
  SecretCollection* collection = secret_collection_for_alias_sync(service, SECRET_COLLECTION_DEFAULT,
                                                                  SECRET_COLLECTION_NONE, cancel, nullptr);
  bool open = collection && !secret_collection_get_locked(collection);
  if (collection) g_object_unref(collection);
  g_object_unref(service);
  return open;
}

bool writeKeyring(const std::string& program, const std::string& text, GCancellable* cancel) {
  return isOpen(cancel) &&
         secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, program.c_str(), text.c_str(), cancel,
                                    nullptr, "program", program.c_str(), nullptr);
}

// All users' entries of both; where both have one, the newer one.
std::string joined(const std::string& older, const std::string& newer) {
  auto users = parseJson(older), more = parseJson(newer);
  if (!more) return older;
  if (!users || !users->isMap()) return newer;
  for (const auto& [user, entries] : more->entries()) {
    Value all = (*users)[user].isMap() ? (*users)[user] : Value::map();
    for (const auto& [key, value] : entries.entries()) all.set(key, value);
    users->set(user, all);
  }
  return writeJson(*users);
}

// The desktop's keyring. While that is closed or missing a file stands in, whose entries go over to the
// keyring at the first start that finds it open. A keyring may take its time, so it is only touched in a
// thread of its own.
class KeyringVault : public Secrets::Vault {
 public:
  KeyringVault(const std::string& folder, std::string program)
      : _file(folder),
        _program(std::move(program)),
        _cancel(g_cancellable_new()),
        _thread([this] { run(); }) {}

  ~KeyringVault() override {
    {
      std::unique_lock lock(_mutex);
      _ending = true;
      _changed.notify_all();
      if (!_changed.wait_for(lock, 2s, [this] { return _ended; })) g_cancellable_cancel(_cancel);
    }
    _thread.join();
    g_object_unref(_cancel);
  }

  std::string load() override {
    std::unique_lock lock(_mutex);
    if (!_changed.wait_for(lock, 1s, [this] { return _loaded.has_value(); })) {
      log(Level::warning, "secrets", "the keyring doesn't answer; the player has to sign in again");
      _loaded = _file.load();
    }
    return *_loaded;
  }

  void save(std::string text) override {
    std::lock_guard lock(_mutex);
    _wanted = std::move(text);
    _changed.notify_all();
  }

 private:
  void run() {
    std::string text = _file.load();
    bool isInFile = !text.empty(), isKnown = isOpen(_cancel);
    if (isKnown) text = joined(readKeyring(_program, _cancel), text);
    std::unique_lock lock(_mutex);
    if (_loaded) isKnown = false;  // the game has gone on without it
    if (isKnown && isInFile) _wanted = text;
    if (!_loaded) _loaded = text;
    _changed.notify_all();
    for (;;) {
      _changed.wait(lock, [this] { return _wanted || _ending; });
      if (!_wanted) break;
      text = *std::exchange(_wanted, std::nullopt);
      lock.unlock();
      if (isKnown && writeKeyring(_program, text, _cancel))  // else it may hold more than this
        _file.clear();
      else
        _file.save(text);
      lock.lock();
    }
    _ended = true;
    _changed.notify_all();
  }

  FileVault _file;
  std::string _program;
  GCancellable* _cancel;
  std::mutex _mutex;
  std::condition_variable _changed;
  std::optional<std::string> _loaded, _wanted;
  bool _ending = false, _ended = false;
  std::thread _thread;  // last, so that it finds all the others in place
};

}  // namespace

std::unique_ptr<Secrets> makeSecrets(SecretPlace place, const std::string& folder,
                                     const std::string& program) {
  switch (place) {
    case SecretPlace::keyring:
      return std::make_unique<Secrets>(std::make_unique<KeyringVault>(folder, program));
    case SecretPlace::file: return std::make_unique<Secrets>(std::make_unique<FileVault>(folder));
    case SecretPlace::memory: return std::make_unique<Secrets>();
  }
  return nullptr;
}

}  // namespace platform
