"""Draws the pictures behind the screens: python3 pack/draw/backgrounds.py OUTDIR [part of a name]"""
import random

from lib.ui_animals import animal, puff
from lib.ui_scene import bush, flower, grass, leaves, motes, rays, toadstool, tree, trunk
from lib.ui_svg import curve, main, num, picture, polygon, rounded

SIZE = 1728  # only the middle 768 are seen on every screen
PAGE = (434, 470, 860, 792)


@picture("files/startBackground", SIZE, SIZE, page=PAGE)
def sunrise(p):
    chance = random.Random(4)
    with p.at(blur=8, opaque=True):
        p.rect(0, 0, SIZE, SIZE, 0, p.down("#7cc7ea", "#bfe6ee@.25", "#ffe9b0@.44", "#ffd98a@.52", "#ffd98a"))
        p.circle(864, 800, 620, p.light(864, 800, 620, "#fffbe0", 1))
        leaves(p, chance, -60, 1800, 770, 120, ("#c3dc9a", "#b4d592", "#cfe3a4"), 0.7)
        for x, w in (
            (60, 40),
            (210, 30),
            (330, 36),
            (470, 22),
            (560, 16),
            (1180, 16),
            (1270, 24),
            (1400, 34),
            (1530, 30),
            (1680, 42),
        ):
            trunk(p, x, 200, 930, w, "#a3c088" if 400 < x < 1300 else "#86ab78")
        leaves(p, chance, -60, 620, 420, 130, ("#9ccb84", "#8cc07c", "#add691"), 0.55)
        leaves(p, chance, 1120, 1800, 420, 130, ("#9ccb84", "#8cc07c", "#add691"), 0.55)
        leaves(p, chance, -60, 500, 210, 170, ("#7db878", "#6fae6e", "#8ec481"), 0.5)
        leaves(p, chance, 1240, 1800, 210, 170, ("#7db878", "#6fae6e", "#8ec481"), 0.5)
        leaves(p, chance, -60, 1800, 860, 70, ("#a9d27c", "#9bc873", "#b8dc88"), 0.7)
        rays(
            p,
            864,
            800,
            1000,
            [(-158, 4), (-137, 5), (-116, 4), (-98, 5), (-76, 4), (-58, 5), (-38, 4), (-18, 5)],
            alpha=0.6,
        )
    p.path(
        "M0 900C300 850 560 846 864 846C1168 846 1428 850 1728 900V1728H0Z",
        p.down("#d3ec8c", "#a4d566@.12", "#6fb94a@.4", "#3f8f3c@.75", "#2f7636"),
    )
    p.ellipse(864, 1000, 520, 190, p.glow("#f8ffc0*.8", "#f8ffc0*0"))
    animal(p, "raccoon", 1318, 985, 200, lean=-10)
    for x, y, size, flip in (
        (110, 1000, 3.5, False),
        (1620, 1010, 3.7, True),
        (322, 940, 2.6, True),
        (1442, 950, 2.9, False),
        (515, 900, 1.5, False),
    ):
        tree(p, x, y, size, flip=flip)
    for x, y in (
        (560, 1000),
        (690, 925),
        (800, 905),
        (960, 910),
        (1050, 930),
        (1190, 1010),
        (420, 1090),
        (1320, 1090),
        (740, 1120),
        (980, 1130),
        (620, 1180),
        (1120, 1190),
        (860, 1010),
        (300, 1200),
        (1440, 1200),
        (520, 1290),
        (860, 1260),
        (1210, 1300),
    ):
        grass(p, x, y, 0.7 + (y - 880) / 400, "#57a338" if y < 1000 else "#3f8a2c")
    for x, y, petals in (
        (600, 950, "#fff"),
        (1130, 945, "#fff"),
        (510, 1140, "#ffd0e0"),
        (1235, 1130, "#fff"),
        (655, 1215, "#fff"),
        (1080, 1225, "#ffd0e0"),
        (380, 1180, "#fff"),
        (1350, 1170, "#ffd0e0"),
        (760, 1330, "#fff"),
        (960, 1350, "#fff"),
        (560, 1400, "#ffd0e0"),
        (1190, 1400, "#fff"),
    ):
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


# ---- behind the board: light at the rim, calm and deep in the middle

BOARD_PAGE = (384, 422, 960, 884)


def level_background(number):
    return picture(f"files/backgrounds/back{number}", SIZE, SIZE, page=BOARD_PAGE)


def hollow(p, colour, alpha=0.62):
    """The deeper middle that the board lies in."""
    p.ellipse(864, 864, 660, 700, p.glow(f"{colour}*{alpha}", f"{colour}*{alpha * 0.85:.2f}@.5", f"{colour}*0"))


