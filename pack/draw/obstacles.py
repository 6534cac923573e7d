"""What stands in the way: crates, stones, toadstools, cages, water, berries and coins, webs."""
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

WOOD, WOOD_LIGHT, WOOD_RIM = lin('#f3b968', '#b56a28'), lin('#ffe0a0', '#e29a48'), '#5a2e0a'


def fall_apart(t, parts, seed, reach=30, fall=34, spin=150, start=0.08, gone=(0.5, 1.04)):
    """Parts, each with its middle as (svg, x, y), push apart, turn over, drop and fade."""
    dice = random.Random(seed)
    u, text = max(0, t - start) / (1 - start), ''
    for content, x, y in parts:
        dx = (x - 42) * 0.25 + dice.uniform(-6, 6)
        lift = dice.uniform(10, 22)
        turn = dice.uniform(-spin, spin)
        text += at(
            content,
            x + dx * ease_out(u) * reach / 30,
            y - lift * math.sin(math.pi * min(1, u * 1.3)) + fall * u * u,
            1 - 0.62 * ease_out(u),
            turn * ease_out(u, 1.5),
            (x, y),
            round(1 - ramp(t, *gone), 2),
        )
    return text


# ---- crate ----------------------------------------------------------------------------------------


def crate_breaks(t, i):
    """The open crate bulges, then boards and apples tumble."""
    lines = drawing('art/game2/gems/blocker.svg').split('\n')
    if i == 0:
        return ''.join(lines)
    middles = [None, (42, 33), (42, 26), (24, 31), (60, 31), (42, 27), (42, 44), (42, 57), (42, 71), (13, 57), (71, 57)]
    order = (1, 2, 6, 7, 8, 9, 10, 3, 4, 5)
    parts = [(lines[k], *middles[k]) for k in order]
    dust = scatter(t, [circle(0, 0, 7, halo('#f0d9b0*0.9', '#c9a26a*0'))], 42, 62, 36, 2, count=8, fall=-6, spin=0)
    chips = scatter(t, [path('M-5 -2L5 -3L6 1L-4 3Z', WOOD_LIGHT, WOOD_RIM, 1.8)], 42, 52, 38, 5, count=8, size=(0.6, 1.1), fall=18)
    return fade(lines[0], round(1 - ramp(t, 0, 0.5), 2)) + dust + fall_apart(t, parts, 4, reach=16, fall=14, spin=70) + chips


# ---- boss's things ----------------------------------------------------------------------------------


def egg(t=0, i=0):
    d = 'M42 8C56 8 69 30 69 49C69 66 57 77 42 77C27 77 15 66 15 49C15 30 28 8 42 8Z'
    spots = ''.join(
        ellipse(x, y, a, b, '#a86a3c', turn=turn, op=0.75)
        for x, y, a, b, turn in (
            (31, 33, 3.6, 2.6, 20),
            (52, 27, 2.4, 3, 0),
            (58, 44, 4, 3, -30),
            (41, 46, 2.6, 2, 0),
            (28, 54, 3.4, 4.2, 10),
            (48, 62, 4.4, 3, 15),
            (62, 58, 2, 2.4, 0),
            (40, 19, 2, 1.6, 0),
            (35, 68, 2.4, 1.8, 0),
        )
    )
    return solid(d, ('#fffef4', '#f6e9cc', '#d9b98a'), '#7a4a22', 2.8, inner=spots) + gloss(
        'M22 42C23 28 32 16 39 15C43 15 42 19 38 22C31 27 28 34 27 43C26 48 22 47 22 42Z', 0.95, 0.2
    )


def raccoon():
    """The thief over two by two slots."""
    return ellipse(84, 158, 62, 9, '#08140f', op=0.6, blur=3) + at(drawing('characters/raccoon.svg'), 84, 84, 0.84, pivot=(100, 101))


def boss_bar():
    return path(box(1.3, 1.3, 117.4, 15.4, 7.7), lin('#4a2810', '#7a4a1e'), '#2a1406', 2.4) + path(box(4, 4, 112, 10, 5), '#2a1406')


def red_fill(width, height):
    text = path(box(0, 0, width, height, height / 2), lin('#ff9a8a', '#f2303c', '#b00f26'))
    return text + rect(height * 0.4, height * 0.18, width - height * 0.8, height * 0.24, height * 0.12, '#fff', op=0.65)


def belt(colour):
    """Leather belt; the buckle shows the piece that cannot hurt the boss."""
    strap = 'M2 8C20 3 90 3 108 8V19C90 24 20 24 2 19Z'
    text = path(strap, lin('#b0703a', '#6b3a14'), '#3a1c06', 2.2) + line(
        'M6 11C24 7 86 7 104 11M6 17C24 20.5 86 20.5 104 17', '#ffd98a', 1.2, stroke_dasharray='4 3', op=0.8
    )
    if not colour:
        return (
            text
            + path(box(43, 2, 24, 22, 5), lin('#fff0a0', '#ffc526', '#e08a10'), '#6b3400', 2.2)
            + path(box(49, 7.5, 12, 11, 3), '#6b3a14', '#6b3400', 1.6)
            + line('M46 13H57', '#fff0a0', 2.6)
        )
    text += circle(55, 13, 12, lin('#fff0a0', '#ffc526', '#e08a10'), '#6b3400', 2) + circle(55, 13, 9.4, '#fff8df', '#b9722c', 1)
    return text + at(gem(colour), 55, 13, 0.21, pivot=(42, 42))


def boss_bag():
    d = 'M22 18C10 28 4 40 5 51C6 62 16 67 32 67C48 67 58 62 59 51C60 40 54 28 42 18Z'
    bands = line('M-2 38Q32 48 66 38M-2 55Q32 66 66 55', '#4a5578', 8, cap='butt')
    text = path(
        'M22 18C17 12 17 7 20 3C24 6 27 5 29 2C32 5 36 5 38 2C40 5 43 6 46 3C48 7 47 13 42 18Z', lin('#fffdf4', '#cfd6e6'), '#23304f', 2.4
    )
    text += solid(d, ('#ffffff', '#e9edf6', '#b4bdd4'), '#23304f', 2.6, inner=bands)
    text += rope(lambda u: (20 + 24 * u, 18 + 3 * math.sin(math.pi * u)), thick=6.5, strands=8)
    return text + line('M12 42C13 34 18 27 23 24', '#fff', 3, op=0.8)


