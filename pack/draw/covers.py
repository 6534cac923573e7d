"""What covers a piece or its tile: ropes, ice, mud, sack, jam, slime; and the ladybird."""
import math
import random
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

ROPE_RIM = "#5a2e0a"


# ---- ropes --------------------------------------------------------------------------------------


def loop(turn, grow=1.0):
    """A slanted ring that leaves the piece's middle free; it begins and ends at its knot."""
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))

    def curve(u):
        a = 2 * math.pi * u
        x, y = 38 * grow * math.cos(a), 28 * grow * math.sin(a)
        return 42 + x * c - y * s, 42 + x * s + y * c

    return curve


def knot(x, y, turn=0, scale=1):
    end = line("M2 2C5 3 7 6 8 10.5", ROPE_RIM, 7) + line("M2 2C5 3 7 6 8 10.5", "#e9b968", 3.6)
    text = at(end, turn=20) + at(end, turn=75) + ellipse(0, 0, 8, 7, lin("#ffe6ae", "#d99a4a"), ROPE_RIM, 2.4)
    return at(text + line("M-4 -2C-1 -4 3 -3 4 1M-4.5 2C-2 4 2 4 4 3", "#a8642a", 1.6), x, y, scale, turn)


def tied(turn, t=0):
    """The ring while it opens: its ends run away from the knot, the rope slips down."""
    if t <= 0:
        return rope(loop(turn), thick=8.4) + knot(*loop(turn)(0), turn=turn)
    gap = 0.42 * ease_out(t, 1.6)
    text = rope(loop(turn, 1 + 0.1 * t), gap, 1 - gap, thick=8.4)
    x, y = loop(turn)(0)
    fly = at(knot(0, 0), x - 6 * t, y - 12 * t + 18 * t * t, 1 - 0.5 * t, turn + 200 * t)
    return (at(text, 0, 12 * t * t) if gap < 0.41 else "") + fly


def locked(t, i):
    return fade(tied(38, t), round(1 - ramp(t, 0.5, 1.06), 2))


def double_locked(t, i):
    return tied(38) + at(tied(38, t), 84, scale=(-1, 1), op=round(1 - ramp(t, 0.5, 1), 2))


def side_rope(length=92):
    """Rope along one side of a slot, a knot at each end."""
    text = line(f"M8 12.5H{length - 8}", "#08140f", 9, op=0.4) + rope(
        lambda u: (7 + (length - 14) * u, 10), thick=10, strands=17
    )
    for x in (8.5, length - 8.5):
        text += ellipse(x, 10, 7.2, 8, lin("#ffe6ae", "#d99a4a"), ROPE_RIM, 2.4) + line(
            f"M{x - 3} 6C{x} 7.5 {x} 12 {x - 3} 14M{x + 1} 5C{x + 4} 8 {x + 4} 12 {x + 1} 15", "#a8642a", 1.5
        )
    return text


# ---- ice ----------------------------------------------------------------------------------------

BLOCK = box(2.5, 2.5, 79, 79, 15)
SHARDS = [
    [(0, 0), (38, 0), (34, 30), (12, 38), (0, 30)],
    [(38, 0), (84, 0), (84, 22), (60, 34), (34, 30)],
    [(84, 22), (84, 56), (58, 54), (60, 34)],
    [(0, 30), (12, 38), (30, 56), (16, 84), (0, 84)],
    [(12, 38), (34, 30), (60, 34), (58, 54), (30, 56)],
    [(30, 56), (58, 54), (62, 84), (16, 84)],
    [(58, 54), (84, 56), (84, 84), (62, 84)],
]
WATER = path(
    "M0 -7C1.5 -4 5 -1 5 2.5C5 5.5 3 7 0 7C-3 7 -5 5.5 -5 2.5C-5 -1 -1.5 -4 0 -7Z",
    lin("#f0fcff", "#6cc4f4"),
    "#1b5c8f",
    1.8,
)


