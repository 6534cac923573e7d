"""Draws the pictures behind the screens: python3 pack/draw/backgrounds.py OUTDIR [part of a name]"""
import random

from lib.ui_animals import animal, puff
from lib.ui_scene import flower, grass, leaves, motes, rays, toadstool, tree, trunk
from lib.ui_svg import main, picture

SIZE = 1728  # only the middle 768 are seen on every screen
PAGE = (434, 470, 860, 792)


@picture("files/startBackground", SIZE, SIZE, page=PAGE)
def sunrise(p):
    chance = random.Random(4)
    with p.at(blur=8, opaque=True):
        p.rect(0, 0, SIZE, SIZE, 0, p.down("#7cc7ea", "#bfe6ee@.25", "#ffe9b0@.44", "#ffd98a@.52", "#ffd98a"))
        p.circle(864, 800, 620, p.light(864, 800, 620, "#fffbe0", 1))
        leaves(p, chance, -60, 1800, 770, 120, ("#c3dc9a", "#b4d592", "#cfe3a4"), 0.7)
        for x, w in ((60, 40), (210, 30), (330, 36), (470, 22), (560, 16), (1180, 16), (1270, 24), (1400, 34), (1530, 30), (1680, 42)):
            trunk(p, x, 200, 930, w, "#a3c088" if 400 < x < 1300 else "#86ab78")
        leaves(p, chance, -60, 620, 420, 130, ("#9ccb84", "#8cc07c", "#add691"), 0.55)
        leaves(p, chance, 1120, 1800, 420, 130, ("#9ccb84", "#8cc07c", "#add691"), 0.55)
        leaves(p, chance, -60, 500, 210, 170, ("#7db878", "#6fae6e", "#8ec481"), 0.5)
        leaves(p, chance, 1240, 1800, 210, 170, ("#7db878", "#6fae6e", "#8ec481"), 0.5)
        leaves(p, chance, -60, 1800, 860, 70, ("#a9d27c", "#9bc873", "#b8dc88"), 0.7)
        rays(p, 864, 800, 1000, [(-158, 4), (-137, 5), (-116, 4), (-98, 5), (-76, 4), (-58, 5), (-38, 4), (-18, 5)], alpha=0.6)
    p.path("M0 900C300 850 560 846 864 846C1168 846 1428 850 1728 900V1728H0Z", p.down("#d3ec8c", "#a4d566@.12", "#6fb94a@.4", "#3f8f3c@.75", "#2f7636"))
    p.ellipse(864, 1000, 520, 190, p.glow("#f8ffc0*.8", "#f8ffc0*0"))
    animal(p, "raccoon", 1318, 985, 200, lean=-10)
    for x, y, size, flip in ((110, 1000, 3.5, False), (1620, 1010, 3.7, True), (322, 940, 2.6, True), (1442, 950, 2.9, False), (515, 900, 1.5, False)):
        tree(p, x, y, size, flip=flip)
    for x, y in ((560, 1000), (690, 925), (800, 905), (960, 910), (1050, 930), (1190, 1010), (420, 1090), (1320, 1090), (740, 1120),
                 (980, 1130), (620, 1180), (1120, 1190), (860, 1010), (300, 1200), (1440, 1200), (520, 1290), (860, 1260), (1210, 1300)):
        grass(p, x, y, 0.7 + (y - 880) / 400, "#57a338" if y < 1000 else "#3f8a2c")
    for x, y, petals in ((600, 950, "#fff"), (1130, 945, "#fff"), (510, 1140, "#ffd0e0"), (1235, 1130, "#fff"), (655, 1215, "#fff"), (1080, 1225, "#ffd0e0"),
                         (380, 1180, "#fff"), (1350, 1170, "#ffd0e0"), (760, 1330, "#fff"), (960, 1350, "#fff"), (560, 1400, "#ffd0e0"), (1190, 1400, "#fff")):
        flower(p, x, y, 0.8 + (y - 900) / 300, petals)
    for x, y, size in ((660, 975, 1.5), (1070, 968, 1.3), (470, 1195, 1.9), (1262, 1200, 1.6)):
        toadstool(p, x, y, size)
    animal(p, "owl", 706, 880, 155)
    puff(p, 1000, 800, 24, -6)
    puff(p, 958, 836, 15, 7)
    animal(p, "bird", 598, 742, 165, arms=(45, -45), lean=-8, flying=True)
    animal(p, "bee", 1140, 738, 165, flip=True, lean=6, flying=True)
    animal(p, "rabbit", 556, 962, 185, arms=(20, 0))
    animal(p, "frog", 1168, 962, 180, flip=True, arms=(15, -15))
    animal(p, "squirrel", 606, 1190, 235, flip=True, arms=(25, -25))
    animal(p, "beaver", 1130, 1185, 225)
    motes(p, chance, (380, 480, 1350, 1300), 46)
    with p.at(blur=5):
        leaves(p, chance, -60, 1800, 1640, 100, ("#2f7a3c", "#28703a", "#388644"), 0.6)
        leaves(p, chance, -60, 1800, 1730, 90, ("#1f5f34", "#256838"), 0.6)


if __name__ == "__main__":
    main()
