"""Woods for the pictures behind the board: masses of leaves, trunks and bushes, soft and in few tones."""
import math

from lib.pen import *

SIZE, MIDDLE = 1728, 864  # of the full pictures


def lobes(points, bulge=0.6):
    """A closed outline of round lobes through the points, which run clockwise."""
    text = f"M{num(points[0][0])} {num(points[0][1])}"
    for a, b in zip(points, points[1:] + points[:1]):
        r = math.dist(a, b) * bulge
        text += f"A{num(r)} {num(r)} 0 0 1 {num(b[0])} {num(b[1])}"
    return text + "Z"


def round_lobes(chance, x, y, w, h, count):
    points = []
    for i in range(count):
        angle = 2 * math.pi * (i + chance.uniform(-0.28, 0.28)) / count
        reach = chance.uniform(0.46, 0.54)
        points.append((x + w * reach * math.cos(angle), y + h * reach * math.sin(angle)))
    return lobes(points)


def crown(p, chance, x, y, w, h, colour, count=11, light=0.16):
    """A tree's leaves, or a bush: light comes from the upper left."""
    shades = (tone(colour, light), colour, tone(colour, -0.15))
    p.path(round_lobes(chance, x, y, w, h, count), lin(*shades, x1=0.3, x2=0.6))
    shine = tone(colour, light + 0.12)
    for dx, dy, size in ((-0.13, -0.15, 0.56), (0.2, 0.02, 0.34), (-0.18, 0.14, 0.26)):
        place = x + w * dx, y + h * dy, w * size, h * size
        p.path(round_lobes(chance, *place, max(6, count - 3)), lin(f"{shine}*.5", f"{shine}*0@.8"))


def hedge(p, chance, line, size, colour, width=SIZE, bottom=SIZE):
    """Bushes from side to side; `line(x)` is their upper edge."""
    places = [(i - 0.5) * size * 0.62 for i in range(int(width / size / 0.62) + 3)]
    under = "".join(f"L{num(x)} {num(line(x) + size * 0.6)}" for x in places)
    p.path(f"M{num(places[0])} {bottom}{under}V{bottom}Z", lin(tone(colour, -0.1), tone(colour, -0.24)))
    chance.shuffle(places)
    for x in places:
        w = size * chance.uniform(0.95, 1.45)
        crown(p, chance, x, line(x) + w * chance.uniform(0.3, 0.5), w, w * 0.9, colour, 10)


def stem(p, x, top, bottom, width, colour, lean=0.0, bark=True):
    """A trunk, lit on its left, with roots that spread."""

    def side(s):
        return [
            (x + lean + s * width * 0.36, top),
            (x + lean * 0.4 + s * width * 0.4, (top + bottom) / 2),
            (x + s * width * 0.5, bottom - width * 1.1),
            (x + s * width * 1.05, bottom),
        ]

    d = curve([(*q, q[1] in (top, bottom)) for q in side(1) + side(-1)[::-1]])
    p.path(d, across(tone(colour, 0.2), colour, tone(colour, -0.2)))
    if bark:
        for i, (share, y, length) in enumerate(
            ((-0.1, 0.3, 0.2), (0.16, 0.42, 0.16), (-0.2, 0.6, 0.14), (0.08, 0.72, 0.2))
        ):
            x1, y1 = x + lean * (1 - y) + share * width, top + (bottom - top) * y
            y2 = y1 + (bottom - top) * length
            p.line(
                f"M{num(x1)} {num(y1)}Q{num(x1 + 5 - i * 3)} {num((y1 + y2) / 2)} {num(x1)} {num(y2)}",
                tone(colour, -0.2),
                width * 0.06,
                0.6,
            )


def fern(p, x, y, size, colour, flip=False):
    with p.at(x, y, size, flip=flip):
        for angle, length in ((-158, 58), (-130, 78), (-102, 90), (-74, 88), (-46, 74), (-20, 54)):
            with p.at(turn=angle):
                p.path(
                    f"M0 -3C{num(length * .35)} -13 {num(length * .75)} -10 {length} 7"
                    f"C{num(length * .7)} 5 {num(length * .35)} 7 0 4Z",
                    across(tone(colour, -0.12), tone(colour, 0.16)),
                )


def blossoms(p, chance, x, y, size, petals, heart="#ffe08a", count=3):
    """A few small flowers side by side, without a rim, as things far away have none."""
    for i in range(count):
        place = x + size * (i * 17 + chance.uniform(-4, 4)), y + size * chance.uniform(-11, 11)
        with p.at(*place, size * chance.uniform(0.7, 1.1), turn=chance.uniform(0, 70)):
            for k in range(5):
                angle = 2 * math.pi * k / 5
                p.circle(5 * math.cos(angle), 5 * math.sin(angle), 4, petals)
            p.circle(0, 0, 3.2, heart)


def toadstool(p, x, y, size, cap, foot):
    """Seen from afar, without a rim."""
    with p.at(x, y, size):
        p.path("M-15 0C-9 -30 -11 -60 -13 -92H13C11 -60 9 -30 15 0Z", across(foot, tone(foot, -0.16)))
        p.path("M-46 -84C-24 -70 24 -70 46 -84Z", tone(foot, -0.22))
        d = "M-66 -84C-64 -130 -34 -150 0 -150C34 -150 64 -130 66 -84C30 -74 -30 -74 -66 -84Z"
        p.path(d, lin(tone(cap, 0.3), cap, tone(cap, -0.15), x1=0.2, x2=0.7))
        for cx, cy, r in ((-30, -114, 11), (6, -132, 9), (36, -108, 10), (4, -100, 7), (-52, -92, 6)):
            p.ellipse(cx, cy, r, r * 0.8, "#fff", op=0.6)


