"""A street of planks and dust at sundown. Fronts are built as they are seen: x to the right, y into the house."""
import numpy as np

from kit.materials import *
from kit.prints import WHOLE, printed, shape
from kit.shapes import block, cut_out, draped, rod, sheet, swept, turned

from .paint import DIRT, DUSK, FLOORBOARDS, SIDING


def false_front(corner, width, height, paint, sign=None, porch=2.2, detail=0.35, seed=0, trim=(0.52, 0.44, 0.33), storey=3.0):
    """A wooden house that pretends to have another floor."""
    half, random = width / 2, np.random.default_rng(seed)
    corner.add(block((-half, 0, 0), (half, 0.3, height), grain='x', without='+y-z+z'), SIDING, paint, detail)
    outline = ((-half, 0), (half, 0), (half, 0.5), (half * 0.55, 0.5), (half * 0.45, 0.95), (-half * 0.45, 0.95), (-half * 0.55, 0.5), (-half, 0.5))
    corner.add(cut_out(outline, 0.16).at(0, 0, height), SIDING, paint, detail)
    for x0, x1, z in ((-half, -half * 0.5, 0.5), (half * 0.5, half, 0.5), (-half * 0.5, half * 0.5, 0.95)):
        corner.add(block((x0 - 0.04, -0.1, height + z - 0.05), (x1 + 0.04, 0.2, height + z + 0.05)), WOOD, trim, 0.25)
    for side in (-half, half):
        corner.add(block((side - 0.09, -0.03, 0), (side + 0.09, 0.05, height + 0.5), without='-z'), WOOD, trim, 0.25)
    if sign:
        w = min(width * 0.78, 3.6)
        h = w * shape(sign)
        corner.add(block((-w / 2 - 0.05, -0.08, height - 0.42), (w / 2 + 0.05, 0, height - 0.32 + h)), WOOD, trim, 0.3)
        corner.add(sheet(w, h, WHOLE).at(0, -0.09, height - 0.37), printed(sign), detail=0.5)
    for x in (-half * 0.55, half * 0.55):
        for z in (0.85, storey + 0.65)[:1 if height < storey + 2 else 2]:
            shining = random.random() < 0.5
            name = f'westLit{random.integers(2)}' if shining else f'westDark{random.integers(2)}'
            corner.add(block((x - 0.56, -0.05, z - 0.1), (x + 0.56, 0, z + 1.5)), WOOD, trim, 0.25)
            corner.add(sheet(0.96, 1.34, WHOLE).at(x, -0.06, z), printed(name, shining), (0.3, 0.3, 0.3) if shining else (1, 1, 1), 0.4)
    corner.add(block((-0.5, -0.04, 0), (0.5, 0, 2.15), without='-z'), WOOD, WALNUT, 0.3)
    corner.solid('front', (-half, 0, 0), (half, 0.4, 5))
    if porch:
        veranda(corner, -half, half, porch, storey - 0.15, trim, detail)


def veranda(corner, x0, x1, deep, high, trim, detail=0.35, posts=None, solid=False, gap=None):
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


def cactus(place, x, y, size=1.0):
    green = (0.10, 0.17, 0.07)
    for path, r in ((((0, 0, 0), (0, 0, 1.6), (0.02, 0, 2.5)), 0.17), (((0, 0, 1.1), (0.45, 0, 1.2), (0.52, 0, 1.9)), 0.12),
                    (((0, 0, 1.4), (-0.4, 0, 1.5), (-0.46, 0, 2.05)), 0.11)):
        path = np.array(path) * size
        place.add(swept((*path, path[-1] + (0, 0, r * size * 0.8)), [r * size] * len(path) + [r * size * 0.3], 9).at(x, y), LEATHER, green, 0.2)


def sky(place, centre, radius, tint, material=DUSK):
    """One painted turn of horizon, from east by north."""
    sides, low, high = 32, -radius * 0.012, radius * 0.80
    angles = np.linspace(0, 2 * np.pi, sides + 1)
    ring = np.column_stack((np.cos(angles), np.sin(angles)))
    horizon = draped(ring * radius + centre, low, high)
    horizon[0].uv = np.column_stack((np.tile(np.linspace(0, 1, sides + 1), 2), np.repeat((0.998, 0.004), sides + 1)))
    top = turned(((radius, 0), (0, radius * 0.1)), sides).inside_out().at(*centre, high)
    top[0].uv = np.tile((0.05, 0.004), (len(top[0].points), 1))
    place.backdrop.add(horizon + top, material, tint)


def town(place, front, deep=2.6, walk=6.4, length=20.0, width=9.5):
    """Boardwalk, street and the other side, west of `front`; a gap between the houses lets the sun in."""
    x = lambda distance: front - distance
    place.add(block((x(deep), -length, -0.1), (x(0), length, 0), without='-z+x+y-y', grain='x'), FLOORBOARDS, (0.95, 0.9, 0.85), 0.6)
    place.add(block((x(width + 22), -length - 8, -0.2), (x(deep), length + 8, -0.015), without='-z+x-x+y-y', grain='y'), DIRT, (0.95, 0.85, 0.78), 0.22)
    place.ground('.boards.street', [(x(walk), -length, 0), (x(0), -length, 0), (x(0), length, 0), (x(walk), length, 0)], [(0, 1, 2, 3)])
    place.solid('bound.road', (x(walk) - 0.3, -length, 0), (x(walk), length, 3))
    for y in (-6.6, 6.6):
        place.solid('bound.pavement', (x(walk), y, 0), (x(0), y + np.sign(y) * 0.3, 3))
    for y, wide, high, paint, sign in ((-8.6, 6.2, 4.3, (0.55, 0.40, 0.28), 'westDoctor'), (9.3, 7.2, 6.0, (0.46, 0.50, 0.42), 'westHotel')):
        false_front(place.corner(front, y, yaw=90), wide, high, paint, sign, porch=deep, detail=0.25, seed=int(abs(y)))
    for y, wide, high, paint, sign in ((-17.5, 5.5, 4.6, (0.62, 0.55, 0.42), 'westUndertaker'), (-11.6, 5.4, 3.9, (0.50, 0.30, 0.22), 'westBank'),
                                       (6.4, 6.6, 4.2, (0.58, 0.50, 0.34), 'westStore'), (13.5, 6.4, 5.8, (0.36, 0.42, 0.46), None)):
        false_front(place.corner(x(width + 2), y, yaw=-90), wide, high, paint, sign, porch=1.9, detail=0.25, seed=int(abs(y) * 3))
    for at in ((width + 7, -3.8), (width + 13, 1.2), (width + 17, -7.0)):
        cactus(place, x(at[0]), at[1], 0.95 + 0.1 * at[1] % 0.3)
    for y in np.arange(-8.2, 3.2, 1.9):  # a fence across the gap
        place.add(rod(0.05, 1.0, 6).at(x(width + 3), y), WOOD, OAK, 0.2)
    for z in (0.5, 0.85):
        place.add(swept(((x(width + 3), -8.3, z), (x(width + 3), 3.0, z)), 0.03, 5), WOOD, OAK, 0.2)
    sky(place, (x(6), 0), 75.0, (0.38, 0.38, 0.38))
