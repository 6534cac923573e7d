#pragma once

#include <chrono>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "platform/base/Result.h"
#include "server/Service.h"

namespace game {

// A small HTTP/1.1 server for one game at home, or for a web server that passes on what visitors ask, with
// their addresses ("X-Forwarded-For"). No visitor can keep the others waiting: those who have cost little
// time are answered first, and when there are too many connections, the visitor with the most loses one.
class HttpServer {
 public:
  // Port 0 takes a free one. `host` is one of this machine's addresses: by the default one no other machine
  // gets in.
  static platform::Result<std::unique_ptr<HttpServer>> open(Service& service, int port = 0,
                                                            const std::string& host = "127.0.0.1");
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;
  HttpServer& operator=(const HttpServer&) = delete;

  int port() const { return _port; }
  const std::string& address() const { return _address; }

  // Reads, answers one request at most, and sends; waits so long when there is nothing to do. Either this is
  // called again and again, or `runInThread` once, which does so in a thread until the server is gone.
  void poll(int milliseconds = 0);
  void runInThread();

 private:
  using Time = std::chrono::steady_clock::time_point;
  struct Connection {
    int socket;
    std::string in, head;  // what has come in; the head of the answer, while it is being sent
    platform::Bytes body = {};
    platform::FileBytes file = {};  // in place of the body
    size_t sent = 0;                // bytes of head and body
    Time lastSign{};
    bool closeAfter = false;
    bool ended = false;              // nothing more comes in
    short signs = 0;                 // what `poll` has found: POLLIN and others
    size_t wanted = 1;               // bytes of `in`, before it is looked at again
    bool isAsking = false;           // a whole request is here, and waits for its turn
    size_t headLength = 0;           // of the request
    std::optional<size_t> length{};  // of its body; none when the request is refused
    std::string sender = {};         // of the latest request; empty when nobody names him
  };

  HttpServer(Service& service, int socket, const std::string& host, int port)
      : _service(service),
        _socket(socket),
        _port(port),
        _address("http://" + host + ":" + std::to_string(port)) {}
  void accept(Time now);
  void makeRoom();
  bool step(Connection& connection, Time now);  // false: it is over
  bool receive(Connection& connection, Time now);
  void look(Connection& connection);
  Connection* next();
  void answer(Connection& connection);
  struct Answer;
  Answer answerTo(Connection& connection);
  bool transmit(Connection& connection, Time now);

  Service& _service;
  int _socket, _port;
  std::string _address;
  std::vector<Connection> _connections;
  std::map<std::string, double, std::less<>> _spent;  // seconds for each sender; halved once a second
  Time _halved{};
  std::thread _thread;
};

}  // namespace game