def ice_idle(t, i):
    """A gleam runs over the block."""
    x = -60 + 190 * t
    gleam = path(
        f"M{num(x)} 90L{num(x + 60)} -6H{num(x + 82)}L{num(x + 22)} 90Z",
        lin("#fff*0", "#fff*0.8@0.5", "#fff*0", x2=1, y2=0.3),
    )
    gleam += path(f"M{num(x + 30)} 90L{num(x + 90)} -6H{num(x + 97)}L{num(x + 37)} 90Z", "#fff", op=0.5)
    return drawing("art/game1/gems/icedidle_00.svg") + clip(gleam, path(BLOCK))


def ice_breaks(t, i):
    """The block cracks, falls apart and melts; drawn in the block's own measure of 84."""
    block = drawing("art/game1/gems/icedidle_00.svg")
    if i == 0:
        return group(block, t="scale(.8333)")
    text = ""
    dice = random.Random(7)
    apart, gone = ease_in(max(0, t - 0.12), 1.3), 1 - ramp(t, 0.5, 1.03)
    for points in SHARDS:
        x, y = sum(p[0] for p in points) / len(points), sum(p[1] for p in points) / len(points)
        piece = clip(block, path(polygon(points)))
        edge = clip(line(polygon(points), "#fff", 2.4, op=0.9), path(BLOCK))
        dx, dy = (x - 42) * 0.1 * apart, (y - 42) * 0.06 * apart + 4 * apart * t
        text += at(piece + edge, x + dx, y + dy, 1 - 0.55 * apart, dice.uniform(-50, 50) * apart, (x, y))
    drops = (
        scatter(
            t,
            [WATER, circle(0, 0, 2.4, "#dff6ff")],
            42,
            42,
            42,
            9,
            count=12,
            size=(0.7, 1.1),
            start=14,
            fall=22,
            spin=0,
        )
        if t > 0.2
        else ""
    )
    return group(fade(text, round(gone, 2)), drops, t="scale(.8333)")


# ---- mud ----------------------------------------------------------------------------------------

MUD = (
    "M25 21C30 12 40 16 45 13C53 9 61 17 60 25C60 31 69 33 68 41C67 49 60 47 59 53C58 59 61 66 56 68C51 70 50 63 47 61C43 58 41 62 41 67"
    "C41 74 43 79 37 79C31 79 33 71 32 65C31 58 24 60 20 55C16 50 21 44 19 39C17 32 22 28 25 21Z"
)


def dirty(t, i):
    """Thick in the middle, so that the piece's outline stays free."""
    text = "".join(
        circle(x, y, r, "#8a5426", "#3f2008", 2.2)
        for x, y, r in ((71, 20, 4.2), (13, 63, 3.6), (69, 63, 3), (17, 17, 2.6))
    )
    text += path(MUD, rad("#d79a5c*0.96", "#94592a*0.94", "#643612*0.94", cx=0.38, cy=0.22), "#3f2008", 2.8)
    text += clip(line(MUD, "#3f2008", 8, t="translate(-2 -2.5)", op=0.3), path(MUD))
    text += line("M28 29C30 22 36 21 41 20", "#ffe6c4", 3.8, op=0.9) + glint(52, 21, 3.4, 2.2, 20)
    text += line("M37 69V73M56 60V63", "#ffe6c4", 2.6, op=0.75)
    return at(
        text,
        42,
        10 + 22 * ease_in(t, 1.7),
        (1 - 0.16 * t, 1 - 0.34 * t * t),
        pivot=(42, 10),
        op=round(1 - ramp(t, 0.45, 1.15), 2),
    )


# ---- sack ---------------------------------------------------------------------------------------

SACKCLOTH = rad("#f0cf96", "#cf9a55", "#95612c")
SACK_RIM = "#5a3212"


def sack_body(top, wide=1):
    """The sack with its mouth at height `top`."""
    k = 30 * wide
    return f"M{num(42 - k)} {num(top)}C{num(30 - k)} {num(top + 16)} 8 52 10 64C11 75 22 79 42 79C62 79 73 75 74 64C76 52 {num(54 + k)} {num(top + 16)} {num(42 + k)} {num(top)}Z"


