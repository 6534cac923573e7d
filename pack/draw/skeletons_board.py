#!/usr/bin/env python3
"""The animals and plants on the board, atlases game11 to game17. They stand in a slot of 84 as their stills do."""
import sys

from animals import snail
from lib.pen import *
from lib.board_animals import (
    PIG_RIM,
    bull_body,
    bull_head,
    bull_legs,
    doll_arms,
    doll_body,
    mole_body,
    mole_hill,
    mole_hole,
    mole_paws,
    nest_eyes,
    snail_body,
    snail_head,
    snail_shell,
    wasp_body,
    wasp_nest,
    wasp_sting,
    wasp_wings,
)
from lib.skeleton import Skeleton
from plants import mushroom, pitcher, stump

SLOT = (0, 0, 84, 84)


def board_skeleton(name, atlas, parts, shadow=None, foot=77):
    """`parts`: name, content, x, y and scale, the lowest first. Each turns about its joint at (x, y), all of them about
    the slot's middle line at `foot`."""
    skeleton = Skeleton(name, atlas)
    skeleton.fade = 0.08
    skeleton.bone("all", None, 42, foot)
    if shadow:
        skeleton.bone("shadow", "all")
        skeleton.slot("shadow", "shadow", [skeleton.drawn(f"parts/{name}/shadow", shadow, (42, 77))])
    skeleton.bone("figure", "all")
    for part, content, x, y, scale in parts:
        skeleton.bone(part, "figure", x - 42, y - foot, s=scale)
        contents = content if isinstance(content, list) else [content]
        skeleton.slot(
            part,
            part,
            [skeleton.drawn(f"parts/{name}/{part}" + (str(i) if i else ""), c) for i, c in enumerate(contents)],
        )
    return skeleton


def tortoise():
    skeleton = board_skeleton(
        "tortoiseAnim",
        "game11",
        [("body", snail_body(), 40, 66, 1), ("shell", snail_shell(), 32, 43, 1), ("head", snail_head(), 62, 66, 0.82)],
        ground(42, 76, 35, 6),
    )
    skeleton.bone("hidden", "all")
    skeleton.slot("hidden", "hidden", [skeleton.drawn("parts/tortoiseAnim/hidden", snail(False), (42, 77))], -1)
    skeleton.animation(
        "idle",
        1.2,
        {
            "head": "0 | .2 r-16 x-2 | .48 r-14 x-2 | .68 r12 x3 y1 | .95 r10 x3 | 1.2",
            "shell": "0 | .25 r-5 | .5 r-4 | .72 r5 y1 | 1 r3 | 1.2",
            "body": "0 | .25 sx1.03 | .5 | .72 sx.97 sy1.05 | 1.2",
        },
    )
    skeleton.animation(
        "hide",
        0.5,
        {
            "head": "0 quadOut | .06 r-14 y-3 quadIn | .2 x-26 y-8 s.2 r-30 | .5 x-26 y-8 s.2",
            "body": "0 quadIn | .2 sx.45 sy.6 x2 | .5 sx.45 sy.6",
            "shell": "0 | .06 y-3 | .2 x8 y4 s1.1 | .5 x8 y4 s1.1",
            "hidden": "0 | .2 sx.86 sy1.1 quadOut | .29 sx1.1 sy.88 | .38 sx.97 sy1.04 | .5",
        },
        {
            part: f"0 d{first} | .2 d{second}"
            for part, first, second in (
                ("head", 0, -1),
                ("body", 0, -1),
                ("shell", 0, -1),
                ("shadow", 0, -1),
                ("hidden", -1, 0),
            )
        },
    )
    skeleton.room(*SLOT)
    return skeleton


