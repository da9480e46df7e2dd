"""What wobbles. The game bends `whole`, so everything that moves along belongs to it."""
import math

from kit.craft import *
from kit.materials import *
from kit.thing import Thing

CHERRY, CREAMY = (LIQUID, (0.62, 0.012, 0.035)), (POLISHED, (0.80, 0.72, 0.55))


def jelly():
    """Out of a mould with flutes. It stands very proudly for something without bones."""
    it = Thing('Jelly')
    flutes = lambda a, z: 1 + 0.085 * math.cos(10 * a) * min(1, max(0, (0.205 - z) / 0.03))
    it.add(lathe([(0, 0), (0.150, 0), (0.158, 0.012), (0.150, 0.040), (0.128, 0.125), (0.118, 0.136), (0.094, 0.190), (0.076, 0.214), (0.040, 0.222),
                  (0, 0.218)], 0.010, 80, flutes), *CHERRY)
    it.add(lathe([(0, 0.214), (0.040, 0.216), (0.046, 0.230), (0.030, 0.248), (0.012, 0.264), (0, 0.268)], 0.006, 24,
                 lambda a, z: 1 + 0.12 * math.cos(6 * a + z * 130)), *CREAMY)
    it.add(ball(0.021, 16).at(0.004, 0, 0.276), POLISHED, (0.50, 0.008, 0.012))
    it.breaks(14, inside=CHERRY, seed=9)
    it.capsule((0, 0, 0), (0, 0, 0.235), 0.116)
    it.grip((0, -0.02, 0.10))
    it.portrait(20, 6)
    it.save(dirt=0.3)


ALL = (jelly,)
