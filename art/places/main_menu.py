"""The street at night where every night begins: one bar is lit, the others wait behind boards.

The player comes in at the south end and sees the first bar straight ahead.
"""
import numpy as np

from kit import neon
from kit.materials import *
from kit.model import Mesh
from kit.place import Place
from kit.shapes import block, box, rod, swept, turned

from fittings import bottles, glazed_leaf, picture
from fronts import BOARDS, awning, boarded, house, lantern, lettered
from props import barrel, bench, crates, dustbin, hydrant, planter
from street import sky, street_lamp

HALF, NORTH, SOUTH = 5.2, 8.5, -7.0
START = -2.2  # where the player stands


def build(**quality):
    street = Place('SP_MainMenu', air=((-HALF + 0.2, SOUTH + 0.2, 0.12), (HALF - 0.2, NORTH - 0.2, 4.0)), sky=(0.010, 0.014, 0.030), probes=(10, 14, 5))
    ground(street)
    modern_bar(street.corner(-2.0, NORTH))
    rooftop_bar(street.corner(3.2, NORTH))
    saloon_bar(street.corner(-HALF, 5.25, yaw=-90))
    alley_bar(street.corner(-HALF, 0.5, yaw=-90))
    corner_store(street.corner(HALF, 5.0, yaw=90))
    police_station(street.corner(HALF, -1.5, yaw=90))
    south_end(street)
    festoon(street)
    chalk_board(street)
    sky(street, (0, 0.75), 17.0)
    furniture(street)
    for x in (0.0, -1.1, 1.1, -2.2):
        street.marker('player.', x, START, 0, 0)
    street.marker('outside', 0, START, 0, 0)
    street.marker('knockout.', 0, 0, 0, 0)
    street.marker('fightArea', 0, 0.5, 1, 0, size=(HALF * 2 - 1, 13, 2))
    street.marker('streetSide', 0, 0.5, 1, 0, size=(HALF * 2 - 1, 13, 2))
    street.marker('thirdPersonCamera', 0, SOUTH + 0.8, 2.6, 0, pitch=-8)
    street.build(**quality)


def ground(street):
    street.add(block((-HALF, SOUTH - 6, -0.1), (HALF, NORTH, 0), without='-z-x+x-y+y', grain='y'), PAVING, detail=0.9)
    street.add(block((-1.9, SOUTH - 6, -0.1), (1.9, NORTH - 2.6, 0.004), without='-z-x+x-y+y', grain='y'), ASPHALT, detail=0.9)
    for x in (-1.97, 1.97):
        street.add(block((x - 0.07, SOUTH - 6, -0.1), (x + 0.07, NORTH - 2.6, 0.012), 0.006, without='-z'), PLASTER, (0.38, 0.37, 0.38), 0.6)
    street.add(block((-2.04, NORTH - 2.67, -0.1), (2.04, NORTH - 2.53, 0.012), 0.006, without='-z'), PLASTER, (0.38, 0.37, 0.38), 0.6)
    for x, y in ((-1.2, -0.5), (1.3, 3.0)):
        street.add(turned(((0.31, 0), (0.31, 0.008), (0, 0.0085)), 22).at(x, y, 0.003), BRASS, (0.10, 0.10, 0.11), 0.8)
    street.ground('', [(-HALF, SOUTH, 0), (HALF, SOUTH, 0), (HALF, NORTH, 0), (-HALF, NORTH, 0)], [(0, 1, 2, 3)])


# --- the bar that is open ----------------------------------------------------------------------------------------------------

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
    for side, name in ((1, 'left'), (-1, 'right')):
        leaf(front, side, door, top)
    lettered(front, 'Last Orders', (0, -0.16, 3.25), 0.62, 'pink', 190, face='scripts', radius=0.026, part='ModernBar')
    lettered(front, 'THE MODERN BAR', (0, -0.14, 2.93), 0.17, 'blue', 30, radius=0.012)
    lettered(front, 'OPEN', (1.95, 0.08, 1.75), 0.26, 'red', 16, radius=0.012)
    glass_sign(front, 2.75, 3.55)
    front.marker('closedSign.ModernBar', 0, 0.02, 0.95)
    front.marker('entrance.ModernBar', 0, 0.25, 1.1, size=(door * 2, 0.9, 2.2))
    front.lamp((0, -0.5, 2.65), 120, WARM, 'SPOT', aim=(0, -1.2, 0), size=0.15, spread=130)
    for x in (-3.0, 3.0):
        lantern(front, x, 2.35)
    picture(front, -3.02, 1.45, 0.28, 'band', frame=None, depth=0.01)


