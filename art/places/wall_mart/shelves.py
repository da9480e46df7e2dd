"""Everything that is for sale, and what it stands on."""
import numpy as np

from kit.brands import BOX, BOTTLE, SIZES, SOLD, CAN, labelled, tint, ware
from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, sheet, swept

from fittings import picture

from .paint import AISLES
from .plan import *

COLD = glowing('cold', (0.72, 0.92, 1.0), 2.4)
FROST = (0.30, 0.68, 1.0)                        # what comes out through the glass doors
COLD_SHELVES = (0.66, 1.14, 1.58)
NICHE = 0.22                                     # how deep a shelf is: one row, and all that stands in it can be taken
BUTCHER = (0.36, 0.25, 0.16)                     # the wood of all tops: under tubes anything paler burns out


def put(corner, ware, at, **turn):
    for shape, material, colour, detail in ware:
        corner.add(shape.at(**turn).at(*at), material, colour, detail)


def sports(wall, x, wide=1.02, low=0.62, high=2.08):
    """Beside the bats: for everybody who would rather have rules. Whatever hangs and lies there can be had."""
    w = wide / 2
    wall.add(block((x - w, -0.025, low), (x + w, 0, high), 0.006, without='+y'), WOOD, (0.62, 0.52, 0.36), 0.8)
    wall.add(block((x - w, -0.05, high), (x + w, 0, high + 0.05), 0.006, without='+y'), PAINT, PLASTICS[0], 0.4)
    for kind, a, z in (('racket', -0.36, 1.98), ('racket', -0.10, 1.98), ('glove', 0.14, 1.98), ('glove', 0.37, 1.98), ('glove', 0.14, 1.56),
                       ('glove', 0.37, 1.56)):
        wall.add(swept(((x + a, -0.02, z), (x + a, -0.15, z + 0.01)), 0.007, 5), BRASS, STEEL, 0.2)
        wall.marker(f'{kind}.', x + a, -0.10, z - 0.02, pitch=180)
    for a in (-0.30, -0.10, 0.10, 0.30):
        wall.marker('BouncyBall.', x + a, -0.11, 0.95)
    wall.add(block((x - w + 0.06, -0.2, 0.86), (x + w - 0.06, 0, 0.90), 0.006, without='+y'), PAINT, RIM, 0.3)
    wall.add(block((x - w + 0.06, -0.21, 0.86), (x + w - 0.06, -0.2, 0.93), 0.004), PAINT, PLASTICS[1], 0.3)
    wall.solid('sports.board', (x - w + 0.06, -0.2, 0.86), (x + w - 0.06, 0, 0.90))
    wall.solid('sports.lip', (x - w + 0.06, -0.22, 0.86), (x + w - 0.06, -0.2, 0.93))


def spilled(place):
    """Whoever drops it has bought it."""
    for name, x, y, yaw in (('Corn Punch', -0.28, 1.25, 30), ('Corn Punch', -0.40, 1.62, -50), ('Old News', 2.55, -1.42, 100),
                            ('SOFT LANDING', 0.85, -4.30, 64),
                            ('PLAN C', 8.35, 0.4, -20), ('LEFT SOCKS', -4.4, 4.45, 12)):
        place.marker(f'ware.{ware(name)}.', x, y, SIZES[name][1] / 2 + 0.003, yaw, pitch=90)
    for x, y in ((2.6, -1.15), (2.78, -1.0), (2.48, -0.93)):
        place.marker('ware.Beige.', x, y, 0.002, 30)
    board = place.corner(-1.9, 3.65, yaw=205)
    for lean in (-1, 1):
        board.add(sheet(0.30, 0.62, WHOLE).at(0, -0.004).at(pitch=12).at(yaw=90 - 90 * lean).at(0, lean * -0.14), printed('signFloor'), detail=0.6)
    place.solid('sign', (-2.08, 3.47, 0), (-1.72, 3.83, 0.6))