def stems(p, chance, colours, widths, gap, bottom):
    """A row of trunks over the whole width."""
    x = -30
    while x < SIZE + 60:
        trunk(p, x, -60, bottom + chance.uniform(-30, 40), chance.uniform(*widths), chance.choice(colours))
        x += gap * chance.uniform(0.6, 1.5)


def rim(p, chance, colours):
    """Leaves above, bushes below, both higher at the sides."""
    places = [(x, (1 - i / 10) ** 1.5) for i in range(10) for x in (i * 85, SIZE - i * 85)]
    for _ in range(2):
        chance.shuffle(places)
        for x, reach in places:
            x += chance.uniform(-30, 30)
            bush(
                p,
                x,
                50 + 310 * reach * chance.uniform(0.3, 1.1),
                130 * chance.uniform(0.7, 1.2),
                chance.choice(colours[:3]),
            )
            bush(
                p,
                x,
                1530 - 400 * reach * chance.uniform(0.3, 1.1),
                110 * chance.uniform(0.7, 1.25),
                chance.choice(colours[3:6]),
            )
    leaves(p, chance, -60, SIZE + 60, 1600, 105, colours[4:7], 0.7)
    leaves(p, chance, -60, SIZE + 60, 1700, 100, colours[6:], 0.7)


@level_background(1)
def clearing(p):
    chance = random.Random(21)
    with p.at(blur=4, opaque=True):
        with p.at(blur=11, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#f6f4cc", "#d6e9b6@.25", "#9fcb9c@.55", "#5f9c74"))
            for _ in range(34):
                p.ellipse(
                    chance.uniform(0, SIZE),
                    chance.uniform(150, 1000),
                    chance.uniform(90, 170),
                    chance.uniform(70, 130),
                    chance.choice(("#b4d9a2", "#a4cf9a", "#c6e3ae")),
                    alpha=0.55,
                )
            stems(p, chance, ("#b3cda0", "#a6c498"), (22, 40), 130, 1250)
        stems(p, chance, ("#8fb089", "#84a682"), (44, 70), 330, 1400)
        rays(p, 700, -260, 2000, [(52, 2.4), (66, 3.4), (80, 2.2), (94, 3.6), (110, 2.6)], alpha=0.7)
        rim(p, chance, ("#93c68d", "#86bd85", "#7bb37e", "#74b17b", "#68a772", "#5c9c69", "#4c8b5e", "#44825a"))
    hollow(p, "#1d3a33")
    motes(p, chance, (0, 0, SIZE, SIZE), 110)


@level_background(2)
def brook(p):
    chance = random.Random(22)
    with p.at(blur=4, opaque=True):
        with p.at(blur=11, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#e8f6e0", "#c3e6d6@.25", "#8cc7b4@.55", "#4f9484"))
            for _ in range(30):
                p.ellipse(
                    chance.uniform(0, SIZE),
                    chance.uniform(100, 850),
                    chance.uniform(90, 170),
                    chance.uniform(70, 130),
                    chance.choice(("#a9d8bd", "#98ccb2", "#bbe2c8")),
                    alpha=0.55,
                )
            stems(p, chance, ("#a3c9b4", "#97bfac"), (20, 38), 150, 950)
            leaves(p, chance, -60, SIZE + 60, 900, 90, ("#93c9a0", "#86bf96", "#a0d2a8"), 0.7)
        p.path("M0 930C400 880 1300 880 1728 940V1728H0Z", p.down("#9ccf8c", "#5fa36c"))
        leaves(p, chance, 620, 1120, 880, 50, ("#86bf96", "#93c9a0"), 0.7)
        water = (
            "M800 860C700 980 960 1060 820 1200C660 1340 520 1480 420 1728"
            "H1440C1400 1500 1180 1360 1130 1220C1080 1080 1130 980 930 860Z"
        )
        p.path(water, p.down("#d8f4f6", "#8fd3e6@.35", "#4fa6cc"))
        for x, y, w in (
            (760, 1330, 180),
            (1010, 1420, 200),
            (700, 1520, 240),
            (1080, 1590, 260),
            (860, 1660, 300),
            (930, 1250, 120),
        ):
            p.ellipse(x, y, w / 2, 9, "#fff", alpha=0.4)
        for x, y, r in (
            (610, 1420, 62),
            (1270, 1440, 70),
            (520, 1560, 80),
            (1370, 1600, 88),
            (690, 1290, 44),
            (1160, 1300, 46),
        ):
            p.ellipse(x, y, r, r * 0.6, p.down("#c3d3cc", "#7d9a94"))
            p.ellipse(x - r * 0.2, y - r * 0.25, r * 0.5, r * 0.2, "#fff", alpha=0.35)
        rim(p, chance, ("#8ccaa4", "#7fbf9a", "#74b591", "#6fb48a", "#62a77f", "#569a74", "#458a68", "#3d8062"))
        for side in (90, 1640):
            for i in range(7):
                x = side + (i - 3) * 34
                p.line(
                    f"M{x} 1560"
                    f"C{x + 6} 1440 {x - 8} 1340 {x + chance.uniform(-30, 30):.0f} {chance.uniform(1130, 1250):.0f}",
                    "#5f9f6c",
                    14,
                )
    hollow(p, "#143a40")
    motes(p, chance, (0, 0, SIZE, SIZE), 90, "#f2fffb")


def big_mushroom(p, x, y, size, cap, stem):
    with p.at(x, y, size):
        p.path("M-14 0C-8 -30 -10 -60 -12 -92H12C10 -60 8 -30 14 0Z", stem)
        p.path("M-66 -84C-64 -130 -34 -150 0 -150C34 -150 64 -130 66 -84C30 -72 -30 -72 -66 -84Z", cap)
        for cx, cy, r in ((-30, -114, 11), (6, -132, 9), (36, -108, 10), (4, -100, 7)):
            p.ellipse(cx, cy, r, r * 0.8, "#fff", alpha=0.4)


@level_background(3)
def mushroom_grove(p):
    chance = random.Random(23)
    with p.at(blur=4, opaque=True):
        with p.at(blur=10, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#f2e2ee", "#cfc3e2@.25", "#9aa2cc@.55", "#5b6f9c"))
            stems(p, chance, ("#b7b3d6", "#aaa9cf"), (26, 46), 170, 1300)
            for x, y, s in ((250, 1130, 2.6), (520, 1060, 1.9), (1230, 1070, 2), (1500, 1130, 2.8), (880, 1020, 1.5)):
                big_mushroom(p, x, y, s, "#c09cc8", "#d9cbe4")
        for x, y, s, cap in (
            (90, 1420, 4.1, "#c27a9e"),
            (1640, 1400, 4.4, "#b8749e"),
            (380, 1500, 2.7, "#a878b4"),
            (1370, 1500, 2.6, "#c27a9e"),
            (40, 820, 2.4, "#b48ac0"),
            (1700, 800, 2.3, "#a884bc"),
        ):
            big_mushroom(p, x, y, s, p.down("#dca4bc", cap), p.across("#eadff0", "#b9a9cc"))
        rim(p, chance, ("#9fa4cf", "#9298c6", "#868dbd", "#7f95b8", "#7089ae", "#637da3", "#526c94", "#49628a"))
    hollow(p, "#241f45")
    motes(p, chance, (0, 0, SIZE, SIZE), 110, "#fff0fb")


@level_background(4)
def honey_meadow(p):
    chance = random.Random(24)
    with p.at(blur=4, opaque=True):
        with p.at(blur=10, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#fff6d2", "#ffe9ae@.3", "#e6cf86@.55", "#a8a45a"))
            p.circle(1320, 260, 420, p.light(1320, 260, 420, "#fffdf0", 0.9))
            for y, colour in ((820, "#d9cf82"), (930, "#c6c472"), (1060, "#b0b766")):
                hill = curve(
                    [
                        (-40, y),
                        (400, y - 90 * chance.random()),
                        (900, y + 30),
                        (1350, y - 100 * chance.random()),
                        (1780, y),
                        (1780, 1800, 1),
                        (-40, 1800, 1),
                    ]
                )
                p.path(hill, colour)
        for _ in range(22):
            cell = rounded(polygon(chance.uniform(0, SIZE), chance.uniform(40, 760), chance.uniform(45, 115), 6), 18)
            p.path(cell, chance.choice(("#ffd87a", "#fbc860", "#fff0bc")), alpha=0.32)
        for x, y, s in ((120, 1250, 1.7), (1610, 1240, 1.8), (400, 1330, 1.2)):
            with p.at(x, y, s):
                for i, w in enumerate((46, 62, 68, 62, 48)):
                    p.rect(-w, -150 + i * 30, 2 * w, 32, 16, p.down("#f3cf7c", "#cf9a42"))
                p.ellipse(0, -34, 17, 20, "#7a5220", alpha=0.7)
        rim(p, chance, ("#ddc878", "#d3bd6c", "#c9b464", "#a9b060", "#9ca65a", "#8f9b54", "#7b8a4a", "#6f8046"))
        for _ in range(46):
            x, y = chance.uniform(0, SIZE), chance.uniform(1330, 1720)
            flower(
                p, x, y, chance.uniform(2.4, 4), chance.choice(("#fff3c8", "#ffe07a", "#ffd0a8")), "#c8842a", "#b9a050"
            )
    hollow(p, "#6e4312", 0.5)
    motes(p, chance, (0, 0, SIZE, SIZE), 100, "#fffbe0")


@level_background(5)
def night_wood(p):
    chance = random.Random(25)
    with p.at(blur=4, opaque=True):
        with p.at(blur=10, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#3f5c92", "#4c74a4@.25", "#3b6288@.55", "#23405f"))
            p.circle(1290, 250, 420, p.light(1290, 250, 420, "#d8ecff", 0.75))
            p.circle(1290, 250, 92, "#f4f8ff")
            for _ in range(26):
                p.ellipse(
                    chance.uniform(0, SIZE),
                    chance.uniform(350, 1000),
                    chance.uniform(90, 170),
                    chance.uniform(70, 130),
                    chance.choice(("#4f7a9e", "#456e94", "#5a86a8")),
                    alpha=0.5,
                )
            stems(p, chance, ("#456a90", "#3d6188"), (22, 42), 140, 1250)
        stems(p, chance, ("#31537a", "#2b4b70"), (46, 76), 340, 1400)
        rays(p, 1290, 250, 1500, [(108, 3), (124, 4), (141, 3)], "#d8ecff", 0.3)
        rim(p, chance, ("#34587f", "#2f5278", "#2a4b70", "#2c5570", "#284e68", "#244760", "#1d3c54", "#19354c"))
    hollow(p, "#0b1830", 0.5)
    motes(p, chance, (0, 0, SIZE, 420), 60, "#e6f2ff")
    for _ in range(46):
        x, y, r = chance.uniform(0, SIZE), chance.uniform(500, 1700), chance.uniform(14, 26)
        p.circle(x, y, r, p.glow("#fdffb8*.9", "#f2f58a*.3@.3", "#f2f58a*0"))


def fir(p, x, y, size, green, snow):
    with p.at(x, y, size):
        p.rect(-7, -16, 14, 18, 3, "#7d8aa0")
        for i, w in enumerate((54, 43, 31)):
            top = -60 - i * 34
            p.path(
                f"M0 {top - 14}L{w} {top + 46}C{num(w * .4)} {top + 56} {num(-w * .4)} {top + 56} {-w} {top + 46}Z",
                green,
            )
            p.path(
                f"M0 {top - 16}L{num(w * .62)} {top + 20}C{num(w * .3)} {top + 14} {num(w * .2)} {top + 32} 0 {top + 20}"
                f"C{num(-w * .2)} {top + 32} {num(-w * .3)} {top + 14} {num(-w * .62)} {top + 20}Z",
                snow,
            )


@level_background(6)
def snow_wood(p):
    chance = random.Random(26)
    with p.at(blur=3.4, opaque=True):
        with p.at(blur=9, opaque=True):
            p.rect(0, 0, SIZE, SIZE, 0, p.down("#f3f8ff", "#d6e6f6@.3", "#a9c6e2@.6", "#86a9cc"))
            for i in range(24):
                fir(
                    p,
                    i * 78 + chance.uniform(-20, 20),
                    chance.uniform(760, 960),
                    chance.uniform(1.9, 2.9),
                    "#a9c8dc",
                    "#e6f1fa",
                )
            leaves(p, chance, -60, SIZE + 60, 1010, 120, ("#dfebf8", "#d3e3f3", "#e9f2fb"), 0.9)
            p.path("M0 1010C420 960 1200 980 1728 1010V1728H0Z", p.down("#dce9f7", "#a9c6e4"))
        for x, y, s in (
            (60, 1180, 4.2),
            (300, 1120, 2.9),
            (1440, 1110, 3),
            (1680, 1190, 4.4),
            (480, 1060, 2),
            (1250, 1050, 2.1),
        ):
            fir(p, x, y, s, p.down("#8fb8c4", "#6d9bb0"), "#f6faff")
        for y, colours in (
            (1420, ("#e6f0fb", "#dbe9f7")),
            (1560, ("#d3e3f4", "#c9dcf0")),
            (1700, ("#bdd3ec", "#b2cae6")),
        ):
            leaves(p, chance, -60, SIZE + 60, y + 40, 150, colours, 0.9)
        leaves(p, chance, -40, 420, 20, 110, ("#eef5fd", "#dfeaf7"), 0.8)
        leaves(p, chance, 1310, 1780, 20, 110, ("#eef5fd", "#dfeaf7"), 0.8)
    hollow(p, "#1f3358", 0.6)
    motes(p, chance, (0, 0, SIZE, SIZE), 260, "#ffffff")


if __name__ == "__main__":
    main()