def inside(front, half, top):
    """As much of the room as shows from outside."""
    front.add(block((-half, 2.6, 0), (half, 2.7, top), grain='x', without='+y'), BRICK, (0.9, 0.7, 0.55), 0.6)
    front.add(block((-half, 0.2, -0.1), (half, 2.6, 0.003), without='-z'), PLANKS, detail=0.6)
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


# --- those still to come -------------------------------------------------------------------------------------------------------

def rooftop_bar(front):
    """A lift that goes up to the party; its doors are taped shut."""
    house(front, 4.0, 8.6, PLASTER, (0.42, 0.46, 0.55), opening=(-0.85, 0.85, 2.35), floors=(3.3, 5.3), lit=0.3, seed=5)
    front.add(block((-0.85, 0.12, 0), (0.85, 0.16, 2.35), without='+y'), BRASS, (0.42, 0.36, 0.24), 0.8)
    front.add(block((-0.008, 0.10, 0), (0.008, 0.13, 2.35)), PAINT, (0.02, 0.02, 0.02), 0.2)
    for x in (-0.9, 0.9):
        front.add(block((x - 0.07, -0.05, 0), (x + 0.07, 0.2, 2.45), 0.01), BRASS, GOLD, 0.5)
    front.add(block((-0.97, -0.05, 2.35), (0.97, 0.2, 2.5), 0.01), BRASS, GOLD, 0.5)
    boarded(front, -0.85, 0.85, 2.3, seed=12)
    picture(front, 0.05, 1.25, 0.8, 'closed', None, depth=0.067, lean=-5)
    picture(front, 0, 2.85, 1.8, 'signRooftop')
    front.marker('entrance.RooftopBar', 0, 0, 1.1, size=(1.7, 0.8, 2.2))


def saloon_bar(front):
    """Weathered boards, a porch roof and half of a swing door."""
    house(front, 6.5, 5.6, WOOD, (0.42, 0.29, 0.19), opening=(-0.75, 0.75, 2.25), floors=(3.55,), lit=0.2, seed=7)
    for z in np.arange(0.24, 5.2, 0.24):
        if z > 2.3:
            front.add(block((-3.25, -0.02, z - 0.012), (3.25, 0.0, z + 0.012), without='+y'), WOOD, (0.20, 0.13, 0.09), 0.2)
        else:
            for x0, x1 in ((-3.25, -0.82), (0.82, 3.25)):
                front.add(block((x0, -0.02, z - 0.012), (x1, 0.0, z + 0.012), without='+y'), WOOD, (0.20, 0.13, 0.09), 0.2)
    front.add(block((-3.2, -1.25, 2.85), (3.2, 0.0, 2.93), 0.01), WOOD, (0.34, 0.22, 0.14), 0.5)
    for x in (-3.0, -1.15, 1.15, 3.0):
        front.add(rod(0.055, 2.85, 8).at(x, -1.15, 0), WOOD, (0.34, 0.22, 0.14), 0.5)
        front.solid('porch', (x - 0.06, -1.21, 0), (x + 0.06, -1.09, 2.85))
    boarded(front, -0.75, 0.75, 2.2, seed=2)
    for x in (-2.0, 2.0):
        sign_window(front, x)
    picture(front, 0.0, 1.35, 0.8, 'closed', None, depth=0.067, lean=6)
    picture(front.deeper(-1.25), 0, 3.3, 2.6, 'signSaloon')
    front.marker('entrance.SaloonBar', 0, 0, 1.1, size=(1.5, 0.8, 2.2))


def sign_window(front, x):
    """A shop window with boards across."""
    front.add(block((x - 0.6, -0.04, 0.85), (x + 0.6, 0.02, 2.05), 0.01, without='+y'), WOOD, WALNUT, 0.5)
    front.add(block((x - 0.53, -0.05, 0.92), (x + 0.53, 0.0, 1.98), without='+y'), POLISHED, (0.012, 0.016, 0.024), 0.4)
    for z, lean in ((1.15, 5), (1.5, -6), (1.8, 3)):
        front.add(block((-0.72, -0.03, -0.07), (0.72, 0, 0.07), 0.005, grain='x').at(roll=lean).at(x, -0.06, z), WOOD, BOARDS, 0.6)


