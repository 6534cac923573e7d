"""Magic balls and move bombs."""
import math
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

# ---- magic balls ----


def glass(x=42, y=46, r=33, inside=""):
    text = circle(x, y, r, "#1c3a6a", op=0.4, blur=1.8, t="translate(0 3)") + circle(
        x, y, r, rad("#ffffff*0.75", "#cfeaff*0.5", "#8fb8f0*0.62", "#5a7fd0*0.85", cx=0.4, cy=0.36, r=0.72)
    )
    text += (
        inside
        + circle(x, y, r, halo("#fff*0", "#e6f4ff*0.05@0.78", "#e6f4ff*0.6@0.93", "#fff*0.85"))
        + circle(x, y, r, None, "#2a4a86", 2.7)
    )
    k = r / 33
    text += at(
        gloss("M-27 -6C-26 -20 -14 -28 -3 -28C2 -28 2 -24 -3 -23C-14 -21 -20 -14 -21 -5C-22 0 -27 -1 -27 -6Z", 1, 0.45),
        x,
        y,
        k,
    )
    return text + at(glint(17, 20, 6, 3, -42, 0.85), x, y, k)


def curl():
    """Golden curl like a question mark."""
    d = "M-7 -6C-8 -17 9 -18 9 -8C9 -2 1 -2 1 5"
    text = line(d, "#6b3400", 10) + circle(1, 12.5, 5, "#6b3400")
    return (
        text
        + line(d, "#ffc526", 5.2)
        + circle(1, 12.5, 2.7, "#ffc526")
        + line("M-6 -8C-5 -14 3 -15 6 -11", "#fff6c4", 2)
    )


def magic_ball(colour):
    return glass(inside=at(gem(colour), 42, 48, 0.64, pivot=(42, 42))) + at(curl(), 61, 20.5, 0.95, 12)


def sparkles(t, i):
    """Five stars run round the ball: a fifth of a turn in ten frames."""
    text = ""
    for k in range(5):
        a = math.radians(k * 72 + i * 7.2)
        for back, size in ((0, 1), (0.2, 0.55), (0.36, 0.3)):
            text += at(
                path(SPARK, "#fff" if not back else "#fff3b0"),
                42 + 32.5 * math.cos(a - back),
                43.5 + 32.5 * math.sin(a - back),
                size * (0.76 + 0.16 * math.sin(2 * a)),
                op=1 - back * 1.6,
            )
    return text


def glass_breaks(t, i):
    shard = path("M-6 -7L7 -4L2 8Z", lin("#ffffff*0.95", "#9fc4f5*0.85"), "#2a4a86", 1.9)
    thin = path("M-8 -2L8 -4L5 3Z", lin("#ffffff*0.95", "#c0dcff*0.85"), "#2a4a86", 1.8)
    if i == 0:
        return glass(55, 59)
    ball = at(glass(0, 0), 55, 59, 1 + 0.2 * t, op=round(1 - ramp(t, 0.02, 0.3), 2))
    light = circle(55, 57, 52, halo("#fff", "#e6f2ff*0.75@0.4", "#a9c9ff*0"), op=round(1 - ramp(t, 0.15, 0.85), 2))
    return (
        light
        + ball
        + scatter(
            t * 0.97, [shard, thin, path(SPARK, "#fff")], 55, 57, 50, 5, count=16, size=(0.8, 1.35), start=18, fall=14
        )
    )


# ---- move bombs ----


def moves_bomb(colour):
    """The piece with a fuse; the dark plate in the slot's very middle takes the number."""
    fuse = "M55 16C58 7 66 5 71 9"
    text = at(gem(colour), 42, 43, 0.95, pivot=(42, 42))
    text += (
        line(fuse, "#3a1c06", 7.5)
        + line(fuse, "#e9b968", 3.6)
        + line(fuse, "#8f5220", 3.6, stroke_dasharray="1.6 3.4", cap="butt")
    )
    flame = path(
        star(0, 0, 12, 5.5, 8, radius=1), rad("#fff", "#ffe05a", "#ff8a1c", cx=0.5, cy=0.5, r=0.55), "#b83208", 1.8
    ) + circle(0, 0, 3.2, "#fff")
    text += at(flame, 71.5, 12.5, 0.93)
    text += circle(42, 42, 18, lin("#4a5578", "#1c2238"), "#0c1020", 2.4) + circle(42, 42, 15.4, None, "#ffd23f", 2)
    return text + line("M31 36C33 31 37.5 29 42 29", "#fff", 2, op=0.6)


def bomb_splash(t, i):
    """Light grey, coloured by the program."""
    drop = path(
        "M0 -10C2 -6 8 -1 8 4C8 8.5 4.5 10.5 0 10.5C-4.5 10.5 -8 8.5 -8 4C-8 -1 -2 -6 0 -10Z",
        lin("#ffffff", "#d5dade"),
        "#8f989e",
        2.2,
    )
    t = 0.05 + 0.92 * t
    grow = ease_out(t, 2.6)
    blot = path(
        star(55, 55, 46 * grow, 30 * grow, 11, turn=20 * t, radius=9),
        rad("#ffffff", "#eef1f3", "#cfd6da", cx=0.42, cy=0.38, r=0.7),
        "#98a2a8",
        2.6,
        op=round(1 - ramp(t, 0.22, 0.72), 2),
    )
    light = circle(55, 55, 54 * grow, halo("#fff*0.95", "#fff*0.4@0.6", "#fff*0"), op=round(1 - ramp(t, 0.2, 0.9), 2))
    return (
        light
        + blot
        + scatter(
            t,
            [drop, circle(0, 0, 4.4, "#f2f4f5", "#98a2a8", 1.9)],
            55,
            55,
            49,
            7,
            count=15,
            size=(0.75, 1.3),
            start=14,
            fall=12,
            spin=90,
        )
    )


def main(out):
    for colour in range(1, 7):
        light, tone, dark = TONES[colour]
        save(out, f"game13/gems/magicBall{colour}", 84, 84, magic_ball(colour))
        save(
            out,
            f"game13/gems/magicLight{colour}",
            100,
            100,
            circle(50, 52, 48, halo("#fff*0.9", f"{light}*0.85@0.45", f"{tone}*0.45@0.75", f"{tone}*0")),
        )
        save(out, f"game14/gems/movesBomb{colour}", 84, 84, moves_bomb(colour))
    frames(out, "game13/effects/magicBallEffect", 10, 84, 84, sparkles)
    frames(out, "game13/effects/magicBallBreak", 8, 110, 110, glass_breaks)
    frames(out, "game14/gems/movesbombsplash", 8, 110, 110, bomb_splash)


if __name__ == "__main__":
    main(sys.argv[1])
