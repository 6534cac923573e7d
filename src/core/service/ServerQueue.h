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

  // The player is told of a failure once, after so many retries; they go on quietly. -1: he never is. 0:
  // there are none, and the calls wait for the next occasion.
  inline static int MAX_RETRY_NO = 3;
  inline static bool SHOW_CALL_FAILED_ERROR = false;
  static constexpr size_t MOST_TOGETHER = 1000;  // calls; the others follow when these are answered
  static constexpr double RETRY_DELAYS[] = {0, 1, 1, 2, 3, 5, 10};  // seconds, by the number of the retry

  // Nothing is sent while `isDisabled` says so.
  ServerQueue(StorageManager& storage, bool (*isDisabled)()) : _storage(storage), _isDisabled(isDisabled) {}

  void enqueueCall(std::string service, std::string method, std::vector<platform::Value> params = {});
  bool hasCallsInQueue() { return calls().size() > 0; }

  // Sends all that waits, unless a batch is under way or about to be retried. The callback runs once, with
  // the server's answer or the failure; or at once, with an undefined value, when nothing is sent.
  void executeCalls(const Callback& callback = {});
  // The same for whoever needs the server to know all by now: a batch under way is waited for, a retry comes
  // at once.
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
  void onAnswered();

  StorageManager& _storage;
  bool (*_isDisabled)();
  std::shared_ptr<RemoteService> _service;
  std::string _run = std::to_string(platform::machine().clock.sinceEpoch());  // its name in the calls' ids
  int _count = 0;  // of the calls that this run has queued
  bool _together = false;
  bool _isSending = false;         // a batch is under way
  std::vector<Callback> _waiting;  // for its answer, to send what is left
  int _failures = 0;               // one after the other
  platform::Clock::Id _retry = 0;
};

}  // namespace core