def alley_bar(front):
    """A gap between two houses, shut with a fence."""
    wide, deep = 3.0, 3.2
    for x in (-wide / 2 - 0.1, wide / 2):
        front.add(block((x, 0.3, 0), (x + 0.1, deep, 6.0), grain='y', without='+y-y-z'), BRICK, (0.7, 0.6, 0.6), 0.4)
    front.add(block((-wide / 2, deep, 0), (wide / 2, deep + 0.1, 6.0), grain='x', without='+y-z'), BRICK, (0.6, 0.55, 0.6), 0.4)
    front.add(block((-wide / 2, 0, -0.1), (wide / 2, deep, 0), without='-z'), PAVING, detail=0.5)
    for i in range(15):
        x = -wide / 2 + (i + 0.5) * wide / 15
        front.add(block((x - 0.085, 0.2, 0.05), (x + 0.085, 0.225, 2.0 + (i * 7 % 5) * 0.03), 0.005), WOOD, np.array(BOARDS) * (0.6 + (i * 3 % 4) * 0.1), 0.6)
    for z in (0.5, 1.6):
        front.add(block((-wide / 2, 0.225, z - 0.05), (wide / 2, 0.26, z + 0.05)), WOOD, BOARDS, 0.4)
    front.solid('fence', (-wide / 2, 0.15, 0), (wide / 2, 0.3, 3))
    front.add(box(0.8, 0.55, 0.95, 0.02).at(0.95, 1.2, 0), PAINT, (0.05, 0.13, 0.09), 0.4)
    picture(front, 0.1, 1.25, 0.75, 'closed', None, depth=0.067, lean=-3)
    for x in (-0.75, 0.75):
        front.add(block((x - 0.04, 0.21, 1.8), (x + 0.04, 0.26, 2.75)), WOOD, WALNUT, 0.4)
    picture(front.deeper(0.21), 0, 2.5, 2.0, 'signAlley')
    front.lamp((0.9, 2.7, 3.0), 60, BLUE, size=0.1)
    front.marker('entrance.AlleyBar', 0, 0.1, 1.1, size=(2.4, 0.8, 2.2))


def corner_store(front):
    """A shop with shutters down and an awning that has seen better days."""
    house(front, 7.0, 4.6, PLASTER, (0.60, 0.58, 0.50), opening=(-0.9, 0.9, 2.3), seed=4)
    boarded(front, -0.9, 0.9, 2.25, seed=8)
    for x in (-2.25, 2.25):
        front.add(block((x - 1.05, -0.03, 0.5), (x + 1.05, 0.02, 2.3), 0.01, without='+y'), PAINT, (0.10, 0.16, 0.30), 0.5)
        for z in np.arange(0.6, 2.24, 0.085):
            front.add(block((x - 0.98, -0.055, z), (x + 0.98, -0.03, z + 0.06), 0.008, without='+y'), BRASS, (0.28, 0.29, 0.31), 0.35)
    awning(front, 6.6, 2.95, 0.85, ((0.07, 0.24, 0.12), (0.72, 0.66, 0.55)))
    picture(front, -0.05, 1.2, 0.8, 'closed', None, depth=0.067, lean=3)
    picture(front, 0, 3.75, 3.0, 'signStore')
    front.marker('entrance.WallMart', 0, 0, 1.1, size=(1.8, 0.8, 2.2))


def police_station(front):
    """Even the police have shut; only their blue lamp is on."""
    house(front, 6.0, 6.2, BRICK, (0.62, 0.66, 0.78), opening=(-0.85, 0.85, 2.4), floors=(3.7,), lit=0.5, seed=9)
    front.add(block((-1.25, -0.18, 0), (-0.88, 0.05, 2.6), 0.02, without='-z'), PLASTER, (0.55, 0.55, 0.58), 0.6)
    front.add(block((0.88, -0.18, 0), (1.25, 0.05, 2.6), 0.02, without='-z'), PLASTER, (0.55, 0.55, 0.58), 0.6)
    front.add(block((-1.4, -0.26, 2.6), (1.4, 0.05, 2.85), 0.02), PLASTER, (0.55, 0.55, 0.58), 0.6)
    boarded(front, -0.85, 0.85, 2.35, seed=5)
    picture(front, 0.0, 1.3, 0.8, 'closed', None, depth=0.067, lean=-4)
    picture(front.deeper(-0.2), 0, 3.2, 2.1, 'signPolice')
    for x in (-1.75, 1.75):
        front.add(swept(((x, 0, 2.2), (x, -0.25, 2.25)), 0.014, 6), PAINT, IRON, 0.2)
        front.add(turned(((0, -0.13), (0.09, -0.09), (0.12, 0.0), (0.09, 0.09), (0, 0.13)), 12).at(x, -0.3, 2.2), NEON['blue'], detail=0.1)
        front.lamp((x, -0.48, 2.2), 38, BLUE, size=0.1, glow=0.5)
    front.marker('entrance.PoliceStation', 0, 0, 1.1, size=(1.7, 0.8, 2.2))


# --- round the street -------------------------------------------------------------------------------------------------------------