def patch():
    text = rect(27, 47, 30, 23, 5, "#f6e0b4", SACK_RIM, 2.2) + line(
        "M30 44.5V49M41 44V49M53 44.5V49M30 68V72M42 68.5V73M54 68V72", SACK_RIM, 1.7
    )
    text += (
        circle(36, 56, 2.9, "#2f1a08")
        + circle(48, 56, 2.9, "#2f1a08")
        + circle(35.2, 55, 1, "#fff")
        + circle(47.2, 55, 1, "#fff")
    )
    return (
        text
        + line("M38 63C40.5 60.5 43.5 60.5 46 63", SACK_RIM, 2)
        + ellipse(31.5, 61, 2.4, 1.6, "#ff8a7a", op=0.7)
        + ellipse(52.5, 61, 2.4, 1.6, "#ff8a7a", op=0.7)
    )


def creases(d):
    return clip(
        line(
            "M22 34C16 46 15 58 18 70M62 34C68 46 69 58 66 70M33 30C30 36 29 40 29 44M51 30C54 36 55 40 55 44",
            "#7a4c1e",
            2,
            op=0.5,
        )
        + line("M18 38C13 50 13 60 16 68", "#fff", 3.4, op=0.4),
        path(d),
    )


def sack(t, i):
    """Rises from the ground, closes its mouth, and is tied."""
    up, shut = ease_out(min(1, t / 0.6), 1.8), ramp(t, 0.5, 0.85)
    top = 64 - 40 * up + 2 * shut
    wide = 1.05 - 0.66 * shut
    d = sack_body(top, wide)
    text = ellipse(42, 77, 32, 5.5, "#08140f", op=0.5)
    k = 30 * wide
    if shut < 0.95:
        text += ellipse(42, top, k, 7 * (1 - shut) + 1, "#3a1f0c", SACK_RIM, 2.6)
    text += path(d, SACKCLOTH, SACK_RIM, 2.8) + creases(d)
    if shut < 0.95:
        text += path(
            f"M{num(42 - k)} {num(top)}C{num(42 - k * .6)} {num(top + 9 * (1 - shut))} {num(42 + k * .6)} {num(top + 9 * (1 - shut))} {num(42 + k)} {num(top)}",
            None,
            "#ffe6b8",
            4,
        )
    if shut:
        tuft = path(
            "M30 26C25 19 24 12 27 7C31 10 34 9 36 5C39 9 45 9 48 5C50 9 53 10 57 7C60 12 59 19 54 26Z",
            SACKCLOTH,
            SACK_RIM,
            2.8,
        ) + line("M37 11L38 22M47 11L46 22", "#7a4c1e", 1.8, op=0.6)
        text += at(tuft, 42, 27, (1, shut), pivot=(42, 27))
        text += fade(
            rope(lambda u: (28 + 28 * u, 26 + 5 * math.sin(math.pi * u)), thick=8, strands=8)
            + at(knot(0, 0, 20, 0.62), 42, 32),
            ramp(t, 0.72, 0.95),
        )
    return text + fade(patch(), ramp(t, 0.55, 0.9))


SCRAPS = [
    path("M-8 -6L7 -8L9 5L-2 9L-9 4Z", SACKCLOTH, SACK_RIM, 2.2),
    path("M-6 -5L5 -6L7 4L-5 6Z", lin("#f0cf96", "#b07c3e"), SACK_RIM, 2),
    line("M-7 0C-3 -4 2 4 7 -1", "#e9b968", 2.6),
]


def sack_tears(t, i):
    """A last bulge, then the halves fall to both sides."""
    if i == 0:
        return sack(1, 7)
    whole = sack(1, 7)
    if i == 1:
        return at(whole, 42, 78, (1.1, 0.86), pivot=(42, 78))
    halves = ""
    for side, cut in (
        (-1, "M-5 -5H45L38 18L46 34L37 52L45 66L40 90H-5Z"),
        (1, "M90 -5H45L38 18L46 34L37 52L45 66L40 90H90Z"),
    ):
        fall = ease_out(t - 0.2)
        halves += at(
            clip(whole, path(cut)),
            42 + side * 4 * fall,
            75,
            0.86 - 0.45 * t,
            side * 38 * fall,
            (42, 78),
            round(1 - ramp(t, 0.3, 0.9), 2),
        )
    return halves + scatter(t, SCRAPS, 42, 46, 38, 6, count=11, size=(0.7, 1.1), start=14, fall=14)


