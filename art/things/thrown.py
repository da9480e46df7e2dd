"""What leaves the hand."""
import math

from kit.craft import *
from kit.fittings import decal, marbled, sliced
from kit.materials import *
from kit.shapes import lofted
from kit.thing import Thing

STEELS, GILT, CREAMY = (STEELY, (0.50, 0.52, 0.56)), (STEELY, (0.85, 0.52, 0.13)), (PAINT, (0.80, 0.68, 0.45))
RED, DARK = (POLISHED, (0.55, 0.025, 0.02)), (RUBBER, (0.03, 0.03, 0.035))
BLACKENED, PINK = (STEELY, (0.075, 0.08, 0.10)), (PAINT, (0.85, 0.10, 0.34))


def dart():
    """Twice as large as in any pub. Points forward, as it flies."""
    it = Thing('Dart')
    it.add(laid(lathe([(0, 0), (0.0085, 0), (0.0105, 0.012), (0.0105, 0.060), (0.0055, 0.078), (0, 0.078)], 0.002, 16,
                      lambda a, z: 1 + (0.07 * math.sin(z * 900) if 0.01 < z < 0.062 else 0)), (0, 0, 0)), *GILT)
    it.add(laid(lathe([(0.0042, 0), (0.0030, 0.040), (0.0004, 0.058), (0, 0.058)], 0.0005, 10), (0, 0.076, 0)), *STEELS)
    it.add(laid(lathe([(0, 0), (0.0045, 0), (0.0065, 0.055), (0, 0.055)], 0.001, 10), (0, -0.054, 0)), *DARK)
    fin = [(-0.030, 0.003), (-0.048, 0.030), (-0.105, 0.034), (-0.112, 0.026), (-0.092, 0.003)]
    for i in range(4):
        it.add(slab(fin, 0.0022, 0.0006, 0.006).at(roll=45 + i * 90), *(RED if i % 2 else CREAMY))
        it.add(slab([(-0.052, 0.012), (-0.056, 0.026), (-0.066, 0.027), (-0.062, 0.012)], 0.0026, 0.0002, 0.001).at(roll=45 + i * 90),
               *(CREAMY if i % 2 else RED))
    it.marker('tip', (0, 0.134, 0))
    it.capsule((0, -0.10, 0), (0, 0.12, 0), 0.012)
    it.grip((0, -0.090, -0.032))  # by the fingertips
    it.portrait(-58, 20, 45)
    it.save(wear=0.5)


def boomerang():
    it = Thing('Boomerang')
    bow = [(0, 0.235, -0.135), (0, 0.160, -0.060), (0, 0.075, 0.030), (0, 0, 0.066), (0, -0.075, 0.030), (0, -0.160, -0.060), (0, -0.235, -0.135)]
    size = [(0.007, 0.026), (0.010, 0.029), (0.011, 0.031), (0.012, 0.036), (0.011, 0.031), (0.010, 0.029), (0.007, 0.026)]
    teal, orange = (POLISHED, (0.015, 0.23, 0.24)), (POLISHED, (0.90, 0.24, 0.02))
    stripes = [(0, 3, orange), (3, 5, CREAMY), (5, 8, teal), (8, 9, CREAMY), (9, 15, (GRAIN, (0.80, 0.45, 0.18)))]
    for a, b, paint in [(a, b, p) for a, b, p in stripes] + [(24 - b, 24 - a, p) for a, b, p in stripes[:-1]]:
        it.add(bar(bow, size, 14, part=(a / 24, b / 24), ends=0.8 if a == 0 or b == 24 else 0.0), *paint)
    it.add(mirrored(sign([(x * 0.036, z * 0.036) for x, z in star(4, 0.32)]).at(0.0118, 0, 0.066, yaw=-90)), *RED)
    it.marker('tip', (0, 0.235, -0.135))
    it.breaks(7, inside=(GRAIN, (0.95, 0.80, 0.58)), seed=4)
    it.solid((-0.012, -0.25, -0.16), (0.012, -0.06, 0.05))
    it.solid((-0.012, 0.06, -0.16), (0.012, 0.25, 0.05))
    it.solid((-0.012, -0.08, 0.02), (0.012, 0.08, 0.10))
    it.grip((0, -0.185, -0.085), thumb=(0, 0.7, 0.7), forearm=(0, 0.7, -0.7))
    it.portrait(-80, 0, 0)
    it.save(wear=0.5)