def trotters():
    """Two trotters reach up, close on the piece and draw it down. The origin is between them."""
    skeleton = Skeleton("molehandsAnim", "game12")
    arm = path(
        "M-8 -6C-8 4 -11 13 -14 27C-8 31 8 31 14 27C11 13 8 4 8 -6Z", rad("#ffe0e8", "#f9a9bd", "#dd7592"), PIG_RIM, 2.6
    )
    toe = path(
        "M-.5 -3C-1 -10 -3 -18 -8 -19C-13 -19 -13 -9 -10 -2C-7 0 -3 0 -.5 -3Z",
        rad("#c99a86", "#8f5a4c", "#5f3228"),
        "#3f1a18",
        2.5,
    )
    hoof = at(toe) + at(toe, scale=(-1, 1)) + line("M-9 3Q0 7 9 3", PIG_RIM, 2)
    shown = skeleton.drawn(
        "parts/trotter",
        arm + hoof + line("M-9 -14C-9 -16 -8 -17 -7 -17M-8 9C-9 13 -10 16 -10.5 19", "#fff", 2, op=0.7),
        (0, 24),
    )
    moves, shows = {}, {}
    for name, side in (("left", -1), ("right", 1)):
        skeleton.bone(name, None, side * 23, 24, side * 4)
        skeleton.bones[-1]["scaleX"] = side
        skeleton.slot(name, name, [shown])
        moves[name] = (
            f"0 y30 sy.4 r{-side * 24} quadOut | .16 y-8 sy1.08 r{side * 12} | .26 y-8 r{side * 14} quadIn | "
            f".36 y-2 x{-side * 7} r{-side * 20} | .5 y-5 x{-side * 7} r{-side * 14} | .62 y0 x{-side * 9} r{-side * 20} quadIn | "
            f".8 y32 x{-side * 11} sy.4 r{-side * 16}"
        )
        shows[name] = "0 a0 | .05 a1 | .72 a1 | .8 a0"
    skeleton.animation("grab", 0.8, moves, shows)
    return skeleton


# Where the mushrooms of each stage stand: x, y and scale, the lowest first.
CLUMPS = {
    3: [(42, 35, 0.84), (23.5, 55, 0.66), (60.5, 56, 0.66)],
    2: [(29, 40, 0.88), (57.5, 53, 0.76)],
    1: [(42, 46, 1.12)],
}
FOOT = 27


def clump(name, stage):
    skeleton = Skeleton(name, "game15")
    skeleton.bone("all", None, 42, 77)
    skeleton.slot("shadow", "all", [skeleton.drawn("parts/mushrooms/shadow", ground(), (42, 77))])
    shown = skeleton.drawn("parts/mushrooms/mushroom", at(mushroom(0, 0, 1), 0, 0, 1.12), (0, FOOT * 1.12))
    for i, (x, y, scale) in enumerate(CLUMPS[stage]):
        skeleton.bone(f"m{i}", "all", x - 42, y + FOOT * scale - 77, s=round(scale / 1.12, 3))
        skeleton.slot(f"m{i}", f"m{i}", [shown])
    skeleton.room(*SLOT)
    return skeleton


def mushrooms(stage):
    skeleton = clump(f"mushroom{stage}Anim", stage)
    skeleton.animation(
        "idle",
        1,
        {
            f"m{i}": f"0 | {.22 + i * .07:.2f} r{(-1) ** i * 7} sy1.04 | {.46 + i * .07:.2f} r{-(-1) ** i * 6} sy.95 | "
            f"{.7 + i * .07:.2f} r{(-1) ** i * 3} | 1"
            for i in range(stage)
        },
    )
    return skeleton


def fewer_mushrooms(stage):
    """The last one hops off; those that stay move up to where the next stage has them."""
    skeleton = clump(f"mushroom{stage}TransformAnim", stage)
    moves = {
        f"m{stage - 1}": "0 quadOut | .07 sx1.2 sy.75 quadOut | .25 y-34 x16 r70 s1.05 quadIn | .5 y12 x36 r200 s.5 | .6 y20 x40 s.3"
    }
    for i, (old, new) in enumerate(zip(CLUMPS[stage][:-1], CLUMPS[stage - 1])):
        x, y, size = new[0] - old[0], new[1] + FOOT * new[2] - old[1] - FOOT * old[2], new[2] / old[2]
        end = f"x{x:.1f} y{y:.1f} s{size:.3f}"
        moves[
            f"m{i}"
        ] = f"0 | .1 sx1.12 sy.85 | .32 x{x / 2:.1f} y{y / 2 - 9:.1f} s{size:.3f} | .44 x{x:.1f} y{y:.1f} sx{size * 1.1:.3f} sy{size * .88:.3f} | .6 {end}"
    skeleton.animation("transform", 0.6, moves, {f"m{stage - 1}": "0 a1 | .42 a1 | .55 a0"})
    return skeleton


def stone_stump():
    skeleton = board_skeleton("mushroom0Anim", "game15", [("stump", at(stump(), 0, 0, pivot=(42, 77)), 42, 77, 1)])
    skeleton.animation("idle", 1)
    skeleton.room(*SLOT)
    return skeleton


