#pragma once

#include <functional>
#include <map>
#include <string>

#include "pack/tool/sound/Mix.h"

namespace game {

constexpr double musicLoudness = -20, effectLoudness = -14;  // decibels: see Mix::finish

// How each sound of the pack is made, by its name. The mix that a recipe fills has the listed length.
using Recipes = std::map<std::string, std::function<void(Mix&)>>;

Recipes music();
Recipes screenSounds();    // panels, buttons, coins, the end of a level
Recipes boardSounds();     // matches, blasts, boosters
Recipes obstacleSounds();  // what lies on the board
Recipes creatureSounds();  // who lives there

}  // namespace game
