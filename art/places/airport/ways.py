"""Everything that moves people on, whether they like it or not."""
import numpy as np

from kit.materials import *
from kit.model import Mesh, Node
from kit.shapes import block, rotation, swept, turned


from .plan import *
from .signs import lit

RUBBER_GREY, DARK_STEEL = (0.030, 0.033, 0.038), np.array(STEEL) * 0.4
PITCH = 0.35                                     # from rib to rib


def belt(place):
    """The middle of the hall: what lies on it leaves. Its ribs are one piece that slips by the width of a gap."""
    x0, x1, half = BELT
    length = x1 - x0
    ribs = Mesh()
    place.add(block((x0, -half, -0.02), (x1, half, 0.022), without='-z'), LEATHER, np.array(RUBBER_GREY) * 1.3, 0.8)
    place.root.add(Node('part.belt', at=((x0 + x1) / 2, 0, 0), turn=rotation(90))).solid('ground.belt', (-half, -length / 2, -0.3), (half, length / 2, 0.022))
    for i, y in enumerate(np.arange(-length / 2 + 0.12, length / 2 - PITCH, PITCH)):
        # flat: their edges are finer than a pixel, and flickered
        ribs.add(block((-half + 0.03, y - 0.022, 0.022), (half - 0.03, y + 0.022, 0.030), without='-x+x-y+y-z'), PAINT, np.array(RUBBER_GREY) * 2.6)
        for side in (-1, 1) if i % 4 == 0 else ():
            ribs.add(block((-0.18, -0.03, 0.0225), (0.18, 0.03, 0.029), without='-x+x-y+y-z').at(yaw=side * 32).at(side * 0.14, y + 0.17, 0), PAINT, STRIPE)
    place.part('belt.ribs', ribs, ((x0 + x1) / 2, 0, 0), yaw=90)
    place.marker('belt', (x0 + x1) / 2, 0, 0.02, 90, size=(2 * half, length, 0.04))
    for side in (-1, 1):
        a, b = sorted((side * half, side * (half + 0.16)))
        place.add(block((x0 - 0.1, a, -0.05), (x1, b, 0.036), 0.012, without='-z'), BRASS, DARK_STEEL, 0.7)
        place.add(block((x0 - 0.1, (a + b) / 2 - 0.03, 0.036), (EAST, (a + b) / 2 + 0.03, 0.038), without='-z'), PAINT, STRIPE, 0.3)
    place.add(block((x0 - 0.34, -half - 0.16, -0.05), (x0 + 0.10, half + 0.16, 0.040), 0.014, without='-z'), BRASS, DARK_STEEL, 0.7)
    for i in range(9):
        y = -half - 0.12 + i * (2 * half + 0.24) / 9
        place.add(block((x0 - 0.30, y, 0.040), (x0 - 0.02, y + 0.10, 0.042), without='-z'), PAINT, STRIPE if i % 2 == 0 else (0.02, 0.02, 0.02), 0.3)


def gate(place):
    """Strips of rubber, and nobody who checks a ticket."""
    wall = place.corner(EAST, 0, yaw=90)
    top = GATE_HEIGHT
    for side in (-1, 1):
        a, b = sorted((side * GATE, side * (GATE + 0.16)))
        wall.add(block((a, -0.34, 0), (b, 0.34, top + 0.75), 0.015, without='-z'), PAINT, STRIPE, 0.7)
        wall.solid('gate', (a, -0.34, 0), (b, 0.34, top))
        for i in range(7):
            wall.add(block((a - 0.004, -0.345, 0.1 + i * 0.32), (b + 0.004, -0.2, 0.26 + i * 0.32), without='-x+x+y'), PAINT, SLATE, 0.2)
    wall.add(block((-GATE - 0.16, -0.36, top), (GATE + 0.16, 0.34, top + 0.75), 0.015), PAINT, SLATE, 0.7)
    lit(wall.deeper(-0.36), 0, top + 0.38, 2.05, 'airGate')
    for i, x in enumerate(np.arange(-GATE, GATE - 0.1, 0.196)):
        wall.add(block((x + 0.006, 0.10 + 0.02 * (i % 2), 0.16 + 0.03 * (i % 3)), (x + 0.19, 0.112 + 0.02 * (i % 2), top)), LEATHER,
                 np.array(RUBBER_GREY) * (1.4 if i % 2 else 1.0), 0.4)
    lit(wall.deeper(0.08), 0, 1.52, 1.3, 'airLying')
    jetty(place)
    for x in (-GATE - 0.45, GATE + 0.45):  # two that nod people through
        wall.add(block((x - 0.12, -0.55, 0), (x + 0.12, -0.25, 1.05), 0.02, without='-z'), POLISHED, (0.60, 0.64, 0.68), 0.5)
        wall.add(block((x - 0.10, -0.56, 1.05), (x + 0.10, -0.24, 1.08), 0.008), glowing('scan', (0.10, 0.95, 0.45), 1.8), detail=0.05)
        wall.solid('gate.post', (x - 0.12, -0.55, 0), (x + 0.12, -0.25, 1.08))


