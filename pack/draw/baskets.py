"""Turntables, baskets and the hollow tree, which pieces fall into."""
import sys

from lib.board_animals import *
from lib.gems import *
from lib.pen import *

# ---- turntables under pieces ----


def spinner(right, tones, rim, light):
    """Over two by two slots; the same after each quarter turn, so it carries no light from one side."""
    text = path(box(3, 3, 162, 162, 34), "#08140f", op=0.5) + path(
        box(4, 4, 160, 160, 33), rad(*tones, cx=0.5, cy=0.5, r=0.72), rim, 3.4
    )
    text += (
        line(box(9, 9, 150, 150, 28), light, 2.2, op=0.6)
        + circle(84, 84, 68, None, rim, 2, op=0.35)
        + circle(84, 84, 58, None, rim, 2, op=0.25)
        + circle(84, 84, 22, None, rim, 2, op=0.3)
    )
    arrow = path("M-27 -57C-12 -65 8 -65 22 -59L26 -69L42 -49L18 -42L21 -50C8 -55 -10 -54 -22 -47Z", light, rim, 3)
    text += "".join(at(arrow, 84, 84, (1 if right else -1, 1), turn) for turn in (0, 90, 180, 270))
    return (
        text
        + circle(84, 84, 11, tones[0], rim, 2.6)
        + circle(84, 84, 4, rim)
        + "".join(circle(84 + x, 84 + y, 4, tones[0], rim, 2.2) for x in (-66, 66) for y in (-66, 66))
    )


# ---- colour baskets ----


BASKET_RIM = "#5a2e0a"


def weave(x, y, width, height, lean, row=11, brick=19):
    """Woven wall between two leaning sides."""
    wall = f"M{x} {y}H{x + width}L{num(x + width - lean)} {y + height}C{num(x + width - lean - 3)} {y + height + 3} {num(x + lean + 3)} {y + height + 3} {num(x + lean)} {y + height}Z"
    text, k = rect(x - 2, y, width + 4, height + 4, 0, "#7a4217"), 0
    top = y
    while top < y + height + 2:
        left = x - brick * (0.5 if k % 2 else 0)
        while left < x + width:
            text += rect(left, top, brick, row, row * 0.42, lin("#e0a05a", "#b06a2c"), "#6b3a12", 1.7) + line(
                f"M{num(left + row * .4)} {num(top + row * .3)}h{num(brick - row * .9)}", "#fff", 1.6, op=0.4
            )
            left += brick
        top, k = top + row, k + 1
    return clip(text, path(wall)) + line(wall, BASKET_RIM, 2.8)


def basket_back(size):
    """Handle, dark inside and the far rim."""
    k = size / 168
    handle = "M30 84C30 28 56 12 84 12C112 12 138 28 138 84"
    text = (
        ground(84, 158, 72, 10, 0.6)
        + line(handle, BASKET_RIM, 15)
        + line(handle, "#d99a52", 9.5)
        + line(handle, "#ffe0a0", 3, t="translate(-1.5 -2)", op=0.8)
    )
    text += path("M14 78C14 66 154 66 154 78L142 112H26Z", lin("#3a1f0c", "#5a3214"), BASKET_RIM, 3) + line(
        "M16 77C30 68 138 68 152 77", "#c98a3a", 5, op=0.9
    )
    return at(text, scale=k) if k != 1 else text


def basket_front(width, height):
    """The near wall with its thick rim; drawn for 168 x 90."""
    text = (
        weave(15, 10, 138, 70, 15, 14, 24)
        + rect(6, 3, 156, 17, 8.5, lin("#ffe0a0", "#d99a4a"), BASKET_RIM, 3)
        + line("M16 8H148", "#fff", 3, op=0.7)
    )
    return group(text, t=f"scale({num(width / 168, 3)} {num(height / 90, 3)})") if width != 168 else text


def big_basket():
    text = basket_back(168)
    for colour, x, y in ((6, 50, 62), (5, 84, 50), (3, 118, 62), (1, 66, 80), (2, 104, 82)):
        text += at(gem(colour), x, y, 0.55, pivot=(42, 42))
    return text + at(basket_front(168, 90), 0, 78)


def small_basket():
    return basket_back(84) + at(gem(1), 42, 34, 0.5, pivot=(42, 42)) + at(basket_front(84, 46), 0, 38)


def plate(colour):
    light, tone, dark = TONES[colour]
    d = box(3, 3, 34, 27, 9.5)
    return (
        path(d, "#1a0f04", op=0.4, t="translate(0 1.5)")
        + path(d, lin(mix(light, tone, 0.45), mix(tone, dark, 0.25)), "#fff", 2.6)
        + line(box(1.7, 1.7, 36.6, 29.6, 10.8), dark, 1.5)
        + line("M10 7.5H28", "#fff", 2.4, op=0.55)
    )


