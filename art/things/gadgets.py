"""What does something when its button is held: it shouts, glues, prints, sweeps, bites."""
import math

from kit.craft import *
from kit.fittings import decal, flanks, word
from kit.materials import *
from kit.model import Mesh
from kit.shapes import rotation
from kit.thing import Thing

STEELS, GILT = (STEELY, (0.40, 0.42, 0.46)), (STEELY, (0.85, 0.52, 0.13))
RED, WHITE, DARK = (POLISHED, (0.55, 0.022, 0.018)), (POLISHED, (0.62, 0.59, 0.52)), (RUBBER, (0.03, 0.03, 0.035))
YELLOW, TEAL, GREEN, PINK = (POLISHED, (0.92, 0.50, 0.01)), (POLISHED, (0.01, 0.24, 0.25)), (POLISHED, (0.10, 0.36, 0.04)), (POLISHED, (0.82, 0.04, 0.26))
CREAMY, CRUST = (POLISHED, (0.86, 0.80, 0.68)), (GRAIN, (0.72, 0.42, 0.16))


def megaphone():
    it = Thing('Megaphone')
    it.add(laid(lathe([(0, 0), (0.032, 0), (0.036, 0.01), (0.036, 0.075), (0.030, 0.085), (0, 0.085)], 0.004, 24), (0, -0.115, 0.13)), *WHITE)
    it.add(laid(lathe([(0, 0), (0.036, 0), (0.040, 0.03), (0.055, 0.10), (0.082, 0.165), (0.108, 0.205), (0.100, 0.205), (0.075, 0.165),
                       (0.045, 0.10), (0.020, 0.04), (0, 0.04)], 0.003, 28), (0, -0.035, 0.13)), *RED)
    it.add(laid(lathe([(0.104, 0), (0.114, 0.003), (0.114, 0.016), (0.104, 0.018), (0.100, 0.008), (0.104, 0)], 0.004, 28), (0, 0.162, 0.13)), *DARK)
    it.add(laid(lathe([(0, 0), (0.020, 0), (0.026, 0.045), (0.012, 0.060), (0, 0.062)], 0.005, 18), (0, 0.005, 0.13)), *WHITE)
    it.add(laid(lathe([(0, 0), (0.040, 0), (0.044, 0.010), (0.036, 0.022), (0, 0.022)], 0.004, 22), (0, -0.132, 0.13)), *DARK)
    it.add(both_sides(letters('OI!', 0.042), 0.0366, -0.072, 0.109), *RED)
    it.add(bar([(0, -0.055, 0.105), (0, -0.060, 0.06), (0, -0.066, 0.01), (0, -0.070, -0.025)],
               [(0.018, 0.026), (0.017, 0.022), (0.018, 0.024), (0.021, 0.027)], 14, 3), *DARK)
    it.part('part.trigger', Mesh().add(bar([(0, 0, 0.012), (0, 0.004, -0.010), (0, -0.002, -0.034)], [(0.008, 0.006)] * 3, 10, 3), *RED), (0, -0.030, 0.072))
    it.part('part.lamp', Mesh().add(ball(0.007, 10), glowing('live', (1.0, 0.10, 0.04), 1.6)), (0, -0.085, 0.167))
    it.marker('mouth', (0, -0.135, 0.13))
    it.marker('muzzle', (0, 0.180, 0.13))
    it.solid((-0.04, -0.13, 0.09), (0.04, 0.06, 0.17))
    it.ball((0, 0.12, 0.13), 0.09)
    it.capsule((0, -0.07, -0.04), (0, -0.055, 0.09), 0.022)
    it.grip((0, -0.064, 0.035))
    it.falls_apart(8)
    it.portrait(-50)
    it.save(wear=0.4)


