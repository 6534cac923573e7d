#pragma once

#include <memory>
#include <vector>

#include "model/vos/PlayerActionVO.h"

namespace game {

// A duel as somebody has played it. The server keeps it, and others meet it as their opponent.
struct RecordedGame {
  int recordId = 0, levelId = 0;
  std::vector<std::shared_ptr<PlayerActionVO>> actions;

  explicit RecordedGame(const platform::Value& record = {}) {
    platform::Fields::fill(*this, record);
    for (const platform::Value& action : record["data"].items())
      if (action.isMap()) actions.push_back(std::make_shared<PlayerActionVO>(action));
  }
  void fields(platform::Fields& f) { f("recordId", recordId), f("levelId", levelId); }
};

}  // namespace game
