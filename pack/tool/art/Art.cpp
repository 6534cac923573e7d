#include "pack/tool/art/Art.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <deque>
#include <set>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Atlas.h"
#include "pack/tool/art/BitmapFonts.h"
#include "pack/tool/art/Clips.h"
#include "pack/tool/art/FontPage.h"
#include "pack/tool/art/Svg.h"

using platform::Result;

namespace game {
namespace {

// An atlas, or a full picture that is a file of its own; of both builds.
struct Sheet {
  std::string name, key;
  std::vector<const Picture*> pictures;
  std::vector<Bitmap> phone, web;
  std::atomic<size_t> open = 0;  // pictures still to be drawn

  bool isFile() const { return pictures[0]->atlas == "file"; }
  // The map's ground: large and without clear parts.
  bool isGround() const { return name.starts_with("ms") || name.starts_with("qms"); }
  int scale() const { return isFile() || isGround() ? 1 : 2; }
};

// jpg: each build has its own. png: there is one for both.
Path placeOfFile(const std::string& name, bool web) {
  if (name.ends_with(".jpg")) return Path("graphics") / (web ? "web" : "mobile") / name;
  return name.starts_with("embed/") ? Path(name) : Path("graphics") / name;
}

Result<void> writeFilePicture(const std::string& name, const Bitmap& bitmap, bool web, const Path& out) {
  return writeFile(out / placeOfFile(name, web), name.ends_with(".jpg") ? asJpeg(bitmap) : asPng(bitmap));
}

Result<void> writeAtlas(const Sheet& sheet, bool web, const Path& out) {
  std::vector<AtlasPicture> pictures;
  for (size_t i = 0; i < sheet.pictures.size(); ++i) {
    const Bitmap& bitmap = (web ? sheet.web : sheet.phone)[i];
    if (!bitmap.size.none()) pictures.push_back({sheet.pictures[i]->name, bitmap, sheet.pictures[i]->frame});
  }
  if (pictures.empty()) return {};
  std::string file = sheet.name + (sheet.isGround() ? ".jpg" : ".tex");
  auto atlas = makeAtlas(pictures, file, sheet.scale());
  if (!atlas) return platform::Error{atlas.error()};
  Path folder = out / "graphics" / (web ? "web" : "mobile");
  auto done = writeFile(folder / file, sheet.isGround() ? asJpeg(atlas->texture) : asTexture(atlas->texture));
  return done ? writeFile(folder / (sheet.name + ".xml"), atlas->description) : done;
}

Result<void> write(const Sheet& sheet, bool web, const Path& out) {
  if (!sheet.isFile()) return writeAtlas(sheet, web, out);
  const Bitmap& bitmap = (web ? sheet.web : sheet.phone)[0];
  return bitmap.size.none() ? Result<void>() : writeFilePicture(sheet.name, bitmap, web, out);
}

// Shown where nothing was drawn yet.
constexpr const char* standIn =
    R"svg(<svg viewBox="0 0 100 100"><rect x="4" y="4" width="92" height="92" rx="18" fill="#aab4ae" opacity=".8"/>
<g data-text="?" data-size="64" fill="#fff" transform="translate(50 72)"/></svg>)svg";

std::vector<Picture> picturesOf(const Path& pack, Report& report) {
  auto pictures = readPictures(pack / "pictures.tsv");
  if (pictures) return *pictures;
  report.fault(pictures.error());
  return {};
}

std::vector<Path> rootsOf(const Path& pack, const Path& drawn, Report& report) {
  std::vector<std::string> faults;
  std::vector<Path> roots = runDrawScripts(pack, drawn, faults);
  for (const std::string& fault : faults) report.fault(fault);
  roots.insert(roots.begin(), pack);
  return roots;
}

}  // namespace

Art::Art(const Path& pack, const Path& drawn, Report& report)
    : _pack(pack),
      _pictures(picturesOf(pack, report)),
      _roots(rootsOf(pack, drawn, report)),
      _skeletons(_roots, pack / "animations.tsv", report) {
  for (const Path& root : _roots) _drawings.addFolder(root / "art");
  addBitmapFonts(_pictures, _drawings);
  _drawings.addCopies(pack / "copies.tsv");
  for (const std::string& fault : _drawings.faults) report.fault(fault);

  // A skeleton may also show pictures that the game asks for by name.
  std::set<std::string> known;
  for (const Picture& picture : _pictures) known.insert(picture.atlas + "/" + picture.name);
  for (const Picture& part : _skeletons.parts(_drawings, report)) {
    if (!known.contains(part.atlas + "/" + part.name)) _pictures.push_back(part);
  }
}

