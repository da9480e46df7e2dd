"""Two rows of backs of houses. Nobody ever painted them, except at night."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, swept, turned

import street
from fittings import picture, pierced
from fronts import sash_window
from main_menu import seen

from .paint import SOOT, WET
from .plan import *


def ground(place):
    for x0, y0, x1, y1 in ((END, -SIDE, MOUTH, SIDE), (YARD[0], SIDE, YARD[1], YARD[2]), (COURT[0], COURT[2], COURT[1], -SIDE)):
        place.add(block((x0, y0, -0.1), (x1, y1, 0), without='-z+x-x+y-y', grain='x'), WET, detail=0.9)
    for i, (x0, y0, x1, y1) in enumerate(((END, -SIDE, MOUTH, SIDE), (YARD[0], SIDE - 0.01, YARD[1], YARD[2]), (COURT[0], COURT[2], COURT[1], -SIDE + 0.01))):
        place.ground(f'.street.{i}', [(x0, y0, 0), (x1, y0, 0), (x1, y1, 0), (x0, y1, 0)], [(0, 1, 2, 3)])
    for x, y in ((-4.0, 0.2), (-12.0, -0.5), (-20.5, 0.4), (-27.2, -0.2)):  # drains
        place.add(block((x - 0.3, y - 0.2, 0), (x + 0.3, y + 0.2, 0.006), without='-z'), PAINT, (0.01, 0.012, 0.014), 0.4)
        for i in range(6):
            place.add(block((x - 0.27 + i * 0.1, y - 0.17, 0.006), (x - 0.23 + i * 0.1, y + 0.17, 0.012), without='-z'), BRASS, IRON, 0.2)


def houses(place):
    """(x from, x to, y, which way it faces, colour)."""
    north, south = SIDE, -SIDE
    rows = ((YARD[1], MOUTH, north, 0, 0), (END, YARD[0], north, 0, 1), (COURT[1], MOUTH, south, 180, 2), (END, COURT[0], south, 180, 3),
            (*YARD[:2], YARD[2], 0, 2), (*COURT[:2], COURT[2], 180, 1))
    for k, (x0, x1, y, yaw, tint) in enumerate(rows):
        wall, half = place.corner((x0 + x1) / 2, y, yaw=yaw), (x1 - x0) / 2
        sign = 1 if yaw == 0 else -1
        doors = [(WAY_IN[0] - (x0 + x1) / 2 - 0.5, WAY_IN[0] - (x0 + x1) / 2 + 0.5, 0, 2.15)] if k == 4 else []
        pierced(wall, -half, half, HIGH + k % 3 * 0.7, 0.3, doors, SOOT, BRICKS[tint], 0.7, without='+y-z', solid=f'wall.{k}')
        wall.add(block((-half, -0.05, 0), (half, 0, 0.35), without='+y-z'), PLASTER, (0.20, 0.23, 0.24), 0.5)
        wall.add(block((-half, -0.08, 3.25), (half, 0, 3.38), without='+y'), PLASTER, (0.26, 0.28, 0.28), 0.3)
        random = np.random.default_rng(20 + k)
        for x in np.arange(-half + 1.3, half - 0.9, 2.6):
            sash_window(wall, x, 3.75, random.random() < 0.42, int(random.integers(8)), 0)
        for x in np.arange(-half + 0.5 + k % 2, half - 0.3, 5.2):
            pipe(wall, x, HIGH)
    for x, y0, y1, yaw in ((YARD[0], SIDE, YARD[2], -90), (YARD[1], SIDE, YARD[2], 90), (COURT[0], COURT[2], -SIDE, -90), (COURT[1], COURT[2], -SIDE, 90)):
        wall, half = place.corner(x, (y0 + y1) / 2, yaw=yaw), (y1 - y0) / 2
        wall.add(block((-half - 0.3, 0, 0), (half + 0.3, 0.3, HIGH), grain='x', without='+y-z'), SOOT, BRICKS[1], 0.6)
        wall.solid('wall.side', (-half - 0.3, 0, 0), (half + 0.3, 0.3, HIGH))
    back_door(place)
    bounds(place)


def bounds(place, thick=3.05):
    """Whoever is thrown hard enough must not end up in somebody's bedroom. The ways that people find are laid out from the outermost of these: another
    thickness, and all of them run some centimetres beside where they ran."""
    west = ROOM[0] - 0.2
    place.solid('lid', (west - thick, COURT[2] - thick, HIGH - 0.2), (MOUTH + 1, YARD[2] + thick, HIGH + 1))
    for x0, x1, y in ((YARD[1] + 0.3, MOUTH + 1, SIDE + 0.3), (END - 0.3, YARD[0] - 0.3, SIDE + 0.3), (YARD[0] - 0.3, YARD[1] + 0.3, YARD[2] + 2.0)):
        place.solid('behind', (x0, y, 0), (x1, y + thick, HIGH))
    for x0, x1, y in ((COURT[1] + 0.3, MOUTH + 1, -SIDE - 0.3), (END - 0.3, COURT[0] - 0.3, -SIDE - 0.3), (COURT[0] - 0.3, COURT[1] + 0.3, COURT[2] - 0.3)):
        place.solid('behind', (x0, y - thick, 0), (x1, y, HIGH))
    place.solid('behind', (MOUTH + 0.3, -SIDE, 0), (MOUTH + thick, SIDE, HIGH))


def pipe(wall, x, high):
    wall.add(swept(((x, -0.09, 0.15), (x, -0.09, high)), 0.05, 7), BRASS, (0.18, 0.24, 0.24), 0.3)
    for z in (0.9, 2.6, 4.4):
        wall.add(block((x - 0.08, -0.15, z), (x + 0.08, 0, z + 0.05)), BRASS, IRON, 0.2)


def back_door(place, deep=1.5):
    """Somebody's kitchen: newcomers have finished their soup."""
    x, y = WAY_IN
    wall = place.corner(x, y)
    for low, high in (((-0.9, 0.3, -0.1), (1.6, deep + 0.3, 0)), ((-0.9, 0.3, 2.3), (1.6, deep + 0.3, 2.4)), ((-1.0, 0.3, 0), (-0.9, deep + 0.3, 2.4)),
                      ((1.6, 0.3, 0), (1.7, deep + 0.3, 2.4)), ((-0.9, deep + 0.3, 0), (1.6, deep + 0.4, 2.4))):
        wall.add(block(low, high), PLASTER, (0.62, 0.60, 0.50), 0.4)
    wall.solid('kitchen', (-1.0, deep + 0.3, 0), (1.7, deep + 0.5, 3))
    for a in (-1.1, 1.6):
        wall.solid('kitchen', (a, 0.3, 0), (a + 0.2, deep + 0.3, 3))
    place.ground('.tiles.kitchen', [wall.point(a, b) for a, b in ((-0.9, deep + 0.3), (-0.9, 0.3), (1.6, 0.3), (1.6, deep + 0.3))], [(0, 1, 2, 3)])
    place.ground('.tiles.sill', [wall.point(a, b) for a, b in ((-0.5, 0.31), (-0.5, -0.01), (0.5, -0.01), (0.5, 0.31))], [(0, 1, 2, 3)])
    for a in (-0.56, 0.5):
        wall.add(block((a, -0.05, 0), (a + 0.06, 0.3, 2.15), without='-z'), WOOD, (0.10, 0.22, 0.20), 0.5)
    for a in np.arange(-0.48, 0.46, 0.12):
        wall.add(swept([(a, 0.2 + 0.02 * np.sin(z * 5 + a * 9), z) for z in np.linspace(0.25, 2.15, 7)], 0.012, 4), PAINT,
                 ((0.7, 0.2, 0.1), (0.7, 0.6, 0.2))[int(a * 8.4) % 2], 0.1)
    wall.lamp((0.4, deep - 0.1, 2.1), 75, COLDWHITE, size=0.2)


