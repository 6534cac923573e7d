#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Owner.h"
#include "platform/net/AmfPacket.h"
#include "platform/net/Http.h"

namespace platform {

// What a connection has to tell besides the answers to calls. It doesn't say which call it is about.
struct RemoteNotice {
  enum class Kind { status, security, async, io };
  // The codes of status notices. Nothing is wrong with the first three.
  static constexpr std::string_view CONNECTED = "connected", CLOSED = "closed",
                                    NETWORK_CHANGED = "networkChanged", CALL_FAILED = "callFailed",
                                    BAD_REPLY = "badReply";
  Kind kind = Kind::status;
  std::string text;
};

// Remote calls to one gateway, each as one packet by HTTP POST. Disposing it closes it: answers that are
// still under way reach nobody.
class RemoteConnection : public Owner {
 public:
  explicit RemoteConnection(std::string gateway = {}) : _gateway(std::move(gateway)) {}
  void gateway(std::string address) { _gateway = std::move(address); }  // from the next call on

  // Goes out with every call from now on; a newer one of the same name takes its place.
  void header(std::string_view name, Value value);
  void onNotice(Call<const RemoteNotice&> notice) { _notice = std::move(notice); }

  // The target is "Service.method", the arguments are a list. One of the two runs when the server has
  // answered, after this call has returned. Whatever else happens comes as a notice.
  void call(std::string target, Value arguments, Call<const Value&> result, Call<const Value&> fault);

 private:
  void onReply(const HttpReply& reply, const std::string& id, const Call<const Value&>& result,
               const Call<const Value&>& fault);
  void onError(const HttpError& error);

  std::string _gateway;
  std::vector<AmfPacket::Header> _headers;
  Call<const RemoteNotice&> _notice;
  int _calls = 0;
};

}  // namespace platform
