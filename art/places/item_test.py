"""A bright workshop for whoever tries things out: a ramp, stairs up to a landing, tables, and a store with shelves for one of everything."""
import numpy as np

from kit.materials import *
from kit.place import Place
from kit.shapes import block, cut_out, rod, swept, turned

import fittings

HALF, CEILING = 5.0, 4.2
EAST, NORTH, SOUTH = 14.0, 3.0, -HALF  # walls of the store, which begins where the hall ends
DOOR = (-4.2, -1.4)
SHELVES = (0.86, 1.42)
STEPS, RISER, TREAD = 8, 0.18, 0.30


def build(**quality):
    hall = Place('ItemTestScene', air=((-HALF + 0.2, -HALF + 0.2, 0.12), (EAST - 0.2, HALF - 0.2, 3.8)), probes=(17, 9, 5), texels=1536)
    walls(hall)
    store(hall)
    ramp(hall, -3.9)
    stairs(hall, 2.9)
    for x in (-1.2, 1.2):
        table(hall, x, 1.6)
    glazed_frame(hall, 0, 2.75)
    for x in (-2.6, 0.0, 2.6):
        for y in (-2.2, 1.8):
            lamp(hall, x, y)
    for i in range(4):
        hall.marker('player.', -1.5 + i, -3.4, 0, 0)
    hall.marker('outside', 0, -3.4, 0, 0)
    hall.marker('thirdPersonCamera', -3.8, -4.2, 2.4, 40, pitch=-15)
    hall.marker('fightArea', 0, -0.6, 1, 0, size=(6, 5, 2))
    hall.marker('streetSide', 0, -0.6, 1, 0, size=(8, 8, 2))
    hall.marker('enemySpawn', 4.2, -4.2, 0, -45)
    hall.marker('outTheBar', 4.2, -4.2, 0.9, 0, size=(1, 1, 1.8))
    for i, x in enumerate((-1.5, -1.2, -0.9, 0.9, 1.2, 1.5)):
        hall.marker('bottle.' if i % 2 else 'pint.', x, 1.5, 0.80)
    for x in (-2.6, 2.0):
        hall.marker('chair.', x, 0.5, 0, 0)
        hall.marker('stool.', x, -0.8)
    for i in range(4):
        hall.marker('spot.', -2.7 + i * 1.8, 3.75, 0, 180)
    hall.build(**quality)


def walls(hall):
    hall.add(block((-HALF, -HALF, -0.1), (HALF, HALF, 0), grain='x', without='-z-x+x-y+y'), PLANKS, (1.0, 1.0, 1.0))
    hall.add(block((-HALF, -HALF, CEILING), (HALF, HALF, CEILING + 0.1), grain='x', without='+z-x+x-y+y'), PLASTER, detail=0.4)
    for yaw, wall, tint in ((0, BRICK, (1.1, 1.0, 0.95)), (90, PLASTER, TEAL), (180, BRICK, (1.1, 1.0, 0.95)), (270, PLASTER, TEAL)):
        side = hall.corner(0, 0, yaw=yaw)
        for left, right in ((-HALF, -DOOR[1]), (-DOOR[0], HALF)) if yaw == 90 else ((-HALF, HALF),):
            wall_of(side, left, right, HALF, wall, tint)
    hall.ground('', [(-HALF, -HALF, 0), (HALF, -HALF, 0), (HALF, HALF, 0), (-HALF, HALF, 0)], [(0, 1, 2, 3)])
    back = hall.corner(0, HALF)
    for x, name in ((-2.9, 'fightNight'), (-1.6, 'rules'), (1.6, 'coldBeer'), (2.9, 'menu')):
        fittings.picture(back, x, 2.0, 0.75, name)


def wall_of(side, left, right, y, paint, tint):
    side.add(block((left, y, 0), (right, y + 0.2, CEILING), grain='x', without='+y-z+z'), paint, np.minimum(tint, 1))
    side.add(block((left, y - 0.03, 0), (right, y, 0.16), without='+y-z'), WOOD, WALNUT, 0.5)
    side.solid('wall', (left, y, 0), (right, y + 0.2, CEILING))


def store(hall):
    """Shelves round three walls; in the middle what things are tried on."""
    hall.add(block((HALF, SOUTH, -0.1), (EAST, NORTH, 0), grain='x', without='-z-x+x-y+y'), PLANKS, (1.0, 1.0, 1.0))
    hall.add(block((HALF, SOUTH, CEILING), (EAST, NORTH, CEILING + 0.1), grain='x', without='+z-x+x-y+y'), PLASTER, detail=0.4)
    hall.ground('.store', [(HALF, SOUTH, 0), (EAST, SOUTH, 0), (EAST, NORTH, 0), (HALF, NORTH, 0)], [(0, 1, 2, 3)])
    middle, half = (HALF + EAST) / 2, (EAST - HALF) / 2
    for yaw, x, y, reach in ((0, middle, NORTH, half), (90, EAST, (NORTH + SOUTH) / 2, (NORTH - SOUTH) / 2), (180, middle, SOUTH, half)):
        side = hall.corner(x, y, yaw=yaw)
        wall_of(side, -reach, reach, 0, PLASTER, (0.11, 0.20, 0.25))
        for z in SHELVES:
            shelf(side, -reach + 0.45, reach - 0.45, z)
    for x in (6.6, 9.5, 12.4):
        for y in (-3.0, 1.0):
            lamp(hall, x, y)
    tank(hall, 9.5, -0.6)
    target(hall, 12.3, -1.0)
    hall.marker('fire', 6.9, 0.4, 0)
    hall.marker('floor', EAST - 0.6, -3.5, 0, 180)


