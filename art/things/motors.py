"""Honest tools in the wrong hands. They lie along y and are held like a gun; what moves is a `part`."""
import math

from kit.craft import *
from kit.fittings import decal, pleated
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

STEELS, GILT, BLACKENED = (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.075, 0.08, 0.10))
RED, WHITE, DARK = (POLISHED, (0.55, 0.022, 0.018)), (POLISHED, (0.66, 0.63, 0.56)), (RUBBER, (0.028, 0.028, 0.033))
YELLOW, GREEN, BLUE, MINT = (POLISHED, (0.92, 0.50, 0.01)), (POLISHED, (0.10, 0.42, 0.03)), (POLISHED, (0.015, 0.10, 0.42)), (POLISHED, (0.16, 0.50, 0.38))


def closed_handle(it, back, low, high, paint, trigger=RED):
    """A fist's grip behind a machine, closed to the front, with a trigger."""
    it.add(bar([(0, back + 0.070, high), (0, back + 0.020, high + 0.004), (0, back, high - 0.024), (0, back - 0.006, (low + high) / 2),
                (0, back + 0.002, low + 0.020), (0, back + 0.024, low), (0, back + 0.075, low + 0.004)],
               [(0.018, 0.014), (0.018, 0.015), (0.0185, 0.018), (0.0185, 0.019), (0.0185, 0.018), (0.018, 0.014), (0.016, 0.012)], 14, 3), *paint)
    it.part('part.trigger', Mesh().add(bar([(0, 0, 0.022), (0, 0.006, 0), (0, 0.001, -0.020)], [(0.009, 0.007), (0.009, 0.006), (0.008, 0.004)], 10,
                                           3), *trigger), (0, back + 0.019, high - 0.040))
    it.grip((0, back - 0.004, (low + high) / 2))


def weed_whacker():
    """`part.rotor` spins about its upright axis, two strings on it; the other hand goes to `marker.second`."""
    it = Thing('WeedWhacker')
    path = [(0, -0.110, 0.160), (0, -0.020, 0.168), (0, 0.090, 0.166), (0, 0.200, 0.142)]
    it.add(bar(path, 0.0165, 14), *YELLOW)
    it.add(bar(path, 0.0195, 14, part=(0, 0.42), ends=0.1), *DARK)
    closed_handle(it, -0.168, 0.054, 0.158, DARK, RED)
    it.add(bar([(0, -0.098, 0.057), (0, -0.066, 0.068), (0, -0.040, 0.104), (0, -0.022, 0.158)],
               [(0.016, 0.012), (0.016, 0.012), (0.015, 0.012), (0.015, 0.014)], 14, 3), *DARK)
    it.add(bar([(0, 0.064, 0.172), (0, 0.052, 0.205), (0, 0.050, 0.238), (0, 0.058, 0.258)], [(0.013, 0.012)] * 4, 10), *GREEN)
    it.add(bar([(-0.060, 0.058, 0.264), (-0.048, 0.058, 0.264), (0.048, 0.058, 0.264), (0.060, 0.058, 0.264)], 0.0165, 14, smooth=1), *DARK)
    it.add(slab([(0.176, 0.064), (0.288, 0.064), (0.304, 0.080), (0.296, 0.140), (0.262, 0.176), (0.200, 0.176), (0.168, 0.140), (0.166, 0.080)],
                0.096, 0.020, 0.022), *GREEN)
    it.add(both_sides(letters('MOW', 0.044), 0.0483, 0.234, 0.100), *WHITE)
    for i in range(4):
        it.add(bar([(-0.022, 0.212 + i * 0.013, 0.1775), (0.022, 0.212 + i * 0.013, 0.1775)], [(0.0030, 0.0030)] * 2, 8, smooth=1), *DARK)
    turns = np.linspace(math.radians(95), math.radians(265), 18)
    hood = slab([(0.140 * math.sin(t), 0.140 * math.cos(t)) for t in turns] + [(-0.030, 0.010), (0.030, 0.010)], 0.014, 0.005, 0.006)
    it.add(hood.moved(((0, 1, 0), (0, 0, 1), (1, 0, 0)), (0, 0.236, 0.058)), *YELLOW)
    rotor = Mesh().add(lathe([(0, -0.032), (0.026, -0.032), (0.040, -0.020), (0.040, 0.008), (0, 0.010)], 0.003, 24,
                             lambda a, z: 1 - 0.05 * (math.sin(a * 8) > 0)), *DARK)
    for side in (-1, 1):
        rotor.add(bar([(side * 0.036, 0, -0.012), (side * 0.084, side * 0.004, -0.013), (side * 0.142, side * 0.022, -0.018)], 0.0040, 6), *RED)
    rotor.add(lathe([(0, -0.038), (0.012, -0.038), (0.013, -0.031), (0, -0.030)], 0.001, 14), *YELLOW)
    it.part('part.rotor', rotor, (0, 0.236, 0.044))
    it.marker('second', (0, 0.058, 0.264))
    it.marker('muzzle', (0, 0.330, 0.036))
    it.capsule((0, -0.11, 0.16), (0, 0.20, 0.15), 0.02)
    it.solid((-0.13, 0.10, 0.010), (0.13, 0.31, 0.07))
    it.solid((-0.048, 0.165, 0.06), (0.048, 0.30, 0.175))
    it.falls_apart(8)
    it.portrait(-58, 10)
    it.save(wear=0.5)


