"""Wood, paper, buttons and the small things that many pictures share."""
import math
from collections import namedtuple

from lib.pen import *

# top to bottom of the face, lip below it, rim, light edge
Wood = namedtuple("Wood", "light middle deep lip rim edge")
GREEN = Wood("#8be04a", "#55b531", "#2f7d1c", "#1f5a12", "#143f0c", "#d6ff8a")
BROWN = Wood("#d99a52", "#a9652b", "#7c4218", "#552b0c", "#3a1c06", "#ffdfa0")
BLUE = Wood("#62b4f0", "#2f86d6", "#1a5ca6", "#123f78", "#0a2850", "#c8ecff")
RED = Wood("#ff8d98", "#e2384d", "#a8142e", "#7d0c24", "#560518", "#ffc0a8")
GREY = Wood("#c9cdc4", "#a3a89f", "#7f857c", "#5c6259", "#41463f", "#e6e9e2")
ICE = Wood("#d8f6ff", "#8fd8f5", "#3f9cd0", "#2a6f9e", "#163f63", "#ffffff")
GOLD = Wood("#ffe680", "#ffc02e", "#d67a08", "#a85a04", "#6b3400", "#fff6b8")

BARK, DARK, INK = "#7a3a08", "#3a1c06", "#40210a"
PAPER = ("#fff8df", "#ffe9b8")
HONEY = ("#ffdc8c", "#f7b04a", "#e08a2c", "#b65b14")

STAR = (
    "M41.3 12.64Q48 1.5 54.7 12.64L61.22 23.47Q63.8 27.75 68.67 28.88L80.99 31.73Q93.65 34.67 85.13 44.48L76.84 54.03"
    "Q73.56 57.81 74 62.79L75.09 75.38Q76.21 88.33 64.24 83.26"
    "L52.6 78.33Q48 76.38 43.4 78.33L31.76 83.26Q19.79 88.33 20.91 75.38"
    "L22 62.79Q22.44 57.81 19.16 54.03L10.87 44.48Q2.35 34.67 15.01 31.73L27.33 28.88Q32.2 27.75 34.78 23.47Z"
)
HEART = (
    "M32 58C28 58 4 40 4 22C4 11.5 11 5 19.5 5C25 5 29.5 8 32 13"
    "C34.5 8 39 5 44.5 5C53 5 60 11.5 60 22C60 40 36 58 32 58Z"
)
LEAF = "M0 0C-2 -9 5 -17 17 -18C18 -7 11 2 0 0Z"


def button(p, w, h, wood, x=0, y=0, gloss=True):
    """The wide key: face, lip of 6, rim, gloss; the picture's rim of 4 is for the shadow."""
    r = min(27, (h - 10) * 0.42)
    p.rect(x + 4, y + 9, w - 8, h - 12, r, "#1a1208", op=0.5, blur=2)
    p.rect(x + 4, y + 3.5, w - 8, h - 9, r, wood.lip, wood.rim, 3)
    p.rect(x + 5.5, y + 5, w - 11, h - 18, r - 1.5, lin(wood.light, wood.middle, wood.deep))
    if gloss:
        p.rect(x + 7.2, y + 6.7, w - 14.4, h - 21.4, r - 3, None, wood.edge, 2, 0.75)
        p.rect(x + 11, y + 8.5, w - 22, (h - 18) * 0.42, (h - 18) * 0.21, lin("#fff*.75", "#fff*.1"))
        p.ellipse(x + r * 0.9, y + h * 0.23, 5, 2.8, "#fff", op=0.9, turn=-24)