def extinguisher():
    it = Thing('Extinguisher')
    it.add(lathe([(0, 0.004), (0.055, 0.0), (0.062, 0.012), (0.062, 0.27), (0.050, 0.315), (0.022, 0.335), (0.018, 0.345), (0, 0.345)], 0.014, 26), *RED)
    it.add(lathe([(0.0605, 0), (0.0645, 0), (0.0645, 0.020), (0.0605, 0.020)], 0.003, 26), *DARK)
    it.add(lathe([(0.0622, 0.10), (0.0630, 0.101), (0.0630, 0.215), (0.0622, 0.216)], 0.0004, 26), *WHITE)
    flame = [(0, -0.5), (0.30, -0.42), (0.40, -0.15), (0.26, 0.10), (0.22, -0.05), (0.10, 0.20), (0.08, 0.52), (-0.12, 0.28), (-0.20, 0.05),
             (-0.30, 0.12), (-0.40, -0.15), (-0.30, -0.42)]
    for yaw in (90, -90):
        it.add(wrapped(letters('COOL IT', 0.026), 0.0634).at(0, 0, 0.110, yaw=yaw), *RED)
        it.add(wrapped(sign([(a * 0.05, b * 0.05) for a, b in flame]), 0.0634).at(0, 0, 0.176, yaw=yaw), POLISHED, (0.92, 0.30, 0.02))
    it.add(lathe([(0.018, 0.340), (0.021, 0.344), (0.021, 0.372), (0.012, 0.380), (0, 0.380)], 0.002, 16), *GILT)
    it.add(bar([(0, 0.010, 0.376), (0, -0.03, 0.384), (0, -0.085, 0.372)], [(0.011, 0.004)] * 3, 10, 4), *STEELS)
    it.part('part.lever', Mesh().add(bar([(0, 0.012, 0), (0, -0.03, 0.012), (0, -0.098, 0.022)], [(0.012, 0.004)] * 3, 10, 4), *DARK), (0, 0.0, 0.393))
    it.add(laid(lathe([(0, 0), (0.014, 0), (0.014, 0.010), (0, 0.011)], 0.002, 16), (0.020, 0, 0.360), X), *STEELS)
    it.add(bar([(0, 0.016, 0.360), (0, 0.060, 0.378), (0, 0.100, 0.345), (0, 0.088, 0.290), (0, 0.092, 0.250), (0, 0.120, 0.236)], 0.0095, 10), *DARK)
    it.add(laid(lathe([(0, 0), (0.011, 0), (0.013, 0.020), (0.026, 0.095), (0.021, 0.095), (0.010, 0.03), (0, 0.03)], 0.002, 16), (0, 0.112, 0.238), (0, 1, -0.12)), *DARK)
    it.marker('muzzle', (0, 0.212, 0.226))
    it.portrait(-72)
    it.capsule((0, 0, 0), (0, 0, 0.36), 0.062)
    it.grip((0, -0.050, 0.385))
    it.save(wear=0.6)


def skateboard():
    it = Thing('Skateboard')
    line = [(0, -0.370, 0.155), (0, -0.310, 0.126), (0, -0.250, 0.110), (0, 0, 0.106), (0, 0.250, 0.110), (0, 0.310, 0.126), (0, 0.370, 0.155)]
    wide = [0.088, 0.106, 0.112, 0.114, 0.112, 0.106, 0.088]
    at = lambda up: [(x, y, z + up) for x, y, z in line]
    it.add(bar(at(0), [(w, 0.0085) for w in wide], 16, 5, ends=0.8), GRAIN, (0.85, 0.50, 0.20))
    it.add(bar(at(0.0085), [(w * 0.965, 0.0022) for w in wide], 16, 5, ends=0.78), *DARK)
    it.add(bar(at(-0.0085), [(w * 0.95, 0.0022) for w in wide], 16, 5, ends=0.78), POLISHED, (0.03, 0.27, 0.28))
    it.add(sign([(a * 0.26, b * 0.26) for a, b in BOLT]).at(0, 0, 0.0945, pitch=90), POLISHED, (0.95, 0.42, 0.02))
    for i, (x, y) in enumerate(((-1, -0.215), (1, -0.215), (-1, 0.215), (1, 0.215))):
        if x < 0:
            it.add(bar([(0, y - 0.035, 0.096), (0, y + 0.035, 0.096)], [(0.034, 0.007)] * 2, 10, 4, smooth=1), *STEELS)
            it.add(bar([(-0.085, y, 0.036), (-0.03, y, 0.052), (0, y, 0.080), (0.03, y, 0.052), (0.085, y, 0.036)],
                       [(0.008, 0.008), (0.012, 0.012), (0.017, 0.017), (0.012, 0.012), (0.008, 0.008)], 10), *STEELS)
        wheel = Mesh().add(laid(lathe([(0, -0.022), (0.022, -0.024), (0.036, -0.018), (0.036, 0.018), (0.022, 0.024), (0, 0.022)], 0.008, 20),
                                (0, 0, 0), X), POLISHED, (0.92, 0.20, 0.03))
        wheel.add(laid(lathe([(0.013, 0.020), (0.013, 0.0262), (0, 0.027)], 0.001, 12), (0, 0, 0), (x, 0, 0)), *STEELS)
        it.part(f'part.wheel.{i}', wheel, (x * 0.100, y, 0.036))
    it.solid((-0.11, -0.40, 0.095), (0.11, 0.40, 0.125))
    for x in (-0.1, 0.1):
        for y in (-0.215, 0.215):
            it.ball((x, y, 0.036), 0.036)
    it.breaks(7, inside=(GRAIN, (0.95, 0.80, 0.58)), seed=4)
    it.grip((0, -0.215, 0.046), thumb=(1, 0, 0), hands=('Left',))  # by the axle: a fist doesn't get round the deck
    it.portrait(-70, 0, 62)
    it.grip((0, -0.215, 0.046), thumb=(-1, 0, 0), hands=('Right',))
    it.save(wear=0.5)


