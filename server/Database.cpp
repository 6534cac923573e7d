#include "server/Database.h"

#include <sqlite3.h>

#include <cmath>

#include "platform/base/Log.h"

using platform::Error;
using platform::Result;
using platform::Value;

namespace game {
namespace {

void bind(sqlite3_stmt* statement, int place, const Value& value) {
  double number = value.number();
  if (value.isText())
    sqlite3_bind_text(statement, place, value.text().data(), int(value.text().size()), SQLITE_STATIC);
  else if (value.isNumber() && number == std::floor(number) && std::abs(number) < 0x1p53)
    sqlite3_bind_int64(statement, place, int64_t(number));
  else if (value.isNumber())
    sqlite3_bind_double(statement, place, number);
  else if (value.isBoolean())
    sqlite3_bind_int(statement, place, value.boolean());
  else
    sqlite3_bind_null(statement, place);
}

Value column(sqlite3_stmt* statement, int place) {
  switch (sqlite3_column_type(statement, place)) {
    case SQLITE_INTEGER:
    case SQLITE_FLOAT: return sqlite3_column_double(statement, place);
    case SQLITE_TEXT: {
      auto text = reinterpret_cast<const char*>(sqlite3_column_text(statement, place));
      return std::string(text, size_t(sqlite3_column_bytes(statement, place)));
    }
    default: return nullptr;
  }
}

}  // namespace

Result<std::unique_ptr<Database>> Database::open(const std::string& file, const char* schema, int version) {
  sqlite3* handle = nullptr;
  int state = sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &handle);
  std::unique_ptr<Database> database(new Database(handle));
  auto execute = [&](const std::string& script) {
    if (state == SQLITE_OK) state = sqlite3_exec(handle, script.c_str(), nullptr, nullptr, nullptr);
  };
  // Another program may have it open, too. A change is on the disk before it is acknowledged.
  execute("PRAGMA busy_timeout = 5000; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
  // A file that is damaged somewhere would open, and refuse players later.
  Value found = state == SQLITE_OK ? database->value("PRAGMA quick_check(1)") : Value();
  if (found.isText() && found != "ok") state = SQLITE_CORRUPT;
  if (state == SQLITE_OK && version && database->value("PRAGMA user_version").whole() > version)
    return Error{file +
                 " comes from a later version of the server.\n"
                 "Start that one again, or put the backup in its place that you made before."};
  execute(schema);
  if (version) execute("PRAGMA user_version = " + std::to_string(version));
  if (state == SQLITE_OK) return database;
  bool isForeign = state == SQLITE_READONLY || state == SQLITE_CANTOPEN;
  bool isBroken = state == SQLITE_CORRUPT || state == SQLITE_NOTADB;
  return Error{file + ": " + (isBroken ? sqlite3_errstr(state) : sqlite3_errmsg(handle)) +
               (isForeign  ? "\nThe files in this folder have to belong to whoever runs the server."
                : isBroken ? "\nRemove it together with its -wal and -shm, then put your backup in its place."
                           : "")};
}

Database::~Database() {
  for (const auto& [text, statement] : _prepared) sqlite3_finalize(statement);
  sqlite3_close(_handle);
}

// There are few, and reading one takes longer than what most of them do.
sqlite3_stmt* Database::prepare(const char* text) {
  auto found = _prepared.find(std::string_view(text));
  if (found != _prepared.end()) return found->second;
  sqlite3_stmt* statement = nullptr;
  if (sqlite3_prepare_v2(_handle, text, -1, &statement, nullptr) == SQLITE_OK) _prepared[text] = statement;
  return statement;
}

std::vector<Database::Row> Database::run(const char* text, const std::vector<Value>& values) {
  std::vector<Row> rows;
  sqlite3_stmt* statement = prepare(text);
  if (!statement) return fail(text), rows;
  // SQLite may have undone the group already, and would keep what comes after that.
  if (_failed && !sqlite3_stmt_readonly(statement)) return rows;
  for (size_t i = 0; i < values.size(); ++i) bind(statement, int(i) + 1, values[i]);
  int result;
  while ((result = sqlite3_step(statement)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int i = 0; i < sqlite3_column_count(statement); ++i) row.push_back(column(statement, i));
  }
  if (result != SQLITE_DONE) fail(text);
  sqlite3_reset(statement);
  sqlite3_clear_bindings(statement);  // their texts are the caller's
  return rows;
}

Value Database::value(const char* text, const std::vector<Value>& values) {
  auto rows = run(text, values);
  return rows.empty() ? Value() : rows[0][0];
}

bool Database::isReplaced() const {
  int isMoved = 0;
  sqlite3_file_control(_handle, "main", SQLITE_FCNTL_HAS_MOVED, &isMoved);
  return isMoved;
}

bool Database::end() {
  if (!_failed) run("COMMIT");
  if (_failed && !sqlite3_get_autocommit(_handle)) run("ROLLBACK");
  return !_failed;
}

void Database::fail(const char* statement) {
  _failed = true;
  std::string complaint = sqlite3_errmsg(_handle);
  if (_complaint.isDue(complaint))
    platform::log(platform::Level::error, "server", std::string(statement) + ": " + complaint);
}

}  // namespace game
