"""Cuts a character's drawing into the parts that its skeleton moves.

A drawing is an SVG whose moving parts are groups with an `id` and a `data-pivot` (the joint), one inside the other
where one carries the other.
"""
import math
import re
import xml.etree.ElementTree as ElementTree

from lib.skeleton_pose import times

NUMBER = re.compile(r"[A-Za-z]|-?\d*\.?\d+")


def parse(text):
    root = ElementTree.fromstring(text)
    for element in root.iter():
        element.tag = element.tag.split("}")[-1]
    return root


class Drawing:
    def __init__(self, text):
        self.root = parse(text)
        self.defs = {e.get("id"): e for d in self.root.findall("defs") for e in d}

    def svg(self, elements, box, size):
        """Elements of this drawing as a picture of their own."""
        inner = "".join(ElementTree.tostring(e, encoding="unicode") for e in elements)
        needed, waiting = {}, inner
        while waiting:
            names = [n for n in re.findall(r'(?:url\(|href=")#([^)"]+)', waiting) if n in self.defs and n not in needed]
            waiting = ""
            for name in dict.fromkeys(names):
                needed[name] = ElementTree.tostring(self.defs[name], encoding="unicode")
                waiting += needed[name]
        view = " ".join(f"{v:g}" for v in box)
        return (
            f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{view}" width="{size[0]:g}" height="{size[1]:g}">'
            f'<defs>{"".join(needed.values())}</defs>{inner}</svg>\n'
        )

    def bounds(self, elements):
        """Left, top, right and bottom of what the elements paint."""
        return _join(self._box(e, (1, 0, 0, 1, 0, 0)) for e in elements)

    def _box(self, element, matrix, stroke=0):
        if element.get("display") == "none":
            return None
        matrix = times(matrix, _transform(element.get("transform")))
        stroke = float(element.get("stroke-width", stroke)) if element.get("stroke", "") != "none" else 0
        if element.tag == "use":
            shift = (1, 0, 0, 1, float(element.get("x", 0)), float(element.get("y", 0)))
            box = self._box(self.defs[element.get("href")[1:]], times(matrix, shift), stroke)
        elif element.tag == "g":
            box = _join(self._box(child, matrix, stroke) for child in element)
        else:
            spots = [_apply(matrix, x, y) for x, y in _outline(element)]
            if not spots:
                return None
            room = stroke / 2 * math.sqrt(abs(matrix[0] * matrix[3] - matrix[1] * matrix[2]))
            xs, ys = [x for x, _ in spots], [y for _, y in spots]
            box = (min(xs) - room, min(ys) - room, max(xs) + room, max(ys) + room)
        clip = element.get("clip-path")
        if box and clip:
            frame = _join(self._box(e, matrix) for e in self.defs[clip[5:-1]])
            box = (max(box[0], frame[0]), max(box[1], frame[1]), min(box[2], frame[2]), min(box[3], frame[3]))
            if box[0] >= box[2] or box[1] >= box[3]:
                return None
        blur = element.get("filter")
        if box and blur:
            room = 2.5 * float(self.defs[blur[5:-1]][0].get("stdDeviation"))
            box = (box[0] - room, box[1] - room, box[2] + room, box[3] + room)
        return box


def _join(boxes):
    boxes = [b for b in boxes if b]
    if not boxes:
        return None
    left, top, right, bottom = zip(*boxes)
    return min(left), min(top), max(right), max(bottom)


def _apply(m, x, y):
    return m[0] * x + m[2] * y + m[4], m[1] * x + m[3] * y + m[5]


