#!/usr/bin/env python3
"""Boosters in the atlas anima: their moving icons, and what they do on the board.

Icons lie in the 100 x 100 square of their still pictures, with its corner as origin. Effects have the struck piece's
centre as origin.
"""
import math
import sys

from gamescreen import dragon, mallet, plunger_box, plunger_rod, twig_arrows
from lib.figures import Pen, half
from lib.pen import *
from lib.skeleton import Character, Skeleton, character

ATLAS = "anima"
GRIP = (16, 92)  # the end of the mallet's handle
GOLD = ("#fff7b0", "#ffd22e", "#f29a0c")
BARK = "#5a2e0a"


def gold_star(radius):
    pen = Pen("#8a4b00", radius * 0.13)
    path = curve(ring(0, 0, radius, 5, inner=radius * 0.52), pull=0.3)
    return pen.shape(path, pen.body(GOLD)) + pen.ellipse(
        -radius * 0.3, -radius * 0.32, radius * 0.22, radius * 0.14, "#fff", 0.9, -35
    )


def hammer_icon():
    skeleton = Skeleton("boosterHammerAnim", ATLAS)
    skeleton.bone("hammer", None, *GRIP)
    skeleton.bone("blow", None, 84, 66)
    skeleton.slot("blow", "blow", [skeleton.drawn("parts/icon-star", gold_star(15))], -1)
    skeleton.slot("hammer", "hammer", [skeleton.drawn("parts/mallet", mallet(), GRIP)])
    skeleton.animation(
        "hammerHelper",
        1,
        {
            "hammer": "0 | .3 r-34 x5 y1 | .38 r-36 x5 y1 quadIn | .5 r26 y-4 quadOut | .58 r12 | .66 r19 | .8 r-4 | 1",
            "blow": "0 s.2 | .48 s.2 quadOut | .64 x4 y4 s1.25 r30 | .8 x6 y8 s.3 r50 | 1 s.2",
        },
        {"blow": "0 d-1 | .48 d0 | .8 d-1"},
    )
    return skeleton


def swap_icon():
    """The two arrows run round each other."""
    skeleton = Skeleton("boosterSwapAnim", ATLAS)
    skeleton.bone("turn", None, 50, 50)
    skeleton.slot("turn", "turn", [skeleton.drawn("parts/arrows", twig_arrows(), (50, 50))])
    skeleton.animation(
        "swapHelper", 1, {"turn": "0 | .15 r-22 s.94 | .4 r180 s1.05 | .62 r372 | .76 r354 | .88 r362 | 1 r360"}
    )
    return skeleton


def flame(pen, length, wide):
    """A tongue of fire to the left, its root at the origin."""

    def tongue(share, colours):
        reach, half_width = length * share, wide * share
        spots = (
            (0, -0.16),
            (0.3, -0.6),
            (0.62, -0.98),
            (0.9, -1),
            (0.78, -0.46),
            (1, -0.06),
            (0.76, 0.22),
            (0.84, 0.8),
            (0.5, 0.8),
            (0.24, 0.5),
            (0, 0.16),
        )
        corners = 3, 5, 7
        path = [(-x * reach, y * half_width, i in corners) for i, (x, y) in enumerate(spots)]
        return curve(path), lin(*colours, x1=1, y2=0)

    outer, middle, inner = (
        tongue(s, c)
        for s, c in ((1, ("#ff8a1f", "#f0401c")), (0.72, ("#ffd23f", "#ff9a1f")), (0.42, ("#fffbe0", "#ffe27a")))
    )
    return pen.shape(*outer) + pen.fill(*middle) + pen.fill(*inner)


def dragon_icon():
    """It takes a deep breath and puffs."""
    skeleton = Skeleton("boosterDrillAnim", ATLAS)
    skeleton.bone("head", None, 50, 88)
    skeleton.slot("head", "head", [skeleton.drawn("parts/icon-dragon", dragon(), (50, 88))])
    pen = Pen("#a8280c", 3.4)
    skeleton.bone("flame", "head", 0, -12, -90)
    skeleton.slot("flame", "flame", [skeleton.drawn("parts/icon-flame", flame(pen, 46, 20))], -1)
    skeleton.animation(
        "drillHelper",
        1,
        {
            "head": "0 | .2 sx1.03 sy.97 | .38 sx.95 sy1.08 r-3 | .44 sx.95 sy1.08 r3 quadIn | .52 sx1.09 sy.9 | .72 sx1.06 sy.93 | .84 sx.98 sy1.03 | 1",
            "flame": "0 s.2 | .46 s.2 quadOut | .56 s1.05 | .62 s.9 | .68 s1.06 | .78 s.2 | 1 s.2",
        },
        {"flame": "0 d-1 | .46 d0 | .77 d-1"},
    )
    return skeleton


