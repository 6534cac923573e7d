"""What stands in the way: crates, stones, toadstools, cages."""
import math
import random
import sys

from lib.motion import *
from lib.pen import *


def fall_apart(t, parts, seed, reach=30, fall=34, spin=150, start=0.08, gone=(0.5, 1.04)):
    """Parts, each with its middle as (svg, x, y), push apart, turn over, drop and fade."""
    dice = random.Random(seed)
    u, text = max(0, t - start) / (1 - start), ""
    for content, x, y in parts:
        dx = (x - 42) * 0.25 + dice.uniform(-6, 6)
        lift = dice.uniform(10, 22)
        turn = dice.uniform(-spin, spin)
        text += at(
            content,
            x + dx * ease_out(u) * reach / 30,
            y - lift * math.sin(math.pi * min(1, u * 1.3)) + fall * u * u,
            1 - 0.62 * ease_out(u),
            turn * ease_out(u, 1.5),
            (x, y),
            round(1 - ramp(t, *gone), 2),
        )
    return text


# ---- crate ----


def crate_breaks(t, i):
    """The open crate bulges, then boards and apples tumble."""
    lines = drawing("art/game2/gems/blocker.svg").split("\n")
    if i == 0:
        return "".join(lines)
    middles = [None, (42, 33), (42, 26), (24, 31), (60, 31), (42, 27), (42, 44), (42, 57), (42, 71), (13, 57), (71, 57)]
    order = (1, 2, 6, 7, 8, 9, 10, 3, 4, 5)
    parts = [(lines[k], *middles[k]) for k in order]
    dust = scatter(t, [circle(0, 0, 7, halo("#f0d9b0*0.9", "#c9a26a*0"))], 42, 62, 36, 2, count=8, fall=-6, spin=0)
    chips = scatter(
        t, [path("M-5 -2L5 -3L6 1L-4 3Z", WOOD_LIGHT, WOOD_RIM, 1.8)], 42, 52, 38, 5, count=8, size=(0.6, 1.1), fall=18
    )
    return (
        fade(lines[0], round(1 - ramp(t, 0, 0.5), 2))
        + dust
        + fall_apart(t, parts, 4, reach=16, fall=14, spin=70)
        + chips
    )


# ---- stones ----


SLABS = lin("#dbe6e0", "#a5b5b2@0.4", "#62757a"), lin("#f2f7f3", "#c9d6d2@0.4", "#8da0a2")
STONE_RIM = "#2c3b42"
RUNES = [
    "M-4.5 4.5C-6 -1 -1 -6 5 -5C6 1 1 6 -4.5 4.5ZM-4.5 4.5L1.5 -1.5",
    "M-5 -3C-2 -7 2 1 5 -3M-5 3C-2 -1 2 7 5 3",
    "M0 -5.5L5.5 0L0 5.5L-5.5 0Z",
    "M.5 .5C1.5 -2 -2.5 -2.5 -2.5 .5C-2.5 4 3 4.5 4.5 1C6 -3 1 -6 -2.5 -5",
    "M-4 4.5V0C-4 -7 4 -7 4 0V4.5M-6 4.5H-2M2 4.5H6",
]


def slab(left, right, top, height):
    h, bottom, middle = height, top + height, top + height / 2
    return (
        f"M{num(left)} {num(middle)}C{num(left)} {num(top + h * .1)} {num(left + h * .25)} {num(top)} {num(left + h * .55)} {num(top)}L{num(right - h * .6)} {num(top)}"
        f"C{num(right - h * .2)} {num(top)} {num(right)} {num(top + h * .15)} {num(right)} {num(middle)}C{num(right)} {num(top + h * .9)} {num(right - h * .25)} {num(bottom)} {num(right - h * .55)} {num(bottom)}"
        f"L{num(left + h * .5)} {num(bottom)}C{num(left + h * .2)} {num(bottom)} {num(left)} {num(top + h * .85)} {num(left)} {num(middle)}Z"
    )


def rune(d, x, y, scale):
    lines = line(d, "#1e3a40", 5.2) + line(d, "#5dffe0", 5, op=0.7, blur=1.6) + line(d, "#c9fff2", 2.4)
    return at(lines, x, y, scale)


