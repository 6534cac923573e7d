"""Buttons and frames of the map."""
from lib import ui_icons as icons
from lib.ui_parts import BARK, BLUE, BROWN, DARK, HONEY, ICE, PAPER, RED, button, coin, paper, round_button
from lib.ui_startup import two_heads
from lib.canvas import picture
from lib.pen import *


def round_plate(p, symbol, scale=0.72):
    """Round wooden key with a picture; the lowest 30 stay free for the label."""
    p.circle(58, 56, 50, "#1a0f04", op=0.5, blur=2.4)
    p.path("M7 45C7 18 30 3.5 58 3.5C86 3.5 109 18 109 45V52C109 80 86 98 58 98C30 98 7 80 7 52Z", "#552b0c", DARK, 3)
    p.ellipse(58, 47, 49.5, 42.5, lin("#d99a52", "#8f5220"))
    p.ellipse(58, 46, 41.5, 35.5, rad("#fff3d0", "#fbd999", "#e9a850", cx=0.4, cy=0.3, r=0.75), "#6b3a12", 2.2)
    p.path("M13 38C17 18 35 7 58 7C81 7 99 18 103 38C93 22 78 15 58 15C38 15 23 22 13 38Z", lin("#fff*.7", "#fff*.05"))
    with p.at(58, 45, scale):
        symbol(p)


def coin_sack(p):
    icons.sack(p, lambda: coin(p, 0, 15, 34))


@picture("common0/questsButton", 116, 116, icons.scroll)
@picture("common0/giftsButton", 116, 116, icons.gift)
@picture("common0/storyButton", 116, 116, icons.book)
@picture("common0/dailyBonusButton", 116, 116, icons.reels)
@picture("common0/tournamentButton", 116, 116, icons.cup)
@picture("common0/dealButton", 116, 116, coin_sack)
@picture("common0/moreGamesButton", 116, 116, icons.puzzle)
def side_button(p, symbol):
    round_plate(p, symbol)


@picture("common0/tleaderboardButton", 100, 76)
def ranks_button(p):
    """As the side buttons, but flat."""
    with p.at(0, 0, (0.86, 0.74)):
        round_plate(p, lambda _: None)
    with p.at(50, 29, 0.56):
        icons.stand(p)


@picture("common0/eglButton", 110, 110)
def endless_button(p):
    round_button(p, 110, ICE)
    with p.at(55, 42, 0.78):
        icons.mammoth(p)


@picture("common0/panels/specialSaleButton", 116, 116)
def sale_button(p):
    round_button(p, 116, RED)
    with p.at(59, 44, 0.82):
        icons.puddle_leaf(p)


@picture("common0/fbButton", 256, 64, False)
@picture("common0/fbEarnButton", 256, 64, True)
def sign_in(p, earns):
    button(p, 256, 64, BLUE)
    with p.at(9, 5, 0.9):
        two_heads(p)
    if earns:
        coin(p, 236, 16, 34)


@picture("common0/offlineButton", 76, 76)
def offline(p):
    round_button(p, 76, BROWN)
    with p.at(38, 34, 0.66):
        icons.cloud(p, slash=True)


@picture("common0/crown", 44, 36)
def crown(p):
    with p.at(22, 20, 0.53):
        icons.crown(p)


@picture("common0/levelToolTip", 300, 250)
def level_tip(p):
    paper(p, 4, 3, 292, 240, 20, "#8f5220", 2.8)
    for x, y, w in ((16, 20, 14), (22, 27, 8), (268, 218, 16), (276, 211, 8), (18, 150, 9), (272, 96, 10)):
        p.line(f"M{x} {y}h{w}", "#d9c39a", 2.2, 0.8)


def photo_place(p, x, y, w, h, r):
    p.rect(x, y + 3, w, h, r, "#2a1200", op=0.45, blur=1.8)
    p.rect(x, y, w, h, r, lin(*HONEY), BARK, 2.6)
    p.rect(x + 2.4, y + 2.4, w - 4.8, h - 4.8, r - 2, None, "#fff3c4", 1.8, 0.85)


@picture("common0/levelFriend", 70, 92)
def score_frame(p):
    photo_place(p, 4, 3, 62, 83, 14)
    p.rect(9, 8, 52, 52, 9, lin("#cfe9b0", "#8fc47a"), "#8f4a12", 1.8)
    p.rect(9, 64, 52, 17, 7, lin(*PAPER), "#8f4a12", 1.6)


@picture("common0/mapFriend", 72, 72)
def friend_frame(p):
    """The photo covers its middle four fifths."""
    p.path("M60 22L71 36L60 50Z", "#e08a2c", BARK, 2.6)
    photo_place(p, 3, 2.5, 64, 65, 16)
    p.path("M60.5 25L68 36L60.5 47Z", "#e99a38")
