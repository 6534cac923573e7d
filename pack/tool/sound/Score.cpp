#include "pack/tool/sound/Score.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

#include "pack/tool/sound/Instruments.h"

namespace game {
namespace {

constexpr double barBeats = 4;
constexpr double loose = 0.01;  // how many seconds a player may be late

std::vector<std::string> split(std::string_view text, char at) {
  std::vector<std::string> parts;
  for (size_t from = 0, to; from < text.size(); from = to + 1) {
    to = std::min(text.find(at, from), text.size());
    if (to > from) parts.emplace_back(text.substr(from, to - from));
  }
  return parts;
}

// The first beat of a bar is the heaviest, then the third; what falls between the beats is light.
double weight(double beat) {
  double place = std::fmod(beat, barBeats);
  if (place == 0) return 1;
  if (place == 2) return 0.93;
  return place == std::floor(place) ? 0.87 : 0.78;
}

[[noreturn]] void wrongBar(size_t bar, const std::string& text) {
  std::fprintf(stderr, "music: bar %zu isn't four beats long: %s\n", bar + 1, text.c_str());
  std::abort();
}

}  // namespace

std::vector<Note> melody(std::string_view text) {
  std::vector<Note> notes;
  std::vector<std::string> bars = split(text, '|');
  double beats = 1;
  for (size_t bar = 0; bar < bars.size(); ++bar) {
    double beat = 0;
    for (const std::string& word : split(bars[bar], ' ')) {
      if (size_t slash = word.find('/'); slash != std::string::npos) {
        beats = 4. / std::atoi(word.c_str() + slash + 1);
        if (word.back() == '.') beats *= 1.5;
      }
      if (word[0] != 'r') notes.push_back({double(bar) * barBeats + beat, beats, hz(word.c_str())});
      beat += beats;
    }
    if (std::abs(beat - barBeats) > 1e-9) wrongBar(bar, bars[bar]);
  }
  return notes;
}

std::vector<Note> accompany(std::string_view chords, std::string_view patterns) {
  std::vector<Note> notes;
  std::vector<std::string> bars = split(chords, '|'), rhythms = split(patterns, '|');
  for (size_t bar = 0; bar < bars.size(); ++bar) {
    std::vector<std::string> parts = split(bars[bar], ',');
    std::vector<std::string> slots = split(rhythms[bar % rhythms.size()], ' ');
    double beats = barBeats / double(slots.size());
    for (size_t slot = 0; slot < slots.size(); ++slot) {
      std::vector<std::string> tones = split(parts[slot * parts.size() / slots.size()], ' ');
      for (char c : slots[slot])
        if (c >= '0' && c <= '9')
          notes.push_back(
              {double(bar) * barBeats + double(slot) * beats, beats, hz(tones.at(size_t(c - '0')).c_str())});
    }
  }
  return notes;
}

std::vector<Note> rhythm(int bars, std::string_view patterns) {
  std::string chords;
  for (int bar = 0; bar < bars; ++bar) chords += "a4|";
  return accompany(chords, patterns);
}

std::vector<Note> later(std::vector<Note> notes, int bars) {
  for (Note& n : notes) n.beat += bars * barBeats;
  return notes;
}

Player::Player(Wave (*struck)(double), double level, double side)
    : tone([=](double hz, double) { return struck(hz); }), level(level), side(side) {}

Player::Player(Wave (*blown)(double, double), double level, double side)
    : tone([=](double hz, double seconds) { return blown(hz, 0.93 * seconds); }), level(level), side(side) {}

Player::Player(const Wave& stroke, double level, double side)
    : tone([=](double, double) { return stroke; }), level(level), side(side) {}

void play(Mix& mix, double beatsAMinute, const Player& player, const std::vector<Note>& notes) {
  double beat = 60 / beatsAMinute;
  std::map<std::pair<double, double>, Wave> tones;
  for (unsigned i = 0; i < notes.size(); ++i) {
    const Note& note = notes[i];
    Wave& tone = tones[{note.hz, note.beats}];
    if (tone.samples.empty()) tone = player.tone(note.hz, note.beats * beat);
    double late = loose * chance(12, i), level = weight(note.beat) * (0.9 + 0.2 * chance(11, i));
    mix.add(tone, note.beat * beat + late, level * player.level, player.side);
  }
}

}  // namespace game
