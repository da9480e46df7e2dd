"""The saloon: moonlight through swing doors, a long bar on the right, stairs on the left, cards, a bull and a piano."""
from kit.materials import *
from kit.model import Mesh
from kit.place import Place
from kit.shapes import block, swept, turned

import props
from fittings import haze, oil_lamp, picture, score_board, slate

from . import outside, prints
from .bar import bar
from .furniture import bull_ring, piano, stove
from .markers import markers
from .paint import FLOORBOARDS
from .plan import *
from .room import facade, gallery, shell, street_wall
from .skeleton import skeleton


def build(**quality):
    from main_menu.seen import town  # the street has a saloon, too: it is built with the boards of this one
    wall, step = WEST + 0.02, 0.78  # probes stand right inside the street wall
    place = Place('SP_SaloonBar', air=((wall - 7 * step, SOUTH + 0.15, 0.12), (wall + 16 * step, NORTH - 0.15, 4.6)), probes=(24, 12, 7),
                  sky=(0.010, 0.014, 0.030))
    shell(place)
    street_wall(place)
    gallery(place)
    bar(place)
    piano(place, EAST - 0.05, 0.9)
    stove(place, -4.9, 4.45)
    bull_ring(place)
    skeleton(place)
    walls(place)
    light(place)
    score_board(place, (1.4, -0.3, 1.95), 90, reach=5)
    facade(place)
    place.add(block((FRONT - DECK, SOUTH - 0.25, -0.1), (FRONT, NORTH + 0.25, 0), without='-z+x', grain='x'), FLOORBOARDS, (0.95, 0.9, 0.85), 0.6)
    town(place, FRONT, side=-1, walk=6.4, deck=DECK, below=0.015)
    outside.trough(place, FRONT - 3.0, 3.4, yaw=90)
    outside.hitching_rail(place, FRONT - 2.95, -4.4, -2.2)
    outside.wheel(place, FRONT - 0.42, 4.25, 0.0, yaw=90, pitch=-12)
    props.barrel(place, FRONT - 0.5, 4.75)
    props.barrel(place, FRONT - 0.5, -4.75, OAK)
    markers(place)
    place.build(**quality)


def walls(place):
    street_side, north, back, south = (place.corner(x, y, yaw=yaw) for x, y, yaw in ((WEST, 0, -90), (0, NORTH, 0), (EAST, 0, 90), (0, SOUTH, 180)))
    for i, (x, z, lean) in enumerate(((-1.35, 1.72, -3), (1.32, 1.95, 2), (1.34, 1.42, -2), (-1.35, 1.25, 4))):
        picture(street_side, x, z, 0.30, f'wanted{i}', None, depth=0.009, lean=lean)
    for i, x in enumerate((-3.3, 2.2)):
        picture(back, x, 1.85, 0.42, f'wanted{i}', WALNUT, 0.045)
    slate(north, -3.1, 1.85)
    hangings(north)
    pegs(north)
    for x, y in ((5.36, 4.55), (5.95, 4.6)):
        props.barrel(place, x, y, OAK)
    picture(place.corner(EDGE + 0.012, 4.4, yaw=-90), 0, 1.75, 0.34, 'wanted2', None, depth=0.009, lean=5)
    place.lamp((5.9, 3.9, 2.3), 30, CANDLE, size=0.1)
    slate(south, -5.6, 1.95)
    for wall, lamps in ((north, (-2.0, -4.3)), (back, (-2.45, 1.45)), (south, (-6.6, 4.4))):
        for x in lamps:
            oil_lamp(wall, x, 2.0, 38)


def pegs(north):
    """Nobody has hung a hat there without looking round first."""
    rail = Mesh().add(block((-0.75, -0.03, -0.07), (0.75, 0, 0.07), 0.01, without='+y'), WOOD, CHESTNUT)
    for i in range(5):
        rail.add(turned(((0.02, 0), (0.016, 0.09), (0.028, 0.1), (0.028, 0.125), (0, 0.13)), 8).at(pitch=72).at((i - 2) * 0.3, -0.03, 0), WOOD, OAK)
    north.part('pegs', rail, (PEGS[0], 0, PEGS[1]))


def hangings(north):
    """The wall beside the stairs is as high as a church's: a blanket, horns, and somebody's saw."""
    x, z, wide = -0.4, 4.05, 1.5
    picture(north, x, z, wide, 'blanket', None, depth=0.02)
    north.add(swept(((x - wide / 2 - 0.14, -0.045, z + 1.12), (x + wide / 2 + 0.14, -0.045, z + 1.12)), 0.026, 7), WOOD, CHESTNUT, 0.4)
    for side in (-1, 1):
        horn = [(-3.4 + side * t * 0.62, -0.14 - 0.05 * np.sin(t * 3), 4.3 + 0.32 * t * t) for t in np.linspace(0.08, 1, 8)]
        north.add(swept(horn, np.linspace(0.055, 0.008, 8), 8), PAINT, (0.66, 0.58, 0.42), 0.4)
    north.add(turned(((0, 0), (0.19, 0.0), (0.21, 0.03), (0.17, 0.05), (0, 0.05)), 18).at(pitch=90).at(-3.4, 0, 4.3), WOOD, CHESTNUT, 0.5)
    north.add(turned(((0, 0), (0.11, 0.03), (0.10, 0.12), (0, 0.16)), 12).at(pitch=90).at(-3.4, -0.04, 4.3), LEATHER, (0.20, 0.11, 0.06), 0.4)


def light(place):
    """Dusty air and the great lamp."""
    haze(place, (WEST + EDGE) / 2, 0, 0, CEILING - 0.5, 9, 8, (1.0, 0.73, 0.49), down=420, up=230)
    haze(place, (EDGE + EAST) / 2, 0, 0, GALLERY - 0.3, 1.9, 9, down=130, up=0)
    place.lamp((*CHANDELIER[:2], CHANDELIER[2] - 0.1), 430, WARM, 'SPOT', aim=(*CHANDELIER[:2], 0), size=0.5, spread=165)
