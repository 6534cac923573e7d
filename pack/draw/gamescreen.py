"""Bars, panels and buttons that a level needs from its first moment."""
import sys

from lib.gems import *
from lib.motion import *
from lib.pen import *

RIM, EDGE = '#5a2e0a', '#3f2008'
PLANK = lin('#f7c577', '#b9722c')
PAPER = lin('#fff8df', '#ffe9b8')
BARK = lin('#b27638', '#8a5524', '#6b3e16')
BIRCH = lin('#fffdf4', '#fbf0d2')
STAR = star(0, 0, 50, 25.5, radius=13)
LEAF = (
    path('M0 0C-2 -9 5 -17 17 -18C18 -7 11 2 0 0Z', lin('#b5f05a', '#3d9a2c'), '#0d5a22', 2)
    + line('M1.5 -1.5C6 -6 10 -10 14.5 -15', '#e6ffa6', 1.5)
    + line('M2.5 -7C3.5 -11 7 -14 11 -15', '#fff', 1.8, op=0.7)
)


def shadow(d, op=0.5, radius=2, drop=4):
    return path(d, '#1a0f04', op=op, blur=radius, t=f'translate(0 {drop})')


def corner_leaves(x, y, side, size=1.1):
    return at(at(LEAF, turn=-52) + at(LEAF, turn=16, scale=1.07), x, y, (side * size, size))


# ---- the beam on top, counters ------------------------------------------------------------------


def beam():
    """Nine-slice: every line is level, the lower rim is 12 high."""
    text = rect(0, 84, 120, 12, 0, lin('#08140f*0.6', '#08140f*0'))
    text += rect(0, 0, 120, 90, 0, '#3f2008') + rect(0, 0, 120, 79, 0, BARK) + rect(0, 82, 120, 6, 0, '#5a3212')
    for y, op in ((24, 0.6), (64, 0.6)):
        text += rect(0, y, 120, 2, 0, '#5f3612', op=op) + rect(0, y + 2, 120, 1, 0, '#d99a52', op=0.35)
    return text + rect(0, 79, 120, 2, 0, '#d99a52', op=0.6)


def counter(width, plus):
    """Wooden hollow with a coin at its left end, room for the plus button at its right."""
    outer, inner = box(20, 6, width - 22, 46, 23), box(28, 12, width - 38, 34, 17)
    text = shadow(outer, drop=3) + path(outer, BARK, EDGE, 2.6) + line(f'M44 9H{width - 26}', '#ffdf9e', 2, op=0.6)
    text += path(inner, lin('#2a1406', '#4a2810'), EDGE, 1.6)
    text += line(f'M46 48.500H{width - 28}', '#ffcf86', 1.8, op=0.35)
    if plus:
        text += circle(width - 25, 29, 23, '#4a2608', op=0.55)
    return text + at(drawing('art/firstGame/bars/coin.svg'), 2, 2, 1.24)


def plus_button(size, lip):
    """Round and green; small ones have no lip and stand beside an amount."""
    c = size / 2
    r = c - 2
    text = circle(c, c + 1.5, r, '#1a1208', op=0.5, blur=1.2) if lip else ''
    if lip:
        text += circle(c, c, r, '#1f5a12', '#143f0c', 2.4) + circle(c, c - 2, r - 1.5, rad('#a9ec62', '#55b531', '#2f7d1c'))
    else:
        text += circle(c, c, r, rad('#a9ec62', '#4caf2c', '#2f7d1c'), '#143f0c', 2.6)
    y = c - (2 if lip else 0)
    text += gloss(
        f'M{num(c - r * .72)} {num(y - r * .15)}C{num(c - r * .6)} {num(y - r * .75)} {num(c + r * .6)} {num(y - r * .75)} {num(c + r * .72)} {num(y - r * .15)}C{num(c + r * .35)} {num(y - r * .42)} {num(c - r * .35)} {num(y - r * .42)} {num(c - r * .72)} {num(y - r * .15)}Z',
        0.85,
        0.2,
    )
    arm = r * 0.48
    sign = f'M{num(c - arm)} {num(y)}H{num(c + arm)}M{num(c)} {num(y - arm)}V{num(y + arm)}'
    return text + line(sign, '#143f0c', r * 0.62) + line(sign, '#fff', r * 0.34)


def berry():
    text = circle(17, 17, 15, rad('#ff8d98', '#e2384d', '#a8142e'), '#560518', 2.6)
    return text + gloss('M6.5 14C8 6.5 26 6.5 27.5 14C22 10 12 10 6.5 14Z', 0.85, 0.3)


