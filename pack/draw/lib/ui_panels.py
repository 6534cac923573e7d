"""What panels are built from: frames, rows, keys, marks."""
from lib import ui_icons as icons
from lib.ui_parts import (
    BARK,
    BLUE,
    BROWN,
    DARK,
    GREEN,
    GREY,
    HONEY,
    PAPER,
    RED,
    badge,
    button,
    check_badge,
    coin,
    cross,
    heart,
    honey_frame,
    leaf,
    paper,
    plate,
    plus_badge,
    round_button,
)
from lib.ui_scene import flower
from lib.canvas import picture
from lib.pen import *


# ---- goals, boosters, rewards


@picture("common0/panels/goalBox", 56, 56)
def goal_box(p):
    paper(p, 3, 2.5, 50, 49, 13, "#b9722c", 2.6)


@picture("common0/panels/goalCompleted", 44, 44)
def goal_done(p):
    check_badge(p, 22, 21.5, 18.5)


@picture("common0/panels/questItemCompleted", 56, 56)
def quest_done(p):
    check_badge(p, 28, 27, 24)


@picture("common0/panels/goalFailed", 44, 44)
def goal_failed(p):
    badge(p, 22, 21.5, 18.5, RED)
    cross(p, 22, 21.5, 7)


@picture("common0/panels/booster", 110, 110)
def booster(p):
    plate(p, 1, 0, 108)


@picture("common0/panels/boosterActive", 110, 110)
def booster_chosen(p):
    p.rect(3, 3, 104, 104, 28, "#a4f25a", op=0.95, blur=2.6)
    plate(p, 4, 3, 102)
    p.rect(8, 7.5, 94, 88, 22, None, "#4caf2c", 6)
    p.rect(8, 7.5, 94, 88, 22, None, "#d6ff8a", 1.6, 0.8)
    check_badge(p, 91, 18, 15)


@picture("common0/permanentHelper", 100, 100)
def permanent_booster(p):
    plate(p, 1, 0, 98)


@picture("common0/permanentHelperLock", 40, 46)
def lock(p):
    with p.at(20, 23, 0.56):
        icons.padlock(p)


@picture("common0/permanentHelperCost", 60, 34)
def price_tag(p):
    d = "M4 6C4 4 6 3 8 3H45L56 16L45 29H8C6 29 4 28 4 26Z"
    with p.at(0, 2):
        p.path(d, "#1a0f04", op=0.45, blur=1.2)
    p.path(d, lin("#fffdf4", "#ffe3a6"), BARK, 2.6)
    p.circle(45.5, 16, 3, "#c98a3a", BARK, 1.8)


@picture("common0/rewardHolderSupport", 80, 80)
def reward_disc(p):
    p.circle(40, 42.5, 36, "#2a1200", op=0.4, blur=1.8)
    p.circle(40, 39.5, 36.5, lin(*HONEY), BARK, 2.6)
    p.circle(40, 39.5, 30, lin(*PAPER), "#8f4a12", 2)
    p.circle(40, 39.5, 27.5, None, "#fff", 1.6, 0.8)


@picture("common0/panels/itemCircle", 60, 60)
def dish(p):
    p.circle(30, 31.5, 27, "#2a1200", op=0.35, blur=1.4)
    p.circle(30, 29.5, 27, lin("#f3d49a", "#ffeec4"), "#b9722c", 2.6)
    p.path("M8 26C9 14 19 6 30 6C41 6 51 14 52 26C46 17 39 12 30 12C21 12 14 17 8 26Z", "#b9722c", op=0.28)


# ---- rows and cards


def row(p, w, h, r, active=False, photo=None):
    """Paper strip; the golden one is the player's own. `photo` is the place for a square photo."""
    if active:
        p.rect(4, 6, w - 8, h - 9, r, "#6b3400", op=0.4, blur=1.8)
        p.rect(3.5, 3, w - 7, h - 9, r, lin("#fff0a0", "#ffc02e", "#d67a08"), "#8a4b00", 2.6)
        p.rect(9, 8.5, w - 18, h - 20, r - 5, lin("#fffdf0", "#fff0b8"), "#b9722c", 1.8)
    else:
        paper(p, 4, 3, w - 8, h - 9, r, "#c98a3a", 2.4)
    if photo:
        x, y, size = photo
        p.rect(x, y, size, size, 13, lin("#b9722c", "#e9a850"), BARK, 2.2)
        p.rect(x + 4, y + 4, size - 8, size - 8, 9, lin("#e9cf9a", "#fff0cc"), "#8f4a12", 1.6)


