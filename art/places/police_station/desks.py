"""The desks, and what somebody put down on them to fetch another coffee."""
import numpy as np

from kit.materials import *
from kit.prints import WHOLE, printed
from kit.shapes import block, sheet, swept, turned

from .plan import *

DESKS = ((-0.9, -3.2, 0.7, -2.5), (3.8, -4.4, 5.4, -3.7), (0.2, 1.3, 1.8, 2.0), (5.5, 1.85, 7.1, 2.55))
DESK_HIGH = 0.78
PAPERS = ((0.76, 0.73, 0.63), (0.70, 0.69, 0.66), (0.74, 0.66, 0.42))
MUGS = ((0.74, 0.72, 0.66), (0.55, 0.05, 0.04), (0.06, 0.16, 0.34), (0.80, 0.50, 0.04))
BANKER = glowing('banker', (0.03, 0.50, 0.16), 1.2)


def desk(place, x0, y0, x1, y1, seed):
    """On two chests that stand on the floor; some of their drawers are things."""
    place.add(block((x0 - 0.04, y0 - 0.04, DESK_HIGH - 0.05), (x1 + 0.04, y1 + 0.04, DESK_HIGH), 0.012), WOOD, OAKEN)
    place.add(block((x0 + 0.02, y1 - 0.05, 0), (x1 - 0.02, y1 - 0.02, DESK_HIGH - 0.05), without='-z'), WOOD, OAKEN, 0.6)
    for a in (x0, x1 - 0.46):
        place.add(block((a - 0.012, y0 + 0.008, 0), (a + 0.472, y1 - 0.008, 0.075), 0.008, without='-z'), WOOD, np.array(OAKEN) * 0.55, 0.8)
        place.add(block((a, y0 + 0.02, 0.075), (a + 0.46, y1 - 0.02, DESK_HIGH - 0.05), 0.008, without='-z'), WOOD, OAKEN, 0.7)
        for z in (0.12, 0.34, 0.54):
            place.add(block((a + 0.04, y0, z), (a + 0.42, y0 + 0.03, z + 0.17), 0.008), WOOD, (0.52, 0.33, 0.17), 0.5)
            place.add(block((a + 0.17, y0 - 0.02, z + 0.07), (a + 0.29, y0, z + 0.09)), BRASS, GOLD, 0.1)
    place.solid('desk', (x0, y0, 0), (x1, y1, DESK_HIGH))
    random = np.random.default_rng(seed + 50)
    top = place.corner(0, 0, DESK_HIGH)
    banker_lamp(top, x0 + 0.24, (y0 + y1) / 2 + 0.1)
    pile(top, random, x1 - 0.24, y1 - 0.22, 8)
    scattered(top, random, (x0 + x1) / 2 + 0.05, (y0 + y1) / 2, 4)
    mug(top, x1 - 0.5, y1 - 0.12, random.uniform(0, 360), MUGS[seed % len(MUGS)])
    if seed % 2 == 0:
        typewriter(top, x0 + 0.72, y0 + 0.2, 0)


