#include "core/managers/LangManager.h"

#include <algorithm>

#include "core/utils/Missing.h"
#include "core/utils/ObjectUtil.h"
#include "core/utils/StringUtil.h"
#include "platform/assets/Fetch.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

using namespace platform;

namespace core {
namespace {

std::string shown(const Value& argument) {
  return argument.kind() == Value::Kind::null ? "null" : ObjectUtil::toString(argument);
}

}  // namespace

void LangManager::onDispose() {
  _langBundles.clear();
  _locale.clear();
  _supportedLocales.clear();
  _patterns.clear();
}

void LangManager::setSupportedLocales(const Value& locales) {
  for (const Value& locale : locales.items())
    if (locale.isText()) _supportedLocales.push_back(locale.text());
}

void LangManager::loadLangObjects(const Value& locales) {
  for (const Value& locale : locales.items()) loadLangObject(locale["keys"], locale["id"].text());
}

void LangManager::loadLangObject(const Value& bundle, const std::string& lang) {
  if (bundle.isNone() || orPresent(lang).empty()) return;
  auto texts = bundle.entries();
  _langBundles[orPresent(lang)] = Value::map(std::vector<Value::Entry>(texts.begin(), texts.end()));
}

void LangManager::loadLangJSON(const Bytes& source, const std::string& lang, const Call<>& onComplete) {
  takeJson(FileBytes(source).text(), orPresent(lang), onComplete);
}

void LangManager::loadLangJSON(const std::string& source, const std::string& lang, const Call<>& onComplete) {
  if (source.empty()) return;
  fetchFile(source, {*this, [this, locale = orPresent(lang), onComplete](Result<FileBytes>& file) {
                       if (!file) return log(Level::warning, "texts", file.error());
                       takeJson(file->text(), locale, onComplete);
                     }});
}

void LangManager::takeJson(std::string_view json, const std::string& lang, const Call<>& onComplete) {
  if (lang.empty()) return;
  auto bundle = parseJson(json);
  if (!bundle || !bundle->isMap())
    return log(Level::warning, "texts", lang + ": " + (bundle ? "no table" : bundle.error()));
  _langBundles[lang] = std::move(*bundle);
  _locale = lang;
  onComplete();
}

void LangManager::addPattern(const std::string& pattern, std::string text) {
  if (pattern.empty()) return;
  std::erase_if(_patterns, [&](const auto& known) { return known.first == pattern; });
  _patterns.emplace_back(pattern, std::move(text));
}

std::string LangManager::getLang(std::string_view key, std::span<const Value> arguments) const {
  bool hasTable = false;
  for (const std::string& locale : {_locale, _firstLocale}) {
    auto table = _langBundles.find(locale);
    if (table == _langBundles.end()) continue;
    hasTable = true;
    std::string text = setKeywords(table->second[key].text(), arguments);
    if (!text.empty()) return text;
  }
  if (hasTable) missing("text", key);
  return std::string(key);
}

std::string LangManager::setKeywords(std::string_view text, std::span<const Value> arguments) const {
  std::string filled(text);
  for (const auto& [pattern, replacement] : _patterns)
    filled = StringUtil::replace(filled, pattern, replacement);
  filled = StringUtil::replace(filled, "%n", "\n");
  for (size_t i = arguments.size(); i-- > 0;)  // %10 before %1
    filled = StringUtil::replace(filled, "%" + std::to_string(i), shown(arguments[i]));
  return filled;
}

}  // namespace core
