"""What people put on. `marker.wear` is the point that comes to lie on the head's own point (hat, eyes, face or mouth); y is where the nose points.

A head is 21 cm wide, 26 deep with the nose, and ends 7 cm above the point for hats; ears stand out to 13 cm from the middle."""
import math

from kit.craft import *
from kit.cut import cut, panel
from kit.materials import *
from kit.model import Mesh
from kit.shapes import Shape
from kit.thing import Thing

GILT, STEELS = (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.40, 0.42, 0.46))
RED, WHITE, DARK, INK = (POLISHED, (0.55, 0.022, 0.018)), (POLISHED, (0.80, 0.76, 0.68)), (RUBBER, (0.03, 0.03, 0.035)), (PAINT, (0.02, 0.018, 0.022))
front = lambda shape: shape.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))  # a slab seen from ahead
oval = lambda shape, deep=1.22: shape.scaled(1, deep, 1)                           # heads are deeper than wide


def smoke(name, long, fat, body, band, ash, grip=None):
    """What glows in a mouth: `marker.wear` between the lips, smoke from `marker.tip`."""
    it = Thing(name)
    body(it)
    band(it)
    ember = Mesh().add(laid(lathe([(fat * 0.94, -0.002), (fat * 1.01, 0), (fat * 0.99, fat * 0.45), (fat * 0.88, fat * 0.55)], fat * 0.05, 18,
                                  lambda a, z: 1 + 0.03 * math.sin(a * 7 + z * 900)), (0, 0, 0)), glowing('ember', (1.0, 0.07, 0.005), 1.1))
    it.part('part.ember', ember, (0, long, 0))
    it.add(laid(lathe([(fat * 0.90, 0), (fat * 0.95, fat * 0.2), (fat * 0.90, ash * 0.75), (fat * 0.55, ash), (0, ash * 1.02)], fat * 0.1, 18,
                      lambda a, z: 1 + 0.05 * math.sin(a * 4 + z * 500) + 0.03 * math.sin(a * 9)), (0, long + fat * 0.25, 0)), PAINT, (0.36, 0.34, 0.32))
    it.marker('wear', (0, 0.010, 0))
    it.marker('mouth', (0, 0, 0))
    it.marker('tip', (0, long + ash, 0))
    it.solid((-fat * 0.9, 0, -fat * 0.9), (fat * 0.9, long + ash, fat * 0.9))  # a round one would roll out of every ashtray
    it.grip(grip or (0, long * 0.12, 0))
    it.portrait(-50, 10)
    it.save(wear=0.3)


def cigarette():
    def body(it):
        it.add(laid(lathe([(0, 0), (0.0088, 0), (0.0088, 0.042), (0, 0.042)], 0.001, 16), (0, 0, 0)), PAINT, (0.86, 0.42, 0.10))
        it.add(laid(lathe([(0, 0.041), (0.0085, 0.041), (0.0085, 0.118), (0, 0.118)], 0.0006, 16), (0, 0, 0)), *WHITE)

    def band(it):
        for y in (0.042, 0.047):
            it.add(laid(lathe([(0.0084, y), (0.0091, y + 0.0003), (0.0091, y + 0.0018), (0.0084, y + 0.0021), (0.0084, y)], 0.0002, 16), (0, 0, 0)), *GILT)
        random = np.random.default_rng(3)
        for _ in range(16):
            a, y = random.uniform(0, 7), random.uniform(0.006, 0.037)
            it.add(laid(lathe([(0.0007, 0), (0, 0.0003)], 0, 5), (0.0087 * math.cos(a), y, 0.0087 * math.sin(a)), (math.cos(a), 0, math.sin(a))),
                   PAINT, (0.55, 0.18, 0.03))
    smoke('Cigarette', 0.118, 0.0086, body, band, 0.022, grip=(0, -0.030, -0.056))