def hedge_trimmer():
    """`part.blade` runs to and fro along y, 14 mm. It looks up over the motor, or whoever holds it would never see it."""
    it = Thing('HedgeTrimmer')
    up = lambda shape, z=0.0: shape.at(0, -0.100, -z).at(0, 0.100, z, pitch=28)
    it.add(slab([(-0.100, 0.070), (0.060, 0.066), (0.085, 0.080), (0.085, 0.118), (0.050, 0.148), (-0.050, 0.156), (-0.104, 0.140)], 0.082, 0.018, 0.022), *BLUE)
    it.add(both_sides(letters('BACK', 0.031), 0.0415, -0.020, 0.112) + both_sides(letters('& SIDES', 0.021), 0.0415, -0.020, 0.087), *YELLOW)
    closed_handle(it, -0.178, 0.046, 0.150, DARK)
    it.add(slab([(0.070, 0.070), (0.104, 0.074), (0.104, 0.098), (0.070, 0.102)], 0.066, 0.006, 0.008), *YELLOW)
    it.add(bar([(-0.046, 0.030, 0.100), (-0.058, 0.044, 0.150), (-0.050, 0.054, 0.196), (0, 0.058, 0.212), (0.050, 0.054, 0.196),
                (0.058, 0.044, 0.150), (0.046, 0.030, 0.100)], 0.0125, 12), *DARK)
    def comb(teeth, wide, start, long, step, lean):
        right, left = [], []
        for i in range(teeth):
            y = start + i * step
            right += [(wide * 0.55, y), (wide, y + lean), (wide, y + lean + step * 0.26), (wide * 0.55, y + step * 0.52)]
        left = [(-x, y) for x, y in right[::-1]]
        return slab([(x, y) for x, y in [(wide * 0.5, start - 0.03), *right, (wide * 0.42, start + long), (-wide * 0.42, start + long), *left,
                                         (-wide * 0.5, start - 0.03)]], 0.0056, 0.0016, 0.0012)
    flat = ((0, 1, 0), (0, 0, 1), (1, 0, 0))
    it.add(up(comb(7, 0.052, 0.110, 0.272, 0.037, 0.008).moved(flat, (0, 0, 0.082)), 0.0885), *BLACKENED)
    it.part('part.blade', Mesh().add(up(comb(7, 0.047, 0.110, 0.262, 0.037, 0.008).moved(flat, (0, 0.014, 0.0))), *STEELS), (0, 0, 0.0885))
    it.add(up(slab([(0.10, 0.0905), (0.356, 0.0905), (0.368, 0.095), (0.356, 0.0995), (0.10, 0.0995)], 0.022, 0.002, 0.002), 0.0885), *YELLOW)
    for i in range(4):
        it.add(up(lathe([(0, 0), (0.0052, 0), (0.0045, 0.003), (0, 0.0035)], 0.001, 8).at(0, 0.140 + i * 0.064, 0.0993), 0.0885), *DARK)
    it.marker('second', (0, 0.058, 0.212))
    it.marker('tip', (0, 0.352, 0.220))
    it.marker('muzzle', (0, 0.240, 0.120))
    it.solid((-0.041, -0.10, 0.066), (0.041, 0.10, 0.155))
    it.capsule((0, 0.12, 0.100), (0, 0.33, 0.210), 0.02)
    it.falls_apart(8)
    it.portrait(-56, 12)
    it.save(wear=0.6)


