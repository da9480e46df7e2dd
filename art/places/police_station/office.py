"""Where one complains, who listens, and the machines that watch both."""
import numpy as np

from kit.materials import *
from kit.prints import printed
from kit.shapes import block, seal, swept, turned

from fittings import ceiling_fan, counter, picture
from props import plant

from .desks import PAPERS
from .plan import *

GLOBES = {                                       # how bright each is: the town pays for four, and one has given up
    (-4.2, -2.1): 80, (-4.2, 2.1): 210, (-0.5, -2.1): 230, (-0.5, 2.1): 70, (3.3, -2.1): 70, (3.3, 2.1): 220, (7.0, -2.1): 0, (7.0, 2.1): 120}
GLOBE_SHAPE = ((0, 0), (0.07, 0.012), (0.13, 0.045), (0.172, 0.10), (0.185, 0.165), (0.168, 0.23), (0.125, 0.29), (0.08, 0.325))
SCREENS = [(x, z) for z in (1.85, 2.5) for x in (-0.82, 0, 0.82)]


def reception(place):
    """High, so that whoever complains looks up."""
    counter(place.corner(0, 0, yaw=90), -3.2, 1.8, -3.36, -2.7, 1.06, OAKEN, (0.30, 0.17, 0.08))
    for y in (-1.55, 2.95):
        place.add(turned(((0.07, 0), (0.05, 0.03), (0.025, 0.07), (0.025, 0.34), (0.05, 0.36)), 20).at(-3.05, y, 1.06), BRASS, GOLD, 0.3)
        ball = [(0.165 * np.sin(a), 0.16 - 0.165 * np.cos(a)) for a in np.linspace(0.3, np.pi, 17)]
        place.add(turned(ball, 40).at(-3.05, y, 1.42), glowing('bulb.beacon', (0.07, 0.28, 1.0), 2.3), detail=0.1)
        place.lamp((-3.05, y, 1.58), 45, BEACON, size=0.16)
    window(place.corner(-3.36, 0.7, yaw=90))
    behind(place.corner(-2.7, 0.7, yaw=-90))
    board = place.corner(-3.05, 0.7, yaw=90)
    for x in (-0.65, 0.65):
        board.add(swept(((x, 0, 3.7), (x, 0, CEILING)), 0.008, 4), BRASS, IRON, 0.1)
    picture(board, 0, 3.5, 1.5, 'noticeNumber', IRON)
    board.add(block((-0.78, -0.03, 3.202), (0.78, 0, 3.798), without='-x+x-y-z+z'), WOOD, IRON, 0.2)  # it is seen from behind, too


def window(front):
    """Where one says it through a hole. The town's star is on it, so that one knows whose side the glass is on."""
    for x in (-0.95, -0.32, 0.32, 0.95):
        front.add(turned(((0.04, 0), (0.03, 0.03), (0.018, 0.06), (0.018, 0.62), (0.03, 0.65)), 8).at(x, 0.16, 1.06), BRASS, GOLD, 0.2)
    front.add(block((-1.02, 0.10, 1.70), (1.02, 0.22, 1.80), 0.014), WOOD, OAKEN, 0.6)
    for x0, x1, low in ((-0.93, -0.34, 1.08), (-0.30, 0.30, 1.30), (0.34, 0.93, 1.08)):
        front.add(block((x0, 0.155, low), (x1, 0.165, 1.70), without='-x+x-z+z'), GLASS, detail=0.05)
    front.add(seal(0.27, (0.033, 0.033, 0.967, 0.967)).at(0, -0.045, 0.56), printed('star'), detail=0.8)
    front.add(turned(((0.285, 0), (0.30, 0.02), (0.285, 0.035)), 28).at(pitch=90).at(0, -0.015, 0.56), BRASS, GOLD, 0.3)
    top = front.place.corner(*front.point(0, 0.34, 1.06), yaw=front.yaw)
    top.add(turned(((0.055, 0), (0.055, 0.012), (0.045, 0.03), (0.02, 0.045), (0.008, 0.05), (0.01, 0.062), (0, 0.066)), 14).at(-1.35, -0.12), BRASS,
            GOLD, 0.2)   # nobody comes
    top.add(block((1.22, -0.16, 0), (1.44, 0.02, 0.24), 0.02), POLISHED, (0.62, 0.05, 0.03),
            0.3)                                                                   # take a number
    top.add(block((1.28, -0.20, 0.10), (1.38, -0.15, 0.104)), PAINT, (0.8, 0.78, 0.7), 0.1)
    top.add(block((-2.02, -0.12, 0), (-1.62, 0.16, 0.05), 0.006), LEATHERY, (0.10, 0.03, 0.025),
            0.4)                                                                # the book with everybody in it
    top.add(block((-2.0, -0.105, 0.05), (-1.64, 0.15, 0.062)), PAINT, (0.74, 0.70, 0.58), 0.3)


