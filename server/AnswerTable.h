#pragma once

#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "server/Service.h"

namespace game {

// Answers remote calls by "Service.method" and other requests by their path, as a table says. Whatever isn't
// in the table gets the status 404, or a fault.
class AnswerTable : public Service {
 public:
  struct Answer {
    enum class Kind { result, fault, status, nonsense, half, silence };
    platform::Value value;  // a text goes out as it is, anything else as JSON; of a remote call, as it is
    Kind kind = Kind::result;
    int status = 500;
    double delay = 0;  // seconds
  };
  struct Question {
    std::string name;
    platform::Value arguments;  // the list of a remote call, or the map of a form and query
    platform::Value header;     // of a remote call: "userData"
  };

  // One answer after the other; the last one holds from then on.
  void set(std::string name, std::vector<Answer> answers);
  // What was asked since this was last called.
  std::vector<Question> takeQuestions();

  Reply answer(const Request& request) override;

 protected:
  // For servers that know more than a table.
  virtual Answer answerTo(const Question& question);

 private:
  Reply answerCall(const Request& request);
  Reply answerForm(const Request& request);
  Answer ask(Question question);

  std::mutex _mutex;  // the server may run in a thread of its own
  std::map<std::string, std::vector<Answer>, std::less<>> _answers;
  std::vector<Question> _questions;
};

}  // namespace game
