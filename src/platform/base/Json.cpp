#include "platform/base/Json.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "platform/base/Log.h"
#include "platform/base/Room.h"
#include "platform/base/Utf8.h"

namespace platform {
namespace {

class JsonReader {
 public:
  explicit JsonReader(std::string_view text) : _text(text) {}

  Result<Value> read() {
    try {
      if (_text.starts_with("\xEF\xBB\xBF")) _at = 3;
      Value value = readValue();
      if (next() || _at < _text.size()) wrong("expected the end of the text");
      return value;
    } catch (const Error& error) {
      return Error{place() + error.text};
    }
  }

 private:
  [[noreturn]] static void wrong(const char* what) { throw Error{what}; }

  std::string place() const {
    std::string_view before = _text.substr(0, _at);
    size_t line = size_t(std::ranges::count(before, '\n')) + 1;
    size_t lineStart = before.rfind('\n') + 1;  // npos + 1 is 0
    return "line " + std::to_string(line) + ", character " + std::to_string(_at - lineStart + 1) + ": ";
  }

  // The next character that isn't blank, without taking it; 0 at the end.
  char next() {
    while (_at < _text.size() &&
           (_text[_at] == ' ' || _text[_at] == '\n' || _text[_at] == '\r' || _text[_at] == '\t'))
      ++_at;
    return _at < _text.size() ? _text[_at] : '\0';
  }
  bool take(char wanted) {
    if (next() != wanted) return false;
    ++_at;
    return true;
  }

  Value readValue() {
    _room.take(sizeof(Value));
    switch (next()) {
      case '{': return readMap();
      case '[': return readList();
      case '"': return readText();
      case 't': return readWord("true", true);
      case 'f': return readWord("false", false);
      case 'n': return readWord("null", nullptr);
      default: return readNumber();
    }
  }

  Value readWord(std::string_view word, Value value) {
    if (!_text.substr(_at).starts_with(word)) wrong("expected a value");
    _at += word.size();
    return value;
  }

  Value readMap() {
    Room::Level level(_room);
    _room.take(Room::container);
    ++_at;
    std::vector<Value::Entry> entries;
    if (take('}')) return Value::map(std::move(entries));
    do {
      if (next() == '}') wrong("a comma too many");
      if (next() != '"') wrong("expected a key in quotes");
      std::string key = readText();
      _room.take(sizeof(std::string));
      if (!take(':')) wrong("expected ':'");
      entries.emplace_back(std::move(key), readValue());
    } while (take(','));
    if (!take('}')) wrong("expected ',' or '}'");
    return Value::map(std::move(entries));
  }

  Value readList() {
    Room::Level level(_room);
    _room.take(Room::container);
    ++_at;
    std::vector<Value> items;
    if (take(']')) return Value::list(std::move(items));
    do items.push_back(readValue());
    while (take(','));
    if (!take(']')) wrong("expected ',' or ']'");
    return Value::list(std::move(items));
  }

  std::string readText() {
    std::string text;
    for (++_at;;) {
      size_t from = _at;
      while (_at < _text.size() && _text[_at] != '"' && _text[_at] != '\\' && uint8_t(_text[_at]) >= ' ')
        ++_at;
      text.append(_text, from, _at - from);
      if (_at == _text.size()) wrong("the text has no closing quote");
      if (_text[_at] == '"') break;
      if (_text[_at] != '\\') wrong("a control character in a text");
      ++_at;
      readEscape(text);
    }
    ++_at;
    _room.take(text.size());
    return text;
  }

  void readEscape(std::string& text) {
    static constexpr std::string_view names = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    char name = _at < _text.size() ? _text[_at] : '\0';
    if (name == 'u') return appendUtf8(text, readCodePoint());
    size_t found = names.find(name);
    if (found == names.npos) wrong("unknown sign after a backslash");
    text += meanings[found];
    ++_at;
  }

  // At the 'u'. Signs beyond 16 bits come as a pair; half a pair gives the replacement sign.
  char32_t readCodePoint() {
    char32_t first = readHex();
    if (first < 0xD800 || first > 0xDFFF) return first;
    if (first > 0xDBFF || !_text.substr(_at).starts_with("\\u")) return 0xFFFD;
    size_t before = _at++;
    char32_t second = readHex();
    if (second >= 0xDC00 && second <= 0xDFFF) return 0x10000 + ((first - 0xD800) << 10) + (second - 0xDC00);
    _at = before;
    return 0xFFFD;
  }