def jetty(place):
    """The way to the plane, as far as it matters."""
    x0, x1, half, top = EAST + 0.1, JETTY, 1.25, 2.5
    place.add(block((x0, -half, -0.1), (x1, half, 0), without='-z'), LEATHER, (0.10, 0.13, 0.18), 0.3)
    place.ground('.metal.jetty', [(EAST, -GATE, 0), (x1, -GATE, 0), (x1, GATE, 0), (EAST, GATE, 0)], [(0, 1, 2, 3)])
    place.add(block((x0, -half, top), (x1, half, top + 0.15)), PLASTER, WALL, 0.2)
    for side in (-1, 1):
        a, b = sorted((side * GATE, side * (half + 0.1)))
        place.add(block((x0, a, 0), (x1 + 0.1, b, top + 0.1), without='-z'), PLASTER, np.array(WALL) * 0.9, 0.3)
        place.solid('jetty', (EAST, a, 0), (x1, b, top))
        for x in np.arange(x0 + 0.5, x1, 0.5):
            place.add(block((x, side * (half + 0.1), 0.1), (x + 0.08, side * (half + 0.16), top + 0.05)), PAINT, DARK_STEEL, 0.1)
    place.add(block((x1, -half, 0), (x1 + 0.1, half, top), without='-z'), PAINT, SLATE, 0.2)
    place.solid('jetty.end', (x1, -half, 0), (x1 + 0.3, half, top))
    place.lamp((EAST + 1.8, 0, top - 0.1), 34, DAYLIGHT, size=0.2)


def detector(place):
    """Everybody goes through it. What it thinks of them it says aloud."""
    x, y = DETECTOR
    frame = place.corner(x, y, yaw=90)
    grey = (0.42, 0.46, 0.52)
    for side in (-1, 1):
        a, b = sorted((side * 0.64, side * 0.82))
        frame.add(block((a, -0.34, 0), (b, 0.34, 2.3), 0.04, without='-z'), POLISHED, grey, 0.8)
        frame.add(block((a - 0.005, -0.345, 0.35), (b + 0.005, -0.33, 1.95), 0.004), PAINT, SLATE, 0.3)
        frame.solid('detector', (a, -0.34, 0), (b, 0.34, 2.3))
    frame.add(block((-0.82, -0.34, 2.3), (0.82, 0.34, 2.62), 0.05), POLISHED, grey, 0.8)
    frame.solid('detector', (-0.82, -0.34, 2.3), (0.82, 0.34, 2.62))
    lit(frame.deeper(-0.34), 0, 2.46, 0.98, 'airSecurity')
    eyes = Mesh()
    for side in (-1, 1):
        for z in np.linspace(0.45, 1.85, 8):
            eyes.add(block((side * 0.73 - 0.045, -0.352, z - 0.05), (side * 0.73 + 0.045, -0.345, z + 0.05), 0.003), glowing('alarm', (1.0, 0.06, 0.03), 5.0))
            eyes.add(block((side * 0.73 - 0.045, 0.345, z - 0.05), (side * 0.73 + 0.045, 0.352, z + 0.05), 0.003), glowing('alarm', (1.0, 0.06, 0.03), 5.0))
    frame.part('alarm', eyes, (0, 0, 0))
    frame.marker('detector', 0, 0, 1.15, size=(1.28, 0.5, 2.3))


