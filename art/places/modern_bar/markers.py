"""Who stands where, and what lies on which table."""
from .plan import *


def markers(bar):
    at_counter = COUNTER[2] - 0.06 - 0.29
    patrons = (                                       # x, y, yaw, in the order of their list
        (STOOLS[1], at_counter - 0.03, 0),           # Otis, on his stool
        (-0.58, at_counter, -65),                    # Rico tells him everything
        (5.02, 2.1, -90),                            # Mia waits beside the restrooms
        (2.5, 0.3, 100),                             # Hank minds the pool table, from the side where there is room
        (0.0, 3.55, 180),                            # Walt polishes
        (1.72, at_counter, 180),                     # Gus, his back to the counter
        (2.35, -2.1, -60),                           # Lou dances before the stage
        (-4.35, 2.75, 60),                           # Dolores gives Vince a piece of her mind
        (-3.68, 3.74, -80),                          # Vince, at the table in the corner
        (-3.5, -3.35, -160),                         # Benny looks at himself in the jukebox
        (-3.62, -2.2, -85),                          # Earl, at the table beside the door
        (1.9, -1.0, 30),                             # Axel dances
        (4.0, 2.7, -150))                            # Roxy
    for x, y, yaw in patrons:
        bar.marker('spot.', x, y, 0, yaw)
    for x, y in ((-5.5, 0.0), (-6.4, 0.6), (-6.4, -0.6), (-7.3, 0.0)):  # on the threshold: one comes into the room that one saw from the street
        bar.marker('player.', x, y, 0, 90)
    bar.marker('outside', -8.3, 0, 0, 90)
    bar.marker('enemySpawn', -6.3, 4.6, 0, 180)
    bar.marker('nearTheDoor', -4.2, 0, 0, 90)
    bar.marker('outTheBar', -6.4, -4.9, 0.9, 180, size=(1.9, 1.4, 1.8))
    for y in (-1.2, -2.6, -4.0):
        bar.marker('crawl.', -6.3, y, 0, 180)
    bar.marker('fightArea', 0.78, -0.5, 1.0, 90, size=(6.0, 9.1, 2.0))  # not before the door: they would press the player out
    bar.marker('streetSide', -7.65, 0, 1.0, 90, size=(11.0, 4.6, 2.0))
    bar.marker('engagement', -3.6, 0, 1.0, 90, size=(3.4, 1.4, 2.0))
    bar.marker('exit', -9.75, 0, 1.0, -90, size=(11.0, 0.5, 2.0))
    bar.marker('car', -29.2, -3.4, 0, 75)
    bar.marker('thirdPersonCamera', -4.4, -1.2, 2.4, 80, pitch=-18)
    for x in STOOLS:
        bar.marker('stool.', x, 2.2)
    for x, y in TABLES:
        bar.marker('table.', x, y)
    for x, y, yaw in ((-3.6, 3.75, -80), (5.1, 2.1, -90), (3.35, 3.75, 180), (-4.35, -2.88, 0), (-3.54, -2.2, -85)):
        bar.marker('chair.', x, y, 0, yaw)
    top = COUNTER[4]
    for x in (-2.5, -1.3, -0.6, 1.2, 2.1, 2.8):
        bar.marker('bottle.', x, 2.75, top)
    for x in (-1.05, 0.15, 1.55):
        bar.marker('pint.', x, 2.72, top)
    for x in (-2.05, 1.0, 1.85):
        bar.marker('glass.', x, 2.66, top)
    for x, y, z in ((-1.7, -3.75, 0.765), (0.78, -3.6, 0.765), (*TABLES[0], 0.74), (*TABLES[1], 0.74)):
        bar.marker('plate.', x + 0.12, y + 0.1, z)
        bar.marker('bottle.', x - 0.15, y + 0.15, z)
        bar.marker('ashtray.', x, y - 0.2, z)
        bar.marker('pint.', x + 0.17, y - 0.15, z)
    for kind, x, y in (('bottle.', 0.14, 0.13), ('pint.', -0.18, -0.1), ('ashtray.', 0.1, -0.17)):
        bar.marker(kind, BARREL[0] + x, BARREL[1] + y, 0.936)
    bar.marker('napkins.', -0.3, 2.85, top)
    bar.marker('register.', 2.45, 2.86, top)
    bar.marker('jukebox', -4.3, SOUTH + 0.3, 0, 0)
    bar.marker('radio', -4.3, SOUTH + 0.3, 1.2, 0)
    bar.marker('billiard', *POOL, 0.8)
    for y in RACK:
        bar.marker('cue.', EAST - 0.1, y, 0.3, -90)
    bar.marker('bat.', 2.85, 3.35, 0.0, 0)


if __name__ == '__main__':
    build()
