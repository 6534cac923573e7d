#pragma once

#include <string>

#include "core/vos/GenericVO.h"

namespace game {

// A spinner under the pieces, or a rope over them.
class BottomSlotVO : public core::GenericVO {
 public:
  int column = 0, row = 0;
  std::string type;

  explicit BottomSlotVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override { f("col", column), f("row", row), f("type", type); }
};

}  // namespace game
