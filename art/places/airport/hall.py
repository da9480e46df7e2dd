"""Stone, steel and a wall of glass with the morning behind it."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import block

from fittings import picture, pierced

from .paint import TERRAZZO
from .plan import *

TUBE = glowing('strip', (0.82, 0.92, 1.0), 2.6)
WHITE = (0.66, 0.70, 0.74)


def hall(place):
    middle, half = (WEST + EAST) / 2, (EAST - WEST) / 2
    place.add(block((WEST - 0.3, SOUTH, -0.1), (EAST + 0.1, NORTH, 0), without='-z+x-x+y-y', grain='x'), TERRAZZO, STONE)
    place.ground('.tiles', [(WEST - 0.3, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (WEST - 0.3, NORTH, 0)], [(0, 1, 2, 3)])
    ceiling(place)
    north, south, west = place.corner(middle, NORTH), place.corner(middle, SOUTH, yaw=180), place.corner(WEST, 0, yaw=-90)
    way_in = middle - ARRIVALS
    for wall, name, w, doors in ((north, 'north', half, []), (south, 'south', half, [(way_in - ARRIVALS_HALF, way_in + ARRIVALS_HALF, 0, DOOR_HEIGHT)]),
                                 (west, 'west', NORTH, [(-ENTRANCE, ENTRANCE, 0, DOOR_HEIGHT)])):
        pierced(wall, -w, w, CEILING, 0.25, doors, PLASTER, WALL, 0.8, without='+y-z+z', solid=f'wall.{name}')
        for a, b in ((-w, doors[0][0] - 0.1), (doors[0][1] + 0.1, w)) if doors else ((-w, w),):
            wall.add(block((a, -0.03, 0), (b, 0, 0.14), without='+y-z'), BRASS, np.array(STEEL) * 0.5, 0.5)
        wall.add(block((-w, -0.05, 2.72), (w, 0, 3.10), 0.01, without='+y'), PAINT, SLATE, 0.6)
        wall.add(block((-w, -0.06, 3.10), (w, 0, 3.14), without='+y'), PAINT, STRIPE, 0.4)
        for x in np.arange(-w + 2, w, 2.0):  # joints between panels
            if not any(a - 0.2 < x < b + 0.2 for a, b, *_ in doors):
                wall.add(block((x - 0.012, -0.006, 0.14), (x + 0.012, 0, 2.72), without='+y'), PAINT, np.array(WALL) * 0.4, 0.2)
    glass_wall(place)


def ceiling(place):
    place.add(block((WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), without='+z+x-x+y-y', grain='y'), PLASTER, (0.30, 0.34, 0.40), 0.3)
    place.add(block((WEST - 0.3, SOUTH - 0.3, CEILING + 0.1), (EAST + 0.3, NORTH + 0.3, CEILING + 0.2), without='-z'), PAINT, SLATE, 0.03)
    place.solid('ceiling', (WEST, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.3))
    for i, y in enumerate(np.arange(SOUTH + 0.35, NORTH, 0.7)):  # blades, like the underside of a wing
        deep = 0.16 + 0.30 * (abs(y) / NORTH) ** 1.6
        place.add(block((WEST, y - 0.025, CEILING - deep), (EAST, y + 0.025, CEILING), without='+z-x+x'), PLASTER, WHITE, 0.25)
        if i % 4 == 2:
            place.add(block((WEST + 0.4, y + 0.10, CEILING - 0.20), (EAST - 0.4, y + 0.20, CEILING - 0.16)), TUBE, detail=0.05)
            for x in np.arange(WEST + 2.4, EAST, 4.4):
                place.lamp((x, y + 0.15, CEILING - 0.25), 42 if x < 0 else 15, DAYLIGHT, 'AREA', aim=(x, y + 0.15, 0), size=(4.2, 0.1), spread=165)


def glass_wall(place):
    """The whole east side, but for the way to the plane."""
    wall = place.corner(EAST, 0, yaw=90)
    steel = np.array(STEEL) * 0.42
    for x in (*np.linspace(-NORTH, -GATE - 0.14, 4), *np.linspace(GATE + 0.14, NORTH, 4)):
        wall.add(block((x - 0.045, -0.14, 0), (x + 0.045, 0.10, CEILING), 0.01, without='-z+z'), BRASS, steel, 0.6)
    for a, b in ((-NORTH, -GATE), (GATE, NORTH)):
        wall.add(block((a, -0.10, 0), (b, 0.10, 0.34), 0.01, without='-z'), PLASTER, np.array(WALL) * 0.8, 0.7)
        wall.add(block((a, -0.22, 0.34), (b, 0.12, 0.38), 0.008), BRASS, steel, 0.5)  # a ledge for those who wave
        wall.add(block((a, 0.0, 0.38), (b, 0.02, CEILING), without='-x+x-z+z'), GLASS, detail=0.02)
        wall.add(block((a, -0.05, 2.72), (b, 0.06, 2.80), without='-x+x'), BRASS, steel, 0.4)
        wall.solid('glass', (a, -0.10, 0), (b, 0.3, CEILING))
        wall.add(block((a, -0.012, 1.35), (b, -0.006, 1.41), without='-x+x+y'), PAINT, STRIPE, 0.2)  # so that nobody runs into it
    wall.add(block((-GATE, 0.0, GATE_HEIGHT + 0.75), (GATE, 0.02, CEILING), without='-x+x-z+z'), GLASS, detail=0.02)
    wall.solid('glass', (-GATE - 0.1, -0.10, GATE_HEIGHT), (GATE + 0.1, 0.3, CEILING))


def lobby(place):
    """Between two doors, as everywhere where it draws."""
    low, high = KERB, WEST - 0.25
    place.add(block((low, -LOBBY, -0.1), (high, LOBBY, 0), without='-z+x', grain='x'), TERRAZZO, np.array(STONE) * 0.7, 0.7)
    place.ground('.tiles.lobby', [(low, -LOBBY, 0), (high, -LOBBY, 0), (high, LOBBY, 0), (low, LOBBY, 0)], [(0, 1, 2, 3)])
    place.ground('.tiles.sill', [(WEST - 0.3, -ENTRANCE, 0), (high, -ENTRANCE, 0), (high, ENTRANCE, 0), (WEST - 0.3, ENTRANCE, 0)], [(0, 1, 2, 3)])
    place.add(block((low, -LOBBY, 3.0), (high, LOBBY, 3.1), without='+z'), PLASTER, WHITE, 0.4)
    for side in (-1, 1):
        wall = sorted((side * LOBBY, side * (LOBBY + 0.2)))
        place.add(block((low, wall[0], 0), (high, wall[1], 3.1), without='-z'), PLASTER, WALL, 0.6)
        place.solid('wall.lobby', (low, wall[0], 0), (high, wall[1], 3.1))
    kerb = place.corner(low, 0, yaw=-90)
    for x in (-LOBBY, -0.85, 0.85, LOBBY):
        kerb.add(block((x - 0.05, -0.05, 0), (x + 0.05, 0.10, 3.0), 0.01), BRASS, np.array(STEEL) * 0.42, 0.5)
    kerb.add(block((-LOBBY, 0.0, 0), (LOBBY, 0.02, 3.0), without='-x+x-z+z'), GLASS, detail=0.05)
    kerb.solid('kerb', (-LOBBY, -0.05, 0), (LOBBY, 0.3, 3))
    place.lamp((low + 1.6, 0, 2.9), 95, DAYLIGHT, 'AREA', aim=(low + 1.6, 0, 0), size=(2.4, 1.6), spread=165)


def sliding_doors(wall, x, half, name):
    """Two leaves of glass; the game moves them."""
    for side, which in ((-1, 'left'), (1, 'right')):
        leaf, (a, b) = Mesh(), sorted((0, side * half))
        for x0, x1 in ((a, a + 0.07), (b - 0.07, b)):
            leaf.add(block((x0, -0.025, 0.01), (x1, 0.025, DOOR_HEIGHT - 0.02), 0.005), BRASS, np.array(STEEL) * 0.6)
        for z0, z1 in ((0.01, 0.16), (DOOR_HEIGHT - 0.1, DOOR_HEIGHT - 0.02)):
            leaf.add(block((a, -0.025, z0), (b, 0.025, z1), 0.005), BRASS, np.array(STEEL) * 0.6)
        leaf.add(block((a + 0.07, -0.005, 0.16), (b - 0.07, 0.005, DOOR_HEIGHT - 0.1)), GLASS)
        leaf.add(block((a + 0.12, -0.009, 1.32), (b - 0.12, 0.009, 1.40)), PAINT, STRIPE)
        door = wall.part(f'{name}.{which}', leaf, (x, 0.15, 0))
        door.solid('leaf', (a, -0.03, 0), (b, 0.03, DOOR_HEIGHT))
    wall.marker(f'{name}.doors', x, 0.15, DOOR_HEIGHT / 2, size=(2 * half, 0.3, DOOR_HEIGHT))
    wall.marker(f'{name}.before', x, 0.15, DOOR_HEIGHT / 2, size=(2 * half + 0.4, 3.0, DOOR_HEIGHT))
    for side in (-1, 1):
        wall.add(block((x + side * half - 0.05, -0.04, 0), (x + side * half + 0.05, 0.28, DOOR_HEIGHT), 0.01, without='-z'), BRASS, np.array(STEEL) * 0.6, 0.5)
    wall.add(block((x - half - 0.05, -0.06, DOOR_HEIGHT), (x + half + 0.05, 0.28, DOOR_HEIGHT + 0.2), 0.01), BRASS, np.array(STEEL) * 0.6, 0.5)


def backstage(place):
    """Where newcomers wait until somebody needs them; and how suitcases get above their heads."""
    x0, x1, deep = BACKSTAGE
    high = SOUTH - 0.25
    place.add(block((x0, deep, -0.1), (x1, high, 0), without='-z'), TERRAZZO, np.array(STONE) * 0.6, 0.4)
    place.ground('.tiles.arrivals', [(x0, deep, 0), (x1, deep, 0), (x1, high, 0), (x0, high, 0)], [(0, 1, 2, 3)])
    place.ground('.tiles.arrivals.sill', [(ARRIVALS - ARRIVALS_HALF, high, 0), (ARRIVALS + ARRIVALS_HALF, high, 0),
                                          (ARRIVALS + ARRIVALS_HALF, SOUTH, 0), (ARRIVALS - ARRIVALS_HALF, SOUTH, 0)], [(0, 1, 2, 3)])
    place.add(block((x0, deep, 2.7), (x1, high, 2.8), without='+z'), PLASTER, WHITE, 0.3)
    for name, low, top in (('back', (x0, deep - 0.2, 0), (x1, deep, 2.8)), ('west', (x0 - 0.2, deep - 0.2, 0), (x0, high, 2.8)),
                           ('east', (x1, deep - 0.2, 0), (x1 + 0.2, high, 2.8))):
        place.add(block(low, top, without='-z'), PLASTER, np.array(WALL) * 0.8, 0.4)
        place.solid(f'arrivals.{name}', low, top)
    picture(place.corner(ARRIVALS, deep, yaw=180), 0, 1.5, 0.75, 'airFar', STEEL)
    place.lamp((ARRIVALS, (deep + high) / 2, 2.6), 70, DAYLIGHT, 'AREA', aim=(ARRIVALS, (deep + high) / 2, 0), size=(2.4, 0.8), spread=165)
