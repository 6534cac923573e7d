#include "pack/tool/art/Clips.h"

#include <set>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Atlas.h"
#include "pack/tool/art/Svg.h"
#include "platform/base/Json.h"
#include "platform/base/Zip.h"

using platform::Bytes;
using platform::Error;
using platform::Result;
using platform::Value;

namespace game {
namespace {

constexpr double clipScale = 1.25;  // pixels a unit: they are large, and never at rest

Bytes bytesOf(const std::string& text) { return {text.begin(), text.end()}; }

Result<std::vector<AtlasPicture>> drawPictures(const Path& folder) {
  std::vector<Path> files = filesBelow(folder, ".svg");
  std::vector<AtlasPicture> pictures(files.size());
  std::vector<std::string> faults(files.size());
  parallel(files.size(), [&](size_t i) {
    auto svg = readFile(files[i]);
    auto size = svgSize(svg ? *svg : "");
    Extent extent = size ? Extent{double(size->width), double(size->height)} : Extent();
    auto bitmap =
        size ? drawSvg(*svg, extent.pixels(clipScale), Fit::stretch) : Result<Bitmap>(Error{size.error()});
    if (!bitmap)
      faults[i] = files[i].string() + ": " + bitmap.error();
    else
      pictures[i] = {files[i].lexically_relative(folder).replace_extension(), *bitmap, extent, true};
  });
  for (const std::string& fault : faults) {
    if (!fault.empty()) return Error{fault};
  }
  return pictures;
}

// Every layer shows a picture of the folder, a clip of the file, or a text.
Result<void> check(const Value& data, const std::vector<AtlasPicture>& pictures) {
  std::set<std::string> known, clips;
  for (const AtlasPicture& picture : pictures) known.insert(picture.name);
  for (const Value& clip : data["clips"].items()) clips.insert(clip["name"].text());
  if (clips.empty()) return Error{"expected clips"};
  for (const Value& clip : data["clips"].items()) {
    for (const Value& layer : clip["layers"].items()) {
      const std::string &image = layer["image"].text(), &child = layer["clip"].text();
      if (!image.empty() && !known.contains(image))
        return Error{clip["name"].text() + " shows " + image + ", which isn't drawn"};
      if (!child.empty() && !clips.contains(child))
        return Error{clip["name"].text() + " shows " + child + ", which isn't there"};
    }
  }
  return {};
}

Result<Bytes> makeFile(const Path& folder) {
  auto text = readFile(folder / "clips.json");
  if (!text) return Error{text.error()};
  auto data = platform::parseJson(*text);
  std::string where = (folder / "clips.json").string() + ": ";
  if (!data) return Error{where + data.error()};
  auto pictures = drawPictures(folder);
  if (!pictures) return Error{pictures.error()};
  if (auto good = check(*data, *pictures); !good) return Error{where + good.error()};
  auto atlas = makeAtlas(*pictures, "atlas.webp", clipScale);
  if (!atlas) return Error{where + atlas.error()};
  std::pair<std::string, Bytes> files[] = {{"clips.json", bytesOf(platform::writeJson(*data))},
                                           {"atlas.xml", bytesOf(atlas->description)},
                                           {"atlas.webp", bytesOf(asWebp(atlas->texture))}};
  return platform::writeZip(files);
}

// The table gives them no atlas: nothing shows them at present.
std::set<std::string> unusedClips(const Path& table) {
  std::set<std::string> unused;
  auto rows = readTable(table);
  if (!rows) return unused;  // told by the skeletons
  for (const Row& row : *rows)
    if (row[2] == "-") unused.insert(row[1]);
  return unused;
}

}  // namespace

void bakeClips(const std::vector<Path>& roots, const Path& table, const Path& tool, Baked& baked,
               Report& report) {
  std::set<std::string> unused = unusedClips(table);
  std::string toolKey = Key().addFiles(filesBelow(tool)).text();
  std::error_code none;
  for (const Path& root : roots) {
    for (const auto& folder : std::filesystem::directory_iterator(root / "clips", none)) {
      std::string name = folder.path().filename();
      if (unused.contains(name)) continue;
      std::string key = Key().add(toolKey).addFiles(filesBelow(folder.path())).text();
      if (baked.current("clips/" + name, key)) continue;
      auto bytes = makeFile(folder.path());
      if (!bytes) {
        report.fault(bytes.error());
        continue;
      }
      for (const char* build : {"mobile", "web"}) {
        Path file = name == "egl" ? Path("animations/egl.zip") : Path("native") / (name + ".clip");
        std::string_view all = platform::asText(*bytes);
        auto done = baked.write("clips/" + name, Path("graphics") / build / file, all);
        if (!done) report.fault(done.error());
      }
      baked.done("clips/" + name, key);
    }
  }
}

void bakeParticles(const std::vector<Path>& roots, Baked& baked, Report& report) {
  for (const Path& root : roots) {
    for (const Path& file : filesBelow(root / "particles", ".json")) {
      std::string key = Key().addFiles({file}).text(), name = file.filename();
      if (baked.current("particles/" + name, key)) continue;
      auto text = readFile(file);
      auto data = platform::parseJson(text ? *text : "");
      auto done = data ? baked.write("particles/" + name, "embed/" + name, platform::writeJson(*data))
                       : Result<void>(Error{file.string() + ": " + data.error()});
      if (done)
        baked.done("particles/" + name, key);
      else
        report.fault(done.error());
    }
  }
}

std::vector<Picture> missingClips(const std::vector<Path>& roots, const Path& table) {
  std::set<std::string> made;
  for (const Path& root : roots) {
    for (const Path& file : filesBelow(root / "particles", ".json")) made.insert(file.stem());
    for (const Path& file : filesBelow(root / "clips", "clips.json")) {
      made.insert(file.parent_path().filename());
      auto text = readFile(file);
      auto data = platform::parseJson(text ? *text : "");
      if (!data) continue;  // told when it's baked
      for (const Value& clip : (*data)["clips"].items()) made.insert(clip["name"].text());
    }
  }
  std::vector<Picture> missing;
  auto rows = readTable(table);
  if (!rows) return missing;  // told by the skeletons
  for (const Row& row : *rows) {
    if (row[0] == "skeleton") continue;
    for (const std::string& name : writtenOut(row[1])) {
      if (!made.contains(name))
        missing.push_back({.name = row[0] + " " + name, .atlas = row[2], .where = row.where});
    }
  }
  return missing;
}

}  // namespace game
