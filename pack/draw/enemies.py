"""Animals and machines that live on the board, magic balls and move bombs."""
import sys

from lib.pieces_animals import *

SPARK = 'M0 -9C.8 -2 2 -.8 9 0C2 .8 .8 2 0 9C-.8 2 -2 .8 -9 0C-2 -.8 -.8 -2 0 -9Z'
TONES = {
    1: ('#ffb3c0', '#ff4468', '#7a0429'),
    2: ('#fff0a0', '#ffc526', '#8a4b00'),
    3: ('#c6f25a', '#3daa2c', '#0d5a22'),
    4: ('#b6f0ff', '#38b9ff', '#052f7d'),
    5: ('#ffe3ef', '#f78fb3', '#8c2f63'),
    6: ('#dcc0ff', '#a873ff', '#3e1a7a'),
}


# ---- snails -----------------------------------------------------------------------------------------


def snail(head_out):
    text = ground(42, 76, 35, 6)
    if head_out:
        return text + at(snail_body(), 40, 66) + at(snail_shell(), 32, 43) + at(snail_head(), 61, 66, 0.8)
    door = path('M-12 12C-13 2 -7 -4 1 -4C10 -4 15 3 14 12Z', '#2a1a08', '#7a2c10', 2.4)
    door += (
        circle(-3.5, 4.5, 3.2, '#f6ffc0')
        + circle(5.5, 4.5, 3.2, '#f6ffc0')
        + circle(-3, 5.2, 1.7, '#1a0c14')
        + circle(5, 5.2, 1.7, '#1a0c14')
    )
    return text + at(snail_shell(32), 42, 44) + at(door, 52, 63, 1.12)


def snail_nest():
    text = ground(42, 76, 36, 7)
    text += at(snail_shell(15), 25, 33, turn=-25) + at(snail_shell(15), 59, 33, turn=20) + at(snail_shell(17), 42, 27)
    bowl = 'M6 42C18 50 66 50 78 42C80 60 66 78 42 78C18 78 4 60 6 42Z'
    twigs = line(
        'M8 52C22 60 50 62 77 50M11 61C30 70 56 69 74 58M20 70C34 76 54 75 66 68M14 47L30 70M70 47L52 72M44 50L38 76', '#5a3212', 5, op=0.8
    )
    twigs += line('M8 51C22 59 50 61 77 49M11 60C30 69 56 68 74 57M14 46L30 69M70 46L52 71', '#d99a52', 1.8, op=0.85)
    text += path(bowl, lin('#a8713c', '#6b3d18')) + clip(twigs, path(bowl)) + line(bowl, '#3a1c08', 2.8)
    moss = 'M4 44C2 37 10 35 15 39C20 34 28 37 31 41C36 36 45 37 48 42C53 36 62 36 65 40C71 35 81 37 80 44C79 50 73 50 70 47C68 55 61 55 59 49C54 53 46 54 43 49C39 56 31 55 29 49C24 53 17 53 15 48C11 51 5 50 4 44Z'
    return (
        text
        + path(moss, lin('#b5e05a', '#4f9a34'), '#2b5a22', 2.4)
        + line('M10 41C13 39.5 16 41 18 42M38 41C41 39.5 43 41 45 43M66 41C69 39.5 72 40 74 42', '#e6ffa6', 2, op=0.8)
    )


def shell_breaks(t, i):
    """First frame: the whole shell, which also flies from the nest."""
    shell = at(snail_shell(29), 42, 42)
    if i == 0:
        return shell
    chip = path('M-7 -5L4 -7L8 2L1 7L-7 4Z', lin('#ffd890', '#ff8f42', '#c84a22'), '#7a2c10', 2.1) + line(
        'M-4 -2L3 -3.5', '#fff', 1.6, op=0.7
    )
    text = ''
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
        t * 0.97, [chip, circle(0, 0, 2.4, '#ffe6b0', '#7a2c10', 1.2)], 42, 42, 38, 3, count=11, size=(0.6, 1.05), start=12, fall=12
    )


# ---- pigs -------------------------------------------------------------------------------------------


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
        in_burrow(at(pig_head('awake' if t > 0.35 else 'resting'), 42, 40 + 56 * (1 - up), (2 - squash, squash))),
        42,
        72,
        0.82 + 0.18 * hole,
        pivot=(42, 72),
    )
    clod = ellipse(0, 0, 4, 3.2, SOIL, SOIL_RIM, 1.6)
    return text + (scatter(t * 1.1, [clod], 42, 62, 38, 5, count=9, start=24, fall=10, size=(0.6, 1)) if t < 0.9 else '')


def pig_eats(t, i):
    """Three bites, then a contented face."""
    if i == 7:
        return pig('awake')
    return in_burrow(at(pig_head('eating', math.cos(i * 2.1)), 42, 40 + 1.2 * math.sin(i * 2.1)))


def dizzy_stars(t, i):
    """Loop: the eighth frame leads back to the first."""
    star_ = path(star(0, 0, 9, 4.4, radius=1.6), rad('#fff7b0', '#ffd22e', '#f79a12'), '#8a4b00', 2)
    text = ''
    places = sorted((math.sin(a), math.cos(a)) for a in (2 * math.pi * (k / 4 + i / 32) for k in range(4)))
    text += ellipse(42, 20, 29, 8.5, None, '#fff6c0', 1.8, op=0.5)
    for near, side in places:
        text += at(star_, 42 + 29 * side, 20 + 8.5 * near, 0.82 + 0.22 * near, 20 * side)
    return text