def stone(height, edges):
    """A pile of slabs, light and dark in turn, a rune on each, moss on top."""
    text, step = ground(), height * 0.94
    for k, (left, right) in enumerate(edges):
        top, middle = 78 - height - k * step, (left + right) / 2
        text += path(slab(left, right, top, height), SLABS[k % 2], STONE_RIM, 2.6)
        shine = f"M{num(left + height * .34)} {num(top + height * .26)}L{num(middle - height * .6)} {num(top + height * .22)}"
        text += line(shine, "#fff", max(2, height * 0.1), op=0.75)
        text += ellipse(middle, top + height / 2, height * 0.95, height * 0.42, halo("#3fe0cc*0.8", "#3fe0cc*0"))
        text += rune(RUNES[k], middle, top + height * 0.52, height / 17)
    left, top = edges[-1][0] + 5, 78 - height - (len(edges) - 1) * step
    moss = "M0 4.5C2.2 -3 15.3 -4 21.7 -1.5C24.7 3.5 16.7 5 14.2 3.5C10.9 9 6.1 8 6.1 5C3.3 8 -1.1 8 0 4.5Z"
    return text + path(
        moss,
        lin("#a8dc5a", "#4f9a34"),
        "#2b5a22",
        2,
        t=f"translate({num(left - 4)} {num(top - 1)}) scale({num(min(1, height / 21))})",
    )


# From the second slab on, a pile grows in height with every slab, so that it can be told from afar.
PILES = {
    2: (26, [(5, 79), (13, 71)]),
    3: (21.5, [(5, 79), (10, 74), (17, 66)]),
    4: (18.3, [(5, 79), (9, 76), (13, 70), (20, 64)]),
    5: (15.6, [(5, 79), (8, 77), (11, 72), (16, 69), (23, 62)]),
}

CHIPS = [
    path("M-9 2L-4 -8L6 -7L9 1L2 8L-6 7Z", lin("#f4f6f6", "#c3c9cb", "#8f989c"), "#4c5458", 2.2)
    + line("M-4 -4L3 -4.5", "#fff", 2, op=0.9),
    path("M-6 -3L2 -6L7 0L1 6L-5 4Z", lin("#f4f6f6", "#a9b1b5"), "#4c5458", 2),
    path("M-4 -2L1 -4L4 1L-1 4Z", "#dfe4e6", "#4c5458", 1.8),
]
DUST = circle(0, 0, 10, halo("#f2f4f4*0.95", "#dfe4e4*0.7@0.6", "#c9d0d0*0"))


def stone_breaks(t, i):
    """Grey, so that the program can colour it by the stage."""
    t = 0.06 + t * 0.92
    dust = scatter(t, [DUST], 40, 46, 27, 3, count=9, size=(1.1, 1.7), fall=-6, spin=0, start=8)
    flash = circle(40, 42, 30, halo("#fff*0.9", "#fff*0.5@0.4", "#fff*0"), op=round(1 - ramp(t, 0, 0.35), 2))
    return dust + flash + scatter(t, CHIPS, 40, 42, 35, 12, count=13, size=(0.75, 1.25), start=7, fall=18)


def rune_glow(t, i):
    """Light that climbs up the pile; added to what lies below."""
    y, strong = 72 - 44 * t, math.sin(math.pi * (0.08 + 0.84 * t))
    text = ellipse(42, y, 33, 13, halo("#8fffe6*0.85", "#3fd9bf*0.45@0.5", "#0a4a44*0"), op=round(strong, 2))
    text += ellipse(42, y, 15, 6, halo("#fff*0.95", "#8fffe6*0"), op=round(strong, 2))
    for k, x in enumerate((24, 37, 49, 61)):
        rise = (t * 1.3 + k * 0.23) % 1
        text += circle(x, y + 10 - 22 * rise, 1.8, "#d9fff6", op=round(strong * (1 - rise), 2))
    return text


# ---- toadstool ----


CAP = "M-23 1C-23 -15 -12 -24 0 -24C12 -24 23 -15 23 1C23 6.5 12 8.5 0 8.5C-12 8.5 -23 6.5 -23 1Z"


def cap():
    dots = "".join(
        ellipse(x, y, a, b, "#fffdf4", op=0.97)
        for x, y, a, b in ((-10, -9, 4.6, 4), (6, -15, 5, 3.8), (14, -3, 4, 4.2), (-17, 3, 2.6, 2.6), (1, -2, 3.2, 2.8))
    )
    text = path(CAP, rad("#ff9a8a", "#f23c40", "#b31226", cx=0.36, cy=0.2))
    text += clip(line(CAP, "#7a0a1c", 8, t="translate(-2 -3)", op=0.3) + dots, path(CAP)) + line(CAP, "#6b0a18", 2.6)
    return text + gloss(
        "M-18 -3C-17 -13 -10 -19 -3 -20C0 -20 0 -17 -3 -16C-9 -14 -13 -10 -14 -3C-15 0 -18 0 -18 -3Z", 0.9, 0.2
    )