std::vector<const Picture*> Art::ofAtlas(const std::string& atlas) const {
  std::vector<const Picture*> found;
  for (const Picture& picture : _pictures) {
    if (picture.atlas == atlas) found.push_back(&picture);
  }
  return found;
}

const Drawing* Art::drawing(const Picture& picture, bool web) const {
  if (picture.atlas == "file") return _drawings.find("files", Path(picture.name).replace_extension(), web);
  auto own = _drawings.find(picture.atlas, picture.name, web);
  // Full pictures that the page has in an atlas are files on the phone: one drawing serves both.
  return own ? own : _drawings.find("files", picture.name, web);
}

Bitmap Art::draw(const Picture& picture, bool web, double scale, Report& report) const {
  Extent extent = web ? picture.web : picture.phone;
  if (extent.none()) return {};
  Size size = extent.pixels(scale);
  const Drawing* drawing = this->drawing(picture, web);
  if (!drawing) return *drawSvg(standIn, size, Fit::stretch);
  auto bitmap = drawSvg(*drawing->svg, size, drawing->full ? Fit::cover : Fit::stretch);
  if (!bitmap) {
    report.fault(drawing->where + ": " + bitmap.error());
    return Bitmap(size);
  }
  if (drawing->hue != 0) turnHue(*bitmap, drawing->hue);
  return *bitmap;
}

void Art::bake(const Path& out, Baked& baked, Report& report) const {
  bakeFonts(out, baked, report);
  bakeSheets(out, baked, report);
  bakeClips(_roots, _pack / "tool/art", out, baked, report);
  bakeParticles(_roots, out, baked, report);
}

void Art::bakeFonts(const Path& out, Baked& baked, Report& report) const {
  std::string key = Key().addFiles(filesBelow(_pack / "tool/art")).text();
  if (baked.current("fonts", key)) return;
  auto done = bakeFontPage(out);
  if (done) done = bakeBitmapFonts(out);
  if (done)
    baked.done("fonts", key);
  else
    report.fault(done.error());
}

void Art::bakeSheets(const Path& out, Baked& baked, Report& report) const {
  std::string tool = Key().addFiles(filesBelow(_pack / "tool/art")).text();
  std::map<std::string, std::vector<const Picture*>> named;
  for (const Picture& picture : _pictures) {
    named[picture.atlas == "file" ? picture.name : picture.atlas].push_back(&picture);
  }
  std::deque<Sheet> sheets;
  std::vector<std::pair<Sheet*, size_t>> work;
  for (auto& [name, pictures] : named) {
    Key key;
    key.add(tool);
    for (const Picture* p : pictures) {
      key.add(p->name);
      for (double length : {p->phone.width, p->phone.height, p->web.width, p->web.height}) {
        key.add(std::to_string(length));
      }
      for (bool web : {false, true}) {
        const Drawing* from = drawing(*p, web);
        if (from) key.add(*from->svg).add(std::to_string(from->hue));
      }
    }
    if (baked.current(name, key.text())) continue;
    Sheet& sheet = sheets.emplace_back();
    sheet.name = name, sheet.key = key.text(), sheet.pictures = pictures;
    sheet.phone.resize(pictures.size()), sheet.web.resize(pictures.size());
    sheet.open = pictures.size();
    for (size_t i = 0; i < pictures.size(); ++i) work.push_back({&sheet, i});
  }

  // The largest first, so that no core works on one of them alone in the end.
  std::stable_partition(work.begin(), work.end(), [](auto& one) { return one.first->isFile(); });
  parallel(work.size(), [&](size_t n) {
    auto [sheet, i] = work[n];
    const Picture& picture = *sheet->pictures[i];
    sheet->phone[i] = draw(picture, false, sheet->scale(), report);
    bool same = picture.phone == picture.web && drawing(picture, false) == drawing(picture, true);
    sheet->web[i] = same ? sheet->phone[i] : draw(picture, true, sheet->scale(), report);
    if (--sheet->open > 0) return;
    // The last picture is there: whoever drew it writes the sheet.
    for (bool web : {false, true}) {
      if (auto done = write(*sheet, web, out); !done) return report.fault(done.error());
    }
    baked.done(sheet->name, sheet->key);
    sheet->phone.clear(), sheet->web.clear();
  });
}

}  // namespace game
