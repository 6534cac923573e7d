"""Shop, daily bonus and its slot machine."""

from lib import ui_icons as icons
from lib.ui_parts import (
    DARK,
    GREEN,
    HEART,
    PAPER,
    badge,
    check,
    coin,
    heart,
    honey_frame,
    leaf,
    paper,
    plus_badge,
    small_star,
)
from lib.ui_panels import row
from lib.ui_scene import toadstool
from lib.canvas import picture
from lib.pen import *

WOOD_RIM = "#5a2e0a"


# ---- packs: the same steps for both currencies


def gold_piece(p, x, y, size, turn=0, flat=1.0):
    """A coin without shadows, since there are many; `flat` below 1 lies down."""
    with p.at(x, y, (size / 40, size / 40 * flat), turn):
        if flat < 1:
            p.circle(0, 9, 18, "#b8660a", "#7a3f00", 3)
        p.circle(0, 0, 18, rad("#fff3a0", "#ffcb2e", "#f0980e"), "#7a3f00", 3)
        p.circle(0, 0, 12, None, "#c87408", 2.2)
        p.path("M-5 6C-9 -1 -3 -8 6 -7C8 1 2 8 -5 6Z", "#c87408", op=0.75)
        p.line("M-13 -5C-11 -10 -7 -13 -2 -14", "#fff", 2.8, 0.9)


def amber_piece(p, x, y, size, turn=0, flat=1.0):
    with p.at(x, y, size / 42, turn * 2.4 if flat == 1 else turn * 2 + 78):
        p.path(
            "M0 -18C5 -18 17 -5 17 5C17 15 9 19 0 19C-9 19 -17 15 -17 5C-17 -5 -5 -18 0 -18Z",
            rad("#fff0a0", "#ffa41e", "#d05a04"),
            "#7a2c00",
            3,
        )
        p.path("M-10 5C-10 -2 -6 -8 -2 -10C1 -11 1 -9 -1 -6C-4 -1 -5 3 -5 7C-5 10 -10 10 -10 5Z", "#fff", op=0.85)
        p.circle(4, 7, 2.6, "#8a3a00", op=0.5)


def heap(p, piece, places):
    for place in places:
        piece(p, *place)


def pouch(p, x, y, size):
    """Open little bag."""
    with p.at(x, y, size):
        p.ellipse(0, 36, 36, 6, "#3a1c06", op=0.35)
        p.solid(
            curve("-20,-8 -33,14 -30,32 0,38 30,32 33,14 20,-8 0,-4"),
            ("#e6c8ff", "#a873ff", "#6a35c4"),
            "#2f1560",
            3,
            shadow=False,
        )
        p.ellipse(0, -9, 24, 8, "#3e1a7a", "#2f1560", 3)


def chest(p):
    p.ellipse(0, 34, 46, 6, "#3a1c06", op=0.35)
    p.path("M-42 -10C-44 -40 -24 -42 0 -42C24 -42 44 -40 42 -10Z", lin("#8f5220", "#5a2e0a"), DARK, 3)
    p.path("M-36 -12C-36 -32 -20 -35 0 -35C20 -35 36 -32 36 -12Z", "#3a1c06")


def chest_front(p):
    p.path(box(-43, -6, 86, 40, 6), lin("#e09a4a", "#a8622a", "#8a4a1c"), DARK, 3)
    for x in (-34, 24):
        p.rect(x, -7, 10, 42, 0, lin("#ffe680", "#d67a08"), "#6b3400", 2)
    p.path(box(-45, -9, 90, 9, 4), lin("#ffe680", "#e08a14"), "#6b3400", 2.6)
    p.path(box(-8, -4, 16, 19, 5), lin("#fff0a0", "#e88a0c"), "#6b3400", 2.6)
    p.circle(0, 4, 2.6, "#6b3400")
    p.line("M0 5V9", "#6b3400", 2.6)


