"""Faces of those whom the player meets in tournaments."""
from lib.canvas import picture
from lib.pen import *

# Name, and the colours behind it; where the face isn't in the drawing's middle, how far it lies off.
FACES = (
    ("beaver", "#bfe8ff", "#5fb4dd"),
    ("bee", "#d8f5a2", "#8cc63f"),
    ("bird", "#ffe9a8", "#f2b53c"),
    ("dragon", "#ffd3c2", "#ee8a66", 36),
    ("frog", "#fff0a8", "#f0c23c"),
    ("hedgehog", "#c9f0d0", "#63b877"),
    ("mammoth", "#dcd6ff", "#9384dc"),
    ("owl", "#ffd9ec", "#e37bb0"),
    ("rabbit", "#c4f0e8", "#4fb8a6"),
    ("raccoon", "#ffe0b0", "#eba04a"),
    ("squirrel", "#cfe6ff", "#6a9fe0"),
)


def face(p, name, light, deep, aside=0):
    p.rect(0, 0, 100, 100, 0, lin(light, deep))
    p.circle(50, 44, 40, "#fff", op=0.25, blur=8)
    p.place(f"characters/{name}.svg", aside - 25, 4, 150)


for _face in FACES:
    picture(f"files/people/{_face[0]}", 100, 100, *_face)(face)