# ---- magic balls ------------------------------------------------------------------------------------


def glass(x=42, y=46, r=33, inside=''):
    text = circle(x, y, r, '#1c3a6a', op=0.4, blur=1.8, t='translate(0 3)') + circle(
        x, y, r, rad('#ffffff*0.75', '#cfeaff*0.5', '#8fb8f0*0.62', '#5a7fd0*0.85', cx=0.4, cy=0.36, r=0.72)
    )
    text += (
        inside
        + circle(x, y, r, halo('#fff*0', '#e6f4ff*0.05@0.78', '#e6f4ff*0.6@0.93', '#fff*0.85'))
        + circle(x, y, r, None, '#2a4a86', 2.7)
    )
    k = r / 33
    text += at(gloss('M-27 -6C-26 -20 -14 -28 -3 -28C2 -28 2 -24 -3 -23C-14 -21 -20 -14 -21 -5C-22 0 -27 -1 -27 -6Z', 1, 0.45), x, y, k)
    return text + at(glint(17, 20, 6, 3, -42, 0.85), x, y, k)


def curl():
    """Golden curl like a question mark."""
    d = 'M-7 -6C-8 -17 9 -18 9 -8C9 -2 1 -2 1 5'
    text = line(d, '#6b3400', 10) + circle(1, 12.5, 5, '#6b3400')
    return text + line(d, '#ffc526', 5.2) + circle(1, 12.5, 2.7, '#ffc526') + line('M-6 -8C-5 -14 3 -15 6 -11', '#fff6c4', 2)


def magic_ball(colour):
    return glass(inside=at(gem(colour), 42, 48, 0.64, pivot=(42, 42))) + at(curl(), 61, 20.5, 0.95, 12)


def sparkles(t, i):
    """Five stars run round the ball: a fifth of a turn in ten frames."""
    text = ''
    for k in range(5):
        a = math.radians(k * 72 + i * 7.2)
        for back, size in ((0, 1), (0.2, 0.55), (0.36, 0.3)):
            text += at(
                path(SPARK, '#fff' if not back else '#fff3b0'),
                42 + 32.5 * math.cos(a - back),
                43.5 + 32.5 * math.sin(a - back),
                size * (0.76 + 0.16 * math.sin(2 * a)),
                op=1 - back * 1.6,
            )
    return text


def glass_breaks(t, i):
    shard = path('M-6 -7L7 -4L2 8Z', lin('#ffffff*0.95', '#9fc4f5*0.85'), '#2a4a86', 1.9)
    thin = path('M-8 -2L8 -4L5 3Z', lin('#ffffff*0.95', '#c0dcff*0.85'), '#2a4a86', 1.8)
    if i == 0:
        return glass(55, 59)
    ball = at(glass(0, 0), 55, 59, 1 + 0.2 * t, op=round(1 - ramp(t, 0.02, 0.3), 2))
    light = circle(55, 57, 52, halo('#fff', '#e6f2ff*0.75@0.4', '#a9c9ff*0'), op=round(1 - ramp(t, 0.15, 0.85), 2))
    return (
        light + ball + scatter(t * 0.97, [shard, thin, path(SPARK, '#fff')], 55, 57, 50, 5, count=16, size=(0.8, 1.35), start=18, fall=14)
    )


# ---- move bombs -------------------------------------------------------------------------------------


def moves_bomb(colour):
    """The piece with a fuse; the dark plate in the slot's very middle takes the number."""
    fuse = 'M55 16C58 7 66 5 71 9'
    text = at(gem(colour), 42, 43, 0.95, pivot=(42, 42))
    text += line(fuse, '#3a1c06', 7.5) + line(fuse, '#e9b968', 3.6) + line(fuse, '#8f5220', 3.6, stroke_dasharray='1.6 3.4', cap='butt')
    flame = path(star(0, 0, 12, 5.5, 8, radius=1), rad('#fff', '#ffe05a', '#ff8a1c', cx=0.5, cy=0.5, r=0.55), '#b83208', 1.8) + circle(
        0, 0, 3.2, '#fff'
    )
    text += at(flame, 71.5, 12.5, 0.93)
    text += circle(42, 42, 18, lin('#4a5578', '#1c2238'), '#0c1020', 2.4) + circle(42, 42, 15.4, None, '#ffd23f', 2)
    return text + line('M31 36C33 31 37.5 29 42 29', '#fff', 2, op=0.6)


def bomb_splash(t, i):
    """Light grey, coloured by the program."""
    drop = path(
        'M0 -10C2 -6 8 -1 8 4C8 8.5 4.5 10.5 0 10.500C-4.5 10.5 -8 8.5 -8 4C-8 -1 -2 -6 0 -10Z', lin('#ffffff', '#d5dade'), '#8f989e', 2.2
    )
    t = 0.05 + 0.92 * t
    grow = ease_out(t, 2.6)
    blot = path(
        star(55, 55, 46 * grow, 30 * grow, 11, turn=20 * t, radius=9),
        rad('#ffffff', '#eef1f3', '#cfd6da', cx=0.42, cy=0.38, r=0.7),
        '#98a2a8',
        2.6,
        op=round(1 - ramp(t, 0.22, 0.72), 2),
    )
    light = circle(55, 55, 54 * grow, halo('#fff*0.95', '#fff*0.4@0.6', '#fff*0'), op=round(1 - ramp(t, 0.2, 0.9), 2))
    return (
        light
        + blot
        + scatter(
            t, [drop, circle(0, 0, 4.4, '#f2f4f5', '#98a2a8', 1.9)], 55, 55, 49, 7, count=15, size=(0.75, 1.3), start=14, fall=12, spin=90
        )
    )


