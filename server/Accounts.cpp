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
constexpr size_t longestRun = 64;  // signs of its name; the game's have 22

// Each account gets a number when it is made. When 50,000 newer ones have come, an account that has won
// nothing is deleted, so that nobody can fill the disk with them.
void makeRoomFor(Database& database, const std::string& newcomer) {
  database.run("INSERT INTO newcomers (player) VALUES (?)", {newcomer});
  database.run(
      "DELETE FROM players WHERE id = (SELECT player FROM newcomers WHERE number = last_insert_rowid() - ?) "
      "AND record ->> 'points' = 0 AND record ->> '$.tournaments.wins' = 0",
      {Accounts::mostNewcomers});
  database.run("DELETE FROM newcomers WHERE number = last_insert_rowid() - ?", {Accounts::mostNewcomers});
}

// Such as "Mossfoot". There are 576 names, so friends mostly have different ones. No resident (Residents.h)
// has one of them.
std::string inventName() {
  constexpr const char* first[] = {"Amber", "Apple", "Birch", "Cedar", "Cloud", "Copper", "Dawn", "Dew",
                                   "Elder", "Fair",  "Gold",  "Honey", "Ivy",   "Leaf",   "Mint", "Moon",
                                   "Moss",  "Oak",   "Rain",  "River", "Snow",  "Star",   "Sun",  "Willow"};
  constexpr const char* last[] = {"bell",  "berry", "branch", "breeze", "brook", "bud",   "dance",   "drop",
                                  "field", "foot",  "glade",  "heart",  "hill",  "leap",  "light",   "paw",
                                  "petal", "pool",  "song",   "spark",  "step",  "stone", "whisker", "wing"};
  std::random_device random;
  return std::string(first[random() % std::size(first)]) + last[random() % std::size(last)];
}

}  // namespace

Result<std::unique_ptr<Accounts>> Accounts::open(const std::string& folder, const Value& scores) {
  if (!folder.empty()) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) return Error{folder + ": " + error.message()};
    chmod(folder.c_str(), 0700);
  }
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
  _database->run("UPDATE players SET record = ? WHERE id = ?", {player.record(), player.id});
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
  _database->run("INSERT INTO players (id, record) VALUES (?, ?)", {player.id, player.record()});
  return player;
}

std::string Accounts::newPassword(const Player& player) {
  std::string password = Secret::make();
  _database->run("INSERT INTO passwords (player, digest) VALUES (?, ?)",
                 {player.id, Secret::digest(password)});
  _database->run(
      "DELETE FROM passwords WHERE player = ?1 AND number <= "
      "(SELECT number FROM passwords WHERE player = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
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

bool Accounts::isNewCall(const Player& player, const std::string& id) {
  size_t dash = id.rfind('-');
  int number = toInt32(strictNumber(id.substr(dash + 1)));
  constexpr const char* take =
      "INSERT INTO runs (player, run, latest) VALUES (?, ?, ?) ON CONFLICT DO UPDATE "
      "SET latest = excluded.latest WHERE latest < excluded.latest RETURNING 1";
  return !_database->run(take, {player.id, id.substr(0, std::min(dash, longestRun)), number}).empty();
}

void Accounts::forgetOldRuns(const Player& player) {
  _database->run(
      "DELETE FROM runs WHERE player = ?1 AND run <= "
      "(SELECT run FROM runs WHERE player = ?1 ORDER BY run DESC LIMIT 1 OFFSET ?2)",
      {player.id, mostRuns});
}

void Accounts::give(const Player& sender, const std::string& receiver, const std::string& gift) {
  // A resident gives a gift back only when the player has taken the last one of this kind.
  constexpr const char* waiting = "SELECT id FROM gifts WHERE receiver = ? AND sender = ? AND gift = ?";
  bool comesBack = findResident(receiver);
  if (comesBack && !_database->run(waiting, {sender.id, receiver, gift}).empty()) return;
  _database->run(
      "INSERT INTO gifts (id, sender, receiver, gift) SELECT ?1, ?2, ?3, ?4 "
      "WHERE (SELECT count(*) FROM gifts WHERE receiver = ?3 AND sender = ?2) < ?5",
      {Secret::make(), comesBack ? receiver : sender.id, comesBack ? sender.id : receiver, gift,
       mostFromOne});
}

// At most 50 gifts: first one of each friend, then the second ones, and so on.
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
