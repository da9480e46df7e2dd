"""What people take along, and what they have to leave behind."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Mesh, Node
from kit.shapes import block
from kit.thing import Thing

STEEL, DARK, BLACK = (STEELY, (0.36, 0.38, 0.41)), (STEELY, (0.10, 0.11, 0.13)), (RUBBER, (0.02, 0.02, 0.024))
YELLOW, GREY = (POLISHED, (0.86, 0.50, 0.015)), (PAINT, (0.22, 0.25, 0.29))
CLOTHES = ((0.75, 0.06, 0.05), (0.88, 0.86, 0.80), (0.05, 0.22, 0.52), (0.92, 0.45, 0.55), (0.10, 0.42, 0.30))


def suitcase(name, tint, seed):
    """A hard shell with ribs, and what somebody thought he would need: that lies in its pieces."""
    it, shell, lighter = Thing(name), (POLISHED, tint), (POLISHED, tuple(min(1, c * 1.35 + 0.02) for c in tint))
    w, d, low, high = 0.235, 0.135, 0.055, 0.66
    it.add(block((-w, -d, low), (w, d, high), 0.045), *shell)
    it.add(block((-w - 0.004, -0.010, low - 0.004), (w + 0.004, 0.010, high + 0.004), 0.004), *DARK)
    for side in (-1, 1):
        for x in (-0.155, -0.078, 0, 0.078, 0.155):
            it.add(block((x - 0.020, side * d - 0.006, low + 0.06), (x + 0.020, side * d + 0.006, high - 0.06), 0.006), *lighter)
        for x in (-w + 0.045, w - 0.045):
            it.add(laid(lathe([(0, -0.014), (0.030, -0.014), (0.030, 0.014), (0, 0.014)], 0.004, 12), (x, side * (d - 0.035), 0.030), (1, 0, 0)), *BLACK)
            it.add(block((x - 0.018, side * (d - 0.035) - 0.014, 0.036), (x + 0.018, side * (d - 0.035) + 0.014, low + 0.01), 0.004), *DARK)
    it.add(bar([(-0.085, 0, high), (-0.080, 0, high + 0.045), (0.080, 0, high + 0.045), (0.085, 0, high)], (0.010, 0.008), 8, 3), *DARK)
    it.add(bar([(w, 0, 0.275), (w + 0.045, 0, 0.280), (w + 0.045, 0, 0.440), (w, 0, 0.445)], (0.010, 0.008), 8, 3), *DARK)
    for x in (-0.14, 0.14):
        it.add(block((x - 0.024, d - 0.002, 0.44), (x + 0.024, d + 0.010, 0.50), 0.004), *STEEL)
    it.add(block((-0.09, d + 0.004, 0.28), (0.05, d + 0.009, 0.36), 0.002), *YELLOW)
    it.add(letters('FRAGILE', 0.028).at(yaw=180).at(-0.02, d + 0.0105, 0.32), *BLACK)
    it.breaks(7, inside=GREY, seed=seed)
    pack(it.nodes[-1], seed)
    it.solid((-w, -d, 0), (w, d, high))
    it.grip((0, 0, high + 0.045), thumb=(1, 0, 0), forearm=(0, 0, -1))
    it.grip((w + 0.045, 0, 0.36), thumb=(0, 0, 1), forearm=(-1, 0, 0), name='Side')
    it.portrait(-150, -8)
    it.save(wear=0.8, dirt=0.6)


def pack(pieces, seed):
    """Shirts, socks and underpants: each a piece that flies like the shell."""
    random = np.random.default_rng(seed + 70)
    socks, pants = [(-0.03, 0.10), (0.03, 0.10), (0.032, 0.0), (0.085, -0.03), (0.08, -0.065), (-0.02, -0.06), (-0.035, 0.0)], [(-0.13, 0.06),
        (0.13, 0.06), (0.135, -0.03), (0.04, -0.02), (0, -0.07), (-0.04, -0.02), (-0.135, -0.03)]
    shirt = [(-0.05, 0.14), (0.05, 0.14), (0.17, 0.08), (0.14, 0.01), (0.09, 0.04), (0.09, -0.15), (-0.09, -0.15), (-0.09, 0.04), (-0.14, 0.01), (-0.17, 0.08)]
    for i, outline in enumerate((shirt, pants, socks, shirt, socks, pants)):
        cloth = bent(slab([(x, y) for x, y in outline[::-1]], 0.012, 0.004, 0.012), lambda p: p + np.array((0, 0.03, 0)) * np.sin(p[..., :1] * 24))
        pieces.add(Node(f'piece.{len(pieces.children):02}', Mesh().add(cloth, LEATHERY, CLOTHES[(i + seed) % len(CLOTHES)]),
                        (0, random.uniform(-0.08, 0.08), 0.16 + i * 0.08)))


def case():
    suitcase('Suitcase', (0.82, 0.42, 0.02), 1)


def case_teal():
    suitcase('SuitcaseTeal', (0.02, 0.26, 0.30), 2)


def case_red():
    suitcase('SuitcaseRed', (0.48, 0.03, 0.05), 3)


def barrier_post():
    """Keeps people in line. Heavy at one end."""
    it = Thing('BarrierPost')
    it.add(lathe([(0, 0), (0.165, 0), (0.165, 0.016), (0.060, 0.040), (0.030, 0.046), (0, 0.046)], 0.005, 26), *DARK)
    it.add(lathe([(0, 0.04), (0.026, 0.04), (0.026, 0.90), (0, 0.90)], 0.003, 16), *STEEL)
    it.add(lathe([(0, 0.88), (0.040, 0.88), (0.040, 0.985), (0.028, 1.0), (0, 1.0)], 0.005, 18), *YELLOW)
    it.add(lathe([(0.0265, 0.60), (0.0275, 0.60), (0.0275, 0.66), (0.0265, 0.66)], 0.0003, 16), *YELLOW)
    it.marker('ribbon', (0, 0, 0.94))
    it.solid((-0.13, -0.13, 0), (0.13, 0.13, 0.04))
    it.capsule((0, 0, 0.03), (0, 0, 1.0), 0.032)
    it.grip((0, 0, 0.74))
    it.portrait(20, -6)
    it.save(wear=0.7, dirt=0.5)


def security_tray():
    """Shallow, grey, and full of what makes detectors cry: keys, coins, a belt, a watch, somebody's teeth."""
    it, loose = Thing('SecurityTray'), []
    w, d, h = 0.27, 0.19, 0.085
    it.add(block((-w, -d, 0), (w, d, 0.012), 0.004), *GREY)
    for side in (-1, 1):
        it.add(block((side * w, -d, 0), (side * (w - 0.012), d, h), 0.004), *GREY)
        it.add(block((-w, side * d, 0), (w, side * (d - 0.012), h), 0.004), *GREY)
        it.add(block((side * w - 0.014, -d - 0.012, h - 0.008), (side * w + 0.014, d + 0.012, h + 0.004), 0.004), *GREY)
        it.add(block((-w - 0.012, side * d - 0.014, h - 0.008), (w + 0.012, side * d + 0.014, h + 0.004), 0.004), *GREY)

    it.add(letters('17', 0.055).at(0.16, -d - 0.0012, 0.014) + letters('17', 0.055).at(yaw=180).at(-0.16, d + 0.0012, 0.014), PAINT, (0.90, 0.62, 0.05))
    random = np.random.default_rng(17)
    for _ in range(26):  # what has slid about in it
        x, y, a, long = random.uniform(-0.2, 0.2), random.uniform(-0.13, 0.13), random.uniform(0, 360), random.uniform(0.02, 0.09)
        it.add(block((-long, -0.0009, 0), (long, 0.0009, 0.0006)).at(yaw=a).at(x, y, 0.0121), PAINT, (0.52, 0.53, 0.55))

    def thing(name, at, *shapes):
        mesh = Mesh()
        for shape, paint in shapes:
            mesh.add(shape, *paint)
        loose.append(it.part(f'loose.{name}', mesh, at))
    thing('keys', (-0.17, 0.08, 0.016), (hoop(0.026, 0.003).at(0, 0, 0.003), STEEL),
          *((slab([(-0.007, 0), (0.007, 0), (0.007, 0.055), (0, 0.062), (-0.007, 0.055)], 0.004, 0.001).at(pitch=90).at(0, 0.02, 0.003).at(yaw=a),
             (STEELY, (0.72, 0.50, 0.16))) for a in (-25, 10, 48)))
    thing('watch', (0.16, 0.09, 0.016), (lathe([(0, 0), (0.024, 0), (0.024, 0.010), (0, 0.012)], 0.002, 18), (STEELY, (0.80, 0.55, 0.15))),
          (block((-0.010, -0.09, 0), (0.010, 0.09, 0.005), 0.002), BLACK))
    thing('belt', (0.0, -0.06, 0.018), (bar([(0.055 * math.cos(a) * (1 - a * 0.04), 0.055 * math.sin(a) * (1 - a * 0.04),
                                              0.018) for a in np.linspace(0, 11, 40)], (0.0025, 0.018), 6, 3), (LEATHERY, (0.22, 0.09, 0.035))),
          (block((0.040, -0.006, 0), (0.075, 0.006, 0.040), 0.003), STEEL))
    thing('teeth', (-0.12, -0.09, 0.016), (bar([(0.030 * math.cos(a), 0.036 * math.sin(a), 0.008) for a in np.linspace(0, math.pi, 14)],
                                               (0.009, 0.008), 8, 3), (POLISHED, (0.80, 0.24, 0.26))),
          *((block((-0.005, -0.005, 0.012), (0.005, 0.005, 0.026), 0.002).at(0.030 * math.cos(a), 0.036 * math.sin(a), 0),
             (POLISHED, (0.86, 0.82, 0.70))) for a in np.linspace(0.15, math.pi - 0.15, 8)))
    thing('phone', (0.10, -0.10, 0.016), (block((-0.035, -0.07, 0), (0.035, 0.07, 0.010), 0.005), BLACK),
          (block((-0.030, -0.062, 0.010), (0.030, 0.062, 0.0108)), (POLISHED, (0.03, 0.09, 0.16))))
    for i, (x, y) in enumerate(((0.02, 0.09), (0.05, 0.11), (0.035, 0.07), (-0.04, 0.12))):
        thing(f'coin{i}', (x, y, 0.014), (lathe([(0, 0), (0.013, 0), (0.013, 0.003), (0, 0.003)], 0.0005, 14),
                                          (STEELY, (0.78, 0.56, 0.18) if i % 2 else (0.60, 0.60, 0.62))))
    it.solid((-w, -d, 0), (w, d, 0.02))
    for side in (-1, 1):
        it.solid((side * w, -d, 0), (side * (w - 0.02), d, h))
        it.solid((-w, side * d, 0), (w, side * (d - 0.02), h))
    it.grip((-w, 0, h - 0.01), thumb=(0, 1, 0), forearm=(1, 0, 0), hands=('Left',))
    it.grip((w, 0, h - 0.01), thumb=(0, 1, 0), forearm=(-1, 0, 0), hands=('Right',))
    it.portrait(14, 34)
    it.save(wear=0.6, dirt=0.5)


