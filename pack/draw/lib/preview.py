#!/usr/bin/env python3
"""Shows frames of an animation side by side: pack/draw/lib/preview.py SKELETON ANIMATION out.png [frames] [height]

Runs the scripts of pack/draw into build/preview first. Needs rsvg-convert (Debian's librsvg2-bin).
"""
import glob
import json
import math
import os
import re
import subprocess
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
OUT = os.path.join(HERE, "../../../build/preview")
EASES = {
    "linear": lambda t: t, "step": lambda t: 0, "sineIn": lambda t: 1 - math.cos(t * math.pi / 2),
    "sineOut": lambda t: math.sin(t * math.pi / 2), "sineInOut": lambda t: (1 - math.cos(t * math.pi)) / 2,
    "quadIn": lambda t: t * t, "quadOut": lambda t: t * (2 - t),
    "quadInOut": lambda t: 2 * t * t if t < .5 else 1 - 2 * (1 - t) ** 2,
    "backOut": lambda t: 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
}


def value(track, t, name, rest):
    if not track:
        return rest
    before = [k for k in track if k["t"] <= t] or track[:1]
    a = before[-1]
    after = track[track.index(a) + 1:]
    first = a.get(name, rest)
    if not after or t <= a["t"]:
        return first
    b = after[0]
    share = EASES[a.get("ease", "linear")]((t - a["t"]) / (b["t"] - a["t"]))
    return first + (b.get(name, rest) - first) * share


class Player:
    def __init__(self, folder):
        self.folder, self.armatures, self.symbols = folder, {}, {}
        for path in glob.glob(folder + "/skeletons/*.json"):
            for armature in json.load(open(path, encoding="utf-8"))["armatures"]:
                self.armatures[armature["name"]] = armature

    def symbol(self, image):
        """Each picture once, with names of its own."""
        if image not in self.symbols:
            path = glob.glob(f"{self.folder}/art/*/{image}.svg")[0]
            mark = f"p{len(self.symbols)}-"
            text = open(path, encoding="utf-8").read()
            text = re.sub(r'\bid="', f'id="{mark}', text).replace("url(#", f"url(#{mark}").replace('href="#', f'href="#{mark}')
            self.symbols[image] = (mark, text)
        return self.symbols[image][0]

    def pose(self, name, animation, t):
        """The armature at a time, as SVG."""
        armature = self.armatures[name]
        played = next((a for a in armature["animations"] if a["name"] == animation), None) or {}
        bones = {b["name"]: b for b in armature["bones"]}

        def place(name):
            bone, track = bones[name], played.get("bones", {}).get(name)
            x, y, r = (bone.get(n, 0) + value(track, t, n, 0) for n in ("x", "y", "rotation"))
            sx, sy = (bone.get(n, 1) * value(track, t, n, 1) for n in ("scaleX", "scaleY"))
            own = f"translate({x:.3f} {y:.3f}) rotate({math.degrees(r):.3f}) scale({sx:.4f} {sy:.4f})"
            return (place(bone["parent"]) + " " if "parent" in bone else "") + own

        result = ""
        for slot in armature["slots"]:
            track = played.get("slots", {}).get(slot["name"])
            shown, alpha = slot.get("display", 0), slot.get("alpha", 1)
            if track:
                at = [k for k in track if k["t"] <= t + 1e-6] or track[:1]
                shown = next((k["display"] for k in reversed(at) if "display" in k), shown)
                alpha *= value(track, t, "alpha", 1)
            if shown < 0 or alpha <= 0:
                continue
            display = slot["displays"][shown]
            if "armature" in display:
                child = self.armatures[display["armature"]]
                inner = self.pose(display["armature"], child.get("start"), t)
            else:
                inner = (f'<use href="#{self.symbol(display["image"])}" '
                         f'transform="translate({-display.get("pivotX", 0)} {-display.get("pivotY", 0)})"/>')
            result += f'<g transform="{place(slot["bone"])}" opacity="{alpha:.3f}">{inner}</g>'
        return result

    def defs(self):
        return "".join(f'<g id="{mark}">{text}</g>' for mark, text in self.symbols.values())


def main():
    if len(sys.argv) < 4:
        sys.exit(__doc__)
    name, animation, target = sys.argv[1:4]
    frames = int(sys.argv[4]) if len(sys.argv) > 4 else 12
    height = int(sys.argv[5]) if len(sys.argv) > 5 else 200
    for script in glob.glob(os.path.join(HERE, "../skeletons*.py")):
        subprocess.run([sys.executable, script, OUT], check=True)
    player = Player(OUT)
    if name not in player.armatures:
        sys.exit(f"no skeleton {name}: " + " ".join(sorted(player.armatures)))
    made = {a["name"]: a for a in player.armatures[name]["animations"]}
    if animation not in made:
        sys.exit(f"{name} has no animation {animation}: " + " ".join(made))
    strip(player, name, [(animation, made[animation]["duration"] * i / (frames - 1)) for i in range(frames)],
          target, height)


def strip(player, name, moments, target, height=200, box=(-110, -200, 220, 220), columns=6):
    """Draws the armature at several moments, each a pair of animation and time."""
    zoom = height / box[3]
    width = box[2] * zoom
    cells = ""
    for i, (animation, t) in enumerate(moments):
        x, y = i % columns * width, i // columns * height
        cells += (f'<g transform="translate({x:.1f} {y:.1f}) scale({zoom:.4f}) translate({-box[0]} {-box[1]})">'
                  f'{player.pose(name, animation, t)}<path d="M-4 0H4M0-4V4" stroke="#f0f" stroke-width=".7"/></g>'
                  f'<text x="{x + 4:.1f}" y="{y + 13:.1f}" font-size="11" fill="#fff">{animation} {t:.2f}</text>')
    rows = (len(moments) + columns - 1) // columns
    size = f'width="{columns * width:.0f}" height="{rows * height:.0f}"'
    svg = (f'<svg xmlns="http://www.w3.org/2000/svg" {size}><defs>{player.defs()}</defs>'
           f'<rect {size} fill="#5d8a68"/>{cells}</svg>')
    subprocess.run(["rsvg-convert", "--unlimited", "-o", target], input=svg.encode(), check=True)


if __name__ == "__main__":
    main()
