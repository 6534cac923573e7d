"""The board's animals in parts. Each part is drawn round its joint at (0, 0), in a slot's measure of 84."""
import math

from lib.motion import *
from lib.pen import *


def eye(x, y, r, iris=("#ffc65a", "#a8561a", "#3a1503"), rim="#2a1608", look=(0, 0), tall=1.12):
    """Big and glossy, with a heavier upper lid."""
    text = ellipse(x, y, r, r * tall, lin("#d9e2f2", "#fff@0.45", "#fff"), rim, r * 0.18)
    ix, iy = x + look[0] * r, y + look[1] * r
    text += ellipse(ix, iy, r * 0.76, r * 0.84, lin(iris[2], iris[1], iris[0])) + ellipse(
        ix, iy - r * 0.06, r * 0.48, r * 0.55, "#1a0c14"
    )
    text += circle(ix - r * 0.26, iy - r * 0.34, r * 0.29, "#fff") + circle(
        ix + r * 0.3, iy + r * 0.34, r * 0.13, "#fff"
    )
    return text + line(
        f"M{num(x - r)} {num(y - r * .3)}C{num(x - r * .7)} {num(y - r * 1.3)} {num(x + r * .7)} {num(y - r * 1.3)} {num(x + r)} {num(y - r * .3)}",
        rim,
        r * 0.3,
    )


def shut_eye(x, y, r, rim, w=2.4):
    return line(f"M{num(x - r)} {num(y)}Q{num(x)} {num(y + r)} {num(x + r)} {num(y)}", rim, w)


def spiral_eye(x, y, r, rim):
    d, first = "", True
    for k in range(26):
        a, way = k * 0.55, r * 0.86 * k / 25
        d += f'{"M" if first else "L"}{num(x + way * math.cos(a))} {num(y + way * math.sin(a))}'
        first = False
    return circle(x, y, r, "#fff", rim, r * 0.2) + line(d, rim, r * 0.2)


def blush(x, y, rx=4, ry=2.8, tone="#ff6b7a"):
    return ellipse(x, y, rx, ry, tone, op=0.5)


# ---- snail --------------------------------------------------------------------------------------

SNAIL_RIM = "#4a5a10"


def snail_shell(r=26):
    """Round shell with a spiral; its middle is the joint."""
    rim, k = "#7a2c10", r / 26
    body = circle(0, 0, 26, rad("#ffe0a0", "#ff9f4a", "#d9562a", "#a83418", cx=0.36, cy=0.28, r=0.85))
    d = "M0 2C3 2 4 -2 0 -4C-6 -6 -10 0 -8 6C-5 14 8 14 12 5C16 -6 8 -16 -3 -16C-14 -15 -20 -4 -18 6"
    spiral = line(d, rim, 5.4) + line(d, "#ffd890", 2.2)
    ribs = line("M16 -20C19 -14 20 -8 20 -3M22 9C19 15 14 20 8 23M-12 23C-17 19 -21 14 -23 8", "#a83418", 2.2, op=0.6)
    text = clip(
        body + line("M-27 0A27 27 0 0 0 27 0", "#7a1c10", 9, op=0.25) + ribs, circle(0, 0, 26, "#000")
    ) + circle(0, 0, 26, None, rim, 2.8)
    return at(
        text
        + spiral
        + gloss(
            "M-21 -6C-20 -16 -11 -22 -2 -22C1 -22 1 -19 -3 -18C-11 -17 -16 -12 -17 -5C-18 -2 -21 -2 -21 -6Z", 0.95, 0.3
        ),
        scale=k,
    )


def snail_body():
    """The foot, level, its tail to the left; the joint is its middle."""
    d = "M-38 9C-30 1 -16 -4 0 -4C14 -4 22 -9 30 -9C37 -9 39 0 37 5C35 10 30 11 24 11H-33C-38 11 -40 11 -38 9Z"
    return path(d, lin("#e6f28a", "#b5cf3e", "#7d9a1c"), SNAIL_RIM, 2.6) + line(
        "M-27 6C-16 3 0 4 12 3", "#f6ffc0", 2.2, op=0.8
    )


