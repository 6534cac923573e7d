#include "server/Answerer.h"

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"

namespace game {
namespace {

using platform::Value;
using Kind = Answerer::Answer::Kind;

constexpr ptrdiff_t mostFields = 100;  // of a form: the game sends a dozen

platform::Bytes bytesOf(std::string_view text) { return {text.begin(), text.end()}; }

Reply replyOf(const Answerer::Answer& answer) {
  Reply reply;
  reply.cookie = answer.cookie;
  if (answer.kind == Kind::status) reply.status = answer.status;
  return reply;
}

}  // namespace

Reply Answerer::answer(const Request& request) {
  return request.type == "application/x-amf" ? readCall(request) : readForm(request);
}

Reply Answerer::readCall(const Request& request) {
  auto packet = platform::readAmfPacket(request.body);
  if (!packet || packet->messages.empty()) return {.status = 400};
  auto& call = packet->messages.front();
  Question question{std::move(call.target), std::move(call.value), {}, request.sender};
  for (auto& found : packet->headers)
    if (found.name == "userData") question.header = std::move(found.value);
  std::string asker = std::move(call.answerTo);
  Answer answer = answerTo(question);
  Reply reply = replyOf(answer);
  reply.type = "application/x-amf";
  if (reply.status == 200)
    reply.body = platform::writeAmfPacket(
        {{}, {{asker + (answer.kind == Kind::fault ? "/onStatus" : "/onResult"), "null", answer.value}}});
  return reply;
}

Reply Answerer::readForm(const Request& request) {
  std::string_view form = platform::asText(request.body);
  if (std::ranges::count(form, '&') >= mostFields) return {.status = 400};
  Value arguments = platform::readForm(request.query);
  auto json = request.type.starts_with("application/json") ? platform::parseJson(form) : platform::Error{""};
  Value fields = json ? *json : platform::readForm(form);
  for (const auto& [name, value] : fields.entries()) arguments.set(name, value);
  if (!request.cookies.empty()) arguments.set("cookies", request.cookies);
  Question question{request.path, std::move(arguments), {}, request.sender};
  Answer answer = answerTo(question);
  Reply reply = replyOf(answer);
  if (answer.kind == Kind::fault) reply.status = 404;
  reply.body = bytesOf(answer.value.isText() ? answer.value.text() : platform::writeJson(answer.value));
  return reply;
}

}  // namespace game
