// Ten thousand members, fifty players at work, and a stranger who does the worst that he can: how long the
// players wait for their answers. Run it beside the assets, on the release build: cd build/release &&
// bench/bench-strangers
#include <arpa/inet.h>
#include <fcntl.h>
#include <malloc.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <thread>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"
#include "server/GameServer.h"
#include "server/HttpServer.h"
#include "server/Pages.h"

using namespace game;
using namespace platform;

// All memory is counted, whoever asks for it.
static thread_local ptrdiff_t memory = 0, mostMemory = 0;
static void* counted(void* made) {
  memory += ptrdiff_t(malloc_usable_size(made));
  mostMemory = std::max(mostMemory, memory);
  return made;
}
extern "C" {
void* __libc_malloc(size_t size);
void* __libc_calloc(size_t count, size_t size);
void* __libc_realloc(void* old, size_t size);
void __libc_free(void* old);
void* malloc(size_t size) { return counted(__libc_malloc(size)); }
void* calloc(size_t count, size_t size) { return counted(__libc_calloc(count, size)); }
void free(void* old) {
  memory -= ptrdiff_t(malloc_usable_size(old));
  __libc_free(old);
}
void* realloc(void* old, size_t size) {
  memory -= ptrdiff_t(malloc_usable_size(old));
  return counted(__libc_realloc(old, size));
}
}