def stem(face=True):
    d = "M-8 -3C-6 5 -7 11 -10 17C-11 22.5 11 22.5 10 17C7 11 6 5 8 -3Z"
    text = path(d, lin("#d9bd92", "#fff6e0@0.4", "#e8cfa0"), "#6b4220", 2.3)
    if face:
        text += (
            circle(-3.6, 9.5, 1.7, "#3a1c0c")
            + circle(3.6, 9.5, 1.7, "#3a1c0c")
            + line("M-2 13.5C-1 15 1 15 2 13.5", "#3a1c0c", 1.5)
        )
    return text


def toadstool(x=31, y=30):
    return ellipse(x, y + 20, 20, 4.2, "#08140f", op=0.55) + at(stem() + cap(), x, y + 0.5)


def toadstool_picked(t, i):
    """The cap jumps off; the stem ducks into the grass. Its slot's middle lies at (40, 76)."""
    x, y = 40, 74.5
    up = ease_out(t, 1.8)
    sink = ease_in(max(0, t - 0.25) / 0.75, 1.6)
    text = ellipse(x, y + 20, 20 - 9 * sink, 4.2, "#08140f", op=round(0.55 - 0.2 * sink, 2))
    text += clip(
        at(stem(), x, y + 20 + 21 * sink, (1 + 0.15 * sink, 1 - 0.3 * sink), pivot=(0, 19.5)),
        rect(0, 0, 80, y + 21.5, 0, "#000"),
    ) + sprout(x, y + 20, 0.55 * sink)
    if t > 0.05:
        text += scatter(
            t,
            [circle(0, 0, 2.6, "#fffdf4"), circle(0, 0, 2, "#ffd0c8")],
            x,
            y - 4,
            26,
            5,
            count=8,
            start=8,
            fall=-4,
            spin=0,
        )
    squash = (1 + 0.1 * math.sin(t * 12) * (1 - t), 1 - 0.1 * math.sin(t * 12) * (1 - t))
    return text + at(
        cap(),
        x + 9 * up,
        y + 0.5 - 50 * up,
        tuple(s * (1 - 0.3 * t) for s in squash),
        24 * up,
        op=round(1 - ramp(t, 0.6, 1.08), 2),
    )


def sprout(x, y, size):
    """Two little leaves that mark where the next toadstool grows."""
    leaf = path("M0 0C-3 -8 -11 -11 -16 -8C-14 -2 -7 2 0 0Z", lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2)
    return at(at(leaf) + at(leaf, scale=(-1, 1)), x, y, size) if size > 0 else ""


def toadstool_grows(t, i):
    """Out of the sprout: the cap first, then the stem, a little too tall, then at rest."""
    x, y = 31, 30
    up = ease_out(t * 1.35, 2)
    settle = 1 + 0.07 * math.sin(math.pi * ramp(t, 0.55, 1))
    text = ellipse(x, y + 20, 11 + 9 * up, 4.2, "#08140f", op=round(0.35 + 0.2 * up, 2))
    grown = at(stem() + cap(), x, y + 20, (up * (2 - settle), up * settle), pivot=(0, 19.5)) if i else ""
    return text + grown + sprout(x, y + 20, 0.55 * (1 - ramp(t, 0.5, 0.95)))


# ---- cages ----


CAGE = "M12 70L12 40C12 20 25 10 42 10C59 10 72 20 72 40L72 70"


