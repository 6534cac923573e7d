#include <gtest/gtest.h>

#include <cstddef>
#include <stdexcept>

#include "platform/base/Dispatcher.h"
#include "platform/base/Fields.h"
#include "platform/time/Clock.h"
#include "platform/time/Sequence.h"
#include "platform/time/Tweens.h"

using namespace platform;

namespace {

struct Ping {
  static constexpr EventType<Ping> PING{"ping"};
  int level = 0;
  double delay = notGiven;
  void fields(Fields& f) { f("level", level), f("delay", delay); }
};

struct Trip {
  std::map<int, int> stars;
  Ping last;
  void fields(Fields& f) { f("stars", stars), f("last", last); }
};

struct Listener : Owner, Dispatcher {
  double x = 0, y = 0;
  std::string heard;
  std::shared_ptr<Listener> other;
  void onPing(const Ping& ping) { heard += std::to_string(ping.level); }
  void onAny() { heard += "."; }
  void onEnd(const Signal& signal) {
    heard += signal.type;
    other->dispose();
    signal.target->on<&Listener::onAny>(Ping::PING, *this);
  }
  void endListeners() override { removeListeners(); }
};

// Each new one gets the memory of the one before.
struct Successor : Listener {
  alignas(std::max_align_t) static inline char place[1024];
  static void* operator new(size_t size) {
    assert(size <= sizeof place);
    return place;
  }
  static void operator delete(void*) {}
};

}  // namespace

TEST(Dispatcher, CallsInOrderOnceAndNobodyWhoIsGone) {
  auto root = make<Listener>(), a = make<Listener>(), b = make<Listener>();
  a->other = b;
  root->on<&Listener::onPing>(Ping::PING, *a);
  root->on<&Listener::onEnd>(Ping::PING, *a);
  root->on<&Listener::onPing>(Ping::PING, *a);
  root->on<&Listener::onPing>(Ping::PING, *b);
  root->send(Ping::PING, {.level = 3});
  EXPECT_EQ(a->heard, "3ping") << "the one that was added meanwhile hears only the next";
  EXPECT_EQ(b->heard, "") << "disposed by an earlier handler";
  root->off<&Listener::onEnd>(Ping::PING, *a);
  Later(Ping::PING, {.level = 4}).sendTo(*root);
  EXPECT_EQ(a->heard, "3ping4.");
  root->dispose();
  root->send(Ping::PING);
  EXPECT_EQ(a->heard, "3ping4.");
}

TEST(Dispatcher, ANewListenerMayStandWhereOneWas) {
  auto root = make<Listener>();
  for (int i = 0; i < 2; ++i) {
    auto successor = make<Successor>();
    root->on<&Listener::onPing>(Ping::PING, *successor);
    root->send(Ping::PING, {.level = 3});
    EXPECT_EQ(successor->heard, "3");
  }
}

TEST(Fields, FillAndWriteWhatARecordDeclares) {
  Ping ping;
  Fields::fill(ping, Value::map({{"level", "0x10"}, {"other", 1}}));
  EXPECT_EQ(ping.level, 16);
  EXPECT_TRUE(std::isnan(ping.delay));
  Fields::fill(ping, Value::map({{"level", 2.9}, {"delay", nullptr}}));
  EXPECT_EQ(Fields::write(ping), Value::map({{"level", 2}, {"delay", 0}}));
}

TEST(Fields, HoldListsWithGapsAndRecords) {
  Trip trip;
  Value last = Value::map({{"level", 4}, {"delay", 1}});
  for (const Value& stars : {Value::list({3, nullptr, 1}), Value::map({{"0", 3}, {"x", 9}, {"2", "1"}})}) {
    Fields::fill(trip, Value::map({{"stars", stars}, {"last", last}}));
    EXPECT_EQ(trip.stars, (std::map<int, int>{{0, 3}, {2, 1}}));
  }
  EXPECT_EQ(Fields::write(trip), Value::map({{"stars", Value::map({{"0", 3}, {"2", 1}})}, {"last", last}}));
}

TEST(Clock, FiresDueTimersInOrderAndLateOnesOnce) {
  Clock clock;
  auto owner = make<Listener>(), gone = make<Listener>();
  auto say = [&](const char* what) { return Call<>(*owner, [&, what] { owner->heard += what; }); };
  clock.after(2, say("b"));
  clock.after(1, say("a"));
  Clock::Id every = clock.every(1, say("e"));
  clock.after(1, {*gone, [&] { owner->heard += "gone"; }});
  gone->dispose();
  clock.advance(5);
  clock.advance(0.5);
  EXPECT_EQ(owner->heard, "aeb") << "what was missed isn't made up for";
  clock.cancel(every);
  clock.advance(1);
  EXPECT_EQ(owner->heard, "aeb");
}

