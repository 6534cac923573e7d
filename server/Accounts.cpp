#include "server/Accounts.h"

#include <sys/stat.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <random>

#include "platform/base/Json.h"
#include "server/Leaderboard.h"
#include "server/Residents.h"
#include "server/Schema.h"
#include "server/Secret.h"

using namespace platform;

namespace game {
namespace {

constexpr int mostPasswords = 10, mostGifts = 50, mostFromOne = 10, mostRuns = 1000;

// "device-start-7": the seventh call of a run. Ids of another form are a run each.
std::pair<std::string, double> runOf(const std::string& call) {
  size_t dash = call.rfind('-');
  double number = dash == std::string::npos ? notGiven : strictNumber(call.substr(dash + 1));
  return number > 0 ? std::pair(call.substr(0, dash), number) : std::pair(call, 1.0);
}

// Keeps the newest 50,000 accounts that have won nothing, so that nobody can fill the disk with them. An
// older one that was used today or yesterday counts as new once more.
void makeRoomFor(Database& database, const std::string& newcomer) {
  constexpr const char* add = "INSERT INTO newcomers (player) VALUES (?)";
  database.run(add, {newcomer});
  for (const auto& row : database.run(
           "SELECT number, player, "
           "json_extract(record, '$.points') > 0 OR json_extract(record, '$.tournaments.wins') > 0, "
           "json_extract(record, '$.daily.lastDay') >= unixepoch() / 86400 - 1 FROM "
           "(SELECT * FROM newcomers WHERE number <= last_insert_rowid() - ? ORDER BY number LIMIT 2) "
           "LEFT JOIN players ON id = player",
           {Accounts::mostNewcomers})) {
    database.run("DELETE FROM newcomers WHERE number = ?", {row[0]});
    if (row[2] == 1) continue;
    database.run(row[3] == 1 ? add : "DELETE FROM players WHERE id = ?", {row[1]});
  }
}

std::string inventName() {
  constexpr const char* names[] = {"Hazel",  "Rowan",  "Bramble", "Fern",
                                   "Sorrel", "Linden", "Aster",   "Juniper"};
  return names[std::random_device()() % std::size(names)];
}

}  // namespace

Result<std::unique_ptr<Accounts>> Accounts::open(const std::string& folder, const Value& scores) {
  if (!folder.empty()) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) return Error{folder + ": " + error.message()};
    chmod(folder.c_str(), 0700);
  }
  std::error_code unknown;
  if (!folder.empty() && std::filesystem::exists(folder + "/settings.json") &&
      std::filesystem::file_size(folder + "/players.db", unknown) == 0)
    return Error{folder + "/players.db is empty.\nPut your backup in its place, or remove it to begin anew."};
  auto database = Database::open(folder.empty() ? folder : folder + "/players.db", schema, schemaVersion);
  if (!database) return Error{database.error()};
  return std::unique_ptr<Accounts>(new Accounts(std::move(*database), scores));
}

bool Accounts::isId(std::string_view text) {
  auto isPlain = [](unsigned char sign) {
    return std::isalnum(sign) || sign == '_' || sign == '-' || sign == '.';
  };
  return !text.empty() && text.size() <= 100 && std::isalnum(uint8_t(text[0])) &&
         std::ranges::all_of(text, isPlain);
}

std::optional<Player> Accounts::find(const std::string& id) {
  if (!isId(id)) return std::nullopt;
  auto rows = _database->run("SELECT record FROM players WHERE id = ?", {id});
  return rows.empty() ? std::nullopt : std::optional(Player::read(rows[0][0].text()));
}

void Accounts::save(const Player& player, const Origin& origin) {
  _database->run(
      "INSERT INTO players (id, record) VALUES (?, ?) ON CONFLICT DO UPDATE SET record = excluded.record",
      {player.id, player.record()});
  _friends.update(player, origin);
  Leaderboard::update(*_database, player);
}

// A guest has nothing to prove himself with but his id.
Player Accounts::addGuest(const std::string& id) {
  Player player;
  bool isHis = id.starts_with("guest_") && Secret::isOne(std::string_view(id).substr(6));
  player.id = isHis ? id : "guest_" + Secret::make();
  player.username = player.id.substr(0, 10);
  return add(player);
}

Player Accounts::addMember(const std::string& id) {
  Player player;
  player.id = id;
  player.username = inventName();
  player.isGuest = false;
  return add(player);
}

Player Accounts::add(Player player) {
  makeRoomFor(*_database, player.id);
  save(player);
  return player;
}

