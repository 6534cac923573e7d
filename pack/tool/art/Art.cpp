#include "pack/tool/art/Art.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <deque>
#include <set>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Atlas.h"
#include "pack/tool/art/BitmapFonts.h"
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

}  // namespace

Art::Art(const Path& pack, const Path& drawn, Report& report)
    : _pack(pack), _pictures(picturesOf(pack, report)) {
  _drawings.addFolder(pack / "art");
  for (const Path& folder : runDrawScripts(pack, drawn, _drawings.faults))
    _drawings.addFolder(folder / "art");
  addBitmapFonts(_pictures, _drawings);
  _drawings.addCopies(pack / "copies.tsv");
  for (const std::string& fault : _drawings.faults) report.fault(fault);

  std::set<std::string> known;
  for (const Picture& picture : _pictures) {
    if (!known.insert(picture.atlas + "/" + picture.name).second) {
      report.fault(picture.where + ": " + picture.name + " is listed twice for " + picture.atlas);
    }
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
  Size size = web ? picture.web : picture.phone;
  if (size.none()) return {};
  size = {std::max(1, int(size.width * scale)), std::max(1, int(size.height * scale))};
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

void Art::checkComplete(const std::set<std::string>& atlases, Report& report) const {
  int missing = 0;
  for (const Picture& picture : _pictures) {
    if (drawing(picture, picture.phone.none())) continue;
    if (atlases.contains(picture.atlas)) report.fault(picture.where + ": " + picture.name + " isn't drawn");
    ++missing;
  }
  if (missing) std::fprintf(stderr, "%d pictures aren't drawn yet: see 'pack missing'\n", missing);
}

void Art::bake(const Path& out, Baked& baked, Report& report) const {
  std::string tool = Key().addFiles(filesBelow(_pack / "tool/art")).text();
  std::map<std::string, std::vector<const Picture*>> named;
  for (const Picture& picture : _pictures) {
    if (picture.atlas == "egl" || picture.atlas == "native") continue;  // in the clips' own files
    named[picture.atlas == "file" ? picture.name : picture.atlas].push_back(&picture);
  }
  std::deque<Sheet> sheets;
  std::vector<std::pair<Sheet*, size_t>> work;
  for (auto& [name, pictures] : named) {
    Key key;
    key.add(tool);
    for (const Picture* p : pictures) {
      key.add(p->name).add(p->phone.width).add(p->phone.height).add(p->web.width).add(p->web.height);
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

std::string Art::missing(const std::string& atlas) const {
  std::map<std::string, std::string> names;
  std::map<std::string, int> counts;
  for (const Picture& picture : _pictures) {
    if (!atlas.empty() && picture.atlas != atlas) continue;
    if (drawing(picture, picture.phone.none())) continue;
    names[picture.atlas] += "  " + picture.name + "\n";
    ++counts[picture.atlas];
  }
  std::string text;
  for (const auto& [name, list] : names) text += name + ": " + std::to_string(counts[name]) + "\n" + list;
  return text;
}

}  // namespace game
