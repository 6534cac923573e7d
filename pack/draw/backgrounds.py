"""Draws the picture behind the start screen and its animals: python3 pack/draw/backgrounds.py OUTDIR"""
import random

from lib.ui_animals import animal, puff
from lib.ui_scene import flower, grass, motes, rays, toadstool
from lib.canvas import main, picture
from lib.pen import *
from lib.ui_parts import leaf
from lib.ui_woods import MIDDLE, SIZE, arch, bowl, crown, distance, fern, flowers, hedge, stem, trees

PAGE = (434, 468, 860, 792)  # what the page shows; everybody sees the middle 768


def title(p, x, y, size):
    """The game's name, between two sprigs."""
    for side in (-1, 1):
        for dx, dy, length, turn in ((2.66, 0.42, 0.56, -4), (2.7, 0.2, 0.5, 48)):
            leaf(p, x + side * size * dx, y - size * dy, size * length, side * turn, flip=side < 0)
    p.words("Mossquill", x, y + 5, size, "#2c1405", "#2c1405", size * 0.17)
    p.words("Mossquill", x, y, size, lin("#fffbd6", "#ffd84a@.5", "#f2921c"), "#5a2a08", size * 0.12)


@picture("files/startBackground", SIZE, SIZE, page=PAGE)
def sunrise(p):
    chance = random.Random(4)
    distance(p, chance, ("#8fd3ee", "#b9e4ee@.2", "#ffeec0@.4", "#8cc07c"), "#fff6d8", "#b4cfae", "#a9d08c")
    p.circle(MIDDLE, 790, 620, lamp(MIDDLE, 790, 620, "#ffe9a0", 1))
    p.circle(MIDDLE, 790, 130, halo("#fffef2", "#fffbe0@.8", "#fff3b8"))
    rays(p, MIDDLE, 790, 1000, [(-158, 4), (-137, 5), (-114, 4), (-90, 5), (-66, 4), (-43, 5), (-22, 4)], alpha=0.75)
    p.path("M0 900C420 840 1300 840 1728 900V1728H0Z", lin("#d8ee92", "#a2d36a@.2", "#6cb656@.5", "#4a9a4c"))
    p.ellipse(MIDDLE, 1020, 520, 190, halo("#fbffcc*.8", "#fbffcc*0"))
    trees(p, "#b59a72")
    animal(p, "raccoon", 1386, 985, 200, lean=-10)
    stem(p, 1420, 300, 1030, 80, "#a98a5e")
    arch(p, chance, ("#b4d67c", "#96c670", "#76b368"), 200)
    for x, y, w in ((300, 1160, 210), (410, 1175, 150), (1440, 1165, 210), (1335, 1180, 140), (1440, 1035, 130)):
        crown(p, chance, x, y, w, w * 0.75, "#7fc062")
    for x, y, size, flip in ((235, 1170, 1.3, False), (1515, 1170, 1.4, True)):
        fern(p, x, y, size, "#9ad26c", flip)
    spots = (
        (690, 925),
        (800, 905),
        (960, 910),
        (1050, 930),
        (740, 1120),
        (980, 1130),
        (860, 1010),
        (620, 1290),
        (1110, 1290),
    )
    for x, y in spots:
        grass(p, x, y, 0.7 + (y - 880) / 400, "#6fb548" if y < 1000 else "#4d9a3c")
    for x, y, petals in ((760, 1275, "#fff"), (960, 1285, "#ffd0e0")):
        flower(p, x, y, 0.8 + (y - 900) / 300, petals)
    for x, y, size in ((660, 975, 1.5), (1070, 968, 1.3)):
        toadstool(p, x, y, size)
    title(p, MIDDLE, 592, 100)
    puff(p, 1000, 800, 24, -6)
    puff(p, 958, 836, 15, 7)
    motes(p, chance, (380, 480, 1350, 1300), 46)
    hedge(p, chance, bowl(1350, 260), 170, "#6fb65e")
    flowers(p, chance, bowl(1360, 260), 9, 2.4, ("#fffaf0", "#ffc9d6", "#fff0a8"))
    hedge(p, chance, bowl(1500, 200), 200, "#58a358")
    hedge(p, chance, bowl(1640, 150), 220, "#4a9252")
    flowers(p, chance, bowl(1630, 150), 7, 2.8, ("#eef6e0", "#f0b8c8"))


if __name__ == "__main__":
    main()
