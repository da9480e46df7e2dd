"""What swings on something: the parts one holds, and those that fly. Chains, cords and lashes are the game's own."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh
from kit.thing import Thing

LEATHERS, DARK_LEATHER = (LEATHERY, (0.26, 0.075, 0.03)), (LEATHERY, (0.06, 0.035, 0.03))
GILT, STEELS, BLACKENED = (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.36, 0.38, 0.42)), (STEELY, (0.085, 0.09, 0.11))
CANVAS = (LEATHERY, (0.62, 0.52, 0.34))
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
    it.add(lathe([(0, -0.024), (0.018, -0.022), (0.027, -0.010), (0.027, 0.004), (0.019, 0.014), (0, 0.014)], 0.004, 24,
                 lambda a, z: 1 + 0.035 * math.cos(8 * a)), *GILT)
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


def hose_reel():
    """Hangs on a wall, which lies on y = 0. The hose leaves the drum below, at `marker.hose`."""
    it = Thing('HoseReel')
    plate = [(-0.09, -0.24), (0.09, -0.24), (0.09, 0.24), (-0.09, 0.24)]
    it.add(slab(plate, 0.012, 0.003, 0.02).at(0, -0.006, 0, yaw=90), *BLACKENED)
    it.add(laid(lathe([(0, 0), (0.022, 0), (0.022, 0.175), (0.030, 0.178), (0.030, 0.190), (0, 0.192)], 0.003, 20), (0, 0, 0), (0, -1, 0)), *STEELS)
    drum = Mesh()
    for y in (-0.030, -0.155):
        drum.add(laid(lathe([(0.19, -0.004), (0.212, -0.004), (0.212, 0.006), (0.19, 0.006)], 0.004, 30), (0, y, 0), (0, -1, 0)), *SCARLET)
        drum.add(laid(lathe([(0.022, -0.006), (0.062, -0.006), (0.062, 0.008), (0.022, 0.008)], 0.003, 24), (0, y, 0), (0, -1, 0)), *SCARLET)
        for i in range(5):
            a = i * math.tau / 5
            drum.add(bar([(0.05 * math.sin(a), y, 0.05 * math.cos(a)), (0.198 * math.sin(a), y, 0.198 * math.cos(a))], (0.010, 0.0045), 10), *SCARLET)
    for ring_, radius in enumerate((0.172, 0.146)):
        for i in range(4):
            drum.add(laid(hoop(radius, 0.0135, 26, 4 if ring_ else 6), (0, -0.052 - i * 0.0270, 0), (0, -1, 0)), *CANVAS)
    drum.add(laid(lathe([(0, 0), (0.058, 0), (0.050, 0.010), (0, 0.012)], 0.003, 32), (0, -0.160, 0), (0, -1, 0)), *GILT)
    it.part('part.drum', drum)
    it.add(letters('FIRE', 0.075).at(0, -0.013, 0.26), *SCARLET)
    it.marker('hose', (0, -0.09, -0.18), towards=(0, 0, -1))
    it.marker('nozzle', (0.02, -0.10, -0.42), towards=(0, 0, -1))
    it.solid((-0.21, -0.17, -0.21), (0.21, 0, 0.21))
    it.portrait(20, 5)
    it.save(wear=0.5)


def fire_hose():
    """The nozzle, long as a forearm. It points forward; the hose hangs from its rear end."""
    it = Thing('FireHose')
    it.add(laid(lathe([(0, 0), (0.021, 0), (0.021, 0.035), (0.026, 0.040), (0.026, 0.060), (0.0215, 0.066), (0.0215, 0.150), (0.027, 0.156),
                       (0.027, 0.176), (0.019, 0.190), (0.0135, 0.300), (0.018, 0.304), (0.018, 0.322), (0.0125, 0.324),
                             (0.0115, 0.300), (0, 0.300)], 0.002, 32), (0, -0.110, 0)), *GILT)
    it.add(laid(lathe([(0.0225, 0.072), (0.0245, 0.076), (0.0245, 0.144), (0.0225, 0.148)], 0.002, 32, lambda a, z: 1 + 0.03 * math.cos(10 * a)), (0, -0.110, 0)), *SCARLET)
    it.add(laid(lathe([(0, -0.05), (0.0155, -0.05), (0.0155, 0.004), (0, 0.004)], 0.002, 20), (0, -0.110, 0)), *CANVAS)
    it.add(bar([(0, 0.062, 0.008), (0, 0.070, 0.036), (0, 0.030, 0.047), (0, -0.040, 0.042)],
               [(0.006, 0.005), (0.006, 0.005), (0.008, 0.006), (0.012, 0.007)], 12), *BLACKENED)
    it.marker('muzzle', (0, 0.216, 0))
    it.marker('hose', (0, -0.158, 0), towards=(0, -1, 0))
    it.add(bar([(0, 0.004, -0.015), (0, -0.006, -0.060), (0, -0.020, -0.115)], [(0.015, 0.013), (0.0145, 0.012), (0.017, 0.015)], 16, 3.0), *DARK_LEATHER)
    it.capsule((0, -0.16, 0), (0, 0.214, 0), 0.026)
    it.grip((0, -0.010, -0.065))
    it.portrait(-60, 12)
    it.save(wear=0.6)


def mace():
    """The staff of a flail. Its chain leaves at the upper end."""
    it = Thing('Mace')
    it.add(lathe([(0, 0), (0.020, 0.004), (0.0225, 0.200), (0.0205, 0.470), (0, 0.470)], 0.004, 20), GRAIN, (0.42, 0.20, 0.10))
    it.add(braid(0.035, 0.195, 0.0245, turns=7, strands=4, deep=0.05), *DARK_LEATHER)
    it.add(lathe([(0, -0.026), (0.020, -0.024), (0.030, -0.010), (0.030, 0.006), (0.022, 0.018), (0, 0.018)], 0.004, 8), *BLACKENED)
    for low, high in ((0.024, 0.036), (0.194, 0.206), (0.330, 0.340)):
        it.add(ring(low, high, 0.0275), *GILT)
    it.add(lathe([(0, 0.402), (0.0265, 0.402), (0.0265, 0.470), (0.018, 0.486), (0, 0.488)], 0.003, 20), *BLACKENED)
    for i in range(3):
        a = i * math.tau / 3
        it.add(lathe([(0, 0), (0.006, 0), (0.005, 0.004), (0, 0.005)], 0.001, 10).at(pitch=-90).at(0, -0.0265, 0.435).at(yaw=math.degrees(a)), *GILT)
    it.add(hoop(0.011, 0.0035, 18, 8).at(roll=0, pitch=90).at(0, 0, 0.494), *STEELS)
    it.marker('chain', (0, 0, 0.503), towards=Z)
    it.capsule((0, 0, -0.026), (0, 0, 0.490), 0.026)
    it.grip((0, 0, 0.110))
    it.portrait(20, 0, 25)
    it.save(wear=0.7)


def mace_head():
    """A ball with more opinions than a ball should have. Hangs from `marker.chain`."""
    it = Thing('MaceHead')
    it.add(ball(0.082, 28), *BLACKENED)
    golden = math.pi * (3 - 5 ** 0.5)
    for i in range(16):
        z = 0.86 - 1.8 * i / 16
        around = (1 - z * z) ** 0.5
        way = (around * math.cos(golden * i), around * math.sin(golden * i), z)
        at = tuple(0.070 * c for c in way)
        it.add(laid(lathe([(0, 0), (0.021, 0), (0.020, 0.016), (0.0135, 0.020), (0.0015, 0.060), (0, 0.061)], 0.002, 12), at, way), *STEELS)
    it.add(lathe([(0.083, -0.010), (0.087, -0.010), (0.087, 0.010), (0.083, 0.010)], 0.002, 36), *GILT)
    it.add(lathe([(0, 0.074), (0.026, 0.074), (0.020, 0.094), (0, 0.096)], 0.002, 16), *GILT)
    it.add(hoop(0.013, 0.0042, 18, 8).at(pitch=90).at(0, 0, 0.104), *STEELS)
    it.marker('chain', (0, 0, 0.116), towards=Z)
    it.ball((0, 0, 0), 0.105)
    it.save(wear=0.9)


def nunchaku():
    """One of its two sticks; the chain is at the upper end."""
    it = Thing('Nunchaku')
    it.add(lathe([(0, -0.004), (0.019, 0), (0.0245, 0.010), (0.0205, 0.296), (0.0175, 0.306), (0, 0.306)], 0.003, 10), *LACQUER)
    for low, high, radius in ((0.022, 0.030, 0.0262), (0.176, 0.184, 0.0245), (0.262, 0.312, 0.0232)):
        it.add(ring(low, high, radius, 0.0015, 24), *GILT)
    it.add(braid(0.034, 0.172, 0.0250, turns=6, strands=4, deep=0.05), *SCARLET)
    it.add(lathe([(0, 0.308), (0.014, 0.308), (0.010, 0.320), (0, 0.321)], 0.002, 16), *STEELS)
    it.marker('chain', (0, 0, 0.323), towards=Z)
    it.capsule((0, 0, -0.004), (0, 0, 0.320), 0.024)
    it.grip((0, 0, 0.100))
    it.portrait(20, 0, 30)
    it.save(wear=0.5)


def slingshot():
    """The fork, and the pouch, which the game hangs on its bands: they run from `marker.band.*` to the pouch's own `marker.end.*`."""
    it = Thing('Slingshot')
    wood, blue, red = (GRAIN, (1.0, 0.80, 0.50)), (POLISHED, (0.015, 0.17, 0.42)), (POLISHED, (0.55, 0.022, 0.018))
    it.add(bar([(0, 0, -0.060), (0, 0, -0.030), (0, 0, 0.040), (0, 0, 0.075)], [(0.017, 0.020), (0.015, 0.018), (0.015, 0.017), (0.019, 0.019)], 14), *wood)
    for side in (-1, 1):
        it.add(bar([(0, 0, 0.060), (side * 0.024, 0, 0.086), (side * 0.052, 0, 0.112), (side * 0.062, 0, 0.150), (side * 0.062, 0, 0.182)],
                   [0.0165, 0.0155, 0.0140, 0.0130, 0.0138], 14), *wood)
        it.add(lathe([(0.0125, 0.158), (0.0165, 0.159), (0.0165, 0.174), (0.0125, 0.175), (0.0125, 0.158)], 0.002, 16,
                     lambda a, z: 1 + 0.06 * math.sin(z * 1500)).at(side * 0.062, 0, 0), *red)
        it.marker(f'band.{"left" if side < 0 else "right"}', (side * 0.062, -0.014, 0.167), towards=-Y)
    it.add(lathe([(0.0145, -0.048), (0.0195, -0.046), (0.0195, 0.046), (0.0150, 0.048)], 0.002, 18, lambda a, z: 1 + 0.06 * math.sin(z * 420 + a)), *blue)
    seat = bar([(-0.031, 0.004, 0), (-0.016, -0.010, 0), (0, -0.015, 0), (0.016, -0.010, 0), (0.031, 0.004, 0)],
               [(0.011, 0.0026), (0.020, 0.003), (0.022, 0.003), (0.020, 0.003), (0.011, 0.0026)], 12, 3)
    pouch = np.array((0, -0.060, 0.150))
    it.part('part.pouch', Mesh().add(seat, LEATHERY, (0.16, 0.055, 0.022)), tuple(pouch))
    for name, at in (('end.left', (-0.031, 0.004, 0)), ('end.right', (0.031, 0.004, 0)), ('hold', (0, 0.004, 0)), ('hold.flat', (0, 0.030, 0))):
        it.marker(name, tuple(pouch + at))
    it.grip(tuple(pouch + (0, -0.020, 0)), name='pouch')
    it.hang('part.pouch', 'marker.end.left', 'marker.end.right', 'marker.hold', 'marker.hold.flat', 'Grab Point Left pouch', 'Grab Point Right pouch')
    it.marker('muzzle', (0, 0.020, 0.167))
    it.capsule((0, 0, -0.06), (0, 0, 0.09), 0.018)
    it.solid((-0.078, -0.015, 0.10), (0.078, 0.015, 0.185))
    it.grip((0, 0, 0.0))
    it.portrait(-38, 6)
    it.save(wear=0.6)


ALL = (whip, hose_reel, fire_hose, mace, mace_head, nunchaku, slingshot)
