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

// Players have no pictures of their own here: each gets that of somebody who lives in the wood.
std::string faceOf(const std::string& id) {
  if (findResident(id)) return id;
  unsigned sum = 0;
  for (char letter : id) sum = sum * 31 + uint8_t(letter);
  return residents[sum % std::size(residents)].id;
}

}  // namespace

bool Pages::find(const std::string& name, Reply& reply) const {
  constexpr std::string_view assets = "/assets/";
  auto open = [&reply](const platform::Folder& folder, std::string_view name) {
    auto path = folder.resolve(name);
    auto file = path ? platform::FileBytes::map(*path) : platform::Error{path.error()};
    if (file) reply.file = std::move(*file);
    return bool(file);
  };
  return (!_page.path().empty() && open(_page, name)) ||
         (name.starts_with(assets) && open(_assets, std::string_view(name).substr(assets.size())));
}

Reply Pages::answer(const Request& request) {
  // Only the page itself may ask who plays. Another site could open this address in a visitor's browser, or
  // send a form from there, and make him play for somebody else; but no browser lets it send JSON.
  if (request.path == "/openPage" &&
      (request.method != "POST" || !request.type.starts_with("application/json")))
    return {.status = 403};
  if (request.method != "GET") return _game.answer(request);
  std::string path = request.path == "/" ? "/index.html" : request.path;
  if (path.starts_with("/people/") && path.ends_with("/picture"))
    path = "/assets/graphics/people/" + faceOf(path.substr(8, path.rfind('/') - 8)) + ".webp";
  Reply reply{.type = typeOf(path)};
  for (auto [packing, ending] : {std::pair{"br", ".br"}, {"gzip", ".gz"}, {"", ""}}) {
    reply.packing = packing;
    if (request.accepts.find(packing) != std::string::npos && find(path + ending, reply)) return reply;
  }
  return _game.answer(request);
}

}  // namespace game
