"""Panels, faces and the settings fan, as a level needs them from its first moment."""
import math
import sys

from gamescreen import BIRCH, LEAF, PAPER, PLANK, RIM, corner_leaves, shadow
from lib.pen import *

# ---- faces


def crowned_frame():
    crown = "M14 20L11 6.5L21 13L30 2.5L39 13L49 6.5L46 20C36 23 24 23 14 20Z"
    text = circle(30, 44.5, 22.5, "#1a0f04", op=0.45, blur=1.4)
    text += path(
        "M30 18.5A24.5 24.5 0 1 0 30 67A24.5 24.5 0 1 0 30 18.5ZM30 27A16 16 0 1 1 30 59A16 16 0 1 1 30 27Z",
        lin("#ffdc8c", "#e08a2c", "#a8581c"),
        "#7a3a08",
        2.2,
        fill_rule="evenodd",
    )
    text += circle(30, 43, 20.3, None, "#fff3c4", 1.4, op=0.8)
    text += path(crown, lin("#fff3a0", "#ffc526", "#e88a0c"), "#8a4b00", 2.2) + line(
        "M17 18C25 20 35 20 43 18", "#fff6c4", 1.8, op=0.9
    )
    return (
        text
        + circle(30, 13, 2.3, "#e2384d", "#7a0429", 1)
        + circle(11, 6.5, 2, "#ffe680", "#8a4b00", 1.2)
        + circle(49, 6.5, 2, "#ffe680", "#8a4b00", 1.2)
        + circle(30, 3, 2.2, "#ffe680", "#8a4b00", 1.2)
    )


def nobody():
    text = rect(0, 0, 100, 100, 0, rad("#b9e68a", "#7cc45a", "#4a9a3c", cx=0.5, cy=0.35, r=0.75))
    body = "M12 104C12 80 28 70 50 70C72 70 88 80 88 104Z"
    text += path(body, lin("#fff8df", "#e8d9a8"), "#2f6b22", 3.4)
    text += circle(50, 42, 23, lin("#fff8df", "#f3e2b0"), "#2f6b22", 3.4)
    text += (
        circle(42, 41, 3, "#2f6b22")
        + circle(58, 41, 3, "#2f6b22")
        + line("M43 50C47 54.5 53 54.5 57 50", "#2f6b22", 2.8)
    )
    return (
        text
        + at(LEAF, 49, 22, 0.9, -12)
        + ellipse(36, 47, 3.6, 2.4, "#ff9aae", op=0.6)
        + ellipse(64, 47, 3.6, 2.4, "#ff9aae", op=0.6)
    )


def dandelion(x, y, r, face, turn=0):
    """Dandelion puff with a face: 'sad', 'tired' or 'shocked'."""
    end = r * 1.62
    stalk = f"M0 {num(r * .7)}C{num(r * .1)} {num(r)} {num(-r * .06)} {num(r * 1.3)} 0 {num(end)}"
    text = line(stalk, "#2f6b22", r * 0.2) + line(stalk, "#8fcf55", r * 0.1)
    text += at(at(LEAF, turn=12) + at(LEAF, scale=(-1, 1), turn=-12), 0, end, r / 38) + circle(
        0, 0, r * 1.16, halo("#5fa3b8*0.5", "#5fa3b8*0.3@0.8", "#5fa3b8*0")
    )
    text += circle(0, 0, r * 0.94, "#fff", op=0.75)
    spokes = ""
    for k in range(30):
        a, way = math.radians(k * 12), r * (1.1 if k % 2 else 0.98)
        c, s = math.cos(a), math.sin(a)
        spokes += f"M0 0L{num(way * c)} {num(way * s)}"
        for side in (-0.09, 0.09):
            spokes += f"M{num(way * c)} {num(way * s)}L{num(way * 1.08 * math.cos(a + side))} {num(way * 1.08 * math.sin(a + side))}"
    text += (
        line(spokes, "#5f8fa0", r * 0.1, op=0.6)
        + line(spokes, "#fff", r * 0.05)
        + circle(0, 0, r * 0.72, halo("#fff", "#fffdf6@0.7", "#eef4f2*0.9"))
    )
    dark = "#2f2418"
    if face == "shocked":
        for e in (-0.27, 0.27):
            text += (
                circle(r * e, -r * 0.08, r * 0.2, "#fff", dark, r * 0.05)
                + circle(r * e, -r * 0.06, r * 0.085, dark)
                + circle(r * (e - 0.03), -r * 0.1, r * 0.035, "#fff")
            )
        text += ellipse(0, r * 0.36, r * 0.12, r * 0.17, "#a8283c", "#5a1a20", r * 0.05) + line(
            f"M{num(-r * .42)} {num(-r * .42)}L{num(-r * .2)} {num(-r * .46)}M{num(r * .42)} {num(-r * .42)}L{num(r * .2)} {num(-r * .46)}",
            dark,
            r * 0.055,
        )
    else:
        for e in (-0.25, 0.25):
            text += ellipse(r * e, 0, r * 0.11, r * 0.15, dark) + circle(r * (e - 0.03), -r * 0.06, r * 0.05, "#fff")
            text += line(f"M{num(r * e * 1.7)} {num(-r * .2)}L{num(r * e * .6)} {num(-r * .3)}", dark, r * 0.055)
        text += line(f"M{num(-r * .14)} {num(r * .38)}Q0 {num(r * .24)} {num(r * .14)} {num(r * .38)}", dark, r * 0.065)
        if face == "sad":
            text += path(
                f"M{num(r * .33)} {num(r * .1)}c{num(r * .1)} {num(r * .16)} {num(r * .1)} {num(r * .26)} 0 {num(r * .26)}c{num(-r * .1)} 0 {num(-r * .1)} {num(-r * .1)} 0 {num(-r * .26)}Z",
                "#7fd4ff",
                "#1b6fae",
                r * 0.035,
            )
    text += ellipse(-r * 0.45, r * 0.2, r * 0.12, r * 0.08, "#ff9aae", op=0.7) + ellipse(
        r * 0.45, r * 0.2, r * 0.12, r * 0.08, "#ff9aae", op=0.7
    )
    return at(text, x, y, turn=turn)


