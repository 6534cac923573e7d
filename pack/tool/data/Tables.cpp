#include "pack/tool/data/Tables.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Json.h"

using platform::Value;

namespace game {
namespace {

constexpr double webText = 0.8, smallestWebText = 16;

// Maps are merged, everything else is replaced.
void putOver(Value& below, const Value& above) {
  for (const auto& [key, value] : above.entries()) {
    Value old = below[key];
    if (old.isMap() && value.isMap())
      putOver(old, value);
    else
      below.set(key, value);
  }
}

// "#RRGGBB" as the number that the game reads.
Value color(const Value& text) {
  const std::string& written = text.text();
  if (written.size() != 7 || written[0] != '#') return text;
  double number = platform::strictNumber("0x" + written.substr(1));
  return std::isnan(number) ? text : Value(number);
}

Value readJson(const Path& file, Report& report) {
  std::string name = file.parent_path().filename() / file.filename();
  auto text = readFile(file);
  if (!text) {
    report.fault(text.error());
    return {};
  }
  auto value = platform::parseJson(*text);
  if (!value) report.fault(name + ": " + value.error());
  return value ? *value : Value();
}

}  // namespace

Tables::Tables(const Path& folder, Report& report) {
  for (const Path& file : filesBelow(folder / "tables", ".json")) {
    _tables.set(file.stem().string(), readJson(file, report));
  }
  Value layout = Value::map();
  for (const Path& file : filesBelow(folder / "layout", ".json")) {
    Value views = readJson(file, report);
    if (file.stem() == "styles") {
      _styles = views;
      continue;
    }
    for (const auto& [view, places] : views.entries()) {
      if (layout.has(view))
        report.fault("layout/" + file.filename().string() + ": " + view + " is there twice");
      layout.set(view, places);
    }
  }
  _tables.set("LAYOUT", layout);
}

Value Tables::forBuild(Build build) const { return resolve(_tables, build); }

Value Tables::resolve(const Value& value, Build build) const {
  if (value.isText()) return color(value);
  if (value.isList()) {
    Value items = Value::list();
    for (const Value& item : value.items()) items.push(resolve(item, build));
    return items;
  }
  if (!value.isMap()) return value;
  Value made = plain(value, build);
  if (build == Build::web && made["size"].isNumber()) {
    made.set("size", std::max(std::round(made["size"].number() * webText), smallestWebText));
  }
  const Value& own = value[build == Build::web ? "web" : "phone"];
  if (own.isMap()) putOver(made, plain(own, build));
  return made;
}

// A map without what only one build has.
Value Tables::plain(const Value& map, Build build) const {
  Value made = map.has("like") ? plain(_styles[map["like"].text()], build) : Value::map();
  for (const auto& [key, part] : map.entries()) {
    if (key != "like" && key != "web" && key != "phone") made.set(key, resolve(part, build));
  }
  return made;
}

}  // namespace game
