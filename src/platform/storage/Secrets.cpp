#include "platform/storage/Secrets.h"

#include "platform/base/Json.h"
#include "platform/base/Log.h"

namespace platform {

Secrets::Secrets(std::unique_ptr<Vault> vault) : _vault(std::move(vault)), _saved(_vault->load()) {
  if (_saved.empty()) return;
  auto users = parseJson(_saved);
  if (users && users->isMap())
    _users = *users;
  else
    log(Level::warning, "secrets", "what is stored can't be read; the player has to sign in again");
}

void Secrets::set(std::string_view user, std::string_view key, const Value& value) {
  Value entries = _users[user].isMap() ? _users[user] : Value::map();
  if (value.isNone())
    entries.erase(key);
  else
    entries.set(key, value);
  _users.set(user, entries);
  std::string text = writeJson(_users);
  if (!_vault || text == _saved) return;
  _saved = text;
  _vault->save(std::move(text));
}

}  // namespace platform
