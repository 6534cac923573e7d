"""The small green dragon, flying to the left."""
from lib.characters import Pen, oval, spline, taper

GREEN = ("#d4f98c", "#4cc765", "#0f7d58")
CREAM = ("#fffbe0", "#ffe9a8", "#f0b95e")
FIRE = ("#ffe27a", "#ff9d2e", "#d9531a")
RIM = "#0a4437"


def wing(pen, far):
    """Held at its lower corner; spread upwards and back."""
    colours = ("#ffd27a", "#f58a2e", "#b8480f") if not far else ("#f3a957", "#cf6a22", "#8f350d")
    skin = spline("16,88,c 4,62 10,34 30,8,c 52,10 78,24 96,46,c 82,46 74,52 70,62,c 60,58 50,62 46,74,c 36,70 24,76 16,88,c")
    bones = pen.line("M18 84Q14 44 31 12M18 84Q38 56 68 60M18 84Q44 44 92 46", "#8f350d", 2.6, .75)
    return pen.shape(skin, pen.body(colours, cx=.3, cy=.2), bones, rim="#6b2408")


def dragon():
    pen = Pen("dragon", RIM, 4.6)
    skin = pen.body(GREEN)
    far_wing = pen.group("wing-far", (18, 88), f'<g transform="translate(-14 4) rotate(-14 18 88)">{wing(pen, True)}</g>')

    tail = spline(taper("44,122,40 76,132,30 106,128,21 128,108,14 134,84,9"))
    tip = spline("134,92,c 118,78 126,70 138,54,c 148,70 152,80 134,92,c")
    spikes = "".join(pen.shape(spline(f"{x - 8},{y},c {x + 2},{y - 15},c {x + 9},{y + 3},c"), pen.body(FIRE), rim="#8f350d",
                               width=3.4) for x, y in ((78, 117), (99, 114), (116, 103)))
    tail = pen.group("tail", (52, 124), spikes + pen.shape(tip, pen.body(FIRE), rim="#8f350d") + pen.shape(tail, skin)
                     + pen.line("M62 136Q92 146 116 128", "#0f7d58", 3, .5))

    def leg(name, x, dark):
        colours = GREEN if not dark else ("#7fd06c", "#2f9a58", "#0b5e47")
        foot = pen.shape(spline(f"{x - 12},138 {x + 10},134 {x + 20},148 {x + 16},162 {x - 2},168 {x - 14},162 {x - 12},152"),
                         pen.body(colours))
        return pen.group(name, (x + 4, 142), foot + pen.line(f"M{x - 7} 160l-3 5M{x + 1} 161l-1 5", width=2.4))

    back_leg = leg("leg-far", 44, True)
    front_leg = leg("leg-near", 18, False)

    body = spline("-26,88 6,78 40,88 62,112 54,140 22,154 -10,150 -32,130 -36,106")
    belly = pen.fill(spline("-44,100 -24,112 -8,132 20,144 44,146 20,168 -30,166 -50,130"), pen.body(CREAM))
    belly += pen.line("M-24 120Q-14 124 -10 120M-14 132Q-2 138 4 131M4 143Q16 147 22 139", "#d99a3a", 2.4, .7)
    body = pen.group("body", (10, 116), pen.shape(body, skin, belly + pen.ellipse(-14, 92, 30, 12, RIM, .35, soft=3)))
    near_wing = pen.group("wing-near", (18, 88), wing(pen, False))

    def arm(name, x, y):
        path = spline(taper(f"{x + 12},{y - 8},15 {x + 2},{y + 4},13 {x - 11},{y + 8},12"))
        return pen.group(name, (x + 10, y - 8), pen.union([path, oval(x - 12, y + 8, 8)], pen.body(GREEN)))

    # The head, seen from the side and a little from the front
    horns = "".join(pen.shape(spline(p), pen.body(CREAM), rim="#8f5a14", width=3.8) for p in
                    ("-52,38,c -50,18 -36,6 -22,4,c -26,18 -28,30 -30,44,c", "-84,34,c -88,18 -82,6 -72,-2,c -68,12 -66,22 -66,36,c"))
    ear = pen.group("ear", (-18, 62), pen.shape(spline("-26,50,c -8,38 14,40 28,48,c 18,60 8,72 -16,78,c"), pen.body(FIRE),
                                                pen.line("M-16 62Q2 52 20 50", "#8f350d", 2.4, .6), rim="#8f350d"))
    skull = spline("-62,26 -34,32 -14,54 -12,80 -28,102 -58,110 -92,110 -118,102 -126,86 -116,72 -104,64 -96,42 -82,30")
    inner = pen.fill(spline("-140,92 -112,98 -80,100 -46,98 -10,92 -10,130 -140,130"), pen.body(CREAM), .95)
    inner += pen.ellipse(-48, 40, 5, 3.6, GREEN[2], .35) + pen.ellipse(-34, 50, 3.6, 2.8, GREEN[2], .35)
    head = horns + ear + pen.shape(skull, skin, inner) + pen.gloss("-92,52 -86,40 -72,33 -62,34 -74,42 -84,56", .85, .15)
    head += pen.ellipse(-116, 77, 2.6, 3.4, RIM, turn=25) + pen.ellipse(-103, 74, 2.4, 3, RIM, turn=25)
    head += pen.blush(-34, 88, 12, 8, "#ff8a5c")
    mouth = spline("-114,90,c -96,97 -74,97 -54,88,c -58,104 -76,112 -90,110 -104,107 -112,100")
    head += pen.group("mouth", (-84, 92), pen.shape(mouth, pen.mouth_red(), pen.ellipse(-86, 111, 16, 8, "#ff7f8e"), 3)
                      + pen.fill("M-106 93L-101 102L-97 95Z", "#fff") + pen.line("M-54 88Q-50 86 -49 82", width=3))
    iris = ("#ffe052", "#e08a12", "#5c2a04")
    head += pen.group("eyes", (-66, 62), pen.eye(-88, 62, 10.5, 14, iris, (-2, 0)) + pen.eye(-54, 64, 14, 17, iris, (-2.4, 0)))
    head += pen.group("eyes-closed", (-66, 62), pen.shut_eye(-88, 66, 9) + pen.shut_eye(-54, 68, 12), True)
    head = pen.group("head", (-28, 92), head)
    return pen.svg(far_wing + back_leg + tail + body + front_leg + arm("arm", -16, 126) + near_wing + head,
                   (-140, -20, 300, 220))
