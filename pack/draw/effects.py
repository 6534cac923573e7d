"""Bursts, flashes, beams and sparks of the board."""
import math
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

# ---- bits of the pieces, drawn round (0, 0) ---------------------------------------------------

HEART = "M0 10C-4 10 -10.5 3 -10.5 -3C-10.5 -7 -7.5 -9.5 -4.5 -9.5C-2.5 -9.5 -.7 -8.5 0 -6.5C.7 -8.5 2.5 -9.5 4.5 -9.5C7.5 -9.5 10.5 -7 10.5 -3C10.5 3 4 10 0 10Z"
LEAF = "M0 -12C6 -8 9 -1 6 5C4 9 2 10 0 12C-2 10 -4 9 -6 5C-9 -1 -6 -8 0 -12Z"
DROP = "M0 -11C2 -6.5 8 -2 8 3.5C8 8 4.5 11 0 11C-4.5 11 -8 8 -8 3.5C-8 -2 -2 -6.5 0 -11Z"
PETAL = "M0 11C-3 8 -7.5 2 -7.5 -3.5C-7.5 -8 -4 -11 0 -11C4 -11 7.5 -8 7.5 -3.5C7.5 2 3 8 0 11Z"
WING = "M-8 9C-11 -1 -6 -11 4 -11C11 -11 12 -3 8 2C4 7 -3 8 -8 9Z"


def bit(d, colours, rim, shine=(-3, -4, 2.6, 1.7)):
    return path(d, rad(*colours), rim, 2.2) + glint(*shine, turn=-35, op=0.85)


SEED = ellipse(0, 0, 2.3, 3.4, "#ffe08a", "#b4631a", 1.2)
CAP = path("M-7 3C-6 -5 1 -8 7 -5C6 2 0 6 -7 3Z", "#4fc033", "#0d5a22", 2)
COMB = bit(
    polygon([(0, -10), (9, -5), (9, 5), (0, 10), (-9, 5), (-9, -5)], 3), ("#fff0a0", "#ffd23f", "#f2a113"), "#8a4b00"
)
HONEY = bit(DROP, ("#ffd65a", "#ffae14", "#e88400"), "#8a4b00")
BITS = {
    1: [bit(HEART, ("#ff9aa8", "#ff4a6c", "#e5214a"), "#7a0429", (-4.5, -5, 2.6, 1.8)), SEED, CAP],
    2: [COMB, HONEY],
    3: [
        bit(LEAF, ("#a5ea4a", "#4cbb2b", "#1f8a2c"), "#0d5a22", (-2.5, -4, 1.6, 2.6)) + line("M0 -7V9", "#e6ffa6", 1.5)
    ],
    4: [bit(DROP, ("#b6f0ff", "#38b9ff", "#0f74e0"), "#052f7d", (-3, 2, 1.8, 2.8))],
    5: [
        bit(PETAL, ("#ffffff", "#fff4f8", "#f3d3e4"), "#8c5a78"),
        bit(PETAL, ("#ffffff", "#fff4f8", "#f3d3e4"), "#8c5a78"),
        circle(0, 0, 5, "#f78fb3", "#9c2f63", 2),
    ],
    6: [bit(WING, ("#d6b6ff", "#b07fff", "#8a4df0"), "#3e1a7a", (1, -6, 3, 1.7))],
}
LIGHT = {1: "#ffb3c0", 2: "#ffe680", 3: "#c6f25a", 4: "#b6f0ff", 5: "#ffe3ef", 6: "#dcc0ff"}


