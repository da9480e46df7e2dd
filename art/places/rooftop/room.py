"""Terrace, parapets, the lift's house and the wall next door."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, swept, turned

from fittings import bottles, counter, picture, pierced, slate
from fronts import lettered, sash_window

from .paint import TERRACE
from .plan import *

MIDDLE = (WEST + EAST) / 2


def deck(place):
    """The dance floor has its own tiles, so that it can glow."""
    x0, y0 = FLOOR
    x1, y1 = x0 + TILE * TILES, y0 + TILE * TILES
    for a, b, c, d in ((LIP_WEST, SOUTH, x0, LIP_NORTH), (x1, SOUTH, EAST, LIP_NORTH), (x0, SOUTH, x1, y0), (x0, y1, x1, LIP_NORTH)):
        place.add(block((a, b, -0.1), (c, d, 0), without='-z+x-x+y-y', grain='x'), TERRACE)
    place.ground('.tiles', [(WEST, SOUTH - 0.3, 0), (EAST, SOUTH - 0.3, 0), (EAST, NORTH, 0), (WEST, NORTH, 0)], [(0, 1, 2, 3)])
    for a, b, c, d in ((x0 - 0.1, y0 - 0.1, x0, y1 + 0.1), (x1, y0 - 0.1, x1 + 0.1, y1 + 0.1), (x0, y0 - 0.1, x1, y0), (x0, y1, x1, y1 + 0.1)):
        place.add(block((a, b, -0.05), (c, d, 0.006), without='-z'), BRASS, GOLD, 0.6)


def parapets(place):
    wall = lambda x0, y0, x1, y1: parapet(place, x0, y0, x1, y1)
    edges = sorted((*OPENINGS, LETTERS_GAP))
    x = LIP_WEST
    for a, b in (*edges, (EAST, EAST)):
        if a > x + 0.05:
            wall(x, NORTH, a, LIP_NORTH)
        x = b
    wall(LIP_WEST, SOUTH, WEST, POOL[1] - 0.1)
    wall(LIP_WEST, POOL[3] + 0.1, WEST, NORTH)
    for a, b in edges:  # a step to stumble over
        place.add(block((a, LIP_NORTH - 0.12, -0.3), (b, LIP_NORTH, 0.05), 0.01, without='-z-x+x'), PLASTER, WHITEWASH, 0.7)


def parapet(place, x0, y0, x1, y1):
    place.add(block((x0, y0, -0.2), (x1, y1, PARAPET), without='-z'), PLASTER, WHITEWASH, 0.8)
    place.add(block((x0 - 0.04, y0 - 0.05, PARAPET), (x1 + 0.04, y1 + 0.04, PARAPET + 0.07), 0.012), PLASTER, np.array(WHITEWASH) * 0.8, 0.8)
    place.solid('parapet', (x0, y0, -0.5), (x1, y1, PARAPET + 0.07))
    if y1 - y0 < 0.6 < x1 - x0:
        planter(place, (x0 + x1) / 2, y0 - 0.24, x1 - x0 - 0.1)


def planter(place, x, y, wide):
    """Roses that smell of champagne."""
    place.add(block((x - wide / 2, y - 0.17, 0), (x + wide / 2, y + 0.17, 0.42), 0.012, without='-z'), WOOD, (0.42, 0.34, 0.40), 0.5)
    place.solid('planter', (x - wide / 2, y - 0.17, 0), (x + wide / 2, y + 0.2, 0.5))
    random = np.random.default_rng(int(abs(x) * 10))
    for i in range(max(3, int(wide * 6))):
        a, b, r = x + random.uniform(-0.48, 0.48) * wide, y + random.uniform(-0.1, 0.1), random.uniform(0.09, 0.17)
        place.add(turned(((0, -r), (r * 0.9, -r * 0.4), (r, r * 0.2), (0, r)), 6).at(a, b, 0.45 + random.uniform(0, 0.14)), PAINT,
                  np.array((0.035, 0.14, 0.07)) * random.uniform(0.7, 1.6), 0.2)
    for i in range(max(3, int(wide * 7))):
        a, b, r = x + random.uniform(-0.48, 0.48) * wide, y + random.uniform(-0.15, 0.15), random.uniform(0.035, 0.06)
        place.add(turned(((0, -r), (r, 0), (r * 0.7, r * 0.8), (0, r * 0.5)), 6).at(a, b, 0.60 + random.uniform(0, 0.08)), PAINT,
                  (PETAL, (0.9, 0.85, 0.86), (0.85, 0.08, 0.2))[i % 3], 0.15)


def lift_house(place):
    """The only solid thing up here. Newcomers wait round the corner of its cabin."""
    wall = place.corner(MIDDLE, SOUTH, yaw=180)
    lift, stairs, half = MIDDLE - LIFT, MIDDLE - STAIRS, (EAST - WEST) / 2
    openings = [(lift - LIFT_HALF, lift + LIFT_HALF, 0, DOOR_HEIGHT), (stairs - STAIRS_HALF, stairs + STAIRS_HALF, 0, 2.15)]
    pierced(wall, -half - 0.2, half + 0.2, HOUSE, 0.2, openings, PLASTER, NIGHTWALL, 0.8, without='+y-z+z', solid='wall.south')
    wall.add(block((-half - 0.2, -0.12, HOUSE - 0.05), (half + 0.2, 4, HOUSE + 0.14), 0.015), PLASTER, WHITEWASH, 0.5)
    wall.add(block((-half - 0.2, -0.03, 0), (half + 0.2, 0, 0.2), without='+y-z'), PLASTER, np.array(NIGHTWALL) * 0.5, 0.5)
    cabin(place)
    frame(wall, lift, LIFT_HALF, DOOR_HEIGHT, GOLD)
    frame(wall, stairs, STAIRS_HALF, 2.15, STEEL)
    for side, name in ((-1, 'left'), (1, 'right')):
        leaf = Mesh()
        x0, x1 = sorted((0, side * LIFT_HALF))
        leaf.add(block((x0, -0.025, 0.01), (x1, 0.025, DOOR_HEIGHT), 0.006), BRASS, (0.62, 0.47, 0.28))
        for z0, z1 in ((0.14, 1.02), (1.12, DOOR_HEIGHT - 0.12)):
            leaf.add(block((x0 + 0.12, -0.036, z0), (x1 - 0.12, 0.036, z1), 0.012), BRASS, (0.42, 0.30, 0.2))
            leaf.add(block((x0 + 0.4, -0.042, z0 + 0.06), (x1 - 0.4, 0.042, z1 - 0.06), 0.01), BRASS, GOLD)
        door = wall.part(f'lift.{name}', leaf, (lift, 0.27, 0))
        door.solid('leaf', (x0, -0.03, 0), (x1, 0.03, DOOR_HEIGHT))
    wall.marker('liftDoors', lift, 0.27, DOOR_HEIGHT / 2, size=(2 * LIFT_HALF, 0.3, DOOR_HEIGHT))
    wedding_sign(wall, lift, DOOR_HEIGHT + 0.26)
    lettered(wall, 'EXIT', (stairs, -0.06, 2.34), 0.2, 'green', 22, radius=0.011)
    picture(wall, lift + 1.6, 1.45, 0.62, 'roofMenu', GOLD)
    picture(wall, lift - 1.75, 1.75, 0.9, 'roofLift', GOLD, 0.02)
    slate(wall, lift - 3.1, 1.55)
    slate(wall, lift + 3.0, 1.55)
    for x in (lift - 1.2, lift + 1.2):
        sconce(wall, x, 1.95)
    tank(place)


def wedding_sign(wall, x, z, high=0.42):
    """It can be switched, and knocked."""
    strokes, wide = neon.lettering('Just Married', high, 'scripts')
    wall.part('sign.wedding', Mesh().add(neon.tubes(strokes, 0.021), NEON['pink']), (x, -0.1, z))
    wall.marker('signSpace', x, -0.1, z + high / 2, size=(wide, 0.12, high + 0.1))
    lamps = wall.place.groups['neon'][1]
    for out, power, towards in ((-0.25, 105, -1.2), (-0.2, 60, 0)):
        lamps.append(('AREA', wall.point(x, out, z + high / 2), power, PINK, wall.point(x, towards, z + high / 2 - (0.3 if towards else 0)), (wide, high), 170))


def frame(wall, x, half, high, tint):
    for side in (-1, 1):
        wall.add(block((x + side * half - 0.06, -0.05, 0), (x + side * half + 0.06, 0.22, high), 0.01, without='-z'), BRASS, tint, 0.6)
    wall.add(block((x - half - 0.06, -0.06, high), (x + half + 0.06, 0.22, high + 0.12), 0.01), BRASS, tint, 0.6)


def sconce(wall, x, z):
    wall.add(turned(((0, 0), (0.05, 0.02), (0.09, 0.16), (0.085, 0.17), (0, 0.13)), 10).at(x, -0.1, z), BRASS, GOLD, 0.3)
    wall.add(turned(((0, 0.1), (0.07, 0.12), (0.05, 0.2), (0, 0.22)), 8).at(x, -0.1, z), BULB, detail=0.1)
    wall.lamp((x, -0.3, z + 0.28), 32, WARM, size=0.08, glow=0.3)


def cabin(place):
    """Brass and mirrors, and room on both sides where nobody looks."""
    x0, x1, deep = CABIN
    south = SOUTH - 0.42
    place.add(block((x0, south - deep, -0.1), (x1, SOUTH, 0), without='-z'), LEATHER, (0.55, 0.08, 0.14), 0.7)
    place.ground('.carpet.lift', [(x0, south - deep, 0), (x1, south - deep, 0), (x1, south, 0), (x0, south, 0)], [(0, 1, 2, 3)])
    place.ground('.metal.sill', [(LIFT - LIFT_HALF, south, 0), (LIFT + LIFT_HALF, south, 0), (LIFT + LIFT_HALF, SOUTH - 0.3, 0),
                                 (LIFT - LIFT_HALF, SOUTH - 0.3, 0)], [(0, 1, 2, 3)])
    place.add(block((x0, south - deep, 2.35), (x1, SOUTH - 0.2, 2.45)), BRASS, GOLD, 0.4)
    for low, high, name in (((x0 - 0.1, south - deep - 0.1, 0), (x1 + 0.1, south - deep, 2.4), 'back'),
                            ((x0 - 0.1, south - deep, 0), (x0, SOUTH - 0.2, 2.4), 'west'),
                            ((x1, south - deep, 0), (x1 + 0.1, SOUTH - 0.2, 2.4), 'east')):
        place.add(block(low, high), WOOD, (0.42, 0.18, 0.16), 0.5)
        place.solid(f'cabin.{name}', low, high)
    for a, b in ((x0, LIFT - LIFT_HALF), (LIFT + LIFT_HALF, x1)):
        place.solid('cabin.front', (a, south, 0), (b, SOUTH - 0.2, 2.4))
    for x in np.linspace(LIFT - 0.9, LIFT + 0.9, 5):
        place.add(block((x - 0.02, south - deep, 0.1), (x + 0.02, south - deep + 0.03, 2.3)), BRASS, GOLD, 0.3)
    place.add(swept(((x0 + 0.3, south - deep + 0.08, 0.95), (x1 - 0.3, south - deep + 0.08, 0.95)), 0.02, 8), BRASS, GOLD, 0.3)
    place.lamp((LIFT, south - deep / 2, 2.25), 60, WARM, size=0.2, glow=0.3)
    # the stairs nobody takes on the way up
    a, b, low = STAIRS - STAIRS_HALF, STAIRS + STAIRS_HALF, SOUTH - 1.3
    place.add(block((a - 0.1, low, -0.1), (b + 0.1, SOUTH, 0), without='-z'), PAVING, (0.6, 0.6, 0.65), 0.6)
    place.ground('.metal.stairs', [(a, low, 0), (b, low, 0), (b, SOUTH - 0.3, 0), (a, SOUTH - 0.3, 0)], [(0, 1, 2, 3)])
    place.add(block((a - 0.1, low - 0.1, 0), (b + 0.1, low, 2.3), without='-y'), PAINT, (0.16, 0.19, 0.24), 0.6)
    place.solid('stairs.back', (a - 0.1, low - 0.1, 0), (b + 0.1, low, 2.3))
    for x in (a - 0.1, b):
        place.add(block((x, low, 0), (x + 0.1, SOUTH - 0.2, 2.3)), PLASTER, (0.36, 0.38, 0.42), 0.5)
        place.solid('stairs.side', (x, low, 0), (x + 0.1, SOUTH - 0.2, 2.3))
    place.add(block((a, low, 2.2), (b, SOUTH - 0.2, 2.3)), PLASTER, (0.3, 0.3, 0.34), 0.4)
    place.lamp((STAIRS, SOUTH - 0.7, 2.1), 22, GREEN, size=0.1)


def tank(place):
    """Every roof in the films has one."""
    x, y, z = -15.6, SOUTH - 2.2, HOUSE + 0.1
    for a in np.radians((45, 135, 225, 315)):
        place.add(swept(((x + 1.1 * np.cos(a), y + 1.1 * np.sin(a), z), (x + 0.95 * np.cos(a), y + 0.95 * np.sin(a), z + 1.5)), 0.05, 5), BRASS, IRON, 0.3)
    place.add(turned(((0, 1.45), (1.15, 1.45), (1.2, 1.6), (1.2, 3.5), (1.3, 3.52), (0, 4.5)), 18).at(x, y, z), WOOD, (0.34, 0.26, 0.30), 0.4)
    for h in (1.8, 2.5, 3.2):
        place.add(turned(((1.205, h), (1.22, h + 0.02), (1.205, h + 0.06)), 18).at(x, y, z), BRASS, IRON, 0.2)


def next_door(place):
    """Somebody lives there, and has complained."""
    wall = place.corner(EAST, (SOUTH + NORTH) / 2, yaw=90)
    half = (NORTH - SOUTH) / 2 + 0.35
    wall.add(block((-half, 0, -0.2), (half, 0.3, 9.0), grain='x', without='+y-z'), BRICK, (0.62, 0.50, 0.72), 0.6)
    wall.add(block((-half, -0.15, 8.8), (half, 0.3, 9.05), 0.02), PLASTER, (0.4, 0.38, 0.48), 0.3)
    wall.solid('wall.east', (-half, 0, -0.5), (half, 0.3, 6))
    for i, (x, z, lit) in enumerate(((-4.4, 3.6, True), (-2.2, 3.6, False), (4.4, 3.6, False), (-4.4, 6.3, False), (4.4, 6.3, True), (-2.2, 6.3, True))):
        sash_window(wall, x, z, lit, i, 0)
    picture(wall, 1.2, 6.0, 3.6, 'roofAd', frame=(0.10, 0.10, 0.16), depth=0.06)
    wall.lamp((1.2, -1.3, 7.6), 130, WARM, 'SPOT', aim=(1.2, 0, 6.0), size=0.1, spread=95)


def bar(place):
    """Free drinks, says the invitation that you don't have."""
    y0, y1 = BAR_Y
    wall = place.corner(EAST, (y0 + y1) / 2, yaw=90)
    half, front, back = (y1 - y0) / 2, BAR_X[0] - EAST, BAR_X[1] - EAST
    counter(wall, -half, half, front, back, BAR_TOP, (0.26, 0.20, 0.30), (0.62, 0.16, 0.34), pitch=0.8)
    wall.add(block((-half, -0.34, 0), (half, 0, 0.95), without='-z+y'), WOOD, (0.50, 0.13, 0.28), 0.6)
    wall.add(block((-half - 0.05, -0.38, 0.95), (half + 0.05, 0, 1.0), 0.01, without='+y'), WOOD, (0.26, 0.20, 0.30), 0.6)
    wall.solid('backBar', (-half, -0.36, 0), (half, 0, 1.0))
    random = np.random.default_rng(12)
    for z in (1.0, 1.42, 1.84):
        if z > 1:
            wall.add(block((-half + 0.1, -0.24, z - 0.03), (half - 0.1, 0, z)), GLASS, (0.6, 1.2, 1.4), 0.4)
        bottles(wall, random, -half + 0.2, half - 0.2, -0.13, z)
    wall.add(block((-half + 0.05, -0.02, 1.0), (half - 0.05, 0, 2.25), without='+y'), glowing('backlight', (0.10, 0.60, 0.85), 0.55))
    wall.place.lamps.append(('AREA', wall.point(0, -0.3, 1.6), 95, CYAN, wall.point(0, -2, 1.3), (2 * half, 1.0), 170))
    lettered(wall, 'Free Drinks', (0, -0.12, 2.45), 0.42, 'blue', 110, face='scripts', radius=0.02)
