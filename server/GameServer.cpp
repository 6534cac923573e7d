#include "server/GameServer.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <random>
#include <utility>

#include "model/vos/LevelNumbers.h"
#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"
#include "platform/storage/Folder.h"
#include "server/GameCalls.h"
#include "server/Leaderboard.h"
#include "server/Residents.h"
#include "server/Secret.h"

using namespace platform;

namespace game {
namespace {

using Answer = Answerer::Answer;

constexpr const char* settingsFile = "settings.json";
constexpr int64_t secondsOfHour = 3600, secondsOfDay = 86400;
constexpr int merged = 700, notMerged = 701;  // what the game reads of a merge

Answer refuse(int status = 403) { return {"", Answer::Kind::status, status}; }
Answer busy() { return {Value::map({{"busy", true}})}; }

Result<Value> readTables(const std::string& assets) {
  auto file = FileBytes::map(assets + "/mobileData.bin");
  if (!file) return Error{file.error()};
  auto bytes = inflate(file->bytes);
  if (!bytes) return Error{assets + "/mobileData.bin: " + bytes.error()};
  auto data = readAmf3(*bytes);
  if (!data) return Error{assets + "/mobileData.bin: " + data.error()};
  Value tables = Value::map();  // of the data only what the server needs
  for (const char* name :
       {"CONFIG", "DAILY_BONUS", "END_GAME", "EXPERIENCE_LEVELS", "HELPERS", "PRODUCTS", "TSCORING"})
    tables.set(name, (*data)[name]);
  Value locales = Value::list();
  for (const Value& locale : (*data)["LOCALES"].items()) locales.push(locale["id"]);
  tables.set("LOCALES", locales);
  Value scores = Value::map(), duels = Value::map();  // by the levels' numbers
  for (const Value& row : (*data)["LEVELS"].items()) {
    int number = row[0].whole();
    if (number >= TLEVELS_BEGIN && number < QLEVELS_BEGIN)
      duels.set(std::to_string(number), row[3]);
    else
      scores.set(std::to_string(number), row[3]["score"]);
  }
  tables.set("LEVELS", scores);
  tables.set("DUELS", duels);
  auto config = readMap(assets, "config.json");
  if (!config) return Error{config.error()};
  tables.set("config", *config);
  return tables;
}

// Phones know the key, so a new key is made only where there is no file. "FBID" and "TOKEN" are the account
// with which a desktop tries the social network's login. Each server has its own account for that, so that no
// stranger can sign in to it first.
Result<Value> openSettings(const std::string& folder) {
  auto kept = folder.empty() ? Value() : readMap(folder, settingsFile);
  if (kept && (*kept)["SECRET_KEY"].isText()) return kept;
  if (!kept || kept->isMap())
    return Error{(kept ? folder + "/" + settingsFile + ": \"SECRET_KEY\" is missing" : kept.error()) +
                 "\nMend this file, or put that of your backup in its place: phones know its keys."};
  std::random_device random;
  std::uniform_int_distribution<int64_t> ids(100'000'000'000'000, 199'999'999'999'999);
  Value settings = Value::map(
      {{"SECRET_KEY", Secret::make()}, {"FBID", std::to_string(ids(random))}, {"TOKEN", Secret::make()}});
  if (folder.empty()) return settings;
  std::string text = writeJson(settings);
  auto written = Folder(folder, 0600).write(settingsFile, Bytes(text.begin(), text.end()));
  if (!written) return Error{written.error()};
  return settings;
}

}  // namespace

Value GameServer::readSettings(const std::string& folder) {
  auto settings = readMap(folder, settingsFile);
  if (!settings) log(Level::error, "server", settings.error());
  return settings ? *settings : Value();
}

Result<std::unique_ptr<GameServer>> GameServer::open(const Options& options) {
  auto tables = readTables(options.assets);
  if (!tables) return Error{tables.error()};
  auto accounts = Accounts::open(options.folder, (*tables)["LEVELS"]);
  if (!accounts) return Error{accounts.error()};
  auto settings = openSettings(options.folder);
  if (!settings) return Error{settings.error()};
  std::unique_ptr<GameServer> server(new GameServer(options, std::move(*accounts), *tables, *settings));
  if (!server->_games.prepare(options.assets + "/games.json"))
    return Error{options.folder + "/players.db can't keep the recorded games"};
  return server;
}

GameServer::GameServer(const Options& options, std::unique_ptr<Accounts> accounts, Value tables,
                       Value settings)
    : _options(options),
      _accounts(std::move(accounts)),
      _tables(std::move(tables)),
      _games(_accounts->database(), _tables),
      _settings(std::move(settings)),
      _today(Today::read(options.folder)),
      _config(_tables["config"]) {}

// Addresses that differ only in their last part count as one, since they mostly belong to the same person.
// Four signs of a digest are enough to tell the others apart, and don't betray anybody's address.
Origin GameServer::originOf(const std::string& sender) const {
  std::string network = sender.substr(0, sender.rfind('.'));
  return {sender.empty() ? Value() : Secret::digest(network).substr(0, 4), now() / secondsOfHour};
}

int64_t GameServer::now() const {
  if (_options.now) return _options.now();
  return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

Answer GameServer::answerTo(Question& question) {
  Answer answer;
  Visit visit{question.sender, originOf(question.sender)};
  bool isForm = question.name.starts_with('/');
  bool done = _accounts->together(
      [&] { answer = isForm ? answerForm(question, visit) : answerCall(question, visit); });
  return done ? answer : refuse(500);
}

Answer GameServer::answerCall(Question& question, const Visit& visit) {
  std::string id = question.header["userId"].text();
  auto player = _accounts->find(id);
  if (!player || !_accounts->isPassword(id, question.header["password"].text()))
    return {Value::map({{"code", "Client.Authentication"}, {"description", "wrong name or password"}}),
            Answer::Kind::fault};
  GameCalls calls{*_accounts, _tables, now(), facesFor(*player), visit.origin};
  auto result = calls.call(question.name, *player, question.arguments);
  _accounts->save(*player, visit.origin);
  if (result) return {*result};
  return {Value::map({{"code", "Server.Call"}, {"description", result.error()}}), Answer::Kind::fault};
}

// Where players' pictures are. A web page may load them from its own address only.
std::string GameServer::facesFor(const Player& player) const {
  return (player.page.empty() ? site() : player.page) + "/people";
}

Answer GameServer::answerForm(const Question& question, Visit& visit) {
  static const std::map<std::string_view, Endpoint> endpoints = {
      {"/initMobi", &GameServer::initMobi},
      {"/initMobiGuest", &GameServer::initMobiGuest},
      {"/mergeGuestToFb", &GameServer::mergeGuestToFb},
      {"/getFBData", &GameServer::getFBData},
      {"/changeLocale", &GameServer::changeLocale},
      {"/deleteApprequests", &GameServer::deleteApprequests},
      {"/openPage", &GameServer::openPage},
      {"/sendRequest", &GameServer::sendRequest},
      {"/promotion", &GameServer::promotion},
      {"/otherGame", &GameServer::otherGame},
      {"/getTournamentUsers", &GameServer::getTournamentUsers},
      {"/getGame", &GameServer::getGame},
      {"/storeGame", &GameServer::storeGame},
      {"/leaderboard", &GameServer::leaderboard},
  };
  auto endpoint = endpoints.find(question.name);
  return endpoint == endpoints.end() ? refuse(404) : (this->*endpoint->second)(question.arguments, visit);
}

// The game signs with the key that it shares with the server.
bool GameServer::isSigned(const Value& form, std::string_view id) const {
  std::string text = std::string(id) + form["token"].text() + _settings["SECRET_KEY"].text();
  return Secret::equal(form["hash"].text(), md5(text));
}

// Whether a newcomer may have an account. Without a web server, which would tell his address, he plays at
// home and is always welcome.
bool GameServer::admit(Visit& visit) {
  visit.isBusy = !visit.sender.empty() && (isDiskFull() || isCrowded(visit.sender));
  return !visit.isBusy;
}

// The last of the disk is for those who play already.
bool GameServer::isDiskFull() {
  std::error_code error;
  // Where the free space can't be told, this is the largest number.
  if (std::filesystem::space(_options.folder, error).available >= leastFree) return false;
  warn("the disk is nearly full: new players have to wait until there is room");
  return true;
}

// Many players may share one address: 500 come in at once, then one each second, up to `mostOfDay`.
bool GameServer::isCrowded(const std::string& sender) {
  constexpr int64_t atOnce = 500;
  int64_t today = now() / secondsOfDay;
  if (std::exchange(_crowdsDay, today) != today) _crowds.clear();
  Crowd& crowd = _crowds.try_emplace(sender, Crowd{now()}).first->second;
  if (crowd.size < std::min<int64_t>(mostOfDay, atOnce + now() - crowd.since)) return ++crowd.size, false;
  warn("many new players come from one address, and have to wait");
  return true;
}

void GameServer::warn(const std::string& text) {
  if (_warning.isDue(text)) log(Level::warning, "server", text);
}

// The player who has signed this form. A member of the social network whose id is new gets an account.
std::optional<Player> GameServer::signIn(const std::string& id, const Value& form, Visit& visit) {
  if (!Accounts::isId(id) || findResident(id) || !isSigned(form, id)) return std::nullopt;
  auto player = _accounts->find(id);
  if (player && player->isGuest) return player;
  if (id.starts_with("guest_") || (!player && !admit(visit))) return std::nullopt;
  if (!_accounts->acceptToken(id, form["token"].text())) return std::nullopt;
  if (player) return player;
  player = _accounts->addMember(id);
  player->coins += _tables["CONFIG"]["MERGE_GUEST_BONUS"].whole();  // for signing in
  _accounts->save(*player, visit.origin);
  return player;
}

Answer GameServer::initMobi(const Value& form, Visit& visit) {
  auto player = signIn(form["userId"].text(), form, visit);
  if (visit.isBusy) return busy();
  if (!player) return refuse();
  const std::string& country = form["country"].text();  // earlier versions don't tell it
  player->country = country.size() == 2 && Accounts::isId(country) ? country : "";
  return {startOnPhone(*player, visit)};
}

// A guest whom this server doesn't know begins anew. He keeps his id: his phone may still have calls to send
// under it.
Answer GameServer::initMobiGuest(const Value& form, Visit& visit) {
  if (!isSigned(form, "")) return refuse();
  auto player = _accounts->find(form["userId"].text());
  if (!player || !player->isGuest) {
    if (!admit(visit)) return busy();
    player = _accounts->addGuest(player ? "" : form["userId"].text());
  }
  return {startOnPhone(*player, visit)};
}

// All that a phone has to know, with a new password.
Value GameServer::startOnPhone(Player& player, const Visit& visit) {
  player.page = {};
  _accounts->save(player, visit.origin);
  bool hasGames = _today.games.isMap();
  Value reply =
      Value::map({{"userId", player.id},
                  {"servicesHash", _accounts->newPassword(player)},
                  {"locale", player.locale},
                  {"gameServers", Value::list({site() + "/gateway"})},
                  {"isTourneyAvailable", true},
                  {"showLeaderboardIcon", true},
                  {"lbResetSeconds", secondsOfDay - now() % secondsOfDay},
                  {"mpApiUrl", site()},
                  {"leaderboardApi", site() + "/leaderboard"},
                  {"isBuyer", player.isBuyer},
                  {"introPackageOn", !player.isBuyer},
                  {"disablePromo", !hasGames},
                  {"xpromoUrl", hasGames ? site() + "/promotion" : ""},
                  {"livesXpromoUrl", _today.reply.has("otherGame") ? site() + "/otherGame?on=" : ""},
                  {"sendLife", true},
                  {"assetPath", site()},
                  {"dataRev", _config["dataRev"].whole()}});
  for (const auto& [name, value] : _today.reply.entries()) reply.set(name, value);
  return reply;
}

// A phone that missed the answer asks again later, maybe for another member: he gets what the guest has won
// and bought since, and his levels.
Answer GameServer::mergeGuestToFb(const Value& form, Visit& visit) {
  auto member = signIn(form["userId"].text(), form, visit);
  if (visit.isBusy) return busy();
  if (!member || member->isGuest) return refuse();
  auto guest = _accounts->find(form["guestId"].text());
  if (!guest || !guest->isGuest) return {Value::map({{"mergeStatus", notMerged}})};
  member->takeOver(*guest, now(), _tables["CONFIG"]["MAX_LIVES_SLOTS"].whole());
  _accounts->save(*guest, visit.origin);
  _accounts->save(*member, visit.origin);
  return {Value::map({{"mergeStatus", merged}})};
}

Answer GameServer::getFBData(const Value& form, Visit& visit) {
  auto player = signIn(form["userId"].text(), form, visit);
  if (!player || player->isGuest) return refuse();
  Value requests = Value::list();
  for (const Accounts::Gift& gift : _accounts->giftsFor(*player)) {
    auto person = [](const std::string& id, const std::string& name) {
      return Value::map({{"id", id}, {"name", name}});
    };
    requests.push(Value::map({{"id", gift.id},
                              {"to", person(player->id, player->username)},
                              {"from", person(gift.sender, gift.senderName)},
                              {"data", Value::map({{"gift", gift.name}, {"qty", 1}})}}));
  }
  Value toInvite = Value::list();
  for (const std::string name : acquaintances)
    toInvite.push(Value::map(
        {{"uid", name}, {"first_name", name}, {"pic_square", facesFor(*player) + "/" + name + "/picture"}}));
  return {Value::map({{"userQuery", Value::map({{"inviteFriends", toInvite}})},
                      {"appQuery", Value::map({{"appRequests", requests}})}})};
}

// Stands in for the social network, which brings gifts and invitations to other players. Lives don't come
// this way, but by the remote call "sendLives".
Answer GameServer::sendRequest(const Value& form, Visit&) {
  auto player = _accounts->find(form["userId"].text());
  if (!player || player->isGuest || !_accounts->acceptToken(player->id, form["token"].text()))
    return refuse();
  if (form["data"].text().empty()) return {"ok"};  // an invitation, and there is nobody to hear of it
  auto data = parseJson(form["data"].text()), to = parseJson(form["to"].text());
  if (!data || !to) return refuse(400);
  const Value& gift = (*data)["data"]["gift"];
  bool isBooster = std::ranges::any_of(_tables["HELPERS"].items(), [&](const Value& row) {
    return row[0] == gift && row[4].boolean() && gift != "life";
  });
  if (!isBooster) return {"ok"};
  Friends::Ids receivers = _accounts->friends().receivers(*player);
  for (const Value& id : to->items())
    if (receivers.erase(id.text())) _accounts->give(*player, id.text(), gift.text());  // once, if named twice
  return {"ok"};
}

Answer GameServer::changeLocale(const Value& form, Visit& visit) {
  auto player = signIn(form["uid"].text(), form, visit);
  if (!player) return refuse();
  const std::string& locale = form["lang_code"].text();
  bool isPlain = std::ranges::all_of(locale, [](char letter) { return letter >= '-' && letter <= 'z'; });
  if (locale.size() > 8 || !isPlain) return refuse(400);
  player->locale = locale;
  _accounts->save(*player, visit.origin);
  return {"ok"};
}

// Nobody but its receiver knows a request's id.
Answer GameServer::deleteApprequests(const Value& form, Visit&) {
  auto ids = parseJson(form["requestIdsJSON"].text());
  if (!ids) return refuse(400);
  _accounts->forgetGifts(*ids);
  return {"ok"};
}

// A player must not meet himself, and this request doesn't tell who he is: so his opponents live in the wood.
Answer GameServer::getTournamentUsers(const Value&, Visit&) {
  std::vector<Value> users;
  for (const Resident& each : residents)
    users.push_back(Value::map({{"userId", each.id}, {"username", each.name}}));
  std::ranges::shuffle(users, std::random_device());
  return {Value::list(std::move(users))};
}

Answer GameServer::storeGame(const Value& form, Visit& visit) {
  auto player = signIn(form["userId"].text(), form, visit);
  if (!player) return refuse();
  _games.store(form, player->id, visit.origin);
  return {"ok"};
}

Answer GameServer::leaderboard(const Value& form, Visit&) {
  auto question = parseJson(form["data"].text());
  if (!question) return refuse(400);
  auto asking = _accounts->find((*question)["uid"].text());
  return {Leaderboard(_accounts->database(), now()).answer(*question, asking ? &*asking : nullptr)};
}

}  // namespace game
