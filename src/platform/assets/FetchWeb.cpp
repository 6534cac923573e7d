#include <emscripten/fetch.h>

#include <cstring>

#include "platform/assets/Fetch.h"

namespace platform {
namespace {

// The browser's request holds the one who waits, and he the bytes.
void finish(emscripten_fetch_t* request, Result<FileBytes> file) {
  std::unique_ptr<std::shared_ptr<Fetch>> waiting(static_cast<std::shared_ptr<Fetch>*>(request->userData));
  (*waiting)->file = std::move(file);
  (*waiting)->done = true;
}

void succeeded(emscripten_fetch_t* request) {
  FileBytes file;
  file.bytes = {reinterpret_cast<const uint8_t*>(request->data), size_t(request->numBytes)};
  file.owner =
      std::shared_ptr<const void>(request->data, [request](const void*) { emscripten_fetch_close(request); });
  finish(request, std::move(file));
}

void failed(emscripten_fetch_t* request) {
  finish(request, Error{std::string(request->url) + ": status " + std::to_string(request->status)});
  emscripten_fetch_close(request);
}

}  // namespace

std::shared_ptr<const Fetch> fetchFile(const std::string& address) {
  auto waiting = std::make_shared<Fetch>();
  emscripten_fetch_attr_t options;
  emscripten_fetch_attr_init(&options);
  std::strcpy(options.requestMethod, "GET");
  options.attributes = EMSCRIPTEN_FETCH_LOAD_TO_MEMORY;
  options.onsuccess = succeeded;
  options.onerror = failed;
  options.userData = new std::shared_ptr<Fetch>(waiting);
  emscripten_fetch(&options, address.c_str());
  return waiting;
}

}  // namespace platform
