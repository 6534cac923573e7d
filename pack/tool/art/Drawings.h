#pragma once

#include <map>

#include "pack/tool/Files.h"

namespace game {

// Where a picture comes from: an SVG, perhaps with its hues turned.
struct Drawing {
  Path file;
  double hue = 0;
};

// All pictures that somebody drew, by "atlas/name": by hand in pack/art, by the scripts of pack/draw, or as
// copies listed in pack/copies.tsv. A name that ends in ".web" is drawn for the page alone.
struct Drawings {
  std::map<std::string, Drawing> all;
  std::vector<std::string> faults;

  const Drawing* find(const std::string& atlas, const std::string& name, bool web) const;
};

// Runs the scripts whose text or library changed; their drawings lie in `drawn`, a folder for each script.
std::vector<std::string> runDrawScripts(const Path& pack, const Path& drawn);

Drawings findDrawings(const Path& pack, const Path& drawn);

}  // namespace game
