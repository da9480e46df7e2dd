"""More from the joke shop: what bites, bursts, stinks and rains."""
from kit.craft import *
from kit.materials import *
from kit.model import Material, Mesh
from kit.thing import Thing
from toys import BLUE, GILT, INK, PINK, RED, STEELS, TEAL, WHITE, YELLOW, rod


def blown(profile, sides=30, wave=None):
    """Turned without a corner."""
    return lathe([tuple(p) for p in np.maximum(spline(profile, 4), (0, -1))], 0, sides, wave)


def fish_bowl():
    """Its tenant comes out when it breaks."""
    it = Thing('FishBowl')
    inside = Mesh()     # of its own: only the glass breaks into splinters
    inside.add(lathe([(0, 0.004), *[tuple(p) for p in spline([(0.060, 0.008), (0.092, 0.040), (0.097, 0.080), (0.078, 0.118)], 4)], (0, 0.119)], 0,
                     30), CLEAR_GLASS, (0.25, 0.75, 0.95))
    for k in range(9):
        inside.add(ball(0.014, 10, 0.7).at(0.036 * math.cos(k * 2.4) * (k > 0), 0.036 * math.sin(k * 2.4), 0.016), *(PINK if k % 2 else TEAL))
    inside.add(bent(ball(0.026, 18), lambda p: p * (0.5, 1.0, 0.7)).at(0.01, 0, 0.065), POLISHED, (0.95, 0.25, 0.01))
    inside.add(slab([(-0.050, -0.018), (-0.020, -0.002), (-0.020, 0.004), (-0.050, 0.020), (-0.043, 0)], 0.004, 0.002, 0.003).at(0.01, 0, 0.065),
               POLISHED, (0.95, 0.40, 0.01))
    inside.add(hoop(0.064, 0.005, 30).at(0, 0, 0.143), *BLUE)
    it.part('inside', inside, (0, 0, 0))
    it.add(lathe([(0, 0.002), *[tuple(p) for p in spline([(0.050, 0.003), (0.095, 0.038), (0.100, 0.080), (0.080, 0.122), (0.062, 0.143)], 4)],
                  (0, 0.143)], 0, 30), CLEAR_GLASS, (0.80, 0.90, 0.92))
    it.breaks(12, seed=3)
    it.capsule((0, 0, 0), (0, 0, 0.145), 0.075)
    it.capsule((-0.098, 0, 0.070), (0.098, 0, 0.070), 0.055)    # as wide as it looks: fingers lie on the glass
    for hand, side in (('Left', -1), ('Right', 1)):     # it stands on the palm
        it.grip((0, -0.01, -0.030), thumb=(side, 0, 0), hands=(hand,))
    it.save(wear=0.1)


def goldfish():
    it = Thing('Goldfish')
    it.add(bent(ball(0.030, 40), lambda p: p * (0.45, 1.05, 0.72)), POLISHED, (0.95, 0.25, 0.01))
    it.add(slab([(-0.062, -0.024), (-0.024, -0.003), (-0.024, 0.004), (-0.062, 0.026), (-0.052, 0)], 0.005, 0.002, 0.003), POLISHED, (0.95, 0.42, 0.01))
    it.add(slab([(-0.012, 0.018), (0.012, 0.018), (-0.006, 0.036)], 0.004, 0.002, 0.003), POLISHED, (0.95, 0.42, 0.01))
    for x in (-0.0105, 0.0105):
        it.add(ball(0.0055, 10).at(x, 0.017, 0.005), *WHITE)
        it.add(ball(0.0035, 8).at(x * 1.35, 0.0185, 0.005), *INK)
    it.solid((-0.013, -0.045, -0.020), (0.013, 0.030, 0.020))
    it.grip((0, -0.010, -0.076))  # it would slip through a fist
    it.portrait(-72)
    it.save(wear=0.1)


