#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"
#include "pack/tool/art/Bitmap.h"
#include "pack/tool/art/Drawings.h"
#include "pack/tool/art/Pictures.h"

namespace game {

// Everything that was drawn, beside everything that should be.
class Art {
 public:
  // Runs the drawing scripts; what they draw is kept in `drawn`.
  Art(const Path& pack, const Path& drawn, Report& report);

  // What nothing draws yet is a fault in these atlases; in the others a line tells how much it is.
  void checkComplete(const std::set<std::string>& atlases, Report& report) const;
  void bake(const Path& out, Baked& baked, Report& report) const;
  // A PNG of an atlas's pictures whose names hold `part`: large, small as on a phone, and small in grey.
  void sheet(const std::string& atlas, const std::string& part, const Path& out, Report& report) const;
  // The names that nothing draws yet, of one atlas or of all.
  std::string missing(const std::string& atlas) const;

 private:
  std::vector<const Picture*> ofAtlas(const std::string& atlas) const;
  const Drawing* drawing(const Picture& picture, bool web) const;
  Bitmap draw(const Picture& picture, bool web, double scale, Report& report) const;

  Path _pack;
  std::vector<Picture> _pictures;
  Drawings _drawings;
};

}  // namespace game