def stock(corner, random, x0, x1, z, kinds=(BOX, BOX, BOTTLE, CAN), gaps=(0.03, 0.05, 0.18)):
    """Real ones, a few of a kind beside each other. Their fronts stand a finger behind the edge of the board."""
    x = x0 + random.uniform(0, 0.05)
    while True:
        kind = kinds[random.integers(len(kinds))]
        name = SOLD[kind][random.integers(len(SOLD[kind]))]
        w, d, _ = SIZES[name]
        for _ in range(random.integers(1, 4) if kind == BOX else random.integers(2, 5)):
            if x + w > x1:
                return
            corner.marker(f'ware.{ware(name)}.', x + w / 2, 0.04 + d / 2 + random.uniform(0, 0.015), z + 0.001, random.uniform(-4, 4))
            x += w + 0.016
        x += random.choice(gaps)


def cases(corner, random, x0, x1, z, high):
    """What is too heavy to fly stands at the bottom, a dozen to a case."""
    x = x0
    while x < x1 - 0.3:
        name = SOLD[BOX][random.integers(len(SOLD[BOX]))]
        w, h = min(random.uniform(0.36, 0.48), x1 - x), high * random.uniform(0.72, 0.94)
        put(corner, [(block((-w / 2, 0, 0), (w / 2, NICHE, h), without='-z+y'), PAINT, (0.40, 0.27, 0.15), 0.4),
                     (block((-0.03, -0.002, 0), (0.03, NICHE, h + 0.002), without='-z+y-x+x'), PAINT, tint(name) * 0.8, 0.3),
                     (sheet(h * 0.56, h * 0.7, WHOLE).at(0, -0.004, h * 0.14), labelled(name), (0.92, 0.88, 0.80), 0.6)], (x + w / 2, 0.02, z),
                     yaw=random.uniform(-2, 2))
        x += w + random.choice((0.015, 0.02, 0.12))


def shelving(corner, seed, edges, levels, high, stripe):
    """Seen from its front, which is at y = 0. The lowest board carries cases, the others what can be taken."""
    random, x0, x1 = np.random.default_rng(seed), edges[0], edges[-1]
    corner.add(block((x0, NICHE, 0), (x1, NICHE + 0.02, high), without='+y-z-x+x'), PAINT, (0.36, 0.40, 0.40), 0.6)
    corner.add(block((x0 + 0.02, 0.05, 0), (x1 - 0.02, 0.07, 0.09), without='-z+y'), PAINT, (0.012, 0.013, 0.014), 0.3)  # under it nobody has swept
    for z in levels:
        corner.add(block((x0, 0, z - 0.03), (x1, NICHE, z), without='+y-x+x'), PAINT, (0.52, 0.55, 0.53), 0.6)
        corner.add(block((x0 + 0.004, -0.012, z - 0.045), (x1 - 0.004, 0, z + 0.01), without='+y'), PAINT, stripe, 0.4)
    corner.solid('shelves.foot', (x0, 0, 0), (x1, NICHE, levels[1]))
    for z in levels[2:]:
        corner.solid('shelves.board', (x0, 0, z - 0.03), (x1, NICHE, z))
    for a, b in zip(edges, edges[1:]):
        cases(corner, random, a + 0.04, b - 0.03, levels[0], levels[1] - levels[0] - 0.03)
        for z in levels[1:]:
            stock(corner, random, a + 0.035, b - 0.03, z)