def burst_piece(colour):
    """The piece swells, melts into light and flies apart in bits of its own."""

    def draw(t, i):
        t *= 0.95
        light = LIGHT[colour]
        glow = circle(
            50,
            50,
            34 + 14 * ease_out(t),
            halo("#fff*0.9", f"{light}*0.6@0.5", f"{light}*0"),
            op=round(1 - ramp(t, 0.1, 0.7), 2),
        )
        bits = scatter(
            t,
            BITS[colour] + [circle(0, 0, 2.6, light)],
            50,
            50,
            43,
            seed=colour,
            count=13,
            size=(0.85, 1.35),
            start=16,
            fall=8,
        )
        body = at(gem(colour), 50, 50, 1.02 + 0.35 * t, pivot=(42, 42), op=round(1 - ramp(t, 0, 0.2), 2))
        melting = (
            gem_outline(
                colour,
                fill=mix(light, "#ffffff", 0.5),
                t=f"translate(50 50) scale({num(1.04 - 1.5 * t * t, 3)}) translate(-42 -42)",
                op=round(0.95 * (1 - ramp(t, 0.1, 0.5)), 2),
            )
            if 0.02 < t < 0.5
            else ""
        )
        return (glow + bits if i else "") + melting + body

    return draw


# ---- puffs and flashes ------------------------------------------------------------------------


def puff(t, i):
    """A cloud that swells and comes apart in smaller ones; light grey, so that a tint gives it any colour."""
    out, lobes = ease_out(t, 2.6), []
    for angle, reach, grown in ((-95, 21, 1), (15, 23, 0.9), (70, 20, 0.75), (150, 24, 1.05), (215, 21, 0.8)):
        way, size = 5 + reach * out, grown * (0.62 + 0.42 * out) * (1 - 0.72 * ramp(t, 0.3, 1.05))
        x, y = 50 + way * math.cos(math.radians(angle)), 50 + way * math.sin(math.radians(angle)) - 5 * t
        lobes += [
            (x + dx * size, y + dy * size, r * size)
            for dx, dy, r in ((0, 0, 15), (-12, 4, 10), (12, 5, 9.5), (2, -10, 10))
        ]
    text = "".join(circle(x, y, r, "#bfc8d0") for x, y, r in lobes)
    text += "".join(circle(x - 0.1 * r, y - 0.17 * r, r * 0.9, "#e9edf1") for x, y, r in lobes)
    text += "".join(circle(x - 0.22 * r, y - 0.32 * r, r * 0.58, "#ffffff") for x, y, r in lobes)
    return group(text, op=round(1 - ramp(t, 0.5, 1.05), 2), blur=0.6)


def spark(r, colour, turn=0):
    """Star of light with four soft tips."""
    d = "M0 -1C.08 -.18 .18 -.08 1 0C.18 .08 .08 .18 0 1C-.08 .18 -.18 .08 -1 0C-.18 -.08 -.08 -.18 0 -1Z"
    return at(path(d, colour), scale=r, turn=turn)


def flash(middle, size, light, tone, seed=1, rays=8, bits=()):
    """Star of light that opens quickly, then leaves sparks behind. Its first frame is a mere spark."""

    def draw(t, i):
        grow = ease_out(0.12 + t, 3)
        gone = 1 - ramp(t, 0.38, 1.02)
        reach = size * grow
        thin = 0.32 * (1 - 0.8 * ramp(t, 0.2, 0.75))  # the rays turn to needles before they go
        glow = circle(
            middle,
            middle,
            reach,
            halo(f"{light}*0.95", f"{tone}*0.7@0.4", f"{tone}*0.22@0.72", f"{tone}*0"),
            op=gone**2,
        )
        beams = path(
            star(middle, middle, reach, reach * thin, rays, turn=-90 + 20 * t, radius=1.5),
            halo("#fff", f"{light}@0.45", f"{tone}*0.85@0.8", f"{tone}*0.2"),
            op=gone,
        )
        core = circle(
            middle,
            middle,
            size * 0.34 * (1 - 0.8 * t),
            halo("#fff", "#fff*0.9@0.6", f"{light}*0"),
            op=1 - ramp(t, 0.2, 0.6),
        )
        ring = (
            circle(
                middle,
                middle,
                size * (0.25 + 0.66 * ease_out(t)),
                None,
                light,
                5 * (1 - t) + 0.5,
                op=round(0.8 * (1 - ramp(t, 0.25, 0.95)), 2),
            )
            if i
            else ""
        )
        sparks = (
            scatter(
                t * 0.97,
                list(bits) or [spark(9, light), spark(6, "#fff"), circle(0, 0, 2.6, tone)],
                middle,
                middle,
                size * 0.93,
                seed,
                count=10,
                start=size * 0.25,
                fall=size * 0.08,
                spin=60,
            )
            if i
            else ""
        )
        return glow + beams + ring + core + sparks

    return draw


