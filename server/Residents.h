#pragma once

#include <string_view>

#include "server/Player.h"

namespace game {

// Who lives in the wood, enters every tournament and is everybody's friend, so that nobody is alone there.
// Their pictures lie with the game's assets, by their ids.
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

// Whom every player knows, but who doesn't play yet.
constexpr const char* acquaintances[] = {"Hazel", "Rowan", "Bramble", "Fern", "Sorrel", "Linden", "Aster"};

const Resident* findResident(std::string_view id);  // null when it is none
// How far he has come, and with which scores, follows from his wins.
Player asPlayer(const Resident& resident);

}  // namespace game
