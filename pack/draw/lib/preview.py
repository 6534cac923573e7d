#!/usr/bin/env python3
"""Shows frames of an animation side by side.

    pack/draw/lib/preview.py SKELETON ANIMATION out.png [frames]
    pack/draw/lib/preview.py FILE/CLIP out.png [first-last] [frames]      for example egl/mc, LevelWon/LevelWon

Runs the scripts of pack/draw into build/preview first. Needs rsvg-convert (Debian's librsvg2-bin).
"""
import glob
import json
import math
import os
import re
import subprocess
import sys

from skeleton_pose import pose, value

HERE = os.path.dirname(os.path.abspath(__file__))
OUT = os.path.join(HERE, "../../../build/preview")


class Pictures:
    """SVG files as symbols: each stands once in the preview, with names of its own."""

    def __init__(self):
        self._marks, self._texts = {}, []

    def use(self, path, matrix, pivot, alpha):
        if path not in self._marks:
            self._marks[path] = mark = f"p{len(self._marks)}-"
            with open(path, encoding="utf-8") as file:
                text = re.sub(r'(\bid="|url\(#|href="#)', rf"\g<1>{mark}", file.read())
            self._texts.append(f'<g id="{mark}">{text}</g>')
        place = " ".join(f"{v:.4f}" for v in matrix)
        return (
            f'<use href="#{self._marks[path]}" transform="matrix({place}) translate({-pivot[0]} {-pivot[1]})" '
            f'opacity="{alpha:.3f}"/>'
        )

    def defs(self):
        return "<defs>" + "".join(self._texts) + "</defs>"


class Player:
    """Poses of the skeletons in a folder."""

    def __init__(self, folder):
        self.folder, self.armatures, self.pictures = folder, {}, Pictures()
        for path in glob.glob(folder + "/skeletons/*.json"):
            with open(path, encoding="utf-8") as file:
                for armature in json.load(file)["armatures"]:
                    self.armatures[armature["name"]] = armature

    def pose(self, name, animation, time):
        result = ""
        for matrix, display, alpha in pose(self.armatures[name], animation, time):
            if display and "armature" in display:
                child = self.armatures[display["armature"]]
                place = " ".join(f"{v:.4f}" for v in matrix)
                result += f'<g transform="matrix({place})">{self.pose(child["name"], child["start"], time)}</g>'
            elif display and alpha > 0:
                path = glob.glob(f"{self.folder}/art/*/{display['image']}.svg")[0]
                result += self.pictures.use(path, matrix, (display.get("pivotX", 0), display.get("pivotY", 0)), alpha)
        return result


class Film:
    """Frames of the clips of one file."""

    def __init__(self, folder):
        self.folder, self.pictures = folder, Pictures()
        with open(folder + "/clips.json", encoding="utf-8") as file:
            self.clips = {clip["name"]: clip for clip in json.load(file)["clips"]}

    def frame(self, name, number):
        result = ""
        for layer in self.clips[name]["layers"]:
            keys, told = [], {}
            for key in layer["keys"]:
                told = {**told, "ease": "linear", **key}
                keys.append(told)
            now = ([key for key in keys if key["f"] <= number] or [{"hidden": True}])[-1]
            if now.get("hidden"):
                continue
            x, y, turn, alpha = (
                value(keys, "f", number, n, r) for n, r in (("x", 0), ("y", 0), ("rotation", 0), ("alpha", 1))
            )
            sx, sy = (value(keys, "f", number, n, 1) for n in ("scaleX", "scaleY"))
            c, s = math.cos(turn), math.sin(turn)
            matrix = (c * sx, s * sx, -s * sy, c * sy, x, y)
            place = " ".join(f"{v:.4f}" for v in matrix)
            if "image" in layer:
                path = f"{self.folder}/{layer['image']}.svg"
                result += self.pictures.use(path, matrix, (layer.get("pivotX", 0), layer.get("pivotY", 0)), alpha)
            elif "clip" in layer:
                inner = (number - keys[0]["f"]) % self.clips[layer["clip"]]["frames"] + 1
                result += f'<g transform="matrix({place})" opacity="{alpha:.3f}">{self.frame(layer["clip"], inner)}</g>'
            else:
                style = layer["style"]
                result += (
                    f'<text transform="matrix({place})" x="{style["width"] / 2}" y="{style["height"] * .72}" '
                    f'text-anchor="middle" font-size="{style["size"]}" fill="#{style["color"]:06x}">{layer["text"]}</text>'
                )
        return result


def strip(target, pictures, cells, box, height=200, columns=6):
    """Pictures side by side; cells: a title and the SVG. box: x, y, width and height of what each shows."""
    zoom = height / box[3]
    width = box[2] * zoom
    body = ""
    for i, (title, inner) in enumerate(cells):
        x, y = i % columns * width, i // columns * height
        body += (
            f'<svg x="{x:.1f}" y="{y:.1f}" width="{width:.1f}" height="{height:.1f}" viewBox="{box[0]} {box[1]} {box[2]} {box[3]}">'
            f'{inner}<path d="M-4 0H4M0-4V4" stroke="#f0f" stroke-width=".7"/></svg>'
            f'<text x="{x + 4:.1f}" y="{y + 13:.1f}" font-size="11" fill="#fff">{title}</text>'
        )
    rows = (len(cells) + columns - 1) // columns
    size = f'width="{min(columns, len(cells)) * width:.0f}" height="{rows * height:.0f}"'
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" {size}>{pictures.defs()}<rect {size} fill="#5d8a68"/>{body}</svg>'
    subprocess.run(["rsvg-convert", "--unlimited", "-o", target], input=svg.encode(), check=True)


def draw_all(pattern):
    for script in glob.glob(os.path.join(HERE, "..", pattern)):
        subprocess.run([sys.executable, script, OUT], check=True)


def show_skeleton(name, animation, target, frames=12):
    draw_all("skeletons*.py")
    player = Player(OUT)
    if name not in player.armatures:
        sys.exit(f"no skeleton {name}: " + " ".join(sorted(player.armatures)))
    made = {a["name"]: a["duration"] for a in player.armatures[name]["animations"]}
    if animation not in made:
        sys.exit(f"{name} has no animation {animation}: " + " ".join(made))
    times = [made[animation] * i / (frames - 1) for i in range(frames)]
    strip(
        target, player.pictures, [(f"{t:.2f}", player.pose(name, animation, t)) for t in times], (-120, -160, 240, 240)
    )


def show_clip(name, target, span="", frames=12):
    draw_all("clips*.py")
    file, clip = name.split("/")
    film = Film(f"{OUT}/clips/{file}")
    first, last = (int(v) for v in span.split("-")) if span else (1, film.clips[clip]["frames"])
    numbers = [round(first + (last - first) * i / max(1, frames - 1)) for i in range(frames)]
    strip(target, film.pictures, [(str(n), film.frame(clip, n)) for n in numbers], (0, 0, 760, 700), columns=4)


def main():
    arguments = sys.argv[1:]
    if len(arguments) < 2:
        sys.exit(__doc__)
    if "/" in arguments[0]:
        show_clip(*arguments[:3], *(int(v) for v in arguments[3:4]))
    else:
        show_skeleton(*arguments[:3], *(int(v) for v in arguments[3:4]))


if __name__ == "__main__":
    main()