def behind(back, half=2.42, bays=5):
    """What the public doesn't see: pigeonholes full of things that will be dealt with tomorrow."""
    random = np.random.default_rng(74)
    edges = np.linspace(-half, half, bays + 1)
    back.add(block((-half, -0.012, 0.1), (half, 0, 0.98), without='+y-z'), PAINT, (0.035, 0.022, 0.014), 0.4)
    for x in edges:
        back.add(block((x - 0.03, -0.07, 0), (x + 0.03, 0, 1.0), 0.006, without='+y-z'), WOOD, OAKEN, 0.5)
    for z in (0.08, 0.52, 0.97):
        back.add(block((-half, -0.06, z - 0.02), (half, 0, z + 0.02), 0.005, without='+y'), WOOD, OAKEN, 0.5)
    for a, b in zip(edges, edges[1:]):
        for z in (0.10, 0.54):
            x = a + 0.06
            while x < b - 0.16:
                wide, high = random.uniform(0.03, 0.10), random.uniform(0.22, 0.37)
                if random.random() < 0.8:
                    back.add(block((x, -0.05, z), (x + wide - 0.006, -0.01, z + high), without='+y-z'), PAINT,
                             PAPERS[random.integers(3)] if random.random() < 0.6 else (0.10, 0.24, 0.19), 0.15)
                x += wide


def globes(place):
    for (x, y), power in GLOBES.items():
        place.add(swept(((x, y, 3.42), (x, y, CEILING)), 0.012, 5), BRASS, GOLD, 0.1)
        place.add(turned(((0.08, 0.32), (0.09, 0.36), (0.03, 0.42)), 12).at(x, y, 3.06), BRASS, GOLD, 0.2)
        glass = (glowing('globe', GLOBE, 2.2) if power > 150 else glowing('globe.dim', GLOBE, 1.1)) if power else POLISHED
        place.add(turned(GLOBE_SHAPE, 20).at(x, y, 3.06), glass, (1, 1, 1) if power else (0.42, 0.40, 0.34), 0.1)
        if power:
            place.lamp((x, y, 3.0), power * 0.4, GLOBE, size=0.18, glow=0.36 if power > 150 else 0.25)
            place.lamp((x, y, 3.0), power * 0.85, GLOBE, 'SPOT', aim=(x, y, 0), size=0.18, spread=88)  # a pool on the floor, and dark between
    for y in (-3.6, 3.6):
        place.lamp((-7.6, y, 3.3), 95, GLOBE, size=0.18, glow=0.3)
        place.add(turned(GLOBE_SHAPE, 20).at(-7.6, y, 3.4), glowing('globe', GLOBE, 2.6), detail=0.1)


def files(place):
    """One drawer for everybody who was ever hit in this town, and something green against the silence."""
    wall = place.corner(2.3, -6, yaw=180)
    for i, x in enumerate((-1.12, -0.56, 0.0, 0.56, 1.12)):
        tint = np.array(((0.16, 0.27, 0.22), (0.34, 0.36, 0.30))[i % 2])
        wall.add(block((x - 0.26, -0.5, 0), (x + 0.26, 0, 1.32), 0.012, without='-z+y'), BRASS, tint, 0.6)
        for k in range(4):
            out = 0.16 if (i, k) == (3, 2) else 0  # somebody was looking for you
            z = 0.06 + k * 0.31
            wall.add(block((x - 0.23, -0.52 - out, z), (x + 0.23, -0.5, z + 0.285), 0.008, without='+y'), BRASS, tint * 1.25, 0.5)
            wall.add(block((x - 0.06, -0.545 - out, z + 0.14), (x + 0.06, -0.52 - out, z + 0.165)), BRASS, GOLD, 0.1)
            wall.add(block((x - 0.08, -0.523 - out, z + 0.19), (x + 0.08, -0.52 - out, z + 0.245), without='+y'), PAINT, (0.76, 0.72, 0.58), 0.1)
    wall.solid('files', (-1.38, -0.5, 0), (1.38, 0, 1.32))
    for x, y, high in ((-5.5, 5.55, 1.5), (8.45, 3.05, 1.3), (-5.45, -5.6, 1.25)):
        plant(place, x, y, high)
    bench = place.corner(-5.8, -2.7, yaw=-90)        # for those who were told that it won't take long
    bench.add(block((-1.1, -0.46, 0.40), (1.1, -0.02, 0.46), 0.012), WOOD, OAKEN, 0.7)
    bench.add(block((-1.1, -0.07, 0.56), (1.1, -0.03, 0.98), 0.012), WOOD, OAKEN, 0.7)
    for x in (-1.0, 0.0, 1.0):
        bench.add(block((x - 0.04, -0.42, 0), (x + 0.04, -0.03, 0.40), 0.008, without='-z'), WOOD, OAKEN, 0.4)
        bench.add(block((x - 0.04, -0.05, 0.40), (x + 0.04, -0.01, 0.98), 0.008), WOOD, OAKEN, 0.4)
    bench.solid('bench', (-1.1, -0.46, 0), (1.1, 0, 0.46))
    for x in (-0.5, 7.0):
        ceiling_fan(place, x, 0.1, 3.3, CEILING, tint=OAKEN)


