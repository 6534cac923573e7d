#include "pack/tool/data/LevelRules.h"

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "pack/tool/Table.h"

using platform::Value;

namespace game {
namespace {

constexpr size_t mostSlots = 9;

// A slot's code, in its parts: piece, colour or a basket's colours, cover, ladybird, what lies on the tile.
struct Slot {
  std::string code, piece, color, state, ladybird, tile;

  bool plain() const { return piece.empty() || piece == "o"; }
  // What it lines up with: its colour, or other coins or berries.
  std::string line() const {
    if (piece == "b" || piece == "g" || piece == "G") return piece;
    return plain() || std::string("_|+B?").find(piece) != std::string::npos ? color : "";
  }
};

bool readSlot(const std::string& code, Slot& slot) {
  static const std::regex form(
      R"((-|o|O|A(?::[0-6])?|K(?:\)([1-6.]+)\)[0-9.]+)?|k([1-6]):[0-9]+|t:[1-8]|=\)?|[sS$@#CcB?_|+%&bgGTVvmPMnWUIiLEf])?)"
      R"(([1-6])?([/X*])?(u)?([jJdDe])?)");
  std::smatch parts;
  if (!std::regex_match(code, parts, form)) return false;
  slot = {code, parts[1], parts[2].str() + parts[3].str() + parts[4].str(), parts[5], parts[6], parts[7]};
  return true;
}

// What a goal's items come from: pieces on the board, or settings that bring new ones. Some never run out.
struct Source {
  const char* pieces;
  bool endless = false;
  std::vector<const char*> rates = {};
  const char* springs = "";  // pieces that make new ones for ever
};

const std::map<std::string, Source> sources = {
    {"collectCrates", {"=", false, {"crateRate", "crateRate2"}}},
    {"collectCBaskets", {"kK"}},
    {"collectMoles", {"M"}},
    {"collectTortoise", {"T", false, {"tortoiseRate"}, "n"}},
    {"collectCages", {"Vv"}},
    {"collectToadstools", {"f", true}},
    {"collectWaterSpots", {"eE", false, {"waterBucketRate"}}},
    {"collectLadybugs", {"u", false, {"ladybugRate"}}},
    {"collectSpiderwebs", {"c", true, {}, "C"}},
    {"collectBlueberries", {"b", false, {}, "W"}},
    {"collectCoins", {"gG", false, {"silverRate", "goldenRate"}}},
};

const std::set<std::string> thrown = {"egg",     "stone1", "stone2", "stone3",       "stone4", "stone5",
                                      "blocker", "iced",   "locked", "doubleLocked", "sack",   "minion"};

class Rules {
 public:
  Rules(const Level& level, Report& report) : _level(level), _report(report) {}

  void check() {
    checkNumbers();
    if (!readBoard()) return;
    checkLines();
    checkLargePieces();
    checkPlaced();
    checkNeeds();
    checkGoals();
  }

 private:
  void fault(const std::string& text) { _report.fault(_level.where() + ": " + text); }
  void faultAt(size_t row, const std::string& text) { _report.fault(_level.whereRow(row) + ": " + text); }

  int setting(const char* name) const { return _level.settings[name].whole(); }

  void checkNumbers() {
    for (const char* name : {"colors", "score", "moves"}) {
      if (setting(name) < 1) fault(std::string("no ") + name);
    }
    if (setting("colors") > 6) fault("there are 6 colours");
    int first = _level.stars[0].whole(), second = _level.stars[1].whole();
    if (!(0 < first && first < second && second < 100)) fault("stars: two rising percentages below 100");
  }

  bool readBoard() {
    if (_level.board.empty() || _level.board.size() > mostSlots) {
      fault("a board has 1 to 9 rows");
      return false;
    }
    bool good = true;
    for (size_t y = 0; y < _level.board.size(); ++y) {
      const auto& codes = _level.board[y];
      if (codes.size() > mostSlots || codes.size() != _level.board[0].size()) {
        faultAt(y, "rows are equally long and have at most 9 slots");
        good = false;
      }
      _slots.emplace_back();
      for (const std::string& code : codes) good &= readInto(y, code);
    }
    return good;
  }

  bool readInto(size_t y, const std::string& code) {
    Slot slot;
    if (!readSlot(code, slot)) {
      faultAt(y, "unknown slot " + code);
      return false;
    }
    if (std::ranges::any_of(slot.color, [&](char color) { return color - '0' > setting("colors"); }))
      faultAt(y, code + ": the level has fewer colours");
    if (std::ranges::count(slot.color, '.') > 3) faultAt(y, code + ": a basket has room for four colours");
    // The board is filled by colour first: so no line stands ready when the blasts are put there.
    static const std::map<std::string, std::string> blasts = {{"_", "4"}, {"|", "1"}, {"+", "235"}};
    auto blast = blasts.find(slot.piece);
    if (blast != blasts.end() && (slot.color.empty() || blast->second.find(slot.color) == std::string::npos))
      faultAt(y, code + ": this blast needs its colour, of " + blast->second);
    if (!slot.ladybird.empty() && !slot.plain()) faultAt(y, code + ": ladybirds ride on plain pieces");
    if (_level.number == 1 &&
        !(code == "-" || (slot.plain() && slot.state + slot.ladybird + slot.tile == ""))) {
      faultAt(y, code + ": level 1 has only plain pieces, nothing else is loaded yet");
    }
    _slots[y].push_back(slot);
    return true;
  }

