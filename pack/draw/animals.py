"""The animals of the board, still and in sequences."""
import math
import sys

from lib.board_animals import *
from lib.motion import *
from lib.pen import *

# ---- snails ----


def snail(head_out):
    text = ground(42, 76, 35, 6)
    if head_out:
        return text + at(snail_body(), 40, 66) + at(snail_shell(), 32, 43) + at(snail_head(), 61, 66, 0.8)
    door = path("M-12 12C-13 2 -7 -4 1 -4C10 -4 15 3 14 12Z", "#2a1a08", "#7a2c10", 2.4)
    door += (
        circle(-3.5, 4.5, 3.2, "#f6ffc0")
        + circle(5.5, 4.5, 3.2, "#f6ffc0")
        + circle(-3, 5.2, 1.7, "#1a0c14")
        + circle(5, 5.2, 1.7, "#1a0c14")
    )
    return text + at(snail_shell(32), 42, 44) + at(door, 52, 63, 1.12)


def snail_nest():
    text = ground(42, 76, 36, 7)
    text += at(snail_shell(15), 25, 33, turn=-25) + at(snail_shell(15), 59, 33, turn=20) + at(snail_shell(17), 42, 27)
    bowl = "M6 42C18 50 66 50 78 42C80 60 66 78 42 78C18 78 4 60 6 42Z"
    twigs = line(
        "M8 52C22 60 50 62 77 50M11 61C30 70 56 69 74 58M20 70C34 76 54 75 66 68M14 47L30 70M70 47L52 72M44 50L38 76",
        "#5a3212",
        5,
        op=0.8,
    )
    twigs += line("M8 51C22 59 50 61 77 49M11 60C30 69 56 68 74 57M14 46L30 69M70 46L52 71", "#d99a52", 1.8, op=0.85)
    text += path(bowl, lin("#a8713c", "#6b3d18")) + clip(twigs, path(bowl)) + line(bowl, "#3a1c08", 2.8)
    moss = "M4 44C2 37 10 35 15 39C20 34 28 37 31 41C36 36 45 37 48 42C53 36 62 36 65 40C71 35 81 37 80 44C79 50 73 50 70 47C68 55 61 55 59 49C54 53 46 54 43 49C39 56 31 55 29 49C24 53 17 53 15 48C11 51 5 50 4 44Z"
    return (
        text
        + path(moss, lin("#b5e05a", "#4f9a34"), "#2b5a22", 2.4)
        + line("M10 41C13 39.5 16 41 18 42M38 41C41 39.5 43 41 45 43M66 41C69 39.5 72 40 74 42", "#e6ffa6", 2, op=0.8)
    )


def shell_breaks(t, i):
    """First frame: the whole shell, which also flies from the nest."""
    shell = at(snail_shell(29), 42, 42)
    if i == 0:
        return shell
    chip = path("M-7 -5L4 -7L8 2L1 7L-7 4Z", lin("#ffd890", "#ff8f42", "#c84a22"), "#7a2c10", 2.1) + line(
        "M-4 -2L3 -3.5", "#fff", 1.6, op=0.7
    )
    text = ""
    wedges = [
        [(42, 42), (-5, 10), (20, -10), (50, -6)],
        [(42, 42), (50, -6), (95, 0), (90, 40)],
        [(42, 42), (90, 40), (95, 92), (52, 92)],
        [(42, 42), (52, 92), (0, 95), (-6, 50)],
        [(42, 42), (-6, 50), (-8, 30), (-5, 10)],
    ]
    u = ease_out(t, 1.6)
    for k, points in enumerate(wedges):
        a = math.radians((-105, -25, 45, 130, 185)[k])
        text += at(
            clip(shell, path(polygon(points))),
            42 + 14 * u * math.cos(a),
            42 + 13 * u * math.sin(a) + 12 * t * t,
            1 - 0.55 * t,
            (k - 2) * 40 * u,
            (42, 42),
            round(1 - ramp(t, 0.4, 0.98), 2),
        )
    return text + scatter(
        t * 0.97,
        [chip, circle(0, 0, 2.4, "#ffe6b0", "#7a2c10", 1.2)],
        42,
        42,
        38,
        3,
        count=11,
        size=(0.6, 1.05),
        start=12,
        fall=12,
    )


# ---- pigs ----


def pig(mood):
    return in_burrow(at(pig_head(mood), 42, 40))


def pig_appears(t, i):
    """Also played backwards: begins with earth that moves, ends with the pig at rest."""
    if i == 0:
        return at(burrow_back() + burrow_front(), 42, 72, 0.82, pivot=(42, 72))
    up = 1 + 0.04 * math.sin(math.pi * ramp(t, 0.55, 1)) if t > 0.55 else ease_out(t / 0.55, 1.8)
    hole = ramp(t, -0.1, 0.3)
    squash = 1 - 0.1 * math.sin(math.pi * ramp(t, 0.6, 1))
    text = at(
        in_burrow(at(pig_head("awake" if t > 0.35 else "resting"), 42, 40 + 56 * (1 - up), (2 - squash, squash))),
        42,
        72,
        0.82 + 0.18 * hole,
        pivot=(42, 72),
    )
    clod = ellipse(0, 0, 4, 3.2, SOIL, SOIL_RIM, 1.6)
    return text + (
        scatter(t * 1.1, [clod], 42, 62, 38, 5, count=9, start=24, fall=10, size=(0.6, 1)) if t < 0.9 else ""
    )


