#include "pack/tool/sound/Instruments.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game {
namespace {

// Overtones of a string that is plucked at `place` of its length; the higher ones fade sooner.
std::vector<Partial> string(double hz, int count, double place, double seconds, double dull) {
  std::vector<Partial> out;
  for (int n = 1; n <= count && n * hz < 12000; ++n) {
    double level = std::sin(n * pi * place) / std::pow(n, dull);
    out.push_back({n * std::sqrt(1 + 0.00012 * n * n), level, seconds / (1 + 0.35 * (n - 1))});
  }
  return out;
}

struct Breath {
  std::vector<double> overtones;
  double attack, vibrato, air;
};

Wave blown(double hz, double seconds, const Breath& breath) {
  double release = 0.09, steady = std::max(seconds, breath.attack + 0.02);
  Wave out(steady + release);
  std::vector<float> level =
      Curve{{0, 0}, {breath.attack, 0.9}, {steady * 0.6, 1}, {steady, 0.75}, {steady + release, 0}}.over(
          out.samples.size());
  double turn = 0;
  for (size_t i = 0; i < out.samples.size(); ++i) {
    double t = double(i) / sampleRate,
           sway = std::sin(2 * pi * 4.8 * t) * breath.vibrato * std::clamp((t - 0.3) / 0.4, 0., 1.);
    double loud = level[i] * (1 + 8 * sway), sum = 0, bright = 1;
    for (size_t n = 0; n < breath.overtones.size(); ++n) {
      sum += breath.overtones[n] * bright * std::sin(2 * pi * double(n + 1) * turn);
      bright *= 0.6 + 0.4 * loud;  // a louder tone is a brighter one
    }
    out.samples[i] = float(loud * sum);
    // A tone begins a little flat and settles.
    turn += hz * (1 + sway - 0.006 * std::exp(-t / 0.025)) / sampleRate;
    turn -= std::floor(turn);
  }
  Wave air = noise(out.seconds(), unsigned(hz))
                 .band(2 * hz, 3)
                 .shape({{0, 0}, {0.02, 2.5}, {0.1, 1}, {steady, 0.8}, {steady + release, 0}});
  return out.add(air, 0, breath.air);
}

}  // namespace

double hz(const char* note) {
  static constexpr std::array<int, 7> steps{9, 11, 0, 2, 4, 5, 7};  // a to g above c
  int step = steps[size_t(*note++ - 'a')];
  if (*note == '#')
    ++step, ++note;
  else if (*note == 'b')
    --step, ++note;
  return 440 * std::pow(2, (step - 9 + 12 * (*note - '4')) / 12.);
}

Wave ring(double hz, const std::vector<Partial>& partials, double attack) {
  double longest = 0;
  for (const Partial& p : partials) longest = std::max(longest, p.seconds);
  Wave out(longest);
  for (const Partial& p : partials) {
    double turn = 2 * pi * hz * p.ratio / sampleRate;
    if (turn > 0.8 * pi) continue;
    // A decaying sine follows from its last two values; it is over when it has fallen by 60 dB.
    double keep = std::pow(0.001, 1 / (p.seconds * sampleRate)), a = 2 * keep * std::cos(turn),
           b = keep * keep;
    double last = 0, before = -p.level * std::sin(turn) / keep;
    size_t count = std::min(size_t(p.seconds * sampleRate), out.samples.size());
    for (size_t i = 0; i < count; ++i) {
      out.samples[i] += float(last);
      double next = a * last - b * before;
      before = last;
      last = next;
    }
  }
  return out.shape({{0, 0}, {attack, 1}});
}

Wave marimba(double hz) {
  double seconds = 1.9 * std::pow(262 / hz, 0.6);
  return ring(hz, {{1, 1, seconds}, {3.93, 0.2, seconds * 0.3}, {9.5, 0.06, seconds * 0.1}}, 0.0015)
      .add(noise(0.02).band(900, 0.8).shape({{0, 1}, {0.02, 0.01}}), 0, 0.25);
}

Wave bell(double hz) {
  double seconds = 1.4 * std::pow(1000 / hz, 0.5);
  return ring(
      hz, {{1, 1, seconds}, {2, 0.18, seconds * 0.7}, {3, 0.1, seconds * 0.4}, {5.4, 0.08, seconds * 0.12}});
}