def round_button(p, size, wood, x=0, y=0, gloss=True):
    """A thick round key."""
    c, r = size / 2, size / 2 - size * 0.045 - 1
    lip = size * 0.07
    p.circle(x + c, y + c + lip * 0.7, r - 1, "#1a0f04", op=0.5, blur=size * 0.025)
    p.path(
        f"M{num(x + c - r)} {num(y + c - lip / 2)}a{num(r)} {num(r - lip / 2)} 0 0 1 {num(2 * r)} 0v{num(lip)}"
        f"a{num(r)} {num(r - lip / 2)} 0 0 1 {num(-2 * r)} 0Z",
        wood.lip,
        wood.rim,
        max(2.2, size * 0.03),
    )
    face = r - size * 0.02
    p.ellipse(x + c, y + c - lip / 2, face, face - lip * 0.4, rad(wood.light, wood.middle, wood.deep))
    if gloss:
        with p.at(x + c, y + c - lip / 2, face / 24):
            p.path(
                "M-20 -4C-19 -15 -10 -20.5 0 -20.5C10 -20.5 19 -15 20 -4C14 -9.5 7 -11 0 -11C-7 -11 -14 -9.5 -20 -4Z",
                lin("#fff*.8", "#fff*.08"),
            )


def plate(p, x, y, size, wood=BROWN, paper=True):
    """The square key of the boosters: wooden, with a paper field."""
    w = size - 4
    p.rect(x + 1, y + 6, w + 2, w - 2, 26 * size / 110, "#120a04", op=0.5, blur=2.4)
    p.rect(x + 2, y + 2, w, w, 26 * size / 110, wood.lip, wood.rim, 3)
    p.rect(x + 3.5, y + 3.5, w - 3, w - 9, 24 * size / 110, lin("#f7c577", "#b9722c"))
    if paper:
        p.rect(x + 9, y + 9, w - 14, w - 20, 19 * size / 110, "#fff3d0", "#8f5220", 2)
        p.rect(x + 11, y + 11, w - 18, (w - 20) * 0.4, 17 * size / 110, "#fff", op=0.7)


def paper(p, x, y, w, h, r, rim="#8f4a12", width=2.4, shadow=True):
    if shadow:
        p.rect(x, y + 2.5, w, h, r, "#2a1200", op=0.4, blur=1.6)
    p.rect(x, y, w, h, r, lin(*PAPER), rim, width)
    inset = width / 2 + 1
    p.rect(x + inset, y + inset, w - 2 * inset, h - 2 * inset, max(r - inset, 1), None, "#fff", 1.6, 0.7)


def honey_frame(p, x, y, w, h, r, thick):
    """The panel's frame in small: honey wood round cream paper."""
    p.rect(x + 1, y + 4, w - 2, h - 1, r, "#2a1200", op=0.5, blur=2)
    p.rect(x, y, w, h, r, lin(*HONEY), BARK, 2.6)
    p.rect(x + 2.6, y + 2.6, w - 5.2, h - 5.2, r - 2.6, None, "#fff3c4", 2, 0.85)
    p.rect(x + thick, y + thick, w - 2 * thick, h - 2 * thick, max(4, r - thick), lin(*PAPER), "#8f4a12", 2)


def leaf(p, x, y, size, turn=0, flip=False):
    """One leaf, its stalk at the point."""
    with p.at(x, y, size / 18, turn, flip):
        p.path(LEAF, lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2)
        p.line("M1.5 -1.5C6 -6 10 -10 14.5 -15", "#e6ffa6", 1.5)
        p.line("M2.5 -7C3.5 -11 7 -14 11 -15", "#fff", 1.8, 0.7)


def star(p, cx, cy, size, lit=True):
    """The star of the levels; size is its width."""
    p.place(
        "art/common0/fullStar.svg" if lit else "art/common0/emptyStar.svg", cx - size / 2, cy - size * 46 / 96, size
    )


def small_star(p, cx, cy, size):
    with p.at(cx, cy, size / 96):
        with p.at(-48, -46):
            p.path(STAR, rad("#fff7b0", "#ffd22e", "#f79a12"), "#8a4b00", 6)
            p.ellipse(36, 34, 9, 5, "#fff", op=0.85, turn=-35)


def heart(p, cx, cy, size, grey=False):
    colours = ("#eceff2", "#b9c0c6", "#8a929a") if grey else ("#ff9db0", "#ff3d63", "#c2103c")
    rim = "#4a525a" if grey else "#7a0429"
    with p.at(cx, cy, size / 60):
        with p.at(-32, -31.5):
            p.solid(HEART, colours, rim, 2.3 * max(1, 34 / size), shadow=size >= 30, shade=size >= 30)
            p.gloss("M8.5 22C8.5 13 13.5 9 19.5 9C24 9 27 12 28 16C21.5 14.5 14.5 17.5 11 25C9.5 27 8.5 25 8.5 22Z")
            p.ellipse(47.5, 12.5, 5, 2.8, "#fff", op=0.8, turn=26)


