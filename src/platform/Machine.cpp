#include "platform/Machine.h"

namespace platform {

Machine& machine() {
  static Machine machine;
  return machine;
}

}  // namespace platform
