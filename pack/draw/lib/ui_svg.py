"""A small SVG pen for controls, panels, icons and backgrounds.

Colours of gradients are written "#fff", "#fff*.5" (half clear) or "#fff@.3" (at 30 %).
Light comes from the upper left; `solid` gives every body the same shade, edge and rim.
"""
import math
import re
import sys
from contextlib import contextmanager
from pathlib import Path

PACK = Path(__file__).resolve().parents[2]


def num(value):
    text = f"{value:.2f}".rstrip("0").rstrip(".")
    return "0" if text in ("-0", "") else text


def tone(colour, light):
    """The colour mixed with white (above 0) or black (below)."""
    to = 255 if light > 0 else 0
    return "#" + "".join(
        f"{round(int(colour[i:i + 2], 16) + (to - int(colour[i:i + 2], 16)) * abs(light)):02x}" for i in (1, 3, 5)
    )


def _attributes(fill, stroke, width, alpha, blur, more):
    text = f' fill="{fill or "none"}"'
    if stroke:
        text += f' stroke="{stroke}" stroke-width="{num(width)}" stroke-linejoin="round" stroke-linecap="round"'
    if alpha != 1:
        text += f' opacity="{num(alpha)}"'
    if blur:
        text += f' filter="{blur}"'
    return text + (" " + more if more else "")


def _points(text):
    """ "x,y" corners of a curve; "x,y,c" is a sharp one."""
    parts = [item.split(",") for item in text.split()]
    return [(float(p[0]), float(p[1]), len(p) > 2) for p in parts]


def curve(points, closed=True, pull=0.37):
    """A smooth path through the points."""
    p = _points(points) if isinstance(points, str) else [(*q, False) if len(q) == 2 else q for q in points]
    n = len(p)

    def direction(i):
        if p[i][2] or (not closed and i in (0, n - 1)):
            return None
        a, b = p[i - 1], p[(i + 1) % n]
        length = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        return (b[0] - a[0]) / length, (b[1] - a[1]) / length

    path = f"M{num(p[0][0])} {num(p[0][1])}"
    for i in range(n if closed else n - 1):
        a, b = p[i], p[(i + 1) % n]
        reach = math.hypot(b[0] - a[0], b[1] - a[1]) * pull
        out, into = direction(i), direction((i + 1) % n)
        c1 = (a[0] + out[0] * reach, a[1] + out[1] * reach) if out else None
        c2 = (b[0] - into[0] * reach, b[1] - into[1] * reach) if into else None
        if c1 is None:
            to = c2 or b
            c1 = (a[0] + (to[0] - a[0]) * 0.4, a[1] + (to[1] - a[1]) * 0.4)
        if c2 is None:
            c2 = (b[0] + (c1[0] - b[0]) * 0.4, b[1] + (c1[1] - b[1]) * 0.4)
        path += "C" + " ".join(num(v) for v in (*c1, *c2, b[0], b[1]))
    return path + ("Z" if closed else "")


def polygon(cx, cy, radius, corners, turn=-90, inner=None):
    """Corners on a circle; with `inner` a star."""
    steps = corners * (2 if inner else 1)
    points = []
    for i in range(steps):
        r = inner if inner and i % 2 else radius
        a = math.radians(turn + 360 * i / steps)
        points.append((cx + r * math.cos(a), cy + r * math.sin(a)))
    return points


def rounded(points, radius):
    """A closed path with its corners rounded."""
    path, n = "", len(points)
    for i in range(n):
        a, b, c = points[i - 1], points[i], points[(i + 1) % n]
        near = []
        for q in (a, c):
            length = math.hypot(q[0] - b[0], q[1] - b[1])
            t = min(radius, length / 2) / length
            near.append((b[0] + (q[0] - b[0]) * t, b[1] + (q[1] - b[1]) * t))
        path += ("L" if i else "M") + f"{num(near[0][0])} {num(near[0][1])}"
        path += f"Q{num(b[0])} {num(b[1])} {num(near[1][0])} {num(near[1][1])}"
    return path + "Z"


def box(x, y, w, h, r):
    """A rectangle with round corners as a path."""
    r = min(r, w / 2, h / 2)
    return (
        f"M{num(x + r)} {num(y)}h{num(w - 2 * r)}a{num(r)} {num(r)} 0 0 1 {num(r)} {num(r)}v{num(h - 2 * r)}"
        f"a{num(r)} {num(r)} 0 0 1 {num(-r)} {num(r)}h{num(2 * r - w)}a{num(r)} {num(r)} 0 0 1 {num(-r)} {num(-r)}"
        f"v{num(2 * r - h)}a{num(r)} {num(r)} 0 0 1 {num(r)} {num(-r)}Z"
    )


def disc(cx, cy, rx, ry=None):
    """A circle or ellipse as a path."""
    ry = ry or rx
    half = f"a{num(rx)} {num(ry)} 0 1 1"
    return f"M{num(cx - rx)} {num(cy)}{half} {num(2 * rx)} 0{half} {num(-2 * rx)} 0Z"


