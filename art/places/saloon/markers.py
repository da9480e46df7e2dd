"""Who stands where, and what lies on which table."""
from .bar import FRONT_EDGE, TOP
from .plan import *

EDGE_OF_BAR = SOUTH - FRONT_EDGE                 # in the room
CHAIRS = (20, 140, 255), (70, 195, 310), (0, 120, 240)  # degrees around each table


def on_chair(table, chair, away=0.70):
    """On it one sits a little nearer to the table than it stands."""
    (x, y), yaw = TABLES[table], CHAIRS[table][chair]
    return x + away * np.sin(np.radians(yaw)), y + away * np.cos(np.radians(yaw)), yaw + 180


PATRONS = (                                       # x, y, yaw, in the order of their list
    (-1.5, EDGE_OF_BAR + 0.36, 180),             # Clem drinks
    (6.3, 2.25, -100),                           # Ruby sings beside the piano
    (6.42, 0.9, 90),                             # Ned plays the piano
    (3.05, EDGE_OF_BAR + 0.36, 180),             # Zeke, when the bull has woken him: asleep on the counter
    (0.6, SOUTH + 0.86, 0),                      # Mabel wipes
    (-4.6, -1.6, 60),                            # Dale leans by the door
    (1.2, EDGE_OF_BAR + 0.36, 20),               # Slim, his back to the counter
    (4.4, -3.0, 150),                            # Bo
    on_chair(0, 0),                              # Lil plays cards
    on_chair(0, 2),                              # Doc deals
    on_chair(1, 0),                              # Chester cheats at cards
    (1.3, 2.6, 100))                             # Buck flexes by the bull


def markers(place):
    for x, y, yaw in PATRONS:
        place.marker('spot.', x, y, 0, yaw)
    for y in (0.0, 0.8, -0.8, 1.5):
        place.marker('player.', WEST + 0.6, y, 0, 90)
    place.marker('outside', FRONT - 4.6, 0, 0, 90)
    place.marker('enemySpawn', EAST + 0.75, -4.2, 0, -90)     # in the kitchen: nobody who comes runs into the beaten
    place.marker('nearTheDoor', WEST + 0.9, 0, 0, 90)
    place.marker('outTheBar', FRONT - 1.3, -5.4, 0.9, 180, size=(1.9, 1.4, 1.8))
    for y in (-1.2, -2.8, -4.3):
        place.marker('crawl.', FRONT - 1.3, y, 0, 180)
    place.marker('fightArea', 0.3, 0.2, 1.0, 90, size=(8.2, 10.8, 2.0))
    place.marker('streetSide', FRONT - 3.2, 0, 1.0, 90, size=(12.0, 6.4, 2.0))
    place.marker('engagement', WEST + 1.9, 0, 1.0, 90, size=(3.4, 1.4, 2.0))
    place.marker('exit', FRONT - 6.1, 0, 1.0, -90, size=(12.0, 0.5, 2.0))
    place.marker('car', FRONT - 9.1, 24, -0.02, 180)
    place.marker('thirdPersonCamera', WEST + 0.7, 2.6, 2.5, 110, pitch=-16)
    for x in (-2.6, -0.6, 0.35, 2.1):
        place.marker('stool.', x, EDGE_OF_BAR + 0.34)
    for i, (x, y) in enumerate(TABLES):
        table(place, x, y, i)
    for x in (-2.2, -1.0, 0.1, 1.0, 1.9, 3.1):
        place.marker('bottle.', x, EDGE_OF_BAR - 0.22, TOP)
    for x in (-1.75, -0.55, 1.4, 2.4):
        place.marker('WhiskeyBottle.', x, EDGE_OF_BAR - 0.16, TOP)
    for x in (-1.3, 0.55):
        place.marker('pint.', x, EDGE_OF_BAR - 0.2, TOP)
    place.marker('register.', -0.233, EDGE_OF_BAR - 0.42, TOP)
    for x in (-2.05, 1.62, 3.8):                             # before the foot rail, between the stools
        place.marker('Spittoon.', x, EDGE_OF_BAR + 0.33)
    place.marker('peg', PEGS[0], NORTH - 0.1, PEGS[1], 180)
    for x, y, z in ((2.75, EDGE_OF_BAR - 0.3, TOP), (-2.4, EDGE_OF_BAR - 0.3, TOP), (*TABLES[2], 0.755), (5.3, 4.4, GALLERY)):
        place.marker('Lantern.', x, y, z)
    place.marker('chandelier', *CHANDELIER)
    place.marker('rope', *CHANDELIER[:2], CEILING)
    place.marker('cleat', EDGE - 0.16, 0.25, 1.45)


def table(place, x, y, i):
    """With a game on it and three chairs."""
    place.marker('CardTable.', x, y, 0, i * 37)
    for chair in range(3):
        x_there, y_there, yaw = on_chair(i, chair, away=0.78)
        place.marker('SaloonChair.', x_there, y_there, 0, yaw)
    for kind, dx, dy in (('bottle.', 0.30, 0.18), ('WhiskeyBottle.', -0.33, 0.1), ('WhiskeyBottle.', 0.1, -0.36)):
        place.marker(kind, x + dx, y + dy, 0.755)
