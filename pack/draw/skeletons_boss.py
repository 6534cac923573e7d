#!/usr/bin/env python3
"""The raccoon thief of the atlas game3 with his hats, smoke and dizzy stars.

All of them have one origin, the ground under the middle of his feet, and the same bounds at rest: placed alike, they
fit together.
"""
import math
import sys
from xml.etree import ElementTree

from lib.figures import Pen, half, oval
from lib.pen import *
from lib.skeleton import Character, Skeleton, character
from lib.skeleton_art import parse

ATLAS, SCALE, MIDDLE = "game3", 0.7, 94
LOOKS = (1, 2, 3, 4)
ROOM = (-77, -146, 154, 150)


def thief(name):
    """The raccoon without his sack: the game hangs a bag on him when he throws things."""
    root = parse(character("raccoon"))
    arm = next(group for group in root.iter("g") if group.get("id") == "arm-right")
    del arm[3:8]  # the sack's neck in his fist
    return Character(
        name, ATLAS, "parts/boss", ElementTree.tostring(root, encoding="unicode"), SCALE, (MIDDLE, 190), leave=("sack",)
    )


def spiral(x, y, radius, turns=2.2):
    spots = []
    for i in range(23):
        angle, reach = i / 22 * turns * 2 * math.pi, i / 22 * radius
        spots.append((x + math.cos(angle) * reach, y + math.sin(angle) * reach, False))
    return curve(spots, False)


def plaster(pen, x, y, turn, size=1):
    strip = "M-13 -5H13Q17 -5 17 0Q17 5 13 5H-13Q-17 5 -17 0Q-17 -5 -13 -5Z"
    body = pen.shape(strip, lin("#ffe9c4", "#f0b878"), rim="#9a5f2c", width=2.6)
    body += (
        pen.fill("M-5 -5H5V5H-5Z", "#fff6e2", 0.9)
        + pen.ellipse(-10, 0, 1.3, 1.3, "#b9803f")
        + pen.ellipse(10, 0, 1.3, 1.3, "#b9803f")
    )
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">{body}</g>'


def marks(skeleton):
    """What the fight leaves on him: displays 0 to 2 for the looks 2 to 4."""
    joint = skeleton.joints["head"]

    def head_mark(number, draw):
        pen = Pen("#23283f", 3.4)
        return skeleton.drawn(f"parts/boss/marks{number}", draw(pen), joint)

    def second(pen):
        return plaster(pen, 52, 94, -38)

    def third(pen):
        bruise = pen.ellipse(113, 90, 17, 6, "#8a4fd0", 0.55)
        return bruise + plaster(pen, 50, 36, 52, 0.9) + plaster(pen, 52, 94, -38) + plaster(pen, 143, 96, 40, 0.9)

    def fourth(pen):
        band = curve("42,58,c 66,40 110,30 148,42,c 150,50 149,55 146,58,c 112,44 74,52 42,74,c 40,68 40,62 42,58,c")
        cloth = pen.shape(
            band, lin("#fff", "#c9d3e6"), pen.line("M44 66C70 48 112 40 148 50", "#9aa8c4", 2.2, 0.8), rim="#4a5578"
        )
        knot = "".join(
            pen.shape(curve(t), "#eef2fa", rim="#4a5578")
            for t in ("144,48,c 158,36 166,38 164,46 158,52,c", "146,52,c 160,54 164,62 156,66 148,60,c")
        )
        return (
            knot
            + cloth
            + pen.ellipse(113, 90, 17, 6, "#8a4fd0", 0.55)
            + plaster(pen, 52, 94, -38)
            + plaster(pen, 143, 96, 40, 0.9)
        )

    skeleton.slot("marks", "head", [head_mark(*pair) for pair in ((2, second), (3, third), (4, fourth))], -1)

    joint = skeleton.joints["body"]
    displays = []
    for number, spots in ((3, ((80, 158, 30, 0.8),)), (4, ((80, 158, 30, 0.8), (112, 140, -34, 0.95)))):
        pen = Pen("#23283f", 3.4)
        soot = (
            "".join(pen.ellipse(x, y, rx, ry, "#2b2f46", 0.3) for x, y, rx, ry in ((70, 132, 9, 6), (118, 160, 10, 7)))
            if number == 4
            else ""
        )
        displays.append(
            skeleton.drawn(f"parts/boss/patches{number}", soot + "".join(plaster(pen, *spot) for spot in spots), joint)
        )
    place = next(i for i, slot in enumerate(skeleton.slots) if slot["name"] == "arm-left")
    skeleton.slot("patches", "body", displays, -1)
    skeleton.slots.insert(place, skeleton.slots.pop())


