#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "platform/base/Log.h"
#include "platform/storage/Folder.h"

namespace platform {
namespace {

// A disk may take longer than a frame, so a thread of its own writes to it. Of several versions that wait
// only the last one is written. Everything else waits until the disk is done; so does the end of the program.
class PatientFolder : public Files {
 public:
  explicit PatientFolder(const std::string& path) : _folder(path), _thread([this] { run(); }) {}
  ~PatientFolder() override {
    {
      std::lock_guard lock(_mutex);
      _ending = true;
    }
    _changed.notify_all();
    _thread.join();
  }

  std::vector<std::string> names() const override { return settled().names(); }
  bool exists(std::string_view name) const override { return settled().exists(name); }
  Result<Bytes> read(std::string_view name) const override { return settled().read(name); }
  Result<void> rename(std::string_view from, std::string_view to) override {
    return settled().rename(from, to);
  }
  Result<void> remove(std::string_view name) override { return settled().remove(name); }

  Result<void> write(std::string_view name, std::span<const uint8_t> data) override {
    std::lock_guard lock(_mutex);
    _waiting.insert_or_assign(std::string(name), Bytes(data.begin(), data.end()));
    _changed.notify_all();
    return {};
  }

 private:
  Folder& settled() const {
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [this] { return _waiting.empty() && !_writing; });
    return _folder;
  }

  void run() {
    std::unique_lock lock(_mutex);
    for (;;) {
      _changed.wait(lock, [this] { return !_waiting.empty() || _ending; });
      if (_waiting.empty()) return;
      auto file = _waiting.extract(_waiting.begin());
      _writing = true;
      lock.unlock();
      auto written = _folder.write(file.key(), file.mapped());
      if (!written) log(Level::error, "storage", "Cannot write to file: " + written.error());
      lock.lock();
      _writing = false;
      _changed.notify_all();
    }
  }

  mutable Folder _folder;
  mutable std::mutex _mutex;
  mutable std::condition_variable _changed;
  std::map<std::string, Bytes> _waiting;
  bool _writing = false, _ending = false;
  std::thread _thread;  // last, so that it finds all the others in place
};

}  // namespace

std::unique_ptr<Files> makePrivateFiles(const std::string& folder) {
  return std::make_unique<PatientFolder>(folder);
}

}  // namespace platform
