"""Cans and bottles that squirt. They stand; `marker.muzzle` says where it comes out and which way."""
import math

from kit.craft import *
from kit.fittings import decal, flanks, word
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

TINNY, GILT = (STEELY, (0.42, 0.43, 0.46)), (STEELY, (0.85, 0.52, 0.13))
WHITE, DARK, RED = (POLISHED, (0.66, 0.63, 0.56)), (RUBBER, (0.028, 0.028, 0.033)), (POLISHED, (0.55, 0.022, 0.018))
PINK, LILAC, YELLOW, GREEN = (POLISHED, (0.82, 0.04, 0.26)), (POLISHED, (0.36, 0.16, 0.55)), (POLISHED, (0.92, 0.50, 0.01)), (POLISHED, (0.03, 0.30, 0.08))


def can(it, r, high, paint):
    """A spray can with rolled rims and a steel shoulder."""
    it.add(lathe([(0, 0.004), (r * 0.90, 0.002), (r * 1.03, 0.002), (r * 1.03, 0.008), (r, 0.010), (r, high), (r * 1.02, high + 0.001),
                  (r * 1.02, high + 0.006), (r * 0.95, high + 0.008), (0, high + 0.008)], 0.002, 28), *paint)
    for z in (0.001, high):
        it.add(lathe([(r * 0.95, z), (r * 1.055, z + 0.001), (r * 1.055, z + 0.0065), (r * 0.95, z + 0.0075), (r * 0.95, z)], 0.0015, 28), *TINNY)
    it.add(lathe([(0, high + 0.004), (r * 0.98, high + 0.005), (r * 0.80, high + 0.014), (r * 0.42, high + 0.021), (0, high + 0.021)], 0.003, 26), *TINNY)


def nozzle(it, z, paint, size=1.0):
    """What a finger presses; it squirts ahead."""
    head = Mesh().add(lathe([(0, 0), (0.0095 * size, 0), (0.0105 * size, 0.004), (0.0095 * size, 0.017 * size), (0, 0.0185 * size)], 0.003, 18), *paint)
    head.add(laid(lathe([(0, 0), (0.0035 * size, 0), (0.0035 * size, 0.004), (0.0016 * size, 0.004), (0.0014 * size, 0.002), (0, 0.002)], 0.0004, 10),
                  (0, 0.0085 * size, 0.011 * size)), *DARK)
    it.part('part.button', head, (0, 0, z))
    it.marker('muzzle', (0, 0.0125 * size, z + 0.011 * size))


def scaled(outline, size):
    return [(a * size, b * size) for a, b in outline]


def graffiti_spray():
    """Has been used on everything, itself included."""
    it = Thing('GraffitiSpray')
    r, high = 0.034, 0.150
    can(it, r, high, (POLISHED, (0.035, 0.035, 0.045)))
    it.add(lathe([(r, 0.118), (r + 0.0013, 0.1185), (r + 0.0013, high - 0.001), (r, high - 0.001)], 0.0006, 28), *PINK)
    random = np.random.default_rng(6)
    for i in range(13):
        a, long, fat = i * math.tau / 13 + random.uniform(-0.1, 0.1), random.uniform(0.010, 0.060), random.uniform(0.0032, 0.0052)
        x, y = (r + 0.0002) * math.cos(a), (r + 0.0002) * math.sin(a)
        it.add(bar([(x, y, 0.124), (x, y, 0.120 - long * 0.7), (x, y, 0.120 - long)], [fat, fat * 0.8, fat * 1.15], 8, smooth=2), *PINK)
    it.add(flanks(word('Woz', 0.029, r, LOBSTER), r + 0.0005, 0.046) + flanks(word('Ere', 0.028, r, LOBSTER), r + 0.0005, 0.012), POLISHED, (0.02, 0.50, 0.52))
    nozzle(it, high + 0.020, WHITE, 1.25)
    it.capsule((0, 0, 0), (0, 0, high + 0.03), r)
    it.grip((0, 0, 0.024))
    it.portrait(-96)
    it.save(wear=0.6)


def mist_spray():
    """For plants, and for cats that sit on tables."""
    it = Thing('MistSpray')
    it.add(lathe([(0, 0.003), (0.036, 0.001), (0.041, 0.010), (0.041, 0.070), (0.034, 0.098), (0.016, 0.122), (0.014, 0.132), (0, 0.132)], 0.008, 28),
           Material('bluePlastic', colour=(0.10, 0.45, 0.85), roughness=0.08, alpha=0.55))
    it.add(lathe([(0, 0.006), (0.037, 0.006), (0.038, 0.062), (0, 0.062)], 0.004, 24),
           Material('bluePlastic', colour=(0.10, 0.45, 0.85), roughness=0.08, alpha=0.55), (0.5, 0.75, 0.9))
    leaf = [(0, -0.5), (0.10, -0.40), (0.30, -0.15), (0.30, 0.12), (0, 0.5), (-0.30, 0.12), (-0.30, -0.15), (-0.10, -0.40)]
    it.add(flanks(decal(scaled(leaf, 0.050)), 0.0416, 0.038), *WHITE)
    it.add(flanks(decal([(-0.0014, -0.032), (0.0014, -0.032), (0.0010, 0.014), (-0.0010, 0.014)]), 0.0420, 0.038), *GREEN)
    it.add(lathe([(0, 0.126), (0.020, 0.126), (0.020, 0.150), (0.013, 0.156), (0.013, 0.182), (0, 0.182)], 0.003, 24,
                 lambda a, z: 1 + 0.05 * math.sin(a * 16) * (z < 0.152)), *WHITE)
    it.add(slab([(-0.040, 0.186), (-0.010, 0.174), (0.014, 0.174), (0.018, 0.190), (0.058, 0.194), (0.058, 0.214), (0.044, 0.222), (-0.022, 0.222),
                 (-0.042, 0.208)], 0.032, 0.007, 0.008), *WHITE)
    it.add(laid(lathe([(0, 0), (0.0085, 0), (0.0085, 0.012), (0.003, 0.013), (0.002, 0.008), (0, 0.008)], 0.0015, 14,
                      lambda a, z: 1 + 0.06 * math.sin(a * 8)), (0, 0.056, 0.204)), *YELLOW)
    it.part('part.lever', Mesh().add(bar([(0, 0.0, 0.004), (0, 0.010, -0.014), (0, 0.006, -0.034), (0, 0.014, -0.050)],
                                         [(0.009, 0.005), (0.008, 0.0045), (0.008, 0.004), (0.007, 0.003)], 10, 3), *YELLOW), (0, 0.030, 0.196))
    it.marker('muzzle', (0, 0.070, 0.204))
    it.capsule((0, 0, 0), (0, 0, 0.13), 0.041)
    it.solid((-0.016, -0.040, 0.13), (0.016, 0.058, 0.222))
    it.grip((0, -0.002, 0.130))
    it.portrait(-96)
    it.save(wear=0.3, dirt=0.7)


ALL = (graffiti_spray, mist_spray)