def _transform(text):
    result = (1, 0, 0, 1, 0, 0)
    for kind, inner in re.findall(r"(\w+)\(([^)]*)\)", text or ""):
        v = [float(n) for n in re.split(r"[ ,]+", inner.strip())]
        if kind == "translate":
            step = (1, 0, 0, 1, v[0], v[1] if len(v) > 1 else 0)
        elif kind == "scale":
            step = (v[0], 0, 0, v[-1], 0, 0)
        elif kind == "rotate":
            c, s = math.cos(math.radians(v[0])), math.sin(math.radians(v[0]))
            x, y = v[1:] or (0, 0)
            step = (c, s, -s, c, x - c * x + s * y, y - s * x - c * y)
        elif kind == "matrix":
            step = tuple(v)
        else:
            raise ValueError(f"unknown transform {kind}")
        result = times(result, step)
    return result


def _outline(element):
    """Points on a shape's outline, close enough for its bounds."""
    number = lambda name: float(element.get(name, 0))
    if element.tag == "path":
        return _path(element.get("d"))
    if element.tag in ("rect", "svg"):
        x, y, w, h = (number(n) for n in ("x", "y", "width", "height"))
        return [(x, y), (x + w, y), (x, y + h), (x + w, y + h)]
    if element.tag in ("ellipse", "circle"):
        rx, ry = number("rx") or number("r"), number("ry") or number("r")
        turns = [i * math.pi / 16 for i in range(32)]
        return [(number("cx") + rx * math.cos(a), number("cy") + ry * math.sin(a)) for a in turns]
    raise ValueError(f"unknown shape {element.tag}")


def _path(text):
    items = NUMBER.findall(text)
    result, at, start, command, i = [], (0, 0), (0, 0), "", 0
    counts = {"M": 2, "L": 2, "H": 1, "V": 1, "C": 6, "Q": 4, "A": 7}
    while i < len(items):
        if items[i].isalpha():
            command = items[i]
            i += 1
            if command in "Zz":
                at = start
                continue
        v = [float(n) for n in items[i : i + counts[command.upper()]]]
        i += len(v)
        kind = command.upper()
        if command.islower():
            if kind == "A":
                v[5:] = v[5] + at[0], v[6] + at[1]
            elif kind in "HV":
                v[0] += at["HV".index(kind)]
            else:
                v = [n + at[k % 2] for k, n in enumerate(v)]
        if kind in "HV":
            v = [v[0], at[1]] if kind == "H" else [at[0], v[0]]
        end = (v[-2], v[-1])
        if kind == "M":
            start = end
        if kind == "A":
            result += _arc(at, v)
        elif kind in "CQ":
            spots = [at] + list(zip(v[::2], v[1::2]))
            result += [_bezier(spots, step / 10) for step in range(1, 10)]
        result.append(end)
        at = end
    return result


def _bezier(spots, t):
    while len(spots) > 1:
        spots = [(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t) for a, b in zip(spots, spots[1:])]
    return spots[0]


def _arc(start, v):
    """Points of an elliptic arc, by the SVG standard's way from its ends to its centre."""
    rx, ry, turn, large, sweep, x, y = v
    if start == (x, y) or not rx or not ry:
        return []
    c, s = math.cos(math.radians(turn)), math.sin(math.radians(turn))
    dx, dy = (start[0] - x) / 2, (start[1] - y) / 2
    px, py = (c * dx + s * dy) / rx, (c * dy - s * dx) / ry
    grow = max(1, math.hypot(px, py))
    rx, ry, px, py = rx * grow, ry * grow, px / grow, py / grow
    lift = math.sqrt(max(0, 1 / (px * px + py * py) - 1)) * (1 if large != sweep else -1)
    cx, cy = lift * py, -lift * px
    first, last = math.atan2(py - cy, px - cx), math.atan2(-py - cy, -px - cx)
    if sweep and last < first:
        last += 2 * math.pi
    if not sweep and last > first:
        last -= 2 * math.pi
    result = []
    for i in range(1, 12):
        a = first + (last - first) * i / 12
        ex, ey = rx * (cx + math.cos(a)), ry * (cy + math.sin(a))
        result.append((c * ex - s * ey + (start[0] + x) / 2, s * ex + c * ey + (start[1] + y) / 2))
    return result