# ---- stones -----------------------------------------------------------------------------------------

SLABS = lin('#dbe6e0', '#a5b5b2@0.4', '#62757a'), lin('#f2f7f3', '#c9d6d2@0.4', '#8da0a2')
STONE_RIM = '#2c3b42'
RUNES = [
    'M-4.5 4.5C-6 -1 -1 -6 5 -5C6 1 1 6 -4.5 4.5ZM-4.5 4.5L1.5 -1.5',
    'M-5 -3C-2 -7 2 1 5 -3M-5 3C-2 -1 2 7 5 3',
    'M0 -5.5L5.5 0L0 5.5L-5.5 0Z',
    'M.5 .5C1.5 -2 -2.5 -2.5 -2.5 .5C-2.5 4 3 4.5 4.5 1C6 -3 1 -6 -2.5 -5',
    'M-4 4.5V0C-4 -7 4 -7 4 0V4.5M-6 4.5H-2M2 4.5H6',
]


def slab(left, right, top, height):
    h, bottom, middle = height, top + height, top + height / 2
    return (
        f'M{num(left)} {num(middle)}C{num(left)} {num(top + h * .1)} {num(left + h * .25)} {num(top)} {num(left + h * .55)} {num(top)}L{num(right - h * .6)} {num(top)}'
        f'C{num(right - h * .2)} {num(top)} {num(right)} {num(top + h * .15)} {num(right)} {num(middle)}C{num(right)} {num(top + h * .9)} {num(right - h * .25)} {num(bottom)} {num(right - h * .55)} {num(bottom)}'
        f'L{num(left + h * .5)} {num(bottom)}C{num(left + h * .2)} {num(bottom)} {num(left)} {num(top + h * .85)} {num(left)} {num(middle)}Z'
    )


def rune(d, x, y, scale):
    lines = line(d, '#1e3a40', 5.2) + line(d, '#5dffe0', 5, op=0.7, blur=1.6) + line(d, '#c9fff2', 2.4)
    return at(lines, x, y, scale)


def stone(height, edges):
    """A pile of slabs, light and dark in turn, a rune on each, moss on top."""
    text, step = ground(), height * 0.94
    for k, (left, right) in enumerate(edges):
        top, middle = 78 - height - k * step, (left + right) / 2
        text += path(slab(left, right, top, height), SLABS[k % 2], STONE_RIM, 2.6)
        shine = f'M{num(left + height * .34)} {num(top + height * .26)}L{num(middle - height * .6)} {num(top + height * .22)}'
        text += line(shine, '#fff', max(2, height * 0.1), op=0.75)
        text += ellipse(middle, top + height / 2, height * 0.95, height * 0.42, halo('#3fe0cc*0.8', '#3fe0cc*0'))
        text += rune(RUNES[k], middle, top + height * 0.52, height / 17)
    left, top = edges[-1][0] + 5, 78 - height - (len(edges) - 1) * step
    moss = 'M0 4.5C2.2 -3 15.3 -4 21.7 -1.5C24.7 3.5 16.7 5 14.2 3.5C10.9 9 6.1 8 6.1 5C3.3 8 -1.1 8 0 4.5Z'
    return text + path(moss, lin('#a8dc5a', '#4f9a34'), '#2b5a22', 2, t=f'translate({num(left - 4)} {num(top - 1)}) scale({num(min(1, height / 21))})')


# From the second slab on, a pile grows in height with every slab, so that it can be told from afar.
PILES = {
    2: (26, [(5, 79), (13, 71)]),
    3: (21.5, [(5, 79), (10, 74), (17, 66)]),
    4: (18.3, [(5, 79), (9, 76), (13, 70), (20, 64)]),
    5: (15.6, [(5, 79), (8, 77), (11, 72), (16, 69), (23, 62)]),
}

CHIPS = [
    path('M-9 2L-4 -8L6 -7L9 1L2 8L-6 7Z', lin('#f4f6f6', '#c3c9cb', '#8f989c'), '#4c5458', 2.2) + line('M-4 -4L3 -4.5', '#fff', 2, op=0.9),
    path('M-6 -3L2 -6L7 0L1 6L-5 4Z', lin('#f4f6f6', '#a9b1b5'), '#4c5458', 2),
    path('M-4 -2L1 -4L4 1L-1 4Z', '#dfe4e6', '#4c5458', 1.8),
]
DUST = circle(0, 0, 10, halo('#f2f4f4*0.95', '#dfe4e4*0.7@0.6', '#c9d0d0*0'))


def stone_breaks(t, i):
    """Grey, so that the program can colour it by the stage."""
    t = 0.06 + t * 0.92
    dust = scatter(t, [DUST], 40, 46, 27, 3, count=9, size=(1.1, 1.7), fall=-6, spin=0, start=8)
    flash = circle(40, 42, 30, halo('#fff*0.9', '#fff*0.5@0.4', '#fff*0'), op=round(1 - ramp(t, 0, 0.35), 2))
    return dust + flash + scatter(t, CHIPS, 40, 42, 35, 12, count=13, size=(0.75, 1.25), start=7, fall=18)


def rune_glow(t, i):
    """Light that climbs up the pile; added to what lies below."""
    y, strong = 72 - 44 * t, math.sin(math.pi * (0.08 + 0.84 * t))
    text = ellipse(42, y, 33, 13, halo('#8fffe6*0.85', '#3fd9bf*0.45@0.5', '#0a4a44*0'), op=round(strong, 2))
    text += ellipse(42, y, 15, 6, halo('#fff*0.95', '#8fffe6*0'), op=round(strong, 2))
    for k, x in enumerate((24, 37, 49, 61)):
        rise = (t * 1.3 + k * 0.23) % 1
        text += circle(x, y + 10 - 22 * rise, 1.8, '#d9fff6', op=round(strong * (1 - rise), 2))
    return text


