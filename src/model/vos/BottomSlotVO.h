#pragma once

#include <string>

#include "core/vos/GenericVO.h"

namespace game {

// Something that lies under the pieces (a spinner) or over them (a rope).
class BottomSlotVO : public core::GenericVO {
 public:
  int column = 0, row = 0;
  std::string type;

  explicit BottomSlotVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override { f("col", column), f("row", row), f("type", type); }
};

}  // namespace game
