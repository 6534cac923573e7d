#include "platform/storage/Secrets.h"

namespace platform {

std::unique_ptr<Secrets> makeSecrets(SecretPlace, const std::string&, const std::string&) {
  return std::make_unique<Secrets>();
}

}  // namespace platform
