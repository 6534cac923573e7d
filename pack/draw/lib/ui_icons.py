"""Small things with a rim, drawn round (0, 0) and about 80 high."""
import math

from lib.ui_parts import GOLD, PAPER, coin, heart, leaf, small_star
from lib.pen import *

BROWN_RIM = "#5a2e0a"


def arrow(p, colours=("#ffe680", "#f7a81e"), rim="#7a3a08"):
    """Points right."""
    p.path("M-20 -9H2V-22L24 0L2 22V9H-20Z", rim, rim, 7)
    p.path("M-20 -9H2V-22L24 0L2 22V9H-20Z", lin(*colours), colours[0], 1.5)


def sack(p, mark=None):
    """Tied sack of cloth; `mark` is drawn on its belly."""
    body = curve("-11,-14 -27,4 -33,24 -24,38 0,41 24,38 33,24 27,4 11,-14")
    p.path(curve("-11,-16 -20,-32,c -9,-29 0,-36 9,-29 20,-32,c 11,-16"), lin("#ffe0a0", "#d98b3a"), BROWN_RIM, 3)
    p.solid(body, ("#ffe6b0", "#eeb060", "#b9722c"), BROWN_RIM, 3)
    p.line("M-23 26C-25 14 -19 4 -13 -3", "#fff", 3.4, 0.7)
    p.stroke("M-12 -15C-5 -11 5 -11 12 -15", "#e2384d", "#6d0a1f", 4.5)
    if mark:
        mark()


def task_list(p):
    """Sheet with ticked lines."""
    p.path(box(-26, -36, 52, 72, 7), lin(*PAPER), BROWN_RIM, 3.2)
    p.path(box(-12, -42, 24, 12, 5), lin("#ffdc8c", "#c9802c"), BROWN_RIM, 3)
    for y in (-17, 3, 23):
        p.line(f"M-1 {y}H17", "#b98a4a", 5)
        p.line(f"M-18 {y}l4 5l7 -10", "#2f7d1c", 4.6)


def raccoon_mask(p):
    """Face of the thief behind his mask."""
    for flip in (False, True):
        with p.at(flip=flip):
            p.path(
                "M-34 -14C-38 -30 -32 -40 -22 -38C-14 -36 -10 -30 -8 -26Z", lin("#aab4c6", "#5a6680"), "#23304f", 3.2
            )
            p.path("M-29 -20C-31 -29 -28 -33 -22 -32C-18 -31 -16 -29 -15 -26Z", "#39415c")
    face = curve("0,-31 22,-29 34,-8 40,14,c 24,26 0,35 -24,26 -40,14,c -34,-8 -22,-29")
    p.solid(face, ("#ffffff", "#dfe5f0", "#97a3bc"), "#23304f", 3.2)
    p.path("M-6 -30L0 -8L6 -30C2 -31 -2 -31 -6 -30Z", "#6a7690")
    mask = curve("0,-6 16,-16 34,-9 37,4 24,14 8,8 0,5 -8,8 -24,14 -37,4 -34,-9 -16,-16")
    p.path(mask, lin("#8a5be0", "#4a2296"), "#23104f", 3)
    for side in (-1, 1):
        p.ellipse(side * 17, -1, 8, 8.5, "#fff", "#23104f", 2)
        p.circle(side * 15, 0, 4.8, "#1a0c14")
        p.circle(side * 15 - 1.6, -2, 1.8, "#fff")
        p.line(f"M{side * 28} -13L{side * 9} -6", "#23104f", 4.5)
    p.path("M-7 14C-7 10 7 10 7 14C7 18 3 21 0 21C-3 21 -7 18 -7 14Z", "#2a2035")
    p.ellipse(-2, 13.5, 2.4, 1.3, "#fff", op=0.8)
    p.line("M-9 26C-4 23 5 23 11 27", "#23304f", 2.8)


