// What lies on the board and breaks, grows or opens.
#include "pack/tool/sound/Instruments.h"
#include "pack/tool/sound/Recipes.h"

namespace game {
namespace {

Wave plop(double hz, double seconds) {
  return pop(hz, seconds)
      .add(noise(seconds)
               .band({{0, hz * 5}, {seconds, hz * 1.6}}, 1.4)
               .shape({{0, 0}, {0.015, 1}, {seconds, 0.01}}),
           0, 0.7);
}

Wave shards(double seconds, int count, double hz, unsigned seed = 1) {  // of ice or glass
  return scatter(
      seconds, count, 1.8,
      [=](int i) {
        return ring(hz * (0.7 + 0.9 * chance(seed, unsigned(i))),
                    {{1, 1, 0.11}, {1.71, 0.5, 0.07}, {2.6, 0.25, 0.04}});
      },
      seed);
}

Wave splinters(double seconds, int count, double hz, unsigned seed = 1) {  // of wood, earth or stone
  return scatter(
      seconds, count, 1.6, [=](int i) { return knock(hz * (0.6 + chance(seed, unsigned(i))), 0.05); }, seed);
}

Wave crunch(double seconds, double hz) {
  return noise(seconds, 6)
      .band({{0, hz * 1.5}, {seconds, hz * 0.5}}, 1)
      .shape({{0, 0}, {0.002, 1}, {seconds, 0.004}});
}

}  // namespace

Recipes obstacleSounds() {
  Recipes r;
  // Wet
  r["jelly"] = [](Mix& m) { m.add(plop(270, 0.16)); };
  r["doubleJelly"] = [](Mix& m) {
    m.add(plop(190, 0.2));
    m.add(plop(250, 0.12), 0.09, 0.5);
  };
  r["slimeBreak"] = [](Mix& m) {
    m.add(plop(210, 0.18));
    for (int i = 0; i < 7; ++i)
      m.add(drop(260 + 70 * (i * 3 % 7), 0.07), 0.06 + 0.045 * i, 0.6, chance(2, unsigned(i)) - 0.5);
  };
  r["cannon_set"] = [](Mix& m) {
    m.add(crunch(0.07, 1500));
    m.add(plop(230, 0.16), 0.01, 0.8);
  };
  r["waterBucketBreak"] = [](Mix& m) {
    m.add(knock(300, 0.12));
    m.add(splinters(0.25, 6, 480), 0.02, 0.5);
    m.add(noise(0.5).band({{0, 1300}, {0.5, 700}}, 0.9).shape({{0, 0}, {0.08, 1}, {0.5, 0.01}}), 0.06, 0.6);
    for (int i = 0; i < 9; ++i)
      m.add(drop(420 + 90 * (i * 4 % 9), 0.06), 0.1 + 0.05 * i, 0.4, chance(3, unsigned(i)) - 0.5);
  };

  // Ice, glass, stone
  r["ice"] = [](Mix& m) {
    m.add(crunch(0.05, 2600), 0, 0.8);
    m.add(shards(0.42, 18, 1500));
  };
  r["magicBall"] = [](Mix& m) {
    m.add(crunch(0.04, 3000), 0, 0.6);
    m.add(shards(0.45, 20, 2000, 3), 0, 0.8);
    for (const char* note : {"e5", "a5", "c6"}) m.add(bell(hz(note)), 0.08, 0.35);
  };
  r["stone"] = [](Mix& m) {
    m.add(crunch(0.12, 900));
    m.add(knock(260, 0.1), 0, 0.8);
    m.add(splinters(0.35, 14, 520), 0.03, 0.6);
  };

  // Wood
  r["switcharoo"] = [](Mix& m) {
    m.add(creak(0.7, {{0, 24}, {0.4, 46}, {0.7, 30}}, 420).shape({{0, 0}, {0.1, 1}, {0.7, 0.4}}), 0, 0.8);
    for (int i = 0; i < 5; ++i) m.add(knock(560, 0.04), 0.1 + 0.13 * i, 0.4);
    m.add(knock(330, 0.16), 0.76);
  };
  r["apple_crate_open"] = [](Mix& m) {
    m.add(creak(0.18, {{0, 90}, {0.18, 210}}, 1100), 0, 0.6);
    m.add(knock(420, 0.1), 0.18);
    m.add(spring(0.24, 280, 460), 0.19, 0.35);
  };
  r["crate"] = [](Mix& m) {
    m.add(knock(240, 0.14));
    m.add(splinters(0.42, 15, 430), 0.02, 0.7);
  };
  r["treeHit"] = [](Mix& m) {
    m.add(knock(380, 0.28));
    m.add(ring(210, {{1, 1, 0.3}}), 0, 0.6);
  };
  r["treeSpit"] = [](Mix& m) {
    m.add(voice({{0, 150}, {0.2, 330}, {0.45, 210}}, 0.45, oo, oh).shape({{0, 0}, {0.08, 1}, {0.45, 0}}));
    m.add(whoosh(0.35, {{0, 400}, {0.35, 1300}}), 0.2, 0.6);
  };
  r["worm_hide"] = [](Mix& m) {
    m.add(creak(0.3, {{0, 75}, {0.3, 38}}, 780).shape({{0, 0.3}, {0.1, 1}, {0.3, 0.05}}));
  };
  r["net_turn"] = [](Mix& m) {
    m.add(creak(0.2, 55, 520).shape({{0, 0}, {0.1, 1}, {0.2, 0.2}}), 0, 0.5);
    m.add(knock(640, 0.08), 0.2);
  };
  r["movesBombTick"] = [](Mix& m) {
    m.add(knock(980, 0.06));
    m.add(knock(490, 0.05), 0, 0.4);
  };

  // Rope, thread, cloth
  r["lock"] = [](Mix& m) { m.add(snap(480)); };
  r["doubleLock"] = [](Mix& m) {
    m.add(rip(0.16, 800), 0, 0.6);
    m.add(snap(420), 0.15);
  };
  r["sack"] = [](Mix& m) { m.add(rip(0.34, 1300)); };
  r["net_break"] = [](Mix& m) {
    for (int i = 0; i < 4; ++i) m.add(snap(300 + 45 * i), 0.06 * i, 0.6);
    m.add(rip(0.3, 1700), 0.02, 0.7);
  };
  r["canter_make"] = [](Mix& m) {
    for (int i = 0; i < 6; ++i) m.add(whoosh(0.1, 1100 + 120 * i), 0.07 * i, 0.8, i % 2 ? 0.5 : -0.5);
    m.add(sine(0.4, {{0, 300}, {0.4, 480}}).shape({{0, 0}, {0.2, 1}, {0.4, 0.05}}), 0, 0.15);
  };
  r["canter_crack"] = [](Mix& m) { m.add(rustle(0.24, 1900, 190).shape({{0, 1}, {0.24, 0.1}})); };
  r["web"] = [](Mix& m) {
    m.add(snap(520), 0, 0.6);
    m.add(harp(hz("a4")), 0.02, 0.7);
  };
  r["webCreated"] = [](Mix& m) {
    m.add(whoosh(0.36, {{0, 900}, {0.36, 1900}}), 0, 0.6);
    m.add(harp(hz("e5")), 0.05, 0.25);
  };
  r["net_shoot"] = [](Mix& m) {
    m.add(pop(480, 0.09));
    m.add(whoosh(0.38, {{0, 600}, {0.38, 1900}}), 0.06, 0.9);
  };
  r["voodooBags"] = [](Mix& m) {
    m.add(rustle(0.3, 1000, 80));
    m.add(creak(0.12, {{0, 60}, {0.12, 130}}, 700), 0.3, 0.6);
  };
  r["movesBombRemoved"] = [](Mix& m) {
    m.add(noise(0.38).band({{0, 3600}, {0.38, 1500}}, 0.8).shape({{0, 0}, {0.02, 1}, {0.38, 0.005}}));
  };

  // Baskets, coins, mushrooms
  r["basketCollect"] = [](Mix& m) {
    m.add(pop(360, 0.08), 0, 0.7);
    m.add(knock(270, 0.08), 0.07);
    m.add(creak(0.08, 80, 800), 0.08, 0.25);
  };
  r["house_build"] = [](Mix& m) {
    for (const char* note : {"c5", "g5", "e6"}) m.add(bell(hz(note)), 0.1, 0.6);
    m.add(scatter(0.15, 5, 1, [](int i) { return coin(1500 + 160 * i); }), 0, 0.4);
    m.room(0.2, 0.4);
  };
  r["jelly_split"] = [](Mix& m) {
    m.add(pop(340, 0.1));
    m.add(drum(140), 0.14, 0.35);
  };
  r["jelly_mult"] = [](Mix& m) {
    m.add(pop(220, 0.12), 0, 0.7);
    m.add(noise(0.5).band({{0, 1400}, {0.5, 600}}, 0.8).shape({{0, 0}, {0.05, 1}, {0.5, 0.005}}), 0.02, 0.6);
  };
  r["collectToadstoolsGrow"] = [](Mix& m) {
    Wave skin = sine(0.75, {{0, 260}, {0.1, 300}, {0.7, 840}, {0.75, 800}});
    m.add(skin.add(creak(0.75, {{0, 60}, {0.75, 160}}, 900), 0, 0.25)
              .shape({{0, 0}, {0.15, 0.7}, {0.65, 1}, {0.75, 0}}));
  };
  return r;
}

}  // namespace game
