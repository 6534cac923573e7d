"""The duel's tree, cups and clocks; pictures of the prompts that share something."""
import math

from lib import ui_icons as icons
from lib.ui_animals import animal
from lib.ui_parts import DARK, GOLD, HONEY, PAPER, Wood, honey_frame, leaf, small_star
from lib.ui_scene import flower, grass, tree
from lib.ui_stories import scene
from lib.canvas import picture
from lib.pen import *

SILVER = Wood("#ffffff", "#cfdbe4", "#8799a8", "#5f7280", "#33434f", "#ffffff")


@picture("common1/tourney/goldCup", 150, 170, GOLD)
@picture("common1/tourney/silverCup", 150, 170, SILVER)
def cup(p, metal):
    """Its handles are leaves."""
    p.ellipse(75, 160, 46, 7, "#1a0f04", op=0.4, blur=2)
    for flip in (False, True):
        with p.at(75, 0, flip=flip):
            p.stroke("M38 34C74 22 76 84 30 88", metal.middle, metal.rim, 7, 6)
            with p.at(45, 38, 1.2, 18):
                p.path("M0 0C-2 -9 5 -17 17 -18C18 -7 11 2 0 0Z", lin(metal.light, metal.deep), metal.rim, 1.7)
                p.line("M1.5 -1.5C6 -6 10 -10 14 -14.5", "#fff", 1.2, 0.8)
    p.path("M64 98H86L92 132H58Z", across(metal.light, metal.middle, metal.deep), metal.rim, 3.4)
    p.ellipse(75, 110, 15, 6, lin(metal.light, metal.middle), metal.rim, 3)
    p.path(box(38, 130, 74, 27, 8), lin("#c98a48", "#6b3e16"), DARK, 3.4)
    p.path(box(52, 137, 46, 12, 4), lin(metal.light, metal.middle), metal.rim, 2)
    p.solid(
        "M29 20H121C123 66 108 102 75 104C42 102 27 66 29 20Z", (metal.light, metal.middle, metal.deep), metal.rim, 3.8
    )
    p.path(box(23, 10, 104, 15, 7.5), lin(metal.light, metal.middle), metal.rim, 3.4)
    p.line("M32 15H92", "#fff", 3, 0.9)
    p.path("M38 34C38 60 46 80 58 90C50 62 50 46 52 32Z", lin("#fff*.85", "#fff*.1"))
    small_star(p, 77, 58, 44)


# Middles of the fourteen seats; the first eight meet in pairs.
SEATS = (
    [(x, y) for x in (46, 594) for y in (48, 148, 248, 348)]
    + [(x, y) for x in (158, 482) for y in (98, 298)]
    + [(250, 198), (390, 198)]
)


@picture("common1/tourney/net", 640, 420)
def tree_of_twigs(p):
    twigs = ""
    for pair, to in (((0, 1), 8), ((2, 3), 9), ((4, 5), 10), ((6, 7), 11), ((8, 9), 12), ((10, 11), 13)):
        x2, y2 = SEATS[to]
        for seat in pair:
            x1, y1 = SEATS[seat]
            middle = (x1 + x2) / 2
            twigs += (
                f"M{num(x1)} {num(y1)}"
                f"C{num(middle + (x2 - x1) * .2)} {num(y1)} {num(middle - (x2 - x1) * .1)} {num(y2)} {num(x2)} {num(y2)}"
            )
    twigs += "M250 198H390M320 198V120"
    with p.at(0, 4):
        p.line(twigs, "#1a0f04", 12, 0.25)
    p.line(twigs, DARK, 12)
    p.line(twigs, "#b9722c", 7)
    with p.at(0, -1.6):
        p.line(twigs, "#ffd596", 1.8, 0.7)
    for x, y, turn, flip in (
        (104, 84, 10, False),
        (104, 284, 16, False),
        (212, 142, 0, False),
        (206, 262, 70, False),
    ):
        leaf(p, x, y, 24, turn, flip)
        if x < 320:
            leaf(p, 640 - x, y, 24, turn, not flip)
    for x, y in SEATS:
        p.rect(x - 32, y - 29, 64, 64, 15, "#1a0f04", op=0.35)
        p.rect(x - 32, y - 32, 64, 64, 15, lin(*HONEY), "#7a3a08", 2.8)
        p.rect(x - 26, y - 26, 52, 52, 10, lin(*PAPER), "#8f4a12", 1.8)


@picture("common1/tourney/rays", 420, 420)
def rays(p):
    p.circle(210, 210, 208, halo("#fff6b0*.9", "#ffe680*.45@.45", "#ffe680*0"))
    for i in range(14):
        a, b = math.radians(i * 360 / 14 - 7), math.radians(i * 360 / 14 + 5)
        d = (
            f"M210 210L{num(210 + 208 * math.cos(a))} {num(210 + 208 * math.sin(a))}"
            f"L{num(210 + 208 * math.cos(b))} {num(210 + 208 * math.sin(b))}Z"
        )
        p.path(d, lamp(210, 210, 208, "#fffbe0", 0.85))