def super_glue():
    """A squeeze bottle that lies along y, as it is held: its spout ahead."""
    it = Thing('SuperGlue')
    it.add(laid(lathe([(0, 0), (0.030, 0.001), (0.034, 0.008), (0.034, 0.085), (0.030, 0.105), (0.015, 0.118), (0, 0.118)], 0.006, 26,
                      lambda a, z: 1 - 0.10 * math.sin(a) ** 2), (0, -0.06, 0.06)), *YELLOW)
    it.add(laid(lathe([(0.0345, 0.020), (0.0352, 0.021), (0.0352, 0.074), (0.0345, 0.075)], 0.0005, 26, lambda a, z: 1 - 0.10 * math.sin(a) ** 2), (0, -0.06, 0.06)), *WHITE)
    it.add(both_sides(letters('STAYS', 0.026), 0.0358, -0.012, 0.047), *RED)
    it.add(laid(wrapped(letters('STAYS', 0.019), 0.0340).at(0, 0, 0.024, yaw=180), (0, -0.06, 0.06)), *RED)  # for whoever holds it
    it.add(laid(lathe([(0, 0), (0.020, 0), (0.021, 0.004), (0.021, 0.018), (0.016, 0.022), (0, 0.022)], 0.002, 22,
                      lambda a, z: 1 + 0.05 * math.sin(a * 14)), (0, 0.055, 0.06)), *RED)
    it.add(laid(lathe([(0, 0), (0.013, 0), (0.006, 0.036), (0.0045, 0.052), (0.003, 0.052), (0.003, 0.046), (0, 0.046)], 0.002, 16), (0, 0.075, 0.06)), *RED)
    it.add(ball(0.006, 10).at(0.002, 0.127, 0.058), POLISHED, (0.80, 0.86, 0.70))
    it.marker('muzzle', (0, 0.134, 0.06))
    it.capsule((0, -0.06, 0.06), (0, 0.062, 0.06), 0.034)
    it.ball((0, 0.10, 0.06), 0.012)
    it.grip((0, -0.070, 0.002))
    it.portrait(-72)
    it.save(wear=0.4)


def rubber_stamp():
    """Its plate looks ahead."""
    it = Thing('RubberStamp')
    it.add(laid(lathe([(0, 0), (0.020, 0.002), (0.027, 0.016), (0.022, 0.036), (0.013, 0.052), (0.012, 0.074), (0.022, 0.086), (0, 0.086)], 0.006,
                      24), (0, -0.075, 0)), GRAIN, (0.62, 0.10, 0.05))
    it.add(laid(lathe([(0.0125, 0), (0.0145, 0.002), (0.0145, 0.007), (0.0125, 0.009)], 0.001, 20), (0, -0.018, 0)), *GILT)
    plate = [(-0.058, -0.029), (0.058, -0.029), (0.058, 0.029), (-0.058, 0.029)]
    ahead = lambda shape, y: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, y, 0))
    it.add(ahead(slab(plate, 0.016, 0.003, 0.006), 0.019), GRAIN, (0.85, 0.52, 0.22))
    it.add(ahead(slab([(a * 0.95, b * 0.92) for a, b in plate], 0.007, 0.001, 0.006), 0.030), RUBBER, (0.30, 0.02, 0.02))
    flat = letters('BARRED', 0.034)
    it.add(Shape(flat.at(0, -0.0338, -0.017)).at(0, 0, 0, yaw=180).scaled(-1, 1, 1), RUBBER, (0.55, 0.03, 0.03))
    it.marker('tip', (0, 0.034, 0))
    it.solid((-0.058, 0.010, -0.029), (0.058, 0.034, 0.029))
    it.capsule((0, -0.075, 0), (0, 0.010, 0), 0.024)
    it.grip((0, -0.038, 0))
    it.portrait(-140, 8)
    it.save(wear=0.7)