def big_cigar():
    """As long as a forearm."""
    def body(it):
        it.add(laid(lathe([(0, 0), (0.011, 0.001), (0.020, 0.028), (0.0285, 0.130), (0.0270, 0.262), (0, 0.262)], 0.004, 24,
                          lambda a, z: 1 + 0.035 * ((a / (2 * math.pi) + z * 15) % 1)), (0, 0, 0)), PAINT, (0.15, 0.055, 0.022))

    def band(it):
        it.add(laid(lathe([(0.0255, 0.088), (0.0280, 0.0885), (0.0298, 0.1395), (0.0275, 0.140), (0.0255, 0.088)], 0.0006, 26), (0, 0, 0)), POLISHED,
               (0.02, 0.20, 0.10))
        for y, r in ((0.086, 0.0268), (0.137, 0.0285)):
            it.add(laid(lathe([(r, y), (r + 0.0022, y + 0.0006), (r + 0.0024, y + 0.0046), (r, y + 0.0052), (r, y)], 0.0005, 26), (0, 0, 0)), *GILT)
        badge = bent(sign([(0.026 * math.cos(t), 0.020 * math.sin(t)) for t in np.linspace(0, 2 * math.pi, 24, endpoint=False)]).at(yaw=-90),
                     lambda p: p + np.column_stack((-p[:, 2] ** 2 * 16, 0 * p[:, 0], 0 * p[:, 0])))
        word = bent(letters('EL JEFE', 0.0150).at(0, -0.0008, -0.0075, yaw=-90), lambda p: p + np.column_stack((-p[:, 2] ** 2 * 16, 0 * p[:, 0], 0 * p[:, 0])))
        it.add(mirrored(badge.at(0.0301, 0.114, 0)), *GILT)
        it.add(word.at(0.0312, 0.114, 0) + word.at(yaw=180).at(-0.0312, 0.114, 0), *RED)
    smoke('BigCigar', 0.262, 0.0272, body, band, 0.060, grip=(0, 0.082, -0.034))


def frames(it, lens, frame, paint, arms):
    """Both rims, the bridge and the arms that reach over the ears. `lens` = outline of the right one, in (x, z) from its middle."""
    middle = 0.050
    tilt = lambda shape, s: shape.at(s * middle, 0, 0, yaw=s * 10)
    for s in (-1, 1):
        rim = [(s * a, 0, b) for a, b in lens]
        it.add(tilt(bar(rim, [frame] * len(rim), 8, 2.6, smooth=2, closed=True), s), *paint)
        path = [(s * 0.097, -0.008, 0.020), (s * 0.109, -0.018, 0.021), (s * 0.116, -0.060, 0.019), (s * 0.119, -0.130, 0.012),
                (s * 0.118, -0.160, -0.012), (s * 0.116, -0.172, -0.034)]
        it.add(bar(path, [(0.0035, 0.007), (0.0035, 0.0085), (0.0030, 0.0070), (0.0032, 0.0055), (0.0036, 0.0055), (0.0036, 0.0060)], 10, 3), *arms)
    it.add(bar([(-0.014, 0.002, 0.008), (0, 0.006, 0.014), (0.014, 0.002, 0.008)], (0.0045, 0.0055), 10, 2.5), *paint)
    it.marker('wear', (0, -0.034, 0))
    it.solid((-0.105, -0.01, -0.035), (0.105, 0.008, 0.035))
    for s in (-1, 1):
        it.solid((s * 0.112 - 0.006, -0.17, -0.01), (s * 0.112 + 0.006, -0.01, 0.024))
    it.grip((0.108, -0.075, 0.018), thumb=(0, 0, 1), hands=('Right',))
    it.grip((-0.108, -0.075, 0.018), thumb=(0, 0, 1), hands=('Left',))
    return tilt


def sunglasses():
    """Who wears them himself looks through: `part.lenses` is only for others."""
    it, lenses = Thing('Sunglasses'), Mesh()
    drop = spline([(0.036, 0.026), (0.002, 0.030), (-0.030, 0.026), (-0.034, 0.004), (-0.020, -0.026), (0.010, -0.032), (0.034, -0.014),
                   (0.041, 0.008)], 2, closed=True)
    tilt = frames(it, drop, (0.0045, 0.0050), (POLISHED, (0.92, 0.50, 0.01)), (POLISHED, (0.92, 0.50, 0.01)))
    for s in (-1, 1):
        disc = front(slab([(s * a * 0.97, b * 0.97) for a, b in drop], 0.0030, 0.001, 0.002))
        lenses.add(tilt(disc, s), STEELY, (0.035, 0.020, 0.050))
        lenses.add(tilt(sign([(-0.024, -0.016), (-0.016, -0.022), (0.014, 0.020), (0.004, 0.022)]).at(0, 0.0020, 0, yaw=180), s), SHEEN)
        lenses.add(tilt(sign([(-0.010, -0.024), (-0.006, -0.026), (0.024, 0.014), (0.020, 0.018)]).at(0, 0.0020, 0, yaw=180), s), SHEEN)
    it.part('part.lenses', lenses)
    it.portrait(152, 0)
    it.save(wear=0.4, dirt=0.5)


