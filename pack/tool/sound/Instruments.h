#pragma once

#include <functional>
#include <vector>

#include "pack/tool/sound/Wave.h"

namespace game {

double hz(const char* note);  // "a4" is 440, "f#3", "bb5"

// One tone of a struck or plucked body: its pitch against the body's, its level, and how long it can be
// heard.
struct Partial {
  double ratio, level, seconds;
};
Wave ring(double hz, const std::vector<Partial>& partials, double attack = 0.001);

// Struck and plucked
Wave marimba(double hz);
Wave bell(double hz);   // small, round, clear
Wave glass(double hz);  // thin and high, rings on
Wave coin(double hz);
Wave harp(double hz);
Wave pizzicato(double hz);
Wave bass(double hz);
Wave knock(double hz, double seconds = 0.09);  // on wood
Wave drum(double hz);                          // low, soft skin
Wave shaker();
Wave row(Wave (*struck)(double), double step,
         std::initializer_list<const char*> notes);  // one after the other

// Blown
Wave flute(double hz, double seconds);
Wave clarinet(double hz, double seconds);

// Noises
Wave whoosh(double seconds, const Curve& hz);  // swells and goes
Wave drop(double hz, double seconds = 0.12);   // of water: its pitch rises
Wave pop(double hz, double seconds = 0.12);    // a cork, a bubble: its pitch falls
Wave rustle(double seconds, double hz, double grainsASecond, unsigned seed = 1);  // leaves, straw, cloth
// Many small sounds, thrown at random over the time, and ever fewer of them when `thinning` is above 1.
Wave scatter(double seconds, int count, double thinning, const std::function<Wave(int)>& grain,
             unsigned seed = 1);

Wave sparkle(double seconds, int count, unsigned seed = 1);        // tiny bells
Wave creak(double seconds, const Curve& jerksASecond, double hz);  // wood on wood
Wave rip(double seconds, double hz);                               // cloth, a net
Wave snap(double hz);                                              // a rope or thread under tension
Wave spring(double seconds, double from, double to);

// Creatures. A vowel is the two resonances of the mouth.
struct Vowel {
  double first, second;
};
constexpr Vowel ah{800, 1250}, eh{550, 1900}, ee{320, 2500}, oh{480, 850}, oo{330, 700};
Wave voice(const Curve& hz, double seconds, Vowel from, Vowel to, double rough = 0, double roughHz = 40);
Wave buzz(double seconds, const Curve& hz);   // wings
Wave chirp(double seconds, const Curve& hz);  // beak

}  // namespace game
