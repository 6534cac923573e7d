"""Bars, panels and buttons that a level needs from its first moment."""
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

RIM, EDGE = "#5a2e0a", "#3f2008"
PLANK = lin("#f7c577", "#b9722c")
PAPER = lin("#fff8df", "#ffe9b8")
BARK = lin("#b27638", "#8a5524", "#6b3e16")
BIRCH = lin("#fffdf4", "#fbf0d2")
STAR = star(0, 0, 50, 25.5, radius=13)
LEAF = (
    path("M0 0C-2 -9 5 -17 17 -18C18 -7 11 2 0 0Z", lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2)
    + line("M1.5 -1.5C6 -6 10 -10 14.5 -15", "#e6ffa6", 1.5)
    + line("M2.5 -7C3.5 -11 7 -14 11 -15", "#fff", 1.8, op=0.7)
)


def shadow(d, op=0.5, radius=2, drop=4):
    return path(d, "#1a0f04", op=op, blur=radius, t=f"translate(0 {drop})")


def corner_leaves(x, y, side, size=1.1):
    return at(at(LEAF, turn=-52) + at(LEAF, turn=16, scale=1.07), x, y, (side * size, size))


# ---- the beam on top, counters


def beam():
    """Nine-slice: every line is level, the lower rim is 12 high."""
    text = rect(0, 84, 120, 12, 0, lin("#08140f*0.6", "#08140f*0"))
    text += rect(0, 0, 120, 90, 0, "#3f2008") + rect(0, 0, 120, 79, 0, BARK) + rect(0, 82, 120, 6, 0, "#5a3212")
    for y, op in ((24, 0.6), (64, 0.6)):
        text += rect(0, y, 120, 2, 0, "#5f3612", op=op) + rect(0, y + 2, 120, 1, 0, "#d99a52", op=0.35)
    return text + rect(0, 79, 120, 2, 0, "#d99a52", op=0.6)


def counter(width, plus):
    """Wooden hollow with a coin at its left end, room for the plus button at its right."""
    outer, inner = box(20, 6, width - 22, 46, 23), box(28, 12, width - 38, 34, 17)
    text = shadow(outer, drop=3) + path(outer, BARK, EDGE, 2.6) + line(f"M44 9H{width - 26}", "#ffdf9e", 2, op=0.6)
    text += path(inner, lin("#2a1406", "#4a2810"), EDGE, 1.6)
    text += line(f"M46 48.5H{width - 28}", "#ffcf86", 1.8, op=0.35)
    if plus:
        text += circle(width - 25, 29, 23, "#4a2608", op=0.55)
    return text + at(drawing("art/firstGame/bars/coin.svg"), 2, 2, 1.24)


def plus_button(size, lip):
    """Round and green; small ones have no lip and stand beside an amount."""
    c = size / 2
    r = c - 2
    text = circle(c, c + 1.5, r, "#1a1208", op=0.5, blur=1.2) if lip else ""
    if lip:
        text += circle(c, c, r, "#1f5a12", "#143f0c", 2.4) + circle(
            c, c - 2, r - 1.5, rad("#a9ec62", "#55b531", "#2f7d1c")
        )
    else:
        text += circle(c, c, r, rad("#a9ec62", "#4caf2c", "#2f7d1c"), "#143f0c", 2.6)
    y = c - (2 if lip else 0)
    text += gloss(
        f"M{num(c - r * .72)} {num(y - r * .15)}C{num(c - r * .6)} {num(y - r * .75)} {num(c + r * .6)} {num(y - r * .75)} {num(c + r * .72)} {num(y - r * .15)}C{num(c + r * .35)} {num(y - r * .42)} {num(c - r * .35)} {num(y - r * .42)} {num(c - r * .72)} {num(y - r * .15)}Z",
        0.85,
        0.2,
    )
    arm = r * 0.48
    sign = f"M{num(c - arm)} {num(y)}H{num(c + arm)}M{num(c)} {num(y - arm)}V{num(y + arm)}"
    return text + line(sign, "#143f0c", r * 0.62) + line(sign, "#fff", r * 0.34)


def berry():
    text = circle(17, 17, 15, rad("#ff8d98", "#e2384d", "#a8142e"), "#560518", 2.6)
    return text + gloss("M6.5 14C8 6.5 26 6.5 27.5 14C22 10 12 10 6.5 14Z", 0.85, 0.3)


