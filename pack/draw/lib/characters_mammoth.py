"""The woolly mammoth of the endless game, seen from the front."""
from lib.characters import Pen, half, mirror, spline, taper

WOOL = ("#f2b878", "#b8703a", "#74401a")
DARK = ("#c98648", "#8f5224", "#592d10")
IVORY = ("#fffdf2", "#fbeecb", "#d9b878")
RIM = "#42200a"


def mammoth():
    pen = Pen("mammoth", RIM, 4.8)
    wool = pen.body(WOOL)

    def leg(side):
        foot = "-54,150 -56,170 -55,184 -40,189 -20,188 -13,180 -15,166 -14,150"
        nails = "".join(pen.ellipse(side * x, 184, 4.6, 3.6, "#fff3d8", more=f' stroke="{RIM}" stroke-width="2"') for x in (26, 37, 47))
        path = spline(foot if side < 0 else mirror(foot))
        return pen.group("leg-left" if side < 0 else "leg-right", (side * 34, 158), pen.shape(path, pen.body(DARK)) + nails)

    tail = pen.group("tail", (58, 150), pen.line("M52 148Q70 146 76 158", RIM, 11) + pen.line("M52 148Q70 146 76 158", WOOL[1], 4)
                     + pen.shape(spline("72,154,c 84,158 88,168 82,178,c 76,174 70,166 72,154,c"), pen.body(DARK)))

    # The coat ends in locks.
    coat = ("0,84 30,88 54,104 64,128 66,150 60,172,c 54,166 48,166,c 44,178,c 36,170 30,170,c 24,181,c 16,173 10,172,c 0,183,c")
    folds = pen.fill(half("0,112 22,114 34,132 34,152 22,166 0,170"), pen.body(("#ffe2b4", "#eeb878", "#c98a4a")), .9)
    folds += pen.line("M-14 132Q-10 140 -6 132M6 132Q10 140 14 132M-4 148Q0 156 4 148M-20 150Q-16 157 -12 150M12 150Q16 157 20 150",
                      "#9a5f2c", 2.6, .6)
    folds += pen.ellipse(0, 104, 56, 14, RIM, .35, soft=3)
    body = pen.group("body", (0, 176), pen.shape(half(coat), wool, folds))

    def ear(side):
        lap = "-54,44,c -72,40 -86,52 -86,70 -82,88,c -76,84 -72,86,c -68,96,c -60,90 -54,84 -50,76"
        inner = "-62,54 -76,58 -78,74 -68,80 -58,72"
        path, soft = (lap, inner) if side < 0 else (mirror(lap), mirror(inner))
        return pen.group("ear-left" if side < 0 else "ear-right", (side * 54, 58),
                         pen.shape(spline(path), wool) + pen.fill(spline(soft), "#e89a8a", .75))

    skull = half("0,14 26,16 46,30 58,54 60,78 50,98 30,108 0,112")
    shade = pen.fill(half("0,92 30,94 64,76 70,120 0,130"), DARK[1], .35, 3)
    head = ear(-1) + ear(1) + pen.shape(skull, wool, shade)
    tuft = spline("-27,27,c -33,14 -24,7 -14,9,c -15,-1 -2,-6 7,-1,c 8,-5 21,-2 22,8,c 32,7 35,17 29,28,c 20,21 11,29,c 2,22 -7,30,c -16,23 -27,27,c")
    head += pen.shape(tuft, pen.body(DARK)) + pen.line("M-12 20Q-10 11 -4 7M10 19Q12 10 17 9", "#e8b078", 2.8, .7)
    head += pen.gloss("-50,62 -48,48 -40,36 -33,34 -40,46 -44,60", .7, .1)
    head += pen.blush(-40, 88, 11, 8, "#ff7a6b") + pen.blush(40, 88, 11, 8, "#ff7a6b")

    def tusk(side):
        line = "-24,96,15 -36,108,14 -50,110,11 -60,100,7 -62,90,0.5"
        path = taper(line)
        return pen.shape(spline(path if side < 0 else [(-x, y, c) for x, y, c in path]), pen.body(IVORY), rim="#8a5f24", width=4)

    smile = spline("14,101,c 22,106 32,104 38,97,c 38,110 30,118 22,117 16,112")
    head += pen.group("mouth", (24, 102), pen.shape(smile, pen.mouth_red(), pen.ellipse(27, 117, 9, 6, "#ff7f8e"), 3))
    head += tusk(-1) + tusk(1)
    iris = ("#ffc25a", "#9a4f12", "#3a1503")
    head += pen.group("eyes", (0, 66), pen.eye(-28, 64, 14.5, 17, iris, (1.6, 0)) + pen.eye(28, 64, 14.5, 17, iris, (-1.6, 0)))
    head += pen.group("eyes-closed", (0, 66), pen.shut_eye(-28, 67, 12) + pen.shut_eye(28, 67, 12), True)
    head += pen.group("brows", (0, 46), pen.line("M-40 42Q-30 34 -19 39M40 42Q30 34 19 39", width=4))

    # Its upper end goes over into the forehead: no rim there, and the wool fades in.
    path = taper("0,70,22 0,86,25 0,104,25 -4,122,23 -15,136,21 -30,137,19 -39,124,17")
    rings = pen.line("M-10 96Q0 101 12 96M-12 110Q0 116 10 110M-15 124Q-5 130 6 128M-21 127Q-15 136 -12 147", DARK[2], 2.6, .5)
    wool = pen.linear([(0, WOOL[1], 0), (.2, WOOL[1]), (.75, WOOL[1]), (1, DARK[1])], 0, 68, 0, 148, units=True)
    trunk = pen.shape(spline(path), wool, rings + pen.line("M-8 84Q-9 96 -8 108", "#fff", 4, .45), outline=spline(path, False))
    trunk += pen.ellipse(-40, 121, 7.4, 4.6, "#d98a7a", turn=-18, more=f' stroke="{RIM}" stroke-width="2.6"')
    head += pen.group("trunk", (0, 72), trunk)
    return pen.svg(tail + leg(-1) + leg(1) + body + pen.group("head", (0, 104), head), (-100, -14, 200, 204))
