"""Small pictures that are there before anything is loaded."""
import random

from lib import ui_icons as icons
from lib.ui_parts import BROWN, PAPER, heart, leaf, round_button
from lib.canvas import picture
from lib.pen import *
from lib.ui_woods import crown, hedge, stem


@picture("files/embed/splash", 1024, 1024)
def splash(p):
    p.rect(0, 0, 1024, 1024, 0, rad("#8ccf5a", "#63b83e", "#3d8f36", cx=0.5, cy=0.46, r=0.75))
    with p.at(512, 512):
        p.circle(0, 0, 190, halo("#f4ffc8*.6", "#f4ffc8*0"))
        with p.at(-110, -110, 2):
            round_button(p, 110, BROWN)
            p.ellipse(55, 51, 39, 36.5, rad(*PAPER, "#e9bd72", cx=0.4, cy=0.3, r=0.8), "#3a1c06", 2)
        p.place("art/firstGame/gems/gem1.svg", -56, -66, 112)
        for flip in (False, True):
            leaf(p, 62 if flip else -62, 84, 58, -40, not flip)
            leaf(p, 62 if flip else -62, 84, 52, 14, not flip)


@picture("files/embed/heart", 192, 192)
@picture("common1/icons/lives2", 64, 64)
def heart_with_clock(p):
    with p.at(scale=p.width / 64):
        heart(p, 30, 29, 55)
        with p.at(47, 47, 0.42):
            icons.clock(p)


@picture("files/embed/preloader", 120, 120)
def turning_leaf(p):
    """A leaf on its way round the middle."""
    p.circle(60, 60, 47, None, "#fff", 7, 0.3)
    for i in range(4):
        with p.at(60, 60, turn=-24 * i, op=(1, 0.5, 0.28, 0.12)[i]), p.at(0, -47, turn=45):
            leaf(p, -13, 13, 26)


@picture("files/embed/leftSideBar", 200, 700, False)
@picture("files/embed/rightSideBar", 200, 700, True)
def side_bar(p, flip):
    """Edge of the wood; it darkens outwards and is stretched."""
    chance = random.Random(31)
    with p.at(200 if flip else 0, 0, flip=flip):
        p.rect(0, 0, 200, 700, 0, across("#4f9468", "#8ec68c@.6", "#b4dca4"))
        for x, width, colour in ((150, 15, "#9dbb8c"), (96, 24, "#8fa67c"), (22, 46, "#8b8a68")):
            stem(p, x, -20, 690, width, colour)
        for y, w, colour in ((40, 130, "#7dbb7c"), (-5, 150, "#63a66e")):
            for x in (150, 0, 75):
                crown(p, chance, x, y - x * 0.35, w, w * 0.8, colour)
        for y, size, colour in ((600, 90, "#74b47a"), (650, 100, "#579c68")):
            hedge(p, chance, lambda x, y=y: y + x * 0.2, size, colour, 200, 700)
