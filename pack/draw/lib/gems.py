"""The six pieces as parts of other pictures."""
import re

from lib.pen import drawing, tag

# Light, body and rim of whatever goes with a piece, by its number.
TONES = {
    1: ("#ffb3c0", "#ff4468", "#7a0429"),
    2: ("#fff0a0", "#ffc526", "#8a4b00"),
    3: ("#c6f25a", "#3daa2c", "#0d5a22"),
    4: ("#b6f0ff", "#38b9ff", "#052f7d"),
    5: ("#ffe3ef", "#f78fb3", "#8c2f63"),
    6: ("#dcc0ff", "#a873ff", "#3e1a7a"),
}


def gem(colour, inner=""):
    """One of the pieces; `inner` lies on its body, under the outline and the gloss."""
    body = drawing(f"art/firstGame/gems/gem{colour}.svg")
    outline = r'</g>\s*(?=<use href="#\w+" fill="none" stroke="#\w+" stroke-width="2.6")'
    return re.sub(outline, lambda _: inner + "</g>", body, count=1)


def gem_outline(colour, **attributes):
    """The piece's outline as a shape of its own, to be filled or stroked."""
    body = drawing(f"art/firstGame/gems/gem{colour}.svg")
    return tag("use", href=re.search(r'href="(#\w+)"', body)[1], **attributes)
