#include "pack/tool/data/GameData.h"

#include <algorithm>
#include <chrono>

#include "pack/tool/Table.h"
#include "pack/tool/data/References.h"
#include "pack/tool/data/Texts.h"
#include "platform/base/Json.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"

using platform::Value;

namespace game {
namespace {

// The table SOUNDS. Music isn't in it.
Value readSounds(const Path& table, Report& report) {
  Value sounds = Value::map();
  auto rows = readTable(table);
  if (!rows) {
    report.fault(rows.error());
    return sounds;
  }
  for (const Row& row : *rows) {
    if (row[1] != "effect") continue;
    for (const std::string& id : writtenOut(row[0])) {
      sounds.set(id, Value::map({{"volume", platform::strictNumber(row[4])}, {"synch", row[5] == "yes"}}));
    }
  }
  return sounds;
}

// The start screen's animals move while the game data is still on its way.
Value skeletonsOf(const Value& all, bool startScreen) {
  Value chosen = Value::list();
  for (const Value& skeleton : all.items())
    if ((skeleton["name"].text() == "startAnim") == startScreen) chosen.push(skeleton);
  return chosen;
}

// What the game shows before it has all the rest, and what it says when it can't get it: the alert for that,
// its texts and their places.
Value firstData(const Value& data, const Value& animations) {
  Value locales = Value::list();
  for (const Value& locale : data["LOCALES"].items()) {
    Value keys = Value::map();
    for (const auto& [key, text] : locale["keys"].entries())
      if (key == "button_ok" || key.starts_with("alert_serverError_")) keys.set(key, text);
    locales.push(Value::map({{"id", locale["id"]}, {"keys", keys}}));
  }
  Value layout = Value::map();
  for (const char* view : {"PanelRibbon", "ServerErrorAlert"}) layout.set(view, data["LAYOUT"][view]);
  return Value::map({{"LOCALES", locales}, {"LAYOUT", layout}, {"ANIMATIONS", animations}});
}

void write(const Path& file, std::string_view bytes, Report& report) {
  if (auto written = writeFile(file, bytes); !written) report.fault(written.error());
}

}  // namespace

void bakeGameData(const Path& pack, const Skeletons& skeletons, const Path& out, Baked& baked,
                  Report& report) {
  Path folder = pack / "data";
  Value animations[] = {skeletons.data(false), skeletons.data(true)};
  std::vector<Path> sources = filesBelow(folder);
  sources.push_back(pack / "sounds.tsv");
  std::string key = Key()
                        .addFiles(filesBelow(pack / "tool/data"))
                        .addFiles(sources)
                        .add(platform::writeJson(animations[0]))
                        .text();
  if (sources.size() == 1 || baked.current("gameData", key)) return;

  size_t faults = report.count();
  Value levels = Value::list(), texts = readTexts(folder / "texts", report);
  for (const Level& level : readLevels(folder / "levels", report)) levels.push(level.row());
  Tables tables(folder, report);
  for (Build build : {Build::phone, Build::web}) {
    bool web = build == Build::web;
    Value data = Value::map(
        {{"LOCALES", texts}, {"ANIMATIONS", skeletonsOf(animations[web], false)}, {"LEVELS", levels}});
    data.set("SOUNDS", readSounds(pack / "sounds.tsv", report));
    Value written = tables.forBuild(build);
    for (const auto& [name, table] : written.entries()) data.set(name, table);
    checkReferences(data, build, folder, report);
    if (report.count() > faults) continue;
    std::string name = web ? "webData" : "mobileData";
    write(out / (name + ".json"), platform::writeJson(data), report);
    std::string early = platform::writeJson(firstData(data, skeletonsOf(animations[web], true)));
    if (auto first = baked.write("gameData", "embed/" + name + ".json", early); !first)
      report.fault(first.error());
    platform::Bytes bytes = platform::deflate(platform::writeAmf3(data));
    write(out / (name + ".bin"), platform::asText(bytes), report);
  }
  if (auto games = readFile(folder / "games.json"))
    write(out / "games.json", *games, report);
  else
    report.fault(games.error());
  if (report.count() == faults) baked.done("gameData", key);
}

// A revision follows from what is in the files: who has them already needn't load them again after another
// bake. Phones take only a larger one for newer, so theirs is the time at which the data last changed here.
void bakeConfig(const Path& pack, const Path& out, Report& report) {
  if (!std::filesystem::exists(pack / "data/config.json")) return;
  auto text = readFile(pack / "data/config.json");
  auto config = text ? platform::parseJson(*text) : platform::Error{text.error()};
  if (!config) return report.fault("config.json: " + config.error());
  std::error_code none;
  auto changed =
      std::chrono::file_clock::to_sys(std::filesystem::last_write_time(out / "mobileData.bin", none));
  config->set("dataRev",
              std::chrono::duration_cast<std::chrono::seconds>(changed.time_since_epoch()).count());
  auto revision = [&](const std::vector<Path>& files) { return Key().addFiles(files).number(); };
  config->set("webDataRev", revision({out / "webData.bin"}));
  std::vector<Path> graphics = filesBelow(out / "graphics");
  std::erase_if(graphics, [&](const Path& file) { return file.parent_path() == out / "graphics/mobile"; });
  config->set("graphicsRev", revision(graphics));
  config->set("soundsRev", revision(filesBelow(out / "sounds")));
  write(out / "config.json", platform::writeJson(*config), report);
}

}  // namespace game
