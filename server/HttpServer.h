#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "platform/base/Result.h"
#include "server/Service.h"

namespace game {

// A small HTTP/1.1 server. Connections, requests and waiting times are limited.
class HttpServer {
 public:
  // Port 0 takes a free one. Unless it listens at another of this machine's addresses, nobody else can reach
  // it.
  static platform::Result<std::unique_ptr<HttpServer>> open(Service& service, int port = 0,
                                                            const std::string& host = "127.0.0.1");
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;
  HttpServer& operator=(const HttpServer&) = delete;

  int port() const { return _port; }
  const std::string& address() const { return _address; }

  // Does what there is to do, and waits for it that long. Either this is called again and again, or
  // `runInThread` once; the service is then asked from that thread until the server is gone.
  void poll(int milliseconds = 0);
  void runInThread();

 private:
  using Time = std::chrono::steady_clock::time_point;
  struct Connection {
    int socket;
    std::string in, head;  // of an answer, when there is one
    platform::Bytes body = {};
    size_t sent = 0;             // of both
    Time lastSign{}, readyAt{};  // the answer waits until then
    bool closeAfter = false, silent = false;
    bool ended = false;  // nothing more comes in
  };

  HttpServer(Service& service, int socket, const std::string& host, int port)
      : _service(service),
        _socket(socket),
        _port(port),
        _address("http://" + host + ":" + std::to_string(port)) {}
  void accept(Time now);
  bool step(Connection& connection, Time now);  // false: it is over
  bool receive(Connection& connection, Time now);
  void answer(Connection& connection, Time now);
  struct Answer;
  std::optional<Answer> answerNext(Connection& connection);
  bool transmit(Connection& connection, Time now);

  Service& _service;
  int _socket, _port;
  std::string _address;
  std::vector<Connection> _connections;
  std::thread _thread;
};

}  // namespace game