# ---- toadstool --------------------------------------------------------------------------------------

CAP = 'M-23 1C-23 -15 -12 -24 0 -24C12 -24 23 -15 23 1C23 6.5 12 8.5 0 8.500C-12 8.5 -23 6.5 -23 1Z'


def cap(awake=True):
    dots = ''.join(
        ellipse(x, y, a, b, '#fffdf4', op=0.97)
        for x, y, a, b in ((-10, -9, 4.6, 4), (6, -15, 5, 3.8), (14, -3, 4, 4.2), (-17, 3, 2.6, 2.6), (1, -2, 3.2, 2.8))
    )
    text = path(CAP, rad('#ff9a8a', '#f23c40', '#b31226', cx=0.36, cy=0.2))
    text += clip(line(CAP, '#7a0a1c', 8, t='translate(-2 -3)', op=0.3) + dots, path(CAP)) + line(CAP, '#6b0a18', 2.6)
    return text + gloss('M-18 -3C-17 -13 -10 -19 -3 -20C0 -20 0 -17 -3 -16C-9 -14 -13 -10 -14 -3C-15 0 -18 0 -18 -3Z', 0.9, 0.2)


def stem(face=True):
    d = 'M-8 -3C-6 5 -7 11 -10 17C-11 22.5 11 22.5 10 17C7 11 6 5 8 -3Z'
    text = path(d, lin('#d9bd92', '#fff6e0@0.4', '#e8cfa0'), '#6b4220', 2.3)
    if face:
        text += circle(-3.6, 9.5, 1.7, '#3a1c0c') + circle(3.6, 9.5, 1.7, '#3a1c0c') + line('M-2 13.500C-1 15 1 15 2 13.5', '#3a1c0c', 1.5)
    return text


def toadstool(x=31, y=30):
    return ellipse(x, y + 20, 20, 4.2, '#08140f', op=0.55) + at(stem() + cap(), x, y + 0.5)


def toadstool_picked(t, i):
    """The cap jumps off; the stem ducks into the grass. Its slot's middle lies at (40, 76)."""
    x, y = 40, 74.5
    up = ease_out(t, 1.8)
    sink = ease_in(max(0, t - 0.25) / 0.75, 1.6)
    text = ellipse(x, y + 20, 20 - 9 * sink, 4.2, '#08140f', op=round(0.55 - 0.2 * sink, 2))
    text += clip(
        at(stem(), x, y + 20 + 21 * sink, (1 + 0.15 * sink, 1 - 0.3 * sink), pivot=(0, 19.5)), rect(0, 0, 80, y + 21.5, 0, '#000')
    ) + sprout(x, y + 20, 0.55 * sink)
    if t > 0.05:
        text += scatter(t, [circle(0, 0, 2.6, '#fffdf4'), circle(0, 0, 2, '#ffd0c8')], x, y - 4, 26, 5, count=8, start=8, fall=-4, spin=0)
    squash = (1 + 0.1 * math.sin(t * 12) * (1 - t), 1 - 0.1 * math.sin(t * 12) * (1 - t))
    return text + at(
        cap(), x + 9 * up, y + 0.5 - 50 * up, tuple(s * (1 - 0.3 * t) for s in squash), 24 * up, op=round(1 - ramp(t, 0.6, 1.08), 2)
    )


def sprout(x, y, size):
    """Two little leaves that mark where the next toadstool grows."""
    leaf = path('M0 0C-3 -8 -11 -11 -16 -8C-14 -2 -7 2 0 0Z', lin('#b5f05a', '#3d9a2c'), '#0d5a22', 2)
    return at(at(leaf) + at(leaf, scale=(-1, 1)), x, y, size) if size > 0 else ''


def toadstool_grows(t, i):
    """Out of the sprout: the cap first, then the stem, a little too tall, then at rest."""
    x, y = 31, 30
    up = ease_out(t * 1.35, 2)
    settle = 1 + 0.07 * math.sin(math.pi * ramp(t, 0.55, 1))
    text = ellipse(x, y + 20, 11 + 9 * up, 4.2, '#08140f', op=round(0.35 + 0.2 * up, 2))
    grown = at(stem() + cap(), x, y + 20, (up * (2 - settle), up * settle), pivot=(0, 19.5)) if i else ''
    return text + grown + sprout(x, y + 20, 0.55 * (1 - ramp(t, 0.5, 0.95)))


# ---- cages ------------------------------------------------------------------------------------------

CAGE = 'M12 70L12 40C12 20 25 10 42 10C59 10 72 20 72 40L72 70'


def captive():
    """The cage's inside, with the bird."""
    text = ground() + path(CAGE + 'Z', lin('#3a2413', '#22140a'), WOOD_RIM, 7)
    text += line('M24 70L24 36C24 24 32 14 42 12M60 70L60 36C60 24 52 14 42 12', '#7d4a1e', 3.4)
    bird = path(
        'M42 70C27 70 21.5 59 22 47C22.5 34 31 26 42 26C53 26 61.5 34 62 47C62.5 59 57 70 42 70Z',
        rad('#fff2a0', '#ffd53a', '#ee9a12', cx=0.36, cy=0.3, r=0.8),
        '#8a4b00',
        2.4,
    )
    bird += line('M42 27C40 22 42 19 45 18.5M42 27C43.5 23.5 46 22 49 22.5', '#8a4b00', 2.6)
    bird += path('M26 41C27 34 32 30 38 30C34 33 30 37 29 42C28 44 26 44 26 41Z', '#fff', op=0.75)
    for side in (-1, 1):
        bird += circle(42 + side * 8.5, 41, 5, '#2a1608') + circle(40.5 + side * 8.5, 39, 1.9, '#fff')
        bird += circle(42 + side * 14.5, 47.5, 3, '#ff8a5c', op=0.7)
    bird += path('M37.5 44.5C40 42.5 44 42.5 46.5 44.5C45.5 48 43.5 49.5 42 49.5C40.5 49.5 38.5 48 37.5 44.5Z', '#ff8a1f', '#a34a00', 1.6)
    return text + at(bird, 42, 66, 0.95, pivot=(42, 70))


