"""Builds all things: blender -b -P build.py"""
import sys
import time
from pathlib import Path

sys.path[:0] = [str(Path(__file__).parent), str(Path(__file__).parents[1])]

from kit import prints, textures

import drinks
import furniture
import machines

started = time.time()
textures.paint_all()
prints.paint_all()
drinks.all_drinks()
furniture.all_furniture()
machines.all_machines()
print(f'things: {time.time() - started:.0f} s')