# ---- mushrooms --------------------------------------------------------------------------------------


def mushroom(x, y, scale):
    """One sleeping mushroom of the family's master."""
    inside = re.search(r'<g transform="translate\(42 46\) scale\(1.12\)">(.*)</g>', drawing('art/game15/gems/mushroom1.svg'), re.S)[1]
    return at(inside, x, y, scale)


def stump():
    """What a mushroom turns to: stone, asleep for good."""
    stone, rim = lin('#dbe6e0', '#a5b5b2@0.4', '#62757a'), '#2c3b42'
    d = 'M20 40C20 52 19 62 13 71C12 79 72 79 71 71C65 62 64 52 64 40Z'
    text = (
        ground()
        + path(d, stone, rim, 2.7)
        + line('M24 48C24 56 23 62 20 68', '#fff', 3, op=0.6)
        + line('M58 52L55 59L60 64', rim, 2.2, op=0.8)
    )
    text += (
        ellipse(42, 38, 25, 11, lin('#eef4f0', '#b3c1be'), rim, 2.7)
        + ellipse(42, 38, 16, 6.4, None, '#7d8f92', 1.8)
        + ellipse(42, 38, 7.5, 2.8, None, '#7d8f92', 1.8)
    )
    text += line('M30 58C32 61 36 61 38 58M46 58C48 61 52 61 54 58M40 66C41 67.5 43 67.5 44 66', rim, 2.3)
    moss = 'M0 4.500C2 -3 15 -4 22 -1.500C25 3.5 17 5 14 3.500C11 9 6 8 6 5C3 8 -1 8 0 4.500Z'
    return text + path(moss, lin('#a8dc5a', '#4f9a34'), '#2b5a22', 2, t='translate(17 29)')


def spore():
    """Flying spore: a baby mushroom under a dandelion's parachute."""
    hairs = ''.join(f'M25 26L{num(25 + 21 * math.sin(a))} {num(24 - 19 * math.cos(a))}' for a in (-1.25, -0.8, -0.4, 0, 0.4, 0.8, 1.25))
    tips = ''.join(circle(25 + 21 * math.sin(a), 24 - 19 * math.cos(a), 3.1, '#fff', '#8a6a4a', 1.3) for a in (-1.25, -0.8, -0.4, 0, 0.4, 0.8, 1.25))
    text = circle(25, 22, 22, halo('#fff0c8*0.7', '#ffdc9a*0'))
    text += line(hairs, '#8a6a4a', 3.2) + line(hairs, '#fff', 1.6) + tips
    text += path('M21 35C21.5 39 20 42 19.5 45C20 48.5 30 48.5 30.5 45C30 42 28.5 39 29 35Z', '#fff0d0', '#57260c', 2)
    d = 'M12.5 35C12.5 27 18 23.5 25 23.5C32 23.5 37.5 27 37.5 35C37.5 39 12.5 39 12.5 35Z'
    text += path(d, rad('#f2b476', '#b8692f', '#7d3b16', cx=0.36, cy=0.22), '#57260c', 2.4)
    return text + ellipse(28, 28, 2.2, 1.7, '#ffe7b8') + ellipse(32.5, 33, 1.8, 1.5, '#ffe7b8') + line('M16.5 32C17 29.5 19 28 21.5 27.5', '#fff', 2, op=0.8)


def crumbles(x, tones, rim, seed):
    """Bits and dust where the shrunken picture was."""
    bit = path('M-7 1C-7 -6 6 -8 8 -1C8 5 -6 7 -7 1Z', rad(*tones), rim, 2.1) + line('M-3.5 -2C-1.5 -4 2 -4 4 -3', '#fff', 1.6, op=0.7)
    small = circle(0, 0, 3.4, tones[1], rim, 1.7)
    dust = circle(0, 0, 9, halo(f'{tones[0]}*0.8', f'{tones[0]}*0.5@0.6', f'{tones[0]}*0'))

    def draw(t, i):
        t = 0.08 + 0.88 * t
        return scatter(t, [dust], x, 46, 28, seed + 1, count=8, size=(1.2, 1.7), start=8, fall=-6, spin=0) + scatter(
            t, [bit, small], x, 44, 34, seed, count=13, size=(0.8, 1.3), start=8, fall=18
        )

    return draw


# ---- pitcher plants and nets ------------------------------------------------------------------------


