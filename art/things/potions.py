"""Drinks that do more than make one drunk: they shine by themselves, a little."""
import math

from kit.craft import *
from kit.materials import *
from kit.model import Material, Mesh
from kit.shapes import Shape, block
from kit.thing import Thing

WHITE, RED, DARK = (PAINT, (0.80, 0.76, 0.68)), (POLISHED, (0.55, 0.022, 0.018)), (PAINT, (0.02, 0.018, 0.022))
GILT, TIN_, CORK = (STEELY, (0.85, 0.52, 0.13)), (STEELY, (0.40, 0.42, 0.46)), (PAINT, (0.60, 0.38, 0.18))
PANE = (CLEAR_GLASS, (0.80, 0.92, 0.95))
WALL = 0.003


def gem(profile):
    """Six-sided, every ring turned against the one below: flat triangles like cut ice."""
    rings = []
    for r, z in profile:
        if r > 0.001:
            turn = round(z * 25) % 2 * math.pi / 6
            rings.append([(r * math.cos(a + turn), r * math.sin(a + turn), z) for a in np.linspace(0, 2 * math.pi, 6, endpoint=False)])
    return faceted(rings)


def vessel(it, outside, glass, level, liquid, sides=24, wave=None, edge=0.003, cut_=False):
    """A shell with a real inside, filled up to `level`; `outside` = (radius, height) from the foot to the rim."""
    (_, foot), (rim, high) = outside[0], outside[-1]
    inside = [(max(r - WALL, 0.0004), max(z, foot + 0.006)) for r, z in outside if r > WALL][1:]
    turned = gem if cut_ else lambda profile, soft=edge: lathe(profile, soft, sides, wave)
    it.add(turned([(0, foot), *outside, *([] if cut_ else inside[::-1]), (0, foot + 0.006)]), *glass)
    wet = [(max(r - 0.0012, 0.0003), z + 0.0006) for r, z in inside]
    radii, heights = zip(*wet)
    top = np.interp(level, heights, radii)
    if cut_:  # smooth within its facets
        wet = [(r * 0.93, z) for r, z in wet]
        turned, top = (lambda profile: lathe(profile, 0.0015, 40)), top * 0.93
    body = turned([(0, wet[0][1]), *[(r, z) for r, z in wet if z < level - 0.002], (top, level), (0, level)])
    it.liquid(body, *liquid, bottom=wet[0][1])
    wet_ = it.nodes[-1].mesh
    for piece in wet_.pieces:  # paler towards the top
        up = piece.patch.points[:, 2:] / max(level - wet[0][1], 0.01)
        piece.tint = np.clip(np.array(piece.tint) * (0.35 + 0.65 * up ** 0.8), 0, 1)
    if not liquid[0].emission:
        return
    random, pearl = np.random.default_rng(len(it.name)), Material(f'{liquid[0].name}.pearls', colour=tuple(0.45 + 0.55 * c for c in liquid[0].colour),
        emission=1.0, roughness=0.3)
    pearls = Shape()
    for i in range(22):
        z, a, size = random.uniform(foot + 0.015, level - 0.006), i * 2.39996, random.uniform(0.0012, 0.0036)
        out = float(np.interp(z, heights, radii)) * (0.88 if cut_ else 1) - size * 0.55
        pearls += ball(size, 8).at(out * math.cos(a), out * math.sin(a), z - wet[0][1])
    wet_.add(pearls, pearl)


