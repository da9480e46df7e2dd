"""What stands on the floor and isn't thrown: piano, stove, the bull and his ring."""
import numpy as np

from kit.materials import *
from kit.model import Mesh
from kit.prints import WHOLE, printed
from kit.shapes import block, lofted, sheet, swept, turned

from fittings import picture

from .plan import *

COALS = glowing('coals', (1.0, 0.28, 0.05), 3.0)
BONE = (0.74, 0.66, 0.50)


def piano(place, x, y):
    """Upright, out of tune, under the gallery."""
    wall, half = place.corner(x, y, yaw=90), 0.76
    wall.add(block((-half, -0.34, 0.08), (half, 0, 1.28), 0.01, without='+y-z'), WOOD, CHESTNUT)
    wall.add(block((-half - 0.03, -0.38, 1.28), (half + 0.03, 0, 1.32), 0.012, without='+y'), WOOD, CHESTNUT)
    wall.add(block((-half, -0.62, 0.62), (half, -0.3, 0.70), 0.012), WOOD, CHESTNUT)
    wall.add(block((-half, -0.34, 0), (half, -0.02, 0.1), 0.008, without='+y'), WOOD, WALNUT, 0.6)
    leg = turned(((0.035, 0), (0.05, 0.06), (0.03, 0.14), (0.05, 0.36), (0.035, 0.5), (0.05, 0.62)), 10)
    for side in (-1, 1):
        x0 = side * (half - 0.04)
        wall.add(block((x0 - 0.05, -0.63, 0.60), (x0 + 0.05, -0.3, 0.83), 0.02), WOOD, CHESTNUT, 0.7)
        wall.add(leg.at(x0, -0.56, 0), WOOD, CHESTNUT, 0.5)
        wall.add(block((x0 - 0.05, -0.63, 0), (x0 + 0.05, -0.3, 0.05), 0.01), WOOD, WALNUT, 0.4)
    wall.add(block((-half + 0.09, -0.60, 0.70), (half - 0.09, -0.42, 0.722), 0.003, without='-z'), POLISHED, (0.86, 0.80, 0.66), 0.9)
    keys = 36
    for i in range(keys):
        x0 = -half + 0.1 + (i + 0.5) * (2 * half - 0.2) / keys
        wall.add(block((x0 - 0.0205, -0.602, 0.7215), (x0 - 0.0195, -0.42, 0.7225)), PAINT, (0.10, 0.08, 0.06), 0.2)
        if i % 7 not in (2, 6):
            wall.add(block((x0 + 0.013, -0.54, 0.72), (x0 + 0.029, -0.42, 0.737), 0.002, without='-z'), POLISHED, EBONY, 0.2)
    for x0, x1 in ((-half + 0.08, -0.26), (-0.22, 0.22), (0.26, half - 0.08)):
        wall.add(block((x0, -0.355, 0.84), (x1, -0.33, 1.2), 0.012, without='+y'), WOOD, WALNUT, 0.7)
    wall.add(sheet(0.40, 0.29, WHOLE).at(pitch=-12).at(0, -0.40, 0.86), printed('notes'), detail=1.2)
    for side in (-0.5, 0.5):
        candle(wall, side, -0.35, 1.0)
    picture(wall, 0, 2.05, 1.15, 'westRules', WALNUT, 0.045)
    wall.solid('piano', (-half, -0.62, 0), (half, 0, 1.32))
    wall.marker('piano', 0, -0.6, 1.0, 180)


def candle(wall, x, y, z):
    wall.add(swept(((x, y, z), (x, y - 0.1, z), (x, y - 0.11, z + 0.05)), 0.008, 6), BRASS, GOLD, 0.2)
    wall.add(turned(((0.035, 0), (0.04, 0.01), (0.014, 0.012), (0.013, 0.10), (0, 0.10)), 8).at(x, y - 0.11, z + 0.05), PAINT, (0.85, 0.78, 0.62), 0.3)
    wall.add(turned(((0.006, 0), (0.011, 0.015), (0, 0.05)), 6).at(x, y - 0.11, z + 0.155), BULB, detail=0.1)
    wall.lamp((x, y - 0.15, z + 0.19), 16, CANDLE, size=0.04, glow=0.3)