def lit_star(size=40, height=38):
    text = path(STAR, "#5a2c00", op=0.45, t="translate(0 5)")
    text += path(STAR, rad("#fff7b0", "#ffd22e", "#f79a12", cx=0.38, cy=0.3, r=0.8))
    text += clip(
        line(STAR, "#c25a00", 14, t="translate(-3 -4)", op=0.3) + line(STAR, "#fff", 8, t="translate(2 3)", op=0.55),
        path(STAR),
    ) + line(STAR, "#8a4b00", 5.5)
    text += gloss("M-8 -30C-5 -38 5 -38 8 -30L11 -22C-6 -20 -20 -12 -30 -4C-36 -6 -36 -12 -28 -13L-14 -15Z", 0.95, 0.3)
    return at(text, size / 2, height / 2 + 1.4, 0.385)


def star_plate():
    text = circle(26, 28, 23, "#1a0f04", op=0.5, blur=1.4) + circle(26, 26, 24, lin("#d99a52", "#7c4218"), EDGE, 2.4)
    text += circle(26, 26, 21.5, None, "#ffe2a0", 1.4, op=0.7)
    socket = path(STAR, lin("#4a2608", "#7a4a1e"), "#3a1c06", 5) + line(STAR, "#ffe6b0", 2, t="translate(0 4)", op=0.25)
    return text + at(socket, 26, 27.4, 0.385)


# ---- boosters


def tile():
    outer, top, paper = box(3, 2, 94, 94, 24), box(4.5, 3.5, 91, 86, 22), box(10, 8.5, 80, 75, 17)
    text = (
        shadow(outer, drop=3)
        + path(outer, "#552b0c", "#3a1c06", 2.8)
        + path(top, PLANK)
        + line(top, "#ffe2a0", 1.8, op=0.6)
    )
    return text + path(paper, lin("#fff6d8", "#ffe9bb"), "#8f5220", 2) + path(box(12, 10.5, 76, 30, 15), "#fff", op=0.7)


def mallet():
    head = box(-29, -34, 58, 33, 9)
    text = path(head, "#1a0f04", op=0.3, t="translate(3 5)") + rect(
        -6, -8, 12, 56, 6, lin("#ffdc8c", "#d98b3a", x2=1, y2=0), RIM, 3
    )
    text += line("M-2.5 4V40", "#fff", 2.2, op=0.6)
    text += path(head, lin("#ffd596", "#d98b3a", "#a8642a"), RIM, 3.2)
    text += path(
        "M-29 -25C-29 -31 -26 -34 -20 -34H-15V-1H-20C-26 -1 -29 -4 -29 -10ZM29 -25C29 -31 26 -34 20 -34H15V-1H20C26 -1 29 -4 29 -10Z",
        lin("#c98a3a", "#8f5220"),
        RIM,
        2.6,
    )
    text += line("M-21 -28H20", "#fff", 3.4, op=0.7) + line(
        "M-9 -15C-3 -17 4 -13 10 -15M-9 -8C-2 -10 3 -6 9 -8", "#8f5220", 1.8, op=0.7
    )
    return at(text, 46, 54, 1.12, 38, (0, 2))


def twig_arrows():
    """Two bent arrows, grown like twigs."""
    upper = "M-29 -8C-19 -25 4 -27 16 -17L21 -24L29 1L4 -4L10 -11C1 -16 -10 -14 -16 -2Z"
    text = path(upper, lin("#c6f25a", "#63c53a", "#2f8a22"), "#0d5a22", 2.8) + line(
        "M-22 -9C-13 -20 2 -21 11 -15", "#fff", 2.8, op=0.75
    )
    text += line("M-6 -21C-5 -25 -7 -28 -10 -29", "#0d5a22", 5) + line("M-6 -21C-5 -25 -7 -28 -10 -29", "#a5ea4a", 2)
    lower = path(upper, lin("#a8642a", "#f0a83a", "#ffe08a"), RIM, 2.8, t="rotate(180)") + line(
        "M20 14C10 22 -3 21 -12 15", "#fff6c4", 2.6, op=0.75
    )
    lower += line("M8 21C7 25 9 28 12 29", RIM, 5) + line("M8 21C7 25 9 28 12 29", "#f0b15a", 2)
    return at(text + lower, 50, 50, 1.5)


