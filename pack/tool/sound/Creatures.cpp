// The voices of the wood: booster animals, bees, moles, the raccoon and their like.
#include <array>
#include <cmath>

#include "pack/tool/sound/Instruments.h"
#include "pack/tool/sound/Recipes.h"

namespace game {
namespace {

Wave chatter(int calls, double hz) {  // squirrel
  Wave out;
  for (int i = 0; i < calls; ++i) {
    double pitch = hz * (1 + 0.12 * chance(8, unsigned(i)));
    out.add(voice({{0, pitch}, {0.05, pitch * 0.7}}, 0.05, eh, ee).shape({{0, 0}, {0.006, 1}, {0.05, 0}}),
            0.085 * i, i % 3 == 2 ? 0.7 : 1);
  }
  return out;
}

Wave croak(double hz, double seconds) {
  return voice({{0, hz}, {seconds * 0.7, hz * 1.35}, {seconds, hz * 1.2}}, seconds, oh, ah, 0.9, 34)
      .shape({{0, 0}, {0.03, 1}, {seconds * 0.8, 0.9}, {seconds, 0}});
}

Wave tweet(int notes, double hz) {
  Wave out;
  for (int i = 0; i < notes; ++i) {
    double pitch = hz * (i % 2 ? 1.19 : 1);
    out.add(chirp(0.09, {{0, pitch * 0.85}, {0.04, pitch * 1.15}, {0.09, pitch}}), 0.12 * i, i ? 0.8 : 1);
  }
  return out;
}

Wave sniff(int times, double hz) {  // rabbit
  Wave out;
  for (int i = 0; i < times; ++i)
    out.add(whoosh(0.07, {{0, hz}, {0.07, hz * 1.5}}), 0.11 * i, i % 2 ? 0.7 : 1);
  return out;
}

Wave hum(double seconds, double hz) {
  return buzz(seconds, {{0, hz}, {seconds * 0.4, hz * 1.12}, {seconds, hz}})
      .shape({{0, 0}, {0.08, 1}, {seconds * 0.7, 0.9}, {seconds, 0}});
}

// The five booster animals, calm at 0 and excited at 1.
Wave animal(int which, double excited) {
  switch (which) {
    case 1: return chatter(excited ? 7 : 4, excited ? 640 : 520);
    case 2: return hum(excited ? 0.7 : 0.5, excited ? 250 : 190);
    case 3: return excited ? croak(150, 0.2).add(croak(175, 0.24), 0.24) : croak(120, 0.3);
    case 4: return tweet(excited ? 5 : 3, excited ? 2500 : 2200);
    default: return sniff(excited ? 6 : 3, excited ? 1900 : 1500);
  }
}

Recipes boosterAnimals() {
  Recipes r;
  for (int which = 1; which <= 5; ++which) {
    std::string name = "a" + std::to_string(which);
    r[name + "_idle"] = [which](Mix& m) { m.add(animal(which, 0)); };
    r[name + "_charge"] = [which](Mix& m) {
      m.add(animal(which, 1));
      m.add(sine(0.75, {{0, 392}, {0.7, 784}}).shape({{0, 0}, {0.1, 0.4}, {0.6, 1}, {0.75, 0}}), 0, 0.13);
    };
    r[name + "_throw"] = [which](Mix& m) {
      m.add(animal(which, 1).shape({{0, 1}, {0.2, 1}, {0.3, 0.05}}));
      m.add(whoosh(0.3, {{0, 500}, {0.3, 1700}}), 0.14, 0.5);
    };
  }
  return r;
}

// The raccoon grumbles and squeaks, but never says a word.
Wave raccoon(const Curve& hz, double seconds, Vowel from, Vowel to, double rough = 0) {
  return voice(hz, seconds, from, to, rough, 31)
      .shape({{0, 0}, {0.02, 1}, {seconds * 0.7, 0.9}, {seconds, 0}});
}

Recipes boss() {
  Recipes r;
  r["bossHit"] = [](Mix& m) {
    m.add(knock(200, 0.08), 0, 0.6);
    m.add(raccoon({{0, 420}, {0.06, 640}, {0.3, 380}}, 0.3, ah, oh), 0.03);
  };
  r["bossAngry"] = [](Mix& m) {
    m.add(raccoon({{0, 130}, {0.15, 165}, {0.35, 120}}, 0.35, oh, eh, 0.6));
    m.add(raccoon({{0, 150}, {0.12, 185}, {0.36, 115}}, 0.36, eh, oo, 0.6), 0.37);
  };
  r["bossDeath"] = [](Mix& m) {
    m.add(raccoon({{0, 600}, {0.1, 660}, {0.95, 190}}, 0.95, ah, oo), 0, 0.7);
    m.add(sine(0.95, {{0, 1300}, {0.95, 330}}).shape({{0, 0}, {0.1, 1}, {0.9, 0.5}, {0.95, 0}}), 0.02, 0.2);
    m.add(pop(170, 0.2), 1.02, 1.3);
    m.add(rustle(0.25, 1300, 80), 1.06, 0.4);
  };
  r["bossThrow"] = [](Mix& m) {
    m.add(raccoon({{0, 190}, {0.1, 290}, {0.18, 240}}, 0.18, oh, ah, 0.3), 0, 0.8);
    m.add(whoosh(0.3, {{0, 350}, {0.3, 1300}}), 0.13, 0.9);
  };
  r["bossToss"] = [](Mix& m) {
    for (int turn = 0; turn < 5; ++turn)
      m.add(whoosh(0.14, {{0, 500 + 90. * turn}, {0.14, 800 + 90. * turn}}), 0.1 * turn, 1 - 0.12 * turn,
            -0.6 + 0.3 * turn);
  };
  return r;
}

Recipes moles() {  // and worms and snails
  Recipes r;
  r["wormHit"] = [](Mix& m) {
    m.add(knock(560, 0.14));
    m.add(knock(840, 0.06), 0, 0.4);
  };
  r["wormDie"] = [](Mix& m) {
    m.add(voice({{0, 145}, {0.12, 165}, {0.3, 105}}, 0.3, oh, oo, 0.5, 29)
              .shape({{0, 0}, {0.03, 1}, {0.3, 0}}));
    m.add(rustle(0.25, 900, 80), 0.22, 0.5);
  };
  r["wormPopout"] = [](Mix& m) {
    m.add(rustle(0.24, 800, 160));
    m.add(pop(330, 0.11), 0.2);
  };
  r["mole_eats"] = [](Mix& m) {
    for (int bite = 0; bite < 5; ++bite) {
      m.add(rustle(0.07, bite % 2 ? 1300 : 1600, 260, unsigned(bite + 1)), 0.15 * bite, 0.9);
      m.add(voice(150 + 14 * (bite % 2), 0.09, oo, eh, 0.2).shape({{0, 0}, {0.03, 1}, {0.09, 0}}),
            0.15 * bite + 0.03, 0.5);
    }
  };
  r["mole_stun"] = [](Mix& m) {
    std::vector<Curve::Point> circles;
    for (double t = 0; t < 0.55; t += 0.01)
      circles.push_back({t, 1050 - 500 * t + 130 * std::sin(2 * pi * 7 * t)});
    m.add(sine(0.55, Curve(std::move(circles))).shape({{0, 0}, {0.05, 1}, {0.4, 0.7}, {0.55, 0}}));
  };
  r["mole_hide"] = [](Mix& m) {
    m.add(whoosh(0.2, {{0, 1000}, {0.2, 300}}), 0, 0.8);
    m.add(rustle(0.25, 700, 140).shape({{0, 1}, {0.25, 0.1}}), 0.08, 0.8);
  };
  r["snailSpit"] = [](Mix& m) {
    m.add(pop(250, 0.13));
    m.add(drop(420, 0.09), 0.07, 0.5);
  };
  r["snailDie"] = [](Mix& m) { m.add(rustle(0.45, 2000, 140).shape({{0, 1}, {0.45, 0.1}})); };
  r["cage_showbird"] = [](Mix& m) {
    m.add(creak(0.14, {{0, 50}, {0.14, 110}}, 760), 0, 0.5);
    m.add(knock(520, 0.07), 0.14, 0.6);
    m.add(tweet(4, 2300), 0.24, 0.8);
    m.room(0.15, 0.4);
  };
  return r;
}

Recipes insects() {  // and the straw doll that sends them
  Recipes r;
  r["minionKilled"] = [](Mix& m) {
    m.add(buzz(0.2, {{0, 230}, {0.2, 150}}).shape({{0, 1}, {0.17, 0.8}, {0.2, 0}}));
    m.add(pop(280, 0.13), 0.2);
  };
  r["bee_fly"] = [](Mix& m) {
    m.add(buzz(0.8, {{0, 205}, {0.35, 225}, {0.8, 180}}).shape({{0, 0}, {0.3, 1}, {0.8, 0}}), 0, 1,
          {{0, -0.7}, {0.8, 0.7}});
  };
  r["bee_hit_gem"] = [](Mix& m) {
    m.add(buzz(0.08, 260), 0, 0.5);
    m.add(pop(620, 0.08), 0.06);
  };
  r["bee_die"] = [](Mix& m) {
    m.add(buzz(0.48, {{0, 215}, {0.48, 95}}).shape({{0, 0}, {0.02, 1}, {0.48, 0.01}}));
  };
  r["bee_nest_disturb"] = [](Mix& m) {
    for (int bee = 0; bee < 4; ++bee) {
      double pitch = 165 + 23 * bee;
      m.add(buzz(0.68, {{0, pitch}, {0.68, pitch * 1.25}}).shape({{0, 0.1}, {0.5, 1}, {0.68, 0}}), 0.01 * bee,
            0.6, (bee - 1.5) / 2);
    }
  };
  r["voodooHit"] = [](Mix& m) {
    m.add(drum(130).low(500), 0, 0.5);
    m.add(rustle(0.15, 1700, 150), 0, 0.7);
  };
  r["voodooDie"] = [](Mix& m) {
    m.add(rustle(0.32, 1600, 170).shape({{0, 1}, {0.32, 0.2}}));
    double at = 0.22;
    for (double gap : {0.1, 0.07, 0.05, 0.035, 0.025, 0.02})
      m.add(knock(900, 0.05), at += gap, 0.7 * gap / 0.1);
  };
  return r;
}

}  // namespace

Recipes creatureSounds() {
  Recipes all;
  for (Recipes part : {boosterAnimals(), boss(), moles(), insects()}) all.merge(part);
  return all;
}

}  // namespace game
