"""Webs, and the spider that makes them."""
import math
import sys

from lib.motion import *
from lib.pen import *


def web(x, y, r, grown=1.0, sag=0.72, spokes=8):
    """Threads and rings round (x, y), with a dark line below each, so that they show on light pieces too."""
    lines, rings = "", ""
    ways = []
    for k in range(spokes):
        a = math.radians(k * 360 / spokes + 11)
        way = r * (1 if k % 2 else 0.93)
        ways.append((math.cos(a) * way, math.sin(a) * way))
        lines += f"M{num(x)} {num(y)}L{num(x + ways[-1][0] * min(1, grown * 1.6))} {num(y + ways[-1][1] * min(1, grown * 1.6))}"
    for ring in range(1, 5):
        part = ring / 4.2
        done = max(0, min(1, grown * 5.2 - ring * 0.8))
        for k in range(round(spokes * done)):
            (ax, ay), (bx, by) = ways[k], ways[(k + 1) % spokes]
            mx, my = (ax + bx) / 2 * sag, (ay + by) / 2 * sag
            rings += f"M{num(x + ax * part)} {num(y + ay * part)}Q{num(x + mx * part)} {num(y + my * part)} {num(x + bx * part)} {num(y + by * part)}"
    return line(lines + rings, "#1c2a3a", 4.4, op=0.55) + line(lines, "#ffffff", 2) + line(rings, "#eaf3ff", 1.9)


def web_over_slot(t, i):
    """The slot's middle lies at (43, 84), its upper rim at 42, from which the web hangs."""
    x, y, grown = 43, 83, t
    veil = circle(x, y, 34.5, halo("#dfe9f5*0.6", "#cfdcec*0.42@0.7", "#cfdcec*0.05"), op=round(ramp(grown, 0.2, 1), 2))
    hang = f"M{x} {y}L20 44M{x} {y}L50 43M{x} {y}L79 54M{x} {y}L4 66"
    text = (
        veil
        + fade(line(hang, "#1c2a3a", 4.2, op=0.5) + line(hang, "#fff", 2), min(1, grown * 5))
        + web(x, y, 35, grown)
    )
    bundle = path(
        "M0 -14C9 -14 13 -7 13 1C13 9 8 14 0 14C-8 14 -13 9 -13 1C-13 -7 -9 -14 0 -14Z",
        rad("#ffffff", "#eef3fa", "#b6c5da"),
        "#42546e",
        2.3,
    )
    bundle += line("M-12 -4C-4 1 5 0 12 -5M-12 4C-4 9 6 8 12 3M-7 -12C0 -7 6 -8 9 -11", "#8fa3bf", 1.7, op=0.8)
    bundle += line("M-6.5 1C-5.5 3.5 -3 3.5 -2 1M2 1C3 3.5 5.5 3.5 6.5 1", "#2b3a52", 2)
    if grown < 0.5:
        return text
    return text + at(bundle, x, y, 1.15 * ramp(grown, 0.45, 1) * (1 + 0.1 * math.sin(math.pi * ramp(grown, 0.6, 1))))


def web_tears(t, i):
    """The web springs off its threads in pieces."""
    thread = line("M-9 3C-4 -4 3 5 9 -3", "#1c2a3a", 3.6, op=0.45) + line("M-9 3C-4 -4 3 5 9 -3", "#fff", 1.9)
    corner = line("M-8 6L0 -6L8 6M-5 2Q0 -1 5 2", "#1c2a3a", 3.6, op=0.45) + line(
        "M-8 6L0 -6L8 6M-5 2Q0 -1 5 2", "#fff", 1.9
    )
    whole = at(web(0, 0, 36), 40, 40, 1 + 0.12 * t, 14 * t, op=round(1 - ramp(t, 0.08, 0.42), 2))
    puff = circle(40, 40, 30, halo("#fff*0.8", "#dfe9f5*0"), op=round(0.8 * (1 - ramp(t, 0.1, 0.7)), 2))
    return (
        puff
        + whole
        + (
            scatter(
                t * 0.96,
                [thread, corner, circle(0, 0, 2, "#fff")],
                40,
                40,
                37,
                9,
                count=14,
                size=(0.8, 1.3),
                start=12,
                fall=10,
            )
            if i
            else ""
        )
    )