def pencil():
    """As thick as a thumb: who writes with it wants to be read."""
    it = Thing('Pencil')
    side = lambda r, y0, y1: laid(lathe([(0, 0), (r, 0), (r, y1 - y0), (0, y1 - y0)], 0.001, 6), (0, y0, 0))
    it.add(side(0.0135, -0.110, 0.085), POLISHED, (0.02, 0.10, 0.42))
    it.add(laid(lathe([(0, 0), (0.0128, 0), (0.0050, 0.030), (0, 0.030)], 0.0006, 24, lambda a, z: 1 + 0.05 * math.cos(a * 6) * (z < 0.01)),
                (0, 0.085, 0)), GRAIN, (0.95, 0.72, 0.44))
    it.add(laid(lathe([(0, 0), (0.0050, 0), (0.0012, 0.015), (0, 0.016)], 0.0008, 14), (0, 0.1148, 0)), PAINT, (0.015, 0.012, 0.018))
    it.add(laid(lathe([(0.0130, 0), (0.0146, 0.001), (0.0146, 0.019), (0.0130, 0.020)], 0.001, 22, lambda a, z: 1 + 0.02 * math.sin(z * 1400)), (0, -0.124, 0)), *GILT)
    it.add(laid(lathe([(0, 0), (0.011, 0.001), (0.0135, 0.006), (0.0135, 0.020), (0, 0.020)], 0.004, 20), (0, -0.142, 0)), RUBBER, (0.85, 0.20, 0.24))
    it.add(both_sides(letters('CARPENTER', 0.010), 0.0121, -0.02, -0.005), *GILT)
    it.marker('tip', (0, 0.131, 0))
    it.capsule((0, -0.142, 0), (0, 0.128, 0), 0.0135)
    it.grip((0, -0.105, -0.030))
    it.portrait(-62, 20)
    it.save(wear=0.5)


def mop():
    """Held at its end, its head hangs down to the floor."""
    it, down, up = Thing('Mop'), (0, 0, -1), (0, 1, 0)
    it.add(bar([(0, 0, 0.80), (0, 0, 0), (0, 0, -0.42)], [0.0145, 0.0145, 0.0150], 14), GRAIN, (0.80, 0.55, 0.28))
    it.add(laid(lathe([(0, 0), (0.016, 0), (0.018, 0.006), (0.016, 0.040), (0, 0.040)], 0.004, 16), (0, 0, 0.820), down, up), *RED)
    it.add(laid(lathe([(0, 0), (0.020, 0), (0.030, 0.030), (0.050, 0.050), (0.054, 0.075), (0.046, 0.086), (0, 0.086)], 0.005, 24), (0, 0, -0.400),
                down, up), POLISHED, (0.01, 0.28, 0.36))
    random = np.random.default_rng(3)
    for i in range(34):
        a, r = i * 2.4, 0.046 * math.sqrt((i + 0.5) / 34)
        out, long, fat = r * random.uniform(2.0, 2.7) + 0.012, random.uniform(0.075, 0.115), random.uniform(0.0085, 0.0115)
        c, s = math.cos(a), math.sin(a)
        it.add(bar([(r * c, r * s, -0.478), (r * c * 1.4, r * s * 1.4, -0.478 - long * 0.4), (out * c, out * s, -0.478 - long * 0.8),
                    (out * c * 1.08, out * s * 1.08, -0.478 - long)], [fat * 0.8, fat, fat * 1.05, fat * 0.7], 6, smooth=2),
               RUBBER, tuple(v * random.uniform(0.75, 1.0) for v in (0.80, 0.76, 0.66)))
    it.marker('tip', (0, 0, -0.560))
    it.capsule((0, 0, 0.82), (0, 0, -0.42), 0.016)
    it.capsule((0, 0, -0.40), (0, 0, -0.57), 0.065)
    it.breaks(6, inside=(GRAIN, (0.95, 0.80, 0.58)), seed=2)
    it.grip((0, 0, 0.720), thumb=(0, 0.447, 0.894), forearm=(0, 0.894, -0.447))
    it.portrait(0, 0, 155)
    it.save(wear=0.5)


def pepper_spray():
    it = Thing('PepperSpray')
    it.add(lathe([(0, 0.003), (0.022, 0.001), (0.024, 0.006), (0.024, 0.095), (0.019, 0.106), (0, 0.106)], 0.004, 26), *DARK)
    it.add(lathe([(0.0242, 0.014), (0.0250, 0.015), (0.0250, 0.078), (0.0242, 0.079)], 0.0005, 26), *RED)
    chili = [(0.06, 0.50), (0.12, 0.36), (0.26, 0.30), (0.27, 0.10), (0.16, -0.14), (-0.08, -0.38), (-0.34, -0.48), (-0.14, -0.26), (-0.08, 0.02),
             (-0.04, 0.24), (0.03, 0.34), (0.0, 0.48)]
    it.add(flanks(decal([(a * 0.050, b * 0.050) for a, b in chili]), 0.0256, 0.050), *YELLOW)
    it.add(flanks(word('HOT', 0.016, 0.024), 0.0256, 0.017), *WHITE)
    it.add(lathe([(0, 0.102), (0.021, 0.102), (0.022, 0.108), (0.021, 0.134), (0.012, 0.140), (0, 0.140)], 0.003, 22), *YELLOW)
    it.part('part.lever', Mesh().add(bar([(0, -0.012, 0), (0, 0.004, 0.006), (0, 0.016, 0.004)], [(0.009, 0.004), (0.010, 0.005), (0.009, 0.004)], 12, 3), *DARK), (0, 0, 0.141))
    it.add(laid(lathe([(0, 0), (0.005, 0), (0.004, 0.006), (0.002, 0.006), (0, 0.004)], 0.0008, 12), (0, 0.018, 0.124)), *DARK)
    it.marker('muzzle', (0, 0.026, 0.124))
    it.capsule((0, 0, 0), (0, 0, 0.14), 0.024)
    it.grip((0, 0, 0.022))
    it.portrait(-78)
    it.save(wear=0.4)


