#pragma once

#include <string>

#include "server/Service.h"

namespace game {

// Reads what the game asks and writes the answers in the form that it expects: remote calls by their
// "Service.method", other requests by their path.
class Answerer : public Service {
 public:
  struct Answer {
    enum class Kind { result, fault, status };
    platform::Value value;  // a text goes out as it is, anything else as JSON; of a remote call, as it is
    Kind kind = Kind::result;
    int status = 500;
    std::string cookie = {};
  };
  struct Question {
    std::string name;
    platform::Value arguments;  // a remote call's list, or the map of a form, its query and its "cookies"
    platform::Value header;     // of a remote call: "userData"
    std::string sender = {};    // as the request's
  };

  Reply answer(const Request& request) override;

 protected:
  virtual Answer answerTo(Question& question) = 0;

 private:
  Reply readCall(const Request& request);
  Reply readForm(const Request& request);
};

}  // namespace game
