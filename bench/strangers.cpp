// Ten thousand members, fifty players at work, and a stranger who does the worst that he can: how long the
// players wait for their answers. Run it beside the assets, on the release build: cd build/release &&
// bench/bench-strangers
// With a number of minutes, a stranger makes up requests for that long instead, and the dearest ones are
// told: bench/bench-strangers 60
#include <arpa/inet.h>
#include <fcntl.h>
#include <malloc.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <random>
#include <thread>

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Form.h"
#include "server/Database.h"
#include "server/GameCalls.h"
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
constexpr auto duration = std::chrono::seconds(4);  // of each thing that he does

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

// As the web server in front hands it on.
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

// Somebody with an account and a connection.
class Visitor {
 public:
  Visitor(Service& service, std::string id, std::string address)
      : _id(std::move(id)), _address(std::move(address)), _calls(std::rand() % 30) {
    signIn(service);
  }
  ~Visitor() { close(_socket); }

  void signIn(Service& service) {
    Reply reply = service.answer(form("/initMobi", signedForm(_id)));
    auto account = parseJson({reinterpret_cast<const char*>(reply.body.data()), reply.body.size()});
    if (account) _password = (*account)["servicesHash"].text();
  }

  Request call(const std::string& name, Value arguments = Value::list()) const {
    AmfPacket packet;
    packet.headers = {{"userData", false, Value::map({{"userId", _id}, {"password", _password}})}};
    packet.messages = {{name, "/1", std::move(arguments)}};
    return {
        .method = "POST", .path = "/gateway", .type = "application/x-amf", .body = writeAmfPacket(packet)};
  }
  // A level of the game, and now and then a look around.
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
      accounts->save(member);
    }
  });
}

// As many of the same calls as the server takes together.
Request queue(const Visitor& stranger, const char* service, const char* method,
              const std::function<Value(int)>& arguments) {
  Value calls = Value::list();
  for (int i = 0; i < 5000; ++i)
    calls.push(Value::map({{"service", service}, {"method", method}, {"params", arguments(i)}}));
  return stranger.call("CallsService.processCalls", Value::list({calls}));
}