def paint_bomb():
    """A water bomb that holds no water."""
    it = Thing('PaintBomb')
    it.add(lathe([(0, 0), (0.030, 0.004), (0.046, 0.024), (0.048, 0.048), (0.034, 0.078), (0.014, 0.096), (0.006, 0.102), (0, 0.102)], 0.02, 26),
           Material('rubberSkin', roughness=0.12), (0.55, 0.03, 0.42))
    it.add(lathe([(0, 0.100), (0.0075, 0.101), (0.0060, 0.106), (0.0140, 0.118), (0.0120, 0.119), (0, 0.110)], 0.001, 14,
                 lambda a, z: 1 + 0.18 * math.sin(a * 5) * (z > 0.11)), RUBBER, (0.42, 0.02, 0.32))
    it.ball((0, 0, 0.046), 0.046)
    it.grip((0, 0, 0.046))
    it.portrait(-60)
    it.save(wear=0.2, dirt=0.5)


def trash_can():
    """Fits over a head: `marker.wear` comes to lie on its crown, upside down. `part.trash.*` falls out before."""
    it = Thing('TrashCan')
    tin = POLISHED, (0.03, 0.22, 0.24)
    ribs = lambda a, z: 1 + 0.018 * max(0, math.cos(a * 14)) * (0.03 < z < 0.44)
    it.add(lathe([(0, 0.0), (0.162, 0.0), (0.166, 0.010), (0.204, 0.470), (0.196, 0.470), (0.158, 0.016), (0, 0.016)], 0.003, 42, ribs), *tin)
    it.add(laid(hoop(0.201, 0.0095, 28, 6), (0, 0, 0.470), Z, Y), *DARK)
    it.add(lathe([(0.165, 0.004), (0.170, 0.006), (0.171, 0.024), (0.167, 0.026)], 0, 28), *DARK)
    for side in (-1, 1):
        it.add(bar([(side * 0.193, -0.046, 0.370), (side * 0.228, -0.042, 0.370), (side * 0.232, 0, 0.370), (side * 0.228, 0.042, 0.370),
                    (side * 0.193, 0.046, 0.370)], 0.008, 7, smooth=2), *DARK)
    it.add(wrapped(letters('YOUR HAT', 0.068), 0.1915).at(0, 0, 0.210), *WHITE)
    it.add(wrapped(letters('YOUR HAT', 0.068).at(roll=180), 0.1915).at(0, 0, 0.278, yaw=180), *WHITE)  # to be read on him
    for i, (paint, r, at) in enumerate((((0.74, 0.71, 0.62), 0.066, (0.078, 0.062, 0.415)), ((0.20, 0.42, 0.46), 0.058, (-0.092, 0.070, 0.405)))):
        crumpled = bent(ball(r, 16), lambda p, i=i: p * (1 + 0.16 * np.sin(p[:, :1] * 120 + i) * np.sin(p[:, 1:2] * 105 + i * 2)
                                                         + 0.10 * np.sin(p[:, 2:] * 170 + i)))
        it.part(f'part.trash.{i}', Mesh().add(crumpled, PAINT, paint), at)
    it.part('part.trash.2', banana_skin(), (-0.030, -0.080, 0.465))
    it.part('part.trash.3', fish_bone(), (0.075, -0.050, 0.480)).turn = rotation(0, -12, -62)
    for i in range(8):
        a = i * math.tau / 8
        x, y = 0.184 * math.cos(a), 0.184 * math.sin(a)
        w = 0.036 if i % 2 == 0 else 0.027
        it.solid((x - w, y - w, 0.01), (x + w, y + w, 0.47))
    it.solid((-0.14, -0.14, 0), (0.14, 0.14, 0.016))
    it.marker('wear', (0, -0.056, 0.060))
    it.grip((0.230, 0, 0.370), thumb=(0, 1, 0), forearm=(0, 0, 1))
    it.portrait(0, 14)
    it.save(wear=0.8)


def banana_skin():
    skin = Mesh().add(lathe([(0, 0), (0.010, 0), (0.013, 0.012), (0.006, 0.030), (0.004, 0.050), (0, 0.051)], 0.002, 10), *YELLOW)
    for i in range(4):
        a = i * math.pi / 2 + 0.4
        flap = [(r * math.cos(a + lean), r * math.sin(a + lean), z) for r, z,
                lean in ((0.008, 0.006, 0), (0.045, 0.012, 0), (0.068, -0.012, 0), (0.076, -0.040, 0.2))]
        skin.add(bar(flap, [(0.004, 0.010), (0.004, 0.015), (0.004, 0.013), (0.002, 0.004)], 6, 3, smooth=3, ends=0.2), *YELLOW)
    return skin


