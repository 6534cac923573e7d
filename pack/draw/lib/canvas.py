"""Pictures that are drawn stroke by stroke: functions that get a canvas, registered by the name of their picture.

    @picture("common0/panels/goalBox", 56, 56)
    def goal_box(p):
        p.rect(3, 3, 50, 50, 12, lin("#fff", "#ffe9b8"), "#c98a3a")
"""
import sys
from contextlib import contextmanager

from lib import pen


class Canvas:
    """Has the pen's shapes as methods."""

    def __init__(self, width, height):
        self.width, self.height, self._content = width, height, []

    def add(self, text):
        self._content.append(text)

    @contextmanager
    def at(self, x=0, y=0, scale=1, turn=0, flip=False, op=1, clip=None, blur=0, opaque=False):
        """What is drawn inside lies at this place."""
        outside, self._content = self._content, []
        yield
        inside, self._content = "".join(self._content), outside
        if clip:
            inside = pen.clip(inside, pen.path(clip))
        if blur:
            inside = pen.group(inside, filter=pen.blurred(blur, opaque))
        self.add(pen.at(inside, x, y, (-scale, scale) if flip else scale, turn, op=op))

    def svg(self, part=None):
        return pen.svg(self.width, self.height, *self._content, part=part)


def _method(shape):
    return lambda self, *places, **more: self.add(shape(*places, **more))


for _shape in (
    pen.path,
    pen.line,
    pen.rect,
    pen.circle,
    pen.ellipse,
    pen.solid,
    pen.gloss,
    pen.stroke,
    pen.words,
    pen.place,
):
    setattr(Canvas, _shape.__name__, _method(_shape))

_all = {}


def picture(name, width, height, *arguments, page=None):
    """Registers a drawing function; `page` is the part that the web page shows."""

    def register(draw):
        _all[name] = (width, height, draw, arguments, page)
        return draw

    return register


def main():
    """Called as: python3 SCRIPT OUTDIR [part of a name]"""
    out, wanted = (sys.argv[1:] + [""])[:2]
    for name, (width, height, draw, arguments, page) in _all.items():
        if wanted not in name:
            continue
        canvas = Canvas(width, height)
        draw(canvas, *arguments)
        pen.save(out, name, width, height, *canvas._content)
        if page:
            pen.save(out, name + ".web", width, height, *canvas._content, part=page)
