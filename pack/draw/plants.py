"""Mushrooms, pitcher plants with their nets, caterpillars with their cocoons."""
import math
import re
import sys

from lib.board_animals import *
from lib.gems import *
from lib.motion import *
from lib.pen import *

# ---- mushrooms ----


def mushroom(x, y, scale):
    """One sleeping mushroom of the family's master."""
    inside = re.search(
        r'<g transform="translate\(42 46\) scale\(1.12\)">(.*)</g>', drawing("art/game15/gems/mushroom1.svg"), re.S
    )[1]
    return at(inside, x, y, scale)


def stump():
    """What a mushroom turns to: stone, asleep for good."""
    stone, rim = lin("#dbe6e0", "#a5b5b2@0.4", "#62757a"), "#2c3b42"
    d = "M20 40C20 52 19 62 13 71C12 79 72 79 71 71C65 62 64 52 64 40Z"
    text = (
        ground()
        + path(d, stone, rim, 2.7)
        + line("M24 48C24 56 23 62 20 68", "#fff", 3, op=0.6)
        + line("M58 52L55 59L60 64", rim, 2.2, op=0.8)
    )
    text += (
        ellipse(42, 38, 25, 11, lin("#eef4f0", "#b3c1be"), rim, 2.7)
        + ellipse(42, 38, 16, 6.4, None, "#7d8f92", 1.8)
        + ellipse(42, 38, 7.5, 2.8, None, "#7d8f92", 1.8)
    )
    text += line("M30 58C32 61 36 61 38 58M46 58C48 61 52 61 54 58M40 66C41 67.5 43 67.5 44 66", rim, 2.3)
    moss = "M0 4.5C2 -3 15 -4 22 -1.5C25 3.5 17 5 14 3.5C11 9 6 8 6 5C3 8 -1 8 0 4.5Z"
    return text + path(moss, lin("#a8dc5a", "#4f9a34"), "#2b5a22", 2, t="translate(17 29)")


def spore():
    """Flying spore: a baby mushroom under a dandelion's parachute."""
    hairs = "".join(
        f"M25 26L{num(25 + 21 * math.sin(a))} {num(24 - 19 * math.cos(a))}"
        for a in (-1.25, -0.8, -0.4, 0, 0.4, 0.8, 1.25)
    )
    tips = "".join(
        circle(25 + 21 * math.sin(a), 24 - 19 * math.cos(a), 3.1, "#fff", "#8a6a4a", 1.3)
        for a in (-1.25, -0.8, -0.4, 0, 0.4, 0.8, 1.25)
    )
    text = circle(25, 22, 22, halo("#fff0c8*0.7", "#ffdc9a*0"))
    text += line(hairs, "#8a6a4a", 3.2) + line(hairs, "#fff", 1.6) + tips
    text += path("M21 35C21.5 39 20 42 19.5 45C20 48.5 30 48.5 30.5 45C30 42 28.5 39 29 35Z", "#fff0d0", "#57260c", 2)
    d = "M12.5 35C12.5 27 18 23.5 25 23.5C32 23.5 37.5 27 37.5 35C37.5 39 12.5 39 12.5 35Z"
    text += path(d, rad("#f2b476", "#b8692f", "#7d3b16", cx=0.36, cy=0.22), "#57260c", 2.4)
    return (
        text
        + ellipse(28, 28, 2.2, 1.7, "#ffe7b8")
        + ellipse(32.5, 33, 1.8, 1.5, "#ffe7b8")
        + line("M16.5 32C17 29.5 19 28 21.5 27.5", "#fff", 2, op=0.8)
    )


def crumbles(x, tones, rim, seed):
    """Bits and dust where the shrunken picture was."""
    bit = path("M-7 1C-7 -6 6 -8 8 -1C8 5 -6 7 -7 1Z", rad(*tones), rim, 2.1) + line(
        "M-3.5 -2C-1.5 -4 2 -4 4 -3", "#fff", 1.6, op=0.7
    )
    small = circle(0, 0, 3.4, tones[1], rim, 1.7)
    dust = circle(0, 0, 9, halo(f"{tones[0]}*0.8", f"{tones[0]}*0.5@0.6", f"{tones[0]}*0"))

    def draw(t, i):
        t = 0.08 + 0.88 * t
        return scatter(t, [dust], x, 46, 28, seed + 1, count=8, size=(1.2, 1.7), start=8, fall=-6, spin=0) + scatter(
            t, [bit, small], x, 44, 34, seed, count=13, size=(0.8, 1.3), start=8, fall=18
        )

    return draw


# ---- pitcher plants and nets ----


