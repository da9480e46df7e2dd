"""Bottles, glasses and what stands beside them."""
import numpy as np

from kit.materials import *
from kit.shapes import Shape, swept, turned
from kit.thing import Thing

BROWN, GREEN, CLEAR = (0.20, 0.075, 0.02), (0.03, 0.12, 0.045), (0.62, 0.70, 0.70)
WALL = 0.0035


def bottles():
    bottle('BeerBottle', 0.235, 0.031, 0.0125, (0.55, 0.80), BROWN, (0.60, 0.28, 0.04), label=(0.16, 0.47), neck_label=GOLD)
    bottle('WineBottle', 0.30, 0.038, 0.0145, (0.60, 0.76), GREEN, (0.22, 0.01, 0.03), label=(0.16, 0.47), neck_label=OXBLOOD)
    bottle('WhiskeyBottle', 0.26, 0.042, 0.0145, (0.64, 0.74), CLEAR, (0.55, 0.22, 0.03), label=(0.14, 0.54), neck_label=(0.04, 0.04, 0.045), square=True)
    bottle('VodkaBottle', 0.30, 0.036, 0.015, (0.70, 0.80), CLEAR, (0.75, 0.80, 0.82), label=(0.20, 0.52), neck_label=STEEL)
    bottle('RumBottle', 0.22, 0.046, 0.016, (0.50, 0.72), BROWN, (0.30, 0.09, 0.01), label=(0.10, 0.46), neck_label=MAHOGANY)


def bottle(name, height, radius, neck, shoulder, glass, drink, label, neck_label, square=False):
    """A shell with a real inside, so that its shards are thin."""
    low, high = (height * s for s in shoulder)
    mouth = neck + 0.003
    outside = [(0, 0.004), (radius * 0.8, 0.0), (radius * 0.95, 0.002), (radius, 0.008), (radius, low)]
    bend = np.linspace(0, 1, 6)[1:]
    outside += [(radius + (neck - radius) * (t * t * (3 - 2 * t)), low + (high - low) * t) for t in bend]
    outside += [(neck, height - 0.022), (mouth, height - 0.020), (mouth, height - 0.002), (mouth - 0.001, height)]
    inside = [(max(r - WALL, 0.0), max(z, 0.008)) for r, z in outside[3:-3]] + [(neck - WALL, height)]
    shell = turned(outside + inside[::-1] + [(0, 0.008)], 14)
    flatten = squared if square else Shape
    it = Thing(name)
    it.add(flatten(shell), BOTTLE_GLASS, glass)
    it.add(flatten(wrapped(radius + (0.0016 if square else 0.0006), *(height * edge for edge in label))), LABEL[name])
    it.add(wrapped(neck + 0.0006, height * 0.84, height - 0.023), PAINT, neck_label)
    it.breaks(12, seed=len(name), stretch=(1, 1, 0.6))
    filled = [(max(r - WALL - 0.0008, 0), z) for r, z in outside[3:9]]
    it.liquid(flatten(turned([(0, 0.009), *[(r, max(z, 0.009)) for r, z in filled], (0, filled[-1][1])], 12)), LIQUID, drink, 0.009)
    it.marker('pour', (0, 0, height))
    it.capsule((0, 0, 0), (0, 0, low + radius * 0.7), radius)
    it.capsule((0, 0, low), (0, 0, height), mouth)
    it.grip((0, 0, height * 0.3))
    it.save()


def wrapped(radius, low, high):
    """Paper round a bottle; its print goes round three times: one sees a third of it from any side."""
    paper = turned(((radius - 0.0002, low), (radius, low), (radius, high), (radius - 0.0002, high), (radius - 0.0002, low)), 14)
    for patch in paper:
        angle = patch.flat[:, 0] / patch.flat[:, 0].max() if np.ptp(patch.points[:, 2]) > 0.001 else np.zeros(len(patch.points))
        patch.uv = np.column_stack((angle * 3 + 0.25, 1 - (patch.points[:, 2] - low) / (high - low)))
    return paper


def squared(shape):
    """Pushes a round body towards a square one; the neck stays round."""
    out = Shape(shape)
    widest = max(np.hypot(*p.points[:, :2].T).max() for p in out)
    for patch in out:
        radius = np.hypot(patch.points[:, 0], patch.points[:, 1])
        angle = np.arctan2(patch.points[:, 1], patch.points[:, 0])
        corner = 1 / np.maximum(np.abs(np.cos(angle)), np.abs(np.sin(angle)))
        amount = np.clip((radius / widest - 0.55) / 0.4, 0, 1) * 0.55
        patch.points[:, :2] *= (1 + (corner - 1.12) * amount)[:, None]
    return out