def glare(p, frame):
    """A streak of light crosses the cup and ends in a spark."""
    t = frame / 8
    strength = math.sin(math.pi * min(1, t * 1.15))
    if strength > 0.05:
        for shift, width, height in ((-6, 0.24, 0.92), (20, 0.1, 0.7)):
            place = f"translate({num(30 + 150 * t + shift)} 96) rotate(24) scale({width} {height})"
            p.path(disc(0, 0, 90), lamp(0, 0, 90, "#fff", 0.95), op=strength, t=place)
    if frame > 3:
        size = math.sin(math.pi * (t - 0.4) / 0.75) * 42
        with p.at(136, 56, turn=frame * 9):
            p.path(polygon(ring(0, 0, size, 4, inner=size * 0.14), 1), "#fff")
            p.circle(0, 0, size * 0.6, lamp(0, 0, size * 0.6, "#fff", 0.8))


for number in range(9):
    picture(f"common1/tourney/glare{number:02}", 200, 200, number)(glare)


@picture("common1/tourney/timerFrame", 150, 150)
def timer_frame(p):
    ring = "M75 4A71 71 0 1 0 75 146A71 71 0 1 0 75 4ZM75 21A54 54 0 1 1 75 129A54 54 0 1 1 75 21Z"
    p.path(ring, lin(*HONEY), "#7a3a08", 3, fill_rule="evenodd")
    p.circle(75, 75, 67.5, None, "#fff3c4", 2.2, 0.85)
    for i in range(12):
        a = math.radians(30 * i)
        p.circle(75 + 62 * math.cos(a), 75 + 62 * math.sin(a), 3.4 if i % 3 == 0 else 2.2, "#7a3a08")


@picture("common1/tourney/timerDisc", 150, 150)
def timer_disc(p):
    p.circle(75, 75, 58, rad("#d6ff8a", "#63c53a", "#2f7d1c"))


@picture("common1/tourney/worldIcon", 60, 60)
def world(p):
    with p.at(30, 29, 0.74):
        icons.globe(p)


@picture("common1/tourney/notRanked", 60, 60)
def sleeping_snail(p):
    rim = "#4a2a10"
    p.ellipse(30, 52, 25, 4, "#1a0f04", op=0.3)
    p.path(curve("4,50 3,38 8,30 16,31 20,40 30,44 50,46 57,51 30,53"), lin("#ffe9b8", "#e0b070"), rim, 2.4)
    p.line("M8 31C6 26 4 24 2 24M13 30C13 25 15 22 18 22", rim, 2.4)
    p.circle(35, 30, 17, rad("#ffc58a", "#e08a4a", "#a8541c"), rim, 2.8)
    p.line("M35 30C35 26 41 26 41 31C41 37 31 38 29 31C27 22 38 17 45 23", "#7a3a10", 3)
    p.line("M7 39C8.5 41 11.5 41 13 39", rim, 2)
    for x, y, s in ((17, 14, 5), (25, 6, 7)):
        p.line(f"M{x} {y}h{s}l{-s} {s}h{s}", "#40210a", 2.2)


@picture("common1/rate/star", 48, 46)
def rating(p):
    p.place("art/common0/fullStar.svg", 0, 0, 48)


# ---- sharing, quests


@picture("common1/share/boosterBack", 300, 200)
def booster_back(p):
    with scene(p, sun=(0.5, 0.5), seed=41):
        for i in range(12):
            with p.at(150, 96, turn=30 * i):
                p.path("M0 0L-16 -190H16Z", lin("#fffbe0*0", "#fffbe0*.8"))
        p.circle(150, 96, 74, halo("#fffdf0*.95", "#fff6b0*.5@.6", "#fff6b0*0"))
        for x, y, s in ((34, 182, 0.9), (262, 184, 0.9)):
            grass(p, x, y, s)
        flower(p, 54, 178, 1.3)
        flower(p, 240, 180, 1.3, "#ffc0d6")


@picture("common1/share/friendFrame", 300, 200)
def friend_frame(p):
    honey_frame(p, 4, 3, 292, 189, 24, 13)
    for x, flip in ((17, False), (283, True)):
        leaf(p, x, 188, 24, -44, flip)
        leaf(p, x, 188, 24, 14, flip)


@picture("common1/shareq/share_q1", 150, 100)
def freed_animal(p):
    with scene(p, sun=(0.5, 0.35), seed=43):
        animal(p, "owl", 75, 96, 76, arms=(0, -30))


@picture("common1/qpreview/preview_hedgehog", 200, 130)
def hedgehog_quest(p):
    with scene(p, sun=(0.75, 0.3), seed=47):
        tree(p, 166, 90, 0.75, flip=True)
        grass(p, 30, 112, 0.7)
        animal(p, "hedgehog", 96, 120, 108)
        flower(p, 168, 112, 1)


@picture("common1/qpreview/preview_owl", 200, 130)
def owl_quest(p):
    with scene(p, sun=(0.25, 0.3), seed=53):
        tree(p, 36, 92, 0.78)
        grass(p, 168, 112, 0.7)
        animal(p, "owl", 104, 122, 108)


def countdown(p, number):
    colours = {
        "3": ("#d6ff8a", "#3fae2c", "#143f0c"),
        "2": ("#fff3a0", "#f7a81e", "#6b3400"),
        "1": ("#ffb0a8", "#e2384d", "#560518"),
    }
    light, deep, rim = colours.get(number, ("#ffffff", "#ffd23f", "#6d0a1f"))
    p.circle(80, 80, 78, halo("#fffbe0*.7", "#fffbe0*.3@.6", "#fffbe0*0"))
    size = 120 if len(number) == 1 else 66
    p.words(number, 80, 80 + size * 0.36, size, lin(light, deep), rim, 8)


for place, shown in enumerate(("Go!", "1", "2", "3")):
    picture(f"common1/panels/counter{place}", 160, 160, shown)(countdown)