def pitcher(marks=3):
    """Mouth up, round the slot's middle; yellow marks show how full it is."""
    rim = "#14501c"
    leaf = path("M0 0C-12 2 -24 -4 -28 -15C-16 -18 -3 -12 0 0Z", lin("#a5ea4a", "#3d9a2c"), rim, 2.5) + line(
        "M-3 -3C-10 -5 -17 -9 -23 -13", "#e6ffa6", 1.8
    )
    text = at(leaf, -6, 33, 0.95, -14) + at(leaf, 6, 33, (-0.95, 0.95), 14)
    d = "M-15 -21C-14 -10 -24 0 -24 13C-24 27 -13 34 0 34C13 34 24 27 24 13C24 0 14 -10 15 -21Z"
    blots = "".join(
        ellipse(x, y, a, b, "#c8386a", op=0.55)
        for x, y, a, b in ((-15, 12, 4, 5), (15, 20, 4, 3.4), (-10, 26, 3, 2.4), (17, 6, 2.4, 3.4))
    )
    text += (
        path(d, rad("#d6f77a", "#74c93a", "#2f8a2c", cx=0.36, cy=0.3))
        + clip(blots + line(d, "#0d4a1c", 8, t="translate(-2 -3)", op=0.25), path(d))
        + line(d, rim, 2.8)
    )
    for k in range(3):
        text += circle(0, 23 - k * 11, 4.2, rad("#fffbd0", "#ffd23f", "#f08c0c") if k < marks else "#2a5a1c", rim, 2)
    text += ellipse(0, -22, 21, 10.5, rad("#ffb3cc", "#f0568a", "#a81a4e"), "#6b0c30", 2.8) + ellipse(
        0, -22.5, 13, 5.4, "#3a0a1c", "#6b0c30", 2
    )
    return (
        text
        + line("M-17 -25C-14 -29.5 -7 -31 0 -31", "#fff", 2.4, op=0.85)
        + line("M-19 10C-18 3 -13 -2 -12 -8", "#fff", 3.2, op=0.6)
    )


def spitter(number):
    return at(pitcher(), 42, 42, 0.9, 45 * (number - 1))


def turntable():
    text = (
        ground(42, 46, 41, 38, 0.5)
        + circle(42, 42, 39.5, rad("#f7c577", "#c98a3a", "#8f5220", cx=0.5, cy=0.5, r=0.55), "#4a2608", 2.8)
        + circle(42, 42, 35.5, None, "#ffe2a0", 1.8, op=0.7)
    )
    arrow = path(
        "M-13 -29.5C-5 -33 4 -33 10 -30L12 -34.5L18.5 -25L7.5 -22.5L9 -26.5C4 -28.5 -4 -28.5 -10 -25.5Z",
        "#fff3c4",
        "#4a2608",
        1.9,
    )
    text += "".join(at(arrow, 42, 42, 0.98, turn) for turn in (0, 90, 180, 270))
    return text + circle(42, 42, 19, lin("#8f5220", "#5a2f0e"), "#4a2608", 2)


def pot():
    outer = box(5, 5, 74, 74, 12)
    text = (
        path(outer, "#08140f", op=0.5, blur=2, t="translate(0 3)")
        + path(outer, lin("#e8925a", "#c0602e", "#8a3c18"), "#4a1c08", 2.8)
        + line(box(9, 9, 66, 66, 9), "#ffd0a0", 1.8, op=0.6)
    )
    text += path(box(15, 15, 54, 54, 9), lin("#3a1f0c", "#6b4220"), "#4a1c08", 2.2)
    return text + "".join(circle(x, y, 2.6, "#ffd0a0", "#4a1c08", 1.6) for x in (12, 72) for y in (12, 72))


def net(size, grown=1.0, holes=()):
    """Square net round (0, 0) with a weight at each corner; it bulges as it opens."""
    half, lines = size / 2, ""

    def bow(s, u):
        return s * (1 + 0.16 * grown * (1 - (u / half) ** 2))

    for k in range(-2, 3):
        s = k / 2 * half
        for j in range(4):
            a, b = (-half + j * half / 2, -half + (j + 1) * half / 2)
            if (k, j) in holes:
                continue
            lines += f"M{num(bow(s, a))} {num(a)}Q{num(bow(s, (a + b) / 2))} {num((a + b) / 2)} {num(bow(s, b))} {num(b)}M{num(a)} {num(bow(s, a))}Q{num((a + b) / 2)} {num(bow(s, (a + b) / 2))} {num(b)} {num(bow(s, b))}"
    text = line(lines, "#1c3a2a", 5, op=0.85) + line(lines, "#e6f7d0", 2.3)
    weight = circle(0, 0, 5, rad("#ffffff", "#b5d98a", "#5a9a4a"), "#1c3a2a", 2)
    return text + "".join(at(weight, x, y, min(1, size / 50)) for x in (-half, half) for y in (-half, half))


