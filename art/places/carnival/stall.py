"""What every stall has: a counter, walls, a striped roof, a name in lights, and a board that counts."""
import numpy as np

from kit.materials import *
from kit.shapes import block, cut_out, rod, turned

import fronts

from .plan import *


def stall(fair, place, yaw, name, title, wide, deep, cloth, high=2.5, face='futural', roof=None):
    """What one plays at comes from the caller, in the stall's own measures: x to the right, y away from whoever plays, the counter at
    y = 0. Without a whole `roof` the back lies under the sky."""
    at = fair.corner(*place, yaw=yaw)
    at.name, at.wide, at.deep, at.high = name, wide, deep, high
    half, count = wide / 2, round(wide / 0.17)
    counter(at, half, count, cloth)
    for side in (-1, 1):
        at.add(block((side * half, 0.14, 0), (side * (half + 0.05), deep, high if roof is None else 1.5), 0.01, without='-z'), WOOD, OX, 0.5)
        at.add(rod(0.035, high, 10).at(side * (half + 0.02), -0.24, 0), BRASS, GOLD, 0.5)
        at.add(turned(((0.05, 0), (0.07, 0.04), (0.05, 0.09), (0, 0.11)), 10).at(side * (half + 0.02), -0.24, high + 0.50), BRASS, GOLD, 0.3)
        at.solid('side', (side * half, 0.14, 0), (side * (half + 0.06), deep, high))
    at.add(block((-half - 0.05, deep, 0), (half + 0.05, deep + 0.05, high), 0.01, without='-z'), WOOD, NIGHT, 0.8)
    at.solid('back', (-half - 0.05, deep, 0), (half + 0.05, deep + 0.3, high + 0.6))
    reach = deep if roof is None else roof
    for i in range(count // 2):
        a, b = (-half - 0.05 + (wide + 0.1) * (i + k) / (count // 2) for k in (0, 1))
        at.add(block((a, -0.30, high), (b, reach + 0.05, high + 0.03), without='-x+x'), LEATHER, cloth[i % 2], 0.3)
    fronts.awning(at.deeper(-0.28), wide + 0.3, high + 0.02, 0.42, cloth, tilt=0.1)  # flat: the tallest player's eyes are 2.27 above the floor
    at.add(block((-half - 0.08, -0.30, high + 0.02), (half + 0.08, -0.24, high + 0.52), 0.02), WOOD, OX, 0.8)
    for z in (high + 0.03, high + 0.50):
        at.add(block((-half - 0.10, -0.33, z), (half + 0.10, -0.24, z + 0.035), 0.01), WOOD, GOLD, 0.5)
    fronts.lettered(at.deeper(-0.335), title, (0, 0, high + 0.17), 0.22, 'amber', 14, face=face, radius=0.012)
    bulbs = round(wide / 0.2)
    for z in (high + 0.052, high + 0.517):  # once round: they run
        for i in range(bulbs):
            at.marker(f'{name}.bulb.', -half + 0.05 + (wide - 0.1) * (i if z < high + 0.2 else bulbs - 1 - i) / (bulbs - 1), -0.345, z, 0)
    for px in (-wide / 4, wide / 4):
        at.lamp((px, min(deep, 2.6) * 0.42, high - 0.12), 95 + 24 * deep, WARM_BULB, 'AREA', aim=(px, min(deep, 2.6) * 0.7, 0), size=(0.8, 0.4))
    at.lamp((0, -0.9, high + 0.1), 85, WARM_BULB, 'AREA', aim=(0, 0.0, 0.3), size=(wide * 0.8, 0.2))
    fair.marker('lamp.', *at.point(0, deep * 0.4, high - 0.15), color=list(WARM_BULB), radius=0.9, kind='bulb')
    at.marker(f'{name}.stand', 0, -0.75, 0, 0)
    return at


def counter(at, half, count, cloth, top=0.95):
    wide = half * 2
    for i in range(count):
        a, b = (-half + wide * (i + k) / count for k in (0, 1))
        at.add(block((a + 0.004, -0.24, 0.08), (b - 0.004, -0.21, top - 0.07), without='+y-z+z'), WOOD, cloth[i % 2], 0.8)
    at.add(block((-half, -0.21, 0), (half, 0.14, top - 0.07), without='-z'), WOOD, WALNUT, 0.4)
    at.add(block((-half - 0.03, -0.27, 0), (half + 0.03, 0.14, 0.08), 0.01, without='-z'), WOOD, GOLD, 0.5)
    at.add(block((-half - 0.05, -0.30, top - 0.07), (half + 0.05, 0.20, top), 0.014), WOOD, (0.62, 0.36, 0.17), 1.2)
    at.solid('counter', (-half - 0.05, -0.30, 0), (half + 0.05, 0.20, top))
    for y in (-0.30, 0.17):  # nothing rolls off
        at.add(block((-half - 0.05, y, top), (half + 0.05, y + 0.03, top + 0.03), 0.01), WOOD, GOLD, 0.6)
        at.solid('lip', (-half - 0.05, y, top), (half + 0.05, y + 0.03, top + 0.03))


def board(at, x, z, wide=1.15, high=0.46, y=None):
    """Where the score is shown: right beside what one looks at."""
    y = at.deep if y is None else y
    at.add(block((x - wide / 2 - 0.04, y - 0.05, z - high / 2 - 0.04), (x + wide / 2 + 0.04, y, z + high / 2 + 0.04), 0.015), WOOD, GOLD, 0.6)
    at.add(block((x - wide / 2, y - 0.056, z - high / 2), (x + wide / 2, y - 0.04, z + high / 2), 0.005), WOOD, EBONY, 0.8)
    at.marker(f'{at.name}.board', x, y - 0.062, z, 0, size=(wide, 0.02, high))


def sunburst(at, x, z, radius, tint=YELLOW, rays=20):
    for i in range(rays):
        a, w = 2 * np.pi * (i + 0.5) / rays, np.pi / rays * 0.52
        ray = [(0.02 * np.sin(a), 0.02 * np.cos(a)), *((radius * np.sin(a + k), radius * np.cos(a + k)) for k in (w, -w))]
        at.add(cut_out(ray, 0.004).at(x, at.deep - 0.006, z), PAINT, tint, 0.5)


def tools(at, count, spread=None, y=-0.04, z=0.99):
    """What one plays with lies on the counter."""
    spread = spread or at.wide * 0.6
    for i in range(count):
        at.marker(f'{at.name}.tool.', 0 if count == 1 else -spread / 2 + spread * i / (count - 1), y, z, 0)