def lit_star(size=40, height=38):
    text = path(STAR, '#5a2c00', op=0.45, t='translate(0 5)')
    text += path(STAR, rad('#fff7b0', '#ffd22e', '#f79a12', cx=0.38, cy=0.3, r=0.8))
    text += clip(
        line(STAR, '#c25a00', 14, t='translate(-3 -4)', op=0.3) + line(STAR, '#fff', 8, t='translate(2 3)', op=0.55), path(STAR)
    ) + line(STAR, '#8a4b00', 5.5)
    text += gloss('M-8 -30C-5 -38 5 -38 8 -30L11 -22C-6 -20 -20 -12 -30 -4C-36 -6 -36 -12 -28 -13L-14 -15Z', 0.95, 0.3)
    return at(text, size / 2, height / 2 + 1.4, 0.385)


def star_plate():
    text = circle(26, 28, 23, '#1a0f04', op=0.5, blur=1.4) + circle(26, 26, 24, lin('#d99a52', '#7c4218'), EDGE, 2.4)
    text += circle(26, 26, 21.5, None, '#ffe2a0', 1.4, op=0.7)
    socket = path(STAR, lin('#4a2608', '#7a4a1e'), '#3a1c06', 5) + line(STAR, '#ffe6b0', 2, t='translate(0 4)', op=0.25)
    return text + at(socket, 26, 27.4, 0.385)


# ---- boosters -----------------------------------------------------------------------------------


def tile():
    outer, top, paper = box(3, 2, 94, 94, 24), box(4.5, 3.5, 91, 86, 22), box(10, 8.5, 80, 75, 17)
    text = shadow(outer, drop=3) + path(outer, '#552b0c', '#3a1c06', 2.8) + path(top, PLANK) + line(top, '#ffe2a0', 1.8, op=0.6)
    return text + path(paper, lin('#fff6d8', '#ffe9bb'), '#8f5220', 2) + path(box(12, 10.5, 76, 30, 15), '#fff', op=0.7)


def mallet():
    head = box(-29, -34, 58, 33, 9)
    text = path(head, '#1a0f04', op=0.3, t='translate(3 5)') + rect(-6, -8, 12, 56, 6, lin('#ffdc8c', '#d98b3a', x2=1, y2=0), RIM, 3)
    text += line('M-2.5 4V40', '#fff', 2.2, op=0.6)
    text += path(head, lin('#ffd596', '#d98b3a', '#a8642a'), RIM, 3.2)
    text += path(
        'M-29 -25C-29 -31 -26 -34 -20 -34H-15V-1H-20C-26 -1 -29 -4 -29 -10ZM29 -25C29 -31 26 -34 20 -34H15V-1H20C26 -1 29 -4 29 -10Z',
        lin('#c98a3a', '#8f5220'),
        RIM,
        2.6,
    )
    text += line('M-21 -28H20', '#fff', 3.4, op=0.7) + line('M-9 -15C-3 -17 4 -13 10 -15M-9 -8C-2 -10 3 -6 9 -8', '#8f5220', 1.8, op=0.7)
    return at(text, 46, 54, 1.12, 38, (0, 2))


def twig_arrows():
    """Two bent arrows, grown like twigs."""
    upper = 'M-29 -8C-19 -25 4 -27 16 -17L21 -24L29 1L4 -4L10 -11C1 -16 -10 -14 -16 -2Z'
    text = path(upper, lin('#c6f25a', '#63c53a', '#2f8a22'), '#0d5a22', 2.8) + line('M-22 -9C-13 -20 2 -21 11 -15', '#fff', 2.8, op=0.75)
    text += line('M-6 -21C-5 -25 -7 -28 -10 -29', '#0d5a22', 5) + line('M-6 -21C-5 -25 -7 -28 -10 -29', '#a5ea4a', 2)
    lower = path(upper, lin('#a8642a', '#f0a83a', '#ffe08a'), RIM, 2.8, t='rotate(180)') + line(
        'M20 14C10 22 -3 21 -12 15', '#fff6c4', 2.6, op=0.75
    )
    lower += line('M8 21C7 25 9 28 12 29', RIM, 5) + line('M8 21C7 25 9 28 12 29', '#f0b15a', 2)
    return at(text + lower, 50, 50, 1.5)


