"""Everything that is for sale, and what it stands on."""
import numpy as np

from kit.brands import BOX, BOTTLE, SIZES, SOLD, CAN, labelled, tint, ware
from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, sheet, swept, turned

from fittings import picture

from .plan import *

COLD = glowing('cold', (0.72, 0.92, 1.0), 2.4)
NICHE = 0.22                                     # how deep a shelf is: one row, and all that stands in it can be taken
MAT = (0.15, 0.20, 0.20)                         # under tubes anything paler burns out


def goods(corner, random, x0, x1, y, z, high, deep=0.14):
    """Several of a kind beside each other, as shops do it; some have been sold, and one has had enough."""
    x = x0
    while x < x1 - 0.05:
        kind = (BOX, BOX, BOTTLE, CAN)[random.integers(4)]
        name = SOLD[kind][random.integers(len(SOLD[kind]))]
        w = random.uniform(0.13, 0.19) if kind == BOX else random.uniform(0.085, 0.115)
        h = high * (random.uniform(0.62, 0.92) if kind != CAN else 0.40)
        count = random.integers(2, 5) if kind == BOX else random.integers(3, 7)
        for i in range(count):
            if x + w > x1:
                return
            has_fallen = i == count - 1 and kind == BOX and h + x < x1 and random.random() < 0.2
            ware = packed(kind, name, w, h, deep)
            if has_fallen:
                put(corner, ware, (x, y, z + w / 2), roll=90)
            elif random.random() > 0.1:
                put(corner, ware, (x + w / 2, y + random.uniform(-0.02, 0.015), z), yaw=random.uniform(-5, 5))
            x += (h if has_fallen else w) + 0.008
        x += random.choice((0.02, 0.03, 0.16, 0.30))


def packed(kind, name, w, h, deep=0.14):
    """One of a brand, standing on the origin, its label to the front."""
    paper = tint(name)
    if kind == BOX:
        return [(block((-w / 2, -deep / 2, 0), (w / 2, deep / 2, h), without='-z-y+y'), PAINT, paper, 0.3),
                (sheet(w, h, WHOLE).at(0, -deep / 2), labelled(name), (1, 1, 1), 0.5)]
    r = w / 2 - 0.004
    if kind == CAN:
        return [(turned(((r * 0.96, 0), (r * 0.96, h), (0, h)), 7), BRASS, STEEL, 0.25), (wrapped(r, h * 0.06, h * 0.94), labelled(name), (1, 1, 1), 0.4)]
    return [(turned(((r * 0.97, 0), (r * 0.97, h * 0.62), (r * 0.38, h * 0.88)), 6), POLISHED, paper, 0.3),
            (turned(((r * 0.46, h * 0.86), (r * 0.42, h), (0, h)), 4), PAINT, RIM, 0.1), (wrapped(r, h * 0.16, h * 0.56), labelled(name), (1, 1, 1), 0.4)]


def wrapped(radius, low, high, sides=4):
    """A label round the front of something round."""
    label = turned(((radius, low), (radius, high)), sides, turn=170).at(yaw=175)
    label[0].uv = np.column_stack((np.tile(np.linspace(0, 1, sides + 1), 2), np.repeat((1.0, 0.0), sides + 1)))
    return label


def put(corner, ware, at, **turn):
    for shape, material, colour, detail in ware:
        corner.add(shape.at(**turn).at(*at), material, colour, detail)