class Tumbler:
    """A drinking glass, and how wide it is inside at any height."""

    def __init__(self, bottom, top, height, foot=0.012, wall=0.003):
        self.foot, self.height = foot, height
        self.outside = [(bottom, 0.003), ((bottom + top * 2) / 3 * 1.02, height * 0.7), (top, height - 0.001)]
        self.inside = [(bottom - wall, foot + 0.002), (self.outside[1][0] - wall, height * 0.7), (top - wall, height - 0.001)]

    def width(self, z):
        radii, heights = zip(*self.inside)
        return np.interp(z, heights, radii) - 0.0006

    def glass(self, sides=18):
        (bottom, _), (top, _) = self.outside[0], self.outside[-1]
        return turned([(0, 0), (bottom - 0.002, 0), *self.outside, (top - 0.0015, self.height), *self.inside[::-1], (0, self.foot)], sides)

    def beer(self, level):
        low, bend, rim = self.foot + 0.002, self.height * 0.7, level + 0.014
        beer = turned(((0, low), (self.width(low), low), (self.width(bend), min(bend, level)), (self.width(level), level), (0, level)), 16)
        head = turned(((0, level), (self.width(level), level), (self.width(rim), rim), (self.width(rim) * 0.9, rim + 0.006), (0, rim + 0.008)), 16)
        return beer, head


def filled(it, tumbler, level):
    """Beer with its head, and what every drinking glass has."""
    beer, head = tumbler.beer(level)
    bottom, (rim, height) = tumbler.foot + 0.002, tumbler.outside[-1]
    it.liquid(beer, LIQUID, (0.85, 0.42, 0.05), bottom)
    it.nodes[-1].mesh.add(head.at(0, 0, -bottom), FOAM, (0.92, 0.86, 0.74))
    it.marker('pour', (0, rim, height))
    it.capsule((0, 0, 0), (0, 0, height), rim)


def mug():
    it, tumbler = Thing('BeerGlass'), Tumbler(0.043, 0.045, 0.14, foot=0.016, wall=0.005)
    it.add(tumbler.glass(), CLEAR_GLASS, (0.80, 0.90, 0.92))
    loop = [(0.041, 0, 0.025), (0.068, 0, 0.028), (0.082, 0, 0.045), (0.084, 0, 0.085), (0.07, 0, 0.11), (0.043, 0, 0.113)]
    it.add(swept(loop, 0.0065, 8), CLEAR_GLASS, (0.80, 0.90, 0.92))
    it.breaks(12, seed=3)
    filled(it, tumbler, 0.115)
    it.grip((0.082, 0, 0.065), forearm=(-1, 0, 0))
    it.save()


def pint():
    it, tumbler = Thing('Pint'), Tumbler(0.031, 0.044, 0.15)
    it.add(tumbler.glass(), CLEAR_GLASS, (0.80, 0.90, 0.92))
    it.breaks(12, seed=5)
    filled(it, tumbler, 0.125)
    it.grip((0, 0, 0.065))
    it.save()


def plate():
    it = Thing('Plate')
    it.add(turned(((0, 0.002), (0.06, 0.0), (0.065, 0.004), (0.085, 0.008), (0.118, 0.02), (0.12, 0.023), (0.117, 0.024),
                   (0.084, 0.0125), (0.065, 0.009), (0, 0.008)), 24), POLISHED, (0.78, 0.76, 0.70))
    ring = turned(((0.100, 0.0186), (0.108, 0.0216), (0.108, 0.0219), (0.100, 0.0189), (0.100, 0.0186)), 24)
    it.add(ring, POLISHED, (0.12, 0.22, 0.42))
    it.breaks(9, seed=2)
    it.solid((-0.1, -0.1, 0), (0.1, 0.1, 0.022))
    it.grip((0, -0.105, 0.018))
    it.save()


def ashtray():
    it = Thing('Ashtray')
    it.add(turned(((0, 0), (0.052, 0), (0.058, 0.006), (0.062, 0.03), (0.056, 0.032), (0.046, 0.012), (0, 0.010)), 20), POLISHED, (0.10, 0.28, 0.16))
    for angle in (20, 150, 260):
        butt = swept(((0.012, 0, 0.016), (0.052, 0, 0.037)), 0.0042, 6)
        it.add(butt.at(yaw=angle), PAINT, (0.85, 0.80, 0.70))
        it.add(swept(((0.005, 0, 0.0125), (0.012, 0, 0.016)), 0.0044, 6).at(yaw=angle), PAINT, (0.12, 0.11, 0.10))
    it.breaks(7, seed=4)
    it.solid((-0.05, -0.05, 0), (0.05, 0.05, 0.032))
    it.grip((0, -0.05, 0.016))
    it.save()


ALL = (bottles, mug, pint, plate, ashtray)