def dragon():
    """Head and wings of a small green dragon, a little flame before its mouth."""
    rim = '#0d4a22'
    wing = path(
        'M0 0C-6 -16 -22 -24 -34 -20C-30 -14 -31 -9 -34 -5C-28 -5 -25 -1 -25 5C-18 2 -10 4 -4 8Z', lin('#ffd65a', '#f08c1c'), '#7a3208', 2.8
    )
    wing += line('M-4 0C-12 -10 -22 -15 -31 -17M-5 3C-13 -1 -20 -2 -29 -4', '#7a3208', 1.8, op=0.7)
    text = at(wing, 27, 50, 0.72, 14) + at(wing, 73, 50, (-0.72, 0.72), -14)
    horn = path('M0 0C-9 -4 -12 -14 -8 -22C-2 -20 5 -12 7 -4Z', lin('#fffbe0', '#f0c878'), '#7a4a10', 2.6)
    text += at(horn, 33, 28, 1) + at(horn, 67, 28, (-1, 1))
    text += path('M50 21L44 10C48 12 52 12 56 10Z', '#ffb238', '#7a3208', 2.4)
    head = 'M50 17C69 17 80 29 80 45C80 53 85 58 85 67C85 81 70 90 50 90C30 90 15 81 15 67C15 58 20 53 20 45C20 29 31 17 50 17Z'
    text += solid(head, ('#d0f77a', '#5fc93a', '#2b9030'), rim, 3)
    text += path('M50 56C68 56 78 61 78 69C78 79 66 85 50 85C34 85 22 79 22 69C22 61 32 56 50 56Z', lin('#f3ffb8', '#c9ec72'), op=0.95)
    for x in (36, 64):
        text += (
            ellipse(x, 43, 11, 13, '#fff', rim, 2.4)
            + ellipse(x + (50 - x) * 0.12, 44.5, 7.6, 9.6, '#2a1608')
            + circle(x - 2.5, 40, 3.6, '#fff')
            + circle(x + 2.5, 48.5, 1.6, '#fff')
        )
    text += line('M23 28C28 23 34 22 39 25M77 28C72 23 66 22 61 25', rim, 3.2)
    text += ellipse(42, 62, 2.6, 1.9, rim) + ellipse(58, 62, 2.6, 1.9, rim)
    text += path('M33 70C42 75 58 75 67 70C65 80 59 84 50 84C41 84 35 80 33 70Z', '#8c1a2c', rim, 2.4) + path(
        'M39 72.5L42 77L45 73.5ZM55 73.5L58 77L61 72.5Z', '#fff'
    )
    text += path(
        'M50 76C57 80 58 87 54 92C54 89 52 88 51 86C51 92 48 95 45 97C42 92 41 84 50 76Z',
        lin('#fff6b0', '#ffc526', '#ff7a1c'),
        '#a83208',
        2.2,
    )
    return text + gloss('M27 36C28 27 36 22 45 21.5C49 21.5 49 25 45 26C37 28 33 31 31 37C30 40 27 39 27 36Z', 0.8, 0.2)


def plunger_rod():
    text = rect(45, 16, 10, 36, 4, lin('#f2f6f6', '#8fa0a8', x2=1, y2=0), '#2c3b42', 2.6)
    handle = box(22, 7, 56, 15, 7.5)
    return text + path(handle, lin('#ff9a8a', '#e2384d', '#a8142e'), '#560518', 2.8) + line('M30 11.500H68', '#fff', 3, op=0.7)


def plunger_box():
    body = box(14, 44, 72, 48, 8)
    text = path(body, lin('#ffd596', '#d98b3a', '#a8642a'), RIM, 3) + line('M16 60H84M16 76H84', '#8f5220', 2, op=0.7)
    text += path(box(10, 40, 80, 13, 5), lin('#ffe0a0', '#d98b3a'), RIM, 2.8) + line('M17 44H80', '#fff', 2.4, op=0.7)
    text += at(lit_star(), 50, 73, 1.06, pivot=(20, 20))
    for x in (20, 80):
        text += circle(x, 59, 2.2, RIM) + circle(x, 86, 2.2, RIM)
    return text


def plunger():
    """Box with a plunger and a star: sets off what the animals carry."""
    return ellipse(50, 92, 36, 5, '#1a0f04', op=0.35) + plunger_rod() + plunger_box()


def pointer():
    return path('M-2 19L12.5 3.500Q15 1 17.5 3.500L32 19Z', '#fffdf4', '#8f5220', 2.4)


def tip(width, height, r, rim=2.6, soft=True):
    """Birch paper with a thin brown rim."""
    outer = box(2, 1.5, width - 4, height - 5, r)
    text = path(outer, '#1a0f04', op=0.35, t='translate(0 2.5)') + path(outer, BIRCH, '#8f5220', rim)
    return text


def birch_marks(*places):
    return ''.join(line(f'M{x} {y}h{length}', '#d9c39a', 2, op=0.8) for x, y, length in places)


# ---- faces --------------------------------------------------------------------------------------