std::string Accounts::newPassword(const Player& player) {
  std::string password = Secret::make();
  _database->run("INSERT INTO passwords (player, digest) VALUES (?, ?)",
                 {player.id, Secret::digest(password)});
  _database->run(
      "DELETE FROM passwords WHERE player = ?1 AND number NOT IN "
      "(SELECT number FROM passwords WHERE player = ?1 ORDER BY number DESC LIMIT ?2)",
      {player.id, mostPasswords});
  return password;
}

bool Accounts::isPassword(const std::string& id, const std::string& password) {
  return !_database
              ->run("SELECT 1 FROM passwords WHERE player = ? AND digest = ?", {id, Secret::digest(password)})
              .empty();
}

bool Accounts::acceptToken(const std::string& id, const std::string& token) {
  if (token.empty()) return false;
  _database->run("INSERT OR IGNORE INTO tokens (player, digest) VALUES (?, ?)", {id, Secret::digest(token)});
  return !_database->run("SELECT 1 FROM tokens WHERE player = ? AND digest = ?", {id, Secret::digest(token)})
              .empty();
}

std::vector<bool> Accounts::takeNewCalls(const Player& player, const std::vector<std::string>& queue) {
  struct Run {
    double known = 0, latest = 0;
  };
  std::map<std::string, Run> runs;
  std::vector<bool> isNew;
  for (const std::string& call : queue) {
    auto [name, number] = runOf(call);
    auto [run, isFirst] = runs.try_emplace(name);
    if (isFirst)
      for (const auto& row :
           _database->run("SELECT latest FROM runs WHERE player = ? AND run = ?", {player.id, name}))
        run->second = {row[0].number(), row[0].number()};
    isNew.push_back(number > run->second.latest);
    run->second.latest = std::max(run->second.latest, number);
  }
  bool hasMore = false;
  for (const auto& [name, run] : runs) {
    if (run.latest == run.known) continue;
    hasMore |= run.known == 0;
    _database->run("INSERT OR REPLACE INTO runs (player, run, latest) VALUES (?, ?, ?)",
                   {player.id, name, run.latest});
  }
  if (!hasMore) return isNew;
  std::string last = runOf(queue.back()).first, device = last.substr(0, last.find('-') + 1);
  if (!device.empty())
    _database->run("DELETE FROM runs WHERE player = ? AND run >= ? AND run < ?",
                   {player.id, device, runs.lower_bound(device)->first});
  _database->run(
      "DELETE FROM runs WHERE player = ?1 AND run <= "
      "(SELECT run FROM runs WHERE player = ?1 ORDER BY run DESC LIMIT 1 OFFSET ?2)",
      {player.id, mostRuns});
  return isNew;
}

void Accounts::give(const Player& sender, const std::string& receiver, const std::string& gift) {
  // One of a kind from each who lives in the wood: the next one follows when that has been taken.
  constexpr const char* waiting = "SELECT id FROM gifts WHERE receiver = ? AND sender = ? AND gift = ?";
  bool comesBack = findResident(receiver);
  if (comesBack && !_database->run(waiting, {sender.id, receiver, gift}).empty()) return;
  _database->run(
      "INSERT INTO gifts (id, sender, receiver, gift) SELECT ?1, ?2, ?3, ?4 "
      "WHERE (SELECT count(*) FROM gifts WHERE receiver = ?3 AND sender = ?2) < ?5",
      {Secret::make(), comesBack ? receiver : sender.id, comesBack ? sender.id : receiver, gift,
       mostFromOne});
}

// The first of each friend's come before anybody's second.
std::vector<Accounts::Gift> Accounts::giftsFor(const Player& player) {
  auto rows = _database->run("SELECT id, gift, sender FROM gifts WHERE receiver = ?", {player.id});
  std::map<std::string_view, int> counts;
  std::vector<std::pair<int, const Database::Row*>> turns;
  for (const auto& row : rows) turns.emplace_back(counts[row[2].text()]++, &row);
  std::ranges::sort(turns);
  turns.resize(std::min<size_t>(turns.size(), mostGifts));
  std::vector<Gift> gifts;
  for (auto [turn, row] : turns) {
    const std::string& sender = (*row)[2].text();
    const Resident* resident = findResident(sender);
    Value name = resident ? Value(resident->name)
                          : _database->value("SELECT name FROM portraits WHERE player = ?", {sender});
    gifts.push_back({(*row)[0].text(), (*row)[1].text(), sender, name.text()});
  }
  return gifts;
}

void Accounts::forgetGifts(const Value& ids) {
  _database->run("DELETE FROM gifts WHERE id IN (SELECT value FROM json_each(?))", {writeJson(ids)});
}

}  // namespace game
