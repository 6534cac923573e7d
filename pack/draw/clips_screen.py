#!/usr/bin/env python3
"""The full-screen clips, drawn for a stage of 760 x 700. They lie over the darkened game."""
import math
import random
import sys

from lib.figures import Pen, half, oval
from lib.clips import Film
from lib.pen import *
from lib.skeleton import Character, character

FLYING = ("bee", "bird")
MIDDLES = {"squirrel": 84, "raccoon": 94, "beaver": 88, "bird": 98}
GOLD = ("#fff7b0", "#ffd22e", "#f29a0c")
GROUND = 590

# One jump with both arms up; loops.
CHEER = {
    "figure": "0 sx1.06 sy.92 quadOut | .25 y-34 sx.95 sy1.06 quadIn | .5 sx1.06 sy.92 quadOut | .75 y-34 sx.95 sy1.06 quadIn | 1 sx1.06 sy.92",
    "head": "0 y5 | .25 y-3 r-7 | .5 y5 | .75 y-3 r7 | 1 y5",
    "arm-left": "0 r6 | .25 r44 | .5 r6 | .75 r44 | 1 r6",
    "arm-right": "0 r-6 | .25 r-44 | .5 r-6 | .75 r-44 | 1 r-6",
    "shadow": "0 | .25 s.7 | .5 | .75 s.7 | 1",
    "ear-left": "0 r-10 | .25 r8 | .5 r-10 | .75 r8 | 1 r-10",
    "ear-right": "0 r10 | .25 r-8 | .5 r10 | .75 r-8 | 1 r10",
    "tail": "0 r7 | .25 r-9 | .5 r7 | .75 r-9 | 1 r7",
    "wing-left": " | ".join(f"{i / 16:.4f} r{i % 2 * 16} sx{1 - i % 2 * .18:.2f}" for i in range(17)),
    "wing-right": " | ".join(f"{i / 16:.4f} r{i % 2 * -16} sx{1 - i % 2 * .18:.2f}" for i in range(17)),
}
LAUGH = {"eyes": "0 d1 | .5 d0 | .9 d1"}


def figure(name, scale=1):
    leave = ("shadow",) if name in FLYING else ()
    return Character(name, "", name, character(name), scale, (MIDDLES.get(name, 100), 190), leave)


def actor(film, clip, skeleton, seconds, moves, shows):
    """A clip of its own for an animal, with its feet at the origin."""
    bones = {bone["name"] for bone in skeleton.bones}
    skeleton.animation(clip, seconds, {b: k for b, k in moves.items() if b in bones}, shows)
    film.clip(clip, seconds).act(film, skeleton, clip)


def cheering(film, name, scale=1):
    actor(film, f"{name}Cheers", figure(name, scale), 1, CHEER, LAUGH)
    return f"{name}Cheers"


# Things


def shine(film):
    pen = Pen()
    light = rad("#fff*.9", "#fff3a8*.6@.3", "#ffd23f*.2@.75", "#ffc21f*0", at=(0, 0, 300))
    beams = "".join(f'<g transform="rotate({i * 36})">{pen.fill("M0 0L-46 -300H46Z", light)}</g>' for i in range(10))
    return film.drawn("shine", beams)


def mound(film, light="#b5e070", deep="#4f9a3c"):
    """The meadow's edge, on which everybody stands."""
    pen = Pen("#2f6b22", 4)
    path = curve("-330,44,c -280,8 -150,-14 0,-18 150,-14 280,8 330,44,c 180,64 0,70 -180,64", pull=0.3)
    grass = "".join(
        pen.line(f"M{x} {y}l-5 -15M{x + 5} {y}l1 -19M{x + 10} {y}l7 -14", "#2f6b22", 3.4, 0.8)
        for x, y in ((-230, 24), (-90, 4), (70, 2), (210, 18))
    )
    return film.drawn(
        "mound", pen.shape(path, lin(light, deep), pen.line("M-270 16Q-120 -6 30 -9", "#fff", 5, 0.45)) + grass
    )


