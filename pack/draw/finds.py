"""What is gathered from the board: water, berries and coins."""
import math
import sys

from lib.motion import *
from lib.pen import *

# ---- water ----


PUDDLE = "M9 23C11 9 24 12 33 7C44 1 66 3 74 12C80 19 81 27 79 36C77 44 83 52 80 62C77 76 64 80 53 77C45 75 38 81 28 79C13 79 10 70 6 61C2 52 6 45 5 37C4 31 8 28 9 23Z"
WATER = lin("#c4f4ff*0.82", "#58bdf2*0.8", "#2b86d0*0.84")
SPLASH = [
    path(
        "M0 -9C2 -5 7 -1 7 3.5C7 7.5 4 9.5 0 9.5C-4 9.5 -7 7.5 -7 3.5C-7 -1 -2 -5 0 -9Z",
        lin("#dff8ff", "#38a4f0"),
        "#0b4a94",
        2.1,
    )
    + ellipse(-2.4, 2, 1.5, 2.6, "#fff", op=0.9),
    circle(0, 0, 4, lin("#dff8ff", "#5cbcf7"), "#0b4a94", 1.9) + circle(-1, -1.2, 1.1, "#fff"),
]


def puddle():
    ripples = ellipse(43, 45, 28, 18, None, "#e6fdff", 1.8, op=0.55) + ellipse(
        43, 45, 15, 9, None, "#e6fdff", 1.8, op=0.7
    )
    edge = line(PUDDLE, "#124f94", 9, t="translate(-1.5 -3)", op=0.3) + line(PUDDLE, "#f0fdff", 6, op=0.75)
    text = path(PUDDLE, WATER) + clip(edge + ripples, path(PUDDLE)) + line(PUDDLE, "#124f94", 2.6)
    return text + glint(24, 20, 5, 2.6, -32, 0.95) + glint(70, 65, 3.8, 2.3, -35)


def puddle_splashes(t, i):
    if i == 0:
        return puddle()
    rest = at(puddle(), 42, 44, 1 - 0.5 * t, pivot=(42, 44), op=round(1 - ramp(t, 0.1, 0.65), 2))
    crown = line(
        "M18 46C26 36 58 36 66 46",
        "#dff8ff",
        5 * (1 - t) + 1,
        t=f"translate(0 {num(-12 * t)})",
        op=round(0.9 * (1 - ramp(t, 0.3, 0.8)), 2),
    )
    return (
        rest + crown + scatter(t * 0.97, SPLASH, 42, 44, 40, 6, count=13, size=(0.7, 1.2), start=12, fall=10, spin=40)
    )


def bucket():
    body = "M13 32L20 71C21 75.5 31 78 42 78C53 78 63 75.5 64 71L71 32Z"
    staves = line("M26 36L30 76M42 38V77M58 36L54 76", "#8f5220", 2, op=0.7)
    hoops = line("M14 44C28 52 56 52 70 44M19 65C32 72 52 72 65 65", "#3e4d56", 7, cap="butt") + line(
        "M14 43.5C28 51.5 56 51.5 70 43.5M19 64.5C32 71.5 52 71.5 65 64.5", "#c3d0d6", 3.6, cap="butt"
    )
    text = line("M12 33C8 4 76 4 72 33", "#3e4d56", 6) + line("M12 33C8 4 76 4 72 33", "#c3d0d6", 2.8)
    text += solid(body, ("#ffdf9e", "#dd9a4a", "#a8622a"), WOOD_RIM, 2.8, inner=staves + hoops)
    text += ellipse(42, 32, 30, 9.5, lin("#ffe0a0", "#c98a3a"), WOOD_RIM, 2.8)
    text += ellipse(42, 32.5, 25, 6.6, lin("#2f8fe0", "#9fe6ff"), "#0b4a94", 2) + line(
        "M25 32C29 29 36 28 43 28", "#fff", 2.4, op=0.85
    )
    return text + ellipse(57, 33.5, 3.4, 1.4, "#fff", op=0.8)