def ninja_star():
    """Flat in the hand, spins about its short axis. Four points, each `marker.tip`."""
    it = Thing('NinjaStar')
    outline = lambda size, inner: [(size * (1 if i % 2 == 0 else inner) * math.sin(i * math.pi / 4),
                                    size * (1 if i % 2 == 0 else inner) * math.cos(i * math.pi / 4)) for i in range(8)]
    ring = lambda size, inner, z: [(x, y, z) for x, y in outline(size, inner)]
    body = lofted([ring(0.072, 0.42, -0.0058), ring(0.098, 0.34, 0.0), ring(0.072, 0.42, 0.0058)], closed_ends=False, smooth=False)
    top, face = decal(outline(0.072, 0.42)), decal(outline(0.060, 0.44))
    it.add(body + top.at(0, 0, 0.0058, pitch=-90) + top.at(0, 0, -0.0058, pitch=90), *STEELS)  # a fan of triangles can't close a star
    for pitch, z in ((-90, 0.0062), (90, -0.0062)):
        it.add(face.at(0, 0, z, pitch=pitch), POLISHED, (0.36, 0.012, 0.02))
    it.add(lathe([(0, -0.0085), (0.019, -0.0085), (0.021, -0.006), (0.021, 0.006), (0.019, 0.0085), (0, 0.0085)], 0.002, 24), *BLACKENED)
    it.add(lathe([(0, -0.0105), (0.0095, -0.0105), (0.0095, 0.0105), (0, 0.0105)], 0.002, 18), *GILT)
    for i in range(4):
        a = i * math.pi / 2
        it.marker(f'tip.{i + 1}', (0.098 * math.sin(a), 0.098 * math.cos(a), 0), towards=(math.sin(a), math.cos(a), 0))
    it.solid((-0.065, -0.065, -0.007), (0.065, 0.065, 0.007))
    it.grip((0, -0.060, 0))
    it.portrait(24, 58, 12)
    it.save(wear=0.8, dirt=0.5)


def bowling_ball():
    """Somebody's pride."""
    it = Thing('BowlingBall')
    r = 0.108
    it.add(ball(r, 60), POLISHED)
    marbled(it.whole, [(0.012, 0.016, 0.10), (0.03, 0.05, 0.34), (0.16, 0.05, 0.42), (0.02, 0.30, 0.48)], 1.7, seed=5)
    for x, z, size in ((-0.020, 0.92, 0.0115), (0.020, 0.92, 0.0115), (0.004, 0.62, 0.0140)):
        way = unit(np.array((x / r, -(1 - (x / r) ** 2 - z ** 2) ** 0.5, z)))
        it.add(laid(lathe([(size * 1.25, -0.002), (size * 1.28, 0.0004), (size, 0.0012), (size * 0.94, -0.001)], 0.0004, 20), tuple(way * r), tuple(way)), *GILT)
        it.add(laid(lathe([(size, 0), (0, 0.0002)], 0, 20), tuple(way * (r + 0.0001)), tuple(way)), PAINT, (0.004, 0.004, 0.006))
    gold = (POLISHED, (0.90, 0.50, 0.03))
    def onto(p):
        a, b = p[:, 0] / r, p[:, 2] / r
        reach = r - p[:, 1] + 0.0006
        return np.column_stack((reach * np.sin(a) * np.cos(b), -reach * np.cos(a) * np.cos(b), reach * np.sin(b)))
    badge = lambda flat: bent(sliced(sliced(flat, np.arange(-0.06, 0.06, 0.009), X), np.arange(-0.06, 0.06, 0.009), Z), onto)
    it.add(badge(letters('Dolores', 0.030, LOBSTER)).at(pitch=4), *gold)
    it.add(badge(decal([(a * 0.050, b * 0.050) for a, b in star()])).at(yaw=180), *gold)
    it.ball((0, 0, 0), r)
    it.marker('holes', (0, -0.04, 0.10), towards=Z)
    it.grip((0, 0, r * 0.80))
    it.portrait(8, 22)
    it.save(wear=0.2, dirt=0.3)


def bouncy_ball():
    it = Thing('BouncyBall')
    it.add(ball(0.046, 22), POLISHED)
    marbled(it.whole, [(0.85, 0.03, 0.25), (0.95, 0.55, 0.02), (0.02, 0.45, 0.55), (0.60, 0.72, 0.03)], 1.5, octaves=1, seed=2)
    it.ball((0, 0, 0), 0.046)
    it.grip((0, 0, 0))
    it.portrait(0)
    it.save(wear=0.0, dirt=0.2)


def sticky_note():
    """Its glue looks ahead, its text back at whoever holds it. The lower end curls."""
    it = Thing('StickyNote')
    curl = lambda z: -0.016 * np.clip((0.020 - z) / 0.075, 0, 1) ** 1.8
    down = np.linspace(0.055, -0.055, 9)
    it.add(bar([(0, curl(z), z) for z in down], [(0.055, 0.0012)] * 9, 16, 8, smooth=1, ends=0.05), PAINT, (0.95, 0.66, 0.04))
    text = letters('KICK', 0.040).at(0, 0, 0.004) + letters('ME', 0.040).at(0, 0, -0.044)
    it.add(bent(sliced(text, down), lambda p: np.column_stack((p[:, 0], p[:, 1] + curl(p[:, 2]) - 0.0018, p[:, 2]))), PAINT, (0.02, 0.018, 0.022))
    it.solid((-0.055, -0.014, -0.055), (0.055, 0.003, 0.055))
    it.grip((0, -0.006, -0.040))
    it.portrait(14, 8)
    it.save(wear=0.2, dirt=0.4)


ALL = (dart, boomerang, ninja_star, bowling_ball, bouncy_ball, sticky_note)