def pitcher(marks=3):
    """Mouth up, round the slot's middle; yellow marks show how full it is."""
    rim = '#14501c'
    leaf = path('M0 0C-12 2 -24 -4 -28 -15C-16 -18 -3 -12 0 0Z', lin('#a5ea4a', '#3d9a2c'), rim, 2.5) + line(
        'M-3 -3C-10 -5 -17 -9 -23 -13', '#e6ffa6', 1.8
    )
    text = at(leaf, -6, 33, 0.95, -14) + at(leaf, 6, 33, (-0.95, 0.95), 14)
    d = 'M-15 -21C-14 -10 -24 0 -24 13C-24 27 -13 34 0 34C13 34 24 27 24 13C24 0 14 -10 15 -21Z'
    blots = ''.join(
        ellipse(x, y, a, b, '#c8386a', op=0.55) for x, y, a, b in ((-15, 12, 4, 5), (15, 20, 4, 3.4), (-10, 26, 3, 2.4), (17, 6, 2.4, 3.4))
    )
    text += (
        path(d, rad('#d6f77a', '#74c93a', '#2f8a2c', cx=0.36, cy=0.3))
        + clip(blots + line(d, '#0d4a1c', 8, t='translate(-2 -3)', op=0.25), path(d))
        + line(d, rim, 2.8)
    )
    for k in range(3):
        text += circle(0, 23 - k * 11, 4.2, rad('#fffbd0', '#ffd23f', '#f08c0c') if k < marks else '#2a5a1c', rim, 2)
    text += ellipse(0, -22, 21, 10.5, rad('#ffb3cc', '#f0568a', '#a81a4e'), '#6b0c30', 2.8) + ellipse(
        0, -22.5, 13, 5.4, '#3a0a1c', '#6b0c30', 2
    )
    return text + line('M-17 -25C-14 -29.5 -7 -31 0 -31', '#fff', 2.4, op=0.85) + line('M-19 10C-18 3 -13 -2 -12 -8', '#fff', 3.2, op=0.6)


def spitter(number):
    return at(pitcher(), 42, 42, 0.9, 45 * (number - 1))


def turntable():
    text = (
        ground(42, 46, 41, 38, 0.5)
        + circle(42, 42, 39.5, rad('#f7c577', '#c98a3a', '#8f5220', cx=0.5, cy=0.5, r=0.55), '#4a2608', 2.8)
        + circle(42, 42, 35.5, None, '#ffe2a0', 1.8, op=0.7)
    )
    arrow = path(
        'M-13 -29.500C-5 -33 4 -33 10 -30L12 -34.500L18.5 -25L7.5 -22.500L9 -26.500C4 -28.5 -4 -28.5 -10 -25.500Z',
        '#fff3c4',
        '#4a2608',
        1.9,
    )
    text += ''.join(at(arrow, 42, 42, 0.98, turn) for turn in (0, 90, 180, 270))
    return text + circle(42, 42, 19, lin('#8f5220', '#5a2f0e'), '#4a2608', 2)


def pot():
    outer = box(5, 5, 74, 74, 12)
    text = (
        path(outer, '#08140f', op=0.5, blur=2, t='translate(0 3)')
        + path(outer, lin('#e8925a', '#c0602e', '#8a3c18'), '#4a1c08', 2.8)
        + line(box(9, 9, 66, 66, 9), '#ffd0a0', 1.8, op=0.6)
    )
    text += path(box(15, 15, 54, 54, 9), lin('#3a1f0c', '#6b4220'), '#4a1c08', 2.2)
    return text + ''.join(circle(x, y, 2.6, '#ffd0a0', '#4a1c08', 1.6) for x in (12, 72) for y in (12, 72))


def net(size, grown=1.0, holes=()):
    """Square net round (0, 0) with a weight at each corner; it bulges as it opens."""
    half, lines = size / 2, ''

    def bow(s, u):
        return s * (1 + 0.16 * grown * (1 - (u / half) ** 2))

    for k in range(-2, 3):
        s = k / 2 * half
        for j in range(4):
            a, b = (-half + j * half / 2, -half + (j + 1) * half / 2)
            if (k, j) in holes:
                continue
            lines += f'M{num(bow(s, a))} {num(a)}Q{num(bow(s, (a + b) / 2))} {num((a + b) / 2)} {num(bow(s, b))} {num(b)}M{num(a)} {num(bow(s, a))}Q{num((a + b) / 2)} {num(bow(s, (a + b) / 2))} {num(b)} {num(bow(s, b))}'
    text = line(lines, '#1c3a2a', 5, op=0.85) + line(lines, '#e6f7d0', 2.3)
    weight = circle(0, 0, 5, rad('#ffffff', '#b5d98a', '#5a9a4a'), '#1c3a2a', 2)
    return text + ''.join(at(weight, x, y, min(1, size / 50)) for x in (-half, half) for y in (-half, half))


def net_flies(t, i):
    """A quarter of a turn in six frames, so that it loops."""
    return at(net(30 + 1.5 * math.sin(i * math.pi / 3), 1), 30, 30, 1, 15 * i)


def net_lands(t, i):
    """Opens out, slaps on the piece, stays."""
    grow = ease_out(0.25 + t * 1.1, 2)
    spring = 1 + 0.1 * math.sin(math.pi * ramp(t, 0.45, 1))
    return at(net(62, 1), 42, 42, min(1.04, grow * spring), 40 * (1 - ramp(t, 0, 0.7)))