def crowned_frame():
    crown = 'M14 20L11 6.500L21 13L30 2.5L39 13L49 6.500L46 20C36 23 24 23 14 20Z'
    text = circle(30, 44.5, 22.5, '#1a0f04', op=0.45, blur=1.4)
    text += path(
        'M30 18.500A24.5 24.5 0 1 0 30 67A24.5 24.5 0 1 0 30 18.500ZM30 27A16 16 0 1 1 30 59A16 16 0 1 1 30 27Z',
        lin('#ffdc8c', '#e08a2c', '#a8581c'),
        '#7a3a08',
        2.2,
        fill_rule='evenodd',
    )
    text += circle(30, 43, 20.3, None, '#fff3c4', 1.4, op=0.8)
    text += path(crown, lin('#fff3a0', '#ffc526', '#e88a0c'), '#8a4b00', 2.2) + line('M17 18C25 20 35 20 43 18', '#fff6c4', 1.8, op=0.9)
    return (
        text
        + circle(30, 13, 2.3, '#e2384d', '#7a0429', 1)
        + circle(11, 6.5, 2, '#ffe680', '#8a4b00', 1.2)
        + circle(49, 6.5, 2, '#ffe680', '#8a4b00', 1.2)
        + circle(30, 3, 2.2, '#ffe680', '#8a4b00', 1.2)
    )


def nobody():
    text = rect(0, 0, 100, 100, 0, rad('#b9e68a', '#7cc45a', '#4a9a3c', cx=0.5, cy=0.35, r=0.75))
    body = 'M12 104C12 80 28 70 50 70C72 70 88 80 88 104Z'
    text += path(body, lin('#fff8df', '#e8d9a8'), '#2f6b22', 3.4)
    text += circle(50, 42, 23, lin('#fff8df', '#f3e2b0'), '#2f6b22', 3.4)
    text += circle(42, 41, 3, '#2f6b22') + circle(58, 41, 3, '#2f6b22') + line('M43 50C47 54.5 53 54.5 57 50', '#2f6b22', 2.8)
    return text + at(LEAF, 49, 22, 0.9, -12) + ellipse(36, 47, 3.6, 2.4, '#ff9aae', op=0.6) + ellipse(64, 47, 3.6, 2.4, '#ff9aae', op=0.6)


def dandelion(x, y, r, face, turn=0):
    """Dandelion puff with a face: 'sad', 'tired' or 'shocked'."""
    end = r * 1.62
    stalk = f'M0 {num(r * .7)}C{num(r * .1)} {num(r)} {num(-r * .06)} {num(r * 1.3)} 0 {num(end)}'
    text = line(stalk, '#2f6b22', r * 0.2) + line(stalk, '#8fcf55', r * 0.1)
    text += at(at(LEAF, turn=12) + at(LEAF, scale=(-1, 1), turn=-12), 0, end, r / 38) + circle(
        0, 0, r * 1.16, halo('#5fa3b8*0.5', '#5fa3b8*0.3@0.8', '#5fa3b8*0')
    )
    text += circle(0, 0, r * 0.94, '#fff', op=0.75)
    spokes = ''
    for k in range(30):
        a, way = math.radians(k * 12), r * (1.1 if k % 2 else 0.98)
        c, s = math.cos(a), math.sin(a)
        spokes += f'M0 0L{num(way * c)} {num(way * s)}'
        for side in (-0.09, 0.09):
            spokes += f'M{num(way * c)} {num(way * s)}L{num(way * 1.08 * math.cos(a + side))} {num(way * 1.08 * math.sin(a + side))}'
    text += (
        line(spokes, '#5f8fa0', r * 0.1, op=0.6)
        + line(spokes, '#fff', r * 0.05)
        + circle(0, 0, r * 0.72, halo('#fff', '#fffdf6@0.7', '#eef4f2*0.9'))
    )
    dark = '#2f2418'
    if face == 'shocked':
        for e in (-0.27, 0.27):
            text += (
                circle(r * e, -r * 0.08, r * 0.2, '#fff', dark, r * 0.05)
                + circle(r * e, -r * 0.06, r * 0.085, dark)
                + circle(r * (e - 0.03), -r * 0.1, r * 0.035, '#fff')
            )
        text += ellipse(0, r * 0.36, r * 0.12, r * 0.17, '#a8283c', '#5a1a20', r * 0.05) + line(
            f'M{num(-r * .42)} {num(-r * .42)}L{num(-r * .2)} {num(-r * .46)}M{num(r * .42)} {num(-r * .42)}L{num(r * .2)} {num(-r * .46)}',
            dark,
            r * 0.055,
        )
    else:
        for e in (-0.25, 0.25):
            text += ellipse(r * e, 0, r * 0.11, r * 0.15, dark) + circle(r * (e - 0.03), -r * 0.06, r * 0.05, '#fff')
            text += line(f'M{num(r * e * 1.7)} {num(-r * .2)}L{num(r * e * .6)} {num(-r * .3)}', dark, r * 0.055)
        text += line(f'M{num(-r * .14)} {num(r * .38)}Q0 {num(r * .24)} {num(r * .14)} {num(r * .38)}', dark, r * 0.065)
        if face == 'sad':
            text += path(
                f'M{num(r * .33)} {num(r * .1)}c{num(r * .1)} {num(r * .16)} {num(r * .1)} {num(r * .26)} 0 {num(r * .26)}c{num(-r * .1)} 0 {num(-r * .1)} {num(-r * .1)} 0 {num(-r * .26)}Z',
                '#7fd4ff',
                '#1b6fae',
                r * 0.035,
            )
    text += ellipse(-r * 0.45, r * 0.2, r * 0.12, r * 0.08, '#ff9aae', op=0.7) + ellipse(
        r * 0.45, r * 0.2, r * 0.12, r * 0.08, '#ff9aae', op=0.7
    )
    return at(text, x, y, turn=turn)


