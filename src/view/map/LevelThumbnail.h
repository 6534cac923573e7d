#pragma once

#include <map>
#include <string_view>

#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

class LevelVO;

// A level's board in small. It is drawn once, as long as it stays among the few that are kept.
class LevelThumbnail : public platform::Container {
 public:
  static constexpr size_t MAX_CACHE_SIZE = 10;
  void update(int levelNo);
  static size_t cached() { return _cache.size(); }

 private:
  using Region = platform::Region;
  static Region generateThumbnail(const LevelVO& level);
  static void freeCache(int except);

  inline static std::map<int, Region> _cache;  // by level
  inline static int _restored = 0;             // the graphics context that the cache was drawn in
  std::shared_ptr<platform::Image> _image;
};

}  // namespace game
