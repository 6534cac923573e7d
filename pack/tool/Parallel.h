#pragma once

#include <atomic>
#include <thread>
#include <vector>

namespace game {

// Runs work(0) to work(count - 1) on all cores; the first ones start first.
template <class Work>
void parallel(size_t count, Work work) {
  std::atomic<size_t> next = 0;
  auto worker = [&] {
    for (size_t i; (i = next++) < count;) work(i);
  };
  std::vector<std::jthread> threads;
  size_t cores = std::max(1u, std::thread::hardware_concurrency());
  for (size_t i = 1; i < std::min(count, cores); ++i) threads.emplace_back(worker);
  worker();
}

}  // namespace game