def hourglass(p):
    glass = "M-18 -30C-18 -12 -5 -8 -5 0C-5 8 -18 12 -18 30H18C18 12 5 8 5 0C5 -8 18 -12 18 -30Z"
    p.path(glass, across("#e6fbff", "#b9e6f2", "#8fc8e0"), "#234a66", 3)
    p.path("M-13 -18C-10 -9 -3 -6 0 -2C3 -6 10 -9 13 -18C5 -15 -5 -21 -13 -18Z", "#ffc02e", "#a85f06", 1.6)
    p.path("M-15 28C-14 18 -5 16 0 11C5 16 14 18 15 28Z", "#ffc02e", "#a85f06", 1.6)
    p.line("M0 -2V12", "#ffc02e", 2)
    p.line("M-12 -25C-12 -19 -10 -15 -7 -12", "#fff", 3, 0.9)
    for y in (-38, 29):
        p.path(box(-25, y, 50, 10, 5), lin("#ffdc8c", "#e08a2c", "#b65b14"), BROWN_RIM, 3)


def gift(p, wrap=("#8be04a", "#3d9a2c"), rim="#143f0c"):
    p.path(box(-28, -10, 56, 46, 6), lin(*wrap), rim, 3.2)
    p.path("M-6 -8H6V35H-6Z", lin("#ff8d98", "#c8283c"))
    p.path(box(-33, -20, 66, 17, 5), lin(wrap[0], wrap[1]), rim, 3.2)
    p.path("M-7 -18.5H7V-4.5H-7Z", lin("#ff8d98", "#c8283c"))
    for flip in (False, True):
        with p.at(0, -21, flip=flip):
            p.path(curve("0,1 6,-12 20,-17 25,-8 16,1"), lin("#ff9aa4", "#c8283c"), "#6d0a1f", 3)
    p.circle(0, -22, 5.5, "#e2384d", "#6d0a1f", 2.8)
    p.line("M-27 -15H-13", "#fff", 3, 0.8)


def scroll(p):
    p.path("M-22 -30H24C30 -30 30 -20 26 -20V24C26 34 18 34 18 34H-20Z", lin(*PAPER), BROWN_RIM, 3.2)
    p.path(
        "M-30 -22C-30 -34 -14 -34 -14 -24V30C-14 38 -4 38 -4 28H30C30 40 22 40 16 40H-12C-22 40 -24 34 -24 28V-16H-30Z",
        lin("#fff0c8", "#e9bd72"),
        BROWN_RIM,
        3.2,
    )
    for y, w in ((-16, 22), (-5, 26), (6, 20)):
        p.line(f"M-4 {y}h{w}", "#b98a4a", 4)
    p.circle(17, 20, 6.5, "#e2384d", "#6d0a1f", 2.4)


def book(p):
    """Open story book with a heart."""
    p.path(
        "M-38 -22C-24 -30 -8 -28 0 -20C8 -28 24 -30 38 -22V28C24 22 8 24 0 32C-8 24 -24 22 -38 28Z",
        lin("#d8324a", "#8a1029"),
        "#560518",
        3.2,
    )
    for flip in (False, True):
        with p.at(flip=flip):
            p.path("M0 -17C-8 -25 -22 -27 -33 -22V21C-22 17 -8 19 0 27Z", across("#fffaf0", "#ffeec4"), BROWN_RIM, 2.4)
    for y in (-12, -3, 6):
        p.line(f"M-26 {y}C-20 {y - 2} -13 {y - 1} -8 {y + 3}", "#b98a4a", 3)
    heart(p, 17, -1, 19)


def reels(p):
    """Hollow log with three windows and a lever."""
    p.line("M38 4V-22", "#7a4a1c", 5)
    p.circle(38, -27, 7.5, rad("#ff9aa8", "#e2384d", "#9c1230"), "#560518", 2.6)
    p.path(box(-42, -27, 78, 56, 17), lin("#d99a52", "#8a5524@.5", "#5f3612"), BROWN_RIM, 3.4)
    p.line("M-29 -22H24", "#ffdf9e", 2.4, 0.8)
    for x in (-26, -3, 20):
        p.path(box(x - 10.5, -15, 21, 32, 4.5), lin("#e3c795", "#fffdf0@.3", "#fff6da@.7", "#d9b878"), BROWN_RIM, 2.2)
        coin(p, x, 1, 19)


