#include "platform/net/Form.h"
#include "server/GameServer.h"
#include "server/Secret.h"

using namespace platform;

// How the web page learns who plays.
namespace game {
namespace {

constexpr std::string_view pageCookie = "mossquill-visitor=";

// What `openPage` has put into it; undefined without it.
Value readCookie(const std::string& cookies) {
  size_t at = cookies.find(pageCookie);
  if (at == cookies.npos) return {};
  at += pageCookie.size();
  return readForm(cookies.substr(at, cookies.find(';', at) - at));
}

}  // namespace

// The player whom the page has kept, else a new one. Some browsers forget after a week what a page keeps, but
// not a server's cookies: so the page gets one, too.
Answerer::Answer GameServer::openPage(const Value& form, Visit& visit) {
  Value known = form;
  auto visitor = findVisitor(known);
  if (Value cookie = readCookie(form["cookies"].text()); !visitor && cookie.isMap())
    visitor = findVisitor(known = cookie);
  const std::string& languages = form["languages"].text();
  if (!visitor && !admit(visit)) {
    Value reply = pageRevisions();
    reply.set("busy", "true"), reply.set("locale", chooseLocale(languages));
    return {reply};
  }
  if (!visitor) visitor = addVisitor(known, languages);
  Player& player = visitor->player;
  player.page = form["origin"].text(address).substr(0, 1000);
  _accounts->save(player, visit.origin);
  Answer answer{startInPage(*visitor)};
  answer.cookie = std::string(pageCookie) +
                  writeForm(Value::map({{"fbid", player.id}, {"accessToken", visitor->token}})) +
                  "; Max-Age=34560000; HttpOnly; SameSite=Lax";
  if (player.page.starts_with("https:")) answer.cookie += "; Secure";
  return answer;
}

std::optional<GameServer::Visitor> GameServer::findVisitor(const Value& known) {
  const std::string &id = known["fbid"].text(), &token = known["accessToken"].text();
  auto player = _accounts->find(id);
  if (!player || player->isGuest || !_accounts->acceptToken(id, token)) return std::nullopt;
  return Visitor{*player, token};
}

// A visitor whom this server has forgotten keeps his id and his token.
GameServer::Visitor GameServer::addVisitor(const Value& known, const std::string& languages) {
  std::string id = known["fbid"].text(), token = known["accessToken"].text();
  bool isHis = Secret::isOne(id) && Secret::isOne(token) && !_accounts->find(id);
  if (!isHis) id = Secret::make(), token = Secret::make();
  Player player = _accounts->addMember(id);
  player.locale = chooseLocale(languages);
  _accounts->acceptToken(id, token);
  return {player, token};
}

// All that the page hands over to the game, as texts.
Value GameServer::startInPage(const Visitor& visitor) {
  const Player& player = visitor.player;
  auto flag = [](bool value) { return value ? "true" : "false"; };
  Value reply = Value::map({{"fbid", player.id},
                            {"accessToken", visitor.token},
                            {"servicesHash", _accounts->newPassword(player)},
                            {"locale", player.locale},
                            {"apiPath", player.page},
                            {"gameServer", player.page + "/gateway"},
                            {"GRAPH_PATH", facesFor(player)},
                            {"isTrial", flag(_options.isTrial)},
                            {"toggleDailyBonus", "true"},
                            {"selectAllFriends", "true"},
                            {"contactUsMail", _config["contactUsMail"].text()},
                            {"RATE_PAGE", _config["ratePage"].text()},
                            {"firstRun", flag(player.maxCompletedLevel() == 0)},
                            {"isBuyer", flag(player.isBuyer)},
                            {"introPackageOn", flag(!player.isBuyer)},
                            {"isBonus", flag(_today.reply["isBonus"].boolean())},
                            {"SECRET_KEY", _settings["SECRET_KEY"]}}),
        revisions = pageRevisions();
  for (const auto& [name, value] : revisions.entries()) reply.set(name, value);
  return reply;
}

Value GameServer::pageRevisions() const {
  auto revision = [this](const char* name) { return std::to_string(_config[name].whole()); };
  return Value::map({{"dataRev", revision("webDataRev")},
                     {"graphicsRev", revision("graphicsRev")},
                     {"soundsRev", revision("soundsRev")}});
}

// The first of a browser's languages ("de-AT,en") that the game speaks.
std::string GameServer::chooseLocale(std::string_view languages) const {
  auto spoken = _tables["LOCALES"].items();
  while (!languages.empty()) {
    std::string_view tag = languages.substr(0, languages.find(','));
    languages.remove_prefix(std::min(languages.size(), tag.size() + 1));
    std::string_view language = tag.substr(0, tag.find('-'));
    if (language == "no" || language == "nn") language = "nb";
    if (std::ranges::find(spoken, Value(language)) != spoken.end()) return std::string(language);
  }
  return Player().locale;
}

}  // namespace game