def pig_eats(t, i):
    """Three bites, then a contented face."""
    if i == 7:
        return pig("awake")
    return in_burrow(at(pig_head("eating", math.cos(i * 2.1)), 42, 40 + 1.2 * math.sin(i * 2.1)))


def dizzy_stars(t, i):
    """Loop: the eighth frame leads back to the first."""
    star_ = path(star(0, 0, 9, 4.4, radius=1.6), rad("#fff7b0", "#ffd22e", "#f79a12"), "#8a4b00", 2)
    text = ""
    places = sorted((math.sin(a), math.cos(a)) for a in (2 * math.pi * (k / 4 + i / 32) for k in range(4)))
    text += ellipse(42, 20, 29, 8.5, None, "#fff6c0", 1.8, op=0.5)
    for near, side in places:
        text += at(star_, 42 + 29 * side, 20 + 8.5 * near, 0.82 + 0.22 * near, 20 * side)
    return text


# ---- bull, wasp, doll ----


def bull():
    return ground(40, 77, 35, 6) + at(bull_legs(), 35, 58) + at(bull_body(), 35, 50) + at(bull_head(), 55, 40, 0.98)


def wasp():
    return at(wasp_wings(), 42, 37) + at(wasp_sting(), 42, 47, 0.9) + at(wasp_body(), 42, 31, 0.93)


def doll():
    return ground(42, 78, 25, 5) + at(doll_arms(), 42, 54, 0.95) + at(doll_body(), 42, 51, 0.94)


def doll_falls(t, i):
    """It bounces once and comes apart in straw, buttons and ribbon."""
    if i == 0:
        return at(doll(), 13, 13)
    straw = line("M-9 0H9", STRAW_RIM, 4.6) + line("M-8 0H8", "#f0c95a", 2.2)
    button = circle(0, 0, 5.4, rad("#fff", "#38b9ff", "#1b66c0"), "#052f7d", 1.8) + line(
        "M-2 -2L2 2M2 -2L-2 2", "#fff", 1.3
    )
    ribbon = line("M-6 2C-2 -4 2 4 7 -2", "#6b1a2c", 4.6) + line("M-6 2C-2 -4 2 4 7 -2", "#e2384d", 2.3)
    u = ramp(t, 0, 0.45)
    body = at(doll(), 55, 92, (1 + 0.2 * u, 1 - 0.55 * u), pivot=(42, 79), op=round(1 - ramp(t, 0.14, 0.42), 2))
    dust = circle(55, 60, 49, halo("#fff6c8*0.9", "#f7dc8a*0.55@0.5", "#f0c95a*0"), op=round(1 - ramp(t, 0.1, 0.8), 2))
    return (
        dust
        + body
        + scatter(
            t * 0.97,
            [straw, straw, button, straw, ribbon],
            55,
            58,
            49,
            6,
            count=20,
            size=(0.8, 1.25),
            start=16,
            fall=22,
        )
    )


def doll_bar():
    return path(box(1.5, 1.5, 97, 25, 12), lin("#7a4a1e", "#4a2810"), "#2a1406", 2.6) + path(
        box(7, 7, 86, 14, 6.5), "#22100a"
    )


def main(out):
    save(out, "game11/gems/tortoise1", 84, 84, snail(False))
    save(out, "game11/gems/tortoise2", 84, 84, snail(True))
    save(out, "game11/gems/tortoisenest", 84, 84, snail_nest())
    frames(out, "game11/gems/tortoisebreak_", 8, 84, 84, shell_breaks)
    save(out, "game12/gems/pig", 84, 84, pig("awake"))
    save(out, "game12/gems/pig2", 84, 84, pig("resting"))
    save(out, "game12/gems/pigstun", 84, 84, pig("dizzy"))
    save(out, "game12/gems/molestunned", 84, 84, pig("dizzy"))
    frames(out, "game12/gems/moleappear", 8, 84, 84, pig_appears)
    frames(out, "game12/gems/moleeating", 8, 84, 84, pig_eats)
    frames(out, "game12/gems/molestars", 8, 84, 40, dizzy_stars)
    save(out, "game16/gems/mole", 84, 84, mole_hole(), at(mole_body(), 42, 56), at(mole_paws(), 42, 56))
    save(out, "game16/gems/molehole", 84, 84, mole_hole())
    save(out, "game17/gems/bull", 84, 84, bull())
    save(out, "game17/gems/minion", 84, 84, wasp())
    save(out, "game17/gems/minionGenerator", 84, 84, wasp_nest(), at(nest_eyes(), 42, 48))
    save(out, "game17/gems/vodoo", 84, 84, doll())
    save(out, "game17/gems/vdollhpbar", 100, 28, doll_bar())
    save(
        out,
        "game17/gems/vdollhpmeter",
        84,
        12,
        path(box(0, 0, 84, 12, 6), lin("#ff9a8a", "#f2303c", "#b00f26")),
        rect(5, 2.2, 74, 3, 1.5, "#fff", op=0.65),
    )
    frames(out, "game17/gems/vdollkill_", 8, 110, 110, doll_falls)


if __name__ == "__main__":
    main(sys.argv[1])
