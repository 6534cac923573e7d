"""Still pictures round the booster animals, atlas anima."""
import math
import sys

from lib.pen import *

PETALS = {1: "#ff4468", 2: "#ffc21f", 3: "#5fd03a", 4: "#38b9ff", 5: "#ffb3d2", 6: "#a873ff"}


def landing_mark():
    """Two twigs wound into a ring, with thorns that point to the middle. All in reds: the program turns the hue."""
    dark, tone, light = "#8a1420", "#e0404c", "#ffb3b0"
    text = circle(42, 42, 38, halo("#ff5a5a*0.1", "#ff5a5a*0.35@0.7", "#ff5a5a*0"))
    rings = ""
    for phase in (0, math.pi):
        spots = []
        for i in range(73):
            angle = i * math.pi / 36
            reach = 29 + 2.6 * math.sin(angle * 5 + phase)
            spots.append(f"{42 + reach * math.cos(angle):.1f} {42 + reach * math.sin(angle):.1f}")
        d = "M" + "L".join(spots) + "Z"
        rings += line(d, dark, 8.5) + line(d, tone, 4.6) + line(d, light, 1.4, op=0.8)
    thorn = path("M-5 -22L0 -9L5 -22C2 -24 -2 -24 -5 -22Z", lin(light, tone), dark, 2.4)
    text += rings + "".join(at(thorn, 42, 42, turn=turn) for turn in (0, 90, 180, 270))
    return text + circle(42, 42, 5.4, rad(light, tone), dark, 2.4)


def petal(colour):
    tone = PETALS[colour]
    d = "M20 4C29 10 32 22 27 31C25 35 15 35 13 31C8 22 11 10 20 4Z"
    glow = circle(20, 21, 19, halo(f"{tone}*0.75", f"{tone}*0.4@0.5", f"{tone}*0"))
    return (
        glow
        + path(d, lin("#ffffff", mix("#ffffff", tone, 0.55), tone))
        + line("M20 11C21 18 20.5 24 20 29", "#fff", 2.4, op=0.9)
    )


def tree_stump():
    """Its lower edge lies below the stage's edge."""
    bark = "M13 17C13 32 11 46 3 60H117C109 46 107 32 107 17Z"
    grooves = line(
        "M24 30C24 42 21 52 16 60M40 34C41 44 39 52 37 60M60 36V60M80 34C79 46 82 54 84 60M96 30C97 42 99 52 104 60",
        "#5a2e0a",
        2.6,
        op=0.55,
    )
    grooves += line("M18 26C18 38 16 48 11 57", "#ffd9a0", 3.4, op=0.65)
    text = (
        path(bark, lin("#a5642c", "#c98648", "#8a5020", "#6b3a14", x2=1, y2=0))
        + clip(grooves, path(bark))
        + line(bark, WOOD_RIM, 3)
    )
    text += ellipse(60, 16, 47.5, 13.5, lin("#ffe2ac", "#eeb468"), WOOD_RIM, 3)
    for rx, ry in ((35, 9.2), (23, 6), (11, 2.8)):
        text += ellipse(60, 16, rx, ry, None, "#b9722c", 1.8, op=0.75)
    text += line("M22 12C28 6.5 42 4.8 56 4.6", "#fff", 2.6, op=0.8)
    leaf = path("M0 0C-3 -10 4 -18 15 -19C17 -9 11 1 0 0Z", lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2) + line(
        "M2 -3L10 -13", "#e6ffa6", 1.5
    )
    return text + at(leaf, 104, 34, 0.9, 14) + at(leaf, 105, 36, 0.7, 78)


def dish():
    return circle(30, 30, 28.5, rad("#5a4634", "#35261a", "#20150c"))


def dish_shade():
    """Lies on the pie: clear above, deeper below, with a glint."""
    text = circle(30, 30, 27, lin("#1a0c04*0", "#1a0c04*0.05@0.55", "#1a0c04*0.42"))
    return text + path(
        "M9 24C11 12 21 6.5 30 6.5C39 6.5 49 12 51 24C44 17 37 15 30 15C23 15 16 17 9 24Z",
        lin("#ffffff*0.55", "#ffffff*0.08"),
    )


def dish_rim():
    return circle(30, 30, 28.3, None, WOOD_RIM, 3.2) + circle(
        30, 30, 28.4, None, lin("#ffe2ac", "#e8a552", "#b9722c"), 1.7
    )


def sign():
    """Wooden board on a post, for an animal that isn't here yet."""
    post = path("M48 60H62V90H48Z", lin("#8a5020", "#c98648", "#7a431a", x2=1, y2=0), WOOD_RIM, 2.8)
    board = "M10 6C40 3 72 3 101 6C105 7 106 11 105 15C104 32 104 44 106 62C106 67 104 70 100 70C70 72 40 72 10 70C5 70 3 67 4 62C6 44 6 30 4 14C4 9 6 6 10 6Z"
    grain = line("M8 27C40 24 70 30 104 26M8 50C36 54 74 47 104 51", "#7a3a08", 2.4, op=0.4) + line(
        "M12 13C40 10 70 10 97 12.5", "#fff", 3, op=0.6
    )
    text = (
        post + path(board, lin("#ffd996", "#e8a552", "#b9722c")) + clip(grain, path(board)) + line(board, WOOD_RIM, 3.2)
    )
    return text + "".join(
        circle(x, y, 2.7, "#8a5524", WOOD_RIM, 1.6) for x, y in ((12, 14), (97, 14), (12, 62), (97, 62))
    )


def shadow_picture(name):
    """The animal cut into the wood, with a lock."""
    flood = define(
        '<filter x="0" y="0" width="1" height="1"><feFlood flood-color="#6b3a14"/>'
        '<feComposite in2="SourceAlpha" operator="in"/></filter>'
    )
    animal = at(drawing(f"characters/{name}.svg"), 27, 28, 0.29, pivot=(100, 102))
    text = tag("g", animal, filter=flood, op=0.85)
    lock = line("M-5 -3V-8C-5 -15 5 -15 5 -8V-3", "#4a2508", 6) + line("M-5 -3V-8C-5 -15 5 -15 5 -8V-3", "#e6ebf2", 2.6)
    lock += path(
        "M-9 -4H9C10.5 -4 11 -3 11 -2V8C11 10 10 11 8 11H-8C-10 11 -11 10 -11 8V-2C-11 -3 -10.5 -4 -9 -4Z",
        lin("#fff0a0", "#ffc526", "#e08a10"),
        "#4a2508",
        2.4,
    )
    lock += circle(0, 2, 2.5, "#4a2508") + line("M0 2V7", "#4a2508", 2.4)
    return text + at(lock, 47, 43)


def main(out):
    def picture(name, width, height, content):
        save(out, f"anima/{name}", width, height, content)

    picture("gems/aimGem", 84, 84, landing_mark())
    for colour in PETALS:
        picture(f"petal{colour}", 40, 40, petal(colour))
    picture("ibStump", 120, 60, tree_stump())
    picture("chargerBg", 60, 60, dish())
    picture("chargerBottom", 60, 60, dish_shade())
    picture("chargerTop", 60, 60, dish_rim())
    picture("asignpanel", 110, 90, sign())
    for colour, name in ((1, "squirrel"), (2, "bee"), (3, "frog"), (5, "rabbit")):
        picture(f"asign{colour}", 60, 56, shadow_picture(name))


if __name__ == "__main__":
    main(sys.argv[1])
