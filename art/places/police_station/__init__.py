"""Take a number. Everybody you ever hit has one."""
from kit.place import Place

from fittings import haze, score_board
from plan import markers

from . import office
from .cells import cells
from .clutter import clutter
from .desks import DESK_HIGH, DESKS, desk
from .plan import *
from .room import shell


def build(**quality):
    place = Place('SP_PoliceStation', air=((-9.0, -5.9, 0.12), (13.6, 5.9, 3.6)), probes=(26, 13, 5), sky=(0.006, 0.010, 0.022), texels=1792)
    place.group('beacon', BEACON)
    place.group('alarm', ALARM)
    shell(place)
    office.reception(place)
    for i, box in enumerate(DESKS):
        desk(place, *box, i)
    cells(place)
    office.globes(place)
    office.watchers(place)
    office.files(place)
    office.walls(place)
    clutter(place)
    haze(place, 1.5, 0, 0, CEILING - 0.4, 14, 11, (0.52, 0.78, 0.86), down=48, up=22)
    score_board(place, (1.6, 0.2, 2.6), 90, reach=1.0)
    markers(place, PLAN)
    things(place)
    place.build(**quality)


def things(place):
    """What lies about, and the views of those who watch."""
    for x, y, z in ((-3.0, -0.9, 1.06), (-3.0, 0.3, 1.06), (0.1, -2.8, DESK_HIGH), (4.5, -4.0, DESK_HIGH)):
        place.marker('bottle.', x, y, z)
    for x in (-0.6, -0.3, 0.0, 0.3):
        place.marker('Donut.', x, -5.6, 0.9)
    for x, y, yaw in ((-2.05, -0.2, -90), (-2.05, 2.1, 90), (-0.1, -2.0, 180), (4.6, -3.2, 180), (-5.3, 4.2, 90), (7.4, -3.4, 180)):
        place.marker('chair.', x, y, 0, yaw)
    for kind, x, y, z in (('BaseballBat.', 8.8, -1.35, 0), ('PepperSpray.', -3.0, 1.4, 1.06), ('Taser.', 4.9, -4.05, DESK_HIGH), ('Ashtray.', -3.0, 2.4, 1.06),
                          ('Grenade.', 0.45, -2.85, DESK_HIGH), ('Mobile.', 0.0, -2.7, DESK_HIGH), ('RubberDuck.', 5.25, -4.22, DESK_HIGH)):
        place.marker(kind, x, y, z)
    place.marker('jukebox', 8.5, 5.4, 0, 180)
    place.marker('streetSide', -7.6, 0, 1, 90, size=(12.4, 3.2, 2))
    place.marker('thirdPersonCamera', -5, 0, 2.4, 90, pitch=-18)
