#pragma once

namespace game {

// A level's number tells where it is played: on the map below TLEVELS_BEGIN, in quests above QLEVELS_BEGIN,
// and in duels between the two.
constexpr int TLEVELS_BEGIN = 5000, QLEVELS_BEGIN = 10000;

}  // namespace game
