#include <emscripten.h>

#include <algorithm>
#include <vector>

#include "platform/net/Form.h"
#include "platform/net/Http.h"

// clang-format off
EM_JS(void, sendPageRequest, (int id, const char* method, const char* address, const char* type, const void* body,
                              int size, double timeLimit, double most), {
  const request = new XMLHttpRequest(), place = UTF8ToString(address);
  const downloads = Module.downloads = Module.downloads || {};
  let over = false;
  const finish = (status, content) => {
    if (over) return;
    over = true;
    const bytes = new Uint8Array(status >= 200 && status < 300 ? content : 0);
    const room = _pageReplyRoom(id, bytes.length);
    if (room) HEAPU8.set(bytes, room);
    _pageReplyDone(id, status);
  };
  // A file with another sum than the page's list names is fetched again, past the browser's cache.
  request.onload = request.onerror = () => {
    const status = request.status;
    if (status && status !== 200 || Module.isRight(place, new Uint8Array(request.response)))
      return finish(status, request.response);
    fetch(place, {cache : "reload"})
      .then(async (reply) => finish(reply.status, await reply.arrayBuffer()))
      .catch(() => finish(0));
  };
  request.ontimeout = request.onabort = () => finish(0);
  request.onprogress = (event) => {
    if (event.loaded > most) request.abort();
    else if (event.lengthComputable) downloads[place] = {loaded : event.loaded, total : event.total};
  };
  try {
    request.open(UTF8ToString(method), place);
    request.responseType = "arraybuffer";
    request.timeout = timeLimit * 1000;
    if (type) request.setRequestHeader("Content-Type", UTF8ToString(type));
    request.send(size ? HEAPU8.slice(body, body + size) : null);
  } catch (error) {
    finish(-1);
  }
});
// clang-format on

namespace platform {
namespace {

struct Transfer {
  int id = 0;
  HttpRequest request;
  HttpReply reply;
  int status = 0;
  bool finished = false;
};

std::vector<Transfer> transfers;

Transfer* find(int id) {
  auto found = std::ranges::find(transfers, id, &Transfer::id);
  return found == transfers.end() ? nullptr : &*found;
}

class PageHttp : public Http {
 public:
  ~PageHttp() override { transfers.clear(); }

  void send(HttpRequest request) override {
    bool isGet = request.method == HttpRequest::Method::get;
    std::string address = isGet ? withQuery(request.address, request.variables) : request.address;
    Bytes body = std::move(request.body);
    std::string type = isGet ? "" : request.bodyType;
    if (!isGet && type.empty()) {
      std::string form = writeForm(request.variables);
      body.assign(form.begin(), form.end());
      type = "application/x-www-form-urlencoded";
    }
    double timeLimit = request.timeLimit, most = double(request.mostBytes);
    transfers.push_back({++_last, std::move(request)});
    sendPageRequest(_last, isGet ? "GET" : "POST", address.c_str(), type.empty() ? nullptr : type.c_str(),
                    body.data(), int(body.size()), timeLimit, most);
  }

  void poll() override {
    auto open = std::stable_partition(transfers.begin(), transfers.end(),
                                      [](const Transfer& t) { return t.finished; });
    std::vector<Transfer> finished(std::make_move_iterator(transfers.begin()), std::make_move_iterator(open));
    transfers.erase(transfers.begin(), open);
    for (Transfer& transfer : finished) {
      if (transfer.status >= 200 && transfer.status <= 299)
        transfer.request.done(transfer.reply);
      else
        transfer.request.failed(errorOf(transfer.status));
    }
  }

 private:
  static HttpError errorOf(int status) {
    if (status > 0) return {HttpError::Kind::status, status, "the server answered " + std::to_string(status)};
    if (status < 0) return {HttpError::Kind::security, 0, "the page may not call this address"};
    return {.text = "no whole answer in time"};
  }

  int _last = 0;
};

}  // namespace

std::unique_ptr<Http> makeHttp() { return std::make_unique<PageHttp>(); }

}  // namespace platform

extern "C" {

EMSCRIPTEN_KEEPALIVE void* pageReplyRoom(int id, int size) {
  auto transfer = platform::find(id);
  if (!transfer) return nullptr;
  transfer->reply.body.resize(size_t(size));
  return transfer->reply.body.data();
}

EMSCRIPTEN_KEEPALIVE void pageReplyDone(int id, int status) {
  auto transfer = platform::find(id);
  if (!transfer) return;
  transfer->status = status;
  transfer->finished = true;
}

}  // extern "C"
