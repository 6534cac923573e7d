#pragma once

namespace game {

// A level's number tells where it is played: those of the map begin with 1, those of duels and of quests
// after these.
constexpr int TLEVELS_BEGIN = 5000, QLEVELS_BEGIN = 10000;

}  // namespace game