def captive():
    """The cage's inside, with the bird."""
    text = ground() + path(CAGE + "Z", lin("#3a2413", "#22140a"), WOOD_RIM, 7)
    text += line("M24 70L24 36C24 24 32 14 42 12M60 70L60 36C60 24 52 14 42 12", "#7d4a1e", 3.4)
    bird = path(
        "M42 70C27 70 21.5 59 22 47C22.5 34 31 26 42 26C53 26 61.5 34 62 47C62.5 59 57 70 42 70Z",
        rad("#fff2a0", "#ffd53a", "#ee9a12", cx=0.36, cy=0.3, r=0.8),
        "#8a4b00",
        2.4,
    )
    bird += line("M42 27C40 22 42 19 45 18.5M42 27C43.5 23.5 46 22 49 22.5", "#8a4b00", 2.6)
    bird += path("M26 41C27 34 32 30 38 30C34 33 30 37 29 42C28 44 26 44 26 41Z", "#fff", op=0.75)
    for side in (-1, 1):
        bird += circle(42 + side * 8.5, 41, 5, "#2a1608") + circle(40.5 + side * 8.5, 39, 1.9, "#fff")
        bird += circle(42 + side * 14.5, 47.5, 3, "#ff8a5c", op=0.7)
    bird += path(
        "M37.5 44.5C40 42.5 44 42.5 46.5 44.5C45.5 48 43.5 49.5 42 49.5C40.5 49.5 38.5 48 37.5 44.5Z",
        "#ff8a1f",
        "#a34a00",
        1.6,
    )
    return text + at(bird, 42, 66, 0.95, pivot=(42, 70))


def plank_bar(y, turn, _side):
    plank = lin("#ffe2a0", "#e09a48", "#a8642a")
    text = rect(5.5, y - 4, 73, 8, 3.6, plank, WOOD_RIM, 2.4) + line(f"M17 {num(y - 1.7)}H66", "#fff", 1.8, op=0.7)
    return group(text, circle(12, y, 1.9, WOOD_RIM), circle(72, y, 1.9, WOOD_RIM), t=f"rotate({turn} 42 {num(y)})")


def twig_bar(y, turn, side):
    """Living twig across the cage, a leaf at one end."""
    d = f"M6 {num(y + 1)}C22 {num(y - 2)} 34 {num(y + 2)} 46 {num(y)}C58 {num(y - 2)} 68 {num(y + 1)} 78 {num(y - 1)}"
    leaf = path("M0 0C-1 -7 4 -12 11 -13C12 -6 8 0 0 0Z", lin("#e2ff9a", "#5fb838"), "#0d4a1c", 1.8)
    text = line(d, "#0d4a1c", 9.4) + line(d, "#63c53a", 5.2) + line(d, "#e2ff9a", 1.9, t="translate(0 -1.4)", op=0.9)
    text += circle(30, y + 0.5, 1.6, "#0d4a1c") + circle(56, y, 1.6, "#0d4a1c")
    return group(text, at(leaf, 42 + side * 29, y - 2, (side * 0.72, 0.72), side * 4), t=f"rotate({turn} 42 {num(y)})")


def cage_front(bars, living=False):
    """The arch and its 1 to 3 bars; the bird looks over them, and between them one sees it."""
    if living:
        text = (
            line(CAGE, "#0d4a1c", 9)
            + line(CAGE, "#4fae2e", 5)
            + line(CAGE, "#d8ff8a", 1.7, t="translate(-.8 -.8)", op=0.85)
        )
        leaf = path("M0 0C-2 -9 5 -16 15 -17C16 -8 10 1 0 0Z", lin("#c6f25a", "#3d9a2c"), "#0d5a22", 2)
        text += (
            at(leaf, 42, 11, 0.6, -88)
            + at(leaf, 42, 11, 0.6, 5)
            + at(leaf, 15, 30, 0.6, -88)
            + at(leaf, 69, 30, 0.6, 5)
        )
    else:
        text = line(CAGE, lin("#ffd78a", "#d98b3a", "#96551c"), 3.8) + circle(42, 7.5, 3.6, "#ffd78a", WOOD_RIM, 2.2)
    bar = twig_bar if living else plank_bar
    places = ((71.5, 1, 1), (58.8, -1.5, -1), (46.2, 1.5, 1))[:bars]
    return text + "".join(bar(*place) for place in places)


def cage(bars, living=False):
    return captive() + cage_front(bars, living)


