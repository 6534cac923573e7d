#include "pack/tool/data/Levels.h"

#include <algorithm>
#include <map>
#include <set>
#include <sstream>

#include "model/vos/LevelNumbers.h"
#include "pack/tool/Table.h"
#include "pack/tool/data/LevelRules.h"
#include "platform/base/Numbers.h"

using platform::Value;

namespace game {
namespace {

using Words = std::vector<std::string>;

// What else a level may set, a number each. LevelVO tells what they mean.
const std::set<std::string> settings = {"colors",
                                        "score",
                                        "moves",
                                        "buyerMoves",
                                        "bombMoves",
                                        "bombRate",
                                        "crateRate",
                                        "crateRate2",
                                        "mysteryRate",
                                        "tortoiseRate",
                                        "ladybugRate",
                                        "silverRate",
                                        "goldenRate",
                                        "waterBucketRate",
                                        "bossHits",
                                        "pigXmoves",
                                        "snowBallDropNumber",
                                        "snowBallMeltMoves",
                                        "wbucketHits",
                                        "spitterMovesIdle",
                                        "spitterRotation",
                                        "minionIntelligence",
                                        "minionsThrown",
                                        "vdollHits",
                                        "vdollIntelligence",
                                        "IB_1",
                                        "IB_2",
                                        "IB_3",
                                        "IB_4",
                                        "IB_5",
                                        "minThreshold",
                                        "rigEnabled",
                                        "rigKick",
                                        "rigLevelIncrease"};
constexpr int lastSlice = 309;  // of the land; none ends in 0
const std::set<std::string> texts = {"bossThrow", "addMoves", "failedAttempts", "toughSpots"};

Words words(const std::string& line) {
  std::istringstream stream(line);
  Words all;
  for (std::string word; stream >> word;) all.push_back(word);
  return all;
}

Value value(const std::string& word) {
  if (word == "true" || word == "false") return word == "true";
  return platform::strictNumber(word);
}

// "goal collectItems 3 20": twenty pieces of colour 3. Other goals have no colour.
Value goal(const Words& line) {
  Value made = Value::map({{"taskType", line[1]}});
  if (line.size() > 3) made.set("target", value(line[2]));
  made.set("amount", value(line.back()));
  return made;
}

Value placed(const Words& line) {
  return Value::map({{"col", value(line[2])}, {"row", value(line[3])}, {"type", line[1]}});
}

class Reader {
 public:
  Reader(const Path& file, std::vector<Level>& levels, Report& report)
      : _file("levels/" + file.filename().string()), _levels(levels), _report(report) {}

  void read(const std::string& text) {
    for (const std::string& line : split(text, '\n')) {
      ++_line;
      Words all = words(line);
      if (all.empty()) {
        _onBoard = false;
      } else if (_onBoard) {
        _levels.back().board.push_back(all);
      } else if (all[0] == "level" && all.size() == 3) {
        begin(all);
      } else if (_begun) {
        apply({_line, line});
      } else {
        _common.push_back({_line, line});
      }
    }
  }

 private:
  struct Line {
    int number;
    std::string text;
  };

  void begin(const Words& line) {
    Level level;
    level.number = value(line[1]).whole();
    level.mode = line[2];
    level.file = _file;
    level.line = _line;
    _levels.push_back(level);
    _begun = true;
    for (const Line& common : _common) apply(common);
  }

  void apply(const Line& line) {
    if (!readSetting(words(line.text), line.text))
      _report.fault(_file + ":" + std::to_string(line.number) + ": not understood: " + line.text);
  }