# ---- panels -------------------------------------------------------------------------------------


def panel(width, height):
    """The wooden frame with cream paper, at full size."""
    w, h = width, height
    outer, paper = box(3.5, 2.5, w - 7, h - 9, 31), box(24.5, 23.5, w - 49, h - 51, 17)
    text = line(outer, '#2a1200', 6, t='translate(0 2)', op=0.16) + line(
        outer, '#2a1200', 3, t='translate(0 3.5)', op=0.3
    )  # a blur this large is slow
    text += path(outer, lin('#ffdc8c', '#f7b04a@0.3', '#e08a2c@0.7', '#b65b14'), '#7a3a08', 3)
    text += line(box(7, 6, w - 14, h - 16, 27.5), '#fff3c4', 2.6, op=0.85) + line(box(14, 13, w - 28, h - 30, 23), '#a55a18', 1.6, op=0.5)
    text += path(box(22, 20.5, w - 44, h - 46, 19), '#8f4a12') + path(paper, PAPER, '#8f4a12', 1.6)
    text += path(
        f'M26 46C26 34 32 27 44 27H{w - 44}C{w - 32} 27 {w - 26} 34 {w - 26} 46C{w - 27} 36 {w - 34} 31 {w - 44} 31H44C34 31 27 36 26 46Z',
        '#c98a3a',
        op=0.35,
    )
    return text + corner_leaves(20, h - 14, 1, 1.35) + corner_leaves(w - 20, h - 14, -1, 1.35)


def hanging_board():
    """Nine-slice: two ropes hold a paper board in a wooden rim."""
    text = ''
    for x in (24, 66):
        text += line(f'M{x} 0V14', '#5a2e0a', 6, cap='butt') + line(f'M{x} 0V14', '#e9b968', 3, cap='butt')
    outer, inner = box(3, 12, 84, 73, 17), box(11, 19.5, 68, 56, 11)
    text += (
        shadow(outer, drop=3)
        + path(outer, PLANK, RIM, 2.8)
        + line(box(6, 15, 78, 67, 14), '#ffe2a0', 1.8, op=0.7)
        + path(inner, PAPER, '#8f4a12', 2)
    )
    for x in (24, 66):
        text += circle(x, 16, 4, '#e9b968', RIM, 2.2)
    return text


def strip():
    return path(box(1.5, 1.5, 417, 57, 20), '#f3d49a', '#c98a3a', 2) + path(box(4, 4, 412, 24, 16), '#fff', op=0.28)


def check():
    text = circle(24, 26, 20, '#1a1208', op=0.45, blur=1.2) + circle(
        24, 24, 21, rad('#a9ec62', '#55b531', '#2f7d1c'), '#143f0c', 2.8
    )
    text += gloss('M8 20C10 9 38 9 40 20C33 14 15 14 8 20Z', 0.8, 0.2)
    mark = 'M14 25L21.5 32L35 16.5'
    return text + line(mark, '#143f0c', 10.5) + line(mark, '#fff', 6.5)


def button(width, height, tones, lip, rim, edge):
    """What can be pressed is thick: bright top, gloss, darker lower lip."""
    r = (height - 9) * 0.42
    top = box(5.5, 4.5, width - 11, height - 16, r - 1)
    text = shadow(box(4, 5, width - 8, height - 9, r)) + path(box(4, 3, width - 8, height - 9, r), lip, rim, 2.8) + path(top, lin(*tones))
    text += line(box(7.2, 6.2, width - 14.4, height - 19.4, r - 2.5), edge, 1.8, op=0.75)
    return text + path(box(10, 8, width - 20, (height - 16) * 0.42, (height - 16) * 0.2), lin('#fff*0.75', '#fff*0.1'))