def bits(film):
    """Leaves and petals for the rain."""
    result = []
    for i, (light, deep, rim) in enumerate(
        (
            ("#c6f25a", "#3daa2c", "#0d5a22"),
            ("#ffe27a", "#ffb020", "#8a4b00"),
            ("#ffb0bd", "#ff4468", "#7a0429"),
            ("#b6f0ff", "#38b9ff", "#052f7d"),
            ("#dcc0ff", "#a873ff", "#3e1a7a"),
        )
    ):
        pen = Pen(rim, 2.4)
        path = curve("-15,4,c -12,-8 4,-12 17,-9,c 15,6 0,13")
        result.append(
            film.drawn(f"bits/{i}", pen.shape(path, lin(light, deep)) + pen.line("M-10 2Q0 -3 11 -6", "#fff", 2, 0.7))
        )
    return result


def rain(clip, shown, seconds, count, seed, start=0.0, size=1.0):
    """Bits that tumble down and sway, each at its own time."""
    chance = random.Random(seed)
    for i in range(count):
        x, late = chance.uniform(10, 750), start + chance.uniform(0, max(0.1, seconds - start - 1.1))
        fall, turn, sway = (
            chance.uniform(1.2, 1.9),
            chance.uniform(-400, 400),
            chance.choice((-1, 1)) * chance.uniform(20, 60),
        )
        end, scale = late + fall, chance.uniform(0.8, 1.35) * size
        track = f"0 hide x{x:.0f} y-30 s{scale:.2f} r{turn / 3:.0f} | {late:.2f} show"
        for step in range(1, 4):
            track += f" | {late + fall * step / 3:.2f} x{x + (sway if step % 2 else -sway * .3):.0f} y{-30 + 770 * step / 3:.0f} r{turn * (step + 1) / 3:.0f}"
        clip.layer(shown[i % len(shown)], track + (f" | {end + .04:.2f} hide" if end < seconds else ""), f"rain{i}")


def leaf_star(film):
    """A golden star in a wreath of leaves."""
    pen = Pen("#0d5a22", 3.4)
    leaf = half("0,-76 11,-62 9,-44 0,-34,c")
    green = lin("#c6f25a", "#4cbb2b@.5", "#1a7a28")
    body = "".join(
        f'<g transform="rotate({i * 36 + 18})">{pen.shape(leaf, green)}{pen.line("M0 -42V-62", "#e6ffa6", 2.4, .8)}</g>'
        for i in range(10)
    )
    body += pen.shape(curve(ring(0, 2, 58, 5, inner=31), pull=0.3), pen.body(GOLD), rim="#8a4b00", width=5)
    return film.drawn("leafstar", body + pen.ellipse(-18, -18, 12, 7, "#fff", 0.9, -35))


def cup(film, name, colours, rim):
    pen = Pen(rim, 4.4)
    metal = across(colours[0], f"{colours[1]}@.35", f"{colours[2]}@.75", colours[1])
    body = "".join(
        pen.line(f"M{s * 34} -86C{s * 66} -90 {s * 62} -48 {s * 26} -46", rim, 15)
        + pen.line(f"M{s * 34} -86C{s * 66} -90 {s * 62} -48 {s * 26} -46", colours[1], 7)
        for s in (-1, 1)
    )
    body += pen.shape(half("0,-40 7,-38 8,-22 22,-14 24,-2,c 0,0"), metal)
    body += pen.shape(
        half("0,-96 38,-96,c 39,-74 30,-50 12,-38 0,-36"), metal, pen.line("M-27 -88Q-26 -64 -15 -50", "#fff", 6, 0.75)
    )
    body += pen.shape(oval(0, -96, 38, 8), lin(colours[2], colours[0]))
    body += pen.shape(curve(ring(0, -68, 15, 5, inner=8), pull=0.3), "#fff8df", width=3)
    return film.drawn(name, body)


