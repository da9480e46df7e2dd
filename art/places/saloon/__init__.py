"""The saloon: evening sun through swing doors, a long bar on the right, stairs on the left, cards, a bull and a piano."""
from kit.materials import *
from kit.place import Place

import props
from fittings import haze, oil_lamp, picture, score_board, slate

from . import outside, prints
from .bar import bar
from .furniture import bull_ring, piano, stove
from .markers import markers
from .plan import *
from .room import facade, gallery, shell, street_wall
from .skeleton import skeleton


def build(**quality):
    wall, step = WEST + 0.02, 0.78  # probes stand right inside the street wall, or the sun outside glints on every edge in here
    place = Place('SP_SaloonBar', air=((wall - 7 * step, SOUTH + 0.15, 0.12), (wall + 16 * step, NORTH - 0.15, 4.6)), probes=(24, 12, 7),
                  sky=(0.20, 0.15, 0.17))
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
    outside.town(place, FRONT)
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
    slate(south, -5.6, 1.95)
    for wall, lamps in ((north, (-2.0, -4.3)), (back, (-2.45, 1.45)), (south, (-6.6, 4.4))):
        for x in lamps:
            oil_lamp(wall, x, 2.0, 38)


def light(place):
    """Evening sun, dusty air and the great lamp."""
    place.lamps.append(('SUN', (0, 0, 9), 13.0, (1.0, 0.50, 0.19), tuple(np.array((0, 0, 9)) + SUN), 0.015, None))
    haze(place, (WEST + EDGE) / 2, 0, 0, CEILING - 0.5, 9, 8, (1.0, 0.73, 0.49), down=235, up=130)
    haze(place, (EDGE + EAST) / 2, 0, 0, GALLERY - 0.3, 1.9, 9, down=62, up=0)
    place.lamp((*CHANDELIER[:2], CHANDELIER[2] - 0.1), 330, WARM, 'SPOT', aim=(*CHANDELIER[:2], 0), size=0.5, spread=165)