def marble():
    it = Thing('Marble')
    it.add(ball(0.0185, 20), Material('marble', colour=(0.55, 0.85, 0.95), roughness=0.04, alpha=0.32))
    for turn, paint in ((0, PINK), (2.1, YELLOW), (4.2, BLUE)):  # a twist that goes through it
        twist = [(0.0055 * math.cos(turn + z * 4.4), 0.0055 * math.sin(turn + z * 4.4), z * 0.0145) for z in np.linspace(-1, 1, 15)]
        it.add(bar(twist, [(0.0012 + 0.0034 * math.cos(z * 1.45), 0.0016) for z in np.linspace(-1, 1, 15)], 8, smooth=1), *paint)
    it.ball((0, 0, 0), 0.018)
    it.grip((0, -0.006, -0.070))  # on thumb and forefinger, as one shoots it
    it.save(wear=0.1)


def marble_bag():
    """Tied at the neck, not very well."""
    it = Thing('MarbleBag')
    folds = lambda a, z: 1 + 0.05 * math.sin(a * 9) * min(1, max(0, z - 0.05) * 14)
    it.add(blown([(0, 0), (0.045, 0.003), (0.063, 0.030), (0.052, 0.068), (0.019, 0.096), (0.017, 0.104), (0.034, 0.130), (0.028, 0.131), (0, 0.106)],
                 36, folds), PAINT, (0.36, 0.02, 0.16))
    it.add(hoop(0.0195, 0.0045, 20).at(0, 0, 0.100), *GILT)
    for s in (-1, 1):
        it.add(bar([(s * 0.018, 0, 0.100), (s * 0.036, 0.006, 0.088), (s * 0.040, 0.010, 0.066)], 0.003, 8), *GILT)
        it.add(ball(0.006, 10).at(s * 0.040, 0.010, 0.062), *GILT)
    it.add(wrapped(letters('MARBLES', 0.019), 0.0652).at(0, 0, 0.022), *YELLOW)
    it.capsule((0, 0, 0), (0, 0, 0.13), 0.048)
    it.grip((0, 0, 0.10))
    it.save(wear=0.3)


def teeth():
    """`part.jaw` snaps, `part.key` is wound."""
    it = Thing('ChatteringTeeth')

    def half(up):
        out, arch = Mesh(), [(0.036 * math.cos(a), 0.044 * math.sin(a) - 0.01, 0) for a in np.linspace(-0.25, math.pi + 0.25, 14)]
        out.add(bar([(x, y, up * 0.012) for x, y, _ in arch], (0.010, 0.008), 10, 3), *RED)
        for a in np.linspace(0.05, math.pi - 0.05, 9):
            out.add(ball(0.0085, 12, 1.25).at(0.036 * math.cos(a), 0.044 * math.sin(a) - 0.01, 0), *WHITE)
        return out

    lower = half(-1)
    for piece in lower.pieces:
        piece.patch.points[:, 2] += 0.034
    it.whole.pieces += lower.pieces
    it.add(slab([(-0.026, 0.014), (0.016, 0.014), (0.016, 0.032), (-0.026, 0.032)], 0.050, 0.004, 0.006), *STEELS)
    for x in (-0.020, 0.020):
        it.add(ball(0.015, 14, 0.6).scaled(1, 1.6, 1).at(x, 0.006, 0.009), *YELLOW)
    jaw = half(1)
    for piece in jaw.pieces:
        piece.patch.points[:, 1] += 0.026
        piece.patch.points[:, 2] += 0.016
    it.part('part.jaw', jaw, (0, -0.026, 0.034))
    key = Mesh().add(rod((0, 0, 0), (0.020, 0, 0), 0.003), *GILT)
    for s in (-1, 1):
        key.add(hoop(0.008, 0.0028, 14).at(roll=90).at(yaw=90).at(0.024, 0, s * 0.009), *GILT)
    it.part('part.key', key, (0.026, -0.012, 0.024))
    it.solid((-0.045, -0.035, 0), (0.045, 0.042, 0.066))
    it.grip((0, -0.010, -0.026))
    it.portrait(180)
    it.save(wear=0.2)


