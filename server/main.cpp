#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>
#include <utility>

#include "platform/base/Numbers.h"
#include "platform/storage/Folders.h"
#include "server/GameServer.h"
#include "server/HttpServer.h"
#include "server/Pages.h"

namespace {

volatile std::sig_atomic_t ended = 0;

void end(int) { ended = 1; }

int fail(const std::string& text) {
  std::fprintf(stderr, "%s\n", text.c_str());
  return 1;
}

}  // namespace

// The game's server by itself: build/release/serve --port 8080 --folder DIR --page DIR
int main(int count, char** words) {
  using namespace game;
  std::string home = std::filesystem::canonical("/proc/self/exe").parent_path();
  std::map<std::string, std::string> options{{"--port", "8080"},
                                             {"--host", "127.0.0.1"},
                                             {"--folder", platform::dataFolder("mossquill") + "/server"},
                                             {"--page", home + "/../page"},
                                             {"--site", ""},
                                             {"--trial", "no"}};
  for (int i = 1; i < count; i += 2) {
    if (!options.contains(words[i]) || i + 1 == count)
      return fail(
          "options: --port 8080, --host 127.0.0.1 (this machine alone; or another of its addresses), "
          "--folder DIR for its players, --page DIR with the web page, "
          "--site https://example.com/games/moss where phones reach it, "
          "--trial yes where a page's address may say which level to play");
    options[words[i]] = words[i + 1];
  }

  double port = platform::strictNumber(options["--port"]);
  if (!(port >= 0 && port <= 65535 && port == int(port))) return fail("--port takes a number up to 65535");

  auto game = GameServer::open({.folder = options["--folder"],
                                .assets = home + "/assets",
                                .site = options["--site"],
                                .isTrial = options["--trial"] == "yes"});
  if (!game) return fail(game.error());
  Pages pages(**game, home + "/assets", options["--page"]);
  auto http = HttpServer::open(pages, int(port), options["--host"]);
  if (!http) return fail(http.error() + "\n--port and --host take other ones");
  (*game)->address = (*http)->address();
  std::printf("%s\n", (*game)->address.c_str());
  std::fflush(stdout);
  std::signal(SIGINT, end);
  std::signal(SIGTERM, end);
  for (bool isTold = false; !ended; (*http)->poll(1000)) {
    if (!(*game)->isReplaced()) continue;
    std::string players = options["--folder"] + "/players.db";
    if (std::filesystem::exists(players))
      return fail(players + " is another file than before: the server ends, and has to start again with it");
    if (!std::exchange(isTold, true))
      std::fprintf(stderr, "%s is gone, and nobody can play until it is back\n", players.c_str());
  }
}