def plank_bar(y, turn, side):
    plank = lin('#ffe2a0', '#e09a48', '#a8642a')
    text = rect(5.5, y - 4, 73, 8, 3.6, plank, WOOD_RIM, 2.4) + line(f'M17 {num(y - 1.7)}H66', '#fff', 1.8, op=0.7)
    return group(text, circle(12, y, 1.9, WOOD_RIM), circle(72, y, 1.9, WOOD_RIM), t=f'rotate({turn} 42 {num(y)})')


def twig_bar(y, turn, side):
    """Living twig across the cage, a leaf at one end."""
    d = f'M6 {num(y + 1)}C22 {num(y - 2)} 34 {num(y + 2)} 46 {num(y)}C58 {num(y - 2)} 68 {num(y + 1)} 78 {num(y - 1)}'
    leaf = path('M0 0C-1 -7 4 -12 11 -13C12 -6 8 0 0 0Z', lin('#e2ff9a', '#5fb838'), '#0d4a1c', 1.8)
    text = line(d, '#0d4a1c', 9.4) + line(d, '#63c53a', 5.2) + line(d, '#e2ff9a', 1.9, t='translate(0 -1.4)', op=0.9)
    text += circle(30, y + 0.5, 1.6, '#0d4a1c') + circle(56, y, 1.6, '#0d4a1c')
    return group(text, at(leaf, 42 + side * 29, y - 2, (side * 0.72, 0.72), side * 4), t=f'rotate({turn} 42 {num(y)})')


def cage_front(bars, living=False):
    """The arch and its 1 to 3 bars; the bird looks over them, and between them one sees it."""
    if living:
        text = line(CAGE, '#0d4a1c', 9) + line(CAGE, '#4fae2e', 5) + line(CAGE, '#d8ff8a', 1.7, t='translate(-.8 -.8)', op=0.85)
        leaf = path('M0 0C-2 -9 5 -16 15 -17C16 -8 10 1 0 0Z', lin('#c6f25a', '#3d9a2c'), '#0d5a22', 2)
        text += at(leaf, 42, 11, 0.6, -88) + at(leaf, 42, 11, 0.6, 5) + at(leaf, 15, 30, 0.6, -88) + at(leaf, 69, 30, 0.6, 5)
    else:
        text = line(CAGE, lin('#ffd78a', '#d98b3a', '#96551c'), 3.8) + circle(42, 7.5, 3.6, '#ffd78a', WOOD_RIM, 2.2)
    bar = twig_bar if living else plank_bar
    places = ((71.5, 1, 1), (58.8, -1.5, -1), (46.2, 1.5, 1))[:bars]
    return text + ''.join(bar(*place) for place in places)


def cage(bars, living=False):
    return captive() + cage_front(bars, living)


def chick(flap=0.0, tilt=0):
    """The freed bird, round (0, 0); `flap` from -1 (wings down) to 1 (up)."""
    rim = '#8a4b00'
    wing = path(
        'M0 0C-4 -10 -16 -17 -27 -14C-26 -8 -29 -5 -30 0C-25 1 -23 5 -20 8C-13 10 -5 7 0 0Z', lin('#fff2a0', '#f7b42a'), rim, 2.4
    ) + line('M-25 -8C-18 -8 -11 -5 -7 -1', rim, 1.6, op=0.6)
    text = at(wing, -15, 2, turn=26 * flap) + at(wing, 15, 2, (-1, 1), -26 * flap)
    text += line('M-7 19V24M7 19V24', '#c85a00', 3.4) + path(
        'M0 21C-15 21 -21 10 -20 -2C-19.5 -14 -11 -22 0 -22C11 -22 19.5 -14 20 -2C21 10 15 21 0 21Z',
        rad('#fff2a0', '#ffd53a', '#ee9a12', cx=0.36, cy=0.3, r=0.8),
        rim,
        2.4,
    )
    text += (
        ellipse(0, 10, 11, 8, '#fff6c4', op=0.7)
        + line('M0 -21C-2 -26 0 -29 3 -29.500M0 -21C1.5 -24.5 4 -26 7 -25.5', rim, 2.4)
        + line('M-15 -6C-14 -12 -9 -16 -4 -16.5', '#fff', 3, op=0.8)
    )
    for side in (-1, 1):
        text += (
            circle(side * 8, -6, 4.6, '#2a1608')
            + circle(side * 8 - 1.4, -7.8, 1.8, '#fff')
            + circle(side * 13.5, 0, 2.8, '#ff8a5c', op=0.7)
        )
    return at(text + path('M-4.5 -3C-2 -5 2 -5 4.5 -3C3.5 .5 1.5 2 0 2C-1.5 2 -3.5 .5 -4.5 -3Z', '#ff8a1f', '#a34a00', 1.5), turn=tilt)


def freed(t, i):
    """Beats its wings; the last frame leads back to the first."""
    beat = math.cos(2 * math.pi * i / 8)
    return at(chick(beat), 42, 44 - 3 * beat, 0.84)


