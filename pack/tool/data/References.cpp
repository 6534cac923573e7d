#include "pack/tool/data/References.h"

#include <algorithm>
#include <map>
#include <set>

#include "model/vos/LevelNumbers.h"
#include "pack/tool/Table.h"

using platform::Value;

namespace game {
namespace {

class References {
 public:
  References(const Value& data, Build build, const Path& folder, Report& report)
      : _data(data), _build(build == Build::web ? "web" : "phone"), _folder(folder), _report(report) {}

  void check() {
    checkKeys("keys.tsv", _data);
    checkKeys("layout.tsv", _data["LAYOUT"]);
    if (_build == "phone") checkTextSizes(_data["LAYOUT"], "");
    readLevels();
    checkTexts();
    checkProducts();
    checkBoosters();
    checkTutorials();
    checkMap();
    checkQuests();
    checkPool();
  }

 private:
  // "file:line: text" for the first line of a table that holds a word.
  void fault(const std::string& table, const std::string& word, const std::string& text) {
    std::string where = "tables/" + table + ".json";
    auto source = readFile(_folder / where);
    int line = 0;
    for (const std::string& written : split(source ? *source : "", '\n')) {
      ++line;
      if (written.find(word) == std::string::npos) continue;
      where += ":" + std::to_string(line);
      break;
    }
    _report.fault(where + ": " + text);
  }

  // The lists of all keys: path, build, form, meaning.
  void checkKeys(const std::string& name, const Value& root) {
    auto rows = readTable(_folder / name);
    if (!rows) return _report.fault(rows.error());
    for (const Row& row : *rows) {
      if (row[1] != "both" && row[1] != _build) continue;
      for (const std::string& path : writtenOut(row[0])) {
        if (!holds(root, path, row[2])) {
          _report.fault(row.where + ": " + path + " (" + row[2] + ") is missing on the " + _build);
        }
      }
    }
  }

  // "info[].range": the range of each entry of info.
  bool holds(const Value& from, const std::string& path, const std::string& form) {
    if (path.empty()) return fits(from, form);
    if (path.starts_with("[]")) {
      for (const Value& item : from.items()) {
        if (!holds(item, path.substr(path.size() > 2 ? 3 : 2), form)) return false;
      }
      return from.isList();
    }
    size_t end = path.find_first_of(".[");
    const Value& child = from[path.substr(0, end)];
    if (end == std::string::npos) return fits(child, form);
    return holds(child, path.substr(path[end] == '.' ? end + 1 : end), form);
  }

  static bool fits(const Value& value, const std::string& form) {
    static const std::map<std::string, std::vector<const char*>> fields = {
        {"rect", {"x", "y", "width", "height"}},
        {"point", {"x", "y"}},
        {"place", {"x", "y"}},
        {"style", {"font", "size", "width", "height"}}};
    auto wanted = fields.find(form);
    if (wanted == fields.end()) return !value.isUndefined();
    for (const char* field : wanted->second) {
      if (!value.has(field)) return false;
    }
    return true;
  }

  void checkTextSizes(const Value& place, const std::string& path) {
    double size = place["size"].number();
    if (place.has("font") && size < smallestPhoneText)
      _report.fault("layout" + path + ": its text is " + std::to_string(int(size)) +
                    " units high; on phones " + std::to_string(int(smallestPhoneText)) +
                    " are needed to read it");
    for (const auto& [name, part] : place.entries()) checkTextSizes(part, path + "." + name);
  }

  void readLevels() {
    for (const Value& row : _data["LEVELS"].items()) _levels[row[0].whole()] = row;
  }

  void needText(const std::string& table, const std::string& word, const std::string& key) {
    if (!_data["LOCALES"][0]["keys"].has(key)) fault(table, word, "there is no text " + key);
  }

  void checkTexts() {
    for (const Value& helper : _data["HELPERS"].items()) {
      needText("HELPERS", helper[0].text(), "helper_" + helper[0].text());
      needText("HELPERS", helper[0].text(), "helper_" + helper[0].text() + "_descr");
    }
    for (const char* group : {"lives", "special_offers", "special_sale"}) {
      for (const Value& product : _data["PRODUCTS"][group].items()) {
        const std::string& id = product["id"].text();
        needText("PRODUCTS", id, product["locale"].text("product_" + id));
      }
    }
  }