# ---- jam and slime --------------------------------------------------------------------------------

ONE_LAYER = "M19 6C31 4 52 7.5 65 5.5C75 5 79 10 78.5 19C77 32 80.5 52 78.5 65C78 75 73 79 64 78.5C52 77 32 80.5 19 78.5C9 78 5 73 5.5 64C7.5 52 3.5 32 5.5 19C6 9 10 5.5 19 6Z"
TWO_LAYERS = box(1.5, 1.5, 81, 81, 13)
WET = line("M10.5 24C10.5 14 14 10.5 24 10.5L40 10.5", "#f4ffc8", 3, op=0.8) + line(
    "M74 58C74 69 70 74 60 74", "#f4ffc8", 2, op=0.45
)


def bubble(x, y, r):
    return circle(x, y, r, halo("#f4ffc8*0.1", "#f4ffc8*0.25@0.7", "#f4ffc8*0.75"), "#f4ffc8", 1.3, op=0.9) + circle(
        x - r * 0.3, y - r * 0.35, r * 0.25, "#fff"
    )


def slime():
    return (
        path(ONE_LAYER, lin("#b4cc2e*0.6", "#6f8a10*0.68"), "#3f5206", 2.6, stroke_opacity=0.9)
        + WET
        + bubble(66, 18, 6.5)
        + bubble(15, 66, 5)
    )


def double_slime():
    text = (
        path(TWO_LAYERS, lin("#7f9a18*0.96", "#4a600a*0.96"), "#27340a", 2.6)
        + line(box(7, 7, 70, 70, 19), "#c3da4a", 2.4, op=0.7)
        + WET
    )
    return text + bubble(66, 17, 7) + bubble(16, 66, 6) + bubble(68, 63, 4) + bubble(28, 74, 3.4) + bubble(52, 9, 3)


def blobs(light, tone, rim):
    drop = path(
        "M0 -9C2 -5 7 -1 7 3.5C7 7.5 4 9.5 0 9.5C-4 9.5 -7 7.5 -7 3.5C-7 -1 -2 -5 0 -9Z", lin(light, tone), rim, 2.2
    ) + ellipse(-2.4, 2, 1.5, 2.6, "#fff", op=0.8)
    return [drop, circle(0, 0, 4.5, lin(light, tone), rim, 2) + circle(-1.2, -1.4, 1.2, "#fff", op=0.85), drop]


JAM = blobs("#f06aa4", "#a81a58", "#4d0729")
GOO = blobs("#d3ea58", "#7f9a18", "#27340a")


def layer_bursts(layer, bits, seed, below=""):
    """The layer wobbles, draws together to its rim in drops and is gone; `below` stays."""

    def draw(t, i):
        if i == 0:
            return below + layer
        wobble = 1 + 0.05 * math.sin(t * 9) * (1 - t)
        rest = at(
            layer,
            42,
            42,
            (wobble * (0.96 - 0.25 * t), (2 - wobble) * (0.96 - 0.25 * t)),
            pivot=(42, 42),
            op=round(1 - ramp(t, 0.05, 0.55), 2),
        )
        return (
            below
            + rest
            + scatter(t * 0.97, bits, 42, 42, 42, seed, count=13, size=(0.7, 1.15), start=18, fall=9, spin=90)
        )

    return draw


# ---- ladybird -------------------------------------------------------------------------------------


