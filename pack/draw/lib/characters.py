"""Draws in the hand of the game's characters: glossy shapes with a rim in their own darkest colour.

Points are written as "x,y x,y,c ...": a smooth line runs through them, with a corner where ",c" stands.
x counts from the drawing's middle line. Fills take a colour or a gradient made by `radial` or `linear`.
"""
import math
import re


def num(value):
    text = f"{value:.1f}".rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def points(text):
    if not isinstance(text, str):
        return text
    result = []
    for item in text.split():
        numbers = item.split(",")
        result.append((float(numbers[0]), float(numbers[1]), len(numbers) > 2))
    return result


def mirror(text):
    """The same outline on the other side of the middle line, running in the same sense."""
    return [(-x, y, corner) for x, y, corner in reversed(points(text))]


def mix(first, second, share):
    """A colour between two."""
    pairs = [(int(first[i:i + 2], 16), int(second[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(a + (b - a) * share):02x}" for a, b in pairs)


def spline(text, closed=True, tension=.37):
    """A smooth path through the points."""
    p = points(text)
    count = len(p)

    def tangent(i):
        if p[i][2] or (not closed and i in (0, count - 1)):
            return None
        a, b = p[i - 1], p[(i + 1) % count]
        length = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        return (b[0] - a[0]) / length, (b[1] - a[1]) / length

    path = f"M{num(p[0][0])} {num(p[0][1])}"
    for i in range(count if closed else count - 1):
        a, b = p[i], p[(i + 1) % count]
        reach = math.hypot(b[0] - a[0], b[1] - a[1]) * tension
        leave, arrive = tangent(i), tangent((i + 1) % count)
        first = (a[0] + leave[0] * reach, a[1] + leave[1] * reach) if leave else None
        second = (b[0] - arrive[0] * reach, b[1] - arrive[1] * reach) if arrive else None
        if not first:
            aim = second or b
            first = (a[0] + (aim[0] - a[0]) * .4, a[1] + (aim[1] - a[1]) * .4)
        if not second:
            second = (b[0] + (first[0] - b[0]) * .4, b[1] + (first[1] - b[1]) * .4)
        path += "C" + " ".join(num(v) for v in (*first, *second, b[0], b[1]))
    return path + ("Z" if closed else "")


def half(text, tension=.37):
    """A closed path that is the same on both sides; the points run down the right side."""
    p = points(text)
    return spline(p + [(-x, y, corner) for x, y, corner in reversed(p) if abs(x) > .01], True, tension)


def oval(x, y, rx, ry=None, turn=0):
    """An ellipse as a path."""
    ry = ry or rx
    angle = math.radians(turn)
    dx, dy = rx * math.cos(angle), rx * math.sin(angle)
    arc = f"A{num(rx)} {num(ry)} {turn} 1 1 "
    start, end = f"{num(x - dx)} {num(y - dy)}", f"{num(x + dx)} {num(y + dy)}"
    return f"M{start}{arc}{end}{arc}{start}Z"


def taper(text):
    """Outline round a middle line given as "x,y,width ..."."""
    p = [tuple(float(v) for v in item.split(",")) for item in text.split()]
    left, right = [], []
    for i, (x, y, width) in enumerate(p):
        a, b = p[max(i - 1, 0)], p[min(i + 1, len(p) - 1)]
        length = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        nx, ny = (a[1] - b[1]) / length * width / 2, (b[0] - a[0]) / length * width / 2
        left.append((x + nx, y + ny, False))
        right.append((x - nx, y - ny, False))
    if p[-1][2] < 1:
        left[-1] = (*left[-1][:2], True)
        right.pop()
    return left + right[::-1]


def star(x, y, outer, inner, count=5, turn=0):
    """Corners of a star, to be joined by `spline` or `polygon`."""
    result = []
    for i in range(count * 2):
        angle = math.radians(turn - 90 + i * 180 / count)
        radius = inner if i % 2 else outer
        result.append((x + math.cos(angle) * radius, y + math.sin(angle) * radius, False))
    return result


def polygon(text):
    return "M" + "L".join(f"{num(x)} {num(y)}" for x, y, _ in points(text)) + "Z"


def placed(picture, x, y, width, height):
    """A finished picture inside another. Its names must not occur twice there."""
    place = f'<svg x="{num(x)}" y="{num(y)}" width="{num(width)}" height="{num(height)}"'
    head, rest = picture[picture.index("<svg"):].split(">", 1)
    view = re.search(r'viewBox="[^"]*"', head)[0]
    return f"{place} {view}>{rest}"


class Pen:
    """Makes SVG from paths, and keeps the gradients and clips that they need."""

    def __init__(self, name, rim="#5e2406", width=4.6):
        self.name, self.rim, self.width = name, rim, width
        self.defs = []
        self._used = 0
        self._blurs = set()

    # What shapes are filled with

    def _id(self):
        self._used += 1
        return f"{self.name}-{self._used}"

    def _gradient(self, kind, place, stops):
        name = self._id()
        inner = "".join(
            f'<stop offset="{stop[0]}" stop-color="{stop[1]}"'
            + (f' stop-opacity="{num3(stop[2])}"' if len(stop) > 2 else "") + "/>" for stop in stops)
        self.defs.append(f'<{kind}Gradient id="{name}" {place}>{inner}</{kind}Gradient>')
        return f"url(#{name})"

    def radial(self, stops, cx=.36, cy=.26, r=.85, at=None):
        """`at`: centre and radius in the drawing's units instead of shares of the shape."""
        place = f'cx="{cx}" cy="{cy}" r="{r}"'
        if at:
            place = f'gradientUnits="userSpaceOnUse" cx="{num(at[0])}" cy="{num(at[1])}" r="{num(at[2])}"'
        return self._gradient("radial", place, stops)

    def linear(self, stops, x1=0, y1=0, x2=0, y2=1, units=False):
        space = 'gradientUnits="userSpaceOnUse" ' if units else ""
        return self._gradient("linear", f'{space}x1="{num3(x1)}" y1="{num3(y1)}" x2="{num3(x2)}" y2="{num3(y2)}"',
                              stops)

    def body(self, colours, **place):
        """The house's body shading: light from the upper left."""
        light, middle, deep = colours
        return self.radial([(0, light), (.45, middle), (1, deep)], **place)

    def _soft(self, radius):
        if not radius:
            return ""
        name = f"{self.name}-soft{num(radius).replace('.', '_')}"
        if name not in self._blurs:
            self._blurs.add(name)
            self.defs.append(f'<filter id="{name}" x="-40%" y="-40%" width="180%" height="180%">'
                             f'<feGaussianBlur stdDeviation="{radius}"/></filter>')
        return f' filter="url(#{name})"'

    # Marks

    def fill(self, path, colour, opacity=1, soft=0):
        return f'<path d="{path}" fill="{colour}"{_opacity(opacity)}{self._soft(soft)}/>'

    def line(self, path, colour=None, width=2.4, opacity=1):
        return (f'<path d="{path}" fill="none" stroke="{colour or self.rim}" stroke-width="{num(width)}" '
                f'stroke-linecap="round" stroke-linejoin="round"{_opacity(opacity)}/>')

    def ellipse(self, x, y, rx, ry, colour, opacity=1, turn=0, soft=0, more=""):
        turned = f' transform="rotate({num(turn)} {num(x)} {num(y)})"' if turn else ""
        return (f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(rx)}" ry="{num(ry)}" fill="{colour}"'
                f'{_opacity(opacity)}{turned}{self._soft(soft)}{more}/>')

    def shape(self, path, fill, inside="", width=None, rim=None, outline=None):
        """A filled shape, shading clipped to it, and its rim; `outline`: a shorter, open rim."""
        width = self.width if width is None else width
        result = f'<path d="{path}" fill="{fill}"/>'
        if inside:
            result += self.clip(path, inside)
        if width:
            result += self.line(outline or path, rim, width)
        return result

    def clip(self, path, inside):
        name = self._id()
        self.defs.append(f'<clipPath id="{name}"><path d="{path}"/></clipPath>')
        return f'<g clip-path="url(#{name})">{inside}</g>'

    def union(self, paths, fill, width=None, rim=None):
        """Overlapping shapes with one common rim."""
        width, rim = width or self.width, rim or self.rim
        inner = "".join(f'<path d="{path}"/>' for path in paths)
        return (f'<g stroke="{rim}" stroke-width="{num(width * 2)}" stroke-linejoin="round" fill="{rim}">{inner}</g>'
                f'<g fill="{fill}">{inner}</g>')

    def limb(self, text, thick, fill, rim=None):
        """A thick bent limb. Its rim is open at the first point, so that it grows out of the body."""
        p = points(text)
        path = spline(p, False)
        a, b = p[0], p[1]
        length = math.hypot(a[0] - b[0], a[1] - b[1])
        inner = f"M{num(a[0] + (a[0] - b[0]) / length * 3)} {num(a[1] + (a[1] - b[1]) / length * 3)}L{path[1:]}"
        return (f'<path d="{path}" fill="none" stroke="{rim or self.rim}" stroke-width="{num(thick + self.width)}" '
                f'stroke-linejoin="round"/>' + self.line(inner, fill, thick - self.width))

    def gloss(self, text, top=.9, bottom=.1):
        return self.fill(spline(text), self.linear([(0, "#fff", top), (1, "#fff", bottom)]))

    # Faces

    def blush(self, x, y, rx=10, ry=7, colour="#ff6b7a", opacity=.55):
        stops = [(0, colour, opacity), (.5, colour, opacity * .6), (1, colour, 0)]
        return self.ellipse(x, y, rx, ry, self.radial(stops, .5, .5, .5))

    def eye(self, x, y, rx, ry, iris=("#ffb347", "#9a4a12", "#3a1503"), look=(0, 0), lash=0, lid=None, size=.87):
        """A big glossy eye. `iris`: light, middle, dark. `lash`: -1 or 1 for the outer side.
        `lid`: how far the upper lid hangs (0 to 1) and its colour."""
        ix, iy, ir, jr = x + look[0], y + look[1], rx * size, ry * size
        shades = self.linear([(0, iris[2]), (.4, iris[1]), (1, iris[0])])
        inner = self.ellipse(ix, iy, ir, jr, shades, more=f' stroke="{iris[2]}" stroke-width="1.1"')
        inner += self.ellipse(ix, iy - jr * .06, ir * .62, jr * .64, "#1a0c14")
        shine = [(ix - ir * .62, iy + jr * .38, False), (ix, iy + jr * .84, False),
                 (ix + ir * .62, iy + jr * .38, False), (ix, iy + jr * .62, False)]
        inner += self.fill(spline(shine), "#fff", .45)
        inner += self.ellipse(x, y - ry * 1.02, rx * 1.1, ry * .34, "#1a0c2a", .28)
        inner += self.ellipse(ix - ir * .32, iy - jr * .4, ir * .38, jr * .35, "#fff")
        inner += self.ellipse(ix + ir * .4, iy + jr * .32, ir * .17, jr * .16, "#fff", .95)
        if lid:
            low = y - ry + 2 * ry * lid[0]
            inner += (f'<path d="M{num(x - rx - 3)} {num(y - ry - 3)}H{num(x + rx + 3)}V{num(low)}'
                      f'Q{num(x)} {num(low + 3)} {num(x - rx - 3)} {num(low)}Z" fill="{lid[1]}" '
                      f'stroke="{self.rim}" stroke-width="2.6"/>')
        white = self.linear([(0, "#c9d3ea"), (.45, "#fff"), (1, "#fff")])
        result = self.ellipse(x, y, rx, ry, white) + self.clip(oval(x, y, rx, ry), inner)
        result += self.line(oval(x, y, rx, ry), width=1.8)
        if not lid:
            result += self.fill(f"M{num(x - rx - .9)} {num(y)}A{num(rx + .9)} {num(ry + 3.4)} 0 0 1 {num(x + rx + .9)} "
                                f"{num(y)}A{num(rx + .9)} {num(ry - 1.6)} 0 0 0 {num(x - rx - .9)} {num(y)}Z", self.rim)
        if lash:
            for up, reach, rise in ((.42, .9, .72), (.74, .72, 1.1)):
                start = x + lash * (rx + .9) * reach
                result += self.line(f"M{num(start)} {num(y - ry * up)}Q{num(start + lash * 2)} {num(y - ry * up)} "
                                    f"{num(start + lash * 4)} {num(y - ry * rise)}", width=2.6)
        return result

    def shut_eye(self, x, y, rx, smile=True, width=3.4):
        rise = rx * .85 * (1 if smile else -1)
        return self.line(f"M{num(x - rx)} {num(y + rise * .4)}Q{num(x)} {num(y - rise)} {num(x + rx)} "
                         f"{num(y + rise * .4)}", width=width)

    def mouth_red(self):
        return self.linear([(0, "#5c0a1c"), (.6, "#a31d38"), (1, "#c2304a")])

    # The drawing

    def group(self, name, pivot, inner, hidden=False):
        """A part that turns about its pivot."""
        return (f'<g id="{name}" data-pivot="{num(pivot[0])},{num(pivot[1])}"'
                + (' display="none"' if hidden else "") + f">{inner}</g>")

    def svg(self, body, box=(-100, 0, 200, 200), size=None):
        """The whole picture. `box`: x, y, width and height of what it shows; `size` when drawn larger or smaller."""
        width, height = size or box[2:]
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{" ".join(num(v) for v in box)}" '
                f'width="{num(width)}" height="{num(height)}"><defs>{"".join(self.defs)}</defs>{body}</svg>\n')


def num3(value):
    return f"{value:.3f}".rstrip("0").rstrip(".") or "0"


def _opacity(value):
    return "" if value == 1 else f' opacity="{num3(value)}"'