def dizzy_eyes(skeleton):
    pen = Pen("#23283f", 2.6)
    body = "".join(
        pen.shape(oval(x, 73, 15, 15.5), "#fff") + pen.line(spiral(x, 73, 11.5), "#4b2f94", 3) for x in (75, 113)
    )
    next(s for s in skeleton.slots if s["name"] == "eyes")["displays"].append(
        skeleton.drawn("parts/boss/eyes-dizzy", body, skeleton.joints["eyes"])
    )


def look(number, eyes="0 d0", until=None, after=None):
    """Slot keys that show a look; from `until` on the look `after`."""

    def track(first, second):
        return f"0 d{first}" + (f" | {until} d{second}" if until else "")

    after = after or number
    return {
        "eyes": eyes,
        "marks": track(number - 2, after - 2),
        "patches": track(max(number - 3, -1), max(after - 3, -1)),
    }


def idles():
    """Cheeky, cross, out of breath, dizzy."""
    yield {
        "head": "0 | .2 r6 y2 | .42 r-9 y-3 | .6 r-5 | .78 r-9 y-2 | 1 r2 | 1.2",
        "brows": "0 | .4 y-4 | .78 y-4 | 1 | 1.2",
        "body": "0 | .3 sy1.03 | .6 | .9 sy1.03 | 1.2",
        "arm-left": "0 | .3 r-8 | .8 r6 | 1.2",
        "tail": "0 | .25 r6 | .6 r-7 | .95 r4 | 1.2",
        "arm-right": "0 | .22 r10 | .42 r-24 | .56 r-12 | .7 r-26 | .95 r4 | 1.2",
        "knot": "0 | .3 r-12 | .55 r10 | .85 r-6 | 1.2",
    }, "0 d0 | .5 d1 | .62 d0"
    yield {
        "head": "0 | .12 r-7 | .26 r7 | .4 r-7 | .54 r6 | .68 r-3 | .85 y3 | 1.2",
        "brows": "0 y2 | .3 y4 | .8 y4 | 1.2 y2",
        "body": "0 | .3 sy1.03 | .6 | .9 sy1.03 | 1.2",
        "arm-left": "0 | .14 r24 | .3 r6 | .46 r24 | .62 r4 | 1.2",
        "arm-right": "0 | .2 r-24 | .36 r-6 | .52 r-24 | .7 | 1.2",
        "tail": "0 | .2 r9 | .4 r-4 | .6 r9 | .9 r-3 | 1.2",
        "mouth": "0 | .2 sx1.15 | .6 sx1.15 | .9 | 1.2",
        "knot": "0 | .16 r12 | .32 r-12 | .48 r10 | .7 r-6 | 1.2",
    }, "0 d0 | .86 d1 | .98 d0"
    yield {
        "figure": "0 | .3 sy.96 sx1.02 | .6 | .9 sy.96 sx1.02 | 1.2",
        "head": "0 y3 r3 | .3 y9 r4 | .6 y3 r3 | .9 y9 r2 | 1.2 y3 r3",
        "body": "0 | .3 sx1.05 | .6 | .9 sx1.05 | 1.2",
        "arm-left": "0 r-22 | .3 r-30 | .6 r-22 | .9 r-30 | 1.2 r-22",
        "arm-right": "0 r22 | .3 r30 | .6 r22 | .9 r30 | 1.2 r22",
        "brows": "0 y-3 | .3 y-6 | .6 y-3 | .9 y-6 | 1.2 y-3",
        "mouth": "0 sy1.1 | .3 s1.3 | .6 sy1.1 | .9 s1.3 | 1.2 sy1.1",
        "tail": "0 r-8 | .6 r-5 | 1.2 r-8",
        "ear-left": "0 r-14 | 1.2 r-14",
        "ear-right": "0 r14 | 1.2 r14",
    }, "0 d0 | .3 d1 | .52 d0"
    yield {
        "figure": "0 r-3 | .3 r3 x2 | .6 r-2 | .9 r4 x2 | 1.2 r-3",
        "head": "0 r-9 y4 | .3 r8 y7 | .6 r-8 y4 | .9 r9 y7 | 1.2 r-9 y4",
        "arm-left": "0 r-26 | .4 r-12 | .8 r-30 | 1.2 r-26",
        "arm-right": "0 r26 | .4 r36 | .8 r16 | 1.2 r26",
        "brows": "0 y-7 | 1.2 y-7",
        "mouth": "0 s.8 | .6 s.95 | 1.2 s.8",
        "tail": "0 r-9 | .6 r-3 | 1.2 r-9",
        "ear-left": "0 r-22 | .6 r-14 | 1.2 r-22",
        "ear-right": "0 r22 | .6 r14 | 1.2 r22",
    }, "0 d2"


