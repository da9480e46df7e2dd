"""What one finds once in every place."""
import numpy as np

from kit.materials import *
from kit.shapes import block, swept, turned
from kit.thing import Thing


def pickled_egg():
    """In its jar, with a face painted on. It has seen things."""
    it = Thing('PickledEgg')
    jar = ((0, 0), (0.058, 0), (0.066, 0.008), (0.066, 0.115), (0.05, 0.135), (0.05, 0.155), (0.047, 0.155),
           (0.047, 0.134), (0.063, 0.113), (0.063, 0.006), (0, 0.006))
    it.add(turned(jar, 18), CLEAR_GLASS, (0.9, 1.0, 0.8))
    it.add(turned(((0, 0.156), (0.0515, 0.156), (0.0515, 0.15), (0.056, 0.152), (0.056, 0.172), (0.05, 0.176), (0, 0.176)), 18), BRASS, GOLD)
    it.liquid(turned(((0, 0.006), (0.060, 0.006), (0.060, 0.112), (0, 0.112)), 16), LIQUID, (0.30, 0.34, 0.07), 0.006)
    egg = [(0.037 * np.sin(a) * (1 - 0.13 * np.cos(a)), 0.064 - 0.048 * np.cos(a)) for a in np.linspace(0, np.pi, 12)]
    it.add(turned(egg, 16), POLISHED, (0.82, 0.76, 0.60))
    ink = (0.03, 0.02, 0.02)
    for side in (-1, 1):
        it.add(turned(((0.0045, 0), (0, 0.002)), 8).at(pitch=90).at(side * 0.013, -0.0345, 0.074), PAINT, ink)
        brow = ((side * 0.007, -0.036, 0.082), (side * 0.020, -0.031, 0.088))
        it.add(swept(brow, 0.0016, 5), PAINT, ink)
    it.add(swept(((-0.014, -0.035, 0.056), (0, -0.0385, 0.050), (0.015, -0.035, 0.058)), 0.0018, 5), PAINT, (0.45, 0.03, 0.03))
    it.add(block((-0.004, -0.041, 0.051), (0.004, -0.037, 0.056), 0.001), PAINT, CREAM)
    it.breaks(9, seed=5)
    it.capsule((0, 0, 0), (0, 0, 0.176), 0.062)
    it.grip((0, 0, 0.09))
    it.save()


ALL = (pickled_egg,)
