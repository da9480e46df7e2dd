"""What burns, bangs, shines and puts out."""
import math

from kit.craft import *
from kit.fittings import barber, decal, flame, flanks, round_letters, word
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

STEELS, GILT, SOOTY = (STEELY, (0.38, 0.40, 0.44)), (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.060, 0.058, 0.065))
RED, WHITE, DARK = (POLISHED, (0.58, 0.022, 0.018)), (POLISHED, (0.66, 0.63, 0.56)), (RUBBER, (0.028, 0.028, 0.033))
YELLOW, BLUE, PAPER = (POLISHED, (0.92, 0.50, 0.01)), (POLISHED, (0.015, 0.10, 0.42)), (PAINT, (0.80, 0.70, 0.50))


def fuse(it, path, fat=0.0034):
    """A twisted cord; `marker.fuse` is where it burns."""
    line = spline(path, 5)
    it.add(bar(line, [fat * (1 + 0.16 * math.sin(i * 2.2)) for i in range(len(line))], 8, smooth=1), *PAPER)
    it.add(laid(ball(fat * 1.35, 8), tuple(line[-1])), *DARK)
    it.marker('fuse', tuple(line[-1]), towards=tuple(line[-1] - line[-2]))


def firecracker():
    """One is enough."""
    it = Thing('Firecracker')
    it.add(lathe([(0, 0), (0.024, 0), (0.026, 0.006), (0.026, 0.150), (0.024, 0.156), (0.012, 0.153), (0, 0.151)], 0.003, 26), *RED)
    for z in (0.004, 0.136):
        it.add(lathe([(0.0255, z), (0.0278, z + 0.001), (0.0278, z + 0.015), (0.0255, z + 0.016)], 0.001, 26), *GILT)
    for yaw in (90, -90):
        burst = decal([(a * 0.064, b * 0.064) for a, b in star(11, 0.66)])
    it.add(flanks(burst, 0.0264, 0.094), *YELLOW)
    it.add(flanks(word('BANG', 0.022, 0.020), 0.0269, 0.083), *DARK)
    it.add(flanks(word('stand well back', 0.010, 0.024), 0.0264, 0.034), *YELLOW)
    fuse(it, [(0, 0, 0.150), (0, 0.002, 0.170), (0, 0.020, 0.186), (0, 0.036, 0.178), (0.004, 0.046, 0.190), (0.006, 0.046, 0.208)])
    it.breaks(8, inside=PAPER, seed=3)
    it.capsule((0, 0, 0), (0, 0, 0.155), 0.026)
    it.grip((0, 0, 0.042))
    it.portrait(-96)
    it.save(wear=0.4)


def bottle_rocket():
    """Flies where it points; the fire comes out at `marker.thrust`."""
    it = Thing('BottleRocket')
    it.add(laid(lathe([(0, 0), (0.022, 0), (0.024, 0.004), (0.024, 0.125), (0, 0.125)], 0.002, 26), (0, 0, 0.0)), *BLUE)
    it.add(laid(lathe([(0, 0), (0.0295, 0), (0.0295, 0.005), (0.016, 0.042), (0.003, 0.070), (0, 0.071)], 0.003, 26), (0, 0.122, 0.0)), *RED)
    for y in (0.004, 0.108):
        it.add(laid(lathe([(0.0235, 0), (0.0258, 0.001), (0.0258, 0.011), (0.0235, 0.012)], 0.001, 26), (0, y, 0)), *YELLOW)
    it.add(round_letters('MOON', 0.026, 0.0245, 0.064, 0.002), *WHITE)
    fin = [(-0.022, 0.018), (-0.034, 0.050), (-0.020, 0.055), (0.018, 0.042), (0.044, 0.022)]
    for i in range(3):
        it.add(slab(fin, 0.0045, 0.0015, 0.006).at(roll=60 + i * 120), *RED)
    it.add(laid(lathe([(0, 0), (0.019, 0), (0.013, 0.016), (0, 0.016)], 0.002, 18), (0, -0.014, 0)), *SOOTY)
    it.add(bar([(0, 0.075, -0.0285), (0, -0.08, -0.0285), (0, -0.220, -0.0285)], 0.0052, 8, smooth=1), GRAIN, (1.0, 0.80, 0.50))
    fuse(it, [(0, -0.010, 0.006), (0, -0.030, 0.012), (0, -0.048, 0.004), (0.002, -0.064, 0.016), (0.003, -0.084, 0.014)], 0.003)
    it.marker('thrust', (0, -0.016, 0), towards=-Y)
    it.marker('tip', (0, 0.193, 0))
    it.falls_apart(8)
    it.capsule((0, -0.02, 0), (0, 0.19, 0), 0.027)
    it.capsule((0, -0.22, -0.0285), (0, -0.02, -0.0285), 0.006)
    it.grip((0, -0.115, -0.0285))
    it.portrait(-70, 24)
    it.save(wear=0.4)