  // Only who has paid would notice.
  void checkProducts() {
    static const std::set<std::string> lives = {"refill", "slot", "day", "week"};
    std::set<std::string> ids, sales = {""};
    for (const Value& sale : _data["PRODUCTS"]["special_sale"].items()) sales.insert(sale["id"].text());
    for (const std::string group : {"coins", "cash", "lives", "special_offers", "special_sale"}) {
      for (const Value& pack : _data["PRODUCTS"][group].items()) {
        const std::string &id = pack["id"].text(), &sale = pack["specialSale"].text();
        const Value& award = pack["award"];
        std::string line = "\"id\": \"" + id + '"';
        if (!ids.insert(id).second) fault("PRODUCTS", line, "two packs have the id " + id);
        if (!sales.contains(sale)) fault("PRODUCTS", line, "there is no special_sale " + sale);
        if (group == "lives" ? !lives.contains(award.text()) : award.whole() < 1)
          fault("PRODUCTS", line, "not understood: the award of pack " + id);
      }
    }
  }

  // What levels offer by name, when the moves have run out.
  void checkBoosters() {
    if (std::ranges::none_of(_data["HELPERS"].items(),
                             [](const Value& row) { return row[0] == "extraMoves"; }))
      fault("HELPERS", "", "there is no extraMoves, which levels offer");
  }

  void checkTutorials() {
    for (const Value& step : _data["TUTORIALS"].items()) {
      const std::string& id = step["id"].text();
      needText("TUTORIALS", id, "tutorial_" + id);
      for (const char* field : {"panel", "bubble", "touchBubble", "arrow"}) needObject(id, step[field]);
      for (const char* field : {"bubbles", "touchBubbles"}) {
        for (const Value& object : step[field].items()) needObject(id, object);
      }
    }
  }

  void needObject(const std::string& step, const Value& name) {
    if (!name.isText() || _data["LAYOUT"]["TutorialObjects"].has(name.text())) return;
    fault("TUTORIALS", step, "the layout has no TutorialObjects." + name.text());
  }

  void checkMap() {
    int last = 0;
    while (_levels.contains(last + 1)) ++last;
    for (const auto& [number, level] : _levels) {
      if (number > last && number < TLEVELS_BEGIN)
        fault("CONFIG", "maxLevel", "there is no level " + std::to_string(last + 1));
      for (const std::string& id : split(level[3]["sliceAnim"].text(), ',')) needAnimal(number, id);
    }
    if (_data["CONFIG"]["LEVELS_BATCHING"]["maxLevel"].whole() != last) {
      fault("CONFIG", "maxLevel", "the last level is " + std::to_string(last));
    }
  }

  void needAnimal(int level, const std::string& id) {
    for (const Value& animal : _data["MAP_ANIMATIONS"].items()) {
      if (animal["id"].text() == id) return;
    }
    fault("MAP_ANIMATIONS", "", "there is no " + id + ", which level " + std::to_string(level) + " wants");
  }

  void checkQuests() {
    std::map<std::string, int> sizes;
    for (const auto& [number, level] : _levels) {
      if (number >= QLEVELS_BEGIN) ++sizes[level[3]["quid"].text()];
    }
    for (const Value& quest : _data["QUESTS"].items()) {
      const std::string& id = quest["id"].text();
      needText("QUESTS", id, id + "_title");
      needText("QUESTS", id, id + "_animalname");
      std::string layout = "QuestLayout" + std::to_string(quest["number"].whole());
      if (!sizes[id]) fault("QUESTS", id, "the quest has no levels");
      for (int i = 1; i <= sizes[id]; ++i) {
        std::string point = "p" + std::to_string(i);
        if (!_data["LAYOUT"][layout].has(point))
          fault("QUESTS", id, "the layout has no " + layout + "." + point);
      }
      sizes.erase(id);
    }
    for (const auto& [id, levels] : sizes)
      fault("QUESTS", "", "there is no quest \"" + id + "\", which levels name");
  }

  void checkPool() {
    for (const auto& [name, numbers] : _data["LEVEL_POOL"].entries()) {
      if (!numbers.size()) fault("LEVEL_POOL", name, "no levels");
      for (const Value& number : numbers.items()) {
        auto level = _levels.find(number.whole());
        if (level == _levels.end() || level->second[1].text() != "tasks") {
          fault("LEVEL_POOL", name, std::to_string(number.whole()) + " is no level with goals");
        }
      }
    }
  }

  const Value& _data;
  std::string _build;
  const Path& _folder;
  Report& _report;
  std::map<int, Value> _levels;
};

}  // namespace

void checkReferences(const Value& data, Build build, const Path& folder, Report& report) {
  References(data, build, folder, report).check();
}

}  // namespace game
