"""Walls, ceiling, the shop front and the door that newcomers use."""
import numpy as np

from kit.materials import *
from kit.shapes import block, from_afar, swept

from fittings import picture, pierced, window
from fronts import awning, doorway, lettered, sash_window

from .paint import PANELS, VINYL
from .plan import *

TUBE_GLASS = glowing('tube', TUBE, 3.2)


def shell(place):
    place.add(block((FRONT, SOUTH, -0.1), (EAST, NORTH, 0), without='-z+x-x+y-y', grain='x'), VINYL)
    place.ground('.tiles', [(WEST - 0.3, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (WEST - 0.3, NORTH, 0)], [(0, 1, 2, 3)])
    place.add(block((WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), without='+z+x-x+y-y', grain='x'), PANELS, detail=0.5)
    place.add(block((FRONT, SOUTH - 0.2, CEILING + 0.1), (EAST + 0.2, NORTH + 0.2, CEILING + 0.2), without='-z'), PAINT, WALL, 0.03)
    place.solid('ceiling', (WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.3))
    middle, half = (WEST + EAST) / 2, (EAST - WEST) / 2
    for name, x, y, yaw, w, doors in (('north', middle, NORTH, 0, half, []), ('back', EAST, 0, 90, 5.0, [STAFF]), ('south', middle, SOUTH, 180, half, [])):
        wall = place.corner(x, y, yaw=yaw)
        pierced(wall, -w, w, CEILING, 0.2, doors, PLASTER, WALL, 0.8, without='+y-z+z', solid=f'wall.{name}')
        for x0, x1 in ((-w, doors[0][0] - 0.1), (doors[0][1] + 0.1, w)) if doors else ((-w, w),):
            wall.add(block((x0, -0.02, 0), (x1, 0, 0.16), without='+y-z'), PAINT, DADO, 0.5)
        wall.add(block((-w, -0.025, 2.62), (w, 0, 2.84), without='+y'), PAINT, DADO, 0.6)
        wall.add(block((-w, -0.03, 2.84), (w, 0, 2.88), without='+y'), PAINT, PLASTICS[1], 0.5)
    staff_door(place.corner(EAST, 0, yaw=90))


def staff_door(wall, deep=1.5):
    """As much of the stock room as newcomers need to come out of, behind strips of plastic."""
    x0, x1, _, high = STAFF
    for low, top in (((x0 - 0.3, 0.2, -0.1), (x1 + 0.3, deep, 0)), ((x0 - 0.3, 0.2, high + 0.2), (x1 + 0.3, deep, high + 0.3)),
                     ((x0 - 0.4, 0.2, 0), (x0 - 0.3, deep, high + 0.3)), ((x1 + 0.3, 0.2, 0), (x1 + 0.4, deep, high + 0.3)),
                     ((x0 - 0.3, deep, 0), (x1 + 0.3, deep + 0.1, high + 0.3))):
        wall.add(block(low, top), PLASTER, (0.5, 0.5, 0.46), 0.3)
    wall.solid('stockRoom', (x0 - 0.5, deep, 0), (x1 + 0.5, deep + 0.3, 3))
    for x in (x0 - 0.3, x1 + 0.5):
        wall.solid('stockRoom', (x - 0.2, 0.2, 0), (x, deep, 3))
    wall.place.ground('.tiles.stockRoom', [wall.point(x, y) for x, y in ((x0, deep), (x0, 0), (x1, 0), (x1, deep))], [(0, 1, 2, 3)])
    for x in (x0 - 0.08, x1):
        wall.add(block((x, -0.03, 0), (x + 0.08, 0.2, high), 0.008, without='-z'), BRASS, STEEL, 0.6)
    wall.add(block((x0 - 0.08, -0.03, high), (x1 + 0.08, 0.2, high + 0.08), 0.008), BRASS, STEEL, 0.6)
    for x in np.arange(x0 + 0.01, x1 - 0.1, 0.166):
        wall.add(block((x, 0.08, 0.12), (x + 0.15, 0.084, high)), GLASS, (0.9, 1.0, 0.7), 0.1)
    picture(wall, (x0 + x1) / 2, high + 0.24, 1.3, 'signStaff', None, depth=0.03)
    wall.lamp(((x0 + x1) / 2, deep - 0.3, high - 0.1), 45, TUBE, size=0.1)


def street_wall(place):
    inside = place.corner(WEST, 0, yaw=-90)
    openings = [(-DOORWAY, DOORWAY, 0, DOOR_HEIGHT), *((a, b, SILL, LINTEL) for a, b in WINDOWS)]
    pierced(inside, SOUTH, NORTH, CEILING, 0.1, openings, PLASTER, WALL, 0.8, without='+y', solid='wall.street')
    pierced(inside.deeper(0.1), SOUTH - 0.2, NORTH + 0.2, 6.4, 0.15, openings, BRICK, (0.62, 0.66, 0.62), 0.6, without='-y')
    for a, b in WINDOWS:
        window(inside, a, b, SILL, LINTEL, 0.25, RIM)
    front = place.corner(FRONT, 0, yaw=90)
    doorway(front, DOORWAY, DOOR_HEIGHT, STEEL, metal=True)
    front.add(block((-5.2, -0.16, 2.72), (5.2, 0, 3.5), 0.015), PAINT, (0.015, 0.16, 0.10), 0.6)
    with from_afar():  # what shines by itself looks as round with three sides
        lettered(front, 'WALL MART', (0, -0.2, 2.86), 0.5, 'green', 170, radius=0.022)
    for a, b in WINDOWS:
        awning(place.corner(FRONT, -(a + b) / 2, yaw=90), b - a + 0.3, 2.7, 0.7, (PLASTICS[3], RIM))
    for i, x in enumerate((-3.8, -1.3, 1.3, 3.8)):
        sash_window(front, x, 4.2, i % 2 == 0, i + 2, 0.01)


def tubes(place):
    """Pools of light over the aisles, and dusk between them. One of them has its own mind."""
    place.group('tired', TUBE)
    for x, y in TUBES:
        is_tired = (x, y) == BROKEN
        place.add(block((x - 0.68, y - 0.16, CEILING - 0.05), (x + 0.68, y + 0.16, CEILING), 0.008, without='+z'), PAINT, RIM, 0.3)
        for side in (-0.07, 0.07):
            tube = swept(((x - 0.6, y + side, CEILING - 0.085), (x + 0.6, y + side, CEILING - 0.085)), 0.02, 4)
            place.add(tube, glowing('bulb.tired', TUBE, 3.2) if is_tired else TUBE_GLASS, detail=0.1)
        place.lamp((x, y, CEILING - 0.13), 15, TUBE, 'AREA', aim=(x, y, 0), size=(1.2, 0.22), spread=115, group='tired' if is_tired else None)
