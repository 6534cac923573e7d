#!/usr/bin/env python3
"""Clips of the endless game: a thermometer that rises level by level, the mammoth whose ice it melts, the gifts."""
import math
import random
import sys

from lib.figures import Pen, half, oval
from lib.clips import Film
from lib.pen import *
from lib.skeleton import Character, character
from lib.ui_animals import animal
from lib.ui_scene import rays, tree
from lib.ui_stories import scene
from lib.canvas import Canvas

ICE_RIM = "#3f8fc4"
SNOW = dict(sky=("#8fc8ee", "#d9effa@.6", "#f6fbff"), wood="#a9cbe0", ground=("#ffffff", "#bcdcf0"), sun="#ffffff")
DUSK = dict(sky=("#7f8fc8", "#b9c4e6@.6", "#e3dff2"), wood="#8fa6cc", ground=("#e6effa", "#9db8da"), sun="#f6e8ff")
MARKS = (15, 49, 93)  # frames at which the sap reaches a gift
GIFTS = {
    1: ("green", ("#c4f58a", "#5fc43a", "#2a7d22"), "#0d4a18", ("#ffe27a", "#f29a0c")),
    2: ("blue", ("#a8e4ff", "#3aa4ee", "#1458b0"), "#082f6b", ("#ffffff", "#c9d9ee")),
    3: ("gold", ("#fff0a0", "#ffc526", "#dd850a"), "#6b3a00", ("#ff7a86", "#b8182e")),
}


# The mammoth


def ice(top, wavy):
    """A block round him that reaches up to `top`."""
    pen = Pen(ICE_RIM, 4)
    if wavy:  # melting
        edge = f"-92,{top + 8},c -70,{top - 4} -46,{top + 9} -20,{top - 3} 6,{top + 8} 34,{top - 5} 60,{top + 8} 92,{top},c"
    else:
        edge = f"-92,{top + 14} -80,{top} 0,{top - 3} 80,{top} 92,{top + 14}"
    path = curve(f"{edge} 95,150,c 97,192,c -97,192,c -95,150,c", pull=0.3)
    tall = 192 - top
    shade = lin("#f2fcff*.8", "#a6dcf8*.62@.5", "#5fb0e4*.75")
    inner = pen.fill(f"M-70 {top}L-34 {top}L-84 {top + tall * .62}V{top + tall * .2}Z", "#fff", 0.45)
    inner += pen.fill(f"M40 {top}L56 {top}L20 192H2Z", "#fff", 0.25) + pen.line(path, "#fff", 11, 0.5)
    cracks = (
        f"M62 {top + tall * .45}L48 {top + tall * .58}L56 {top + tall * .7}M48 {top + tall * .58}L36 {top + tall * .6}"
    )
    return pen.shape(path, shade, inner + pen.line(cracks, "#fff", 3, 0.9))