def scanner(place):
    """Sees through everything but excuses."""
    x0, x1, y0, y1 = SCANNER
    body = (0.46, 0.50, 0.55)
    place.add(block((x0, y0, 0.12), (x1, y1, 1.42), 0.05), POLISHED, body, 0.8)
    for x in (x0 - 0.012, x1 + 0.002):
        place.add(block((x, y0 + 0.12, 0.76), (x + 0.01, y1 - 0.12, 1.25), 0.002), PAINT, (0.01, 0.01, 0.012), 0.4)
        for i in range(4):
            y = y0 + 0.14 + i * (y1 - y0 - 0.28) / 4
            place.add(block((x - 0.004, y, 0.80), (x + 0.014, y + 0.14, 1.24)), LEATHER, np.array(RUBBER_GREY) * 1.5, 0.2)
    place.add(block((x0 + 0.2, y0 - 0.012, 0.95), (x1 - 0.2, y0, 1.15), 0.004), PAINT, STRIPE, 0.4)
    for a, b in ((x0 - 1.0, x0), (x1, x1 + 1.25)):
        place.add(block((a, y0 + 0.06, 0.62), (b, y1 - 0.06, 0.72), 0.015), BRASS, DARK_STEEL, 0.6)
        for x in np.arange(a + 0.06, b, 0.11):
            place.add(swept(((x, y0 + 0.1, 0.725), (x, y1 - 0.1, 0.725)), 0.022, 6), BRASS, STEEL, 0.15)
        for x in (a + 0.06, b - 0.1):
            for y in (y0 + 0.1, y1 - 0.14):
                place.add(block((x, y, 0), (x + 0.04, y + 0.04, 0.62)), BRASS, DARK_STEEL, 0.2)
        place.solid('rollers', (a, y0 + 0.04, 0), (b, y1 - 0.04, 0.745 if b == x0 else 0.70))
    half, length = (y1 - y0) / 2 - 0.04, 1.25
    pushed = place.root.add(Node('part.rollers', at=(x1 + length / 2, (y0 + y1) / 2, 0), turn=rotation(90)))  # those at the far end are in a hurry
    pushed.solid('rollers', (-half, -length / 2, 0.5), (half, length / 2, 0.745))
    place.solid('scanner', (x0, y0, 0), (x1, y1, 1.42))
    screen = place.corner((x0 + x1) / 2 + 0.2, y1 - 0.2, yaw=180)
    screen.add(block((-0.3, -0.03, 1.50), (0.3, 0.03, 1.88), 0.01), PAINT, SLATE, 0.4)
    screen.add(block((-0.27, -0.036, 1.53), (0.27, -0.03, 1.85)), glowing('scan', (0.10, 0.95, 0.45), 1.8), detail=0.05)
    screen.add(block((-0.04, -0.02, 1.40), (0.04, 0.02, 1.50)), PAINT, SLATE, 0.2)


def surrendered(place):
    """What people had on them. It lies before the detector, for whoever wants to try."""
    x0, x1, y0, y1 = TABLE
    place.add(block((x0, y0, 0.76), (x1, y1, 0.80), 0.01), POLISHED, (0.58, 0.63, 0.69), 1.0)
    place.add(block((x0 + 0.05, y0 + 0.05, 0), (x1 - 0.05, y1 - 0.05, 0.76), 0.01, without='-z+z'), PAINT, SLATE, 0.5)
    place.add(block((x0 - 0.004, y0 + 0.02, 0.70), (x1 + 0.004, y1 - 0.02, 0.74)), PAINT, STRIPE, 0.3)
    place.solid('surrendered', (x0, y0, 0), (x1, y1, 0.80))
    lit(place.corner(x0, (y0 + y1) / 2, yaw=90), 0, 0.42, 0.54, 'airLeft', 0.16)