def spark(film):
    pen = Pen("#f29a0c", 2.4)
    return film.drawn("glint", pen.shape(curve(ring(0, 0, 20, 4, inner=6)), "#fffbe0"))


def arrive(x, y, start, size=1.0):
    """Up from below, past the place and back to it."""
    return f"0 hide x{x} y{y + 330} s{size} quadOut | {start} show | {start + .3:.2f} y{y - 26} | {start + .44:.2f} y{y + 5} | {start + .54:.2f} y{y}"


def twinkle(clip, shown, places, start):
    for i, (x, y) in enumerate(places):
        at = start + i * 0.17
        clip.layer(
            shown,
            f"0 hide x{x} y{y} s.1 | {at:.2f} show quadOut | {at + .15:.2f} s1.2 r45 | {at + .36:.2f} s.1 r90 | {at + .4:.2f} hide",
            f"twinkle{i}",
        )


# The clips


def complete():
    film = Film("LevelComplete")
    animals = {name: cheering(film, name) for name in ("squirrel", "frog", "rabbit", "bee", "bird")}
    clip = film.scene(2.5)
    clip.layer(shine(film), "0 x380 y300 s.3 a0 quadOut | .5 s1.25 a1 r10 linear | 2.5 s1.3 r50")
    rain(clip, bits(film), 2.5, 34, 3, 0.5)
    clip.layer(mound(film), f"0 x380 y{GROUND + 220} backOut | .35 y{GROUND + 16}")
    for name, x, y, start in (
        ("bee", 105, 360, 0.5),
        ("bird", 655, 350, 0.6),
        ("rabbit", 205, GROUND - 4, 0.25),
        ("frog", 560, GROUND - 4, 0.35),
        ("squirrel", 380, GROUND + 4, 0.15),
    ):
        clip.layer(animals[name], arrive(x, y, start))
    # One, whatever was won: the panel that follows counts the player's stars.
    clip.layer(
        leaf_star(film),
        "0 hide x380 y170 s.05 r-90 | .85 show backOut | 1.2 s1.7 r0 | 1.6 r-5 | 1.95 r4 | 2.5 r0",
        "star",
    )
    twinkle(clip, spark(film), ((190, 130), (580, 150), (320, 80), (450, 200), (260, 250)), 1.1)
    return film


