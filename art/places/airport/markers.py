"""Who waits where, and what they have left lying about."""
import numpy as np

from kit.shapes import rotation

from .plan import *

PATRONS = (                                       # x, y, yaw, in the order of their list
    (9.4, 3.0, 80),                              # Ray looks for his plane
    (-3.6, 4.3, 200),                            # June smiles, as trained
    (-5.9, -1.5, 60),                            # Otis queues
    (5.6, -3.5, 95),                             # Lou waits for his bag
    (-2.6, -2.6, -60),                           # Dolores scolds the queue
    (10.7, -1.9, 100),                           # Vince on the phone
    (-4.2, -5.3, 10),                            # Slim has missed it twice
    (0.4, -4.6, 60),                             # Frank has been to duty-free
    (6.9, 4.4, 0),                               # Hugo, at the bar
    (0.2, 3.2, -100),                            # Novak reads a paper with holes
    (3.4, 4.4, 20),                              # Pam flies in her robe
    (6.4, 2.1, -120))                            # Nick heads north


def markers(place):
    for x, y, yaw in PATRONS:
        place.marker('spot.', x, y, 0, yaw)
    for x, y in ((-7.1, 0.0), (-7.1, 0.8), (-7.1, -0.8), (-9.2, 0.0)):
        place.marker('player.', x, y, 0, 90)
    place.marker('outside', -9.6, 0, 0, 90)
    place.marker('enemySpawn', BACKSTAGE[1] - 0.9, (SOUTH + BACKSTAGE[2]) / 2 - 0.1, 0, -90)
    place.marker('nearTheDoor', 1.0, 0, 0, 90)   # on the belt: the rest goes by itself
    place.marker('outTheBar', JETTY - 1.1, 0, 0.9, 90, size=(1.6, 1.6, 1.8))
    for x in (0.0, 2.0, 4.0):
        place.marker('crawl.', x, 0, 0, 90)
    place.marker('fightArea', 1.6, 0, 1.0, 90, size=(12.6, 12.4, 2.0))
    place.marker('streetSide', (KERB + WEST) / 2, 0, 1.0, 90, size=(5.0, 3.2, 2.0))
    place.marker('engagement', DETECTOR[0] + 1.2, 0, 1.0, 90, size=(12.0, 1.2, 2.0))
    place.marker('exit', KERB + 0.7, 0, 1.0, -90, size=(5.0, 0.6, 2.0))
    place.marker('thirdPersonCamera', -1.6, 3.6, 2.7, 110, pitch=-16)
    place.marker('loudspeaker', 2.0, 0, CEILING - 0.3)
    things(place)
    queue(place)


def things(place):
    top = BAR_TOP
    for x in np.linspace(BAR[0] + 0.5, BAR[1] - 0.4, 8):
        place.marker('glass.', x, BAR_FRONT + 0.22, top)
    for x in (1.9, 3.0, 4.4, 5.7, 7.3):
        place.marker('bottle.', x, BAR_FRONT + 0.34, top)
    for x in (1.9, 2.8, 4.4, 5.4, 7.8):
        place.marker('stool.', x, BAR_FRONT - 0.42)
    x, y = CAROUSEL
    for i, kind in enumerate(('Suitcase.', 'SuitcaseTeal.', 'Suitcase.', 'SuitcaseRed.')):
        a = np.radians(40 + i * 80)
        place.marker(kind, x + 1.0 * np.cos(a), y + 1.0 * np.sin(a), RIM + 0.05, i * 80)
    a = np.radians(0)
    place.marker('egg', x + 1.0 * np.cos(a), y + 1.0 * np.sin(a), RIM + 0.05)
    for kind, x, y, z, yaw in (('SuitcaseTeal.', -2.6, 5.75, 0.22, 20), ('SuitcaseRed.', -6.5, 2.9, 0, 70), ('Suitcase.', -6.6, -3.0, 0, 110),
                               ('SuitcaseTeal.', -1.4, -3.4, 0, 30),
                               ('SuitcaseRed.', 10.9, 4.6, 0, 60), ('SuitcaseTeal.', 11.0, 5.3, 0, 95), ('Suitcase.', 10.9, 6.0, 0, 80)):
        place.marker(kind, x, y, z, yaw)
    unattended(place)
    for kind, x, y, yaw in (('Boomerang.', -4.25, -1.62, 70), ('Sunglasses.', -3.97, -1.42, 10), ('BowlingBall.', -3.75, -1.65, 0),
                            ('NinjaStar.', -3.95, -1.72, 0),
                             ('NinjaStar.', -4.45, -1.72, 30)):
        place.marker(kind, x, y, 0.81, yaw)
    for kind, x, y, yaw in (('Sword.', -4.75, -1.32, 90), ('Mace.', -4.75, -1.55, 80)):  # laid down
        place.marker(kind, x, y, 0.86, yaw, pitch=-90)
    for i, x in enumerate((-5.95, -5.46)):
        place.marker('SecurityTray.', x, (SCANNER[2] + SCANNER[3]) / 2, 0.75, 90 + 4 * i)


def unattended(place):
    """Somebody only wanted to ask the way. His cases lie on the trolley, with their wheels towards its handle."""
    (x, y), yaw = CART, 114
    place.marker('LuggageTrolley.', x, y, 0, yaw)
    for i, (aside, turn) in enumerate(((0, 0), (0.02, 4))):
        at = rotation(yaw) @ (aside, -0.40 + 0.04 * i, 0)
        place.marker('load.', x + at[0], y + at[1], 0.178 + 0.145 + 0.292 * i, yaw + turn, pitch=-90)


def queue(place):
    """Posts that a belt of cloth runs between, from the doors to the detector."""
    for side in (-1, 1):
        for x in (-6.4, -5.05):
            place.marker('post.', x, side * 0.95, 0)
        place.marker('ribbon.', -5.725, side * 0.95, 0.94, 0, size=(1.35, 0.05, 0.05))
    for x in (3.9, 5.9):
        place.marker('post.', x, -2.0, 0)
    place.marker('ribbon.', 4.9, -2.0, 0.94, 0, size=(2.0, 0.05, 0.05))
