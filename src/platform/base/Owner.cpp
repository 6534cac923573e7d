#include "platform/base/Owner.h"

#include <vector>

namespace platform {
namespace {

int count = 0;

std::vector<std::shared_ptr<Owner>>& kept() {
  static std::vector<std::shared_ptr<Owner>> objects;
  return objects;
}

}  // namespace

Owner::Owner() { ++count; }
Owner::~Owner() { --count; }
int Owner::living() { return count; }
void Owner::made() { _made = true; }

void Owner::dispose() {
  if (_disposed) return;
  _disposed = true;
  if (auto self = weak_from_this().lock()) keepThisFrame(std::move(self));
  endListeners();
  onDispose();
  endChildren();
  afterDispose();
}

void keepThisFrame(std::shared_ptr<Owner> object) { kept().push_back(std::move(object)); }

void releaseKept() {
  while (!kept().empty()) {
    auto objects = std::exchange(kept(), {});  // their destructors may add others
  }
}

}  // namespace platform
