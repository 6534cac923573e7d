#include "platform/extensions/SocialNetwork.h"

#include "platform/Machine.h"
#include "platform/base/Fields.h"

namespace platform {

void SocialNetwork::answer(const EventType<>& ok, const EventType<>& cancelled, const EventType<>& failed) {
  if (!supported()) return;
  later(setting == "ok" ? ok : setting == "cancel" ? cancelled : failed);
}

void SocialNetwork::start(const std::string& applicationId) {
  record("start", applicationId);
  if (tellsAtStart && _token) later(SESSION_OPENED);
}

void SocialNetwork::signIn() {
  _token = account;
  if (!_token->expires) _token->expires = machine().clock.sinceEpoch() + 5'184'000'000;  // two months
}

void SocialNetwork::openSession(const std::vector<std::string>& permissions) {
  record("openSession", give(permissions));
  if (setting == "ok") signIn();
  answer(SESSION_OPENED, SESSION_CANCELLED, SESSION_FAILED);
}

void SocialNetwork::askToPublish(const std::vector<std::string>& permissions) {
  record("askToPublish", give(permissions));
  answer(PUBLISH_COMPLETED, PUBLISH_CANCELLED, PUBLISH_FAILED);
}

void SocialNetwork::closeSession() {
  record("closeSession");
  if (std::exchange(_token, std::nullopt)) later(SESSION_CLOSED);
}

void SocialNetwork::request(const Request& request) {
  record("request", Value::map({{"recipients", give(request.recipients)},
                                {"title", request.title},
                                {"message", request.message},
                                {"action", request.action},
                                {"objectId", request.objectId},
                                {"data", request.data}}));
  answer(REQUEST_COMPLETED, REQUEST_CANCELLED, REQUEST_FAILED);
}

}  // namespace platform
