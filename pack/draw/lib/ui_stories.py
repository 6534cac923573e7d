"""The small scenes inside panels."""
import math
import random

from lib.ui_animals import animal, puff
from lib.ui_parts import BARK, heart, leaf, small_star
from lib.ui_scene import flower, grass, rays, toadstool, tree
from lib.canvas import picture
from lib.pen import *
from lib.ui_woods import hedge

DAY = dict(sky=("#9fdcf0", "#e9f7d8@.6", "#fff3c0"), wood="#9acd8a", ground=("#b5e070", "#5fa53e"), sun="#fffbe0")
EVENING = dict(sky=("#a9a8dc", "#f2c9c0@.6", "#ffe0b0"), wood="#8dac99", ground=("#a5c878", "#5a8f52"), sun="#ffe8c0")


class scene:
    """A framed meadow; what is drawn inside is cut at its frame."""

    def __init__(self, p, hue=DAY, sun=(0.8, 0.24), seed=1):
        self.p, self.hue, self.sun, self.seed = p, hue, sun, seed
        self.frame = box(2, 2, p.width - 4, p.height - 4, 20)

    def __enter__(self):
        p, w, h, hue = self.p, self.p.width, self.p.height, self.hue
        self.group = p.at(clip=self.frame)
        self.group.__enter__()
        p.rect(0, 0, w, h, 0, lin(*hue["sky"]))
        x, y = w * self.sun[0], h * self.sun[1]
        p.circle(x, y, h * 0.5, lamp(x, y, h * 0.5, hue["sun"], 0.95))
        with p.at(blur=2.2):
            hedge(
                p, random.Random(self.seed), lambda x: h * (0.48 + 0.03 * math.sin(x / 40)), h * 0.3, hue["wood"], w, h
            )
        ground = curve(
            [
                (-20, h * 0.66),
                (w * 0.25, h * 0.61),
                (w * 0.6, h * 0.67),
                (w + 20, h * 0.62),
                (w + 20, h + 20, 1),
                (-20, h + 20, 1),
            ]
        )
        p.path(ground, lin(*hue["ground"]))
        return p

    def __exit__(self, *_):
        self.group.__exit__(None, None, None)
        self.p.path(self.frame, None, BARK, 3.6)
        inner = box(4.6, 4.6, self.p.width - 9.2, self.p.height - 9.2, 17.5)
        self.p.path(inner, None, "#fff", 1.6, 0.55)


MANY = (
    (6, -64, -164, 62, -14),
    (3, 12, -164, 64, 12),
    (5, -30, -184, 64, 0),
    (4, -96, -138, 58, -12),
    (2, 36, -136, 58, 10),
    (1, -56, -142, 68, -6),
    (1, -6, -136, 62, 9),
)
FEW = ((5, -42, -186, 84, 0), (4, -92, -158, 84, -10), (1, -4, -162, 96, 8))


def basket(p, x, foot, size, pieces=MANY):
    """Woven basket with pieces: number, place, width, angle."""
    with p.at(x, foot, size / 180):
        p.ellipse(0, -4, 100, 13, "#24481c", op=0.4, blur=2.4)
        p.stroke("M-76 -88C-76 -190 76 -190 76 -88", "#d98b3a", "#5a2e0a", 8, 6)
        p.ellipse(0, -84, 84, 19, "#4a2608")
        for name, px, py, s, turn in pieces:
            p.place(f"art/firstGame/gems/gem{name}.svg", px, py, s, turn)
        body = "M-90 -84H90L74 -16C72 -8 66 -4 58 -4H-58C-66 -4 -72 -8 -74 -16Z"
        wood = lin("#f0b260", "#a8642a")
        p.path(body, wood, "#5a2e0a", 3)
        with p.at(clip=body):
            for row in range(5):
                for i in range(-5, 6):
                    px = i * 25 - (row % 2) * 12.5
                    p.rect(px, -71 + row * 14, 25, 14, 6, wood, "#6b3a12", 2)
                    p.line(f"M{num(px + 6)} {-67 + row * 14}h12", "#fff", 2, 0.35)
        p.rect(-97, -92, 194, 18, 9, lin("#ffd596", "#c9802c"), "#5a2e0a", 3)
        p.line("M-86 -87H60", "#fff", 2.6, 0.6)


