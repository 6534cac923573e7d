#pragma once

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <thread>
#include <vector>

namespace game {

// Runs work(0) to work(count - 1) on all cores, or as many as the build may use; the first ones start first.
template <class Work>
void parallel(size_t count, Work work) {
  std::atomic<size_t> next = 0;
  auto worker = [&] {
    for (size_t i; (i = next++) < count;) work(i);
  };
  std::vector<std::jthread> threads;
  const char* most = std::getenv("CMAKE_BUILD_PARALLEL_LEVEL");
  size_t cores = size_t(std::max(1, most ? std::atoi(most) : int(std::thread::hardware_concurrency())));
  for (size_t i = 1; i < std::min(count, cores); ++i) threads.emplace_back(worker);
  worker();
}

}  // namespace game
