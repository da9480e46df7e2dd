"""Where one drinks."""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.shapes import block, box, turned

from fittings import bottles, glazed_leaf, oil_lamp, panelling, picture, pierced
from fronts import BOARDS, doorway, house, lantern, lettered, shut, vestibule, way_in
from saloon.paint import DAMASK, SIDING
from saloon.plan import IVORY, PAINTED, PAPER
from saloon.room import batwing


def modern_bar(front):
    """Warm light behind glass, a double door and the biggest sign of the street."""
    door, top = 0.95, 2.4
    house(front, 6.4, 7.2, opening=(-2.85, 2.85, 2.75), floors=(4.35,), lit=0.8, seed=3, detail=0.8)
    front.add(block((-2.85, 0.02, 2.4), (2.85, 0.25, 2.75), 0.015, without='+y'), WOOD, MAHOGANY)
    front.add(block((-2.95, -0.10, 2.75), (2.95, 0.1, 2.83), 0.015), WOOD, MAHOGANY)
    for x0, x1 in ((-2.85, -door - 0.1), (door + 0.1, 2.85)):
        front.add(block((x0, 0.05, 0), (x1, 0.22, 0.62), 0.01, without='-z+y'), WOOD, WALNUT)
        middle = (x0 + x1) / 2
        front.add(block((x0 + 0.15, 0.03, 0.12), (x1 - 0.15, 0.06, 0.5), 0.012, without='+y'), WOOD, MAHOGANY)
        for x in (x0 + 0.05, middle, x1 - 0.05):
            front.add(block((x - 0.04, 0.03, 0.62), (x + 0.04, 0.2, 2.4), 0.008), WOOD, MAHOGANY, 0.7)
        front.add(block((x0, 0.02, 0.62), (x1, 0.24, 0.68), 0.01), WOOD, MAHOGANY, 0.7)
        front.add(block((x0, 0.12, 0.66), (x1, 0.125, 2.4), without='+y-z+z-x+x'), GLASS, detail=0.2)
    for x in (-door - 0.05, door + 0.05):
        front.add(block((x - 0.05, 0.0, 0), (x + 0.05, 0.25, top), 0.01), WOOD, MAHOGANY)
    inside(front, 2.85, 2.4)
    front.marker('glimpse.ModernBar', 0, 1.7, 1.2, size=(5.7, 0.02, 2.4))
    for side, name in ((1, 'left'), (-1, 'right')):
        leaf(front, side, door, top)
    lettered(front, 'Last Orders', (0, -0.16, 3.25), 0.62, 'pink', 190, face='scripts', radius=0.026, part='ModernBar')
    lettered(front, 'THE MODERN BAR', (0, -0.14, 2.93), 0.17, 'blue', 30, radius=0.012)
    open_sign(front, (1.95, 0.08, 1.75))
    glass_sign(front, 2.75, 3.55)
    way_in(front, 'ModernBar', door)
    front.lamp((0, -0.5, 2.65), 120, WARM, 'SPOT', aim=(0, -1.2, 0), size=0.15, spread=130)
    for x in (-3.0, 3.0):
        lantern(front, x, 2.35)
    picture(front, -3.02, 1.45, 0.28, 'band', frame=None, depth=0.01)


def open_sign(front, at):
    """Tubes that are only glass while the bar has had enough."""
    lettered(front, 'OPEN', at, 0.26, 'red', 0, radius=0.012, part='open.ModernBar')
    front.add(neon.tubes(neon.lettering('OPEN', 0.26, 'futural')[0], 0.009).at(*at), POLISHED, (0.16, 0.05, 0.05), 0.1)


