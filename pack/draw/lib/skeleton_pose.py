"""Where a skeleton's parts stand at a time, by the rules of pack/FORMATS.md."""
import math

# What short keys move, as the tables of movements write them.
MOVES = {
    "r": ("rotation",),
    "x": ("x",),
    "y": ("y",),
    "sx": ("scaleX",),
    "sy": ("scaleY",),
    "s": ("scaleX", "scaleY"),
    "a": ("alpha",),
}

EASES = {
    "linear": lambda t: t,
    "step": lambda t: 0,
    "sineIn": lambda t: 1 - math.cos(t * math.pi / 2),
    "sineOut": lambda t: math.sin(t * math.pi / 2),
    "sineInOut": lambda t: (1 - math.cos(t * math.pi)) / 2,
    "quadIn": lambda t: t * t,
    "quadOut": lambda t: t * (2 - t),
    "quadInOut": lambda t: 2 * t * t if t < 0.5 else 1 - 2 * (1 - t) ** 2,
    "backOut": lambda t: 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
}


def times(a, b):
    """One matrix after the other: a, b, c, d, x and y, as SVG writes them."""
    return (
        a[0] * b[0] + a[2] * b[1],
        a[1] * b[0] + a[3] * b[1],
        a[0] * b[2] + a[2] * b[3],
        a[1] * b[2] + a[3] * b[3],
        a[0] * b[4] + a[2] * b[5] + a[4],
        a[1] * b[4] + a[3] * b[5] + a[5],
    )


def value(track, at, time, name, rest):
    """What the keys of a track say; `at` is how they count time."""
    if not track:
        return rest
    before = [key for key in track if key[at] <= time + 1e-9]
    if not before:
        return track[0].get(name, rest)
    first = before[-1]
    if len(before) == len(track):
        return first.get(name, rest)
    second = track[len(before)]
    share = EASES[first.get("ease", "linear")]((time - first[at]) / (second[at] - first[at]))
    return first.get(name, rest) + (second.get(name, rest) - first.get(name, rest)) * share


def pose(armature, animation, time):
    """For each slot: its matrix, the display shown (none: nothing) and its alpha."""
    played = next((a for a in armature["animations"] if a["name"] == animation), None) or {}
    places = {}
    for bone in armature["bones"]:
        track = played.get("bones", {}).get(bone["name"])
        x, y, turn = (bone.get(n, 0) + value(track, "t", time, n, 0) for n in ("x", "y", "rotation"))
        sx, sy = (bone.get(n, 1) * value(track, "t", time, n, 1) for n in ("scaleX", "scaleY"))
        c, s = math.cos(turn), math.sin(turn)
        own = (c * sx, s * sx, -s * sy, c * sy, x, y)
        places[bone["name"]] = times(places[bone["parent"]], own) if "parent" in bone else own
    result = []
    for slot in armature["slots"]:
        track = played.get("slots", {}).get(slot["name"])
        shown = slot.get("display", 0)
        if track:
            key = ([k for k in track if k["t"] <= time + 1e-9] or track[:1])[-1]
            shown = key.get("display", shown)
        alpha = slot.get("alpha", 1) * value(track, "t", time, "alpha", 1)
        result.append((places[slot["bone"]], slot["displays"][shown] if shown >= 0 else None, alpha))
    return result