def cup(p, metal=GOLD, mark=True):
    for flip in (False, True):
        with p.at(flip=flip):
            p.stroke("M-20 -24C-38 -28 -38 -2 -16 0", metal.middle, metal.rim, 5.5, 5)
    p.path("M-6 8H6L8 22H-8Z", across(metal.light, metal.deep), metal.rim, 2.8)
    p.path(box(-20, 21, 40, 14, 5), lin("#b27638", "#6b3e16"), "#3a1c06", 2.8)
    bowl = "M-24 -34H24C25 -10 18 10 0 12C-18 10 -25 -10 -24 -34Z"
    p.solid(bowl, (metal.light, metal.middle, metal.deep), metal.rim, 3)
    p.path(box(-27, -38, 54, 9, 4.5), lin(metal.light, metal.middle), metal.rim, 2.8)
    p.line("M-16 -24C-16 -12 -13 -4 -7 2", "#fff", 4, 0.85)
    if mark:
        leaf(p, -6, -5, 17, 0)


PUZZLE = (
    "M-28 -20H-10C-14 -34 10 -34 6 -20H26V-2C38 -7 40 17 26 12V32H8C12 20 -12 20 -8 32H-28V12C-16 16 -16 -6 -28 -2Z"
)


def puzzle(p):
    p.solid(PUZZLE, ("#b9e6ff", "#4aaef0", "#1f6fc4"), "#0a2850", 3.2)
    p.line("M-21 -13H-9", "#fff", 4, 0.85)


def cloud(p, slash=False):
    d = "M-22 18C-36 18 -38 -1 -24 -4C-24 -20 -4 -26 5 -14C16 -20 28 -10 25 0C38 2 36 18 24 18Z"
    p.solid(d, ("#ffffff", "#e2f1fb", "#9ec4e0"), "#2c4a6b", 3.2)
    if slash:
        p.stroke("M-25 24L26 -23", "#e2384d", "#560518", 6, 5)


def crown(p):
    """72 wide, 60 high."""
    d = "M-31 22L-36 -12L-17 2L0 -26L17 2L36 -12L31 22C12 28 -12 28 -31 22Z"
    p.solid(d, ("#fff3a0", "#ffc526", "#e88a0c"), "#8a4b00", 3.6)
    p.line("M-25 16C-10 21 10 21 25 16", "#fff6c4", 3, 0.9)
    for x, y, colour in ((-36, -14, "#ff5a74"), (0, -28, "#46b6f5"), (36, -14, "#ff5a74")):
        p.circle(x, y, 5.5, colour, "#8a4b00", 2.6)


def padlock(p, metal=GOLD):
    p.stroke("M-15 -4V-16C-15 -38 15 -38 15 -16V-4", "#dbe3e8", "#2c3b42", 7, 6)
    p.solid(box(-26, -8, 52, 42, 10), (metal.light, metal.middle, metal.deep), metal.rim, 3.4)
    p.path("M-5 22L-3 12A7 7 0 1 1 3 12L5 22Z", metal.rim)
    p.line("M-18 -1H6", "#fff", 3.4, 0.8)


def clock(p, rim=BROWN_RIM):
    p.circle(0, 2.5, 32, rim, op=0.45)
    p.circle(0, 0, 32, lin("#ffdc8c", "#e08a2c", "#b65b14"), rim, 3.4)
    p.circle(0, 0, 23, lin("#fffdf4", "#ffe9b8"), rim, 2.4)
    for i in range(4):
        a = math.radians(90 * i)
        p.circle(17 * math.cos(a), 17 * math.sin(a), 2.2, "#b98a4a")
    p.line("M0 0V-13M0 0L9 6", "#40210a", 4.4)
    p.circle(0, 0, 3, "#e2384d")
    p.path("M-26 -6C-24 -18 -14 -26 -2 -27C-12 -22 -20 -15 -22 -5C-23 -2 -27 -2 -26 -6Z", "#fff", op=0.7)


