"""The long bar and the mirror behind it."""
import numpy as np

from kit.materials import *
from kit.prints import WHOLE
from kit.shapes import block, cut_out, sheet, swept, turned

from fittings import bottles, counter, oil_lamp, picture

from .paint import MIRROR
from .plan import *

FRONT_EDGE, BACK_EDGE, TOP = -1.92, -1.28, 1.08   # of the counter, from the wall
LEDGE, HIGH, MIDDLE, OUTER = 0.95, 2.85, 1.42, 2.6  # the shelves: where they begin and end, half the mirror's width and their own


def bar(place):
    wall = place.corner(BAR_MIDDLE, SOUTH, yaw=180)
    counter(wall, -BAR_HALF, BAR_HALF, FRONT_EDGE, BACK_EDGE, TOP, CHESTNUT, pitch=0.8, consoles=True)
    wall.add(block((BAR_HALF - 0.5, BACK_EDGE - 0.05, 0), (BAR_HALF, 0, TOP - 0.06), without='-z+z+y'), WOOD, WALNUT)
    wall.add(block((BAR_HALF - 0.54, BACK_EDGE - 0.02, TOP - 0.06), (BAR_HALF + 0.07, 0, TOP), 0.02, without='+y'), WOOD, CHESTNUT)
    wall.solid('counter.end', (BAR_HALF - 0.5, BACK_EDGE, 0), (BAR_HALF, 0, TOP))
    cupboards(wall)
    posts(wall)
    mirror(wall)
    shelves(wall)
    crest(wall)
    picture(wall, 0, 4.35, 2.5, 'prairie', GOLD, 0.045)
    wall.lamp((0, -1.1, 5.3), 110, WARM, 'SPOT', aim=(0, 0, 4.35), size=0.1, spread=70)


def cupboards(wall, deep=0.42):
    wall.add(block((-OUTER, -deep, 0), (OUTER, 0, LEDGE - 0.05), without='-z+z+y'), WOOD, WALNUT)
    wall.add(block((-OUTER - 0.04, -deep - 0.05, LEDGE - 0.05), (OUTER + 0.04, 0, LEDGE), 0.014, without='+y'), WOOD, CHESTNUT)
    for i in range(8):
        x = -OUTER + (i + 0.5) * OUTER / 4
        wall.add(block((x - 0.27, -deep - 0.025, 0.12), (x + 0.27, -deep, LEDGE - 0.13), 0.012, without='+y'), WOOD, CHESTNUT, 0.6)
        wall.add(turned(((0, 0), (0.014, 0), (0.018, 0.02), (0, 0.026)), 8).at(x + 0.2, -deep - 0.025, 0.6, pitch=90), BRASS, GOLD, 0.2)
    wall.solid('backBar', (-OUTER, -deep - 0.03, 0), (OUTER, 0, LEDGE))
    wall.solid('shelves', (-OUTER, -0.28, LEDGE), (OUTER, 0, 3.3))
    wall.add(block((-OUTER, -0.05, LEDGE), (OUTER, 0, HIGH), without='+y'), WOOD, WALNUT, 0.7)


def posts(wall):
    tall = HIGH - LEDGE
    shaft = ((0.055, 0.2), (0.068, 0.24), (0.05, 0.3), (0.056, 0.9), (0.046, tall - 0.36), (0.066, tall - 0.3), (0.05, tall - 0.24),
             (0.085, tall - 0.1), (0.085, tall))
    for x in (-OUTER + 0.07, -MIDDLE - 0.1, MIDDLE + 0.1, OUTER - 0.07):
        wall.add(block((x - 0.08, -0.32, LEDGE), (x + 0.08, -0.05, LEDGE + 0.2), 0.01, without='+y'), WOOD, CHESTNUT, 0.6)
        wall.add(turned(shaft, 12).at(x, -0.2, LEDGE), WOOD, CHESTNUT, 0.7)
        for z in (0.22, tall - 0.3):
            wall.add(turned(((0.07, 0), (0.07, 0.03)), 12).at(x, -0.2, LEDGE + z), BRASS, GOLD, 0.3)