class Picture:
    def __init__(self, width, height):
        self.width, self.height = width, height
        self._defs, self._ids, self._body, self._copies = [], {}, [], 0

    # ---- paints and filters: each is written once

    def _define(self, text):
        if text not in self._ids:
            self._ids[text] = f"d{len(self._ids)}"
            self._defs.append(text.replace("ID", self._ids[text], 1))
        return f"url(#{self._ids[text]})"

    @staticmethod
    def _stops(colours):
        text = ""
        for i, colour in enumerate(colours):
            code, alpha, at = re.fullmatch(r"(#\w+)(?:\*([\d.]+))?(?:@([\d.]+))?", colour).groups()
            offset = at or num(i / max(1, len(colours) - 1))
            text += (
                f'<stop offset="{offset}" stop-color="{code}"' + (f' stop-opacity="{alpha}"' if alpha else "") + "/>"
            )
        return text

    def down(self, *colours):
        return self.line_paint(colours, 0, 0, 0, 1)

    def across(self, *colours):
        return self.line_paint(colours, 0, 0, 1, 0)

    def line_paint(self, colours, x1, y1, x2, y2):
        ends = f'x1="{num(x1)}" y1="{num(y1)}" x2="{num(x2)}" y2="{num(y2)}"'
        return self._define(f'<linearGradient id="ID" {ends}>{self._stops(colours)}</linearGradient>')

    def ball(self, *colours, cx=0.36, cy=0.28, r=0.85):
        """Round paint, lit from the upper left."""
        place = f'cx="{num(cx)}" cy="{num(cy)}" r="{num(r)}"'
        return self._define(f'<radialGradient id="ID" {place}>{self._stops(colours)}</radialGradient>')

    def glow(self, *colours):
        return self.ball(*colours, cx=0.5, cy=0.5, r=0.5)

    def light(self, x, y, reach, colour, alpha):
        """Light that fades with the distance from a point.

        In turned groups only this paint is round: the renderer sizes the others by the turned shape's upright box.
        """
        place = f'gradientUnits="userSpaceOnUse" cx="{num(x)}" cy="{num(y)}" r="{num(reach)}"'
        stops = self._stops((f"{colour}*{alpha}", f"{colour}*0"))
        return self._define(f'<radialGradient id="ID" {place}>{stops}</radialGradient>')

    def blur(self, size, opaque=False):
        """`opaque`: what is blurred covers the whole picture, so its edges mustn't fade."""
        room = 'x="0" y="0" width="1" height="1"' if opaque else 'x="-30%" y="-30%" width="160%" height="160%"'
        full = '<feColorMatrix values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 9 0"/>' if opaque else ""
        room += ' color-interpolation-filters="sRGB"' if opaque else ""
        return self._define(f'<filter id="ID" {room}><feGaussianBlur stdDeviation="{num(size)}"/>{full}</filter>')

    def clip(self, path):
        return self._define(f'<clipPath id="ID"><path d="{path}"/></clipPath>')

    # ---- shapes

    def add(self, text):
        self._body.append(text)

    def path(self, d, fill=None, stroke=None, width=2, alpha=1, blur=0, more=""):
        self.add(f'<path d="{d}"' + _attributes(fill, stroke, width, alpha, blur and self.blur(blur), more) + "/>")

    def line(self, d, stroke, width=2, alpha=1, more=""):
        self.path(d, None, stroke, width, alpha, 0, more)

    def rect(self, x, y, w, h, r=0, fill=None, stroke=None, width=2, alpha=1, blur=0):
        corner = f' rx="{num(r)}"' if r else ""
        self.add(
            f'<rect x="{num(x)}" y="{num(y)}" width="{num(w)}" height="{num(h)}"{corner}'
            + _attributes(fill, stroke, width, alpha, blur and self.blur(blur), "")
            + "/>"
        )

    def circle(self, cx, cy, r, fill=None, stroke=None, width=2, alpha=1, blur=0):
        self.add(
            f'<circle cx="{num(cx)}" cy="{num(cy)}" r="{num(r)}"'
            + _attributes(fill, stroke, width, alpha, blur and self.blur(blur), "")
            + "/>"
        )

    def ellipse(self, cx, cy, rx, ry, fill=None, stroke=None, width=2, alpha=1, blur=0, turn=0):
        more = f'transform="rotate({num(turn)} {num(cx)} {num(cy)})"' if turn else ""
        self.add(
            f'<ellipse cx="{num(cx)}" cy="{num(cy)}" rx="{num(rx)}" ry="{num(ry)}"'
            + _attributes(fill, stroke, width, alpha, blur and self.blur(blur), more)
            + "/>"
        )

    @contextmanager
    def at(self, x=0, y=0, scale=1, turn=0, flip=False, alpha=1, clip=None, blur=0, opaque=False):
        """What is drawn inside lies at this place."""
        moves = []
        if x or y:
            moves.append(f"translate({num(x)} {num(y)})")
        if turn:
            moves.append(f"rotate({num(turn)})")
        if scale != 1 or flip:
            moves.append(f"scale({num(-scale)} {num(scale)})" if flip else f"scale({num(scale)})")
        text = "<g" + (f' transform="{" ".join(moves)}"' if moves else "")
        text += f' opacity="{num(alpha)}"' if alpha != 1 else ""
        text += f' clip-path="{self.clip(clip)}"' if clip else ""
        text += f' filter="{self.blur(blur, opaque)}"' if blur else ""
        self.add(text + ">")
        yield
        self.add("</g>")

    # ---- the house style

    def solid(self, d, colours, rim, width=2.6, shadow=True, shade=True, glint=None):
        """A lit body: shadow, colour, shade lower right, light edge upper left, rim."""
        if shadow:
            with self.at(0, width * 1.2):
                self.path(d, rim, alpha=0.45, blur=width * 0.55)
        paint = self.ball(*colours) if not isinstance(colours, str) else colours
        self.path(d, paint)
        if shade:
            deep = colours[-1] if not isinstance(colours, str) else rim
            with self.at(clip=d):
                with self.at(-width * 0.6, -width * 0.8):
                    self.path(d, None, deep, width * 3, 0.6, width * 0.8)
                with self.at(width * 0.6, width * 0.7):
                    self.path(d, None, "#fff", width * 1.3, 0.6, width * 0.5)
        self.path(d, None, rim, width)
        if glint:
            x, y, size, turn = glint
            self.ellipse(x, y, size, size * 0.55, "#fff", alpha=0.85, turn=turn)

    def gloss(self, d, top=0.9, bottom=0.1):
        self.path(d, self.down(f"#fff*{top}", f"#fff*{bottom}"))

    def stroke(self, d, colour, rim, width, edge=4):
        """A thick line with a rim of its own."""
        self.line(d, rim, width + edge)
        self.line(d, colour, width)

    def words(self, text, x, y, size, fill="#fff", rim="#40210a", width=5, turn=0):
        """Headline letters, centred; the bake puts the font's outlines there."""
        place = f"translate({num(x)} {num(y)})" + (f" rotate({num(turn)})" if turn else "")
        letters = f'data-text="{text}" data-size="{num(size)}" data-fat=".03"'
        self.add(f'<g {letters} data-rim="{rim}" data-rim-width="{num(width)}" fill="{fill}" transform="{place}"/>')

    # ---- other pictures inside this one

    def place(self, source, x, y, width, turn=0, flip=False, pose=None, alpha=1):
        """Draws an SVG file of the pack (or a picture), fitted to the width.

        `pose` changes its named groups: an angle turns them about their pivot, True shows and None hides them.
        """
        text = source.text() if isinstance(source, Picture) else Path(PACK, source).read_text()
        _, _, w, h = (float(v) for v in re.search(r'viewBox="([^"]*)"', text).group(1).split())
        body = text[text.index(">", text.index("<svg")) + 1 : text.rindex("</svg>")]
        body = re.sub(r"<!--.*?-->", "", body, flags=re.S)
        for group, change in (pose or {}).items():
            start = re.search(rf'<g id="{group}"[^>]*>', body).group(0)
            turned = start.replace(' display="none"', "")
            if change is None:
                turned = turned.replace("<g", '<g display="none"', 1)
            elif change is not True:
                pivot = re.search(r'data-pivot="([^"]*)"', start).group(1).replace(",", " ")
                turned = turned.replace(">", f' transform="rotate({num(change)} {pivot})">')
            body = body.replace(start, turned)
        self._copies += 1
        mark = f"c{self._copies}"
        body = re.sub(r'(\bid="|url\(#|href="#)', rf"\g<1>{mark}", body)
        scale = width / w
        with self.at(x + width / 2, y + h * scale / 2, scale, turn, flip, alpha), self.at(-w / 2, -h / 2):
            self.add(body.strip())

    def text(self, part=None):
        """The picture as SVG, or a part of it: (x, y, width, height)."""
        x, y, w, h = part or (0, 0, self.width, self.height)
        defs = f"<defs>{''.join(self._defs)}</defs>\n" if self._defs else ""
        return (
            f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{num(x)} {num(y)} {num(w)} {num(h)}" '
            f'width="{num(w)}" height="{num(h)}">\n{defs}' + "\n".join(self._body) + "\n</svg>\n"
        )


_all = {}


def picture(name, width, height, *arguments, page=None):
    """Registers a drawing function under the picture's name, atlas first.

    `page` is the part that the web page shows.
    """

    def register(draw):
        _all[name] = (width, height, draw, arguments, page)
        return draw

    return register


def write(folder, wanted=""):
    for name, (width, height, draw, arguments, page) in _all.items():
        if wanted not in name:
            continue
        pen = Picture(width, height)
        draw(pen, *arguments)
        target = Path(folder, "art", name + ".svg")
        target.parent.mkdir(parents=True, exist_ok=True)
        target.write_text(pen.text())
        if page:
            target.with_suffix(".web.svg").write_text(pen.text(page))


def main():
    """Called as: python3 SCRIPT OUTDIR [part of a name]"""
    write(*sys.argv[1:3])
