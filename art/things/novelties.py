"""A box that plays, a ring that saves lives, and a machine with an opinion on litter."""
from kit.craft import *
from kit.materials import *
from kit.model import Material, Mesh
from kit.thing import Thing
from toys import DARK, GILT, GREEN, INK, PINK, STEELS, WHITE, YELLOW, rod


def music_box():
    """A `part.lid` that hangs at the back, a `part.stage` below it that comes up with whoever stands on `marker.figure`, a `part.key` at the side."""
    it = Thing('MusicBox')
    half, high = 0.080, 0.075
    for i in range(4):
        it.add(slab([(-half, 0.006), (half, 0.006), (half, high), (-half, high)], 0.010, 0.003, 0.004).at(half - 0.005, 0, 0).at(yaw=i * 90), *PINK)
        it.add(lathe([(0, 0), (0.0105, 0), (0.013, 0.010), (0.009, 0.016), (0, 0.016)], 0.002, 14).at(half - 0.010, half - 0.010, -0.008).at(yaw=i * 90), *GILT)
        for z in (0.013, high - 0.006):
            it.add(rod((half + 0.0004, -half + 0.004, z), (half + 0.0004, half - 0.004, z), 0.0022, 6).at(yaw=i * 90), *GILT)
        heart = [(0.022 * math.sin(t) ** 3, 0.0014 * (13 * math.cos(t) - 5 * math.cos(2 * t) - 2 * math.cos(3 * t) - math.cos(4 * t))
                  + 0.044) for t in np.linspace(0, 2 * math.pi, 26)[:-1]]
        it.add(slab(heart, 0.0014, 0, 0).at(half + 0.0006, 0, 0).at(yaw=i * 90), *(GILT if i % 2 else WHITE))
    it.add(slab([(-half, 0.004), (half, 0.004), (half, 0.012), (-half, 0.012)], half * 2, 0.002, 0.002), *PINK)
    lid = Mesh().add(slab([(-half * 2, 0), (0, 0), (0, 0.012), (-half * 2, 0.012)], half * 2 + 0.004, 0.003, 0.005), *PINK)
    lid.add(slab([(-half * 2 + 0.012, -0.0012), (-0.012, -0.0012), (-0.012, 0.0006), (-half * 2 + 0.012, 0.0006)], half * 2 - 0.024, 0, 0),
            Material('mirror', colour=(0.75, 0.80, 0.85), roughness=0.06, metal=1.0))
    for r in (0.020, 0.034):
        lid.add(hoop(r, 0.0016, 26).at(0, -half, 0.0125), *GILT)
    lid.add(ball(0.007, 12).at(0, -half, 0.015), *GILT)
    it.part('part.lid', lid, (0, half, high + 0.001))
    stage = Mesh().add(lathe([(0, 0), (0.046, 0), (0.048, 0.003), (0.048, 0.007), (0.044, 0.010), (0, 0.010)], 0.002, 30), *GILT)
    stage.add(lathe([(0, 0.0096), (0.041, 0.0096), (0.041, 0.0112), (0, 0.0112)], 0.0006, 28), RUBBER, (0.25, 0.01, 0.04))
    it.part('part.stage', stage, (0, 0, 0.014))
    key = Mesh().add(rod((0, 0, 0), (0.018, 0, 0), 0.0035), *STEELS)
    for z in (-0.011, 0.011):
        key.add(hoop(0.010, 0.0028, 16).at(roll=90).at(yaw=90).at(0.022, 0, z), *STEELS)
    it.part('part.key', key, (half, -0.030, 0.040))
    it.marker('figure', (0, 0, 0.026))
    it.marker('notes', (0, 0, high + 0.02), (0, 0, 1))
    it.solid((-half, -half, -0.008), (half, half, high + 0.012))
    it.grip((0, -half + 0.008, 0.03))
    it.portrait(28, 6)
    it.save(wear=0.4)


