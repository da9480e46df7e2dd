"""Walls, windows, doors and ceiling."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, swept

from .lamps import pendant
from .plan import *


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