def roman_candle():
    """Ten balls, nine bangs. Held leaning ahead, as nobody should."""
    it = Thing('RomanCandle')
    purple = (POLISHED, (0.20, 0.03, 0.42))
    r, high = 0.026, 0.300
    it.add(lathe([(0, 0), (r - 0.002, 0), (r, 0.003), (r, high - 0.003), (r - 0.001, high), (r * 0.74, high), (r * 0.70, high - 0.03),
                  (0, high - 0.03)], 0.0015, 26), *purple)
    it.add(barber(r + 0.0004, 0.118, high - 0.036, 5, 0.017), *YELLOW)
    it.add(barber(r + 0.0004, 0.137, high - 0.017, 5, 0.006), POLISHED, (0.85, 0.05, 0.28))
    for z in (0.112, high - 0.016):
        it.add(lathe([(r - 0.001, z), (r + 0.0026, z + 0.001), (r + 0.0026, z + 0.013), (r - 0.001, z + 0.014)], 0.001, 26), *GILT)
    it.add(flanks(decal([(a * 0.036, b * 0.036) for a, b in star()]), r + 0.0005, 0.086), *YELLOW)
    fuse(it, [(0, 0.010, high - 0.032), (0, 0.016, high + 0.004), (0, 0.026, high + 0.020), (0, 0.042, high + 0.012), (0.003, 0.052, high + 0.026)])
    it.marker('muzzle', (0, 0, high + 0.004), towards=Z)
    it.breaks(7, inside=PAPER, seed=4, stretch=(0.4, 0.4, 1))
    it.capsule((0, 0, 0), (0, 0, high), r)
    it.grip((0, 0, 0.055), **leaning(90))
    it.portrait(-96, 0, 0)
    it.save(wear=0.4)


def storm_lighter():
    """Modelled open and alight: `part.lid` turned by 118° about x closes it."""
    it = Thing('StormLighter')
    body = lambda low, high, edge=0.005: slab([(-0.028, low), (0.028, low), (0.028, high), (-0.028, high)], 0.026, edge, 0.006)
    it.add(body(0, 0.060), *STEELS)
    spade = [(0.5 * math.sin(t) ** 3, -(13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t)) / 32
              + 0.08) for t in np.linspace(0, math.tau, 24, endpoint=False)]
    it.add(both_sides(decal([(a * 0.034, b * 0.034) for a, b in spade]), 0.0134, 0, 0.033), *DARK)
    it.add(both_sides(decal([(0, 0.010), (-0.007, -0.008), (0.007, -0.008)]), 0.0134, 0, 0.019), *DARK)
    it.add(slab([(-0.016, 0.058), (0.018, 0.058), (0.018, 0.082), (-0.016, 0.082)], 0.019, 0.003, 0.004), *GILT)
    for z in (0.066, 0.074):
        for y in (-0.008, 0.002, 0.012):
            it.add(mirrored(laid(lathe([(0.0028, 0), (0.0028, 0.0003), (0, 0.0003)], 0, 10), (0.0096, y, z), X)), *DARK)
    it.part('part.wheel', Mesh().add(laid(lathe([(0, -0.005), (0.0095, -0.005), (0.0095, 0.005), (0, 0.005)], 0.001, 28,
                                                lambda a, z: 1 + 0.07 * math.sin(a * 14)), (0, 0, 0), X), *SOOTY), (0, -0.019, 0.073))
    lid = Mesh()
    shell = slab([(0, 0), (0.056, 0), (0.056, 0.030), (0, 0.030)], 0.026, 0.005, 0.006)
    lid.add(shell.at(pitch=118), *STEELS)
    lid.add(slab([(0.005, -0.0006), (0.051, -0.0006), (0.051, 0.003), (0.005, 0.003)], 0.020, 0.0005, 0.003).at(pitch=118), *DARK)
    it.part('part.lid', lid, (0, -0.028, 0.061))
    it.add(laid(lathe([(0, -0.010), (0.0035, -0.010), (0.0035, 0.010), (0, 0.010)], 0.001, 10), (0, -0.0295, 0.0600), X), *GILT)
    it.part('part.flame', flame(0.0135, 0.066), (0, 0.004, 0.081))
    it.marker('flame', (0, 0.004, 0.100), towards=Z)
    it.solid((-0.013, -0.028, 0), (0.013, 0.028, 0.080))
    it.grip((0, 0, 0.022))
    it.portrait(-66, 4)
    it.save(wear=0.8)