# ---- panels


def panel(width, height):
    """The wooden frame with cream paper, at full size."""
    w, h = width, height
    outer, paper = box(3.5, 2.5, w - 7, h - 9, 31), box(24.5, 23.5, w - 49, h - 51, 17)
    text = line(outer, "#2a1200", 6, t="translate(0 2)", op=0.16) + line(
        outer, "#2a1200", 3, t="translate(0 3.5)", op=0.3
    )  # a blur this large is slow
    text += path(outer, lin("#ffdc8c", "#f7b04a@0.3", "#e08a2c@0.7", "#b65b14"), "#7a3a08", 3)
    text += line(box(7, 6, w - 14, h - 16, 27.5), "#fff3c4", 2.6, op=0.85) + line(
        box(14, 13, w - 28, h - 30, 23), "#a55a18", 1.6, op=0.5
    )
    text += path(box(22, 20.5, w - 44, h - 46, 19), "#8f4a12") + path(paper, PAPER, "#8f4a12", 1.6)
    text += path(
        f"M26 46C26 34 32 27 44 27H{w - 44}C{w - 32} 27 {w - 26} 34 {w - 26} 46C{w - 27} 36 {w - 34} 31 {w - 44} 31H44C34 31 27 36 26 46Z",
        "#c98a3a",
        op=0.35,
    )
    return text + corner_leaves(20, h - 14, 1, 1.35) + corner_leaves(w - 20, h - 14, -1, 1.35)


def hanging_board():
    """Nine-slice: two ropes hold a paper board in a wooden rim."""
    text = ""
    for x in (24, 66):
        text += line(f"M{x} 0V14", "#5a2e0a", 6, cap="butt") + line(f"M{x} 0V14", "#e9b968", 3, cap="butt")
    outer, inner = box(3, 12, 84, 73, 17), box(11, 19.5, 68, 56, 11)
    text += (
        shadow(outer, drop=3)
        + path(outer, PLANK, RIM, 2.8)
        + line(box(6, 15, 78, 67, 14), "#ffe2a0", 1.8, op=0.7)
        + path(inner, PAPER, "#8f4a12", 2)
    )
    for x in (24, 66):
        text += circle(x, 16, 4, "#e9b968", RIM, 2.2)
    return text


def strip():
    return path(box(1.5, 1.5, 417, 57, 20), "#f3d49a", "#c98a3a", 2) + path(box(4, 4, 412, 24, 16), "#fff", op=0.28)


def check():
    text = circle(24, 26, 20, "#1a1208", op=0.45, blur=1.2) + circle(
        24, 24, 21, rad("#a9ec62", "#55b531", "#2f7d1c"), "#143f0c", 2.8
    )
    text += gloss("M8 20C10 9 38 9 40 20C33 14 15 14 8 20Z", 0.8, 0.2)
    mark = "M14 25L21.5 32L35 16.5"
    return text + line(mark, "#143f0c", 10.5) + line(mark, "#fff", 6.5)


def button(width, height, tones, lip, rim, edge):
    """What can be pressed is thick: bright top, gloss, darker lower lip."""
    r = (height - 9) * 0.42
    top = box(5.5, 4.5, width - 11, height - 16, r - 1)
    text = (
        shadow(box(4, 5, width - 8, height - 9, r))
        + path(box(4, 3, width - 8, height - 9, r), lip, rim, 2.8)
        + path(top, lin(*tones))
    )
    text += line(box(7.2, 6.2, width - 14.4, height - 19.4, r - 2.5), edge, 1.8, op=0.75)
    return text + path(box(10, 8, width - 20, (height - 16) * 0.42, (height - 16) * 0.2), lin("#fff*0.75", "#fff*0.1"))


