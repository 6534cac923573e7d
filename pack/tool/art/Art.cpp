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

using platform::Error;
using platform::Result;

namespace game {
namespace {

// An atlas, or a full picture that is a file of its own; of both builds.
struct Output {
  std::string name, key;
  std::vector<const Picture*> pictures;
  std::vector<Bitmap> phone, web;
  std::atomic<size_t> open = 0;  // pictures still to be drawn
  std::atomic<bool> broken = false;

  bool isFile() const { return pictures[0]->atlas == "file"; }
  // The map's ground: large and without clear parts.
  bool isGround() const { return name.starts_with("ms") || name.starts_with("qms"); }
  double scale() const { return isFile() || isGround() ? 1 : atlasScale; }
  int quality() const { return name == "startup" ? 80 : 90; }  // the player waits for the first one
};

// jpg: each build has its own. Others: there is one for both.
Path placeOfFile(const std::string& name, bool web) {
  if (name.starts_with("embed/")) return name;
  return Path("graphics") / (name.ends_with(".jpg") ? web ? "web" : "mobile" : "") / name;
}

Result<void> writeFilePicture(const std::string& name, const Bitmap& bitmap, bool web, Baked& baked) {
  bool isJpeg = name.ends_with(".jpg"), isWebp = name.ends_with(".webp");
  return baked.write(name, placeOfFile(name, web),
                     isJpeg   ? asJpeg(bitmap)
                     : isWebp ? asWebp(bitmap)
                              : asPng(bitmap));
}

Result<void> writeAtlas(const Output& output, bool web, Baked& baked) {
  std::vector<AtlasPicture> pictures;
  for (size_t i = 0; i < output.pictures.size(); ++i) {
    const Bitmap& bitmap = (web ? output.web : output.phone)[i];
    const Picture& picture = *output.pictures[i];
    if (!bitmap.size.none())
      pictures.push_back({picture.name, bitmap, web ? picture.web : picture.phone, picture.frame});
  }
  if (pictures.empty()) return {};
  std::string file = output.name + (output.isGround() ? ".jpg" : ".webp");
  auto atlas = makeAtlas(pictures, file, output.scale());
  if (!atlas) return Error{atlas.error()};
  Path folder = Path("graphics") / (web ? "web" : "mobile");
  auto done =
      baked.write(output.name, folder / file,
                  output.isGround() ? asJpeg(atlas->texture) : asWebp(atlas->texture, output.quality()));
  return done ? baked.write(output.name, folder / (output.name + ".xml"), atlas->description) : done;
}

Result<void> write(const Output& output, bool web, Baked& baked) {
  if (!output.isFile()) return writeAtlas(output, web, baked);
  const Bitmap& bitmap = (web ? output.web : output.phone)[0];
  return bitmap.size.none() ? Result<void>() : writeFilePicture(output.name, bitmap, web, baked);
}

void finish(Output& output, Baked& baked, Report& report) {
  if (output.broken) return;
  for (bool web : {false, true}) {
    if (auto done = write(output, web, baked); !done) return report.fault(done.error());
  }
  baked.done(output.name, output.key);
  output.phone.clear(), output.web.clear();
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
  // A skeleton that nobody has drawn yet gets a dot in its atlas, since the game asks for the atlas.
  for (Picture figure : _skeletons.missing()) {
    figure.phone = figure.web = {1, 1};
    _pictures.push_back(std::move(figure));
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

Result<Bitmap> Art::draw(const Picture& picture, bool web, double scale) const {
  Extent extent = web ? picture.web : picture.phone;
  if (extent.none()) return Bitmap();
  Size size = extent.pixels(scale);
  const Drawing* drawing = this->drawing(picture, web);
  if (!drawing) return drawSvg(standIn, size, Fit::stretch);
  Fit fit = drawing->full ? Fit::cover : Fit::stretch;
  auto bitmap =
      drawing->copies ? drawing->copies->draw(*drawing->svg, size, fit) : drawSvg(*drawing->svg, size, fit);
  if (!bitmap) return Error{drawing->where + ": " + bitmap.error()};
  if (drawing->hue != 0) turnHue(*bitmap, drawing->hue);
  return bitmap;
}

void Art::bake(Baked& baked, Report& report) const {
  bakeFonts(baked, report);
  bakePictures(baked, report);
  bakeClips(_roots, _pack / "animations.tsv", _pack / "tool/art", baked, report);
  bakeParticles(_roots, baked, report);
}

void Art::bakeFonts(Baked& baked, Report& report) const {
  std::string key = Key().addFiles(filesBelow(_pack / "tool/art")).text();
  if (baked.current("fonts", key)) return;
  auto done = bakeFontPages(baked);
  if (done) done = bakeBitmapFonts(baked);
  if (done)
    baked.done("fonts", key);
  else
    report.fault(done.error());
}

std::string Art::keyOf(const std::vector<const Picture*>& pictures) const {
  Key key;
  for (const Picture* p : pictures) {
    key.add(p->name).add(p->frame ? "frame" : "");
    for (double length : {p->phone.width, p->phone.height, p->web.width, p->web.height}) {
      key.add(std::to_string(length));
    }
    for (bool web : {false, true}) {
      const Drawing* from = drawing(*p, web);
      if (from) key.add(*from->svg).add(std::to_string(from->hue));
    }
  }
  return key.text();
}

void Art::bakePictures(Baked& baked, Report& report) const {
  std::string tool = Key().addFiles(filesBelow(_pack / "tool/art")).text();
  std::map<std::string, std::vector<const Picture*>> named;
  for (const Picture& picture : _pictures) {
    named[picture.atlas == "file" ? picture.name : picture.atlas].push_back(&picture);
  }
  std::deque<Output> outputs;
  std::vector<std::pair<Output*, size_t>> work;
  for (auto& [name, pictures] : named) {
    std::string key = Key().add(tool).add(keyOf(pictures)).text();
    if (baked.current(name, key)) continue;
    Output& output = outputs.emplace_back();
    output.name = name, output.key = key, output.pictures = pictures;
    output.phone.resize(pictures.size()), output.web.resize(pictures.size());
    output.open = pictures.size();
    for (size_t i = 0; i < pictures.size(); ++i) work.push_back({&output, i});
  }

  // The largest first, so that no core works on one of them alone in the end.
  std::stable_partition(work.begin(), work.end(), [](auto& one) { return one.first->isFile(); });
  parallel(work.size(), [&](size_t n) {
    auto [output, i] = work[n];
    const Picture& picture = *output->pictures[i];
    bool same = picture.phone == picture.web && drawing(picture, false) == drawing(picture, true);
    auto phone = draw(picture, false, output->scale());
    auto web = same ? phone : draw(picture, true, output->scale());
    for (auto [drawn, place] : {std::pair(&phone, &output->phone[i]), std::pair(&web, &output->web[i])}) {
      if (*drawn)
        *place = std::move(**drawn);
      else
        report.fault(drawn->error()), output->broken = true;
    }
    // The thread that has drawn the last picture writes the output.
    if (--output->open == 0) finish(*output, baked, report);
  });
}

}  // namespace game