def champagne():
    """Shaken long enough, its cork (`jatBullet`) flies and it sprays out of `marker.muzzle`."""
    it = Thing('ChampagneBottle')
    outside = [(0.030, 0), (0.044, 0.003), (0.046, 0.010), (0.046, 0.150), (0.041, 0.185), (0.027, 0.225), (0.0175, 0.255), (0.0150, 0.305),
               (0.0150, 0.325), (0.0175, 0.327), (0.0175, 0.336), (0.0150, 0.338)]
    vessel(it, outside, (BOTTLE_GLASS, (0.02, 0.10, 0.035)), 0.240, (LIQUID, (0.025, 0.085, 0.015)), 26)
    foil = [(0.0190, 0.244), (0.0215, 0.245), (0.0168, 0.270), (0.0163, 0.322), (0.0155, 0.323), (0.0155, 0.270)]
    it.add(lathe([*foil, foil[0]], 0.0006, 26, lambda a, z: 1 + 0.012 * math.sin(a * 9 + z * 300)), *GILT)
    it.add(lathe([(0.0462, 0.050), (0.0470, 0.0505), (0.0470, 0.1395), (0.0462, 0.140), (0.0462, 0.050)], 0.0002, 26), *WHITE)
    for z in (0.054, 0.133):
        it.add(lathe([(0.0468, z), (0.0475, z + 0.0004), (0.0475, z + 0.0030), (0.0468, z + 0.0034), (0.0468, z)], 0.0002, 26), *GILT)
    it.breaks(12, seed=4, stretch=(1, 1, 0.6))
    print_ = Mesh()
    for yaw in (90, -90):
        print_.add(wrapped(letters('Bubbly', 0.034, LOBSTER), 0.0474).at(0, 0, 0.086, yaw=yaw), *RED)
        print_.add(wrapped(letters('AIM AWAY FROM GROOM', 0.0068), 0.0474).at(0, 0, 0.070, yaw=yaw), *DARK)
    it.part('part.print', print_)
    cork = Mesh().add(lathe([(0, -0.016), (0.0105, -0.016), (0.0115, 0.0), (0.0165, 0.004), (0.0185, 0.012), (0.0175, 0.024), (0.010, 0.030),
                             (0, 0.031)], 0.002, 18), *CORK)
    for i in range(4):
        a = i * math.pi / 2
        cork.add(bar([(0.0195 * math.cos(a), 0.0195 * math.sin(a), -0.010), (0.0200 * math.cos(a), 0.0200 * math.sin(a), 0.012),
                      (0.0150 * math.cos(a), 0.0150 * math.sin(a), 0.029), (0.003 * math.cos(a), 0.003 * math.sin(a), 0.0335)], 0.0011, 5), *TIN_)
    cork.add(hoop(0.0196, 0.0013, 20, 5).at(0, 0, -0.010), *TIN_).add(lathe([(0, 0.031), (0.0095, 0.031), (0.0100, 0.0335), (0, 0.0345)], 0.001, 16), *RED)
    it.part('jatBullet', cork, (0, 0, 0.338))
    it.marker('pour', (0, 0, 0.340))
    it.marker('muzzle', (0, 0, 0.340), towards=(0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.235), 0.046)
    it.capsule((0, 0, 0.22), (0, 0, 0.355), 0.018)
    it.grip((0, 0, 0.105))
    it.portrait(-82, 0, 14)
    it.save(wear=0.4)


def potion(name, outside, level, colour, dress, sides=26, wave=None, cork=True, glass=PANE, edge=0.003, grip=None, cut_=False):
    """Magic shines by itself, a little. `dress` adds what one tells it by."""
    it = Thing(name)
    shine = Material(f'magic.{name}', colour=colour, emission=0.75, roughness=0.3)
    vessel(it, outside, glass, level, (shine, (1, 1, 1)), sides, wave, edge, cut_)
    rim, high = outside[-1]
    stopper = Mesh()
    if cork:
        stopper.add(lathe([(0, -0.014), (rim - WALL - 0.0006, -0.014), (rim - 0.0012, 0.002), (rim + 0.001, 0.012), (rim - 0.001, 0.017), (0, 0.018)], 0.002, 16), *CORK)
    dress(it, stopper, high)
    it.part('part.cork', stopper, (0, 0, high))
    it.marker('pour', (0, 0, high))
    low, widest = outside[1][1], max(r for r, _ in outside)
    it.capsule((0, 0, 0), (0, 0, high), widest * 0.9)
    it.grip(grip or (0, 0, high * 0.36))
    it.save(wear=0.4, dirt=0.7)


def freeze_potion():
    """Six-sided ice with icicles round its neck."""
    ice = (POLISHED, (0.62, 0.85, 0.95))

    def dress(it, stopper, high):
        for i in range(11):
            a, long = i * 2 * math.pi / 11, 0.026 + 0.016 * ((i * 7) % 5) / 4
            it.add(laid(lathe([(0, 0), (0.0062, 0), (0.0048, long * 0.5), (0.0006, long), (0, long)], 0.001, 8),
                        (0.0250 * math.cos(a), 0.0250 * math.sin(a), 0.146), (0.12 * math.cos(a), 0.12 * math.sin(a), -1)), *ice)
        it.add(lathe([(0.017, 0.140), (0.028, 0.140), (0.031, 0.148), (0.025, 0.157), (0.017, 0.159), (0.017, 0.140)], 0.004, 22,
                     lambda a, z: 1 + 0.06 * math.sin(a * 5)), *WHITE)
        it.breaks(12, seed=4)
        for i in range(3):
            stopper.add(bar([(-0.026, 0, 0), (0, 0, 0), (0.026, 0, 0)], 0.0030, 8, smooth=1, ends=0.9).at(roll=i * 60).at(0, 0, 0.044), *ice)
            for s in (-1, 1):
                for b in (-1, 1):
                    stopper.add(bar([(s * 0.014, 0, 0), (s * 0.022, 0, b * 0.009)], 0.0022, 6, smooth=1, ends=0.9).at(roll=i * 60).at(0, 0, 0.044), *ice)
        it.portrait(0, 0, 8)
    potion('FreezePotion', [(0.034, 0), (0.038, 0.004), (0.055, 0.040), (0.058, 0.080), (0.040, 0.120), (0.0200, 0.142), (0.0190, 0.150),
                            (0.0190, 0.168)], 0.100, (0.10, 0.62, 1.0), dress, cut_=True)


