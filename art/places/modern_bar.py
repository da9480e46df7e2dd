"""The first bar: brick and brass, a long counter on the left, booths on the right, a stage and a pool table at the back.

Seen from above, x runs from the street into the room and y from the booths to the counter.
"""
import numpy as np

from kit import neon, prints
from kit.materials import *
from kit.model import Mesh, facing
from kit.place import Place
from kit.shapes import Shape, block, box, draped, lofted, rod, sheet, swept, turned

import street
from fronts import house, lantern, lettered, poster

WEST, EAST, SOUTH, NORTH, CEILING = -5.0, 5.6, -4.4, 4.4, 3.3
DOORWAY, DOOR_HEIGHT = 0.95, 2.35           # half its width
WINDOWS = ((-3.9, -1.5), (1.5, 3.9))        # along the street wall
SILL, LINTEL = 0.82, 2.42
COUNTER = (-2.9, 3.0, 2.55, 3.15, 1.06)     # x from, x to, y from, y to, height
STAGE = (3.0, EAST, SOUTH, -2.55, 1 / 3)
POOL = (3.65, -0.45)
ROW = np.linspace(-2.3, 2.3, 5)             # stools and lamps along the counter
RACK = (0.62, 0.74, 0.86, 0.98)              # cues along the back wall
TABLES = ((-4.35, 3.65), (-4.35, -2.15))


def build(**quality):
    bar = Place('SP_ModernBar', air=((-10.0, SOUTH + 0.15, 0.12), (EAST - 0.15, NORTH - 0.15, 2.9)), probes=(20, 12, 6))
    shell(bar)
    street_wall(bar)
    ceiling(bar)
    haze(bar)
    counter(bar)
    back_bar(bar)
    booths(bar)
    stage(bar)
    pool_corner(bar)
    walls(bar)
    score_board(bar)
    facade(bar)
    street.outside(bar, WEST - 0.25, fronts=((-16, SOUTH - 0.25), (NORTH + 0.25, 16)))
    markers(bar)
    bar.build(**quality)


# --- the room ------------------------------------------------------------------------------------------------------------

