// What a browser gets of the page's files, over a real wire.
#include "server/Pages.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "server/HttpServer.h"
#include "tests/support/AnswerTable.h"
#include "tests/support/AssetFiles.h"

using namespace game;

namespace {

struct PagesTest : testing::Test {
  AssetFolder folder;
  AnswerTable game;
  Pages pages{game, folder.path + "/phone", folder.path};
  std::unique_ptr<HttpServer> server = std::move(*HttpServer::open(pages));

  int open(const std::string& text) {
    int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in where{.sin_family = AF_INET, .sin_port = htons(uint16_t(server->port())), .sin_addr = {}};
    where.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(connect(socket, reinterpret_cast<sockaddr*>(&where), sizeof where), 0);
    EXPECT_EQ(send(socket, text.data(), text.size(), 0), ssize_t(text.size()));
    return socket;
  }
  std::string ask(const std::string& request) { return answerTo(open(request + "\r\n\r\n")); }
  std::string answerTo(int socket) {
    shutdown(socket, SHUT_WR);
    std::string answer;
    char buffer[4096];
    for (ssize_t count = -1; count != 0;) {
      server->poll(5);
      count = recv(socket, buffer, sizeof buffer, MSG_DONTWAIT);
      if (count > 0) answer.append(buffer, size_t(count));
    }
    close(socket);
    return answer;
  }
};

}  // namespace

TEST_F(PagesTest, ABrowserGetsFilesPackedAndKeepsThem) {
  folder.add("/index.html", "<html>");
  folder.add("/play.js", "long");
  folder.add("/play.js.gz", "gz");
  folder.add("/play.js.br", "br");
  std::string page = ask("GET / HTTP/1.1"),
              program = ask("GET /play.js?rev=7 HTTP/1.1\r\nAccept-Encoding: gzip, deflate"),
              best = ask("GET /play.js?rev=7 HTTP/1.1\r\nAccept-Encoding: gzip, deflate, br");
  EXPECT_TRUE(page.ends_with("\r\n\r\n<html>")) << page;
  EXPECT_TRUE(program.ends_with("\r\n\r\ngz")) << program;
  EXPECT_TRUE(best.ends_with("\r\n\r\nbr") && best.find("Content-Encoding: br\r\n") != best.npos) << best;
  for (const char* header :
       {"Content-Encoding: gzip\r\n", "immutable\r\n", "Content-Type: text/javascript\r\n"})
    EXPECT_NE(program.find(header), std::string::npos) << program;

  std::string head = ask("HEAD / HTTP/1.1");
  EXPECT_TRUE(head.ends_with("\r\n\r\n")) << head;
  EXPECT_NE(head.find("Content-Length: 6\r\n"), std::string::npos) << head;
}

TEST_F(PagesTest, OnlyThePageItselfAsksWhoPlays) {
  game.set("/openPage", {{"token"}});
  for (const char* request :
       {"GET /openPage?rev=1&fbid=stranger HTTP/1.1", "HEAD /openPage HTTP/1.1",
        "POST /openPage HTTP/1.1\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: 0",
        "OPTIONS /openPage HTTP/1.1",
        "POST /openPage HTTP/1.1\r\nContent-Type: text/plain\r\nContent-Length: 0"}) {
    std::string answer = ask(request);
    EXPECT_TRUE(answer.starts_with("HTTP/1.1 403 ")) << request << answer;
  }
  std::string answer = ask("POST /openPage HTTP/1.1\r\nContent-Type: application/json\r\nContent-Length: 0");
  EXPECT_TRUE(answer.ends_with("\r\n\r\ntoken")) << answer;
  game.set("/getFBData", {{"gifts"}});
  EXPECT_NE(ask("GET /getFBData?rev=1 HTTP/1.1").find("Cache-Control: no-store"), std::string::npos);
}

TEST_F(PagesTest, ARequestMayComeInPieces) {
  std::string request = "POST / HTTP/1.1\r\nContent-Length: 2\r\n\r\nab";
  game.set("/", {{"ok"}});
  for (size_t cut = 1; cut < request.size(); ++cut) {
    int socket = open(request.substr(0, cut));
    for (int i = 0; i < 3; ++i) server->poll(1);
    send(socket, request.data() + cut, request.size() - cut, 0);
    EXPECT_TRUE(answerTo(socket).ends_with("\r\n\r\nok")) << cut;
  }
}

TEST_F(PagesTest, WhoAsksMuchWaits) {
  auto request = [](const char* path, const char* sender) {
    return "GET " + std::string(path) + " HTTP/1.1\r\nX-Forwarded-For: " + sender + "\r\n\r\n";
  };
  std::string many;
  for (int i = 0; i < 3; ++i) many += request("/much", "2001:db8::1");
  std::vector<int> sockets{open(many), open(request("/more", "2001:db8:0:7::2")),
                           open(request("/little", "10.0.0.1"))};
  for (int i = 0; i < 30; ++i) server->poll(1);
  std::string order;
  for (const auto& question : game.takeQuestions()) order += question.name;
  EXPECT_EQ(order, "/much/little/more/much/much");
  for (int socket : sockets) close(socket);
}

TEST_F(PagesTest, ThereIsRoomForOneMore) {
  rlimit files{4096, 4096};
  ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &files), 0);
  folder.add("/index.html", "<html>");
  std::vector<int> sockets;
  for (int i = 0; i < 600; ++i) {
    sockets.push_back(open("GET / "));  // the rest never comes
    server->poll();
  }
  auto start = std::chrono::steady_clock::now();
  EXPECT_TRUE(ask("GET / HTTP/1.1").ends_with("<html>"));
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10))
      << "before the others give up";
  for (int socket : sockets) close(socket);
}