def slow_potion():
    """Time is a glass of something violet."""
    def dress(it, stopper, high):
        for z in (-0.002, high - 0.016):
            it.add(lathe([(0.016 if z > 0 else 0, z), (0.050, z), (0.053, z + 0.006), (0.050, z + 0.013), (0.016 if z > 0 else 0, z + 0.013),
                          *([(0.016, z)] if z > 0 else [])], 0.003, 26), *GILT)
        for i in range(3):
            a = i * 2 * math.pi / 3 + 0.5 + math.pi
            it.add(lathe([(0, 0.008), (0.0045, 0.008), (0.0032, 0.04), (0.0058, 0.095), (0.0032, 0.15), (0.0045, 0.184), (0, 0.184)], 0.001,
                         10).at(0.046 * math.cos(a), 0.046 * math.sin(a), 0), *GILT)
        it.breaks(12, seed=4)
        it.portrait(0, 0, 0)
    potion('SlowPotion', [(0.030, 0.010), (0.042, 0.016), (0.043, 0.050), (0.034, 0.078), (0.011, 0.096), (0.034, 0.114), (0.042, 0.142),
                          (0.040, 0.168), (0.018, 0.184), (0.016, 0.190), (0.016, 0.202)], 0.150, (0.42, 0.06, 1.0), dress)


def strong_potion():
    """A red punch with a glove as its stopper."""
    glove, lace = (POLISHED, (0.62, 0.02, 0.018)), WHITE

    def dress(it, stopper, high):
        it.breaks(12, seed=4)
        it.part('part.print', Mesh().add(Shape(p for yaw in (0, 180) for p in wrapped(letters('POW', 0.040), 0.0468).at(0, 0, 0.034, yaw=yaw)), *WHITE))
        stopper.add(lathe([(0, -0.012), (0.0150, -0.012), (0.0170, 0.0), (0.0235, 0.004), (0.0245, 0.026), (0.0200, 0.030), (0, 0.030)], 0.004, 20), *lace)
        stopper.add(bar([(0, 0.002, 0.022), (0, 0.000, 0.045), (0, -0.004, 0.070), (0, -0.010, 0.088)],
                        [(0.020, 0.020), (0.032, 0.027), (0.036, 0.033), (0.030, 0.029)], 16, 2.5, ends=0.75), *glove)
        stopper.add(bar([(0.026, -0.014, 0.036), (0.037, -0.022, 0.056), (0.030, -0.030, 0.074)], [0.012, 0.0135, 0.0115], 12, ends=0.95), *glove)
        it.portrait(8, 0, 8)
    potion('StrongPotion', [(0.040, 0), (0.045, 0.004), (0.0455, 0.012), (0.0455, 0.085), (0.040, 0.100), (0.022, 0.110), (0.0195, 0.116),
                            (0.0195, 0.128)], 0.094, (1.0, 0.035, 0.02), dress, cork=False)


def mini_potion():
    """So small that its label is the larger half."""
    def dress(it, stopper, high):
        it.add(hoop(0.0140, 0.0016, 16, 5).at(0, 0, 0.0590), *RED)
        it.add(bar([(0, -0.0135, 0.059), (0.010, -0.022, 0.054), (0.018, -0.0285, 0.049)], 0.0012, 5), *RED)
        tag = slab([(-0.030, -0.040), (0.030, -0.040), (0.030, 0.006), (0.020, 0.016), (-0.020, 0.016), (-0.030, 0.006)], 0.0020, 0.0005, 0.003)
        tag = tag.moved(((0, 1, 0), (1, 0, 0), (0, 0, 1)), (0, 0, 0))
        place = lambda shape: shape.at(0.030, -0.0330, 0.040, yaw=14, pitch=-6, roll=7)
        it.add(place(tag), *WHITE)
        it.add(place(hoop(0.0040, 0.0012, 12, 5).at(0, -0.0010, 0.0085, pitch=90)), *GILT)
        it.breaks(8, seed=4)
        print_ = Mesh().add(place(letters('SIP', 0.026).at(0, -0.0014, -0.024)), *RED)
        it.part('part.print', print_.add(place(letters('ONE. ONLY.', 0.0075).at(0, -0.0014, -0.036)), *DARK))
        it.portrait(0, 0, 0)
    potion('MiniPotion', [(0.018, 0), (0.026, 0.004), (0.031, 0.020), (0.026, 0.038), (0.013, 0.050), (0.0115, 0.056), (0.0115, 0.064),
                          (0.0130, 0.066), (0.0130, 0.070)], 0.036, (0.08, 1.0, 0.10), dress, 22, grip=(0, 0, -0.008))