def banker_lamp(top, x, y):
    """Green glass over a warm bulb: its light stays on the desk, and so does the lamp."""
    top.add(sheet(0.2, 0.065, WHOLE).at(pitch=-90).at(x, y - 0.18, 0.003), printed('noticeLamp'), detail=0.6)
    top.add(turned(((0.085, 0), (0.085, 0.012), (0.05, 0.028), (0.012, 0.04)), 14).at(x, y), BRASS, GOLD, 0.3)
    top.add(swept(((x, y, 0.03), (x, y, 0.25), (x, y - 0.03, 0.33), (x, y - 0.07, 0.345)), 0.009, 6), BRASS, GOLD, 0.2)
    bent = [(0.075 * np.cos(a), 0.075 * np.sin(a)) for a in np.linspace(np.pi * 0.04, np.pi * 0.96, 8)]
    for (y0, z0), (y1, z1) in zip(bent, bent[1:]):
        pane = block((-0.16, -0.003, 0), (0.16, 0.003, np.hypot(y1 - y0, z1 - z0)), without='-x+x-z+z')
        top.add(pane.at(pitch=np.degrees(np.arctan2(z1 - z0, y1 - y0)) - 90).at(x, y - 0.07 + y0, 0.285 + z0), BANKER)
    for side in (-0.165, 0.165):
        top.add(turned(((0.078, -0.004), (0.078, 0.004), (0, 0.006)), 12).at(roll=90 if side > 0 else -90).at(x + side, y - 0.07, 0.29), BRASS, GOLD, 0.1)
    top.add(swept(((x - 0.12, y - 0.07, 0.30), (x + 0.12, y - 0.07, 0.30)), 0.016, 6), BULB, detail=0.1)
    top.lamp((x, y - 0.08, 0.275), 44, (1.0, 0.76, 0.44), 'SPOT', aim=(x + 0.1, y - 0.1, 0), size=0.06, spread=158, glow=0.22)


def pile(top, random, x, y, count):
    for i in range(count):
        sheaf = block((-0.105, -0.15, 0), (0.105, 0.15, 0.012), without='-z')
        top.add(sheaf.at(yaw=random.uniform(-14, 14)).at(x + random.uniform(-0.02, 0.02), y, i * 0.012), PAINT, PAPERS[i % 3], 0.2)
    top.add(sheet(0.2, 0.29, WHOLE).at(0, 0, -0.145).at(pitch=-90).at(x, y, count * 0.012 + 0.002, yaw=random.uniform(-20, 20)), printed('report'), detail=0.3)


def scattered(top, random, x, y, count):
    for i in range(count):
        paper = sheet(0.2, 0.29, WHOLE).at(0, 0, -0.145).at(pitch=-90)
        top.add(paper.at(x + random.uniform(-0.2, 0.2), y + random.uniform(-0.12, 0.12), 0.002 + i * 0.001, yaw=random.uniform(-50, 50)),
                printed(('report', 'statement')[i % 2]), detail=0.4)


def mug(top, x, y, yaw, tint):
    top.add(turned(((0.036, 0), (0.040, 0.006), (0.040, 0.092), (0.035, 0.092), (0.034, 0.07)), 12).at(x, y), POLISHED, tint, 0.3)
    top.add(turned(((0.035, 0.072), (0, 0.072)), 10).at(x, y), POLISHED, (0.05, 0.022, 0.01), 0.2)
    top.add(swept(((0.038, 0, 0.022), (0.066, 0, 0.03), (0.066, 0, 0.064), (0.038, 0, 0.074)), 0.007, 5).at(yaw=yaw).at(x, y), POLISHED, tint, 0.1)


def typewriter(top, x, y, yaw):
    """The S sticks: nobody was ever a suspect here."""
    at = lambda shape: shape.at(yaw=yaw).at(x, y)
    iron = (0.05, 0.11, 0.10)
    top.add(at(block((-0.17, -0.15, 0), (0.17, 0.17, 0.05), 0.012, without='-z')), POLISHED, iron, 0.4)
    top.add(at(block((-0.16, 0.0, 0.05), (0.16, 0.16, 0.13), 0.02, without='-z')), POLISHED, iron, 0.4)
    top.add(at(swept(((-0.2, 0.1, 0.15), (0.2, 0.1, 0.15)), 0.022, 8)), PAINT, (0.02, 0.02, 0.022), 0.2)
    top.add(at(sheet(0.2, 0.2, WHOLE).at(pitch=-14).at(0, 0.09, 0.15)), printed('statement'), detail=0.4)
    for row in range(3):
        for i in range(9 - row % 2):
            top.add(at(block((-0.010, -0.009, 0), (0.010, 0.009, 0.012), without='-z').at((i - 4 + row % 2 * 0.5) * 0.032, -0.125 + row * 0.036,
                0.052 + row * 0.01)), PAINT, (0.72, 0.70, 0.62), 0.05)
