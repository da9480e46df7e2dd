"""Walls, windows towards the street, and the garage that nobody enters twice."""
import numpy as np

from kit.materials import *
from kit.prints import printed
from kit.shapes import block, seal, sheet, swept, turned

import grey
import street
from fittings import picture, pierced
from fronts import doorway

from .paint import GLAZED, TERRAZZO
from .plan import *

DADO = 1.5
BLINDS = ((-5.4, -1.5), (1.5, 5.4))              # along the street wall, and along the one behind it
SILL, LINTEL = 1.25, 3.5


def shell(place):
    for i, (x0, y0, x1, y1) in enumerate(PLAN.rooms):
        place.add(block((x0, y0, -0.1), (x1, y1, 0), grain='x', without='-z-x+x-y+y'), TERRAZZO, ((0.8, 0.84, 0.88), (0.8, 0.8, 0.8), (0.42, 0.40, 0.38))[i])
        place.ground(('.tiles.lobby', '.tiles', '.street.garage')[i], [(x0, y0, 0), (x1, y0, 0), (x1, y1, 0), (x0, y1, 0)], [(0, 1, 2, 3)])
        place.add(block((x0, y0, CEILING), (x1, y1, CEILING + 0.1), grain='x', without='+z-x+x-y+y'), PLASTER, (0.52, 0.50, 0.40), 0.4)
    for x0, y0, x1, y1 in grey.walls(PLAN.rooms):
        place.solid('wall', (x0, y0, 0), (x1, y1, CEILING))
        if x1 - x0 > y1 - y0 or -5.7 < x0:
            wall(place, x0, y0, x1, y1)
    place.add(seal(1.4, (0.033, 0.033, 0.967, 0.967)).at(pitch=-90).at(1.9, 0.2, 0.004, yaw=90), printed('star'))
    for x in (-2.4, 1.4, 5.2):
        place.add(block((x - 0.14, -6, CEILING - 0.34), (x + 0.14, 6, CEILING), 0.02, without='+z-y+y'), WOOD, OAKEN, 0.4)
        for y in (-5.86, 5.86):
            place.add(block((x - 0.2, y - 0.14, CEILING - 0.8), (x + 0.2, y + 0.14, CEILING - 0.34), 0.02), WOOD, OAKEN, 0.4)
    street_wall(place)
    gate(place)


def wall(place, x0, y0, x1, y1):
    """Tiles as high as people splash, plaster above."""
    place.add(block((x0, y0, 0), (x1, y1, DADO), without='-z+z'), GLAZED, TILE, 0.8)
    place.add(block((x0 - 0.02, y0 - 0.02, DADO), (x1 + 0.02, y1 + 0.02, DADO + 0.09), 0.01), WOOD, OAKEN, 0.6)
    place.add(block((x0, y0, DADO + 0.09), (x1, y1, CEILING), without='-z+z'), PLASTER, CREAMY, 0.8)


