#include "tests/support/AnswerTable.h"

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
  return Answerer::answer(request);
}

AnswerTable::Answer AnswerTable::answerTo(Question& question) {
  _questions.push_back(question);
  auto found = _answers.find(question.name);
  if (found == _answers.end()) return {"nothing answers to " + question.name, Answer::Kind::fault};
  std::vector<Answer>& answers = found->second;
  Answer answer = answers.front();
  if (answers.size() > 1) answers.erase(answers.begin());
  return answer;
}

}  // namespace game