def net_tears(t, i):
    if i == 0:
        return at(net(62, 1), 42, 42)
    order = [
        (0, 1),
        (0, 2),
        (1, 1),
        (-1, 2),
        (1, 2),
        (-1, 1),
        (0, 0),
        (0, 3),
        (2, 1),
        (-2, 2),
        (1, 0),
        (-1, 3),
        (2, 2),
        (-2, 1),
        (1, 3),
        (-1, 0),
    ]
    text = at(net(62, 1, set(order[: i * 3])), 42, 42 + 6 * t * t, (1, 1 - 0.12 * t), op=round(1 - ramp(t, 0.35, 0.95), 2))
    thread = line('M-7 2C-3 -4 3 4 7 -2', '#1c3a2a', 4.4, op=0.85) + line('M-7 2C-3 -4 3 4 7 -2', '#e6f7d0', 2)
    return text + scatter(
        t * 0.96, [thread, circle(0, 0, 2.6, '#b5d98a', '#1c3a2a', 1.5)], 42, 42, 38, 4, count=12, size=(0.7, 1.15), start=12, fall=14
    )


# ---- caterpillar and cocoon ---------------------------------------------------------------------------


def caterpillar_spins(t, i):
    """Once round the piece, a white thread behind it; at the end it slips away."""
    turn = 2 * math.pi * 1.05 * t - 2.4
    thread = ''
    if i:
        angles = [-2.4 + (turn + 2.4) * k / (3 * i) for k in range(3 * i + 1)]
        d = 'M' + 'L'.join(
            f'{num(35 + (25 + 1.6 * math.sin(5 * a)) * math.cos(a))} {num(37 + (23 + 1.6 * math.sin(5 * a)) * math.sin(a))}' for a in angles
        )
        d += 'M' + 'L'.join(f'{num(35 + 20 * math.cos(a))} {num(37 + 25 * math.sin(a + .2))}' for a in angles)
        thread = line(d, '#7a86a8', 4, op=0.6) + line(d, '#fff', 2.2)
    places = [turn - (5 - k) * 0.34 - 0.05 * math.sin(i * 2.2 + k) for k in range(6)]
    body = [(35 + 23.5 * math.cos(a), 37.5 + 21 * math.sin(a)) for a in places]
    return thread + fade(at(caterpillar(body), 35, 35, 0.86, pivot=(35, 35)), round(1 - ramp(t, 0.8, 1.04), 2))


COCOON = 'M35 2C50 2 61 16 61 35C61 55 50 68 35 68C20 68 9 55 9 35C9 16 20 2 35 2Z'
COCOON_RIM = '#5a6488'


def cocoon(cracks=0):
    bands = ''.join(f'M4 {y}C20 {y + 9} 48 {y + 8} 66 {y - 4}' for y in range(4, 74, 8))
    more = ''.join(f'M4 {y}C22 {y - 7} 50 {y - 2} 66 {y + 9}' for y in range(12, 70, 16))
    text = path(COCOON, rad('#ffffff', '#f2f5fc', '#c3cde4', cx=0.36, cy=0.26))
    text += clip(
        line(bands, '#aab6d4', 2, op=0.8) + line(more, '#aab6d4', 1.6, op=0.55) + line(COCOON, '#5a6488', 9, t='translate(-2 -3)', op=0.22),
        path(COCOON),
    ) + line(COCOON, COCOON_RIM, 2.5)
    text += line('M25 37C27 40 31 40 33 37M39 37C41 40 45 40 47 37M33.5 45C35 46.5 37 46.5 38.5 45', COCOON_RIM, 2.3) + line(
        'M16 28C17 18 23 11 31 9.5', '#fff', 3.4, op=0.9
    )
    places = ('M50 8L44 15L50 20L45 27M44 15L38 16', 'M12 46L20 48L21 55L28 58M20 48L24 44', 'M58 44L50 47L51 54L44 60M50 47L46 43')
    for k in range(cracks):
        text += line(places[k], '#39415f', 4.2, op=0.9) + line(places[k], '#ffe9a0', 1.6)
    return text


def cocoon_closes(t, i):
    """The winding runs up from below until the crown is shut."""
    top = 66 - 70 * ease_out(t * 1.02, 1.4)
    edge = f'M-5 {num(top + 5)}C15 {num(top - 6)} 45 {num(top + 12)} 75 {num(top)}V80H-5Z'
    strands = clip(
        line('M8 20C24 30 46 28 62 16M8 34C24 44 46 42 62 30M10 48C26 58 44 56 60 44M14 12C24 18 44 18 56 8', '#7a86a8', 3.6, op=0.6)
        + line('M8 20C24 30 46 28 62 16M8 34C24 44 46 42 62 30M10 48C26 58 44 56 60 44M14 12C24 18 44 18 56 8', '#fff', 2.2),
        path(COCOON),
    )
    wobble = 1 - 0.04 * math.sin(math.pi * ramp(t, 0.7, 1))
    whole = cocoon() if i == 7 else fade(strands, min(1, 0.35 + t * 1.6)) + clip(cocoon(), path(edge))
    return at(whole, 35, 66, (2 - wobble, wobble), pivot=(35, 66))