def wall_shelves(wall, x0, x1, sign=None, seed=0, levels=(0.12, 0.58, 1.04, 1.5), high=2.0):
    edges, corner = np.linspace(x0, x1, max(2, round((x1 - x0) / 1.3) + 1)), wall.deeper(-NICHE - 0.02)
    shelving(corner, seed, edges, levels, high, PLASTICS[1])
    for x in edges:
        corner.add(block((x - 0.02, 0, 0), (x + 0.02, NICHE + 0.02, high), without='-z+y'), PAINT, (0.60, 0.62, 0.60), 0.5)
        corner.solid('shelves.side', (x - 0.02, 0, levels[1]), (x + 0.02, NICHE, high))
    wall.solid('shelves.back', (x0, -0.02, 0), (x1, 0, high))
    if sign:
        picture(wall, (x0 + x1) / 2, high + 0.28, 2.0, sign, RIM, 0.02, 0.05)
        wall.lamp(((x0 + x1) / 2, -0.75, high + 0.35), 90, WARM, 'AREA', aim=((x0 + x1) / 2, 0, 0.7), size=(x1 - x0, 0.1), spread=130)


def island(place, x, y, seed):
    """Low enough to throw somebody over. Its top is for what can be taken."""
    long, deep, high = ISLAND
    colour = PLASTICS[seed % 4]
    for yaw in (0, 180):
        side = place.corner(x + long / 2, y + deep / 2, yaw=yaw).deeper(-deep / 2)
        shelving(side, seed + yaw, (0.03 - long / 2, long / 2 - 0.03), (0.12, 0.62), high - 0.04, colour)
    for end in (x, x + long - 0.04):
        place.add(block((end, y, 0), (end + 0.04, y + deep, high - 0.04), without='-z'), PAINT, colour, 0.7)
        place.solid('island.side', (end, y, 0), (end + 0.04, y + deep, high))
    for end, yaw in ((x, 90), (x + long, -90)):
        front = place.corner(end, y + deep / 2, yaw=yaw)
        picture(front, 0, 0.62, 0.58, AISLES[seed % 3], None, depth=0.004)
        front.add(block((-deep / 2, -0.008, 0), (deep / 2, 0, 0.11), without='+y-z'), PAINT, (0.012, 0.013, 0.014), 0.3)
    place.add(block((x - 0.03, y - 0.03, high - 0.04), (x + long + 0.03, y + deep + 0.03, high - 0.004), 0.01), PAINT, colour, 0.9)
    place.add(block((x + 0.01, y + 0.01, high - 0.006), (x + long - 0.01, y + deep - 0.01, high), without='-z'), WOOD, BUTCHER, 1.2)
    place.solid('island.top', (x - 0.02, y - 0.02, high - 0.04), (x + long + 0.02, y + deep + 0.02, high))
    place.solid('island.middle', (x, y + NICHE, 0), (x + long, y + deep - NICHE, high))


