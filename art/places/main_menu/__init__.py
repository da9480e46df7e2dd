"""The street at night where every night begins. Every door leads somewhere; what isn't built yet is nailed up.

The player comes in at the south end and sees the first bar straight ahead.
"""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.place import Place
from kit.shapes import block, swept, turned

from fittings import score_board
from fronts import house
from props import barrel, bench, dustbin, hydrant, planter
from shops import ground_floor
from street import sky, street_lamp

from .bars import alley_bar, modern_bar, rooftop_bar, saloon_bar
from .town import airport_bus, carnival, corner_store, police_station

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
    airport_bus(street.corner(-2.35, SOUTH - 0.3, yaw=180))
    carnival(street.corner(2.75, SOUTH - 0.3, yaw=180))
    south_end(street)
    festoon(street)
    chalk_board(street)
    score_board(street, (-0.8, 2.1, 1.95), -11, reach=3)  # the last one: between him and the first bar
    sky(street, (0, 0.75), 17.0)
    furniture(street)
    for x in (0.0, -1.1, 1.1, -2.2):
        street.marker('player.', x, START, 0, 0)
    street.marker('outside', 0, START, 0, 0)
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
    street.ground('.street', [(-HALF, SOUTH, 0), (HALF, SOUTH, 0), (HALF, NORTH, 0), (-HALF, NORTH, 0)], [(0, 1, 2, 3)])
    street.ground('.street.alley', [(-HALF - 3.0, -0.1, 0), (-HALF + 0.01, -0.1, 0), (-HALF + 0.01, 1.1, 0), (-HALF - 3.0, 1.1, 0)],
                  [(0, 1, 2, 3)])  # the way home of those who had enough


# --- round the street -------------------------------------------------------------------------------------------------------------

def south_end(street):
    """What lies behind the player: plain houses, and where the road leads."""
    for x, y, yaw, width, seed in ((-HALF, -4.0, -90, 6.0, 21), (HALF, -5.9, 90, 2.8, 22), (-HALF, -10.0, -90, 6.0, 24), (HALF, -10.2, 90, 5.8, 25)):
        front = street.corner(x, y, yaw=yaw)
        house(front, width, 6.4, BRICK, (0.75, 0.68, 0.66), floors=(3.9,), lit=0.45, seed=seed)
        ground_floor(front, width, seed, 0.6)
    street.solid('bound.south', (-HALF, SOUTH - 0.3, 0), (HALF, SOUTH, 3))


def furniture(street):
    for x in (-1.35, 1.35):
        planter(street, x - 2.0, NORTH - 0.55, seed=int(x > 0))
    barrel(street, -HALF + 0.45, 3.4)
    barrel(street, -HALF + 0.5, 2.75, OAK)
    dustbin(street, -HALF + 0.4, -1.5)
    dustbin(street, -HALF + 0.45, -2.1, lid=-14)
    hydrant(street, 2.75, -2.9)
    bench(street, HALF - 0.4, 1.15, yaw=90)
    street_lamp(street, 2.3, 2.4)
    street_lamp(street, 2.3, -4.3)
    street.lamps.append(('SUN', (0, 0, 9), 0.16, MOON, (2.0, -3.0, 0), 0.03, None))


def festoon(street, half=HALF, wires=((-4.6, -2.8), (-0.6, -1.8), (1.2, 3.2), (5.4, 4.2))):
    """Bulbs on wires from house to house."""
    for y0, y1 in wires:
        along = np.linspace(0, 1, 15)
        line = np.column_stack((-half + along * half * 2, y0 + (y1 - y0) * along, 4.5 - 3.2 * along * (1 - along)))
        street.add(swept(line, 0.008, 4), PAINT, IRON, 0.1)
        for point in line[1:-1]:
            street.add(turned(((0, -0.10), (0.035, -0.07), (0.03, -0.03), (0.014, 0.0)), 7).at(*point), BULB, detail=0.05)
        for i in (3, 7, 11):
            street.lamp((*line[i][:2], line[i][2] - 0.2), 125, WARM, size=0.15, glow=0.25)


def chalk_board(street):
    """Stands by the way; the game writes on it and hangs the height slider there."""
    board = Mesh()
    wide, high = 1.0, 1.42
    board.add(block((-wide / 2, 0, 0.35), (wide / 2, 0.03, 0.35 + high), 0.004), PAINT, (0.022, 0.030, 0.027))
    for z in (0.35, 0.35 + high):
        board.add(block((-wide / 2 - 0.05, -0.02, z - 0.035), (wide / 2 + 0.05, 0.05, z + 0.035), 0.01), WOOD, OAK)
    for x in (-wide / 2, wide / 2):
        board.add(block((x - 0.035, -0.02, 0), (x + 0.035, 0.05, 0.4 + high), 0.01), WOOD, OAK)
        board.add(block((-0.03, 0, 0), (0.03, 0.04, 1.77), 0.008).at(pitch=18).at(x, 0.59, 0), WOOD, OAK)
    board.add(block((-wide / 2, -0.07, 0.30), (wide / 2, 0.0, 0.33), 0.006), WOOD, OAK)
    for x, tint in ((-0.2, (0.85, 0.83, 0.78)), (0.05, (0.85, 0.55, 0.50))):
        board.add(swept(((x, -0.035, 0.34), (x + 0.08, -0.04, 0.34)), 0.008, 6), PAINT, tint)
    stand = street.corner(1.85, 0.75, yaw=27)
    stand.part('chalkBoard', board, (0, 0, 0))
    stand.marker('chalkText', 0, -0.012, 1.33, size=(wide - 0.14, 0.02, 0.8))
    stand.marker('slider', 0, -0.012, 0.70, size=(wide - 0.24, 0.02, 0.2))
    street.solid('chalkBoard', (1.35, 0.45, 0), (2.55, 1.3, 1.6))
    stand.lamp((0, -0.9, 2.5), 45, WARM, 'SPOT', aim=(0, 0, 0.9), size=0.1, spread=60)