def inside(front, half, top):
    """As much of the room as shows from outside."""
    front.add(block((-half, 2.6, 0), (half, 2.7, top), grain='x', without='+y'), BRICK, (0.9, 0.7, 0.55), 0.6)
    front.add(block((-half, 0, -0.1), (half, 2.6, 0.003), without='-z'), PLANKS, detail=0.6)
    front.add(block((-half, 0.25, top), (half, 2.6, top + 0.1), without='+z'), WOOD, WALNUT, 0.4)
    for x in (-half - 0.1, half):
        front.add(block((x, 0.25, 0), (x + 0.1, 2.6, top)), PLASTER, TEAL, 0.4)
    front.add(block((-half + 0.2, 1.9, 0), (half - 0.2, 2.25, 1.1), 0.02), WOOD, WALNUT, 0.7)
    front.add(block((-half + 0.1, 1.8, 1.1), (half - 0.1, 2.3, 1.16), 0.02), WOOD, MAHOGANY, 0.7)
    random = np.random.default_rng(6)
    for z in (1.45, 1.85):
        front.add(block((-2.2, 2.45, z - 0.03), (2.2, 2.6, z)), WOOD, MAHOGANY, 0.5)
        bottles(front, random, -2.1, 2.1, 2.52, z)
    for x in (-1.7, 0.0, 1.7):
        front.add(turned(((0.16, 0), (0.15, 0.02), (0.05, 0.13), (0, 0.14)), 14).at(x, 1.3, 1.85), POLISHED, OXBLOOD, 0.4)
        front.add(turned(((0, 0), (0.06, 0.01), (0.05, 0.05)), 10).at(x, 1.3, 1.82), BULB, detail=0.1)
        front.lamp((x, 1.3, 1.78), 130, WARM, size=0.08, glow=0.35)


def leaf(front, side, door, top):
    """Stands open: come in."""
    front.part(f'door.{"left" if side > 0 else "right"}', glazed_leaf(1, door - 0.01, top - 0.07), (-side * door, 0.12, 0), yaw=180 - side * 15)


def glass_sign(front, x, z):
    """A martini with an olive, in tubes."""
    rim = np.array(((-0.28, 0.62), (0.28, 0.62), (0, 0.28), (-0.28, 0.62)))
    stem = [np.array(((0, 0.28), (0, 0.02))), np.array(((-0.15, 0.02), (0.15, 0.02)))]
    front.add(neon.tubes([rim], 0.016).at(x, -0.16, z), NEON['green'], detail=0.1)
    front.add(neon.tubes(stem, 0.016).at(x, -0.16, z), NEON['blue'], detail=0.1)
    front.add(neon.tubes([neon.arc(0.06, 0.50, 0.055, 0, 360), np.array(((0.02, 0.44), (0.24, 0.78)))], 0.012).at(x, -0.17, z), NEON['red'], detail=0.1)
    front.neon((x, -0.16, z + 0.4), 0.5, 25, GREEN, height=0.6)


