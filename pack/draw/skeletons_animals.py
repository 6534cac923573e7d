#!/usr/bin/env python3
"""The five booster animals of the atlas anima. They share one choreography; each has habits of its own."""
import sys

from lib.figures import Pen, oval
from lib.pen import *
from lib.skeleton import Character, character

ATLAS, SCALE = "anima", 0.6
HELD = 30  # half the size of the piece in the hands

# What everybody does. Bones that an animal doesn't have are left out.
IDLE = {
    "body": "0 | .4 sy1.035 sx.985 | .8 | 1.15 sy1.025 | 1.5",
    "head": "0 | .3 r-5 y-2 | .7 r-5 y1 | .95 r4 y-1 | 1.25 r4 y1 | 1.5",
    "arm-left": "0 | .4 r7 | .8 r-2 | 1.15 r5 | 1.5",
    "arm-right": "0 | .4 r-7 | .8 r2 | 1.15 r-5 | 1.5",
}
SLEEP = {
    "figure": "0 sy.97 | .9 sy1.015 | 2 sy.97",
    "head": "0 r7 y9 | .9 r9 y5 | 2 r7 y9",
    "arm-left": "0 r-34 | .9 r-30 | 2 r-34",
    "arm-right": "0 r34 | .9 r30 | 2 r34",
    "eyes": "0 y5 sy-1 | 2 y5 sy-1",
    "mouth": "0 s.8 | .9 s1.15 | 2 s.8",
    "ear-left": "0 r-9 | .9 r-7 | 2 r-9",
    "ear-right": "0 r12 | .9 r9 | 2 r12",
    "z1": "0 | .7 x9 y-24 s1.1 | 2 x9 y-24",
    "z2": "0 | .4 | 1.2 x12 y-30 s1.1 | 2 x12 y-30",
    "z3": "0 | .8 | 1.7 x9 y-34 s1.1 | 2 x9 y-34",
}
CHARGE = {
    "figure": "0 | .1 sx1.08 sy.88 quadOut | .24 y-15 sx.94 sy1.08 quadIn | .38 sx1.07 sy.91 | .48 sx.98 sy1.03 | .6",
    "head": "0 | .1 y4 | .27 r-6 y-3 | .4 y5 r3 | .6",
    "arm-left": "0 | .1 r-16 | .26 r34 | .42 r8 | .6",
    "arm-right": "0 | .1 r16 | .26 r-34 | .42 r-8 | .6",
    "spark1": "0 s.2 | .3 x-12 y-22 s1 r40 | .6 x-16 y-34 s.3 r80",
    "spark2": "0 s.2 | .1 s.2 | .38 x10 y-26 s1 r-40 | .6 x14 y-36 s.3 r-80",
}
# A shiver gathers light between the paws, until a piece pops out of it.
GATHER = {
    "figure": "0 | .2 sx1.07 sy.9 | .28 x-3 sx1.07 sy.9 | .36 x3 sx1.08 sy.89 | .44 x-3 sx1.08 sy.89 | .52 x3 sx1.1 sy.87 "
    "| .6 x-2 sx1.1 sy.87 quadOut | .76 y-16 sx.92 sy1.1 quadIn | .94 sx1.08 sy.9 | 1.1 sx.98 sy1.03 | 1.25",
    "head": "0 | .2 y5 r-3 | .6 y7 r3 | .78 y-5 r-5 | .96 y5 r3 | 1.15 r-3 | 1.5 r-2",
    "arm-left": "0 | .2 r-44 | .6 r-52 | .76 r-22 | .95 r-46 | 1.5 r-42",
    "arm-right": "0 | .2 r44 | .6 r52 | .76 r22 | .95 r46 | 1.5 r42",
    "piece": "0 s.05 | .2 s.05 | .58 s.3 r-40 backOut | .84 s1.18 r8 | 1 s.95 | 1.15 s1.04 | 1.5",
    "glow": "0 s.2 | .2 s.2 | .6 s.8 | .78 s1.7 | 1.1 s1.05 | 1.3 s1.15 | 1.5 s1.08",
    "spark1": "0 x-30 y-30 s1 | .5 x0 y0 s.3 r90 | .66 s.3 | .9 x-40 y-34 s1.2 r160 | 1.3 x-46 y-44 s.2 r200 | 1.5 s.2",
    "spark2": "0 x34 y-18 s1 | .16 x34 y-18 s1 | .58 x0 y0 s.3 r-90 | .66 s.3 | .9 x42 y-26 s1.1 r-150 | "
    "1.3 x48 y-30 s.2 r-200 | 1.5 s.2",
}
# Played 1.5 times as fast; the piece leaves at half a second of real time.
THROW = {
    "figure": "0 | .2 y0 sx1.04 sy.96 | .5 sx1.15 sy.8 quadOut | .72 y-22 sx.88 sy1.16 quadIn | .9 sx1.1 sy.88 "
    "| 1.04 sx.97 sy1.03 | 1.2",
    "head": "0 r-2 | .5 y9 r4 | .72 y-3 r-9 | .9 y6 r2 | 1.2",
    "arm-left": "0 r-42 | .5 r-62 quadIn | .7 r42 | .86 r48 | 1.05 r-8 | 1.2",
    "arm-right": "0 r42 | .5 r62 quadIn | .7 r-42 | .86 r-48 | 1.05 r8 | 1.2",
    "piece": "0 | .5 y12 sx1.12 sy.84 quadIn | .75 y-150 sx.86 sy1.16 | 1.2 y-150",
    "glow": "0 s1.08 | .5 s1.3 | .75 s.6 | 1.2 s.6",
}
AWAKE = {"eyes": "0 d0 | .62 d1 | .74 d0"}
ASLEEP = {
    "eyes": "0 d1",
    "mouth": "0 d1",
    "z1": "0 d0 a0 | .2 a1 | .6 a1 | .8 a0",
    "z2": "0 d0 a0 | .4 a0 | .6 a1 | 1 a1 | 1.3 a0",
    "z3": "0 d0 a0 | .8 a0 | 1 a1 | 1.5 a1 | 1.8 a0",
}
CHARGING = {
    "eyes": "0 d0 | .12 d1 | .44 d0",
    "spark1": "0 d0 a1 | .4 a1 | .6 a0",
    "spark2": "0 d0 a0 | .1 a1 | .45 a1 | .6 a0",
}
GATHERING = {
    "eyes": "0 d0 | .2 d1 | .74 d0 | 1.3 d1 | 1.4 d0",
    "piece": "0 d-1 | .2 d0",
    "glow": "0 d0 a0 | .2 a0 | .6 a1",
    "spark1": "0 d0 a1 | .5 a1 | .55 a0 | .68 a1 | 1 a1 | 1.3 a0",
    "spark2": "0 d0 a1 | .58 a1 | .6 a0 | .68 a1 | 1 a1 | 1.3 a0",
}
THROWING = {
    "eyes": "0 d0 | .3 d1 | .6 d0 | .9 d1 | 1.02 d0",
    "piece": "0 d0 | .55 d-1",
    "thrown": "0 d-1 | .55 d0 | .75 d-1",
    "glow": "0 d0 a1 | .6 a1 | .75 a0",
}


