"""A wedding on a roof: a floor that glows, four letters at the edge, and the town far below."""
from kit.materials import *
from kit.place import Place
from kit.shapes import block

from fittings import haze, score_board

from . import party
from .markers import markers
from .plan import *
from .room import bar, deck, lift_house, next_door, parapets
from .skyline import skyline


def build(**quality):
    place = Place('SP_RooftopBar', air=((WEST + 0.2, SOUTH - 2.2, 0.12), (EAST - 0.1, NORTH + 0.2, 3.6)), probes=(22, 18, 5),
                  sky=(0.030, 0.030, 0.085), texels=1792)
    party.dance_floor(place)
    place.group('neon', PINK)
    deck(place)
    parapets(place)
    lift_house(place)
    next_door(place)
    bar(place)
    party.festoons(place)
    party.mirror_ball(place)
    party.pool(place)
    party.desk(place)
    party.cake_table(place)
    party.vent(place)
    before = len(place.scenery.pieces)
    party.arch(place, LIFT, LIP_NORTH - 0.62)
    place.distant = place.scenery.pieces[before:]
    for i, (x, y, z, count) in enumerate(((BAR_X[0] + 0.1, BAR_Y[1] + 0.1, BAR_TOP, 5), (DESK[0] - 0.55, DESK[1] + 0.3, 1.75, 6),
                                          (-12.3, SOUTH + 0.2, 1.9, 6)), 2):  # those at the poles are real
        party.balloons(place, x, y, z, count, i)
    for i, (a, b) in enumerate(((WEST + 0.2, -13.2), (-8.6, EAST - 0.2))):
        party.bunting(place, (a, SOUTH + 0.05, 2.95), (b, SOUTH + 0.05, 2.95), i)
    crate(place)
    skyline(place)
    place.lamps.append(('SUN', (0, 0, 9), 0.55, MOON, (-3.2, -5.2, 3.4), 0.02, None))
    haze(place, (WEST + EAST) / 2, (SOUTH + NORTH) / 2, 0, 4.2, 13, 10, (0.62, 0.50, 1.0), down=95, up=35)
    score_board(place, (-14.9, -4.3, 2.15), -24, reach=1.5)  # beside the way the police will come
    markers(place)
    place.build(**quality)


def crate(place):
    """Fireworks, kept beside the candles."""
    x, y = -17.7, -1.05
    place.add(block((x - 0.42, y - 0.3, 0), (x + 0.42, y + 0.3, 0.45), 0.012, without='-z'), WOOD, (0.62, 0.24, 0.2), 0.6)
    place.solid('crate', (x - 0.42, y - 0.3, 0), (x + 0.42, y + 0.3, 0.45))