def coin(p, cx, cy, size):
    p.place("art/firstGame/bars/coin.svg", cx - size / 2, cy - size / 2, size)


def cross(p, cx, cy, size, colour="#fff", rim="#6d0a1f"):
    with p.at(cx, cy, size / 10):
        p.stroke("M-10 -10L10 10M10 -10L-10 10", colour, rim, 7.8, 5)


def check(p, cx, cy, size, colour="#fff", rim="#143f0c"):
    with p.at(cx, cy, size / 10):
        p.stroke("M-10 1L-2.5 8.5L10.5 -7.5", colour, rim, 6.2, 5)


def plus(p, cx, cy, size, colour="#fff", rim="#143f0c"):
    with p.at(cx, cy, size / 10):
        p.stroke("M-10 0H10M0 -10V10", colour, rim, 7.2, 5)


def badge(p, cx, cy, r, wood):
    """A small round sign; what stands in it is drawn by the caller."""
    p.circle(cx, cy + r * 0.16, r, wood.rim, op=0.45, blur=max(0.8, r * 0.08))
    p.circle(cx, cy, r, rad(wood.light, wood.middle, wood.deep), wood.rim, max(1.8, r * 0.15))
    with p.at(cx, cy, r / 10):
        p.path("M-7 -1.8A7.4 7.4 0 0 1 7 -1.8C3 -5 -3 -5 -7 -1.8Z", "#fff", op=0.5)


def check_badge(p, cx, cy, r):
    badge(p, cx, cy, r, GREEN)
    check(p, cx - r * 0.03, cy + r * 0.08, r * 0.42)


def plus_badge(p, cx, cy, r):
    badge(p, cx, cy, r, GREEN)
    plus(p, cx, cy, r * 0.46)


def fern(p, size):
    """A curled fern that fills the picture and may turn about its middle."""
    with p.at(size * 0.49, size * 0.53, size / 114):
        points = []
        for i in range(30):
            t = i / 29
            a, r = math.radians(560 * t - 100), 30 * (1 - t) ** 0.85 + 4
            points.append((r * math.cos(a), r * math.sin(a), False))
        for i in range(18):
            x, y, _ = points[i]
            with p.at(x * 1.18, y * 1.18, 1 - i * 0.02, math.degrees(math.atan2(y, x)) - 35):
                p.ellipse(4, 0, 10, 5.4, lin("#c6f26a", "#4fae30"), "#0d5a22", 3)
        stem = curve(points, closed=False)
        p.stroke(stem, "#63c53a", "#0d5a22", 9, 7)
        with p.at(-1, -1.4):
            p.line(stem, "#dcff9a", 3, 0.9)


def ribbon(p, x, y, w, h, tail=26):
    """The berry ribbon with golden seams and folded ends."""
    for flip in (False, True):
        with p.at(x + w if flip else x, y, flip=flip):
            p.path(
                f"M{num(tail + 8)} {num(h * .26)}H4L{num(tail * .45)} {num(h * .65)}L4 {num(h + 4)}H{num(tail + 8)}Z",
                lin("#b9243c", "#8a1029"),
                "#5c0a1c",
                2.4,
            )
            p.path(f"M{num(tail * .7)} {num(h - 3)}H{num(tail + 8)}V{num(h + 4)}Z", "#5c0a1c")
    p.rect(x + tail * 0.7, y + 1.5, w - tail * 1.4, h - 3, 4, lin("#f2647a", "#d8324a", "#a81a34"), "#5c0a1c", 2.6)
    p.rect(x + tail * 0.7 + 3, y + 4.5, w - tail * 1.4 - 6, h * 0.25, 3, "#fff", op=0.26)
    for seam in (0.17, 0.83):
        p.line(f"M{num(x + tail * .7 + 5)} {num(y + h * seam)}H{num(x + w - tail * .7 - 5)}", "#ffd98a", 2, 0.95)