def pack(p, piece, step):
    if step == 1:
        p.ellipse(55, 74, 38, 6, "#3a1c06", op=0.3)
        heap(p, piece, ((33, 50, 42, -14), (76, 50, 42, 12), (55, 42, 50, 0)))
    elif step == 2:
        p.ellipse(55, 78, 46, 6, "#3a1c06", op=0.3)
        heap(
            p,
            piece,
            (
                (26, 66, 36, -12, 0.6),
                (84, 66, 36, 10, 0.6),
                (55, 68, 36, 0, 0.6),
                (40, 54, 36, 6, 0.6),
                (70, 54, 36, -6, 0.6),
                (55, 40, 36, 0, 0.6),
                (55, 24, 40, 8),
            ),
        )
    elif step == 3:
        heap(p, piece, ((38, 26, 32, -20), (72, 26, 32, 18), (55, 18, 36, 0), (48, 32, 30, 10), (63, 33, 30, -8)))
        pouch(p, 55, 46, 1.08)
        heap(p, piece, ((16, 75, 26, 0, 0.6), (95, 75, 26, 0, 0.6)))
    elif step == 4:
        with p.at(46, 45, 0.98):
            icons.sack(p, lambda: piece(p, 0, 14, 32))
        heap(p, piece, ((82, 76, 30, 0, 0.6), (94, 66, 28, 12, 0.6), (80, 58, 32, -14)))
    elif step == 5:
        heap(
            p,
            piece,
            (
                (30, 36, 32, -14),
                (80, 36, 32, 14),
                (42, 24, 34, -8),
                (68, 24, 34, 8),
                (55, 15, 34, 0),
                (55, 34, 36, 4),
                (40, 40, 30, 10),
                (70, 40, 30, -10),
            ),
        )
        p.ellipse(55, 82, 42, 5, "#3a1c06", op=0.35)
        tub = "M14 42H96L88 82H22Z"
        p.path(tub, across("#c9803a", "#f0b260", "#a8622a"), WOOD_RIM, 3)
        p.line("M31 43L35 81M48 43L49 81M62 43L61 81M79 43L75 81", "#8f5220", 2, 0.7)
        for y, w in ((50, 40), (70, 36)):
            p.path(box(55 - w, y, 2 * w, 7, 3), lin("#b8c6cc", "#6a7a84"), "#2c3b42", 2)
    else:
        with p.at(55, 50, 1.08):
            chest(p)
        heap(
            p,
            piece,
            (
                (24, 38, 28, -10),
                (86, 38, 28, 10),
                (38, 30, 32, -8),
                (72, 30, 32, 8),
                (55, 22, 36, 0),
                (46, 38, 30, 12),
                (65, 38, 30, -12),
            ),
        )
        with p.at(55, 50, 1.08):
            chest_front(p)
        heap(p, piece, ((14, 80, 22, 0, 0.6), (96, 78, 22, 0, 0.6)))


for number in range(1, 7):
    picture(f"common1/shop/coins{number}", 110, 90, gold_piece, number)(pack)
    picture(f"common1/shop/cash{number}", 110, 90, amber_piece, number)(pack)


@picture("common1/icons/coinsSaleIcon", 64, 64)
def coin_heap(p):
    heap(
        p,
        gold_piece,
        ((17, 48, 26, 0, 0.6), (46, 48, 26, 0, 0.6), (32, 42, 26, 0, 0.6), (32, 31, 26, 0, 0.6), (32, 18, 30, 8)),
    )


# ---- packs of lives


def calendar(p, x, y, number):
    with p.at(x, y):
        p.path(box(-22, -20, 44, 44, 7), "#3a1c06", op=0.4)
        p.path(box(-23, -23, 46, 45, 7), lin(*PAPER), WOOD_RIM, 3)
        p.path(
            "M-23 -10V-16C-23 -21 -21 -23 -16 -23H16C21 -23 23 -21 23 -16V-10Z",
            lin("#ff8d98", "#c8283c"),
            WOOD_RIM,
            2.6,
        )
        for dx in (-11, 11):
            p.stroke(f"M{dx} -28V-19", "#dbe3e8", "#2c3b42", 3, 3)
        p.words(number, 0, 17, 27, "#b45f18", "#fff8df", 2)