def cocoon_cracks(before):
    """It shakes; the next crack springs open half way."""

    def draw(t, i):
        shake = 7 * math.sin(t * 2 * math.pi * 1.5) * (1 - t)
        light = circle(
            *((47, 16), (20, 51))[before],
            12,
            halo('#fff6b0*0.95', '#ffd23f*0'),
            op=round(math.sin(math.pi * ramp(t, 0.2, 1)), 2),
        )
        return at(cocoon(before + (i >= 2)) + light, 35, 66, 0.99, shake, (35, 66))

    return draw


def cocoon_opens(t, i):
    """The last crack: the halves fall open, a butterfly rises."""
    if i == 0:
        return at(cocoon(2), 35, 66, 0.99, 0, (35, 66))
    halves = ''
    for side, cut in (
        (-1, 'M-10 -10H35L41 8L32 20L40 33L31 46L39 58L34 80H-10Z'),
        (1, 'M80 -10H35L41 8L32 20L40 33L31 46L39 58L34 80H80Z'),
    ):
        halves += at(
            clip(cocoon(3), path(cut)), 35, 66, 1 - 0.42 * ease_out(t), side * 34 * ease_out(t), (35, 66), round(1 - ramp(t, 0.4, 1.02), 2)
        )
    glow = circle(
        35, 34, 32, halo('#fffbe0*0.95', '#ffe27a*0.6@0.5', '#ffc830*0'), op=round(math.sin(math.pi * min(1, t * 1.05)), 2)
    )
    beat = (0.3, 0.62, 1, 0.55, 0.95, 0.6)[i]
    flier = at(gem(6), 35, 36 - 10 * t, (0.58 * beat, 0.58), 6 * math.sin(i), (42, 42), round(1 - ramp(t, 0.75, 1.12), 2))
    return glow + halves + flier


# ---- turntables under pieces --------------------------------------------------------------------------


def spinner(right, tones, rim, light):
    """Over two by two slots; the same after each quarter turn, so it carries no light from one side."""
    text = path(box(3, 3, 162, 162, 34), '#08140f', op=0.5) + path(box(4, 4, 160, 160, 33), rad(*tones, cx=0.5, cy=0.5, r=0.72), rim, 3.4)
    text += (
        line(box(9, 9, 150, 150, 28), light, 2.2, op=0.6)
        + circle(84, 84, 68, None, rim, 2, op=0.35)
        + circle(84, 84, 58, None, rim, 2, op=0.25)
        + circle(84, 84, 22, None, rim, 2, op=0.3)
    )
    arrow = path('M-27 -57C-12 -65 8 -65 22 -59L26 -69L42 -49L18 -42L21 -50C8 -55 -10 -54 -22 -47Z', light, rim, 3)
    text += ''.join(at(arrow, 84, 84, (1 if right else -1, 1), turn) for turn in (0, 90, 180, 270))
    return (
        text
        + circle(84, 84, 11, tones[0], rim, 2.6)
        + circle(84, 84, 4, rim)
        + ''.join(circle(84 + x, 84 + y, 4, tones[0], rim, 2.2) for x in (-66, 66) for y in (-66, 66))
    )


# ---- colour baskets -----------------------------------------------------------------------------------

BASKET_RIM = '#5a2e0a'


def weave(x, y, width, height, lean, row=11, brick=19):
    """Woven wall between two leaning sides."""
    wall = f'M{x} {y}H{x + width}L{num(x + width - lean)} {y + height}C{num(x + width - lean - 3)} {y + height + 3} {num(x + lean + 3)} {y + height + 3} {num(x + lean)} {y + height}Z'
    text, k = rect(x - 2, y, width + 4, height + 4, 0, '#7a4217'), 0
    top = y
    while top < y + height + 2:
        left = x - brick * (0.5 if k % 2 else 0)
        while left < x + width:
            text += rect(left, top, brick, row, row * 0.42, lin('#e0a05a', '#b06a2c'), '#6b3a12', 1.7) + line(
                f'M{num(left + row * .4)} {num(top + row * .3)}h{num(brick - row * .9)}', '#fff', 1.6, op=0.4
            )
            left += brick
        top, k = top + row, k + 1
    return clip(text, path(wall)) + line(wall, BASKET_RIM, 2.8)


def basket_back(size):
    """Handle, dark inside and the far rim."""
    k = size / 168
    handle = 'M30 84C30 28 56 12 84 12C112 12 138 28 138 84'
    text = (
        ground(84, 158, 72, 10, 0.6)
        + line(handle, BASKET_RIM, 15)
        + line(handle, '#d99a52', 9.5)
        + line(handle, '#ffe0a0', 3, t='translate(-1.5 -2)', op=0.8)
    )
    text += path('M14 78C14 66 154 66 154 78L142 112H26Z', lin('#3a1f0c', '#5a3214'), BASKET_RIM, 3) + line(
        'M16 77C30 68 138 68 152 77', '#c98a3a', 5, op=0.9
    )
    return at(text, scale=k) if k != 1 else text


def basket_front(width, height):
    """The near wall with its thick rim; drawn for 168 x 90."""
    text = (
        weave(15, 10, 138, 70, 15, 14, 24)
        + rect(6, 3, 156, 17, 8.5, lin('#ffe0a0', '#d99a4a'), BASKET_RIM, 3)
        + line('M16 8H148', '#fff', 3, op=0.7)
    )
    return group(text, t=f'scale({num(width / 168, 3)} {num(height / 90, 3)})') if width != 168 else text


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
        path(d, '#1a0f04', op=0.4, t='translate(0 1.5)')
        + path(d, lin(mix(light, tone, 0.45), mix(tone, dark, 0.25)), '#fff', 2.6)
        + line(box(1.7, 1.7, 36.6, 29.6, 10.8), dark, 1.5)
        + line('M10 7.500H28', '#fff', 2.4, op=0.55)
    )


