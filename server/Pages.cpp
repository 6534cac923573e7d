#include "server/Pages.h"

#include <string_view>

namespace game {
namespace {

const char* typeOf(std::string_view path) {
  struct Type {
    std::string_view ending;
    const char* name;
  };
  constexpr Type types[] = {{".html", "text/html; charset=utf-8"},
                            {".js", "text/javascript"},
                            {".wasm", "application/wasm"},
                            {".json", "application/json"},
                            {".png", "image/png"},
                            {".jpg", "image/jpeg"},
                            {".ogg", "audio/ogg"}};
  for (const Type& type : types)
    if (path.ends_with(type.ending)) return type.name;
  return "application/octet-stream";
}

}  // namespace

Reply Pages::answer(const Request& request) {
  constexpr std::string_view assets = "/assets/";
  std::string path = request.path == "/" ? "/index.html" : request.path;
  if (path.starts_with("/people/") && path.ends_with("/picture"))  // of those whom tournaments bring
    path = "/assets/graphics" + path.substr(0, path.rfind('/')) + ".png";
  bool isAsset = path.starts_with(assets);
  if (request.method != "GET" || (!isAsset && !_page)) return _game.answer(request);
  auto file = isAsset ? _assets.read(path.substr(assets.size())) : _page->read(path);
  if (!file) return _game.answer(request);
  return {.type = typeOf(path), .body = std::move(*file)};
}

}  // namespace game
