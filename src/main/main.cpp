#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "main/Program.h"

namespace {
bool running = false;
}

int main(int count, char** words) {
  game::Options options = game::Options::read({words + 1, words + count});
  if (!options.shot.empty()) options.shot = std::filesystem::absolute(options.shot);
  if (std::string folder = options.forGame["folder"].text(); !folder.empty())
    options.forGame.set("folder", std::filesystem::absolute(folder).string());
  // The program finds its assets beside itself, wherever it is started.
  if (char* home = SDL_GetBasePath()) {
    std::filesystem::current_path(home);
    SDL_free(home);
  }
  auto opened = game::Program::open(options);
  if (!opened) {
    std::fprintf(stderr, "%s\n", opened.error().c_str());
    return 1;
  }
  std::unique_ptr<game::Program> program = std::move(*opened);
  if (options.shot.empty()) {
    // A display that goes away calls `exit` from deep inside the game: nothing can be taken apart then.
    running = true;
    std::atexit([] {
      if (running) std::_Exit(1);
    });
    if (!program->run()) program.release();  // the browser goes on with it after this function has returned
    running = false;
    return 0;
  }
  auto shot = program->shoot();
  if (!shot) std::fprintf(stderr, "%s\n", shot.error().c_str());
  return shot ? 0 : 1;
}
