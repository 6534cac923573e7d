#pragma once

#include <string>
#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// A quest: levels on a map of their own, whose gate stands behind the map's level `afterLevel`.
class QuestVO : public core::GenericVO {
 public:
  std::string id;
  int number = 0, afterLevel = 0;
  std::vector<int> slices;
  std::string animalAnim, sliceAnim;

  explicit QuestVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("id", id), f("number", number), f("afterLevel", afterLevel), f("slices", slices);
    f("animalAnim", animalAnim), f("sliceAnim", sliceAnim);
  }
};

}  // namespace game
