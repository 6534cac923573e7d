"""Draws the controls, panels and icons: python3 pack/draw/ui.py OUTDIR [part of a name]"""
from lib import (
    ui_bars,
    ui_boosters,
    ui_embed,
    ui_flags,
    ui_map,
    ui_panels,
    ui_people,
    ui_shop,
    ui_startup,
    ui_stories,
    ui_tourney,
)  # noqa: F401
from lib.canvas import main

if __name__ == "__main__":
    main()
