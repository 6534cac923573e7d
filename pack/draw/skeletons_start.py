#!/usr/bin/env python3
"""The animals on the start screen: they breathe and blink, and each has a habit of its own.

One armature holds them all, round the middle of the picture behind them (backgrounds.py).
"""
import math
import sys

from lib.skeleton import Character, Skeleton, character
from lib.ui_woods import MIDDLE

ATLAS = "startup"


def swing(seconds, cycle, rest, out):
    """From one pose to the other and back, over and over."""
    count = 2 * round(seconds / cycle)
    return " | ".join(f"{seconds * i / count:.3f} {(rest, out)[i % 2]}" for i in range(count + 1))


def flying(seconds, cycle, wings, closed, opened, **more):
    """Up and down, with beating wings."""
    moves = {"figure": swing(seconds, cycle, "", "y-9"), **more}
    for side, turn in (("left", ""), ("right", "-")):
        moves[f"{wings}-{side}"] = swing(seconds, cycle / 4, *(f"r{turn}{pose}" for pose in (closed, opened)))
        moves[f"leg-{side}"] = swing(seconds, cycle, "", f"r{turn}8")
    return moves


# From the farthest to the nearest. `foot`: where it stands in the picture; `seconds` differ, so that no two move alike
# for long; `breath`: seconds, too; `blink`: when.
ANIMALS = (
    (
        {"name": "owl", "foot": (706, 880), "size": 155, "seconds": 5.2, "breath": 2.6, "blink": (0.9, 3.4, 3.7)},
        {
            "head": "0 | 1.3 y-2.6 | 2 | 2.3 r-9 | 3.2 r-9 y-2 | 3.6 r5 | 4.3 r5 y-2 | 4.7 | 5.2",
            "arm-left": swing(5.2, 2.6, "", "r-7"),
            "arm-right": swing(5.2, 2.6, "", "r5"),
        },
    ),
    (
        {"name": "bird", "foot": (598, 742), "size": 165, "seconds": 4.8, "breath": 1.6, "blink": (1.6, 4.1)},
        {
            **flying(4.8, 1.6, "arm", 28, 58, tail=swing(4.8, 1.6, "r-4", "r6")),
            "crest": "0 | 1.5 | 1.6 r10 | 1.75 r-6 | 1.9 | 4.8",
        },
    ),
    (
        {"name": "bee", "foot": (1140, 738), "size": 165, "seconds": 4.4, "breath": 1.1, "blink": (0.7, 3.1)},
        {
            **flying(4.4, 1.1, "wing", 0, "18 sx.84"),
            "figure": "0 | .55 y-9 x3 | 1.1 x5 | 1.65 y-8 x2 | 2.2 x-1 | 2.75 y-9 x-4 | 3.3 x-4 | 3.85 y-7 x-1 | 4.4",
            "ear-left": swing(4.4, 1.1, "r-4", "r6"),
            "ear-right": swing(4.4, 1.1, "r4", "r-6"),
        },
    ),
    (
        {"name": "rabbit", "foot": (556, 962), "size": 185, "seconds": 5.6, "breath": 1.9, "blink": (1.2, 3.9, 4.2)},
        {
            "arm-left": swing(5.6, 1.9, "r20", "r14"),
            "arm-right": swing(5.6, 1.9, "", "r-5"),
            "ear-left": "0 | 2.2 | 2.3 r-13 | 2.45 r5 | 2.6 | 5.6",
            "ear-right": "0 | 2.4 | 2.5 r13 | 2.65 r-5 | 2.8 | 4.6 | 4.7 r12 | 4.85 | 5.6",
        },
    ),
    (
        {"name": "frog", "foot": (1168, 962), "size": 180, "seconds": 5, "breath": 2.5, "blink": (0.4, 2.9)},
        {
            "body": "0 | .25 sx1.04 sy1.01 | .5 | .75 sx1.05 sy1.01 | 1 | 1.9 sy1.03 | 2.8 | 3.8 sy1.03 | 5",
            "arm-left": swing(5, 2.5, "r15", "r9"),
            "arm-right": swing(5, 2.5, "r-15", "r-9"),
        },
    ),
    (
        {"name": "squirrel", "foot": (606, 1190), "size": 235, "seconds": 6, "breath": 2, "blink": (1.4, 4.5, 4.8)},
        {
            "arm-left": swing(6, 2, "r25", "r19"),
            "arm-right": "0 r-25 | 1 r-19 | 2 r-25 | 2.3 r-58 | 2.5 r-40 | 2.7 r-60 | 2.9 r-40 | 3.1 r-60 | 3.5 r-25 "
            "| 4.8 r-19 | 6 r-25",
            "tail": "0 | 1 r3 | 2 | 3 r4 | 4 | 4.15 r7 | 4.3 r-5 | 4.45 r4 | 4.6 | 6",
            "ear-left": "0 | 3.6 | 3.7 r-12 | 3.85 r4 | 4 | 6",
        },
    ),
    (
        {"name": "beaver", "foot": (1130, 1185), "size": 225, "seconds": 6.6, "breath": 2.2, "blink": (2.1, 5.3)},
        {
            "arm-left": swing(6.6, 2.2, "", "r4"),
            "arm-right": "0 | 1.1 r-4 | 2.2 | 3.3 r-4 | 4.2 | 4.4 r-16 | 4.6 r4 | 4.8 r-16 | 5 r4 | 5.3 | 6.6",
            "tail": "0 | 2.8 | 3 r-7 | 3.15 r2 | 3.3 r-6 | 3.5 | 6.6",
        },
    ),
)
LEANING = {"bird": -8, "bee": 6}  # degrees
FACING_LEFT = ("bee", "frog", "squirrel")


def animal(name, size, seconds, breath, blink, habits):
    leave = ("piece", "shadow") if name in LEANING else ("piece",)
    figure = Character(f"start_{name}", ATLAS, f"parts/start/{name}", character(name), size / 200, leave=leave)
    moves = {
        "body": swing(seconds, breath, "", "sx1.012 sy1.03"),
        "head": swing(seconds, breath, "", "y-2.6"),
        **habits,
    }
    closed = "".join(f" | {time} d1 | {time + 0.13:.2f} d0" for time in blink)
    figure.animation("idle", seconds, moves, {"eyes": "0 d0" + closed}, plays=0)
    figure.start = "idle"
    return figure


def start():
    scene = Skeleton("startAnim", ATLAS)
    for place, habits in ANIMALS:
        (x, y), name, size = place["foot"], place["name"], place["size"]
        figure = animal(name, size, place["seconds"], place["breath"], place["blink"], habits)
        lean, reach = LEANING.get(name, 0), size * 0.45  # about its middle
        turn = math.radians(lean)
        scene.bone(name, None, x - reach * math.sin(turn) - MIDDLE, y - reach * (1 - math.cos(turn)) - MIDDLE, lean)
        if name in FACING_LEFT:
            scene.bones[-1]["scaleX"] = -1
        scene.slot(name, name, [{"armature": figure.name}])
        scene.children.append(figure)
    return scene


if __name__ == "__main__":
    start().save(sys.argv[1])