def giant_potion():
    """Grows upwards, like whoever drinks it."""
    def dress(it, stopper, high):
        arrow = [(0, 0.5), (0.42, 0.06), (0.18, 0.06), (0.18, -0.5), (-0.18, -0.5), (-0.18, 0.06), (-0.42, 0.06)]
        it.part('part.print', Mesh().add(Shape(p for yaw in (0, 180) for p in wrapped(sign([(a * 0.090, b * 0.090) for a, b in arrow]),
            0.0712).at(0, 0, 0.170, yaw=yaw)), *RED))
        it.add(lathe([(0, -0.004), (0.040, -0.004), (0.044, 0.004), (0.036, 0.014), (0.030, 0.016), (0, 0.016)], 0.003, 24), *GILT)
        for s in (-1, 1):
            it.add(bar([(s * 0.066, 0, 0.205), (s * 0.094, 0, 0.212), (s * 0.098, 0, 0.180), (s * 0.078, 0, 0.140), (s * 0.062, 0, 0.132)], 0.0068, 10), *GILT)
        it.breaks(14, seed=4)
        stopper.add(lathe([(0, 0.016), (0.026, 0.016), (0.030, 0.022), (0.026, 0.028), (0, 0.030)], 0.003, 20), *GILT)
        stopper.add(ball(0.021, 16).at(0, 0, 0.046), *GILT)
        it.portrait(0, 0, 0)
    potion('GiantPotion', [(0.030, 0.010), (0.034, 0.014), (0.040, 0.060), (0.056, 0.120), (0.070, 0.170), (0.068, 0.205), (0.050, 0.228),
                           (0.028, 0.240), (0.025, 0.248), (0.025, 0.262)], 0.205, (1.0, 0.50, 0.01), dress, 28, grip=(0, 0, 0.070))


def surprise_potion():
    """Nobody knows, not even the die on top of it."""
    die = (POLISHED, (0.80, 0.76, 0.68))

    def dress(it, stopper, high):
        it.part('part.print', Mesh().add(Shape(p for yaw in (0, 180) for p in wrapped(letters('?', 0.070, LOBSTER), 0.0588).at(0, 0, 0.034, yaw=yaw)), *WHITE))
        it.add(hoop(0.0205, 0.0022, 20, 6).at(0, 0, 0.122), *GILT)
        it.breaks(12, seed=4)
        turned = lambda shape: shape.at(0, 0, 0.040, yaw=25, pitch=35, roll=45)
        stopper.add(lathe([(0, 0.016), (0.010, 0.016), (0.008, 0.026), (0, 0.026)], 0.001, 12), *GILT)
        stopper.add(turned(block((-0.019, -0.019, -0.019), (0.019, 0.019, 0.019), 0.005)), *die)
        pips = {(0, 0, 1): [(0, 0)], (0, 0, -1): [(a, b) for a in (-1, 1) for b in (-1, 0, 1)], (1, 0, 0): [(-1, -1), (1, 1)],
                (-1, 0, 0): [(a, b) for a in (-1, 1) for b in (-1, 1)] + [(0, 0)], (0, 1, 0): [(-1, -1), (0, 0), (1, 1)],
                (0, -1, 0): [(a, b) for a in (-1, 1) for b in (-1, 1)]}
        for (x, y, z), dots in pips.items():
            for a, b in dots:
                place = (x * 0.0185 or a * 0.010, y * 0.0185 or (a if x else b) * 0.010, z * 0.0185 or b * 0.010)
                stopper.add(turned(ball(0.0036, 8).at(*place)), *DARK)
        it.portrait(0, 0, 4)
    potion('SurprisePotion', [(0.026, 0), (0.034, 0.003), (0.054, 0.030), (0.0588, 0.055), (0.054, 0.082), (0.034, 0.106), (0.0205, 0.116),
                              (0.0185, 0.124), (0.0185, 0.140)], 0.092, (1.0, 0.10, 0.55), dress)


ALL = (champagne, freeze_potion, slow_potion, strong_potion, mini_potion, giant_potion, surprise_potion)