def failed():
    """The owl pats the squirrel until it smiles again."""
    film = Film("LevelFailed")
    squirrel = figure("squirrel", 1.15)
    pen = Pen("#5e2406")
    frown = squirrel.drawn(
        "squirrel/mouth-sad", pen.line("M75 100C79 92 89 92 93 100", width=4), squirrel.joints["mouth"]
    )
    next(slot for slot in squirrel.slots if slot["name"] == "mouth")["displays"].append(frown)
    actor(
        film,
        "sadSquirrel",
        squirrel,
        2.5,
        {
            "head": "0 r6 y8 | .5 r8 y11 | 1 r6 y8 | 1.4 r7 y9 | 1.75 r-9 y-1 | 2.1 r-7 y1 | 2.5 r-8",
            "body": "0 sy.97 | .5 sy.95 | 1 sy.97 | 1.7 | 2.5",
            "ear-left": "0 r-30 | 1.4 r-32 | 1.75 r6 | 2 | 2.5",
            "ear-right": "0 r30 | 1.4 r32 | 1.75 r-6 | 2 | 2.5",
            "arm-left": "0 r-30 | 1.5 r-32 | 1.9 r10 | 2.5 r6",
            "arm-right": "0 r30 | 1.5 r32 | 1.9 r-10 | 2.5 r-6",
            "tail": "0 r12 | 1.5 r13 | 1.85 r-6 | 2.1 r3 | 2.5",
        },
        {"mouth": "0 d1 | 1.6 d0", "eyes": "0 d0 | .5 d1 | .75 d0 | 1.2 d1 | 1.62 d0 | 2.1 d1 | 2.3 d0"},
    )
    pats = " | ".join(f"{.55 + i * .2:.2f} r{(-42, -24)[i % 2]} x14 y-4" for i in range(7))
    actor(
        film,
        "kindOwl",
        figure("owl", 1.15),
        2.5,
        {
            "head": "0 | .4 r9 | .9 r7 | 1.4 r10 | 1.9 r6 y-2 | 2.5 r7",
            "figure": "0 | .4 r5 x8 | 1.9 r5 x8 | 2.2 r3 x6 | 2.5 r3 x6",
            "arm-right": f"0 | .3 r-20 x6 | {pats} | 2.05 r-8 x6 | 2.5 r-6 x5",
            "tail": "0 | .6 r6 | 1.2 r-4 | 1.8 r5 | 2.5",
        },
        {"eyes": "0 d0 | .7 d1 | .84 d0 | 1.75 d1 | 2.1 d0"},
    )
    clip = film.scene(2.5)
    pen = Pen()
    clip.layer(
        film.drawn("evening", pen.ellipse(0, 0, 300, 210, halo("#cfd8ff*.75", "#9fb0ee*.4@.5", "#8fa0e0*0"))),
        "0 x380 y420 s.6 a0 | .5 s1.1 a1 | 2.5 s1.15",
    )
    clip.layer(mound(film, "#a5c878", "#47805a"), f"0 x380 y{GROUND + 220} backOut | .35 y{GROUND + 10}")
    clip.layer("sadSquirrel", f"0 x478 y{GROUND - 90} a0 s.9 | .25 y{GROUND - 4} a1 s1")
    clip.layer(
        "kindOwl", f"0 x60 y{GROUND - 40} a0 | .12 x110 a1 quadOut | .3 x220 y{GROUND - 70} quadIn | .5 x285 y{GROUND}"
    )
    pen = Pen("#1f6fae", 2.6)
    tear = film.drawn("tear", pen.shape(half("0,-12,c 5,-2 8,5 0,11"), pen.body(("#e6faff", "#7fd0fa", "#2f8fd6"))))
    clip.layer(tear, f"0 hide x428 y{GROUND - 126} s.2 | .5 show | .7 s1.1 quadIn | 1.15 y{GROUND - 22} | 1.18 hide")
    pen = Pen("#7a0429", 4.4)
    love = pen.shape(
        half("0,-14,c 8,-28 28,-26 30,-8 20,10 0,28,c"), pen.body(("#ffb0bd", "#ff4468", "#c00f3a"))
    ) + pen.ellipse(-14, -13, 6, 4, "#fff", 0.9, -35)
    love = film.drawn("heart", love)
    for i, (x, at, size) in enumerate(((382, 1.3, 1.15), (352, 1.65, 0.75), (416, 1.85, 0.85))):
        clip.layer(
            love,
            f"0 hide x{x} y{GROUND - 190} s.1 | {at} show backOut | {at + .25:.2f} s{size} y{GROUND - 225} | 2.5 y{GROUND - 330} x{x + (i - 1) * 14} a.2",
            f"heart{i}",
        )
    return film


