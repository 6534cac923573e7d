"""Runs a drawing script and notes which of the pack's files it read, so that it runs again when one of them changes.

python3 draw.py PACK SCRIPT OUT
"""
import os
import runpy
import sys

pack, script, out = sys.argv[1:]
read = {script}


def note(event, arguments):
    if event == "open" and isinstance(arguments[0], str):
        read.add(os.path.realpath(arguments[0]))


sys.addaudithook(note)
sys.path[0] = os.path.dirname(script)
sys.argv = [script, out]
runpy.run_path(script, run_name="__main__")
read |= {module.__file__ for module in list(sys.modules.values()) if getattr(module, "__file__", None)}
ours = sorted(file for file in read if file.startswith(pack + os.sep) and "__pycache__" not in file)
with open(os.path.join(out, "read"), "w", encoding="utf-8") as notes:
    notes.write("\n".join(ours))
