#pragma once

#include <array>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/base/Owner.h"

namespace core {

// The texts that players read: a table for each locale.
class LangManager : public platform::Owner {
 public:
  using Value = platform::Value;

  explicit LangManager(std::string locale = {}) : _locale(locale), _firstLocale(std::move(locale)) {}

  const std::string& locale() const { return _locale; }
  void locale(std::string value) { _locale = std::move(value); }  // all later texts follow
  bool isLocaleSet() const { return !_locale.empty(); }
  const std::vector<std::string>& supportedLocales() const { return _supportedLocales; }
  void setSupportedLocales(const Value& locales);  // adds the texts of the list

  // Each replaces a locale's table; without a name that of the present locale.
  void loadLangObjects(const Value& locales);  // a list of {id, keys}
  void loadLangObject(const Value& bundle, const std::string& lang = {});
  // A JSON text, at hand or at a file's address. Its locale becomes the present one as soon as it's there. If
  // it can't be loaded or read, nothing changes and `onComplete` doesn't run.
  void loadLangJSON(const platform::Bytes& source, const std::string& lang = {},
                    const platform::Call<>& onComplete = {});
  void loadLangJSON(const std::string& source, const std::string& lang = {},
                    const platform::Call<>& onComplete = {});

  // From now on this text stands wherever a text holds the pattern.
  void addPattern(const std::string& pattern, std::string text);

  // The key's text with its places filled: %0 by the first argument and so on, %n by a line break. A key
  // without a text comes back itself. What a locale lacks comes from the first one: a player may speak a
  // language that the game no longer has.
  template <class... A>
  std::string getLang(std::string_view key, const A&... arguments) const {
    return getLang(key, std::span<const Value>(std::array<Value, sizeof...(A)>{Value(arguments)...}));
  }
  std::string getLang(std::string_view key, std::span<const Value> arguments) const;
  // The same for a text that isn't in the tables.
  template <class... A>
  std::string setKeywords(std::string_view text, const A&... arguments) const {
    return setKeywords(text, std::span<const Value>(std::array<Value, sizeof...(A)>{Value(arguments)...}));
  }
  std::string setKeywords(std::string_view text, std::span<const Value> arguments) const;

 protected:
  void onDispose() override;

 private:
  const std::string& orPresent(const std::string& lang) const { return lang.empty() ? _locale : lang; }
  void takeJson(std::string_view json, const std::string& lang, const platform::Call<>& onComplete);

  std::map<std::string, Value> _langBundles;
  std::string _locale, _firstLocale;
  std::vector<std::string> _supportedLocales;
  std::vector<std::pair<std::string, std::string>> _patterns;
};

}  // namespace core
