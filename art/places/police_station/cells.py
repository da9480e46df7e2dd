"""Three rooms with a view of the office. They are open: nobody wants to leave."""
import numpy as np

from kit.materials import *
from kit.shapes import block, swept, turned

from fittings import picture

from .paint import GLAZED
from .plan import *

CELLS = (-0.5, 2.4, 5.4)
FRONT, TRACK, BEAM = 3.5, 2.34, 2.66             # along y, and how high the doors hang and the bars reach
CONCRETE, LIGHTER = (0.34, 0.36, 0.32), (0.11, 0.19, 0.17)


def cells(place):
    for i, (label, (x0, _, x1, _)) in enumerate(solid for solid in PLAN.solids if solid[0] == 'bars'):
        end = (*CELLS[1:], 9.0)[i]
        grating(place, x0, x1, end - 0.08 if end < 9 else end)
        door(place, x1)
        partition(place, CELLS[i])
        bunk(place, CELLS[i], i)
        picture(place.corner((x0 + x1) / 2 + 0.05, FRONT - 0.075), 0, 2.12, 0.74, f'room{i + 1}', IRON, 0.015, 0.02)
    place.add(block((-0.5, FRONT - 0.07, BEAM), (9, FRONT + 0.07, BEAM + 0.14), 0.01), PAINT, BARS, 0.5)
    place.add(block((8.84, FRONT - 0.08, 0), (9, FRONT + 0.08, BEAM + 0.16), 0.012, without='-z+x'), PAINT, BARS, 0.5)
    back = place.corner(0, 6)
    for x, name in ((0.9, 'tally'), (3.8, 'noticeCell')):
        picture(back, x, 1.95, 0.7, name, None, depth=0.005)


def grating(place, x0, x1, end):
    """Bars out of a sill, through two rails, into the beam; a post where the way in begins, and a worn strip of steel to step over."""
    place.add(block((x0, FRONT - 0.09, 0), (x1, FRONT + 0.09, 0.13), 0.012, without='-z'), PLASTER, CONCRETE, 0.9)
    place.add(block((x1, FRONT - 0.06, 0), (end, FRONT + 0.06, 0.008), without='-z'), BRASS, STEEL, 0.4)
    for x in np.arange(x0 + 0.09, x1 - 0.06, 0.125):
        place.add(swept(((x, FRONT, 0.12), (x, FRONT, BEAM + 0.01)), 0.017, 6), PAINT, BARS, 0.15)
    for z in (0.24, 1.18):
        place.add(block((x0, FRONT - 0.035, z), (x1, FRONT + 0.035, z + 0.07), 0.006), PAINT, BARS, 0.4)
    place.add(block((x1 - 0.05, FRONT - 0.06, 0), (x1 + 0.03, FRONT + 0.06, BEAM), 0.008, without='-z+z'), PAINT, BARS, 0.5)
    place.add(block((x1 - 1.2, FRONT + 0.10, TRACK), (end, FRONT + 0.13, TRACK + 0.07), 0.004), BRASS, (0.22, 0.24, 0.24), 0.3)
    place.solid('bars', (x0, FRONT - 0.05, 0), (x1, FRONT + 0.05, 2.7))


def door(place, x1, wide=1.08):
    """Slid aside on its two wheels. The key is in the lock, on the inside."""
    a, b, y = x1 - wide - 0.02, x1 - 0.02, FRONT + 0.155
    part = lambda low, high, tint=LIGHTER, material=PAINT, edge=0.005: place.add(block(low, high, edge), material, tint, 0.3)
    for x in (a, b - 0.05):
        part((x, y - 0.02, 0.03), (x + 0.05, y + 0.02, TRACK - 0.06))
    for z in (0.03, 1.02, TRACK - 0.11):
        part((a + 0.05, y - 0.018, z), (b - 0.05, y + 0.018, z + 0.05))
    for x in np.linspace(a + 0.05, b - 0.05, 8)[1:-1]:
        place.add(swept(((x, y, 0.06), (x, y, TRACK - 0.08)), 0.012, 5), PAINT, LIGHTER, 0.12)
    part((b - 0.25, y - 0.04, 0.98), (b - 0.02, y + 0.035, 1.22), (0.20, 0.21, 0.21), BRASS, 0.008)
    part((b - 0.17, y - 0.046, 1.05), (b - 0.10, y - 0.038, 1.16), GOLD, BRASS, 0)
    for x in (a + 0.16, b - 0.16):
        part((x - 0.02, y - 0.012, TRACK - 0.08), (x + 0.02, y + 0.012, TRACK + 0.08), IRON, BRASS, 0)
        place.add(turned(((0.05, -0.012), (0.05, 0.012), (0, 0.014)), 12).at(pitch=90).at(x, y - 0.025, TRACK + 0.09), BRASS, STEEL, 0.1)


def partition(place, x):
    """Tiled like every wall here, and read by everybody who had time."""
    place.add(block((x - 0.05, 3.57, 0), (x + 0.05, 6, 1.5), without='-z'), GLAZED, TILE, 0.6)
    place.add(block((x - 0.07, 3.57, 1.5), (x + 0.07, 6, 1.59), 0.01), WOOD, OAKEN, 0.5)
    place.add(block((x - 0.05, 3.57, 1.59), (x + 0.05, 6, 2.62), without='-z'), PLASTER, CREAMY, 0.6)
    place.add(block((x - 0.07, 3.57, 2.62), (x + 0.07, 6, 2.7), 0.01), WOOD, OAKEN, 0.5)
    place.add(block((x - 0.08, 3.42, 0), (x + 0.08, 3.58, 2.82), 0.02, without='-z'), PAINT, BARS, 0.5)
    for yaw, side, name in ((90, -0.05, 'suspectKevin'), (-90, 0.05, 'suspectCook')):
        picture(place.corner(x + side, 4.6, yaw=yaw), 0, 2.0, 0.6, name, None, depth=0.005)
    place.solid('cell', (x - 0.05, 3.5, 0), (x + 0.05, 6, 2.7))


def bunk(place, x, i):
    """On chains, under a lamp in a cage."""
    place.add(block((x + 0.12, 5.45, 0.36), (x + 2.2, 6, 0.46), 0.01), PAINT, BARS, 0.4)
    place.add(block((x + 0.14, 5.47, 0.46), (x + 2.18, 5.97, 0.58), 0.04), LEATHER, ((0.34, 0.34, 0.30), (0.42, 0.24, 0.12))[i % 2], 0.5)
    place.add(block((x + 0.18, 5.52, 0.575), (x + 0.56, 5.93, 0.66), 0.035), LEATHER, (0.62, 0.60, 0.52), 0.4)
    for a in (x + 0.3, x + 2.0):
        place.add(swept(((a, 5.47, 0.44), (a, 5.98, 1.15)), 0.009, 4), BRASS, IRON, 0.1)
    place.solid('bunk', (x + 0.12, 5.45, 0), (x + 2.2, 6, 0.58))
    place.lamp((x + 1.3, 5.0, 3.4), (62, 26, 46)[i], (0.72, 1.0, 0.78), size=0.12, glow=0.22)
    place.add(turned(((0.0, 0), (0.07, 0.02), (0.1, 0.08), (0.1, 0.14), (0, 0.15)), 12).at(x + 1.3, 5.0, 3.40),
              glowing('caged', (0.72, 1.0, 0.78), 1.6), detail=0.1)