def rainbow(t):
    tones = ("#ff5470", "#ff9a2e", "#ffd83f", "#5fd23a", "#38b9ff", "#b07bff")
    return [tones[(k + int(t)) % 6] for k in range(6)]


def colour_flash(t, i):
    """Six coloured petals of light open like a flower."""
    grow, gone = ease_out(0.14 + t * 0.9, 2.6), 1 - ramp(t, 0.42, 1.04)
    text = circle(45, 45, 44 * grow, halo("#fff*0.95", "#fff*0.5@0.5", "#fff*0"), op=gone)
    for k, tone in enumerate(rainbow(0)):
        petal = path("M0 0C-9 -10 -10 -25 0 -33C10 -25 9 -10 0 0Z", lin(f"{tone}*0.15", f"{tone}@0.35", "#fff"))
        text += at(petal, 45, 45, 1.2 * grow, k * 60 + 70 * t, op=gone)
    text += circle(45, 45, 15 * (1 - 0.6 * t), halo("#fff", "#fff*0.9@0.6", "#fff*0"), op=gone)
    dots = [circle(0, 0, 3.4, tone, "#fff", 1.2) for tone in rainbow(0)]
    return text + (scatter(t * 0.96, dots, 45, 45, 41, 3, count=12, start=14, fall=3) if i else "")


def swirl(t, i):
    """Violet spiral that winds up and opens."""
    grow, gone = ease_out(0.25 + t * 0.75), 1 - ramp(t, 0.55, 1.06)
    arm = path(
        "M0 0C-4 -13 8 -25 24 -23C36 -20 40 -8 36 3C34 -8 25 -15 15 -13C6 -11 3 -6 0 0Z",
        lin("#f4e6ff", "#b07bff", "#7a3be0", x2=1),
    )
    text = circle(45, 45, 44 * grow, halo("#fff*0.95", "#cfa8ff*0.75@0.4", "#8a4df0*0"), op=gone)
    for k in range(4):
        text += at(arm, 45, 45, 1.05 * grow, k * 90 + 200 * t, op=gone)
    text += circle(45, 45, 9, halo("#fff", "#fff*0.95@0.6", "#fff*0"), op=gone)
    return text + (
        scatter(t * 0.96, [spark(7, "#fff"), circle(0, 0, 2.6, "#d9bcff")], 45, 45, 42, 8, count=10, start=12, fall=0)
        if i
        else ""
    )


def target_star(t, i):
    grow, gone = ease_out(0.2 + t * 0.8, 2.6), 1 - ramp(t, 0.4, 1.05)
    shape = path(star(0, 0, 30, 14, radius=5), rad("#fff7b0", "#ffd22e", "#f79a12"), "#8a4b00", 2.6) + glint(
        -8, -8, 6, 3, -35
    )
    text = circle(45, 45, 43 * grow, halo("#fff*0.95", "#ffe680*0.7@0.45", "#ffc830*0"), op=gone)
    text += at(shape, 45, 45, 0.35 + 0.75 * grow, -30 + 60 * t, op=gone)
    return text + (
        scatter(t * 0.96, [spark(8, "#fffbe0"), spark(6, "#ffe27a")], 45, 45, 42, 4, count=8, start=14, fall=2)
        if i
        else ""
    )


# ---- beams and bullets ------------------------------------------------------------------------


def beam(width, height, tones, wave=None):
    """A level beam: soft rims, bright middle, the same along its length; `wave` lets light run through it."""

    def draw(t, i):
        text = rect(0, 0, width, height, 0, lin(*tones))
        if wave:
            for k in range(-1, 3):
                x = (k + t) * width / 2
                text += ellipse(x, height / 2, width / 6, height * 0.2, halo(f"{wave}*0.9", f"{wave}*0"))
        return text

    return draw


