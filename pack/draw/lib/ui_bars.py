"""The strips and counters of the level and the map."""
import math

from lib import ui_icons as icons
from lib.ui_parts import BARK, GREEN, HEART, PAPER, RED, STAR, coin, leaf, paper
from lib.canvas import picture
from lib.pen import *

TROUGH = ("#b27638", "#8a5524", "#6b3e16")


def counter(p, w, left, right=4, h=46, y=6, face=TROUGH, rim="#3f2008"):
    """The wooden hollow of all counters, from `left` on; a symbol covers its left end."""
    r = h / 2
    p.rect(left, y + 3, w - left - right, h, r, "#1a0f04", op=0.5, blur=1.8)
    p.rect(left, y, w - left - right, h, r, lin(*face), rim, 2.6)
    p.line(f"M{num(left + r)} {num(y + 3)}H{num(w - right - r)}", "#fff3c4", 2, 0.6)
    p.rect(left + 8, y + 6, w - left - right - 16, h - 12, r - 6, lin("#2a1406", "#4a2810"), rim, 1.6)
    p.line(f"M{num(left + r + 4)} {num(y + h - 3.4)}H{num(w - right - r)}", "#ffcf86", 1.8, 0.35)


def plus_place(p, x, y):
    """Hollow that the plus button sits in."""
    p.circle(x, y, 23, "#4a2608", op=0.55)


@picture("common0/bars/cashBar", 200, 60)
def cash_bar(p):
    counter(p, 200, 20, 2)
    plus_place(p, 175, 29)


@picture("common0/bars/cash", 44, 44)
def cash(p):
    with p.at(22, 21.5, 0.54):
        icons.amber(p)


@picture("common0/bars/coinbig", 120, 120)
def big_coin(p):
    coin(p, 60, 60, 118)


@picture("common0/bars/livesBar2", 230, 72)
def lives_bar(p):
    counter(p, 230, 30, 4, 50, 11)
    plus_place(p, 203, 36)
    life_heart(p)


@picture("common0/bars/livesBar3", 230, 72)
def endless_lives_bar(p):
    counter(p, 230, 30, 4, 50, 11, ("#ffe680", "#f7b52e", "#c87408"), "#6b3400")
    life_heart(p)
    endless = "M0 0C-5 -8 -17 -9 -17 0C-17 9 -5 8 0 0C5 -8 17 -9 17 0C17 9 5 8 0 0Z"
    with p.at(37, 33, 0.95):
        p.line(endless, "#7a0429", 10)
        p.line(endless, "#fff", 5)


def life_heart(p):
    """Plain in the middle: the count stands there."""
    with p.at(2, 1.5, 1.1):
        p.solid(HEART, ("#ff8da4", "#ff3d63", "#c2103c"), "#7a0429", 2.6)
        p.gloss("M8.5 20C8.5 12 13.5 8.5 19.5 8.5C24 8.5 27 11 28 14C21.5 12.5 14.5 14.5 11 21C9.5 23 8.5 22 8.5 20Z")
        p.ellipse(47.5, 12.5, 5, 2.8, "#fff", op=0.8, turn=26)


@picture("common0/bars/experienceBar", 220, 60)
@picture("common0/bars/totalScoreBar", 200, 60)
def plain_bar(p):
    w = p.width
    p.rect(4, 9, w - 8, 46, 23, "#1a0f04", op=0.5, blur=1.8)
    p.rect(4, 5, w - 8, 47, 23, lin(*TROUGH), "#3f2008", 2.6)
    p.line(f"M26 8.5H{w - 26}", "#ffdf9e", 2.2, 0.7)
    for y in (22, 38):
        p.line(f"M{22} {y}C{num(w * .3)} {y - 3} {num(w * .6)} {y + 3} {num(w - 22)} {y - 1}", "#5f3612", 2, 0.6)
    if w == 200:
        p.rect(14, 13, w - 28, 31, 15, "#3a1f0c", op=0.7)


@picture("common0/bars/experienceProgress", 150, 26)
def experience_groove(p):
    p.rect(1.5, 1.5, 147, 23, 11.5, lin("#2a1406", "#5a3214"), "#3f2008", 2.6)
    p.line("M14 22.5H136", "#ffcf86", 1.4, 0.4)