def stink_bomb():
    """A small flask; what is in it comes out at `marker.mouth`, once `part.cork` is gone."""
    it = Thing('StinkBomb')
    it.add(blown([(0, 0), (0.028, 0.002), (0.042, 0.032), (0.030, 0.060), (0.013, 0.074), (0.012, 0.090), (0.017, 0.096), (0.015, 0.100), (0, 0.100)],
                 26), POLISHED, (0.16, 0.42, 0.02))
    it.part('part.cork', Mesh().add(lathe([(0, 0), (0.011, 0), (0.013, 0.020), (0, 0.022)], 0.002, 16), GRAIN, (0.80, 0.50, 0.25)), (0, 0, 0.096))
    it.add(wrapped(letters('PHEW!', 0.022), 0.0422).at(0, 0, 0.022), *YELLOW)
    it.marker('mouth', (0, 0, 0.12), (0, 0, 1))
    it.capsule((0, 0, 0), (0, 0, 0.118), 0.036)
    it.grip((0, 0, 0.04))
    it.save(wear=0.2)


def strongbox():
    """Three buttons on the front, `part.button.1` to `.3`, each with a marker of its own; a `part.lid` that hangs at the back."""
    it = Thing('Strongbox')
    for i, (wide, way) in enumerate(((0.20, 0.065), (0.13, 0.10), (0.20, 0.065), (0.13, 0.10))):
        it.add(slab([(-wide / 2, 0), (wide / 2, 0), (wide / 2, 0.10), (-wide / 2, 0.10)], 0.010, 0.003, 0.004).at(way - 0.005, 0, 0).at(yaw=i * 90 + 90), *TEAL)
    it.add(slab([(-0.065, 0), (0.065, 0), (0.065, 0.01), (-0.065, 0.01)], 0.20, 0.002, 0.003), *TEAL)
    for x in (-0.09, 0.09):
        for z in (0.014, 0.086):
            it.add(ball(0.006, 10).at(x, -0.065, z), *GILT)
    for i, x in enumerate((-0.052, 0, 0.052)):
        it.add(laid(lathe([(0, 0), (0.021, 0), (0.021, 0.006), (0, 0.006)], 0.002, 24), (x, -0.064, 0.042), -Y), *YELLOW)
        it.part(f'part.button.{i + 1}', Mesh().add(laid(lathe([(0, 0.004), (0.016, 0.004), (0.015, 0.013), (0, 0.017)], 0.003, 24), (0, 0, 0), -Y),
                                                   Material('button', colour=(0.60, 0.02, 0.02), roughness=0.3)), (x, -0.064, 0.042))
        it.marker(f'button.{i + 1}', (x, -0.085, 0.042), (0, -1, 0))
    it.add(letters('DO NOT PRESS', 0.020).at(0, -0.0656, 0.070), *WHITE)
    lid = Mesh().add(slab([(-0.132, 0), (0, 0), (0, 0.014), (-0.132, 0.014)], 0.204, 0.003, 0.005), *TEAL)
    lid.add(bar([(-0.03, -0.066, 0.012), (-0.026, -0.066, 0.030), (0.026, -0.066, 0.030), (0.03, -0.066, 0.012)], 0.004, 8), *GILT)
    it.part('part.lid', lid, (0, 0.066, 0.102))
    it.solid((-0.10, -0.065, 0), (0.10, 0.065, 0.099))
    it.grip((-0.10, 0, 0.05), hands=('Left',))
    it.grip((0.10, 0, 0.05), hands=('Right',))
    it.portrait(-20)
    it.save(wear=0.5)


def rain_stick():
    """Turned over it rains, they say."""
    it = Thing('RainStick')
    it.add(lathe([(0, 0), (0.018, 0), (0.020, 0.01), (0.019, 0.20), (0.020, 0.39), (0.018, 0.40), (0, 0.40)], 0.003, 20,
                 lambda a, z: 1 + 0.04 * math.cos(z * 140)), GRAIN, (0.45, 0.75, 0.35))
    for k, z in enumerate((0.03, 0.07, 0.30, 0.34, 0.37)):
        it.add(lathe([(0.0185, z), (0.0215, z + 0.002), (0.0215, z + 0.014), (0.0185, z + 0.016)], 0.001, 20), *(BLUE, WHITE, RED, WHITE, BLUE)[k])
    for s in (-1, 1):
        it.add(bar([(s * 0.02, 0, 0.36), (s * 0.035, 0, 0.33), (s * 0.034, 0, 0.27)], (0.007, 0.002), 8), *TEAL)
    it.capsule((0, 0, 0), (0, 0, 0.40), 0.020)
    it.grip((0, 0, 0.10))
    it.save(wear=0.4)