def glasses():
    """Held together by tape."""
    it, lenses = Thing('Glasses'), Mesh()
    black = (POLISHED, (0.02, 0.02, 0.028))
    ring = [(0.037 * math.cos(t), 0.035 * math.sin(t)) for t in np.linspace(0, 2 * math.pi, 18, endpoint=False)]
    tilt = frames(it, ring, (0.0055, 0.0060), black, black)
    it.add(bar([(-0.0085, 0.0035, 0.0115), (0, 0.006, 0.014), (0.0085, 0.0035, 0.0115)], (0.0085, 0.0092), 12, 3, ends=0.2), *WHITE)
    it.add(bar([(-0.0095, 0.0030, 0.0070), (0, 0.0055, 0.0180), (0.0095, 0.0030, 0.0130)], (0.0090, 0.0050), 10, 3, ends=0.2), PAINT, (0.70, 0.66, 0.56))
    for s in (-1, 1):
        lenses.add(tilt(front(slab([(a * 0.97, b * 0.97) for a, b in ring], 0.0024, 0.0008, 0.002)), s), CLEAR_GLASS, (0.75, 0.90, 0.92))
        lenses.add(tilt(sign([(-0.026, -0.014), (-0.014, -0.026), (0.024, 0.014), (0.014, 0.026)]).at(0, 0.0020, 0, yaw=180), s), SHEEN)
    it.part('part.lenses', lenses)
    it.portrait(152, 0)
    it.save(wear=0.4, dirt=0.5)


def face(it, paint, inside, holes, chin=0.0, brow=0.0):
    """A sheet over the whole face with holes to look through. Gives a function that lays things on it: (x, z) → (point, outward)."""
    wide, deep, high, back, up = 0.124, 0.178, 0.175, -0.112, 0.020

    def at(u, v):
        x = wide * np.sin(u * 1.25) * np.sqrt(np.maximum(1 - (v * 0.80) ** 2.0, 0.02)) * (1 - chin * np.maximum(-v, 0) ** 2)
        z = up + high * v * 0.78
        y = back + deep * np.sqrt(np.maximum(1 - (x / wide * 0.93) ** 2 - (v * 0.72) ** 2 * 0.75,
                                             0.02)) + brow * np.exp(-((v - 0.42) / 0.12) ** 2) * np.cos(u * 1.2)
        return x, y, z
    sheet = panel(at, np.linspace(1, -1, 25), np.linspace(-1, 1, 21), 0.004)
    skin, rim = sheet, []
    for x, z, w, h, turn in holes:
        knife = laid(lathe([(0, 0), (1, 0), (1, 0.2), (0, 0.2)], 0, 18), (0, 0, 0)).scaled(w, 1, h).at(roll=turn).at(x, 0, z)
        skin, fresh = cut(skin, knife)
        rim.append(fresh)
    it.add(skin, *paint)
    for fresh in rim:
        if fresh:
            it.add(fresh, *inside)
    us, vs = np.meshgrid(np.linspace(-1, 1, 81), np.linspace(-1, 1, 81))
    px, py, pz = (np.broadcast_to(c, us.shape) for c in at(us, vs))

    def on(x, z, lift=0.002):
        i = np.argmin((px - x) ** 2 + (pz - z) ** 2)
        a, b = divmod(int(i), 81)
        a, b = min(max(a, 1), 79), min(max(b, 1), 79)
        p = np.stack((px, py, pz), 2)
        n = unit(np.cross(p[a, b + 1] - p[a, b - 1], p[a + 1, b] - p[a - 1, b]))
        n = n if n[1] > 0 else -n
        return np.array((x, p[a, b, 1], z)) + n * lift, n
    band = [(0.118, -0.075, 0.045), (0.128, -0.13, 0.05), (0.085, -0.235, 0.055), (0, -0.262, 0.058), (-0.085, -0.235, 0.055), (-0.128, -0.13, 0.05),
            (-0.118, -0.075, 0.045)]
    it.add(bar(band, (0.0050, 0.0014), 6, 3), *WHITE)
    it.marker('wear', (0, 0, 0))
    it.solid((-0.11, -0.06, -0.11), (0.11, 0.07, 0.15))
    it.grip((0.120, -0.055, 0.02), hands=('Right',))
    it.grip((-0.120, -0.055, 0.02), hands=('Left',))
    return on