def stove(place, x, y):
    body = ((0.24, 0.28), (0.27, 0.32), (0.33, 0.5), (0.33, 0.72), (0.25, 0.95), (0.27, 0.99), (0.27, 1.03), (0.09, 1.08), (0.085, 1.2))
    place.add(turned(body, 18).at(x, y), PAINT, IRON, 0.8)
    for z, r in ((0.5, 0.335), (0.72, 0.335), (0.97, 0.28)):
        place.add(turned(((r, 0), (r + 0.012, 0.012), (r, 0.024)), 18).at(x, y, z), BRASS, STEEL, 0.3)
    for angle in (45, 135, 225, 315):
        foot = swept(((0.2, 0, 0.34), (0.27, 0, 0.2), (0.25, 0, 0.02), (0.32, 0, 0.0)), 0.022, 6)
        place.add(foot.at(yaw=angle).at(x, y), PAINT, IRON, 0.3)
    place.add(turned(((0.08, 1.18), (0.08, CEILING)), 12).at(x, y), PAINT, (0.09, 0.085, 0.085), 0.5)
    place.add(block((-0.13, -0.345, 0.52), (0.13, -0.3, 0.72), 0.01).at(yaw=-55).at(x, y), PAINT, (0.10, 0.09, 0.09), 0.4)
    for i in range(4):
        place.add(block((-0.10 + i * 0.055, -0.352, 0.55), (-0.07 + i * 0.055, -0.34, 0.69)).at(yaw=-55).at(x, y), COALS, detail=0.1)
    place.lamp((x + 0.42, y - 0.35, 0.6), 26, (1.0, 0.36, 0.10), size=0.15, glow=0.5)
    place.add(turned(((0.48, 0), (0.48, 0.03), (0, 0.035)), 4).at(x, y, 0), BRICK, detail=0.6)
    place.solid('stove', (x - 0.3, y - 0.3, 0), (x + 0.3, y + 0.3, 1.2))


def bull_ring(place):
    """A mat that turns, and in its middle something that has thrown better men than you."""
    x, y = BULL
    mat = Mesh()
    mat.add(turned(((0, 0.0), (RING, 0.0), (RING, 0.035), (RING - 0.03, 0.05), (0, 0.05)), 36), LEATHER, (0.42, 0.10, 0.06))
    for i in range(12):
        seam = block((-0.018, 0.34, 0.045), (0.018, RING - 0.05, 0.054))
        mat.add(seam.at(yaw=i * 30), LEATHER, (0.80, 0.58, 0.30) if i % 3 == 0 else (0.18, 0.05, 0.03))
    ring = place.part('ring', mat, (x, y, 0))
    for yaw in (0, 30, 60):
        ring.solid('ground.ring', (-RING * 0.97, -RING * 0.26, -0.1), (RING * 0.97, RING * 0.26, 0.05), yaw)
        ring.solid('ground.ring', (-RING * 0.26, -RING * 0.97, -0.1), (RING * 0.26, RING * 0.97, 0.05), yaw)
    body = place.part('bull', bull(), (x, y, 0.72))
    for low, high in (((-0.24, -0.6, 0.08), (0.24, 0.5, 0.56)), ((-0.15, 0.45, 0.26), (0.15, 1.0, 0.68)), ((-0.14, -0.14, -0.7), (0.14, 0.14, 0.1))):
        body.solid('bull', low, high)
    place.add(turned(((RING + 0.02, 0), (RING + 0.10, 0), (RING + 0.10, 0.03), (RING + 0.02, 0.03)), 36).at(x, y), BRASS, GOLD, 0.6)
    place.lamp((x, y, 3.4), 190, WARM, 'SPOT', aim=(x, y, 0), size=0.12, spread=70)