def snail_head():
    """Neck, face and eyes on stalks; the joint is the neck's foot."""
    text = ""
    for x, bend in ((-8, -4), (9, 4)):
        text += line(f"M{x * .7} -28C{x} -34 {x + bend * .5} -38 {x + bend} -42", SNAIL_RIM, 8) + line(
            f"M{x * .7} -28C{x} -34 {x + bend * .5} -38 {x + bend} -42", "#c3d84a", 3.8
        )
    face = "M-9 4C-11 -4 -16 -9 -15 -18C-14 -27 -7 -31 1 -31C10 -31 16 -26 16 -17C16 -8 10 -4 11 4C11 8 -8 8 -9 4Z"
    text += path(face, rad("#f3fbb0", "#c3d84a", "#86a320", cx=0.36, cy=0.25), SNAIL_RIM, 2.6)
    text += eye(-12, -45, 7.4, ("#c98a4a", "#7a3a10", "#2a1003"), SNAIL_RIM, (0.1, 0.1)) + eye(
        13, -45, 7.4, ("#c98a4a", "#7a3a10", "#2a1003"), SNAIL_RIM, (-0.1, 0.1)
    )
    text += path("M-6 -16C-3 -14 5 -14 8 -16C7 -9 4 -7 1 -7C-2 -7 -5 -9 -6 -16Z", "#8c1a2c", SNAIL_RIM, 1.8)
    return text + blush(-10, -17) + blush(12, -17) + line("M-11 -21C-10 -26 -6 -28 -2 -28", "#fff", 2.2, op=0.75)


# ---- pig ----------------------------------------------------------------------------------------

PIG_RIM = "#8a2848"
SOIL, SOIL_RIM = lin("#a8713c", "#6b3d18"), "#3a1c08"


def pig_head(mood="awake", chew=0.0):
    """Round head from the front; moods: awake, resting, eating, dizzy. The joint is its middle."""
    skin = rad("#ffe3e8", "#ffb3c4", "#ee7d9c", cx=0.36, cy=0.26)
    text = ""
    for side in (-1, 1):
        ear = path("M-2 4C-12 2 -19 -8 -17 -19C-9 -20 3 -14 6 -6Z", skin, PIG_RIM, 2.6) + path(
            "M-4 0C-10 -3 -14 -9 -14 -15C-8 -15 -1 -11 1 -6Z", "#f0708e"
        )
        text += at(ear, side * -13, -17, (side, 1))
    cheeks = 1 + 0.07 * chew
    d = f"M0 -27C17 -27 {num(28 * cheeks)} -16 {num(28 * cheeks)} 1C{num(28 * cheeks)} 17 17 26 0 26C-17 26 {num(-28 * cheeks)} 17 {num(-28 * cheeks)} 1C{num(-28 * cheeks)} -16 -17 -27 0 -27Z"
    text += path(d, skin) + clip(line(d, "#b8365e", 8, t="translate(-2 -3)", op=0.22), path(d)) + line(d, PIG_RIM, 2.7)
    if mood == "dizzy":
        text += spiral_eye(-11.5, -6, 8, PIG_RIM) + spiral_eye(11.5, -6, 8, PIG_RIM)
    elif mood == "resting":
        text += shut_eye(-11.5, -6, 6, PIG_RIM, 2.8) + shut_eye(11.5, -6, 6, PIG_RIM, 2.8)
    elif mood == "eating":
        text += line("M-17 -5C-14 -10 -9 -10 -6 -5M17 -5C14 -10 9 -10 6 -5", PIG_RIM, 2.8)
    else:
        text += eye(-11.5, -7, 7.8, ("#8fd8f5", "#2a6fb0", "#0c2a50"), PIG_RIM, (0.08, 0.05)) + eye(
            11.5, -7, 7.8, ("#8fd8f5", "#2a6fb0", "#0c2a50"), PIG_RIM, (-0.08, 0.05)
        )
    mouth = {
        "dizzy": line("M-7 18C-4 15 -1 20 2 17C4 15 6 18 8 17", PIG_RIM, 2.4)
        + path("M1 18C1 24 8 24 8 17.5Z", "#ff6b8a", PIG_RIM, 1.8),
        "resting": line("M-5 18C-2 20 2 20 5 18", PIG_RIM, 2.2),
        "eating": ellipse(0, 18.5, 4 + 4.5 * abs(chew), 1.4 + 3.4 * max(0, chew), "#7a1430", PIG_RIM, 2),
    }
    text += mouth.get(
        mood, path("M-8 15.5C-4 18 4 18 8 15.5C7 22 4 24 0 24C-4 24 -7 22 -8 15.5Z", "#8c1a3c", PIG_RIM, 2.2)
    )
    text += (
        ellipse(0, 6 + 0.8 * chew, 11, 8.2, lin("#ffc9d6", "#f27c9c"), PIG_RIM, 2.5)
        + ellipse(-4, 6 + 0.8 * chew, 1.9, 3, PIG_RIM)
        + ellipse(4, 6 + 0.8 * chew, 1.9, 3, PIG_RIM)
    )
    text += line("M-6 1.5C-3 .2 2 .2 5 1.2", "#fff", 1.8, op=0.8) + blush(-20, 8, 4.5, 3) + blush(20, 8, 4.5, 3)
    return text + gloss(
        "M-22 -8C-20 -18 -11 -23 -3 -23.5C0 -23.5 0 -20.5 -4 -19.5C-11 -18 -16 -14 -18 -7C-19 -4 -22 -4 -22 -8Z",
        0.9,
        0.25,
    )