  const Slot& at(size_t y, size_t x) const {
    static const Slot gap{"-", "-", "", "", "", ""};
    return y < _slots.size() && x < _slots[y].size() ? _slots[y][x] : gap;
  }

  template <class Look>
  void eachSlot(Look look) const {
    for (size_t y = 0; y < _slots.size(); ++y) {
      for (size_t x = 0; x < _slots[y].size(); ++x) look(y, x, _slots[y][x]);
    }
  }

  void checkLines() {
    eachSlot([&](size_t y, size_t x, const Slot& slot) {
      std::string line = slot.line();
      if (line.empty()) return;
      if ((at(y, x + 1).line() == line && at(y, x + 2).line() == line) ||
          (at(y + 1, x).line() == line && at(y + 2, x).line() == line)) {
        faultAt(y, "three of " + line + " in a line");
      }
    });
  }

  // The first slot of a large piece tells what it is, the others repeat its letter.
  void checkLargePieces() {
    std::set<const Slot*> taken;
    eachSlot([&](size_t y, size_t x, const Slot& slot) {
      char letter = slot.piece.empty() ? ' ' : slot.piece[0];
      if ((letter != 'A' && letter != 'K' && letter != 'W') || taken.contains(&slot)) return;
      bool wide = letter != 'W';
      if (wide && slot.piece.size() == 1) faultAt(y, slot.code + ": its upper left slot must tell more");
      for (auto [down, right] : {std::pair(1, 0), {0, 1}, {1, 1}}) {
        if (right && !wide) continue;
        const Slot& other = at(y + down, x + right);
        if (other.piece != std::string(1, letter)) {
          faultAt(y, slot.code + (wide ? ": fills two by two slots" : ": fills the slot below, too"));
          return;
        }
        taken.insert(&other);
      }
    });
  }

  void checkPlaced() {
    for (const Value& item : _level.below.items()) checkPlace(item, {"spinCW", "spinCCW"}, 2);
    for (const Value& item : _level.above.items()) checkPlace(item, {"rt", "rb", "rl", "rr"}, 1);
  }

  void checkPlace(const Value& item, const std::set<std::string>& types, int size) {
    const std::string& type = item["type"].text();
    if (!types.contains(type)) fault("unknown " + type);
    for (int y = 0; y < size; ++y) {
      for (int x = 0; x < size; ++x) {
        if (at(item["row"].whole() + y, item["col"].whole() + x).code == "-")
          fault(type + " lies beside the board");
      }
    }
  }

  // How many slots hold one of these pieces; a large one counts once.
  int count(const std::string& letters) const {
    int found = 0;
    eachSlot([&](size_t, size_t, const Slot& slot) {
      std::string parts = slot.piece.substr(0, 1) + slot.ladybird + slot.tile;
      if (slot.piece != "K" && parts.find_first_of(letters) != std::string::npos) ++found;
    });
    return found;
  }

  void checkNeeds() {
    auto need = [&](bool when, const char* name) {
      if (when && setting(name) < 1) fault(std::string("needs ") + name);
    };
    need(count("B") || setting("bombRate"), "bombMoves");
    need(count("L"), "vdollHits");
    need(count("I"), "minionsThrown");
    need(count("A"), "bossHits");
    need(setting("snowBallDropNumber"), "snowBallMeltMoves");
    for (const std::string& pair : split(_level.settings["bossThrow"].text(), ',')) {
      std::string name =
          pair.substr(pair.find_first_not_of(' '), pair.find(':') - pair.find_first_not_of(' '));
      if (!thrown.contains(name)) fault("bossThrow: unknown " + name);
      if (name == "minion" && !count("iI")) fault("bossThrow: a minion needs wasps on the board");
    }
  }

  void checkGoals() {
    auto goals = _level.settings["tasks"].items();
    if (_level.mode == "boss") {
      if (!count("A")) fault("no boss on the board");
      if (!goals.empty()) fault("whoever beats a boss has won: other goals need \"tasks\"");
      return;
    }
    if (_level.mode != "tasks") fault("unknown mode " + _level.mode);
    if (goals.empty() || goals.size() > 4) fault("a level has 1 to 4 goals");
    for (const Value& goal : goals) checkGoal(goal);
  }

  void checkGoal(const Value& goal) {
    const std::string& type = goal["taskType"].text();
    int amount = goal["amount"].whole(), target = goal["target"].whole();
    if (amount < 1) fault(type + ": no amount");
    if (_level.number == 1 && type != "collectItems")
      fault("level 1 collects pieces, nothing else is loaded yet");
    if (type == "collectAllItems") return;
    if (type == "collectItems") {
      if (target < 1 || target > setting("colors"))
        fault("collectItems: no colour " + std::to_string(target));
      return;
    }
    auto found = sources.find(type);
    if (found == sources.end()) return fault("unknown goal " + type);
    const Source& source = found->second;
    int there = count(source.pieces);
    for (const char* rate : source.rates) {
      if (setting(rate)) return;
    }
    if (count(source.springs) || (source.endless && there)) return;
    if (there < amount)
      fault(type + ": wants " + std::to_string(amount) + ", the board has " + std::to_string(there));
  }

  const Level& _level;
  Report& _report;
  std::vector<std::vector<Slot>> _slots;
};

}  // namespace

void checkLevel(const Level& level, Report& report) { Rules(level, report).check(); }

}  // namespace game