def film_button():
    text = button(110, 56, ('#ffc65a', '#f7961e', '#d06a0c'), '#8a4206', '#5e2a04', '#fff0b0')
    film = box(31, 12, 48, 27, 5)
    text += path(film, '#fff', '#5e2a04', 2.6) + rect(33, 14, 5.5, 23, 0, '#5e2a04') + rect(71.5, 14, 5.5, 23, 0, '#5e2a04')
    for y in (16.5, 22, 27.5, 33):
        text += rect(34.5, y, 2.6, 2.8, 0.6, '#fff') + rect(73, y, 2.6, 2.8, 0.6, '#fff')
    return text + path('M50 17.500L63 25.500L50 33.500Z', '#f7961e', '#5e2a04', 2.4)


def tutorial_box():
    outer = box(3, 2, 84, 83, 18)
    text = shadow(outer, drop=3) + path(outer, BIRCH, '#8f5220', 3) + line(box(7, 6, 76, 75, 14), '#e9cf9a', 2)
    return text + corner_leaves(13, 80, 1, 0.95) + corner_leaves(77, 80, -1, 0.95)


def arrow():
    d = 'M21 8C21 5.5 22.5 4 25 4H35C37.5 4 39 5.5 39 8V44H49C53 44 54.5 47.5 52 50.500L33.5 77C31.5 80 28.5 80 26.5 77L8 50.500C5.5 47.5 7 44 11 44H21Z'
    text = (
        path(d, '#3a1c06', '#3a1c06', 9, op=0.35, t='translate(0 3.5)')
        + path(d, '#fff', '#fff', 9)
        + path(d, lin('#fff09a', '#ffcf26', '#f79a12'), '#a85f06', 2.4)
    )
    return text + line('M26 10V46', '#fff', 4, op=0.8)


def finger(pressed):
    """Pointing hand; when it presses, rings run out from its tip."""
    rim, tones = '#7a3a08', lin('#fff3dc', '#ffd9ae')
    hand = 'M-4 2C-4 -2.5 4 -2.5 4 2V16C6 13 11 13.5 11.5 17C14 15 18 16 18 19.500C21 18.5 24 20 24 23V32C24 40 19 45 11 45C3 45 -1 42 -5 36L-14 24C-16.5 20.5 -12 16.5 -8.5 19.500L-4 24Z'
    text = (
        path(hand, '#1a0f04', op=0.3, t='translate(1.5 3)')
        + path(hand, tones, rim, 2.6)
        + line('M4 17V24M11.5 18V25M18 21V26', rim, 2)
        + line('M-1 3V14', '#fff', 2.2)
    )
    rings = ''
    if pressed:
        rings = line('M9 17C6 10 12 3.5 19 5M30 7C33 9 34 13 33 16', '#fff', 3.4) + circle(
            20.5, 13, 6.5, halo('#fff*0.9', '#fff*0')
        )
    return rings + at(text, 21, 8 if not pressed else 10.5, 0.92, -8)


# ---- the settings fan ---------------------------------------------------------------------------

INK = lin('#a85f22', '#7a3a08')


def disc():
    """The wooden wheel of the settings button, without its gear."""
    text = circle(48, 52, 42, '#1a0f04', op=0.5, blur=2.2)
    text += path('M4 45C4 20 22 3.5 48 3.5C74 3.5 92 20 92 45L92 50C92 75 74 92 48 92C22 92 4 75 4 50Z', '#552b0c', '#3a1c06', 3)
    text += circle(48, 45.5, 41, lin('#c07a38', '#7a4217')) + circle(
        48, 45.5, 34, rad('#ffe9b8', '#f5c377', '#d98f3f', cx=0.4, cy=0.35, r=0.7), '#6b3a12', 2
    )
    return text + gloss('M11 37C14 19 29 8 48 8C67 8 82 19 85 37C78 24 64 17 48 17C32 17 18 24 11 37Z', 0.7, 0.05)


def sign(d, w=None):
    """Engraved sign round (0, 0): filled, or a line of width w."""
    light = path(d, None if w else '#fff', '#fff', w or 1.6, t='translate(0 2)', op=0.7)
    if not w:
        return light + path(d, INK, '#4f2407', 1.6)
    return light + line(d, '#4f2407', w) + line(d, '#8f4a16', w - 3)


SPEAKER = 'M-20 -7H-11L2 -18V18L-11 7H-20Z'
NOTE = 'M-8 10V-17L14 -22V6M-8 -7L14 -12'
OFF = line('M-21 20L21 -20', '#560518', 11) + line('M-21 20L21 -20', '#e2384d', 6.5) + line('M-18 14.500L18 -19.5', '#ff9a9a', 1.8, op=0.8)