def flashlight():
    """Heavy enough to be two weapons. `part.lens` glows, `marker.light` shines."""
    it = Thing('Flashlight')
    cobalt = (STEELY, (0.02, 0.11, 0.42))
    it.add(lathe([(0, 0), (0.020, 0), (0.023, 0.005), (0.023, 0.026), (0.020, 0.030), (0, 0.030)], 0.002, 28), *cobalt)
    it.add(lathe([(0.018, 0.028), (0.0205, 0.030), (0.0205, 0.135), (0.018, 0.137)], 0.002, 40,
                 lambda a, z: 1 + 0.045 * (math.sin(a * 10) * math.sin(z * 520) > 0)), *DARK)
    it.add(lathe([(0, 0.134), (0.0225, 0.134), (0.0225, 0.176), (0.028, 0.190), (0.040, 0.214), (0.042, 0.240), (0.037, 0.242), (0.033, 0.228),
                  (0.012, 0.205), (0, 0.205)], 0.002, 32), *cobalt)
    for z, r in ((0.140, 0.0225), (0.222, 0.0412)):
        it.add(lathe([(r - 0.002, z), (r + 0.0018, z + 0.001), (r + 0.0018, z + 0.007), (r - 0.002, z + 0.008)], 0.001, 32), *GILT)
    it.part('part.lens', Mesh().add(lathe([(0, -0.004), (0.0355, -0.004), (0.0355, 0.001), (0.020, 0.006), (0, 0.008)], 0.001, 30),
                                    glowing('torchlight', (1.0, 0.80, 0.42), 1.5)), (0, 0, 0.236))
    it.part('part.switch', Mesh().add(bar([(0, 0, -0.009), (0, 0, 0.009)], [(0.007, 0.005)] * 2, 12, smooth=1), *RED), (0, -0.0235, 0.160))
    it.marker('light', (0, 0, 0.246), towards=Z)
    it.capsule((0, 0, 0), (0, 0, 0.19), 0.022)
    it.capsule((0, 0, 0.17), (0, 0, 0.242), 0.040)
    it.grip((0, 0, 0.080), **leaning(90))
    it.portrait(-30, 40, 0)
    it.save(wear=0.7)


def grenade():
    """The pineapple of every comic; `part.pin` is for the other hand."""
    it = Thing('Grenade')
    rise = lambda x: min(1.0, max(0.0, abs(((x + 0.5) % 1) - 0.5) * 2 - 0.16) * 5)
    body = [(0.050 * math.sin(t) ** 0.85, 0.062 - 0.062 * math.cos(t)) for t in np.linspace(0.12, 2.85, 31)]
    it.add(lathe([(0, 0.0), *body, (0, 0.122)], 0, 40, lambda a, z: 0.89 + 0.11 * rise(a * 8 / (2 * math.pi)) * rise(z / 0.0235 + 0.35)), POLISHED,
           (0.075, 0.17, 0.035))
    it.add(lathe([(0.020, 0.112), (0.022, 0.118), (0.022, 0.136), (0.017, 0.146), (0, 0.148)], 0.002, 16), *STEELS)
    it.add(lathe([(0.0225, 0.119), (0.0245, 0.121), (0.0245, 0.129), (0.0225, 0.131)], 0.001, 16), POLISHED, (0.95, 0.55, 0.02))
    it.add(bar([(0, -0.012, 0.152), (0, 0.018, 0.154), (0, 0.046, 0.132), (0, 0.060, 0.085), (0, 0.058, 0.035)], [(0.011, 0.0022)] * 5, 10, 4), *STEELS)
    pin = Mesh().add(laid(lathe([(0, 0), (0.0022, 0), (0.0022, 0.040), (0, 0.040)], 0.0005, 8), (0.020, 0, 0), -X), *STEELS)
    pin.add(laid(hoop(0.021, 0.0028, 22), (0.040, 0, -0.006), Y), *GILT)
    pin.add(slab([(-0.010, -0.075), (0.010, -0.075), (0.010, -0.030), (0, -0.024), (-0.010, -0.030)], 0.002, 0.0005, 0.002).at(0.040, 0, 0, yaw=-70), *RED)
    it.part('part.pin', pin, (0.0, 0, 0.141))
    it.marker('pin', (0.040, 0, 0.135))
    it.ball((0, 0, 0.06), 0.052)
    it.solid((-0.02, -0.02, 0.10), (0.02, 0.02, 0.15))
    it.grip((0, 0, 0.062))
    it.portrait(150)
    it.save(wear=0.7, dirt=1.0)


ALL = (firecracker, bottle_rocket, roman_candle, storm_lighter, flashlight, grenade)