  char32_t readHex() {
    char32_t code = 0;
    std::string_view digits = _text.substr(_at + 1, 4);
    for (char c : digits) {
      int digit = hexDigit(c);
      if (digit < 0) wrong("expected four hexadecimal digits");
      code = code * 16 + char32_t(digit);
    }
    if (digits.size() < 4) wrong("expected four hexadecimal digits");
    _at += 5;
    return code;
  }

  size_t digits() {
    size_t from = _at;
    while (_at < _text.size() && _text[_at] >= '0' && _text[_at] <= '9') ++_at;
    return _at - from;
  }
  bool takeAny(char a, char b) {
    if (_at == _text.size() || (_text[_at] != a && _text[_at] != b)) return false;
    ++_at;
    return true;
  }

  Value readNumber() {
    size_t from = _at;
    bool negative = takeAny('-', '-');
    size_t firstDigit = _at, length = digits();
    if (!length) {
      _at = from;
      wrong("expected a value");
    }
    if (length > 1 && _text[firstDigit] == '0') wrong("a number starts with 0");
    bool whole = true;
    if (takeAny('.', '.')) {
      whole = false;
      if (!digits()) wrong("expected a digit after the point");
    }
    if (takeAny('e', 'E')) {
      whole = false;
      takeAny('+', '-');
      if (!digits()) wrong("expected a digit in the exponent");
    }
    if (whole && length <= 15) {
      int64_t number = 0;
      for (char digit : _text.substr(firstDigit, length)) number = number * 10 + (digit - '0');
      return negative ? -double(number) : double(number);
    }
    return std::strtod(std::string(_text.substr(from, _at - from)).c_str(), nullptr);
  }

  std::string_view _text;
  size_t _at = 0;
  Room _room;
};

class JsonWriter {
 public:
  explicit JsonWriter(JsonStyle style) : _blank(style == JsonStyle::spaced) {}

  void write(const Value& value) {
    switch (value.kind()) {
      case Value::Kind::boolean: _out += value.boolean() ? "true" : "false"; break;
      case Value::Kind::number:
        _out += std::isfinite(value.number()) ? numberToText(value.number()) : "null";
        break;
      case Value::Kind::text: writeText(value.text()); break;
      case Value::Kind::list:
      case Value::Kind::map: writeContainer(value); break;
      case Value::Kind::object: writeContainer(value.object<Object>()->plain()); break;
      default: _out += "null";
    }
  }
  std::string take() { return std::move(_out); }

 private:
  void writeContainer(const Value& value) {
    if (_depth == Room::deepest) {
      log(Level::error, "json",
          "a list or map holds itself or is nested too deeply: null stands in its place");
      _out += "null";
      return;
    }
    ++_depth;
    if (value.isList())
      writeList(value);
    else if (value.isMap())
      writeMap(value);
    else
      write(value);
    --_depth;
  }

  void writeList(const Value& list) {
    _out += '[';
    bool first = true;
    for (const Value& item : list.items()) {
      if (!first) separate(',');
      first = false;
      write(item);
    }
    _out += ']';
  }

  void writeMap(const Value& map) {
    _out += '{';
    bool first = true;
    for (const auto& [key, value] : map.entries()) {
      if (value.isUndefined()) continue;
      if (!first) separate(',');
      first = false;
      writeText(key);
      separate(':');
      write(value);
    }
    _out += '}';
  }

  void separate(char sign) {
    _out += sign;
    if (_blank) _out += ' ';
  }

  void writeText(std::string_view text) {
    static constexpr std::string_view escaped = "\"\\\b\f\n\r\t", names = "\"\\bfnrt";
    static constexpr char hex[] = "0123456789abcdef";
    _out += '"';
    size_t from = 0;
    for (size_t i = 0; i < text.size(); ++i) {
      char c = text[i];
      if (uint8_t(c) >= ' ' && c != '"' && c != '\\') continue;
      _out.append(text, from, i - from);
      from = i + 1;
      size_t found = escaped.find(c);
      _out += '\\';
      if (found != escaped.npos)
        _out += names[found];
      else
        (_out += "u00") += {hex[c >> 4], hex[c & 15]};
    }
    _out.append(text, from);
    _out += '"';
  }

  std::string _out;
  bool _blank;
  int _depth = 0;
};

}  // namespace

Result<Value> parseJson(std::string_view text) { return JsonReader(text).read(); }

std::string writeJson(const Value& value, JsonStyle style) {
  JsonWriter writer(style);
  writer.write(value);
  return writer.take();
}

}  // namespace platform