def detonator_icon():
    """The plunger goes into its box, and a star jumps out."""
    skeleton = Skeleton("boosterDetonatorAnim", ATLAS)
    skeleton.bone("box", None, 50, 92)
    skeleton.bone("plunger", "box", 0, -40)
    skeleton.bone("star", "box", 0, -62)
    skeleton.slot("star", "star", [skeleton.drawn("parts/icon-star", gold_star(15))], -1)
    skeleton.slot("plunger", "plunger", [skeleton.drawn("parts/plunger", plunger_rod(), (50, 52))])
    skeleton.slot("box", "box", [skeleton.drawn("parts/detonator", plunger_box(), (50, 92))])
    skeleton.animation(
        "detonateHelper",
        1,
        {
            "plunger": "0 | .26 y-5 | .34 y-5 quadIn | .46 y17 | .6 y17 | .84 y-2 | 1",
            "box": "0 | .3 sy1.03 | .46 sx1.08 sy.88 quadOut | .56 sx.96 sy1.06 | .66 sx1.03 sy.97 | .78 | 1",
            "star": "0 s.3 | .46 s.3 quadOut | .66 y-8 s1.2 r40 | .82 s.2 r80 | 1 s.2",
        },
        {"star": "0 d-1 | .46 d0 | .82 d-1"},
    )
    return skeleton


def smash():
    skeleton = Skeleton("smashEffectAnim", ATLAS)
    pen = Pen("#f29a0c", 4)
    burst = pen.shape(polygon(ring(0, 0, 66, 9, inner=34)), halo("#fff", "#fff2a0@.5", "#ffc13a"))
    flash = skeleton.drawn("parts/flash", burst)
    shard = skeleton.drawn("parts/smash-star", gold_star(13))
    skeleton.bone("flash")
    skeleton.slot("flash", "flash", [flash], -1)
    moves = {"flash": "0 s.2 | .31 s.2 quadOut | .38 s1.05 r12 | .5 s1.15 r18 | .65 s1.2 r20"}
    shows = {"flash": "0 d-1 | .31 d0 a1 | .4 a.9 | .54 a0 | .65 d-1"}
    for i in range(5):
        angle = math.radians(-162 + i * 36)
        x, y = math.cos(angle) * 74, math.sin(angle) * 70
        skeleton.bone(f"star{i}")
        skeleton.slot(f"star{i}", f"star{i}", [shard], -1)
        moves[f"star{i}"] = (
            f"0 s.3 | .32 s.3 quadOut | .5 x{x:.0f} y{y:.0f} s1.1 r{(i - 2) * 50} quadIn | "
            f".65 x{x * 1.15:.0f} y{y + 34:.0f} s.5 r{(i - 2) * 90}"
        )
        shows[f"star{i}"] = "0 d-1 | .32 d0 a1 | .54 a1 | .65 a0"
    skeleton.bone("mallet", None, 78, 52, -84)
    skeleton.slot("mallet", "mallet", [skeleton.drawn("parts/big-mallet", mallet(), GRIP, 1.45)])
    moves[
        "mallet"
    ] = "0 r50 x30 y20 s.4 | .12 r66 s1 | .22 r72 s1.04 quadIn | .32 r-8 x-4 quadOut | .38 r6 | .46 r2 | .54 r14 | .65 r40 x26 s.5"
    shows["mallet"] = "0 a0 | .08 a1 | .54 a1 | .65 a0"
    skeleton.animation("smash", 0.65, moves, shows)
    return skeleton


def wand():
    skeleton = Skeleton("wandEffectAnim", ATLAS)
    pen = Pen(BARK, 4)
    stick = (
        pen.line("M0 0L0 -74", width=15) + pen.line("M0 0L0 -74", "#d98b3a", 8) + pen.line("M-2 -8V-60", "#ffe0a0", 2.6)
    )
    stick += pen.line("M0 -30Q9 -36 12 -45", width=5) + pen.shape(
        curve("10,-44,c 9,-60 20,-68 30,-68,c 30,-54 22,-44 10,-44,c"),
        lin("#c6f25a", "#3d9a2c"),
        width=3,
        rim="#0d5a22",
    )
    tip = curve(ring(0, -92, 34, 5, inner=18), pull=0.3)
    stick += pen.shape(tip, pen.body(GOLD), pen.ellipse(-10, -103, 8, 5, "#fff", 0.9, -35), rim="#8a4b00")
    stick = skeleton.drawn("parts/wand", stick)
    pen = Pen("#f29a0c", 2.4)
    twinkle = skeleton.drawn("parts/twinkle", pen.shape(curve(ring(0, 0, 20, 4, inner=6.4)), "#fffbe0"))
    pen = Pen()
    light = halo("#fff*.95", "#fff2a0*.6@.5", "#ffd23f*0")
    glow = skeleton.drawn("parts/halo", pen.ellipse(0, 0, 60, 60, light))

    skeleton.bone("halo")
    skeleton.slot("halo", "halo", [glow], -1)
    skeleton.bone("wand", None, 84, 84, -34)
    skeleton.slot("wand", "wand", [stick])
    moves = {
        "wand": "0 x30 y24 s.4 r30 | .12 s1 r26 | .26 r-34 x6 y-4 | .38 r20 x-2 | .5 r-8 | .58 | .7 x24 y20 s.4 r20",
        "halo": "0 s.2 | .22 s.2 quadOut | .46 s1 | .58 s1.15 | .7 s.5",
    }
    shows = {"wand": "0 a0 | .08 a1 | .58 a1 | .7 a0", "halo": "0 d-1 | .22 d0 a0 | .36 a1 | .58 a1 | .7 a0"}
    for i in range(8):
        angle, start = math.radians(i * 135), 0.18 + i * 0.04
        x, y = math.cos(angle) * (26 + i % 3 * 13), math.sin(angle) * (26 + i % 2 * 16)
        skeleton.bone(f"twinkle{i}", None, round(x), round(y))
        skeleton.slot(f"twinkle{i}", f"twinkle{i}", [twinkle], -1)
        moves[
            f"twinkle{i}"
        ] = f"0 s.1 | {start:.2f} s.1 quadOut | {start + .1:.2f} s1.1 r45 | {start + .22:.2f} y16 s.1 r90"
        shows[f"twinkle{i}"] = f"0 d-1 | {start:.2f} d0 | {start + .22:.2f} d-1"
    skeleton.animation("wand", 0.7, moves, shows)
    return skeleton