def boots(p):
    """A pair of hiking boots, one a step ahead."""
    rim = "#5a1e04"
    boot = "M-15 -27H8C8 -17 8 -9 13 -6C24 -4 32 4 32 14C32 18 31 20 28 20H-16C-20 12 -13 -10 -15 -27Z"
    steps = ((11, -11, 0.86, -16, ("#f09a5a", "#c85a22", "#8f3408")), (-8, 7, 1, 0, ("#ffbe82", "#e87a34", "#b04a10")))
    for x, y, size, turn, face in steps:
        with p.at(x, y, size, turn):
            p.path("M-19 17H33C35 24 33 28 27 28H4L0 25L-4 28H-16C-20 27 -21 22 -19 17Z", "#fff0c8", rim, 3)
            p.solid(boot, face, rim, 3, shadow=False)
            p.path("M17 -3C26 -1 32 5 32 14V18H18C20 10 20 4 17 -3Z", face[2], rim, 2.4, op=0.45)
            p.path(box(-19, -36, 31, 13, 6.5), lin("#fffaf0", "#f0d5a0"), rim, 2.8)
            p.line("M0 -15L10 -12M1 -7L12 -4", rim, 5.4)
            p.line("M0 -15L10 -12M1 -7L12 -4", "#fff6dc", 2.6)
            p.line("M-9 -16V2", "#fff", 3.4, 0.65)


def mammoth(p):
    """Head of the small mammoth."""
    rim = "#4a2410"
    for flip in (False, True):
        with p.at(flip=flip):
            p.solid(
                curve("-20,-20 -36,-22 -41,-6 -33,10 -22,8"), ("#d99a6a", "#b06a3c", "#7a4020"), rim, 3, shadow=False
            )
            p.path("M-12 14C-24 18 -30 28 -24 38C-20 32 -14 28 -7 24Z", lin("#fffdf0", "#eed9a6"), rim, 2.8)
    p.solid(
        curve("0,-35 18,-32 29,-14 27,8 14,20 0,22 -14,20 -27,8 -29,-14 -18,-32"),
        ("#e8ae7c", "#bd7646", "#834824"),
        rim,
        3.2,
    )
    p.path(
        curve("-16,-26,c -12,-38 -3,-35 1,-43,c 6,-35 14,-37 15,-26,c 8,-21 0,-24 -8,-21"),
        lin("#a85a30", "#7a3c1c"),
        rim,
        2.8,
    )
    trunk = "M0 4C-1 18 -3 26 2 32C6 37 13 34 12 28"
    p.stroke(trunk, "#c98254", rim, 12, 5.5)
    for y in (12, 19, 26):
        p.line(f"M-4 {y}h6", rim, 1.8, 0.5)
    for side in (-1, 1):
        p.ellipse(side * 13, -4, 6, 7.4, "#fff", rim, 2)
        p.ellipse(side * 12, -3, 4, 5.4, "#1a0c14")
        p.circle(side * 12 - 1.4, -5.4, 1.8, "#fff")
        p.ellipse(side * 20, 8, 4.4, 2.8, "#ff8a6a", op=0.6)


def stand(p):
    """Victory stand with a star on top."""
    for x, y, w, face in (
        (-38, 4, 26, ("#e6eef2", "#9fb0ba")),
        (12, 12, 26, ("#f0b070", "#a8622a")),
        (-14, -8, 28, ("#ffe680", "#e88a0c")),
    ):
        p.path(box(x, y, w, 34 - y, 4), lin(*face), BROWN_RIM, 3)
        p.line(f"M{x + 6} {y + 6}H{x + w - 8}", "#fff", 2.8, 0.8)
    small_star(p, 0, -25, 30)


def puddle_leaf(p, percent=True):
    """Leaf with a percent sign."""
    d = "M-30 26C-38 -8 -12 -36 32 -34C38 8 10 36 -30 26Z"
    p.solid(d, ("#d6ff8a", "#63c53a", "#2f7d1c"), "#0d4a1c", 3.2)
    p.line("M-36 34L-26 24", "#0d4a1c", 8)
    p.line("M-36 34L-26 24", "#8fdc4a", 3.4)
    if percent:
        for width, colour in ((11, "#0d4a1c"), (6, "#fff")):
            p.line("M-10 14L12 -14", colour, width)
            p.circle(-9, -9, 5.6, None, colour, width * 0.8)
            p.circle(11, 10, 5.6, None, colour, width * 0.8)