def burrow_back(x=42, y=66):
    return (
        ellipse(x, y + 5, 38, 10, "#08140f", op=0.5)
        + ellipse(x, y, 36, 12, SOIL, SOIL_RIM, 2.6)
        + ellipse(x, y + 0.5, 27.5, 8, "#1f0e05", SOIL_RIM, 1.8)
    )


def burrow_front(x=42, y=66):
    """Clods that lie before the hole."""
    text = ""
    for dx, dy, r in ((-31, 4, 7.5), (31, 4, 7.5), (-19, 8.5, 8), (19, 8.5, 8), (-6, 10, 8), (7, 10.5, 7.5)):
        text += ellipse(x + dx, y + dy, r, r * 0.72, SOIL, SOIL_RIM, 2.2) + line(
            f"M{num(x + dx - r * .5)} {num(y + dy - r * .25)}C{num(x + dx - r * .2)} {num(y + dy - r * .5)} {num(x + dx + r * .1)} {num(y + dy - r * .5)} {num(x + dx + r * .3)} {num(y + dy - r * .35)}",
            "#e0ae78",
            1.8,
            op=0.8,
        )
    return text


def in_burrow(content, x=42, y=66):
    """What looks out of the hole is hidden below its front rim."""
    hidden = path(f"M-20 -60H104V{y}H{num(x + 27.5)}A27.5 8 0 0 1 {num(x - 27.5)} {y}H-20Z", "#000")
    return burrow_back(x, y) + clip(content, hidden) + burrow_front(x, y)


# ---- mole ---------------------------------------------------------------------------------------


def mole_hill():
    d = "M4 76C8 62 20 48 42 48C64 48 76 62 80 76C70 81 14 81 4 76Z"
    clods = "".join(
        ellipse(x, y, a, b, SOIL, SOIL_RIM, 1.8)
        for x, y, a, b in ((14, 74, 6, 4), (70, 74, 6, 4), (27, 77, 6, 4), (57, 77, 6, 4), (42, 78, 5, 3.4))
    )
    text = (
        ground(42, 77, 38, 6)
        + path(d, lin("#b88048", "#7c4a20", "#5a3212"), SOIL_RIM, 2.7)
        + line("M15 67C20 59 28 54 35 53", "#f0c28a", 2.6, op=0.7)
    )
    return text + line("M24 70C27 68 30 69 32 71M56 66C59 64 62 65 64 68", SOIL_RIM, 1.8, op=0.5) + clods