def turns_to_stone():
    skeleton = clump("mushroom1TransformAnim", 1)
    skeleton.bone("stump", "all")
    skeleton.slot("stump", "stump", [skeleton.drawn("parts/mushrooms/stump", stump(), (42, 77))], -1)
    dust = skeleton.drawn(
        "parts/mushrooms/dust", ellipse(0, 0, 11, 10, rad("#ffffff", "#e4ebe8", "#b4c2c0"), "#7d8f92", 2)
    )
    moves = {
        "m0": "0 | .08 sx1.05 sy.95 | .13 x-2 | .18 x2 | .23 x-2 sx1.12 sy.84 quadIn | .3 sx.8 sy.4 | .6 sx.8 sy.4",
        "stump": "0 sy.5 | .28 sx.8 sy.5 quadOut | .38 sx.92 sy1.14 | .47 sx1.07 sy.92 | .6",
    }
    shows = {"m0": "0 d0 | .3 d-1", "stump": "0 d-1 | .28 d0", "shadow": "0 d0 | .28 d-1"}
    for i in range(5):
        name, x = f"dust{i}", (i - 2) * 15
        skeleton.bone(name, "all", x * 0.5, -8)
        skeleton.slot(name, name, [dust], -1)
        moves[
            name
        ] = f"0 s.2 | .24 s.2 quadOut | .42 x{x} y{-10 + abs(x) * .5:.0f} s1.1 | .6 x{x * 1.3:.0f} y{-18 + abs(x) * .5:.0f} s.5"
        shows[name] = "0 d-1 | .24 d0 a.95 | .42 a.9 | .6 a0"
    skeleton.animation("transform", 0.6, moves, shows)
    return skeleton


def mole():
    """Its hills first: a bump that breaks open. Then who lives there."""
    skeleton = Skeleton("pigAnim", "game16")
    skeleton.bone("all", None, 42, 78)
    skeleton.bone("hill", "all")
    skeleton.slot(
        "hill",
        "hill",
        [
            skeleton.drawn("parts/mole/hole", mole_hole(), (42, 78)),
            skeleton.drawn("parts/mole/hill", mole_hill(), (42, 78)),
        ],
    )
    skeleton.bone("mole", "all", 0, -22)
    skeleton.slot("mole", "mole", [skeleton.drawn("parts/mole/body", mole_body())], -1)
    skeleton.bone("paws", "all", 0, -22)
    skeleton.slot("paws", "paws", [skeleton.drawn("parts/mole/paws", mole_paws())], -1)
    clod = skeleton.drawn("parts/mole/clod", ellipse(0, 0, 5, 4, lin("#a8713c", "#6b3d18"), "#3a1c08", 1.8))
    moves, shows = {}, {}
    for i in range(6):
        name, x = f"clod{i}", (i - 2.5) * 13
        skeleton.bone(name, "all", x * 0.4, -26)
        skeleton.slot(name, name, [clod], -1)
        moves[
            name
        ] = f"0 | .22 quadOut | .34 x{x * .8:.0f} y{-26 + abs(x) * .4:.0f} r90 quadIn | .5 x{x * 1.2:.0f} y18 r200 s.6"
        shows[name] = "0 d-1 | .22 d0 a1 | .42 a1 | .5 a0"
    skeleton.animation(
        "create_hole",
        0.5,
        {
            "hill": "0 sx.3 sy.1 quadOut | .14 sx1.08 sy.8 | .2 x-2 sx1.04 sy.92 | .26 x2 sx.96 sy1.12 | .36 sx1.05 sy.93 | .5",
            **moves,
        },
        {"hill": "0 d1 | .22 d0", **shows},
    )
    skeleton.animation(
        "worm_up",
        0.6,
        {
            "hill": "0 | .08 x-1.5 | .14 x1.5 | .2 sx1.05 sy.95 | .34 | .6",
            "mole": "0 sx.7 sy.05 quadOut | .08 sx.75 sy.1 quadOut | .24 sx.9 sy1.2 y-3 | .34 sx1.08 sy.9 | .43 sx.98 sy1.04 | .6",
            "paws": "0 y-2 s.3 | .2 y-7 s.3 quadIn | .32 y1 sx1.08 sy.9 | .42 | .6",
        },
        {"mole": "0 d-1 | .08 d0", "paws": "0 d-1 | .2 d0"},
    )
    skeleton.animation(
        "worm_down",
        0.5,
        {
            "mole": "0 | .12 sx.95 sy1.08 quadIn | .3 sx.8 sy.08 | .5 sx.8 sy.08",
            "paws": "0 | .12 y-3 | .28 y4 s.4 | .5 s.4",
            "hill": "0 | .28 | .34 sx1.06 sy.93 | .42 sx.98 sy1.03 | .5",
        },
        {"mole": "0 d0 | .3 d-1", "paws": "0 d0 | .26 d-1"},
    )
    skeleton.animation("hole_empty", 0.4, {"hill": "0 | .12 sx1.03 sy.97 | .24 sx.99 sy1.02 | .4"})
    skeleton.room(*SLOT)
    return skeleton


