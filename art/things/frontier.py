"""What a saloon is furnished with, and beaten up with."""
import numpy as np

from kit.craft import letters, spline
from kit.materials import *
from kit.model import Mesh, Node
from kit.shapes import baluster, block, cut_out, lofted, swept, turned
from kit.thing import Thing

from furniture import rounded_rectangle

SPLIT = (GRAIN, (0.95, 0.80, 0.58))  # the pale inside of a broken leg


def card_table():
    """A game that nobody will finish."""
    it = Thing('CardTable')
    height, radius = 0.755, 0.50
    rim = ((0, -0.04), (radius - 0.03, -0.04), (radius, -0.03), (radius + 0.005, -0.008), (radius - 0.01, 0.004), (radius - 0.05, 0),
           (radius - 0.05, -0.012), (0, -0.012))
    it.add(turned(rim, 30).at(0, 0, height), GRAIN, MAHOGANY)
    it.add(turned(((0, height - 0.012), (radius - 0.05, height - 0.012), (radius - 0.05, height), (0, height)), 30), LEATHERY, (0.045, 0.21, 0.11))
    post = ((0, 0.06), (0.07, 0.06), (0.05, 0.12), (0.075, 0.24), (0.04, 0.40), (0.045, 0.55), (0.10, height - 0.04), (0, height - 0.04))
    it.add(turned(post, 14), GRAIN, WALNUT)
    for angle in range(0, 360, 90):
        foot = [[(-w, y, z), (w, y, z), (w, y, z + t), (-w, y, z + t)]
                for y, z, w, t in ((0.0, 0.06, 0.035, 0.12), (0.18, 0.05, 0.03, 0.07), (0.32, 0.0, 0.035, 0.04), (0.37, 0.0, 0.028, 0.03))]
        it.add(lofted(foot, smooth=False).at(yaw=angle + 45), GRAIN, WALNUT)
    game = [*hands_of_cards(height), *stacks_of_chips(height)]
    it.breaks(15, inside=SPLIT, seed=8, stretch=(1, 1, 0.5))
    for turn in ((radius * 0.92, radius * 0.38), (radius * 0.38, radius * 0.92), (radius * 0.7, radius * 0.7)):
        it.solid((-turn[0], -turn[1], height - 0.045), (turn[0], turn[1], height))
    it.capsule((0, 0, 0), (0, 0, height), 0.06)
    it.solid((-0.24, -0.24, 0), (0.24, 0.24, 0.06))
    it.grip((0, -radius + 0.01, height - 0.018), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -radius + 0.01, height - 0.018), thumb=(-1, 0, 0), hands=('Right',))
    it.grip((0, 0, 0.45), name='Post')
    laid = it.part('part.laid', Mesh())
    loose = Node('loose')
    for i, (shape, tint, at) in enumerate(game):
        laid.mesh.add(shape.at(*at), POLISHED, tint)
        loose.add(Node(f'loose.{i:02}', Mesh().add(shape, POLISHED, tint), at))
    it.nodes.append(loose)
    it.save()


def hands_of_cards(height):
    """Three fans of five: each card's shape, colour and place."""
    for hand, angle in enumerate((20, 140, 260)):
        for i in range(5):
            a = np.radians(angle + (i - 2) * 9)
            card = block((-0.029, -0.042, 0), (0.029, 0.042, 0.0022), 0.0006).at(yaw=angle + (i - 2) * 16)
            face = (0.85, 0.80, 0.68) if hand else (0.42, 0.05, 0.04)
            yield card, face, (0.335 * np.sin(a), 0.335 * np.cos(a), height + 0.0004 + i * 0.0012)


def stacks_of_chips(height):
    """The same of chips, three at most in a piece: a whole stack wouldn't fall as one."""
    random = np.random.default_rng(5)
    red, thick = (0.6, 0.08, 0.05), 0.0045
    for x, y, count, tint in ((0.02, 0.05, 7, GOLD), (-0.06, 0.02, 4, red), (0.05, -0.04, 5, (0.82, 0.78, 0.68)),
                              (-0.02, -0.07, 3, (0.06, 0.12, 0.35)), (0.26, -0.14, 6, GOLD), (-0.25, -0.2, 4, red)):
        x += random.uniform(-.01, .01)
        for low in range(0, count, 3):
            high = min(3, count - low) * thick
            yield turned(((0, 0), (0.02, 0), (0.02, high), (0, high)), 10), tint, (x, y, height + low * thick)


