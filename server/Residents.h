#pragma once

#include <string_view>

#include "server/Player.h"

namespace game {

// An animal of the wood that plays, too: it enters every tournament and is everybody's friend, so that no
// player is alone. Its picture lies with the game's assets, by its id.
struct Resident {
  const char *id, *name, *country;
  int wins;  // of tournaments
};

constexpr Resident residents[] = {
    {"beaver", "Chips", "us", 31},   {"bee", "Saffron", "fr", 12},    {"bird", "Pip", "gb", 7},
    {"dragon", "Ember", "tr", 26},   {"frog", "Lily", "us", 4},       {"hedgehog", "Thistle", "de", 18},
    {"mammoth", "Tuft", "se", 2},    {"owl", "Olive", "gr", 40},      {"rabbit", "Clover", "us", 9},
    {"raccoon", "Bandit", "us", 15}, {"squirrel", "Maple", "no", 22},
};

// Friends of every player who don't play yet: he may invite them.
constexpr const char* acquaintances[] = {"Hazel", "Rowan", "Bramble", "Fern", "Sorrel", "Linden", "Aster"};

const Resident* findResident(std::string_view id);  // null when it is none
// With levels and scores that follow from the number of wins.
Player asPlayer(const Resident& resident);

}  // namespace game