def spitter():
    """Mouth down; the origin is the slot's middle, about which the game turns it."""
    skeleton = Skeleton("spitterAnim", "game16")
    skeleton.bone("plant", None, 0, 0, 180, 0.9)
    # Drawn with its mouth up: the joint is the foot, which holds still while the rest swells.
    skeleton.bone("foot", "plant", 0, 33)
    skeleton.slot("plant", "foot", [skeleton.drawn(f"parts/spitter/filled{n}", pitcher(n), (0, 33)) for n in range(4)])
    for n in (1, 2, 3):
        skeleton.animation(
            f"fill{n}",
            0.5,
            {"foot": "0 | .1 sx.95 sy1.05 | .2 sx1.12 sy.92 | .32 sx.97 sy1.03 | .5"},
            {"plant": f"0 d{n - 1} | .16 d{n}"},
        )
    skeleton.animation(
        "shoot",
        0.7,
        {
            "foot": "0 | .16 sx1.22 sy.78 | .22 sx1.24 sy.76 r-3 | .28 sx1.24 sy.76 r3 quadIn | .36 sx.8 sy1.24 quadOut | .46 sx1.12 sy.9 | "
            ".56 sx.96 sy1.04 | .7"
        },
        {"plant": "0 d3 | .34 d1 | .44 d0"},
    )
    skeleton.room(-42, -42, 84, 84)
    return skeleton


def bull():
    steps = [bull_legs(step) for step in (0, -0.5, -1, 0.5, 1)]
    skeleton = board_skeleton(
        "bullAnim",
        "game17",
        [("legs", steps, 35, 58, 1), ("body", bull_body(), 35, 50, 1), ("head", bull_head(), 55, 40, 0.98)],
        ground(40, 77, 35, 6),
    )
    skeleton.animation(
        "idle",
        1.2,
        {
            "head": "0 | .2 r6 y2 | .34 r-5 y-1 | .5 r5 y2 | .62 r-4 | .8 r2 | 1.2",
            "body": "0 | .3 sy1.04 | .6 | .9 sy1.03 | 1.2",
        },
        {"legs": "0 d0 | .56 d1 | .66 d3 | .76 d1 | .86 d0"},
    )
    skeleton.animation(
        "run",
        0.4,
        {
            "figure": "0 y0 | .1 y-7 r-3 | .2 y0 r2 | .3 y-7 r-3 | .4 y0",
            "head": "0 r20 x3 y5 | .1 r15 x3 y3 | .2 r22 x3 y5 | .3 r15 x3 y3 | .4 r20 x3 y5",
            "body": "0 r3 | .1 sx1.06 sy.95 | .2 r3 | .3 sx1.06 sy.95 | .4 r3",
            "shadow": "0 | .1 sx.88 | .2 | .3 sx.88 | .4",
        },
        {"legs": "0 d4 | .05 d3 | .1 d0 | .15 d1 | .2 d2 | .25 d1 | .3 d0 | .35 d3"},
    )
    skeleton.animation(
        "hit",
        0.5,
        {
            "figure": "0 x2 r5 quadOut | .08 x5 sx.84 sy1.1 r6 | .2 x-5 r-9 y-5 | .32 r3 | .4 r-1 | .5",
            "head": "0 r24 x3 y5 | .08 r34 x-4 y7 | .22 r-16 y-4 | .34 r7 | .5",
            "shadow": "0 | .2 sx.9 | .32 | .5",
        },
        {"legs": "0 d2 | .1 d1 | .2 d4 | .32 d0"},
    )
    skeleton.room(*SLOT)
    return skeleton


