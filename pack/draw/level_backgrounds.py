"""Draws what lies behind the board: python3 pack/draw/level_backgrounds.py OUTDIR [part of a name]

The board covers the middle. Phones see the middle 768 units of the width, tall ones all of the height; tablets and the
page see the sides. So every picture has light above the board, bushes below it and trees at its sides.
"""
import random

from lib.ui_scene import motes, rays
from lib.canvas import main, picture
from lib.pen import *
from lib.ui_woods import (
    MIDDLE,
    SIZE,
    along,
    arch,
    bowl,
    crown,
    distance,
    fern,
    fir,
    flowers,
    hedge,
    hive,
    lily,
    toadstool,
    trees,
)

PAGE = (384, 422, 960, 884)


def level_background(number):
    return picture(f"files/backgrounds/back{number}", SIZE, SIZE, page=PAGE)


@level_background(1)
def clearing(p):
    chance = random.Random(21)
    distance(p, chance, ("#fdf6cf", "#ecf2c6@.25", "#a9d0a0@.5", "#6fae84"), "#fffdea", "#b9d2a2", "#94c594")
    p.path("M0 960C420 900 1300 900 1728 960V1728H0Z", lin("#a8d488", "#74b47a@.3", "#5f9f6c"))
    trees(p, "#ab9a78")
    rays(p, 760, -240, 1800, [(58, 2.6), (72, 3.4), (86, 2.4), (99, 3.6), (113, 2.4)], alpha=0.6)
    arch(p, chance, ("#a6d08c", "#8bc07f", "#72b077"))
    hedge(p, chance, bowl(1150, 170), 160, "#84c188")
    for x, size, flip in ((250, 1.7, False), (560, 1.2, True), (1180, 1.3, False), (1490, 1.8, True)):
        fern(p, x, bowl(1215, 190)(x), size, "#9ccf78", flip)
    hedge(p, chance, bowl(1270, 150), 180, "#69ad76")
    flowers(p, chance, bowl(1275, 150), 9, 2, ("#fffaf0", "#f7c6d2", "#fff2b8"))
    hedge(p, chance, bowl(1440, 130), 210, "#529768")
    hedge(p, chance, bowl(1620, 100), 230, "#468a60")
    flowers(p, chance, bowl(1600, 100), 6, 2.6, ("#eaf4e4", "#e8b4c4"))
    motes(p, chance, (0, 0, SIZE, SIZE), 70)


@level_background(2)
def brook(p):
    chance = random.Random(22)
    distance(p, chance, ("#f2fbea", "#d3efdf@.25", "#92cdbc@.5", "#5aa596"), "#fbfff2", "#a9d3be", "#82c4ac")
    p.path("M0 960C420 900 1300 900 1728 960V1728H0Z", lin("#a4d79a", "#6db486@.3", "#4f9a78"))
    water = curve(
        "868,926,c 800,965 850,1010 760,1080 600,1170 430,1290 320,1450 240,1760,c 1500,1760,c 1430,1460 "
        "1290,1290 1100,1180 1000,1090 960,1010 890,970 908,926,c"
    )
    p.path(water, lin("#dff6f4", "#9ad8e2@.3", "#5fb2cf@.65", "#3f93b8"), "#e4fbf4", 10)
    for x, y, w in (
        (800, 1215, 150),
        (990, 1262, 190),
        (690, 1330, 170),
        (1120, 1400, 230),
        (840, 1470, 260),
        (520, 1520, 200),
        (1010, 1590, 300),
        (640, 1670, 260),
    ):
        p.ellipse(x, y, w / 2, 7, "#fff", op=0.45)
    trees(p, "#9aa58a")
    rays(p, 960, -240, 1800, [(66, 2.4), (80, 3.4), (94, 2.4), (108, 3.4), (122, 2.6)], alpha=0.5)
    arch(p, chance, ("#9cd4ac", "#80c29f", "#68b192"))
    for side in (-1, 1):
        for x, y, w, colour in (
            (560, 1190, 230, "#7fc49c"),
            (690, 1290, 260, "#6cb792"),
            (620, 1400, 240, "#62ad8a"),
            (760, 1450, 330, "#58a583"),
            (700, 1600, 330, "#4c9a7a"),
            (820, 1680, 360, "#448f72"),
        ):
            crown(p, chance, MIDDLE + side * (x + chance.uniform(-20, 20)), y, w, w * 0.8, colour, 12)
    for x, y, r in ((500, 1300, 54), (1232, 1330, 60), (420, 1450, 66), (1330, 1500, 72), (610, 1214, 36)):
        p.ellipse(x, y + r * 0.35, r * 1.15, r * 0.5, "#2f7f9c", op=0.35)
        p.path(
            curve(
                [
                    (x - r, y + r * 0.3),
                    (x - r * 0.5, y - r * 0.5),
                    (x + r * 0.4, y - r * 0.55),
                    (x + r, y + r * 0.3),
                    (x, y + r * 0.5),
                ]
            ),
            lin("#e6ece4", "#b3c4ba@.5", "#8aa39c"),
        )
    for x, y, size, bloom in (
        (650, 1270, 1.3, True),
        (1075, 1330, 1.5, False),
        (930, 1390, 1.1, True),
        (560, 1600, 1.9, True),
        (1160, 1540, 1.8, True),
        (850, 1640, 1.5, False),
    ):
        lily(p, x, y, size, "#86c98e", "#f9c9d8" if bloom else None)
    for x, size, flip in ((300, 1.7, False), (1440, 1.8, True)):
        fern(p, x, 1240, size, "#90d09a", flip)
    motes(p, chance, (0, 0, SIZE, SIZE), 70, "#f2fffb")


