"""The counter, and the lit shelves behind it."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.shapes import block, box, sheet, swept, turned

import fittings
from fronts import lettered

from .plan import *


def counter(bar):
    x0, x1, y0, y1, top = COUNTER
    fittings.counter(bar.corner(0, 0), x0, x1, y0, y1, top)
    bar.add(block((x0, y1, 0), (x0 + 0.5, NORTH, top - 0.06), without='-z+z+y'), WOOD, WALNUT)
    bar.add(block((x0 - 0.06, y1 - 0.05, top - 0.06), (x0 + 0.52, NORTH, top), 0.02), WOOD, MAHOGANY)
    bar.solid('counter.end', (x0, y1, 0), (x0 + 0.5, NORTH, top))
    taps(bar, 0.55, 2.87, top)
    for x in ROW[::2]:
        fittings.pendant(bar, x, 2.75, 2.16, 0.17, 260, CEILING, OXBLOOD)


def taps(bar, x, y, z):
    """The beer column with three handles."""
    for side in (-0.22, 0.22):
        bar.add(turned(((0, 0), (0.06, 0), (0.045, 0.03), (0.032, 0.06), (0.032, 0.32)), 12).at(x + side, y, z), BRASS, GOLD, 0.5)
    bar.add(swept(((x - 0.3, y, z + 0.34), (x + 0.3, y, z + 0.34)), 0.05, 12), BRASS, GOLD, 0.5)
    for side, tint in ((-0.18, RED), (0.0, GOLD), (0.18, BOTTLE_GREEN)):
        bar.add(swept(((x + side, y + 0.04, z + 0.34), (x + side, y + 0.12, z + 0.32), (x + side, y + 0.13, z + 0.24)), 0.013, 8), BRASS, STEEL, 0.3)
        bar.add(turned(((0, 0), (0.012, 0), (0.024, 0.15), (0.018, 0.2), (0, 0.21)), 10).at(x + side, y + 0.03, z + 0.38), POLISHED, tint, 0.4)
    bar.add(box(0.7, 0.2, 0.012, 0.004).at(x, y + 0.1, z), BRASS, STEEL, 0.5)


def back_bar(bar):
    """Cabinets, lit shelves full of bottles and the sign above them."""
    x0, x1, face = -2.3, 2.75, NORTH - 0.42
    bar.add(block((x0, face, 0), (x1, NORTH, 0.92), without='-z+z+y'), WOOD, WALNUT)
    bar.add(block((x0 - 0.03, face - 0.04, 0.92), (x1 + 0.03, NORTH, 0.97), 0.012, without='+y'), WOOD, MAHOGANY)
    for i in range(8):
        x = x0 + (i + 0.5) * (x1 - x0) / 8
        bar.add(block((x - 0.27, face - 0.02, 0.12), (x + 0.27, face + 0.01, 0.84), 0.012), WOOD, MAHOGANY, 0.6)
        bar.add(turned(((0, 0), (0.014, 0), (0.018, 0.02), (0, 0.026)), 8).at(x + 0.2, face - 0.02, 0.6, pitch=90), BRASS, GOLD, 0.2)
    bar.solid('backBar', (x0, face - 0.03, 0), (x1, NORTH, 0.97))
    bar.solid('shelves', (x0, NORTH - 0.28, 0.97), (x1, NORTH, 2.6))
    bays = np.linspace(x0, x1, 4)
    for x in bays:
        bar.add(block((x - 0.07, NORTH - 0.3, 0.97), (x + 0.07, NORTH, 2.5), 0.012, without='+y'), WOOD, MAHOGANY)
        bar.add(block((x - 0.09, NORTH - 0.32, 2.36), (x + 0.09, NORTH, 2.5), 0.012, without='+y'), WOOD, WALNUT)
    bar.add(block((x0 - 0.12, NORTH - 0.34, 2.5), (x1 + 0.12, NORTH, 2.6), 0.02, without='+y'), WOOD, MAHOGANY)
    bar.add(block((x0 - 0.18, NORTH - 0.4, 2.6), (x1 + 0.18, NORTH, 2.65), 0.015, without='+y'), WOOD, WALNUT)
    random = np.random.default_rng(4)
    for left, right in zip(bays, bays[1:]):
        left, right, middle = left + 0.07, right - 0.07, (left + right) / 2
        bar.add(sheet(right - left, 1.39).at(middle, NORTH - 0.02, 0.97), POLISHED, (0.50, 0.36, 0.22))
        for shelf, z in enumerate((0.97, 1.42, 1.87)):
            if shelf:
                bar.add(block((left, NORTH - 0.25, z - 0.03), (right, NORTH - 0.02, z), 0.004), WOOD, MAHOGANY, 0.8)
            bar.lamps.append(('AREA', (middle, NORTH - 0.05, z + 0.36), 8, CANDLE, (middle, NORTH - 0.14, z), (right - left, 0.04), 170))
            fittings.bottles(bar, random, left + 0.08, right - 0.08, NORTH - 0.15, z)
    wall = bar.corner(0.22, NORTH)
    width = lettered(wall, 'Last Orders', (0, -0.14, 2.76), 0.27, 'pink', 34, face='scripts', radius=0.013, part='LastOrders')
    under = np.array(((-width * 0.4, 0), (-width * 0.1, -0.045), (width * 0.2, 0.01), (width * 0.52, -0.03)))
    wall.add(neon.tubes([under], 0.011, times=3).at(0, -0.14, 2.71), NEON['blue'])