def cards():
    """A good hand, or what he wants you to think."""
    it = Thing('Cards')
    for i in range(5):
        lean = (i - 2) * 14
        card = block((-0.036, -0.0012, 0), (0.036, 0.0012, 0.10), 0.0008)
        it.add(card.at(roll=lean).at((i - 2) * 0.006, (i - 2) * 0.0032, -0.035), POLISHED, (0.85, 0.80, 0.68))
        place = lambda shape: shape.at(roll=lean).at((i - 2) * 0.006, (i - 2) * 0.0032, -0.035)
        back = block((-0.030, 0.0012, 0.006), (0.030, 0.0020, 0.094), 0.0005)
        it.add(place(back), POLISHED, (0.50, 0.05, 0.05))
        ink = (0.55, 0.02, 0.02) if i % 2 else (0.02, 0.02, 0.03)
        it.add(place(letters('AKQJ7'[i], 0.030).at(0.021, -0.0016, 0.064) + letters('AKQJ7'[i], 0.030).at(-0.021, -0.0016, 0.010)), PAINT, ink)
    it.solid((-0.06, -0.01, -0.03), (0.06, 0.01, 0.06))
    it.grip((0, 0, -0.012), thumb=(0, 0, 1), forearm=(0, 1, 0))
    it.save()


def saloon_chair():
    """Spindles and a bent back: breaks beautifully."""
    it = Thing('SaloonChair')
    seat, high, r = 0.45, 0.93, 0.20
    for x in (-1, 1):
        for y in (-1, 1):
            leg = ((x * 0.20, y * 0.20, 0), (x * 0.175, y * 0.175, 0.18), (x * 0.145, y * 0.145, seat - 0.02))
            it.add(swept(leg, (0.012, 0.020, 0.014), 8), GRAIN, OAK)
    for y in (-0.17, 0.17):
        it.add(swept(((-0.17, y, 0.2), (0, y, 0.2), (0.17, y, 0.2)), (0.008, 0.012, 0.008), 6), GRAIN, OAK)
    for x in (-0.175, 0.175):
        it.add(swept(((x, -0.17, 0.15), (x, 0.17, 0.15)), 0.009, 6), GRAIN, OAK)
    it.add(cut_out(rounded_rectangle(r + 0.01, r, 0.10), 0.035, smooth=True).at(0, 0, seat - 0.02, pitch=90), GRAIN, (0.55, 0.38, 0.23))
    hoop = [(np.cos(a) * 0.195, -0.16 - 0.10 * np.sin(a), seat + (high - seat) * np.sin(a) ** 0.6) for a in np.linspace(0.0, np.pi, 13)]
    it.add(swept(hoop, 0.014, 8), GRAIN, OAK)
    for x in np.linspace(-0.12, 0.12, 5):
        top = np.sqrt(1 - (x / 0.195) ** 2)
        spindle = ((x * 0.85, -0.155, seat), (x * 0.93, -0.205, seat + 0.2), (x, -0.16 - 0.10 * top, seat + (high - seat) * top ** 0.6))
        it.add(swept(spindle, (0.007, 0.011, 0.006), 6), GRAIN, OAK)
    it.breaks(17, inside=SPLIT, seed=4)
    it.solid((-r - 0.01, -r, seat - 0.05), (r + 0.01, r, seat + 0.015))
    it.solid((-r, -0.28, seat), (r, -0.17, high))
    for x in (-1, 1):
        for y in (-1, 1):
            it.capsule((x * 0.20, y * 0.20, 0), (x * 0.15, y * 0.15, seat), 0.02)
    it.grip((0, -0.262, high - 0.01), thumb=(1, 0, 0), forearm=(0, 1, 0), hands=('Left',))
    it.grip((0, -0.262, high - 0.01), thumb=(-1, 0, 0), forearm=(0, 1, 0), hands=('Right',))
    it.grip((0.18, 0.18, 0.2), name='Leg')
    it.grip((-0.19, -0.2, 0.62), name='Post')
    it.save()


def spittoon():
    it = Thing('Spittoon')
    belly = spline([(0.072, 0.026), (0.105, 0.055), (0.128, 0.098), (0.118, 0.138), (0.076, 0.168), (0.060, 0.183), (0.090, 0.212), (0.140, 0.236)], 4)
    pot = [(0, 0), (0.094, 0), (0.100, 0.006), (0.096, 0.016), *(tuple(p) for p in belly), (0.143, 0.241), (0.136, 0.243), (0.085, 0.216),
           (0.052, 0.186), (0, 0.15)]
    it.add(turned(pot, 40), BRASS, GOLD)
    it.capsule((0, 0, 0), (0, 0, 0.24), 0.12)
    it.grip((0, -0.06, 0.185))
    it.save()


