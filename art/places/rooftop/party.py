"""What was hired for the evening."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.shapes import Patch, Shape, block, cut_out, lofted, rod, rotation, swept, turned

from fittings import picture

from .paint import WATER
from .plan import *

LINEN = (0.80, 0.78, 0.82)
FESTOON = glowing('festoon.warm', (1.0, 0.58, 0.22), 2.6), glowing('festoon.pink', (1.0, 0.16, 0.42), 2.2), glowing('festoon.cool', (0.16, 0.72, 1.0), 1.9)


def dance_floor(place):
    """Glass over lamps. Each colour is one lit and one dark mesh; the game lets them take turns."""
    for i, (name, colour) in enumerate(SHOW.items()):
        place.group(name, colour)
        lit, dark = Mesh(), Mesh()
        for a in range(TILES):
            for b in range(TILES):
                if (a + b) % len(SHOW) != i:
                    continue
                x, y = (FLOOR[k] + (c + 0.5) * TILE for k, c in enumerate((a, b)))
                tile = block((x - TILE / 2 + 0.015, y - TILE / 2 + 0.015, -0.06), (x + TILE / 2 - 0.015, y + TILE / 2 - 0.015, 0), 0.008)
                lit.add(tile, glowing(f'tile.{name}', np.array(colour) ** 1.35, 1.0))
                dark.add(tile, POLISHED, np.array(colour) * 0.022 + 0.004)
        place.part(f'floor.{name}.on', lit, (0, 0, 0))
        place.part(f'floor.{name}.off', dark, (0, 0, 0))
        middle = FLOOR[0] + TILE * TILES / 2, FLOOR[1] + TILE * TILES / 2
        place.lamp((*middle, 1.1), 620, colour, size=0.9, group=name)
        pole = POLES[i]
        place.lamp((pole[0], pole[1], POLE - 0.3), 900, colour, 'SPOT', aim=(*middle, 0.5), size=0.1, spread=70, group=name)
    x0, y0 = FLOOR
    place.add(block((x0, y0, -0.12), (x0 + TILE * TILES, y0 + TILE * TILES, -0.07), without='-z'), PAINT, (0.01, 0.01, 0.015), 0.2)


def festoons(place):
    """Four poles, and bulbs from each to each, and on to whatever holds them."""
    for x, y in POLES:
        place.add(turned(((0.16, 0), (0.16, 0.04), (0.05, 0.1), (0.035, 0.2), (0.03, POLE)), 10).at(x, y), BRASS, (0.16, 0.13, 0.2), 0.3)
        place.add(turned(((0, 0), (0.06, 0.03), (0.05, 0.09), (0, 0.12)), 8).at(x, y, POLE), BRASS, GOLD, 0.2)
        place.solid('pole', (x - 0.08, y - 0.08, 0), (x + 0.08, y + 0.08, POLE))
    a, b, c, d = POLES
    walls = ((LIFT - 2.6, SOUTH, 3.1), (LIFT + 2.6, SOUTH, 3.1), (EAST, -7.6, 4.2), (EAST, -3.0, 4.2), (WEST + 0.1, -9.0, 2.6), (WEST + 0.1, -2.2, 2.6))
    top = lambda p: (*p, POLE)
    for post in walls[4:]:
        place.add(rod(0.03, post[2], 8).at(post[0], post[1]), BRASS, (0.16, 0.13, 0.2), 0.2)
    lines = ((top(a), top(b)), (top(b), top(d)), (top(d), top(c)), (top(c), top(a)), (top(a), top(d)), (top(b), top(c)), (top(a), walls[0]), (top(b), walls[1]),
             (top(b), walls[2]), (top(d), walls[3]), (top(a), walls[4]), (top(c), walls[5]))
    for k, (start, end) in enumerate(lines):
        start, end = np.array(start, float), np.array(end, float)
        long = np.linalg.norm(end - start)
        sag = 0.055 * long
        at = lambda t: start + (end - start) * t - (0, 0, sag * 4 * t * (1 - t))
        place.add(swept([at(t) for t in np.linspace(0, 1, 9)], 0.007, 3), PAINT, (0.02, 0.02, 0.03), 0.1)
        count = max(3, round(long / 0.5))
        for i in range(count):
            x, y, z = at((i + 0.5) / count)
            place.add(turned(((0, -0.1), (0.036, -0.06), (0.03, -0.02), (0, 0)), 6).at(x, y, z), FESTOON[i % 4 % 3], detail=0.05)
        for t in (0.25, 0.75):
            place.lamp(tuple(at(t) - (0, 0, 0.15)), 42, WARM, size=0.15, glow=0.22 if k < 4 and t < 0.5 else None)


def mirror_ball(place, r=0.26, rows=9, around=16):
    """Where the wires cross. A few of its mirrors have caught a lamp: they are what turns."""
    ball, random = Mesh(), np.random.default_rng(5)
    heights = np.linspace(-np.pi / 2, np.pi / 2, rows + 1)
    ring = lambda a: np.column_stack((r * np.cos(a) * np.cos(turns), r * np.cos(a) * np.sin(turns), np.full(2, r * np.sin(a))))
    for low, high in zip(heights, heights[1:]):
        for i in range(around):
            turns = np.radians(((i + 0.04) * 360 / around, (i + 0.96) * 360 / around))
            (a, b), (d, c) = ring(low + 0.01), ring(high - 0.01)
            normal = np.mean((a, b, c, d), axis=0) / r
            caught = random.random() < 0.2 and abs(low + high) < 2
            mirror = Shape([Patch(np.array((a, b, c, d)), np.tile(normal, (4, 1)), np.zeros((4, 2)), [(0, 1, 2, 3)])])
            ball.add(mirror, FESTOON[i % 3] if caught else BRASS, (1, 1, 1) if caught else np.array((0.62, 0.60, 0.72)) * random.uniform(0.25, 1.3))
    ball.add(turned(((0.03, r - 0.01), (0.03, r + 0.05), (0, r + 0.05)), 6), BRASS, GOLD)
    ball.add(rod(0.006, 0.2, 4).at(0, 0, r), PAINT, (0.02, 0.02, 0.03))
    (x0, y0), (x1, y1) = POLES[1], POLES[2]
    place.part('mirrorBall', ball, ((x0 + x1) / 2, (y0 + y1) / 2, POLE - 0.055 * np.hypot(x1 - x0, y1 - y0) - r - 0.18))


def pool(place):
    """It ends where the house ends, which looks better than it is."""
    x0, y0, x1, y1 = POOL
    t = 0.16
    for a, b, c, d in ((x0 - 0.3, y0 - t, x1 + t, y0), (x0 - 0.3, y1, x1 + t, y1 + t), (x1, y0, x1 + t, y1), (x0 - 0.3, y0, x0 - 0.14, y1)):
        high = RIM if a > x0 - 0.2 or d - b < 1 else OVERFLOW
        place.add(block((a, b, -0.1), (c, d, high), 0.012, without='-z'), PLASTER, (0.62, 0.70, 0.74), 0.8)
        place.solid('pool', (a, b, -0.3), (c, d, min(high, 0.2) if high == OVERFLOW else high))  # low enough to be carried over
    place.add(block((x0 - 0.14, y0, -0.02), (x1, y1, 0.02), without='-z-x+x-y+y', grain='y'), glowing('poolFloor', (0.03, 0.52, 0.62), 0.8))
    water = Mesh().add(block((x0 - 0.14, y0, RIM - 0.1), (x1, y1, RIM - 0.07), without='-z-x+x-y+y', grain='y'), WATER)
    place.part('water', water, (0, 0, 0))
    place.marker('water', (x0 + x1) / 2 - 0.07, (y0 + y1) / 2, RIM / 2, -90, size=(y1 - y0, x1 - x0 + 0.3, RIM))
    for y in (y0 + 1.0, (y0 + y1) / 2, y1 - 1.0):
        place.lamp(((x0 + x1) / 2, y, RIM + 0.12), 62, CYAN, 'AREA', aim=((x0 + x1) / 2 + 0.8, y, 3), size=(1.5, 1.5), spread=175)
    place.marker('lamp.', (x0 + x1) / 2, (y0 + y1) / 2, RIM, color=list(CYAN), radius=0.05, kind='bulb')  # a haze would end in a line where it meets the water
    side = place.corner(x1 + t, (y0 + y1) / 2, yaw=-90)
    picture(side, 0, 0.24, 1.5, 'roofPool', None, depth=0.005)
    for y in (y0 + 0.9, y1 - 0.9):  # a way out for whoever was thrown in
        for z in (RIM + 0.3,):
            place.add(swept(((x1 - 0.12, y, 0.1), (x1 - 0.12, y, z), (x1 + t + 0.1, y, z), (x1 + t + 0.1, y, 0)), 0.02, 6), BRASS, STEEL, 0.2)


def desk(place):
    """Two records, one idea."""
    x0, y0, x1, y1 = DESK
    place.add(block((x0, y0, 0), (x1, y1, 1.0), 0.012, without='-z'), PAINT, (0.03, 0.025, 0.05), 0.7)
    place.add(block((x0 - 0.04, y0 - 0.04, 1.0), (x1 + 0.04, y1 + 0.04, 1.05), 0.01), POLISHED, (0.06, 0.05, 0.09), 0.7)
    place.solid('desk', (x0, y0, 0), (x1, y1, 1.05))
    for i in range(9):  # bars of light that jump, if one looks long enough
        x, high = x0 + 0.14 + i * (x1 - x0 - 0.28) / 8, 0.22 + 0.5 * abs(np.sin(i * 1.7))
        place.add(block((x - 0.06, y1, 0.14), (x + 0.06, y1 + 0.012, 0.14 + high), without='-y'), NEON['pink'] if i % 2 else NEON['blue'], detail=0.1)
    for x in (x0 + 0.45, x1 - 0.45):
        place.add(block((x - 0.24, y0 + 0.1, 1.05), (x + 0.24, y1 - 0.08, 1.12), 0.01), BRASS, (0.25, 0.25, 0.3), 0.4)
        place.add(turned(((0.18, 0), (0.18, 0.012), (0.06, 0.012), (0.05, 0.015), (0, 0.015)), 20).at(x, (y0 + y1) / 2, 1.12), POLISHED,
                  (0.012, 0.012, 0.014), 0.4)
        place.add(turned(((0.055, 0), (0.05, 0.004), (0, 0.004)), 12).at(x, (y0 + y1) / 2, 1.135), PAINT, MAGENTA, 0.2)
    place.add(block(((x0 + x1) / 2 - 0.16, y0 + 0.12, 1.05), ((x0 + x1) / 2 + 0.16, y1 - 0.1, 1.14), 0.01), PAINT, (0.05, 0.05, 0.06), 0.4)
    for x in (x0 - 0.55, x1 + 0.55):
        speaker(place, x, (y0 + y1) / 2)
    place.marker('speakers', (x0 + x1) / 2, y1, 1.2, 0)


def speaker(place, x, y, high=1.75):
    place.add(block((x - 0.33, y - 0.3, 0), (x + 0.33, y + 0.3, high), 0.02, without='-z'), PAINT, (0.02, 0.02, 0.025), 0.6)
    place.solid('speaker', (x - 0.33, y - 0.3, 0), (x + 0.33, y + 0.3, high))
    for z, r in ((0.42, 0.25), (1.0, 0.25), (1.48, 0.13)):
        cone = turned(((r, 0), (r, 0.03), (r * 0.85, 0.02), (r * 0.3, -0.04), (0.05, 0.0), (0, 0.02)), 18)
        place.add(cone.at(pitch=-90).at(x, y + 0.3, z), BRASS, (0.16, 0.16, 0.2), 0.4)


def cake_table(place):
    x, y = CAKE
    cloth(place, x, y, 0.62, 0.74)
    place.marker('cake', x, y, 0.76, 20)


def cloth(place, x, y, r, high):
    """A round table that nobody can carry, under a cloth to the floor."""
    turns = np.linspace(0, 2 * np.pi, 37)[:-1]
    hem = r + 0.05 + 0.035 * np.cos(turns * 9)       # it falls in folds
    rings = [np.column_stack((x + wide * np.cos(turns), y + wide * np.sin(turns), np.full(36, z))) for wide,
             z in ((hem, 0.02), ((hem + 2 * r) / 3 + 0.005, high - 0.12), (r, high))]
    place.add(lofted(rings, closed_ends=False), PAINT, LINEN, 0.8)
    place.add(turned(((r, high), (0, high)), 36).at(x, y), PAINT, LINEN, 0.9)
    place.solid('cloth', (x - r * 0.8, y - r * 0.8, 0), (x + r * 0.8, y + r * 0.8, high))


def vent(place):
    """The kitchen's breath. It smells of prawns and lifts uncles."""
    x, y = VENT
    r = 0.85
    place.add(block((x - r, y - r, 0), (x + r, y + r, 0.012), without='-z'), PAINT, (0.012, 0.012, 0.015), 0.6)
    for a, b, c, d in ((-r - 0.07, -r - 0.07, r + 0.07, -r), (-r - 0.07, r, r + 0.07, r + 0.07), (-r - 0.07, -r, -r, r), (r, -r, r + 0.07, r)):
        place.add(block((x + a, y + b, 0), (x + c, y + d, 0.05), 0.008, without='-z'), BRASS, (0.75, 0.55, 0.08), 0.5)
    for i in np.linspace(-r + 0.06, r - 0.06, 13):
        place.add(block((x + i - 0.02, y - r, 0.012), (x + i + 0.02, y + r, 0.04), without='-z'), BRASS, (0.32, 0.33, 0.38), 0.4)
    place.marker('vent', x, y, 1.75, 0, size=(2 * r, 2 * r, 3.5))
    place.lamp((x, y, 0.2), 26, (1.0, 0.35, 0.10), size=0.6, glow=0.5)