def mirror(wall):
    """In a gilt frame, with a picture of the room (mirror.py) for security cameras: players see the room itself in it."""
    w, z0, z1 = MIDDLE - 0.06, LEDGE + 0.16, HIGH - 0.16
    wall.add(sheet(2 * w, z1 - z0, WHOLE).at(0, -0.055, z0), MIRROR, (0.25, 0.25, 0.25))
    for x0, zz0, x1, zz1 in ((-w - 0.05, z0 - 0.05, w + 0.05, z0), (-w - 0.05, z1, w + 0.05, z1 + 0.05), (-w - 0.05, z0, -w, z1), (w, z0, w + 0.05, z1)):
        wall.add(block((x0, -0.1, zz0), (x1, -0.03, zz1), 0.012), WOOD, GOLD, 0.7)


def shelves(wall):
    random = np.random.default_rng(8)
    for left, right in ((-OUTER + 0.15, -MIDDLE - 0.2), (MIDDLE + 0.2, OUTER - 0.15)):
        middle = (left + right) / 2
        wall.add(sheet(right - left + 0.04, HIGH - LEDGE).at(middle, -0.054, LEDGE), POLISHED, (0.42, 0.30, 0.19))
        for shelf in range(4):
            z = LEDGE + shelf * 0.44
            if shelf:
                wall.add(block((left, -0.27, z - 0.03), (right, -0.05, z), 0.004, without='+y'), WOOD, CHESTNUT, 0.8)
            bottles(wall, random, left + 0.06, right - 0.05, -0.16, z)
            wall.lamp((middle, -0.08, z + 0.38), 5, CANDLE, 'AREA', aim=(middle, -0.16, z), size=(right - left, 0.04), spread=170)
    bottles(wall, random, -MIDDLE + 0.12, -0.5, -0.22, LEDGE)
    bottles(wall, random, 0.55, MIDDLE - 0.12, -0.22, LEDGE)


def crest(wall):
    wall.add(block((-OUTER - 0.1, -0.36, HIGH), (OUTER + 0.1, 0, HIGH + 0.11), 0.02, without='+y'), WOOD, CHESTNUT)
    wall.add(block((-OUTER - 0.18, -0.44, HIGH + 0.11), (OUTER + 0.18, 0, HIGH + 0.17), 0.016, without='+y'), WOOD, WALNUT)
    bow = [(x, 0.5 * np.cos(x / 1.6 * np.pi / 2) ** 0.8) for x in np.linspace(1.6, -1.6, 17)]
    wall.add(cut_out(((-1.6, 0), (1.6, 0), *bow[1:-1]), 0.07).at(0, -0.36, HIGH + 0.17), WOOD, CHESTNUT, 0.8)
    longhorn(wall, 0, -0.42, HIGH + 0.40)
    for x in (-MIDDLE - 0.1, MIDDLE + 0.1):
        oil_lamp(wall.deeper(-0.26), x, 2.2, 40)


def longhorn(wall, x, y, z):
    """The skull of one that wouldn't pay."""
    bone = (0.80, 0.72, 0.56)
    head = turned(((0.03, -0.25), (0.055, -0.22), (0.05, -0.1), (0.085, 0.04), (0.07, 0.1), (0, 0.12)), 10).scaled(1, 0.55, 1)
    wall.add(head.at(x, y, z), PAINT, bone, 0.5)
    for side in (-1, 1):
        horn = ((0.05, 0, 0.07), (0.22, 0, 0.08), (0.42, -0.03, 0.13), (0.52, -0.05, 0.27))
        wall.add(swept([(x + side * a, y + b, z + c) for a, b, c in horn], (0.032, 0.03, 0.02, 0.004), 8), PAINT, bone, 0.4)
        wall.add(turned(((0.02, 0), (0, 0.004)), 8).at(x + side * 0.045, y - 0.04, z + 0.01, pitch=90), PAINT, (0.03, 0.02, 0.015), 0.2)