def film_button(width, height, film_x, film_size, film_y=0.455):
    """Watch an advert."""
    face = button(width, height, ("#ffc65a", "#f7961e", "#d06a0c"), "#8a4206", "#5e2a04", "#fff0b0")
    return face + at(film(), film_x, height * film_y, film_size)


def film():
    text = path(box(-24, -13.5, 48, 27, 5), "#fff", "#5e2a04", 2.6)
    text += rect(-22, -11.5, 5.5, 23, 0, "#5e2a04") + rect(16.5, -11.5, 5.5, 23, 0, "#5e2a04")
    for y in (-9, -3.5, 2, 7.5):
        text += rect(-20.5, y, 2.6, 2.8, 0.6, "#fff") + rect(18, y, 2.6, 2.8, 0.6, "#fff")
    return text + path("M-5 -8L8 0L-5 8Z", "#f7961e", "#5e2a04", 2.4)


def tutorial_box():
    outer = box(3, 2, 84, 83, 18)
    text = shadow(outer, drop=3) + path(outer, BIRCH, "#8f5220", 3) + line(box(7, 6, 76, 75, 14), "#e9cf9a", 2)
    return text + corner_leaves(13, 80, 1, 0.95) + corner_leaves(77, 80, -1, 0.95)


def arrow():
    d = "M21 8C21 5.5 22.5 4 25 4H35C37.5 4 39 5.5 39 8V44H49C53 44 54.5 47.5 52 50.5L33.5 77C31.5 80 28.5 80 26.5 77L8 50.5C5.5 47.5 7 44 11 44H21Z"
    text = (
        path(d, "#3a1c06", "#3a1c06", 9, op=0.35, t="translate(0 3.5)")
        + path(d, "#fff", "#fff", 9)
        + path(d, lin("#fff09a", "#ffcf26", "#f79a12"), "#a85f06", 2.4)
    )
    return text + line("M26 10V46", "#fff", 4, op=0.8)


def finger(pressed):
    """Pointing hand; when it presses, rings run out from its tip."""
    rim, tones = "#7a3a08", lin("#fff3dc", "#ffd9ae")
    hand = "M-4 2C-4 -2.5 4 -2.5 4 2V16C6 13 11 13.5 11.5 17C14 15 18 16 18 19.5C21 18.5 24 20 24 23V32C24 40 19 45 11 45C3 45 -1 42 -5 36L-14 24C-16.5 20.5 -12 16.5 -8.5 19.5L-4 24Z"
    text = (
        path(hand, "#1a0f04", op=0.3, t="translate(1.5 3)")
        + path(hand, tones, rim, 2.6)
        + line("M4 17V24M11.5 18V25M18 21V26", rim, 2)
        + line("M-1 3V14", "#fff", 2.2)
    )
    rings = ""
    if pressed:
        rings = line("M9 17C6 10 12 3.5 19 5M30 7C33 9 34 13 33 16", "#fff", 3.4) + circle(
            20.5, 13, 6.5, halo("#fff*0.9", "#fff*0")
        )
    return rings + at(text, 21, 8 if not pressed else 10.5, 0.92, -8)


# ---- the settings fan


INK = lin("#a85f22", "#7a3a08")


def disc():
    """The wooden wheel of the settings button, without its gear."""
    text = circle(48, 52, 42, "#1a0f04", op=0.5, blur=2.2)
    text += path(
        "M4 45C4 20 22 3.5 48 3.5C74 3.5 92 20 92 45L92 50C92 75 74 92 48 92C22 92 4 75 4 50Z", "#552b0c", "#3a1c06", 3
    )
    text += circle(48, 45.5, 41, lin("#c07a38", "#7a4217")) + circle(
        48, 45.5, 34, rad("#ffe9b8", "#f5c377", "#d98f3f", cx=0.4, cy=0.35, r=0.7), "#6b3a12", 2
    )
    return text + gloss("M11 37C14 19 29 8 48 8C67 8 82 19 85 37C78 24 64 17 48 17C32 17 18 24 11 37Z", 0.7, 0.05)


def sign(d, w=None):
    """Engraved sign round (0, 0): filled, or a line of width w."""
    light = path(d, None if w else "#fff", "#fff", w or 1.6, t="translate(0 2)", op=0.7)
    if not w:
        return light + path(d, INK, "#4f2407", 1.6)
    return light + line(d, "#4f2407", w) + line(d, "#8f4a16", w - 3)


