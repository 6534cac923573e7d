#include "pack/tool/data/Texts.h"

#include <algorithm>
#include <map>
#include <set>

#include "pack/tool/Table.h"

using platform::Value;

namespace game {
namespace {

constexpr const char* original = "en";

// The numbers behind "%" in a text. "%n" is a line's end.
std::set<char> places(const std::string& text) {
  std::set<char> all;
  for (size_t i = 1; i < text.size(); ++i) {
    if (text[i - 1] == '%' && text[i] >= '0' && text[i] <= '9') all.insert(text[i]);
  }
  return all;
}

class Language {
 public:
  Language(const std::string& id, std::map<std::string, std::string>& english, Report& report)
      : _id(id), _english(english), _report(report) {}

  Value read(const std::vector<Row>& rows) {
    Value keys = Value::map();
    for (const Row& row : rows) {
      if (keys.has(row[0])) _report.fault(row.where + ": " + row[0] + " is there twice");
      if (row[2].empty()) _report.fault(row.where + ": " + row[0] + " has no text");
      keys.set(row[0], row[2]);
      check(row);
    }
    for (const auto& [key, filled] : _english) {
      if (!keys.has(key)) _report.fault(_id + ".tsv: " + key + " is missing");
    }
    return keys;
  }

 private:
  void check(const Row& row) {
    if (_id == original) _english[row[0]] = row[1];
    auto known = _english.find(row[0]);
    if (known == _english.end()) return _report.fault(row.where + ": " + row[0] + " is no text of the game");
    std::set<char> wanted = places(known->second), used = places(row[2]);
    bool mayMiss = known->second.find("may be missing") != std::string::npos;
    if (mayMiss ? std::includes(wanted.begin(), wanted.end(), used.begin(), used.end()) : wanted == used)
      return;
    _report.fault(row.where + ": " + row[0] + ": its places to fill are \"" + known->second + "\"");
  }

  std::string _id;
  std::map<std::string, std::string>& _english;
  Report& _report;
};

}  // namespace

Value readTexts(const Path& folder, Report& report) {
  std::vector<Path> files = filesBelow(folder, ".tsv");
  std::stable_partition(files.begin(), files.end(), [](const Path& file) { return file.stem() == original; });
  std::map<std::string, std::string> english;
  Value locales = Value::list();
  for (const Path& file : files) {
    std::string id = file.stem().string();
    if (auto rows = readTable(file)) {
      locales.push(Value::map({{"id", id}, {"keys", Language(id, english, report).read(*rows)}}));
    } else {
      report.fault(rows.error());
    }
  }
  return locales;
}

}  // namespace game