def net_flies(t, i):
    """A quarter of a turn in six frames, so that it loops."""
    return at(net(30 + 1.5 * math.sin(i * math.pi / 3), 1), 30, 30, 1, 15 * i)


def net_lands(t, i):
    """Opens out, slaps on the piece, stays."""
    grow = ease_out(0.25 + t * 1.1, 2)
    spring = 1 + 0.1 * math.sin(math.pi * ramp(t, 0.45, 1))
    return at(net(62, 1), 42, 42, min(1.04, grow * spring), 40 * (1 - ramp(t, 0, 0.7)))


def net_tears(t, i):
    if i == 0:
        return at(net(62, 1), 42, 42)
    order = [
        (0, 1),
        (0, 2),
        (1, 1),
        (-1, 2),
        (1, 2),
        (-1, 1),
        (0, 0),
        (0, 3),
        (2, 1),
        (-2, 2),
        (1, 0),
        (-1, 3),
        (2, 2),
        (-2, 1),
        (1, 3),
        (-1, 0),
    ]
    text = at(
        net(62, 1, set(order[: i * 3])), 42, 42 + 6 * t * t, (1, 1 - 0.12 * t), op=round(1 - ramp(t, 0.35, 0.95), 2)
    )
    thread = line("M-7 2C-3 -4 3 4 7 -2", "#1c3a2a", 4.4, op=0.85) + line("M-7 2C-3 -4 3 4 7 -2", "#e6f7d0", 2)
    return text + scatter(
        t * 0.96,
        [thread, circle(0, 0, 2.6, "#b5d98a", "#1c3a2a", 1.5)],
        42,
        42,
        38,
        4,
        count=12,
        size=(0.7, 1.15),
        start=12,
        fall=14,
    )


# ---- caterpillar and cocoon ----


def caterpillar_spins(t, i):
    """Once round the piece, a white thread behind it; at the end it slips away."""
    turn = 2 * math.pi * 1.05 * t - 2.4
    thread = ""
    if i:
        angles = [-2.4 + (turn + 2.4) * k / (3 * i) for k in range(3 * i + 1)]
        d = "M" + "L".join(
            f"{num(35 + (25 + 1.6 * math.sin(5 * a)) * math.cos(a))} {num(37 + (23 + 1.6 * math.sin(5 * a)) * math.sin(a))}"
            for a in angles
        )
        d += "M" + "L".join(f"{num(35 + 20 * math.cos(a))} {num(37 + 25 * math.sin(a + .2))}" for a in angles)
        thread = line(d, "#7a86a8", 4, op=0.6) + line(d, "#fff", 2.2)
    places = [turn - (5 - k) * 0.34 - 0.05 * math.sin(i * 2.2 + k) for k in range(6)]
    body = [(35 + 23.5 * math.cos(a), 37.5 + 21 * math.sin(a)) for a in places]
    return thread + fade(at(caterpillar(body), 35, 35, 0.86, pivot=(35, 35)), round(1 - ramp(t, 0.8, 1.04), 2))


COCOON = "M35 2C50 2 61 16 61 35C61 55 50 68 35 68C20 68 9 55 9 35C9 16 20 2 35 2Z"
COCOON_RIM = "#5a6488"


def cocoon(cracks=0):
    bands = "".join(f"M4 {y}C20 {y + 9} 48 {y + 8} 66 {y - 4}" for y in range(4, 74, 8))
    more = "".join(f"M4 {y}C22 {y - 7} 50 {y - 2} 66 {y + 9}" for y in range(12, 70, 16))
    text = path(COCOON, rad("#ffffff", "#f2f5fc", "#c3cde4", cx=0.36, cy=0.26))
    text += clip(
        line(bands, "#aab6d4", 2, op=0.8)
        + line(more, "#aab6d4", 1.6, op=0.55)
        + line(COCOON, "#5a6488", 9, t="translate(-2 -3)", op=0.22),
        path(COCOON),
    ) + line(COCOON, COCOON_RIM, 2.5)
    text += line(
        "M25 37C27 40 31 40 33 37M39 37C41 40 45 40 47 37M33.5 45C35 46.5 37 46.5 38.5 45", COCOON_RIM, 2.3
    ) + line("M16 28C17 18 23 11 31 9.5", "#fff", 3.4, op=0.9)
    places = (
        "M50 8L44 15L50 20L45 27M44 15L38 16",
        "M12 46L20 48L21 55L28 58M20 48L24 44",
        "M58 44L50 47L51 54L44 60M50 47L46 43",
    )
    for k in range(cracks):
        text += line(places[k], "#39415f", 4.2, op=0.9) + line(places[k], "#ffe9a0", 1.6)
    return text


