#pragma once

#include <optional>

#include "platform/extensions/Extension.h"

namespace platform {

// Login and dialogs of the social network. Switch: off, ok, cancel, fail.
class SocialNetwork : public Extension {
 public:
  static constexpr EventType<> SESSION_OPENED{"sessionOpened"}, SESSION_CLOSED{"sessionClosed"};
  static constexpr EventType<> SESSION_CANCELLED{"sessionCancelled"}, SESSION_FAILED{"sessionFailed"};
  static constexpr EventType<> PUBLISH_COMPLETED{"publishCompleted"}, PUBLISH_CANCELLED{"publishCancelled"},
      PUBLISH_FAILED{"publishFailed"};
  static constexpr EventType<> REQUEST_COMPLETED{"requestCompleted"}, REQUEST_CANCELLED{"requestCancelled"},
      REQUEST_FAILED{"requestFailed"};

  struct Token {
    std::string userId, text;
    int64_t expires = 0;  // milliseconds since 1970
  };
  struct Request {
    std::vector<std::string> recipients;
    std::string title, message, action, objectId, data;
  };

  using Extension::Extension;
  virtual void start(const std::string& applicationId);
  virtual std::optional<Token> token() const { return _token; }
  virtual void openSession(const std::vector<std::string>& permissions);
  virtual void askToPublish(const std::vector<std::string>& permissions);
  virtual void closeSession();
  virtual void request(const Request& request);

  Token account{"100000000000001", "stand-in"};  // the player whom the stand-in signs in
  void signIn();                                 // sends no notice
  bool tellsAtStart =
      false;  // as on Android: `start` sends SESSION_OPENED for a player who is still signed in

 private:
  void answer(const EventType<>& ok, const EventType<>& cancelled, const EventType<>& failed);
  std::optional<Token> _token;
};

}  // namespace platform
