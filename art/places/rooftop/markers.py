"""Who stands where, and what lies about."""

from .plan import *

PATRONS = (                                       # x, y, yaw, in the order of their list
    (-7.6, -3.0, 165),                           # Kevin and
    (-5.05, -3.05, 205),                         # Stacy: it is their cake, and whoever wants its cloth gets between them
    (-12.5, -9.3, 30),                           # Frank drinks for two
    (-15.3, -10.55, 0),                          # Spin, behind his records
    (-4.15, -7.0, -90),                          # Enzo polishes
    (-7.2, -5.2, -80),                           # Brad has a speech
    (-14.5, -4.4, 80),                           # Chloe films herself
    (-17.4, -10.6, 45),                          # nobody is ever sent there
    (-15.7, -5.9, -90),                          # Trent, by the pool
    (-9.6, -2.2, 190),                           # Kurt takes pictures
    (-9.3, -9.05, 15),                           # Tiny guards the lift
    (-12.3, -2.4, 160),                          # Nigel rehearses
    (-14.75, -7.1, 75),                          # Nana sees everything
    (-8.9, -3.9, 60))                            # Barbara scolds


def markers(place):
    for x, y, yaw in PATRONS:
        place.marker('spot.', x, y, 0, yaw)
    for x in (0, 0.8, -0.8, 1.6):
        place.marker('player.', LIFT + x, SOUTH + 1.5, 0, 0)
    place.marker('outside', LIFT, SOUTH + 1.5, 0, 0)
    inside = SOUTH - 1.35
    place.marker('enemySpawn', CABIN[1] - 0.7, inside, 0, -90)
    place.marker('nearTheDoor', LIFT, SOUTH + 0.9, 0, 180)
    place.marker('outTheBar', CABIN[0] + 0.75, inside, 0.9, -90, size=(1.5, 1.2, 1.8))
    for x in (-0.9, 0.0, 0.9):
        place.marker('crawl.', LIFT + x, SOUTH + 1.0, 0, 180)
    place.marker('liftCall', LIFT, SOUTH - 0.25, 1.0, 0, size=(CABIN[1] - CABIN[0], 4.6, 2.0))
    place.marker('fightArea', -10.9, -5.4, 1.0, 0, size=(11.0, 9.2, 2.0))
    place.marker('streetSide', STAIRS, SOUTH - 0.8, 1.0, 0, size=(1.2, 0.9, 2.0))
    place.marker('engagement', LIFT, SOUTH + 3.2, 1.0, 0, size=(9.0, 1.2, 2.0))
    place.marker('exit', STAIRS, SOUTH - 0.95, 1.0, 180, size=(1.2, 0.5, 2.0))
    place.marker('car', -32.48 / 3, -34.1 / 3, 20)
    place.marker('thirdPersonCamera', -13.6, SOUTH + 0.6, 2.7, 25, pitch=-16)
    for name, x in zip('LOVE', LETTERS):
        place.marker(f'Letter{name}.', x, LIP_NORTH - 0.3, 0.0, 0)
    for a, b in OPENINGS:
        for x in (a + 0.82, b - 0.82):
            place.marker('Trellis.', x, LIP_NORTH - 0.2, 0, 0)
    for z, kind in enumerate(('ScaffoldFoot.', 'ScaffoldTop.')):
        place.marker(kind, *TOWER, z * 1.5, 90)
    place.marker('topple', TOWER[0] - 40, TOWER[1] + 3, 1.2)  # far away: the distance is the push
    place.marker('steam', *VENT, 0.06, 0)
    for x, y in ((-6.9, -7.6), (-15.2, -8.4)):
        place.marker('table.', x, y)
        for kind, a, b in (('WineBottle.', 0.12, 0.16), ('glass.', -0.18, 0.05), ('glass.', 0.05, -0.2), ('plate.', -0.1, -0.12)):
            place.marker(kind, x + a, y + b, 0.74)
    for x, y, yaw in ((-7.6, -8.3, 45), (-5.6, -10.9, -30), (-13.6, -3.3, -40), (-16.2, -2.9, 60), (-14.75, -7.1, 75)):
        place.marker('chair.', x, y, 0, yaw)
    top, front = BAR_TOP, BAR_X[0] + 0.2
    for y in (-8.6, -7.7, -6.2, -5.5):
        place.marker('WineBottle.', front, y, top)
    for y in (-8.2, -7.3, -6.6, -5.8, -5.3):
        place.marker('glass.', front + 0.12, y, top)
    for y in (-8.3, -7.4, -6.4, -5.5):
        place.marker('stool.', BAR_X[0] - 0.42, y)
    x, y = -17.9, -1.1
    for i, kind in enumerate(('BottleRocket.', 'BottleRocket.', 'RomanCandle.', 'Firecracker.', 'PartyPopper.', 'FlareGun.')):
        place.marker(kind, x + 0.17 * (i % 3), y + 0.25 * (i // 3) - 0.1, 0.46, 25 * i)
    place.marker('StormLighter.', x + 0.45, y - 0.12, 0.46)
    for kind, x, y, z in (('PartyLamp.', DESK[0] + 0.95, DESK[1] + 0.3, 1.14), ('Pinata.', -9.0, -9.4, 0), ('BaseballBat.', -16.95, -10.2, 0),
                          ('Boombox.', -13.9, -10.9, 0),
                          ('Boombox.', -6.3, -1.2, 0.0), ('FloatingTray.', -16.0, -8.7, 0.9)):
        place.marker(kind, x, y, z)
