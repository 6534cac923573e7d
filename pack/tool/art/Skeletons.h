#pragma once

#include "pack/tool/Report.h"
#include "pack/tool/art/Drawings.h"
#include "pack/tool/art/Pictures.h"
#include "platform/base/Value.h"

namespace game {

// The animated figures: what animations.tsv lists, from the skeletons that somebody made.
class Skeletons {
 public:
  // `roots`: the folders that may have one called "skeletons".
  Skeletons(const std::vector<Path>& roots, const Path& table, Report& report);

  // The game data's ANIMATIONS. On the page everything is smaller, as the table says.
  platform::Value data(bool web) const;
  // Their parts: pictures of the size that they're drawn in.
  std::vector<Picture> parts(const Drawings& drawings, Report& report) const;
  // The listed ones that nobody made yet, by atlas.
  std::vector<Picture> missing() const;

 private:
  struct Listed {
    std::string atlas, where;
    double web = 1;
    std::vector<std::pair<std::string, double>> animations;  // names and seconds
    bool made = false;
  };
  struct Skeleton {
    platform::Value data;
    std::string atlas, where;
    double web = 1;
  };

  void readListed(const Path& table, Report& report);
  void add(const Path& file, Report& report);
  void adoptChildren(const Skeleton& parent);

  std::map<std::string, Listed> _listed;  // by the armature's name
  std::vector<Skeleton> _skeletons;
};

}  // namespace game
