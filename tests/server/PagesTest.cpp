// What a browser gets of the page's files, over a real wire.
#include "server/Pages.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "server/AnswerTable.h"
#include "server/HttpServer.h"
#include "tests/support/AssetFiles.h"

using namespace game;

namespace {

struct PagesTest : testing::Test {
  AssetFolder folder;
  AnswerTable game;
  Pages pages{game, folder.path + "/phone", folder.path};
  std::unique_ptr<HttpServer> server = std::move(*HttpServer::open(pages));

  std::string ask(const std::string& request) {
    int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in where{.sin_family = AF_INET, .sin_port = htons(uint16_t(server->port())), .sin_addr = {}};
    where.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(connect(socket, reinterpret_cast<sockaddr*>(&where), sizeof where), 0);
    std::string text = request + "\r\n\r\n";
    EXPECT_EQ(send(socket, text.data(), text.size(), 0), ssize_t(text.size()));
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

TEST_F(PagesTest, ABrowserGetsAFileOnceAndPacked) {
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

  size_t tag = page.find("ETag: ") + 6;
  std::string again =
      ask("GET / HTTP/1.1\r\nIf-None-Match: " + page.substr(tag, page.find("\r\n", tag) - tag));
  EXPECT_TRUE(again.starts_with("HTTP/1.1 304 ") && again.ends_with("\r\n\r\n")) << again;
  std::string head = ask("HEAD / HTTP/1.1");
  EXPECT_TRUE(head.ends_with("\r\n\r\n")) << head;
  EXPECT_NE(head.find("Content-Length: 6\r\n"), std::string::npos) << head;
}
