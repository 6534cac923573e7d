#!/usr/bin/env python3
"""Skeletons of the atlas firstGame: the loading curtain and its sign, the owl that explains, the frog at the goals."""
import sys

from lib.figures import Pen, half, oval
from lib.pen import *
from lib.skeleton import Character, Skeleton, character

ATLAS = "firstGame"
# The curtain covers this much to the right of its origin, from TOP to BOTTOM. The page shows it at half size and
# 70 further out, so it must reach further than a phone needs.
REACH, TOP, BOTTOM = 960, -260, 1640


def cloud(balls):
    """Heaped balls with one edge, lit from above."""
    pen = Pen(rim="#bddff3", width=3)
    fill = lin("#ffffff", "#f4fbff@.55", "#c9e6f7", at=(0, 0, 0, 220))
    body = pen.union([oval(*ball) for ball in balls], fill)
    for x, y, r in balls[:3]:
        body += pen.line(
            curve(
                [(x - r * 0.62, y - r * 0.3, False), (x - r * 0.38, y - r * 0.62, False), (x, y - r * 0.74, False)],
                False,
            ),
            "#fff",
            7,
            0.9,
        )
    return body


def clouds():
    skeleton = Skeleton("cloudsAnim", ATLAS)
    big = cloud(
        [(-58, 92, 52), (12, 66, 62), (78, 98, 50), (-100, 136, 40), (112, 140, 38), (-40, 140, 56), (40, 142, 58)]
    )
    small = cloud([(-20, 60, 44), (34, 72, 38), (-58, 92, 32), (66, 100, 26), (4, 100, 40)])
    pictures = [skeleton.drawn("parts/clouds/big", big, (0, 100)), skeleton.drawn("parts/clouds/small", small, (0, 70))]
    plain = {"image": "parts/clouds/plain", "pivotX": 4, "pivotY": 4}
    skeleton.pictures["parts/clouds/plain"] = (
        '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" width="8" '
        'height="8"><rect width="8" height="8" fill="#eef8fe"/></svg>\n'
    )

    skeleton.bone("all")
    skeleton.bone("plain", "all", (REACH - 160) / 2 - 100, (TOP + BOTTOM) / 2)
    skeleton.bones[-1].update(scaleX=(REACH + 40) / 8, scaleY=(BOTTOM - TOP) / 8)
    skeleton.slot("plain", "plain", [plain])
    rows, step = 10, (BOTTOM - TOP) / 9
    # It comes behind the last row and leaves before the first: its edge is straight.
    far = REACH + 460
    closing = {"plain": f"0 x-{far} | .2 x-{far} quadOut | .55 x14 | .6"}
    opening = {"plain": f"0 x14 quadIn | .35 x-{far} | .6 x-{far}"}
    for row in range(rows):
        y = TOP + row * step
        name = f"row{row}"
        skeleton.bone(name, "all", 0, y)
        late = row * 7 % rows / rows * 0.2  # neighbours come at different times
        closing[name] = f"0 x-{far} | {late:.3f} x-{far} quadOut | {.38 + late:.3f} x26 | .6"
        opening[name] = f"0 | {.02 + late:.3f} x22 quadIn | {.4 + late:.3f} x-{far} | .6 x-{far}"
        for number, x in enumerate((REACH - 30, REACH - 330, REACH - 640, REACH - 950)):
            shift = 70 if row % 2 else 0
            bone = f"{name}-{number}"
            skeleton.bone(bone, name, x - shift, number % 2 * 34, s=(1.75, 1.5, 1.65, 1.5)[number])
            skeleton.slot(bone, bone, [pictures[0]])
        skeleton.bone(f"{name}-puff", name, REACH + 90 - row * 37 % 60, 96, s=1.3)
        skeleton.slot(f"{name}-puff", f"{name}-puff", [pictures[1]])
    skeleton.animation("close", 0.6, closing)
    skeleton.animation("open", 0.6, opening)
    return skeleton


def loading():
    """A wreath of fern leaves turns round a dew drop. Its corner is the skeleton's origin."""
    skeleton = Skeleton("loadingAnim", ATLAS)
    pen = Pen("#0d5a22", 3)
    leaf = half("0,-58 9,-47 11,-36 6,-24 0,-17")
    body = ""
    for i in range(9):
        size = 0.6 + 0.68 * i / 8
        fill = lin("#b8ee62", "#4cbb2f@.5", "#1f7f28")
        one = pen.shape(leaf, fill, width=3 / size) + pen.line("M0 -22V-44", "#d9f79a", 2.2, 0.8)
        body += (
            f'<g transform="rotate({i * 40}) translate(0 -47) scale({size:.3f}) translate(0 38) rotate(52 0 -38)">'
            f"{one}</g>"
        )
    fern = skeleton.drawn("parts/loading/fern", body)

    pen = Pen("#052f7d", 3)
    drop = half("0,-27,c 8,-12 17,1 16,13 9,23 0,25")
    body = pen.shape(drop, pen.body(("#b9ecff", "#38b9ff", "#0c63c4")), pen.ellipse(3, 20, 12, 6, "#9fe8ff", 0.7))
    body += pen.gloss("-10,4 -8,-5 -3,-12 -3,-4 -6,6")
    body += pen.ellipse(-5, 8, 2, 2.8, pen.rim) + pen.ellipse(6, 8, 2, 2.8, pen.rim)
    body += pen.line("M-3 13Q.5 17 4 13", width=2)
    drop = skeleton.drawn("parts/loading/drop", body, (0, 24))

    pen = Pen("#a8d3ee", 4)
    body = pen.fill(oval(0, 5, 76), "#7fb7da", 0.35, 3) + pen.shape(oval(0, 0, 76), "#fff")
    plate = skeleton.drawn("parts/loading/plate", body)

    skeleton.bone("middle", None, 84, 84)
    skeleton.bone("fern", "middle")
    skeleton.bone("drop", "middle", 0, 24)
    skeleton.slot("plate", "middle", [plate])
    skeleton.slot("fern", "fern", [fern])
    skeleton.slot("drop", "drop", [drop])
    skeleton.animation(
        "loading",
        1.2,
        {
            "fern": "0 r0 linear | 1.2 r360",
            "drop": "0 sx1.12 sy.86 quadOut | .3 y-9 sx.95 sy1.07 quadIn | .6 sx1.12 sy.86 quadOut | "
            ".9 y-9 sx.95 sy1.07 quadIn | 1.2 sx1.12 sy.86",
        },
        plays=0,
    )
    return skeleton