namespace {

constexpr int members = 10'000, players = 50;
constexpr auto duration = std::chrono::seconds(4);  // of each attack

using Clock = std::chrono::steady_clock;
double millisecondsSince(Clock::time_point start) {
  return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

int port = 0;
std::string key;

int connectToServer() {
  int client = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in where{};
  where.sin_family = AF_INET;
  where.sin_port = htons(uint16_t(port));
  where.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  if (connect(client, reinterpret_cast<sockaddr*>(&where), sizeof where) != 0) std::perror("connect");
  return client;
}

// As a web server passes it on.
std::string onWire(const Request& request) {
  return request.method + " " + request.path + " HTTP/1.1\r\nX-Forwarded-For: " + request.sender +
         "\r\nContent-Type: " + request.type + "\r\nContent-Length: " + std::to_string(request.body.size()) +
         "\r\n\r\n" + std::string(request.body.begin(), request.body.end());
}
Request form(const std::string& path, const Value& fields) {
  bool isPage = path == "/openPage";
  std::string text = isPage ? writeJson(fields) : writeForm(fields);
  return {.method = "POST",
          .path = path,
          .type = isPage ? "application/json" : "",
          .body = {text.begin(), text.end()}};
}
Value signedForm(const std::string& id) {
  return Value::map({{"userId", id}, {"token", "token"}, {"hash", md5(id + "token" + key)}});
}

// A player with an account and a connection.
class Visitor {
 public:
  Visitor(Service& service, std::string id, std::string address)
      : _id(std::move(id)), _address(std::move(address)), _calls(std::rand() % 30) {
    Reply reply = service.answer(form("/initMobi", signedForm(_id)));
    auto account = parseJson(asText(reply.body));
    if (account) _password = (*account)["servicesHash"].text();
  }
  ~Visitor() { close(_socket); }

  Request call(const std::string& name, Value arguments = Value::list()) const {
    AmfPacket packet;
    packet.headers = {{"userData", false, Value::map({{"userId", _id}, {"password", _password}})}};
    packet.messages = {{name, "/1", std::move(arguments)}};
    return {
        .method = "POST", .path = "/gateway", .type = "application/x-amf", .body = writeAmfPacket(packet)};
  }
  // What the game sends after a level; now and then it starts anew, or looks at gifts, opponents and ranks.
  Request next() {
    auto queued = [this](const char* service, const char* method, Value params) {
      return Value::map({{"service", service},
                         {"method", method},
                         {"params", std::move(params)},
                         {"id", _id + "-1-" + std::to_string(++_calls)}});
    };
    switch (_calls % 30) {
      case 0: ++_calls; return call("InitService.initGame");
      case 4: ++_calls; return form("/getFBData", signedForm(_id));
      case 11: ++_calls; return form("/getGame", Value::map({{"max_level", "50"}}));
      case 19: ++_calls; return form("/leaderboard", Value::map({{"data", R"({"period":"daily"})"}}));
      default:
        return call("CallsService.processCalls",
                    Value::list({Value::list({queued("LivesService", "removeLife", Value::list()),
                                              queued("UserService", "saveUserData",
                                                     Value::list({_calls % 90 + 1, 5000, 2, 0, 0}))})}));
    }
  }
  // The body of the answer; empty when there was none.
  std::string ask(Request request) {
    if (_socket < 0) _socket = connectToServer();
    request.sender = _address;
    std::string question = onWire(request);
    (void)!send(_socket, question.data(), question.size(), MSG_NOSIGNAL);
    std::string answer;
    char buffer[64 << 10];
    for (size_t length = SIZE_MAX; answer.size() < length;) {
      ssize_t count = recv(_socket, buffer, sizeof buffer, 0);
      if (count <= 0) return close(std::exchange(_socket, -1)), "";
      answer.append(buffer, size_t(count));
      size_t head = answer.find("\r\n\r\n");
      if (length == SIZE_MAX && head != answer.npos)
        length = head + 4 + size_t(std::atoll(answer.c_str() + answer.find("Content-Length: ") + 16));
    }
    return answer.substr(answer.find("\r\n\r\n") + 4);
  }

 private:
  std::string _id, _address, _password;
  int _socket = -1, _calls;
};

struct Attack {
  const char* name;
  Request request;  // sent again and again on each of the connections
  int connections = 100;
  size_t together = SIZE_MAX;  // bytes; fewer come in a slow trickle
  bool reads = true;           // what the server answers
};

void play(const Attack& attack, const std::atomic<bool>& over) {
  std::string once = onWire(attack.request), text = once;
  while (text.size() < 1 << 20) text += once;
  struct Connection {
    int socket = -1;
    size_t sent = 0;
  };
  std::vector<Connection> connections(size_t(attack.connections));
  static char buffer[1 << 20];
  while (!over) {
    for (Connection& each : connections) {
      if (each.socket < 0) {
        each = {connectToServer()};
        fcntl(each.socket, F_SETFL, O_NONBLOCK);
      }
      size_t left = std::min(text.size() - each.sent, attack.together);
      ssize_t sent = send(each.socket, text.data() + each.sent, left, MSG_NOSIGNAL);
      if (sent > 0) each.sent = (each.sent + size_t(sent)) % text.size();
      ssize_t read = attack.reads ? recv(each.socket, buffer, sizeof buffer, 0) : -1;
      bool isClosed = read == 0 || (sent < 0 && errno != EAGAIN);
      if (isClosed) close(std::exchange(each.socket, -1));
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(attack.together == SIZE_MAX ? 1 : 50));
  }
  for (const Connection& each : connections) close(each.socket);
}

void measure(const Attack& attack, std::vector<std::unique_ptr<Visitor>>& all) {
  std::atomic<bool> over = false;
  std::thread stranger([&] { play(attack, over); });
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  std::mutex mutex;
  std::vector<double> times;
  int lost = 0;
  std::vector<std::thread> threads;
  auto end = Clock::now() + duration;
  for (size_t i = 0; i < all.size(); ++i)
    threads.emplace_back([&, i] {
      std::this_thread::sleep_for(std::chrono::milliseconds(10 * i));
      while (Clock::now() < end) {
        Request question = all[i]->next();
        auto start = Clock::now();
        bool isAnswered = !all[i]->ask(question).empty();
        double time = millisecondsSince(start);
        {
          std::lock_guard lock(mutex);
          times.push_back(time);
          lost += !isAnswered;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(300 + std::rand() % 400));
      }
    });
  for (std::thread& thread : threads) thread.join();
  over = true;
  stranger.join();
  std::ranges::sort(times);
  std::printf("%-30s %5.1f ms, one in a hundred %5.1f, the slowest %5.1f of %zu%s\n", attack.name,
              times[times.size() / 2], times[times.size() * 99 / 100], times.back(), times.size(),
              lost ? (", " + std::to_string(lost) + " lost").c_str() : "");
  std::fflush(stdout);
}

void fill(const std::string& folder) {
  auto accounts = std::move(*Accounts::open(folder));
  accounts->together([&] {
    for (int i = 0; i < members; ++i) {
      auto member = accounts->addMember("member" + std::to_string(i));
      for (int level = 1; level <= 96; ++level) member.levels[level] = {.score = 20000 + i, .stars = 2};
      member.points = 1000 + i;
      member.tournaments = {.wins = i % 90, .lastWinDay = 1};
      accounts->save(member, {});
    }
  });
}

// As many of the same calls as the server takes together.
Request queue(const Visitor& stranger, const char* service, const char* method,
              const std::function<Value(int)>& arguments) {
  Value calls = Value::list();
  for (int i = 0; i < 1000; ++i)
    calls.push(Value::map({{"service", service},
                           {"method", method},
                           {"params", arguments(i)},
                           {"id", std::to_string(i) + "-1"}}));
  return stranger.call("CallsService.processCalls", Value::list({calls}));
}

double processorTime() {  // milliseconds
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// What one request costs the server: milliseconds of its only thread, and KB of memory.
std::pair<double, double> costOf(Service& service, const Request& request) {
  double least = 1e9;
  for (int i = 0; i < 5; ++i) {
    memory = mostMemory = 0;
    double start = processorTime();
    service.answer(request);
    least = std::min(least, processorTime() - start);
  }
  return {least, double(mostMemory) / 1024};
}

}  // namespace

int main() {
  rlimit files{4096, 4096};
  setrlimit(RLIMIT_NOFILE, &files);
  setLogSink([](auto...) {});
  std::string folder = std::filesystem::temp_directory_path() / ("strangers-" + std::to_string(getpid()));
  auto start = Clock::now();
  fill(folder);
  auto server = GameServer::open({.folder = folder, .assets = "assets"});
  if (!server) return std::puts(server.error().c_str()), 1;
  std::printf("%d members after %.0f ms\n", members, millisecondsSince(start));
  key = (*server)->settings()["SECRET_KEY"].text();
  Pages pages(**server, "assets");
  std::vector<std::unique_ptr<Visitor>> all;
  for (int i = 0; i < players; ++i)
    all.push_back(
        std::make_unique<Visitor>(pages, "player" + std::to_string(i), "10.0.0." + std::to_string(i)));
  Visitor stranger(pages, "stranger", "203.0.113.9");

  Value longText = Value::list({Value::map({{"action", std::string(90'000, 'x')}})});
  Value game = signedForm("stranger");
  game.set("is_valid", 1), game.set("data", writeJson(Value::map({{"levelId", 5001}, {"data", longText}})));
  Bytes fields;
  for (int i = 0; fields.size() < 500'000; ++i)
    for (char sign : std::to_string(i) + "=&") fields.push_back(uint8_t(sign));
  auto asked = [](const char* data) { return Value::map({{"data", data}}); };
  auto of = [](Value argument) { return [argument](int) { return Value::list({argument}); }; };
  std::vector<Attack> attacks{
      {"starts the game without end", stranger.call("InitService.initGame")},
      {"makes accounts", form("/openPage", Value::map())},
      {"asks for ranks", form("/leaderboard", asked(R"({"uid":"member5"})"))},
      {"asks for opponents", form("/getGame", Value::map({{"max_level", "90"}}))},
      {"sends lives to nobody", queue(stranger, "FriendsService", "sendLives", of(Value::list({"nobody"})))},
      {"sends what nobody knows", queue(stranger, "A", "b", of(1))},
      {"wins levels that there aren't", queue(stranger, "UserService", "saveUserData",
                                              [](int i) {
                                                return Value::list({i, 1e9, 3, 1e9, 1e9});
                                              })},
      {"wins tournaments", queue(stranger, "ProfileService", "tournamentResults", of(true))},
      {"stores long games", form("/storeGame", game)},
      {"fills in a form without end", {.method = "POST", .path = "/getGame", .body = fields}},
      {"reads no answers", {.method = "GET", .path = "/mobileData.json"}, 300, SIZE_MAX, false},
      {"sends a byte now and then", form("/openPage", Value::map()), 600, 1},
  };
  for (const Attack& attack : attacks) {
    auto [time, room] = costOf(pages, attack.request);
    std::printf("%-30s %6.2f ms of the server's time, %6.0f KB of its memory\n", attack.name, time, room);
  }

  auto http = std::move(*HttpServer::open(pages));
  port = http->port();
  http->runInThread();
  measure({"does nothing", {}, 0}, all);
  for (const Attack& attack : attacks) measure(attack, all);
  all.clear();
  http = nullptr;
  std::filesystem::remove_all(folder);
}