def lifebuoy():
    """Lies flat. Whoever has it on has its middle round his chest."""
    it = Thing('Lifebuoy')
    ring, thick = 0.235, 0.062
    def arc(a, b, fat=1.0):
        path = [(ring * math.cos(t), ring * math.sin(t), thick * 0.75) for t in np.linspace(math.radians(a), math.radians(b), 12)]
        return bar(path, [(thick * fat, thick * 0.75 * fat)] * 12, 18, 2, smooth=1, ends=0.01)
    for i in range(4):
        it.add(arc(i * 90 + 13, i * 90 + 77), *((POLISHED, (0.88, 0.10, 0.015))))
        it.add(arc(i * 90 - 13, i * 90 + 13, 1.015), *WHITE)
        a, b = math.radians(i * 90), math.radians(i * 90 + 90)
        slack = [((ring + thick + 0.006 + 0.022 * math.sin(math.pi * k)) * math.cos(a + (b - a) * k), (ring + thick + 0.006
            + 0.022 * math.sin(math.pi * k)) * math.sin(a + (b - a) * k), thick * 0.75 - 0.012 * math.sin(math.pi * k)) for k in np.linspace(0, 1, 9)]
        it.add(bar(slack, 0.0052, 8, smooth=1), GRAIN, (0.95, 0.88, 0.72))
    it.add(letters('LAST', 0.040).at(pitch=-90).at(0, ring - 0.014, thick * 1.5 + 0.0005)
           + letters('ORDERS', 0.040).at(pitch=-90).at(0, -ring - 0.014, thick * 1.5 + 0.0005), *INK)
    for i in range(12):
        a = math.radians(i * 30 + 15)
        it.ball((ring * math.cos(a), ring * math.sin(a), thick * 0.75), thick * 0.86)
    it.marker('wear', (0, 0, thick * 0.75), (0, 0, 1))
    it.grip((0, -ring, thick * 0.75), thumb=(1, 0, 0), hands=('Left',))
    it.grip((0, -ring, thick * 0.75), thumb=(-1, 0, 0), hands=('Right',))
    it.portrait(20, 62)
    it.save(wear=0.4, dirt=0.6)


def bottle_bank():
    """Swallows at `marker.mouth`, pays at `marker.muzzle`. Stands on the floor."""
    it = Thing('BottleBank')
    wide, deep, high = 0.30, 0.24, 1.20
    it.add(slab([(-deep, 0.04), (deep, 0.04), (deep, high), (-deep, high)], wide * 2, 0.012, 0.05), *GREEN)
    it.add(slab([(-deep - 0.012, 0), (deep + 0.012, 0), (deep + 0.012, 0.05), (-deep - 0.012, 0.05)], wide * 2 + 0.024, 0.006, 0.01), *DARK)
    it.add(slab([(-deep - 0.008, high - 0.05), (deep + 0.008, high - 0.05), (deep + 0.008, high - 0.02), (-deep - 0.008, high - 0.02)],
                wide * 2 + 0.016, 0.004, 0.008), *YELLOW)
    front = -deep
    mouth = 0.86
    it.add(laid(lathe([(0.112, -0.004), (0.150, -0.004), (0.150, 0.020), (0.122, 0.030), (0.112, 0.022), (0.112, -0.004)], 0.004, 34),
                (0, front, mouth), -Y), *STEELS)
    it.add(laid(lathe([(0, 0), (0.112, 0), (0.112, 0.0025), (0, 0.0025)], 0, 30), (0, front, mouth), -Y), *INK)
    for i in range(14):
        a = i * 2 * math.pi / 14
        it.add(slab([(0.060, -0.020), (0.110, -0.024), (0.110, 0.024), (0.060, 0.020)], 0.003, 0.001,
                    0.002).at(yaw=-90).at(roll=math.degrees(a)).at(0, front - 0.012, mouth), *DARK)
    it.add(letters('GLASS ONLY', 0.070).at(0, front - 0.0006, 1.055), *WHITE)
    it.add(letters('3 BOTTLES = 1 COIN', 0.040).at(0, front - 0.0006, 0.625), *YELLOW)
    for x in (-0.21, 0.21):
        it.add(ball(0.016, 14).at(x, front - 0.004, 1.085), Material('lamp', emission=1.6, colour=(0.15, 1.0, 0.25)))
    it.add(slab([(-0.006, 0.40), (0.046, 0.34), (0.052, 0.345), (0.004, 0.415)], 0.20, 0.002, 0.002).at(yaw=180).at(0, front, 0), *STEELS)
    it.add(slab([(-0.002, 0.40), (0.002, 0.40), (0.002, 0.50), (-0.002, 0.50)], 0.19, 0.001, 0.004).at(0, front - 0.001, 0), *INK)
    for s in (-1, 1):
        leaf = slab([(-0.06, -0.02), (0.01, -0.055), (0.07, 0), (0.01, 0.055), (-0.06, 0.02)], 0.0014, 0, 0.01)
        it.add(leaf.at(s * (wide + 0.0008), 0, 0.75), *WHITE)
    it.marker('mouth', (0, front - 0.06, mouth), (0, -1, 0))
    it.marker('muzzle', (0, front - 0.07, 0.42), (0, -1, 0.15))
    it.solid((-wide, -deep, 0), (wide, deep, high))
    it.grip((-wide, 0, 0.9), hands=('Left',))
    it.grip((wide, 0, 0.9), hands=('Right',))
    it.portrait(24, 4)
    it.save(wear=0.7, dirt=0.7)


ALL = (music_box, lifebuoy, bottle_bank)