def mole_hole():
    return (
        mole_hill()
        + ellipse(42, 53, 21, 8.5, "#1f0e05", SOIL_RIM, 2.4)
        + line("M25 51C30 46.5 38 45.5 45 45.5", "#f0c28a", 2, op=0.6)
    )


def mole_body():
    """Head and chest of the mole with its round glasses; the joint is where it leaves the earth."""
    rim, fur = "#23283e", rad("#aab4d2", "#6b769c", "#3f486c", cx=0.36, cy=0.24)
    d = "M-19 3C-22 -8 -23 -20 -19 -29C-15 -38 -8 -43 0 -43C8 -43 15 -38 19 -29C23 -20 22 -8 19 3C12 9 -12 9 -19 3Z"
    text = (
        path(d, fur)
        + clip(line(d, "#1c2138", 8, t="translate(-2 -3)", op=0.25) + ellipse(0, 6, 12, 11, "#d9cfe0", op=0.8), path(d))
        + line(d, rim, 2.7)
    )
    text += line("M-3 -43C-4 -47 -2 -49 0 -50M1 -43C2 -46 4 -47 6 -47", rim, 2.4)
    for side in (-1, 1):
        text += circle(side * 8.6, -25, 8.2, lin("#f4fbff", "#b9dcf0"), "#a86a10", 4.4) + circle(
            side * 8.6, -25, 8.2, None, "#ffd23f", 2.2
        )
        text += (
            circle(side * 8.2, -24, 3.7, "#1a0c14")
            + circle(side * 8.2 - 1.2, -25.5, 1.4, "#fff")
            + line(
                f"M{side * 8.6 - 4.5} -28C{side * 8.6 - 3} -31 {side * 8.6} -31.5 {side * 8.6 + 1.5} -31", "#fff", 1.5
            )
        )
    text += (
        ellipse(0, -12.5, 9.5, 6.4, "#f3e2ea", rim, 2.2)
        + ellipse(0, -16, 5.2, 4, rad("#ffc1cf", "#f0708e", "#b8365e"), "#7a1838", 2)
        + glint(-1.6, -17.5, 1.6, 1)
    )
    text += line("M-3.5 -10C-1.5 -8 1.5 -8 3.5 -10", rim, 1.9) + path("M-2 -9H2V-5.5H-2Z", "#fff", rim, 1.3)
    return text + gloss(
        "M-17 -27C-15 -35 -9 -39 -3 -39.5C-1 -39.5 -1 -37.5 -4 -37C-9 -35.5 -12 -32 -13 -27C-14 -24 -17.5 -24 -17 -27Z",
        0.7,
        0.15,
    )


def mole_paws():
    """Both paws on the edge of the earth; the joint is the middle between them."""
    text = ""
    for side in (-1, 1):
        paw = path(
            "M-8 -4C-8 -9 8 -9 8 -4C8.5 2 6 5 0 5C-6 5 -8.5 2 -8 -4Z",
            rad("#ffd9e0", "#f59ab0", "#cf6482"),
            "#7a1838",
            2.2,
        )
        paw += "".join(path(f"M{k - 1.7} 2L{k} 8L{k + 1.7} 2Z", "#fff", "#7a1838", 1.3) for k in (-4.5, 0, 4.5))
        text += at(paw, side * 20, 0, (side, 1), side * 6)
    return text


# ---- wasp ---------------------------------------------------------------------------------------

WASP_RIM = "#2c1250"


