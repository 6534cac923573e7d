"""Rays, trees, flowers: what the backgrounds and the pictures of the panels are built from."""
import math

from lib.pen import *


def rays(p, x, y, length, angles, colour="#fffbe0", alpha=0.5):
    """Light that falls from one point."""
    for angle, spread in angles:
        a, b = math.radians(angle - spread), math.radians(angle + spread)
        d = (
            f"M{num(x)} {num(y)}L{num(x + length * math.cos(a))} {num(y + length * math.sin(a))}"
            f"L{num(x + length * math.cos(b))} {num(y + length * math.sin(b))}Z"
        )
        p.path(d, lamp(x, y, length, colour, alpha))


def grass(p, x, y, size, colour="#3f8a2c"):
    with p.at(x, y, size):
        p.line("M-8 0C-8 -8 -11 -13 -14 -16M0 0C0 -10 0 -15 1 -20M8 0C8 -8 11 -12 14 -15", colour, 4)


def flower(p, x, y, size, petals="#fff", heart="#ffd22e", rim="#8c5a78"):
    with p.at(x, y, size):
        for i in range(6):
            with p.at(turn=i * 60):
                p.ellipse(0, -5, 3.6, 4.8, petals, rim, 1.3)
        p.circle(0, 0, 3.4, heart, "#8a4b00", 1.2)


def toadstool(p, x, y, size):
    with p.at(x, y, size):
        p.ellipse(0, 2, 15, 3.5, "#123a1c", op=0.4)
        p.path("M-5 0C-4 -6 -4 -10 -5 -15H5C4 -10 4 -6 5 0C2 2 -2 2 -5 0Z", lin("#fff6dc", "#e3c795"), "#5c2a1a", 1.8)
        cap = "M-16 -13C-16 -25 -8 -31 0 -31C8 -31 16 -25 16 -13C8 -10 -8 -10 -16 -13Z"
        p.path(cap, rad("#ff8d7a", "#e2384d", "#a8142e"), "#6d0a1f", 1.9)
        for cx, cy, r in ((-7, -20, 2.7), (3, -25, 2.6), (9, -17, 2.4), (0, -15, 1.9)):
            p.circle(cx, cy, r, "#fff6dc")


def tree(p, x, y, size, dark="#3f8a3a", middle="#4f9f40", light="#62b34a", shine="#9bd968", rim="#245a24", flip=False):
    """A round tree with a rim, as on the map."""
    with p.at(x, y, size, flip=flip):
        p.ellipse(0, 1, 34, 9, "#2f5e22", op=0.4)
        p.path("M-7 -24H7L9 0C3 3 -3 3 -9 0Z", across("#a86c36", "#7a4418"), "#4a2608", 2.5)
        crown = curve("-14,-15 -38,-14 -44,-34 -32,-50 -30,-72 -8,-84 14,-80 24,-62 40,-50 42,-26 24,-13 4,-19")
        p.path(crown, lin(light, middle, dark), rim, 3)
        p.path(curve("-25,-54 -22,-70 -6,-77 6,-72 -8,-66 -15,-52"), shine, op=0.55)
        p.path(curve("-37,-32 -30,-43 -22,-42 -28,-30"), shine, op=0.4)


def motes(p, chance, box, count, colour="#fffbd8"):
    for _ in range(count):
        p.circle(
            chance.uniform(box[0], box[2]),
            chance.uniform(box[1], box[3]),
            chance.choice((2, 3, 4.5)),
            colour,
            op=chance.choice((0.35, 0.5, 0.7)),
        )