def shelf(side, left, right, z):
    side.add(block((left, -0.36, z - 0.035), (right, 0, z), 0.006, grain='x', without='+y'), WOOD, OAK)
    for x in np.arange(left + 0.3, right, 1.2):
        side.add(block((x - 0.015, -0.28, z - 0.16), (x + 0.015, 0, z - 0.035), 0.004, without='+y+z'), PAINT, IRON, 0.4)
    side.solid('shelf', (left, -0.36, z - 0.035), (right, 0, z))
    side.marker('shelf.', left, -0.18, z, size=(right - left, 0.36, 0.36))


def tank(hall, x, y):
    """Water to throw things into."""
    long, wide, high = 0.9, 0.5, 0.8
    hall.add(block((x - long, y - wide, 0), (x + long, y + wide, 0.12), 0.01, without='-z'), PAINT, IRON)
    for a, b in (((-long, -wide), (long, -wide + 0.02)), ((-long, wide - 0.02), (long, wide)), ((-long, -wide), (-long + 0.02, wide)),
                 ((long - 0.02, -wide), (long, wide))):
        low, top = (x + a[0], y + a[1], 0.12), (x + b[0], y + b[1], high)
        hall.add(block(low, top, 0.004), CLEAR_GLASS)
        hall.solid('tank', (low[0], low[1], 0), top)
    hall.solid('tank.floor', (x - long, y - wide, 0), (x + long, y + wide, 0.12))
    hall.marker('tank', x, y, 0.40, size=(2 * long - 0.06, 2 * wide - 0.06, 0.52))


def target(hall, x, y):
    """For whoever throws or shoots; it faces the door."""
    for i, tint in enumerate((CREAM, OXBLOOD, CREAM, OXBLOOD, GOLD)):
        disc = turned(((0, 0), (0.6 - i * 0.12, 0), (0.6 - i * 0.12, 0.05 + i * 0.004), (0, 0.05 + i * 0.004)), 28)
        hall.add(disc.at(pitch=90).at(yaw=90).at(x, y, 1.35), PAINT, tint, 0.6)
    for side in (-0.35, 0.35):
        hall.add(swept(((x + 0.35, y + side, 0), (x + 0.02, y + side * 0.5, 1.5)), (0.025, 0.025), 6), WOOD, WALNUT, 0.4)
    hall.solid('target', (x - 0.06, y - 0.55, 0.8), (x + 0.02, y + 0.55, 1.9))
    hall.marker('target', x - 0.07, y, 1.35, 90)


def ramp(hall, x):
    low, high, top, half = -2.6, 1.9, 1.44, 0.8
    slope = cut_out(((0, 0), (high - low, 0), (high - low, top)), half * 2)
    hall.add(slope.at(yaw=-90).at(x + half, low, 0), WOOD, OAK)
    hall.ground('.ramp', [(x - half, low, 0), (x + half, low, 0), (x + half, high, top), (x - half, high, top)], [(0, 1, 2, 3)])
    landing(hall, x - half, x + half, high, top)


def stairs(hall, x):
    half, low = 0.8, -0.5
    for i in range(STEPS):
        step = ((x - half, low + i * TREAD, 0), (x + half, low + STEPS * TREAD, (i + 1) * RISER))
        hall.add(block((step[0][0], step[0][1], 0), (step[1][0], step[0][1] + TREAD, (i + 1) * RISER), 0.012, grain='x'), WOOD, OAK)
        hall.solid('ground.stairs', *step)
    landing(hall, x - half, x + half, low + STEPS * TREAD, STEPS * RISER)


def landing(hall, x0, x1, y0, top):
    hall.add(block((x0, y0, 0), (x1, y0 + 1.3, top), 0.01, grain='x', without='-z'), WOOD, WALNUT)
    hall.solid('ground.landing', (x0, y0, 0), (x1, y0 + 1.3, top))


def table(hall, x, y):
    hall.add(block((x - 0.6, y - 0.35, 0.75), (x + 0.6, y + 0.35, 0.80), 0.012), WOOD, MAHOGANY)
    for sx in (-0.52, 0.52):
        for sy in (-0.28, 0.28):
            hall.add(rod(0.03, 0.75, 8).at(x + sx, y + sy, 0), WOOD, WALNUT, 0.5)
    hall.solid('table', (x - 0.6, y - 0.35, 0.7), (x + 0.6, y + 0.35, 0.80))


def glazed_frame(hall, x, y):
    """Holds a pane to throw things through."""
    for side in (-1, 1):
        hall.add(block((x + side * 0.55, y - 0.05, 0), (x + side * 0.65, y + 0.05, 2.3), 0.01), WOOD, MAHOGANY, 0.6)
        hall.solid('frame.post', (x + side * 0.55, y - 0.05, 0), (x + side * 0.65, y + 0.05, 2.3))
    for z in (0.6, 2.2):
        hall.add(block((x - 0.56, y - 0.05, z), (x + 0.56, y + 0.05, z + 0.1), 0.01), WOOD, MAHOGANY, 0.6)
    hall.solid('frame.sill', (x - 0.56, y - 0.05, 0.6), (x + 0.56, y + 0.05, 0.7))
    hall.marker('pane.', x, y, 0.7, 0)


def lamp(hall, x, y):
    hall.add(block((x - 0.6, y - 0.09, CEILING - 0.08), (x + 0.6, y + 0.09, CEILING), 0.01, without='+z'), BRASS, STEEL, 0.3)
    hall.add(block((x - 0.55, y - 0.05, CEILING - 0.095), (x + 0.55, y + 0.05, CEILING - 0.08)), BULB, detail=0.1)
    hall.lamp((x, y, CEILING - 0.12), 260, (1.0, 0.84, 0.66), 'AREA', aim=(x, y, 0), size=(1.1, 0.1), glow=0.5)