def pig_mask():
    it = Thing('PigMask')
    pink, deep = (POLISHED, (0.88, 0.30, 0.32)), (POLISHED, (0.55, 0.09, 0.12))
    on = face(it, pink, deep, [(s * 0.046, 0.052, 0.019, 0.024, 0) for s in (-1, 1)], chin=0.1)
    snout, _ = on(0, -0.004)
    it.add(laid(lathe([(0, -0.02), (0.045, -0.02), (0.041, 0.015), (0.043, 0.034), (0.036, 0.040), (0, 0.038)], 0.006, 28),
                tuple(snout)).scaled(1, 1, 1), *pink)
    for s in (-1, 1):
        it.add(laid(lathe([(0.0095, 0), (0.0085, 0.0012), (0, 0.0012)], 0.0005, 16).scaled(1, 1.5, 1), tuple(snout + (s * 0.0155, 0.0385, 0.002))), *INK)
        ear = slab([(-0.034, 0), (0.034, 0), (0.030, 0.040), (0.004, 0.082), (-0.026, 0.044)], 0.010, 0.004, 0.012)
        inner = slab([(-0.020, 0.008), (0.020, 0.008), (0.018, 0.036), (0.003, 0.064), (-0.016, 0.038)], 0.011, 0.003, 0.008)
        fold = lambda shape: bent(front(shape), lambda p: p
                                  + np.column_stack((0 * p[:, 0], 10 * np.maximum(p[:, 2] - 0.035, 0) ** 2, -5 * np.maximum(p[:, 2] - 0.035, 0) ** 2)))
        place = lambda shape: shape.scaled(s, 1, 1).at(s * 0.066, on(s * 0.062, 0.130)[0][1] - 0.004, 0.122, roll=s * 22)
        it.add(place(fold(ear)), *pink)
        it.add(place(fold(inner).at(0, 0.0012, 0)), *deep)
        cheek, way = on(s * 0.072, -0.020, 0.0022)
        it.add(laid(lathe([(0.016, 0), (0.013, 0.0022), (0, 0.0028)], 0.001, 18), tuple(cheek), tuple(way)), POLISHED, (0.92, 0.16, 0.20))
        arch = [on(s * x, z, 0.003)[0] for x, z in ((0.024, 0.092), (0.046, 0.102), (0.070, 0.090))]
        it.add(bar(arch, [0.003, 0.0045, 0.003], 8), *deep)
    smile = [on(x, z, 0.002)[0] for x, z in ((-0.050, -0.052), (-0.026, -0.066), (0, -0.070), (0.026, -0.066), (0.050, -0.052))]
    it.add(bar(smile, [0.002, 0.0035, 0.0040, 0.0035, 0.002], 8), *deep)
    it.portrait(160, 0)
    it.save(wear=0.4, dirt=0.6)


def devil_mask():
    it = Thing('DevilMask')
    red, black = (POLISHED, (0.60, 0.018, 0.014)), (POLISHED, (0.03, 0.02, 0.025))
    on = face(it, red, black, [(s * 0.047, 0.046, 0.023, 0.014, s * 18) for s in (-1, 1)] + [(0, -0.066, 0.046, 0.016, 0)], chin=0.35, brow=0.012)
    for s in (-1, 1):
        horn = [(s * 0.062, 0.000, 0.125), (s * 0.082, 0.008, 0.165), (s * 0.108, 0.012, 0.198), (s * 0.112, 0.012, 0.240)]
        for k in range(4):
            it.add(bar(horn, [0.024, 0.019, 0.012, 0.0015], 14, part=(k / 4, (k + 1) / 4), ends=0.12 if k < 3 else 0.3),
                   *((POLISHED, (0.85, 0.62, 0.25)) if k % 2 else (POLISHED, (0.06, 0.04, 0.04))))
        brow = [on(s * x, z, 0.006)[0] for x, z in ((0.012, 0.062), (0.040, 0.076), (0.070, 0.096), (0.092, 0.112))]
        it.add(bar(brow, [0.0085, 0.0100, 0.0075, 0.0015], 10), *black)
        curl = [on(s * x, z, 0.005)[0] for x, z in ((0.004, -0.034), (0.026, -0.038), (0.050, -0.036), (0.068, -0.018))] + [on(s * 0.066, -0.004, 0.010)[0]]
        it.add(bar(curl, [0.006, 0.0075, 0.0055, 0.003, 0.001], 10), *black)
        for x, long in ((0.010, 0.010), (0.026, 0.015)):
            at, _ = on(s * x, -0.050, -0.002)
            it.add(laid(lathe([(0, 0), (0.0062, 0), (0.0050, long * 0.6), (0.0008, long), (0, long)], 0.001, 10), tuple(at), (0, 0, -1)), *WHITE)
    nose, _ = on(0, 0.012)
    it.add(bar([nose + (0, -0.006, 0.030), nose + (0, 0.018, 0.004), nose + (0, 0.030, -0.020), nose + (0, 0.004, -0.026)],
               [(0.009, 0.009), (0.014, 0.012), (0.015, 0.012), (0.010, 0.008)], 14), *red)
    beard = [on(0, -0.094, 0.004)[0], on(0, -0.106, 0.014)[0], (0, 0.030, -0.150), (0, 0.044, -0.176)]
    it.add(bar(beard, [(0.016, 0.007), (0.017, 0.010), (0.010, 0.008), (0.001, 0.001)], 12), *black)
    it.portrait(160, 0)
    it.save(wear=0.4, dirt=0.6)


