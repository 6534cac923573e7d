"""Drawing kit of the board's pictures.

Every function returns SVG text; `save` puts it into a file. Paints, blurs and clips are made by
content (`lin`, `rad`, `blur`, `clip`) and find their way into the file that uses them.
"""
import hashlib
import math
import pathlib
import random
import re

ART = pathlib.Path(__file__).parents[2] / 'art'
_definitions = {}
_room = [math.inf, math.inf]  # size of the sequence that is being drawn: flying bits stay inside


def num(value):
    return f'{value:.2f}'.rstrip('0').rstrip('.').replace('-0.', '-.').lstrip('0') or '0'


# ---- paints ---------------------------------------------------------------------------------

def _define(text):
    name = 'd' + hashlib.md5(text.encode()).hexdigest()[:7]
    _definitions[name] = re.sub(r'^<\w+', rf'\g<0> id="{name}"', text)
    return name


def _stops(colours):
    """Each colour is '#rgb', ('#rgb', opacity) or (offset, '#rgb', opacity)."""
    text = ''
    for i, colour in enumerate(colours):
        offset, opacity = i / max(1, len(colours) - 1), 1
        if isinstance(colour, tuple):
            if len(colour) == 3:
                offset, colour, opacity = colour
            else:
                colour, opacity = colour
        shown = '' if opacity == 1 else f' stop-opacity="{num(opacity)}"'
        text += f'<stop offset="{num(offset)}" stop-color="{colour}"{shown}/>'
    return text


def lin(*colours, x1=0, y1=0, x2=0, y2=1):
    ends = f'x1="{num(x1)}" y1="{num(y1)}" x2="{num(x2)}" y2="{num(y2)}"'
    return f'url(#{_define(f"<linearGradient {ends}>{_stops(colours)}</linearGradient>")})'


def rad(*colours, cx=.36, cy=.28, r=.85):
    place = f'cx="{num(cx)}" cy="{num(cy)}" r="{num(r)}"'
    return f'url(#{_define(f"<radialGradient {place}>{_stops(colours)}</radialGradient>")})'


def halo(*colours):
    """Round light that ends at the shape's rim."""
    return rad(*colours, cx=.5, cy=.5, r=.5)


def blur(radius, room=30):
    area = f'x="-{room}%" y="-{room}%" width="{100 + 2 * room}%" height="{100 + 2 * room}%"'
    name = _define(f'<filter {area}><feGaussianBlur stdDeviation="{num(radius)}"/></filter>')
    return f'url(#{name})'


def clip(content, *shapes):
    name = _define(f'<clipPath>{"".join(shapes)}</clipPath>')
    return f'<g clip-path="url(#{name})">{content}</g>'


# ---- shapes ---------------------------------------------------------------------------------

_SHORT = {'w': 'stroke-width', 'op': 'opacity', 't': 'transform', 'cap': 'stroke-linecap', 'join': 'stroke-linejoin'}


def tag(kind, content='', **attributes):
    text = ''
    for name, value in attributes.items():
        if value is None or (name == 'op' and value == 1):
            continue
        text += f' {_SHORT.get(name, name.replace("_", "-"))}="{num(value) if isinstance(value, (int, float)) else value}"'
    return f'<{kind}{text}>{content}</{kind}>' if content else f'<{kind}{text}/>'


def path(d, fill='none', stroke=None, w=None, **more):
    if stroke:
        more.setdefault('join', 'round')
        if fill == 'none':
            more.setdefault('cap', 'round')
    return tag('path', d=d, fill=fill, stroke=stroke, w=w, **more)


def line(d, stroke, w, **more):
    return path(d, 'none', stroke, w, **more)


def circle(x, y, r, fill='none', stroke=None, w=None, **more):
    return tag('circle', cx=x, cy=y, r=r, fill=fill, stroke=stroke, w=w, **more)


def ellipse(x, y, rx, ry, fill='none', stroke=None, w=None, turn=0, **more):
    if turn:
        more['t'] = f'rotate({num(turn)} {num(x)} {num(y)})'
    return tag('ellipse', cx=x, cy=y, rx=rx, ry=ry, fill=fill, stroke=stroke, w=w, **more)


def rect(x, y, width, height, r=0, fill='none', stroke=None, w=None, **more):
    return tag('rect', x=x, y=y, width=width, height=height, rx=r or None, fill=fill, stroke=stroke, w=w, **more)


def group(*content, **attributes):
    text = ''.join(content)
    return tag('g', text, **attributes) if text else ''


def at(content, x=0, y=0, scale=1, turn=0, pivot=(0, 0), op=1):
    """The content with its pivot at (x, y). `scale` is one number or a pair."""
    if op <= 0:
        return ''
    sx, sy = scale if isinstance(scale, tuple) else (scale, scale)
    moves = f'translate({num(x)} {num(y)})'
    if turn:
        moves += f' rotate({num(turn)})'
    if (sx, sy) != (1, 1):
        moves += f' scale({num3(sx)} {num3(sy)})' if sx != sy else f' scale({num3(sx)})'
    if pivot != (0, 0):
        moves += f' translate({num(-pivot[0])} {num(-pivot[1])})'
    return group(content, t=moves, op=op)


