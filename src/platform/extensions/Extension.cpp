#include "platform/extensions/Extension.h"

#include "platform/Machine.h"

namespace platform {

void Extension::record(std::string name, Value data) { calls.push_back({std::move(name), std::move(data)}); }

void Extension::later(Later notice, double seconds) {
  machine().clock.after(seconds, {*this, [this, notice] { notice.sendTo(*this); }});
}

}  // namespace platform
