"""Draws the controls, panels and icons: python3 pack/draw/ui.py OUTDIR [part of a name]"""
import sys

from lib import ui_startup, ui_svg  # noqa: F401

if __name__ == "__main__":
    wanted = sys.argv[2] if len(sys.argv) > 2 else ""
    ui_svg.write(sys.argv[1], lambda name: wanted in name)