def mammoth():
    skeleton = Character("mammoth", "egl", "mammoth", character("mammoth"), 1, (0, 190))
    puddle = Pen(ICE_RIM, 3)
    pool = puddle.shape(
        curve("-98,188 -60,180 0,183 62,179 100,188 60,197 0,194 -62,198"), lin("#d9f4ff*.95", "#7cc4f0*.9")
    ) + puddle.ellipse(-44, 186, 18, 2.6, "#fff", 0.8)
    skeleton.bone("puddle", "all")
    skeleton.slot("puddle", "puddle", [skeleton.drawn("mammoth/puddle", pool, (0, 190))], -1)
    skeleton.slots.insert(0, skeleton.slots.pop())
    skeleton.bone("ice", "all")
    blocks = [
        skeleton.drawn(f"mammoth/ice{i}", ice(*at), (0, 192))
        for i, at in enumerate(((-10, False), (92, True), (154, True)), 1)
    ]
    skeleton.slot("ice", "ice", blocks)
    drop = Pen("#1f6fae", 2.6)
    shown = skeleton.drawn(
        "mammoth/drop", drop.shape(half("0,-11,c 5,-2 7,5 0,10"), drop.body(("#e6faff", "#7fd0fa", "#2f8fd6")))
    )
    for i, x in enumerate((-86, 84, -60, 66)):
        skeleton.bone(f"drop{i}", "all", x, -100 + i * 22)
        skeleton.slot(f"drop{i}", f"drop{i}", [shown], -1)

    def drips(start, *numbers):
        moves = {
            f"drop{i}": f"0 s.2 | {start + i * .12:.2f} s.2 | {start + .2 + i * .12:.2f} s1 quadIn | {start + .6 + i * .12:.2f} y{80 - i * 20} s.9"
            for i in numbers
        }
        shows = {f"drop{i}": f"0 d-1 | {start + i * .12:.2f} d0 | {start + .6 + i * .12:.2f} d-1" for i in numbers}
        return moves, shows

    shiver = "0 | .3 | .34 x-1.6 | .38 x1.6 | .42 x-1.6 | .46 x1.6 | .5 x-1.6 | .54 x1.6 | .6 | 1.5"
    looks = {
        1: (
            {"figure": shiver, "trunk": "0 | .8 r-3 | 1.5"},
            {"eyes": "0 d0 | .3 d1 | .58 d0 | 1.1 d1 | 1.2 d0", "ice": "0 d0"},
            0,
        ),
        2: (
            {
                "head": "0 | .2 r-7 | .5 r7 | .8 r-5 | 1.1 r3 | 1.5",
                "trunk": "0 | .3 r10 | .6 r-8 | .9 r8 | 1.2 r-3 | 1.5",
                "ear-left": "0 | .2 r14 | .4 r-4 | .6 r12 | .9 | 1.5",
                "ear-right": "0 | .2 r-14 | .4 r4 | .6 r-12 | .9 | 1.5",
            },
            {"eyes": "0 d0 | .9 d1 | 1.02 d0", "ice": "0 d1", "puddle": "0 d0"},
            2,
        ),
        3: (
            {
                "figure": "0 | .2 r-3 | .36 r3 | .52 r-3 | .68 r3 | .84 r-1 | 1.5",
                "head": "0 | .2 y4 r5 | .52 r-5 | .84 y3 r4 | 1.1 | 1.5",
                "trunk": "0 | .3 r-14 | .6 r12 | .9 r-8 | 1.5",
                "ear-left": "0 | .2 r16 | .5 r-6 | .8 r12 | 1.5",
                "ear-right": "0 | .2 r-16 | .5 r6 | .8 r-12 | 1.5",
                "tail": "0 | .2 r16 | .4 r-10 | .6 r16 | .8 r-10 | 1.5",
            },
            {"eyes": "0 d0 | .3 d1 | .6 d0", "ice": "0 d2", "puddle": "0 d0"},
            2,
        ),
        4: (
            {
                "figure": "0 | .12 sx1.08 sy.9 quadOut | .3 y-18 sx.95 sy1.06 quadIn | .48 sx1.08 sy.9 quadOut | .66 y-18 sx.95 sy1.06 quadIn | "
                ".84 sx1.08 sy.91 | .98 sx.98 sy1.02 | 1.5",
                "head": "0 | .3 r-7 | .48 y4 | .66 r7 | .86 y4 | 1.1 | 1.5",
                "trunk": "0 | .14 r-6 | .3 r9 | .48 r-8 | .66 r9 | .84 r-8 | 1.04 r4 | 1.2 | 1.5",
                "ear-left": "0 | .3 r24 | .48 r-10 | .66 r24 | .84 r-8 | 1.5",
                "ear-right": "0 | .3 r-24 | .48 r10 | .66 r-24 | .84 r8 | 1.5",
                "tail": "0 | .3 r20 | .48 r-12 | .66 r20 | 1 | 1.5",
                "mouth": "0 | .3 s1.2 | .9 s1.2 | 1.5",
                "leg-left": "0 | .3 r-8 | .48 | .66 r-8 | .84 | 1.5",
                "leg-right": "0 | .3 r8 | .48 | .66 r8 | .84 | 1.5",
            },
            {"eyes": "0 d0 | .24 d1 | .9 d0", "trunk": "0 d0 | .14 d1 | 1.16 d0", "ice": "0 d-1"},
            0,
        ),
    }
    for number, (moves, shows, falling) in looks.items():
        drip, seen = drips(0.3, *range(falling))
        skeleton.animation(f"state{number}", 1.5, {**moves, **drip}, {**seen, **shows})
    for number in (1, 2, 3):
        drip, seen = drips(0.2, 0, 1, 2, 3)
        gone = number if number < 3 else -1
        skeleton.animation(
            f"{number}to{number + 1}",
            1.5,
            {
                "ice": "0 | .15 x-2 | .2 x2 | .25 x-2 | .3 x2 | .35 x-2 | .4 x2 | .45 sx1.03 quadIn | .8 sy.55 sx1.06 | .801 sy.94 | .95 sy1.03 | 1.1",
                "figure": "0 | .15 x-1 | .2 x1 | .3 x-1 | .45 | .8 sy.95 sx1.03 quadOut | .95 y-9 sy1.05 | 1.1 sy.96 sx1.02 | 1.25 | 1.5",
                "head": "0 | .45 | .8 y3 | .95 r-6 y-3 | 1.15 r5 | 1.5",
                "trunk": "0 | .8 | .95 r24 | 1.2 r-6 | 1.5",
                "ear-left": "0 | .8 | .95 r20 | 1.15 r-6 | 1.5",
                "ear-right": "0 | .8 | .95 r-20 | 1.15 r6 | 1.5",
                "puddle": "0 sx.3 | .4 sx.3 | .9 sx1 | 1.5",
                **drip,
            },
            {
                "eyes": "0 d1 | .3 d0 | .8 d1 | 1.05 d0",
                "ice": f"0 d{number - 1} | .8 d{gone}",
                **seen,
                "puddle": "0 d0 a0 | .4 a0 | .7 a1" + (" | 1.1 a1 | 1.5 a0" if number == 3 else "")
                if number != 2
                else "0 d0",
            },
        )
    return skeleton


