#include "pack/tool/data/TextFit.h"

#include <algorithm>
#include <map>
#include <regex>
#include <set>

#include "pack/tool/Table.h"
#include "pack/tool/art/Typeface.h"
#include "pack/tool/data/Tables.h"
#include "pack/tool/data/Texts.h"
#include "platform/base/Utf8.h"

using platform::Value;

namespace game {
namespace {

constexpr double smallest = 0.8;  // of the size that the layout wants
constexpr double boldness = 0.028, lowerEdge = 0.25;

struct Use {
  std::string key;
  bool isUpper = false;  // shown in capitals
  friend auto operator<=>(const Use&, const Use&) = default;
};

using Places = std::map<std::string, std::set<Use>>;  // by their paths in the layout

const Value& entry(const Value& layout, const std::string& path) {
  const Value* found = &layout;
  for (const std::string& name : split(path, '.')) found = &(*found)[name];
  return *found;
}

// Reads in the views' code what they put where: parts.text("txtBody", lang.getLang("helper_" + name)).
class Views {
 public:
  Views(const Value& layout, const Value& english) : _layout(layout), _english(english) {}

  Places read(const Path& folder) {
    for (const Path& file : filesBelow(folder, ".cpp")) {
      auto source = readFile(file), header = readFile(Path(file).replace_extension(".h"));
      if (source) readView((header ? *header : "") + *source);
    }
    return _places;
  }

 private:
  void readView(const std::string& code) {
    static const std::regex action(R"(\[[^\]"]*\]\s*\{[^{}]*\})");
    auto statements = split(std::regex_replace(code, action, ""), ';');
    std::set<std::string> views;
    for (const std::string& statement : statements)
      for (const std::string& word : wordsOf(statement))
        if (std::string view = split(word, '.')[0]; _layout[view].isMap()) views.insert(view);
    for (const std::string& view : views)
      for (const std::string& statement : statements) readStatement(view, statement);
  }

  // Keys follow their place.
  void readStatement(const std::string& view, const std::string& statement) {
    bool isFrame = statement.find("addFrame(") != std::string::npos;  // with a headline, then more
    std::string place = isFrame || statement.find("headline(") != std::string::npos ? view + ".support" : "";
    bool isUpper = statement.find("upperCase(") != std::string::npos;
    for (const std::string& word : wordsOf(statement)) {
      for (const std::string& path : {view + "." + word, view + "." + word + ".label"})
        if (entry(_layout, path).has("font") || path.ends_with(".support")) place = path;
      auto keys = keysOf(word);
      for (const std::string& key : keys)
        if (!place.empty()) _places[place].insert({key, isUpper});
      if (isFrame && !keys.empty()) place.clear();
      if (_english.has(word + "_title") && _english.has(word + "_body")) addFrame(view, word);
    }
  }

  // Alerts and offers are given what their texts' keys begin with.
  void addFrame(const std::string& view, const std::string& texts) {
    for (auto [place, part] :
         {std::pair(".support", "_title"), {".txtBody", "_body"}, {".txtFooter", "_footer"}})
      if (_english.has(texts + part) && _layout[view].has(place + 1))
        _places[view + place].insert({texts + part});
  }

