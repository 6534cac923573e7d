#include "platform/time/Clock.h"

#include <algorithm>

namespace platform {

Clock::Id Clock::add(double seconds, double period, int times, Call<> call) {
  if (++_last == 0) ++_last;
  _entries.push_back({_last, _now + std::max(seconds, 0.0), period, times, std::move(call)});
  return _last;
}

Clock::Id Clock::after(double seconds, Call<> call) { return add(seconds, 0, 1, std::move(call)); }

Clock::Id Clock::every(double seconds, Call<> call, int times) {
  return add(seconds, seconds, times, std::move(call));
}

void Clock::cancel(Id& id) {
  std::erase_if(_entries, [&](const Entry& entry) { return entry.id == id; });
  id = 0;
}

void Clock::pass(double seconds) {
  _now += seconds;
  for (Entry& entry : _entries) entry.due += seconds;
}

void Clock::advance(double seconds) {
  _now += seconds;
  std::vector<std::pair<double, Id>> due;  // ids rise in the order of adding
  for (const Entry& entry : _entries)
    if (entry.due <= _now) due.push_back({entry.due, entry.id});
  std::ranges::sort(due);
  for (auto [time, id] : due) {
    auto entry = std::ranges::find(_entries, id, &Entry::id);
    if (entry == _entries.end()) continue;  // cancelled by an earlier one
    Call<> call = entry->call;
    if (entry->times > 0) --entry->times;
    if (entry->times == 0 || !call.alive()) {
      _entries.erase(entry);
    } else {
      entry->due += entry->period;
      if (entry->due <= _now) entry->due = _now + entry->period;
    }
    call();
  }
}

}  // namespace platform
