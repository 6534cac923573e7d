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
  struct Answer {
    // The last three over a DirectHttp only: what nobody can read, what breaks off, and nothing at all.
    enum class Kind { result, fault, status, nonsense, half, silence };
    platform::Value value;
    Kind kind = Kind::result;
    double delay = 0;  // seconds, over a DirectHttp
  };

  // One answer after the other; the last one holds from then on.
  void set(std::string name, std::vector<Answer> answers);
  // What was asked since this was last called.
  std::vector<Question> takeQuestions();

  double usual = 0;  // seconds that each answer takes, over a DirectHttp

  Reply answer(const Request& request) override;

 protected:
  Answerer::Answer answerTo(Question& question) override;

 private:
  std::mutex _mutex;  // the server may run in a thread of its own
  std::map<std::string, std::vector<Answer>> _answers;
  std::vector<Question> _questions;
  Answer _given;
};

}  // namespace game
