"""What lies behind whoever has just arrived: the bus, which doesn't wait, and cars that have waited for years."""
import numpy as np

from kit.materials import *
from kit.shapes import block, box, turned

from bus import bus
from fittings import picture
from props import bench, dustbin

from .plan import *

ROAD, FAR, DECKS = 3.0, 12.5, (0.0, 2.7, 5.4)    # metres from the glass; the floors of the car park
WIDE = 34.0                                      # to both sides: one sees far along a kerb
CONCRETE = (0.36, 0.38, 0.42)


def kerbside(place):
    front = place.corner(KERB, 0, yaw=-90)
    front.add(block((-WIDE, 0.12, -0.12), (WIDE, ROAD - 0.12, 0), without='-z-x+x-y', grain='x'), PAVING, (0.9, 0.95, 1.05), 0.25)
    front.add(block((-WIDE, ROAD - 0.12, -0.14), (WIDE, ROAD, 0.012), without='-z-x+x'), PAINT, STRIPE, 0.15)
    front.add(block((-WIDE, ROAD, -0.3), (WIDE, FAR, -0.12), without='-z-x+x-y+y', grain='x'), ASPHALT, (0.8, 0.84, 0.95), 0.2)
    for x in np.arange(-WIDE + 1, WIDE, 3.0):
        front.add(block((x, 7.2, -0.12), (x + 1.5, 7.32, -0.116), without='-z-x+x-y+y'), PAINT, (0.6, 0.6, 0.58), 0.1)
    bus(place.corner(*front.point(0.9, ROAD + 0.25)[:2], -0.12, front.yaw), rear=-5.1)
    car_park(front.deeper(FAR))
    stop(front, -1.4, 2.3)
    bench(place, *front.point(-1.75, 0.62)[:2], yaw=front.yaw + 180)
    dustbin(place, *front.point(-3.0, 0.7)[:2])
    front.lamp((0, 1.6, 4.6), 300, DAYLIGHT, 'AREA', aim=(0, 3.2, 0), size=(9.0, 0.6), spread=165)


def car_park(front):
    """Nobody finds the floor where he left his."""
    random = np.random.default_rng(631)
    for z in DECKS:
        front.add(block((-WIDE, 0, z - 0.15), (WIDE, 0.2, z + 0.95), 0, without='-x+x'), PLASTER, CONCRETE, 0.15)
        front.add(block((-WIDE, 0.2, z - 0.15), (WIDE, 6, z), without='-x+x-y+y'), PLASTER, np.array(CONCRETE) * 0.7, 0.08)
        for x in np.arange(-WIDE + 1.5, WIDE - 2, 2.7):
            if random.random() < 0.7:
                car(front, x + random.uniform(0, 0.3), z, random)
        if z < DECKS[-1]:
            for x in np.arange(-WIDE + 4, WIDE, 8.1):
                front.add(block((x, 2.2, z + 2.30), (x + 1.6, 2.6, z + 2.48)), glowing('strip', (0.82, 0.92, 1.0), 2.6), detail=0.02)
    for x in np.arange(-WIDE, WIDE + 1, 8.1):
        front.add(block((x - 0.25, -0.06, -0.15), (x + 0.25, 0.4, DECKS[-1] + 0.95)), PLASTER, np.array(CONCRETE) * 0.9, 0.12)
    front.add(block((-WIDE, 6, -0.15), (WIDE, 6.2, DECKS[-1]), without='-x+x+y'), PLASTER, np.array(CONCRETE) * 0.4, 0.06)
    picture(front.deeper(-0.08), 1.2, 5.85, 6.0, 'airParking', None, depth=0.05)


def car(front, x, z, random):
    """Only its roof and windows show above the wall."""
    tint = ((0.45, 0.06, 0.05), (0.08, 0.20, 0.40), (0.60, 0.60, 0.58), (0.05, 0.055, 0.06), (0.52, 0.36, 0.08))[random.integers(5)]
    for (wide, deep, high), up, colour in (((1.7, 3.6, 0.62), 0.35, tint), ((1.42, 1.9, 0.44), 0.97, (0.04, 0.05, 0.07)), ((1.36, 1.6, 0.07), 1.38, tint)):
        front.add(box(wide, deep, high, without='-z+y').at(x + 0.9, 2.4, z + up), POLISHED, colour, 0.05)


def stop(front, x, y):
    front.add(turned(((0.14, 0), (0.14, 0.03), (0.035, 0.05), (0.035, 2.55), (0, 2.57)), 10).at(x, y), BRASS, STEEL, 0.3)
    picture(front.deeper(y - 0.04), x, 2.2, 0.62, 'airDrop', STEEL, 0.02)