@picture("common1/shop/lives1", 140, 130)
def full_heart(p):
    heart(p, 70, 64, 112)


@picture("common1/shop/lives2", 140, 130)
def extra_heart(p):
    with p.at(93, 52, 1.25), p.at(-32, -32):
        p.path(HEART, "#fff4d6", "#c98a3a", 3, stroke_dasharray="6 5")
    heart(p, 55, 66, 92)
    plus_badge(p, 108, 88, 22)


@picture("common1/shop/lives3", 140, 130, "1")
@picture("common1/shop/lives4", 140, 130, "7")
def heart_for_days(p, days):
    if days == "7":
        heart(p, 92, 44, 66)
        heart(p, 30, 48, 54)
    heart(p, 62, 62, 98)
    calendar(p, 104, 94, days)


# ---- rows, badges, labels


@picture("common1/shop/livesItemBg", 160, 230)
def lives_card(p):
    paper(p, 4, 3, 152, 220, 22, "#c98a3a", 2.8)
    p.circle(80, 84, 62, halo("#ffe08a*.75", "#ffe08a*0"))
    p.rect(14, 172, 132, 40, 14, "#f3d49a", "#e0a95a", 2)


@picture("common1/shop/currencyItemBg", 600, 84)
def currency_row(p):
    row(p, 600, 84, 22)
    p.rect(12, 10, 124, 58, 15, "#f6dca6", "#e0a95a", 2)


def award(p, light, deep, rim, symbol):
    """Ribbon with a symbol at its left, the rest is for the label in two lines."""
    p.path("M20 22H4L12 37L4 54H20ZM140 22H156L148 37L156 54H140Z", deep, rim, 2.6)
    p.path(box(13, 5, 134, 53, 14), rim, op=0.4, blur=1.6)
    p.path(box(13, 4, 134, 52, 14), lin(light, deep), rim, 2.8)
    p.path(box(17, 7, 126, 18, 9), lin("#fff*.7", "#fff*.1"))
    symbol()


@picture("common1/shop/goodValue", 160, 64)
def good_value(p):
    award(p, "#a4ec5a", "#2f8a1c", "#143f0c", lambda: leaf(p, 15, 42, 22, 4))


@picture("common1/shop/bestValue", 160, 64)
def best_value(p):
    award(p, "#ffe680", "#e88a0c", "#6b3400", lambda: small_star(p, 24, 27, 30))


@picture("common1/shop/crossLine", 90, 10)
def cross_line(p):
    p.stroke("M5 6.5C30 3 60 7 85 3.5", "#f04a5c", "#8a1029", 3, 2)


@picture("common1/shop/canopy", 640, 70)
def canopy(p):
    step = 40
    p.rect(6, 8, 628, 40, 6, "#1a0f04", op=0.4, blur=2.4)
    for i in range(16):
        x = i * step
        red = i % 2 == 0
        d = f"M{x} 4H{x + step}V44C{x + step} 70 {x} 70 {x} 44Z"
        p.path(
            d,
            lin(*(("#ff8d98", "#e2384d@.4", "#b01a30") if red else ("#fff", "#fff4dc@.5", "#e9cf9a"))),
            "#5c0a1c" if red else "#8f5220",
            2.4,
        )
    p.path(box(1.5, 1.5, 637, 13, 5), lin("#ffdc8c", "#c9802c"), WOOD_RIM, 2.8)
    p.line("M10 5H630", "#fff", 2, 0.6)


def dark_balloon(p, x, y, size):
    with p.at(x, y, size / 50):
        p.path("M-5 33L0 25L5 33Z", "#1c1d24", "#0c0d12", 2)
        p.ellipse(0, 0, 23, 27, rad("#8a90a6", "#454957", "#1c1d24", cx=0.36, cy=0.3), "#0c0d12", 2.4)
        p.ellipse(-9, -13, 5, 7, "#fff", op=0.75, turn=24)
        small_star(p, 1, 1, 27)