  bool readSetting(const Words& line, const std::string& text) {
    Level& level = _levels.back();
    const std::string& name = line[0];
    size_t count = line.size() - 1;
    if (name == "note") return true;
    if (name == "board" && !count) {
      _onBoard = true;
      level.boardLine = _line + 1;
    } else if (name == "wins" && (count == 1 || count == 2)) {
      level.wins = value(line[1]).whole();
      if (count == 2) level.carelessWins = value(line[2]).whole();
    } else if (name == "stars" && count == 2) {
      level.stars = Value::list({value(line[1]), value(line[2])});
    } else if (name == "goal" && (count == 2 || count == 3)) {
      Value goals = level.settings["tasks"];
      goals.push(goal(line));
      level.settings.set("tasks", goals);
    } else if (name == "animals" && count == 1) {
      level.settings.set("sliceAnim", line[1]);
    } else if (name == "quest" && count == 1) {
      level.settings.set("quid", line[1]);
    } else if (name == "under" && count == 3) {
      level.below.push(placed(line));
    } else if (name == "over" && count == 3) {
      level.above.push(placed(line));
    } else if (settings.contains(name) && count == 1) {
      level.settings.set(name, value(line[1]));
    } else if (texts.contains(name) && count) {
      level.settings.set(name, text.substr(name.size() + 1));
    } else {
      return false;
    }
    return true;
  }

  std::string _file;
  std::vector<Level>& _levels;
  Report& _report;
  int _line = 0;
  std::vector<Line> _common;  // what stands above the first level holds for all
  bool _begun = false, _onBoard = false;
};

// Where the painted path passes: a level's column and slice, then how its row ends.
void placeOnMap(const Path& table, std::vector<Level>& levels, Report& report) {
  const std::string empty = "empty row of slice ";
  auto rows = readTable(table);
  if (!rows) return report.fault(rows.error());
  std::map<int, const Row*> places;
  for (const Row& row : *rows) places[value(row[0]).whole()] = &row;
  for (Level& level : levels) {
    if (level.number >= TLEVELS_BEGIN) continue;
    auto place = places.find(level.number);
    if (place == places.end()) {
      report.fault(level.where() + ": " + table.filename().string() + " has no place for it");
      continue;
    }
    const Row& row = *place->second;
    auto land = [&](const std::string& slice) {
      int number = value(slice).whole();
      if (number < 1 || number > lastSlice || number % 10 == 0)
        report.fault(row.where + ": there is no slice " + slice);
      return slice;
    };
    level.settings.set("mapPos", value(row[1]));
    level.settings.set("mapSlice", value(land(row[2])));
    level.settings.set("mapNextRow", row[3] != "same row");
    if (row[3].starts_with(empty)) {
      level.settings.set("emptyRowNext", 1);
      level.settings.set("emptyRowSliceNum", land(row[3].substr(empty.size())));
    } else if (row[3] != "same row" && row[3] != "next row") {
      report.fault(row.where + ": not understood: " + row[3]);
    }
  }
}

}  // namespace

Value Level::row() const {
  std::string layout;
  for (const auto& slots : board) {
    if (!layout.empty()) layout += ',';
    for (size_t i = 0; i < slots.size(); ++i) layout += (i ? " " : "") + slots[i];
  }
  Value made = Value::list({number, mode, stars, settings, layout});
  if (below.size() || above.size()) made.push(below);
  if (above.size()) {
    made.push(nullptr);  // two places that nobody reads
    made.push(nullptr);
    made.push(above);
  }
  return made;
}

std::vector<Level> readLevels(const Path& folder, Report& report) {
  std::vector<Level> levels;
  for (const Path& file : filesBelow(folder, ".txt")) {
    if (auto text = readFile(file))
      Reader(file, levels, report).read(*text);
    else
      report.fault(text.error());
  }
  std::stable_sort(levels.begin(), levels.end(),
                   [](const Level& a, const Level& b) { return a.number < b.number; });
  placeOnMap(folder / "map.tsv", levels, report);
  for (size_t i = 0; i < levels.size(); ++i) {
    checkLevel(levels[i], report);
    if (i && levels[i].number == levels[i - 1].number) {
      report.fault(levels[i].where() + ": level " + std::to_string(levels[i].number) +
                   " is there twice, also at " + levels[i - 1].where());
    }
  }
  return levels;
}

}  // namespace game
