"""Desks, cells and the machines that watch both."""
import numpy as np

from kit.materials import *
from kit.prints import WHOLE, printed
from kit.shapes import block, sheet, swept, turned

from fittings import ceiling_fan, counter, picture
from props import plant

from .paint import GLAZED
from .plan import *

CELLS = (-0.5, 2.4, 5.4)
DESKS = ((-0.9, -3.2, 0.7, -2.5), (3.8, -4.4, 5.4, -3.7))
DESK_HIGH = 0.78
GLOBES = [(x, y) for x in (-4.2, -0.5, 3.3, 7.0) for y in (-2.1, 2.1)]
GLOBE_SHAPE = ((0, 0), (0.07, 0.012), (0.13, 0.045), (0.172, 0.10), (0.185, 0.165), (0.168, 0.23), (0.125, 0.29), (0.08, 0.325))
SCREENS = [(x, z) for z in (1.85, 2.5) for x in (-0.82, 0, 0.82)]


def reception(place):
    """High, so that whoever complains looks up."""
    counter(place.corner(0, 0, yaw=90), -3.2, 1.8, -3.36, -2.7, 1.06, OAKEN, (0.30, 0.17, 0.08))
    for y in (-1.55, 2.95):
        place.add(turned(((0.07, 0), (0.05, 0.03), (0.025, 0.07), (0.025, 0.34), (0.05, 0.36)), 12).at(-3.05, y, 1.06), BRASS, GOLD, 0.3)
        place.add(turned(((0.05, 0), (0.11, 0.03), (0.15, 0.09), (0.165, 0.16), (0.15, 0.23), (0.10, 0.29), (0, 0.32)), 20).at(-3.05, y, 1.42), glowing('bulb.beacon', BEACON, 3.0), detail=0.1)
    board = place.corner(-3.05, 0.7, yaw=90)
    for x in (-0.65, 0.65):
        board.add(swept(((x, 0, 3.7), (x, 0, CEILING)), 0.008, 4), BRASS, IRON, 0.1)
    picture(board, 0, 3.5, 1.5, 'noticeNumber', IRON)


def desk(place, x0, y0, x1, y1):
    place.add(block((x0 - 0.04, y0 - 0.04, DESK_HIGH - 0.05), (x1 + 0.04, y1 + 0.04, DESK_HIGH), 0.012), WOOD, OAKEN)
    place.add(block((x0 + 0.02, y1 - 0.05, 0.12), (x1 - 0.02, y1 - 0.02, DESK_HIGH - 0.05)), WOOD, OAKEN, 0.5)
    for a in (x0, x1 - 0.46):
        place.add(block((a, y0 + 0.02, 0.06), (a + 0.46, y1 - 0.02, DESK_HIGH - 0.05), 0.008), WOOD, OAKEN, 0.6)
        for z in (0.12, 0.34, 0.54):
            place.add(block((a + 0.04, y0, z), (a + 0.42, y0 + 0.03, z + 0.17), 0.008), WOOD, (0.52, 0.33, 0.17), 0.5)
            place.add(block((a + 0.17, y0 - 0.02, z + 0.07), (a + 0.29, y0, z + 0.09)), BRASS, GOLD, 0.1)
    x, y = x0 + 0.22, (y0 + y1) / 2
    place.add(turned(((0.09, 0), (0.09, 0.02), (0.015, 0.04), (0.012, 0.34)), 12).at(x, y, DESK_HIGH), BRASS, GOLD, 0.3)
    place.add(block((-0.16, -0.07, 0), (0.16, 0.07, 0.08), 0.03).at(x, y, DESK_HIGH + 0.33), glowing('banker', (0.05, 0.62, 0.26), 1.1), detail=0.2)
    place.lamp((x, y, DESK_HIGH + 0.28), 44, (1.0, 0.78, 0.45), size=0.06, glow=0.35)
    random = np.random.default_rng(int(x0 * 10) + 50)
    for i in range(9):
        sheet_of = block((-0.105, -0.15, 0), (0.105, 0.15, 0.012)).at(yaw=random.uniform(-25, 25))
        place.add(sheet_of.at(x1 - 0.24 + random.uniform(-0.02, 0.02), y, DESK_HIGH + i * 0.012), PAINT, ((0.76, 0.72, 0.58), (0.62, 0.46, 0.22))[i % 2], 0.2)
    place.solid('desk', (x0, y0, 0), (x1, y1, DESK_HIGH))