def cage_opens(living):
    """Bars and arch burst open, the bird hops out."""

    def draw(t, i):
        if i == 0:
            return at(cage(1, living), 8, 8)
        leaf = path('M0 9C-7 5 -7 -4 0 -10C7 -4 7 5 0 9Z', lin('#c6f25a', '#3d9a2c'), '#0d5a22', 2)
        splinter = path('M-9 -2L8 -3L9 1L-8 3Z', WOOD_LIGHT, WOOD_RIM, 2)
        inner = path(CAGE + 'Z', lin('#3a2413', '#22140a'), WOOD_RIM, 7)
        gone = round(1 - ramp(t, 0.05, 0.5), 2)
        back = at(inner, 50, 78, (1 + 0.1 * t, 1 - 0.5 * t), pivot=(42, 70), op=gone)
        halves = ''
        for side, cut in ((-1, rect(-10, -10, 52, 100, 0, '#000')), (1, rect(42, -10, 60, 100, 0, '#000'))):
            halves += at(
                clip(cage_front(1, living), cut),
                50 + side * 2 * t,
                80,
                1 - 0.42 * ease_out(t),
                side * 42 * ease_out(t),
                (42, 70),
                round(1 - ramp(t, 0.4, 0.95), 2),
            )
        hop = math.sin(math.pi * min(1, t * 1.1)) * 22
        bird = at(chick(math.cos(i * 2.2)), 50, 55 - hop + 2 * t, 0.92 - 0.25 * ramp(t, 0.6, 1), op=round(1 - ramp(t, 0.68, 1.04), 2))
        bits = scatter(t, [leaf if living else splinter], 50, 62, 40, 8, count=10, size=(0.6, 1), start=16, fall=14)
        return back + halves + bits + bird

    return draw


# ---- water ------------------------------------------------------------------------------------------

PUDDLE = 'M9 23C11 9 24 12 33 7C44 1 66 3 74 12C80 19 81 27 79 36C77 44 83 52 80 62C77 76 64 80 53 77C45 75 38 81 28 79C13 79 10 70 6 61C2 52 6 45 5 37C4 31 8 28 9 23Z'
WATER = lin('#c4f4ff*0.82', '#58bdf2*0.8', '#2b86d0*0.84')
SPLASH = [
    path('M0 -9C2 -5 7 -1 7 3.500C7 7.5 4 9.5 0 9.500C-4 9.5 -7 7.5 -7 3.500C-7 -1 -2 -5 0 -9Z', lin('#dff8ff', '#38a4f0'), '#0b4a94', 2.1)
    + ellipse(-2.4, 2, 1.5, 2.6, '#fff', op=0.9),
    circle(0, 0, 4, lin('#dff8ff', '#5cbcf7'), '#0b4a94', 1.9) + circle(-1, -1.2, 1.1, '#fff'),
]


def puddle():
    ripples = ellipse(43, 45, 28, 18, None, '#e6fdff', 1.8, op=0.55) + ellipse(43, 45, 15, 9, None, '#e6fdff', 1.8, op=0.7)
    edge = line(PUDDLE, '#124f94', 9, t='translate(-1.5 -3)', op=0.3) + line(PUDDLE, '#f0fdff', 6, op=0.75)
    text = path(PUDDLE, WATER) + clip(edge + ripples, path(PUDDLE)) + line(PUDDLE, '#124f94', 2.6)
    return text + glint(24, 20, 5, 2.6, -32, 0.95) + glint(70, 65, 3.8, 2.3, -35)


def puddle_splashes(t, i):
    if i == 0:
        return puddle()
    rest = at(puddle(), 42, 44, 1 - 0.5 * t, pivot=(42, 44), op=round(1 - ramp(t, 0.1, 0.65), 2))
    crown = line(
        'M18 46C26 36 58 36 66 46', '#dff8ff', 5 * (1 - t) + 1, t=f'translate(0 {num(-12 * t)})', op=round(0.9 * (1 - ramp(t, 0.3, 0.8)), 2)
    )
    return rest + crown + scatter(t * 0.97, SPLASH, 42, 44, 40, 6, count=13, size=(0.7, 1.2), start=12, fall=10, spin=40)


def bucket():
    body = 'M13 32L20 71C21 75.5 31 78 42 78C53 78 63 75.5 64 71L71 32Z'
    staves = line('M26 36L30 76M42 38V77M58 36L54 76', '#8f5220', 2, op=0.7)
    hoops = line('M14 44C28 52 56 52 70 44M19 65C32 72 52 72 65 65', '#3e4d56', 7, cap='butt') + line(
        'M14 43.500C28 51.5 56 51.5 70 43.500M19 64.500C32 71.5 52 71.5 65 64.5', '#c3d0d6', 3.6, cap='butt'
    )
    text = line('M12 33C8 4 76 4 72 33', '#3e4d56', 6) + line('M12 33C8 4 76 4 72 33', '#c3d0d6', 2.8)
    text += solid(body, ('#ffdf9e', '#dd9a4a', '#a8622a'), WOOD_RIM, 2.8, inner=staves + hoops)
    text += ellipse(42, 32, 30, 9.5, lin('#ffe0a0', '#c98a3a'), WOOD_RIM, 2.8)
    text += ellipse(42, 32.5, 25, 6.6, lin('#2f8fe0', '#9fe6ff'), '#0b4a94', 2) + line('M25 32C29 29 36 28 43 28', '#fff', 2.4, op=0.85)
    return text + ellipse(57, 33.5, 3.4, 1.4, '#fff', op=0.8)


def bucket_bursts(t, i):
    """Hoops give way, staves fall outwards, the water runs out over the tile."""
    if i == 0:
        return at(bucket(), 8, 8)
    flood = ramp(t, 0.1, 0.55)
    text = (
        at(puddle(), 50, 55, (0.35 + 0.72 * flood, 0.25 + 0.8 * flood), pivot=(42, 44), op=round(flood * (1 - ramp(t, 0.78, 1.1)), 2))
        if flood
        else ''
    )
    swollen = at(bucket(), 50, 86, (1 + 0.16 * min(1, t * 4), 1 - 0.1 * min(1, t * 4)), pivot=(42, 78), op=round(1 - ramp(t, 0.1, 0.34), 2))
    stave = path(box(-6, -42, 12, 42, 3), WOOD, WOOD_RIM, 2.4) + line('M-2 -36V-8', '#fff', 2, op=0.5)
    parts = ''
    if t > 0.1:
        u = (t - 0.1) / 0.9
        for side in (-0.4, 0.4, -1, 1, 0):
            fall = ease_in(u * 1.5, 1.6)
            parts += at(
                stave,
                50 + side * (22 + 3 * fall),
                84,
                (1, 1 - fall * (0.75 - 0.2 * abs(side))),
                side * (8 + 74 * fall),
                op=round(1 - ramp(u, 0.45, 0.95), 2),
            )
    return text + parts + swollen + scatter(t * 0.97, SPLASH, 50, 48, 44, 11, count=14, size=(0.7, 1.2), start=14, fall=18, spin=40)


