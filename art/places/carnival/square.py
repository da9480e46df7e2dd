"""The ground between the stalls, what stands about on it, and the bulbs over it."""
import numpy as np

from kit.materials import *
from kit.shapes import block, board, swept, turned

from .plan import *

FESTOON = glowing('festoon', (1.0, 0.55, 0.17), 3.6)
HAY = (1.02, 0.80, 0.40)                          # on the grain of wood, which lies like straw
EDGE = 8.9
FENCED = (                                        # between the stalls, where nobody may walk
    *(((-EDGE if side < 0 else SIDE - 0.1, low, 0), (-SIDE + 0.1 if side < 0 else EDGE, high, 4))
      for side, stretches in ((-1, ((-1.3, -0.45), (2.25, 4.6), (-6.3, -6.1), (GATE, -8.9))),
                              (1, ((-1.45, -0.55), (2.35, 4.6), (GATE, -4.35)))) for low, high in stretches),
    ((-EDGE, 4.5, 0), (-6.95, 7.5, 4)), ((-4.25, 4.7, 0), (-3.2, 7.5, 4)), ((-1.5, 5.0, 0), (0.1, 7.5, 4)), ((1.9, 4.9, 0), (2.85, 7.5, 4)),
    ((6.4, 3.65, 0), (EDGE, 7.5, 4)))


def ground(fair):
    fair.add(block((-9, GATE - 0.2, -0.1), (9, 8, 0), grain='x', without='-z-x+x-y+y'), PLANKS, (0.58, 0.46, 0.42), 0.9)
    fair.add(block((-30, GATE - 0.1, -0.14), (30, 30, -0.11), without='-z-x+x-y+y'), PAINT, (0.16, 0.13, 0.09), 0.05)
    fair.ground('.boards', [(-EDGE, GATE, 0), (EDGE, GATE, 0), (EDGE, 7.5, 0), (-EDGE, 7.5, 0)], [(0, 1, 2, 3)])
    for low, high in FENCED:
        fair.solid('bound', low, high)
    x, y = PILE
    for ring, (outer, inner) in enumerate(((3.2, 1.25), (1.2, 0.0))):  # a sun painted on the boards
        for i in range(16):
            ray = turned([(outer, 0.0), (outer, 0.006), (inner, 0.006)], 3, turn=22.5)
            fair.add(ray.at(yaw=i * 22.5).at(x, y, 0), WOOD, (RED, CREAM)[(i + ring) % 2], 0.6)
    for r in (3.3, 1.25):
        fair.add(turned([(r, 0.0), (r, 0.008), (r - 0.08, 0.008)], 48).at(x, y, 0), WOOD, GOLD, 0.5)
    fair.lamps.append(('SUN', (0, 0, 9), 0.42, (0.42, 0.40, 1.0), (3.2, -1.6, 6.4), 0.02, None))


def litter(fair):
    """What is left of a good evening: tickets, confetti, popcorn."""
    random = np.random.default_rng(8)
    tints = ((0.85, 0.62, 0.10), (0.70, 0.06, 0.06), (0.80, 0.74, 0.60), (0.05, 0.35, 0.40), (0.75, 0.25, 0.40))
    for i in range(150):
        x, y = random.uniform(-6.8, 6.8), random.uniform(GATE + 0.5, 3.8)
        wide = random.uniform(0.03, 0.05) if i % 3 else 0.09
        scrap = block((-wide, -wide * 0.5, 0), (wide, wide * 0.5, 0.009), without='-z-x+x-y+y')
        fair.add(scrap.at(yaw=random.uniform(0, 360)).at(x, y, 0.001), PAINT, tints[i % len(tints)], 0.15)