def wasp_wings():
    """Both pairs; the joint lies between them."""
    text = ""
    for side in (-1, 1):
        for turn, big in ((-34, 1), (8, 0.72)):
            wing = path(
                "M0 0C6 -9 22 -13 30 -6C34 0 26 8 14 7C7 6 2 4 0 0Z", lin("#f4fbff*0.95", "#b4d8f5*0.8"), "#4a4a8a", 2
            ) + line("M5 -1C12 -5 20 -6 26 -3", "#fff", 1.8, op=0.9)
            text += at(wing, side * 7, 0, (side * big, big), side * turn)
    return text


def wasp_sting():
    """Striped abdomen with the sting; the joint is its upper end."""
    d = "M-13 -3C-15 8 -11 19 0 26C11 19 15 8 13 -3C8 -8 -8 -8 -13 -3Z"
    bands = line("M-18 5C-8 10 8 10 18 5M-15 14C-6 19 6 19 15 14", "#3a1a6a", 5, cap="butt")
    text = path("M-3.5 23L0 36L3.5 23Z", lin("#f4f6fa", "#8f9ab0"), WASP_RIM, 2)
    return (
        text
        + path(d, rad("#fff0a0", "#ffc93a", "#ee9a12"))
        + clip(bands + line(d, WASP_RIM, 6, t="translate(-2 -2)", op=0.2), path(d))
        + line(d, WASP_RIM, 2.5)
    )


def wasp_body():
    """Head with the thief's mask and the small chest; the joint is the middle of the head."""
    text = ""
    for side in (-1, 1):
        text += line(f"M{side * 6} -17C{side * 8} -24 {side * 12} -27 {side * 16} -27", WASP_RIM, 3) + circle(
            side * 17, -27, 3.4, rad("#d9bcff", "#8a4df0"), WASP_RIM, 1.8
        )
    text += ellipse(0, 19, 9, 7, rad("#c9a0ff", "#7a3bd0"), WASP_RIM, 2.4)
    d = "M0 -19C13 -19 21 -11 21 0C21 11 13 19 0 19C-13 19 -21 11 -21 0C-21 -11 -13 -19 0 -19Z"
    mask = path(
        "M-26 -8C-14 -12 -6 -9 0 -6C6 -9 14 -12 26 -8V5C15 10 5 8 0 4C-5 8 -15 10 -26 5Z",
        lin("#4a2a80", "#24104a"),
        "#170a30",
        1.8,
    )
    text += (
        path(d, rad("#e0c6ff", "#a873ff", "#6a30c8", cx=0.36, cy=0.26))
        + clip(mask + line(d, "#24104a", 6, t="translate(-2 -2)", op=0.25), path(d))
        + line(d, WASP_RIM, 2.7)
    )
    for side in (-1, 1):
        text += eye(side * 8.6, -1, 6.6, ("#e6ff7a", "#7ab82a", "#2a5a0c"), WASP_RIM, (side * -0.1, 0.1), 1)
        text += line(f"M{side * 3} -6L{side * 14.5} -11", "#170a30", 4)
    text += line("M-6 11.5C-2 15 4 14 8 10", WASP_RIM, 2.2) + path("M2 13.5L4 17L6 12Z", "#fff", WASP_RIM, 1.2)
    return text + gloss("M-16 -8C-14 -14 -8 -16.5 -2 -16.5C0 -16.5 0 -14.5 -3 -14C-8 -13 -11 -11 -13 -7.5Z", 0.85, 0.3)


