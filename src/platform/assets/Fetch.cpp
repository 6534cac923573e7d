#include "platform/assets/Fetch.h"

#include "platform/Machine.h"
#include "platform/net/Http.h"

namespace platform {
namespace {

constexpr double slowestFile = 600;  // seconds
constexpr size_t largestFile = size_t(128) << 20;

// Set when a file didn't come after all retries, until another file comes: meanwhile none is asked for again,
// so that the player waits once, and not for each file.
bool isServerAway = false;

void read(const std::string& address, const Call<Result<FileBytes>&>& done) {
  auto file = FileBytes::map(address.substr(0, address.find('?')));
  done(file);
}

void ask(const std::string& address, const Call<Result<FileBytes>&>& done, int failures = 0) {
  Owner& owner = *done.owner();
  HttpRequest request{.address = address, .method = HttpRequest::Method::get};
  request.timeLimit = slowestFile;
  request.mostBytes = largestFile;
  request.done = {owner, [done](HttpReply& reply) {
                    isServerAway = false;
                    Result<FileBytes> file = FileBytes(std::move(reply.body));
                    done(file);
                  }};
  request.failed = {owner, [done, address, failures](const HttpError& error) {
                      bool mayWorkLater = error.kind == HttpError::Kind::io || error.code >= 500;
                      if (mayWorkLater && failures < fileRetries && !isServerAway) {
                        auto again = [done, address, failures] { ask(address, done, failures + 1); };
                        machine().clock.after(1 << failures, {*done.owner(), again});
                        return;
                      }
                      isServerAway = mayWorkLater;
                      Result<FileBytes> file =
                          Error{address.substr(0, address.find('?')) + ": " + error.text};
                      done(file);
                    }};
  machine().http->send(std::move(request));
}

}  // namespace

void fetchFile(const std::string& address, Call<Result<FileBytes>&> done) {
  if (!done.alive()) return;
  if (!liesHere(address)) return ask(address, done);
  machine().clock.after(0, {*done.owner(), [address, done] { read(address, done); }});
}

}  // namespace platform