def carousel(place):
    """What nobody has claimed goes round for ever. People, too."""
    x, y = CAROUSEL
    disc = Mesh()
    disc.add(turned(((0.42, 0.21), (RADIUS, 0.20), (RADIUS, RIM), (RADIUS - 0.03, RIM + 0.01), (0.42, RIM + 0.01)), 40), BRASS, DARK_STEEL)
    for i in range(24):
        scale = block((-0.155, 0.52, RIM + 0.005), (0.155, RADIUS - 0.08, RIM + 0.034), 0.006)
        disc.add(scale.at(yaw=i * 15), LEATHER, np.array(RUBBER_GREY) * (1.0 if i % 2 else 1.8))
    wheel = place.part('carousel', disc, (x, y, 0))
    for yaw in (0, 30, 60):
        wheel.solid('ground.carousel', (-RADIUS * 0.97, -RADIUS * 0.26, 0.1), (RADIUS * 0.97, RADIUS * 0.26, RIM + 0.034), yaw)
        wheel.solid('ground.carousel', (-RADIUS * 0.26, -RADIUS * 0.97, 0.1), (RADIUS * 0.26, RADIUS * 0.97, RIM + 0.034), yaw)
    place.add(turned(((RADIUS - 0.1, 0), (RADIUS - 0.1, 0.2)), 40).at(x, y), PAINT, SLATE, 0.5)
    place.add(turned(((RADIUS + 0.02, 0), (RADIUS + 0.10, 0), (RADIUS + 0.10, 0.10), (RADIUS + 0.02, 0.12)), 40).at(x, y), PAINT, STRIPE, 0.5)
    place.add(turned(((0.40, 0), (0.40, 0.62), (0.34, 0.70), (0.10, 0.74), (0.09, 2.2), (0, 2.2)), 24).at(x, y), POLISHED, (0.55, 0.60, 0.66), 0.6)
    for yaw in (0, 90, 180, 270):
        face = place.corner(x, y, yaw=yaw)
        face.add(block((-0.3, -0.3, 2.1), (0.3, -0.26, 2.7), 0.01), PAINT, SLATE, 0.3)
        lit(face.deeper(-0.3), 0, 2.4, 0.52, 'airClaim')
    for yaw in (0, 45):
        place.root.solid('carousel.foot', (x - RADIUS * 0.86, y - RADIUS * 0.4, 0), (x + RADIUS * 0.86, y + RADIUS * 0.4, 0.18), yaw)
        place.root.solid('carousel.foot', (x - RADIUS * 0.4, y - RADIUS * 0.86, 0), (x + RADIUS * 0.4, y + RADIUS * 0.86, 0.18), yaw)
    place.solid('carousel.post', (x - 0.32, y - 0.32, 0), (x + 0.32, y + 0.32, 2.7))


def high_line(place):
    """Suitcases cross over the arrivals, from one hole in the wall to the next."""
    z, y = LINE
    x0, x1 = -5.6, 11.0
    place.add(block((x0, y - 0.34, z - 0.12), (x1, y + 0.34, z - 0.02), 0.01), BRASS, DARK_STEEL, 0.4)
    place.add(block((x0, y - 0.26, z - 0.02), (x1, y + 0.26, z), without='-z'), LEATHER, RUBBER_GREY, 0.4)
    for side in (-0.348, 0.308):  # proud of the belt's own sides, or those would shine through
        place.add(block((x0, y + side, z - 0.128), (x1, y + side + 0.04, z + 0.072), 0.008), PAINT, STRIPE, 0.4)
    for x in np.arange(x0 + 0.8, x1, 2.5):
        for side in (-0.3, 0.3):
            place.add(swept(((x, y + side, z), (x, y + side, CEILING)), 0.014, 5), BRASS, STEEL, 0.1)
    for x, side in ((x0, -1), (x1, 1)):  # boxes that swallow and return
        a, b = sorted((x, x + side * 0.9))
        place.add(block((a, SOUTH, z - 0.3), (b, y + 0.5, z + 0.85), 0.02, without='-y'), PAINT, SLATE, 0.5)
        edge = x + side * -0.004
        for i in range(4):
            place.add(block((min(edge, x), y - 0.30 + i * 0.15, z + 0.03), (max(edge, x) + 0.002, y - 0.16 + i * 0.15, z + 0.72)), LEATHER,
                      np.array(RUBBER_GREY) * 1.8, 0.2)
    for x, aside in ((x0 - 0.5, 0), (x1 + 0.5, 0), (x1 + 0.5, 1.1), (x0 - 0.5, 1.1)):  # and back behind the wall
        place.marker('line.', x, y - aside, z, 90)
