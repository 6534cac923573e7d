"""The first screen: buttons and the waiting sign; two marks that are files of their own."""
from lib.ui_parts import BLUE, GREEN, button, check_badge, fern, ribbon, small_star
from lib.canvas import picture


@picture("startup/loadingSpinner", 48, 48)
@picture("common0/panels/indicator", 64, 64)
@picture("common0/spinner", 64, 64)
def waiting(p):
    fern(p, p.width)


@picture("startup/startGameButton", 330, 86, GREEN)
@picture("startup/facebookButton3", 330, 86, BLUE)
def wide_button(p, wood):
    button(p, 330, 86, wood)


@picture("startup/facebookButton", 330, 126)
def save_progress_button(p):
    button(p, 330, 86, BLUE, y=40)
    ribbon(p, 42, 4, 246, 44)
    for x, size in ((125, 25), (165, 32), (205, 25)):
        small_star(p, x, 25, size)
    check_badge(p, 184, 35, 10)


def two_heads(p, fill="#fff", rim="#0a2850"):
    """Two friends: the neutral mark of the social network."""
    friend = "M0 -15A7.5 7.5 0 1 1 -0.01 -15ZM-13 16C-13 5 -8 1.5 0 1.5C8 1.5 13 5 13 16Z"
    with p.at(33, 23.5, 0.86):
        p.path(friend, "#bfe0fa", rim, 3)
    with p.at(19.5, 26.5):
        p.path(friend, fill, rim, 3)


@picture("files/fb_logo", 50, 50)
def social_mark(p):
    two_heads(p)


@picture("files/apple_button", 330, 86)
def platform_key(p):
    p.rect(0, 0, 330, 86, 0, "#000")
    with p.at(165, 43, turn=-45):
        p.path(
            "M-8 0A13 13 0 1 1 -8 -0.01ZM-15.5 0A5.5 5.5 0 1 1 -26.5 0"
            "A5.5 5.5 0 1 1 -15.5 0ZM-9 -3.5H27V12H20V3.5H14V9H8V3.5H-9Z",
            "#fff",
            fill_rule="evenodd",
        )
