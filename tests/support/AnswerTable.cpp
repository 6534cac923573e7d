#include "tests/support/AnswerTable.h"

#include <cmath>
#include <utility>

namespace game {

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
  _given = {};
  Reply reply = Answerer::answer(request);
  reply.delay = _given.kind == Answer::Kind::silence ? INFINITY : usual + _given.delay;
  if (_given.kind == Answer::Kind::half) reply.status = 0;
  if (_given.kind == Answer::Kind::nonsense) reply.body = {'{', '"', '<'};
  return reply;
}

Answerer::Answer AnswerTable::answerTo(Question& question) {
  using Kind = Answerer::Answer::Kind;
  _questions.push_back(question);
  auto found = _answers.find(question.name);
  if (found == _answers.end()) return {"nothing answers to " + question.name, Kind::fault};
  std::vector<Answer>& answers = found->second;
  _given = answers.front();
  if (answers.size() > 1) answers.erase(answers.begin());
  return {_given.value, _given.kind <= Answer::Kind::status ? Kind(_given.kind) : Kind::result};
}

}  // namespace game