def red_door(place):
    """The end of it all. Behind it are three stools."""
    wall = place.corner(END, 0, yaw=-90)
    pierced(wall, -SIDE - 0.3, SIDE + 0.3, HIGH + 1, 0.25, [(-DOOR, DOOR, 0, DOOR_HIGH)], SOOT, (0.80, 0.62, 0.60), 0.8, without='+y-z', solid='wall.end')
    leaf = Mesh()
    leaf.add(block((0, -0.03, 0.01), (2 * DOOR - 0.02, 0.03, DOOR_HIGH - 0.01), 0.008), POLISHED, (0.55, 0.012, 0.016))
    for z0, z1 in ((0.15, 1.0), (1.15, DOOR_HIGH - 0.15)):
        leaf.add(block((0.14, -0.045, z0), (2 * DOOR - 0.16, 0.045, z1), 0.016), POLISHED, (0.36, 0.006, 0.012))
    leaf.add(turned(((0.02, 0), (0.045, 0.03), (0.04, 0.07), (0, 0.08)), 10).at(pitch=90).at(2 * DOOR - 0.12, -0.04, 1.08), BRASS, GOLD)
    leaf.add(block((DOOR - 0.14, -0.052, 1.55), (DOOR + 0.14, -0.03, 1.62), 0.004), BRASS, GOLD)
    wall.part('redDoor', leaf, (-DOOR + 0.01, 0.1, 0)).solid('leaf', (0, -0.05, 0), (2 * DOOR - 0.02, 0.05, DOOR_HIGH))
    for x in (-DOOR - 0.1, DOOR):
        wall.add(block((x, -0.07, 0), (x + 0.1, 0.25, DOOR_HIGH + 0.1), 0.01, without='-z'), WOOD, (0.10, 0.02, 0.02), 0.6)
    wall.add(block((-DOOR - 0.1, -0.07, DOOR_HIGH), (DOOR + 0.1, 0.25, DOOR_HIGH + 0.12), 0.01), WOOD, (0.10, 0.02, 0.02), 0.6)
    strokes, wide = neon.lettering('BAR', 0.85, 'futuram')
    wall.part('sign.bar', Mesh().add(neon.tubes(strokes, 0.034), NEON['red']), (0, -0.14, DOOR_HIGH + 0.35))
    wall.marker('signSpace', 0, -0.14, DOOR_HIGH + 0.78, size=(wide, 0.12, 0.9))
    ring = [np.array([(1.35 * np.cos(a), 0.88 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 33)])]
    wall.add(neon.tubes(ring, 0.026).at(0, -0.12, DOOR_HIGH + 0.78), NEON['red'], detail=0.1)
    lamps = place.groups['red'][1]
    for out, power, towards in ((-0.35, 420, -3.0), (-0.25, 150, 0)):
        lamps.append(('AREA', wall.point(0, out, DOOR_HIGH + 0.78), power, RED, wall.point(0, towards, 0.6), (2.4, 1.4), 170))
    place.marker('lamp.', *wall.point(0, -0.3, DOOR_HIGH + 0.8), color=list(RED), radius=6.5, kind='bulb')
    picture(wall, 1.25, 1.55, 0.55, 'listMembers', None, depth=0.02)
    room(place)


