#pragma once

#include <cstddef>

#include "platform/base/Result.h"

namespace platform {

// How much memory and how many levels the data of one reader may still take. A few bytes from outside can ask
// for a lot (empty lists, shared texts), so readers count what they make, not what they read. For the inside
// of readers, which return the thrown Error as their Result.
class Room {
 public:
  static constexpr size_t most = size_t(256) << 20;
  static constexpr int deepest = 128;
  static constexpr size_t container = 128;  // what an empty list or map takes, about

  explicit Room(size_t bytes = most) : _bytes(bytes) {}
  size_t used() const { return _used; }
  void take(size_t bytes) {
    if (bytes > _bytes - _used) throw Error{"the data takes too much memory"};
    _used += bytes;
  }

  // Held while a reader is inside a list or map.
  class Level {
   public:
    explicit Level(Room& room) : _room(room) {
      if (_room._depth == deepest) throw Error{"the data is nested too deeply"};
      ++_room._depth;
    }
    ~Level() { --_room._depth; }
    Level(const Level&) = delete;
    Level& operator=(const Level&) = delete;

   private:
    Room& _room;
  };

 private:
  size_t _bytes, _used = 0;
  int _depth = 0;
};

}  // namespace platform
