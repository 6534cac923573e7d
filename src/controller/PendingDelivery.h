#pragma once

#include <memory>

#include "platform/Machine.h"
#include "platform/display/Node.h"
#include "util/PendingEvents.h"

namespace game {

// Tells on a map what levels have left for it: one event after the other, while the player is there and no
// panel is open. When he goes on before the end, the rest waits for his next visit.
class PendingDelivery : public platform::Owner {
 public:
  explicit PendingDelivery(platform::Node& map) : _map(map) {}

  platform::Call<> onTold;  // once, when there is nothing more to tell

  // The result comes first, all else behind what still waits. The same question isn't asked twice, and only
  // the newest lesson is given.
  void add(const PendingEvents& news);
  void start(double delay, double period);  // seconds until the first event, and between two attempts
  void waitFor(const std::shared_ptr<Owner>& scene) { _scene = scene; }  // nothing is told until it ends

  bool awaitsResult() const;          // the player is still to hear how his last level has ended
  bool awaitsHouse(int level) const;  // to be built

 protected:
  void made() override;

 private:
  void deliver();
  std::optional<platform::Later> next();
  void stop() { platform::machine().clock.cancel(_timer); }

  platform::Node& _map;
  PendingEvents _waiting;
  std::weak_ptr<Owner> _scene;
  platform::Clock::Id _timer = 0;
};

}  // namespace game
