"""Goals and boosters that have no piece of their own on the board."""
import math

from lib import ui_icons as icons
from lib.ui_parts import coin, heart, leaf, plus_badge
from lib.ui_stories import FEW, basket
from lib.canvas import picture
from lib.pen import *

WOOD_RIM = "#5a2e0a"


def in_middle(p, draw, scale, *badge):
    with p.at(p.width / 2, p.height / 2 - 1, scale):
        draw(p)
    if badge:
        plus_badge(p, *badge)


@picture("common1/helpers/extraMoves", 100, 100, icons.boots, 1.12)
@picture("common1/helpers/extraTime", 100, 100, icons.clock, 1.24)
@picture("common1/tasks/ladybug", 84, 84, icons.ladybird, 0.96)
@picture("common1/tasks/boss", 84, 84, icons.raccoon_mask, 0.96)
def alone(p, draw, scale):
    in_middle(p, draw, scale)


@picture("common1/helpers/movesBonus", 100, 100, icons.boots, 1.08)
@picture("common1/helpers/timeBonus", 100, 100, icons.hourglass, 1.06)
def with_plus(p, draw, scale):
    in_middle(p, draw, scale, 20, 24, 17)  # the lower right corner is the buy button's


@picture("common1/helpers/life", 100, 100)
def life(p):
    heart(p, 50, 49, 84)


@picture("common1/tasks/coin", 84, 84)
def coin_goal(p):
    coin(p, 42, 42, 78)


@picture("common1/tasks/basket", 84, 84)
def basket_goal(p):
    basket(p, 42, 81, 76, FEW)


@picture("common1/helpers/stripes", 100, 100)
def striped_pair(p):
    p.place("art/firstGame/gems/rowBomb4.svg", 38, 34, 62, 8)
    p.place("art/firstGame/gems/columnBomb1.svg", 1, 2, 66, -8)


@picture("common1/helpers/wraps", 100, 100)
def framed_leaf(p):
    p.place("art/firstGame/gems/wrappedBomb3.svg", 5, 5, 90)


@picture("common1/helpers/wand", 100, 100)
def wand(p):
    with p.at(46, 56, turn=42):
        p.stroke("M0 40C-2 24 3 10 0 -10", "#d98b3a", WOOD_RIM, 8, 6.5)
        p.line("M-2 36C-3 24 1 12 -1 -2", "#ffe0a0", 2.6, 0.9)
        p.stroke("M1 18L11 10", "#d98b3a", WOOD_RIM, 4, 5)
    leaf(p, 43, 54, 20, -62)
    p.place("art/common0/fullStar.svg", 42, 5, 54, 14)
    for x, y, s in ((34, 20, 5), (88, 62, 5), (24, 34, 3.4)):
        p.path(
            f"M{x} {y - s}L{num(x + s * .3)} {num(y - s * .3)}"
            f"L{x + s} {y}L{num(x + s * .3)} {num(y + s * .3)}L{x} {y + s}"
            f"L{num(x - s * .3)} {num(y + s * .3)}L{x - s} {y}L{num(x - s * .3)} {num(y - s * .3)}Z",
            "#fff8c0",
            "#c87408",
            1.6,
        )


@picture("common1/helpers/colorBomb", 100, 100)
def rainbow_flower(p):
    petal = curve("0,-8 -13,-24 -11,-40 0,-46 11,-40 13,-24")
    colours = (
        ("#ff9ab0", "#ff4468"),
        ("#ffc88a", "#ff9a2e"),
        ("#fff0a0", "#ffd23f"),
        ("#b5f08a", "#4fc92e"),
        ("#a8e4ff", "#38b9ff"),
        ("#d6b6ff", "#a05cff"),
    )
    p.circle(50, 54, 40, "#2a1040", op=0.35, blur=3)
    for i, (light, deep) in enumerate(colours):
        with p.at(50, 50, turn=60 * i):
            p.path(petal, lin(light, deep), "#3e1a5a", 3)
            p.line("M-5 -37C-4 -40 -2 -41 1 -41", "#fff", 3, 0.85)
    p.circle(50, 50, 14, rad("#fffbe0", "#ffd22e", "#f08c14"), "#7a3a08", 3)
    for x, y in ((46, 54), (54, 53), (50, 47)):
        p.circle(x, y, 1.7, "#a85f06", op=0.7)