def doll():
    skeleton = board_skeleton(
        "vodooAnim",
        "game17",
        [("arms", doll_arms(), 42, 54, 0.95), ("body", doll_body(), 42, 51, 0.94)],
        ground(42, 78, 25, 5),
    )
    skeleton.animation(
        "idle",
        1.2,
        {
            "figure": "0 | .2 r-6 | .45 r6 | .7 r-5 | .95 r3 | 1.2",
            "arms": "0 | .16 r12 | .4 r-14 | .65 r12 | .9 r-6 | 1.2",
            "body": "0 | .25 sy1.04 | .5 | .75 sy1.04 | 1.2",
        },
    )
    skeleton.animation(
        "jump",
        0.6,
        {
            "figure": "0 | .12 sx1.16 sy.8 quadOut | .28 y-20 sx.92 sy1.12 r-5 quadIn | .44 sx1.14 sy.82 | .53 sx.97 sy1.05 | .6",
            "arms": "0 | .12 r8 y3 | .28 r-20 y-4 sy1.2 | .44 r10 y4 | .6",
            "shadow": "0 | .12 | .28 s.7 | .44 | .6",
        },
    )
    skeleton.room(*SLOT)
    return skeleton


def wasp():
    skeleton = board_skeleton(
        "minionAnim",
        "game17",
        [("wings", wasp_wings(), 42, 37, 1), ("sting", wasp_sting(), 42, 47, 0.9), ("body", wasp_body(), 42, 31, 0.93)],
        foot=42,
    )

    def beat(duration):
        return " | ".join(
            f"{i * .0625:.4f} sy{(1, .62)[i % 2]} sx{(1, .92)[i % 2]}" for i in range(round(duration / 0.0625) + 1)
        )

    skeleton.animation(
        "idle",
        0.5,
        {
            "wings": beat(0.5),
            "figure": "0 | .25 y-4 | .5",
            "sting": "0 r-6 | .25 r6 | .5 r-6",
            "body": "0 r2 | .25 r-2 | .5 r2",
        },
    )
    # It rises and coils; the game lets it drop at 0.75 s.
    skeleton.animation(
        "sting",
        1,
        {
            "wings": beat(1),
            "figure": "0 | .3 y-12 r-8 | .55 y-16 r8 | .68 y-18 sx1.08 sy.9 quadIn | .75 y6 sx.84 sy1.2 quadOut | .84 y2 sx1.1 sy.9 | 1",
            "sting": "0 r-6 | .3 r-34 | .55 r30 | .68 r0 sy.84 quadIn | .75 sy1.35 | .86 sy.92 | 1 r-6",
            "body": "0 r2 | .3 r8 | .55 r-8 | .7 | 1 r2",
        },
    )
    skeleton.animation(
        "die",
        1,
        {
            "wings": "0 | .1 sy.5 | .2 sy1.1 | .3 sy.5 | .4 sy1 | .6 sy.4 | 1 sy.4",
            "figure": "0 quadOut | .12 sx1.18 sy.8 y5 | .3 y-24 r130 | .5 y-20 r300 quadIn | .85 y44 r520 s.5 | 1 y52 r580 s.1",
            "sting": "0 | .12 r30 | .4 r-24 | .7 r20 | 1",
        },
        {part: "0 a1 | .74 a1 | 1 a0" for part in ("wings", "sting", "body")},
    )
    skeleton.room(*SLOT)
    return skeleton


def nest():
    skeleton = board_skeleton(
        "minionGeneratorAnim",
        "game17",
        [
            ("nest", at(wasp_nest(), 0, 0, pivot=(42, 10)), 42, 10, 1),
            ("eyes", [nest_eyes(), nest_eyes(0.55), nest_eyes(0)], 42, 48, 1),
        ],
    )
    for bone in skeleton.bones:
        if bone["name"] == "eyes":
            bone.update(parent="nest", x=0, y=38)
    skeleton.animation(
        "idle",
        2,
        {"nest": "0 r0 | .5 r2.4 | 1 r0 | 1.5 r-2.4 | 2 r0", "eyes": "0 | .5 x-3 | .9 x-3 | 1.1 x3 | 1.6 x3 | 2"},
        {"eyes": "0 d0 | .3 d1 | .35 d2 | .45 d1 | .5 d0 | 1.36 d1 | 1.41 d2 | 1.49 d1 | 1.54 d0"},
        plays=0,
    )
    skeleton.room(*SLOT)
    return skeleton


if __name__ == "__main__":
    family = [
        tortoise(),
        trotters(),
        stone_stump(),
        turns_to_stone(),
        mole(),
        spitter(),
        bull(),
        doll(),
        wasp(),
        nest(),
    ]
    family += [mushrooms(stage) for stage in (1, 2, 3)] + [fewer_mushrooms(stage) for stage in (2, 3)]
    for member in family:
        member.save(sys.argv[1])
