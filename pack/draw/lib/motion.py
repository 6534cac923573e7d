"""Sequences: easing, bits that fly apart, ropes."""
import math
import random

from lib.pen import at, line, num, save

SPARK = "M0 -9C.8 -2 2 -.8 9 0C2 .8 .8 2 0 9C-.8 2 -2 .8 -9 0C-2 -.8 -.8 -2 0 -9Z"  # outline of a glint
_room = [math.inf, math.inf]  # size of the sequence that is being drawn: flying bits stay inside


def frames(out, name, count, width, height, draw, first=0, digits=2):
    """Saves the sequence name00, name01 ...; draw(t, i) gets the time from 0 (first) to 1 (last)."""
    _room[:] = width, height
    for i in range(first, count):
        save(out, f"{name}{i:0{digits}}", width, height, draw(i / (count - 1), i))


def ease_out(t, power=2):
    return 1 - (1 - min(1, max(0, t))) ** power


def ease_in(t, power=2):
    return min(1, max(0, t)) ** power


def ramp(t, start, end):
    """0 before start, 1 after end, a soft rise between."""
    t = min(1, max(0, (t - start) / (end - start)))
    return t * t * (3 - 2 * t)


def scatter(
    t, shapes, x, y, reach, seed, count=10, size=(0.7, 1.1), start=4, fall=14, spin=200, end=1, turn=0, near=0.5
):
    """Bits that fly apart from (x, y), fall a little, shrink and fade. The shapes are drawn round (0, 0)."""
    dice = random.Random(seed)
    text = ""
    for i in range(count):
        angle = math.radians(turn + (i + dice.uniform(-0.3, 0.3)) * 360 / count)
        way = reach * (dice.uniform(0.85, 1) if i % 2 else dice.uniform(near, near + 0.2))
        scale = dice.uniform(*size)
        spins = dice.uniform(-spin, spin)
        rest = dice.uniform(0, 360) if spin else 0
        late, first = dice.uniform(0, 0.12), start * dice.uniform(0.25, 1.25)
        u = min(1, max(0, (t - late) / (end - late)))
        r = first + (way - first) * ease_out(u, 2.2)
        big = scale * (0.55 + 0.45 * ramp(u, 0, 0.25)) * (1 - 0.65 * ease_in(u, 2.2))
        edge = 11 * big
        px = min(max(x + r * math.cos(angle), edge), _room[0] - edge)
        py = min(max(y + r * math.sin(angle) + fall * u * u, edge), _room[1] - edge)
        text += at(
            shapes[i % len(shapes)], px, py, big, rest + spins * ease_out(u), op=round(1 - ramp(u, 0.62, 1.02), 2)
        )
    return text


# ---- rope -----------------------------------------------------------------------------------


def rope(curve, start=0, end=1, thick=9, rim="#5a2e0a", tone="#e9b968", light="#ffe6ae", strands=46):
    """Twisted rope along curve(u) -> (x, y), from u = start to end."""
    steps = max(2, round(strands * (end - start)))
    points = [curve(start + (end - start) * i / steps) for i in range(steps + 1)]
    under = "M" + "L".join(f"{num(x)} {num(y)}" for x, y in points)
    twist = shine = ""
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        x, y, angle = (ax + bx) / 2, (ay + by) / 2, math.atan2(by - ay, bx - ax) + 0.95
        dx, dy = math.cos(angle) * thick * 0.24, math.sin(angle) * thick * 0.24
        twist += f"M{num(x - dx)} {num(y - dy)}L{num(x + dx)} {num(y + dy)}"
        shine += f"M{num(x - dx)} {num(y - dy)}L{num(x - dx * .1)} {num(y - dy * .1)}"
    width = sum(math.dist(a, b) for a, b in zip(points, points[1:])) / steps
    return line(under, rim, thick) + line(twist, tone, width * 0.82) + line(shine, light, width * 0.4, op=0.9)
