"""Fronts of houses, built as they are seen: x to the right, y into the wall, the pavement at z = 0."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed, shape
from kit.shapes import block, board, sheet, swept, turned

BOARDS = (0.52, 0.40, 0.27)


def house(corner, width, height, wall=BRICK, tint=(1, 1, 1), opening=None, floors=None, lit=0.35, seed=0, detail=0.5):
    """A wall with an opening (x from, x to, height) for the ground floor, and rows of windows above it."""
    half = width / 2
    left, right, top = opening or (0, 0, 0)
    if opening:
        for x0, x1, z0 in ((-half, left, 0), (right, half, 0), (left, right, top)):
            corner.add(block((x0, 0, z0), (x1, 0.3, height), grain='x', without='+y-z+z'), wall, tint, detail)
    else:
        corner.add(block((-half, 0, 0), (half, 0.3, height), grain='x', without='+y-z+z'), wall, tint, detail)
    corner.add(block((-half - 0.02, -0.14, height - 0.16), (half + 0.02, 0.3, height), 0.02 if detail > 0.3 else 0, without='+y'), PLASTER, (0.42, 0.40, 0.40), 0.4)
    corner.add(block((-half - 0.02, -0.08, height - 0.28), (half + 0.02, 0.3, height - 0.16), 0.02 if detail > 0.3 else 0, without='+y'), PLASTER, (0.50, 0.47, 0.45), 0.4)
    random = np.random.default_rng(seed)
    for z in floors or ():
        count = max(1, int(width / 1.7))
        for i in range(count):
            x = -half + (i + 0.5) * width / count
            sash_window(corner, x, z, random.random() < lit, int(random.integers(8)), 0.01 if detail > 0.3 else 0)
    corner.solid('front', (-half, 0, 0), (half, 0.4, 4))


def sash_window(corner, x, z, lit, which, edge, width=0.92, height=1.45):
    w = width / 2
    corner.add(block((x - w - 0.09, -0.10, z - 0.09), (x + w + 0.09, 0, z), edge, without='+y'), PLASTER, (0.55, 0.52, 0.50), 0.4)
    corner.add(block((x - w - 0.07, -0.05, z + height), (x + w + 0.07, 0, z + height + 0.14), edge, without='+y'), PLASTER, (0.50, 0.47, 0.45), 0.4)
    pane = printed(f'window{which}' if lit else f'dark{which % 2}', shines=lit)
    corner.add(sheet(width, height, WHOLE).at(x, -0.012, z), pane, (0.22, 0.22, 0.22) if lit else (1, 1, 1), 0.4)


def boarded(corner, left, right, top, seed=0):
    """A door that is nailed up until somebody opens the place again."""
    random, middle = np.random.default_rng(seed), (left + right) / 2
    corner.add(block((left, 0.16, 0), (right, 0.2, top), without='+y-z'), WOOD, EBONY, 0.6)
    for x in (left, right):
        corner.add(block((x - 0.06, -0.03, 0), (x + 0.06, 0.2, top + 0.06), 0.01, without='-z'), WOOD, WALNUT, 0.5)
    corner.add(block((left - 0.06, -0.03, top - 0.04), (right + 0.06, 0.2, top + 0.08), 0.01), WOOD, WALNUT, 0.5)
    z = 0.25
    while z < top - 0.2:
        lean, reach = random.uniform(-7, 7), (right - left) / 2 + random.uniform(0.03, 0.14)
        plank = block((-reach, -0.03, -0.085), (reach, 0, 0.085), 0.005, grain='x')
        tint = np.array(BOARDS) * random.uniform(0.7, 1.25)
        corner.add(plank.at(roll=lean).at(middle + random.uniform(-0.04, 0.04), -0.03, z), WOOD, tint, 0.8)
        for side in (-1, 1):
            at = (middle + side * (reach - 0.07), -0.062, z - side * np.tan(np.radians(lean)) * (reach - 0.07))
            corner.add(turned(((0.009, 0), (0.006, 0.004), (0, 0.005)), 6).at(*at, pitch=90), BRASS, STEEL, 0.1)
        z += random.uniform(0.24, 0.38)


def awning(corner, width, z, deep, colours, tilt=0.35):
    """Striped cloth over a shop window."""
    stripes = max(4, int(width / 0.32))
    for i in range(stripes):
        x0, x1 = (-width / 2 + width * (i + k) / stripes for k in (0, 1))
        tint = colours[i % len(colours)]
        slope = [(x0, 0, z), (x1, 0, z), (x1, -deep, z - deep * tilt), (x0, -deep, z - deep * tilt)]
        corner.add(board(slope), LEATHER, tint, 0.4)
        corner.add(board([(x0, -deep, z - deep * tilt), (x1, -deep, z - deep * tilt), (x1, -deep, z - deep * tilt - 0.16), (x0, -deep, z - deep * tilt - 0.16)]), LEATHER, tint, 0.4)


def lettered(corner, text, at, height, colour, power, face='futural', radius=0.014, part=None):
    """A line of neon in a colour of NEON. As a `part` it can flicker and go out by itself."""
    strokes, width = neon.lettering(text, height, face)
    tubes = neon.tubes(strokes, radius)
    if part:
        corner.part(f'sign.{part}', Mesh().add(tubes, NEON[colour]), at)
    else:
        corner.add(tubes.at(*at), NEON[colour])
    light = dict(pink=PINK, blue=BLUE, green=GREEN, amber=AMBER, red=RED)[colour]
    corner.neon((at[0], at[1], at[2] + height / 2), width, power, light, height=height)
    return width


def lantern(front, x, z):
    front.add(swept(((x, 0, z + 0.1), (x, -0.16, z + 0.16), (x, -0.22, z + 0.06)), 0.014, 6), PAINT, IRON, 0.3)
    front.add(turned(((0.05, -0.2), (0.085, 0.0), (0.10, 0.01), (0.02, 0.09), (0, 0.1)), 6).at(x, -0.22, z), BULB, detail=0.1)
    front.lamp((x, -0.32, z - 0.1), 40, CANDLE, size=0.08, glow=0.35)
