#include "server/HttpServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstring>
#include <optional>

namespace game {
namespace {

constexpr size_t mostConnections = 500, longestHead = 16 << 10, longestBody = 512 << 10;
constexpr size_t mostAtOnce = 256 << 10;  // bytes of an answer that are sent at once
constexpr int mostUnsent = 64 << 10;  // bytes that wait in the system; a slow line sends half of them in time
constexpr size_t piece = 16 << 10;    // bytes of a request that are read at once
constexpr auto patience = std::chrono::seconds(60), idlePatience = std::chrono::seconds(20);

// The value of a header line, whatever the case of its name.
std::string_view header(std::string_view head, std::string_view name) {
  while (!head.empty()) {
    std::string_view line = head.substr(0, head.find("\r\n"));
    head.remove_prefix(std::min(head.size(), line.size() + 2));
    if (line.size() <= name.size() || line[name.size()] != ':') continue;
    if (strncasecmp(line.data(), name.data(), name.size()) != 0) continue;
    line.remove_prefix(name.size() + 1);
    while (line.starts_with(' ')) line.remove_prefix(1);
    return line;
  }
  return {};
}

std::optional<size_t> lengthOf(std::string_view head) {
  if (!header(head, "Transfer-Encoding").empty()) return std::nullopt;
  std::string_view text = header(head, "Content-Length");
  size_t length = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), length);
  if (text.empty()) return 0;
  return error == std::errc() && end == text.data() + text.size() ? std::optional(length) : std::nullopt;
}

// The visitor's address, as the web server in front of this one tells it. Of IPv6 only the first six bytes
// count: all networks of one home begin with them.
std::string senderOf(std::string_view head) {
  std::string_view names = header(head, "X-Forwarded-For");
  std::string name(names.substr(names.find_last_of(", ") + 1).substr(0, INET6_ADDRSTRLEN));
  in6_addr address;
  if (inet_pton(AF_INET6, name.c_str(), &address) != 1) return name;
  return {reinterpret_cast<const char*>(&address), IN6_IS_ADDR_V4MAPPED(&address) ? 16u : 6u};
}

// "POST /initMobi?a=b HTTP/1.1"
Request readHead(std::string_view head) {
  Request request;
  std::string_view line = head.substr(0, head.find("\r\n"));
  size_t first = std::min(line.find(' '), line.size()),
         second = std::min(line.find(' ', first + 1), line.size());
  request.method = line.substr(0, first);
  std::string_view target = line.substr(std::min(first + 1, second), second - std::min(first + 1, second));
  size_t question = std::min(target.find('?'), target.size());
  request.path = target.substr(0, question);
  request.query = target.substr(std::min(question + 1, target.size()));
  request.type = header(head, "Content-Type");
  request.cookies = header(head, "Cookie");
  return request;
}

}  // namespace

struct HttpServer::Answer {
  Reply reply;
  std::string headers = {};  // more of them
  bool headOnly = false;

  std::string head() const {
    return "HTTP/1.1 " + std::to_string(reply.status) + " \r\nContent-Type: " + reply.type +
           "\r\nContent-Length: " + std::to_string(reply.body.size() + reply.file.bytes.size()) + "\r\n" +
           headers + "\r\n";
  }

  // A file with a revision in its address never changes, so browsers keep it.
  static Answer file(Service& service, Request request, std::string_view head) {
    Answer answer{.reply = {}, .headOnly = request.method == "HEAD"};
    request.method = "GET";
    request.accepts = header(head, "Accept-Encoding");
    answer.reply = service.answer(request);
    bool isKept = answer.reply.file.owner && request.query.starts_with("rev=");
    answer.headers =
        isKept ? "Cache-Control: public, max-age=31536000, immutable\r\n" : "Cache-Control: no-store\r\n";
    if (!answer.reply.packing.empty())
      answer.headers += "Content-Encoding: " + answer.reply.packing + "\r\nVary: Accept-Encoding\r\n";
    return answer;
  }
};

