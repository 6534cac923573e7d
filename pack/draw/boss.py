"""The boss's things."""
import math
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *


def egg(t=0, i=0):
    d = "M42 8C56 8 69 30 69 49C69 66 57 77 42 77C27 77 15 66 15 49C15 30 28 8 42 8Z"
    spots = "".join(
        ellipse(x, y, a, b, "#a86a3c", turn=turn, op=0.75)
        for x, y, a, b, turn in (
            (31, 33, 3.6, 2.6, 20),
            (52, 27, 2.4, 3, 0),
            (58, 44, 4, 3, -30),
            (41, 46, 2.6, 2, 0),
            (28, 54, 3.4, 4.2, 10),
            (48, 62, 4.4, 3, 15),
            (62, 58, 2, 2.4, 0),
            (40, 19, 2, 1.6, 0),
            (35, 68, 2.4, 1.8, 0),
        )
    )
    return solid(d, ("#fffef4", "#f6e9cc", "#d9b98a"), "#7a4a22", 2.8, inner=spots) + gloss(
        "M22 42C23 28 32 16 39 15C43 15 42 19 38 22C31 27 28 34 27 43C26 48 22 47 22 42Z", 0.95, 0.2
    )


def raccoon():
    """The thief over two by two slots."""
    return ellipse(84, 158, 62, 9, "#08140f", op=0.6, blur=3) + at(
        drawing("characters/raccoon.svg"), 84, 84, 0.84, pivot=(100, 101)
    )


def boss_bar():
    return path(box(1.3, 1.3, 117.4, 15.4, 7.7), lin("#4a2810", "#7a4a1e"), "#2a1406", 2.4) + path(
        box(4, 4, 112, 10, 5), "#2a1406"
    )


def red_fill(width, height):
    text = path(box(0, 0, width, height, height / 2), lin("#ff9a8a", "#f2303c", "#b00f26"))
    return text + rect(height * 0.4, height * 0.18, width - height * 0.8, height * 0.24, height * 0.12, "#fff", op=0.65)


def belt(colour):
    """Leather belt; the buckle shows the piece that cannot hurt the boss."""
    strap = "M2 8C20 3 90 3 108 8V19C90 24 20 24 2 19Z"
    text = path(strap, lin("#b0703a", "#6b3a14"), "#3a1c06", 2.2) + line(
        "M6 11C24 7 86 7 104 11M6 17C24 20.5 86 20.5 104 17", "#ffd98a", 1.2, stroke_dasharray="4 3", op=0.8
    )
    if not colour:
        return (
            text
            + path(box(43, 2, 24, 22, 5), lin("#fff0a0", "#ffc526", "#e08a10"), "#6b3400", 2.2)
            + path(box(49, 7.5, 12, 11, 3), "#6b3a14", "#6b3400", 1.6)
            + line("M46 13H57", "#fff0a0", 2.6)
        )
    text += circle(55, 13, 12, lin("#fff0a0", "#ffc526", "#e08a10"), "#6b3400", 2) + circle(
        55, 13, 9.4, "#fff8df", "#b9722c", 1
    )
    return text + at(gem(colour), 55, 13, 0.21, pivot=(42, 42))


def boss_bag():
    d = "M22 18C10 28 4 40 5 51C6 62 16 67 32 67C48 67 58 62 59 51C60 40 54 28 42 18Z"
    bands = line("M-2 38Q32 48 66 38M-2 55Q32 66 66 55", "#4a5578", 8, cap="butt")
    text = path(
        "M22 18C17 12 17 7 20 3C24 6 27 5 29 2C32 5 36 5 38 2C40 5 43 6 46 3C48 7 47 13 42 18Z",
        lin("#fffdf4", "#cfd6e6"),
        "#23304f",
        2.4,
    )
    text += solid(d, ("#ffffff", "#e9edf6", "#b4bdd4"), "#23304f", 2.6, inner=bands)
    text += rope(lambda u: (20 + 24 * u, 18 + 3 * math.sin(math.pi * u)), thick=6.5, strands=8)
    return text + line("M12 42C13 34 18 27 23 24", "#fff", 3, op=0.8)


def main(out):
    save(out, "game3/gems/boss", 168, 168, raccoon())
    save(out, "game3/gems/egg", 84, 84, egg())
    save(out, "game3/bossHpMeterBg", 120, 18, boss_bar())
    save(out, "game3/bossHpMeter", 112, 10, red_fill(112, 10))
    for colour in range(7):
        save(out, f"game3/bossHpBar{colour}", 110, 26, belt(colour))
    save(out, "game3/bossBag", 64, 70, boss_bag())


if __name__ == "__main__":
    main(sys.argv[1])