def dragon():
    """Head and wings of a small green dragon, a little flame before its mouth."""
    rim = "#0d4a22"
    wing = path(
        "M0 0C-6 -16 -22 -24 -34 -20C-30 -14 -31 -9 -34 -5C-28 -5 -25 -1 -25 5C-18 2 -10 4 -4 8Z",
        lin("#ffd65a", "#f08c1c"),
        "#7a3208",
        2.8,
    )
    wing += line("M-4 0C-12 -10 -22 -15 -31 -17M-5 3C-13 -1 -20 -2 -29 -4", "#7a3208", 1.8, op=0.7)
    text = at(wing, 27, 50, 0.72, 14) + at(wing, 73, 50, (-0.72, 0.72), -14)
    horn = path("M0 0C-9 -4 -12 -14 -8 -22C-2 -20 5 -12 7 -4Z", lin("#fffbe0", "#f0c878"), "#7a4a10", 2.6)
    text += at(horn, 33, 28, 1) + at(horn, 67, 28, (-1, 1))
    text += path("M50 21L44 10C48 12 52 12 56 10Z", "#ffb238", "#7a3208", 2.4)
    head = "M50 17C69 17 80 29 80 45C80 53 85 58 85 67C85 81 70 90 50 90C30 90 15 81 15 67C15 58 20 53 20 45C20 29 31 17 50 17Z"
    text += solid(head, ("#d0f77a", "#5fc93a", "#2b9030"), rim, 3)
    text += path(
        "M50 56C68 56 78 61 78 69C78 79 66 85 50 85C34 85 22 79 22 69C22 61 32 56 50 56Z",
        lin("#f3ffb8", "#c9ec72"),
        op=0.95,
    )
    for x in (36, 64):
        text += (
            ellipse(x, 43, 11, 13, "#fff", rim, 2.4)
            + ellipse(x + (50 - x) * 0.12, 44.5, 7.6, 9.6, "#2a1608")
            + circle(x - 2.5, 40, 3.6, "#fff")
            + circle(x + 2.5, 48.5, 1.6, "#fff")
        )
    text += line("M23 28C28 23 34 22 39 25M77 28C72 23 66 22 61 25", rim, 3.2)
    text += ellipse(42, 62, 2.6, 1.9, rim) + ellipse(58, 62, 2.6, 1.9, rim)
    text += path("M33 70C42 75 58 75 67 70C65 80 59 84 50 84C41 84 35 80 33 70Z", "#8c1a2c", rim, 2.4) + path(
        "M39 72.5L42 77L45 73.5ZM55 73.5L58 77L61 72.5Z", "#fff"
    )
    text += path(
        "M50 76C57 80 58 87 54 92C54 89 52 88 51 86C51 92 48 95 45 97C42 92 41 84 50 76Z",
        lin("#fff6b0", "#ffc526", "#ff7a1c"),
        "#a83208",
        2.2,
    )
    return text + gloss("M27 36C28 27 36 22 45 21.5C49 21.5 49 25 45 26C37 28 33 31 31 37C30 40 27 39 27 36Z", 0.8, 0.2)


def plunger_rod():
    text = rect(45, 16, 10, 36, 4, lin("#f2f6f6", "#8fa0a8", x2=1, y2=0), "#2c3b42", 2.6)
    handle = box(22, 7, 56, 15, 7.5)
    return (
        text
        + path(handle, lin("#ff9a8a", "#e2384d", "#a8142e"), "#560518", 2.8)
        + line("M30 11.5H68", "#fff", 3, op=0.7)
    )


def plunger_box():
    body = box(14, 44, 72, 48, 8)
    text = path(body, lin("#ffd596", "#d98b3a", "#a8642a"), RIM, 3) + line("M16 60H84M16 76H84", "#8f5220", 2, op=0.7)
    text += path(box(10, 40, 80, 13, 5), lin("#ffe0a0", "#d98b3a"), RIM, 2.8) + line("M17 44H80", "#fff", 2.4, op=0.7)
    text += at(lit_star(), 50, 73, 1.06, pivot=(20, 20))
    for x in (20, 80):
        text += circle(x, 59, 2.2, RIM) + circle(x, 86, 2.2, RIM)
    return text


def plunger():
    """Box with a plunger and a star: sets off what the animals carry."""
    return ellipse(50, 92, 36, 5, "#1a0f04", op=0.35) + plunger_rod() + plunger_box()


def pointer():
    return path("M-2 19L12.5 3.5Q15 1 17.5 3.5L32 19Z", "#fffdf4", "#8f5220", 2.4)


def tip(width, height, r, rim=2.6):
    """Birch paper with a thin brown rim."""
    outer = box(2, 1.5, width - 4, height - 5, r)
    text = path(outer, "#1a0f04", op=0.35, t="translate(0 2.5)") + path(outer, BIRCH, "#8f5220", rim)
    return text


def birch_marks(*places):
    return "".join(line(f"M{x} {y}h{length}", "#d9c39a", 2, op=0.8) for x, y, length in places)


# ---- star meter of the wide screen


def branch():
    """Upright hollow branch; the meter lies in its middle."""
    outer = box(7, 3, 46, 314, 21)
    text = path(outer, "#1a0f04", op=0.4, t="translate(0 2)") + path(
        outer, lin("#7a4217", "#d99a52", "#b27638", "#6b3e16", x2=1, y2=0), EDGE, 2.6
    )
    text += line("M12 60C10 110 13 150 11 200M48 110C50 160 47 210 49 262", "#5f3612", 1.8, op=0.6)
    return text + path(box(14, 16, 32, 288, 16), "#2a1406", EDGE, 2) + corner_leaves(14, 306, 1, 0.8)


