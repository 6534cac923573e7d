"""Builds skeletons: bones, the pictures on them, and their animations. The files' form is in pack/FORMATS.md.

Animations are written as keys, one line for each bone or slot:

    head="0 | .3 r8 y-4 backOut | 1.5"

A key is its time in seconds, then what it adds to rest (r: degrees, x, y: the drawing's units), what it multiplies
(sx, sy, or s for both) and the ease to the next key (sineInOut when nothing is said). For slots: d, the number of the
display (-1: none), and a, the alpha; both stay until a key names them again.
"""
import json
import math
import os
import re

from lib.pen import svg
from lib.skeleton_art import Drawing
from lib.skeleton_pose import MOVES

PACK = os.path.join(os.path.dirname(os.path.abspath(__file__)), "../..")
NAMES = {**MOVES, "d": ("display",)}
ROOM = 1  # clear units round a part, so that its edge stays soft when it turns


def keys(text, scale=1, ease="sineInOut"):
    result = []
    for part in text.split("|"):
        time, *values = part.split()
        key = {"t": float(time)}
        for value in values:
            found = re.fullmatch(r"([a-z]+)(-?[\d.]+)", value)
            if not found:
                key["ease"] = value
                continue
            number = float(found[2])
            if found[1] == "r":
                number = round(math.radians(number), 4)
            elif found[1] in "xy":
                number = round(number * scale, 2)
            elif found[1] == "d":
                number = int(number)
            for name in NAMES[found[1]]:
                key[name] = number
        if ease != "linear":
            key.setdefault("ease", ease)
        result.append(key)
        for name in ("display", "alpha"):
            if len(result) > 1 and name in result[-2]:
                key.setdefault(name, result[-2][name])
    result[-1].pop("ease", None)
    times = [key["t"] for key in result]
    if times != sorted(times):
        raise ValueError(f"keys out of order: {text}")
    return result


def source(path):
    """The text of one of the pack's own drawings."""
    with open(os.path.join(PACK, path), encoding="utf-8") as file:
        return file.read()


def character(name):
    return source(f"characters/{name}.svg")


class Skeleton:
    """One armature with its pictures. `scale`: design units for one unit of the drawings.

    `children` are saved in the same file: armatures that a slot of this one shows. `fade`: seconds in which a movement
    goes over into the next; set it before the animations.
    """

    def __init__(self, name, atlas, scale=1):
        self.name, self.atlas, self.scale = name, atlas, scale
        self.bones, self.slots, self.animations, self.pictures = [], [], [], {}
        self.start, self.children, self.fade = "", [], 0

    def bone(self, name, parent=None, x=0, y=0, r=0, s=1):
        bone = {
            "name": name,
            "x": round(x * self.scale, 2),
            "y": round(y * self.scale, 2),
            "rotation": round(math.radians(r), 4),
            "scaleX": s,
            "scaleY": s,
        }
        if parent:
            bone["parent"] = parent
        resting = {"x": 0, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1}
        self.bones.append({k: v for k, v in bone.items() if resting.get(k) != v})

    def picture(self, name, drawing, elements, pivot, zoom=1):
        """Registers a part; gives the display that shows it with its pivot on the bone."""
        left, top, right, bottom = drawing.bounds(elements)
        left, top = math.floor(left - ROOM), math.floor(top - ROOM)
        width, height = math.ceil(right + ROOM) - left, math.ceil(bottom + ROOM) - top
        scale = self.scale * zoom
        size = (math.ceil(width * scale), math.ceil(height * scale))
        box = (left, top, size[0] / scale, size[1] / scale)
        self.pictures[name] = drawing.svg(elements, box, size)
        return {
            "image": name,
            "pivotX": round((pivot[0] - left) * scale, 2),
            "pivotY": round((pivot[1] - top) * scale, 2),
        }

    def drawn(self, name, content, pivot=(0, 0), zoom=1):
        """Registers what the pen has drawn as one part."""
        drawing = Drawing(svg(84, 84, content))
        return self.picture(name, drawing, [e for e in drawing.root if e.tag != "defs"], pivot, zoom)

    def room(self, left, top, width, height):
        """Gives the resting skeleton these bounds, whatever stands in it: the game centres by them."""
        clear = f"parts/{self.name}/room"
        self.pictures[clear] = (
            '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4" width="4" ' 'height="4"></svg>\n'
        )
        self.bones.insert(0, {"name": "room", "x": left, "y": top, "scaleX": width / 4, "scaleY": height / 4})
        self.slots.insert(0, {"name": "room", "bone": "room", "displays": [{"image": clear}]})

    def slot(self, name, bone, displays, display=0):
        slot = {"name": name, "bone": bone, "displays": displays}
        if display:
            slot["display"] = display
        self.slots.append(slot)

    def animation(self, name, duration, bones=None, slots=None, plays=1):
        known = {b["name"] for b in self.bones}, {s["name"] for s in self.slots}
        result = {"name": name, "duration": duration, "plays": plays}
        if self.fade:
            result["fade"] = self.fade
        for kind, tracks, names in (("bones", bones, known[0]), ("slots", slots, known[1])):
            made = {}
            for track, text in (tracks or {}).items():
                if track not in names:
                    raise KeyError(f"{self.name}, {name}: no {kind[:-1]} {track}")
                made[track] = keys(text, self.scale, "linear" if kind == "slots" else "sineInOut")
                if made[track][-1]["t"] > duration + 1e-6:
                    raise ValueError(f"{self.name}, {name}, {track}: a key behind the end")
            if made:
                result[kind] = made
        self.animations.append(result)

    def save(self, out):
        family = [self, *self.children]
        for skeleton in family:
            for name, svg in skeleton.pictures.items():
                path = os.path.join(out, "art", self.atlas, name + ".svg")
                os.makedirs(os.path.dirname(path), exist_ok=True)
                with open(path, "w", encoding="utf-8") as file:
                    file.write(svg)
        folder = os.path.join(out, "skeletons")
        os.makedirs(folder, exist_ok=True)
        armatures = [
            {"name": s.name, "bones": s.bones, "slots": s.slots, "start": s.start, "animations": s.animations}
            for s in family
        ]
        with open(os.path.join(folder, self.name + ".json"), "w", encoding="utf-8") as file:
            json.dump({"name": self.name, "armatures": armatures}, file, indent=1)


