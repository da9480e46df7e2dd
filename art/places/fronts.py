"""Fronts of houses, built as they are seen: x to the right, y into the wall, the pavement at z = 0."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, board, sheet, swept, turned

from fittings import picture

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
    corner.add(block((-half - 0.02, -0.14, height - 0.16), (half + 0.02, 0.3, height), 0.02 if detail > 0.3 else 0, without='+y'), PLASTER,
               (0.42, 0.40, 0.40), 0.4)
    corner.add(block((-half - 0.02, -0.08, height - 0.28), (half + 0.02, 0.3, height - 0.16), 0.02 if detail > 0.3 else 0, without='+y'), PLASTER,
               (0.50, 0.47, 0.45), 0.4)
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


def vestibule(front, scene, half, top, deep, walls, power=0.0, light=WARM, floor=PLANKS, paper=PLASTER, ceiling=None):
    """As much of a place as shows from the street. At its end hangs a picture of the place itself, once there is one."""
    front.add(block((-half, 0.02, -0.1), (half, deep, 0.003), without='-z'), floor, detail=0.6)
    for x0, x1, hidden in ((-half - 0.1, -half, '-x'), (half, half + 0.1, '+x')):
        front.add(block((x0, 0.25, 0), (x1, deep, top), without=hidden + '-y+y-z+z'), paper, walls, 0.5)
    front.add(block((-half, 0.25, top), (half, deep, top + 0.1), without='+z'), *(ceiling or (PLASTER, np.array(walls) * 0.7)), 0.4)
    front.add(block((-half, deep, 0), (half, deep + 0.1, top), without='+y-z'), PLASTER, walls, 0.4)
    front.marker(f'glimpse.{scene}', 0, deep - 0.03, top / 2, size=(2 * half, 0.02, top))
    if power:
        front.lamp((0, deep * 0.6, top - 0.16), power, light, 'SPOT', aim=(0, deep * 0.6, 0), size=0.12, spread=170)
        front.lamp((0, deep * 0.5, top * 0.45), power * 0.3, light, size=0.3)  # for the ceiling: so near a lamp it would have a white spot


def way_in(front, scene, half):
    """Whoever comes that near to the door is in, unless the sign hangs across it."""
    front.marker(f'closedSign.{scene}', 0, 0.02, 0.95)
    front.marker(f'entrance.{scene}', 0, 0.25, 1.1, size=(half * 2, 0.9, 2.2))


def shut(front, scene, left, right, top, seed=0, lean=0.0):
    """Nailed up until the place is there: the game takes these boards away."""
    boards = Mesh()
    boarded(boards, left, right, top, seed)
    picture(boards, (left + right) / 2, 1.3, 0.8, 'closed', None, depth=0.067, lean=lean)
    front.part(f'boards.{scene}', boards, (0, 0, 0))


def boarded(mesh, left, right, top, seed):
    random, middle = np.random.default_rng(seed), (left + right) / 2
    mesh.add(block((left, 0.0, 0), (right, 0.03, top), without='+y-z'), WOOD, EBONY, 0.6)
    z = 0.25
    while z < top - 0.2:
        lean, reach = random.uniform(-7, 7), (right - left) / 2 + random.uniform(0.03, 0.14)
        plank = block((-reach, -0.03, -0.085), (reach, 0, 0.085), 0.005, grain='x')
        tint = np.array(BOARDS) * random.uniform(0.7, 1.25)
        mesh.add(plank.at(roll=lean).at(middle + random.uniform(-0.04, 0.04), -0.03, z), WOOD, tint, 0.8)
        for side in (-1, 1):
            at = (middle + side * (reach - 0.07), -0.062, z - side * np.tan(np.radians(lean)) * (reach - 0.07))
            mesh.add(turned(((0.009, 0), (0.006, 0.004), (0, 0.005)), 6).at(*at, pitch=90), BRASS, STEEL, 0.1)
        z += random.uniform(0.24, 0.38)


def doorway(front, half, top, tint=WALNUT, metal=False):
    """The frame of an open door."""
    material, thick, deep = BRASS if metal else WOOD, 0.09, 0.262  # stands out on both sides of a wall
    for x in (-half, half):
        front.add(block((x - thick / 2 - 0.02, -0.05, 0), (x + thick / 2 + 0.02, deep, top + 0.04), 0.012, without='-z'), material, tint, 0.6)
    front.add(block((-half - thick, -0.06, top), (half + thick, deep + 0.006, top + 0.14), 0.012), material, tint, 0.6)


def awning(corner, width, z, deep, colours, tilt=0.35):
    """Striped cloth over a shop window."""
    stripes = max(4, int(width / 0.32))
    for i in range(stripes):
        x0, x1 = (-width / 2 + width * (i + k) / stripes for k in (0, 1))
        tint = colours[i % len(colours)]
        slope = [(x0, 0, z), (x1, 0, z), (x1, -deep, z - deep * tilt), (x0, -deep, z - deep * tilt)]
        corner.add(board(slope), LEATHER, tint, 0.4)
        corner.add(board([(x0, -deep, z - deep * tilt), (x1, -deep, z - deep * tilt), (x1, -deep, z - deep * tilt - 0.16),
                          (x0, -deep, z - deep * tilt - 0.16)]), LEATHER, tint, 0.4)


def lettered(corner, text, at, height, colour, power, face='futural', radius=0.014, part=None):
    """A line of neon in a colour of NEON. As a `part` it can flicker and go out by itself."""
    strokes, width = neon.lettering(text, height, face)
    tubes = neon.tubes(strokes, radius, sides=4 if radius < 0.015 else 5)
    if part:
        corner.part(f'sign.{part}', Mesh().add(tubes, NEON[colour]), at)
    else:
        corner.add(tubes.at(*at), NEON[colour])
    light = dict(pink=PINK, blue=BLUE, green=GREEN, amber=AMBER, red=RED)[colour]
    corner.neon((at[0], at[1], at[2] + height / 2), width, power, light, height=height, name='' if power else part)
    return width


def lantern(front, x, z):
    front.add(swept(((x, 0, z + 0.1), (x, -0.16, z + 0.16), (x, -0.22, z + 0.06)), 0.014, 6), PAINT, IRON, 0.3)
    front.add(turned(((0.05, -0.2), (0.085, 0.0), (0.10, 0.01), (0.02, 0.09), (0, 0.1)), 6).at(x, -0.22, z), BULB, detail=0.1)
    front.lamp((x, -0.32, z - 0.1), 40, CANDLE, size=0.08, glow=0.35)