def partition(place, x):
    """Tiled like every wall here, and read by everybody who had time."""
    place.add(block((x - 0.05, 3.57, 0), (x + 0.05, 6, 1.5), without='-z'), GLAZED, TILE, 0.6)
    place.add(block((x - 0.07, 3.57, 1.5), (x + 0.07, 6, 1.59), 0.01), WOOD, OAKEN, 0.5)
    place.add(block((x - 0.05, 3.57, 1.59), (x + 0.05, 6, 2.62), without='-z'), PLASTER, CREAMY, 0.6)
    place.add(block((x - 0.07, 3.57, 2.62), (x + 0.07, 6, 2.7), 0.01), WOOD, OAKEN, 0.5)
    place.add(block((x - 0.08, 3.42, 0), (x + 0.08, 3.58, 2.82), 0.02, without='-z'), PAINT, BARS, 0.5)
    for yaw, side, name in ((90, -0.05, 'suspectKevin'), (-90, 0.05, 'suspectCook')):
        picture(place.corner(x + side, 4.6, yaw=yaw), 0, 2.0, 0.6, name, None, depth=0.005)


def cells(place):
    """Three rooms with a view of the office. They are open: nobody wants to leave."""
    bars = [box for label, box in PLAN.solids if label == 'bars']
    rod = lambda x, y, high=2.7: place.add(swept(((x, y, 0), (x, y, high)), 0.017, 6), PAINT, BARS, 0.12)
    for x0, y0, x1, _ in bars:
        for x in np.arange(x0 + 0.03, x1, 0.125):
            rod(x, y0 + 0.05)
        place.add(block((x0, y0 + 0.01, 1.18), (x1, y0 + 0.09, 1.25), 0.006), PAINT, BARS, 0.4)
        place.solid('bars', (x0, y0, 0), (x1, y0 + 0.1, 2.7))
        for x in np.arange(x1 - 1.1, x1 - 0.05, 0.16):  # its door, slid aside
            rod(x, y0 + 0.13, 2.3)
    place.add(block((-0.5, 3.43, 2.66), (9, 3.57, 2.8), 0.01), PAINT, BARS, 0.5)
    for i, x in enumerate(CELLS):
        partition(place, x)
        place.solid('cell', (x - 0.05, 3.5, 0), (x + 0.05, 6, 2.7))
        place.add(block((x + 0.12, 5.45, 0.36), (x + 2.2, 6, 0.46), 0.01), PAINT, BARS, 0.4)
        place.add(block((x + 0.14, 5.47, 0.46), (x + 2.18, 5.97, 0.58), 0.04), LEATHER, ((0.34, 0.34, 0.30), (0.42, 0.24, 0.12))[i % 2], 0.5)
        place.solid('bunk', (x + 0.12, 5.45, 0), (x + 2.2, 6, 0.58))
        place.lamp((x + 1.3, 5.0, 3.4), 62, (0.72, 1.0, 0.78), size=0.12, glow=0.3)
        place.add(turned(((0.1, 0), (0.11, 0.06), (0, 0.1)), 10).at(x + 1.3, 5.0, 3.44), BULB, detail=0.1)
    back = place.corner(0, 6)
    for x, name in ((0.9, 'tally'), (3.8, 'noticeCell')):
        picture(back, x, 1.95, 0.7, name, None, depth=0.005)


def globes(place):
    for x, y in GLOBES:
        place.add(swept(((x, y, 3.42), (x, y, CEILING)), 0.012, 5), BRASS, GOLD, 0.1)
        place.add(turned(((0.08, 0.32), (0.09, 0.36), (0.03, 0.42)), 12).at(x, y, 3.06), BRASS, GOLD, 0.2)
        place.add(turned(GLOBE_SHAPE, 20).at(x, y, 3.06), glowing('globe', GLOBE, 2.6), detail=0.1)
        place.lamp((x, y, 3.0), 150, GLOBE, size=0.18, glow=0.45)
    for y in (-3.6, 3.6):
        place.lamp((-7.6, y, 3.3), 60, GLOBE, size=0.18, glow=0.3)
        place.add(turned(GLOBE_SHAPE, 20).at(-7.6, y, 3.4), glowing('globe', GLOBE, 2.6), detail=0.1)