def rose(place, at, r, tint, pitch, yaw):
    bud = ((r * 0.6, -r * 0.55), (r, r * 0.1), (r * 0.78, r * 0.5), (r * 0.62, r * 0.12), (r * 0.44, r * 0.5), (0, r * 0.25))
    place.add(turned(bud, 7).at(pitch=pitch, yaw=yaw).at(*at), PAINT, tint, 0.12)


def leaf(place, at, r, pitch, yaw, shade):
    blade = [(0, 0), (r * 0.42, r * 0.6), (r * 0.3, r * 1.3), (0, r * 1.9), (-r * 0.3, r * 1.3), (-r * 0.42, r * 0.6)]
    sides = Shape(cut_out(blade, 0.006)[:2])            # nobody sees how thick it is
    place.add(sides.at(pitch=pitch, yaw=yaw).at(*at), PAINT, np.array((0.05, 0.20, 0.09)) * shade, 0.1)


def balloons(place, x, y, z, count, seed):
    """They want to leave, too."""
    random = np.random.default_rng(seed)
    for i in range(count):
        a, out, up = random.uniform(0, 6.3), random.uniform(0.05, 0.34), random.uniform(0.5, 1.25)
        bx, by, bz, r = x + out * np.cos(a), y + out * np.sin(a), z + up, random.uniform(0.13, 0.17)
        skin = ((0, -r * 1.25), (r * 0.55, -r * 0.9), (r * 0.95, -r * 0.25), (r, r * 0.2), (r * 0.72, r * 0.72), (0, r))
        place.add(turned(skin, 11).at(bx, by, bz), POLISHED, (MAGENTA, (0.92, 0.86, 0.9), (0.85, 0.55, 0.2), (0.08, 0.5, 0.62), (0.5, 0.12, 0.5))[i % 5], 0.25)
        place.add(swept(((x, y, z), (bx, by, bz - r * 1.2)), 0.003, 3), PAINT, LINEN, 0.05)