def animate(skeleton, slots=True):
    """The raccoon and his hats move alike, so both take their keys from here."""
    bones = {bone["name"] for bone in skeleton.bones}

    def add(name, duration, moves, shows):
        skeleton.animation(name, duration, {b: k for b, k in moves.items() if b in bones}, shows if slots else None)

    for number, (moves, eyes) in zip(LOOKS, idles()):
        add(f"idle{number}", 1.2, moves, look(number, eyes))
    for number in LOOKS:
        hard = 1 + 0.15 * number
        add(
            f"hit{number}",
            0.6,
            {
                "figure": f"0 quadOut | .09 sx{1 + .09 * hard:.2f} sy{1 - .13 * hard:.2f} r{-5 * hard:.0f} x-4 | .24 sx.95 sy1.07 r{4 * hard:.0f} x5 | "
                ".38 sx1.03 sy.97 r-2 | .6",
                "head": f"0 quadOut | .1 r{-13 * hard:.0f} y8 | .26 r{9 * hard:.0f} y-4 | .42 r-4 | .6",
                "arm-left": "0 quadOut | .12 r46 | .3 r20 | .6",
                "arm-right": "0 quadOut | .12 r-46 | .3 r-20 | .6",
                "ear-left": "0 | .12 r-26 | .3 r10 | .6",
                "ear-right": "0 | .12 r26 | .3 r-10 | .6",
                "tail": "0 | .12 r14 | .3 r-10 | .6",
                "mouth": "0 | .1 s1.3 | .4 s1.2 | .6",
                "brows": "0 | .1 y-8 | .4 y-6 | .6",
                "knot": "0 | .12 r-26 | .3 r18 | .6",
            },
            look(number, "0 d1 | .42 d" + ("2" if number == 4 else "0")),
        )
    for number in LOOKS[:-1]:
        add(
            f"transition{number}",
            0.8,
            {
                "figure": "0 quadOut | .1 sx1.18 sy.78 | .22 y-26 sx.9 sy1.12 r-9 | .34 y-30 r9 quadIn | .48 sx1.16 sy.82 | .6 sx.96 sy1.05 | .8",
                "head": "0 | .1 y11 | .24 r-16 y-4 | .36 r14 | .5 y9 r4 | .66 r-3 | .8",
                "arm-left": "0 | .1 r-16 | .24 r58 | .4 r34 | .5 r-20 | .8",
                "arm-right": "0 | .1 r16 | .24 r-58 | .4 r-34 | .5 r20 | .8",
                "leg-left": "0 | .12 | .26 r-28 | .46 | .8",
                "leg-right": "0 | .12 | .26 r28 | .46 | .8",
                "tail": "0 | .1 r10 | .26 r-20 | .5 r10 | .8",
                "ear-left": "0 | .1 r-24 | .3 r16 | .5 r-14 | .8",
                "ear-right": "0 | .1 r24 | .3 r-16 | .5 r14 | .8",
                "brows": "0 | .1 y-8 | .5 y-7 | .8",
                "mouth": "0 | .1 s1.35 | .5 s1.3 | .8",
                "shadow": "0 | .1 | .28 s.75 | .48 | .8",
                "knot": "0 | .12 r-30 | .3 r24 | .5 r-14 | .8",
            },
            look(number, "0 d1 | .56 d" + ("2" if number == 3 else "0"), 0.22, number + 1),
        )
    # He turns on the spot, dizzier and dizzier, and is off over the trees.
    add(
        "die",
        1.4,
        {
            "figure": "0 r-4 | .14 r9 x6 | .28 r-11 x-8 | .42 r12 x9 | .54 r-8 x-4 | .68 sx1.2 sy.74 | .78 sx1.24 sy.7 quadIn | "
            ".92 y-60 sx.84 sy1.2 r10 linear | 1.25 y-330 x60 s.34 r260 | 1.4 y-380 x70 s.1 r320",
            "head": "0 r-9 | .14 r13 | .28 r-14 | .42 r15 | .54 r-8 | .72 y13 | .92 y-5 | 1.4",
            "arm-left": "0 r-20 | .28 r20 | .54 r-20 | .72 r-30 | .92 r60 | 1.4 r60",
            "arm-right": "0 r20 | .28 r-20 | .54 r20 | .72 r30 | .92 r-60 | 1.4 r-60",
            "ear-left": "0 r-22 | .7 r-30 | .92 r12 | 1.4",
            "ear-right": "0 r22 | .7 r30 | .92 r-12 | 1.4",
            "tail": "0 | .28 r-9 | .54 r8 | .74 r12 | .92 r-20 | 1.4",
            "brows": "0 y-8 | 1.4 y-8",
            "mouth": "0 s1.1 | .7 s.8 | .92 s1.4 | 1.4 s1.4",
            "shadow": "0 | .78 | .95 s.6 | 1.2 s.1 | 1.4 s.1",
        },
        {**look(4, "0 d2"), "shadow": "0 d0 a1 | .8 a1 | 1.2 a0"},
    )