def fridges(place):
    """Behind glass, in a colder light. Every door opens, and what stands behind it can be had."""
    wall, random = place.corner(0, NORTH), np.random.default_rng(77)
    x0, x1 = FRIDGES
    deep, high, count = 0.7, 2.2, 7
    wall.add(block((x0, -0.05, 0), (x1, 0, high - 0.1), without='+y-z-x+x+z'), PAINT, (0.80, 0.88, 0.92), 0.6)
    wall.add(block((x0, -deep, 0), (x1, 0, 0.18), without='+y-z'), PAINT, (0.04, 0.05, 0.06), 0.5)
    wall.add(block((x0, -deep, high - 0.26), (x1, 0, high + 0.06), 0.01, without='+y'), PAINT, (0.02, 0.22, 0.45), 0.6)
    for z in (0.18, *COLD_SHELVES):
        wall.add(block((x0, -0.5, z - 0.02), (x1, -0.05, z), without='+y'), BRASS, STEEL, 0.4)
    edges = np.linspace(x0, x1, count + 1)
    for x in edges:
        wall.add(block((x - 0.035, -deep, 0.1), (x + 0.035, -0.05, high - 0.2), without='+y'), PAINT, (0.08, 0.09, 0.10), 0.5)
        wall.add(swept(((x + 0.04, -deep + 0.06, 0.25), (x + 0.04, -deep + 0.06, high - 0.3)), 0.014, 5), COLD, detail=0.1)
        wall.solid('fridge.side', (x - 0.035, -deep, 0), (x + 0.035, 0, high))
    wall.lamp(((x0 + x1) / 2, -deep + 0.08, 1.9), 120, (0.6, 0.85, 1.0), 'AREA', aim=((x0 + x1) / 2, -0.1, 0.8), size=(x1 - x0, 0.06), spread=170)
    wall.lamp(((x0 + x1) / 2, -deep - 0.06, 1.1), 230, FROST, 'AREA', aim=((x0 + x1) / 2, -deep - 2, 0.5), size=(x1 - x0, 1.1), spread=165)
    picture(wall.deeper(-deep), (x0 + x1) / 2, high - 0.09, 1.6, 'signCold', None, depth=0.005)
    wall.solid('fridge.back', (x0, -0.26, 0), (x1, 0, high))
    wall.solid('fridge.foot', (x0, -deep, 0), (x1, 0, 0.18))
    wall.solid('fridge.top', (x0, -deep, high - 0.26), (x1, 0, high))
    for z in COLD_SHELVES:
        wall.solid('fridge.shelf', (x0, -0.5, z - 0.02), (x1, 0, z))
    for i in range(count):
        a, b = edges[i] + 0.035, edges[i + 1] - 0.035
        fridge_door(wall, i, a, b, deep, high)
        if i == count - 1:                       # the strong ones
            for j, x in enumerate(np.linspace(a + 0.14, b - 0.14, 4)):
                wall.marker('bottle.', x, -0.39, COLD_SHELVES[j % 2])
            continue
        cases(wall.deeper(-0.5), random, a + 0.06, b - 0.04, 0.18, 0.42)
        for z in COLD_SHELVES:
            stock(wall.deeper(-0.5), random, a + 0.07, b - 0.05, z, (BOTTLE, CAN, BOTTLE, BOX), (0.08, 0.14, 0.22))


def fridge_door(wall, number, x0, x1, deep, high):
    leaf, wide = Mesh(), x1 - x0 - 0.02
    for a, b in (((0, -0.02, 0), (0.06, 0.02, high - 0.46)), ((wide - 0.06, -0.02, 0), (wide, 0.02, high - 0.46)),
                 ((0.06, -0.02, 0), (wide - 0.06, 0.02, 0.07)), ((0.06, -0.02, high - 0.53), (wide - 0.06, 0.02, high - 0.46))):
        leaf.add(block(a, b, 0.006), PAINT, (0.10, 0.11, 0.12))
    leaf.add(block((0.06, -0.005, 0.07), (wide - 0.06, 0.005, high - 0.53)), GLASS)
    leaf.add(swept(((wide - 0.1, -0.07, 0.62), (wide - 0.1, -0.07, 1.2)), 0.016, 8), BRASS, STEEL)
    door = wall.part(f'fridge.{number}', leaf, (x0 + 0.01, -deep - 0.03, 0.19))
    door.solid('leaf', (0.03, -0.03, 0.02), (wide, 0.03, high - 0.48))
    wall.marker(f'fridgeSeal.{number}', x1 - 0.1, -deep - 0.03, 1.0, size=(0.25, 0.14, 1.0))


