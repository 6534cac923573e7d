#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "pack/tool/sound/Mix.h"

namespace game {

struct Note {
  double beat, beats, hz;
};

// A melody in bars of four beats: "g4/4. a4/8 b4 r/2 |". The number is the part of a whole note that the tone
// lasts, a dot adds half of it; without one it lasts as long as the tone before. "r" is a rest.
std::vector<Note> melody(std::string_view bars);

// An accompaniment: each bar has a chord, or several with commas between them, its tones from the lowest to
// the highest. The pattern of a bar picks them by their number; "." is a rest, "+" joins two that sound
// together. Patterns are separated by "|" and start over when there are more bars.
std::vector<Note> accompany(std::string_view chords, std::string_view patterns);

// For instruments without a pitch: "0" is a stroke.
std::vector<Note> rhythm(int bars, std::string_view patterns);

std::vector<Note> later(std::vector<Note> notes, int bars);

// Who plays, how loud, and where: -1 is the left, 1 the right.
struct Player {
  Player(Wave (*struck)(double hz), double level, double side);
  // Bound notes, but each leaves a little air before the next.
  Player(Wave (*blown)(double hz, double seconds), double level, double side);
  Player(const Wave& stroke, double level, double side);  // always the same

  std::function<Wave(double hz, double seconds)> tone;
  double level, side;
};
void play(Mix& mix, double beatsAMinute, const Player& player, const std::vector<Note>& notes);

}  // namespace game
