#include "server/HttpServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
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

// A browser keeps six connections, also when it needs none.
constexpr size_t mostConnections = 500, longestHead = 16 << 10, longestBody = 16 << 20;
constexpr auto patience = std::chrono::seconds(60), idlePatience = std::chrono::seconds(20);

std::string_view reason(int status) {
  switch (status) {
    case 200: return "OK";
    case 304: return "Not Modified";
    case 404: return "Not Found";
    default: return status < 400 ? "Done" : "Error";
  }
}

Reply refusal(int status, std::string_view text) {
  return {.status = status, .body = {text.begin(), text.end()}};
}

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
    return "HTTP/1.1 " + std::to_string(reply.status) + " " + std::string(reason(reply.status)) +
           "\r\nContent-Type: " + reply.type + "\r\nContent-Length: " + std::to_string(reply.body.size()) +
           "\r\n" + headers + "\r\n";
  }

  // Whoever has it already needn't get it again: a file with a revision in its address never changes, the
  // others may be asked for by their tags.
  static Answer file(Service& service, Request request, std::string_view head) {
    Answer answer{.reply = {}, .headOnly = request.method == "HEAD"};
    Reply& reply = answer.reply;
    request.method = "GET";
    request.accepts = header(head, "Accept-Encoding");
    reply = service.answer(request);
    if (reply.status != 200) return answer;
    if (!reply.packing.empty())
      answer.headers = "Content-Encoding: " + reply.packing + "\r\nVary: Accept-Encoding\r\n";
    if (request.query.starts_with("rev=")) {
      answer.headers += "Cache-Control: public, max-age=31536000, immutable\r\n";
      return answer;
    }
    std::string_view body(reinterpret_cast<const char*>(reply.body.data()), reply.body.size());
    std::string tag = '"' + std::to_string(std::hash<std::string_view>()(body)) + '"';
    answer.headers += "Cache-Control: no-cache\r\nETag: " + tag + "\r\n";
    if (header(head, "If-None-Match") == tag) reply.status = 304, reply.body.clear();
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
  Time now = std::chrono::steady_clock::now();
  std::vector<pollfd> watched;
  for (const Connection& connection : _connections) {
    auto wait = std::chrono::ceil<std::chrono::milliseconds>(connection.readyAt - now).count();
    bool writes = !connection.head.empty() && wait <= 0;
    if (wait > 0) milliseconds = std::min(milliseconds, int(wait));
    watched.push_back(
        {connection.socket, short((connection.ended ? 0 : POLLIN) | (writes ? POLLOUT : 0)), 0});
  }
  if (_connections.size() < mostConnections) watched.push_back({_socket, POLLIN, 0});
  ::poll(watched.data(), watched.size(), milliseconds);
  now = std::chrono::steady_clock::now();
  accept(now);
  std::erase_if(_connections, [&](Connection& connection) {
    bool over = !step(connection, now);
    if (over) close(connection.socket);
    return over;
  });
}

void HttpServer::accept(Time now) {
  while (_connections.size() < mostConnections) {
    int socket = accept4(_socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) return;
    _connections.push_back({.socket = socket, .lastSign = now});
  }
}

bool HttpServer::step(Connection& connection, Time now) {
  if (!connection.ended && !receive(connection, now)) return false;
  do {
    answer(connection, now);
    if (connection.head.empty()) {
      bool isIdle = connection.in.empty() && !connection.silent;
      return !connection.ended && now - connection.lastSign < (isIdle ? idlePatience : patience);
    }
    if (!transmit(connection, now)) return false;
  } while (connection.head.empty());  // the next request may have come with the last one
  return now - connection.lastSign < patience;
}

bool HttpServer::receive(Connection& connection, Time now) {
  char buffer[16 << 10];
  while (connection.in.size() < longestHead + longestBody) {
    ssize_t count = recv(connection.socket, buffer, sizeof buffer, 0);
    connection.ended = count == 0;
    if (connection.ended) return true;  // it may still wait for answers
    if (count < 0) return errno == EAGAIN || errno == EINTR;
    if (connection.silent) continue;
    connection.in.append(buffer, size_t(count));
    connection.lastSign = now;
  }
  return true;
}

// The answer to the next request, once all of it is here.
std::optional<HttpServer::Answer> HttpServer::answerNext(Connection& connection) {
  std::string& in = connection.in;
  size_t headLength = in.find("\r\n\r\n");
  bool tooLong = std::min(headLength, in.size()) > longestHead;
  if (headLength == in.npos && !tooLong) return std::nullopt;
  std::string_view head = std::string_view(in).substr(0, headLength);
  std::optional<size_t> length = tooLong ? std::nullopt : lengthOf(head);
  if (!length || *length > longestBody) {
    connection.closeAfter = true;
    return Answer{refusal(413, "the request is too long, or doesn't say how long it is")};
  }
  size_t start = headLength + 4;
  if (in.size() - start < *length) return std::nullopt;
  Request request = readHead(head);
  request.body.assign(in.begin() + ptrdiff_t(start), in.begin() + ptrdiff_t(start + *length));
  bool isFile = request.method == "GET" || request.method == "HEAD";
  Answer answer =
      isFile ? Answer::file(_service, std::move(request), head) : Answer{_service.answer(request)};
  if (!answer.reply.cookie.empty()) answer.headers += "Set-Cookie: " + answer.reply.cookie + "\r\n";
  in.erase(0, start + *length);
  return answer;
}

void HttpServer::answer(Connection& connection, Time now) {
  if (connection.silent || connection.closeAfter || !connection.head.empty()) return;
  std::optional<Answer> answer = answerNext(connection);
  if (!answer) return;
  Reply& reply = answer->reply;
  connection.silent = reply.delivery == Reply::Delivery::none;
  connection.closeAfter |= reply.delivery == Reply::Delivery::half;
  if (!connection.silent) connection.head = answer->head();
  if (reply.delivery == Reply::Delivery::half) reply.body.resize(reply.body.size() / 2);
  if (!answer->headOnly) connection.body = std::move(reply.body);
  connection.readyAt = now + std::chrono::milliseconds(int64_t(reply.delay * 1000));
}

bool HttpServer::transmit(Connection& connection, Time now) {
  if (connection.readyAt > now) return true;
  std::string& head = connection.head;
  platform::Bytes& body = connection.body;
  size_t ofHead = std::min(connection.sent, head.size()), ofBody = connection.sent - ofHead;
  iovec parts[] = {{head.data() + ofHead, head.size() - ofHead},
                   {body.data() + ofBody, body.size() - ofBody}};
  msghdr message{};
  message.msg_iov = parts, message.msg_iovlen = std::size(parts);
  ssize_t count = sendmsg(connection.socket, &message, MSG_NOSIGNAL);
  if (count < 0) return errno == EAGAIN || errno == EINTR;
  connection.lastSign = now;
  connection.sent += size_t(count);
  if (connection.sent < head.size() + body.size()) return true;
  head.clear(), body.clear(), connection.sent = 0;
  return !connection.closeAfter;
}

}  // namespace game