# ---- berries and coins ------------------------------------------------------------------------------


def blueberry_ball(x, y, r, seed=0):
    text = circle(x, y, r, rad('#b4c8ff', '#5a78e6', '#2b3ea8', '#1c2a7a', cx=0.36, cy=0.3, r=0.8), '#141d5c', 2.5)
    crown = path(star(0, 0, r * 0.42, r * 0.2, 5, turn=seed * 20, radius=1), '#1c2a7a', '#141d5c', 1.8) + circle(0, 0, r * 0.13, '#5a78e6')
    return text + at(crown, x + r * 0.22, y + r * 0.26) + glint(x - r * 0.38, y - r * 0.42, r * 0.3, r * 0.18, -35, 0.9)


def berries():
    leaf = path('M0 0C-4 -12 4 -24 20 -26C22 -12 14 0 0 0Z', lin('#b5f05a', '#3d9a2c'), '#0d5a22', 2.4) + line(
        'M2 -3C7 -10 12 -16 17 -22', '#e6ffa6', 1.8
    )
    text = ellipse(42, 46, 34, 32, '#141d5c', op=0.35, blur=1.8, t='translate(0 3)')
    text += at(leaf, 44, 26, 0.82, 8) + at(leaf, 40, 26, (-0.76, 0.76), -10)
    return text + blueberry_ball(42, 31, 19, 1) + blueberry_ball(24.5, 56, 19.5, 2) + blueberry_ball(59.5, 56, 19.5, 3)


SPARK = path('M0 -9C.8 -2 2 -.8 9 0C2 .8 .8 2 0 9C-.8 2 -2 .8 -9 0C-2 -.8 -.8 -2 0 -9Z', '#fff')


def berries_burst(t, i):
    """Berries burst up to frame 5; then grey sparks alone, which serve the silver coin too. 4 px left: it is shown 4 px right."""
    x, y = 38, 43
    if i < 6:
        u = i / 5
        drop = blueberry_ball(0, 0, 8, 1)
        juice = circle(0, 0, 3.4, '#7f95f2', '#1c2a7a', 1.6)
        if i == 0:
            return at(berries(), x + 0.6, 42, 0.98, pivot=(42, 42))
        whole = at(berries(), x, 42, 1.04 - 0.3 * u, pivot=(42, 42), op=round(1 - ramp(u, 0.1, 0.5), 2))
        glow = circle(x, y, 36, halo('#fff*0.9', '#b4c8ff*0.6@0.5', '#5a78e6*0'), op=round(0.9 * (1 - ramp(u, 0.2, 1)), 2))
        return glow + whole + scatter(u * 0.82, [drop, juice], x, y, 34, 2, count=12, size=(0.8, 1.25), start=12, fall=8)
    u = (i - 6) / 5
    glow = circle(x, y, 22 + 14 * u, halo('#fff*0.8', '#e6ecf2*0.5@0.5', '#c9d3dd*0'), op=round(1 - ramp(u, 0.1, 1.05), 2))
    return glow + scatter(
        0.2 + u * 0.72,
        [SPARK, circle(0, 0, 3, '#eef3f7', '#9aa8b4', 1.2)],
        x,
        y,
        36,
        4,
        count=14,
        size=(0.7, 1.2),
        start=8,
        fall=5,
        spin=60,
    )


OAK = 'M-13 13L-9.5 9C-13 7.5 -13.5 4 -11 2C-13 -1.5 -11 -4.5 -7.5 -3.500C-8.5 -7.5 -5.5 -9.5 -2 -7.500C-.5 -11 3.5 -11.5 7 -9.500C9 -6 8.5 -2 5 -.5C7 3 5 5.5 1 5C1.5 8.5 -1 10.5 -4.5 8.500C-6 10.5 -8 11 -9.5 9'


def coin(gold):
    """Gold is thicker and carries an oak leaf; silver carries one plain leaf."""
    if gold:
        rim, edge, face, line_ = (
            '#8a4b00',
            lin('#ffe680', '#d67a08'),
            rad('#fffbd0', '#ffdc4a', '#ffb81c', '#ee9a12', cx=0.38, cy=0.3, r=0.8),
            '#a85f06',
        )
    else:
        rim, edge, face, line_ = (
            '#3e4d5c',
            lin('#f4f8fb', '#8798a6'),
            rad('#ffffff', '#e3ebf1', '#b9c7d2', '#94a6b4', cx=0.38, cy=0.3, r=0.8),
            '#5c7080',
        )
    thick = 7 if gold else 4
    text = circle(42, 45, 33, rim, op=0.45, blur=1.8, t='translate(0 3)') + circle(42, 42 + thick / 2, 33.5, edge, rim, 2.8)
    text += line(
        ''.join(
            f'M{num(42 + 33 * math.cos(a))} {num(42 + 33 * math.sin(a))}v{thick - 1}' for a in (math.radians(d) for d in range(15, 170, 14))
        ),
        rim,
        1.5,
        op=0.5,
    )
    text += circle(42, 42 - thick / 2, 33.5, edge, rim, 2.6) + circle(42, 42 - thick / 2, 26, face, line_, 2)
    if gold:
        text += at(path(OAK, '#fff2a8', line_, 1.7) + line('M-9.5 9L5 -7.5', line_, 1.3), 43.5, 37.5, 1.55)
    else:
        text += at(
            path('M-10 11C-15 -1 -5 -13 12 -13C14 3 3 15 -10 11Z', '#ffffff', line_, 1.7) + line('M-15 16C-8 7 0 -2 7 -8', line_, 1.7),
            42,
            40,
            1.2,
        )
    text += line(
        f'M13 {num(36 - thick / 2)}C16 {num(23 - thick / 2)} 27 {num(14.5 - thick / 2)} 40 {num(13 - thick / 2)}', '#fff', 3.4, op=0.9
    )
    return text + (at(SPARK, 66, 18, 1.15) if gold else '')