def fish_bone():
    bone = Mesh().add(bar([(-0.075, 0, 0), (0.070, 0, 0)], 0.0042, 6, smooth=1), *WHITE)
    for i in range(5):
        bone.add(bar([(-0.045 + i * 0.022, 0, -0.030 + i * 0.002), (-0.037 + i * 0.022, 0, 0), (-0.045 + i * 0.022, 0, 0.030 - i * 0.002)], 0.0032, 6, smooth=1), *WHITE)
    bone.add(facing(slab([(0.062, -0.022), (0.085, -0.024), (0.112, 0), (0.085, 0.024), (0.062, 0.022)], 0.012, 0.004, 0.008)), *WHITE)
    bone.add(facing(slab([(-0.070, 0), (-0.100, -0.028), (-0.092, 0), (-0.100, 0.028)], 0.005, 0.001, 0.004)), *WHITE)
    return bone


def facing(plate, y=0.0, z=0.0):
    """A slab whose outline is seen from ahead."""
    return plate.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, y, z))


def cream_pie():
    """Two shapes: as it came from the baker, and the dish that is left when the rest is on a face."""
    it = Thing('CreamPie')
    it.add(lathe([(0, 0), (0.070, 0), (0.096, 0.026), (0.100, 0.032), (0.094, 0.034), (0, 0.026)], 0.002, 40,
                 lambda a, z: 1 + 0.022 * math.sin(a * 24) * (z > 0.01)), *STEELS)
    it.add(lathe([(0, 0.020), (0.090, 0.022), (0.098, 0.034), (0.088, 0.042), (0, 0.036)], 0.006, 40, lambda a, z: 1 + 0.03 * math.sin(a * 18)), *CRUST)
    whole, squashed = Mesh(), Mesh()
    whole.add(lathe([(0, 0.034), (0.086, 0.034), (0.084, 0.052), (0.056, 0.066), (0, 0.070)], 0.01, 34,
                    lambda a, z: 1 + 0.05 * math.sin(a * 6 + z * 160)), *CREAMY)
    for i in range(9):
        a = i * math.tau / 9
        whole.add(lathe([(0, 0), (0.018, 0), (0.021, 0.008), (0.013, 0.018), (0.006, 0.026), (0, 0.031)], 0.004, 16,
                        lambda b, z: 1 + 0.14 * math.sin(b * 5 + z * 200)).at(0.064 * math.cos(a), 0.064 * math.sin(a), 0.052), *CREAMY)
    whole.add(ball(0.017, 16).at(0, 0, 0.084), *RED)
    whole.add(bar([(0, 0, 0.098), (0.006, 0, 0.116), (0.018, 0, 0.126)], [0.0016, 0.0013, 0.0016], 6), *GREEN)
    for a, r, size in ((0.4, 0.020, 0.030), (1.9, 0.058, 0.022), (3.3, 0.050, 0.027), (4.2, 0.070, 0.015), (5.4, 0.062, 0.020)): # what sticks to the dish
        squashed.add(lathe([(0, 0.034), (size, 0.034), (size * 1.1, 0.042), (size * 0.7, 0.046), (0, 0.0445)], 0.003, 30,
                           lambda b, z, a=a: 1 + 0.20 * math.sin(b * 2 + a) + 0.12 * math.sin(b * 5 + a * 3)).at(r * math.cos(a), r * math.sin(a), 0), *CREAMY)
    it.part('part.full', whole)
    it.part('part.squashed', squashed)
    it.capsule((0, 0, 0.0), (0, 0, 0.07), 0.094)
    it.marker('tip', (0, 0, 0.085), towards=(0, 0, 1))
    it.grip((0, 0, -0.020), thumb=(0, 1, 0), forearm=(0, 0, 1))
    it.portrait(0, 38)
    it.save(wear=0.2, dirt=0.6)