double processorTime() {  // milliseconds
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// What one of them costs the server, which has but one thread: milliseconds, and KB of memory.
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

// Makes up requests. Each follows from a list of numbers, so that the dearest can be changed a little.
class Stranger {
 public:
  Stranger(const std::vector<std::unique_ptr<Visitor>>& accounts, std::vector<std::string> ids)
      : _accounts(accounts), _ids(std::move(ids)) {}

  using Numbers = std::vector<uint32_t>;
  std::pair<std::string, Request> make(Numbers& numbers) {
    _numbers = &numbers, _used = 0, _left = most;
    size_t calls = _calls.size(), which = below(calls + _addresses.size());
    size_t who = below(_accounts.size());
    _isText = which >= calls;
    std::string name(which < calls ? _calls[which] : _addresses[which - calls]);
    Request request = which < calls ? call(*_accounts[who], name) : fill(_ids[who], name);
    if (which < calls && below(4) == 0) repeatPart(request.body);
    numbers.resize(_used);
    return {name, std::move(request)};
  }
  // Others have signed in with the same accounts, and the latest ten passwords hold.
  void signIn(Service& service) {
    for (const auto& account : _accounts) account->signIn(service);
  }
  // A few of the numbers are others.
  Numbers change(Numbers numbers) {
    for (size_t i = _random() % 3 + 1; i--;) numbers[_random() % numbers.size()] = uint32_t(_random());
    return numbers;
  }

 private:
  static constexpr size_t most = 500'000;  // bytes, about

  size_t below(size_t end) {
    if (_used == _numbers->size()) _numbers->push_back(uint32_t(_random()));
    return (*_numbers)[_used++] % end;
  }
  template <class T, size_t count>
  const T& one(const T (&of)[count]) {
    return of[below(count)];
  }
  size_t many(size_t size) {
    size_t count = std::min(size_t(1) << below(20), _left / size);
    _left -= count * size;
    return count;
  }
  std::string word() {
    static constexpr const char* words[] = {
        "smash", "life", "shuffle", "owl",   "member1", "member2",  "iOS", "303",    "1",       "50",
        "5001",  "-1",   "1e300",   "daily", "global",  "country",  "us",  "data",   "gift",    "uid",
        "time",  "0x7f", "scores",  "id",    "period",  "modifier", "day", "refill", "levelId", "\x1b[2J\n"};
    return one(words);
  }
  Value argument(int depth = 0) {
    static constexpr double beyond[] = {1e300, -1e300, notGiven, 0.5, INT32_MIN, INT32_MAX, -1, 1e9, 0};
    size_t kind = below(depth > 2 ? 6 : 12);
    if (kind < 2) return below(120) + (kind ? 0 : 5000);
    if (kind == 2) return one(beyond);
    if (kind == 3) return below(2) == 0;
    if (kind == 4) return word();
    if (kind == 5) return std::string(many(1), char('0' + below(60)));
    Value made = kind < 9 ? Value::list() : Value::map();
    if (kind == 6 || kind == 9) {  // the same again and again
      Value same = _isText ? Value(word()) : argument(depth + 1);
      for (size_t i = 0, count = many(8 + same.text().size() / 100); i < count; ++i)
        kind == 6 ? made.push(same) : made.set(std::to_string(i), same);
    } else if (kind == 7 || kind == 10) {
      for (size_t i = 0, count = many(10); i < count; ++i)
        kind == 7 ? made.push(i % 2 ? Value(i) : Value(std::to_string(i))) : made.set(std::to_string(i), i);
    } else if (kind == 8) {  // deep
      for (size_t i = below(130); i--;)
        made = i % 2 || _isText ? Value::map({{"0", made}}) : Value::list({made, made});
    } else {
      for (size_t i = below(6); i--;) made.set(word(), argument(depth + 1));
    }
    return made;
  }
  Value arguments() {
    Value list = Value::list();
    for (size_t i = below(6); i--;) list.push(argument());
    return list;
  }

  Request call(const Visitor& account, const std::string& name) {
    size_t dot = name.find('.'), ids = below(4), queued = below(3);
    if (!queued) return account.call(name, arguments());
    Value queue = Value::list(), same = arguments();
    std::string id = argument(3).text();
    size_t size = 20 + (ids > 1 ? id.size() : id.size() / 100);  // the same one is named only
    for (size_t i = 0, count = std::min<size_t>(many(size), 5001); i < count; ++i) {
      Value call = Value::map({{"service", name.substr(0, dot)},
                               {"method", name.substr(dot + 1)},
                               {"params", queued == 1 ? same : arguments()}});
      if (ids) call.set("id", ids == 1 ? id : ids == 2 ? id + std::to_string(i) : std::to_string(i) + id);
      queue.push(call);
    }
    return account.call("CallsService.processCalls", Value::list({queue}));
  }

  Request fill(const std::string& id, const std::string& address) {
    Value fields = signedForm(id);
    if (below(2)) fields.set("uid", id);
    for (const char* name :
         {"data", "to", "requestIdsJSON", "guestId", "max_level", "setTourneyLevel", "record_id", "round_num",
          "is_valid", "lang_code", "origin", "languages", "fbid", "accessToken", "userId", "token"}) {
      size_t kind = below(8);
      if (kind == 0) fields.set(name, word());
      if (kind == 1) fields.set(name, writeJson(argument()));
      if (kind == 2) fields.set(name, argument());
    }
    Request request = form(address, fields);
    std::string text(request.body.begin(), request.body.end());
    size_t kind = below(10);
    if (kind == 0 && text.size() < 16'000) request.query = text;
    if (kind == 1 && text.size() < 16'000) request.cookies = "mossquill-visitor=" + text;
    return request;
  }

  void repeatPart(Bytes& body) {
    size_t from = below(body.size()), length = std::min(below(40) + 1, body.size() - from);
    Bytes part(body.begin() + ptrdiff_t(from), body.begin() + ptrdiff_t(from + length)), more;
    for (size_t i = 0, count = many(length); i < count; ++i)
      more.insert(more.end(), part.begin(), part.end());
    body.insert(body.begin() + ptrdiff_t(from), more.begin(), more.end());
  }

  const std::vector<std::unique_ptr<Visitor>>& _accounts;
  std::vector<std::string> _ids;
  std::vector<std::string_view> _calls = GameCalls::names(), _addresses = GameServer::addresses();
  std::minstd_rand _random{std::random_device()()};
  Numbers* _numbers = nullptr;
  size_t _used = 0, _left = 0;
  bool _isText = false;  // in which nothing is shared
};

std::string beginningOf(const Bytes& body) {
  std::string text(body.begin(), body.begin() + ptrdiff_t(std::min<size_t>(body.size(), 300)));
  std::ranges::replace_if(
      text, [](char sign) { return uint8_t(sign) < ' ' || uint8_t(sign) > '~'; }, '.');
  return text;
}

// The dearest of what he finds: of each call and address the worst, by what each KB sent costs. A request is
// never less than a KB, with all that is on the wire around it.
void search(Service& service, const std::string& folder, Stranger& stranger, double minutes) {
  constexpr const char* measures[] = {"ms", "KB of memory", "KB on the disk"};
  struct Found {
    double cost = 0, size = 0;
    Stranger::Numbers numbers;
    std::string start;  // of its body
  };
  std::map<std::string, Found> dearest[3];
  auto disk = std::move(*Database::open(folder + "/players.db", ""));
  auto kept = [&] {
    return 4.0 * (disk->run("PRAGMA page_count")[0][0].number() -
                  disk->run("PRAGMA freelist_count")[0][0].number());
  };
  std::minstd_rand random;
  double before = kept(), sent = 0;
  size_t count = 0;
  for (auto end = Clock::now() + std::chrono::duration<double, std::ratio<60>>(minutes); Clock::now() < end;
       ++count) {
    Stranger::Numbers numbers;
    if (const auto& known = dearest[random() % 2]; random() % 2 && !known.empty())
      numbers = stranger.change(std::next(known.begin(), random() % known.size())->second.numbers);
    auto [name, request] = stranger.make(numbers);
    if (request.body.size() > 512 << 10) continue;
    double size = std::max(1.0, double(onWire(request).size()) / 1024), here = kept(),
           costs[3] = {1e9, 1e9, 0};
    sent += size;
    for (int i = 0; i < 10; ++i) {  // others are at work on this machine, too, and the database has its cache
      memory = mostMemory = 0;
      double start = processorTime();
      service.answer(request);
      costs[0] = std::min(costs[0], (processorTime() - start) / size);
      if (i == 0) costs[2] = (kept() - here) / size;
      costs[1] = std::min(costs[1], double(mostMemory) / 1024 / size);
      if (costs[0] <= dearest[0][name].cost && costs[1] <= dearest[1][name].cost) break;
    }
    if (name.starts_with('/')) stranger.signIn(service);
    for (int i = 0; i < 3; ++i)
      if (Found& found = dearest[i][name]; costs[i] > found.cost)
        found = {costs[i], size, numbers, beginningOf(request.body)};
  }
  std::printf("%zu requests with %.0f KB left %.0f KB on the disk\n", count, sent, kept() - before);
  for (int i = 0; i < 3; ++i) {
    std::vector<std::pair<double, std::string>> all;
    for (const auto& [name, found] : dearest[i]) all.emplace_back(-found.cost, name);
    std::ranges::sort(all);
    all.resize(std::min<size_t>(all.size(), 12));
    for (const auto& [cost, name] : all) {
      const Found& found = dearest[i][name];
      std::printf("%8.2f %s for each KB, %.1f KB: %s %s\n", -cost, measures[i], found.size, name.c_str(),
                  found.start.c_str());
    }
  }
}

}  // namespace

int main(int count, char** words) {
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

  if (count > 1) {
    std::vector<std::string> ids{"stranger", "", "rich", "member1"};
    std::vector<std::unique_ptr<Visitor>> known;
    for (const std::string& id : ids) known.push_back(std::make_unique<Visitor>(pages, id, "203.0.113.9"));
    for (int from : {1, 5001, 10001})
      pages.answer(queue(*known[2], "UserService", "saveUserData", [&](int i) {
        return Value::list({from + i, 1e9, 3, 1e9, 1e9});
      }));
    Stranger maker(known, ids);
    search(pages, folder, maker, std::atof(words[1]));
    all.clear();
    return int(std::filesystem::remove_all(folder) == 0);
  }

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