@picture("common0/panels/levelStartPicture", 437, 235)
def ready(p):
    with scene(p, seed=3):
        tree(p, 38, 158, 1.15)
        tree(p, 404, 156, 1.05, flip=True)
        for x, y, s in ((120, 176, 0.6), (318, 180, 0.6), (30, 214, 1), (408, 214, 1), (300, 222, 0.8)):
            grass(p, x, y, s)
            animal(p, "bird", 128, 98, 76, flying=True, lean=-8, arms=(40, -40))
        animal(p, "rabbit", 50, 200, 110, arms=(15, 0))
        animal(p, "frog", 372, 205, 108, flip=True)
        basket(p, 218, 218, 158)
        animal(p, "squirrel", 118, 226, 118, flip=True, arms=(0, -25))
        animal(p, "bee", 338, 108, 82, flip=True, flying=True, lean=6)
        flower(p, 22, 222, 1.2)
        flower(p, 418, 224, 1.2, "#ffc0d6")


@picture("common0/panels/levelCompletePicture", 437, 235)
def won(p):
    chance = random.Random(8)
    with scene(p, sun=(0.5, 0.36), seed=5):
        rays(p, 218, 100, 280, [(a, 6) for a in range(-180, 10, 24)], "#fffbe0", 0.8)
        for x, y, s in ((40, 178, 0.6), (400, 180, 0.6), (218, 222, 0.8)):
            grass(p, x, y, s)
        for _ in range(26):
            x, y = chance.uniform(14, 420), chance.uniform(12, 165)
            with p.at(x, y, chance.uniform(0.8, 1.3), chance.uniform(0, 360)):
                p.path(
                    "M-5 0C-3 -5 4 -6 7 -4C6 1 0 4 -5 0Z",
                    chance.choice(("#ff5a74", "#ffd23f", "#5cc63a", "#46b6f5", "#a873ff")),
                )
        small_star(p, 218, 58, 92)
        animal(p, "bird", 62, 112, 84, flying=True, lean=-14, arms=(40, -40), mood="laughing")
        animal(p, "bee", 374, 108, 86, flip=True, flying=True, lean=10, arms=(40, -40))
        animal(p, "rabbit", 96, 212, 118, arms=(38, -38), lean=-6)
        animal(p, "frog", 340, 212, 116, arms=(38, -38), lean=6)
        animal(p, "squirrel", 222, 222, 138, arms=(38, -38), mood="laughing")


@picture("common0/panels/levelFailedPicture", 437, 235)
def lost(p):
    with scene(p, EVENING, sun=(0.22, 0.5), seed=7):
        tree(p, 396, 160, 1.15, "#3d7a52", "#4b8a5c", "#5f9c6a", "#9cc79a", "#24503a", flip=True)
        for x, y, s in ((60, 182, 0.6), (330, 186, 0.6), (200, 222, 0.8)):
            grass(p, x, y, s, "#4a7d42")
        toadstool(p, 408, 206, 1.1)
        puff(p, 66, 116, 26, -6)
        basket(p, 326, 214, 88, ())
        animal(p, "frog", 122, 210, 112, mood="sad")
        animal(p, "squirrel", 222, 220, 126, mood="sad", lean=3)
        animal(p, "bird", 292, 128, 70, flying=True, lean=8)
        heart(p, 172, 82, 26)