@picture("common0/panels/listItemBg", 360, 90, False)
@picture("common0/panels/listItemActive", 360, 90, True)
def list_row(p, active):
    row(p, 360, 90, 22, active, (15, 12, 63))


@picture("common0/panels/scoreCard", 150, 100, False)
@picture("common0/panels/scoreCardActive", 150, 100, True)
def score_card(p, active):
    row(p, 150, 100, 18, active, (13, 13, 56))


@picture("common0/panels/giftSlot", 150, 170)
def gift_card(p):
    paper(p, 4, 3, 142, 161, 20, "#c98a3a", 2.6)
    p.circle(75, 62, 42, lin("#f6dca6", "#ffefc8"), "#e0a95a", 2)
    leaf(p, 12, 156, 13, -20)
    leaf(p, 138, 156, 13, -20, flip=True)


@picture("common0/panels/questItemBg", 240, 210)
def quest_tile(p):
    paper(p, 4, 3, 232, 200, 22, "#c98a3a", 2.8)
    p.rect(15, 14, 210, 124, 14, lin("#e9cf9a", "#fff0cc"), "#b9722c", 2.2)


@picture("common0/panels/inviteAllBack", 170, 110)
def invite_back(p):
    p.rect(4, 7, 162, 99, 20, "#1a0f04", op=0.45, blur=2)
    p.rect(4, 3, 162, 99, 20, lin("#b27638", "#8a5524", "#6b3e16"), "#3f2008", 2.8)
    p.line("M24 6.5H146", "#ffdf9e", 2.2, 0.7)
    for y in (32, 72):
        p.line(f"M14 {y}C50 {y - 4} 100 {y + 5} 156 {y - 1}", "#5f3612", 2, 0.6)
    for x, y in ((14, 14), (156, 14), (14, 91), (156, 91)):
        p.circle(x, y, 3.2, "#ffdc8c", "#3f2008", 1.8)


@picture("common0/panels/stripFlower", 160, 60)
def strip_flowers(p):
    for x, y, size, turn in (
        (24, 54, 22, -60),
        (52, 56, 20, -20),
        (86, 56, 22, -50),
        (118, 55, 20, -12),
        (140, 54, 17, 12),
    ):
        leaf(p, x, y, size, turn)
        leaf(p, x, y, size * 0.85, turn - 10, flip=True)
    flower(p, 38, 35, 2.1)
    flower(p, 80, 25, 2.6, "#ffc0d6", "#ffd22e", "#8a2a52")
    flower(p, 120, 37, 2, "#e2ccff", "#ffd22e", "#4a2296")


# ---- frames that are stretched


@picture("common0/panels/contentFrame", 90, 90)
def content_frame(p):
    """Middle from (26, 26) to (64, 64)."""
    p.rect(2, 2, 86, 86, 20, "#f3d49a", "#c98a3a", 2.6)
    p.rect(5, 6, 80, 79, 17, "#fff6da")
    p.path("M5 24C5 12 12 5.5 22 5.5H68C78 5.5 85 12 85 24C84 15 78 10 68 10H22C12 10 6 15 5 24Z", "#b9722c", op=0.3)


@picture("common0/panels/searchBox", 90, 52)
def search_box(p):
    """Middle from (50, 20) to (70, 32); the magnifier stands left of it."""
    p.rect(2, 2, 86, 47, 18, "#fffdf4", "#8f5220", 2.8)
    p.path("M5 22C5 11 12 5 22 5H68C78 5 85 11 85 22C84 14 78 9 68 9H22C12 9 6 14 5 22Z", "#b9722c", op=0.35)
    with p.at(27, 26, 0.5):
        icons.magnifier(p)