def bull():
    """Turns about the top of its post: barrel, saddle, horns, and a look."""
    it, hide, dark, steel = Mesh(), (0.115, 0.055, 0.032), (0.035, 0.022, 0.018), (0.16, 0.16, 0.17)
    barrel = [(r, z) for z, r in ((-0.62, 0.0), (-0.60, 0.13), (-0.48, 0.20), (-0.2, 0.215), (0.12, 0.24), (0.36, 0.25), (0.50, 0.19), (0.56, 0))]
    it.add(turned(barrel, 18).at(pitch=-90).at(0, 0, 0.32), LEATHER, hide)
    for y, r in ((-0.30, 0.222), (0.26, 0.256)):  # staves under a hide: the hoops show
        it.add(turned(((r, -0.02), (r + 0.006, 0), (r, 0.02)), 18).at(pitch=-90).at(0, y, 0.32), BRASS, steel)
    it.add(turned(((0.075, -0.68), (0.075, -0.1), (0.13, -0.06), (0.15, 0.02), (0.15, 0.12)), 14), BRASS, steel)
    for i in range(7):
        it.add(turned(((0.082, 0), (0.10, 0.02), (0.082, 0.04)), 14).at(0, 0, -0.60 + i * 0.06), PAINT, dark)  # bellows
    neck = [[(-w, y, z - h), (w, y, z - h), (w * 0.55, y, z + h), (-w * 0.55, y, z + h)]
            for y, w, z, h in ((0.40, 0.20, 0.40, 0.17), (0.58, 0.155, 0.50, 0.16), (0.70, 0.135, 0.52, 0.13))]
    it.add(lofted(neck), LEATHER, hide)
    head = [[(-w, y, z - h), (w, y, z - h), (w * 0.9, y, z + h), (-w * 0.9, y, z + h)]
            for y, w, z, h in ((0.66, 0.125, 0.55, 0.10), (0.76, 0.14, 0.52, 0.115), (0.88, 0.10, 0.43, 0.095), (0.98, 0.085, 0.35, 0.07),
                               (1.00, 0.07, 0.33, 0.05))]
    it.add(lofted(head), LEATHER, hide)
    it.add(block((-0.088, 0.955, 0.275), (0.088, 1.012, 0.385), 0.03), LEATHER, (0.36, 0.20, 0.15))
    ring = [(0.045 * np.cos(a), 1.02, 0.285 + 0.045 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 13)[:-1]]
    it.add(swept(ring, 0.008, 6, closed=True), BRASS, GOLD)
    for side in (-1, 1):
        horn = ((0.10, 0.71, 0.63), (0.27, 0.69, 0.66), (0.41, 0.74, 0.75), (0.43, 0.82, 0.90))
        it.add(swept([(side * a, b, c) for a, b, c in horn], (0.048, 0.042, 0.030, 0.005), 9), PAINT, BONE)
        it.add(turned(((0.026, 0), (0.020, 0.014), (0, 0.022)), 8).at(pitch=-70, yaw=-side * 50).at(side * 0.122, 0.80, 0.545), POLISHED, (0.70, 0.10, 0.04))
        ear = ((0.12, 0.66, 0.58), (0.25, 0.62, 0.53))
        it.add(swept([(side * a, b, c) for a, b, c in ear], (0.035, 0.008), 6), LEATHER, dark)
        it.add(turned(((0.018, 0), (0, 0.004)), 8).at(pitch=-90).at(side * 0.045, 1.012, 0.335), PAINT, (0.01, 0.006, 0.005))
    saddle = [[(-w, y, z), (-w * 0.6, y, z + 0.05), (0, y, z + 0.065), (w * 0.6, y, z + 0.05), (w, y, z), (w, y, z - 0.03), (-w, y, z - 0.03)]
              for y, w, z in ((-0.30, 0.21, 0.57), (-0.22, 0.23, 0.52), (0.05, 0.24, 0.52), (0.17, 0.20, 0.59))]
    it.add(lofted(saddle), LEATHER, (0.50, 0.20, 0.07))
    it.add(turned(((0.03, 0), (0.025, 0.05), (0.045, 0.08), (0, 0.10)), 10).at(0, 0.15, 0.62), LEATHER, dark)
    for side in (-1, 1):
        it.add(swept(((side * 0.23, -0.05, 0.50), (side * 0.27, -0.03, 0.30), (side * 0.27, -0.03, 0.12)), 0.012, 5), LEATHER, dark)
        it.add(turned(((0.05, 0), (0.06, 0.02), (0.05, 0.05)), 8).at(side * 0.27, -0.03, 0.07), BRASS, GOLD)
    tail = ((0, -0.60, 0.40), (0.02, -0.74, 0.38), (0.03, -0.82, 0.22), (0.03, -0.82, 0.06))
    return it.add(swept(tail, (0.022, 0.014, 0.012, 0.035), 6), LEATHER, dark)
