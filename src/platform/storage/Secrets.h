#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace platform {

// Passwords and tokens, by user and key, apart from everything else that is stored. Reads answer at once.
// Nothing of it ever goes into the log.
class Secrets {
 public:
  // Where the secrets lie when the program has ended: one text holds them all.
  class Vault {
   public:
    virtual ~Vault() = default;
    virtual std::string load() = 0;
    virtual void save(std::string text) = 0;
  };

  Secrets() = default;  // in memory only
  explicit Secrets(std::unique_ptr<Vault> vault);

  const Value& get(std::string_view user, std::string_view key) const { return _users[user][key]; }
  // An undefined value or null removes the entry.
  void set(std::string_view user, std::string_view key, const Value& value);

 private:
  std::unique_ptr<Vault> _vault;
  std::string _saved;
  Value _users = Value::map();
};

enum class SecretPlace {
  keyring,  // the desktop's, or the file when there is none that is open
  file,     // in the folder, readable by its owner only
  memory,
};

// `program` is the name under which the keyring shows the secrets. The page keeps them in memory only.
std::unique_ptr<Secrets> makeSecrets(SecretPlace place, const std::string& folder,
                                     const std::string& program);

}  // namespace platform