def spider(wave=0.0, look=0):
    """Friendly spider round (0, 0); `wave` lifts its right foreleg."""
    dark = "#2a1440"
    legs = ""
    for side in (-1, 1):
        for k, (x, y) in enumerate(((21, -7), (24, 3), (20, 13))):
            if side > 0 and k == 0 and wave:
                legs += f"M9 -2Q17 {num(-10 - 6 * wave)} {num(19 + 2 * wave)} {num(-9 - 13 * wave)}"
            else:
                legs += f"M{side * 9} {k * 4 - 2}Q{side * 17} {k * 6 - 14} {side * x} {y}"
    text = line(legs, dark, 5) + line(legs, "#8a5cc0", 1.8)
    text += path(
        "M0 -15C10 -15 15 -8 15 1C15 10 9 15 0 15C-9 15 -15 10 -15 1C-15 -8 -10 -15 0 -15Z",
        rad("#cfa8ff", "#8a55d0", "#5a2f9a"),
        dark,
        2.5,
    )
    text += line("M-10 -4C-9 -9 -5 -11.5 -1 -11.5", "#fff", 2.4, op=0.75)
    for side in (-1, 1):
        text += (
            circle(side * 5.2, -2, 5, "#fff", dark, 1.4)
            + circle(side * 5.2 + look, -1.4, 2.7, "#1a0a24")
            + circle(side * 5.2 + look - 0.9, -2.5, 1, "#fff")
            + ellipse(side * 9, 5, 2.4, 1.6, "#ff9ac0", op=0.8)
        )
    return text + line("M-3.5 6C-1.5 9 1.5 9 3.5 6", dark, 1.9)


def spider_log(t, i):
    """Hollow log, seen from its end; the spider looks out and waves."""
    text = ground(42, 75, 36, 7)
    text += path(
        "M8 46C8 24 23 9 43 9C64 9 77 24 77 46C77 66 64 78 43 78C21 78 8 66 8 46Z",
        lin("#b27638", "#7c4a20", "#54300f"),
        "#3a1c06",
        2.8,
    )
    text += line(
        "M12 33C15 24 20 18 27 15M72 60C69 67 64 71 58 74M10 48V55M75.5 38C76 43 76 47 75.5 50", "#3a1c06", 2, op=0.6
    )
    text += (
        circle(42, 44, 28.5, lin("#ffe0a0", "#dc9c50"), "#3a1c06", 2.4)
        + circle(42, 44, 24.6, None, "#b9722c", 1.7, op=0.8)
        + circle(42, 44, 21, "#22120a", "#3a1c06", 2.2)
    )
    text += clip(web(42, 44, 25, 1, 0.8), circle(42, 44, 20, "#000")).replace("#ffffff", "#c9d6e6")
    out = math.sin(math.pi * min(1, t * 1.02))
    wave = out * (0.5 + 0.5 * math.sin(t * 17))
    text += at(spider(wave, 1.6 * math.sin(2 * math.pi * t)), 42, 46 + 1.5 * out, 0.9 + 0.26 * out)
    moss = path(
        "M0 4C3 -5 18 -7 27 -3C30 3 21 6 18 4C14 10 9 9 9 5C6 9 -2 9 0 4Z", lin("#a8dc5a", "#4f9a34"), "#2b5a22", 2
    )
    return text + at(moss, 15, 15, 0.95, -22)


def main(out):
    save(out, "game9/gems/virus", 84, 120, web_over_slot(1, 9))
    frames(out, "game9/gems/virus_", 10, 84, 120, web_over_slot)
    save(out, "game9/gems/virusGenerator", 84, 84, spider_log(0, 0))
    frames(out, "game9/gems/virusGenerator_", 8, 84, 84, spider_log)
    frames(out, "game9/effects/virusBreak", 8, 80, 80, web_tears)


if __name__ == "__main__":
    main(sys.argv[1])