@level_background(3)
def mushroom_grove(p):
    chance = random.Random(23)
    distance(p, chance, ("#fdf0ee", "#ecdcef@.25", "#b3afd8@.5", "#7d85ba"), "#fffaf4", "#c4bde0", "#a3a2d0")
    p.path("M0 960C420 900 1300 900 1728 960V1728H0Z", lin("#b9b4de", "#8b90c4@.3", "#6d77ae"))
    trees(p, "#9c8fb4")
    for x, y, size, cap in ((590, 1010, 1.7, "#d79ab8"), (1130, 1000, 1.9, "#c294c8"), (730, 960, 1.1, "#cfa2cc")):
        toadstool(p, x, y, size, cap, "#efe3f0")
    rays(p, 860, -240, 1800, [(60, 2.4), (75, 3.2), (90, 2.6), (105, 3.2), (120, 2.4)], "#fff4ea", 0.5)
    arch(p, chance, ("#bdb6e2", "#a7a5d6", "#9196c8"))
    hedge(p, chance, bowl(1150, 170), 160, "#a0a6d4")
    for x, y, size, cap in (
        (285, 1190, 3.6, "#dc8fae"),
        (1460, 1180, 3.8, "#dc8fae"),
        (440, 1230, 2, "#b795d2"),
        (1290, 1230, 2.1, "#b795d2"),
    ):
        toadstool(p, x, y, size, cap, "#f2e6f0")
    hedge(p, chance, bowl(1270, 150), 180, "#8490c2")
    for x, y, size, cap in (
        (640, 1330, 1.1, "#e6a0b8"),
        (705, 1345, 0.8, "#e6a0b8"),
        (1010, 1335, 1, "#c9a4dc"),
        (1180, 1340, 1.3, "#e6a0b8"),
        (500, 1345, 1.2, "#c9a4dc"),
    ):
        toadstool(p, x, y, size, cap, "#f6ecf2")
    hedge(p, chance, bowl(1440, 130), 210, "#717fb2")
    for x, y, size, cap in ((560, 1560, 1.9, "#c98aae"), (1130, 1570, 2.2, "#a88cc8"), (860, 1540, 1.4, "#c98aae")):
        toadstool(p, x, y, size, cap, "#ddd2e6")
    hedge(p, chance, bowl(1620, 100), 230, "#6070a4")
    motes(p, chance, (0, 0, SIZE, SIZE), 90, "#fff4fb")


@level_background(4)
def honey_meadow(p):
    chance = random.Random(24)
    distance(p, chance, ("#fffbe2", "#fff0bf@.25", "#f0d78e@.5", "#d3b866"), "#ffffff", "#e6cf94", "#dfc878")
    for y, colours in ((930, ("#efdf94", "#cfc473")), (1040, ("#e2d884", "#b3b766"))):
        hill = [(-40, y), (400, y - 70), (900, y + 20), (1350, y - 80), (1780, y), (1780, 1800, 1), (-40, 1800, 1)]
        p.path(curve(hill), lin(*colours))
    trees(p, "#b08f5e")
    rays(p, 980, -240, 1800, [(66, 2.4), (80, 3.4), (94, 2.4), (108, 3.4), (122, 2.6)], "#ffffff", 0.5)
    arch(p, chance, ("#f0cf74", "#e4bd66", "#d6ac5c"))
    for x, y, size in ((505, 590, 1.5), (1235, 560, 1.7), (220, 800, 1.6), (1530, 830, 1.5)):
        hive(p, x, y, size)
    hedge(p, chance, bowl(1150, 170), 160, "#cdc46c")
    flowers(p, chance, bowl(1170, 170), 9, 1.8, ("#fff6cc", "#ffdf8a", "#ffc9a0"))
    hedge(p, chance, bowl(1270, 150), 180, "#b2b560")
    flowers(p, chance, bowl(1280, 150), 11, 2.2, ("#fff6cc", "#ffe07a", "#ffc9a0", "#ffffff"))
    hedge(p, chance, bowl(1440, 130), 210, "#98a558")
    flowers(p, chance, bowl(1450, 130), 9, 2.6, ("#fff0b8", "#ffd772", "#f9ba92"))
    hedge(p, chance, bowl(1620, 100), 230, "#849550")
    motes(p, chance, (0, 0, SIZE, SIZE), 90, "#fffdf0")


