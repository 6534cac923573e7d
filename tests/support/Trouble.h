#pragma once

#include <cmath>

#include "server/Service.h"

namespace game {

// Stands before a service and lets it fail, in all the ways in which servers do.
class Trouble : public Service {
 public:
  enum class Kind {
    none,
    off,       // nobody answers
    fails,     // with an error
    nonsense,  // an answer that can't be read
    silent,    // takes the request, and no more is heard
    lost,      // does what it is asked, but its answer doesn't arrive
    slow,      // answers after a while
  };
  explicit Trouble(Service& service) : _service(service) {}

  Reply answer(const Request& request) override {
    switch (kind) {
      case Kind::off: return {.status = 0};
      case Kind::fails: return {.status = 500};
      case Kind::nonsense: return {.body = {'{', '<', 0, 255}};
      case Kind::silent: return {.delay = INFINITY};
      default: break;
    }
    Reply reply = _service.answer(request);
    if (kind == Kind::lost) reply.status = 0;
    reply.delay = kind == Kind::slow ? seconds : usual;
    return reply;
  }

  Kind kind = Kind::none;
  double seconds = 5;                    // of a slow one
  static constexpr double usual = 0.15;  // seconds: players go on meanwhile

 private:
  Service& _service;
};

}  // namespace game