def wasp_nest():
    """Paper nest that hangs from a twig; the joint is the slot's upper left corner."""
    paper, rim = rad("#fbf3dc", "#dcc79c", "#a88a5c", cx=0.36, cy=0.24), "#54401e"
    text = (
        ground(42, 77, 28, 5)
        + line("M6 12C22 7 52 15 79 8", "#3a1c06", 9)
        + line("M6 12C22 7 52 15 79 8", "#a8642a", 5)
        + line("M9 10.5C24 6.5 50 13 74 7.5", "#f0c28a", 1.6, op=0.8)
    )
    d = "M42 12C54 12 61 19 66 28C73 36 76 46 73 55C70 68 58 77 42 77C26 77 14 68 11 55C8 46 11 36 18 28C23 19 30 12 42 12Z"
    bands = line("M18 28C32 36 52 36 66 28M10 42C28 52 56 52 74 42M11 57C28 67 56 67 73 57", rim, 2.2, op=0.75) + line(
        "M18 31C32 39 52 39 66 31M10 45C28 55 56 55 74 45M11 60C28 70 56 70 73 60", "#fff8e0", 2.4, op=0.7
    )
    leaf = path("M0 0C-2 -9 5 -16 15 -17C16 -8 10 1 0 0Z", lin("#b5f05a", "#3d9a2c"), "#0d5a22", 2)
    return (
        text
        + path(d, paper)
        + clip(bands + line(d, rim, 9, t="translate(-2 -3)", op=0.2), path(d))
        + line(d, rim, 2.7)
        + at(leaf, 67, 10, 0.85, 40)
    )


def nest_eyes(open_=1.0):
    """The dark door and who looks out of it; the joint is the door's middle."""
    text = ellipse(0, 0, 16, 13, "#2a1a0a", "#54401e", 2.6)
    for side in (-1, 1):
        if open_ > 0.3:
            text += (
                ellipse(side * 6, 0, 4.6, 5.4 * open_, "#fff6b0")
                + ellipse(side * 5.6, 0.5, 2.2, 3 * open_, "#1a0c14")
                + line(f"M{side * 1.8} -5.5L{side * 10.5} -8", "#170a30", 2.6)
            )
        else:
            text += line(f"M{side * 6 - 4} 0Q{side * 6} 2.5 {side * 6 + 4} 0", "#fff6b0", 2)
    return text


# ---- straw doll ---------------------------------------------------------------------------------

STRAW, STRAW_RIM = rad("#fff3b8", "#f0c95a", "#bf8624", cx=0.36, cy=0.24), "#6b420c"


def straws(points, width=2):
    return line("".join(f"M{num(a)} {num(b)}L{num(c)} {num(d)}" for a, b, c, d in points), "#a8741c", width, op=0.7)


def doll_arms():
    """Both arms stretched out, one bundle of straw; the joint is the middle."""
    d = "M-33 -7L-36 -2L-32 1L-35 6L-28 5C-12 3 12 3 28 5L35 6L32 1L36 -2L33 -7L28 -5C12 -4 -12 -4 -28 -5Z"
    text = path(d, STRAW, STRAW_RIM, 2.5) + straws(
        [(-30, -1, -12, -1), (12, 0, 30, -1), (-28, 2.5, -16, 1.8), (16, -2, 29, -3)], 1.6
    )
    return text + line("M-24 -6V5M24 -6V5", "#6b1a2c", 5) + line("M-24 -5V4M24 -5V4", "#e2384d", 2.4)