def cocoon_closes(t, i):
    """The winding runs up from below until the crown is shut."""
    top = 66 - 70 * ease_out(t * 1.02, 1.4)
    edge = f"M-5 {num(top + 5)}C15 {num(top - 6)} 45 {num(top + 12)} 75 {num(top)}V80H-5Z"
    strands = clip(
        line(
            "M8 20C24 30 46 28 62 16M8 34C24 44 46 42 62 30M10 48C26 58 44 56 60 44M14 12C24 18 44 18 56 8",
            "#7a86a8",
            3.6,
            op=0.6,
        )
        + line(
            "M8 20C24 30 46 28 62 16M8 34C24 44 46 42 62 30M10 48C26 58 44 56 60 44M14 12C24 18 44 18 56 8", "#fff", 2.2
        ),
        path(COCOON),
    )
    wobble = 1 - 0.04 * math.sin(math.pi * ramp(t, 0.7, 1))
    whole = cocoon() if i == 7 else fade(strands, min(1, 0.35 + t * 1.6)) + clip(cocoon(), path(edge))
    return at(whole, 35, 66, (2 - wobble, wobble), pivot=(35, 66))


def cocoon_cracks(before):
    """It shakes; the next crack springs open half way."""

    def draw(t, i):
        shake = 7 * math.sin(t * 2 * math.pi * 1.5) * (1 - t)
        light = circle(
            *((47, 16), (20, 51))[before],
            12,
            halo("#fff6b0*0.95", "#ffd23f*0"),
            op=round(math.sin(math.pi * ramp(t, 0.2, 1)), 2),
        )
        return at(cocoon(before + (i >= 2)) + light, 35, 66, 0.99, shake, (35, 66))

    return draw


def cocoon_opens(t, i):
    """The last crack: the halves fall open, a butterfly rises."""
    if i == 0:
        return at(cocoon(2), 35, 66, 0.99, 0, (35, 66))
    halves = ""
    for side, cut in (
        (-1, "M-10 -10H35L41 8L32 20L40 33L31 46L39 58L34 80H-10Z"),
        (1, "M80 -10H35L41 8L32 20L40 33L31 46L39 58L34 80H80Z"),
    ):
        halves += at(
            clip(cocoon(3), path(cut)),
            35,
            66,
            1 - 0.42 * ease_out(t),
            side * 34 * ease_out(t),
            (35, 66),
            round(1 - ramp(t, 0.4, 1.02), 2),
        )
    glow = circle(
        35,
        34,
        32,
        halo("#fffbe0*0.95", "#ffe27a*0.6@0.5", "#ffc830*0"),
        op=round(math.sin(math.pi * min(1, t * 1.05)), 2),
    )
    beat = (0.3, 0.62, 1, 0.55, 0.95, 0.6)[i]
    flier = at(
        gem(6), 35, 36 - 10 * t, (0.58 * beat, 0.58), 6 * math.sin(i), (42, 42), round(1 - ramp(t, 0.55, 1.08), 2)
    )
    return glow + halves + flier


def main(out):
    save(out, "game15/gems/mushroom0", 84, 84, stump())
    save(out, "game15/gems/mushroom2", 84, 84, ground(), mushroom(29, 40, 0.88), mushroom(57.5, 53, 0.76))
    save(out, "game15/gems/mushroomitem", 50, 50, spore())
    frames(out, "game15/gems/mbreak", 6, 84, 84, crumbles(37, ("#f0c08a", "#b8692f", "#7d3b16"), "#57260c", 3))
    frames(out, "game15/gems/mstbreak", 6, 84, 84, crumbles(40, ("#eef4f0", "#a5b5b2", "#62757a"), "#2c3b42", 8))
    for number in range(1, 9):
        save(out, f"game16/gems/spitter{number}", 84, 84, spitter(number))
    save(out, "game16/gems/spitterstandR", 84, 84, turntable())
    save(out, "game16/gems/spitterstandS", 84, 84, pot())
    frames(out, "game16/effects/cannonprojectile", 6, 60, 60, net_flies)
    frames(out, "game16/effects/projectileland", 7, 84, 84, net_lands)
    frames(out, "game16/effects/netbreakiing", 7, 84, 84, net_tears)
    frames(out, "game16/gems/caterpillar_", 10, 70, 70, caterpillar_spins)
    frames(out, "game16/gems/cocoonbuilt", 8, 70, 70, cocoon_closes)
    frames(out, "game16/gems/cocoon32_", 6, 70, 70, cocoon_cracks(0))
    frames(out, "game16/gems/cocoon21_", 6, 70, 70, cocoon_cracks(1))
    frames(out, "game16/gems/cocoon10_", 6, 70, 70, cocoon_opens)


if __name__ == "__main__":
    main(sys.argv[1])
