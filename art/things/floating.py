"""What flies by itself, and a bell."""
import math

from kit.craft import *
from kit.cut import panel
from kit.materials import *
from kit.model import Material, Mesh
from kit.thing import Thing

GILT, STEELS, IRONY = (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.40, 0.42, 0.46)), (STEELY, (0.10, 0.11, 0.13))
RED, WHITE, INK = (POLISHED, (0.55, 0.022, 0.018)), (POLISHED, (0.80, 0.76, 0.68)), (PAINT, (0.02, 0.018, 0.022))
YELLOW, PINK = (POLISHED, (0.95, 0.56, 0.01)), (POLISHED, (0.88, 0.14, 0.30))
flat = lambda shape: shape.moved(((0, 1, 0), (0, 0, 1), (1, 0, 0)), (0, 0, 0))
rod_ = lambda a, b, r, sides=8: bar([a, b], r, sides, smooth=1, ends=0.2)


def balloon():
    """Its colour is that of the material `balloon`: one sets it. The string begins at `marker.string`."""
    it = Thing('BalloonSkin')
    skin = Material('balloon', colour=(0.75, 0.015, 0.02), roughness=0.12)
    body = [(0, 0.016), (0.010, 0.017), (0.022, 0.030), (0.052, 0.070), (0.096, 0.130), (0.130, 0.195), (0.143, 0.255), (0.137, 0.312),
            (0.112, 0.360), (0.070, 0.391), (0.030, 0.402), (0, 0.403)]
    it.add(lathe([(0, 0.016), *[tuple(p) for p in spline(body[1:-1], 2)], (0, 0.403)], 0, 28), skin)
    it.add(lathe([(0, 0.002), (0.014, 0.000), (0.016, 0.003), (0.006, 0.013), (0.007, 0.018), (0.010, 0.022), (0, 0.022)], 0.002, 16,
                 lambda a, z: 1 + 0.08 * math.sin(a * 5)), skin)
    shine = panel(lambda u, v: (lambda a, r, z: (r * np.sin(a), -r * np.cos(a), z))(-0.62 + 0.16 * u * np.sqrt(np.maximum(1 - v * v, 0.02)),
        0.0016 + np.interp(0.315 + 0.045 * v, *spline(body[1:-1], 6).T[::-1]), 0.315 + 0.045 * v), np.linspace(-1, 1, 7), np.linspace(-1, 1, 9), 0.0006)
    it.add(shine, Material('gleam', colour=(1, 0.97, 0.92), roughness=0.05, alpha=0.45))
    it.marker('string', (0, 0, 0.004))
    it.ball((0, 0, 0.250), 0.140)
    it.ball((0, 0, 0.120), 0.075)
    it.grip((0, 0, 0.010))
    it.portrait(0, 0, 8)
    it.save(wear=0.1, dirt=0.35)


def balloon_tip():
    """Chewed by somebody: the end of the string, by which one takes a balloon, and which sticks to people."""
    it = Thing('Balloon')
    lump = bent(ball(0.017, 28), lambda p: p * (1 + 0.13 * np.sin(p[:, :1] * 190 + 1) * np.sin(p[:, 1:2] * 170 + 2)
                                                + 0.07 * np.sin(p[:, 2:] * 200 + p[:, :1] * 90)))
    it.add(lump.scaled(1.15, 1.15, 0.85), *PINK)
    it.add(hoop(0.0055, 0.0016, 14, 6).at(0, 0, 0.0185, pitch=90), *STEELS)
    it.marker('string', (0, 0, 0.023))
    it.marker('mouth', (0, 0.014, 0))
    it.ball((0, 0, 0), 0.017)
    it.grip((0, 0, 0))
    it.portrait(20, 0)
    it.save(wear=0.2)


