#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/managers/StorageManager.h"
#include "core/service/RemoteService.h"
#include "platform/Machine.h"

namespace core {

// The player's changes on their way to the server. Each account has a queue of its own in the player's store.
// A call is saved there at once, sent together with all that wait, in their order, and dropped only when the
// server has answered; so play goes on offline, and after a restart. A call whose answer was lost goes out
// again: the server knows it by its id, and does it once.
class ServerQueue : public platform::Owner {
 public:
  using Callback = platform::Call<const platform::Value&>;

  // After so many failed retries the player is told, once, if he is to be told at all; the retries go on. -1:
  // he never is. 0: nothing is retried, and the calls wait until something else sends them.
  inline static int MAX_RETRY_NO = 3;
  inline static bool SHOW_CALL_FAILED_ERROR = false;
  static constexpr size_t MOST_TOGETHER = 1000;  // calls in one batch; the server takes no more
  static constexpr double RETRY_DELAYS[] = {0, 1, 1, 2, 3, 5, 10};  // seconds, by the number of the retry

  // Nothing is sent while `isDisabled` says so.
  ServerQueue(StorageManager& storage, bool (*isDisabled)()) : _storage(storage), _isDisabled(isDisabled) {}

  void enqueueCall(std::string service, std::string method, std::vector<platform::Value> params = {});
  bool hasCallsInQueue() { return calls().size() > 0; }

  // Sends all that waits, unless a batch is under way or about to be retried. The callback runs once, with
  // the server's answer or the failure; or at once, with an undefined value, when nothing is sent.
  void executeCalls(const Callback& callback = {});
  // Sends all that waits also when the queue is busy: after the batch that is under way, or in place of its
  // retry. For questions that the server can answer only when it knows all changes.
  void loadCallsFromDisk(const Callback& callback);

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

 protected:
  void onDispose() override;

 private:
  platform::Value calls();
  void send(const Callback& callback);
  void onReply(platform::Value calls, size_t count);
  void onFault();
  void endBatch();

  StorageManager& _storage;
  bool (*_isDisabled)();
  std::shared_ptr<RemoteService> _service;
  // A call's id is the time when the program started, and the call's number since then.
  std::string _run = std::to_string(platform::machine().clock.sinceEpoch());
  int _count = 0;
  bool _together = false;          // a `Together` exists
  bool _isSending = false;         // a batch is under way
  std::vector<Callback> _waiting;  // of `loadCallsFromDisk`, until that batch has ended
  int _failures = 0;               // since the last success
  platform::Clock::Id _retry = 0;
};

}  // namespace core
