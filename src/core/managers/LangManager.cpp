#include "core/managers/LangManager.h"

#include <algorithm>

#include "platform/base/Fields.h"

using platform::Value;

namespace core {
namespace {

void replaceAll(std::string& text, std::string_view what, std::string_view with) {
  for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += with.size())
    text.replace(at, what.size(), with);
}

std::string shown(const Value& argument) {
  if (argument.kind() == Value::Kind::null) return "null";
  std::string text;
  platform::take(argument, text);
  return text;
}

}  // namespace

void LangManager::loadLangObjects(const Value& locales) {
  for (const Value& locale : locales.items()) loadLangObject(locale["keys"], locale["id"].text());
}

void LangManager::loadLangObject(const Value& bundle, const std::string& lang) {
  if (!bundle.isNone()) _langBundles[lang] = bundle;
}

void LangManager::addPattern(const std::string& pattern, std::string text) {
  if (pattern.empty()) return;
  std::erase_if(_patterns, [&](const auto& known) { return known.first == pattern; });
  _patterns.emplace_back(pattern, std::move(text));
}

std::string LangManager::getLang(std::string_view key, std::span<const Value> arguments) const {
  auto table = _langBundles.find(_locale);
  std::string text = table == _langBundles.end() ? "" : table->second[key].text();
  for (const auto& [pattern, replacement] : _patterns) replaceAll(text, pattern, replacement);
  replaceAll(text, "%n", "\n");
  for (size_t i = arguments.size(); i-- > 0;)
    replaceAll(text, "%" + std::to_string(i), shown(arguments[i]));  // %10 before %1
  return text.empty() ? std::string(key) : text;
}

}  // namespace core