# The gifts


def gift(film, number):
    """The box and its lid, both held at the box's middle."""
    name, colours, rim, ribbon = GIFTS[number]
    size = (0.8, 0.92, 1.05)[number - 1]
    pen = Pen(rim, 3.8)
    band = lin(ribbon[0], ribbon[1])
    dots = "".join(
        pen.ellipse(x, y, 3.4, 3.4, "#fff", 0.45)
        for x, y in ((-26, 2), (-30, 24), (-18, 34), (26, 6), (30, 28), (18, 20))
    )
    body = pen.shape(
        "M-37 -14H37L34 40Q34 43 31 43H-31Q-34 43 -34 40Z",
        lin(colours[1], colours[2]),
        dots
        + pen.fill("M-9 -14H9V43H-9Z", band)
        + pen.fill("M-38 -16H38V-4H-38Z", rim, 0.3)
        + pen.line("M-31 -4L-29 36", "#fff", 4, 0.4),
    )
    box = film.drawn(f"gifts/box{number}", f'<g transform="scale({size})">{body}</g>')
    pen = Pen(rim, 3.8)
    band = lin(ribbon[0], ribbon[1])
    body = pen.shape(
        "M-40 -28H40Q43 -28 43 -25V-15Q43 -12 40 -12H-40Q-43 -12 -43 -15V-25Q-43 -28 -40 -28Z",
        lin(colours[0], colours[1]),
        pen.fill("M-10 -28H10V-12H-10Z", band) + pen.line("M-36 -24H28", "#fff", 3, 0.7),
    )
    for side in (-1, 1):
        loop = [
            (side * x, y, c)
            for x, y, c in ((2, -29, True), (12, -47, False), (29, -49, False), (31, -37, False), (18, -29, False))
        ]
        body += pen.shape(curve(loop), band) + pen.line(
            f"M{side * 8} -33Q{side * 16} -40 {side * 22} -41", rim, 2.6, 0.6
        )
    body += pen.shape(oval(0, -33, 8, 7), band)
    lid = film.drawn(f"gifts/lid{number}", f'<g transform="scale({size})">{body}</g>')

    closed = film.clip(f"box{number}", 1 / 30)
    closed.layer(box)
    closed.layer(lid)

    pen = Pen()
    light = halo("#fff", "#fff6b8*.85@.35", "#ffd23f*0")
    gleam = film.drawn("gifts/gleam", pen.ellipse(0, 0, 84, 84, light))
    pen = Pen("#8a4b00", 2.8)
    gold = film.drawn(
        "gifts/star",
        pen.shape(curve(ring(0, 0, 15, 5, inner=8), pull=0.3), pen.body(("#fff7b0", "#ffd22e", "#f29a0c"))),
    )
    opened = film.clip(f"Gift{number}", 1.3)
    opened.layer(gleam, f"0 hide y{-18 * size:.0f} s.3 a0 | .7 show quadOut | .95 s1.35 a1 | 1.3 s1.15 a.85")
    for i in range(7):
        angle = math.radians(-162 + i * 24)
        x, y = math.cos(angle) * 104, math.sin(angle) * 104
        opened.layer(
            gold,
            f"0 hide y-14 s.3 | {.7 + i % 3 * .03:.2f} show quadOut | 1 x{x:.0f} y{y:.0f} s1.1 r{i * 40} a1 quadIn | "
            f"1.3 x{x * 1.15:.0f} y{y + 36:.0f} s.5 r{i * 70} a0",
            f"star{i}",
        )
    # It lands, trembles, and springs open.
    opened.layer(
        box,
        "0 | .42 | .5 sx1.1 sy.9 | .56 x-2 | .6 x2 | .64 x-2 sx1.14 sy.85 quadOut | .72 x0 sx.92 sy1.1 | .84 sx1.05 sy.95 | .96 s1 | 1.3",
    )
    opened.layer(
        lid,
        "0 | .42 | .5 sx1.1 sy.9 y4 | .56 x-2 | .6 x2 | .64 x-2 sx1.14 sy.85 y6 quadOut | .7 x0 y-10 sx.95 sy1.1 quadOut | "
        ".95 x52 y-72 r64 s1 quadIn | 1.2 x82 y24 r150 a1 | 1.3 x84 y36 r160 a0",
    )
    return opened


