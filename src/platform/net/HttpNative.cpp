#include <curl/curl.h>

#include <algorithm>
#include <vector>

#include "platform/net/Form.h"
#include "platform/net/Http.h"

namespace platform {
namespace {

constexpr long longestSilence = 15;  // seconds

struct Transfer {
  HttpRequest request;
  std::string form;
  HttpReply reply;
  curl_slist* headers = nullptr;
  CURL* handle = nullptr;

  explicit Transfer(HttpRequest r) : request(std::move(r)) {}
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;
  ~Transfer() {
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
};

size_t onData(char* data, size_t, size_t size, void* context) {
  Transfer& transfer = *static_cast<Transfer*>(context);
  Bytes& body = transfer.reply.body;
  if (size > transfer.request.mostBytes - body.size()) return CURL_WRITEFUNC_ERROR;
  body.insert(body.end(), data, data + size);
  return size;
}

// Our own server runs on this machine; a proxy that the player has set can't reach it.
bool isLocal(std::string_view address) {
  return address.starts_with("http://127.0.0.1") || address.starts_with("http://localhost");
}

HttpError errorOf(CURLcode result, long status) {
  switch (result) {
    case CURLE_OK:
      return {HttpError::Kind::status, int(status), "the server answered " + std::to_string(status)};
    case CURLE_WRITE_ERROR: return {.text = "the answer is too large"};
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_SSL_ISSUER_ERROR:
    case CURLE_SSL_PINNEDPUBKEYNOTMATCH:
    case CURLE_UNSUPPORTED_PROTOCOL:
    case CURLE_URL_MALFORMAT: return {HttpError::Kind::security, 0, curl_easy_strerror(result)};
    default: return {.text = curl_easy_strerror(result)};
  }
}

class CurlHttp : public Http {
 public:
  CurlHttp() : _multi(curl_multi_init()) {}
  ~CurlHttp() override {
    for (auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->handle);
    _running.clear();
    curl_multi_cleanup(_multi);
  }

  void send(HttpRequest request) override {
    _running.push_back(std::make_unique<Transfer>(std::move(request)));
    Transfer& transfer = *_running.back();
    transfer.handle = curl_easy_init();
    prepare(transfer);
    curl_multi_add_handle(_multi, transfer.handle);
    int running;
    if (_running.size() == 1) curl_multi_perform(_multi, &running);  // on its way before the frame goes on
  }

  void poll() override {
    if (_running.empty()) return;
    int running, left;
    curl_multi_perform(_multi, &running);
    std::vector<std::pair<std::unique_ptr<Transfer>, CURLcode>> finished;  // the callbacks may send again
    while (CURLMsg* message = curl_multi_info_read(_multi, &left))
      if (message->msg == CURLMSG_DONE)
        finished.emplace_back(take(message->easy_handle), message->data.result);
    for (auto& [transfer, result] : finished) report(*transfer, result);
  }

 private:
  void prepare(Transfer& transfer) {
    HttpRequest& request = transfer.request;
    CURL* handle = transfer.handle;
    bool isGet = request.method == HttpRequest::Method::get;
    std::string address = isGet ? withQuery(request.address, request.variables) : request.address;
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(request.timeLimit * 1000));
    // Large files may take their time, but not without a sign of life.
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, longestSilence);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, longestSilence);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);  // bytes a second
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, onData);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    if (isLocal(request.address)) curl_easy_setopt(handle, CURLOPT_PROXY, "");
    if (!isGet) preparePost(transfer);
  }

  void preparePost(Transfer& transfer) {
    HttpRequest& request = transfer.request;
    CURL* handle = transfer.handle;
    bool isForm = request.bodyType.empty();
    if (isForm) transfer.form = writeForm(request.variables);
    const void* body = isForm ? static_cast<const void*>(transfer.form.data()) : request.body.data();
    size_t size = isForm ? transfer.form.size() : request.body.size();
    curl_easy_setopt(handle, CURLOPT_POST, 1L);
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(size));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, size ? body : "");
    std::string type = "Content-Type: " + (isForm ? "application/x-www-form-urlencoded" : request.bodyType);
    transfer.headers = curl_slist_append(transfer.headers, type.c_str());
    transfer.headers = curl_slist_append(transfer.headers, "Expect:");
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
    // On a connection that was kept open and has died meanwhile curl would send the request a second time.
    curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, 1L);
  }

  std::unique_ptr<Transfer> take(CURL* handle) {
    curl_multi_remove_handle(_multi, handle);
    auto found = std::ranges::find(_running, handle, [](const auto& transfer) { return transfer->handle; });
    auto transfer = std::move(*found);
    _running.erase(found);
    return transfer;
  }

  static void report(Transfer& transfer, CURLcode result) {
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    if (result == CURLE_OK && status >= 200 && status <= 299)
      transfer.request.done(transfer.reply);
    else
      transfer.request.failed(errorOf(result, status));
  }

  CURLM* _multi;
  std::vector<std::unique_ptr<Transfer>> _running;
};

}  // namespace

std::unique_ptr<Http> makeHttp() { return std::make_unique<CurlHttp>(); }

}  // namespace platform