def tick():
    text = circle(17, 17, 14.5, rad('#a9ec62', '#55b531', '#2f7d1c'), '#143f0c', 2.5) + gloss(
        'M6 14C8 6 26 6 28 14C22 10 12 10 6 14Z', 0.7, 0.2
    )
    return text + line('M10 17.500L15 22.500L24.5 11.5', '#143f0c', 7.4) + line('M10 17.500L15 22.500L24.5 11.5', '#fff', 4.4)


# ---- the hollow tree ------------------------------------------------------------------------------------


def tree():
    """Two slots high; the berries swell in its wide mouth."""
    rim = '#3a1c08'
    text = ground(42, 158, 38, 8)
    crown = 'M14 40C2 36 4 20 15 19C14 7 30 1 38 8C46 -1 63 4 64 15C77 15 83 31 72 39C66 46 20 47 14 40Z'
    trunk = 'M18 34C21 60 17 92 14 118C12 136 8 148 3 157C12 162 20 157 25 160C34 164 50 164 59 160C64 157 72 162 81 157C76 148 72 136 70 118C67 92 63 60 66 34Z'
    bark = line(
        'M24 50C26 70 22 90 21 108M60 52C59 66 62 80 63 92M34 44C34 52 33 58 32 62M50 44C51 50 51 56 52 60M20 132C19 142 16 150 13 154M64 132C65 142 68 150 71 154M42 146C42 152 41 156 40 158',
        rim,
        2.4,
        op=0.5,
    )
    text += (
        path(trunk, lin('#8f5424', '#d3934e', '#b56a2c', '#7a431a', x2=1, y2=0))
        + clip(bark + line(trunk, rim, 9, t='translate(-2 -3)', op=0.25), path(trunk))
        + line(trunk, rim, 3)
    )
    text += solid(crown, ('#c6f25a', '#63c53a', '#2f8a2c'), '#0d5a22', 2.8) + line(
        'M18 27C19 19 25 15 30 16M45 12C49 8 55 9 58 13', '#f0ffc0', 3, op=0.8
    )
    for side in (-1, 1):
        text += eye(42 + side * 12, 68, 7.6, ('#c6f25a', '#4f9a24', '#16400c'), rim, (side * -0.1, 0.1)) + line(
            f'M{42 + side * 7} 54.5Q{42 + side * 13} 50 {42 + side * 19} 54.5', rim, 3.2
        )
    text += path('M42 74C46 74 48 82 47 86C45 89 39 89 37 86C36 82 38 74 42 74Z', '#c07a3a', rim, 2.2)
    mouth = 'M17 112C17 96 28 93 42 93C56 93 67 96 67 112C67 128 56 134 42 134C28 134 17 128 17 112Z'
    text += path(mouth, lin('#e0a05a', '#a8642a'), rim, 2.8) + ellipse(42, 113.5, 19.5, 15.5, lin('#1f0e05', '#3a1f0c'), rim, 2.4)
    return text + line('M22 108C23 100 30 97 38 96.5', '#fff3d0', 2.8, op=0.8)


# ---- bull, wasp, doll -----------------------------------------------------------------------------------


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
    straw = line('M-9 0H9', STRAW_RIM, 4.6) + line('M-8 0H8', '#f0c95a', 2.2)
    button = circle(0, 0, 5.4, rad('#fff', '#38b9ff', '#1b66c0'), '#052f7d', 1.8) + line('M-2 -2L2 2M2 -2L-2 2', '#fff', 1.3)
    ribbon = line('M-6 2C-2 -4 2 4 7 -2', '#6b1a2c', 4.6) + line('M-6 2C-2 -4 2 4 7 -2', '#e2384d', 2.3)
    u = ramp(t, 0, 0.45)
    body = at(doll(), 55, 92, (1 + 0.2 * u, 1 - 0.55 * u), pivot=(42, 79), op=round(1 - ramp(t, 0.14, 0.42), 2))
    dust = circle(55, 60, 49, halo('#fff6c8*0.9', '#f7dc8a*0.55@0.5', '#f0c95a*0'), op=round(1 - ramp(t, 0.1, 0.8), 2))
    return (
        dust + body + scatter(t * 0.97, [straw, straw, button, straw, ribbon], 55, 58, 49, 6, count=20, size=(0.8, 1.25), start=16, fall=22)
    )


def doll_bar():
    return path(box(1.5, 1.5, 97, 25, 12), lin('#7a4a1e', '#4a2810'), '#2a1406', 2.6) + path(box(7, 7, 86, 14, 6.5), '#22100a')