def sports(wall, x, wide=1.02, low=0.62, high=2.08):
    """Beside the bats: for everybody who would rather have rules."""
    w = wide / 2
    wall.add(block((x - w, -0.025, low), (x + w, 0, high), 0.006, without='+y'), WOOD, (0.62, 0.52, 0.36), 0.8)
    wall.add(block((x - w, -0.05, high), (x + w, 0, high + 0.05), 0.006, without='+y'), PAINT, PLASTICS[0], 0.4)
    for i, a in enumerate((-0.34, -0.08)):           # rackets
        ring = [(0.10 * np.sin(t), 0, 0.14 * np.cos(t)) for t in np.linspace(0, 2 * np.pi, 15)[:-1]]
        wall.add(swept(ring, 0.011, 4, closed=True).at(x + a, -0.05, 1.82), PAINT, PLASTICS[2 + i], 0.2)
        for t in (-0.05, 0, 0.05):
            wall.add(block((x + a + t - 0.002, -0.052, 1.70), (x + a + t + 0.002, -0.048, 1.94)), PAINT, RIM, 0.05)
        wall.add(swept(((x + a, -0.05, 1.68), (x + a, -0.05, 1.42)), 0.014, 5), LEATHER, (0.06, 0.05, 0.05), 0.2)
    for a, z, tint in ((0.17, 1.82, 0), (0.36, 1.78, 0), (0.17, 1.46, 2), (0.36, 1.42, 2)):  # gloves, for the polite
        fist = turned(((0.045, -0.09), (0.05, -0.04), (0.078, 0.0), (0.08, 0.05), (0.05, 0.085), (0, 0.095)), 8)
        wall.add(fist.at(x + a, -0.10, z), POLISHED, PLASTICS[tint], 0.2)
    rope = [(x - 0.24 + 0.13 * np.cos(t), -0.045, 1.06 + 0.2 * np.sin(t)) for t in np.linspace(0, 2 * np.pi, 15)[:-1]]
    wall.add(swept(rope, 0.008, 4, closed=True), PAINT, PLASTICS[4], 0.1)
    for a, tint in ((0.06, 1), (0.24, 3), (0.42, 7)):
        wall.add(turned([(0.078 * np.cos(t), 0.078 * np.sin(t)) for t in np.linspace(-np.pi / 2, np.pi / 2, 7)], 10).at(x + a, -0.11, 0.98), PAINT, PLASTICS[tint], 0.2)
    wall.add(block((x - 0.06, -0.2, 0.86), (x + w, 0, 0.90), 0.006, without='+y'), PAINT, RIM, 0.3)


def spilled(place):
    """Whoever drops it has bought it."""
    for name, x, y, yaw in (('Corn Punch', -0.28, 1.25, 30), ('Corn Punch', -0.40, 1.62, -50), ('Old News', 2.55, -1.42, 100), ('SOFT LANDING', 0.85, -4.30, 64),
                            ('PLAN C', 8.35, 0.4, -20), ('LEFT SOCKS', -4.4, 4.45, 12)):
        place.marker(f'ware.{ware(name)}.', x, y, SIZES[name][1] / 2 + 0.003, yaw, pitch=90)
    for x, y in ((2.6, -1.15), (2.78, -1.0), (2.48, -0.93)):
        place.marker('ware.Beige.', x, y, 0.002, 30)
    board = place.corner(-1.9, 3.65, yaw=205)
    for lean in (-1, 1):
        board.add(sheet(0.30, 0.62, WHOLE).at(0, -0.004).at(pitch=12).at(yaw=90 - 90 * lean).at(0, lean * -0.14), printed('signFloor'), detail=0.6)
    place.solid('sign', (-2.08, 3.47, 0), (-1.72, 3.83, 0.6))


def stock(corner, random, x0, x1, z):
    """Real ones, a few of a kind beside each other. Their fronts stand a finger behind the edge of the board."""
    x = x0 + random.uniform(0, 0.05)
    while True:
        kind = (BOX, BOX, BOTTLE, CAN)[random.integers(4)]
        name = SOLD[kind][random.integers(len(SOLD[kind]))]
        w, d, _ = SIZES[name]
        for _ in range(random.integers(1, 4) if kind == BOX else random.integers(2, 5)):
            if x + w > x1:
                return
            corner.marker(f'ware.{ware(name)}.', x + w / 2, 0.04 + d / 2 + random.uniform(0, 0.015), z + 0.001, random.uniform(-4, 4))
            x += w + 0.016
        x += random.choice((0.03, 0.05, 0.18))


