#pragma once

#include <vector>

#include "platform/net/Http.h"
#include "server/Service.h"

namespace game {

// A network without a wire: hands each request straight to the service. The answer arrives with the next
// `poll`, or when the machine's clock says that it is due. With the status 0 it breaks off.
class DirectHttp : public platform::Http {
 public:
  explicit DirectHttp(Service& service) : _service(service) {}
  void send(platform::HttpRequest request) override;
  void poll() override;

 private:
  struct Transfer {
    platform::HttpRequest request;
    Reply reply;
    double due;
  };
  static void deliver(Transfer& transfer);

  Service& _service;
  std::vector<Transfer> _transfers;
};

}  // namespace game