def bucket_bursts(t, i):
    """Hoops give way, staves fall outwards, the water runs out over the tile."""
    if i == 0:
        return at(bucket(), 8, 8)
    flood = ramp(t, 0.1, 0.55)
    text = (
        at(
            puddle(),
            50,
            55,
            (0.35 + 0.72 * flood, 0.25 + 0.8 * flood),
            pivot=(42, 44),
            op=round(flood * (1 - ramp(t, 0.78, 1.1)), 2),
        )
        if flood
        else ""
    )
    swollen = at(
        bucket(),
        50,
        86,
        (1 + 0.16 * min(1, t * 4), 1 - 0.1 * min(1, t * 4)),
        pivot=(42, 78),
        op=round(1 - ramp(t, 0.1, 0.34), 2),
    )
    stave = path(box(-6, -42, 12, 42, 3), WOOD, WOOD_RIM, 2.4) + line("M-2 -36V-8", "#fff", 2, op=0.5)
    parts = ""
    if t > 0.1:
        u = (t - 0.1) / 0.9
        for side in (-0.4, 0.4, -1, 1, 0):
            fall = ease_in(u * 1.5, 1.6)
            parts += at(
                stave,
                50 + side * (22 + 3 * fall),
                84,
                (1, 1 - fall * (0.75 - 0.2 * abs(side))),
                side * (8 + 74 * fall),
                op=round(1 - ramp(u, 0.45, 0.95), 2),
            )
    return (
        text
        + parts
        + swollen
        + scatter(t * 0.97, SPLASH, 50, 48, 44, 11, count=14, size=(0.7, 1.2), start=14, fall=18, spin=40)
    )


# ---- berries and coins ----


def blueberry_ball(x, y, r, seed=0):
    text = circle(x, y, r, rad("#b4c8ff", "#5a78e6", "#2b3ea8", "#1c2a7a", cx=0.36, cy=0.3, r=0.8), "#141d5c", 2.5)
    crown = path(star(0, 0, r * 0.42, r * 0.2, 5, turn=seed * 20, radius=1), "#1c2a7a", "#141d5c", 1.8) + circle(
        0, 0, r * 0.13, "#5a78e6"
    )
    return text + at(crown, x + r * 0.22, y + r * 0.26) + glint(x - r * 0.38, y - r * 0.42, r * 0.3, r * 0.18, -35, 0.9)


def berries():
    leaf = path("M0 0C-4 -12 4 -24 20 -26C22 -12 14 0 0 0Z", lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2.4) + line(
        "M2 -3C7 -10 12 -16 17 -22", "#e6ffa6", 1.8
    )
    text = ellipse(42, 46, 34, 32, "#141d5c", op=0.35, blur=1.8, t="translate(0 3)")
    text += at(leaf, 44, 26, 0.82, 8) + at(leaf, 40, 26, (-0.76, 0.76), -10)
    return text + blueberry_ball(42, 31, 19, 1) + blueberry_ball(24.5, 56, 19.5, 2) + blueberry_ball(59.5, 56, 19.5, 3)


def berries_burst(t, i):
    """Berries burst up to frame 5; then grey sparks alone, which serve the silver coin too. 4 px left: it is shown 4 px right."""
    x, y = 38, 43
    if i < 6:
        u = i / 5
        drop = blueberry_ball(0, 0, 8, 1)
        juice = circle(0, 0, 3.4, "#7f95f2", "#1c2a7a", 1.6)
        if i == 0:
            return at(berries(), x + 0.6, 42, 0.98, pivot=(42, 42))
        whole = at(berries(), x, 42, 1.04 - 0.3 * u, pivot=(42, 42), op=round(1 - ramp(u, 0.1, 0.5), 2))
        glow = circle(
            x, y, 36, halo("#fff*0.9", "#b4c8ff*0.6@0.5", "#5a78e6*0"), op=round(0.9 * (1 - ramp(u, 0.2, 1)), 2)
        )
        return (
            glow + whole + scatter(u * 0.82, [drop, juice], x, y, 34, 2, count=12, size=(0.8, 1.25), start=12, fall=8)
        )
    u = (i - 6) / 5
    glow = circle(
        x, y, 22 + 14 * u, halo("#fff*0.8", "#e6ecf2*0.5@0.5", "#c9d3dd*0"), op=round(1 - ramp(u, 0.1, 1.05), 2)
    )
    return glow + scatter(
        0.2 + u * 0.72,
        [path(SPARK, "#fff"), circle(0, 0, 3, "#eef3f7", "#9aa8b4", 1.2)],
        x,
        y,
        36,
        4,
        count=14,
        size=(0.7, 1.2),
        start=8,
        fall=5,
        spin=60,
    )