def belt_sander():
    """For rough characters. The rollers turn about x; the belt's cleats are painted, so it stands still."""
    it = Thing('BeltSander')
    loop = lambda r, a, b, z: [(b + r * math.sin(t), z + r * math.cos(t)) for t in np.linspace(0, math.pi, 11)] + [(a - r * math.sin(t),
        z - r * math.cos(t)) for t in np.linspace(0, math.pi, 11)]
    it.add(slab(loop(0.036, -0.080, 0.150, 0.036), 0.088, 0.002, 0.0001), PAINT, (0.36, 0.16, 0.07))
    for y in np.arange(-0.07, 0.15, 0.022):
        it.add(slab([(y, -0.0008), (y + 0.007, -0.0008), (y + 0.007, 0.0020), (y, 0.0020)], 0.0884, 0.0002, 0.0002), PAINT, (0.16, 0.06, 0.03))
    for k, y in enumerate((-0.080, 0.150)):
        roller = Mesh().add(laid(lathe([(0, -0.050), (0.027, -0.050), (0.027, 0.050), (0, 0.050)], 0.002, 24), (0, 0, 0), X), *STEELS)
        for i in range(3):
            a = i * math.tau / 3
            roller.add(mirrored(laid(lathe([(0.0065, 0), (0.0065, 0.0004), (0, 0.0004)], 0, 10), (0.0501, 0.015 * math.cos(a), 0.015 * math.sin(a)), X)), *DARK)
        it.part(f'part.roller.{k + 1}', roller, (0, y, 0.036))
    it.add(slab([(-0.092, 0.052), (0.150, 0.052), (0.178, 0.070), (0.160, 0.100), (0.090, 0.146), (-0.060, 0.152), (-0.098, 0.132)], 0.096, 0.018, 0.024), *YELLOW)
    it.add(slab([(-0.060, 0.024), (0.126, 0.024), (0.126, 0.066), (-0.060, 0.066)], 0.098, 0.004, 0.010), *DARK)
    it.add(both_sides(letters('SMOOTH', 0.036), 0.0485, 0.012, 0.086), *DARK)
    for i in range(4):
        it.add(mirrored(slab([(0.082 + i * 0.013, 0.084), (0.088 + i * 0.013, 0.084), (0.084 + i * 0.013, 0.112 - i * 0.005),
                              (0.078 + i * 0.013, 0.112 - i * 0.005)], 0.002, 0.0006, 0.001).at(0.0485, 0, 0)), *DARK)
    it.add(lathe([(0, 0), (0.017, 0), (0.015, 0.014), (0.026, 0.030), (0.024, 0.046), (0, 0.054)], 0.006, 22).at(0, 0.112, 0.120), *DARK)
    closed_handle(it, -0.172, 0.046, 0.146, DARK)
    bag = lathe([(0, 0), (0.013, 0), (0.014, 0.016), (0.034, 0.034), (0.038, 0.075), (0.032, 0.110), (0.014, 0.122), (0, 0.123)], 0.006, 26,
                lambda a, z: 1 + 0.06 * math.sin(a * 7) * (z > 0.02))
    it.add(laid(bag, (0, -0.050, 0.140), (0, -0.45, 1)), PAINT, (0.14, 0.26, 0.42))
    it.add(laid(lathe([(0.012, 0), (0.019, 0.001), (0.019, 0.010), (0.012, 0.011)], 0.001, 20), (0, -0.054, 0.149), (0, -0.45, 1)), *RED)
    it.marker('second', (0, 0.112, 0.160))
    it.marker('muzzle', (0, 0.195, 0.036))
    it.solid((-0.046, -0.115, 0), (0.046, 0.185, 0.15))
    it.falls_apart(8)
    it.portrait(-60, 8)
    it.save(wear=0.6)


