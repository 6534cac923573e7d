"""The six pieces as parts of other pictures."""
import re

from lib.pen import drawing, tag


def gem(colour, inner=""):
    """One of the pieces; `inner` lies on its body, under the outline and the gloss."""
    body = drawing(f"art/firstGame/gems/gem{colour}.svg")
    outline = r'</g>\s*(?=<use href="#\w+" fill="none" stroke="#\w+" stroke-width="2.6")'
    return re.sub(outline, lambda _: inner + "</g>", body, count=1)


def gem_outline(colour, **attributes):
    """The piece's outline as a shape of its own, to be filled or stroked."""
    body = drawing(f"art/firstGame/gems/gem{colour}.svg")
    return tag("use", href=re.search(r'href="(#\w+)"', body)[1], **attributes)
