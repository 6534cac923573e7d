#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/managers/StorageManager.h"
#include "core/service/RemoteService.h"
#include "platform/time/Clock.h"

namespace core {

// The player's changes on their way to the server. They are saved at once, sent together in their order, and
// dropped only when the server has answered; so play goes on offline, and after a restart. The server may see
// a call twice, when its answer was lost, and knows it by its id. Each account has a queue of its own.
class ServerQueue : public platform::Owner {
 public:
  using Callback = platform::Call<const platform::Value&>;

  // Retries before the player is told, once; they go on quietly. -1: he never is. 0: there are none.
  inline static int MAX_RETRY_NO = 3;
  inline static bool SHOW_CALL_FAILED_ERROR = false;
  static constexpr size_t MOST_TOGETHER = 1000;  // calls; the others follow when these are answered
  static constexpr double RETRY_DELAYS[] = {0, 1, 1, 2, 3, 5, 10};  // seconds, by the number of the retry

  // Nothing is sent while `isDisabled` says so. `hasTabs`: as in a browser, several may run side by side.
  ServerQueue(StorageManager& storage, bool (*isDisabled)(), bool hasTabs = false)
      : _storage(storage), _isDisabled(isDisabled), _hasTabs(hasTabs) {}

  // While one exists, changes are neither saved nor sent; then all of them are at once. A program that is
  // killed keeps all of them or none.
  class Together {
   public:
    explicit Together(ServerQueue& queue)
        : _queue(queue),
          _outermost(!std::exchange(queue._together, true)),
          _suspended(queue._storage.isFlushingSuspended()) {
      queue._storage.isFlushingSuspended(true);
    }
    ~Together() {
      if (!_outermost) return;
      _queue._together = false;
      if (!_suspended) _queue._storage.isFlushingSuspended(false);
      _queue.executeCalls();
    }
    Together(const Together&) = delete;
    Together& operator=(const Together&) = delete;

   private:
    ServerQueue& _queue;
    bool _outermost, _suspended;
  };

  void enqueueCall(std::string service, std::string method, std::vector<platform::Value> params = {});
  bool hasCallsInQueue() { return calls().size() > 0; }

  // Sends all that waits. The callback runs once, with the first answer, a failure included; or at once, with
  // an undefined value, when nothing is sent.
  void executeCalls(const Callback& callback = {});
  // The same for an account that has just been identified. A batch that is under way is waited for.
  void loadCallsFromDisk(const Callback& callback);

 protected:
  void made() override;
  void onDispose() override;

 private:
  platform::Value calls();
  bool speaksForUser();
  void send(const Callback& callback);
  void retry();
  void onReply(const platform::Value& batch);
  void onFault(const platform::Value& batch);
  void forget(const platform::Value& batch);
  void loadAll();

  StorageManager& _storage;
  bool (*_isDisabled)();
  bool _hasTabs;
  std::shared_ptr<RemoteService> _service;
  platform::Value _batch;  // the latest one sent
  bool _isSending = false, _together = false;
  std::vector<Callback> _loads;  // wait for its answer
  int _retryCnt = 0;
  std::string _run;  // this device's present run, and what has been queued in it: ids rise within a run
  int _count = 0;
  platform::Clock::Id _retry = 0;  // of a batch that has failed
};

}  // namespace core