def note():
    return sign(NOTE, 6.5) + sign('M-14 5A7 6 0 1 0 -13.9 5ZM8 1A7 6 0 1 0 8.1 1Z')


SIGNS = {
    'exitButton': sign('M3 -20H-15V20H3V13H-8V-13H3Z') + sign('M-2 -4H9V-12L22 0L9 12V4H-2Z'),
    'contactButton': sign('M-21 -14H21V14H-21Z') + line('M-19 -12L0 4L19 -12', '#ffe9b8', 3.4),
    'privacyButton': sign('M0 -22C7 -17 13 -16 18 -16C19 2 13 15 0 22C-13 15 -19 2 -18 -16C-13 -16 -7 -17 0 -22Z')
    + path('M0 -9A5 5 0 0 1 2.8 0L4.5 10H-4.500L-2.8 0A5 5 0 0 1 0 -9Z', '#ffe9b8'),
    'soundOnButton': sign(SPEAKER) + sign('M9 -8C13 -4 13 4 9 8M15 -15C22 -7 22 7 15 15', 5.5),
    'soundOffButton': at(sign(SPEAKER), 6) + OFF,
    'musicOnButton': note(),
    'musicOffButton': note() + OFF,
    'languageButton': circle(0, 0, 25, '#fff8df', '#6b3a12', 2.6) + line('M-18 -13C-10 -21 6 -23 16 -16', '#fff', 2.4),
    'maximizeButton': sign(
        'M-20 -20H-6L-11 -15L-3 -7L-7 -3L-15 -11L-20 -6ZM20 -20V-6L15 -11L7 -3L3 -7L11 -15L6 -20ZM20 20H6L11 15L3 7L7 3L15 11L20 6ZM-20 20V6L-15 11L-7 3L-3 7L-11 15L-6 20Z'
    ),
    'minimizeButton': sign(
        'M-3 -3H-17L-12 -8L-21 -17L-17 -21L-8 -12L-3 -17ZM3 -3V-17L8 -12L17 -21L21 -17L12 -8L17 -3ZM3 3H17L12 8L21 17L17 21L8 12L3 17ZM-3 3V17L-8 12L-17 21L-21 17L-12 8L-17 3Z'
    ),
    'logoutButton': sign('M-9 -14A17 17 0 1 0 9 -14', 7) + sign('M0 -21V-3', 7),
}


# ---- star meter of the wide screen ----------------------------------------------------------------


def branch():
    """Upright hollow branch; the meter lies in its middle."""
    outer = box(7, 3, 46, 314, 21)
    text = path(outer, '#1a0f04', op=0.4, t='translate(0 2)') + path(
        outer, lin('#7a4217', '#d99a52', '#b27638', '#6b3e16', x2=1, y2=0), EDGE, 2.6
    )
    text += line('M12 60C10 110 13 150 11 200M48 110C50 160 47 210 49 262', '#5f3612', 1.8, op=0.6)
    return text + path(box(14, 16, 32, 288, 16), '#2a1406', EDGE, 2) + corner_leaves(14, 306, 1, 0.8)


def meter(full):
    tube = box(1.5, 1.5, 23, 277, 11.5)
    if full:
        text = path(tube, lin('#e88a0c', '#ffd23f', '#ffc526', '#d06a0c', x2=1, y2=0), '#7a3a08', 2)
        return (
            text
            + rect(6, 10, 5, 260, 2.5, '#fffbe0', op=0.6)
            + circle(17, 60, 2, '#fff', op=0.5)
            + circle(16, 150, 2.6, '#fff', op=0.5)
            + circle(18, 221, 1.8, '#fff', op=0.5)
        )
    text = path(tube, lin('#1f0e04', '#4a2810', x2=1, y2=0), EDGE, 2)
    for part in (0.35, 0.7):
        y = 280 * (1 - part)
        text += rect(3, y, 20, 2.4, 0, '#ffdf9e', op=0.6)
    return text


# ---- praise -------------------------------------------------------------------------------------