@picture("common1/shop/balloons1", 100, 110, heart)
@picture("common1/shop/balloons2", 100, 110, dark_balloon)
def balloons(p, balloon):
    for x, y in ((27, 60), (74, 58), (50, 52)):
        p.line(f"M{x} {y}C{x} 80 50 84 50 106", "#fff8df", 1.8)
    balloon(p, 26, 42, 44)
    balloon(p, 75, 40, 44)
    balloon(p, 50, 31, 52)


@picture("common1/shop/plus", 60, 60)
def plus_sign(p):
    d = "M14 29H46M30 13V45"
    p.stroke(d, "#63c53a", "#143f0c", 10, 7)
    p.line("M15 26H26M30 13V24", "#d6ff8a", 3, 0.9)


@picture("common1/shop/saleTag", 60, 60)
def sale_tag(p):
    with p.at(30, 30, turn=-24):
        d = "M-24 -4L-8 -19H20C23 -19 25 -17 25 -14V14C25 17 23 19 20 19H-8L-24 4C-27 1 -27 -1 -24 -4Z"
        with p.at(0, 3):
            p.path(d, "#3a0008", op=0.45, blur=1.2)
        p.path(d, lin("#ff8d98", "#e2384d", "#a8142e"), "#560518", 3)
        p.circle(-15, 0, 3.4, "#fff8df", "#560518", 2)
        for width, colour in ((7, "#560518"), (3.4, "#fff")):
            p.line("M0 9L14 -9", colour, width)
            p.circle(1.5, -6, 3.2, None, colour, width * 0.8)
            p.circle(13, 7, 3.2, None, colour, width * 0.8)


@picture("common1/shop/check", 44, 44, False)
@picture("common1/shop/checkActive", 44, 44, True)
def pack_mark(p, chosen):
    if chosen:
        p.circle(22, 22, 21, halo("#e6ff8a", "#a4f25a*.8@.75", "#a4f25a*0"))
        badge(p, 22, 21, 16, GREEN)
        check(p, 21.5, 22.5, 6.8)
    else:
        p.circle(22, 21, 16, lin("#e3c795", "#fff6da"), "#b9722c", 2.6)


def sun(p):
    p.path(polygon(ring(0, 0, 15, 10, inner=10), 1.5), "#ff9a1e", "#8a3a00", 2)
    p.circle(0, 0, 8, rad("#fff6b0", "#ffd23f", "#f7a81e"), "#8a3a00", 1.8)


@picture("common1/panels/vdaylabel", 90, 60, ("#ffc0d6", "#f0648f"), "#7a1240", lambda p: heart(p, 0, 0, 24))
@picture("common1/panels/bfdaylabel", 90, 60, ("#5a5f70", "#22242e"), "#0c0d12", lambda p: small_star(p, 0, 0, 30))
@picture("common1/panels/sdaylabel", 90, 60, ("#fff3a0", "#ffc02e"), "#8a4b00", sun)
@picture("common1/panels/regulardaylabel", 90, 60, ("#c6f26a", "#55b531"), "#143f0c", lambda p: leaf(p, -9, 9, 21))
def sale_label(p, face, rim, symbol):
    d = "M8 5H82C86 5 88 9 85 12L75 28L85 44C88 47 86 51 82 51H8C5 51 3 49 3 46V10C3 7 5 5 8 5Z"
    with p.at(0, 3):
        p.path(d, "#1a0f04", op=0.45, blur=1.4)
    p.path(d, lin(*face), rim, 2.8)
    p.path("M8 8H78L72 21C50 16 26 16 7 22V10Z", "#fff", op=0.35)
    with p.at(20, 28):
        symbol(p)


# ---- slot machine


@picture("common1/slots/symbol1", 90, 90, 1)
@picture("common1/slots/symbol2", 90, 90, 2)
@picture("common1/slots/symbol3", 90, 90, 3)
@picture("common1/slots/symbol4", 90, 90, 4)
@picture("common1/slots/symbol5", 90, 90, 5)
def piece_symbol(p, number):
    p.place(f"art/firstGame/gems/gem{number}.svg", 0, 0, 90)