def doll_body():
    """Head and trunk; the joint is the neck."""
    skirt = "M-9 -1C-13 9 -16 19 -19 27L-13 25L-10 31L-4 26L0 32L4 26L10 31L13 25L19 27C16 19 13 9 9 -1Z"
    text = path(skirt, STRAW, STRAW_RIM, 2.6) + straws(
        [(-6, 6, -11, 22), (0, 6, 0, 25), (6, 6, 11, 22), (-3, 10, -5, 22), (3, 10, 5, 22)], 1.7
    )
    tuft = "M-8 -35L-13 -45L-5 -42L-2 -50L2 -42L8 -48L8 -40L15 -43L9 -34Z"
    head = "M0 -38C13 -38 21 -30 21 -19C21 -7 12 0 0 0C-12 0 -21 -7 -21 -19C-21 -30 -13 -38 0 -38Z"
    text += (
        path(tuft, STRAW, STRAW_RIM, 2.4)
        + path(head, STRAW)
        + clip(
            line(head, "#8a5410", 7, t="translate(-2 -3)", op=0.25)
            + straws([(-18, -28, -10, -34), (12, -34, 18, -27), (-19, -10, -12, -4), (11, -4, 18, -9)], 1.6),
            path(head),
        )
        + line(head, STRAW_RIM, 2.7)
    )
    for side, tone, dark in ((-1, "#38b9ff", "#052f7d"), (1, "#ff4a6c", "#7a0429")):
        x = side * 8.6
        text += circle(x, -20, 6.4, rad("#fff", tone, mix(tone, dark, 0.5)), dark, 2) + line(
            f"M{x - 2.2} -22.2L{x + 2.2} -17.8M{x + 2.2} -22.2L{x - 2.2} -17.8", "#fff", 1.6
        )
    text += line("M-8 -8.5C-4 -5 4 -5 8 -8.5", STRAW_RIM, 2.2) + line("M-5 -9V-5M0 -8V-4M5 -9V-5", STRAW_RIM, 1.5)
    text += line("M-10 1.5H10", "#6b1a2c", 7) + line("M-9 1.5H9", "#e2384d", 3.8)
    heart = "M0 6C-3 4 -5.5 1 -5.5 -1.5C-5.5 -5 -1.5 -5.5 0 -2.5C1.5 -5.5 5.5 -5 5.5 -1.5C5.5 1 3 4 0 6Z"
    return (
        text
        + path(heart, "#ff4a6c", "#7a0429", 1.8, t="translate(0 14)")
        + gloss(
            "M-16 -21C-15 -29 -9 -33.5 -3 -34C0 -34 0 -31 -3 -30.5C-9 -29 -12 -26 -13 -20C-13.5 -17.5 -16.5 -17.5 -16 -21Z",
            0.85,
            0.2,
        )
    )


# ---- bull ---------------------------------------------------------------------------------------

BULL_RIM = "#4a1c08"
HIDE = rad("#ffc890", "#d8834a", "#994c1e", cx=0.36, cy=0.2)
HORN = lin("#fffdf0", "#f6e6c0", "#cfae74")


def bull_legs(step=0.0):
    """Four short legs; the joint is the middle of the belly."""
    text, hoof = "", "M-6.5 9C-3 7.5 3.5 7.5 7 9L7.5 13.5C7.5 16 -7 16 -7 13.5Z"
    for x, far in ((-13, 1), (14, 1), (-19, 0), (8, 0)):
        swing = step * (14 if far else -14)
        leg = path(
            "M-6 -6C-5 2 -5 7 -6 12H6.5C5.5 7 5.5 2 6 -6Z",
            "#994c1e" if far else lin("#d8834a", "#b0602c"),
            BULL_RIM,
            2.5,
        )
        text += at(leg + path(hoof, "#5a3a2c", BULL_RIM, 2.2), x, 5, turn=swing)
    return text


def bull_body():
    """Strong shoulders to the right, tail to the left; the joint is the middle."""
    text = line("M-22 -8C-31 -13 -33 -3 -30 3", BULL_RIM, 5.4) + line("M-22 -8C-31 -13 -33 -3 -30 3", "#d8834a", 2.2)
    text += path("M-31 1C-37 5 -36 13 -30 14C-25 11 -26 4 -31 1Z", "#6b3a22", BULL_RIM, 2.2)
    d = "M-25 1C-26 -11 -17 -16 -5 -17C4 -18 8 -22 16 -21C26 -19 30 -8 28 3C26 14 12 17 0 16.5C-14 17 -24 12 -25 1Z"
    inside = line(d, "#7a3410", 9, t="translate(-2 -3)", op=0.35) + ellipse(2, 18, 20, 8, "#ffe9cc")
    return (
        text
        + path(d, HIDE)
        + clip(inside, path(d))
        + line(d, BULL_RIM, 2.8)
        + line("M-18 -6C-16 -10 -11 -12 -5 -12.5", "#fff", 3.2, op=0.8)
    )


