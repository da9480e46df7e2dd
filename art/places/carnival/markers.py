"""Who stands where, and where whoever comes and goes does so."""
from .plan import *

PATRONS = (                                       # x, y, yaw, in the order of their list
    (-3.0, -3.4, 150),                           # Bobo sells teeth
    (2.9, -3.3, -160),                           # Atlas lifts a friend
    (*ZORA, -90),                                # Zora knew you would come
    (0.2, -3.3, 180),                            # Maestro announces you
    (4.6, -7.2, -80),                            # Benny, when he has come down from his seat
    (1.9, 3.3, -20),                             # Gus looks at the striker
    (-5.7, -6.6, -130),                          # Frank asked for the wheel
    (-3.5, 3.2, 20),                             # Skids whacks moles
    (5.9, 3.1, 0),                               # Rocco shoots ducks
    (-5.7, 0.0, -80),                            # Lucius opens the fair
    (-5.2, -8.8, 180),                           # Walt shut his bar to be here
    (4.3, -8.75, 20))                            # Tilly spins sugar


def markers(fair):
    for x, y, yaw in PATRONS:
        fair.marker('spot.', x, y, 0, yaw)
    for x, y in ((0.0, 0.9), (0.8, 0.9), (-0.8, 0.9), (0.0, 1.7)):
        fair.marker('player.', x, GATE + y, 0, 0)
    fair.marker('outside', 0, GATE - 2.6, 0, 0)
    fair.marker('enemySpawn', *BACKSTAGE, 0, 90)
    fair.marker('nearTheDoor', 0, GATE + 0.9, 0, 180)
    fair.marker('outTheBar', 5.3, GATE - 1.3, 0.9, 90, size=(1.4, 1.9, 1.8))
    for x in (1.2, 2.6, 4.0):
        fair.marker('crawl.', x, GATE - 1.3, 0, 90)
    fair.marker('fightArea', 0, -2.6, 1.0, 0, size=(13.0, 12.4, 2.0))
    fair.marker('streetSide', 0, GATE - 2.4, 1.0, 0, size=(12.4, 4.6, 2.0))
    fair.marker('engagement', 0, -4.7, 1.0, 0, size=(2.2, 0.8, 2.0))  # before the Maestro: whoever only plays is left alone
    fair.marker('exit', 0, STREET, 1.0, 180, size=(12.4, 0.5, 2.0))
    fair.marker('thirdPersonCamera', -2.6, GATE + 0.9, 2.6, 15, pitch=-16)
    fair.marker('organ', 2.4, 6.5, 2.2)
    for x, y in ((-6.6, -10.0), (3.2, -10.05)):
        fair.marker('BaseballBat.', x, y, 0)