def luggage_trolley():
    """Somebody only wanted to ask the way. What lies on it are cases like all others."""
    it = Thing('LuggageTrolley')
    rod = lambda path, r=0.013, smooth=3: it.add(bar(path, r, 8, smooth=smooth, ends=0.2), *STEEL)
    it.add(block((-0.30, -0.44, 0.150), (0.30, 0.50, 0.172), 0.008), *DARK)
    for x in np.linspace(-0.24, 0.24, 7):
        it.add(block((x - 0.016, -0.42, 0.170), (x + 0.016, 0.48, 0.178), 0.003), *STEEL)
    rod([(-0.30, 0.50, 0.165), (-0.30, 0.52, 0.225), (0.30, 0.52, 0.225), (0.30, 0.50, 0.165)])
    for s in (-1, 1):
        rod([(s * 0.28, 0.47, 0.150), (s * 0.29, -0.40, 0.150), (s * 0.29, -0.455, 0.240), (s * 0.27, -0.475, 0.700), (s * 0.26, -0.56, 0.985)], 0.016)
        it.add(laid(lathe([(0, 0), (0.024, 0), (0.024, 0.014), (0.016, 0.020), (0, 0.020)], 0.004, 16), (s * 0.262, -0.56, 0.985), (s, 0, 0)), *YELLOW)
    for z in (0.30, 0.44, 0.58):
        rod([(-0.28, -0.465, z), (0.28, -0.465, z)], 0.010, 1)
    rod([(-0.268, -0.56, 0.985), (0.268, -0.56, 0.985)], 0.012, 1)
    it.add(bar([(-0.245, -0.56, 0.985), (0.245, -0.56, 0.985)], 0.020, 14, smooth=1, ends=0.2), *BLACK)
    it.add(block((-0.20, -0.500, 0.700), (0.20, -0.482, 0.860), 0.006), *YELLOW)
    it.add(letters('THIS WAY', 0.055).at(0, -0.5015, 0.772), *BLACK)
    it.add(letters('OR THE OTHER', 0.030).at(0, -0.5015, 0.725), *BLACK)
    for i, (x, y) in enumerate(((-0.245, -0.36), (0.245, -0.36), (-0.245, 0.40), (0.245, 0.40))):
        for s in (-1, 1):
            it.add(block((x + s * 0.024 - 0.004, y - 0.020, 0.055), (x + s * 0.024 + 0.004, y + 0.020, 0.155), 0.002), *DARK)
        tyre = lathe([(0, -0.015), (0.040, -0.016), (0.066, -0.013), (0.066, 0.013), (0.040, 0.016), (0, 0.015)], 0.005, 18)
        hub = lathe([(0, -0.018), (0.028, -0.018), (0.028, 0.018), (0, 0.018)], 0, 8)
        wheel = Mesh().add(laid(tyre, (0, 0, 0), (1, 0, 0)), *BLACK).add(laid(hub, (0, 0, 0), (1, 0, 0)), *YELLOW)
        it.part(f'part.wheel.{i}', wheel, (x, y, 0.066))
        it.ball((x, y, 0.066), 0.066)
    it.solid((-0.30, -0.44, 0.140), (0.30, 0.50, 0.178))
    it.solid((-0.30, 0.505, 0.150), (0.30, 0.535, 0.238))
    it.solid((-0.29, -0.485, 0.178), (0.29, -0.450, 0.860))
    it.solid((-0.26, -0.58, 0.965), (0.26, -0.54, 1.005))
    for hand, s in (('Left', -1), ('Right', 1)):
        it.grip((s * 0.15, -0.56, 0.985), thumb=(-s, 0, 0), hands=(hand,))
    it.portrait(150, 0)
    it.save(wear=0.5, dirt=0.6)


ALL = [case, case_teal, case_red, barrier_post, security_tray, luggage_trolley]