SPEAKER = "M-20 -7H-11L2 -18V18L-11 7H-20Z"
NOTE = "M-8 10V-17L14 -22V6M-8 -7L14 -12"
OFF = (
    line("M-21 20L21 -20", "#560518", 11)
    + line("M-21 20L21 -20", "#e2384d", 6.5)
    + line("M-18 14.5L18 -19.5", "#ff9a9a", 1.8, op=0.8)
)


def note():
    return sign(NOTE, 6.5) + sign("M-14 5A7 6 0 1 0 -13.9 5ZM8 1A7 6 0 1 0 8.1 1Z")


SIGNS = {
    "exitButton": sign("M3 -20H-15V20H3V13H-8V-13H3Z") + sign("M-2 -4H9V-12L22 0L9 12V4H-2Z"),
    "contactButton": sign("M-21 -14H21V14H-21Z") + line("M-19 -12L0 4L19 -12", "#ffe9b8", 3.4),
    "privacyButton": sign("M0 -22C7 -17 13 -16 18 -16C19 2 13 15 0 22C-13 15 -19 2 -18 -16C-13 -16 -7 -17 0 -22Z")
    + path("M0 -9A5 5 0 0 1 2.8 0L4.5 10H-4.5L-2.8 0A5 5 0 0 1 0 -9Z", "#ffe9b8"),
    "soundOnButton": sign(SPEAKER) + sign("M9 -8C13 -4 13 4 9 8M15 -15C22 -7 22 7 15 15", 5.5),
    "soundOffButton": at(sign(SPEAKER), 6) + OFF,
    "musicOnButton": note(),
    "musicOffButton": note() + OFF,
    "languageButton": circle(0, 0, 25, "#fff8df", "#6b3a12", 2.6) + line("M-18 -13C-10 -21 6 -23 16 -16", "#fff", 2.4),
    "maximizeButton": sign(
        "M-20 -20H-6L-11 -15L-3 -7L-7 -3L-15 -11L-20 -6ZM20 -20V-6L15 -11L7 -3L3 -7L11 -15L6 -20ZM20 20H6L11 15L3 7L7 3L15 11L20 6ZM-20 20V6L-15 11L-7 3L-3 7L-11 15L-6 20Z"
    ),
    "minimizeButton": sign(
        "M-3 -3H-17L-12 -8L-21 -17L-17 -21L-8 -12L-3 -17ZM3 -3V-17L8 -12L17 -21L21 -17L12 -8L17 -3ZM3 3H17L12 8L21 17L17 21L8 12L3 17ZM-3 3V17L-8 12L-17 21L-21 17L-12 8L-17 3Z"
    ),
    "logoutButton": sign("M-9 -14A17 17 0 1 0 9 -14", 7) + sign("M0 -21V-3", 7),
}


def main(out):
    def picture(name, width, height, *content):
        save(out, f"firstGame/{name}", width, height, *content)

    picture("bars/userCrownedAvatar", 60, 68, crowned_frame())
    picture("anonymous", 100, 100, nobody())
    for name, content in SIGNS.items():
        picture(f"panels/{name}", 80, 80, group(disc(), at(content, 48, 45), t="scale(.8333)"))
    picture("panels/alertSupport", 560, 380, panel(560, 380))
    picture("panels/goalAlertSupport", 90, 90, hanging_board())
    picture("panels/goalsbg", 420, 60, strip())
    picture("panels/checkedBox", 48, 48, check())
    for name in ("resumeButton", "playOnButton"):
        picture(f"panels/{name}", 220, 76, drawing("art/firstGame/panels/okButton.svg"))
    picture(
        "panels/skipButton",
        190,
        56,
        button(190, 56, ("#d99a52", "#a9652b", "#7c4218"), "#552b0c", "#3a1c06", "#ffdfa0"),
    )
    picture("panels/sadPuffs", 150, 110, dandelion(47, 46, 36, "sad", -7), dandelion(112, 60, 28, "tired", 9))
    picture("panels/shockedPuff", 150, 110, dandelion(75, 46, 38, "shocked", 3))
    picture("btnAdvFree", 110, 56, film_button(110, 56, 55, 1))
    picture("btnAdvBooster", 110, 56, film_button(110, 56, 55, 0.68, 0.64))
    save(out, "common1/shop/advertButton", 220, 76, film_button(220, 76, 56, 1.3))
    picture("panels/tutorialBox", 90, 90, tutorial_box())
    picture("panels/tutorialArrow", 60, 90, arrow())
    picture("closeHint00", 56, 56, finger(False))
    picture("closeHint01", 56, 56, finger(True))
    picture("panels/swipeHand", 96, 96, at(finger(True), scale=96 / 56))


if __name__ == "__main__":
    main(sys.argv[1])
