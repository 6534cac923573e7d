#include "server/DirectHttp.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/net/Form.h"

namespace game {

using platform::HttpError;
using platform::HttpRequest;

void DirectHttp::send(HttpRequest request) {
  Request asked;
  size_t host = request.address.find("://");
  size_t path =
      std::min(request.address.find('/', host == std::string::npos ? 0 : host + 3), request.address.size());
  std::string target = request.address.substr(path);
  if (request.method == HttpRequest::Method::get) target = platform::withQuery(target, request.variables);
  size_t question = std::min(target.find('?'), target.size());
  asked.path = target.substr(0, question);
  asked.query = target.substr(std::min(question + 1, target.size()));
  if (request.method == HttpRequest::Method::post) {
    asked.method = "POST";
    asked.type = request.bodyType.empty() ? "application/x-www-form-urlencoded" : request.bodyType;
    std::string form = platform::writeForm(request.variables);
    asked.body = request.bodyType.empty() ? platform::Bytes(form.begin(), form.end()) : request.body;
  } else {
    asked.method = "GET";
  }
  Reply reply = _service.answer(asked);
  if (reply.delay > request.timeLimit) reply.status = 0;
  double due = platform::machine().clock.now() + std::min(reply.delay, request.timeLimit);
  _transfers.push_back({std::move(request), std::move(reply), due});
}

void DirectHttp::poll() {
  double now = platform::machine().clock.now();
  auto isDue = [&](const Transfer& transfer) { return transfer.due <= now; };
  auto waiting = std::stable_partition(_transfers.begin(), _transfers.end(), isDue);
  std::vector<Transfer> due(std::make_move_iterator(_transfers.begin()), std::make_move_iterator(waiting));
  _transfers.erase(_transfers.begin(), waiting);
  for (Transfer& transfer : due) deliver(transfer);  // which may send again
}

void DirectHttp::deliver(Transfer& transfer) {
  Reply& reply = transfer.reply;
  if (reply.status == 0) return transfer.request.failed({.text = "no whole answer in time"});
  if (reply.status < 200 || reply.status > 299)
    return transfer.request.failed(
        {HttpError::Kind::status, reply.status, "the server answered " + std::to_string(reply.status)});
  if (reply.file.owner) reply.body.assign(reply.file.bytes.begin(), reply.file.bytes.end());
  platform::HttpReply received{std::move(reply.body)};
  transfer.request.done(received);
}

}  // namespace game