def chick(flap=0.0, tilt=0):
    """The freed bird, round (0, 0); `flap` from -1 (wings down) to 1 (up)."""
    rim = "#8a4b00"
    wing = path(
        "M0 0C-4 -10 -16 -17 -27 -14C-26 -8 -29 -5 -30 0C-25 1 -23 5 -20 8C-13 10 -5 7 0 0Z",
        lin("#fff2a0", "#f7b42a"),
        rim,
        2.4,
    ) + line("M-25 -8C-18 -8 -11 -5 -7 -1", rim, 1.6, op=0.6)
    text = at(wing, -15, 2, turn=26 * flap) + at(wing, 15, 2, (-1, 1), -26 * flap)
    text += line("M-7 19V24M7 19V24", "#c85a00", 3.4) + path(
        "M0 21C-15 21 -21 10 -20 -2C-19.5 -14 -11 -22 0 -22C11 -22 19.5 -14 20 -2C21 10 15 21 0 21Z",
        rad("#fff2a0", "#ffd53a", "#ee9a12", cx=0.36, cy=0.3, r=0.8),
        rim,
        2.4,
    )
    text += (
        ellipse(0, 10, 11, 8, "#fff6c4", op=0.7)
        + line("M0 -21C-2 -26 0 -29 3 -29.5M0 -21C1.5 -24.5 4 -26 7 -25.5", rim, 2.4)
        + line("M-15 -6C-14 -12 -9 -16 -4 -16.5", "#fff", 3, op=0.8)
    )
    for side in (-1, 1):
        text += (
            circle(side * 8, -6, 4.6, "#2a1608")
            + circle(side * 8 - 1.4, -7.8, 1.8, "#fff")
            + circle(side * 13.5, 0, 2.8, "#ff8a5c", op=0.7)
        )
    return at(
        text + path("M-4.5 -3C-2 -5 2 -5 4.5 -3C3.5 .5 1.5 2 0 2C-1.5 2 -3.5 .5 -4.5 -3Z", "#ff8a1f", "#a34a00", 1.5),
        turn=tilt,
    )


def freed(t, i):
    """Beats its wings; the last frame leads back to the first."""
    beat = math.cos(2 * math.pi * i / 8)
    return at(chick(beat), 42, 44 - 3 * beat, 0.84)


def cage_opens(living):
    """Bars and arch burst open. The bird isn't drawn here: it flies to its goal."""

    def draw(t, i):
        if i == 0:
            return at(cage(1, living), 8, 8)
        leaf = path("M0 9C-7 5 -7 -4 0 -10C7 -4 7 5 0 9Z", lin("#c6f25a", "#3d9a2c"), "#0d5a22", 2)
        splinter = path("M-9 -2L8 -3L9 1L-8 3Z", WOOD_LIGHT, WOOD_RIM, 2)
        inner = path(CAGE + "Z", lin("#3a2413", "#22140a"), WOOD_RIM, 7)
        gone = round(1 - ramp(t, 0.05, 0.5), 2)
        back = at(inner, 50, 78, (1 + 0.1 * t, 1 - 0.5 * t), pivot=(42, 70), op=gone)
        halves = ""
        for side, cut in ((-1, rect(-10, -10, 52, 100, 0, "#000")), (1, rect(42, -10, 60, 100, 0, "#000"))):
            halves += at(
                clip(cage_front(1, living), cut),
                50 + side * 2 * t,
                80,
                1 - 0.42 * ease_out(t),
                side * 42 * ease_out(t),
                (42, 70),
                round(1 - ramp(t, 0.4, 0.95), 2),
            )
        bits = scatter(t, [leaf if living else splinter], 50, 62, 40, 8, count=10, size=(0.6, 1), start=16, fall=14)
        return back + halves + bits

    return draw


def main(out):
    frames(out, "game2/gems/blocker_", 8, 84, 84, crate_breaks)
    for slabs, pile in PILES.items():
        save(out, f"game4/gems/stone{slabs}", 84, 84, stone(*pile))
    frames(out, "game4/effects/stoneBreak", 8, 80, 80, stone_breaks)
    frames(out, "game4/effects/runeGlow", 8, 84, 84, rune_glow)
    save(out, "game5/gems/toadstool", 62, 62, toadstool())
    frames(out, "game5/gems/mushroomBreak00", 10, 80, 100, toadstool_picked)
    frames(out, "game5/gems/mushroomGrow00", 10, 62, 62, toadstool_grows)
    for bars in (1, 2, 3):
        save(out, f"game6/gems/cage{bars}", 84, 84, cage(bars))
        save(out, f"game6/gems/caged{bars}", 84, 84, cage(bars, True))
    frames(out, "game6/gems/cageBreak", 8, 100, 100, cage_opens(False))
    frames(out, "game6/gems/cagedBreak", 8, 100, 100, cage_opens(True))
    frames(out, "game6/gems/cagea_", 8, 84, 84, freed)
    save(out, "game10/spare/empty", 4, 4)


if __name__ == "__main__":
    main(sys.argv[1])