def bull_head():
    """Head that looks to the right, horns up; the joint is the nape."""
    horn = path("M-5 3C-9 -6 -7 -15 3 -19C2 -12 4 -7 9 -3Z", HORN, "#7a5420", 2.5)
    text = at(horn, -7, -13, turn=-20) + at(horn, 15, -13, (-1, 1), 14)
    ear = path("M-12 -8C-20 -13 -27 -9 -28 -3C-22 2 -15 2 -10 -2Z", HIDE, BULL_RIM, 2.5)
    text += ear + path("M-15 -6C-20 -8 -23 -6 -24 -3C-20 -1 -17 -2 -14 -4Z", "#ffb4a0")
    d = "M-16 -4C-16 -16 -6 -20 5 -20C16 -20 23 -13 23 -3C25 0 28 4 27 10C26 18 16 22 7 21C-6 20 -16 9 -16 -4Z"
    muzzle = path("M2 11C4 3 22 1 30 6V28H2C0 20 0 15 2 11Z", "#ffe9cc")
    text += (
        path(d, HIDE)
        + clip(line(d, "#7a3410", 7, t="translate(-2 -2)", op=0.3) + muzzle, path(d))
        + line(d, BULL_RIM, 2.8)
    )
    text += path("M-8 -18C-5 -26 6 -27 11 -20C8 -15 3 -15 1 -10C-2 -13 -5 -14 -8 -18Z", "#a8552a", BULL_RIM, 2.3)
    for x, r in ((-3, 6.6), (14, 6.2)):
        text += eye(x, -3, r, ("#ffb347", "#9a4a12", "#3a1503"), BULL_RIM, (0.16, 0.06))
    text += line("M-10 -11.5L3 -8M21 -11.5L10 -8", BULL_RIM, 3.6)
    text += ellipse(12, 9, 2, 2.7, BULL_RIM) + ellipse(21, 9, 1.8, 2.5, BULL_RIM)
    return (
        text + line("M13 14C13 20 21.5 20 21 14", "#8a4b00", 4.4) + line("M13 14C13 20 21.5 20 21 14", "#ffd23f", 2.2)
    )


# ---- caterpillar --------------------------------------------------------------------------------


def caterpillar(points):
    """Balls along the points, the last one is the head."""
    rim, text = "#2c5a10", ""
    for k, (x, y) in enumerate(points[:-1]):
        r = 6.2 + 0.25 * k
        text += circle(
            x, y, r, rad("#f0ff9a", "#a8d83a" if k % 2 else "#ffd84a", "#5f9a1c" if k % 2 else "#e09a1c"), rim, 2.1
        )
    x, y = points[-1]
    text += (
        line(
            f"M{num(x - 3)} {num(y - 7)}L{num(x - 6)} {num(y - 13)}M{num(x + 3)} {num(y - 7)}L{num(x + 6)} {num(y - 13)}",
            rim,
            2,
        )
        + circle(x - 6.3, y - 13.5, 2, "#ff5a6c", rim, 1.2)
        + circle(x + 6.3, y - 13.5, 2, "#ff5a6c", rim, 1.2)
    )
    text += circle(x, y, 9.4, rad("#f4ffb0", "#b5e04a", "#6aa822"), rim, 2.3)
    for side in (-1, 1):
        text += (
            circle(x + side * 3.7, y - 1.3, 3.2, "#fff", rim, 1)
            + circle(x + side * 3.4, y - 0.9, 1.8, "#1a0c14")
            + circle(x + side * 3.4 - 0.6, y - 1.7, 0.7, "#fff")
        )
    return text + line(f"M{num(x - 2.5)} {num(y + 4)}Q{num(x)} {num(y + 6.3)} {num(x + 2.5)} {num(y + 4)}", rim, 1.6)