def saloon_bar(front):
    """Boards and a porch on the outside, evening on the inside, whatever the hour."""
    half, top, door, sill, lintel = 2.7, 2.35, 0.86, 0.85, 2.05
    house(front, 6.5, 5.6, SIDING, PAINTED, opening=(-half, half, top), floors=(3.55,), lit=0.4, seed=7)
    windows = [(side * 1.78 - 0.62, side * 1.78 + 0.62, sill, lintel) for side in (-1, 1)]
    pierced(front, -half, half, top, 0.12, [(-door, door, 0, 2.25), *windows], SIDING, PAINTED, 0.7)
    deep = 1.7
    vestibule(front, 'SaloonBar', half, top, deep, PAPER, 260, CANDLE, paper=DAMASK, ceiling=(SIDING, (0.40, 0.27, 0.18)))
    for side in (-1, 1):
        wall = front.place.corner(*front.point(side * half, deep / 2)[:2], yaw=front.yaw + side * 90)
        panelling(wall, -deep / 2 + 0.2, deep / 2, 0.8, field=CHESTNUT)
    for y in (0.55, 1.25):
        front.add(block((-half, y - 0.06, top - 0.1), (half, y + 0.06, top), 0.01, without='+z'), WOOD, WALNUT, 0.4)
    doorway(front, door, 2.25, CHESTNUT)
    for x0, x1, _, _ in windows:
        for low, high in (((x0 - 0.08, -0.05, sill - 0.08), (x1 + 0.08, 0.1, sill)), ((x0 - 0.08, -0.05, lintel), (x1 + 0.08, 0.1, lintel + 0.1)),
                          ((x0 - 0.08, -0.04, sill), (x0, 0.1, lintel)), ((x1, -0.04, sill), (x1 + 0.08, 0.1, lintel)),
                          (((x0 + x1) / 2 - 0.025, -0.02, sill), ((x0 + x1) / 2 + 0.025, 0.08, lintel))):
            front.add(block(low, high, 0.01), WOOD, CHESTNUT, 0.6)
        front.add(block((x0, 0.05, sill), (x1, 0.055, lintel), without='+y-z+z-x+x'), GLASS, detail=0.2)
    front.add(block((-3.2, -1.25, 2.85), (3.2, 0.0, 2.93), 0.01), WOOD, (0.34, 0.22, 0.14), 0.5)
    for x in (-3.0, -1.15, 1.15, 3.0):
        front.add(turned(((0.07, 0), (0.07, 0.25), (0.045, 0.32), (0.042, 2.5), (0.075, 2.58), (0.075, 2.85)), 10).at(x, -1.15, 0), PAINT,
                  np.array(IVORY) * 0.6, 0.5)
        front.solid('porch', (x - 0.06, -1.21, 0), (x + 0.06, -1.09, 2.85))
    for side, name, yaw in ((1, 'left', 68), (-1, 'right', 90)):
        front.part(f'door.saloon.{name}', batwing(side), (-side * 0.84, 0.12, 0), yaw=yaw)
    for x in (-1.04, 1.04):
        oil_lamp(front, x, 1.95, 45)
    shut(front, 'SaloonBar', -door, door, 2.2, seed=2, lean=6)
    picture(front.deeper(-1.25), 0, 3.3, 2.6, 'signSaloon')
    way_in(front, 'SaloonBar', door)


def rooftop_bar(front):
    """A lift that goes up to the party."""
    half, top = 0.85, 2.35
    house(front, 4.0, 8.6, PLASTER, (0.42, 0.46, 0.55), opening=(-half, half, top), floors=(3.3, 5.3), lit=0.6, seed=5)
    doorway(front, half, top, GOLD, metal=True)
    vestibule(front, 'RooftopBar', half, top, 1.5, (0.52, 0.36, 0.16), floor=LEATHER)
    front.add(block((-half, 1.42, 0.85), (half, 1.48, 0.92), 0.01), BRASS, GOLD, 0.4)
    for x in np.linspace(-half, half, 7):
        front.add(block((x - 0.012, 1.46, 0), (x + 0.012, 1.5, top)), BRASS, GOLD, 0.3)
    front.add(turned(((0, 0), (0.3, 0.0), (0.32, 0.03)), 16).at(0, 0.85, top - 0.05), BULB, detail=0.1)
    front.lamp((0, 0.85, top - 0.15), 130, WARM, size=0.25, glow=0.3)
    for side in (-1, 1):  # the doors, slid almost out of sight
        front.add(block((side * half - 0.12, 0.14, 0), (side * half + 0.12, 0.17, top), 0.006), BRASS, (0.55, 0.43, 0.24), 0.6)
    front.add(turned(((0.22, 0), (0.23, 0.02), (0.19, 0.03), (0, 0.03)), 16, 180).at(pitch=90).at(0, -0.03, 2.5), BRASS, GOLD, 0.4)
    front.part('lift.needle', Mesh().add(block((-0.009, -0.075, 0), (0.009, -0.06, 0.165), 0.003), PAINT, OXBLOOD), (0, 0, 2.51))
    front.add(block((half + 0.24, -0.03, 1.1), (half + 0.36, 0, 1.34), 0.01), BRASS, GOLD, 0.3)
    front.add(turned(((0, 0), (0.028, 0), (0.02, 0.012), (0, 0.014)), 12).at(half + 0.3, -0.03, 1.24, pitch=90), NEON['amber'], detail=0.1)
    shut(front, 'RooftopBar', -half, half, 2.3, seed=12, lean=-5)
    picture(front, 0, 2.98, 1.45, 'signRooftop')
    front.lamp((0, -0.7, 3.9), 60, WARM, 'SPOT', aim=(0, 0, 2.9), size=0.1, spread=80)
    way_in(front, 'RooftopBar', half)