def won():
    """The squirrel lifts the golden cup."""
    film = Film("LevelWon")
    golden = cup(film, "cup", ("#fff0a0", "#ffc526", "#d9820a"), "#6b3a00")
    lift = {
        "figure": "0 | .5 sx1.1 sy.86 quadOut | .8 y-40 sx.95 sy1.07 quadIn | 1.05 sx1.07 sy.92 | 1.2 | 1.6 r-4 | 2 r4 | 2.4 r-4 | 2.8 r4 | 3.2 r-3 | 3.6 r2 | 4",
        "head": "0 | .5 y7 | .8 y2 r-3 | 1.05 y6 | 1.6 r5 | 2 r-5 | 2.4 r5 | 2.8 r-5 | 3.4 r3 | 4",
        "arm-left": "0 | .5 r-30 | .8 r62 | 1.1 r56 | 2 r60 | 3 r56 | 4 r58",
        "arm-right": "0 | .5 r30 | .8 r-62 | 1.1 r-56 | 2 r-60 | 3 r-56 | 4 r-58",
        "tail": "0 | .5 r8 | .8 r-10 | 1.1 r6 | 1.6 r-5 | 2 r5 | 2.4 r-5 | 2.8 r5 | 4",
        "shadow": "0 | .5 | .8 s.7 | 1.05 | 4",
    }
    actor(
        film,
        "champion",
        figure("squirrel", 1.25),
        4,
        lift,
        {"eyes": "0 d0 | .7 d1 | 1.3 d0 | 2 d1 | 2.6 d0 | 3.2 d1 | 3.8 d0"},
    )
    friends = [
        (cheering(film, name), x, y, at)
        for name, x, y, at in (
            ("frog", 180, GROUND, 0.5),
            ("rabbit", 585, GROUND, 0.6),
            ("bee", 110, 330, 0.9),
            ("bird", 655, 330, 1),
        )
    ]
    clip = film.scene(4)
    clip.layer(shine(film), "0 hide x380 y230 s.3 a0 | .7 show quadOut | 1.1 s1.35 a1 r12 linear | 4 s1.4 r75")
    rain(clip, bits(film), 4, 56, 8, 0.8)
    clip.layer(mound(film), f"0 x380 y{GROUND + 220} backOut | .35 y{GROUND + 16}")
    for name, x, y, at in friends:
        clip.layer(name, arrive(x, y, at, 0.95))
    # The cup stands before him, and goes up with his paws.
    clip.layer("champion", f"0 x380 y{GROUND + 340} quadOut | .25 y{GROUND - 14} | .4 y{GROUND + 6}")
    clip.layer(
        golden,
        f"0 x380 y{GROUND + 330} s.95 quadOut | .25 y{GROUND - 8} | .4 y{GROUND + 10} | .56 sx1.04 sy.88 quadOut | .8 y{GROUND - 290} s1.35 quadIn | 1.05 y{GROUND - 190} "
        f"| 1.2 y{GROUND - 202} | 1.6 x366 r-7 | 2 x394 r7 | 2.4 x366 r-7 | 2.8 x394 r7 | 3.2 x370 r-5 | 3.6 x386 r3 | 4 x380 r0",
    )
    twinkle(
        clip,
        spark(film),
        ((300, 210), (470, 240), (380, 150), (330, 300), (450, 160), (290, 250), (400, 220), (480, 190), (350, 170)),
        1.1,
    )
    return film


def lost():
    """A silver cup is something, too: he waves, and so do the others."""
    film = Film("LevelLose")
    silver = cup(film, "cup", ("#ffffff", "#cfd8e6", "#8d9ab0"), "#3c465a")
    waves = " | ".join(f"{.9 + i * .22:.2f} r{(-46, -6)[i % 2]} x6 y-12" for i in range(11))
    wave = {
        "head": "0 | .6 y3 | .9 r-6 | 1.5 r5 | 2.1 r-6 | 2.7 r5 | 3.3 r-4 | 4",
        "body": "0 | .8 sy1.02 | 1.6 | 2.4 sy1.02 | 3.2 | 4",
        "arm-right": f"0 | .6 r10 | {waves} | 3.5 r-6 | 4 r0",
        "arm-left": "0 r-14 | 1 r-10 | 2 r-15 | 3 r-10 | 4 r-14",
        "tail": "0 | .7 r6 | 1.4 r-5 | 2.1 r6 | 2.8 r-5 | 4",
        "ear-left": "0 | 1 r-8 | 2 r4 | 3 r-6 | 4",
        "ear-right": "0 | 1 r8 | 2 r-4 | 3 r6 | 4",
    }
    look = {"eyes": "0 d0 | .9 d1 | 1.1 d0 | 2 d1 | 2.5 d0 | 3.3 d1 | 3.5 d0"}
    actor(film, "second", figure("squirrel", 1.25), 4, wave, look)
    actor(film, "rabbitWaves", figure("rabbit"), 4, wave, {"eyes": "0 d0 | 1.2 d1 | 1.4 d0 | 2.4 d1 | 2.8 d0"})
    actor(
        film, "frogWaves", figure("frog"), 4, wave, {"eyes": "0 d0 | .7 d1 | .9 d0 | 1.8 d1 | 2.2 d0 | 3 d1 | 3.2 d0"}
    )
    clip = film.scene(4)
    pen = Pen()
    clip.layer(
        film.drawn("halo", pen.ellipse(0, 0, 300, 230, halo("#f4f8ff*.8", "#b9cdf2*.4@.5", "#9fb8e6*0"))),
        "0 x380 y400 s.6 a0 | .6 s1.15 a1 | 4 s1.2",
    )
    rain(clip, bits(film)[:2], 4, 22, 5, 0.8, 0.9)
    clip.layer(mound(film), f"0 x380 y{GROUND + 220} backOut | .35 y{GROUND + 16}")
    clip.layer("rabbitWaves", arrive(590, GROUND, 0.4))
    clip.layer("frogWaves", arrive(180, GROUND, 0.5))
    clip.layer("second", arrive(392, GROUND + 6, 0.1))
    clip.layer(silver, arrive(318, GROUND + 14, 0.2, 0.92) + " | 1 r-3 | 2 r2 | 3 r-2 | 4 r0")
    twinkle(clip, spark(film), ((290, 500), (345, 530), (300, 550), (335, 495), (285, 530)), 1)
    return film