def strip(width, height, light, tone, upright):
    """Light strip that is stretched along a row or a column."""
    half = [(f"{tone}*0", 0), (f"{tone}*.16", 0.12), (f"{tone}*.85", 0.24), (light, 0.36), ("#fff", 0.46)]
    half += [(colour, 1 - place) for colour, place in reversed(half)]
    return rect(
        0, 0, width, height, 0, (across if upright else lin)(*(f"{colour}@{place:.2f}" for colour, place in half))
    )


def comet(light, tone, deep):
    """Spark flying down, its head at (17, 43), its tail above."""
    tail = path(
        "M17 1C20 16 31 30 31 43C31 51 25 57.5 17 57.5C9 57.5 3 51 3 43C3 30 14 16 17 1Z",
        lin(f"{tone}*0", f"{tone}*0.7@0.45", f"{deep}*0.9"),
    )
    inner = path(
        "M17 16C19 27 26 34 26 43C26 49 22 53 17 53C12 53 8 49 8 43C8 34 15 27 17 16Z",
        lin(f"{light}*0", f"{light}*0.95@0.5", f"{tone}"),
    )
    return tail + inner + circle(17, 43, 9, halo("#fff", "#fff@0.6", f"{light}*0.2")) + at(spark(12, "#fff"), 17, 43)


RED = ("#ffe08a", "#ff4468", "#c8103a")
BLUE = ("#d6fbff", "#38b9ff", "#0f62d0")


def ball(light, tone, deep, rim):
    text = circle(105, 105, 104, halo(f"{light}*0.9", f"{tone}*0.7@0.6", f"{tone}*0"))
    text += circle(105, 105, 70, rad("#fff", light, tone, deep, cx=0.4, cy=0.36, r=0.75), rim, 4)
    text += gloss("M48 96C48 66 74 46 102 46C122 46 132 56 120 62C92 66 72 78 62 104C58 114 48 108 48 96Z")
    return text + glint(146, 132, 10, 5, -50, 0.7) + at(spark(46, "#fff"), 78, 74, op=0.9)


def shock_ring():
    text = circle(
        125,
        125,
        124,
        halo("#ffffe0*0.1", "#d9ff7a*0.12@0.55", "#a8e84a*0.75@0.74", "#fffbd0@0.82", "#ffd23f*0.8@0.9", "#ffc830*0"),
    )
    leaf = at(BITS[3][0], scale=1.25)
    for k in range(12):
        angle = math.radians(k * 30)
        text += at(
            leaf if k % 2 else spark(13, "#fffbe0"),
            125 + 101 * math.cos(angle),
            125 + 101 * math.sin(angle),
            turn=k * 30 + 90,
        )
    return text


def leaf_burst(t, i):
    """Light and leaves over nine slots."""
    gone = 1 - ramp(t, 0.35, 1)
    reach = 98 * ease_out(0.14 + t, 3)
    heart = mix("#ffffff", "#c6f25a", ramp(t, 0.2, 0.8))
    text = circle(100, 100, reach, halo(f"{heart}*0.95", "#e6ff8a*0.7@0.4", "#8fdc4a*0.35@0.75", "#63c53a*0"), op=gone)
    text += path(
        star(100, 100, reach, reach * 0.42, 12, turn=15 * t, radius=4),
        halo(f"{heart}", "#fff6b0*0.9@0.5", "#ffd23f*0.15"),
        op=gone,
    )
    text += (
        circle(
            100,
            100,
            30 + 60 * ease_out(t),
            None,
            "#fffbd0",
            8 * (1 - t) + 1,
            op=round(0.85 * (1 - ramp(t, 0.3, 0.95)), 2),
        )
        if i
        else ""
    )
    leaves = [at(BITS[3][0], scale=1.5), at(BITS[3][0], scale=1.1), spark(12, "#fff6b0")]
    return text + (
        scatter(t * 0.96, leaves, 100, 100, 82, 12, count=18, size=(0.8, 1.2), start=20, fall=12) if i else ""
    )