def boss():
    skeleton = thief("bossAnim")
    dizzy_eyes(skeleton)
    marks(skeleton)
    skeleton.bone("finalBlow", "all", 0, -80)
    skeleton.slot("finalBlow", "finalBlow", [{"armature": "bossBlowAnim"}])
    skeleton.children.append(blow())
    animate(skeleton)
    skeleton.room(*ROOM)
    return skeleton


def puff(tones, rim="#8d97ad"):
    pen = Pen(rim, 4)
    fill = rad(tones[0], f"{tones[1]}@.6", tones[2], at=(-16, -22, 84))
    balls = ((0, 0, 20), (-26, -8, 25), (4, -26, 28), (30, -4, 23), (14, 24, 25), (-18, 22, 23))
    return pen.union([oval(*ball) for ball in balls], fill) + pen.line(
        "M-40 -16Q-34 -30 -22 -30M-10 -44Q0 -50 12 -48", "#fff", 5, 0.9
    )


def blow():
    """The burst of his last fall; played by the bone finalBlow."""
    skeleton = Skeleton("bossBlowAnim", ATLAS, SCALE)
    white = skeleton.drawn("parts/smoke-light", puff(("#ffffff", "#f2f5fb", "#c3cde0")))
    pen = Pen("#8a4b00", 3.4)
    gold = skeleton.drawn(
        "parts/blow-star",
        pen.shape(curve(ring(0, 0, 19, 5, inner=10), pull=0.3), pen.body(("#fff7b0", "#ffd22e", "#f29a0c"))),
    )
    moves, shows = {}, {}
    for i in range(9):
        angle = math.radians(i * 40 - 90)
        reach = 78 if i % 2 else 108
        x, y, name = math.cos(angle) * reach, math.sin(angle) * reach * 0.8, f"bit{i}"
        skeleton.bone(name)
        skeleton.slot(name, name, [gold if i % 2 else white], -1)
        # It begins when he has crouched and leaves.
        moves[
            name
        ] = f"0 s.2 | .02 s.3 quadOut | .35 x{x:.0f} y{y:.0f} s1 r{i * 30} | .8 x{x * 1.2:.0f} y{y * 1.2 + 12:.0f} s.4 r{i * 60}"
        shows[name] = "0 d-1 | .02 d0 a1 | .4 a1 | .78 a0 | .8 d-1"
    skeleton.animation("blow", 0.8, moves, shows)
    return skeleton


def explosion():
    skeleton = Skeleton("explosionAnim", ATLAS, SCALE)
    light = skeleton.drawn("parts/smoke-light", puff(("#ffffff", "#f2f5fb", "#c3cde0")))
    warm = skeleton.drawn("parts/smoke-warm", puff(("#fffbe8", "#ffe3ae", "#e8b672"), "#b37a3a"))
    moves, shows = {}, {}
    for i in range(7):
        angle, late = math.radians(i * 360 / 7 - 100), i % 3 * 0.05
        x, y, name = math.cos(angle) * 62, math.sin(angle) * 52, f"puff{i}"
        skeleton.bone(name, None, 0, -80)
        skeleton.slot(name, name, [warm if i % 2 else light], -1)
        moves[name] = (
            f"0 s.2 | {late:.2f} s.2 quadOut | {late + .2:.2f} x{x:.0f} y{y:.0f} s{.72 + i % 3 * .1:.2f} r{i * 13 - 40} | "
            f".6 x{x * 1.25:.0f} y{y * 1.2 - 16:.0f} s.55 r{i * 26 - 70}"
        )
        shows[name] = f"0 d-1 | {late:.2f} d0 a1 | {late + .24:.2f} a1 | .58 a0 | .6 d-1"
    skeleton.animation("explode", 0.6, moves, shows)
    skeleton.room(*ROOM)
    return skeleton


