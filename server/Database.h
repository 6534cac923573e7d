#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"
#include "server/Seldom.h"

struct sqlite3;
struct sqlite3_stmt;

namespace game {

// One file with tables. Changes are made in groups, which come to the disk whole or not at all.
class Database {
 public:
  using Row = std::vector<platform::Value>;

  // Without a name it lives in memory. `schema` is run each time. A `version` is written into the file, and
  // one of a later version is refused.
  static platform::Result<std::unique_ptr<Database>> open(const std::string& file, const char* schema,
                                                          int version = 0);
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  // Runs one statement. Values never become part of its text: they stand in for its question marks.
  std::vector<Row> run(const char* statement, const std::vector<platform::Value>& values = {});
  // The first value of its first row; undefined without one.
  platform::Value value(const char* statement, const std::vector<platform::Value>& values = {});

  // False, and nothing has changed, when any statement has failed.
  template <class Work>
  bool together(Work work) {
    _failed = false;
    run("BEGIN IMMEDIATE");
    _failed |= isReplaced();
    if (!_failed) work();
    return end();
  }
  // Another file lies in its place, or none. What is written now would be lost, so nothing is.
  bool isReplaced() const;

 private:
  explicit Database(sqlite3* handle) : _handle(handle) {}
  sqlite3_stmt* prepare(const char* statement);
  bool end();
  void fail(const char* statement);

  sqlite3* _handle;
  std::map<std::string, sqlite3_stmt*, std::less<>> _prepared;
  bool _failed = false;
  Seldom _complaint;
};

}  // namespace game