def bee():
    """Small bee flying right, its trail behind."""
    text = ellipse(16, 33, 15, 6, lin("#fff6c0*0", "#ffe27a*0.8", x2=1, y2=0))
    text += group(
        ellipse(30, 15, 7, 11, turn=-32),
        ellipse(42, 14, 7, 11, turn=12),
        fill=lin("#fff", "#cfeaff"),
        stroke="#4a2a10",
        stroke_width=2.2,
    ).replace(' fill="none"', "")
    body = "M17 34C17 24 26 20 37 20C50 20 58 26 58 34C58 42 50 48 37 48C26 48 17 44 17 34Z"
    text += path("M18 35L9 36.5L18 39Z", "#4a2a10", "#4a2a10", 2)
    text += path(body, rad("#fff2a0", "#ffcf2e", "#f09a12"))
    text += clip(line("M27 18C23 28 23 40 27 50M38 18C35 28 35 40 38 50", "#4a2a10", 5.4), path(body)) + line(
        body, "#4a2a10", 2.5
    )
    text += (
        circle(50, 31, 3.4, "#2a1608")
        + circle(49, 29.8, 1.3, "#fff")
        + line("M48 38.5C50 41 53 40.5 54.5 38", "#4a2a10", 1.8)
    )
    text += line("M49 22C50 16 54 14 57 15", "#4a2a10", 2.2) + circle(58, 15.5, 2.4, "#4a2a10")
    return text + line("M23 28C27 24.5 34 23.5 41 24.5", "#fff", 2.4, op=0.85)


def ray():
    """Honey-gold ray, stretched from the middle of its left edge."""
    d = "M0 12C30 13 60 17 84 22C60 27 30 31 0 32Z"
    text = path("M0 0C36 5 64 13 84 22C64 31 36 39 0 44Z", lin("#ffc830*0", "#ffc830*0.75@0.5", "#ffc830*0"))
    return text + path(d, lin("#ffd23f*0.6", "#fffbe0@0.5", "#ffd23f*0.6"))