def animal(name, drawing, gem, colour, habits, centre=100):
    skeleton = Character(name, ATLAS, f"parts/{drawing}", character(drawing), SCALE, (centre, 190))
    held = next(b for b in skeleton.bones if b["name"] == "piece")
    hands = held.get("x", 0) / SCALE, held.get("y", 0) / SCALE

    pen = Pen()
    picture = place(f"art/firstGame/gems/gem{gem}.svg", -HELD, -HELD, 2 * HELD)
    piece = skeleton.drawn(f"parts/{drawing}/held", picture)
    pen = Pen()
    light = halo("#fff*.95", f"{colour}*.75@.45", f"{colour}*0")
    glow = skeleton.drawn(f"parts/{drawing}/glow", pen.ellipse(0, 0, 34, 34, light))
    pen = Pen("#a8600a", 2.2)
    spark = skeleton.drawn("parts/spark", pen.shape(curve(ring(0, 0, 13, 4, inner=4.6)), "#fff3b0"))
    pen = Pen("#23304f", 3)
    letter = "M-8 -9H8L-7 9H9"
    letter = skeleton.drawn("parts/sleep", pen.line(letter, width=9) + pen.line(letter, "#fff", 4))

    mouth = next(slot for slot in skeleton.slots if slot["name"] == "mouth")
    if drawing == "bird":
        mouth["displays"] *= 2
    else:
        pen = Pen("#4a1020", 2.6)
        mouth["displays"].append(skeleton.drawn("parts/snore", pen.shape(oval(0, 7, 5.4, 4.4), "#b32c46")))

    skeleton.bone("glow", "figure", *hands)
    at = next(i for i, slot in enumerate(skeleton.slots) if slot["name"].startswith("arm"))
    skeleton.slot("glow", "glow", [glow], -1)
    skeleton.slot("piece", "piece", [piece], -1)
    skeleton.slots[at:at] = [skeleton.slots.pop(), skeleton.slots.pop()][::-1]
    skeleton.slot("thrown", "piece", [piece], -1)
    for i, (x, y) in enumerate(((-20, 0), (20, 6)), 1):
        skeleton.bone(f"spark{i}", "figure", hands[0] + x, hands[1] + y)
        skeleton.slot(f"spark{i}", f"spark{i}", [spark], -1)
    for i, (x, y, size) in enumerate(((40, -128, 0.7), (52, -140, 0.85), (62, -150, 1)), 1):
        skeleton.bone(f"z{i}", "figure", x, y, s=size)
        skeleton.slot(f"z{i}", f"z{i}", [letter], -1)

    bones = {bone["name"] for bone in skeleton.bones}
    for kind, duration, moves, shows in (
        ("idlegem", 1.5, IDLE, AWAKE),
        ("idlesleep", 2, SLEEP, ASLEEP),
        ("gemcharging_start", 0.6, CHARGE, CHARGING),
        ("gem_to_bomb", 1.5, GATHER, GATHERING),
        ("throwbomb", 1.2, THROW, THROWING),
    ):
        own = {**moves, **habits.get(kind, {})}
        skeleton.animation(kind, duration, {b: keys for b, keys in own.items() if b in bones}, shows)
    return skeleton