def tick():
    text = circle(17, 17, 14.5, rad("#a9ec62", "#55b531", "#2f7d1c"), "#143f0c", 2.5) + gloss(
        "M6 14C8 6 26 6 28 14C22 10 12 10 6 14Z", 0.7, 0.2
    )
    return text + line("M10 17.5L15 22.5L24.5 11.5", "#143f0c", 7.4) + line("M10 17.5L15 22.5L24.5 11.5", "#fff", 4.4)


# ---- the hollow tree ----


def tree():
    """Two slots high; the berries swell in its wide mouth."""
    rim = "#3a1c08"
    text = ground(42, 158, 38, 8)
    crown = "M14 40C2 36 4 20 15 19C14 7 30 1 38 8C46 -1 63 4 64 15C77 15 83 31 72 39C66 46 20 47 14 40Z"
    trunk = "M18 34C21 60 17 92 14 118C12 136 8 148 3 157C12 162 20 157 25 160C34 164 50 164 59 160C64 157 72 162 81 157C76 148 72 136 70 118C67 92 63 60 66 34Z"
    bark = line(
        "M24 50C26 70 22 90 21 108M60 52C59 66 62 80 63 92M34 44C34 52 33 58 32 62M50 44C51 50 51 56 52 60M20 132C19 142 16 150 13 154M64 132C65 142 68 150 71 154M42 146C42 152 41 156 40 158",
        rim,
        2.4,
        op=0.5,
    )
    text += (
        path(trunk, lin("#8f5424", "#d3934e", "#b56a2c", "#7a431a", x2=1, y2=0))
        + clip(bark + line(trunk, rim, 9, t="translate(-2 -3)", op=0.25), path(trunk))
        + line(trunk, rim, 3)
    )
    text += solid(crown, ("#c6f25a", "#63c53a", "#2f8a2c"), "#0d5a22", 2.8) + line(
        "M18 27C19 19 25 15 30 16M45 12C49 8 55 9 58 13", "#f0ffc0", 3, op=0.8
    )
    for side in (-1, 1):
        text += eye(42 + side * 12, 68, 7.6, ("#c6f25a", "#4f9a24", "#16400c"), rim, (side * -0.1, 0.1)) + line(
            f"M{42 + side * 7} 54.5Q{42 + side * 13} 50 {42 + side * 19} 54.5", rim, 3.2
        )
    text += path("M42 74C46 74 48 82 47 86C45 89 39 89 37 86C36 82 38 74 42 74Z", "#c07a3a", rim, 2.2)
    mouth = "M17 112C17 96 28 93 42 93C56 93 67 96 67 112C67 128 56 134 42 134C28 134 17 128 17 112Z"
    text += path(mouth, lin("#e0a05a", "#a8642a"), rim, 2.8) + ellipse(
        42, 113.5, 19.5, 15.5, lin("#1f0e05", "#3a1f0c"), rim, 2.4
    )
    return text + line("M22 108C23 100 30 97 38 96.5", "#fff3d0", 2.8, op=0.8)


def main(out):
    save(out, "game17/gems/spinCW", 168, 168, spinner(True, ("#ffdc9a", "#e0a050", "#a8642a"), "#5a2e0a", "#fff6d8"))
    save(out, "game17/gems/spinCCW", 168, 168, spinner(False, ("#c98a8a", "#8f4a4e", "#5a2630"), "#2e0f18", "#ffe0d0"))
    save(out, "game17/gems/cbasket", 168, 168, big_basket())
    save(out, "game17/gems/cbasketsmall", 84, 84, small_basket())
    save(out, "game17/gems/cbasketback", 168, 168, basket_back(168))
    save(out, "game17/gems/cbasketfront", 168, 90, basket_front(168, 90))
    save(out, "game17/gems/cbasketsmallback", 84, 84, basket_back(84))
    save(out, "game17/gems/cbasketsmallfront", 84, 46, basket_front(84, 46))
    for colour in range(1, 7):
        save(out, f"game17/gems/cbasketsmallGems{colour}", 50, 50, at(gem(colour), 25, 25, 0.59, pivot=(42, 42)))
        save(out, f"game17/gems/cbi{colour}", 40, 34, plate(colour))
    save(out, "game17/gems/cbchecker", 34, 34, tick())
    save(out, "game17/gems/wbucket", 84, 168, tree())


if __name__ == "__main__":
    main(sys.argv[1])