def street_wall(place):
    """Two rows of windows: the blue light of the cars outside comes through both, in stripes."""
    for x, thick, doors in ((-9.2, 0.2, ()), (-6.0, 0.2, ((-0.95, 0.95, 0, DOOR_HIGH),))):
        side = place.corner(x, 0, yaw=-90)
        pierced(side, -6.2, 6.2, CEILING, thick, [*doors, *((a, b, SILL, LINTEL) for a, b in BLINDS)], PLASTER, CREAMY, 0.7, without='-z+z')
        for a, b in BLINDS:
            for c in np.linspace(a, b, 4):
                side.add(block((c - 0.04, -0.03, SILL), (c + 0.04, thick + 0.03, LINTEL), 0.008), WOOD, OAKEN, 0.4)
            for z in (SILL, LINTEL, 2.6):
                side.add(block((a - 0.06, -0.05, z - 0.04), (b + 0.06, thick + 0.05, z + 0.04), 0.008), WOOD, OAKEN, 0.5)
        if not doors:
            for a, b in BLINDS:
                for z in np.arange(SILL + 0.1, LINTEL - 0.05, 0.125):
                    side.add(block((a, -0.004, -0.045), (b, 0.004, 0.045)).at(pitch=38).at(0, 0.02, z), PAINT, (0.50, 0.48, 0.38), 0.15)
            side.add(block((-0.95, -0.03, 0), (0.95, 0, DOOR_HIGH), without='+y'), WOOD, OAKEN, 0.7)
            for a in (-0.48, 0.48):
                side.add(block((a - 0.33, -0.05, 1.1), (a + 0.33, -0.03, 2.3), 0.01), POLISHED, (0.015, 0.03, 0.06), 0.5)
                side.add(sheet(0.6, 1.14, ((0, 0, 0.5, 1), (0.5, 0, 1, 1))[a > 0]).at(a, -0.053, 1.13), printed('frosted', True), (0.13, 0.13, 0.13))
                side.add(block((a - 0.33, -0.05, 0.2), (a + 0.33, -0.03, 0.95), 0.015), WOOD, OAKEN, 0.5)
                side.add(swept(((a * 0.25, -0.1, 0.95), (a * 0.25, -0.1, 1.35)), 0.016, 6), BRASS, GOLD, 0.2)
    street.across(place.corner(-9.45, 0, yaw=-90), half=13, near=3.2, tint=(0.8, 0.86, 1.0), seed=12, lit=0.5, lamps=(-6.5, 6.0))
    doorway(place.corner(-6.0, 0, yaw=90), 0.95, DOOR_HIGH, OAKEN)
    for y in (-3.4, 3.4):
        place.lamp((-12.4, y, 4.6), 5200, BEACON, size=0.05, group='beacon')


def gate(place):
    """Built for somebody larger. The frame has been repaired, from inside."""
    x = 9.0
    place.add(block((x, GATE - 0.95, GATE_HIGH), (x + 0.2, GATE + 0.95, CEILING), without='+z'), PLASTER, CREAMY, 0.6)
    front = place.corner(x, GATE, yaw=90)
    for s in (-1, 1):
        front.add(block((s * 0.95, -0.09, 0), (s * 1.19, 0.2, GATE_HIGH + 0.22), 0.02, without='-z'), BRASS, (0.16, 0.18, 0.19), 0.7)
        for i in range(8):
            front.add(block((s * 1.00, -0.096, 0.12 + i * 0.42), (s * 1.14, -0.088, 0.33 + i * 0.42)), PAINT, (0.85, 0.55, 0.02), 0.3)
    front.add(block((-1.19, -0.09, GATE_HIGH), (1.19, 0.2, GATE_HIGH + 0.22), 0.02), BRASS, (0.16, 0.18, 0.19), 0.7)
    for s in (-1, 1):
        front.add(turned(((0.13, 0), (0.12, 0.12), (0.07, 0.19), (0, 0.2)), 14).at(s * 1.45, -0.16, 3.1), glowing('bulb.alarm', ALARM, 4.5), detail=0.1)
        front.add(block((s * 1.45 - 0.16, -0.3, 3.02), (s * 1.45 + 0.16, 0, 3.1), 0.01), BRASS, IRON, 0.3)
        front.lamp((s * 1.45, -0.55, 3.2), 620, ALARM, size=0.12, glow=0.6, group='alarm')
    picture(front, 1.85, 1.95, 0.72, 'noticeRecruit', IRON)
    place.lamp((12.6, GATE, 3.6), 240, (1.0, 0.42, 0.12), size=0.2, glow=0.4)
    for y in (-2.2, 2.6):
        place.add(swept(((13.7, y, 0.1), (13.6, y, 2.4), (12.4, y * 0.8, 3.6), (11.6, GATE, 4.1)), 0.05, 6), PAINT, IRON, 0.2)
    for i in range(9):
        place.add(block((9.5 + i * 0.42, -2.3, 0.002), (9.7 + i * 0.42, -2.1, 0.006), without='-z'), PAINT, (0.8, 0.5, 0.02), 0.2)