def squirrel():
    """Its tail stands on the left: the game moves it by what that widens the figure."""
    skeleton = animal(
        "SquirrelAnimated",
        "squirrel",
        1,
        "#ff7a94",
        {
            "idlegem": {
                "tail": "0 | .25 r5 | .4 r-7 | .52 r6 | .64 r-4 | .8 r2 | 1.1 r4 | 1.5",
                "ear-left": "0 | .9 | .98 r-14 | 1.08 r4 | 1.2 | 1.5",
            },
            "idlesleep": {"tail": "0 r-3 | .9 r2 | 2 r-3"},
            "gemcharging_start": {"tail": "0 | .12 r9 | .28 r-12 | .42 r8 | .6"},
            "gem_to_bomb": {"tail": "0 | .2 r9 | .3 r4 | .4 r10 | .5 r4 | .6 r12 | .8 r-14 | 1 r7 | 1.2 r-3 | 1.5"},
            "throwbomb": {"tail": "0 | .5 r13 | .74 r-16 | .94 r8 | 1.2"},
        },
        84,
    )
    for bone in skeleton.bones:
        if bone["name"] in ("tail", "shadow"):
            bone.update(x=-bone.get("x", 0), scaleX=-1)
    return skeleton


def bee():
    """Never stands: the wings beat and she bobs in the air."""

    def beat(duration, step=0.1):
        count = round(duration / step)
        left = " | ".join(f"{i * step:.2f} r{(0, 16)[i % 2]} sx{(1, .82)[i % 2]}" for i in range(count + 1))
        return {"wing-left": left, "wing-right": left.replace("r16", "r-16")}

    hover = {"figure": "0 | .4 y-8 | .75 | 1.15 y-7 | 1.5", "shadow": "0 | .4 s.86 | .75 | 1.15 s.88 | 1.5"}
    return animal(
        "BeeAnimated",
        "bee",
        2,
        "#ffd23f",
        {
            "idlegem": {
                **beat(1.5, 0.125),
                **hover,
                "leg-left": "0 | .5 r9 | 1 r-4 | 1.5",
                "leg-right": "0 | .6 r-9 | 1.1 r4 | 1.5",
                "ear-left": "0 | .4 r-8 | .8 r5 | 1.5",
                "ear-right": "0 | .5 r8 | .9 r-5 | 1.5",
            },
            "idlesleep": {"wing-left": "0 r-14 | .9 r-10 | 2 r-14", "wing-right": "0 r14 | .9 r10 | 2 r14"},
            "gemcharging_start": {**beat(0.6, 0.06)},
            "gem_to_bomb": {**beat(1.5, 0.0625)},
            "throwbomb": {**beat(1.2, 0.06)},
        },
    )


