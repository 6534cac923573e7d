"""Flags of the languages and, smaller, of the countries in the ranking."""
from lib.ui_parts import INK
from lib.canvas import picture
from lib.pen import *


def bands(*colours, upright=False, shares=None):
    def draw(p):
        shares_ = shares or [1 / len(colours)] * len(colours)
        at = 0
        for colour, share in zip(colours, shares_):
            if upright:
                p.rect(at * 60, 0, share * 60 + 0.5, 40, 0, colour)
            else:
                p.rect(0, at * 40, 60, share * 40 + 0.5, 0, colour)
            at += share

    return draw


def nordic(field, cross, inner=None):
    def draw(p):
        p.rect(0, 0, 60, 40, 0, field)
        for colour, width in ((cross, 10 if inner else 8), (inner, 5)):
            if colour:
                p.rect(20 - width / 2, 0, width, 40, 0, colour)
                p.rect(0, 20 - width / 2, 60, width, 0, colour)

    return draw


def britain(p):
    p.rect(0, 0, 60, 40, 0, "#1f3f8f")
    for colour, width in (("#fff", 8), ("#d8283c", 3)):
        p.line("M0 0L60 40M60 0L0 40", colour, width)
    for colour, width in (("#fff", 13), ("#d8283c", 8)):
        p.rect(30 - width / 2, 0, width, 40, 0, colour)
        p.rect(0, 20 - width / 2, 60, width, 0, colour)


def states(p):
    for i in range(7):
        p.rect(0, i * 40 / 7, 60, 40 / 7 + 0.3, 0, "#d8283c" if i % 2 == 0 else "#fff")
    p.rect(0, 0, 28, 40 * 4 / 7, 0, "#27438f")
    for row in range(3):
        for i in range(4 - row % 2):
            p.path(polygon(ring(5 + row % 2 * 3 + i * 6, 5 + row * 6.4, 2.4, 5, inner=1.1), 0.2), "#fff")


def spain(p):
    bands("#d8283c", "#ffcf26", "#d8283c", shares=(0.25, 0.5, 0.25))(p)
    p.path("M15 14H23V22C23 26 15 26 15 22Z", "#c8283c", "#8a4b00", 1.4)
    p.rect(16, 10.5, 6, 3, 1, "#ffb81e", "#8a4b00", 1)


def portugal(p):
    bands("#2a8f3c", "#d8283c", upright=True, shares=(0.4, 0.6))(p)
    p.circle(24, 20, 7.6, "#ffcf26", "#b8860c", 1.4)
    p.path("M20.5 15.5H27.5V21C27.5 25 20.5 25 20.5 21Z", "#fff", "#c8283c", 1.8)


def turkey(p):
    p.rect(0, 0, 60, 40, 0, "#e02a3a")
    p.circle(24, 20, 10, "#fff")
    p.circle(26.6, 20, 8, "#e02a3a")
    p.path(polygon(ring(38, 20, 5.4, 5, turn=180, inner=2.2), 0.3), "#fff")


def greece(p):
    for i in range(9):
        p.rect(0, i * 40 / 9, 60, 40 / 9 + 0.3, 0, "#2f6fc0" if i % 2 == 0 else "#fff")
    p.rect(0, 0, 22.2, 22.2, 0, "#2f6fc0")
    p.rect(8.9, 0, 4.4, 22.2, 0, "#fff")
    p.rect(0, 8.9, 22.2, 4.4, 0, "#fff")


FLAGS = {
    "gb": britain,
    "us": states,
    "es": spain,
    "de": bands("#2a2a2e", "#d8283c", "#ffcf26"),
    "fr": bands("#27489f", "#fff", "#e02a3a", upright=True),
    "nl": bands("#c8283c", "#fff", "#27489f"),
    "it": bands("#2a8f3c", "#fff", "#d8283c", upright=True),
    "pt": portugal,
    "tr": turkey,
    "gr": greece,
    "se": nordic("#2a6cb0", "#ffcf26"),
    "no": nordic("#d8283c", "#fff", "#27408f"),
}
LANGUAGES = {"en": "gb", "el": "gr", "sv": "se", "nb": "no"}


def flag(p, country):
    with p.at(scale=p.width / 60):
        shape, rim = box(1.6, 1.6, 56.8, 36.8, 8), 2 if p.width == 60 else 2.8
        with p.at(clip=shape):
            FLAGS[country](p)
            p.path("M0 0H60V14C40 20 20 20 0 14Z", lin("#fff*.4", "#fff*.08"))
        p.path(shape, None, INK, rim)


for country in FLAGS:
    picture(f"common1/countries/{country}", 36, 24, country)(flag)
for language in ("en", "es", "de", "fr", "nl", "it", "pt", "tr", "el", "sv", "nb"):
    picture(f"common1/flags/{language}", 60, 40, LANGUAGES.get(language, language))(flag)