class Character(Skeleton):
    """A skeleton whose bones and slots come from a character's drawing: one bone for each named group.

    The bone "all" stands at `origin` on the ground and carries the shadow and "figure", which carries all the rest.
    A hidden group called "NAME-..." (eyes-closed) is a further display in the slot NAME.
    """

    def __init__(self, name, atlas, prefix, svg, scale=1, origin=(100, 190), leave=()):
        super().__init__(name, atlas, scale)
        self.fade = 0.08
        self.prefix, self.drawing, self.leave = prefix, Drawing(svg), leave
        self.bone("all")
        self.bone("figure", "all")
        self.joints = {"all": origin, "figure": origin}
        self._walk(self.drawing.root, "figure")

    def _walk(self, element, bone):
        run = []
        for child in element:
            name = child.get("id")
            if child.tag == "defs" or name in self.leave:
                continue
            if name:
                self._flush(run, bone)
                self._part(child, name, bone)
            elif child.tag == "g" and any(e.get("id") for e in child.iter()):
                self._flush(run, bone)
                self._walk(child, bone)
            else:
                run.append(child)
        self._flush(run, bone)

    def _part(self, group, name, parent):
        joint = tuple(float(v) for v in group.get("data-pivot", "100,190").split(","))
        if group.attrib.pop("display", None):
            slot = next(s for s in self.slots if s["name"] == name.split("-")[0])
            slot["displays"].append(self.picture(f"{self.prefix}/{name}", self.drawing, list(group), joint))
            return
        tilt = next((c.get("transform") for c in group if c.get("transform", "").startswith("rotate")), None)
        tilt = (
            float(re.match(r"rotate\((-?[\d.]+)", tilt)[1])
            if tilt and any(e.get("id") for e in group.iter() if e is not group)
            else 0
        )
        if name == "shadow":
            parent = "all"
        base = self.joints[parent]
        self.bone(name, parent, joint[0] - base[0], joint[1] - base[1], tilt)
        self.joints[name] = joint
        self._walk(group, name)

    def _flush(self, run, bone):
        if run:
            used = sum(1 for s in self.slots if s["name"].rstrip("0123456789") == bone)
            name = f"{bone}{used + 1}" if used else bone
            self.slot(name, bone, [self.picture(f"{self.prefix}/{name}", self.drawing, run, self.joints[bone])])
            run.clear()
