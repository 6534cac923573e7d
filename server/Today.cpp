#include "server/Today.h"

#include <algorithm>
#include <iterator>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/storage/Folder.h"

using platform::Value;

namespace game {
namespace {

constexpr const char *gamesFile = "promotion.json", *todayFile = "today.json";

void complain(const std::string& what) { platform::log(platform::Level::error, "server", what); }

void complain(const char* file, const std::string& what) { complain(std::string(file) + ": " + what); }

// A file with a mistake counts as missing.
Value readOwn(const std::string& folder, const char* name) {
  auto map = readMap(folder, name);
  if (map) return *map;
  complain(map.error());
  return {};
}

Value readGames(const std::string& folder) {
  Value games = readOwn(folder, gamesFile);
  if (games.isUndefined()) return games;
  const Value &order = games["gamesOrder"], &list = games["gamesList"];
  auto isListed = [&](const Value& key) { return list[key.text()].isMap(); };
  if (order.isList() && order.size() > 0 && std::ranges::all_of(order.items(), isListed)) return games;
  complain(gamesFile, "\"gamesOrder\" has to be a list of names that \"gamesList\" explains");
  return {};
}

Value flag(const Value& value, const Value&) { return value.isBoolean() ? value : Value(); }

Value appleSignIn(const Value& value, const Value&) {
  return value.isBoolean() ? Value::map({{"apple_login", Value::map({{"iOS", value}})}}) : Value();
}

Value sale(const Value& value, const Value&) {
  constexpr const char* sales[] = {"love", "big", "sunny", "plain"};
  auto found = std::ranges::find(sales, value.text());
  return found == std::end(sales) ? Value() : Value(found - std::begin(sales) + 1);
}

Value update(const Value& value, const Value&) {
  const Value &required = value["required"], &recommended = value["recommended"];
  bool isRight = value.size() > 0 && value.size() == size_t(required.isText() + recommended.isText());
  return isRight ? Value::map({{"minRequiredVersion", required}, {"recommendedVersion", recommended}})
                 : Value();
}

Value message(const Value& value, const Value&) {
  bool isWhole = value["title"].isText() && value["message"].isText() && value["button"].isText();
  return isWhole ? value : Value();
}

Value otherGame(const Value& value, const Value& games) {
  const Value& game = games["gamesList"][value.text()];
  return game.isMap() ? Value::map({{"img_url", game["picMed"]}, {"game_name", value}}) : Value();
}

// What `today.json` may hold. `read` gives nothing for a value that has another form.
struct Entry {
  const char *name, *form, *replyName;
  Value (*read)(const Value& value, const Value& games);
};
constexpr Entry entries[] = {
    {"sale", R"("love", "big", "sunny" or "plain")", "facebookSale", sale},
    {"welcomeOffer", "true or false", "isBonus", flag},
    {"update", R"({"required": "v16.1", "recommended": "v16.2"}, or one of them)", "revisions", update},
    {"message", R"({"title": "...", "message": "...", "button": "...", "url": "https://..."})",
     "notification", message},
    {"otherGame", "the name of a game in promotion.json", "otherGame", otherGame},
    {"appleSignIn", "true or false", "third_party_login", appleSignIn},
};

}  // namespace

platform::Result<Value> readMap(const std::string& folder, const char* name) {
  platform::Folder files(folder);
  if (!files.exists(name)) return Value();
  auto file = files.read(name);
  if (!file) return platform::Error{file.error()};
  auto map = platform::parseJson(platform::asText(*file));
  if (map && map->isMap()) return *map;
  return platform::Error{folder + "/" + name + ": " +
                         (map ? "it has to begin with { and to end with }" : map.error())};
}

Today Today::read(const std::string& folder) {
  Today today;
  if (folder.empty()) return today;
  today.games = readGames(folder);
  Value written = readOwn(folder, todayFile);
  for (const auto& [name, value] : written.entries()) {
    auto entry = std::ranges::find(entries, name, &Entry::name);
    Value read = entry == std::end(entries) ? Value() : entry->read(value, today.games);
    if (!read.isUndefined())
      today.reply.set(entry->replyName, read);
    else if (entry == std::end(entries))
      complain(todayFile, "nothing is called \"" + name + "\"");
    else
      complain(todayFile, "\"" + name + "\" has to be " + entry->form);
  }
  return today;
}

}  // namespace game
