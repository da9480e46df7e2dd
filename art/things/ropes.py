"""What swings on something: the parts one holds, and those that fly. Chains, cords and lashes are the game's own."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

LEATHERS, DARK_LEATHER = (LEATHERY, (0.26, 0.075, 0.03)), (LEATHERY, (0.06, 0.035, 0.03))
GILT, STEELS, BLACKENED = (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.085, 0.09, 0.11))
LACQUER, SCARLET = (POLISHED, (0.025, 0.02, 0.03)), (POLISHED, (0.62, 0.03, 0.02))


def braid(low, high, radius, turns=9, strands=5, deep=0.07, sides=28):
    """Leather plaited round a stick: strands go up to the left and to the right, and lie over each other."""
    steps = max(8, int((high - low) / 0.006))
    size = lambda t: radius(t) if callable(radius) else radius
    profile = [(0, low), *((size(t), low + (high - low) * t) for t in np.linspace(0, 1, steps)), (0, high)]
    pitch = turns * 2 * math.pi / 0.30
    wave = lambda a, z: 1 + deep * (max(math.cos(strands * a + pitch * z), math.cos(strands * a - pitch * z)) - 0.7)
    return lathe(profile, 0.0005, sides, wave)


def ring(low, high, radius, edge=0.002, sides=24):
    return lathe([(0, low), (radius, low), (radius, high), (0, high)], edge, sides)


def whip():
    """Its lash leaves at the upper end."""
    it = Thing('Whip')
    it.add(lathe([(0, -0.024), (0.018, -0.022), (0.027, -0.010), (0.027, 0.004), (0.019, 0.014), (0, 0.014)], 0.004, 24, lambda a, z: 1 + 0.035 * math.cos(8 * a)), *GILT)
    it.add(braid(0.010, 0.300, lambda t: 0.0175 + 0.0025 * math.sin(math.pi * t)), *LEATHERS)
    for low, high, radius in ((0.012, 0.022, 0.0225), (0.182, 0.190, 0.0225), (0.292, 0.304, 0.0235)):
        it.add(ring(low, high, radius), *GILT)
    it.add(braid(0.300, 0.372, lambda t: 0.0205 - 0.004 * t, turns=12), *DARK_LEATHER)
    it.add(ring(0.362, 0.374, 0.0195), *GILT)
    it.marker('lash', (0, 0, 0.370), towards=Z)
    it.capsule((0, 0, -0.024), (0, 0, 0.374), 0.022)
    it.grip((0, 0, 0.100))
    it.portrait(25, 0, 20)
    it.save(wear=0.7)


ALL = (whip,)