Wave glass(double hz) {
  return ring(hz, {{1, 1, 0.9}, {1.003, 0.4, 1.1}, {2.32, 0.25, 0.4}, {4.25, 0.1, 0.2}});
}

Wave coin(double hz) {
  return ring(hz, {{1, 1, 0.5}, {1.008, 0.5, 0.6}, {1.52, 0.5, 0.3}, {2.27, 0.35, 0.2}, {2.9, 0.15, 0.1}},
              0.0005);
}

Wave harp(double hz) { return ring(hz, string(hz, 16, 0.37, 2.6 * std::pow(262 / hz, 0.45), 1.5), 0.002); }

Wave pizzicato(double hz) {
  double seconds = 0.75 * std::pow(262 / hz, 0.4);
  // Three players who never quite agree, and the warmth of their instruments' bodies.
  Wave one = ring(hz, string(hz, 12, 0.22, seconds, 1.4), 0.002);
  Wave out = one;
  out.add(ring(hz * 1.003, string(hz, 8, 0.25, seconds, 1.5), 0.002), 0.007, 0.5);
  out.add(ring(hz * 0.997, string(hz, 8, 0.19, seconds, 1.5), 0.002), 0.012, 0.4);
  return out.add(noise(0.03).band(320, 2).shape({{0, 1}, {0.03, 0.01}}), 0, 0.5);
}

Wave bass(double hz) { return ring(hz, string(hz, 12, 0.3, 1.3 * std::pow(80 / hz, 0.3), 0.9), 0.005); }

Wave knock(double hz, double seconds) {
  return ring(hz,
              {{1, 1, seconds},
               {1.59, 0.55, seconds * 0.7},
               {2.76, 0.4, seconds * 0.45},
               {4.1, 0.2, seconds * 0.25}},
              0.0005)
      .add(noise(0.008).low(4 * hz).shape({{0, 1}, {0.008, 0.01}}), 0, 0.5);
}

Wave drum(double hz) {
  return sine(0.7, {{0, hz * 1.5}, {0.05, hz}})
      .shape({{0, 0}, {0.004, 1}, {0.7, 0.001}})
      .add(ring(hz * 1.59, {{1, 0.3, 0.3}, {1.35, 0.2, 0.2}}))
      .add(noise(0.06).low(700).shape({{0, 1}, {0.06, 0.01}}), 0, 0.4);
}

Wave shaker() {
  return noise(0.11, 7).band(5200, 1.2).shape({{0, 0}, {0.025, 1}, {0.045, 0.35}, {0.11, 0.002}}).low(8500);
}

Wave row(Wave (*struck)(double), double step, std::initializer_list<const char*> notes) {
  Wave out;
  double second = 0;
  for (const char* note : notes) {
    out.add(struck(hz(note)), second);
    second += step;
  }
  return out;
}

Wave flute(double hz, double seconds) {
  return blown(hz, seconds, {{1, 0.3, 0.12, 0.04, 0.02}, 0.07, 0.006, 0.05});
}

Wave clarinet(double hz, double seconds) {
  return blown(hz, seconds, {{1, 0.04, 0.42, 0.05, 0.2, 0.05, 0.09, 0.03, 0.04}, 0.05, 0.002, 0.02});
}

Wave whoosh(double seconds, const Curve& hz) {
  return noise(seconds, 3)
      .band(hz, 1.3)
      .band(hz, 1.3)
      .shape({{0, 0}, {seconds * 0.2, 0.25}, {seconds * 0.5, 1}, {seconds, 0}});
}

Wave drop(double hz, double seconds) {
  return sine(seconds, {{0, hz}, {seconds, hz * 2}}).shape({{0, 0}, {0.003, 1}, {seconds, 0.003}});
}

Wave pop(double hz, double seconds) {
  return sine(seconds, {{0, hz * 2.2}, {seconds * 0.25, hz}, {seconds, hz * 0.8}})
      .shape({{0, 0}, {0.002, 1}, {seconds, 0.003}});
}

Wave scatter(double seconds, int count, double thinning, const std::function<Wave(int)>& grain,
             unsigned seed) {
  Wave out(seconds);
  for (int i = 0; i < count; ++i) {
    double place = std::pow(chance(seed, unsigned(2 * i)), thinning),
           level = 0.3 + 0.7 * chance(seed, unsigned(2 * i + 1));
    out.add(grain(i), place * seconds * 0.9, level);
  }
  return out;
}