# The thermometer


def thermometer(film):
    top, bottom, x = 20, 284, 236
    level = lambda f: bottom - (bottom - top - 8) * f / 100
    clip = film.clip("thermometer", 101 / 30)
    pen = Pen("#5a2e0a", 4)
    frame = pen.shape(
        f"M{x - 19} {top}A19 19 0 0 1 {x + 19} {top}V{bottom - 6}A31 31 0 1 1 {x - 19} {bottom - 6}Z",
        across("#ffdca0", "#b9722c"),
    )
    frame += pen.shape(
        f"M{x - 11} {top + 2}A11 11 0 0 1 {x + 11} {top + 2}V{bottom}H{x - 11}Z",
        across("#5a4634", "#2a1a10"),
        width=2.6,
    )
    for f in MARKS:
        frame += pen.line(f"M{x + 20} {level(f):.0f}H{x + 32}", width=6) + pen.line(
            f"M{x + 20} {level(f):.0f}H{x + 32}", "#ffd071", 2.6
        )
    clip.layer(film.drawn("thermometer/tube", frame))
    pen = Pen()
    sap = film.drawn(
        "thermometer/sap", pen.fill("M-9.5 -100H9.5V0H-9.5Z", across("#ff8a94", "#f0304c@.4", "#a80f2e")), room=0
    )
    clip.layer(
        sap,
        f"0 x{x} y{bottom + 6} sy{(bottom + 6 - level(0)) / 100:.3f} linear | {100 / 30:.4f} sy{(bottom + 6 - level(100)) / 100:.3f}",
    )
    pen = Pen("#6b0424", 3.6)
    bulb = pen.shape(oval(x, bottom + 18, 22), pen.body(("#ffb0b8", "#f0304c", "#960b26"))) + pen.fill(
        f"M{x - 9.5} {bottom - 8}H{x + 9.5}V{bottom + 4}H{x - 9.5}Z", "#e02a48"
    )
    bulb += pen.ellipse(x - 8, bottom + 10, 6, 4, "#fff", 0.85, -35) + pen.line(
        f"M{x - 5} {top + 8}V{bottom - 14}", "#fff", 3.6, 0.5
    )
    clip.layer(film.drawn("thermometer/bulb", bulb))
    clip.layer("mc", "0 x106 y316", "mc")
    pen = Pen("#7a3a08", 3)
    plate = pen.shape(
        "M-21 -15H21Q25 -15 25 -11V11Q25 15 21 15H-21Q-25 15 -25 11V-11Q-25 -15 -21 -15Z", lin("#fff8df", "#ffe3a6")
    )
    plate = film.drawn("thermometer/label", plate)
    for number, f in enumerate(MARKS, 1):
        clip.layer(plate, f"0 x{x + 56} y{level(f):.0f}", f"label{number}")
        clip.words(
            f"txtLevel{number}",
            str(number * 5),
            {"size": 24, "color": 0x40210A, "width": 50, "height": 30},
            f"0 x{x + 31} y{level(f) - 15:.0f}",
        )
        clip.layer(f"box{number}", f"0 x{x + 126} y{level(f) - 2:.0f} s.72", f"gift{number}")


def melting(film):
    figure = mammoth()
    clip = film.clip("mc", 7 * 1.5)
    for place, name in enumerate(("state1", "state2", "state3", "state4", "1to2", "2to3", "3to4")):
        clip.part(name, place * 1.5, 1.5)
        clip.act(film, figure, name, place * 1.5)


