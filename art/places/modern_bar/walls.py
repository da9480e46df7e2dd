"""What hangs on the walls, inside and outside, and from the ceiling."""
import numpy as np

from kit import prints
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, swept, turned

from fronts import house, lantern, lettered, poster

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