@picture("common0/panels/passedFriendPuff1", 120, 110, False)
@picture("common0/panels/passedFriendPuff2", 120, 110, True)
def cheering_puffs(p, flip):
    with p.at(120 if flip else 0, 0, flip=flip):
        leaf(p, 38, 106, 17, -40, flip=True)
        leaf(p, 88, 106, 15, 10)
        puff(p, 44, 46, 36, 8, look=3)
        puff(p, 94, 66, 22, 14, look=3)


# ---- prompts


@picture("common0/panels/infoPictures/permissions", 300, 180)
def open_gate(p):
    with scene(p, sun=(0.5, 0.35), seed=11):
        p.path("M122 180C136 150 142 136 144 124H156C158 136 170 150 186 180Z", lin("#ffe9b0", "#f0c878"), "#b98a4a", 2)
        for flip in (False, True):
            with p.at(300 if flip else 0, 0, flip=flip):
                for y in (118, 142):
                    p.rect(-6, y, 92, 11, 4, lin("#f0b260", "#b9722c"), "#5a2e0a", 2.6)
                for x in (8, 34, 60):
                    p.path(f"M{x} 166V108L{x + 8} 99L{x + 16} 108V166Z", lin("#ffd596", "#c9802c"), "#5a2e0a", 2.6)
                p.path("M88 170L112 178V112L88 100Z", lin("#f0b260", "#a8642a"), "#5a2e0a", 2.8)
                p.line("M94 124L106 130M94 144L106 151", "#6b3a12", 2.4)
                p.rect(80, 84, 13, 90, 5, across("#d98b3a", "#8f5220"), "#3a1c06", 2.8)
        p.path("M78 92C92 44 208 44 222 92", None, "#3a1c06", 11)
        p.path("M78 92C92 44 208 44 222 92", None, "#c9802c", 6)
        for x, y, turn in ((98, 68, -50), (126, 55, -20), (156, 52, 0), (188, 60, 30), (212, 78, 60)):
            leaf(p, x, y, 19, turn)
        heart(p, 150, 48, 34)
        animal(p, "rabbit", 40, 176, 76)
        animal(p, "frog", 262, 176, 76, flip=True)


@picture("common0/panels/infoPictures/like", 300, 180)
def thumb_up(p):
    with scene(p, sun=(0.5, 0.4), seed=13):
        rays(p, 150, 90, 200, [(a, 7) for a in range(0, 360, 30)], "#fffbe0", 0.75)
        with p.at(150, 98, 1.2, -5):
            glove, rim = ("#fff6dc", "#ffd98a", "#e5a044"), "#7a3a08"
            p.solid(box(-52, -14, 24, 56, 9), ("#b5f05a", "#5cb83a", "#2f7d1c"), "#143f0c", 3.6)
            hand = "-32,-8 -18,-16 -8,-30 -8,-48 2,-58 14,-50 15,-32 10,-16 22,-12 28,4 26,26 14,42 -8,45 -32,38"
            p.solid(curve(hand), glove, rim, 3.8)
            for i, (x, w) in enumerate(((6, 36), (4, 39), (5, 36), (7, 31))):
                p.solid(box(x, -16 + i * 15.5, w, 16, 8), glove, rim, 3.4, shadow=False)
            p.line("M-1 -44C0 -50 5 -52 8 -48", "#fff", 4)
        for x, y, s in ((48, 52, 34), (254, 48, 40), (62, 128, 24), (246, 124, 26)):
            heart(p, x, y, s)


@picture("common0/panels/infoPictures/rate", 300, 180)
def five_stars(p):
    with scene(p, sun=(0.5, 0.3), seed=17):
        tree(p, 40, 150, 0.9)
        tree(p, 262, 150, 0.9, flip=True)
        animal(p, "squirrel", 150, 176, 104, arms=(38, -38))
        animal(p, "rabbit", 78, 174, 78, arms=(35, 0))
        animal(p, "frog", 222, 174, 78, arms=(0, -35))
        for x, y, s in ((44, 58, 46), (94, 40, 52), (150, 33, 60), (206, 40, 52), (256, 58, 46)):
            small_star(p, x, y, s)