def owl():
    skeleton = Character("tutorialAnim", ATLAS, "parts/owl", character("owl"), 0.9, leave=("shadow",))
    skeleton.animation(
        "idle",
        1.6,
        {
            "body": "0 | .35 sy1.03 sx.99 | .8 sy.985 sx1.01 | 1.2 sy1.02 | 1.6",
            "head": "0 | .15 r3 y2 | .4 r-7 y-3 | .62 r-5 y3 | .8 r-6 y-3 | .98 r-5 y2 | 1.3 r1 | 1.6",
            "hat": "0 | .2 y2 r1 | .44 y-4 r-2 | .66 y2 | .84 y-3 r1 | 1.02 y1 | 1.3 | 1.6",
            "ear-left": "0 | .2 r4 | .5 r-9 | .8 r3 | 1.1 r-3 | 1.6",
            "ear-right": "0 | .25 r-3 | .55 r8 | .85 r-4 | 1.15 r3 | 1.6",
            "mouth": "0 | .3 sy1.25 | .45 sy.8 | .62 sy1.3 | .8 sy.85 | .98 sy1.2 | 1.2 | 1.6",
            "arm-right": "0 | .12 r6 y2 | .34 r-16 x7 y-9 | .5 r22 x9 y-8 | .66 r-16 x8 y-10 | .82 r22 x9 y-8 | "
            ".98 r-14 x7 y-8 | 1.16 r16 x5 y-4 | 1.4 r-3 | 1.6",
            "arm-left": "0 | .4 r-6 | .8 r4 | 1.2 r-3 | 1.6",
            "tail": "0 | .4 r-6 | .8 r5 | 1.2 r-3 | 1.6",
        },
        {"eyes": "0 d0 | .16 d1 | .28 d0 | 1.16 d1 | 1.28 d0"},
    )
    return skeleton


def frog():
    skeleton = Character("goalfrogAnim", ATLAS, "parts/goalfrog", character("frog"), leave=("piece",))
    skeleton.animation(
        "jumpUp",
        0.6,
        {
            "figure": "0 y150 sx.2 sy.3 quadOut | .22 y-46 sx.9 sy1.16 quadIn | .38 sx.98 sy1.04 quadOut | .45 sx1.14 sy.84 "
            "| .53 sx.97 sy1.05 | .6",
            "head": "0 y10 | .22 y-6 r-4 | .4 y-3 r3 | .48 y9 | .55 y-3 | .6",
            "arm-left": "0 r-50 | .22 r34 | .38 r28 | .47 r-14 | .6",
            "arm-right": "0 r50 | .22 r-34 | .38 r-28 | .47 r14 | .6",
            "leg-left": "0 r26 | .22 r-34 y6 | .38 r-6 | .44 | .6",
            "leg-right": "0 r-26 | .22 r34 y6 | .38 r6 | .44 | .6",
            "shadow": "0 s.2 | .22 s.4 | .38 s1 | .6",
        },
        {"eyes": "0 d0 | .42 d1 | .52 d0", "shadow": "0 a0 | .25 a0 | .38 a1"},
    )
    skeleton.animation(
        "jumpDown",
        0.5,
        {
            "figure": "0 | .13 sx1.14 sy.82 quadOut | .28 y-58 sx.9 sy1.16 quadIn | .5 y170 sx.2 sy.3",
            "head": "0 | .13 y9 r2 | .28 y-5 r-5 | .5 y6",
            "arm-left": "0 | .13 r-20 | .28 r38 | .5 r10",
            "arm-right": "0 | .13 r20 | .28 r-38 | .5 r-10",
            "leg-left": "0 | .14 | .28 r-34 y6 | .5 r20",
            "leg-right": "0 | .14 | .28 r34 y6 | .5 r-20",
            "shadow": "0 | .13 | .28 s.4 | .5 s.2",
        },
        {"eyes": "0 d0 | .05 d1 | .15 d0", "shadow": "0 a1 | .13 a1 | .24 a0"},
    )
    return skeleton


if __name__ == "__main__":
    for build in (clouds, loading, owl, frog):
        build().save(sys.argv[1])
