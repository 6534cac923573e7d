"""The special pieces that are seldom seen: a piece tied with a golden ribbon."""
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

RIM = {1: "#7a0429", 4: "#052f7d", 6: "#3e1a7a"}
MIDDLE = {1: 45, 4: 52, 6: 44}
GOLD = lin("#fff0a0", "#ffc526", "#f08c0c")


def ribbon(y):
    """The band that lies on the body, and the bow that is tied over it."""
    d = f"M-4 {y - 3}Q42 {y + 7} 88 {y - 3}"
    band = line(d, "#6b3400", 18.5, cap="butt") + line(d, "#ffc526", 13.5, cap="butt")
    band += line(d, "#fff3b0", 3.4, cap="butt", t="translate(0 -3.6)", op=0.9)
    half = path("M0 0C-6 -13 -23 -16 -25 -7C-27 3 -13 8 0 2Z", GOLD, "#6b3400", 2.6)
    half += path("M-20 -6C-18 -9 -12 -8 -8 -4", None, "#fff6c4", 2.4)
    tail = path("M-1 2L-13 17L-7 16.5L-5 22L4 5Z", GOLD, "#6b3400", 2.6)
    bow = at(tail) + at(tail, scale=(-1, 1)) + at(half) + at(half, scale=(-1, 1))
    bow += rect(-6, -6.5, 12, 12.5, 4.5, GOLD, "#6b3400", 2.6) + line("M-2.5 -3H2", "#fff6c4", 2.2)
    return band, at(bow, 42, y + 1)


def wrapped(colour):
    light = halo("#fffbe0", "#ffefa0*0.92@0.7", "#ffd95a*0.6@0.86", "#ffc830*0")
    band, bow = ribbon(MIDDLE[colour])
    frame = "translate(5.88 5.88) scale(.86)"
    contour = gem_outline(colour, fill="#fff6c0", stroke="#fff6c0", w=8, join="round", op=0.95, blur=2)
    contour += gem_outline(colour, fill="#fff", stroke="#fffbe0", w=7.4, join="round")
    return circle(42, 42, 41.5, light) + group(contour, gem(colour, band), bow, t=frame)


if __name__ == "__main__":
    for number in RIM:
        save(sys.argv[1], f"firstGame/gems/wrappedBomb{number}", 84, 84, wrapped(number))