@picture("common0/panels/questsFrame", 240, 210)
def quests_frame(p):
    """Middle from (40, 40) to (200, 170)."""
    honey_frame(p, 3, 2.5, 234, 199, 26, 13)
    for x, flip in ((15, False), (225, True)):
        leaf(p, x, 196, 18, -40, flip)
        leaf(p, x, 196, 19, 16, flip)


@picture("common0/panels/promoBack", 90, 90)
def promo_frame(p):
    """Middle from (28, 28) to (62, 62)."""
    honey_frame(p, 3, 2.5, 84, 81, 19, 10)


@picture("common0/panels/mapScrollBg", 60, 60)
def scroll_back(p):
    """Middle from (20, 20) to (40, 40)."""
    p.rect(2, 2, 56, 56, 15, "#8a5524", "#3f2008", 2.8)
    p.rect(4.8, 4.8, 50.4, 50.4, 12.5, None, "#d99a52", 2, 0.8)
    p.rect(9, 9, 42, 42, 9, "#6b3e16")


@picture("common0/panels/scrollerTrack", 16, 249)
@picture("common0/panels/listTrack", 16, 249)
def track(p):
    """The upper and lower 10 keep their form."""
    p.rect(1.5, 1.5, 13, 246, 6.5, across("#2a1406", "#6b3e16"), "#3f2008", 2.4)
    p.rect(10.5, 10, 1.6, 229, 0, "#ffcf86", op=0.35)


@picture("common0/panels/mapscrollerwaterline", 24, 4)
def line(p):
    p.rect(0.5, 0.5, 23, 3, 1.5, "#ffdf9e", "#5a2e0a", 1)


@picture("common0/panels/scrollerPointer", 34, 34)
def thumb(p):
    with p.at(17, 17.5, 0.42):
        icons.ladybird(p)


@picture("common0/panels/mapscrollertoggleoff", 40, 60, False)
@picture("common0/panels/mapscrollertoggleon", 40, 60, True)
def toggle(p, flip):
    p.path("M0 4H22C32 4 37 10 37 18V42C37 51 32 56 22 56H0Z", "#552b0c", DARK, 2.8)
    p.path("M0 5.5H22C31 5.5 35.5 11 35.5 18V37C35.5 46 31 50 22 50H0Z", lin(*BROWN[:3]))
    p.path("M0 8H22C29 8 33 12 33 18V24C28 21 20 21 0 22Z", lin("#fff*.6", "#fff*.1"))
    with p.at(17, 28, 0.5, flip=flip):
        icons.arrow(p, ("#fff", "#fff"), DARK)


# ---- keys


@picture("common0/panels/smallGreenButton", 140, 52, GREEN)
@picture("common0/panels/smallBrownButton", 140, 52, BROWN)
@picture("common0/panels/smallBlueButton", 140, 52, BLUE)
@picture("common0/panels/smallGreyButton", 140, 52, GREY)
def small_button(p, wood):
    button(p, 140, 52, wood, gloss=wood is not GREY)


@picture("common0/panels/questPlayButton", 90, 56)
def quest_play(p):
    button(p, 90, 56, GREEN)
    p.path("M38 15.5L57 26L38 36.5Z", "#fff", "#143f0c", 5)
    p.path("M38 15.5L57 26L38 36.5Z", "#fff", "#fff", 1.5)


@picture("common0/panels/connectButton", 300, 86, False)
@picture("common0/panels/connectGuestButton", 300, 86, True)
def connect(p, earns):
    button(p, 300, 86, BLUE)
    if earns:
        coin(p, 268, 16, 32)


@picture("common0/scrollButton", 72, 72)
def page_button(p):
    round_button(p, 72, GREEN)
    with p.at(37, 33.5, 0.82):
        icons.arrow(p, ("#fff", "#fff"), "#143f0c")


@picture("common0/panels/sendLifeButton", 40, 40)
def send_life(p):
    heart(p, 18, 18, 33)
    plus_badge(p, 29, 28.5, 9)


@picture("common0/panels/maxLivesButton", 40, 40)
def life_sent(p):
    heart(p, 18, 18, 33, grey=True)
    with p.at(29, 28.5, 0.3):
        icons.clock(p)