def ladybird(open_=0.0, step=0.0):
    """Seen from above, its head up; `open_` lifts the wing cases."""
    dark = "#33101c"
    text = ellipse(0, 4, 15, 14, "#1a0a10", op=0.35)
    for side in (-1, 1):
        for k, (y, reach) in enumerate(((-4, 17), (3, 18.5), (10, 16.5))):
            swing = 2.6 * math.sin(step * 2 * math.pi + k * 2.1 + (side > 0) * math.pi)
            text += line(f"M{side * 9} {y}L{num(side * reach)} {num(y + swing)}", dark, 3)
    if open_:
        for side in (-1, 1):
            text += at(
                ellipse(0, 11, 6.5, 14, lin("#eaf8ff*0.95", "#a9d4f0*0.7"), "#4a6a8a", 1.5),
                side * 3,
                -2,
                turn=-side * 50 * open_,
            )
    text += ellipse(0, 2, 11, 13, dark)
    case = path(
        "M0 -11C-12 -11 -15.5 -2 -15 4C-14 13 -6 17 0 17Z",
        rad("#ff9a8a", "#f2303c", "#b00f26", cx=0.4, cy=0.2),
        "#5c0716",
        2.4,
    )
    case += (
        circle(-7, -3, 2.9, dark)
        + circle(-8.5, 6.5, 2.7, dark)
        + circle(-3, 11, 2, dark)
        + line("M-11.5 -1C-11 -5 -8.5 -8 -5 -8.5", "#fff", 2.2, op=0.8)
    )
    for side in (1, -1):
        text += at(case, 0, -9, (side, 1), turn=side * 27 * open_, pivot=(0, -9))
    text += path("M-9 -10C-9 -17 -5 -20 0 -20C5 -20 9 -17 9 -10C6 -8 -6 -8 -9 -10Z", dark, "#1f0810", 2)
    text += line("M-4 -19C-5 -23 -8 -24 -10 -23.5M4 -19C5 -23 8 -24 10 -23.5", dark, 2)
    for side in (-1, 1):
        text += (
            circle(side * 4.6, -14, 3.6, "#fff", dark, 1)
            + circle(side * 4.2, -14.6, 1.9, "#1a0a10")
            + circle(side * 4.2 - 0.7, -15.4, 0.8, "#fff")
        )
    return text


def ladybird_walks(t, i):
    """Round over the piece and back to its place, where it folds its wings."""
    u = ramp(t, 0, 0.8)
    angle = 2 * math.pi * u
    x, y = 58 - 15 * (1 - math.cos(angle)), 52.5 - 9 * math.sin(angle)
    lift = ramp(t, 0.5, 0.7) * (1 - ramp(t, 0.78, 1))
    turn = 28 - 360 * u
    return at(ladybird(lift, u * 3), x, y, 1, turn)


def main(out):
    def picture(name, *content, width=84, height=84):
        save(out, f"game1/gems/{name}", width, height, *content)

    def sequence(name, count, draw, first=0, size=84, folder="gems"):
        frames(out, f"game1/{folder}/{name}", count, size, size, draw, first)

    sequence("locked_", 8, locked)
    sequence("doubleLocked_", 8, double_locked)
    sequence("icedidle_", 10, ice_idle, first=1)
    sequence("iced_", 8, ice_breaks, size=70)
    sequence("dirty_", 6, dirty)
    sequence("sack_", 8, sack)
    sequence("sackdestroy", 8, sack_tears)
    picture("slime", slime())
    picture("doubleSlime", double_slime())
    sequence(
        "doubleJellyBreak00",
        7,
        layer_bursts(drawing("art/game1/gems/doubleJelly.svg"), JAM, 1, drawing("art/game1/gems/jelly.svg")),
    )
    sequence("slimeBreak00", 7, layer_bursts(slime(), GOO, 2))
    sequence("doubleSlimeBreak00", 7, layer_bursts(double_slime(), GOO, 3))
    level, upright = side_rope(), at(side_rope(), 0, 92, turn=-90)
    picture("ropeTop", level, width=92, height=20)
    picture("ropeBottom", level, width=92, height=20)
    picture("ropeLeft", upright, width=20, height=92)
    picture("ropeRight", upright, width=20, height=92)
    sequence("ladybugEffect_", 12, ladybird_walks, folder="effects")


if __name__ == "__main__":
    main(sys.argv[1])
