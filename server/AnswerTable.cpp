#include "server/AnswerTable.h"

#include "platform/base/Json.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"

namespace game {
namespace {

using platform::Value;
using Kind = AnswerTable::Answer::Kind;

platform::Bytes bytesOf(std::string_view text) { return {text.begin(), text.end()}; }

Reply replyOf(const AnswerTable::Answer& answer) {
  Reply reply;
  reply.delay = answer.delay;
  if (answer.kind == Kind::status) reply.status = answer.status;
  if (answer.kind == Kind::half) reply.delivery = Reply::Delivery::half;
  if (answer.kind == Kind::silence) reply.delivery = Reply::Delivery::none;
  return reply;
}

}  // namespace

void AnswerTable::set(std::string name, std::vector<Answer> answers) {
  std::lock_guard lock(_mutex);
  _answers.insert_or_assign(std::move(name), std::move(answers));
}

std::vector<AnswerTable::Question> AnswerTable::takeQuestions() {
  std::lock_guard lock(_mutex);
  return std::exchange(_questions, {});
}

Reply AnswerTable::answer(const Request& request) {
  std::lock_guard lock(_mutex);
  return request.type == "application/x-amf" ? answerCall(request) : answerForm(request);
}

AnswerTable::Answer AnswerTable::answerTo(const Question& question) {
  auto found = _answers.find(question.name);
  if (found == _answers.end()) return {"nothing answers to " + question.name, Kind::fault};
  std::vector<Answer>& answers = found->second;
  Answer answer = answers.front();
  if (answers.size() > 1) answers.erase(answers.begin());
  return answer;
}

AnswerTable::Answer AnswerTable::ask(Question question) {
  Answer answer = answerTo(question);
  _questions.push_back(std::move(question));
  return answer;
}

Reply AnswerTable::answerCall(const Request& request) {
  auto packet = platform::readAmfPacket(request.body);
  if (!packet || packet->messages.empty()) return {.status = 400};
  const auto& call = packet->messages.front();
  Value header;
  for (const auto& found : packet->headers)
    if (found.name == "userData") header = found.value;
  Answer answer = ask({call.target, call.value, header});
  Reply reply = replyOf(answer);
  reply.type = "application/x-amf";
  if (answer.kind == Kind::nonsense)
    reply.body = bytesOf("<html>");
  else if (reply.status == 200)
    reply.body = platform::writeAmfPacket(
        {{},
         {{call.answerTo + (answer.kind == Kind::fault ? "/onStatus" : "/onResult"), "null", answer.value}}});
  return reply;
}

Reply AnswerTable::answerForm(const Request& request) {
  std::string_view form(reinterpret_cast<const char*>(request.body.data()), request.body.size());
  Value arguments = platform::readForm(request.query);
  Value fields = platform::readForm(form);
  for (const auto& [name, value] : fields.entries()) arguments.set(name, value);
  Answer answer = ask({request.path, arguments, {}});
  Reply reply = replyOf(answer);
  if (answer.kind == Kind::fault) reply.status = 404;
  if (answer.kind == Kind::nonsense)
    reply.body = bytesOf("{\"<html>");
  else
    reply.body =
        answer.value.isText() ? bytesOf(answer.value.text()) : bytesOf(platform::writeJson(answer.value));
  return reply;
}

}  // namespace game