def main(out):
    def picture(name, width, height, *content):
        save(out, f"firstGame/{name}", width, height, *content)

    def sequence(name, count, width, height, draw, first=0):
        frames(out, f"firstGame/effects/{name}", count, width, height, draw, first)

    for colour in range(1, 7):
        sequence(f"gem{colour}break", 8, 100, 100, burst_piece(colour))
    sequence("removeEffect", 8, 100, 100, puff)
    picture(
        "effects/glow",
        120,
        120,
        circle(60, 60, 60, halo("#fffbe0*0.95", "#fff0a0*0.8@0.55", "#ffd95a*0.4@0.78", "#ffc830*0")),
    )

    sequence("sc1Explosion", 8, 90, 90, flash(45, 44, "#fff0a0", "#ff6a5c", 1))
    sequence("sc2Explosion", 8, 90, 90, flash(45, 44, "#fffbe0", "#ffd23f", 2, rays=10))
    sequence("sc4Explosion", 8, 90, 90, flash(45, 44, "#e6fdff", "#5cc8ff", 3))
    sequence("stripedExplosion", 8, 90, 90, flash(45, 44, "#fff", "#eef4ff", 4))

    down, right = comet(*RED), comet(*BLUE)
    picture("effects/striped1BulletBottom", 34, 60, down)
    picture("effects/striped1BulletTop", 34, 60, at(down, 34, 60, turn=180))
    picture("effects/striped4BulletRight", 60, 34, at(right, 0, 34, turn=-90))
    picture("effects/striped4BulletLeft", 60, 34, at(right, 60, 0, turn=90))
    picture(
        "effects/stripedBullet",
        40,
        40,
        circle(20, 20, 20, halo("#fff", "#fff*0.95@0.35", "#dce8ff*0")),
        at(spark(19, "#fff"), 20, 20),
    )
    picture("effects/striped1BulletExplosion", 40, 84, strip(40, 84, "#ffd98a", "#ff5a70", True))
    picture("effects/striped4BulletExplosion", 84, 40, strip(84, 40, "#b6f0ff", "#38b9ff", False))

    row = at(down, 11, 8) + at(down, 83, 10) + at(down, 155, 8)
    column = at(right, 8, 45, turn=-90) + at(right, 10, 117, turn=-90) + at(right, 8, 189, turn=-90)
    picture("effects/striped1BulletBottomBig", 200, 70, row)
    picture("effects/striped1BulletTopBig", 200, 70, at(row, 200, 70, turn=180))
    picture("effects/striped4BulletRightBig", 70, 200, column)
    picture("effects/striped4BulletLeftBig", 70, 200, at(column, 70, 200, turn=180))
    picture("effects/big1explosion", 220, 84, strip(220, 84, "#ffd98a", "#ff5a70", True))
    picture("effects/big4explosion", 84, 220, strip(84, 220, "#b6f0ff", "#38b9ff", False))
    picture("effects/big1gem", 210, 210, ball("#ffd0b0", "#ff4a6c", "#b80f3a", "#7a0429"))
    picture("effects/big4gem", 210, 210, ball("#d6fbff", "#38b9ff", "#0a4fb8", "#052f7d"))
    picture("effects/big3explosion", 250, 250, shock_ring())
    sequence("ww3Explosion", 8, 200, 200, leaf_burst)
    picture("effects/explosion2Ray", 84, 44, ray())
    picture("effects/explosion2Bee", 66, 54, bee())

    picture("effects/colorExplosion", 90, 90, colour_flash(0, 0))
    sequence("colorExplosion_", 8, 90, 90, colour_flash, first=1)
    bands = [
        "#ff5470*0@0",
        "#ff5470*0.9@0.1",
        "#ff9a2e@0.26",
        "#ffe05a@0.4",
        "#fff@0.5",
        "#7fe04a@0.6",
        "#38b9ff@0.76",
        "#b07bff*0.9@0.9",
        "#b07bff*0@1",
    ]
    loop = 6 / 5  # the sixth frame leads back to the first
    sequence("colorBullet", 6, 120, 40, lambda t, i: beam(120, 40, bands, "#fff")(t / loop, i))
    picture("effects/scExplosion", 90, 90, swirl(0, 0))
    sequence("scExplosion_", 6, 90, 90, swirl, first=1)
    violet = [
        "#7a3be0*0@0",
        "#9a5cf0*0.8@0.2",
        "#cfa8ff@0.38",
        "#fff@0.5",
        "#cfa8ff@0.62",
        "#9a5cf0*0.8@0.8",
        "#7a3be0*0@1",
    ]
    white = ["#dce8ff*0@0", "#eef4ff*0.6@0.22", "#fff@0.4", "#fff@0.6", "#eef4ff*0.6@0.78", "#dce8ff*0@1"]
    sequence("scBullet", 6, 120, 40, lambda t, i: beam(120, 40, violet, "#fff")(t / loop, i))
    sequence("scBulledWhite", 6, 120, 40, lambda t, i: beam(120, 40, white, "#bcd2ff")(t / loop, i))
    picture("effects/scRing", 160, 160, circle(80, 80, 79, halo("#fff*0", "#fff*0@0.84", "#fff*0.95@0.92", "#fff*0")))
    sequence("teTarget", 6, 90, 90, target_star)
    picture(
        "effects/teBullet",
        120,
        30,
        rect(0, 0, 120, 30, 0, lin("#ffd23f*0", "#ffe680*0.7@0.3", "#fff@0.5", "#ffe680*0.7@0.7", "#ffd23f*0")),
    )

    picture(
        "pStar",
        32,
        32,
        circle(16, 16, 16, halo("#fff6b0*0.8", "#ffd22e*0")),
        path(star(16, 16.5, 12.5, 6, radius=2.5), rad("#fffbd0", "#ffd93a", "#f7a012")),
    )
    picture("pEndSucc", 32, 32, at(BITS[3][0], 16, 16, 1.15, 30))


if __name__ == "__main__":
    main(sys.argv[1])
