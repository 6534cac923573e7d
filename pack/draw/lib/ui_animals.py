"""The game's animals in other poses, from their master drawings."""
import math

from lib.pen import *


def animal(p, name, x, foot, size, flip=False, arms=(0, 0), mood="happy", lean=0, flying=False):
    """Stands at (x, foot); `arms` are the angles of the left and the right one."""
    pose = {"arm-left": arms[0], "arm-right": arms[1]}
    if flying:
        pose["shadow"] = None
    if mood in ("sad", "asleep"):
        pose["mouth"] = None
    if mood in ("asleep", "laughing"):
        pose.update({"eyes": None, "eyes-closed": True})
    left, top = x - size / 2, foot - size * 0.95
    p.place(f"characters/{name}.svg", left, top, size, lean, flip, pose)
    if mood in ("sad", "asleep"):
        mouth = {"squirrel": (84, 95), "rabbit": (100, 98), "frog": (100, 90)}[name]
        with p.at(x, top + size / 2, size / 200, lean, flip), p.at(mouth[0] - 100, mouth[1] - 100):
            p.line("M-9 4C-5 -3 5 -3 9 4", {"squirrel": "#5e2406", "rabbit": "#7a4560", "frog": "#0d5220"}[name], 3.6)


def puff(p, x, y, r, turn=0, face="happy", look=0):
    """A dandelion puff with a face."""
    import math

    with p.at(x, y, r / 40, turn):
        stem = "M0 30C5 52 -3 70 3 96"
        p.stroke(stem, "#8fcf55", "#2f6b22", 3.4, 3.2)
        p.circle(0, 2, 44, "#5fa3b8", op=0.26, blur=3)
        p.circle(0, 0, 37, "#fff", op=0.6)
        rays, tips = "", ""
        for i in range(36):
            a, length = math.radians(i * 10), (38, 43)[i % 2]
            c, s = math.cos(a), math.sin(a)
            rays += f"M{num(22 * c)} {num(22 * s)}L{num(length * c)} {num(length * s)}"
            out = length + 2.4
            for side in (-1, 1):
                tips += (
                    f"M{num(length * c)} {num(length * s)}"
                    f"L{num(out * c - side * 3 * s)} {num(out * s + side * 3 * c)}"
                )
        p.line(rays, "#fff", 1.5)
        p.line(tips, "#fff", 2)
        p.circle(0, 0, 28, rad("#fff", "#f4f8ff@.7", "#d3e0ef", cx=0.36, cy=0.3, r=0.8))
        dark = "#40210a"
        if face == "happy":
            for side in (-1, 1):
                p.ellipse(side * 10 + look, -4, 4, 5.4, dark)
                p.circle(side * 10 + look - 1.2, -6, 1.6, "#fff")
                p.ellipse(side * 16 + look, 6, 4.5, 2.8, "#ff9bb0", op=0.75)
            p.path(f"M{num(look - 7)} 5C{num(look - 6)} 16 {num(look + 6)} 16 {num(look + 7)} 5Z", "#a31d38", dark, 2)
            p.ellipse(look, 11.5, 3.6, 2, "#ff7f8e")
