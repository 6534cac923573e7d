// What the pieces do: taps, swaps, matches, blasts and boosters.
#include <array>
#include <cmath>

#include "pack/tool/sound/Instruments.h"
#include "pack/tool/sound/Recipes.h"

namespace game {
namespace {

Wave boom(double hz, double seconds) {
  // Driven hard, since a phone plays only the overtones of a low drum.
  return drum(hz).gain(1.5).drive(2.5).add(
      noise(seconds, 9).low({{0, 1800}, {seconds, 200}}).shape({{0, 0}, {0.006, 1}, {seconds, 0.003}}), 0, 2);
}

// The first match of a move: each piece has its own noise, all have the same soft tone below.
Recipes gems() {
  Recipes r;
  auto tone = [](Mix& m) { m.add(marimba(hz("c5")), 0, 0.3); };
  r["gem1"] = [=](Mix& m) {
    tone(m);
    m.add(pop(310, 0.14));
    m.add(noise(0.09).band({{0, 1500}, {0.09, 500}}, 1.5).shape({{0, 0}, {0.01, 1}, {0.09, 0.01}}), 0.01,
          0.6);
  };
  r["gem2"] = [=](Mix& m) {
    tone(m);
    m.add(pizzicato(hz("g4")));
    m.add(buzz(0.3, 196).shape({{0, 0}, {0.02, 1}, {0.3, 0.01}}), 0, 0.9);
  };
  r["gem3"] = [=](Mix& m) {
    tone(m);
    m.add(rustle(0.3, 2300, 130).shape({{0, 1}, {0.3, 0.05}}));
  };
  r["gem4"] = [=](Mix& m) {
    tone(m);
    m.add(drop(620, 0.11));
    m.add(drop(930, 0.09), 0.1, 0.6);
  };
  r["gem5"] = [=](Mix& m) {
    tone(m);
    m.add(bell(hz("c6")), 0, 0.7);
    m.add(bell(hz("g6")), 0.04, 0.3);
  };
  r["gem6"] = [=](Mix& m) {
    tone(m);
    for (int beat = 0; beat < 6; ++beat)
      m.add(whoosh(0.06, 900 + 130 * beat), 0.045 * beat, 1 - 0.13 * beat, beat % 2 ? 0.4 : -0.4);
  };
  return r;
}

// Cascades climb a scale that began with the first match; the last step is its octave.
void cascade(Mix& m, int step) {
  constexpr std::array<const char*, 7> scale{"d4", "e4", "f4", "g4", "a4", "b4", "c5"};
  double root = hz(scale[size_t(step - 2)]);
  for (double interval : {1., 1.5, 2.}) m.add(marimba(root * interval), 0.008 * interval, 0.8);
  if (step == 8) m.add(sparkle(0.35, 9), 0.03, 0.5);
}

// Praise: one note more for each size.
void praise(Mix& m, int size) {
  constexpr std::array<const char*, 8> notes{"g4", "c5", "e5", "g5", "a5", "c6", "e6", "g6"};
  double step = 0.11 - 0.008 * size, at = 0;
  for (int i = 0; i < 3 + size; ++i, at += step) {
    m.add(marimba(hz(notes[size_t(i)])), at, 0.9);
    m.add(bell(hz(notes[size_t(i)]) * 2), at, 0.1 + 0.04 * size);
  }
  for (const char* note : {"c5", "e5", "g5"}) m.add(bell(hz(note)), at, 0.12 * (1 + size));
  if (size > 2) m.add(sparkle(0.4, 4 * size), at, 0.3);
  if (size == 5)
    for (int i = 0; i < 5; ++i)
      m.add(chirp(0.07, {{0, 2200}, {0.03, 3000}, {0.07, 2500}}), at + 0.03 + 0.075 * i, 0.4,
            i % 2 ? 0.7 : -0.7);
  m.room(0.15, 0.5);
}

}  // namespace

Recipes boardSounds() {
  Recipes r = gems();
  for (int step = 2; step <= 8; ++step)
    r["match" + std::to_string(step)] = [step](Mix& m) { cascade(m, step); };
  for (int size = 0; size <= 5; ++size)
    r["emessage" + std::to_string(size)] = [size](Mix& m) { praise(m, size); };

  r["selectGem"] = [](Mix& m) { m.add(knock(620, 0.06).low(1800)); };
  r["swap"] = [](Mix& m) { m.add(whoosh(0.17, {{0, 600}, {0.17, 1500}})); };
  r["invalidSwap"] = [](Mix& m) {
    m.add(knock(460, 0.09).low(1200));
    m.add(knock(410, 0.1).low(1200), 0.1);
  };
  r["switch"] = [](Mix& m) {
    m.add(whoosh(0.2, {{0, 600}, {0.2, 1700}}));
    m.add(row(glass, 0.06, {"e6", "a6"}), 0.09, 0.35);
  };
  r["transform"] = [](Mix& m) {
    m.add(pop(420, 0.1));
    m.add(sparkle(0.3, 7), 0.06, 0.6);
  };

  r["stripeBlow"] = [](Mix& m) {
    Curve along{{0, -0.8}, {0.2, 0}, {0.4, 0.8}};
    m.add(saw(0.4, {{0, 330}, {0.3, 1760}}).low(2600).shape({{0, 0}, {0.02, 1}, {0.4, 0.01}}), 0, 0.35,
          along);
    m.add(whoosh(0.45, {{0, 700}, {0.4, 3600}}), 0, 1, along);
    m.add(bell(hz("a6")), 0.28, 0.3, 0.6);
  };
  r["wrappedBlow"] = [](Mix& m) {
    m.add(boom(95, 0.35));
    m.add(rustle(0.55, 1900, 90).shape({{0, 1}, {0.55, 0.05}}), 0.08, 0.7);
  };
  r["doubleWrappedBlow"] = [](Mix& m) {
    m.add(boom(78, 0.6));
    m.add(boom(100, 0.3), 0.09, 0.5);
    m.add(rustle(0.75, 1600, 110).shape({{0, 1}, {0.75, 0.05}}), 0.1, 0.8);
  };
  r["yellowBlow"] = [](Mix& m) {
    m.add(pop(300, 0.12), 0, 0.8);
    for (int bee = 0; bee < 4; ++bee) {
      double side = (bee - 1.5) / 1.5, pitch = 185 + 18 * bee;
      m.add(buzz(0.75, {{0, pitch}, {0.25, pitch * 1.3}, {0.75, pitch * 1.15}})
                .shape({{0, 0}, {0.06, 1}, {0.75, 0.02}}),
            0.015 * bee, 0.6, {{0, 0.}, {0.5, 0.9 * side}});
    }
  };
  r["colorBlow"] = [](Mix& m) {
    m.add(row(glass, 0.035, {"c5", "e5", "g5", "a5", "c6", "e6", "g6", "a6", "c7"}), 0, 0.4);
    m.add(whoosh(0.5, {{0, 500}, {0.5, 3000}}), 0, 0.5);
  };
  r["colorBombBlow"] = [](Mix& m) {
    m.add(row(harp, 0.035, {"c4", "e4", "g4", "a4", "c5", "d5", "e5", "g5", "a5", "c6", "d6", "e6"}), 0, 0.6);
    m.add(pop(260, 0.2), 0.43, 1.2);
    m.add(sparkle(0.4, 10), 0.45, 0.35);
  };

  r["boosterLanding"] = [](Mix& m) {
    m.add(whoosh(1.9, {{0, 1700}, {1.9, 400}}));
    m.add(drum(230).low(900), 1.9, 0.45);
    m.add(rustle(0.2, 1500, 60), 1.94, 0.3);
  };
  r["hammer"] = [](Mix& m) {
    m.add(knock(390, 0.22));
    m.add(drum(125), 0, 0.5);
    m.add(scatter(0.25, 6, 1, [](int i) { return knock(700 + 110 * i, 0.04); }), 0.05, 0.2);
  };
  r["wand"] = [](Mix& m) {
    m.add(sparkle(0.75, 26), 0, 0.6, {{0, -0.6}, {0.7, 0.6}});
    m.add(sine(0.7, {{0, 700}, {0.6, 1500}}).shape({{0, 0}, {0.2, 1}, {0.7, 0.01}}), 0, 0.12);
    m.add(bell(hz("c6")), 0.42, 0.4);
  };
  r["dragon"] = [](Mix& m) {
    auto place = [](double second) { return 0.9 - 0.6 * second; };
    for (double t = 0; t < 2.7; t += 0.36) {
      double near = 1 - 0.45 * std::abs(t - 1.4);
      m.add(whoosh(0.32, {{0, 240}, {0.15, 620}, {0.32, 300}}), t + 0.5, 1.2 * near, place(t));
    }
    m.add(voice({{0, 82}, {0.4, 112}, {1, 88}}, 1, oh, ah, 0.6, 27).shape({{0, 0}, {0.2, 1}, {1, 0}}), 1.35,
          0.8, {{0, 0.35}, {1, -0.25}});
    m.add(whoosh(1.6, {{0, 900}, {1.6, 500}}), 1.2, 0.3, {{0, 0.5}, {1.6, -0.6}});
  };
  r["detonate"] = [](Mix& m) {
    m.add(knock(900, 0.04), 0.6, 0.5);
    m.add(boom(85, 0.5), 0.7);
    m.add(rustle(0.5, 1300, 70).shape({{0, 1}, {0.5, 0.03}}), 0.81, 0.4);
  };
  return r;
}

}  // namespace game