def ladybird(p):
    """Seen from above, head up."""
    for flip in (False, True):
        with p.at(flip=flip):
            p.line("M-20 -8L-32 -14M-23 6H-35M-20 20L-31 27", "#2a1420", 4)
            p.line("M-5 -28C-7 -35 -11 -38 -15 -38", "#2a1420", 3)
    p.circle(0, -19, 14, "#3a2030", "#1a0c14", 3)
    for side in (-1, 1):
        p.circle(side * 6.5, -24, 4, "#fff")
        p.circle(side * 6, -25, 2, "#1a0c14")
    p.solid(
        curve("0,-21 18,-15 26,4 19,24 0,34 -19,24 -26,4 -18,-15"), ("#ff9a7a", "#ee3a3a", "#a8142e"), "#4a0618", 3.4
    )
    p.line("M0 -20V33", "#4a0618", 3)
    for x, y, r in ((-12, -4, 4.6), (12, -4, 4.6), (-10, 13, 4.8), (10, 13, 4.8)):
        p.circle(x, y, r, "#3a0a18")
    p.path("M-19 -2C-18 -11 -11 -16 -4 -16C-9 -12 -13 -8 -14 -1Z", "#fff", op=0.75)


def magnifier(p):
    p.stroke("M10 10L26 26", "#c9802c", BROWN_RIM, 9, 5)
    p.circle(-4, -4, 19, "#e6fbff", BROWN_RIM, 10)
    p.circle(-4, -4, 19, None, "#f0a83a", 4.6)
    p.line("M-14 -8C-12 -13 -8 -15 -3 -15", "#fff", 3.6)


def amber(p, size=1):
    """The second currency: a drop of amber."""
    with p.at(scale=size):
        d = "M0 -36C4 -26 27 -4 27 12C27 28 15 37 0 37C-15 37 -27 28 -27 12C-27 -4 -4 -26 0 -36Z"
        p.solid(d, ("#fff0a0", "#ffa41e", "#d05a04"), "#7a2c00", 3.4)
        p.ellipse(3, 26, 15, 6, "#ffe680", op=0.6)
        p.path(
            "M-17 11C-17 0 -8 -11 -3 -17C0 -20 3 -17 1 -13C-4 -5 -9 3 -9 13C-9 18 -17 18 -17 11Z",
            lin("#fff*.95", "#fff*.2"),
        )
        p.path(curve("4,4 9,10 4,17 -1,10"), "#8a3a00", op=0.55)
        p.line("M4 6V-2M4 6L10 2M4 6L-2 2", "#8a3a00", 1.8, 0.55)


def globe(p):
    """Round slice of wood with a map."""
    p.circle(0, 2.5, 35, "#3a1c06", op=0.45)
    p.circle(0, 0, 35, lin("#c07a38", "#7a4217"), "#3a1c06", 3.2)
    p.circle(0, 0, 28, rad("#d8f6ff", "#7cc8ee", "#3f9cd0"), BROWN_RIM, 2.6)
    with p.at(clip=disc(0, 0, 27)):
        p.path(curve("-30,-16 -14,-24 0,-18 -2,-6 -12,-2 -10,10 -22,12 -30,4"), "#7fd63e", "#1f5a12", 2.2)
        p.path(curve("4,2 16,-6 30,-4 30,20 12,26 6,14"), "#7fd63e", "#1f5a12", 2.2)
    p.path("M-20 -10C-17 -19 -8 -24 2 -24C-6 -20 -12 -15 -14 -8Z", "#fff", op=0.6)


def acorn(p):
    p.stroke("M0 -34C0 -42 4 -45 8 -46", "#a8642a", "#3a1c06", 5, 5)
    p.solid(
        curve("0,42,c -9,34 -27,26 -30,4 -26,-10 0,-14 26,-10 30,4 27,26 9,34"),
        ("#ffe08a", "#f5a23a", "#b8601a"),
        BROWN_RIM,
        3.3,
    )
    cap = curve("-36,-4 -34,-24 -14,-36 0,-37 14,-36 34,-24 36,-4 18,0 0,-2 -18,0")
    p.path(cap, rad("#d99a5a", "#a0622c", "#6b3a14"), "#3a1c06", 3.3)
    with p.at(clip=cap):
        for i in range(-5, 6):
            p.line(f"M{i * 9 - 14} 4L{i * 9 + 14} -40M{i * 9 + 14} 4L{i * 9 - 14} -40", BROWN_RIM, 1.8, 0.5)
    p.line("M-27 -14C-24 -24 -14 -30 -4 -31", "#ffe0b0", 3.4, 0.8)
    p.line("M-19 8C-18 17 -14 24 -9 28", "#fff", 4, 0.8)