def shopping_cart():
    """Things can lie in it. One wheel has its own opinion."""
    it = Thing('ShoppingCart')
    wire, tube = (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.24, 0.26, 0.30))
    rod = lambda a, b, r=0.0036, sides=4: bar([a, b], r, sides, smooth=1, ends=0.2)
    low, high = 0.48, 0.86
    wide = lambda y, z: (0.235 - 0.060 * (y + 0.40) / 0.82) * (0.86 + 0.14 * (z - low) / (high - low))
    front = lambda z: 0.34 + 0.11 * (z - low) / (high - low)
    for i, z in enumerate(np.linspace(low, high, 7)):
        corners = [(-wide(-0.40, z), -0.40, z), (wide(-0.40, z), -0.40, z), (wide(front(z), z), front(z), z), (-wide(front(z), z), front(z), z)]
        it.add(bar(corners, 0.0038 if i % 6 else 0.0085, 4 if i % 6 else 7, smooth=1, closed=True), *(wire if i % 6 else tube))
    for t in np.linspace(0, 1, 15):
        y0, y1 = -0.40 + t * (front(low) + 0.40), -0.40 + t * (front(high) + 0.40)
        for s in (-1, 1):
            it.add(rod((s * wide(y0, low), y0, low), (s * wide(y1, high), y1, high)), *wire)
    for t in np.linspace(-1, 1, 9)[1:-1]:
        it.add(rod((t * wide(front(low), low), front(low), low), (t * wide(front(high), high), front(high), high)), *wire)
        it.add(rod((t * wide(-0.4, low), -0.40, low), (t * wide(-0.4, high), -0.40, high)), *wire)
        it.add(rod((t * wide(-0.4, low), -0.40, low), (t * wide(front(low), low), front(low), low)), *wire)
    for y in np.linspace(-0.3, 0.25, 6):
        it.add(rod((-wide(y, low), y, low), (wide(y, low), y, low)), *wire)
    for s in (-1, 1):
        it.add(bar([(s * 0.225, -0.52, 0.985), (s * 0.225, -0.455, 0.900), (s * 0.222, -0.410, 0.700), (s * 0.215, -0.400, 0.300),
                    (s * 0.210, -0.36, 0.155), (s * 0.190, 0.05, 0.150), (s * 0.165, 0.40, 0.150)], 0.0125, 7, smooth=2, ends=0.2), *tube)
        it.add(bar([(s * 0.165, 0.36, 0.150), (s * 0.172, 0.24, 0.320), (s * 0.180, 0.10, low)], 0.0105, 6, smooth=2, ends=0.2), *tube)
        it.add(laid(lathe([(0, 0), (0.024, 0), (0.024, 0.014), (0.016, 0.020), (0, 0.020)], 0.004, 16), (s * 0.252, -0.52, 0.985), (s, 0, 0)), *YELLOW)
    for y in (-0.36, 0.38):
        it.add(rod((-0.205 + (y > 0) * 0.035, y, 0.152), (0.205 - (y > 0) * 0.035, y, 0.152), 0.0110, 8), *tube)
    it.add(rod((-0.262, -0.52, 0.985), (0.262, -0.52, 0.985), 0.0190, 14), *RED)
    it.add(facing(slab([(-0.125, 0), (0.125, 0), (0.125, 0.130), (-0.125, 0.130)], 0.008, 0.003, 0.014), front(0.66) + 0.008, 0.60), *RED)
    it.add(letters('RETURN ME', 0.040).at(0, front(0.66) + 0.0125, 0.652, yaw=180), *WHITE)
    it.add(letters('OR ELSE', 0.022).at(0, front(0.66) + 0.0125, 0.618, yaw=180), *YELLOW)
    for i, (x, y) in enumerate(((-0.205, -0.36), (0.205, -0.36), (-0.168, 0.38), (0.168, 0.38))):
        it.add(lathe([(0, -0.010), (0.024, -0.010), (0.024, 0.002), (0.010, 0.006), (0, 0.006)], 0, 10).at(x, y, 0.142), *tube)
        for s in (-1, 1):
            it.add(bar([(x + s * 0.020, y, 0.134), (x + s * 0.021, y - 0.010, 0.097), (x + s * 0.021, y - 0.026, 0.054)],
                       [(0.003, 0.014), (0.003, 0.014), (0.003, 0.010)], 4, 3, smooth=1, ends=0.2), *tube)
        wheel = Mesh().add(laid(lathe([(0, -0.014), (0.030, -0.015), (0.056, -0.012), (0.056, 0.012), (0.030, 0.015), (0, 0.014)], 0.005, 16), (0, 0, 0), X), *DARK)
        wheel.add(laid(lathe([(0, -0.0165), (0.024, -0.0165), (0.024, 0.0165), (0, 0.0165)], 0, 10), (0, 0, 0), X), *YELLOW)
        it.part(f'part.wheel.{i}', wheel, (x, y - 0.026, 0.056))
        it.ball((x, y - 0.026, 0.056), 0.056)
    it.solid((-0.20, -0.38, 0.465), (0.20, 0.36, 0.49))
    for s in (-1, 1):
        it.solid((s * 0.21 - 0.012, -0.40, 0.48), (s * 0.21 + 0.012, 0.40, 0.86))
    it.solid((-0.22, -0.412, 0.48), (0.22, -0.388, 0.86))
    it.solid((-0.18, 0.37, 0.48), (0.18, 0.44, 0.86))
    it.solid((-0.225, -0.40, 0.13), (0.225, 0.40, 0.17))
    it.solid((-0.26, -0.54, 0.965), (0.26, -0.50, 1.005))
    for hand, s in (('Left', -1), ('Right', 1)):
        it.grip((s * 0.15, -0.52, 0.985), thumb=(-s, 0, 0), hands=(hand,))
    it.portrait(150, 0)
    it.save(wear=0.5, dirt=0.7)