def hive(p, x, y, size):
    """Hangs from the leaves."""
    with p.at(x, y, size):
        p.line("M0 -90V-40", "#a98752", 7)
        for i, w in enumerate((20, 38, 47, 46, 34)):
            p.rect(-w, -50 + i * 21, 2 * w, 23, 11.5, across("#ffe5a0", "#eec06a@.5", "#cf9a4c"))
        p.ellipse(0, 10, 12, 14, "#8a6236")


def fir(p, x, y, size, green, snow):
    with p.at(x, y, size):
        p.rect(-7, -16, 14, 18, 3, "#a39a98")
        for i, w in enumerate((52, 42, 30)):
            top = -58 - i * 32
            p.path(
                f"M0 {top - 16}C{num(w * .3)} {top + 10} {num(w * .7)} {top + 30} {w} {top + 42}"
                f"Q{num(w * .72)} {top + 54} {num(w * .5)} {top + 46}Q{num(w * .25)} {top + 60} 0 {top + 49}"
                f"Q{num(-w * .25)} {top + 60} {num(-w * .5)} {top + 46}Q{num(-w * .72)} {top + 54} {-w} {top + 42}"
                f"C{num(-w * .7)} {top + 30} {num(-w * .3)} {top + 10} 0 {top - 16}Z",
                across(tone(green, 0.2), green, tone(green, -0.12)),
            )
            p.path(
                f"M0 {top - 18}C{num(w * .25)} {top + 4} {num(w * .5)} {top + 18} {num(w * .66)} {top + 24}"
                f"Q{num(w * .45)} {top + 36} {num(w * .3)} {top + 22}Q{num(w * .1)} {top + 42} {num(-w * .1)} {top + 24}"
                f"Q{num(-w * .35)} {top + 40} {num(-w * .66)} {top + 24}C{num(-w * .5)} {top + 18} {num(-w * .25)} {top + 4} 0 {top - 18}Z",
                snow,
            )


def lily(p, x, y, size, green, petals=None):
    """A leaf on the water, perhaps with its flower."""
    with p.at(x, y, size):
        p.ellipse(3, 7, 52, 17, "#2f7f9c", op=0.3)
        p.path(
            "M6 0L50 -7C54 8 30 17 0 17C-30 17 -52 9 -52 0C-52 -9 -30 -17 0 -17C14 -17 28 -15 38 -12Z",
            lin(tone(green, 0.25), green),
        )
        if petals:
            for angle in (-68, 68, -38, 38, 0):
                with p.at(-8, -4, turn=angle):
                    p.path("M0 2C-10 -8 -8 -22 0 -30C8 -22 10 -8 0 2Z", lin("#fff", petals))


# ---- the wood as a whole


def bowl(low, rise):
    """An upper edge that is lowest in the middle."""
    return lambda x: low - rise * min(1, abs(x - MIDDLE) / 800) ** 1.6


def arch(p, chance, colours, low=170, fall=300):
    """Leaves that hang in from above, far lower at the sides."""
    for colour, part, size in zip(colours, (1, 0.62, 0.28), (300, 290, 280)):
        places = [-20 + i * (SIZE + 40) / 12 for i in range(13)]
        edge = [(x, part * (low + fall * (abs(x - MIDDLE) / 400) ** 1.25) - 60) for x in places]
        p.path("M-60 -60" + "".join(f"L{x:.0f} {y:.0f}" for x, y in edge) + "L1800 -60Z", colour)
        chance.shuffle(edge)
        for x, y in edge:
            w = size * chance.uniform(0.85, 1.2)
            crown(p, chance, x + chance.uniform(-30, 30), y, w, w * 0.8, colour, 12)


def distance(p, chance, sky, light, trunks, bushes):
    """What lies far behind, without an edge: the sky, a row of thin trunks, trees that hide its feet."""
    with p.at(blur=7, opaque=True):
        p.rect(0, 0, SIZE, SIZE, 0, lin(*sky))
        p.ellipse(MIDDLE, 420, 640, 330, halo(f"{light}*.9", f"{light}*0"))
        for i in range(15):
            stem(p, i * 124 + chance.uniform(-30, 30), 0, 1010, chance.uniform(20, 34), trunks, bark=False)
        hedge(p, chance, lambda x: 760 + 40 * math.sin(x / 130), 190, bushes)


def trees(p, colour):
    """Four trunks that carry the leaves above."""
    for x, w, lean in ((110, 96, -20), (345, 60, 10), (1395, 64, -10), (1630, 100, 24)):
        stem(p, x, 0, 1090 + w, w, colour, lean)


def along(chance, line, count):
    """Places in a row, each a little off."""
    for i in range(count):
        x = SIZE * (i + chance.uniform(0.1, 0.9)) / count
        yield x, line(x) + chance.uniform(0, 70)


def flowers(p, chance, line, count, size, petals):
    for x, y in along(chance, line, count):
        blossoms(p, chance, x, y, size * chance.uniform(0.8, 1.2), chance.choice(petals))