def south_end(street):
    """What lies behind the player: plain houses, a barrier, the road into town."""
    for x, y, yaw, width, seed in ((-HALF, -4.0, -90, 6.0, 21), (HALF, -5.9, 90, 2.8, 22), (-HALF, -10.0, -90, 6.0, 24), (HALF, -10.2, 90, 5.8, 25)):
        house(street.corner(x, y, yaw=yaw), width, 6.4, BRICK, (0.75, 0.68, 0.66), floors=(1.0, 3.6), lit=0.45, seed=seed)
    for x in (-3.4, 0.0, 3.4):
        barrier = street.corner(x, SOUTH - 0.2)
        for side in (-1.1, 1.1):
            barrier.add(box(0.08, 0.5, 0.95, 0.01).at(side, 0, 0), WOOD, BOARDS, 0.4)
        for z in (0.5, 0.8):
            for i in range(8):
                tint = (0.60, 0.05, 0.03) if i % 2 else (0.72, 0.70, 0.66)
                barrier.add(block((-1.3 + i * 0.325, -0.05, z - 0.08), (-1.3 + (i + 1) * 0.325, -0.01, z + 0.08)), PAINT, tint, 0.4)
                barrier.add(block((-1.3 + i * 0.325, -0.01, z - 0.08), (-1.3 + (i + 1) * 0.325, 0.03, z + 0.08)), PAINT, tint, 0.4)
    street.solid('bound.south', (-HALF, SOUTH - 0.3, 0), (HALF, SOUTH, 3))


def furniture(street):
    for x in (-1.35, 1.35):
        planter(street, x - 2.0, NORTH - 0.55, seed=int(x > 0))
    barrel(street, -HALF + 0.45, 3.4)
    barrel(street, -HALF + 0.5, 2.75, OAK)
    dustbin(street, -HALF + 0.4, 1.6)
    dustbin(street, -HALF + 0.45, 1.0, lid=-14)
    crates(street, -3.95, NORTH - 0.75, yaw=-90)
    hydrant(street, 2.75, -2.9)
    bench(street, HALF - 0.4, 1.15, yaw=90)
    street_lamp(street, 2.3, 2.4)
    street_lamp(street, 2.3, -4.3)
    street.lamps.append(('SUN', (0, 0, 9), 0.16, MOON, (2.0, -3.0, 0), 0.03, None))


def festoon(street):
    """Bulbs on wires from house to house."""
    for y0, y1 in ((-4.6, -2.8), (-0.6, -1.8), (1.2, 3.2), (5.4, 4.2)):
        along = np.linspace(0, 1, 15)
        line = np.column_stack((-HALF + along * HALF * 2, y0 + (y1 - y0) * along, 4.5 - 3.2 * along * (1 - along)))
        street.add(swept(line, 0.008, 4), PAINT, IRON, 0.1)
        for point in line[1:-1]:
            street.add(turned(((0, -0.10), (0.035, -0.07), (0.03, -0.03), (0.014, 0.0)), 7).at(*point), BULB, detail=0.05)
        for i in (3, 7, 11):
            street.lamp((*line[i][:2], line[i][2] - 0.2), 125, WARM, size=0.15, glow=0.25)


def chalk_board(street):
    """Stands by the way; the game writes on it and hangs the height slider there."""
    board = Mesh()
    wide, high = 1.0, 1.25
    board.add(block((-wide / 2, 0, 0.35), (wide / 2, 0.03, 0.35 + high), 0.004), PAINT, (0.022, 0.030, 0.027))
    for z in (0.35, 0.35 + high):
        board.add(block((-wide / 2 - 0.05, -0.02, z - 0.035), (wide / 2 + 0.05, 0.05, z + 0.035), 0.01), WOOD, OAK)
    for x in (-wide / 2, wide / 2):
        board.add(block((x - 0.035, -0.02, 0), (x + 0.035, 0.05, 0.4 + high), 0.01), WOOD, OAK)
        board.add(block((-0.03, 0, 0), (0.03, 0.04, 1.6), 0.008).at(pitch=-18).at(x, 0.52, 0), WOOD, OAK)
    board.add(block((-wide / 2, -0.07, 0.30), (wide / 2, 0.0, 0.33), 0.006), WOOD, OAK)
    for x, tint in ((-0.2, (0.85, 0.83, 0.78)), (0.05, (0.85, 0.55, 0.50))):
        board.add(swept(((x, -0.035, 0.34), (x + 0.08, -0.04, 0.34)), 0.008, 6), PAINT, tint)
    stand = street.corner(1.85, 0.75, yaw=27)
    stand.part('chalkBoard', board, (0, 0, 0))
    stand.marker('chalkText', 0, -0.012, 1.27, size=(wide - 0.14, 0.02, 0.62))
    stand.marker('slider', 0, -0.012, 0.72, size=(wide - 0.24, 0.02, 0.2))
    street.solid('chalkBoard', (1.35, 0.45, 0), (2.55, 1.3, 1.6))
    stand.lamp((0, -0.9, 2.5), 45, WARM, 'SPOT', aim=(0, 0, 0.9), size=0.1, spread=60)