Wave rustle(double seconds, double hz, double grainsASecond, unsigned seed) {
  return scatter(
      seconds, int(seconds * grainsASecond), 1,
      [&](int i) {
        double length = 0.01 + 0.03 * chance(seed + 1, unsigned(i)),
               pitch = hz * (0.7 + 0.8 * chance(seed + 2, unsigned(i)));
        return noise(length, seed + 10 + unsigned(i))
            .band(pitch, 1.5)
            .low(2 * pitch)
            .shape({{0, 0}, {length * 0.2, 1}, {length, 0}});
      },
      seed);
}

Wave sparkle(double seconds, int count, unsigned seed) {
  constexpr std::array<double, 6> tones{1568, 1760, 2093, 2349, 2637, 3136};  // g a c d e g
  return scatter(
      seconds, count, 1.5,
      [&](int i) {
        return ring(tones[size_t(chance(seed + 1, unsigned(i)) * tones.size())],
                    {{1, 1, 0.3}, {2, 0.1, 0.15}}, 0.002);
      },
      seed);
}

Wave creak(double seconds, const Curve& jerksASecond, double hz) {
  Wave jerks = saw(seconds, jerksASecond).high(300);
  return jerks.band(hz, 9).add(jerks.band(hz * 1.7, 12), 0, 0.7).add(jerks.band(hz * 2.9, 12), 0, 0.35);
}

Wave rip(double seconds, double hz) {
  Wave threads = scatter(
      seconds, int(seconds * 260), 1,
      [&](int i) {
        return noise(0.006, unsigned(i)).shape({{0, 1}, {0.006, 0.01}});
      },
      4);
  return threads.band({{0, hz * 0.7}, {seconds, hz * 1.5}}, 1)
      .shape({{0, 0.2}, {seconds * 0.7, 1}, {seconds, 0}});
}

Wave snap(double hz) {
  return sine(0.16, {{0, hz * 1.5}, {0.03, hz}, {0.16, hz * 0.85}})
      .shape({{0, 0}, {0.001, 1}, {0.16, 0.003}})
      .add(noise(0.02).band(2400, 0.8).shape({{0, 1}, {0.02, 0.01}}), 0, 0.9);
}

Wave spring(double seconds, double from, double to) {
  std::vector<Curve::Point> pitch;
  for (double t = 0; t < seconds; t += 0.01) {
    double wobble = 0.22 * std::exp(-4 * t / seconds) * std::sin(2 * pi * 13 * t);
    pitch.push_back({t, from * std::pow(to / from, t / seconds) * (1 + wobble)});
  }
  Wave tone = sine(seconds, Curve(std::move(pitch)));
  return tone.add(tone.times(tone).high(200), 0, 0.4).shape({{0, 0}, {0.005, 1}, {seconds, 0.01}});
}

Wave voice(const Curve& hz, double seconds, Vowel from, Vowel to, double rough, double roughHz) {
  Wave throat = saw(seconds, hz).add(noise(seconds, 5), 0, 0.06).low(2800);
  if (rough > 0) {
    std::vector<float> flutter = sine(seconds, roughHz).samples;
    for (size_t i = 0; i < flutter.size(); ++i)
      throat.samples[i] *= float(1 - rough * (0.5 + 0.5 * flutter[i]));
  }
  Wave out = throat.band({{0, from.first}, {seconds, to.first}}, 5);
  out.add(throat.band({{0, from.second}, {seconds, to.second}}, 8), 0, 0.6);
  return out.add(throat.low(500), 0, 0.25);
}

Wave buzz(double seconds, const Curve& hz) {
  std::vector<float> beat = sine(seconds, 23).samples;
  Wave wings = saw(seconds, hz).add(saw(seconds, hz).low(900), 0.0021, 0.7);
  wings.samples.resize(beat.size());
  for (size_t i = 0; i < beat.size(); ++i) wings.samples[i] *= float(0.8 + 0.2 * beat[i]);
  return wings.band(650, 1).low(2400);
}

Wave chirp(double seconds, const Curve& hz) {
  Wave tone = sine(seconds, hz);
  return tone.add(tone.times(tone), 0, 0.15)
      .high(800)
      .shape({{0, 0}, {seconds * 0.25, 1}, {seconds * 0.6, 0.8}, {seconds, 0}});
}

}  // namespace game