def hand_fan():
    """Open, it looks along +y. The faster it is waved, the harder it blows."""
    it = Thing('HandFan')
    folds, spread, deep = 22, 74, 0.014
    ring = lambda a, b, n=40: [(a * math.sin(t), a * math.cos(t)) for t in np.radians(np.linspace(-spread, spread, n))] + [(b * math.sin(t),
        b * math.cos(t)) for t in np.radians(np.linspace(spread, -spread, n))]
    circle = lambda x, z, r: [(x + r * math.cos(t), z + r * math.sin(t)) for t in np.linspace(0, math.tau, 30, endpoint=False)]
    night, gold, snow = (PAINT, (0.025, 0.045, 0.17)), (PAINT, (0.92, 0.52, 0.04)), (PAINT, (0.80, 0.72, 0.58))
    pink = (PAINT, (0.85, 0.16, 0.32))
    layers = [(ring(0.236, 0.098), night), (ring(0.236, 0.226), gold), (ring(0.106, 0.098), gold), (circle(0.062, 0.158, 0.040), pink)]
    layers += [([(x + a * s, z + b * s) for a, b in star(5, 0.5)], snow) for x, z,
               s in ((-0.155, 0.105, 0.034), (-0.080, 0.195, 0.026), (-0.118, 0.160, 0.018), (0.168, 0.110, 0.022), (0.000, 0.208, 0.016))]
    layers += [([(-0.104, 0.118), (-0.036, 0.176), (-0.010, 0.176), (0.042, 0.106), (0.0, 0.109)], (PAINT, (0.05, 0.20, 0.34))),
               ([(-0.060, 0.1555), (-0.036, 0.176), (-0.010, 0.176), (0.006, 0.1545), (-0.010, 0.160), (-0.022, 0.150), (-0.038, 0.162)], snow)]
    for i, (outline, paint) in enumerate(layers):
        for side in (-1, 1):
            flat = decal(outline).at(0, -0.0003 * i - 0.0004, 0)
            folded = pleated(flat, folds, spread, deep)
            it.add(folded if side < 0 else folded.scaled(1, -1, 1), *paint)
    for i in range(0, folds + 1, 2):
        angle = -spread + i * 2 * spread / folds
        outer = i in (0, folds)
        rib = slab([(-0.006, -0.024), (0.006, -0.024), (0.0085 if outer else 0.0055, 0.10), (0.0105 if outer else 0.004, 0.238 if outer else 0.13),
                    (-0.0105 if outer else -0.004, 0.238 if outer else 0.13), (-0.0085 if outer else -0.0055, 0.10)], 0.0035 if outer else 0.002, 0.0008, 0.003)
        it.add(rib.at(yaw=90).at(0, 0.0075 - 0.015 * i / folds, 0).at(roll=angle), *((POLISHED, (0.45, 0.02, 0.03)) if outer else (GRAIN, (1.0, 0.78, 0.45))))
    it.add(laid(lathe([(0, -0.012), (0.007, -0.012), (0.007, 0.012), (0, 0.012)], 0.002, 16), (0, 0, 0)), *GILT)
    it.add(bar([(0, 0, -0.020), (0.004, -0.004, -0.045), (0, 0, -0.070)], 0.0018, 6)
           + lathe([(0, -0.120), (0.010, -0.120), (0.006, -0.080), (0.004, -0.070), (0, -0.068)], 0.002, 14, lambda a, z: 1 + 0.08 * math.sin(a * 8)), *RED)
    for piece in it.whole.pieces:  # in the hand it hid a quarter of the view
        piece.patch.points = piece.patch.points * 0.80
    it.marker('muzzle', (0, 0.020, 0.130))
    it.solid((-0.165, -0.007, 0.045), (0.165, 0.007, 0.188))
    it.capsule((0, 0, -0.020), (0, 0, 0.055), 0.010)
    it.grip((0, 0, 0.008))
    it.portrait(8)
    it.save(wear=0.3, dirt=0.5)


ALL = (weed_whacker, hedge_trimmer, belt_sander, hand_fan)