def trophy():
    """For whoever dares to take it."""
    it = Thing('Trophy')
    it.add(lathe([(0, 0), (0.050, 0), (0.050, 0.030), (0.040, 0.036), (0, 0.036)], 0.003, 28), *INK)
    it.add(blown([(0, 0.036), (0.027, 0.038), (0.010, 0.060), (0.012, 0.082), (0.044, 0.112), (0.056, 0.190), (0.052, 0.190), (0.040, 0.120), (0, 0.100)], 32), *GILT)
    for s in (-1, 1):
        it.add(bar([(s * 0.050, 0, 0.172), (s * 0.082, 0, 0.180), (s * 0.086, 0, 0.140), (s * 0.042, 0, 0.116)], 0.0045, 10), *GILT)
    it.add(wrapped(letters('LAST MAN', 0.014), 0.0503).at(0, 0, 0.008), *GILT)
    it.capsule((0, 0, 0), (0, 0, 0.19), 0.05)
    it.grip((0, 0, 0.075))
    it.save(wear=0.3)


def rat():
    """Knows everybody in the alley, and owes most of them money. It runs along y."""
    it = Thing('Rat')
    fur, belly, pink, black = (RUBBER, (0.15, 0.125, 0.112)), (RUBBER, (0.34, 0.29, 0.25)), (LEATHERY, (0.52, 0.20, 0.18)), (POLISHED, (0.006, 0.006, 0.008))
    back = [(0, -0.115, 0.040), (0, -0.085, 0.058), (0, -0.030, 0.070), (0, 0.035, 0.062), (0, 0.085, 0.056), (0, 0.125, 0.048), (0, 0.162, 0.038)]
    it.add(bar(back, [0.022, 0.048, 0.056, 0.046, 0.036, 0.030, 0.008], 16), *fur)
    it.add(bar([(0, -0.070, 0.040), (0, -0.020, 0.040), (0, 0.040, 0.038)], [0.034, 0.044, 0.034], 14), *belly)
    it.add(ball(0.0075, 10).at(0, 0.170, 0.038), *pink)
    it.add(bar([(0, -0.120, 0.040), (0.010, -0.175, 0.026), (-0.014, -0.235, 0.014), (0.010, -0.300, 0.012), (0.022, -0.345, 0.018)],
               [0.010, 0.008, 0.006, 0.004, 0.002], 10), *pink)
    for x in (-1, 1):
        it.add(laid(lathe([(0, 0), (0.019, 0.001), (0.022, 0.006), (0.016, 0.005), (0, 0.003)], 0.001, 16), (x * 0.028, 0.082, 0.096),
                    towards=(x * 0.35, 0.9, 0.1)), *pink)
        it.add(ball(0.0062, 10).at(x * 0.023, 0.121, 0.062), *black)
        for y, wide in ((0.062, 0.034), (-0.058, 0.044)):
            it.add(bar([(x * wide, y, 0.034), (x * (wide + 0.006), y + 0.010, 0.010), (x * (wide + 0.008), y + 0.034, 0.006)], [0.012, 0.008, 0.006], 8), *pink)
        for z in (0.034, 0.041):
            it.add(bar([(x * 0.010, 0.156, z), (x * 0.052, 0.168, z + (z - 0.036) * 4)], 0.0007, 4, smooth=1), *belly)
    it.grown(1.5)
    it.portrait(-60, 12)
    it.save(dirt=0.5)


ALL = (fish_bowl, goldfish, marble, marble_bag, teeth, stink_bomb, strongbox, rain_stick, trophy, rat)
