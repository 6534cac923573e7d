#pragma once

#include <map>
#include <memory>

#include "pack/tool/Files.h"
#include "pack/tool/art/Svg.h"

namespace game {

// Where a picture comes from: an SVG, perhaps with its hues turned.
struct Drawing {
  std::string where;  // the file, for complaints
  std::shared_ptr<const std::string> svg;
  double hue = 0;
  std::shared_ptr<SharedRendering> copies;  // there when it has copies, or is one
  bool full = false;  // covers its place and is cut at the sides; the others are stretched to it
};

// All pictures that somebody drew, by "atlas/name". A name that ends in ".web" is drawn for the page alone.
class Drawings {
 public:
  std::vector<std::string> faults;

  void add(const std::string& name, Drawing drawing);
  void addFolder(const Path& art);
  // The same pictures under other names, see the README.
  void addCopies(const Path& table);

  const Drawing* find(const std::string& atlas, const std::string& name, bool web) const;
  const std::map<std::string, Drawing>& all() const { return _all; }

 private:
  std::map<std::string, Drawing> _all;
};

// Runs the scripts of pack/draw, side by side, each only when something that it read has changed. Gives their
// folders, which lie in `drawn`.
std::vector<Path> runDrawScripts(const Path& pack, const Path& drawn, std::vector<std::string>& faults);

}  // namespace game