def cases(corner, random, x0, x1, z, high):
    """What is too heavy to fly stands at the bottom, a dozen to a case."""
    x = x0
    while x < x1 - 0.3:
        name = SOLD[BOX][random.integers(len(SOLD[BOX]))]
        w, h = min(random.uniform(0.36, 0.48), x1 - x), high * random.uniform(0.72, 0.94)
        put(corner, [(block((-w / 2, 0, 0), (w / 2, NICHE, h), without='-z+y'), PAINT, (0.40, 0.27, 0.15), 0.4),
                     (block((-0.03, -0.002, 0), (0.03, NICHE, h + 0.002), without='-z+y-x+x'), PAINT, tint(name) * 0.8, 0.3),
                     (sheet(h * 0.56, h * 0.7, WHOLE).at(0, -0.004, h * 0.14), labelled(name), (0.92, 0.88, 0.80), 0.6)], (x + w / 2, 0.02, z), yaw=random.uniform(-2, 2))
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
    place.add(block((x - 0.03, y - 0.03, high - 0.04), (x + long + 0.03, y + deep + 0.03, high - 0.004), 0.01), PAINT, colour, 0.9)
    place.add(block((x + 0.01, y + 0.01, high - 0.006), (x + long - 0.01, y + deep - 0.01, high), without='-z'), PAINT, MAT, 1.2)
    place.solid('island.top', (x - 0.02, y - 0.02, high - 0.04), (x + long + 0.02, y + deep + 0.02, high))
    place.solid('island.middle', (x, y + NICHE, 0), (x + long, y + deep - NICHE, high))


def fridges(place):
    """Behind glass, in a colder light."""
    wall, random = place.corner(0, NORTH), np.random.default_rng(77)
    x0, x1 = FRIDGES
    deep, high, count = 0.7, 2.2, 7
    wall.add(block((x0, -0.05, 0), (x1, 0, high - 0.1), without='+y-z-x+x+z'), PAINT, (0.80, 0.88, 0.92), 0.6)
    wall.add(block((x0, -deep, 0), (x1, 0, 0.18), without='+y-z'), PAINT, (0.04, 0.05, 0.06), 0.5)
    wall.add(block((x0, -deep, high - 0.26), (x1, 0, high + 0.06), 0.01, without='+y'), PAINT, (0.02, 0.22, 0.45), 0.6)
    for z in (0.18, 0.66, 1.14, 1.58):
        wall.add(block((x0, -0.5, z - 0.02), (x1, -0.05, z), without='+y'), BRASS, STEEL, 0.4)
        for i in range(count - 1):  # behind each door
            goods(wall, random, x0 + (x1 - x0) * i / count + 0.05, x0 + (x1 - x0) * (i + 1) / count - 0.05, -0.4, z, 0.36)
    for x in np.linspace(x0, x1, count + 1):
        wall.add(block((x - 0.035, -deep, 0.1), (x + 0.035, -0.05, high - 0.2), without='+y'), PAINT, (0.08, 0.09, 0.10), 0.5)
        wall.add(swept(((x + 0.04, -deep + 0.06, 0.25), (x + 0.04, -deep + 0.06, high - 0.3)), 0.014, 5), COLD, detail=0.1)
    edges = np.linspace(x0, x1, count + 1)
    for a, b in zip(edges[:-1], edges[1:-1]):
        wall.add(block((a + 0.035, -deep + 0.01, 0.18), (b - 0.035, -deep + 0.02, high - 0.26)), GLASS, detail=0.2)
        wall.add(swept(((b - 0.1, -deep - 0.04, 0.9), (b - 0.1, -deep - 0.04, 1.35)), 0.013, 6), BRASS, STEEL, 0.2)
    wall.lamp(((x0 + x1) / 2, -deep + 0.08, 1.9), 120, (0.6, 0.85, 1.0), 'AREA', aim=((x0 + x1) / 2, -0.1, 0.8), size=(x1 - x0, 0.06), spread=170)
    picture(wall.deeper(-deep), (x0 + x1) / 2, high - 0.09, 1.6, 'signCold', None, depth=0.005)
    open_fridge(wall, edges[-2] + 0.035, x1 - 0.035, deep, high)
    wall.solid('fridges', (x0, -deep, 0), (edges[-2] + 0.03, 0, high))