@level_background(5)
def night_wood(p):
    chance = random.Random(25)
    distance(p, chance, ("#6b8fc4", "#5f8bbd@.25", "#3f6c98@.5", "#2b5278"), "#cfe6ff", "#507ba8", "#3f6a94")
    p.path("M0 960C420 900 1300 900 1728 960V1728H0Z", lin("#4d80a0", "#376688@.3", "#2a5274"))
    trees(p, "#4a5f86")
    rays(p, 1012, 545, 1200, [(66, 3), (84, 3.6), (102, 3), (120, 3.4)], "#dcecff", 0.3)
    p.circle(1012, 540, 190, halo("#eef6ff*.7", "#eef6ff*0"))
    p.path("M1064.6 472.3A72 72 0 1 0 1086.3 595.2A65 65 0 0 1 1064.6 472.3Z", "#fbf7dc")
    arch(p, chance, ("#4a76a0", "#3f6a94", "#355d86"))
    hedge(p, chance, bowl(1150, 170), 160, "#41739a")
    hedge(p, chance, bowl(1270, 150), 180, "#35658a")
    for x, y, size in ((450, 1330, 1.3), (520, 1350, 0.9), (960, 1345, 0.9), (1240, 1330, 1.4), (690, 1355, 0.8)):
        p.circle(x, y - 60 * size, 130 * size, halo("#9ff0e6*.5", "#9ff0e6*0"))
        toadstool(p, x, y, size, "#9fe6dc", "#e2fbf2")
    hedge(p, chance, bowl(1440, 130), 210, "#2c577a")
    hedge(p, chance, bowl(1620, 100), 230, "#254b6c")
    motes(p, chance, (0, 0, SIZE, 700), 60, "#e6f2ff")
    for _ in range(46):
        x, y, r = chance.uniform(0, SIZE), chance.uniform(480, 1700), chance.uniform(14, 26)
        p.circle(x, y, r, halo("#fdffb8*.9", "#f2f58a*.3@.3", "#f2f58a*0"))


@level_background(6)
def snow_wood(p):
    chance = random.Random(26)
    with p.at(blur=6, opaque=True):
        p.rect(0, 0, SIZE, SIZE, 0, lin("#fff8ee", "#e9f1fb@.25", "#c3d9ee@.5", "#9dbcdc"))
        for i in range(19):
            fir(
                p,
                i * 96 + chance.uniform(-24, 24),
                chance.uniform(880, 960),
                chance.uniform(2.4, 3.6),
                "#b9d2e2",
                "#eef6fc",
            )
    p.path("M0 950C420 890 1300 890 1728 950V1728H0Z", lin("#f2f8fe", "#c3d8ee@.4", "#a9c6e4"))
    for x, y, size in (
        (600, 1010, 2.4),
        (1120, 1000, 2.7),
        (60, 1180, 6.4),
        (400, 1120, 5.2),
        (1345, 1120, 5.4),
        (1690, 1180, 6.6),
    ):
        fir(p, x, y, size, "#7fb0b8", "#fbfdff")
    arch(p, chance, ("#f0f6fd", "#e0ebf8", "#d0e0f2"), 60, 150)
    for low, rise, size, colour in (
        (1170, 130, 170, "#eaf2fb"),
        (1290, 130, 190, "#dae8f6"),
        (1450, 120, 210, "#c8dbf0"),
        (1620, 100, 230, "#b6cee8"),
    ):
        hedge(p, chance, bowl(low, rise), size, colour)
        for x, y in along(chance, bowl(low + 10, rise), 5):
            for dx, dy in ((0, 0), (17, 7), (6, 18)):
                p.circle(x + dx, y + dy, size / 21, rad("#f4a0a4", "#d8606e", "#b8485c"))
    motes(p, chance, (0, 0, SIZE, SIZE), 220, "#ffffff")


if __name__ == "__main__":
    main()