platform::Result<std::unique_ptr<HttpServer>> HttpServer::open(Service& service, int port,
                                                               const std::string& host) {
  int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  int yes = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in where{};
  socklen_t size = sizeof where;
  where.sin_family = AF_INET;
  where.sin_port = htons(uint16_t(port));
  auto address = reinterpret_cast<sockaddr*>(&where);
  errno = EADDRNOTAVAIL;
  if (inet_pton(AF_INET, host.c_str(), &where.sin_addr) != 1 || bind(socket, address, size) != 0 ||
      listen(socket, int(mostConnections)) != 0 || getsockname(socket, address, &size) != 0) {
    std::string text = "server at " + host + ":" + std::to_string(port) + ": " + std::strerror(errno);
    close(socket);
    return platform::Error{text};
  }
  return std::unique_ptr<HttpServer>(new HttpServer(service, socket, host, ntohs(where.sin_port)));
}

HttpServer::~HttpServer() {
  shutdown(_socket, SHUT_RDWR);  // wakes the thread and ends it
  if (_thread.joinable()) _thread.join();
  for (Connection& connection : _connections) close(connection.socket);
  close(_socket);
}

void HttpServer::runInThread() {
  _thread = std::thread([this] {
    int isOpen = 1;
    socklen_t size = sizeof isOpen;
    while (getsockopt(_socket, SOL_SOCKET, SO_ACCEPTCONN, &isOpen, &size) == 0 && isOpen) poll(1000);
  });
}

void HttpServer::poll(int milliseconds) {
  std::vector<pollfd> watched;
  if (next()) milliseconds = 0;
  for (const Connection& connection : _connections) {
    bool writes = !connection.head.empty();
    bool reads = !connection.ended && connection.in.size() < connection.wanted;
    watched.push_back({connection.socket, short((reads ? POLLIN : 0) | (writes ? POLLOUT : 0)), 0});
  }
  watched.push_back({_socket, POLLIN, 0});
  ::poll(watched.data(), watched.size(), milliseconds);
  Time now = std::chrono::steady_clock::now();
  for (size_t i = 0; i < _connections.size(); ++i) _connections[i].signs = watched[i].revents;
  if (watched.back().revents) accept(now);
  std::erase_if(_connections, [&](Connection& connection) {
    bool over = !step(connection, now);
    if (over) close(connection.socket);
    return over;
  });
  if (Connection* connection = next()) answer(*connection);
}