def word(text, size, light, tone, deep, rim):
    """A word in the headline letters: dark rim, white rim, glossy face, stars at its ends."""

    def letters(y, **attributes):
        shown = ''.join(f' {name.replace("_", "-")}="{value}"' for name, value in attributes.items())
        return f'<g data-text="{text}" data-size="{size}" data-fat=".04"{shown} transform="translate(185 {num(58 + size * .36 + y)})"/>'

    body = letters(5, data_rim=rim, data_rim_width=12, fill=rim, opacity='.5') + letters(0, data_rim=rim, data_rim_width=12, fill=rim)
    body += letters(0, data_rim='#fff', data_rim_width=5.5, fill='#fff') + letters(
        0, fill=lin(f'{light}', f'{tone}@0.45', f'{deep}')
    )
    reach = min(168, len(text) * size * 0.29 + 18)
    stars = (
        at(lit_star(), 185 - reach, 30, 0.95, -18, (20, 20))
        + at(lit_star(), 185 + reach, 92, 0.75, 14, (20, 20))
        + at(lit_star(), 185 + reach - 6, 24, 0.5, 30, (20, 20))
    )
    return at(body + stars, 185, 60, 1, -3, (185, 60))


PRAISE = [
    ('Nice!', 68, '#e6ff8a', '#63c53a', '#2f7d1c', '#143f0c'),
    ('Sweet!', 66, '#ffd0dc', '#ff4a6c', '#c8103a', '#5c0a1c'),
    ('Super!', 66, '#d6fbff', '#38b9ff', '#0f62d0', '#052f6d'),
    ('Wow!', 70, '#fff6b0', '#ffc526', '#f07a0c', '#6b2a00'),
    ('Amazing!', 58, '#ecd9ff', '#a873ff', '#6a30c8', '#2f1262'),
    ('Legendary!', 51, '#fff6b0', '#ffb020', '#e0402c', '#5c0a1c'),
]


def main(out):
    def picture(name, width, height, *content):
        save(out, f'firstGame/{name}', width, height, *content)

    picture('bars/tasksbarPanelBg', 120, 96, beam())
    picture('bars/taskSeparator', 4, 48, rect(0, 0, 2, 48, 0, '#4a2608', op=0.8), rect(2, 0, 1.5, 48, 0, '#ffdf9e', op=0.5))
    picture('bars/starsbarBarBg', 60, 320, branch())
    picture('bars/starsbarProgressBg', 26, 280, meter(False))
    picture('bars/starsbarProgressbar', 26, 280, meter(True))
    picture('bars/starsbarStarPlaceholder', 52, 52, star_plate())
    picture('brightStar', 40, 38, lit_star())
    picture('bars/helper', 100, 100, tile())
    picture('bars/boosterAmountBg', 34, 34, berry())
    picture('bars/addButton3', 34, 34, plus_button(34, False))
    picture('bars/addButton2', 48, 48, plus_button(48, True))
    picture('bars/helperToolTipPointer', 30, 18, pointer())
    picture('panels/boosterToolTip', 320, 130, tip(320, 130, 20), birch_marks((18, 22, 12), (24, 28, 7), (288, 100, 14), (294, 94, 7)))
    picture('toolTip', 60, 60, tip(60, 60, 14, 3))
    picture('helpers/smash', 100, 100, mallet())
    picture('helpers/switch', 100, 100, twig_arrows())
    picture('helpers/dragon', 100, 100, dragon())
    picture('helpers/detonateAnimals', 100, 100, plunger())
    picture('bars/coinsBar2', 200, 60, counter(200, True))
    picture('bars/coinsBar3', 170, 60, counter(170, False))
    picture('bars/userCrownedAvatar', 60, 68, crowned_frame())
    picture('anonymous', 100, 100, nobody())
    for name, content in SIGNS.items():
        picture(f'panels/{name}', 80, 80, group(disc(), at(content, 48, 45), t='scale(.8333)'))
    picture('panels/alertSupport', 560, 380, panel(560, 380))
    picture('panels/goalAlertSupport', 90, 90, hanging_board())
    picture('panels/goalsbg', 420, 60, strip())
    picture('panels/checkedBox', 48, 48, check())
    for name in ('resumeButton', 'playOnButton'):
        picture(f'panels/{name}', 220, 76, drawing('art/firstGame/panels/okButton.svg'))
    picture('panels/skipButton', 150, 56, button(150, 56, ('#d99a52', '#a9652b', '#7c4218'), '#552b0c', '#3a1c06', '#ffdfa0'))
    picture('panels/sadPuffs', 150, 110, dandelion(47, 46, 36, 'sad', -7), dandelion(112, 60, 28, 'tired', 9))
    picture('panels/shockedPuff', 150, 110, dandelion(75, 46, 38, 'shocked', 3))
    picture('btnAdvFree', 110, 56, film_button())
    picture('panels/tutorialBox', 90, 90, tutorial_box())
    picture('panels/tutorialArrow', 60, 90, arrow())
    picture('closeHint00', 56, 56, finger(False))
    picture('closeHint01', 56, 56, finger(True))
    for i, praise in enumerate(PRAISE):
        picture(f'emessage{i}', 370, 120, word(*praise))


if __name__ == '__main__':
    main(sys.argv[1])