def hat_grips(it, y, z):
    it.grip((0, y, z), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, y, z), thumb=(-1, 0, 0), hands=('Right',))


def cowboy_hat():
    """The sheriff's, one size too large."""
    it = Thing('CowboyHat')
    felt = (PAINT, (0.66, 0.55, 0.38))

    def curl(p):
        r = np.hypot(p[:, 0], p[:, 1] / 1.22)
        out = np.clip((r - 0.125) / 0.10, 0, 1)
        rise = 0.085 * (np.abs(p[:, 0]) / 0.22) ** 2.2 * out * 1.4 - 0.030 * (np.abs(p[:, 1]) / 0.26) ** 2 * out
        top = np.clip((p[:, 2] - 0.085) / 0.05, 0, 1)
        dent = -0.034 * np.exp(-(p[:, 0] / 0.030) ** 2) * top * (r < 0.12)
        pinch = 1 - 0.22 * top * np.clip(p[:, 1] / 0.12, 0, 1)
        return np.column_stack((p[:, 0] * pinch, p[:, 1], p[:, 2] + rise + dent))
    crown = [(0.118, 0.010), (0.160, 0.004), (0.190, 0.004), (0.222, 0.006), (0.228, 0.011), (0.222, 0.016), (0.190, 0.0135), (0.160, 0.0135),
             (0.128, 0.018), (0.1235, 0.045), (0.119, 0.080), (0.112, 0.115), (0.100, 0.136), (0.076, 0.146), (0.050, 0.148), (0.026, 0.148), (0, 0.148)]
    shape = lambda profile, edge=0.004: bent(oval(lathe(profile, edge, 44)), curl)
    it.add(shape(crown), *felt)
    it.add(shape([(0.118, 0.010), (0.116, 0.05), (0.108, 0.100), (0.08, 0.118), (0.04, 0.120), (0, 0.120)]).inside_out(), PAINT, (0.10, 0.045, 0.02))
    it.add(shape([(0.1262, 0.020), (0.1300, 0.021), (0.1275, 0.046), (0.1235, 0.047), (0.1262, 0.020)], 0.001), *RED)
    it.add(front(slab([(a * 0.052, b * 0.052) for a, b in star(5, 0.5)], 0.006, 0.002, 0.003)).at(0, 0.1600, 0.040, pitch=4), *GILT)
    for a, b in star(5, 0.5)[::2]:
        it.add(ball(0.0042, 8).at(a * 0.054, 0.1618, 0.040 + b * 0.054), *GILT)
    it.marker('wear', (0, 0, 0.020))
    it.capsule((0, 0, 0.01), (0, 0, 0.140), 0.115)
    it.solid((-0.19, -0.24, 0), (0.19, 0.24, 0.03))
    hat_grips(it, -0.235, 0.0)
    it.portrait(155, 0, 0)
    it.save(wear=0.5, dirt=0.8)