OAK = "M-13 13L-9.5 9C-13 7.5 -13.5 4 -11 2C-13 -1.5 -11 -4.5 -7.5 -3.5C-8.5 -7.5 -5.5 -9.5 -2 -7.5C-.5 -11 3.5 -11.5 7 -9.5C9 -6 8.5 -2 5 -.5C7 3 5 5.5 1 5C1.5 8.5 -1 10.5 -4.5 8.5C-6 10.5 -8 11 -9.5 9"


def coin(gold):
    """Gold is thicker and carries an oak leaf; silver carries one plain leaf."""
    if gold:
        rim, edge, face, line_ = (
            "#8a4b00",
            lin("#ffe680", "#d67a08"),
            rad("#fffbd0", "#ffdc4a", "#ffb81c", "#ee9a12", cx=0.38, cy=0.3, r=0.8),
            "#a85f06",
        )
    else:
        rim, edge, face, line_ = (
            "#3e4d5c",
            lin("#f4f8fb", "#8798a6"),
            rad("#ffffff", "#e3ebf1", "#b9c7d2", "#94a6b4", cx=0.38, cy=0.3, r=0.8),
            "#5c7080",
        )
    thick = 7 if gold else 4
    text = circle(42, 45, 33, rim, op=0.45, blur=1.8, t="translate(0 3)") + circle(
        42, 42 + thick / 2, 33.5, edge, rim, 2.8
    )
    text += line(
        "".join(
            f"M{num(42 + 33 * math.cos(a))} {num(42 + 33 * math.sin(a))}v{thick - 1}"
            for a in (math.radians(d) for d in range(15, 170, 14))
        ),
        rim,
        1.5,
        op=0.5,
    )
    text += circle(42, 42 - thick / 2, 33.5, edge, rim, 2.6) + circle(42, 42 - thick / 2, 26, face, line_, 2)
    if gold:
        text += at(path(OAK, "#fff2a8", line_, 1.7) + line("M-9.5 9L5 -7.5", line_, 1.3), 43.5, 37.5, 1.55)
    else:
        text += at(
            path("M-10 11C-15 -1 -5 -13 12 -13C14 3 3 15 -10 11Z", "#ffffff", line_, 1.7)
            + line("M-15 16C-8 7 0 -2 7 -8", line_, 1.7),
            42,
            40,
            1.2,
        )
    text += line(
        f"M13 {num(36 - thick / 2)}C16 {num(23 - thick / 2)} 27 {num(14.5 - thick / 2)} 40 {num(13 - thick / 2)}",
        "#fff",
        3.4,
        op=0.9,
    )
    return text + (at(path(SPARK, "#fff"), 66, 18, 1.15) if gold else "")


def coin_bursts(t, i):
    if i == 0:
        return coin(True)
    u = t * 0.96
    bit = circle(0, 0, 5.5, rad("#fffbd0", "#ffdc4a", "#ee9a12"), "#8a4b00", 2)
    whole = at(
        coin(True),
        42,
        42,
        (max(0.05, math.cos(t * 3)) * (1 - 0.4 * t), 1 - 0.4 * t),
        pivot=(42, 42),
        op=round(1 - ramp(t, 0.12, 0.45), 2),
    )
    glow = circle(42, 42, 41, halo("#fff*0.95", "#ffe680*0.7@0.4", "#ffc830*0"), op=round(1 - ramp(t, 0.15, 0.8), 2))
    gold_spark = path(SPARK, "#fff3a0")
    return (
        glow
        + whole
        + scatter(
            u,
            [bit, gold_spark, path(SPARK, "#fff")],
            42,
            42,
            39,
            7,
            count=15,
            size=(0.7, 1.25),
            start=12,
            fall=9,
            spin=60,
        )
    )


def main(out):
    save(out, "game7/gems/waterSpot", 84, 84, puddle())
    frames(out, "game7/gems/waterSplash00", 7, 84, 84, puddle_splashes)
    save(out, "game7/gems/waterBucket", 84, 84, bucket())
    frames(out, "game7/gems/waterBucketBreak00", 10, 100, 100, bucket_bursts)
    save(out, "game8/gems/blueberry", 84, 84, berries())
    save(out, "game8/gems/silverc", 84, 84, coin(False))
    save(out, "game8/gems/goldc", 84, 84, coin(True))
    frames(out, "game8/gems/logbreak", 8, 84, 84, coin_bursts)
    frames(out, "game8/gems/blueberrybreak", 12, 84, 84, berries_burst)


if __name__ == "__main__":
    main(sys.argv[1])
