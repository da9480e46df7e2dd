"""Who stands where, and what lies on which shelf."""
import numpy as np

from .plan import *

PATRONS = (                                       # x, y, yaw, in the order of their list
    (-2.3, 2.7, 120),                            # Gary counts trolleys
    (2.4, 3.3, 0),                               # Pam compares two yoghurts
    (-3.1, -1.4, -90),                           # Kyle at the till, on his phone
    (5.8, 2.2, 60),                              # Hugo
    (-3.1, 1.5, -90),                            # Joy beeps tins
    (6.0, -2.3, -60),                            # Nick
    (-5.2, -3.3, 60),                            # Bruno watches you
    (3.6, -3.5, 180),                            # Fern stretches
    (7.8, 2.4, -135),                            # nobody is ever sent there
    (7.9, 0.9, 90),                              # Norm tries the tools
    (-0.4, 3.3, 10),                             # Stan reads the small print
    (1.0, -3.5, 180))                            # Rex lifts dog food

TOYS = ('Plunger', 'RubberDuck', 'AlarmClock', 'Cactus', 'PiggyBank', 'TinRobot', 'Horseshoe', 'MooBox', 'WhoopeeCushion')


def markers(place):
    for x, y, yaw in PATRONS:
        place.marker('spot.', x, y, 0, yaw)
    for x, y in ((-5.4, 0.0), (-5.4, 0.8), (-5.4, -0.8), (-6.9, 0.0)):
        place.marker('player.', x, y, 0, 90)
    place.marker('outside', FRONT - 3.0, 0, 0, 90)
    place.marker('enemySpawn', EAST + 0.75, 4.0, 0, -90)   # from the stock room
    place.marker('nearTheDoor', WEST + 0.9, 0, 0, 90)
    place.marker('outTheBar', FRONT - 1.3, -5.0, 0.9, 180, size=(1.9, 1.4, 1.8))
    for y in (-1.2, -2.6, -4.0):
        place.marker('crawl.', FRONT - 1.3, y, 0, 180)
    place.marker('fightArea', 1.4, 0, 1.0, 90, size=(8.6, 12.6, 2.0))
    place.marker('streetSide', FRONT - 2.4, 0, 1.0, 90, size=(11.0, 4.6, 2.0))
    place.marker('engagement', WEST + 1.4, 0, 1.0, 90, size=(3.4, 1.4, 2.0))
    place.marker('exit', FRONT - 4.5, 0, 1.0, -90, size=(11.0, 0.5, 2.0))
    place.marker('car', FRONT - 6.5, -22, -0.12, 0)
    place.marker('thirdPersonCamera', WEST + 0.7, 2.6, 2.5, 110, pitch=-16)
    place.marker('loudspeaker', 1.5, 0, CEILING - 0.2)
    top = ISLAND[2]
    for i, (x, y) in enumerate(ISLANDS):
        for j, (dx, dy) in enumerate(((0.25, 0.2), (0.72, 0.48), (1.2, 0.22), (1.65, 0.48), (2.05, 0.22))):
            kind = TOYS[(i * 5 + j * 2) % len(TOYS)] if j % 2 == 0 else 'bottle'
            place.marker(f'{kind}.', x + dx, y + dy, top, 37 * j)
    for y0, y1 in TILLS:
        place.marker('register.', TILL_X[0] + 0.28, y1 - 0.34, 0.93, -90)
        place.marker('WineBottle.', TILL_X[0] + 0.28, (y0 + y1) / 2 + 0.1, 0.93)
    for x, y in ((-1.4, -4.55), (-1.75, -4.55), (6.3, -4.6)):
        place.marker('BaseballBat.', x, y, 0)
    place.marker('scanner', WEST - 0.1, 0, 0.8, 90, size=(2 * DOORWAY, 0.6, 1.6))
    x0, y0, x1, y1 = CAGE
    for x in np.linspace(x0 + 0.14, x1 - 0.14, 8):
        for y in np.linspace(y0 + 0.14, y1 - 0.14, 4):
            place.marker('ball.', x, y, 0.047)
    place.marker('egg', 6.3, NORTH - 0.4, 0.19)                # among the cold ones
