#pragma once

#include "pack/tool/Baked.h"
#include "pack/tool/Report.h"
#include "pack/tool/art/Bitmap.h"
#include "pack/tool/art/Drawings.h"
#include "pack/tool/art/Pictures.h"
#include "pack/tool/art/Skeletons.h"

namespace game {

// Everything that was drawn, beside everything that should be.
class Art {
 public:
  // Runs the drawing scripts; what they draw is kept in `drawn`.
  Art(const Path& pack, const Path& drawn, Report& report);

  const Skeletons& skeletons() const { return _skeletons; }

  // Finds doubled and unknown names. What is still missing is a fault in the atlases named here.
  void check(const std::set<std::string>& complete, Report& report) const;
  void bake(Baked& baked, Report& report) const;
  // A PNG of an atlas's pictures whose names hold `part`: large, small as on a phone, and small in grey.
  void sheet(const std::string& atlas, const std::string& part, const Path& out, Report& report) const;
  // The names of what isn't there yet, of one atlas or of all.
  std::string listMissing(const std::string& atlas) const;

 private:
  std::vector<Picture> missing() const;
  std::vector<const Picture*> ofAtlas(const std::string& atlas) const;
  const Drawing* drawing(const Picture& picture, bool web) const;
  platform::Result<Bitmap> draw(const Picture& picture, bool web, double scale) const;
  std::string keyOf(const std::vector<const Picture*>& pictures) const;

  void bakeFonts(Baked& baked, Report& report) const;
  void bakePictures(Baked& baked, Report& report) const;

  Path _pack;
  std::vector<Picture> _pictures;
  Drawings _drawings;
  std::vector<Path> _roots;  // pack, and a folder like it from each script
  Skeletons _skeletons;
};

}  // namespace game