def till(place, y0, y1):
    """A belt, a scanner that judges, and a screen."""
    x0, x1 = TILL_X
    place.add(block((x0, y0, 0), (x1, y1, 0.86), 0.015, without='-z'), WOOD, OAK, 0.7)
    for side, half, yaw in ((x0, (y1 - y0) / 2, 90), (x1, (y1 - y0) / 2, -90), (y0, (x1 - x0) / 2, 0), (y1, (x1 - x0) / 2, 180)):
        front = place.corner(*((side, (y0 + y1) / 2) if yaw % 180 else ((x0 + x1) / 2, side)), yaw=yaw)
        edges = np.linspace(-half, half, max(1, round(half / 0.28)) + 1)
        for a, b in zip(edges, edges[1:]):
            front.add(block((a + 0.05, -0.009, 0.14), (b - 0.05, 0, 0.80), 0.006, without='+y'), PAINT, DADO, 0.5)
    place.add(block((x0 - 0.03, y0 - 0.03, 0.86), (x1 + 0.03, y1 + 0.03, 0.92), 0.012), WOOD, BUTCHER, 0.7)
    place.add(block((x0 + 0.07, y0 + 0.6, 0.92), (x1 - 0.07, y1 - 0.05, 0.93)), PAINT, (0.03, 0.03, 0.035), 0.5)
    for low, high, out, material, tint in ((0, 0.09, 0.004, PAINT, (0.012, 0.013, 0.014)), (0.34, 0.40, 0.014, BRASS, STEEL)):  # what trolleys run into
        place.add(block((x0 - out, y0 - out, low), (x1 + out, y1 + out, high), without='-z'), material, tint, 0.4)
    x, y = (x0 + x1) / 2, y0 + 0.425
    place.add(block((x0 + 0.14, y - 0.095, 0.92), (x1 - 0.14, y + 0.095, 0.925), without='-z'), POLISHED, (0.012, 0.012, 0.015), 0.4)
    for wide, long in ((0.11, 0.004), (0.004, 0.08)):
        place.add(block((x - wide, y - long, 0.925), (x + wide, y + long, 0.927), without='-z'), NEON['red'], detail=0.1)
    place.add(block((x0 + 0.2, y0 + 0.06, 0.92), (x0 + 0.26, y0 + 0.12, 1.45)), BRASS, STEEL, 0.3)
    place.add(block((x0 + 0.2, y0 - 0.02, 1.4), (x0 + 0.26, y0 + 0.44, 1.74), 0.01), PAINT, (0.05, 0.05, 0.06), 0.4)
    for side in (-90, 90):
        face = place.corner(x0 + (0.195 if side == 90 else 0.265), y0 + 0.21, yaw=side)
        face.add(sheet(0.42, 0.07, WHOLE).at(0, 0, 1.53), printed('signTill', True), (0.5, 0.5, 0.5), 0.3)
    place.solid('till', (x0, y0, 0), (x1, y1, 0.92))


def cage(place):
    """Balls at a special price, behind a front that was never meant to be leant on."""
    x0, y0, x1, y1 = CAGE
    high = 1.25
    wire = lambda a, b, r=0.011: swept((a, b), r, 4)
    for x in (x0, x1):
        for z in np.linspace(0.05, high, 6):
            place.add(wire((x, y0, z), (x, y1, z)), PAINT, PLASTICS[2], 0.15)
        for y in np.linspace(y0, y1, 7):
            place.add(wire((x, y, 0), (x, y, high)), PAINT, PLASTICS[2], 0.15)
    place.solid('cage', (x0 - 0.03, y0, 0), (x0 + 0.03, y1, high))
    place.solid('cage', (x1 - 0.03, y0, 0), (x1 + 0.03, y1, high))
    gate, wide = Mesh(), x1 - x0 - 0.08
    for z in np.linspace(0.05, high, 6):
        gate.add(wire((-wide / 2, 0, z), (wide / 2, 0, z), 0.014), PAINT, PLASTICS[1])
    for x in np.linspace(-wide / 2, wide / 2, 11):
        gate.add(wire((x, 0, 0.03), (x, 0, high), 0.014), PAINT, PLASTICS[1])
    gate.add(block((-0.5, -0.03, 0.5), (0.5, 0.02, 0.82)), PAINT, RIM)
    gate.add(sheet(0.96, 0.28, WHOLE).at(0, 0.03, 0.52, yaw=180), printed('signToys'))
    part = place.part('cage', gate, ((x0 + x1) / 2, y1, 0))
    part.solid('gate', (-wide / 2, -0.03, 0.02), (wide / 2, 0.03, high))
    picture(place.corner((x0 + x1) / 2, SOUTH, yaw=180), 0, 2.28, 1.6, 'offerSale', RIM)
