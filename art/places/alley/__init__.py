"""Thirty metres to the red door. You are not on the list."""
from kit.materials import *
from kit.place import Place

from fittings import haze, score_board

from . import clutter
from .markers import markers
from .plan import *
from .walls import ground, houses, mouth, red_door


def build(**quality):
    place = Place('SP_AlleyBar', air=((ROOM[0] + 0.2, COURT[2] + 0.2, 0.12), (MOUTH + 0.4, YARD[2] + 1.4, 4.0)), probes=(34, 12, 5),
                  sky=(0.016, 0.030, 0.042), texels=1792)
    place.group('red', RED)
    place.group('fire', (1.0, 0.42, 0.12))
    ground(place)
    houses(place)
    red_door(place)
    mouth(place)
    clutter.lamps(place)
    clutter.signs(place)
    clutter.overhead(place)
    clutter.standing(place)
    clutter.rubbish(place)
    clutter.vent(place)
    clutter.stall(place)
    clutter.tape(place)
    clutter.beacon(place)
    place.lamps.append(('SUN', (0, 0, 9), 0.5, MOON, (-1.2, 1.6, 0), 0.02, None))
    haze(place, (MOUTH + END) / 2, 0, 0, 6.0, 32, 4.2, (0.42, 0.80, 0.92), down=210, up=50)
    score_board(place, (-8.0, 0, 2.1), -90, reach=1.2)
    markers(place)
    place.build(**quality)