def lantern():
    it = Thing('Lantern')
    font = ((0, 0), (0.065, 0), (0.07, 0.01), (0.03, 0.03), (0.028, 0.05), (0.062, 0.075), (0.065, 0.10), (0.03, 0.125), (0.034, 0.14), (0, 0.14))
    it.add(turned(font, 16), BRASS, GOLD)
    it.add(turned(((0, 0.148), (0.009, 0.154), (0.0115, 0.168), (0.006, 0.192), (0, 0.214)), 12), glowing('wick', (1.0, 0.56, 0.16), 1.6))
    it.add(turned(((0.030, 0.134), (0.037, 0.136), (0.037, 0.146), (0.030, 0.148)), 20), BRASS, GOLD)
    chimney = ((0.032, 0.14), (0.048, 0.19), (0.03, 0.26), (0.027, 0.34), (0.025, 0.34), (0.028, 0.26), (0.046, 0.19), (0.030, 0.14), (0.032, 0.14))
    it.add(turned(chimney, 14), CLEAR_GLASS, (1, 0.92, 0.8))
    it.breaks(9, seed=3)
    it.capsule((0, 0, 0), (0, 0, 0.34), 0.055)
    it.grip((0, 0, 0.06))
    it.marker('lamp.0', (0, 0, 0.18), color=[1.0, 0.55, 0.2], radius=0.42, kind='bulb')
    it.save()


def chandelier():
    """A wagon wheel with eight lamps; hangs from its origin."""
    it = Thing('Chandelier')
    radius, drop = 0.85, -0.75
    ring = lambda r, z, n=24: [(r * np.cos(a), r * np.sin(a), z) for a in np.linspace(0, 2 * np.pi, n + 1)[:-1]]
    it.add(swept(ring(radius, drop), 0.042, 8, closed=True), GRAIN, OAK)
    tyre = [(radius + r, z) for r, z in ((0.041, -0.03), (0.046, -0.03), (0.046, 0.03), (0.041, 0.03), (0.041, -0.03))]
    it.add(turned(tyre, 28).at(0, 0, drop), BRASS, IRON)
    it.add(turned(((0, -0.09), (0.09, -0.08), (0.11, 0), (0.09, 0.08), (0, 0.1)), 14).at(0, 0, drop), GRAIN, WALNUT)
    for a in np.linspace(0, 2 * np.pi, 9)[:-1]:
        x, y = np.cos(a), np.sin(a)
        it.add(swept(((x * 0.09, y * 0.09, drop), (x * radius, y * radius, drop)), (0.026, 0.02), 6), GRAIN, OAK)
        at = (x * radius, y * radius, drop + 0.04)
        it.add(turned(((0, 0), (0.045, 0), (0.05, 0.015), (0.022, 0.03), (0.03, 0.06), (0, 0.062)), 10).at(*at), BRASS, GOLD)
        it.add(turned(((0, 0.06), (0.02, 0.075), (0.026, 0.10), (0, 0.18)), 7).at(*at), BULB)
        chimney = ((0.03, 0.06), (0.048, 0.11), (0.03, 0.2), (0.028, 0.2), (0.045, 0.11), (0.028, 0.06), (0.03, 0.06))
        it.add(turned(chimney, 8).at(*at), CLEAR_GLASS, (1, 0.9, 0.75))
    for a in np.linspace(0, 2 * np.pi, 5)[:-1] + np.pi / 8:
        it.add(swept(((np.cos(a) * radius, np.sin(a) * radius, drop + 0.03), (np.cos(a) * 0.03, np.sin(a) * 0.03, -0.02)), 0.011, 5), BRASS, IRON)
    it.add(swept([(0.05 * np.cos(a), 0, 0.02 + 0.05 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 11)[:-1]], 0.012, 6, closed=True), BRASS, IRON)
    it.breaks(18, inside=SPLIT, seed=6, stretch=(1, 1, 0.4))
    for turn in ((radius, 0.36), (0.36, radius), (0.62, 0.62)):
        it.solid((-turn[0], -turn[1], drop - 0.06), (turn[0], turn[1], drop + 0.2))
    for i, a in enumerate(np.linspace(0, 2 * np.pi, 9)[:-1]):
        it.marker(f'lamp.{i}', (np.cos(a) * radius, np.sin(a) * radius, drop + 0.15), color=[1.0, 0.55, 0.2], radius=1.1, kind='bulb')
    it.save()


def railing():
    """A stretch of the gallery's: rail and balusters that hold nobody who is thrown against them."""
    it, half, high = Thing('Railing'), 0.82, 0.95
    it.add(swept(((-half, 0, high), (half, 0, high)), 0.036, 8), GRAIN, CHESTNUT)
    it.add(block((-half, -0.03, 0), (half, 0.03, 0.05), 0.008), GRAIN, CHESTNUT)
    for x in np.linspace(-half + 0.08, half - 0.08, 11):
        it.add(baluster(high - 0.05).at(x, 0, 0.03), PAINT, (0.62, 0.54, 0.41))
    it.solid((-half, -0.04, 0), (half, 0.04, high + 0.03))
    it.falls_apart(13)
    it.save()


ALL = (card_table, cards, saloon_chair, spittoon, lantern, chandelier, railing)