# The rest


def panel_picture(mood):
    p = Canvas(437, 235)
    chance = random.Random(4)
    with scene(p, DUSK if mood == "lost" else SNOW, sun=(0.5, 0.3), seed=9):
        tree(p, 40, 160, 1.1, "#5f93a8", "#76a9bc", "#93c2d0", "#e6f6fc", "#3a6478")
        tree(p, 402, 158, 1.2, "#5f93a8", "#76a9bc", "#93c2d0", "#e6f6fc", "#3a6478", flip=True)
        if mood == "won":
            rays(p, 110, 110, 280, [(a, 6) for a in range(-180, 10, 24)], "#fffbe0", 0.8)
            for _ in range(24):
                with p.at(
                    chance.uniform(14, 420), chance.uniform(12, 150), chance.uniform(0.8, 1.3), chance.uniform(0, 360)
                ):
                    p.path(
                        "M-5 0C-3 -5 4 -6 7 -4C6 1 0 4 -5 0Z",
                        chance.choice(("#ff5a74", "#ffd23f", "#5cc63a", "#46b6f5", "#a873ff")),
                    )
        # On the left: the thermometer with its mammoth stands on the right.
        if mood == "start":
            animal(p, "squirrel", 50, 226, 96, flip=True, arms=(0, -25))
            animal(p, "bee", 112, 96, 72, flying=True, lean=6)
            animal(p, "rabbit", 120, 224, 88)
        elif mood == "won":
            animal(p, "squirrel", 50, 222, 102, arms=(38, -38), mood="laughing")
            animal(p, "rabbit", 124, 222, 94, arms=(38, -38), lean=6)
            animal(p, "bird", 50, 92, 66, flying=True, arms=(40, -40), lean=-10, mood="laughing")
            animal(p, "bee", 128, 90, 68, flying=True, arms=(40, -40), lean=8)
        else:
            animal(p, "squirrel", 50, 224, 96, mood="sad")
            animal(p, "rabbit", 120, 224, 88, mood="sad")
            for _ in range(34):
                p.circle(chance.uniform(10, 427), chance.uniform(8, 225), chance.uniform(1.2, 3), "#fff", op=0.9)
    return p.svg()


def panel_pictures(film):
    clip = film.clip("panel_pics", 3 / 30)
    for number, mood in enumerate(("start", "won", "lost")):
        hidden = "" if number == 2 else f" | {(number + 1) / 30:.4f} hide"
        clip.layer(film.picture(f"panel_pics/{mood}", panel_picture(mood)), f"{number / 30:.4f}{hidden}")


def turning_rays(film):
    pen = Pen()
    shine = rad("#fff*.95", "#fff3a8*.7@.25", "#ffd23f*.25@.7", "#ffc21f*0", at=(0, 0, 208))
    beams = "".join(f'<g transform="rotate({i * 30})">{pen.fill("M0 0L-27 -208H27Z", shine)}</g>' for i in range(12))
    shown = film.drawn("rays", beams + pen.ellipse(0, 0, 96, 96, halo("#fff*.95", "#fff3a8*0")))
    film.clip("rays", 4).layer(shown, "0 linear | 4 r90")


def reward_title(film):
    pen = Pen("#560518", 4)
    deep, light = lin("#b9243c", "#8a1029"), lin("#f2647a", "#d8324a@.45", "#b81f38")
    body = ""
    for side in (-1, 1):
        body += pen.shape(
            polygon([(side * a, b) for a, b in ((150, -22), (206, -22), (190, 8), (206, 38), (150, 38))]), deep
        )
        body += pen.fill(polygon([(side * a, b) for a, b in ((150, 26), (166, 26), (150, 38))]), "#560518")
    body += pen.shape("M-166 -38H166V26H-166Z", light, pen.fill("M-166 -38H166V-12H-166Z", "#fff", 0.18))
    for y in (-30, 18):
        body += f'<path d="M-158 {y}H158" stroke="#ffd071" stroke-width="2.2" stroke-dasharray="9 6" stroke-linecap="round" fill="none"/>'
    film.clip("title_reward", 1 / 30).layer(film.drawn("title_reward", body))


if __name__ == "__main__":
    egl = Film("egl")
    panel_pictures(egl)
    turning_rays(egl)
    reward_title(egl)
    melting(egl)
    for each in GIFTS:
        gift(egl, each)
    thermometer(egl)
    egl.save(sys.argv[1])
