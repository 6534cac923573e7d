#include "server/Pages.h"

#include <iterator>
#include <string_view>

#include "server/Residents.h"

namespace game {
namespace {

const char* typeOf(std::string_view path) {
  struct Type {
    std::string_view ending;
    const char* name;
  };
  constexpr Type types[] = {{".html", "text/html; charset=utf-8"},
                            {".css", "text/css"},
                            {".js", "text/javascript"},
                            {".wasm", "application/wasm"},
                            {".json", "application/json"},
                            {".png", "image/png"},
                            {".webp", "image/webp"},
                            {".svg", "image/svg+xml"},
                            {".jpg", "image/jpeg"},
                            {".ogg", "audio/ogg"}};
  for (const Type& type : types)
    if (path.ends_with(type.ending)) return type.name;
  return "application/octet-stream";
}

// Players have no pictures here, so each has that of somebody who lives in the wood.
std::string faceOf(const std::string& id) {
  if (findResident(id)) return id;
  unsigned sum = 0;
  for (char letter : id) sum = sum * 31 + uint8_t(letter);
  return residents[sum % std::size(residents)].id;
}

}  // namespace

platform::Result<platform::Bytes> Pages::read(const std::string& path) const {
  constexpr std::string_view assets = "/assets/";
  auto file = _page.path().empty() ? platform::Error{"there is no page"} : _page.read(path);
  return file || !path.starts_with(assets) ? file : _assets.read(path.substr(assets.size()));
}

Reply Pages::answer(const Request& request) {
  if (request.method != "GET") return _game.answer(request);
  std::string path = request.path == "/" ? "/index.html" : request.path;
  if (path.starts_with("/people/") && path.ends_with("/picture"))
    path = "/assets/graphics/people/" + faceOf(path.substr(8, path.rfind('/') - 8)) + ".webp";
  for (auto [packing, ending] : {std::pair{"br", ".br"}, {"gzip", ".gz"}}) {
    if (request.accepts.find(packing) == std::string::npos) continue;
    if (auto packed = read(path + ending))
      return {.type = typeOf(path), .body = std::move(*packed), .packing = packing};
  }
  auto file = read(path);
  if (!file) return _game.answer(request);
  return {.type = typeOf(path), .body = std::move(*file)};
}

}  // namespace game
