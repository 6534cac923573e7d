"""The pack's pen: every function returns SVG text.

Colours are "#rgb", "#rgb*.5" (half clear) or, in a gradient, "#rgb@.3" (at 30 % of its way). Light comes from the upper
left. Paints, blurs and clips are named after their content and find their way into the file that uses them.
"""
import hashlib
import math
import re
from pathlib import Path

PACK = Path(__file__).parents[2]
_definitions = {}


def num(value, digits=2):
    text = f"{value:.{digits}f}".rstrip("0").rstrip(".").replace("-0.", "-.").lstrip("0")
    return "0" if text in ("", "-", "-0") else text


# ---- colours and paints


def mix(a, b, part):
    """A colour between two."""
    pairs = [(int(a[i : i + 2], 16), int(b[i : i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(x + (y - x) * part):02x}" for x, y in pairs)


def tone(colour, light):
    """The colour mixed with white (above 0) or black (below)."""
    return mix(colour, "#ffffff" if light > 0 else "#000000", abs(light))


def define(text):
    """Names what stands in a file's <defs>; gives the link to it."""
    name = "d" + hashlib.md5(text.encode()).hexdigest()[:7]
    _definitions[name] = re.sub(r"^<\w+", rf'\g<0> id="{name}"', text)
    return f"url(#{name})"


def _stops(colours):
    text = ""
    for i, colour in enumerate(colours):
        code, op, at = re.fullmatch(r"(#\w+)(?:\*([\d.]+))?(?:@([\d.]+))?", colour).groups()
        place = num(float(at) if at else i / max(1, len(colours) - 1), 3)
        shown = f' stop-opacity="{num(float(op))}"' if op else ""
        text += f'<stop offset="{place}" stop-color="{code}"{shown}/>'
    return text


def _units(at):
    return ' gradientUnits="userSpaceOnUse"' if at else ""


def lin(*colours, x1=0, y1=0, x2=0, y2=1, at=None):
    """From above to below, if nothing else is said. `at`: the ends in the drawing's units, not in shares of the shape."""
    x1, y1, x2, y2 = at or (x1, y1, x2, y2)
    ends = f'x1="{num(x1)}" y1="{num(y1)}" x2="{num(x2)}" y2="{num(y2)}"' + _units(at)
    return define(f"<linearGradient {ends}>{_stops(colours)}</linearGradient>")


def across(*colours):
    return lin(*colours, x2=1, y2=0)


def rad(*colours, cx=0.36, cy=0.28, r=0.85, at=None):
    """Round paint, lit from the upper left. `at`: middle and radius in the drawing's units.

    In turned groups only such paint is round: the renderer sizes the others by the turned shape's upright box.
    """
    cx, cy, r = at or (cx, cy, r)
    place = f'cx="{num(cx)}" cy="{num(cy)}" r="{num(r)}"' + _units(at)
    return define(f"<radialGradient {place}>{_stops(colours)}</radialGradient>")


def halo(*colours):
    """Round light that ends at the shape's rim."""
    return rad(*colours, cx=0.5, cy=0.5, r=0.5)


def lamp(x, y, reach, colour, op):
    """Light that fades with the distance from a point."""
    return rad(f"{colour}*{op}", f"{colour}*0", at=(x, y, reach))


def blurred(size, opaque=False):
    """`opaque`: what is blurred covers the whole picture, so its edges mustn't fade."""
    room = 'x="-30%" y="-30%" width="160%" height="160%"'
    full = ""
    if opaque:
        room = 'x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB"'
        full = '<feColorMatrix values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 9 0"/>'
    return define(f'<filter {room}><feGaussianBlur stdDeviation="{num(size)}"/>{full}</filter>')


# ---- shapes

_SHORT = {"w": "stroke-width", "op": "opacity", "t": "transform", "cap": "stroke-linecap", "join": "stroke-linejoin"}


def tag(kind, content="", blur=0, **attributes):
    text = f' filter="{blurred(blur)}"' if blur else ""
    for name, value in attributes.items():
        if value is None or (name == "op" and value == 1):
            continue
        value = num(value) if isinstance(value, (int, float)) else value
        text += f' {_SHORT.get(name, name.replace("_", "-"))}="{value}"'
    return f"<{kind}{text}>{content}</{kind}>" if content else f"<{kind}{text}/>"


def _shape(kind, fill, stroke, w, op, blur, more, **place):
    if stroke:
        more = {"join": "round", "cap": None if fill else "round", "stroke": stroke, "w": w, **more}
    # The renderer needs a layer as large as the picture for every shape that is clear as a whole.
    clear = "op" if fill and stroke else "fill_opacity" if fill else "stroke_opacity"
    return tag(kind, blur=blur, **place, fill=fill or "none", **({clear: op} if op != 1 else {}), **more)


def path(d, fill=None, stroke=None, w=2, op=1, blur=0, **more):
    return _shape("path", fill, stroke, w, op, blur, more, d=d)


def line(d, stroke, w=2, op=1, blur=0, **more):
    return path(d, None, stroke, w, op, blur, **more)


def circle(x, y, r, fill=None, stroke=None, w=2, op=1, blur=0, **more):
    return _shape("circle", fill, stroke, w, op, blur, more, cx=x, cy=y, r=r)


def ellipse(x, y, rx, ry, fill=None, stroke=None, w=2, op=1, blur=0, turn=0, **more):
    if turn:
        more["t"] = f"rotate({num(turn)} {num(x)} {num(y)})"
    return _shape("ellipse", fill, stroke, w, op, blur, more, cx=x, cy=y, rx=rx, ry=ry)


def rect(x, y, width, height, r=0, fill=None, stroke=None, w=2, op=1, blur=0, **more):
    return _shape("rect", fill, stroke, w, op, blur, more, x=x, y=y, width=width, height=height, rx=r or None)


def group(*content, **attributes):
    text = "".join(content)
    return tag("g", text, **attributes) if text else ""


def at(content, x=0, y=0, scale=1, turn=0, pivot=(0, 0), op=1):
    """The content with its pivot at (x, y). `scale` is one number or a pair."""
    if op <= 0:
        return ""
    sx, sy = scale if isinstance(scale, tuple) else (scale, scale)
    moves = [f"translate({num(x)} {num(y)})"] if x or y else []
    if turn:
        moves.append(f"rotate({num(turn)})")
    if (sx, sy) != (1, 1):
        moves.append(f"scale({num(sx, 3)} {num(sy, 3)})" if sx != sy else f"scale({num(sx, 3)})")
    if pivot != (0, 0):
        moves.append(f"translate({num(-pivot[0])} {num(-pivot[1])})")
    return group(content, t=" ".join(moves) or None, op=op)


def fade(content, op):
    return "" if op <= 0 else content if op >= 1 else group(content, op=op)


def clip(content, *shapes):
    return group(content, clip_path=define(f'<clipPath>{"".join(shapes)}</clipPath>'))


# ---- outlines


def ring(x, y, r, corners, turn=-90, inner=None):
    """Corners on a circle; with `inner` those of a star."""
    points = []
    for i in range(corners * (2 if inner else 1)):
        reach = inner if inner and i % 2 else r
        angle = math.radians(turn + 360 * i / corners / (2 if inner else 1))
        points.append((x + reach * math.cos(angle), y + reach * math.sin(angle)))
    return points


def polygon(points, radius=0):
    """Closed outline through the points, corners rounded."""
    if not radius:
        return "M" + "L".join(f"{num(x)} {num(y)}" for x, y in points) + "Z"
    text = ""
    for i, (x, y) in enumerate(points):
        ends = []
        for ox, oy in (points[i - 1], points[(i + 1) % len(points)]):
            length = math.hypot(ox - x, oy - y)
            part = min(radius, length / 2) / length
            ends.append((x + (ox - x) * part, y + (oy - y) * part))
        (ax, ay), (bx, by) = ends
        text += f'{"L" if text else "M"}{num(ax)} {num(ay)}Q{num(x)} {num(y)} {num(bx)} {num(by)}'
    return text + "Z"


def star(x, y, outer, inner, tips=5, turn=-90, radius=0):
    return polygon(ring(x, y, outer, tips, turn, inner), radius)


def box(x, y, width, height, r):
    """A rectangle with round corners."""
    r = min(r, width / 2, height / 2)
    corner = f"a{num(r)} {num(r)} 0 0 1"
    return (
        f"M{num(x + r)} {num(y)}h{num(width - 2 * r)}{corner} {num(r)} {num(r)}v{num(height - 2 * r)}"
        f"{corner} {num(-r)} {num(r)}h{num(2 * r - width)}{corner} {num(-r)} {num(-r)}v{num(2 * r - height)}"
        f"{corner} {num(r)} {num(-r)}Z"
    )


def disc(x, y, rx, ry=None):
    half = f"a{num(rx)} {num(ry or rx)} 0 1 1"
    return f"M{num(x - rx)} {num(y)}{half} {num(2 * rx)} 0{half} {num(-2 * rx)} 0Z"


def corners(points):
    """Points of a curve, from a list or from "x,y x,y,c ...": "c" makes a sharp corner."""
    if isinstance(points, str):
        points = [[float(v) for v in item.split(",")[:2]] + ["c"] * item.endswith("c") for item in points.split()]
    return [(p[0], p[1], len(p) > 2 and bool(p[2])) for p in points]


def curve(points, closed=True, pull=0.37):
    """A smooth path through the points."""
    p = corners(points)
    n = len(p)

    def direction(i):
        if p[i][2] or (not closed and i in (0, n - 1)):
            return None
        a, b = p[i - 1], p[(i + 1) % n]
        length = math.hypot(b[0] - a[0], b[1] - a[1]) or 1
        return (b[0] - a[0]) / length, (b[1] - a[1]) / length

    text = f"M{num(p[0][0])} {num(p[0][1])}"
    for i in range(n if closed else n - 1):
        a, b = p[i], p[(i + 1) % n]
        reach = math.hypot(b[0] - a[0], b[1] - a[1]) * pull
        out, into = direction(i), direction((i + 1) % n)
        first = (a[0] + out[0] * reach, a[1] + out[1] * reach) if out else None
        second = (b[0] - into[0] * reach, b[1] - into[1] * reach) if into else None
        if not first:
            to = second or b
            first = (a[0] + (to[0] - a[0]) * 0.4, a[1] + (to[1] - a[1]) * 0.4)
        if not second:
            second = (b[0] + (first[0] - b[0]) * 0.4, b[1] + (first[1] - b[1]) * 0.4)
        text += "C" + " ".join(num(v) for v in (*first, *second, b[0], b[1]))
    return text + ("Z" if closed else "")


# ---- the house's manner

WOOD, WOOD_LIGHT, WOOD_RIM = lin("#f3b968", "#b56a28"), lin("#ffe0a0", "#e29a48"), "#5a2e0a"


def solid(d, colours, rim, w=2.6, shadow=True, shade=True, inner="", glint=None):
    """A lit body: shadow, colour, shade lower right, light edge upper left, outline; `inner` lies on the body."""
    paint, deep = (colours, rim) if isinstance(colours, str) else (rad(*colours), colours[-1])
    text = at(path(d, rim, op=0.45, blur=w * 0.55), 0, w * 1.2) if shadow else ""
    text += path(d, paint)
    if shade:
        inner = (
            at(line(d, deep, w * 3, 0.6, w * 0.8), -w * 0.6, -w * 0.8)
            + at(line(d, "#fff", w * 1.3, 0.6, w * 0.5), w * 0.6, w * 0.7)
            + inner
        )
    text += (clip(inner, path(d)) if inner else "") + line(d, rim, w)
    if glint:
        x, y, size, turn = glint
        text += ellipse(x, y, size, size * 0.55, "#fff", op=0.85, turn=turn)
    return text


def gloss(d, top=0.95, bottom=0.12, **more):
    return path(d, lin(f"#fff*{top}", f"#fff*{bottom}"), **more)


def glint(x, y, rx, ry, turn=0, op=0.8):
    return ellipse(x, y, rx, ry, "#fff", turn=turn, op=op)


def stroke(d, colour, rim, w, edge=4):
    """A thick line with a rim of its own."""
    return line(d, rim, w + edge) + line(d, colour, w)


def ground(x=42, y=74, rx=35, ry=7.5, op=0.6):
    """Shadow under what stands on the board and cannot be swapped."""
    return ellipse(x, y, rx, ry, "#08140f", op=op, blur=2)


def words(text, x, y, size, fill="#fff", rim="#40210a", w=5, turn=0):
    """Headline letters, centred; the bake puts the font's outlines there."""
    place = f"translate({num(x)} {num(y)})" + (f" rotate({num(turn)})" if turn else "")
    letters = {"data-text": text, "data-size": size, "data-fat": 0.03, "data-rim": rim, "data-rim-width": w}
    return tag("g", **letters, fill=fill, t=place)


# ---- other pictures inside this one


def drawing(file, pose=None):
    """The content of one of the pack's SVG files, ready to stand in another.

    `pose` changes its named groups: an angle turns them about their pivot, True shows and None hides them.
    """
    text = (PACK / file).read_text()
    text = re.sub(r"<!--.*?-->", "", text, flags=re.S)
    for name, change in (pose or {}).items():
        start = re.search(rf'<g id="{name}"[^>]*>', text)[0]
        posed = start.replace(' display="none"', "")
        if change is None:
            posed = posed.replace("<g", '<g display="none"', 1)
        elif change is not True:
            pivot = re.search(r'data-pivot="([^"]*)"', start)[1].replace(",", " ")
            posed = posed.replace(">", f' transform="rotate({num(change)} {pivot})">')
        text = text.replace(start, posed)
    mark = "m" + hashlib.md5(file.encode()).hexdigest()[:4]
    text = re.sub(r'(\bid="|href="#|url\(#)', rf"\1{mark}", text)
    head, body = re.fullmatch(r"<svg[^>]*>\s*(?:<defs>(.*?)</defs>)?(.*)</svg>\s*", text, re.S).groups()
    for found in re.finditer(r'<(\w+) id="([\w-]+)"(?:[^>]*/>|[^>]*>.*?</\1>)', head or "", re.S):
        _definitions[found[2]] = found[0]
    return body.strip()


def place(file, x, y, width, turn=0, flip=False, pose=None, op=1):
    """A whole picture, fitted to the width."""
    w, h = (float(v) for v in re.search(r'viewBox="\S+ \S+ (\S+) (\S+)"', (PACK / file).read_text()).groups())
    scale = width / w
    middle = x + width / 2, y + h * scale / 2
    return at(drawing(file, pose), *middle, (-scale if flip else scale, scale), turn, (w / 2, h / 2), op)


# ---- files


def svg(width, height, *content, part=None):
    """The whole file with the definitions that it needs. `part`: what it shows, as (x, y, width, height)."""
    body = "".join(content)
    names, waiting = [], re.findall(r"#([dm][0-9a-f][\w-]+)", body)
    while waiting:
        name = waiting.pop(0)
        if name in _definitions and name not in names:
            names.append(name)
            waiting += re.findall(r"#([dm][0-9a-f][\w-]+)", _definitions[name])
    x, y, w, h = part or (0, 0, width, height)
    head = f'viewBox="{num(x)} {num(y)} {num(w)} {num(h)}" width="{num(w)}" height="{num(h)}"'
    definitions = "".join(_definitions[name] for name in names)
    return f'<svg xmlns="http://www.w3.org/2000/svg" {head}>\n<defs>{definitions}</defs>\n{body}\n</svg>\n'


def save(out, name, width, height, *content, part=None):
    """Writes OUT/art/<atlas>/<picture>.svg."""
    file = Path(out, "art", name + ".svg")
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(svg(width, height, *content, part=part))