@picture("common0/bars/experienceMeter", 140, 16)
def experience_fill(p):
    p.rect(1, 1, 138, 14, 7, lin("#b9ecff", "#46a8ee", "#1f6fc4"), "#0a2850", 2)
    p.rect(6, 3, 128, 4, 2, "#fff", op=0.65)


@picture("common0/bars/experienceLevel", 56, 54)
def blue_star(p):
    with p.at(0, 0, 56 / 96):
        p.solid(STAR, ("#c8ecff", "#46a8ee", "#1a5ca6"), "#0a2850", 4.4)
        p.gloss(
            "M43 16C45 11.5 49 12 51 16L55 26C56 28.5 54 30 51 30C41 30.5 31 35 24.5 41"
            "C22 43.5 19 42.5 17 40.5C14.5 38 15 35.5 19 35L33 33.5C35 33 36 32 37 30Z",
            0.8,
            0.15,
        )


# ---- the strip over the board


def tab(p, flip, symbol):
    """Key that grows out of the strip's end."""
    with p.at(70 if flip else 0, 0, flip=flip):
        p.path("M74 6H24C10 6 5 13 5 24V68C5 82 12 88 24 88H74Z", "#120a04", op=0.5, blur=2)
        p.path("M74 2H24C9 2 3.5 10 3.5 22V66C3.5 80 11 86 24 86H74Z", "#1f5a12", "#143f0c", 3)
        p.path("M74 3.5H24C10 3.5 5 11 5 22V60C5 73 12 79 24 79H74Z", lin("#a4ec5a", "#55b531", "#2f7d1c"))
        p.path("M74 6.5H25C13 6.5 8 13 8 22V36C14 30 24 28 36 28H74Z", lin("#fff*.7", "#fff*.12"))
    symbol()


@picture("common0/bars/topBoostersButton", 70, 92)
def to_boosters(p):
    def symbol():
        with p.at(35, 31, 0.56):
            icons.sack(p)
        with p.at(37, 63, 0.56):
            icons.arrow(p, ("#fff", "#fff"), "#143f0c")

    tab(p, False, symbol)


@picture("common0/bars/topTasksButton", 70, 92)
def to_tasks(p):
    def symbol():
        with p.at(35, 31, 0.5):
            icons.task_list(p)
        with p.at(33, 63, 0.56, flip=True):
            icons.arrow(p, ("#fff", "#fff"), "#143f0c")

    tab(p, True, symbol)


DIAL = (80, 50)  # middle of the dial and of its hand
EMPTY, FULL = 157, 23  # degrees, clockwise from the right


def on_dial(radius, angle):
    a = math.radians(angle)
    return DIAL[0] + radius * math.cos(a), DIAL[1] + radius * math.sin(a)


def dial_arc(radius, start, end):
    (x1, y1), (x2, y2) = on_dial(radius, start), on_dial(radius, end)
    return f"M{num(x1)} {num(y1)}A{radius} {radius} 0 0 0 {num(x2)} {num(y2)}"


@picture("common0/bars/topStarsbarBg", 160, 130)
def dial(p):
    x, y = DIAL
    p.circle(x, y + 4, 74, "#08140f", op=0.5, blur=2.4)
    p.circle(x, y, 75.5, lin("#f7c577", "#b9722c"), "#3f2008", 3)
    p.circle(x, y, 72, None, "#ffe2a0", 2, 0.8)
    p.line(dial_arc(61, EMPTY, FULL), "#3f2008", 18)
    for start, end, colour in ((EMPTY, 117, "#e07a3c"), (117, 90, "#f7bd2e"), (90, FULL, "#6cc53e")):
        p.line(dial_arc(61, start, end), colour, 12)
    p.line(dial_arc(64.5, EMPTY, FULL), "#fff", 2, 0.35)
    for angle in (117, 90):
        (x1, y1), (x2, y2) = on_dial(54, angle), on_dial(68, angle)
        p.line(f"M{num(x1)} {num(y1)}L{num(x2)} {num(y2)}", "#3f2008", 2.6)
    p.circle(x, y, 46, lin(*PAPER), BARK, 3)
    p.circle(x, y, 43.4, None, "#fff", 1.6, 0.7)


