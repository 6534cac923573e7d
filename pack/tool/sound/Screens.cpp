// Panels, buttons, coins, rewards and the end of a level.
#include "pack/tool/sound/Instruments.h"
#include "pack/tool/sound/Recipes.h"
#include "pack/tool/sound/Score.h"

namespace game {
namespace {

Wave hoot(double seconds) {
  Wave tone = sine(seconds, {{0, 330}, {0.04, 372}, {seconds, 350}});
  return tone.add(tone.times(tone).high(200), 0, 0.25)
      .shape({{0, 0}, {0.04, 1}, {seconds * 0.7, 0.8}, {seconds, 0}});
}

Wave ice(unsigned seed) {
  return ring(1500 + 900 * chance(7, seed), {{1, 1, 0.09}, {1.83, 0.6, 0.06}, {2.7, 0.3, 0.04}});
}

Wave clap(unsigned seed) {  // soft paws: two hands never meet at once
  return noise(0.07, seed)
      .band(1100, 1.2)
      .shape({{0, 0}, {0.002, 1}, {0.009, 0.3}, {0.012, 0.9}, {0.07, 0.005}});
}

Wave trumpet(double seconds, const Curve& hz) {
  return saw(seconds, hz)
      .low({{0, 500}, {0.06, 1900}, {seconds, 1100}})
      .shape({{0, 0}, {0.05, 1}, {seconds * 0.8, 0.9}, {seconds, 0}});
}

}  // namespace

Recipes screenSounds() {
  Recipes r;
  r["openPanel"] = [](Mix& m) {
    m.add(whoosh(0.28, {{0, 300}, {0.28, 900}}), 0, 0.8);
    m.add(knock(330, 0.16), 0.19, 0.7);
  };
  r["closePanel"] = [](Mix& m) {
    m.add(knock(330, 0.12), 0, 0.5);
    m.add(whoosh(0.26, {{0, 900}, {0.26, 300}}), 0.03, 0.8);
  };
  r["buttonSound"] = [](Mix& m) { m.add(knock(820, 0.07)); };
  r["selection"] = [](Mix& m) { m.add(knock(1150, 0.06)); };
  r["boosterSelect"] = [](Mix& m) { m.add(row(glass, 0.09, {"g5", "c6"})); };
  r["tutorialPanel"] = [](Mix& m) {
    m.add(hoot(0.15));
    m.add(hoot(0.24), 0.21);
  };
  r["taskFrogJump"] = [](Mix& m) {
    m.add(voice({{0, 105}, {0.18, 150}}, 0.2, ah, oh, 0.85, 36));
    m.add(spring(0.4, 240, 620), 0.17, 0.5);
  };
  r["taskComplete"] = [](Mix& m) { m.add(row(bell, 0.085, {"c6", "e6", "g6"})); };
  r["taskFailed"] = [](Mix& m) { m.add(row(marimba, 0.16, {"e5", "c5"})); };
  r["starAchieve"] = [](Mix& m) {
    m.add(row(bell, 0.03, {"c6", "g6", "c7"}), 0, 0.7);
    m.add(sparkle(0.6, 12), 0.1, 0.3);
    m.room(0.2, 0.5);
  };
  r["collect"] = [](Mix& m) {
    m.add(pizzicato(hz("g4")));
    m.add(knock(240, 0.06), 0.07, 0.3);
  };
  r["coinsCount"] = [](Mix& m) { m.add(coin(2350)); };
  r["coinsStop"] = [](Mix& m) {
    m.add(scatter(0.2, 6, 2, [](int i) { return coin(1700 + 170 * i); }), 0, 0.6);
    m.add(knock(260, 0.08), 0, 0.6);
  };
  r["freeCoin"] = [](Mix& m) {
    m.add(coin(1970));
    m.add(coin(2640), 0.08, 0.8);
    m.add(whoosh(0.6, {{0, 500}, {0.6, 2600}}), 0.15, 0.5);
    m.add(sparkle(0.4, 7), 0.35, 0.35);
  };
  r["moves_fly"] = [](Mix& m) { m.add(row(marimba, 0.06, {"c5", "d5", "e5", "g5", "a5", "c6", "d6"})); };
  r["repairHouse"] = [](Mix& m) {
    for (int stroke = 0; stroke < 3; ++stroke) m.add(knock(360 + 25 * stroke, 0.14), 0.25 * stroke);
    for (int pull = 0; pull < 3; ++pull) {
      Wave teeth = noise(0.24, unsigned(pull)).times(saw(0.24, pull % 2 ? 62 : 50));
      m.add(teeth.band(pull % 2 ? 1500 : 1150, 1.5).shape({{0, 0}, {0.1, 1}, {0.24, 0}}), 0.78 + 0.25 * pull,
            1.1);
    }
    m.add(knock(480, 0.16), 1.62);
    m.add(row(bell, 0.1, {"g5", "c6"}), 1.62, 0.45);
  };
  r["questComplete"] = [](Mix& m) {
    play(m, 130, {flute, 0.6, -0.3}, melody("e5/8. e5/16 g5/4 f5/8 g5/4."));
    play(m, 130, {flute, 0.8, 0.3}, melody("g5/8. g5/16 c6/4 a5/8 c6/4."));
    for (int i = 0; i < 4; ++i)
      m.add(chirp(0.09, {{0, 2300}, {0.04, 3100}, {0.09, 2600}}), 1.15 + 0.13 * i, 0.3, i % 2 ? 0.7 : -0.7);
    m.room(0.2, 0.8);
  };
  r["slotStart"] = [](Mix& m) {
    m.add(knock(210, 0.12));
    for (int i = 0; i < 7; ++i) m.add(knock(900 + 40 * i, 0.035), 0.1 + 0.033 * i, 0.6);
  };
  r["slotSpin"] = [](Mix& m) {
    for (int i = 0; i < 10; ++i) m.add(knock(i % 2 ? 620 : 700, 0.05), 0.05 * i, i % 5 ? 0.8 : 1);
  };
  r["slotStop"] = [](Mix& m) {
    m.add(knock(520, 0.1));
    m.add(knock(300, 0.14), 0.025);
  };
  r["levelComplete"] = [](Mix& m) {
    auto tune = melody("c5/8 e5 g5 e5 a5 g5 b5/4 | c6/2. r/4");
    play(m, 150, {marimba, 0.9, -0.2}, tune);
    play(m, 150, {flute, 0.45, 0.2}, tune);
    play(m, 150, {harp, 0.6, 0}, accompany("c4 g4 , f4 g4 | c4 g4 e5", "0 1 0 1 | 0+1+2 . . ."));
    for (unsigned i = 0; i < 9; ++i)
      m.add(clap(i), 1.6 + 0.09 * i + 0.02 * chance(3, i), 0.3 + 0.6 * chance(2, i),
            chance(4, i) * 1.6 - 0.8);
    m.room(0.2, 0.8);
  };
  r["levelFailed"] = [](Mix& m) {
    play(m, 108, {flute, 0.7, 0.1}, melody("a5/8 g5 e5 d5 c5 e5/4."));
    play(m, 108, {harp, 0.6, -0.2}, accompany("a3 e4 , f3 c4 , c4 g4 , c5", "0 1 0 1 0 1 0 ."));
    m.room(0.25, 1);
  };
  r["grandFinale"] = [](Mix& m) {
    m.add(row(marimba, 0.08, {"c4", "e4", "g4", "c5", "e5", "g5", "c6"}), 0, 0.8);
    for (const char* note : {"c5", "e5", "g5", "c6"}) m.add(trumpet(0.9, hz(note)), 0.56, 0.16);
    m.add(drum(90), 0.56, 0.8);
    m.add(scatter(1.3, 34, 1.2, [](int i) { return pop(700 + 60 * (i % 9), 0.05); }), 0.6, 0.35);
    m.add(sparkle(1.2, 16), 0.65, 0.35);
    m.room(0.2, 0.8);
  };
  r["eglBarFill"] = [](Mix& m) {
    m.add(noise(1.2).band({{0, 320}, {1.15, 1300}}, 7).shape({{0, 0}, {0.1, 1}, {1, 1}, {1.2, 0}}), 0.9, 1.2);
    for (int i = 0; i < 13; ++i)
      m.add(drop(330 + 60 * i, 0.08), 0.93 + 0.085 * i, 0.5, chance(6, unsigned(i)) - 0.5);
  };
  r["eglEggHatch"] = [](Mix& m) {
    m.add(scatter(0.4, 16, 1.4, [](int i) { return ice(unsigned(i)); }));
    for (int i = 0; i < 5; ++i) m.add(drop(700 + 130 * (i * 2 % 5), 0.1), 0.42 + 0.1 * i, 0.5);
  };
  r["eglBirdFly"] = [](Mix& m) {
    m.add(scatter(0.35, 14, 1, [](int i) { return ice(unsigned(i)); }), 0, 0.7);
    m.add(trumpet(0.16, {{0, 330}, {0.05, 392}}), 0.38, 0.5);
    m.add(trumpet(0.5, {{0, 392}, {0.08, 523}, {0.4, 530}, {0.5, 480}}), 0.58, 0.5);
    m.room(0.15, 0.5);
  };
  r["eglEggsShake"] = [](Mix& m) {
    for (int i = 0; i < 11; ++i) m.add(ice(unsigned(i)), 0.065 * i, i % 2 ? 0.6 : 1, i % 2 ? 0.4 : -0.4);
  };
  r["eglReachBox"] = [](Mix& m) {
    m.add(drum(105));
    m.add(knock(340, 0.2), 0, 1.2);
    m.add(knock(240, 0.1), 0.13, 0.3);
  };
  r["eglOpenBox"] = [](Mix& m) {
    m.add(knock(420, 0.08));
    m.add(spring(0.45, 300, 700), 0.02, 0.5);
    m.add(sparkle(0.8, 18), 0.15, 0.5);
    m.add(row(bell, 0.07, {"g5", "c6", "e6", "g6"}), 0.2, 0.4);
  };
  return r;
}

}  // namespace game