def room(place):
    """Warm, small, and worth thirty metres."""
    west, half, high = ROOM
    east = END - 0.25
    place.add(block((west, -half, -0.1), (east + 0.25, half, 0), without='-z'), PLANKS, (0.9, 0.7, 0.6), 0.9)
    place.ground('.boards.bar', [(west, -half, 0), (east, -half, 0), (east, half, 0), (west, half, 0)], [(0, 1, 2, 3)])
    place.ground('.boards.threshold', [(east - 0.01, -DOOR, 0), (END + 0.01, -DOOR, 0), (END + 0.01, DOOR, 0), (east - 0.01, DOOR, 0)], [(0, 1, 2, 3)])
    place.add(block((west, -half, high), (east, half, high + 0.1), without='+z'), TIN, (0.6, 0.35, 0.25), 0.5)
    for low, top, name in (((west - 0.2, -half, 0), (west, half, high), 'west'), ((west, half, 0), (east, half + 0.2, high), 'north'),
                           ((west, -half - 0.2, 0), (east, -half, high), 'south')):
        place.add(block(low, top), PLASTER, (0.36, 0.06, 0.05), 0.7)
        place.solid(f'bar.{name}', low, top)
    x = west + 1.35
    place.add(block((x, -1.5, 0), (x + 0.5, 1.5, 1.03), without='-z'), WOOD, WALNUT, 0.8)
    place.add(block((x - 0.05, -1.55, 1.03), (x + 0.58, 1.55, 1.09), 0.012), WOOD, MAHOGANY)
    place.solid('counter', (x, -1.5, 0), (x + 0.55, 1.5, 1.09))
    from fittings import bottles
    back, random = place.corner(west, 0, yaw=-90), np.random.default_rng(3)
    for z in (1.1, 1.5, 1.9):
        back.add(block((-1.5, -0.24, z - 0.03), (1.5, 0, z)), WOOD, MAHOGANY, 0.5)
        bottles(back, random, -1.4, 1.4, -0.13, z)
    place.lamp((x + 0.3, 0, 2.2), 190, WARM, size=0.2, glow=0.5)
    place.lamp((east - 0.8, 0, 2.4), 90, CANDLE, size=0.15, glow=0.4)


def mouth(place):
    """Behind the player the street goes on without him."""
    seen.sights(place.corner(MOUTH + seen.HALF, -seen.MOUTH), seen.alley_bar, WET)
    place.solid('bound.street', (MOUTH, -SIDE, 0), (MOUTH + 0.3, SIDE, 3))
    place.lamp((MOUTH + 1.6, -1.2, 4.6), 900, SODIUM, 'SPOT', aim=(MOUTH + 0.5, 0, 0), size=0.15, spread=150)
    street.sky(place, ((MOUTH + END) / 2, 0), 40.0)