TEST(Tweens, StartAndEndAsTheyShould) {
  Tweens tweens;
  auto owner = make<Listener>();
  double &x = owner->x, &y = owner->y;
  auto say = [&](const char* what) { return Call<>(*owner, [&, what] { owner->heard += what; }); };
  tweens.to(*owner, 0, {{&x, 7}}, {.done = say("now ")});
  EXPECT_EQ(x, 7);
  tweens.from(*owner, 1, {{&x, -10}}, {.delay = 1, .ease = ease::linear, .done = say("in ")});
  EXPECT_EQ(x, -10) << "in place at once";
  tweens.to(*owner, 1, {{&y, 5, true}}, {.delay = 1, .ease = ease::linear});
  tweens.after(0, say("next "));
  y = 100;
  EXPECT_EQ(owner->heard, "now ");
  for (int i = 0; i < 90; ++i) tweens.advance(1 / 60.0);
  EXPECT_NEAR(x, -1.5, 1e-6);
  EXPECT_NEAR(y, 102.5, 1e-6) << "reads its start when it starts";
  for (int i = 0; i < 30; ++i) tweens.advance(1 / 60.0);
  EXPECT_EQ(x, 7);
  EXPECT_EQ(owner->heard, "now next in ");
  tweens.to(*owner, 1, {{&x, 1}}, {.delay = 5, .done = say("never")});
  EXPECT_TRUE(tweens.moves(x));
  tweens.killAll(*owner);
  EXPECT_FALSE(tweens.moves(x));
  tweens.to(*owner, 1, {{&x, 1}}, {.repeat = 1, .yoyo = true, .done = say("end")})->finish();
  EXPECT_EQ(x, 7);
  tweens.advance(9);
  EXPECT_EQ(owner->heard, "now next in end");
}

TEST(Tweens, WhatFailsEndsAndAllElseGoesOn) {
  Tweens tweens;
  auto owner = make<Listener>();
  auto fail = [&] { owner->heard += "fault ", throw std::runtime_error("a clip's fault"); };
  tweens.after(0, {*owner, fail});
  tweens.each({*owner, fail});
  tweens.each({*owner, [&] { owner->heard += "tick "; }});
  for (int i = 0; i < 2; ++i) EXPECT_THROW(tweens.advance(1), std::runtime_error);
  tweens.advance(1);
  EXPECT_EQ(owner->heard, "fault fault tick ");
}

TEST(Tweens, FollowACurveThroughItsPointsAtAnEvenSpeed) {
  Tweens tweens;
  auto owner = make<Listener>();
  double angle = 0, nearest = 1e9;
  tweens.along(*owner, 1, {&owner->x, &owner->y, {{50, 50}, {100, 0}}, &angle}, {}, {.ease = ease::linear});
  Point last, here;
  std::vector<double> steps;
  for (int i = 0; i < 100; ++i, last = here) {
    tweens.advance(0.01);
    here = {owner->x, owner->y};
    steps.push_back((here - last).length());
    nearest = std::min(nearest, (here - Point{50, 50}).length());
  }
  EXPECT_EQ(here, (Point{100, 0}));
  EXPECT_LT(nearest, 1);
  EXPECT_LT(*std::ranges::max_element(steps) / *std::ranges::min_element(steps), 1.1);
  EXPECT_LT(angle, 0) << "heads up again at the end";
}

TEST(Sequence, RunsItsStepsInARowOrOverlappingAndAgain) {
  Tweens tweens;
  auto owner = make<Listener>();
  double &x = owner->x, &y = owner->y;
  auto say = [&](const char* what) { return Call<>(*owner, [&, what] { owner->heard += what; }); };
  auto hop = std::make_shared<Sequence>(
      tweens, *owner,
      SequenceOptions{.delay = 2, .repeat = 1, .repeatDelay = 3, .frames = true, .done = say("end")});
  std::weak_ptr<Sequence> watched = hop;
  hop->then(*owner, 4, {{&x, 8, true}}, ease::linear);
  hop->then(tweens.to(*owner, 2, {{&y, 5}}, {.ease = ease::linear, .frames = true}), -3);
  hop->call(say("top "));
  hop->then(*owner, 2, {{&x, 2}}, ease::linear);
  std::vector<std::pair<double, double>> way;
  auto run = [&](int frames) {
    way.clear();
    for (int i = 0; i < frames; ++i) tweens.advance(1), way.push_back({x, y});
  };
  run(3);
  EXPECT_EQ(x + y, 0) << "stands until it's played";
  hop->play();
  hop = nullptr;
  run(8);
  std::vector<std::pair<double, double>> once{{0, 0}, {0, 0}, {2, 0}, {4, 2.5},
                                              {6, 5}, {8, 5}, {5, 5}, {2, 5}};
  EXPECT_EQ(way, once);
  EXPECT_EQ(owner->heard, "top ");
  run(9);
  EXPECT_EQ(way[1], once.back()) << "rests";
  EXPECT_EQ(way[2], once.front()) << "from its first numbers again";
  EXPECT_EQ(way[8], once.back());
  EXPECT_EQ(owner->heard, "top top end");
  EXPECT_TRUE(watched.expired());

  hop = std::make_shared<Sequence>(tweens, *owner);
  hop->then(*owner, 1, {{&x, 100}});
  hop->play();
  run(1);
  hop->play();
  hop->stop(), hop->stop();
  run(2);
  EXPECT_EQ(x, 2);
}
