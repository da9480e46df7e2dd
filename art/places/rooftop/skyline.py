"""What one sees from up here, and what one sees on the way down."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.shapes import block, draped, from_afar, sheet, swept, turned

from .paint import AVENUE, NIGHT, TOWERS
from .plan import *

CENTRE = ((WEST + EAST) / 2, (SOUTH + NORTH) / 2)
ROOFS = glowing('roofs', (0.055, 0.035, 0.105), 1.0)  # they have the sky's colour, and nobody bakes them
SIGNS = (('LAST ORDERS', -19.5, 25.2, 9.4, 1.9, 'red'), ('HOTEL', -3, 26.9, 7.4, 2.1, 'blue'), ('Pizza', -38, 8.4, 3.9, 2.3, 'amber'),
         ('CASINO', 10, 9.9, -2.6, 1.5, 'green'))
LIT = (0.20, 0.20, 0.20)                         # a quarter of it is how bright it looks
BLOCKS = (                                       # x, y of the front's middle, width, depth, height over the roof
    (-38, 18, 9, 9, 3.5), (-28.5, 19, 8, 9, -5), (-19.5, 19, 8, 9, 1.2), (-10.5, 19, 8.5, 9, -7.5), (-1.5, 19, 8, 9, 4.0), (7.5, 19, 8, 9, -3),
    (17, 18, 9, 9, 8),
    (-33, 30, 10, 9, 13), (-21, 32, 9, 9, 9), (-12, 34, 6, 8, 17), (-2, 31, 8, 8, 7), (9, 31, 11, 9, 14), (-44, 22, 8, 9, 8), (22, 26, 8, 8, 11),
    (-34, -2, 9, 9, -4), (-35, -12, 9, 8, 5), (-36, -23, 9, 8, 1), (-46, -7, 8, 14, 12))


def skyline(place):
    sky(place, 50.0)
    x, y = CENTRE
    road = block((-52, -0.5, STREET - 0.1), (30, 15.5, STREET), without='-z+x-x+y-y', grain='x')
    place.backdrop.add(road, AVENUE, LIT)
    place.backdrop.add(block((-30, -30, STREET - 0.12), (WEST, 0.5, STREET - 0.02), without='-z+x-x+y-y', grain='y'), AVENUE, LIT)
    random = np.random.default_rng(9)
    for bx, by, wide, deep, high in BLOCKS:
        tint = np.array(LIT) * random.uniform(0.75, 1.25) * (1, random.uniform(0.9, 1.05), random.uniform(0.9, 1.3))
        place.backdrop.add(block((bx - wide / 2, by - deep / 2, STREET), (bx + wide / 2, by + deep / 2, high), grain='x', without='-z+z'), TOWERS, tint)
        place.backdrop.add(block((bx - wide / 2 - 0.2, by - deep / 2 - 0.2, high), (bx + wide / 2 + 0.2, by + deep / 2 + 0.2, high + 0.35),
                                 without='-z'), ROOFS, detail=0.01)
        for _ in range(2):
            a, b = bx + random.uniform(-0.3, 0.3) * wide, by + random.uniform(-0.3, 0.1) * deep
            place.backdrop.add(block((a - 0.7, b - 0.7, high + 0.3), (a + 0.7, b + 0.7, high + random.uniform(1, 2.2))), ROOFS, (0.7, 0.7, 0.8), 0.01)
        if high > 7:
            place.backdrop.add(block((bx - 0.05, by - 0.05, high), (bx + 0.05, by + 0.05, high + 4)), PAINT, (0.03, 0.03, 0.05), 0.01)
            place.backdrop.add(turned(((0, -0.18), (0.18, 0), (0, 0.18)), 6).at(bx, by, high + 4), NEON['red'])
    with from_afar():
        signs(place)
        for i in range(26):  # cars: two lamps and a dot of colour each
            ax, way = random.uniform(-45, 22), i % 2
            ay = 5.6 + 3.6 * way
            car(place, ax, ay, way, random)
    # the own house, for whoever looks down its front
    place.backdrop.add(sheet(LIP_NORTH * 0 + EAST - LIP_WEST, -STREET - 0.4).at(yaw=180).at((LIP_WEST + EAST) / 2, LIP_NORTH, STREET), TOWERS,
                       np.array(LIT) * 0.9)
    place.backdrop.add(sheet(LIP_NORTH + 14, -STREET - 0.4).at(yaw=90).at(LIP_WEST, -7, STREET), TOWERS, np.array(LIT) * 0.9)


def signs(place):
    """What the others sell."""
    for text, x, y, z, high, colour in SIGNS:
        strokes, wide = neon.lettering(text, high, 'scripts' if text.islower() or text == 'Pizza' else 'futuram')
        place.backdrop.add(neon.tubes(strokes, 0.085, 4).at(x, y, z + 0.7), NEON[colour])
        for at in np.linspace(-wide / 2, wide / 2, 5):
            place.backdrop.add(swept(((x + at, y + 0.15, z), (x + at, y + 0.15, z + high + 0.8)), 0.04, 3), ROOFS)


def car(place, x, y, way, random):
    tint = np.array(((0.5, 0.06, 0.05), (0.08, 0.16, 0.4), (0.5, 0.5, 0.55), (0.6, 0.42, 0.05), (0.05, 0.05, 0.06))[random.integers(5)]) * 0.5
    place.backdrop.add(block((x - 2.1, y - 0.9, STREET + 0.2), (x + 2.1, y + 0.9, STREET + 1.0), 0.15), PAINT, tint, 0.02)
    place.backdrop.add(block((x - 1.1, y - 0.75, STREET + 1.0), (x + 0.8, y + 0.75, STREET + 1.5), 0.15), PAINT, tint * 0.4, 0.02)
    ahead = 1 if way else -1
    for side in (-0.6, 0.6):
        place.backdrop.add(block((x + ahead * 2.1, y + side - 0.2, STREET + 0.5), (x + ahead * 2.2, y + side + 0.2, STREET + 0.8)), BULB)
        place.backdrop.add(block((x - ahead * 2.1, y + side - 0.2, STREET + 0.5), (x - ahead * 2.2, y + side + 0.2, STREET + 0.8)), NEON['red'])


def sky(place, radius):
    """One turn of picture round everything."""
    sides, low, high = 32, -16.0, 34.0
    angles = np.linspace(0, 2 * np.pi, sides + 1)
    ring = np.column_stack((np.cos(angles), np.sin(angles)))
    horizon = draped(ring * radius + CENTRE, low, high)
    horizon[0].uv = np.column_stack((np.tile(np.linspace(0, 1, sides + 1), 2), np.repeat((1.0, 0.02), sides + 1)))
    top = turned(((radius, 0), (0, radius * 0.3)), sides).inside_out().at(*CENTRE, high)
    top[0].uv = np.tile((0.7, 0.01), (len(top[0].points), 1))
    place.backdrop.add(horizon + top, NIGHT, (0.30, 0.30, 0.30))