def num3(value):
    return f'{value:.3f}'.rstrip('0').rstrip('.') or '0'


def fade(content, op):
    return '' if op <= 0 else content if op >= 1 else group(content, op=op)


def polygon(points, radius=0):
    """Closed outline through the points, corners rounded."""
    if not radius:
        return 'M' + 'L'.join(f'{num(x)} {num(y)}' for x, y in points) + 'Z'
    text = ''
    for i, (x, y) in enumerate(points):
        ends = []
        for ox, oy in (points[i - 1], points[(i + 1) % len(points)]):
            length = math.hypot(ox - x, oy - y)
            part = min(radius, length / 2) / length
            ends.append((x + (ox - x) * part, y + (oy - y) * part))
        (ax, ay), (bx, by) = ends
        text += f'{"L" if text else "M"}{num(ax)} {num(ay)}Q{num(x)} {num(y)} {num(bx)} {num(by)}'
    return text + 'Z'


def star(x, y, outer, inner, tips=5, turn=-90, radius=0):
    points = []
    for i in range(tips * 2):
        angle = math.radians(turn + i * 180 / tips)
        r = inner if i % 2 else outer
        points.append((x + r * math.cos(angle), y + r * math.sin(angle)))
    return polygon(points, radius)


def box(x, y, width, height, r):
    """Outline of a rectangle with round corners."""
    k = r * .45
    return (f'M{num(x + r)} {num(y)}H{num(x + width - r)}C{num(x + width - k)} {num(y)} {num(x + width)} {num(y + k)} {num(x + width)} {num(y + r)}'
            f'V{num(y + height - r)}C{num(x + width)} {num(y + height - k)} {num(x + width - k)} {num(y + height)} {num(x + width - r)} {num(y + height)}'
            f'H{num(x + r)}C{num(x + k)} {num(y + height)} {num(x)} {num(y + height - k)} {num(x)} {num(y + height - r)}'
            f'V{num(y + r)}C{num(x)} {num(y + k)} {num(x + k)} {num(y)} {num(x + r)} {num(y)}Z')


def solid(d, colours, rim, w=2.6, deep=None, inner='', light=.55, shadow=.45, drop=3.4, soft=True, paint=None):
    """A body in the house's manner: shadow, gradient, soft shade lower right, light edge upper left, outline.

    `inner` lies on the body, inside its outline. Small things go without the blurs (soft=False).
    """
    deep = deep or rim
    text = path(d, rim, op=shadow, t=f'translate(0 {num(drop)})', filter=blur(1.6) if soft else None) if shadow else ''
    text += path(d, paint or rad(*colours))
    if soft:
        shade = line(d, deep, 9, t='translate(-2 -2.4)', op=.5, filter=blur(2.4))
        edge = line(d, '#fff', 3.4, t='translate(1.6 1.9)', op=light, filter=blur(1.6))
    else:
        shade = line(d, deep, w * 2.6, t=f'translate({num(-w * .5)} {num(-w * .6)})', op=.3)
        edge = line(d, '#fff', w * 1.7, t=f'translate({num(w * .35)} {num(w * .4)})', op=light * .7)
    return text + clip(shade + edge + inner, path(d)) + line(d, rim, w)


def gloss(d, top=.95, bottom=.12, **more):
    return path(d, lin(('#fff', top), ('#fff', bottom)), **more)


def glint(x, y, rx, ry, turn=0, op=.8):
    return ellipse(x, y, rx, ry, '#fff', turn=turn, op=op)


def ground(x=42, y=74, rx=35, ry=7.5, op=.6):
    """Shadow under what stands on the board and cannot be swapped."""
    return ellipse(x, y, rx, ry, '#08140f', op=op, filter=blur(2))