def meter(full):
    tube = box(1.5, 1.5, 23, 277, 11.5)
    if full:
        text = path(tube, lin("#e88a0c", "#ffd23f", "#ffc526", "#d06a0c", x2=1, y2=0), "#7a3a08", 2)
        return (
            text
            + rect(6, 10, 5, 260, 2.5, "#fffbe0", op=0.6)
            + circle(17, 60, 2, "#fff", op=0.5)
            + circle(16, 150, 2.6, "#fff", op=0.5)
            + circle(18, 221, 1.8, "#fff", op=0.5)
        )
    text = path(tube, lin("#1f0e04", "#4a2810", x2=1, y2=0), EDGE, 2)
    for part in (0.35, 0.7):
        y = 280 * (1 - part)
        text += rect(3, y, 20, 2.4, 0, "#ffdf9e", op=0.6)
    return text


# ---- praise


def word(text, size, light, tone, deep, rim):
    """A word in the headline letters: dark rim, white rim, glossy face, stars at its ends."""

    def letters(y, **attributes):
        shown = "".join(f' {name.replace("_", "-")}="{value}"' for name, value in attributes.items())
        return f'<g data-text="{text}" data-size="{size}" data-fat=".04"{shown} transform="translate(185 {num(58 + size * .36 + y)})"/>'

    body = letters(5, data_rim=rim, data_rim_width=12, fill=rim, opacity=".5") + letters(
        0, data_rim=rim, data_rim_width=12, fill=rim
    )
    body += letters(0, data_rim="#fff", data_rim_width=5.5, fill="#fff") + letters(
        0, fill=lin(f"{light}", f"{tone}@0.45", f"{deep}")
    )
    reach = min(168, len(text) * size * 0.29 + 18)
    stars = (
        at(lit_star(), 185 - reach, 30, 0.95, -18, (20, 20))
        + at(lit_star(), 185 + reach, 92, 0.75, 14, (20, 20))
        + at(lit_star(), 185 + reach - 6, 24, 0.5, 30, (20, 20))
    )
    return at(body + stars, 185, 60, 1, -3, (185, 60))


PRAISE = [
    ("Nice!", 68, "#e6ff8a", "#63c53a", "#2f7d1c", "#143f0c"),
    ("Sweet!", 66, "#ffd0dc", "#ff4a6c", "#c8103a", "#5c0a1c"),
    ("Super!", 66, "#d6fbff", "#38b9ff", "#0f62d0", "#052f6d"),
    ("Wow!", 70, "#fff6b0", "#ffc526", "#f07a0c", "#6b2a00"),
    ("Amazing!", 58, "#ecd9ff", "#a873ff", "#6a30c8", "#2f1262"),
    ("Legendary!", 51, "#fff6b0", "#ffb020", "#e0402c", "#5c0a1c"),
]


def main(out):
    def picture(name, width, height, *content):
        save(out, f"firstGame/{name}", width, height, *content)

    picture("bars/tasksbarPanelBg", 120, 96, beam())
    picture(
        "bars/taskSeparator", 4, 48, rect(0, 0, 2, 48, 0, "#4a2608", op=0.8), rect(2, 0, 1.5, 48, 0, "#ffdf9e", op=0.5)
    )
    picture("bars/starsbarBarBg", 60, 320, branch())
    picture("bars/starsbarProgressBg", 26, 280, meter(False))
    picture("bars/starsbarProgressbar", 26, 280, meter(True))
    picture("bars/starsbarStarPlaceholder", 52, 52, star_plate())
    picture("brightStar", 40, 38, lit_star())
    picture("bars/helper", 100, 100, tile())
    picture("bars/boosterAmountBg", 34, 34, berry())
    picture("bars/addButton3", 34, 34, plus_button(34, False))
    picture("bars/addButton2", 48, 48, plus_button(48, True))
    picture("bars/helperToolTipPointer", 30, 18, pointer())
    picture(
        "panels/boosterToolTip",
        320,
        130,
        tip(320, 130, 20),
        birch_marks((18, 22, 12), (24, 28, 7), (288, 100, 14), (294, 94, 7)),
    )
    picture("toolTip", 60, 60, tip(60, 60, 14, 3))
    picture("helpers/smash", 100, 100, mallet())
    picture("helpers/switch", 100, 100, twig_arrows())
    picture("helpers/dragon", 100, 100, dragon())
    picture("helpers/detonateAnimals", 100, 100, plunger())
    picture("bars/coinsBar2", 200, 60, counter(200, True))
    picture("bars/coinsBar3", 170, 60, counter(170, False))
    for i, praise in enumerate(PRAISE):
        picture(f"emessage{i}", 370, 120, word(*praise))


if __name__ == "__main__":
    main(sys.argv[1])
