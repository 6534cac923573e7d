#pragma once

#include <array>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Value.h"

namespace core {

// The texts that players read: a table for each locale.
class LangManager {
 public:
  using Value = platform::Value;

  const std::string& locale() const { return _locale; }
  void locale(std::string value) { _locale = std::move(value); }  // all later texts follow

  void loadLangObjects(const Value& locales);                         // a list of {id, keys}
  void loadLangObject(const Value& bundle, const std::string& lang);  // replaces the locale's table

  // A word that stands for a text, in all texts.
  void addPattern(const std::string& pattern, std::string text);

  // The key's text with its places filled: %0 by the first argument and so on, %n by a line break. A key
  // without a text comes back itself.
  template <class... A>
  std::string getLang(std::string_view key, const A&... arguments) const {
    return getLang(key, std::span<const Value>(std::array<Value, sizeof...(A)>{Value(arguments)...}));
  }
  std::string getLang(std::string_view key, std::span<const Value> arguments) const;

 private:
  std::map<std::string, Value> _langBundles;
  std::string _locale;
  std::vector<std::pair<std::string, std::string>> _patterns;
};

}  // namespace core