  // What a statement names: its literals, keys that are put together, and the field that gets a text.
  static std::vector<std::string> wordsOf(const std::string& statement) {
    static const std::regex word(
        R"re("(\w*_)" \+ [\w.>-]+(?:\([\w.>-]*\))?(?: \+ "(\w+)")?|"([^"\n]+)"|_?(\w+)->(?:text|label)\()re");
    std::vector<std::string> words;
    for (std::sregex_iterator at(statement.begin(), statement.end(), word), end; at != end; ++at)
      words.push_back((*at)[1].matched ? (*at)[1].str() + "*" + (*at)[2].str()
                                       : (*at)[3].str() + (*at)[4].str());
    return words;
  }

  std::vector<std::string> keysOf(const std::string& word) const {
    size_t gap = word.find('*');
    if (gap == std::string::npos) return _english.has(word) ? std::vector{word} : std::vector<std::string>();
    std::vector<std::string> keys;
    std::string first = word.substr(0, gap), last = word.substr(gap + 1);
    for (const auto& [key, text] : _english.entries()) {
      if (!key.starts_with(first) || !key.ends_with(last) || key.size() <= first.size() + last.size())
        continue;
      std::string middle = key.substr(first.size(), key.size() - first.size() - last.size());
      if (middle.find('_') == std::string::npos) keys.push_back(key);
    }
    return keys;
  }

  const Value &_layout, &_english;
  Places _places;
};

// Breaks and shrinks a text as the game does.
class Setting {
 public:
  Setting(const Value& style, const std::string& text)
      : _bold(style["bold"].boolean()), _width(style["width"].number(0)), _height(style["height"].number(0)) {
    for (std::string_view rest = text; !rest.empty();) _letters += platform::takeSign(rest);
    double meant = style["size"].number(12), size = meant;
    while (size > meant / 10 && !fits(size)) size *= 0.96;
    share = size / meant;
    cut = share < 1 && !style["autoScale"].boolean(true);
  }

  double share = 1;  // of the size that was meant
  bool cut = false;
  int lines = 1;

 private:
  bool fits(double size) {
    static const Typeface& font = Typeface::ofThisThread();
    static std::map<char32_t, double> widths;
    lines = 1;
    double line = 0, word = 0;
    for (char32_t sign : _letters) {
      auto [known, isNew] = widths.try_emplace(sign);
      if (isNew) known->second = font.letter(font.glyph(sign)).advance;
      double width = size * (known->second + (_bold ? boldness : 0));
      line += width;
      word = sign == ' ' ? 0 : word + width;
      if (word > _width) return false;
      if (sign == '\n' || (sign != ' ' && line > _width)) ++lines, line = word;
    }
    return lines * size * (font.ascent() + font.descent()) <= _height + size * lowerEdge;
  }

  bool _bold;
  double _width, _height;
  std::u32string _letters;
};

// What the game may put into a text's places, by the list of English texts.
std::string filled(std::string text, const std::string& places) {
  for (const std::string& place : split(places, ',')) {
    size_t number = place.find('%');
    if (number == std::string::npos) continue;
    size_t at = text.find(place.substr(number, 2));
    auto holds = [&](const char* word) { return place.find(word) != std::string::npos; };
    if (at != std::string::npos)
      text.replace(at, 2, holds("name") ? "Christina" : holds("percent") ? "50" : "100");
  }
  return std::regex_replace(text, std::regex("%n"), "\n");
}

// A headline's ribbon is as wide as its frame.
Value styleOf(const Value& layout, const std::string& place) {
  const Value& own = entry(layout, place);
  if (!place.ends_with(".support")) return own;
  constexpr double alertWidth = 560;
  const Value& ribbon = layout["PanelRibbon"];
  Value style = Value::map();
  for (const auto& [name, value] : ribbon["txtTitle"].entries()) style.set(name, value);
  double room = ribbon["width"].number(0) - 2 * style["x"].number(0);
  style.set("width", own["width"].number(alertWidth) + room);
  return style;
}

}  // namespace

std::string listTight(const Path& project, Report& report) {
  Path data = project / "pack/data";
  std::map<std::string, std::string> fillings;
  if (auto rows = readTable(data / "texts/en.tsv"))
    for (const Row& row : *rows) fillings[row[0]] = row[1];
  Value languages = readTexts(data / "texts", report);
  Tables tables(data, report);
  std::set<std::string> found;
  for (Build build : {Build::phone, Build::web}) {
    Value all = tables.forBuild(build);
    const Value& layout = all["LAYOUT"];
    for (const auto& [place, uses] : Views(layout, languages[0]["keys"]).read(project / "src/view")) {
      Value style = styleOf(layout, place);
      for (const auto& [key, isUpper] : uses) {
        for (const Value& language : languages.items()) {
          std::string text = filled(language["keys"][key].text(), fillings[key]);
          if (isUpper) text = platform::upperCase(text, language["id"].text());
          Setting set(style, text);
          bool isBroken = split(place, '.').size() == 3 && set.lines > 1;
          if (set.share >= smallest && !set.cut && !isBroken) continue;
          std::string fault = set.cut                ? "cut"
                              : set.share < smallest ? std::to_string(int(set.share * 100)) + " %"
                                                     : "two lines";
          found.insert(place + (build == Build::web ? " (page)" : "") + ": " + language["id"].text() + " " +
                       key + ", " + fault + ": " + text + "\n");
        }
      }
    }
  }
  std::string list;
  for (const std::string& line : found) list += line;
  return list;
}

}  // namespace game
