#include "platform/net/RemoteConnection.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/base/Log.h"

namespace platform {

void RemoteConnection::header(std::string_view name, Value value) {
  std::erase_if(_headers, [&](const AmfPacket::Header& header) { return header.name == name; });
  _headers.push_back({std::string(name), false, std::move(value)});
}

void RemoteConnection::call(std::string target, Value arguments, Call<const Value&> result,
                            Call<const Value&> fault) {
  std::string id = "/" + std::to_string(++_calls);
  HttpRequest request;
  request.address = _gateway;
  request.body = writeAmfPacket({_headers, {{std::move(target), id, std::move(arguments)}}});
  request.bodyType = "application/x-amf";
  request.done = {*this, [=, this](HttpReply& reply) { onReply(reply, id, result, fault); }};
  request.failed = {*this, [this](const HttpError& error) { onError(error); }};
  machine().http->send(std::move(request));
}

void RemoteConnection::onReply(const HttpReply& reply, const std::string& id,
                               const Call<const Value&>& result, const Call<const Value&>& fault) {
  auto packet = readAmfPacket(reply.body);
  if (packet) {
    for (const AmfPacket::Message& message : packet->messages) {
      if (message.target == id + "/onResult") return result(message.value);
      if (message.target == id + "/onStatus") return fault(message.value);
    }
  }
  log(Level::warning, "remote", packet ? "the reply answers no call" : packet.error());
  _notice({RemoteNotice::Kind::status, std::string(RemoteNotice::BAD_REPLY)});
}

void RemoteConnection::onError(const HttpError& error) {
  switch (error.kind) {
    case HttpError::Kind::status:
      return _notice({RemoteNotice::Kind::status, std::string(RemoteNotice::CALL_FAILED)});
    case HttpError::Kind::security: return _notice({RemoteNotice::Kind::security, error.text});
    case HttpError::Kind::io: return _notice({RemoteNotice::Kind::io, error.text});
  }
}

}  // namespace platform
