"""What hangs beside the store's bats."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

RED, WHITE, DARK, TEAL = (POLISHED, (0.60, 0.020, 0.016)), (POLISHED, (0.78, 0.74, 0.64)), (RUBBER, (0.03, 0.03, 0.035)), (POLISHED, (0.02, 0.34, 0.38))


def boxing_glove():
    """Worn: the fist is inside, and its palm looks along −y. Only the thumb knows which hand it is made for."""
    it, roomy = Thing('BoxingGlove'), (1, 1.15, 1)
    it.add(bar([(0, 0, 0.052), (0, 0, 0.090), (0, 0.004, 0.135), (0, 0.002, 0.185), (0, -0.006, 0.225), (0, -0.010, 0.250)],
               [(0.049, 0.044), (0.069, 0.053), (0.078, 0.062), (0.083, 0.070), (0.078, 0.065), (0.060, 0.050)], 22, 2.3, 5, ends=0.7).scaled(*roomy), *RED)
    thumb = bar([(0.030, -0.012, 0.085), (0.064, -0.034, 0.125), (0.080, -0.054, 0.172), (0.066, -0.062, 0.205)],
                [(0.018, 0.018), (0.026, 0.026), (0.029, 0.029), (0.025, 0.025)], 12, 2, 3, ends=0.9).scaled(*roomy)
    for hand, side in (('right', 1), ('left', -1)):
        it.part(f'phase.{hand}', Mesh().add(thumb.scaled(side, 1, 1), *RED))
        it.grip((0, 0.012, 0.167), thumb=(side, 0, 0), forearm=(0, 0, 1), hands=(hand.capitalize(),))
    it.add(lathe([(0, 0), (0.044, 0), (0.052, 0.006), (0.050, 0.058), (0.044, 0.064), (0, 0.064)], 0.005, 14).scaled(*roomy), *WHITE)
    it.add(wrapped(letters('SORRY', 0.026), 0.0518).at(0, 0, 0.019).scaled(*roomy), *RED)
    for z in (0.085, 0.105, 0.125):
        lace = bar([(-0.020, -0.0495 - (z - 0.085) * 0.25, z), (0.020, -0.0495 - (z - 0.085) * 0.25, z + 0.012)], 0.004, 5, smooth=1, ends=0.2)
        it.add(lace.scaled(*roomy), *WHITE)
    it.capsule((0, 0, 0), (0, 0, 0.270), 0.072)
    it.portrait(155, 8)
    it.save(wear=0.4)


def racket():
    """Flat across y, and strung for a life at the net."""
    it = Thing('Racket')
    middle, wide, high = 0.485, 0.118, 0.150
    ring = [(wide * math.sin(a), 0, middle - high * math.cos(a)) for a in (i * math.tau / 20 for i in range(20))]
    it.add(bar(ring, [(0.009, 0.012)] * 20, 6, closed=True, smooth=1), *TEAL)
    for side in (-1, 1):
        it.add(bar([(side * 0.010, 0, 0.235), (side * 0.034, 0, 0.300), (side * 0.066, 0, middle - high * 0.80)], [(0.009, 0.011)] * 3, 6, smooth=2, ends=0.2), *TEAL)
    it.add(bar([(0, 0, 0.005), (0, 0, 0.100), (0, 0, 0.190)], [(0.019, 0.022), (0.016, 0.019), (0.016, 0.019)], 8, 3, smooth=2, ends=0.2), *DARK)
    it.add(bar([(0, 0, 0.185), (0, 0, 0.250)], [(0.013, 0.013), (0.017, 0.012)], 8), *TEAL)
    it.add(lathe([(0, 0), (0.022, 0), (0.024, 0.006), (0.021, 0.012), (0, 0.012)], 0.002, 10), *WHITE)
    for i in range(-4, 5):
        share = i / 5
        x, z = wide * share, high * share
        up, aside = high * math.sqrt(1 - share * share), wide * math.sqrt(1 - share * share)
        it.add(bar([(x, 0, middle - up), (x, 0, middle + up)], 0.0016, 3, smooth=1, ends=0.2), *WHITE)
        it.add(bar([(-aside, 0.001, middle + z), (aside, 0.001, middle + z)], 0.0016, 3, smooth=1, ends=0.2), *WHITE)
    it.solid((-0.022, -0.022, 0), (0.022, 0.022, 0.30))
    it.solid((-wide, -0.012, middle - high), (wide, 0.012, middle + high))
    it.grip((0, 0, 0.080))
    it.falls_apart(6)
    it.portrait(-20)
    it.save(wear=0.4)


ALL = (boxing_glove, racket)