def mix(a, b, part):
    one, two = ([int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (a, b))
    return '#' + ''.join(f'{round(x + (y - x) * part):02x}' for x, y in zip(one, two))


# ---- pictures that exist already ------------------------------------------------------------

def master(name):
    """The content of a hand-drawn picture (atlas/name), ready to stand in another one."""
    return _content(ART / f'{name}.svg')


def picture_of_character(name):
    """The whole animal, 200 x 200."""
    return _content(ART.parent / 'characters' / f'{name}.svg')


def _content(file):
    text = file.read_text()
    prefix = 'm' + hashlib.md5('/'.join(file.parts[-3:]).encode()).hexdigest()[:4]
    text = re.sub(r'\bid="', f'id="{prefix}', text)
    text = re.sub(r'(href="|url\()#', rf'\1#{prefix}', text)
    body = text[text.index('</defs>') + 7:text.rindex('</svg>')].strip()
    inside = text[text.index('<defs>') + 6:text.index('</defs>')]
    for found in re.finditer(r'<(\w+) id="([\w-]+)"(?:[^>]*/>|[^>]*>.*?</\1>)', inside, re.S):
        _definitions[found[2]] = found[0]
    return body


def gem(colour, inner=''):
    """One of the six pieces; `inner` lies on its body, under the outline and the gloss."""
    body = master(f'firstGame/gems/gem{colour}')
    return re.sub(r'</g>\s*(?=<use href="#\w+" fill="none" stroke="#\w+" stroke-width="2.6")', lambda _: inner + '</g>', body, count=1)


def gem_outline(colour, **attributes):
    """The piece's outline as a shape of its own, to be filled or stroked."""
    body = master(f'firstGame/gems/gem{colour}')
    return tag('use', href=re.search(r'href="(#\w+)"', body)[1], **attributes)


def picture(width, height, *content):
    """The whole SVG, with the definitions that its content needs."""
    body = ''.join(content)
    names, waiting = [], re.findall(r'#([dm][0-9a-f][\w-]+)', body)
    while waiting:
        name = waiting.pop(0)
        if name in _definitions and name not in names:
            names.append(name)
            waiting += re.findall(r'#([dm][0-9a-f][\w-]+)', _definitions[name])
    definitions = ''.join(_definitions[n] for n in names)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {height}" width="{width}" height="{height}">'
            f'<defs>{definitions}</defs>\n{body}\n</svg>\n')


def save(out, name, width, height, *content):
    """Writes OUT/art/<atlas>/<picture>.svg."""
    file = pathlib.Path(out) / 'art' / f'{name}.svg'
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(picture(width, height, *content))


def frames(out, name, count, width, height, draw, first=0, digits=2):
    """Saves the sequence name00, name01 ...; draw(t, i) gets the time from 0 (first) to 1 (last)."""
    _room[:] = width, height
    for i in range(first, count):
        save(out, f'{name}{i:0{digits}}', width, height, draw(i / (count - 1), i))


# ---- motion ---------------------------------------------------------------------------------

def ease_out(t, power=2):
    return 1 - (1 - min(1, max(0, t))) ** power


def ease_in(t, power=2):
    return min(1, max(0, t)) ** power


def ramp(t, start, end):
    """0 before start, 1 after end, a soft rise between."""
    t = min(1, max(0, (t - start) / (end - start)))
    return t * t * (3 - 2 * t)


def scatter(t, shapes, x, y, reach, seed, count=10, size=(.7, 1.1), start=4, fall=14, spin=200, end=1, turn=0, near=.5):
    """Bits that fly apart from (x, y), fall a little, shrink and fade. The shapes are drawn round (0, 0)."""
    dice = random.Random(seed)
    text = ''
    for i in range(count):
        angle = math.radians(turn + (i + dice.uniform(-.3, .3)) * 360 / count)
        way = reach * (dice.uniform(.85, 1) if i % 2 else dice.uniform(near, near + .2))
        scale = dice.uniform(*size)
        spins = dice.uniform(-spin, spin)
        rest = dice.uniform(0, 360) if spin else 0
        late, first = dice.uniform(0, .12), start * dice.uniform(.25, 1.25)
        u = min(1, max(0, (t - late) / (end - late)))
        r = first + (way - first) * ease_out(u, 2.2)
        big = scale * (.55 + .45 * ramp(u, 0, .25)) * (1 - .65 * ease_in(u, 2.2))
        edge = 11 * big
        px = min(max(x + r * math.cos(angle), edge), _room[0] - edge)
        py = min(max(y + r * math.sin(angle) + fall * u * u, edge), _room[1] - edge)
        text += at(shapes[i % len(shapes)], px, py, big, rest + spins * ease_out(u), op=round(1 - ramp(u, .62, 1.02), 2))
    return text


# ---- rope -----------------------------------------------------------------------------------

def rope(curve, start=0, end=1, thick=9, rim='#5a2e0a', tone='#e9b968', light='#ffe6ae', strands=46):
    """Twisted rope along curve(u) -> (x, y), from u = start to end."""
    steps = max(2, round(strands * (end - start)))
    points = [curve(start + (end - start) * i / steps) for i in range(steps + 1)]
    under = 'M' + 'L'.join(f'{num(x)} {num(y)}' for x, y in points)
    twist = shine = ''
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        x, y, angle = (ax + bx) / 2, (ay + by) / 2, math.atan2(by - ay, bx - ax) + .95
        dx, dy = math.cos(angle) * thick * .24, math.sin(angle) * thick * .24
        twist += f'M{num(x - dx)} {num(y - dy)}L{num(x + dx)} {num(y + dy)}'
        shine += f'M{num(x - dx)} {num(y - dy)}L{num(x - dx * .1)} {num(y - dy * .1)}'
    width = sum(math.dist(a, b) for a, b in zip(points, points[1:])) / steps
    return line(under, rim, thick) + line(twist, tone, width * .82) + line(shine, light, width * .4, op=.9)