void HttpServer::accept(Time now) {
  for (size_t i = 0; i < mostConnections; ++i) {
    int socket = accept4(_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    int yes = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    setsockopt(socket, IPPROTO_TCP, TCP_NOTSENT_LOWAT, &mostUnsent, sizeof mostUnsent);
    if (_connections.size() == mostConnections) makeRoom();
    _connections.push_back({.socket = socket, .lastSign = now});
  }
}

// Closes the oldest connection of the sender who has most. Those that haven't sent a request yet count as one
// sender's.
void HttpServer::makeRoom() {
  std::map<std::string_view, int> held;
  for (const Connection& connection : _connections) ++held[connection.sender];
  auto least = std::ranges::min_element(_connections, {}, [&](const Connection& connection) {
    return std::pair(-held[connection.sender], connection.lastSign);
  });
  close(least->socket);
  _connections.erase(least);
}

bool HttpServer::step(Connection& connection, Time now) {
  if (connection.signs & (POLLERR | POLLHUP)) return false;
  if (connection.signs & POLLIN && !receive(connection, now)) return false;
  if (!connection.head.empty() && !transmit(connection, now)) return false;
  if (connection.isAsking) return true;
  auto time = now - connection.lastSign;
  if (!connection.head.empty()) return time < patience;
  if (connection.in.size() >= connection.wanted) look(connection);
  return connection.isAsking ||
         (!connection.ended && time < (connection.in.empty() ? idlePatience : patience));
}

// A little at a time, so that a long request doesn't hold up the others.
bool HttpServer::receive(Connection& connection, Time now) {
  char buffer[piece];
  ssize_t count = recv(connection.socket, buffer, sizeof buffer, 0);
  connection.ended = count == 0;  // it may still wait for answers
  if (count < 0) return errno == EAGAIN || errno == EINTR;
  if (count == 0) return true;
  if (connection.in.empty()) connection.lastSign = now;  // the whole request has a minute from now on
  connection.in.append(buffer, size_t(count));
  return true;
}

// Whether the next request has come as a whole.
void HttpServer::look(Connection& connection) {
  const std::string& in = connection.in;
  connection.wanted = in.size() + 1;
  connection.headLength = in.find("\r\n\r\n");
  bool tooLong = std::min(connection.headLength, in.size()) > longestHead;
  if (connection.headLength == in.npos && !tooLong) return;
  std::string_view head = std::string_view(in).substr(0, connection.headLength);
  connection.sender = senderOf(head);
  connection.length = tooLong ? std::nullopt : lengthOf(head);
  if (connection.length > longestBody) connection.length = std::nullopt;
  size_t whole = connection.length ? connection.headLength + 4 + *connection.length : 0;
  connection.isAsking = in.size() >= whole;
  if (!connection.isAsking) connection.wanted = whole;
}

// The request that is answered next: its sender has cost the server the least time lately. Of several the
// oldest.
HttpServer::Connection* HttpServer::next() {
  Connection* next = nullptr;
  std::pair<double, Time> least;
  for (Connection& connection : _connections) {
    if (!connection.isAsking) continue;
    auto spent = _spent.find(connection.sender);
    std::pair cost(spent == _spent.end() ? 0 : spent->second, connection.lastSign);
    if (!next || cost < least) next = &connection, least = cost;
  }
  return next;
}

HttpServer::Answer HttpServer::answerTo(Connection& connection) {
  std::string& in = connection.in;
  if (!connection.length) {
    connection.closeAfter = true;
    return {{.status = 413}};  // it is too long, or doesn't say how long it is
  }
  std::string_view head = std::string_view(in).substr(0, connection.headLength);
  auto start = in.begin() + ptrdiff_t(connection.headLength + 4), end = start + ptrdiff_t(*connection.length);
  Request request = readHead(head);
  request.sender = connection.sender;
  request.body.assign(start, end);
  bool isFile = request.method == "GET" || request.method == "HEAD";
  Answer answer =
      isFile ? Answer::file(_service, std::move(request), head) : Answer{_service.answer(request)};
  if (!answer.reply.cookie.empty()) answer.headers += "Set-Cookie: " + answer.reply.cookie + "\r\n";
  in = std::string(end, in.end());  // frees the memory of a long request
  connection.wanted = 1, connection.length = {};
  return answer;
}

void HttpServer::answer(Connection& connection) {
  Time start = std::chrono::steady_clock::now();
  Answer answer = answerTo(connection);
  Reply& reply = answer.reply;
  connection.isAsking = false;
  connection.head = answer.head();
  if (!answer.headOnly) connection.body = std::move(reply.body), connection.file = std::move(reply.file);
  Time now = std::chrono::steady_clock::now();
  connection.lastSign = now;
  if (now - _halved > std::chrono::seconds(1)) {
    _halved = now;
    for (auto& [sender, seconds] : _spent) seconds /= 2;
    std::erase_if(_spent, [](const auto& spent) { return spent.second < 1e-4; });
  }
  _spent[connection.sender] += std::chrono::duration<double>(now - start).count();
}

bool HttpServer::transmit(Connection& connection, Time now) {
  std::string& head = connection.head;
  std::span<const uint8_t> body = connection.file.owner ? connection.file.bytes : connection.body;
  size_t ofHead = std::min(connection.sent, head.size()), ofBody = connection.sent - ofHead;
  iovec parts[] = {{head.data() + ofHead, head.size() - ofHead},
                   {const_cast<uint8_t*>(body.data()) + ofBody, std::min(body.size() - ofBody, mostAtOnce)}};
  msghdr message{};
  message.msg_iov = parts, message.msg_iovlen = std::size(parts);
  ssize_t count = sendmsg(connection.socket, &message, MSG_NOSIGNAL);
  if (count < 0) return errno == EAGAIN || errno == EINTR;
  connection.lastSign = now;
  connection.sent += size_t(count);
  if (connection.sent < head.size() + body.size()) return true;
  head.clear(), connection.body = {}, connection.file = {}, connection.sent = 0;
  return !connection.closeAfter;
}

}  // namespace game
