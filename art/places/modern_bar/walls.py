"""What hangs on the walls, inside and outside, and from the ceiling."""
import numpy as np

from kit.materials import *
from kit.prints import printed
from kit.shapes import Shape, block, turned

from fittings import picture, slate
from fronts import house, lantern, lettered

from .plan import *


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
    picture(back, 1.35, 1.72, 0.52, 'band')
    picture(counter_side, 3.3, 1.95, 0.55, 'menu')
    for wall, x, z, cords in ((counter_side, 4.35, 1.85, 0), (bar.corner(-2.96, 3.45, yaw=90), 0, 2.05, CEILING - 2.41)):
        slate(wall, x, z, cords=cords)
        wall.lamp((x, -0.55, z + 0.8), 55, WARM, 'SPOT', aim=(x, 0, z), size=0.06, spread=75)
    cue_rack(bar)
    picture(booth_side, 0.46, 1.95, 1.0, 'mirror')
    picture(booth_side, 4.05, 1.9, 0.58, 'rules')
    for x, name in ((-2.45, 'portrait0'), (-1.25, 'portrait1'), (2.2, 'portrait2'), (2.75, 'portrait3')):
        picture(booth_side, x, 1.85, 0.36, name)
    picture(booth_side, 3.45, 1.9, 0.58, 'coldBeer')
    street_side = bar.corner(WEST, 0, yaw=-90)
    picture(street_side, -1.22, 1.75, 0.34, 'fightNight')
    lettered(street_side, 'EXIT', (0, -0.07, 2.56), 0.16, 'red', 10, radius=0.010)
    bar.lamp((-4.3, SOUTH + 0.75, 1.0), 22, AMBER, size=0.3)  # the jukebox glows


def cue_rack(bar):
    low, high = RACK[0] - 0.08, RACK[-1] + 0.08
    bar.add(block((EAST - 0.13, low, 0.25), (EAST, high, 0.3), 0.008, without='+x'), WOOD, MAHOGANY)
    for z in (0.7, 1.45):
        bar.add(block((EAST - 0.085, low, z), (EAST, high, z + 0.04), 0.008, without='+x'), WOOD, MAHOGANY)
        for y in np.append(np.array(RACK) - 0.06, high - 0.02):
            bar.add(block((EAST - 0.125, y - 0.012, z), (EAST - 0.08, y + 0.012, z + 0.04), 0.004), WOOD, MAHOGANY, 0.5)


def dart_board(wall, x, z):
    wall.add(block((x - 0.42, -0.03, z - 0.42), (x + 0.42, 0, z + 0.42), 0.01, without='+y'), WOOD, EBONY)
    disc = turned(((0.225, 0), (0.225, 0.035), (0, 0.036)), 32).at(0, 0, 0, pitch=90)
    face = disc[-1]
    face.uv = np.column_stack((0.5 + face.points[:, 0] / 0.45, 0.5 - face.points[:, 2] / 0.45))
    wall.add(Shape(disc[:-1]).at(x, -0.03, z), PAINT, IRON, 0.4)
    wall.add(Shape([face]).at(x, -0.03, z), printed('darts'), detail=1.2)
    wall.lamp((x, -0.5, z + 0.75), 60, WARM, 'SPOT', aim=(x, 0, z), size=0.05, spread=60)


def facade(bar):
    """The bar as the street sees it: one more floor and the sign."""
    front = bar.corner(WEST - 0.25, 0, yaw=90)
    house(bar.corner(WEST - 0.25, 0, CEILING, yaw=90), NORTH - SOUTH + 0.5, 3.6, floors=(0.95,), lit=0.7, seed=3)
    lettered(front, 'Last Orders', (0, -0.15, 2.95), 0.55, 'pink', 170, face='scripts', radius=0.024, part='ModernBar')
    lettered(front, 'THE MODERN BAR', (0, -0.12, 2.66), 0.16, 'blue', 30, radius=0.011)
    lettered(front, 'OPEN', (-2.1, 0.05, 1.7), 0.24, 'red', 14, radius=0.012)
    for x in (-1.25, 1.25):
        lantern(front, x, 2.15)