def alley_bar(front):
    """A gap between two houses, with a bar at the far end that nobody admits to."""
    half, deep, high = 1.5, 4.2, 6.0
    for x in (-half - 0.1, half):
        front.add(block((x, 0.0, 0), (x + 0.1, deep, high), grain='y', without='+y-z'), BRICK, (0.7, 0.6, 0.6), 0.5)
    front.add(block((-half, deep, 0), (half, deep + 0.1, high), grain='x', without='+y-z'), BRICK, (0.6, 0.55, 0.6), 0.4)
    front.add(block((-half, 0, -0.1), (half, deep, 0), without='-z'), PAVING, (0.7, 0.75, 0.8), 0.6)
    front.marker('glimpse.AlleyBar', 0, deep - 0.03, 1.75, size=(2 * half, 0.02, 3.5))
    front.solid('alley', (-half, 3.2, 0), (half, 3.4, 3))
    front.add(box(0.8, 0.55, 0.95, 0.02).at(1.02, 1.2, 0), PAINT, (0.05, 0.13, 0.09), 0.5)
    front.add(block((0.6, 0.9, 0.95), (1.44, 1.5, 1.0), 0.012).at(0, 0, 0), PAINT, (0.04, 0.10, 0.07), 0.4)
    for x, y, r in ((-1.15, 1.0, 0.24), (-0.95, 2.0, 0.2)):
        front.add(turned(((0, 0), (r, 0), (r * 1.1, 0.62), (r * 1.2, 0.66), (0, 0.74)), 12).at(x, y), BRASS, STEEL, 0.5)
    arrow = [np.array(((-0.42, 0.0), (0.32, 0.0))), np.array(((0.14, 0.16), (0.36, 0.0), (0.14, -0.16)))]
    front.add(neon.tubes(arrow, 0.018).at(yaw=90).at(half - 0.08, 1.6, 2.1), NEON['red'], detail=0.1)
    front.lamp((half - 0.3, 1.6, 2.1), 55, RED, size=0.2, glow=0.5)
    front.lamp((-0.4, 3.4, 3.0), 130, (0.35, 0.85, 0.75), size=0.15, glow=0.35)
    boards = Mesh()
    for i in range(15):
        x = -half + (i + 0.5) * half / 7.5
        boards.add(block((x - 0.085, 0, 0.05), (x + 0.085, 0.025, 2.0 + (i * 7 % 5) * 0.03), 0.005), WOOD, np.array(BOARDS) * (0.6 + (i * 3 % 4) * 0.1), 0.6)
    for z in (0.5, 1.6):
        boards.add(block((-half, 0.025, z - 0.05), (half, 0.06, z + 0.05)), WOOD, BOARDS, 0.4)
    picture(boards, 0.1, 1.25, 0.75, 'closed', None, depth=0.01, lean=-3)
    front.part('boards.AlleyBar', boards, (0, 0.1, 0))
    for x in (-half + 0.03, half - 0.03):
        front.add(block((x - 0.05, 0.02, 0), (x + 0.05, 0.12, 3.0), 0.008), WOOD, WALNUT, 0.4)
    front.add(block((-half, 0.02, 2.95), (half, 0.12, 3.07), 0.008), WOOD, WALNUT, 0.4)
    picture(front.deeper(0.02), 0, 2.7, 2.0, 'signAlley')
    front.lamp((0, -0.8, 3.5), 50, WARM, 'SPOT', aim=(0, 0, 2.6), size=0.1, spread=80)
    way_in(front, 'AlleyBar', 1.2)
