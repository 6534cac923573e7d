#pragma once

#include <chrono>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <string>
#include <thread>
#include <vector>

#include "platform/base/Result.h"
#include "server/Service.h"

namespace game {

// A small HTTP/1.1 server for the game itself, or for a web server that hands on what strangers ask, and
// names them ("X-Forwarded-For"). One of them mustn't cost the others their answers: whoever has had the most
// of the server's time waits, and when there are too many connections, whoever has the most loses one.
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

  // Does what there is to do, one request at most, and waits for it that long. Either this is called again
  // and again, or `runInThread` once; the service is then asked from that thread until the server is gone.
  void poll(int milliseconds = 0);
  void runInThread();

 private:
  using Time = std::chrono::steady_clock::time_point;
  struct Connection {
    int socket;
    std::string in, head;  // of an answer, when there is one
    platform::Bytes body = {};
    platform::FileBytes file = {};  // in place of the body
    size_t sent = 0;                // of both
    Time lastSign{}, readyAt{};     // the answer waits until then
    bool closeAfter = false, silent = false;
    bool ended = false;              // nothing more comes in
    short signs = 0;                 // what the system tells of it
    size_t wanted = 1;               // bytes of `in`, before it is looked at again
    bool isAsking = false;           // a whole request is here, and waits for its turn
    size_t headLength = 0;           // of that
    std::optional<size_t> length{};  // of its body; none when it is refused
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
  std::map<std::string, double, std::less<>> _spent;  // seconds on each sender; half of it a second later
  Time _halved{};
  std::minstd_rand _chance;
  std::thread _thread;
};

}  // namespace game