def straw(fair):
    """To sit on, to fall over, and to put a beer on."""
    random = np.random.default_rng(12)
    for i, (x, y, yaw, high) in enumerate(((-3.75, 4.3, 0, 1), (2.4, 4.35, 14, 1), (-6.85, 3.1, 60, 2), (6.8, 3.2, -50, 2), (6.95, -1.0, 90, 1),
                                           (-6.95, -0.88, 90, 1), (3.3, -6.2, 25, 1), (-3.2, -6.4, -18, 1))):
        for k in range(high):
            bale = block((-0.42, -0.22, 0), (0.42, 0.22, 0.38), 0.05, without='-z')
            fair.add(bale.at(yaw=yaw + k * 14).at(x, y, k * 0.38), WOOD, HAY, 0.5)
            for _ in range(36):                          # no bale is shorn
                stalk = board(((0, 0, 0), (0.008, 0, 0), (0.008, 0, 0.1), (0, 0, 0.1)), 0.003)
                stalk = stalk.at(pitch=random.uniform(-80, 80), roll=random.uniform(-80, 80))
                stalk = stalk.at(random.uniform(-0.41, 0.41), random.choice((-0.21, 0.21)), random.uniform(0.04, 0.37))
                fair.add(stalk.at(yaw=yaw + k * 14).at(x, y, k * 0.38), PAINT, (0.62, 0.44, 0.14), 0.1)
            for side in (-0.2, 0.2):
                string = block((side - 0.012, -0.226, 0), (side + 0.012, 0.226, 0.386), without='-z')
                fair.add(string.at(yaw=yaw + k * 14).at(x, y, k * 0.38), PAINT, RED, 0.1)
        wide, deep = np.abs(np.cos(np.radians(yaw))) * 0.42 + 0.08, np.abs(np.sin(np.radians(yaw))) * 0.42 + 0.08
        fair.solid('straw', (x - wide, y - deep, 0), (x + wide, y + deep, 0.38 * high))
        if high == 1:
            fair.marker('bottle.', x - 0.1 * np.cos(np.radians(yaw)), y - 0.1 * np.sin(np.radians(yaw)), 0.382)


def festoons(fair):
    """Lines of bulbs from pole to pole. They are what lights the square."""
    poles = [(-7.2, 2.5), (7.2, 2.5), (-7.2, -1.0), (7.2, -1.0), (-7.2, -4.6), (7.2, -4.6), (-7.2, -9.2), (7.2, -9.2)]
    for x, y in poles:
        for i in range(8):
            fair.add(turned(((0.06, 0), (0.06, 0.52)), 8).at(x, y, i * 0.52), PAINT, RED if i % 2 else CREAM, 0.2)
        fair.add(turned(((0.05, 0), (0.09, 0.05), (0.05, 0.12), (0, 0.16)), 8).at(x, y, 4.16), BRASS, GOLD, 0.2)
        fair.solid('pole', (x - 0.07, y - 0.07, 0), (x + 0.07, y + 0.07, 4))
    lines = [(poles[i], poles[i + 1], 0.62, 230) for i in range(0, 8, 2)]
    lines += [(poles[0], (0.0, 5.0), 0.4, 100), (poles[1], (1.1, 5.0), 0.4, 100), (poles[4], poles[7], 0.8, 150), (poles[5], poles[6], 0.8, 150)]
    for a, b, sag, power in lines:
        ends = [(*end, 4.9 if end not in poles else 4.2) for end in (a, b)]
        festoon(fair, sagging(*ends, 27, sag), power, every=5)


def festoon(fair, points, power, every):
    fair.add(swept(points, 0.008, 3), PAINT, IRON, 0.1)
    for i, point in enumerate(points[1:-1]):
        fair.add(turned(((0, -0.10), (0.034, -0.065), (0.014, 0.0)), 5).at(*point), FESTOON, detail=0.05)
        if i % every == every // 2:
            fair.lamp((*point[:2], point[2] - 0.16), power, WARM_BULB, size=0.15, glow=0.24)


def sagging(a, b, count, sag):
    way = np.linspace(0, 1, count)[:, None]
    line = np.array(a) * (1 - way) + np.array(b) * way
    line[:, 2] -= 4 * sag * (way * (1 - way))[:, 0]
    return line