def finale():
    """Flowers of fire over the board, then leaves and sparks."""
    film = Film("GrandFinale")
    flowers = []
    for name, light, deep in (
        ("red", "#ffd0d8", "#ff4468"),
        ("gold", "#fff7b0", "#ffb81f"),
        ("blue", "#d8f2ff", "#38b9ff"),
        ("violet", "#ecdcff", "#a873ff"),
    ):
        pen = Pen(deep, 2)
        petals = ""
        for ring, (reach, count) in enumerate(((118, 16), (74, 12))):
            shade = lin(light, f"{deep}@.45", f"{deep}*.1")
            petal = half(
                f"0,{-reach} {reach * .07:.1f},{-reach * .85:.1f} {reach * .045:.1f},{-reach * .5:.1f} 0,{-reach * .3:.1f},c"
            )
            petals += "".join(
                f'<g transform="rotate({i * 360 / count + ring * 11:g})">{pen.fill(petal, shade)}{pen.ellipse(0, -reach * 1.05, 4, 4, light)}</g>'
                for i in range(count)
            )
        flowers.append(film.drawn(f"flowers/{name}", petals))
    clip = film.clip("GrandFinale", 2)
    chance = random.Random(11)
    rain(clip, bits(film), 2, 70, 6, 0, 1.15)
    for i, (x, y) in enumerate(
        ((220, 200), (560, 240), (390, 130), (150, 420), (620, 470), (380, 360), (270, 560), (500, 590))
    ):
        at, size = i * 0.13, chance.uniform(0.85, 1.3)
        clip.layer(
            flowers[i % 4],
            f"0 hide x{x} y{y} s.05 | {at:.2f} show quadOut | {at + .35:.2f} s{size:.2f} r14 a1 quadIn | {at + .85:.2f} y{y + 26} s{size * 1.1:.2f} r22 a0 | "
            f"{at + .9:.2f} hide",
            f"flower{i}",
        )
    twinkle(clip, spark(film), [(chance.uniform(60, 700) // 1, chance.uniform(60, 620) // 1) for _ in range(9)], 0.1)
    return film


def detonator():
    """The beaver jumps on the plunger."""
    film = Film("DetonatorUsing")
    bark = "#5a2e0a"
    pen = Pen(bark, 7)
    front = pen.line("M-128 36H128", bark, 4, 0.45) + pen.line("M-116 -62H90", "#fff", 8, 0.55)
    chest = pen.shape(
        "M-128 -80H128Q140 -80 140 -68V84Q140 96 128 96H-128Q-140 96 -140 84V-68Q-140 -80 -128 -80Z",
        lin("#f3b968", "#a9632a"),
        front,
    )
    chest += "".join(pen.shape(oval(x, y, 8), "#ffd071", width=4) for x in (-118, 118) for y in (-58, 74))
    chest += pen.shape(
        curve(ring(0, 8, 60, 5, inner=31), pull=0.3), pen.body(GOLD), rim="#8a4b00", width=6
    ) + pen.ellipse(-19, -13, 12, 7, "#fff", 0.9, -35)
    chest += pen.shape("M-40 -100H40V-78H-40Z", lin("#d3dae6", "#77829a"), width=5)
    chest = film.drawn("chest", chest, (0, 96))
    pen = Pen(bark, 6.5)
    handle = pen.shape("M-11 0H11V150H-11Z", across("#f4f6fa", "#8d97a8"))
    handle += pen.shape(
        curve("-92,-24 0,-30 92,-24 104,-6 92,10 0,14 -92,10 -104,-6"), lin("#ff8a94", "#a8182e")
    ) + pen.line("M-78 -14H36", "#fff", 6, 0.7)
    handle = film.drawn("handle", handle)
    actor(
        film,
        "jumper",
        figure("beaver", 1.15),
        1.6,
        {
            "figure": "0 sx.94 sy1.08 | .6 sx.94 sy1.08 quadOut | .68 sx1.2 sy.74 | .84 sx.95 sy1.07 | .96 sx1.03 sy.97 | 1.1 | 1.6",
            "head": "0 r-5 y-3 | .6 r-5 y-3 | .7 y13 | .86 y-5 r4 | 1.1 r-6 | 1.35 r5 | 1.6",
            "arm-left": "0 r48 | .6 r50 | .72 r-20 | .9 r40 | 1.1 r26 | 1.35 r42 | 1.6 r30",
            "arm-right": "0 r-48 | .6 r-50 | .72 r20 | .9 r-40 | 1.1 r-26 | 1.35 r-42 | 1.6 r-30",
            "tail": "0 r-14 | .6 r-16 | .72 r14 | .9 r-8 | 1.2 | 1.6",
            "leg-left": "0 r-24 | .58 r-20 | .68 | 1.6",
            "leg-right": "0 r24 | .58 r20 | .68 | 1.6",
            "hat": "0 y-9 | .6 y-11 | .7 y5 | .84 y-12 | 1 | 1.6",
        },
        {"eyes": "0 d0 | .6 d1 | .98 d0 | 1.3 d1 | 1.45 d0", "shadow": "0 d-1"},
    )
    clip = film.scene(1.6)
    clip.layer(shine(film), "0 hide x380 y400 s.2 a0 | .68 show quadOut | .95 s1.6 a1 r14 | 1.6 s1.75 r30 a.8")
    clip.layer(handle, "0 x380 y760 quadOut | .2 y356 | .32 y366 | .62 quadIn | .7 y462 | .8 y458 | 1.6")
    clip.layer(
        chest,
        "0 x380 y1000 quadOut | .2 y600 | .32 y610 sy.96 | .4 sy1 | .62 quadOut | .71 sx1.06 sy.9 | .82 sx.97 sy1.05 | .92 s1 | 1.6",
    )
    clip.layer(
        "jumper",
        "0 x380 y-40 | .3 y-40 quadIn | .62 y346 quadIn | .7 y442 | .8 y438 quadOut | .98 y396 quadIn | 1.14 y438 | 1.6",
    )
    pen = Pen("#8a4b00", 5)
    gold = film.drawn("goldstar", pen.shape(curve(ring(0, 0, 34, 5, inner=18), pull=0.3), pen.body(GOLD)))
    for i in range(12):
        angle = math.radians(-180 + i * 180 / 11)
        x, y = 380 + math.cos(angle) * 400, 470 + math.sin(angle) * 400
        clip.layer(
            gold,
            f"0 hide x380 y490 s.2 | {.7 + i % 3 * .04:.2f} show quadOut | 1.15 x{x:.0f} y{y:.0f} s{.9 + i % 2 * .5:.1f} r{i * 60} a1 quadIn | 1.56 x{x * 1.1 - 38:.0f} y{y + 90:.0f} r{i * 90} a0",
            f"star{i}",
        )
    return film


# How the board comes in, by number: who brings it, from where, after how many frames, and how long the scene lasts.
INTROS = (
    (1, "squirrel", 380, 660, 44, 72),
    (2, "frog", 475, 640, 63, 89),
    (3, "beaver", 640, 660, 68, 145),
    (4, "bird", 380, 230, 68, 110),
    (5, "rabbit", 380, 690, 47, 108),
    (6, "owl", 380, 640, 61, 85),
    (7, "bee", 640, 330, 50, 100),
    (8, "rabbit", 380, 660, 60, 96),
    (9, "squirrel", 600, 660, 70, 100),
    (10, "frog", 320, 690, 63, 110),
)


def intro():
    """One frame for each scene; its animal comes, bows to the board that it has called, and goes."""
    film = Film("LevelIntro")
    pen = Pen("#8d97ad", 4)
    fill = rad("#ffffff", "#f2f5fb@.6", "#c3cde0", at=(-16, -22, 84))
    cloud = film.drawn(
        "puff",
        pen.union(
            [
                oval(*ball)
                for ball in ((0, 0, 20), (-26, -8, 25), (4, -26, 28), (30, -4, 23), (14, 24, 25), (-18, 22, 23))
            ],
            fill,
        ),
    )
    figures = {}
    for name in dict.fromkeys(row[1] for row in INTROS):
        figures[name] = figure(name)
        bones = {bone["name"] for bone in figures[name].bones}
        call = {
            "figure": "0 | .2 sx1.12 sy.84 quadOut | .4 y-30 sx.94 sy1.08 quadIn | .58 sx1.08 sy.9 | .72 | 1.2",
            "head": "0 | .2 y8 | .4 r-8 | .58 y5 | .8 r6 | 1.2",
            "arm-left": "0 | .2 r-20 | .4 r46 | .8 r40 | 1.2",
            "arm-right": "0 | .2 r20 | .4 r-46 | .8 r-40 | 1.2",
            "tail": "0 | .2 r9 | .4 r-10 | .7 | 1.2",
        }
        figures[name].animation(
            "call", 1.2, {b: k for b, k in call.items() if b in bones}, {"eyes": "0 d0 | .36 d1 | .8 d0"}
        )
        film.clip(f"{name}Calls", 1.2).act(film, figures[name], "call")
    scenes = film.clip("LevelIntro", len(INTROS) / 30)
    for number, name, x, y, delay, length in INTROS:
        clip, called, end = film.clip(f"scene{number}", length / 30), delay / 30, length / 30
        side = -140 if x <= 380 else 900
        come = max(0.2, called - 1)
        clip.layer(
            f"{name}Calls",
            f"0 x{side} y{y} | {come / 2:.2f} x{(side + x) / 2:.0f} y{y - 46} | {come:.2f} x{x} y{y} | {end - .35:.2f} quadIn | {end - .04:.2f} y{y + 300 if y > 400 else -260}",
        )
        for i in range(5):
            shift = (i - 2) * 60
            clip.layer(
                cloud,
                f"0 hide x{x} y{y - 40} s.2 | {called - .1:.2f} show quadOut | {called + .15:.2f} x{x + shift} y{y - 60 - abs(shift) // 3} s1.2 | "
                f"{min(end - .04, called + .5):.2f} x{x + shift * 1.4:.0f} s.6 a0",
                f"puff{i}",
            )
        scenes.layer(
            f"scene{number}",
            f"{(number - 1) / 30:.4f}" + (f" | {number / 30:.4f} hide" if number < 10 else ""),
            "character",
        )
    return film


if __name__ == "__main__":
    for build in (complete, failed, won, lost, finale, detonator, intro):
        build().save(sys.argv[1])