def alligator():
    """Somebody's pet, as long as a forearm. Held by its tail it bites whatever is before it."""
    it = Thing('Alligator')
    skin, belly = (LEATHERY, (0.10, 0.30, 0.06)), (LEATHERY, (0.72, 0.66, 0.36))
    spine = [(0, -0.30, 0.050), (0, -0.20, 0.050), (0, -0.10, 0.055), (0, 0.0, 0.058), (0, 0.08, 0.058), (0, 0.125, 0.060)]
    it.add(bar(spine, [(0.006, 0.008), (0.018, 0.020), (0.036, 0.030), (0.052, 0.036), (0.046, 0.034), (0.034, 0.030)], 18, 2.4), *skin)
    it.add(bar([(x, y, z - 0.010) for x, y, z in spine[1:]], [(0.012, 0.012), (0.028, 0.024), (0.043, 0.030), (0.038, 0.028), (0.028, 0.022)], 16, 2.4), *belly)
    for k in range(13):
        y = -0.27 + k * 0.031
        top = np.interp(y, [s[1] for s in spine], [0.058, 0.070, 0.085, 0.094, 0.092, 0.090])
        for x in ((0,) if y < -0.12 else (-0.014, 0.014)):
            it.add(lathe([(0, 0), (0.0080, 0), (0.0015, 0.012), (0, 0.012)], 0.001, 6).at(x, y, top - 0.004), LEATHERY, (0.04, 0.16, 0.03))
    snout = lambda up: [(0, 0.0, up), (0, 0.045, up * 0.8), (0, 0.090, up * 0.7), (0, 0.122, up)]
    upper = Mesh().add(bar(snout(0.010), [(0.036, 0.017), (0.030, 0.012), (0.024, 0.010), (0.020, 0.010)], 16, 3), *skin)
    for side in (-1, 1):
        upper.add(ball(0.0125, 14).at(side * 0.019, 0.008, 0.030), *YELLOW)
        upper.add(ball(0.0055, 10, 1.5).at(side * 0.0215, 0.0185, 0.031), PAINT, (0.01, 0.01, 0.01))
        upper.add(ball(0.0045, 8).at(side * 0.008, 0.124, 0.019), *skin)
    lower = Mesh().add(bar(snout(-0.004), [(0.034, 0.009), (0.028, 0.008), (0.022, 0.007), (0.018, 0.007)], 16, 3), *belly)
    lower.add(bar([(0, 0.01, 0.004), (0, 0.06, 0.006), (0, 0.10, 0.004)], [(0.014, 0.004), (0.014, 0.004), (0.009, 0.003)], 10), POLISHED, (0.75, 0.10, 0.12))
    for side in (-1, 1):
        for k in range(6):
            y, x = 0.028 + k * 0.017, side * (0.031 - k * 0.0026)
            upper.add(lathe([(0, 0), (0.0034, 0), (0.0006, 0.010), (0, 0.010)], 0, 6).at(x, y, 0.001, pitch=180), POLISHED, (0.85, 0.82, 0.70))
            lower.add(lathe([(0, 0), (0.0030, 0), (0.0006, 0.009), (0, 0.009)], 0, 6).at(x * 0.92, y + 0.008, 0.002), POLISHED, (0.85, 0.82, 0.70))
        for y, back in ((0.075, 0), (-0.075, 1)):
            it.add(bar([(side * 0.036, y, 0.050), (side * 0.072, y - 0.008, 0.040), (side * 0.078, y + 0.006, 0.012),
                        (side * 0.082, y + 0.026, 0.005)], [(0.015, 0.015), (0.013, 0.012), (0.010, 0.009), (0.015, 0.005)], 10), *skin)
    it.part('part.jaw.upper', upper, (0, 0.115, 0.064))
    it.part('part.jaw.lower', lower, (0, 0.115, 0.050))
    it.marker('tip', (0, 0.235, 0.058))
    it.capsule((0, -0.30, 0.050), (0, -0.10, 0.050), 0.020)
    it.solid((-0.05, -0.10, 0.010), (0.05, 0.12, 0.09))
    it.solid((-0.032, 0.12, 0.038), (0.032, 0.238, 0.088))
    it.grip((0, -0.175, 0.050))
    it.portrait(-52, 10)
    it.save(wear=0.5)


ALL = (megaphone, extinguisher, skateboard, super_glue, rubber_stamp, pencil, mop, pepper_spray, paint_bomb, trash_can, cream_pie, shopping_cart, alligator)