def flying_dragon():
    """Its fire begins at the origin's left edge; the row that burns lies 174 below the origin."""
    skeleton = Character("drillAnim", ATLAS, "parts/dragon", character("dragon"), 0.95, (-250, -92))
    pen = Pen("#a8280c", 4.6)
    fire = skeleton.drawn("parts/dragon-flame", flame(pen, 138, 46))
    skeleton.bone("flame", "head", -74, 12, -13)
    skeleton.slot("flame", "flame", [fire])
    skeleton.animation(
        "fly",
        0.5,
        {
            "figure": "0 y4 | .25 y-7 | .5 y4",
            "wing-near": "0 r-24 sy1.05 quadOut | .2 r34 sy.8 quadIn | .5 r-24 sy1.05",
            "wing-far": "0 r-20 sy1.05 quadOut | .2 r34 sy.8 quadIn | .5 r-20 sy1.05",
            "head": "0 r-2 | .3 r3 y-3 | .5 r-2",
            "ear": "0 r6 | .25 r-8 | .5 r6",
            "mouth": "0 sy1.25 | .25 sy1.12 | .5 sy1.25",
            "tail": "0 r7 | .27 r-7 | .5 r7",
            "arm": "0 | .25 r14 | .5",
            "leg-near": "0 r-22 | .25 r-14 | .5 r-22",
            "leg-far": "0 r-26 | .25 r-18 | .5 r-26",
            "flame": "0 linear | .08 sx.88 sy1.12 linear | .17 sx1.06 sy.92 linear | .25 sx.9 sy1.08 linear | .33 sx1.04 sy.95 linear | "
            ".42 sx.92 sy1.1 linear | .5",
        },
        plays=0,
    )
    skeleton.start = "fly"
    return skeleton


def fireworks():
    """A spark rises and opens into a flower of three rings."""
    skeleton = Skeleton("fireworksAnim", ATLAS)
    moves, shows = {}, {}
    rings = (
        ("outer", 68, 12, ("#d8f2ff", "#5cc4ff")),
        ("middle", 50, 10, ("#fff7b0", "#ffc21f")),
        ("inner", 31, 8, ("#ffd0e2", "#ff5c9a")),
    )
    for i, (name, reach, count, (light, deep)) in enumerate(rings):
        pen = Pen(deep, 2)
        petal = half(f"0,{-reach} {reach * .1},{-reach * .84} {reach * .06},{-reach * .55} 0,{-reach * .38},c")
        shade = lin(light, f"{deep}@.4", f"{deep}*.2")
        body = "".join(
            f'<g transform="rotate({k * 360 / count + i * 9:g})">{pen.fill(petal, shade)}'
            f"{pen.ellipse(0, -reach * 1.06, 2.6, 2.6, light)}</g>"
            for k in range(count)
        )
        skeleton.bone(name)
        skeleton.slot(name, name, [skeleton.drawn(f"parts/burst-{name}", body)], -1)
        late = 0.24 + i * 0.05
        moves[
            name
        ] = f"0 s.1 | {late:.2f} s.1 quadOut | {late + .3:.2f} s1 r{(-1) ** i * 9} quadIn | 1 y14 s1.12 r{(-1) ** i * 14}"
        shows[name] = f"0 d-1 | {late:.2f} d0 a1 | {late + .34:.2f} a1 | .98 a0 | 1 d-1"
    pen = Pen()
    skeleton.bone("rocket")
    skeleton.slot(
        "rocket",
        "rocket",
        [skeleton.drawn("parts/rocket", pen.fill(half("0,-7 4,0 0,46,c"), lin("#fff", "#ffe27a@.3", "#ff9a1f*0")))],
        -1,
    )
    moves["rocket"] = "0 y66 quadOut | .26 y2 sy.5"
    shows["rocket"] = "0 d-1 | .01 d0 | .26 d-1"
    skeleton.animation("idle", 1, moves, shows)
    return skeleton


if __name__ == "__main__":
    for build in (hammer_icon, swap_icon, dragon_icon, detonator_icon, smash, wand, flying_dragon, fireworks):
        build().save(sys.argv[1])
