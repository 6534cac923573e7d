#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "server/Answerer.h"

namespace game {

// Answers as a table says. Whatever isn't in it gets the status 404, or a fault.
class AnswerTable : public Answerer {
 public:
  // One answer after the other; the last one holds from then on.
  void set(std::string name, std::vector<Answer> answers);
  // What was asked since this was last called.
  std::vector<Question> takeQuestions();

  Reply answer(const Request& request) override;

 protected:
  Answer answerTo(Question& question) override;

 private:
  std::mutex _mutex;  // the server may run in a thread of its own
  std::map<std::string, std::vector<Answer>> _answers;
  std::vector<Question> _questions;
};

}  // namespace game
