"""Lamps, and the haze they make."""
from kit.materials import *
from kit.shapes import swept, turned

from .plan import *


def haze(bar):
    """Smoke and pale shirts spread the lamps' light: without this the corners are black holes."""
    middle = ((WEST + EAST) / 2, 0)
    bar.lamps.append(('AREA', (*middle, CEILING - 0.3), 210, WARM, (*middle, 0), (9, 7.5), 170))
    bar.lamps.append(('AREA', (*middle, 1.3), 70, WARM, (*middle, 3), (9, 7.5), 170))


def pendant(bar, x, y, z, radius, power, shade=BOTTLE_GREEN):
    """An enamelled shade on a cord, z = its lower edge."""
    outside = ((radius, 0), (radius * 0.97, 0.02), (radius * 0.62, 0.11), (radius * 0.3, 0.155), (0.045, 0.17), (0.04, 0.24), (0, 0.245))
    inside = ((0.03, 0.15), (radius * 0.58, 0.1), (radius * 0.96, 0.0))
    bar.add(turned(outside, 20).at(x, y, z), PAINT, shade, 0.6)
    bar.add(turned(inside[::-1], 20).inside_out().at(x, y, z), LAMPSHADE)
    bar.add(turned(((0, -0.015), (0.05, 0.0), (0.055, 0.04), (0.03, 0.1)), 10).at(x, y, z + 0.03), BULB, detail=0.1)
    bar.add(swept(((x, y, z + 0.24), (x, y, CEILING)), 0.006, 4), PAINT, IRON, 0.3)
    bar.lamp((x, y, z - 0.03), power, WARM, 'SPOT', aim=(x, y, 0), size=0.07, spread=150, glow=radius * 2.2)


def wall_lamp(bar, x, wall, z):
    inward = 1 if wall < 0 else -1
    bar.add(swept(((x, wall, z), (x, wall + inward * 0.14, z - 0.02), (x, wall + inward * 0.15, z + 0.05)), 0.01, 6), BRASS, GOLD, 0.3)
    bar.add(turned(((0.035, 0), (0.06, 0.05), (0.075, 0.13)), 12).at(x, wall + inward * 0.15, z + 0.04), BULB, detail=0.1)
    bar.lamp((x, wall + inward * 0.15, z + 0.1), 55, CANDLE, size=0.07, glow=0.4)