@picture("common0/bars/topStarsbarProgress", 130, 130)
def hand(p):
    with p.at(65, 65, turn=FULL):
        needle = "M64 0C58 -5 52 -11 45 -11C38 -11 34 -6 34 0C34 6 38 11 45 11C52 11 58 5 64 0Z"
        p.path(needle, "#3f2008", "#3f2008", 6.5)
        p.path(needle, lin("#ff9aa4", "#e2384d", "#b8182e"), "#fff0d0", 2.2)
        p.ellipse(43, -4, 4, 2.4, "#fff", op=0.85, turn=-20)


@picture("common0/bars/currentLevelBar", 170, 60)
def level_plate(p):
    p.rect(4, 8, 162, 48, 20, "#1a0f04", op=0.5, blur=1.8)
    p.rect(3, 3, 164, 51, 20, lin(*TROUGH), "#3f2008", 2.8)
    p.line("M24 6.2H146", "#ffdf9e", 2.2, 0.7)
    p.line("M58 20C90 17 130 23 158 19M58 42C90 45 130 39 158 42", "#5f3612", 2, 0.6)
    p.circle(30, 28.5, 20, lin(*PAPER), "#3f2008", 2.4)


@picture("common0/tasksMode", 56, 56)
def tasks_mode(p):
    with p.at(28, 29, 0.62):
        icons.task_list(p)


@picture("common0/bossMode", 56, 56)
def boss_mode(p):
    with p.at(28, 28, 0.64):
        icons.raccoon_mask(p)


# ---- the duel


@picture("common0/bars/tasksBackgroundT", 270, 190, GREEN)
@picture("common0/bars/tasksBackgroundTBot", 270, 190, RED)
def duel_board(p, colour):
    with p.at(clip="M-9 39H279V199H-9Z"):  # the frame begins behind the ribbon
        p.rect(8, 16, 254, 170, 24, "#1a0f04", op=0.5, blur=2.4)
        p.rect(7, 0, 256, 183, 24, lin("#f7c577", "#e08a2c", "#b9722c"), "#5a2e0a", 3)
        p.rect(10.5, 0, 249, 179.5, 20.5, None, "#ffe2a0", 2, 0.8)
        paper(p, 18, 16, 234, 156, 14, shadow=False)
    for flip in (False, True):
        with p.at(270 if flip else 0, 0, flip=flip):
            p.path("M34 12H4L14 27L4 42H34Z", lin(colour.deep, colour.lip), colour.rim, 2.6)
    p.rect(22, 3.5, 226, 34, 6, lin(colour.light, colour.middle, colour.deep), colour.rim, 2.8)
    p.rect(25, 6, 220, 10, 4, "#fff", op=0.3)
    p.line("M29 8.5H241M29 32.5H241", colour.edge, 2, 0.8)


@picture("common0/panels/tasksGlow", 290, 210)
def winner_glow(p):
    p.rect(16, 18, 258, 176, 28, "#ffd23f", op=0.95, blur=7)
    p.rect(16, 18, 258, 176, 28, None, "#fff6b0", 7, 0.9, blur=2.5)


@picture("common0/tournamentVS", 110, 80)
def versus(p):
    for flip in (False, True):
        with p.at(55, 42, flip=flip):
            p.stroke("M-44 26C-20 12 14 -14 42 -30", "#b9722c", "#3a1c06", 5, 5)
            p.line("M-40 22C-18 9 10 -12 36 -27", "#ffdf9e", 1.8, 0.8)
            leaf(p, 38, -25, 15, 20)
            leaf(p, -40, 22, 13, 190)
    p.words("VS", 55, 56, 46, lin("#fffbe0", "#ffd23f", "#f08c14"), "#6d0a1f", 5)


@picture("common0/panels/tTimerBg", 230, 90)
def waiting_plate(p):
    p.rect(6, 10, 218, 77, 24, "#1a0f04", op=0.5, blur=2)
    p.rect(4, 4, 222, 79, 24, lin(*TROUGH), "#3f2008", 3)
    p.line("M28 7.5H202", "#ffdf9e", 2.2, 0.7)
    paper(p, 13, 13, 204, 60, 17, shadow=False)
    with p.at(42, 43, 0.6):
        icons.hourglass(p)
