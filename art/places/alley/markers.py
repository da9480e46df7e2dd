"""Who stands where between the street and the red door, and what lies about."""

from .plan import *

PATRONS = (                                       # x, y, yaw, in the order of their list
    (-3.6, 1.35, 70),                            # Mick sprays the wall
    (-7.6, -1.0, 60),                            # Vera leans
    (-9.5, 1.2, 90),                             # Skids
    (-11.6, 3.2, 150),                           # Rocco boxes the air
    (-15.2, 0.5, 100),                           # Mo, beside his stall
    (-17.3, -1.2, 60),                           # Sal
    (-19.5, 1.1, 80),                            # Kitty
    (-21.0, -2.9, 45),                           # Fitz plays for coins
    (-22.4, -2.6, 20),                           # where Mick runs
    (-22.0, 0.6, 90),                            # Dex dances
    (-24.0, 1.2, 110),                           # Otto leans on his broom
    (-24.6, -3.4, 60),                           # Ivan warms his hands
    (-26.3, -1.1, 75),                           # Zed
    (-27.8, 1.1, 90),                            # Greta feeds Kevin
    (-29.1, 0.0, 90))                            # Leon bars the door


def markers(place):
    for x, y, yaw in PATRONS:
        place.marker('spot.', x, y, 0, yaw)
    for y in (0, 0.8, -0.8, 1.4):
        place.marker('player.', 2.5, y, 0, -90)
    place.marker('outside', 2.6, 0, 0, -90)
    x, y = WAY_IN
    place.marker('enemySpawn', x + 1.15, y + 1.15, 0, -90)
    place.marker('nearTheDoor', x, y - 0.8, 0, 0)
    place.marker('outTheBar', x - 0.45, y + 1.3, 0.9, 0, size=(0.8, 0.8, 1.8))
    for i in range(24):
        cx, cy = -1.2 - i * 1.15, (1.6, -1.6)[i % 2]
        if not any(abs(cx - a) < 1.35 and cy * b > 0 for a,
                   b in ((-2.6, -1), (-12.9, -1), (-25.9, 1), (-16.7, 1), (-8.2, -1), (-5.0, -1), (-27.3, -1), (-15.5, -1), (-24.0, 1), (-5.8, 1))):
            place.marker('crawl.', cx, cy, 0, 0)
    for cx, cy in ((-10.6, 3.6), (-12.4, 3.9), (-20.0, -3.2), (-22.8, -4.2), (-24.9, -2.5), (-9.0, 3.0), (-13.2, 2.9), (-24.1, -4.2)):
        place.marker('crawl.', cx, cy, 0, 0)
    place.marker('fightArea', (MOUTH + END) / 2 - 1, 0, 1.0, 0, size=(MOUTH - END - 3, 9.6, 2.0))
    place.marker('streetSide', 2.2, 0, 1.0, -90, size=(4.4, 2.4, 2.0))
    place.marker('engagement', -0.6, 0, 1.0, -90, size=(4.4, 1.0, 2.0))
    place.marker('exit', MOUTH - 0.22, 0, 1.0, 90, size=(4.4, 0.4, 2.0))
    place.marker('thirdPersonCamera', 1.6, 1.2, 2.6, -100, pitch=-12)
    place.marker('speakers', END - 1.5, 0, 1.6)
    place.marker('egg', ROOM[0] + 0.14, 1.2, 1.5)
    for x, y in ((-1.4, -1.85), (-14.2, -1.9), (-21.9, 1.75), (-27.9, -1.75), (-10.4, 4.3)):
        place.marker('TrashCan.', x, y, 0)
    for x, y, yaw in ((-0.4, 1.9, 0), (-11.0, -1.95, 180), (-23.1, 1.95, 0)):
        place.marker('Boombox.', x, y, 0.0, yaw + 180)
    for kind, x, y, z in (('BaseballBat.', -8.0, 4.3, 0), ('GraffitiSpray.', -3.2, 1.95, 0), ('GraffitiSpray.', -4.1, 1.9, 0),
                          ('BeerCrate.', -11.0, 4.45, 0), ('Nunchaku.', -17.9, -1.95, 0.0),
                          ('NinjaStar.', -8.2, -1.9, 0.7), ('NinjaStar.', -26.2, -1.9, 0), ('Mace.', -28.9, -1.8, 0.7), ('Cactus.', -28.4, 1.85, 0),
                          ('StormLighter.', -24.2, -4.5, 0), ('OldFood.', -13.3, -1.8, 1.2), ('PizzaSlice.', -2.9, -1.8, 1.2)):
        place.marker(kind, x, y, z)
    x = ROOM[0] + 1.35
    for y in (-0.9, 0.0, 0.9):
        place.marker('stool.', x + 0.98, y)
        place.marker('WhiskeyBottle.', x + 0.2, y + 0.2, 1.09)
        place.marker('pint.', x + 0.36, y - 0.1, 1.09)
    for x, y in ((-10.9, 3.0), (-18.6, 1.75), (-26.9, 1.7)):
        place.marker('chair.', x, y, 0, 40 * x)
    place.marker('tape', TAPE, 0, 1.05, 0, size=(0.3, 2 * SIDE, 0.3))
