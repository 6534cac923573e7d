#include "platform/net/Form.h"

#include <algorithm>

#include "platform/base/Json.h"

namespace platform {
namespace {

bool isPlain(char c) {
  return (c >= '0' && c <= '9') || ((c | 32) >= 'a' && (c | 32) <= 'z') || c == '-' || c == '_' || c == '.' ||
         c == '~';
}

void encode(std::string& out, std::string_view text) {
  static constexpr char hex[] = "0123456789ABCDEF";
  for (char c : text) {
    if (isPlain(c))
      out += c;
    else
      (out += '%') += {hex[uint8_t(c) >> 4], hex[uint8_t(c) & 15]};
  }
}

std::string decode(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    int high = text[i] == '%' && i + 2 < text.size() ? hexDigit(text[i + 1]) : -1;
    int low = high >= 0 ? hexDigit(text[i + 2]) : -1;
    if (low >= 0) {
      out += char(high << 4 | low);
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

std::string textOf(const Value& value) {
  if (value.isNone()) return "";
  if (value.isText()) return value.text();
  return value.isNumber() ? numberToText(value.number()) : writeJson(value);
}

}  // namespace

std::string writeForm(const Value& variables) {
  std::string out;
  for (const auto& [name, value] : variables.entries()) {
    if (!out.empty()) out += '&';
    encode(out, name);
    out += '=';
    encode(out, textOf(value));
  }
  return out;
}

Value readForm(std::string_view text) {
  Value variables = Value::map();
  while (!text.empty()) {
    std::string_view pair = text.substr(0, text.find('&'));
    text.remove_prefix(std::min(text.size(), pair.size() + 1));
    size_t equals = std::min(pair.find('='), pair.size());
    if (!pair.empty())
      variables.set(decode(pair.substr(0, equals)), decode(pair.substr(std::min(equals + 1, pair.size()))));
  }
  return variables;
}

std::string withQuery(std::string_view address, const Value& variables) {
  std::string query = writeForm(variables);
  if (query.empty()) return std::string(address);
  size_t end = std::min(address.find('#'), address.size());
  std::string_view before = address.substr(0, end);
  bool hasQuery = before.find('?') != before.npos;
  return std::string(before) + (hasQuery ? '&' : '?') + query + std::string(address.substr(end));
}

}  // namespace platform