@picture("common1/helpers/shuffle", 100, 100)
def whirl(p):
    arrow = "M-41 -3C-38 -26 -20 -41 4 -40L4 -50L24 -33L4 -17L4 -27C-12 -27 -23 -17 -27 -2C-31 4 -41 4 -41 -3Z"
    for turn, light, deep, rim in ((0, "#b5f05a", "#3d9a2c", "#0d5a22"), (180, "#ffdc8c", "#f08c1c", "#7a3a08")):
        with p.at(50, 50, turn=turn):
            p.path(arrow, lin(*((deep, light) if turn else (light, deep)), x2=1), rim, 3)
            p.line("M-34 -8C-30 -22 -18 -33 -4 -34", "#fff", 3, 0.7)
    for name, x, y, turn in ((1, 33, 26, -10), (4, 47, 46, 12), (2, 24, 47, 0)):
        p.place(f"art/firstGame/gems/gem{name}.svg", x, y, 29, turn)


@picture("common1/helpers/neutralizeBomb", 100, 100)
def plastered_bomb(p):
    p.stroke("M62 24C66 10 78 8 86 14", "#e9cf9a", "#4a2410", 4.5, 4.5)
    with p.at(87, 15):
        p.path(polygon(ring(0, 0, 12, 8, inner=5.5), 1.5), "#ffd23f", "#c84a08", 2.4)
        p.circle(0, 0, 3, "#fff")
    with p.at(59, 27, turn=32):
        p.path(box(-11, -8, 22, 15, 4), across("#8a97ad", "#46526b"), "#1a2236", 3)
    p.solid(disc(46, 57, 33), ("#9fb0cf", "#4a5a7d", "#222c48"), "#111828", 3.4)
    p.path("M20 52C21 38 30 29 42 28C34 34 28 42 27 54C25 60 19 59 20 52Z", lin("#fff*.9", "#fff*.15"))
    for turn in (38, -48):
        with p.at(50, 62, turn=turn):
            p.path(box(-24, -8, 48, 16, 8), lin("#ffe6c8", "#f0b98a"), "#8a4a20", 2.6)
    with p.at(50, 62, turn=38):
        p.path(box(-8, -8, 16, 16, 2), "#fff3e0", "#d99a6a", 1.6)
        for x in (-16, 16):
            for y in (-3, 3):
                p.circle(x, y, 1.3, "#c07a4a")


@picture("common1/helpers/animalSupercharge", 100, 100)
def star_acorn(p):
    with p.at(50, 50, turn=14):
        icons.acorn(p)
    p.place("art/common0/fullStar.svg", 27, 39, 48, 8)


@picture("common1/helpers/dragon2", 120, 90)
def flying_dragon(p):
    """Looks and flies to the left."""
    p.place("characters/dragon.svg", 1, 1, 118)


@picture("common1/tasks/virus", 84, 84)
def web_goal(p):
    """The white web needs a dark ground, since goals stand on paper."""
    p.circle(42, 45, 36, "#1a2236", op=0.4, blur=1.8)
    p.circle(42, 42, 37, rad("#8a94b8", "#4a5578", "#2a3352"), "#171d33", 3)
    spokes = [(math.cos(math.radians(45 * i + 22)), math.sin(math.radians(45 * i + 22))) for i in range(8)]
    p.line("".join(f"M42 42L{num(42 + 33 * x)} {num(42 + 33 * y)}" for x, y in spokes), "#fff", 2.4)
    for r in (20, 30):
        ring = ""
        for i, (x, y) in enumerate(spokes):
            x2, y2 = spokes[(i + 1) % 8]
            ring += (
                f"M{num(42 + r * x)} {num(42 + r * y)}"
                f"Q{num(42 + r * .38 * (x + x2))} {num(42 + r * .38 * (y + y2))} {num(42 + r * x2)} {num(42 + r * y2)}"
            )
        p.line(ring, "#fff", 2.2)
    p.solid(disc(42, 42, 13), ("#ffffff", "#e3e9f5", "#a9b6d0"), "#3a4566", 2.4, shadow=False)
    p.line("M34.5 41Q37 44 39.5 41M44.5 41Q47 44 49.5 41M39 47.5Q42 45.5 45 47.5", "#3a4566", 2)