@picture("common0/panels/tabOff", 190, 60, False)
@picture("common0/panels/tabOn", 190, 60, True)
def panel_tab(p, chosen):
    if chosen:
        d = "M3 60V26C3 10 12 3 26 3H164C178 3 187 10 187 26V60"
        p.path(d + "Z", lin("#fffdf0", "#fff1c8"))
        p.line(d, "#b9722c", 3)
        p.line("M8 58V27C8 14 15 8 27 8H163", "#fff", 2.2, 0.9)
    else:
        d = "M5 60V30C5 16 13 10 26 10H164C177 10 185 16 185 30V60Z"
        p.path(d, lin("#e0a95a", "#b9722c"), "#7a3a08", 2.8)
        p.line("M28 13.5H162", "#ffe2a0", 2.2, 0.8)
        p.rect(6, 52, 178, 8, 0, lin("#5a2e0a*0", "#5a2e0a*.45"))


@picture("common0/panels/uncheckedBoxBlank", 48, 48)
def unchecked(p):
    p.circle(24, 26, 20, "#1a1208", op=0.35, blur=1.2)
    p.circle(24, 24, 21, lin("#e3c795", "#fff6da"), "#8f5220", 2.8)
    p.path("M7 22C8 12 15 6 24 6C33 6 40 12 41 22C36 14 31 11 24 11C17 11 12 14 7 22Z", "#8f5220", op=0.35)


@picture("common0/panels/countBubble", 36, 36)
def bubble(p):
    p.circle(18, 19.5, 15, "#3a0008", op=0.5, blur=1.2)
    p.circle(18, 17.5, 15, rad("#ff8d98", "#e2384d", "#a8142e"), "#560518", 2.6)
    p.path("M7.5 14.5C9 7 27 7 28.5 14.5C23 10.5 13 10.5 7.5 14.5Z", lin("#fff*.85", "#fff*.3"))


# ---- photos and prompts


@picture("common0/panels/photoFrame", 130, 130)
def photo_frame(p):
    honey_frame(p, 4, 3, 122, 120, 22, 12)
    p.rect(17, 16, 96, 94, 10, lin("#cfe9b0", "#8fc47a"), "#8f4a12", 2)


@picture("common0/panels/exchangeArrow", 90, 60)
def exchange(p):
    d = "M8 46C8 18 34 6 58 15L62 4L84 25L57 39L58 28C42 22 28 28 24 46Z"
    with p.at(0, 2.5):
        p.path(d, "#0d4a1c", op=0.4, blur=1.4)
    p.path(d, lin("#b5f05a", "#55b531", "#2f7d1c"), "#0d4a1c", 3)
    p.line("M14 40C17 24 32 16 50 18", "#fff", 3.4, 0.8)


@picture("common0/promoHeart", 200, 180)
def promo_heart(p):
    heart(p, 100, 88, 186)


@picture("common0/panels/promoPlaceholder", 300, 300)
def promo_empty(p):
    p.rect(0, 0, 300, 300, 0, rad("#d6eeb0", "#9ccf84", "#5fa56a", cx=0.5, cy=0.4, r=0.8))
    with p.at(150, 156, 2.3):
        p.path(icons.PUZZLE, "#ffffff", op=0.45)


@picture("common0/moreGames", 420, 110)
def more_games(p):
    for x in (90, 330):
        p.stroke(f"M{x} 0V26", "#e9b968", "#5a2e0a", 4, 4)
    p.rect(8, 22, 404, 82, 26, "#1a0f04", op=0.5, blur=2.4)
    p.rect(6, 16, 408, 82, 26, lin("#c98a48", "#8a5524", "#6b3e16"), "#3f2008", 3.2)
    p.line("M34 20H386", "#ffdf9e", 2.6, 0.75)
    for y in (40, 78):
        p.line(f"M20 {y}C140 {y - 5} 280 {y + 6} 400 {y - 1}", "#5f3612", 2.4, 0.6)
    leaf(p, 22, 90, 26, -30)
    leaf(p, 22, 90, 24, 20)
    leaf(p, 398, 90, 26, -30, flip=True)
    leaf(p, 398, 90, 24, 20, flip=True)
    p.words("More games", 210, 73, 46, lin("#fffef0", "#ffd76a"), "#3f2008", 6)