def shell(bar):
    bar.add(block((WEST, SOUTH, -0.1), (EAST, NORTH, 0), without='-z+x-x+y-y', grain='x'), PLANKS, (0.80, 0.71, 0.62))
    bar.add(block((WEST, NORTH, 0), (EAST, NORTH + 0.25, CEILING), grain='x', without='+y-x+x+z-z'), BRICK)
    bar.add(block((EAST, SOUTH, 0), (EAST + 0.25, NORTH, CEILING), grain='y', without='+x-y+y+z-z'), BRICK)
    bar.add(block((WEST, SOUTH - 0.25, 0), (EAST, SOUTH, CEILING), grain='x', without='-y-x+x+z-z'), PLASTER, TEAL)
    bar.ground('', [(WEST - 0.3, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (WEST - 0.3, NORTH, 0)], [(0, 1, 2, 3)])
    bar.solid('wall.north', (WEST, NORTH, 0), (EAST, NORTH + 0.4, CEILING))
    bar.solid('wall.south', (WEST, SOUTH - 0.4, 0), (EAST, SOUTH, CEILING))
    bar.solid('wall.back', (EAST, SOUTH - 0.4, 0), (EAST + 0.4, NORTH + 0.4, CEILING))
    bar.solid('ceiling', (WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.3))
    panelling(bar, (WEST + 0.02, SOUTH), (STAGE[0], SOUTH), (0, 1))
    panelling(bar, (EAST, STAGE[3]), (EAST, 2.35), (-1, 0))
    panelling(bar, (3.2, NORTH), (EAST, NORTH), (0, -1))
    panelling(bar, (WEST, WINDOWS[0][0] - 0.5), (WEST, -DOORWAY - 0.12), (1, 0), height=SILL - 0.03)
    panelling(bar, (WEST, DOORWAY + 0.12), (WEST, NORTH), (1, 0), height=SILL - 0.03)


def panelling(bar, start, end, inward, height=1.08):
    """Wainscot along a wall: raised panels between posts, a skirting and a rail."""
    start, end, inward = (np.array(v, float) for v in (start, end, inward))
    length = np.linalg.norm(end - start)
    along = (end - start) / length

    def strip(a, b, low, high, depth, edge=0.0, tint=WALNUT):
        p, q = start + along * a, start + along * b + inward * depth
        bar.add(block((*p, low), (*q, high), edge), WOOD, tint, 0.8)

    strip(0, length, 0, height, 0.02)
    strip(0, length, 0, 0.14, 0.045, 0.006)
    strip(0, length, height, height + 0.045, 0.07, 0.012)
    count = max(1, round(length / 0.62))
    for i in range(count):
        a, b = (i + 0.11) * length / count, (i + 0.89) * length / count
        strip(a, b, 0.22, height - 0.08, 0.036, 0.012)


def street_wall(bar):
    """Brick with a double door and two windows to the street."""
    thick = (WEST - 0.25, WEST)
    for low, high in ((SOUTH - 0.25, WINDOWS[0][0]), (WINDOWS[0][1], -DOORWAY), (DOORWAY, WINDOWS[1][0]), (WINDOWS[1][1], NORTH + 0.25)):
        bar.add(block((thick[0], low, 0), (thick[1], high, CEILING), grain='y', without='+z-z'), BRICK)
        bar.solid('wall.street', (thick[0], low, 0), (thick[1], high, CEILING))
    bar.add(block((thick[0], -DOORWAY, DOOR_HEIGHT), (thick[1], DOORWAY, CEILING), grain='y', without='+z'), BRICK)
    bar.solid('lintel', (thick[0], -DOORWAY, DOOR_HEIGHT), (thick[1], DOORWAY, CEILING))
    bar.add(block((thick[0], -DOORWAY, -0.1), (thick[1], DOORWAY, 0.004), without='-z'), WOOD, EBONY)
    for side in (-1, 1):
        bar.add(block((WEST - 0.28, side * DOORWAY, 0), (WEST + 0.03, side * (DOORWAY + 0.09), DOOR_HEIGHT), 0.012), WOOD, MAHOGANY)
    bar.add(block((WEST - 0.28, -DOORWAY - 0.09, DOOR_HEIGHT), (WEST + 0.03, DOORWAY + 0.09, DOOR_HEIGHT + 0.1), 0.012), WOOD, MAHOGANY)
    for low, high in WINDOWS:
        window(bar, low, high)
    for side, name in ((1, 'left'), (-1, 'right')):
        bar.part(f'door.{name}', door_leaf(side), (WEST - 0.12, side * DOORWAY, 0), yaw=180)
        bar.root.children[-1].solid('leaf', (-0.03, 0, 0), (0.03, side * DOORWAY, DOOR_HEIGHT))
        bar.marker(f'door.{name}', WEST - 0.12, side * DOORWAY, 0, yaw=180)


def window(bar, low, high):
    """Two openings in a wooden frame; their panes are things, for people to be thrown through."""
    x0, x1, middle = WEST - 0.16, WEST - 0.08, (low + high) / 2
    bar.add(block((WEST - 0.25, low, 0), (WEST, high, SILL), grain='y', without='-y+y-z'), BRICK)
    bar.add(block((WEST - 0.25, low, LINTEL), (WEST, high, CEILING), grain='y', without='-y+y+z'), BRICK)
    bar.add(block((WEST - 0.3, low - 0.04, SILL), (WEST + 0.16, high + 0.04, SILL + 0.045), 0.012), WOOD, MAHOGANY)
    for y in (low + 0.035, middle, high - 0.035):
        bar.add(block((x0, y - 0.045, SILL), (x1, y + 0.045, LINTEL), 0.008), WOOD, MAHOGANY)
    for z in (SILL + 0.06, LINTEL - 0.03):
        bar.add(block((x0, low, z - 0.03), (x1, high, z + 0.03), 0.008), WOOD, MAHOGANY)
    bar.solid('sill', (WEST - 0.25, low, 0), (WEST, high, SILL + 0.045))
    bar.solid('lintel', (WEST - 0.25, low, LINTEL), (WEST, high, CEILING))
    bar.solid('mullion', (x0, middle - 0.045, SILL), (x1, middle + 0.045, LINTEL))
    for y in ((low + middle) / 2, (middle + high) / 2):
        bar.marker('pane.', WEST - 0.12, y, SILL + 0.05, -90)


def door_leaf(side):
    """Half of the street door, hung at its own origin; it points along `side` × y."""
    leaf, width, height = Mesh(), DOORWAY - 0.01, DOOR_HEIGHT - 0.02
    at = lambda y0, y1, z0, z1, t, edge=0.008: block((-t, side * y0, z0), (t, side * y1, z1), edge)
    for y in (0.0, width - 0.13):
        leaf.add(at(y, y + 0.13, 0, height, 0.028), WOOD, MAHOGANY)
    for z0, z1 in ((0, 0.24), (0.86, 1.0), (height - 0.14, height)):
        leaf.add(at(0.13, width - 0.13, z0, z1, 0.028), WOOD, MAHOGANY)
    leaf.add(at(0.13, width - 0.13, 0.24, 0.86, 0.016), WOOD, MAHOGANY)
    leaf.add(at(0.2, width - 0.2, 0.31, 0.79, 0.024, 0.012), WOOD, MAHOGANY)
    leaf.add(at(0.13, width - 0.13, 1.0, height - 0.14, 0.004, 0), GLASS)
    for face in (-0.05, 0.05):
        y = side * (width - 0.065)
        leaf.add(swept(((face * 0.5, y, 0.95), (face * 1.6, y, 1.0), (face * 1.6, y, 1.4), (face * 0.5, y, 1.45)), 0.012, 8), BRASS, GOLD)
    return leaf


def ceiling(bar):
    bar.add(block((WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), without='+z+x-x+y-y', grain='x'), TIN, (0.42, 0.36, 0.30), 0.5)
    for x in (-3.1, -1.1, 0.9, 2.9, 4.6):
        bar.add(block((x - 0.09, SOUTH, CEILING - 0.2), (x + 0.09, NORTH, CEILING), 0.01, without='+z'), WOOD, EBONY, 0.6)
    for y in (SOUTH + 0.09, NORTH - 0.09):
        bar.add(block((WEST, y - 0.09, CEILING - 0.12), (EAST, y + 0.09, CEILING), 0.02, without='+z'), WOOD, EBONY, 0.5)
    for x, y in ((-2.1, -0.6), (-0.1, 0.35), (1.8, -0.9), (-4.1, 2.7)):
        pendant(bar, x, y, 2.62, 0.23, 620)


def haze(bar):
    """Smoke and pale shirts spread the lamps' light: without this the corners are black holes."""
    middle = ((WEST + EAST) / 2, 0)
    bar.lamps.append(('AREA', (*middle, CEILING - 0.3), 210, WARM, (*middle, 0), (9, 7.5), 170))
    bar.lamps.append(('AREA', (*middle, 1.3), 70, WARM, (*middle, 3), (9, 7.5), 170))


def pendant(bar, x, y, z, radius, power, shade=BOTTLE_GREEN):
    """An enamelled shade on a cord, z = its lower edge."""
    outside = ((radius, 0), (radius * 0.97, 0.02), (radius * 0.62, 0.11), (radius * 0.3, 0.155), (0.045, 0.17), (0.04, 0.24), (0, 0.245))
    inside = ((0.03, 0.15), (radius * 0.58, 0.1), (radius * 0.96, 0.0))
    bar.add(turned(outside, 20).at(x, y, z), PAINT, shade, 0.6)
    bar.add(turned(inside[::-1], 20).inside_out().at(x, y, z), LAMPSHADE)
    bar.add(turned(((0, -0.015), (0.05, 0.0), (0.055, 0.04), (0.03, 0.1)), 10).at(x, y, z + 0.03), BULB, detail=0.1)
    bar.add(swept(((x, y, z + 0.24), (x, y, CEILING)), 0.006, 4), PAINT, IRON, 0.3)
    bar.lamp((x, y, z - 0.03), power, WARM, 'SPOT', aim=(x, y, 0), size=0.07, spread=150, glow=radius * 2.2)


# --- the bar itself --------------------------------------------------------------------------------------------------------

def counter(bar):
    x0, x1, y0, y1, top = COUNTER
    bar.add(block((x0, y0 + 0.08, 0), (x1, y1, top - 0.06), without='-z+z'), WOOD, WALNUT)
    bar.add(block((x0 - 0.06, y0 - 0.06, top - 0.06), (x1 + 0.08, y1 + 0.02, top), 0.02), WOOD, MAHOGANY, 1.4)
    bar.add(block((x0 - 0.02, y0 + 0.02, top - 0.11), (x1 + 0.04, y0 + 0.1, top - 0.06), 0.012), WOOD, EBONY)
    bar.add(block((x0, y0 + 0.05, 0), (x1 + 0.03, y0 + 0.1, 0.16), 0.01), WOOD, EBONY)
    for i in range(9):
        x = x0 + (i + 0.5) * (x1 - x0) / 9
        bar.add(block((x - 0.25, y0 + 0.05, 0.24), (x + 0.25, y0 + 0.09, top - 0.2), 0.018), WOOD, MAHOGANY)
        bar.add(block((x - 0.18, y0 + 0.035, 0.31), (x + 0.18, y0 + 0.06, top - 0.27), 0.012), WOOD, WALNUT)
    bar.add(block((x0, y1, 0), (x0 + 0.5, NORTH, top - 0.06), without='-z+z+y'), WOOD, WALNUT)
    bar.add(block((x0 - 0.06, y1 - 0.05, top - 0.06), (x0 + 0.52, NORTH, top), 0.02), WOOD, MAHOGANY)
    rail = [(x0 + 0.1, y0 - 0.09, 0.2), (x1 - 0.05, y0 - 0.09, 0.2)]
    bar.add(swept(rail, 0.022, 10), BRASS, GOLD, 0.5)
    for x in np.linspace(x0 + 0.3, x1 - 0.3, 6):
        bar.add(swept(((x, y0 - 0.09, 0.2), (x, y0 + 0.06, 0.2)), 0.012, 6), BRASS, GOLD, 0.3)
    bar.solid('counter', (x0, y0 - 0.04, 0), (x1, y1, top))
    bar.solid('counter.end', (x0, y1, 0), (x0 + 0.5, NORTH, top))
    taps(bar, 0.55, 2.87, top)
    for x in ROW[::2]:
        pendant(bar, x, 2.75, 2.16, 0.17, 260, OXBLOOD)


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
            bottles(bar, random, left + 0.08, right - 0.08, NORTH - 0.15, z)
    wall = bar.corner(0.22, NORTH)
    width = lettered(wall, 'Last Orders', (0, -0.14, 2.76), 0.27, 'pink', 34, face='scripts', radius=0.013, part='LastOrders')
    under = np.array(((-width * 0.4, 0), (-width * 0.1, -0.045), (width * 0.2, 0.01), (width * 0.52, -0.03)))
    wall.add(neon.tubes([under], 0.011, times=3).at(0, -0.14, 2.71), NEON['blue'])


GLASSWARE = ((0.05, 0.22, 0.07), (0.42, 0.17, 0.025), (0.65, 0.63, 0.55), (0.50, 0.30, 0.05), (0.10, 0.26, 0.42), (0.35, 0.02, 0.03))
BOTTLES = (  # radius, height, neck radius, where the shoulder begins and ends
    (0.037, 0.30, 0.014, 0.58, 0.72), (0.040, 0.27, 0.015, 0.66, 0.76), (0.044, 0.24, 0.016, 0.68, 0.80), (0.034, 0.32, 0.013, 0.62, 0.80))


def bottles(bar, random, x0, x1, y, z):
    """A row of bottles that nobody will ever reach."""
    x = x0
    while x < x1:
        r, h, neck, low, high = BOTTLES[random.integers(len(BOTTLES))]
        tint = np.array(GLASSWARE[random.integers(len(GLASSWARE))]) * random.uniform(0.8, 1.2)
        depth = random.uniform(-0.03, 0.02)
        body = turned(((r, 0), (r, h * low), (neck, h * high), (neck, h), (0, h)), 7)
        bar.add(body.at(x, y + depth, z), POLISHED, tint, 0.35)
        if random.random() < 0.75:
            label = turned(((r * 1.04, h * 0.14), (r * 1.04, h * 0.46)), 7)
            bar.add(label.at(x, y + depth, z), PAINT, (CREAM, OXBLOOD, (0.05, 0.05, 0.06), GOLD)[random.integers(4)], 0.35)
        x += r * 2 + random.uniform(0.012, 0.05)


# --- round the room ------------------------------------------------------------------------------------------------------

def booths(bar):
    """Two booths with padded benches and fixed tables."""
    for x, yaw in ((-2.65, 90), (-0.75, -90), (-0.17, 90), (1.73, -90)):
        bench(bar, x, SOUTH + 0.68, yaw)
    for x in (-1.7, 0.78):
        bar.add(block((x - 0.36, SOUTH + 0.06, 0.72), (x + 0.36, SOUTH + 1.28, 0.765), 0.014), WOOD, MAHOGANY, 1.3)
        bar.add(rod(0.045, 0.7, 10).at(x, SOUTH + 0.75, 0.02), BRASS, IRON, 0.4)
        bar.add(turned(((0.24, 0), (0.23, 0.02), (0.05, 0.05)), 16).at(x, SOUTH + 0.75, 0), BRASS, IRON, 0.4)
        bar.solid('booth.table', (x - 0.36, SOUTH, 0), (x + 0.36, SOUTH + 1.28, 0.765))
        wall_lamp(bar, x, SOUTH, 1.85)


def bench(bar, x, y, yaw, length=1.25):
    """A seat that looks along yaw, `length` wide."""
    def put(shape, material, tint, detail=1.0):
        bar.add(shape.at(x, y, 0, yaw), material, tint, detail)
    put(block((-length / 2, -0.28, 0), (length / 2, 0.24, 0.3), 0.01, without='-z'), WOOD, WALNUT, 0.8)
    put(block((-length / 2, -0.29, 0), (length / 2, -0.2, 1.16), 0.01, without='-z'), WOOD, WALNUT)
    put(block((-length / 2 - 0.01, -0.31, 1.16), (length / 2 + 0.01, -0.14, 1.2), 0.012), WOOD, MAHOGANY)
    put(block((-length / 2, -0.2, 0.3), (length / 2, 0.27, 0.46), 0.045), LEATHER, OXBLOOD)
    pads = 7
    for i in range(pads):
        a = -length / 2 + i * length / pads
        put(block((a, -0.21, 0.46), (a + length / pads, -0.10, 1.15), 0.035), LEATHER, OXBLOOD, 0.8)
    forward = np.array((1, 0)) * (1 if yaw > 0 else -1)
    back, seat = x - forward[0] * 0.31, x + forward[0] * 0.27
    bar.solid('bench', (back, y - length / 2, 0), (seat, y + length / 2, 0.46))
    bar.solid('bench.back', (back, y - length / 2, 0), (x - forward[0] * 0.1, y + length / 2, 1.2))


def wall_lamp(bar, x, wall, z):
    inward = 1 if wall < 0 else -1
    bar.add(swept(((x, wall, z), (x, wall + inward * 0.14, z - 0.02), (x, wall + inward * 0.15, z + 0.05)), 0.01, 6), BRASS, GOLD, 0.3)
    bar.add(turned(((0.035, 0), (0.06, 0.05), (0.075, 0.13)), 12).at(x, wall + inward * 0.15, z + 0.04), BULB, detail=0.1)
    bar.lamp((x, wall + inward * 0.15, z + 0.1), 55, CANDLE, size=0.07, glow=0.4)


def stage(bar):
    x0, x1, y0, y1, top = STAGE
    bar.add(block((x0, y0, 0), (x1, y1, top - 0.03), without='-z+z+x-y'), WOOD, EBONY)
    bar.add(block((x0 - 0.02, y0, top - 0.03), (x1, y1 + 0.02, top), 0.008, grain='x', without='+x-y-z'), PLANKS)
    bar.add(block((x0 - 0.4, -3.85, 0), (x0, -3.0, top / 2), 0.008, without='-z+x'), WOOD, MAHOGANY)
    bar.ground('.stage', [(x0, y0, top), (x1, y0, top), (x1, y1, top), (x0, y1, top)], [(0, 1, 2, 3)])
    bar.solid('ground.stage', (x0, y0, 0), (x1, y1, top))
    bar.solid('ground.step', (x0 - 0.4, -3.85, 0), (x0, -3.0, top / 2))
    curtain(bar, (x1 - 0.12, y0 + 0.1), (x1 - 0.12, y1 - 0.05), top)
    curtain(bar, (x0 + 0.15, y0 + 0.12), (x1 - 0.1, y0 + 0.12), top)
    drums(bar, 4.75, -3.55, top)
    for x, y in ((3.35, -4.1), (5.2, -2.85)):
        amplifier(bar, x, y, top, facing(3.4 - x, -1.5 - y))
    microphone(bar, 3.85, -3.15, top)
    for x, colour in ((3.3, PINK), (4.2, BLUE)):
        lamp = (x, -2.0, 3.0)
        bar.add(turned(((0, 0), (0.07, 0.01), (0.08, 0.2), (0.06, 0.22)), 10).at(*lamp, yaw=20, pitch=130), PAINT, IRON, 0.3)
        aim = np.array((x + 0.9, -3.7, 0.9))
        way = (aim - lamp) / np.linalg.norm(aim - lamp)
        bar.lamp(tuple(np.array(lamp) + way * 0.3), 900, colour, 'SPOT', aim=tuple(aim), size=0.05, spread=75, glow=0.3)


def curtain(bar, start, end, floor):
    """Heavy folds from the ceiling to the floor, seen from the left of its line."""
    start, end = np.array(start), np.array(end)
    length = np.linalg.norm(end - start)
    along = (end - start) / length
    left = np.array((-along[1], along[0]))
    folds = int(length / 0.15) * 8
    line = [start + along * length * i / folds + left * 0.045 * np.sin(i * np.pi / 4) for i in range(folds + 1)]
    bar.add(draped(line, floor, CEILING - 0.05), LEATHER, (0.30, 0.02, 0.035), 0.8)


def drums(bar, x, y, z):
    red = (0.42, 0.03, 0.03)
    def drum(dx, dy, dz, radius, depth, pitch=0.0, yaw=0.0):
        shell = turned(((0, 0), (radius, 0), (radius, depth), (0, depth)), 18)
        for i, patch in enumerate(shell.at(x + dx, y + dy, z + dz, yaw, pitch)):
            bar.add(Shape([patch]), POLISHED, red if i == 1 else CREAM, 0.5)
        for end in (0.0, depth - 0.02):
            hoop = turned(((radius, 0), (radius + 0.012, 0), (radius + 0.012, 0.02), (radius, 0.02)), 18)
            bar.add(hoop.at(0, 0, end).at(x + dx, y + dy, z + dz, yaw, pitch), BRASS, STEEL, 0.3)
    drum(-0.42, 0.42, 0.29, 0.27, 0.4, pitch=90, yaw=135)
    drum(-0.1, 0.5, 0.62, 0.15, 0.2, pitch=12, yaw=-45)
    drum(-0.5, 0.1, 0.62, 0.15, 0.2, pitch=12, yaw=-45)
    drum(0.25, 0.45, 0.18, 0.2, 0.38)
    drum(-0.45, -0.35, 0.52, 0.17, 0.14)
    for dx, dy, dz in ((0.1, 0.75, 1.15), (-0.8, -0.2, 1.1), (-0.65, -0.6, 0.85)):
        bar.add(turned(((0, 0.0), (0.21, -0.02), (0.05, 0.008), (0.03, 0.03), (0, 0.03)), 18).at(x + dx, y + dy, z + dz, yaw=-45, pitch=10), BRASS, GOLD, 0.4)
        bar.add(swept(((x + dx, y + dy, z), (x + dx, y + dy, z + dz)), 0.01, 6), BRASS, STEEL, 0.2)
    bar.solid('drums', (x - 0.85, y - 0.6, z), (x + 0.45, y + 0.75, z + 0.9))


def amplifier(bar, x, y, z, yaw):
    bar.add(box(0.55, 0.3, 0.62, 0.02).at(x, y, z, yaw), PAINT, IRON, 0.6)
    bar.add(box(0.47, 0.02, 0.4, 0.004).at(0, 0.155, 0.05).at(x, y, z, yaw), PAINT, (0.20, 0.16, 0.11), 0.6)
    bar.add(box(0.47, 0.02, 0.08, 0.004).at(0, 0.155, 0.49).at(x, y, z, yaw), BRASS, GOLD, 0.4)
    bar.solid('amplifier', (x - 0.25, y - 0.25, z), (x + 0.25, y + 0.25, z + 0.62))


def microphone(bar, x, y, z):
    bar.add(turned(((0.15, 0), (0.15, 0.015), (0.02, 0.035)), 16).at(x, y, z), PAINT, IRON, 0.4)
    bar.add(rod(0.009, 1.45, 6).at(x, y, z), BRASS, STEEL, 0.2)
    bar.add(turned(((0.012, 0), (0.02, 0.1), (0.032, 0.12), (0.03, 0.17), (0, 0.185)), 10).at(x, y, z + 1.43, yaw=facing(-1, 1), pitch=-55), BRASS, STEEL, 0.3)


def pool_corner(bar):
    x, y = POOL
    long, wide, top = 2.35, 1.3, 0.84
    felt = (0.02, 0.20, 0.10)
    bar.add(block((x - wide / 2 + 0.1, y - long / 2 + 0.1, 0.55), (x + wide / 2 - 0.1, y + long / 2 - 0.1, top - 0.04), without='+z'), WOOD, WALNUT)
    bar.add(block((x - wide / 2 + 0.08, y - long / 2 + 0.08, top - 0.05), (x + wide / 2 - 0.08, y + long / 2 - 0.08, top - 0.035), without='-z'), LEATHER, felt, 1.2)
    for side in (-1, 1):
        ex, ey = x + side * (wide / 2 - 0.07), y + side * (long / 2 - 0.07)
        bar.add(block((ex - 0.07, y - long / 2, top - 0.1), (ex + 0.07, y + long / 2, top), 0.018), WOOD, MAHOGANY)
        bar.add(block((x - wide / 2 + 0.12, ey - 0.07, top - 0.1), (x + wide / 2 - 0.12, ey + 0.07, top), 0.018), WOOD, MAHOGANY)
        inner = side * (wide / 2 - 0.16)
        bar.add(block((x + inner - 0.03, y - long / 2 + 0.2, top - 0.04), (x + inner + 0.03, y + long / 2 - 0.2, top - 0.004), 0.012), LEATHER, felt, 0.6)
        inner = side * (long / 2 - 0.16)
        bar.add(block((x - wide / 2 + 0.2, y + inner - 0.03, top - 0.04), (x + wide / 2 - 0.2, y + inner + 0.03, top - 0.004), 0.012), LEATHER, felt, 0.6)
        for end in (-1, 0, 1):
            hole = (x + side * (wide / 2 - (0.12 if end else 0.1)), y + end * (long / 2 - 0.12), top + 0.001)
            bar.add(turned(((0.06, 0), (0, 0.0004)), 14).at(*hole), PAINT, (0.004, 0.004, 0.004), 0.3)
        for end in (-1, 1):
            leg = turned(((0.05, 0), (0.07, 0.03), (0.05, 0.1), (0.085, 0.3), (0.06, 0.45), (0.09, 0.56)), 12)
            bar.add(leg.at(x + side * (wide / 2 - 0.2), y + end * (long / 2 - 0.25), 0), WOOD, MAHOGANY, 0.5)
    random = np.random.default_rng(12)
    for tint in (GOLD, RED, (0.05, 0.10, 0.45), (0.30, 0.08, 0.35), (0.70, 0.25, 0.03), BOTTLE_GREEN, (0.02, 0.02, 0.02), (0.9, 0.88, 0.8)):
        bx, by = x + random.uniform(-0.4, 0.4), y + random.uniform(-0.85, 0.85)
        angles = np.linspace(-np.pi / 2, np.pi / 2, 7)
        ball = turned(np.column_stack((np.cos(angles) * 0.028, np.sin(angles) * 0.028)), 10)
        bar.add(ball.at(bx, by, top - 0.007), POLISHED, tint, 0.3)
    bar.solid('poolTable', (x - wide / 2, y - long / 2, 0), (x + wide / 2, y + long / 2, top))
    lamp = lofted([[(x + sx * w, y + sy * l, z) for sx, sy in ((-1, -1), (1, -1), (1, 1), (-1, 1))] for w, l, z in ((0.26, 0.75, 2.05), (0.12, 0.62, 2.25))], smooth=False)
    bar.add(Shape(lamp[:1] + lamp[2:]), PAINT, BOTTLE_GREEN, 0.6)
    bar.add(block((x - 0.22, y - 0.7, 2.045), (x + 0.22, y + 0.7, 2.052)), BULB, detail=0.1)
    for end in (-0.5, 0.5):
        bar.add(swept(((x, y + end, 2.25), (x, y + end, CEILING)), 0.006, 4), BRASS, GOLD, 0.2)
        bar.lamp((x, y + end, 2.03), 260, WARM, 'SPOT', aim=(x, y + end, 0), size=0.1, spread=140, glow=0.6)


def walls(bar):
    """Signs, pictures and the way to the restrooms."""
    door_y, width = 2.9, 0.46
    bar.add(block((EAST - 0.03, door_y - width, 0), (EAST, door_y + width, 2.1), 0.004), WOOD, WALNUT)
    for z0, z1 in ((0.15, 0.95), (1.1, 1.95)):
        bar.add(block((EAST - 0.05, door_y - width + 0.12, z0), (EAST - 0.02, door_y + width - 0.12, z1), 0.012), WOOD, MAHOGANY)
    for side in (-1, 1):
        bar.add(block((EAST - 0.07, door_y + side * width, 0), (EAST, door_y + side * (width + 0.09), 2.19), 0.01), WOOD, EBONY)
    bar.add(block((EAST - 0.07, door_y - width, 2.1), (EAST, door_y + width, 2.19), 0.01), WOOD, EBONY)
    bar.add(turned(((0.02, 0), (0.02, 0.03), (0.035, 0.05), (0, 0.08)), 10).at(EAST - 0.05, door_y - 0.36, 1.02, yaw=-90, pitch=-90), BRASS, GOLD, 0.2)
    back, counter_side, booth_side = bar.corner(EAST, 0, yaw=90), bar.corner(0, NORTH), bar.corner(0, SOUTH, yaw=180)
    lettered(back, 'Cold Beer', (-POOL[1] - 0.1, -0.1, 2.46), 0.36, 'amber', 60, face='scripts', radius=0.015, part='ColdBeer')
    lettered(back, 'RESTROOMS', (-door_y, -0.08, 2.36), 0.13, 'blue', 7, radius=0.009)
    dart_board(back, -1.45, 1.75)
    poster(back, 1.35, 1.72, 0.52, 'band')
    poster(counter_side, 3.3, 1.95, 0.55, 'menu')
    slate(counter_side, 4.35, 1.85)
    slate(bar.corner(-2.96, 3.45, yaw=90), 0, 2.05, hangs=True)
    cue_rack(bar)
    poster(booth_side, 0.46, 1.95, 1.0, 'mirror')
    poster(booth_side, 4.05, 1.9, 0.58, 'rules')
    for x, name in ((-2.45, 'portrait0'), (-1.25, 'portrait1'), (2.2, 'portrait2'), (2.75, 'portrait3')):
        poster(booth_side, x, 1.85, 0.36, name)
    poster(booth_side, 3.45, 1.9, 0.58, 'coldBeer')
    street_side = bar.corner(WEST, 0, yaw=-90)
    poster(street_side, -1.22, 1.75, 0.34, 'fightNight')
    lettered(street_side, 'EXIT', (0, -0.07, 2.56), 0.16, 'red', 10, radius=0.010)
    bar.lamp((-4.3, SOUTH + 0.75, 1.0), 22, AMBER, size=0.3)  # the jukebox glows


def slate(wall, x, z, wide=1.15, high=0.72, hangs=False):
    """A black board for the game's messages."""
    w, h = wide / 2, high / 2
    wall.add(block((x - w, -0.025, z - h), (x + w, 0, z + h)), PAINT, (0.020, 0.026, 0.024), 1.2)
    for z0 in (-h - 0.02, h - 0.02):
        wall.add(block((x - w - 0.03, -0.04, z + z0), (x + w + 0.03, 0.012, z + z0 + 0.045), 0.008), WOOD, OAK, 0.7)
    for x0 in (-w - 0.03, w - 0.015):
        wall.add(block((x + x0, -0.04, z - h), (x + x0 + 0.045, 0.012, z + h), 0.008), WOOD, OAK, 0.7)
    if hangs:
        for side in (-w * 0.8, w * 0.8):
            wall.add(swept(((x + side, -0.01, z + h), (x + side, -0.01, CEILING)), 0.008, 5), BRASS, IRON, 0.2)
    wall.marker('chalkText.', x, -0.03, z, size=(wide - 0.1, 0.02, high - 0.08))
    wall.lamp((x, -0.55, z + 0.8), 55, WARM, 'SPOT', aim=(x, 0, z), size=0.06, spread=75)


def cue_rack(bar):
    low, high = RACK[0] - 0.08, RACK[-1] + 0.08
    bar.add(block((EAST - 0.13, low, 0.25), (EAST, high, 0.3), 0.008, without='+x'), WOOD, MAHOGANY)
    for z in (0.7, 1.45):
        bar.add(block((EAST - 0.085, low, z), (EAST, high, z + 0.04), 0.008, without='+x'), WOOD, MAHOGANY)
        for y in np.append(np.array(RACK) - 0.06, high - 0.02):
            bar.add(block((EAST - 0.125, y - 0.012, z), (EAST - 0.08, y + 0.012, z + 0.04), 0.004), WOOD, MAHOGANY, 0.5)


def dart_board(wall, x, z):
    wall.add(block((x - 0.42, -0.03, z - 0.42), (x + 0.42, 0, z + 0.42), 0.01, without='+y'), WOOD, EBONY)
    left, top, right, bottom = prints.where('darts')
    disc = turned(((0.225, 0), (0.225, 0.035), (0, 0.036)), 32).at(0, 0, 0, pitch=90)
    face = disc[-1]
    face.uv = np.column_stack(((left + right) / 2 + face.points[:, 0] / 0.225 * (right - left) / 2, (top + bottom) / 2 - face.points[:, 2] / 0.225 * (bottom - top) / 2))
    wall.add(disc.at(x, -0.03, z), PRINTS, detail=1.2)
    wall.lamp((x, -0.5, z + 0.75), 60, WARM, 'SPOT', aim=(x, 0, z), size=0.05, spread=60)


def score_board(bar):
    """Comes down from the ceiling over the fight when a night is decided; the game writes on it."""
    board = Mesh()
    wide, high = 2.5, 1.35
    board.add(block((-wide / 2, 0, -high / 2), (wide / 2, 0.05, high / 2), 0.01), PAINT, (0.02, 0.022, 0.025))
    for z in (-high / 2, high / 2):
        board.add(block((-wide / 2 - 0.06, -0.04, z - 0.05), (wide / 2 + 0.06, 0.08, z + 0.05), 0.015), WOOD, MAHOGANY)
    for x in (-wide / 2, wide / 2):
        board.add(block((x - 0.05, -0.04, -high / 2), (x + 0.05, 0.08, high / 2), 0.015), WOOD, MAHOGANY)
        board.add(swept(((x * 0.8, 0.03, high / 2), (x * 0.8, 0.03, high / 2 + 4)), 0.012, 6), BRASS, GOLD)
    for x in np.linspace(-wide / 2, wide / 2, 15):
        for z in (-high / 2, high / 2):
            board.add(turned(((0.02, 0), (0.02, 0.01), (0, 0.02)), 6).at(x, -0.04, z, pitch=90), BULB)
    at = (1.45, -0.35, 1.95)  # before the lamps
    bar.part('scoreBoard', board, at, yaw=90)
    bar.marker('board', *at, yaw=90, size=(wide - 0.1, 0.05, high - 0.1))


def facade(bar):
    """The bar as the street sees it: one more floor and the sign."""
    front = bar.corner(WEST - 0.25, 0, yaw=90)
    house(bar.corner(WEST - 0.25, 0, CEILING, yaw=90), NORTH - SOUTH + 0.5, 3.6, floors=(0.95,), lit=0.7, seed=3)
    lettered(front, 'Last Orders', (0, -0.15, 2.95), 0.55, 'pink', 170, face='scripts', radius=0.024, part='ModernBar')
    lettered(front, 'THE MODERN BAR', (0, -0.12, 2.66), 0.16, 'blue', 30, radius=0.011)
    lettered(front, 'OPEN', (-2.1, 0.05, 1.7), 0.24, 'red', 14, radius=0.012)
    for x in (-1.25, 1.25):
        lantern(front, x, 2.15)


# --- what the game needs to know -----------------------------------------------------------------------------------------

def markers(bar):
    at_counter = COUNTER[2] - 0.06 - 0.29
    spots = [(-1.72, at_counter, 0), (-0.58, at_counter, -65), (2.35, 0.75, -110), (4.8, -0.75, -90), (0.0, 3.55, 180),  # there from the start
             (1.72, at_counter, 180), (2.35, -2.1, -60), (-4.45, 2.6, 90), (-3.5, 2.45, -90), (-3.6, -3.3, -150), (-3.5, -2.1, -90), (4.7, 1.75, -120), (4.0, 2.7, -150)]
    for x, y, yaw in spots:
        bar.marker('spot.', x, y, 0, yaw)
    for y in (0.0, 0.8, -0.8, 1.6):
        bar.marker('player.', -8.3, y, 0, 90)
    bar.marker('outside', -8.3, 0, 0, 90)
    for x, y, yaw in ((-2.6, -2.1, 50), (-2.6, 1.5, 125), (1.5, -2.1, -50), (1.9, 1.6, -125)):
        bar.marker('knockout.', x, y, 0, yaw)
    bar.marker('enemySpawn', -6.3, 4.6, 0, 180)
    bar.marker('nearTheDoor', -4.2, 0, 0, 90)
    bar.marker('outTheBar', -6.4, -4.9, 0.9, 180, size=(1.9, 1.4, 1.8))
    for y in (-1.2, -2.6, -4.0):
        bar.marker('crawl.', -6.3, y, 0, 180)
    bar.marker('fightArea', 0, -0.5, 1.0, 90, size=(6.0, 10.7, 2.0))
    bar.marker('streetSide', -7.65, 0, 1.0, 90, size=(11.0, 4.6, 2.0))
    bar.marker('engagement', -3.9, 0, 1.0, 90, size=(2.2, 1.4, 2.0))
    bar.marker('exit', -9.75, 0, 1.0, -90, size=(11.0, 0.5, 2.0))
    bar.marker('car', -11.7, -22, -0.12, 0)
    bar.marker('thirdPersonCamera', -4.4, -1.2, 2.4, 80, pitch=-18)
    for x in ROW:
        bar.marker('stool.', x, 2.2)
    for x, y in TABLES:
        bar.marker('table.', x, y)
    for x, y, yaw in ((-3.6, 3.75, -80), (5.1, 2.1, -90), (3.35, 3.75, 180), (-4.35, -2.85, 0)):
        bar.marker('chair.', x, y, 0, yaw)
    top = COUNTER[4]
    for x in (-2.5, -1.3, -0.6, 1.2, 2.1, 2.8):
        bar.marker('bottle.', x, 2.75, top)
    for x in (-1.05, 0.15, 1.55):
        bar.marker('pint.', x, 2.72, top)
    for x in (-2.05, 1.0, 1.85):
        bar.marker('glass.', x, 2.66, top)
    for x, y, z in ((-1.7, -3.75, 0.765), (0.78, -3.6, 0.765), (*TABLES[0], 0.74), (*TABLES[1], 0.74)):
        bar.marker('plate.', x + 0.12, y + 0.1, z)
        bar.marker('bottle.', x - 0.15, y + 0.15, z)
        bar.marker('ashtray.', x, y - 0.2, z)
        bar.marker('pint.', x + 0.17, y - 0.15, z)
    bar.marker('napkins.', -0.3, 2.85, top)
    bar.marker('register.', 2.45, 2.86, top)
    bar.marker('jukebox', -4.3, SOUTH + 0.3, 0, 0)
    bar.marker('radio', -4.3, SOUTH + 0.3, 1.2, 0)
    bar.marker('billiard', *POOL, 0.8)
    for y in RACK:
        bar.marker('cue.', EAST - 0.1, y, 0.3, -90)
    bar.marker('bat.', 2.85, 3.35, 0.0, 0)


if __name__ == '__main__':
    build()
