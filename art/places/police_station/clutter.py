"""Coats, cartons and posters: nobody has tidied up since the first complaint."""
import numpy as np

from kit.materials import *
from kit.shapes import block, lofted, swept, turned

from fittings import picture

from .plan import *

CARTON = (0.50, 0.34, 0.17)
COATS = ((0.035, 0.055, 0.12), (0.30, 0.20, 0.10), (0.05, 0.06, 0.055))


def clutter(place):
    coats(place.corner(-1.55, -6, yaw=180))
    for x, y, yaw, count in ((8.45, -3.05, 8, 2), (2.05, 5.2, -12, 1), (-5.3, 5.0, 14, 3)):
        cartons(place, x, y, yaw, count)
    for x, y in ((1.0, -2.75), (3.5, -4.2), (2.1, 1.75)):
        paper_bin(place, x, y)
    posters(place)


def coats(wall):
    """On a row of hooks, where one waits long enough to forget them."""
    wall.add(block((-0.75, -0.03, 1.78), (0.75, 0, 1.9), 0.008, without='+y'), WOOD, OAKEN, 0.5)
    for i, x in enumerate((-0.56, -0.19, 0.19, 0.56)):
        wall.add(swept(((x, -0.02, 1.86), (x, -0.1, 1.85), (x, -0.12, 1.90)), 0.009, 5), BRASS, GOLD, 0.1)
        if i < 3:
            wall.add(coat(i).at(x, -0.115, 1.86), LEATHER, COATS[i], 0.6)


def coat(seed, long=1.0):
    """Hung by its loop: narrow shoulders, folds that deepen towards the hem."""
    around = np.linspace(0, 2 * np.pi, 25)[:-1]
    rings = []
    for t in np.linspace(0, 1, 8):
        wide, deep = 0.05 + 0.13 * min(t * 5, 1) + 0.03 * t, 0.03 + 0.045 * min(t * 4, 1) + 0.02 * t
        fold = 1 + (0.05 + 0.13 * t) * np.sin(around * 7 + seed * 2 + t)
        rings.append(np.column_stack((wide * np.cos(around) * fold, deep * np.sin(around) * fold, np.full(len(around), -long * t))))
    sleeves = [swept(((side * 0.15, 0, -0.13), (side * 0.205, -0.01, -0.32), (side * 0.20, -0.035, -0.66)), (0.05, 0.052, 0.042), 8) for side in (-1, 1)]
    return lofted(rings[::-1]) + sleeves[0] + sleeves[1]


def cartons(place, x, y, yaw, count):
    """Evidence. Some of it is still warm."""
    for i in range(count):
        spot = place.corner(x + 0.03 * i, y, i * 0.34, yaw=yaw + i * 13)
        spot.add(block((-0.25, -0.19, 0), (0.25, 0.19, 0.28), 0.004, without='-z'), PAINT, CARTON, 0.6)
        spot.add(block((-0.26, -0.2, 0.26), (0.26, 0.2, 0.34), 0.004), PAINT, np.array(CARTON) * 1.15, 0.6)
        picture(spot.deeper(-0.19), 0, 0.14, 0.34, 'noticeEvidence', None, depth=0.002)
    place.solid('cartons', (x - 0.28, y - 0.24, 0), (x + 0.31, y + 0.24, 0.34 * count))


def paper_bin(place, x, y):
    """He who threw never hit."""
    place.add(turned(((0, 0), (0.11, 0), (0.145, 0.30), (0.15, 0.31), (0.138, 0.30), (0.10, 0.05), (0, 0.05)), 14).at(x, y), BRASS, (0.17, 0.22, 0.20), 0.5)
    random = np.random.default_rng(int(abs(x * 7 + y * 3)))
    for i in range(7):
        ball = turned(((0, -0.035), (0.03, -0.02), (0.038, 0.008), (0.02, 0.032), (0, 0.036)), 6).at(yaw=random.uniform(0, 90), pitch=random.uniform(0, 90))
        out, angle = (random.uniform(0.2, 0.5), random.uniform(0, 6.3)) if i < 4 else (0.05, i * 2.1)
        place.add(ball.at(x + out * np.cos(angle), y + out * np.sin(angle), 0.035 if i < 4 else 0.27), PAINT, (0.74, 0.72, 0.62), 0.1)


def posters(place):
    south, north, east = place.corner(0, -6, yaw=180), place.corner(0, 6), place.corner(9, 0, yaw=90)
    picture(south, 5.25, 2.25, 0.62, 'posterTruncheon', None, depth=0.006, lean=-2)
    picture(north, -1.55, 3.2, 0.86, 'posterDays', IRON)
    picture(south, 0.1, 1.95, 0.5, 'posterCoffee', None, depth=0.006, lean=3)
    picture(east, 3.35, 2.3, 0.62, 'posterMonth', OAKEN)