@picture("common1/slots/symbol6", 90, 90)
def acorn_symbol(p):
    with p.at(45, 46, 0.98, 14):
        icons.acorn(p)


@picture("common1/slots/symbol7", 90, 90)
def toadstool_symbol(p):
    toadstool(p, 45, 84, 2.5)


@picture("common1/slots/symbol8", 90, 90)
def coin_symbol(p):
    coin(p, 45, 45, 84)


@picture("common1/icons/gift", 44, 44)
def small_gift(p):
    with p.at(22, 22.5, 0.53):
        icons.gift(p, ("#ffdc6a", "#f08c1c"), "#6b3400")


@picture("common1/slots/machine", 420, 210)
def machine(p):
    """The three windows, 110 wide and 12 apart, begin at (33, 40)."""
    p.rect(14, 20, 392, 186, 60, "#1a0f04", op=0.5, blur=3)
    p.path(
        "M60 10H360C400 10 414 46 414 104C414 164 400 198 360 198H60C20 198 6 164 6 104C6 46 20 10 60 10Z",
        lin("#c98a48", "#8a5524@.5", "#5f3612"),
        DARK,
        3.6,
    )
    for y in (24, 186):
        p.line(f"M40 {y}C140 {y - 4} 260 {y + 5} 380 {y - 1}", "#4a2608", 2.6, 0.6)
    p.line("M64 15H352", "#ffdf9e", 3, 0.7)
    for x in (17, 403):
        p.line(f"M{x} 70C{x - 3} 90 {x + 3} 120 {x} 142", "#4a2608", 2.6, 0.6)
    p.rect(25, 32, 370, 146, 18, lin("#2a1406", "#4a2810"), "#2f1706", 3)
    p.rect(28, 35, 364, 140, 15, None, "#ffcf86", 1.8, 0.35)
    for x, flip in ((26, False), (394, True)):
        leaf(p, x, 200, 32, -44, flip)
        leaf(p, x, 200, 32, 14, flip)


@picture("common1/slots/reelWindow", 110, 130)
def reel_window(p):
    p.rect(2, 2, 106, 126, 13, lin("#e3c795", "#fffdf0@.3", "#fff6da@.7", "#d9b878"), WOOD_RIM, 3.2)
    p.rect(5, 5, 100, 120, 10, None, "#fff", 1.6, 0.6)


@picture("common1/slots/spinEffect", 90, 400)
def spinning(p):
    """Both ends are alike, so that it can run on."""
    colours = ("#ff4468", "#ffd23f", "#5cc63a", "#38b9ff", "#fff4f8")
    for i, colour in enumerate(colours):
        for shift in (-400, 0, 400):
            y = i * 80 + 40 + shift
            if -60 < y < 460:
                p.ellipse(45, y, 38, 52, halo(f"{colour}*.85", f"{colour}*.5@.55", f"{colour}*0"))
    for x, w in ((18, 4), (36, 6), (58, 5), (74, 3)):
        p.rect(x, 0, w, 400, 0, "#fff", op=0.28)


@picture("common1/panels/payTableItem", 250, 42, False)
@picture("common1/panels/payTableHighlight", 250, 42, True)
def pay_row(p, lit):
    if lit:
        p.rect(2, 2, 246, 37, 13, lin("#fff6b0", "#ffd23f", "#f7a81e"), "#8a4b00", 2.6)
        p.rect(5, 5, 240, 31, 10, None, "#fff", 1.8, 0.8)
    else:
        p.rect(2, 2, 246, 37, 13, "#f6dca6", "#d9a55a", 2)


@picture("common1/panels/dayBonusItem", 80, 80, False)
@picture("common1/panels/dayBonusItemActive", 80, 80, True)
def day_box(p, today):
    if today:
        p.rect(2, 2, 76, 76, 20, "#ffd23f", op=0.8, blur=2)
    row(p, 80, 82, 17, today)


@picture("common1/panels/friendBox", 72, 72)
def friend_box(p):
    honey_frame(p, 3, 2.5, 66, 64, 15, 7)