def coin_bursts(t, i):
    if i == 0:
        return coin(True)
    u = t * 0.96
    bit = circle(0, 0, 5.5, rad('#fffbd0', '#ffdc4a', '#ee9a12'), '#8a4b00', 2)
    whole = at(
        coin(True), 42, 42, (max(0.05, math.cos(t * 3)) * (1 - 0.4 * t), 1 - 0.4 * t), pivot=(42, 42), op=round(1 - ramp(t, 0.12, 0.45), 2)
    )
    glow = circle(42, 42, 41, halo('#fff*0.95', '#ffe680*0.7@0.4', '#ffc830*0'), op=round(1 - ramp(t, 0.15, 0.8), 2))
    gold_spark = SPARK.replace('#fff', '#fff3a0')
    return glow + whole + scatter(u, [bit, gold_spark, SPARK], 42, 42, 39, 7, count=15, size=(0.7, 1.25), start=12, fall=9, spin=60)


# ---- webs -------------------------------------------------------------------------------------------


def web(x, y, r, grown=1.0, sag=0.72, spokes=8):
    """Threads and rings round (x, y), with a dark line below each, so that they show on light pieces too."""
    lines, rings = '', ''
    ways = []
    for k in range(spokes):
        a = math.radians(k * 360 / spokes + 11)
        way = r * (1 if k % 2 else 0.93)
        ways.append((math.cos(a) * way, math.sin(a) * way))
        lines += f'M{num(x)} {num(y)}L{num(x + ways[-1][0] * min(1, grown * 1.6))} {num(y + ways[-1][1] * min(1, grown * 1.6))}'
    for ring in range(1, 5):
        part = ring / 4.2
        done = max(0, min(1, grown * 5.2 - ring * 0.8))
        for k in range(round(spokes * done)):
            (ax, ay), (bx, by) = ways[k], ways[(k + 1) % spokes]
            mx, my = (ax + bx) / 2 * sag, (ay + by) / 2 * sag
            rings += f'M{num(x + ax * part)} {num(y + ay * part)}Q{num(x + mx * part)} {num(y + my * part)} {num(x + bx * part)} {num(y + by * part)}'
    return line(lines + rings, '#1c2a3a', 4.4, op=0.55) + line(lines, '#ffffff', 2) + line(rings, '#eaf3ff', 1.9)


def web_over_slot(t, i):
    """The slot's middle lies at (43, 74): the picture hangs from the slot's upper rim."""
    x, y, grown = 43, 66, t
    veil = circle(x, y, 33, halo('#dfe9f5*0.6', '#cfdcec*0.42@0.7', '#cfdcec*0.05'), op=round(ramp(grown, 0.2, 1), 2))
    hang = f'M{x} {y}L20 33M{x} {y}L50 32M{x} {y}L79 42M{x} {y}L4 53'
    text = veil + fade(line(hang, '#1c2a3a', 4.2, op=0.5) + line(hang, '#fff', 2), min(1, grown * 5)) + web(x, y, 33.5, grown)
    bundle = path(
        'M0 -14C9 -14 13 -7 13 1C13 9 8 14 0 14C-8 14 -13 9 -13 1C-13 -7 -9 -14 0 -14Z',
        rad('#ffffff', '#eef3fa', '#b6c5da'),
        '#42546e',
        2.3,
    )
    bundle += line('M-12 -4C-4 1 5 0 12 -5M-12 4C-4 9 6 8 12 3M-7 -12C0 -7 6 -8 9 -11', '#8fa3bf', 1.7, op=0.8)
    bundle += line('M-6.5 1C-5.5 3.5 -3 3.5 -2 1M2 1C3 3.5 5.5 3.5 6.5 1', '#2b3a52', 2)
    if grown < 0.5:
        return text
    return text + at(bundle, x, y, 1.15 * ramp(grown, 0.45, 1) * (1 + 0.1 * math.sin(math.pi * ramp(grown, 0.6, 1))))


def web_tears(t, i):
    """The web springs off its threads in pieces."""
    thread = line('M-9 3C-4 -4 3 5 9 -3', '#1c2a3a', 3.6, op=0.45) + line('M-9 3C-4 -4 3 5 9 -3', '#fff', 1.9)
    corner = line('M-8 6L0 -6L8 6M-5 2Q0 -1 5 2', '#1c2a3a', 3.6, op=0.45) + line('M-8 6L0 -6L8 6M-5 2Q0 -1 5 2', '#fff', 1.9)
    whole = at(web(0, 0, 36), 40, 40, 1 + 0.12 * t, 14 * t, op=round(1 - ramp(t, 0.08, 0.42), 2))
    puff = circle(40, 40, 30, halo('#fff*0.8', '#dfe9f5*0'), op=round(0.8 * (1 - ramp(t, 0.1, 0.7)), 2))
    return (
        puff
        + whole
        + (
            scatter(t * 0.96, [thread, corner, circle(0, 0, 2, '#fff')], 40, 40, 37, 9, count=14, size=(0.8, 1.3), start=12, fall=10)
            if i
            else ''
        )
    )


