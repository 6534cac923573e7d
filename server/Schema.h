#pragma once

namespace game {

// All that `players.db` holds. A change of these tables raises the version, and `Accounts::open` then has to
// change the tables of an older file.
constexpr int schemaVersion = 1;
constexpr const char* schema = R"(
  BEGIN IMMEDIATE;
  -- A Player as JSON.
  CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, record TEXT);
  -- The latest accounts, in the order in which they were made.
  CREATE TABLE IF NOT EXISTS newcomers (number INTEGER PRIMARY KEY, player TEXT);
  CREATE INDEX IF NOT EXISTS newcomersByPlayer ON newcomers (player);

  -- How they prove who they are.
  CREATE TABLE IF NOT EXISTS passwords (number INTEGER PRIMARY KEY, player TEXT, digest TEXT);
  CREATE INDEX IF NOT EXISTS passwordsOfPlayer ON passwords (player);
  CREATE TABLE IF NOT EXISTS tokens (player TEXT PRIMARY KEY, digest TEXT);

  -- The number of the latest call that has come from each run of the game.
  CREATE TABLE IF NOT EXISTS runs (player TEXT, run TEXT, latest INTEGER, PRIMARY KEY (player, run)) WITHOUT ROWID;

  -- Gifts that wait for their receivers.
  CREATE TABLE IF NOT EXISTS gifts (id TEXT PRIMARY KEY, sender TEXT, receiver TEXT, gift TEXT);
  CREATE INDEX IF NOT EXISTS giftsOfFriends ON gifts (receiver, sender);
  CREATE INDEX IF NOT EXISTS giftsBySender ON gifts (sender);

  -- Friends have the same circle: where and when each joined it, and what the others see of him.
  CREATE TABLE IF NOT EXISTS circles (player TEXT PRIMARY KEY, circle INTEGER, address TEXT, hour INTEGER)
    WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS circlesByNumber ON circles (circle, address, hour);
  CREATE TABLE IF NOT EXISTS portraits (player TEXT PRIMARY KEY, name TEXT, xpLevel INTEGER, results TEXT);

  -- Winners of tournaments, by day; day 0 counts all of them.
  CREATE TABLE IF NOT EXISTS places (id TEXT, day INTEGER, name TEXT, photo TEXT, country TEXT, wins INTEGER,
    address TEXT, PRIMARY KEY (id, day)) WITHOUT ROWID;
  CREATE INDEX IF NOT EXISTS placesOfDays ON places (day, wins, id);
  CREATE INDEX IF NOT EXISTS placesOfCountries ON places (day, country, wins, id);
  CREATE INDEX IF NOT EXISTS placesOfAddresses ON places (day, address, wins);

  -- Recorded games of tournament levels: the pack's, and one of each player's at each level.
  CREATE TABLE IF NOT EXISTS games (id INTEGER PRIMARY KEY, level INTEGER, threshold INTEGER, time INTEGER,
    actions TEXT, player TEXT, address TEXT, hour INTEGER);
  CREATE UNIQUE INDEX IF NOT EXISTS gamesOfPlayers ON games (player, level);
  CREATE INDEX IF NOT EXISTS gamesToMeet ON games (level, threshold, time, address);

  -- With a player goes all that is kept of him, also when the owner deletes him by hand.
  CREATE TRIGGER IF NOT EXISTS playerLeaves AFTER DELETE ON players BEGIN
    DELETE FROM newcomers WHERE player = OLD.id;
    DELETE FROM passwords WHERE player = OLD.id;
    DELETE FROM tokens WHERE player = OLD.id;
    DELETE FROM runs WHERE player = OLD.id;
    DELETE FROM gifts WHERE receiver = OLD.id OR sender = OLD.id;
    DELETE FROM circles WHERE player = OLD.id;
    DELETE FROM portraits WHERE player = OLD.id;
    DELETE FROM places WHERE id = OLD.id;
    DELETE FROM games WHERE player = OLD.id;
  END;
  COMMIT;
)";

}  // namespace game
