"""Figures and their things: glossy shapes with a rim in their own darkest colour, drawn round (0, 0)."""
from lib import pen
from lib.pen import corners, curve, rad


def half(points):
    """A closed path that is the same on both sides; the points run down the right side."""
    p = corners(points)
    return curve(p + [(-x, y, sharp) for x, y, sharp in reversed(p) if abs(x) > 0.01])


def oval(x, y, rx, ry=None):
    return pen.disc(x, y, rx, ry)


class Pen:
    """Keeps the rim's colour and width."""

    def __init__(self, rim="#5e2406", width=4.6):
        self.rim, self.width = rim, width

    def body(self, colours, **place):
        """The house's shading, from light to deep."""
        light, middle, deep = colours
        return rad(light, f"{middle}@.45", deep, **{"cy": 0.26, **place})

    def fill(self, d, colour, op=1, blur=0):
        return pen.path(d, colour, op=op, blur=blur)

    def ellipse(self, x, y, rx, ry, colour, op=1, turn=0):
        return pen.ellipse(x, y, rx, ry, colour, op=op, turn=turn)

    def line(self, d, colour=None, width=2.4, op=1):
        return pen.line(d, colour or self.rim, width, op)

    def gloss(self, points, top=0.9, bottom=0.1):
        return pen.gloss(curve(points), top, bottom)

    def shape(self, d, fill, inside="", width=None, rim=None):
        """A filled shape, what lies on it, and its rim."""
        inside = pen.clip(inside, pen.path(d)) if inside else ""
        return pen.path(d, fill) + inside + self.line(d, rim, width or self.width)

    def union(self, paths, fill):
        """Overlapping shapes with one common rim."""
        inner = "".join(f'<path d="{d}"/>' for d in paths)
        rim = pen.group(inner, fill=self.rim, stroke=self.rim, w=self.width * 2, join="round")
        return rim + pen.group(inner, fill=fill)