def spider(wave=0.0, look=0):
    """Friendly spider round (0, 0); `wave` lifts its right foreleg."""
    dark = '#2a1440'
    legs = ''
    for side in (-1, 1):
        for k, (x, y) in enumerate(((21, -7), (24, 3), (20, 13))):
            if side > 0 and k == 0 and wave:
                legs += f'M9 -2Q17 {num(-10 - 6 * wave)} {num(19 + 2 * wave)} {num(-9 - 13 * wave)}'
            else:
                legs += f'M{side * 9} {k * 4 - 2}Q{side * 17} {k * 6 - 14} {side * x} {y}'
    text = line(legs, dark, 5) + line(legs, '#8a5cc0', 1.8)
    text += path(
        'M0 -15C10 -15 15 -8 15 1C15 10 9 15 0 15C-9 15 -15 10 -15 1C-15 -8 -10 -15 0 -15Z', rad('#cfa8ff', '#8a55d0', '#5a2f9a'), dark, 2.5
    )
    text += line('M-10 -4C-9 -9 -5 -11.5 -1 -11.5', '#fff', 2.4, op=0.75)
    for side in (-1, 1):
        text += (
            circle(side * 5.2, -2, 5, '#fff', dark, 1.4)
            + circle(side * 5.2 + look, -1.4, 2.7, '#1a0a24')
            + circle(side * 5.2 + look - 0.9, -2.5, 1, '#fff')
            + ellipse(side * 9, 5, 2.4, 1.6, '#ff9ac0', op=0.8)
        )
    return text + line('M-3.5 6C-1.5 9 1.5 9 3.5 6', dark, 1.9)


def spider_log(t, i):
    """Hollow log, seen from its end; the spider looks out and waves."""
    text = ground(42, 75, 36, 7)
    text += path(
        'M8 46C8 24 23 9 43 9C64 9 77 24 77 46C77 66 64 78 43 78C21 78 8 66 8 46Z', lin('#b27638', '#7c4a20', '#54300f'), '#3a1c06', 2.8
    )
    text += line('M12 33C15 24 20 18 27 15M72 60C69 67 64 71 58 74M10 48V55M75.5 38C76 43 76 47 75.5 50', '#3a1c06', 2, op=0.6)
    text += (
        circle(42, 44, 28.5, lin('#ffe0a0', '#dc9c50'), '#3a1c06', 2.4)
        + circle(42, 44, 24.6, None, '#b9722c', 1.7, op=0.8)
        + circle(42, 44, 21, '#22120a', '#3a1c06', 2.2)
    )
    text += clip(web(42, 44, 25, 1, 0.8), circle(42, 44, 20, '#000')).replace('#ffffff', '#c9d6e6')
    out = math.sin(math.pi * min(1, t * 1.02))
    wave = out * (0.5 + 0.5 * math.sin(t * 17))
    text += at(spider(wave, 1.6 * math.sin(2 * math.pi * t)), 42, 46 + 1.5 * out, 0.9 + 0.26 * out)
    moss = path('M0 4C3 -5 18 -7 27 -3C30 3 21 6 18 4C14 10 9 9 9 5C6 9 -2 9 0 4Z', lin('#a8dc5a', '#4f9a34'), '#2b5a22', 2)
    return text + at(moss, 15, 15, 0.95, -22)


def main(out):
    def picture(name, width, height, *content):
        save(out, name, width, height, *content)

    def sequence(name, count, width, height, draw, first=0):
        frames(out, name, count, width, height, draw, first)

    sequence('game2/gems/blocker_', 8, 84, 84, crate_breaks)

    picture('game3/gems/boss', 168, 168, raccoon())
    picture('game3/gems/egg', 84, 84, egg())
    picture('game3/bossHpMeterBg', 120, 18, boss_bar())
    picture('game3/bossHpMeter', 112, 10, red_fill(112, 10))
    for colour in range(7):
        picture(f'game3/bossHpBar{colour}', 110, 26, belt(colour))
    picture('game3/bossBag', 64, 70, boss_bag())

    for slabs, pile in PILES.items():
        picture(f'game4/gems/stone{slabs}', 84, 84, stone(*pile))
    sequence('game4/effects/stoneBreak', 8, 80, 80, stone_breaks)
    sequence('game4/effects/runeGlow', 8, 84, 84, rune_glow)

    picture('game5/gems/toadstool', 62, 62, toadstool())
    sequence('game5/gems/mushroomBreak00', 10, 80, 100, toadstool_picked)
    sequence('game5/gems/mushroomGrow00', 10, 62, 62, toadstool_grows)

    for bars in (1, 2, 3):
        picture(f'game6/gems/cage{bars}', 84, 84, cage(bars))
        picture(f'game6/gems/caged{bars}', 84, 84, cage(bars, True))
    sequence('game6/gems/cageBreak', 8, 100, 100, cage_opens(False))
    sequence('game6/gems/cagedBreak', 8, 100, 100, cage_opens(True))
    sequence('game6/gems/cagea_', 8, 84, 84, freed)

    picture('game7/gems/waterSpot', 84, 84, puddle())
    sequence('game7/gems/waterSplash00', 7, 84, 84, puddle_splashes)
    picture('game7/gems/waterBucket', 84, 84, bucket())
    sequence('game7/gems/waterBucketBreak00', 10, 100, 100, bucket_bursts)

    picture('game8/gems/blueberry', 84, 84, berries())
    picture('game8/gems/silverc', 84, 84, coin(False))
    picture('game8/gems/goldc', 84, 84, coin(True))
    sequence('game8/gems/logbreak', 8, 84, 84, coin_bursts)
    sequence('game8/gems/blueberrybreak', 12, 84, 84, berries_burst)

    picture('game9/gems/virus', 84, 100, web_over_slot(1, 9))
    sequence('game9/gems/virus_', 10, 84, 100, web_over_slot)
    picture('game9/gems/virusGenerator', 84, 84, spider_log(0, 0))
    sequence('game9/gems/virusGenerator_', 8, 84, 84, spider_log)
    sequence('game9/effects/virusBreak', 8, 80, 80, web_tears)

    picture('game10/spare/empty', 4, 4)


if __name__ == '__main__':
    main(sys.argv[1])