def stars():
    """Five stars run round his head, those behind it smaller."""
    skeleton = Skeleton("starsAnim", ATLAS, SCALE)
    pen = Pen("#8a4b00", 3.4)
    shown = skeleton.drawn(
        "parts/dizzy-star",
        pen.shape(curve(ring(0, 0, 17, 5, inner=9), pull=0.3), pen.body(("#fff7b0", "#ffd22e", "#f29a0c"))),
    )
    moves, shows = {}, {}
    for i in range(5):
        name, steps = f"star{i}", []
        for step in range(9):
            angle = math.radians(i * 72 + step * 45)
            steps.append(
                f"{step / 8:g} x{math.cos(angle) * 66:.0f} y{math.sin(angle) * 19:.0f} s{.85 + .25 * math.sin(angle):.2f} "
                f"r{step * 45} linear"
            )
        skeleton.bone(name, None, 0, -182)
        skeleton.slot(name, name, [shown], -1)
        moves[name], shows[name] = " | ".join(steps), "0 d0 a0 | .1 a1 | .86 a1 | 1 a0"
    skeleton.animation("idle", 1)
    skeleton.animation("rotate", 1, moves, shows)
    skeleton.room(*ROOM)
    return skeleton


def hat(colour):
    """Straw, or felt in the colour of the piece that cannot hurt him; the piece is on its ribbon."""
    skeleton = thief(f"hat{colour}Anim")
    skeleton.slots, skeleton.pictures = [], {}
    felt, rim, ribbon = (
        (("#fff0b8", "#f0c25c", "#b97c22"), "#6b430c", ("#e2384d", "#8a1029")),
        (("#ff9aa8", "#f0405f", "#a80f34"), "#6b0424", ("#fff8df", "#e8c890")),
        (("#fff0a0", "#ffc526", "#d9820a"), "#7a4300", ("#8a4b00", "#5a2e00")),
        (("#c6f25a", "#3daa2c", "#146a22"), "#0a4a18", ("#fff8df", "#e8c890")),
        (("#b6f0ff", "#38a9f5", "#0c56b8"), "#052f7d", ("#fff8df", "#e8c890")),
        (("#ffffff", "#fdeef5", "#d9a8c0"), "#7c4a68", ("#f78fb3", "#c2557f")),
        (("#dcc0ff", "#a873ff", "#5c30b8"), "#35156e", ("#fff8df", "#e8c890")),
    )[colour]
    pen = Pen(rim, 4.6)
    band = pen.fill("M-60 -22Q0 -6 60 -22V-2H-60Z", lin(ribbon[0], ribbon[1]))
    if not colour:
        band = (
            pen.line(
                "M-34 -52Q0 -44 34 -52M-38 -38Q0 -30 38 -38M-20 -64Q0 -58 20 -64M-14 -70L-20 -20M14 -70L20 -20M0 -70V-16",
                rim,
                2,
                0.35,
            )
            + band
        )
    crown = pen.shape(half("0,-66 22,-64 33,-52 39,-20 42,2,c 0,12"), pen.body(felt), band)
    brim = pen.shape(
        half("0,-2 40,-6 64,-13 70,-5 52,9 0,17"), pen.body(felt, cx=0.3, cy=0), pen.ellipse(0, -4, 44, 9, rim, 0.3)
    )
    body = brim + crown + pen.gloss("-28,-34 -25,-50 -15,-58 -9,-58 -18,-49 -22,-36", 0.85, 0.2)
    if colour:
        body += pen.shape(oval(0, -14, 17.5), "#fff8df", width=3) + place(
            f"art/firstGame/gems/gem{colour}.svg", -14, -28, 28
        )
    shown = skeleton.drawn(f"parts/hats/hat{colour}", body)
    skeleton.bone("hat", "head", 6, -72, 5, 0.74)
    skeleton.slot("hat", "hat", [shown])
    animate(skeleton, slots=False)
    skeleton.room(*ROOM)
    return skeleton


if __name__ == "__main__":
    for build in (boss, explosion, stars):
        build().save(sys.argv[1])
    for colour in range(7):
        hat(colour).save(sys.argv[1])
