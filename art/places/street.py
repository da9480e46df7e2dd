"""The street at night, as it is seen from a bar's door and windows and walked on before the fight."""
import numpy as np

from kit.materials import *
from kit.shapes import block, rod, swept, turned

KERB, FAR_KERB, FAR_FRONT = 2.95, 9.2, 11.7  # distances from the bar's front
LENGTH = 16.0


def outside(place, front, fronts):
    """Pavement, road and the houses opposite, west of `front`; `fronts` are the neighbours' walls along y."""
    x = lambda distance: front - distance
    place.add(block((x(KERB), -LENGTH, -0.12), (x(0), LENGTH, 0), without='-z+x+y-y', grain='y'), PAVING, detail=0.6)
    place.add(block((x(FAR_KERB), -LENGTH, -0.3), (x(KERB), LENGTH, -0.12), without='-z+x-x+y-y', grain='y'), ASPHALT, detail=0.4)
    place.add(block((x(FAR_FRONT), -LENGTH, -0.12), (x(FAR_KERB), LENGTH, 0), without='-z-x+y-y', grain='y'), PAVING, detail=0.3)
    for y in np.arange(-LENGTH + 1, LENGTH, 3.0):
        place.add(block((x(6.15), y, -0.12), (x(6.03), y + 1.5, -0.118), without='-z'), PAINT, (0.5, 0.48, 0.42), 0.3)
    for low, high in fronts:
        place.add(block((front, low, 0), (front + 0.25, high, 6.5), grain='y', without='+x-z+z'), BRICK, (0.8, 0.72, 0.7), 0.4)
        place.solid('wall.neighbour', (front, low, 0), (front + 0.4, high, 4))
    place.add(block((x(FAR_FRONT) - 0.25, -LENGTH, 0), (x(FAR_FRONT), LENGTH, 9), grain='y', without='-x-z+z'), BRICK, (0.55, 0.55, 0.65), 0.25)
    place.ground('.street', [(x(KERB), -LENGTH, 0), (x(0), -LENGTH, 0), (x(0), LENGTH, 0), (x(KERB), LENGTH, 0)], [(0, 1, 2, 3)])
    place.solid('bound.road', (x(KERB) - 0.3, -LENGTH, 0), (x(KERB), LENGTH, 3))
    for y in (-6.2, 6.2):
        place.solid('bound.pavement', (x(KERB), y, 0), (x(0), y + np.sign(y) * 0.3, 3))
    for y in (-7.0, 7.5):
        street_lamp(place, x(KERB - 0.3), y)


def street_lamp(place, x, y):
    place.add(turned(((0.11, 0), (0.1, 0.3), (0.05, 0.4), (0.04, 3.9)), 10).at(x, y, 0), PAINT, IRON, 0.3)
    place.add(swept(((x, y, 3.85), (x, y, 4.1), (x - 0.25, y, 4.3), (x - 0.7, y, 4.3)), 0.03, 6), PAINT, IRON, 0.3)
    place.add(turned(((0.12, 0), (0.13, 0.03), (0.05, 0.12)), 10).at(x - 0.72, y, 4.18), BULB, detail=0.1)
    place.lamp((x - 0.72, y, 4.1), 260, (1.0, 0.66, 0.36), 'SPOT', aim=(x - 0.72, y, 0), size=0.12, spread=150, glow=0.7)
