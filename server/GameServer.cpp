#include "server/GameServer.h"

#include <algorithm>
#include <cctype>
#include <chrono>
#include <filesystem>
#include <random>
#include <utility>

#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"
#include "platform/net/Form.h"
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
// New players from one address, which many may share: so many come at once, then one each second.
constexpr int roomForCrowd = 500, longestWait = 4;  // of which a phone waits 5 for an answer
constexpr int merged = 700, notMerged = 701;        // what the game reads of a merge

constexpr std::string_view pageCookie = "mossquill-visitor=";

// What `openPage` has put into it; undefined without it.
Value readCookie(const std::string& cookies) {
  size_t at = cookies.find(pageCookie);
  if (at == cookies.npos) return {};
  at += pageCookie.size();
  return readForm(cookies.substr(at, cookies.find(';', at) - at));
}

Answer refuse(int status = 403) { return {"", Answer::Kind::status, status}; }
Answer busy() { return {Value::map({{"busy", true}})}; }

Result<Value> readTables(const std::string& assets) {
  auto file = FileBytes::map(assets + "/mobileData.bin");
  if (!file) return Error{file.error()};
  auto bytes = inflate(file->bytes);
  if (!bytes) return Error{assets + "/mobileData.bin: " + bytes.error()};
  auto data = readAmf3(*bytes);
  if (!data) return Error{assets + "/mobileData.bin: " + data.error()};
  Value tables = Value::map();  // the rest is large
  for (const char* name :
       {"CONFIG", "DAILY_BONUS", "END_GAME", "EXPERIENCE_LEVELS", "HELPERS", "PRODUCTS", "TSCORING"})
    tables.set(name, (*data)[name]);
  Value locales = Value::list();  // their texts aren't needed
  for (const Value& locale : (*data)["LOCALES"].items()) locales.push(locale["id"]);
  tables.set("LOCALES", locales);
  Value scores = Value::map(), duels = Value::map();  // by the levels' numbers
  for (const Value& row : (*data)["LEVELS"].items()) {
    int number = row[0].whole();
    if (number >= Player::FIRST_DUEL && number < Player::FIRST_QUEST)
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

// "FBID" is the account with which a desktop tries the social network's login: another one on each server, or
// a stranger would have it first. Phones bear the key: only where there is no file they get a new one.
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
  bool hadKey = std::filesystem::exists(options.folder + "/" + settingsFile);
  bool hasPlayers = !(*accounts)->database().run("SELECT 1 FROM players LIMIT 1").empty();
  auto settings = openSettings(options.folder);
  if (!settings) return Error{settings.error()};
  if (hadKey && !hasPlayers) log(Level::info, "server", "there are no players yet");
  if (!hadKey && hasPlayers)
    log(Level::warning, "server",
        "there was no settings.json: phones that know an older key are refused until your backup's is back");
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
      _revisions(_tables["config"]) {}

// Whoever has several addresses mostly has neighbouring ones, which count as one. Four signs tell them apart,
// and nobody's address can be found from these.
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
  answer.delay = double(visit.wait);
  return done ? answer : refuse(500);
}

Answer GameServer::answerCall(Question& question, const Visit& visit) {
  std::string id = question.header["userId"].text();
  auto player = _accounts->find(id);
  if (!player || !_accounts->isPassword(id, question.header["password"].text()))
    return {Value::map({{"code", "Client.Authentication"}, {"description", "wrong name or password"}}),
            Answer::Kind::fault};
  GameCalls calls{*_accounts, _tables, now(), facesFor(*player), visit.origin};
  calls.settle(*player);
  auto result = calls.call(question.name, *player, question.arguments);
  question.arguments = {};  // they may have taken as much room as all the rest
  _accounts->save(*player, visit.origin);
  if (result) return {*result};
  return {Value::map({{"code", "Server.Call"}, {"description", question.name + ": " + result.error()}}),
          Answer::Kind::fault};
}

// A page may ask its own address only.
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

// The game signs with the key that both know.
bool GameServer::isSigned(const Value& form, std::string_view id) const {
  std::string text = std::string(id) + form["token"].text() + _settings["SECRET_KEY"].text();
  return Secret::equal(form["hash"].text(), md5(text));
}

// Whether somebody new may have an account. When many come at once, he waits a little for the answer.
bool GameServer::admit(Visit& visit) {
  auto wait = isDiskFull() ? std::nullopt : takePlace(visit.sender);
  visit.isBusy = !wait;
  visit.wait = wait.value_or(0);
  return !visit.isBusy;
}

// The last of the disk is for those who play already. The owner hears of it once.
bool GameServer::isDiskFull() {
  std::error_code error;
  bool isFull = std::filesystem::space(_options.folder, error).available < leastFree;  // most when unknown
  if (isFull && !_isFullTold)
    log(Level::warning, "server", "the disk is nearly full: new players have to wait until there is room");
  return _isFullTold = isFull;
}

// For one more new player from this address. Gives the seconds until he has it; nothing when they are too
// many.
std::optional<int64_t> GameServer::takePlace(const std::string& sender) {
  if (sender.empty()) return 0;
  int64_t today = now() / secondsOfDay;
  if (std::exchange(_crowdsSeen, today) != today) _crowds.clear(), _isCrowdTold = false;
  Crowd& crowd = _crowds[sender];
  crowd.free = std::clamp(crowd.free, now(), now() + roomForCrowd + longestWait);
  int64_t wait = std::max<int64_t>(0, crowd.free + 1 - now() - roomForCrowd);
  bool hasPlace = wait <= longestWait && crowd.size < mostOfDay;
  if ((wait > 0 || !hasPlace) && !std::exchange(_isCrowdTold, true))
    log(Level::warning, "server", "many new players come from one address, and have to wait for each other");
  if (!hasPlace) return std::nullopt;
  ++crowd.free, ++crowd.size;
  return wait;
}

// Who has signed this form. A new id of the social network's gets an account, if its owner is let in.
std::optional<Player> GameServer::signIn(const std::string& id, const Value& form, Visit& visit) {
  if (!Accounts::isId(id) || findResident(id) || !isSigned(form, id)) return std::nullopt;
  auto player = _accounts->find(id);
  if (player && player->isGuest) return player;
  if (id.starts_with("guest_") || (!player && !admit(visit))) return std::nullopt;
  if (!_accounts->acceptToken(id, form["token"].text())) return std::nullopt;
  return player ? player : addMember(id);
}

// With a bonus for signing in.
Player GameServer::addMember(const std::string& id) {
  Player player = _accounts->addMember(id);
  player.coins += _tables["CONFIG"]["MERGE_GUEST_BONUS"].whole();
  _accounts->save(player);
  return player;
}

Answer GameServer::initMobi(const Value& form, Visit& visit) {
  auto player = signIn(form["userId"].text(), form, visit);
  if (visit.isBusy) return busy();
  return player ? Answer{startOnPhone(*player)} : refuse();
}

// A guest whom this server doesn't know begins anew. His device may still have something to tell of him, so
// he keeps his name.
Answer GameServer::initMobiGuest(const Value& form, Visit& visit) {
  if (!isSigned(form, "")) return refuse();
  auto player = _accounts->find(form["userId"].text());
  if (!player || !player->isGuest) {
    if (!admit(visit)) return busy();
    player = _accounts->addGuest(player ? "" : form["userId"].text());
  }
  return {startOnPhone(*player)};
}

// All that the game has to know, with a new password.
Value GameServer::startOnPhone(Player& player) {
  if (!std::exchange(player.page, {}).empty()) _accounts->save(player);
  bool hasGames = _today.games.isMap();
  Value reply =
      Value::map({{"userId", player.id},
                  {"servicesHash", _accounts->newPassword(player)},
                  {"locale", player.locale},
                  {"gameServers", Value::list({site() + "/gateway"})},
                  {"checksCalls", true},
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
                  {"dataRev", _revisions["dataRev"].whole()}});
  for (const auto& [name, value] : _today.reply.entries()) reply.set(name, value);
  return reply;
}

// A guest who hasn't heard the answer plays on, and comes again with more.
Answer GameServer::mergeGuestToFb(const Value& form, Visit& visit) {
  auto member = signIn(form["userId"].text(), form, visit);
  if (visit.isBusy) return busy();
  if (!member || member->isGuest) return refuse();
  auto guest = _accounts->find(form["guestId"].text());
  bool isNew = guest && guest->isGuest && guest->mergedInto.empty();
  if (!isNew && (!guest || guest->mergedInto != member->id))
    return {Value::map({{"mergeStatus", notMerged}})};
  member->takeOver(*guest);
  _accounts->save(*guest);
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

// The social network's part: what one player asks it to bring to others. Lives come by a call of their own.
Answer GameServer::sendRequest(const Value& form, Visit&) {
  auto player = _accounts->find(form["userId"].text());
  if (!player || player->isGuest || !_accounts->acceptToken(player->id, form["token"].text()))
    return refuse();
  if (form["data"].text().empty()) return {"ok"};  // an invitation: those who live in the wood play already
  auto data = parseJson(form["data"].text()), to = parseJson(form["to"].text());
  if (!data || !to) return refuse(400);
  const Value& gift = (*data)["data"]["gift"];
  bool isBooster = std::ranges::any_of(_tables["HELPERS"].items(), [&](const Value& row) {
    return row[0] == gift && row[4].boolean() && gift != "life";
  });
  if (!isBooster) return {"ok"};
  Friends::Ids receivers = _accounts->friends().receivers(*player);
  for (const Value& id : to->items())
    if (receivers.erase(id.text())) _accounts->give(*player, id.text(), gift.text());  // one for each
  return {"ok"};
}

Answer GameServer::changeLocale(const Value& form, Visit& visit) {
  auto player = signIn(form["uid"].text(), form, visit);
  if (!player) return refuse();
  const std::string& locale = form["lang_code"].text();
  bool isPlain = std::ranges::all_of(locale, [](char letter) { return letter >= '-' && letter <= 'z'; });
  if (locale.size() > 8 || !isPlain) return refuse(400);
  player->locale = locale;
  _accounts->save(*player);
  return {"ok"};
}

// Only who has got a request knows its id.
Answer GameServer::deleteApprequests(const Value& form, Visit&) {
  auto ids = parseJson(form["requestIdsJSON"].text());
  if (!ids) return refuse(400);
  _accounts->forgetGifts(*ids);
  return {"ok"};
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

// Where he lives, as far as the first of them tells: "de-AT" is Austria's, and "de" most likely Germany's.
std::string GameServer::chooseCountry(std::string_view languages) {
  std::string_view tag = languages.substr(0, languages.find(','));
  size_t dash = tag.rfind('-');
  std::string country(dash == tag.npos ? tag : tag.substr(dash + 1));
  std::ranges::transform(country, country.begin(), [](uint8_t letter) { return char(std::tolower(letter)); });
  constexpr std::pair<std::string_view, const char*> homes[] = {
      {"en", "us"}, {"el", "gr"}, {"sv", "se"}, {"nb", "no"}, {"nn", "no"}};
  for (auto [language, home] : homes)
    if (dash == tag.npos && country == language) return home;
  bool isPlain = std::ranges::all_of(country, [](char letter) { return letter >= 'a' && letter <= 'z'; });
  return isPlain && country.size() == 2 ? country : Player().country;
}

// The player whom a page has kept, else a new one. Some browsers forget after a week what a page keeps, but
// not what its server gives them: so they get the same as a cookie.
Answer GameServer::openPage(const Value& form, Visit& visit) {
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
  bool isNear = player.page.starts_with(address) || player.page.starts_with("http://localhost");
  if (visit.sender.empty() && !isNear && !std::exchange(_isNamelessTold, true))
    log(Level::warning, "server",
        "the web server doesn't say who asks (X-Forwarded-For), so nobody can be kept from asking "
        "without end: see HOSTING.md");
  Answer answer{startInPage(*visitor)};
  answer.cookie = std::string(pageCookie) +
                  writeForm(Value::map({{"fbid", player.id}, {"accessToken", visitor->token}})) +
                  "; Max-Age=34560000; HttpOnly; SameSite=Lax";
  if (player.page.starts_with("https:")) answer.cookie += "; Secure";
  return answer;
}

// By the id and the token that a page has kept.
std::optional<GameServer::Visitor> GameServer::findVisitor(const Value& known) {
  const std::string &id = known["fbid"].text(), &token = known["accessToken"].text();
  auto player = _accounts->find(id);
  if (!player || player->isGuest || !_accounts->acceptToken(id, token)) return std::nullopt;
  return Visitor{*player, token};
}

// Who was forgotten here keeps his id and his token.
GameServer::Visitor GameServer::addVisitor(const Value& known, const std::string& languages) {
  std::string id = known["fbid"].text(), token = known["accessToken"].text();
  bool isHis = Secret::isOne(id) && Secret::isOne(token) && !_accounts->find(id);
  if (!isHis) id = Secret::make(), token = Secret::make();
  Player player = _accounts->addMember(id);
  player.locale = chooseLocale(languages);
  player.country = chooseCountry(languages);
  _accounts->acceptToken(id, token);
  return {player, token};
}

// The same for a page, which hands it over as texts.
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
                            {"checksCalls", "true"},
                            {"isTrial", flag(_options.isTrial)},
                            {"toggleDailyBonus", "true"},
                            {"selectAllFriends", "true"},
                            {"contactUsMail", _revisions["contactUsMail"].text()},
                            {"RATE_PAGE", _revisions["ratePage"].text()},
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
  auto revision = [this](const char* name) { return std::to_string(_revisions[name].whole()); };
  return Value::map({{"dataRev", revision("webDataRev")},
                     {"graphicsRev", revision("graphicsRev")},
                     {"soundsRev", revision("soundsRev")}});
}

// Whoever asks doesn't say who he is, and nobody may meet himself: so these live in the wood.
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