def watchers(place):
    """Six screens on which one sees oneself being seen."""
    wall = place.corner(2.3, -6, yaw=180)
    wall.add(block((-1.3, -0.5, 1.42), (1.3, 0, 1.5), 0.01), BRASS, IRON, 0.5)
    wall.add(block((-1.3, -0.5, 2.1), (1.3, 0, 2.16), 0.01), BRASS, IRON, 0.5)
    for x, z in SCREENS:
        wall.add(block((x - 0.38, -0.48, z - 0.3), (x + 0.38, -0.02, z + 0.26), 0.03), PAINT, (0.30, 0.30, 0.25), 0.4)
        wall.add(block((x - 0.32, -0.487, z - 0.24), (x + 0.32, -0.47, z + 0.22), 0.006), POLISHED, (0.01, 0.02, 0.015), 0.3)
        wall.marker('screen.', x, -0.5, z - 0.01, 180, size=(0.6, 0.02, 0.43))
    wall.lamp((0, -0.75, 2.1), 90, PHOSPHOR, 'AREA', aim=(0, -3, 1.2), size=(2.3, 1.1), spread=170)
    wall.solid('screens', (-1.3, -0.5, 1.42), (1.3, 0, 2.8))


def walls(place):
    south, north, west = place.corner(0, -6, yaw=180), place.corner(0, 6), place.corner(-5.8, 0, yaw=-90)
    picture(south, 3.6, 1.55, 2.6, 'heights', None, depth=0.01)
    south.lamp((3.6, -1.6, 3.6), 130, (1.0, 0.9, 0.7), 'SPOT', aim=(3.6, 0, 1.3), size=0.1, spread=70)
    for x, name in ((-4.9, 'suspectYou'), (-3.9, 'suspectKevin'), (-2.9, 'suspectCook')):
        picture(north, x, 2.2, 0.75, name, None, depth=0.008)
    picture(north, -3.9, 3.2, 2.2, 'noticeSilent', IRON)
    board = place.corner(9, 0, yaw=90)
    picture(board, 4.4, 2.35, 0.9, 'noticeChief', OAKEN)
    picture(board, -2.5, 2.2, 1.1, 'noticeEvidence', IRON)
    picture(south, -4.6, 2.2, 2.0, 'theory', OAKEN)
    x0, y0, x1, y1 = next(box for label, box in PLAN.solids if label == 'chief')
    place.add(block((x0, y0, 0), (x1, y1, 1.05), without='-z'), WOOD, OAKEN, 0.6)
    place.add(block((x0 + 0.03, y0, 1.05), (x1 - 0.03, y1, 2.5)), GLASS, detail=0.2)
    for y in (y0 + 0.04, (y0 + y1) / 2, y1 - 0.04):
        place.add(block((x0 - 0.01, y - 0.04, 0), (x1 + 0.01, y + 0.04, 2.6), 0.008), WOOD, OAKEN, 0.4)
    place.add(block((x0 - 0.02, y0, 2.5), (x1 + 0.02, y1, 2.62), 0.01), WOOD, OAKEN, 0.4)
    place.solid('chief', (x0, y0, 0), (x1, y1, 2.6))
    table = next(box for label, box in PLAN.solids if label == 'doughnuts')
    place.add(block((*table[:2], 0), (*table[2:], 0.86), 0.01), PAINT, (0.10, 0.24, 0.19), 0.6)
    place.add(block((table[0] - 0.03, table[1], 0.86), (table[2] + 0.03, table[3] + 0.03, 0.9), 0.01), BRASS, STEEL, 0.6)
    place.solid('doughnuts', (*table[:2], 0), (*table[2:], 0.9))
