"""What stands before the saloon. Fronts are built as they are seen: x to the right, y into the house."""
import numpy as np

from kit.materials import *
from kit.shapes import block, cut_out, rod, swept, turned

from .paint import SIDING


def veranda(corner, x0, x1, deep, high, trim, detail=0.35, posts=None, solid=False):
    """A roof on posts over the boardwalk."""
    roof = block((x0 - 0.1, -(deep + 0.2) * 1.01, 0), (x1 + 0.1, 0, 0.07), grain='x')
    corner.add(roof.at(pitch=np.degrees(np.arctan(0.36 / (deep + 0.2)))).at(0, 0, high + 0.34), SIDING, (0.44, 0.33, 0.25), detail)
    corner.add(block((x0, -deep - 0.06, high - 0.2), (x1, -deep + 0.06, high), 0.01), PAINT, trim, detail)
    for x in posts if posts is not None else np.linspace(x0 + 0.12, x1 - 0.12, max(2, round((x1 - x0) / 2.2))):
        corner.add(turned(((0.075, 0), (0.075, 0.9), (0.05, 0.95), (0.062, 1.1), (0.05, high - 0.55), (0.075, high - 0.5), (0.075, high - 0.2)),
                          8).at(x, -deep, 0), PAINT, trim, 0.4)
        for side in (-1, 1):
            corner.add(cut_out(((0, 0), (0.34 * side, 0.34), (0.26 * side, 0.34), (0, 0.1))[::side], 0.05).at(x, -deep - 0.025, high - 0.54), PAINT, trim, 0.25)
        if solid:
            corner.solid('post', (x - 0.07, -deep - 0.07, 0), (x + 0.07, -deep + 0.07, high))


def trough(place, x, y, yaw=0):
    spot = place.corner(x, y, yaw=yaw)
    for a, b in (((-0.8, -0.27, 0), (0.8, -0.23, 0.5)), ((-0.8, 0.23, 0), (0.8, 0.27, 0.5)), ((-0.8, -0.25, 0), (-0.76, 0.25, 0.5)),
                 ((0.76, -0.25, 0), (0.8, 0.25, 0.5))):
        spot.add(block(a, b, 0.006), WOOD, OAK, 0.6)
    spot.add(block((-0.77, -0.24, 0.3), (0.77, 0.24, 0.42), without='-z'), POLISHED, (0.10, 0.13, 0.14), 0.5)
    spot.solid('trough', (-0.8, -0.27, 0), (0.8, 0.27, 0.5))


def hitching_rail(place, x, y0, y1):
    for y in (y0, y1):
        place.add(rod(0.05, 1.05, 8).at(x, y), WOOD, OAK, 0.5)
    place.add(swept(((x, y0 - 0.25, 0.95), (x, y1 + 0.25, 0.95)), 0.04, 8), WOOD, OAK, 0.5)
    place.solid('rail', (x - 0.06, y0 - 0.1, 0), (x + 0.06, y1 + 0.1, 1.0))


def wheel(place, x, y, z, radius=0.55, yaw=0.0, pitch=0.0, roll=0.0):
    rim = [(radius * np.cos(a), 0, radius * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 25)[:-1]]
    put = lambda shape, material, tint: place.add(shape.at(0, 0, radius).at(yaw=yaw, pitch=pitch, roll=roll).at(x, y, z), material, tint, 0.4)
    put(swept(rim, 0.03, 6, closed=True), WOOD, OAK)
    for a in np.linspace(0, np.pi * 2, 13)[:-1]:
        put(swept(((0, 0, 0), (radius * np.cos(a), 0, radius * np.sin(a))), 0.016, 5), WOOD, OAK)
    put(swept(((0, -0.1, 0), (0, 0.1, 0)), 0.07, 10), PAINT, IRON)