def open_fridge(wall, x0, x1, deep, high):
    """The last one has a door, and what stands in it can be had."""
    leaf, wide = Mesh(), x1 - x0 - 0.02
    for a, b in (((0, -0.02, 0), (0.06, 0.02, high - 0.46)), ((wide - 0.06, -0.02, 0), (wide, 0.02, high - 0.46)),
                 ((0.06, -0.02, 0), (wide - 0.06, 0.02, 0.07)), ((0.06, -0.02, high - 0.53), (wide - 0.06, 0.02, high - 0.46))):
        leaf.add(block(a, b, 0.006), PAINT, (0.10, 0.11, 0.12))
    leaf.add(block((0.06, -0.005, 0.07), (wide - 0.06, 0.005, high - 0.53)), GLASS)
    leaf.add(swept(((wide - 0.1, -0.07, 0.62), (wide - 0.1, -0.07, 1.2)), 0.016, 8), BRASS, STEEL)
    door = wall.part('fridge', leaf, (x0 + 0.01, -deep - 0.03, 0.19))
    door.solid('leaf', (0.03, -0.03, 0.02), (wide, 0.03, high - 0.48))
    wall.marker('fridgeSeal', x1 - 0.1, -deep - 0.03, 1.0, size=(0.25, 0.14, 1.0))
    wall.solid('fridge.side', (x1, -deep, 0), (x1 + 0.035, 0, high))
    wall.solid('fridge.back', (x0, -0.26, 0), (x1, 0, high))
    wall.solid('fridge.foot', (x0, -deep, 0), (x1, 0, 0.18))
    wall.solid('fridge.top', (x0, -deep, high - 0.26), (x1, 0, high))
    for z in (0.66, 1.14, 1.58):
        wall.solid('fridge.shelf', (x0, -0.5, z - 0.02), (x1, 0, z))
    for i, x in enumerate(np.linspace(x0 + 0.14, x1 - 0.14, 4)):
        wall.marker('bottle.', x, -0.39, (0.66, 1.14)[i % 2])


def till(place, y0, y1, screen):
    """A belt, a scanner that judges, and a screen."""
    x0, x1 = TILL_X
    place.add(block((x0, y0, 0), (x1, y1, 0.86), 0.015, without='-z'), PAINT, DADO, 0.7)
    place.add(block((x0 - 0.03, y0 - 0.03, 0.86), (x1 + 0.03, y1 + 0.03, 0.92), 0.012), BRASS, STEEL, 0.7)
    place.add(block((x0 + 0.07, y0 + 0.6, 0.92), (x1 - 0.07, y1 - 0.05, 0.93)), PAINT, (0.03, 0.03, 0.035), 0.5)
    for low, high, out, material, tint in ((0, 0.09, 0.004, PAINT, (0.012, 0.013, 0.014)), (0.34, 0.40, 0.014, BRASS, STEEL)):  # what trolleys run into
        place.add(block((x0 - out, y0 - out, low), (x1 + out, y1 + out, high), without='-z'), material, tint, 0.4)
    x, y = (x0 + x1) / 2, y0 + 0.425
    place.add(block((x0 + 0.14, y - 0.095, 0.92), (x1 - 0.14, y + 0.095, 0.925), without='-z'), POLISHED, (0.012, 0.012, 0.015), 0.4)
    for wide, long in ((0.11, 0.004), (0.004, 0.08)):
        place.add(block((x - wide, y - long, 0.925), (x + wide, y + long, 0.927), without='-z'), glowing('scanner', RED, 2.5), detail=0.1)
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