def files(place):
    """One drawer for everybody who was ever hit in this town, and something green against the silence."""
    wall = place.corner(2.3, -6, yaw=180)
    for i, x in enumerate((-1.12, -0.56, 0.0, 0.56, 1.12)):
        tint = np.array(((0.16, 0.27, 0.22), (0.34, 0.36, 0.30))[i % 2])
        wall.add(block((x - 0.26, -0.5, 0), (x + 0.26, 0, 1.32), 0.012, without='-z+y'), BRASS, tint, 0.6)
        for k in range(4):
            out = 0.16 if (i, k) == (3, 2) else 0  # somebody was looking for you
            z = 0.06 + k * 0.31
            wall.add(block((x - 0.23, -0.52 - out, z), (x + 0.23, -0.5, z + 0.285), 0.008, without='+y'), BRASS, tint * 1.25, 0.5)
            wall.add(block((x - 0.06, -0.545 - out, z + 0.14), (x + 0.06, -0.52 - out, z + 0.165)), BRASS, GOLD, 0.1)
            wall.add(block((x - 0.08, -0.523 - out, z + 0.19), (x + 0.08, -0.52 - out, z + 0.245), without='+y'), PAINT, (0.76, 0.72, 0.58), 0.1)
    wall.solid('files', (-1.38, -0.5, 0), (1.38, 0, 1.32))
    for x, y, high in ((-5.5, 5.55, 1.5), (8.45, 3.05, 1.3), (-5.45, -5.6, 1.25)):
        plant(place, x, y, high)
    bench = place.corner(-5.8, -2.7, yaw=-90)        # for those who were told that it won't take long
    bench.add(block((-1.1, -0.46, 0.40), (1.1, -0.02, 0.46), 0.012), WOOD, OAKEN, 0.7)
    bench.add(block((-1.1, -0.07, 0.56), (1.1, -0.03, 0.98), 0.012), WOOD, OAKEN, 0.7)
    for x in (-1.0, 0.0, 1.0):
        bench.add(block((x - 0.04, -0.42, 0), (x + 0.04, -0.03, 0.40), 0.008, without='-z'), WOOD, OAKEN, 0.4)
        bench.add(block((x - 0.04, -0.05, 0.40), (x + 0.04, -0.01, 0.98), 0.008), WOOD, OAKEN, 0.4)
    bench.solid('bench', (-1.1, -0.46, 0), (1.1, 0, 0.46))
    for x in (-0.5, 7.0):
        ceiling_fan(place, x, 0.1, 3.3, CEILING, tint=OAKEN)


def watchers(place):
    """Six screens on which one sees oneself being seen."""
    wall = place.corner(2.3, -6, yaw=180)
    wall.add(block((-1.3, -0.5, 1.42), (1.3, 0, 1.5), 0.01), BRASS, IRON, 0.5)
    wall.add(block((-1.3, -0.5, 2.1), (1.3, 0, 2.16), 0.01), BRASS, IRON, 0.5)
    for x, z in SCREENS:
        wall.add(block((x - 0.38, -0.48, z - 0.3), (x + 0.38, -0.02, z + 0.26), 0.03), PAINT, (0.30, 0.30, 0.25), 0.4)
        wall.add(block((x - 0.32, -0.487, z - 0.24), (x + 0.32, -0.47, z + 0.22), 0.006), POLISHED, (0.01, 0.02, 0.015), 0.3)
        wall.marker('screen.', x, -0.5, z - 0.01, 180, size=(0.6, 0.02, 0.43))
    wall.lamp((0, -0.75, 2.1), 90, PHOSPHOR, 'AREA', aim=(0, -3, 1.2), size=(2.3, 1.1), spread=170)
    wall.solid('screens', (-1.3, -0.5, 1.42), (1.3, 0, 2.8))


def walls(place):
    south, north, west = place.corner(0, -6, yaw=180), place.corner(0, 6), place.corner(-5.8, 0, yaw=-90)
    picture(south, 3.6, 1.55, 2.6, 'heights', None, depth=0.01)
    south.lamp((3.6, -1.6, 3.6), 130, (1.0, 0.9, 0.7), 'SPOT', aim=(3.6, 0, 1.3), size=0.1, spread=70)
    for x, name in ((-4.9, 'suspectYou'), (-3.9, 'suspectKevin'), (-2.9, 'suspectCook')):
        picture(north, x, 2.2, 0.75, name, None, depth=0.008)
    picture(north, -3.9, 3.2, 2.2, 'noticeSilent', IRON)
    board = place.corner(9, 0, yaw=90)
    picture(board, 4.4, 2.35, 0.9, 'noticeChief', OAKEN)
    picture(board, -2.5, 2.2, 1.1, 'noticeEvidence', IRON)
    picture(south, -4.6, 2.2, 2.0, 'theory', OAKEN)
    x0, y0, x1, y1 = next(box for label, box in PLAN.solids if label == 'chief')
    place.add(block((x0, y0, 0), (x1, y1, 1.05), without='-z'), WOOD, OAKEN, 0.6)
    place.add(block((x0 + 0.03, y0, 1.05), (x1 - 0.03, y1, 2.5)), GLASS, detail=0.2)
    for y in (y0 + 0.04, (y0 + y1) / 2, y1 - 0.04):
        place.add(block((x0 - 0.01, y - 0.04, 0), (x1 + 0.01, y + 0.04, 2.6), 0.008), WOOD, OAKEN, 0.4)
    place.add(block((x0 - 0.02, y0, 2.5), (x1 + 0.02, y1, 2.62), 0.01), WOOD, OAKEN, 0.4)
    place.solid('chief', (x0, y0, 0), (x1, y1, 2.6))
    table = next(box for label, box in PLAN.solids if label == 'doughnuts')
    place.add(block((*table[:2], 0), (*table[2:], 0.86), 0.01), PAINT, (0.10, 0.24, 0.19), 0.6)
    place.add(block((table[0] - 0.03, table[1], 0.86), (table[2] + 0.03, table[3] + 0.03, 0.9), 0.01), BRASS, STEEL, 0.6)
    place.solid('doughnuts', (*table[:2], 0), (*table[2:], 0.9))