def bunting(place, start, end, seed=0):
    start, end = np.array(start, float), np.array(end, float)
    at = lambda t: start + (end - start) * t - (0, 0, 0.5 * t * (1 - t))
    place.add(swept([at(t) for t in np.linspace(0, 1, 9)], 0.005, 3), PAINT, LINEN, 0.05)
    count = round(np.linalg.norm(end - start) / 0.34)
    for i in range(count):
        x, y, z = at((i + 0.5) / count)
        place.add(cut_out([(-0.11, 0), (0, -0.25), (0.11, 0)], 0.004).at(yaw=180 if end[0] < start[0] else 0).at(x, y, z), PAINT,
                  (MAGENTA, LINEN, (0.08, 0.5, 0.62), (0.85, 0.55, 0.2))[(i + seed) % 4], 0.3)


def arch(place, x, y, half=3.12, high=2.95):
    """Before the four letters, where they said yes: whoever comes out of the lift sees the town through roses."""
    lift = 1.5                                       # where the posts begin to bend
    bend = [(x - half * np.cos(a), y, lift + (high - lift) * np.sin(a)) for a in np.linspace(0, np.pi, 25)]
    path = np.array([(x - half, y, 0.3), (x - half, y, 0.9), *bend, (x + half, y, 0.9), (x + half, y, 0.3)])
    random = np.random.default_rng(77)
    place.add(swept(path, random.uniform(0.055, 0.10, len(path)), 6), PAINT, (0.035, 0.13, 0.065), 0.2)
    way = np.concatenate(([0], np.cumsum(np.linalg.norm(np.diff(path, axis=0), axis=1))))
    along = lambda d: np.array([np.interp(d, way, path[:, i]) for i in range(3)])
    for i, d in enumerate(np.linspace(0.05, way[-1] - 0.05, 104)):
        pitch, yaw, r = random.uniform(30, 125), random.uniform(-70, 70), random.uniform(0.055, 0.105)
        out = rotation(yaw, pitch) @ (0, 0, 1)
        if i % 7 == 3:
            out, yaw = out * (1, -1, 1), 180 - yaw   # some for those who come over the edge
        rose(place, along(d) + out * 0.085, r, (PETAL, (0.92, 0.84, 0.86), (0.80, 0.08, 0.26), (0.95, 0.55, 0.62))[random.integers(4)], pitch, yaw)
    for d in np.linspace(0.1, way[-1] - 0.1, 118):
        pitch, yaw = random.uniform(-80, 80), random.uniform(0, 360)
        leaf(place, along(d) + rotation(yaw, pitch) @ (0, 0, 0.05), random.uniform(0.06, 0.10), pitch, yaw, random.uniform(0.7, 1.9))
    for side in (-1, 1):
        a = x + side * half
        place.add(turned(((0.17, 0), (0.23, 0.4), (0.25, 0.42), (0.25, 0.46), (0.2, 0.46), (0.19, 0.4), (0, 0.4)), 14).at(a, y), POLISHED, LINEN, 0.5)
        place.solid('arch', (a - 0.16, y - 0.16, 0), (a + 0.16, y + 0.16, 2))