def balloon_animal():
    """As tall as a man. Air leaves by `marker.valve`."""
    it = Thing('GiantBalloonDog')
    skin = (Material('foil', roughness=0.12, metal=0.2), (0.80, 0.05, 0.28))

    def sausage(a, b, r, bulge=0.0):
        a, b = np.array(a, float), np.array(b, float)
        t = np.array([0.0, 0.03, 0.09, 0.19, 0.33, 0.5, 0.67, 0.81, 0.91, 0.97, 1.0])
        size = r * np.array([0.24, 0.46, 0.70, 0.88, 0.98, 1.0, 0.98, 0.88, 0.70, 0.46, 0.24])
        path = a + (b - a) * t[:, None] + np.outer(np.sin(t * math.pi), (0, 0, bulge))
        it.add(bar(path, [float(s) for s in size], 16, smooth=1, ends=0.5), *skin)
        it.capsule(tuple(a), tuple(b), r * 0.95)
    for s in (-1, 1):
        sausage((s * 0.05, 0.40, 0.86), (s * 0.21, 0.47, 0.16), 0.135)
        sausage((s * 0.05, -0.40, 0.86), (s * 0.21, -0.47, 0.16), 0.135)
        sausage((s * 0.04, 0.50, 1.50), (s * 0.235, 0.38, 1.86), 0.105)
    sausage((0, -0.42, 0.92), (0, 0.42, 0.92), 0.165, 0.05)
    sausage((0, 0.42, 0.95), (0, 0.50, 1.46), 0.135)
    sausage((0, 0.50, 1.50), (0, 0.94, 1.44), 0.140)
    sausage((0, -0.42, 0.95), (0, -0.66, 1.44), 0.085)
    it.add(bar([(0, 0.930, 1.440), (0, 0.975, 1.432), (0, 1.000, 1.430)], [0.026, 0.034, 0.022], 14, ends=0.8), *skin)
    it.add(bar([(0, -0.655, 1.430), (0, -0.680, 1.480), (0, -0.690, 1.510)], [0.020, 0.014, 0.032], 14, ends=0.2), *skin)
    it.marker('valve', (0, -0.690, 1.515))
    it.marker('string', (0, 0, 0.78))
    it.grip((0, -0.680, 1.470))
    it.portrait(-66, 0)
    it.save(wear=0.1, dirt=0.45)


def bee_hive():
    """Bees come out at `marker.swarm`."""
    it = Thing('BeeHive')
    straw, comb = (PAINT, (0.80, 0.46, 0.06)), (POLISHED, (0.95, 0.50, 0.02))
    widths = [0.085, 0.118, 0.140, 0.150, 0.152, 0.146, 0.132, 0.108, 0.074, 0.034]
    coil = [(r - 0.014 + 0.017 * math.cos(t), 0.018 + 0.0325 * i + 0.0165 * math.sin(t)) for i, r in enumerate(widths) for t in (-1.25, -0.62, 0, 0.62, 1.25)]
    it.add(lathe([(0, 0.001), *coil, (0, 0.329)], 0, 30, lambda a, h: 1 + 0.008 * math.sin(a * 10 + h * 193)), *straw)
    it.add(laid(lathe([(0.034, -0.01), (0.042, 0.0), (0.042, 0.010), (0.033, 0.014), (0.030, 0.004), (0.034, -0.01)], 0.003, 22), (0, -0.148, 0.105), -Y), *comb)
    it.add(laid(lathe([(0.032, 0), (0, 0.001)], 0, 22), (0, -0.1500, 0.105), -Y), *INK)
    for x, long in ((-0.020, 0.060), (0.006, 0.034), (0.024, 0.048)):
        drop = [(x, -0.160, 0.074), (x * 1.05, -0.163 if long < 0.05 else -0.161, 0.072 - long * 0.5), (x * 1.08, -0.152, 0.070 - long)]
        it.add(bar(drop, [0.0085, 0.0060, 0.0088], 10, ends=0.9), *comb)
    it.breaks(14, inside=comb, seed=3)
    it.add(bar([(0, 0, 0.325), (0.004, 0, 0.375), (0.028, 0.006, 0.405), (0.090, 0.010, 0.416), (0.170, 0.006, 0.402)],
               [0.012, 0.010, 0.012, 0.014, 0.010], 10), GRAIN, (0.32, 0.16, 0.07))
    leaf = [(0, -0.5), (0.26, -0.2), (0.30, 0.1), (0, 0.55), (-0.30, 0.1), (-0.26, -0.2)]
    for x, turn in ((0.110, 40), (0.160, -30)):
        it.add(flat(slab([(a * 0.075, b * 0.075) for a, b in leaf], 0.004, 0.001, 0.008)).at(0, 0.036, 0).at(yaw=turn, pitch=24).at(x, 0, 0.412),
               POLISHED, (0.06, 0.28, 0.04))
    bees = Mesh()
    for x, z, spin in ((-0.078, 0.190, 30), (0.070, 0.150, -40), (0.036, 0.240, 100)):
        r = np.interp(z, [0.018 + 0.0325 * i for i in range(10)], widths) + 0.004
        for shape, paint in bee_parts():
            bees.add(laid(shape.at(yaw=spin), (x, -math.sqrt(r * r - x * x), z), (x, -math.sqrt(r * r - x * x), 0.02)), *paint)
    it.part('part.bees', bees)
    it.marker('swarm', (0, -0.175, 0.105))
    it.capsule((0, 0, 0), (0, 0, 0.34), 0.145)
    it.grip((0.100, 0.010, 0.415), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0.100, 0.010, 0.415), thumb=(-1, 0, 0), hands=('Right',))
    it.portrait(14, 0)
    it.save(wear=0.3, dirt=0.8)