def frog():
    return animal(
        "FrogAnimated",
        "frog",
        3,
        "#9be86a",
        {
            "idlegem": {
                "body": "0 | .2 sx1.08 sy1.02 | .42 | .62 sx1.09 sy1.02 | .84 | 1.1 sy1.02 | 1.5",
                "mouth": "0 | .2 sx.92 sy.8 | .42 | .62 sx.92 sy.8 | .84 | 1.5",
            },
            "gemcharging_start": {
                "leg-left": "0 | .1 | .24 r-26 y4 | .38 | .6",
                "leg-right": "0 | .1 | .24 r26 y4 | .38 | .6",
            },
            "gem_to_bomb": {
                "leg-left": "0 | .6 | .76 r-26 y4 | .92 | 1.5",
                "leg-right": "0 | .6 | .76 r26 y4 | .92 | 1.5",
            },
            "throwbomb": {"leg-left": "0 | .5 | .72 r-30 y5 | .9 | 1.2", "leg-right": "0 | .5 | .72 r30 y5 | .9 | 1.2"},
        },
    )


def bird():
    """Turns its head in jerks, as birds do."""
    return animal(
        "BirdAnimated",
        "bird",
        4,
        "#8fdcff",
        {
            "idlegem": {
                "head": "0 quadOut | .08 r-13 x-3 | .5 r-13 x-3 quadOut | .58 r11 x4 | 1 r11 x4 quadOut | 1.1 r3 | 1.5",
                "crest": "0 | .1 r9 | .2 r-5 | .5 | .6 r-10 | .72 r5 | 1.02 | 1.12 r7 | 1.3 | 1.5",
                "tail": "0 | .5 r5 | .62 r-7 | .74 r4 | 1 | 1.5",
            },
            "gemcharging_start": {"tail": "0 | .24 r-12 | .4 r6 | .6", "crest": "0 | .1 r-6 | .3 r10 | .6"},
            "gem_to_bomb": {
                "tail": "0 | .3 r6 | .6 r8 | .8 r-14 | 1 r5 | 1.5",
                "crest": "0 | .6 r-12 | .8 r12 | 1 r-4 | 1.5",
            },
            "throwbomb": {
                "tail": "0 | .5 r10 | .74 r-16 | .94 r6 | 1.2",
                "crest": "0 | .5 r-10 | .74 r14 | .94 r-4 | 1.2",
            },
        },
        98,
    )


def rabbit():
    return animal(
        "RabbitAnimated",
        "rabbit",
        5,
        "#ffc1d6",
        {
            "idlegem": {
                "ear-left": "0 | .2 r-12 | .34 r5 | .48 r-9 | .62 r3 | .8 | 1.5",
                "ear-right": "0 | .3 r9 | .44 r-6 | .6 r7 | .76 r-2 | .95 | 1.5",
                "mouth": "0 | 1 | 1.06 sy.8 | 1.12 | 1.18 sy.8 | 1.24 | 1.5",
            },
            "idlesleep": {"ear-left": "0 r-34 | .9 r-30 | 2 r-34", "ear-right": "0 r20 | .9 r16 | 2 r20"},
            "gemcharging_start": {
                "ear-left": "0 | .12 r-16 | .28 r10 | .42 r-8 | .6",
                "ear-right": "0 | .12 r14 | .28 r-12 | .42 r8 | .6",
            },
            "gem_to_bomb": {
                "ear-left": "0 | .3 r-18 | .6 r-24 | .8 r12 | 1 r-8 | 1.5",
                "ear-right": "0 | .3 r16 | .6 r20 | .8 r-14 | 1 r8 | 1.5",
            },
            "throwbomb": {
                "ear-left": "0 | .5 r-22 | .74 r14 | .94 r-12 | 1.2",
                "ear-right": "0 | .5 r20 | .74 r-16 | .94 r10 | 1.2",
            },
        },
    )


if __name__ == "__main__":
    for build in (squirrel, bee, frog, bird, rabbit):
        build().save(sys.argv[1])