def main(out):
    def picture(name, width, height, *content):
        save(out, name, width, height, *content)

    def sequence(name, count, width, height, draw, first=0):
        frames(out, name, count, width, height, draw, first)

    picture('game11/gems/tortoise1', 84, 84, snail(False))
    picture('game11/gems/tortoise2', 84, 84, snail(True))
    picture('game11/gems/tortoisenest', 84, 84, snail_nest())
    sequence('game11/gems/tortoisebreak_', 8, 84, 84, shell_breaks)

    picture('game12/gems/pig', 84, 84, pig('awake'))
    picture('game12/gems/pig2', 84, 84, pig('resting'))
    picture('game12/gems/pigstun', 84, 84, pig('dizzy'))
    picture('game12/gems/molestunned', 84, 84, pig('dizzy'))
    sequence('game12/gems/moleappear', 8, 84, 84, pig_appears)
    sequence('game12/gems/moleeating', 8, 84, 84, pig_eats)
    sequence('game12/gems/molestars', 8, 84, 40, dizzy_stars)

    for colour in range(1, 7):
        light, tone, dark = TONES[colour]
        picture(f'game13/gems/magicBall{colour}', 84, 84, magic_ball(colour))
        picture(
            f'game13/gems/magicLight{colour}',
            100,
            100,
            circle(50, 52, 48, halo('#fff*0.9', f'{light}*0.85@0.45', f'{tone}*0.45@0.75', f'{tone}*0')),
        )
        picture(f'game14/gems/movesBomb{colour}', 84, 84, moves_bomb(colour))
    sequence('game13/effects/magicBallEffect', 10, 84, 84, sparkles)
    sequence('game13/effects/magicBallBreak', 8, 110, 110, glass_breaks)
    sequence('game14/gems/movesbombsplash', 8, 110, 110, bomb_splash)

    picture('game15/gems/mushroom0', 84, 84, stump())
    picture('game15/gems/mushroom2', 84, 84, ground(), mushroom(29, 40, 0.88), mushroom(57.5, 53, 0.76))
    picture('game15/gems/mushroomitem', 50, 50, spore())
    sequence('game15/gems/mbreak', 6, 84, 84, crumbles(37, ('#f0c08a', '#b8692f', '#7d3b16'), '#57260c', 3))
    sequence('game15/gems/mstbreak', 6, 84, 84, crumbles(40, ('#eef4f0', '#a5b5b2', '#62757a'), '#2c3b42', 8))

    picture('game16/gems/mole', 84, 84, mole_hole(), at(mole_body(), 42, 56), at(mole_paws(), 42, 56))
    picture('game16/gems/molehole', 84, 84, mole_hole())
    for number in range(1, 9):
        picture(f'game16/gems/spitter{number}', 84, 84, spitter(number))
    picture('game16/gems/spitterstandR', 84, 84, turntable())
    picture('game16/gems/spitterstandS', 84, 84, pot())
    sequence('game16/effects/cannonprojectile', 6, 60, 60, net_flies)
    sequence('game16/effects/projectileland', 7, 84, 84, net_lands)
    sequence('game16/effects/netbreakiing', 7, 84, 84, net_tears)
    sequence('game16/gems/caterpillar_', 10, 70, 70, caterpillar_spins)
    sequence('game16/gems/cocoonbuilt', 8, 70, 70, cocoon_closes)
    sequence('game16/gems/cocoon32_', 6, 70, 70, cocoon_cracks(0))
    sequence('game16/gems/cocoon21_', 6, 70, 70, cocoon_cracks(1))
    sequence('game16/gems/cocoon10_', 6, 70, 70, cocoon_opens)

    picture('game17/gems/spinCW', 168, 168, spinner(True, ('#ffdc9a', '#e0a050', '#a8642a'), '#5a2e0a', '#fff6d8'))
    picture('game17/gems/spinCCW', 168, 168, spinner(False, ('#c98a8a', '#8f4a4e', '#5a2630'), '#2e0f18', '#ffe0d0'))
    picture('game17/gems/cbasket', 168, 168, big_basket())
    picture('game17/gems/cbasketsmall', 84, 84, small_basket())
    picture('game17/gems/cbasketback', 168, 168, basket_back(168))
    picture('game17/gems/cbasketfront', 168, 90, basket_front(168, 90))
    picture('game17/gems/cbasketsmallback', 84, 84, basket_back(84))
    picture('game17/gems/cbasketsmallfront', 84, 46, basket_front(84, 46))
    for colour in range(1, 7):
        picture(f'game17/gems/cbasketsmallGems{colour}', 50, 50, at(gem(colour), 25, 25, 0.59, pivot=(42, 42)))
        picture(f'game17/gems/cbi{colour}', 40, 34, plate(colour))
    picture('game17/gems/cbchecker', 34, 34, tick())
    picture('game17/gems/wbucket', 84, 168, tree())
    picture('game17/gems/bull', 84, 84, bull())
    picture('game17/gems/minion', 84, 84, wasp())
    picture('game17/gems/minionGenerator', 84, 84, wasp_nest(), at(nest_eyes(), 42, 48))
    picture('game17/gems/vodoo', 84, 84, doll())
    picture('game17/gems/vdollhpbar', 100, 28, doll_bar())
    picture(
        'game17/gems/vdollhpmeter',
        84,
        12,
        path(box(0, 0, 84, 12, 6), lin('#ff9a8a', '#f2303c', '#b00f26')),
        rect(5, 2.2, 74, 3, 1.5, '#fff', op=0.65),
    )
    sequence('game17/gems/vdollkill_', 8, 110, 110, doll_falls)


if __name__ == '__main__':
    main(sys.argv[1])