def party_hat():
    it = Thing('PartyHat')
    blue, yellow, pink = (POLISHED, (0.02, 0.20, 0.52)), (POLISHED, (0.95, 0.56, 0.01)), (POLISHED, (0.88, 0.10, 0.28))
    high, wide = 0.215, 0.088
    out = lambda z: wide * (1 - z / (high + 0.012))
    it.add(lathe([(wide, 0), *[(out(z), z) for z in np.linspace(0.004, high, 10)], (0, high)], 0.0006, 32), *blue)
    it.add(lathe([(wide, 0), (wide - 0.003, 0.004), (0.003, high - 0.012), (0, high - 0.012)], 0.0006, 24).inside_out(), *WHITE)
    for turn, paint in ((0, yellow), (math.pi, pink)):
        line = []
        for t in np.linspace(0, 1, 44):
            z, a = 0.006 + (high - 0.020) * t, turn + t * 8.2
            line.append(((out(z) + 0.0008) * math.cos(a), (out(z) + 0.0008) * math.sin(a), z))
        it.add(bar(line, [(0.0095 - 0.0065 * t, 0.0014) for t in np.linspace(0, 1, 44)], 8, 3, smooth=1), *paint)
    fluff = Shape()
    random = np.random.default_rng(2)
    for i in range(26):
        z = 1 - 2 * (i + 0.5) / 26
        a, r = i * 2.39996, math.sqrt(1 - z * z)
        fluff += laid(lathe([(0, 0.004), (0.0095, 0.020), (0, 0.029 + random.uniform(0, 0.004))], 0.006, 7), (0, 0, high + 0.008),
                      (r * math.cos(a), r * math.sin(a), z))
    it.add(fluff, *pink)
    it.add(Shape(p for i in range(22) for p in ball(0.0088, 7).at(0.089 * math.cos(i * math.pi / 11), 0.089 * math.sin(i * math.pi / 11), 0.003)), *yellow)
    it.add(bar([(0.088, 0, 0.004), (0.118, 0.02, -0.08), (0.095, 0.04, -0.20), (0, 0.05, -0.245), (-0.095, 0.04, -0.20), (-0.118, 0.02, -0.08),
                (-0.088, 0, 0.004)], 0.0016, 6), *WHITE)
    it.marker('wear', (0, 0, -0.045))
    it.capsule((0, 0, 0), (0, 0, 0.20), 0.06)
    hat_grips(it, -0.082, 0.02)
    it.portrait(0, 0, 10)
    it.save(wear=0.4, dirt=0.5)


def top_hat():
    """Has been sat on."""
    it = Thing('TopHat')
    felt = (PAINT, (0.035, 0.032, 0.042))
    lean = lambda shape: bent(oval(shape.scaled(1.34, 1.34, 1)), lambda p: p
                              + np.column_stack((0.10 * p[:, 2] ** 1.5, 0 * p[:, 0],
                                                 0.55 * p[:, 0] ** 2 * (np.hypot(p[:, 0], p[:, 1]) > 0.09) - 0.012 * np.sin(p[:, 1] * 30) * (p[:, 2] > 0.1))))
    it.add(lean(lathe([(0.086, 0.010), (0.150, 0.004), (0.158, 0.010), (0.150, 0.017), (0.092, 0.020), (0.088, 0.030), (0.090, 0.075), (0.099, 0.130),
                       (0.108, 0.172), (0.104, 0.182), (0, 0.178)], 0.006, 36)), *felt)
    it.add(lean(lathe([(0.0885, 0.022), (0.0925, 0.024), (0.0945, 0.062), (0.0905, 0.064)], 0.002, 36)), POLISHED, (0.60, 0.02, 0.03))
    it.add(lean(lathe([(0.086, 0.010), (0.082, 0.030), (0.080, 0.12), (0, 0.125)], 0.003, 24).inside_out()), POLISHED, (0.30, 0.02, 0.05))
    card = slab([(-0.020, -0.028), (0.020, -0.028), (0.020, 0.030), (-0.020, 0.030)], 0.0016, 0.0004, 0.003)
    it.add(card.at(0.1335, -0.018, 0.072, yaw=8), PAINT, (0.84, 0.78, 0.64))
    it.add(letters('10/6', 0.017).at(0.1347, -0.0185, 0.070, yaw=-82), *((PAINT, (0.35, 0.03, 0.02))))
    it.marker('wear', (0, 0, 0.025))
    it.portrait(60, -6, 8)
    it.capsule((0, 0, 0.01), (0, 0, 0.175), 0.125)
    it.solid((-0.18, -0.22, 0), (0.18, 0.22, 0.02))
    hat_grips(it, -0.245, 0.012)
    it.save(wear=0.8)


ALL = (cigarette, big_cigar, sunglasses, glasses, pig_mask, devil_mask, cowboy_hat, party_hat, top_hat)
