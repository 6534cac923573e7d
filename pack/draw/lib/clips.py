"""Builds timeline clips. The files' form is in pack/FORMATS.md.

Keys are written like a skeleton's (see skeleton.py), with times in seconds: "0 x-20 a0 backOut | .4 x40 a1 | 1".
Here a key repeats what the one before it said, and x and y are places. "hide" hides the layer until "show".
"""
import json
import math
import os
import re

from lib.pen import svg
from lib.skeleton_art import Drawing
from lib.skeleton_pose import MOVES, pose

RATE = 30


def frame(seconds):
    return round(seconds * RATE) + 1


def keys(text):
    result = []
    for part in text.split("|"):
        time, *values = part.split()
        key = {"f": frame(float(time)), "ease": "sineInOut"}
        for value in values:
            found = re.fullmatch(r"([a-z]+)(-?[\d.]+)", value)
            if value in ("hide", "show"):
                key["hidden"] = value == "hide"
            elif not found:
                key["ease"] = value
            else:
                number = float(found[2])
                for name in MOVES[found[1]]:
                    key[name] = round(math.radians(number), 4) if name == "rotation" else number
        result.append(key)
    return result


class Clip:
    def __init__(self, name, seconds):
        self.data = {"name": name, "fps": RATE, "frames": round(seconds * RATE), "layers": []}

    def part(self, name, start, seconds):
        """Names a stretch of the clip."""
        self.data.setdefault("parts", {})[name] = [frame(start), frame(start + seconds) - 1]

    def layer(self, shown, text="0", name=None):
        """`shown`: what `Film.drawn` gave, or the name of another clip."""
        content = {"clip": shown} if isinstance(shown, str) else shown
        self.data["layers"].append({"name": name or content.get("image") or shown, **content, "keys": keys(text)})

    def words(self, name, text, style, track):
        self.data["layers"].append({"name": name, "text": text, "style": style, "keys": keys(track)})

    def act(self, film, skeleton, animation, start=0, step=2):
        """Lays a skeleton's movement down as layers, a key every few frames."""
        armature = {"bones": skeleton.bones, "slots": skeleton.slots, "animations": skeleton.animations}
        length = next(a["duration"] for a in skeleton.animations if a["name"] == animation)
        for name, svg in skeleton.pictures.items():
            film.pictures[name] = svg
        first, count = frame(start), round(length * RATE)
        for number in sorted({*range(0, count, step), count - 1}):
            for slot, (matrix, shown, alpha) in zip(skeleton.slots, pose(armature, animation, number / RATE)):
                for display in slot["displays"]:
                    self._pose(
                        f"{slot['name']}.{display['image']}",
                        display,
                        first + number,
                        matrix if display is shown else None,
                        alpha,
                    )

    def _pose(self, name, display, number, matrix, alpha):
        layer = next((known for known in self.data["layers"] if known["name"] == name), None)
        if not layer:
            layer = {"name": name, **display, "keys": []}
            self.data["layers"].append(layer)
        before = layer["keys"]
        if not matrix:
            if before and not before[-1]["hidden"]:
                before.append({"f": number, "hidden": True})
            return
        a, b, c, d, x, y = matrix
        turn, wide = math.atan2(b, a), math.hypot(a, b)
        if before and "rotation" in before[-1]:  # the short way round
            turn += 2 * math.pi * round((before[-1]["rotation"] - turn) / (2 * math.pi))
        key = {
            "f": number,
            "hidden": False,
            "x": round(x, 2),
            "y": round(y, 2),
            "rotation": round(turn, 4),
            "scaleX": round(wide, 4),
            "scaleY": round((a * d - b * c) / wide if wide else 0, 4),
            "alpha": round(alpha, 3),
        }
        if len(before) > 1 and all({**k, "f": 0} == {**key, "f": 0} for k in before[-2:]):
            before.pop()  # it rests
        before.append(key)


class Film:
    """The clips of one file, and their pictures."""

    def __init__(self, name):
        self.name, self.clips, self.pictures = name, [], {}

    def clip(self, name, seconds):
        self.clips.append(Clip(name, seconds))
        return self.clips[-1]

    def scene(self, seconds):
        """The whole scene, shown by the clip that is called like the file; it fades at its end."""
        scene = self.clip("scene", seconds)
        self.clip(self.name, seconds).layer("scene", f"0 a1 | {seconds - 0.25} a1 quadIn | {seconds} a0")
        return scene

    def drawn(self, name, content, pivot=(0, 0), room=1):
        """Registers what the pen has drawn, cut to what is painted."""
        drawing = Drawing(svg(84, 84, content))
        elements = [e for e in drawing.root if e.tag != "defs"]
        left, top, right, bottom = drawing.bounds(elements)
        left, top = math.floor(left - room), math.floor(top - room)
        size = math.ceil(right + room) - left, math.ceil(bottom + room) - top
        return self.picture(name, drawing.svg(elements, (left, top, *size), size), (pivot[0] - left, pivot[1] - top))

    def picture(self, name, svg, pivot=(0, 0)):
        self.pictures[name] = svg
        return {"image": name, "pivotX": pivot[0], "pivotY": pivot[1]}

    def save(self, out):
        folder = os.path.join(out, "clips", self.name)
        for name, svg in self.pictures.items():
            path = os.path.join(folder, name + ".svg")
            os.makedirs(os.path.dirname(path), exist_ok=True)
            with open(path, "w", encoding="utf-8") as file:
                file.write(svg)
        with open(os.path.join(folder, "clips.json"), "w", encoding="utf-8") as file:
            json.dump({"clips": [clip.data for clip in self.clips]}, file, separators=(",", ":"))
