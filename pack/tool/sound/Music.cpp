#include "pack/tool/sound/Instruments.h"
#include "pack/tool/sound/Recipes.h"
#include "pack/tool/sound/Score.h"

namespace game {
namespace {

// A walk in G major: eight bars of flute, four in which the marimba answers, four together, two to turn
// round.
void menuMusic(Mix& mix) {
  constexpr double pace = 90;
  auto chords =
      "g2 d3 g3 b3 d4 | e2 b2 g3 b3 e4 | c3 g3 c4 e4 g4 | d3 a3 d4 f#4 a4 |"
      "g2 d3 g3 b3 d4 | b2 f#3 b3 d4 f#4 | c3 g3 c4 e4 g4 , d3 a3 c4 d4 f#4 | g2 d3 g3 b3 d4 |"
      "c3 g3 c4 e4 g4 | b2 g3 b3 d4 g4 | a2 e3 a3 c4 e4 | e2 b2 g3 b3 e4 |"
      "c3 g3 c4 e4 g4 | b2 g3 b3 d4 g4 | a2 e3 g3 c4 e4 | d3 a3 c4 d4 f#4 |"
      "g2 d3 g3 b3 d4 | c3 g3 c4 e4 g4 , d3 a3 c4 d4 f#4";
  play(mix, pace, {marimba, 0.36, -0.25},
       accompany(chords, "0 . 2 3 1 . 3 2 | 0 . 2 4 1 . 3 . | 0 . 2 3 1 . 4 3 | 0 . 3 2 1 . . ."));
  play(mix, pace, {flute, 0.34, 0.2},
       melody("b4/4. d5/8 e5/4 d5 | b4/2 g4/4 r | c5/4. e5/8 g5/4 e5 | d5/2. r/4 |"
              "b4/4. d5/8 e5/4 d5 | f#5/4. e5/8 d5/4 b4 | e5/4 d5/8 c5 a4/4 c5 | b4/2. r/4 |"
              "r/1 | r | r | r/2. b4/8 d5 |"
              "e5/2 g5/4 e5 | d5/4. b4/8 g4/2 | a4/4 c5 e5 g5 | f#5/4. e5/8 d5/2 |"
              "r/1 | r"));
  auto answer = melody(
      "e5/8 g5 r g5 e5/4 c5 | d5/8 g5 r g5 d5/4 b4 | c5/8 e5 r e5 c5/4 a4 | b4/8 e5 r e5 b4/4 r |"
      "r/1 | r | r | r | g5/8 d5 b4 d5 g5/4 r | e5/8 c5 g4 c5 a4 c5 d5 f#5");
  play(mix, pace, {marimba, 0.54, 0.3}, later(answer, 8));
  play(mix, pace, {shaker(), 0.3, 0.45}, rhythm(18, "0 . 0 0 0 . 0 0 | 0 . 0 0 0 . 0 ."));
  mix.room(0.2, 1.2);
}

// Light feet in C major: short notes, much air, and a last bar in which only the run up to the start is
// heard.
void gameMusic(Mix& mix) {
  constexpr double pace = 102;
  // The first two tones are the bass, the others the strings.
  std::string chords =
      "c3 g2 e4 g4 c5 | a2 e3 e4 a4 c5 | d3 a2 f4 a4 d5 | g2 d3 f4 b4 d5 |"
      "c3 g2 e4 g4 c5 | c3 g2 e4 bb4 c5 | f2 c3 f4 a4 c5 , g2 d3 f4 b4 d5 | c3 g2 e4 g4 c5 |"
      "f2 c3 f4 a4 c5 | e2 g2 e4 g4 c5 | d3 a2 f4 a4 d5 | a2 e3 e4 a4 c5 |"
      "f2 c3 f4 a4 c5 | e2 g2 e4 g4 c5 | d3 a2 f#4 c5 d5 | g2 d3 f4 b4 d5";
  play(mix, pace, {bass, 0.26, 0},
       accompany(chords, "0 . . . 1 . . . | 0 . . . 1 . . 1 | 0 . . . 1 . . . | 0 . 1 . 0 . . ."));
  play(mix, pace, {pizzicato, 0.32, -0.35}, accompany(chords, ". . 2+3 . . . 3+4 . | . . 2+3 . . 2 3+4 ."));
  play(mix, pace, {marimba, 0.38, 0.25},
       melody("g4/8 c5 e5 r/4 d5/8 c5 r | a4/8 c5 e5 r/4 d5/8 c5 r |"
              "a4/8 d5 f5 r/4 e5/8 d5 r | b4/8 d5 g5/4 f5/8 d5 b4 r |"
              "c5/8 e5 g5 r/4 e5/8 c5 r | bb4/8 c5 e5 r/4 c5/8 g4 r |"
              "a4/8 c5 f5/4 d5/8 b4 g4/4 | c5/4 e5/8 r c5/4 r |"
              "r/2. f5/8 c6 | r/2. e5/8 c6 | r/2. d5/8 a5 | r/1 |"
              "r/2. f5/8 a5 | r/1 | r | r | r/4 g4/8 r g4 a4 b4 d5"));
  auto strings = melody(
      "a4/4 c5/8 a4 f4/4 r | g4/4 c5/8 g4 e4/4 r | f4/4 a4/8 f4 d4/4 r | e4/4 a4/8 c5 e5/4 r |"
      "a4/4 c5/8 a4 f4/4 r | g4/4 c5/8 e5 g5/4 r | f#5/8 d5 a4 d5 f#5/4 r | g5/8 f5 d5 b4 g4/4 r");
  play(mix, pace, {pizzicato, 0.5, -0.15}, later(strings, 8));
  mix.room(0.15, 0.9);
}

// D minor, where the bass creeps down by half steps; in the middle the sun looks in for a moment.
void questMusic(Mix& mix) {
  constexpr double pace = 84;
  auto chords =
      "d3 a3 d4 f4 a4 | b2 g3 b3 d4 g4 | bb2 f3 a3 d4 f4 | a2 e3 a3 d4 e4 , a2 e3 a3 c#4 e4 |"
      "d3 a3 d4 f4 a4 | b2 g3 b3 d4 g4 | bb2 g3 bb3 d4 g4 | a2 e3 g3 c#4 e4 |"
      "f3 c4 f4 a4 c5 | e3 c4 e4 g4 c5 | eb3 bb3 d4 g4 bb4 | a2 e3 g3 c#4 e4 |"
      "d3 a3 d4 f4 a4 | g2 d3 g3 bb3 d4 , a2 e3 g3 c#4 e4";
  play(mix, pace, {harp, 0.27, -0.3},
       accompany(chords, "0 1 2 3 4 3 2 1 | 0 1 2 3 4 . 3 . | 0 1 2 4 3 . 2 1 | 0 . 2 3 0 1 3 4"));
  play(mix, pace, {clarinet, 0.26, 0.2},
       melody("a4/4. d5/8 f5/4 e5 | d5/2 b4/4 r | a4/4. bb4/8 d5/4 f5 | e5/2. r/4 |"
              "a4/4. d5/8 f5/4 g5 | g5/4 f5/8 d5 b4/2 | bb4/4 d5 g5/4. f5/8 | e5/4 c#5 a4 r |"
              "r/1 | r/2. g4/4 | bb4/2 d5/4 g5 | g5/4 e5 c#5/2 | d5/2. r/4 | r/1"));
  auto sun =
      melody("c5/4 a5/8 g5 f5/4 c5 | g5/4 e5/8 d5 c5/4 r | r/1 | r | r/2 a5/8 f5 d5/4 | bb4/4 d5 e5/2");
  play(mix, pace, {harp, 0.45, 0.35}, later(sun, 8));
  play(mix, pace, {drum(78), 0.4, 0}, rhythm(14, "0 . . . . . 0 . | 0 . . . . . . ."));
  mix.room(0.24, 1.7);
}

}  // namespace

Recipes music() { return {{"menuMusic", menuMusic}, {"gameMusic", gameMusic}, {"questMusic", questMusic}}; }

}  // namespace game