def bee_parts():
    """Belly on z = 0, looking along y."""
    for i, (y, r) in enumerate(((-0.0130, 0.0052), (-0.0085, 0.0078), (-0.0035, 0.0090), (0.0015, 0.0092), (0.0065, 0.0082))):
        yield laid(lathe([(0, -0.0032), (r, -0.0028), (r, 0.0028), (0, 0.0032)], 0.0018, 14), (0, y, 0.0095)), (INK if i % 2 == 0 else YELLOW)
    yield ball(0.0070, 12).at(0, 0.0130, 0.0100), INK
    yield mirrored(ball(0.0032, 8).at(0.0042, 0.0170, 0.0120)), WHITE
    yield mirrored(flat(slab([(0, 0), (0.012, 0.004), (0.019, -0.004), (0.014, -0.013), (0.004, -0.010)], 0.0007, 0.0002, 0.004)).at(0.002, 0, 0.0200,
        roll=-24)), (PAINT, (0.70, 0.80, 0.84))
    yield laid(lathe([(0.0018, 0), (0.0002, 0.006), (0, 0.006)], 0, 6), (0, -0.0155, 0.0095), -Y), INK


def bee():
    """One of a swarm. `part.wings` may flutter."""
    it = Thing('Bee')
    for i, (shape, paint) in enumerate(bee_parts()):
        if i == 7:
            it.part('part.wings', Mesh().add(shape.at(0, 0, -0.0200), *paint), (0, 0, 0.0200))
        else:
            it.add(shape, *paint)
    it.ball((0, 0, 0.010), 0.012)
    it.portrait(138, -4)
    it.save(wear=0.2, dirt=0.5)


def santa_bell():
    """Rings by `part.clapper`."""
    it = Thing('SantaBell')
    it.add(lathe([(0.056, 0.000), (0.064, 0.000), (0.0655, 0.006), (0.055, 0.022), (0.046, 0.050), (0.040, 0.080), (0.024, 0.094), (0, 0.097),
                  (0, 0.091), (0.020, 0.088), (0.035, 0.074), (0.041, 0.048), (0.050, 0.020), (0.056, 0.000)], 0.002, 32), *GILT)
    for z, r in ((0.028, 0.0530), (0.070, 0.0425)):
        it.add(lathe([(r - 0.001, z), (r + 0.0022, z + 0.001), (r + 0.0016, z + 0.0042), (r - 0.002, z + 0.005), (r - 0.001, z)], 0.0008, 32), *GILT)
    it.add(lathe([(0, 0.094), (0.012, 0.095), (0.009, 0.104), (0.013, 0.120), (0.0165, 0.150), (0.012, 0.182), (0.0155, 0.196), (0.010, 0.206),
                  (0, 0.208)], 0.003, 18), GRAIN, (0.42, 0.13, 0.05))
    for s in (-1, 1):  # a bow for whoever forgets what season it is
        it.add(bar([(s * 0.004, -0.015, 0.104), (s * 0.026, -0.022, 0.118), (s * 0.044, -0.020, 0.108), (s * 0.030, -0.020, 0.096),
                    (s * 0.004, -0.016, 0.102)], [(0.003, 0.006), (0.003, 0.011), (0.003, 0.012), (0.003, 0.010), (0.003, 0.006)], 8, 3), *RED)
        it.add(bar([(s * 0.003, -0.016, 0.102), (s * 0.016, -0.038, 0.080), (s * 0.022, -0.054, 0.056)],
                   [(0.006, 0.002), (0.008, 0.002), (0.010, 0.002)], 8, 3, ends=0.2), *RED)
    it.add(ball(0.0085, 12).at(0, -0.017, 0.104), *RED)
    clapper = Mesh().add(rod_((0, 0, 0), (0, 0, -0.064), 0.0028), *IRONY).add(ball(0.0125, 14).at(0, 0, -0.070), *IRONY)
    it.part('part.clapper', clapper, (0, 0, 0.088))
    it.capsule((0, 0, 0), (0, 0, 0.096), 0.056)
    it.capsule((0, 0, 0.09), (0, 0, 0.208), 0.015)
    it.grip((0, 0, 0.158), thumb=(0, -0.5, -0.87), forearm=(0, 0.87, -0.5))  # hanging down, the fist would hide it
    it.portrait(14, 0, 18)
    it.save(wear=0.5)


ALL = (balloon, balloon_tip, balloon_animal, bee_hive, bee, santa_bell)
